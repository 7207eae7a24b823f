// Numbering discriminators: they sort the numbers dialled into the public network into areas, and say which
// route each takes, when, and how many digits it has.
#pragma once

#include <memory>

#include "base/kernel.h"
#include "base/remanent_table.h"
#include "translator/discriminator/discriminator_tree.h"

// What an entry says of its numbers.
struct c_Discr_RefStatus {
    std::int8_t area = 0;
    std::int16_t route = 0;
    std::int16_t scheduler = 0;  // -1: none
    std::uint8_t dgtnbr = 0;     // digits of the whole number; 255: any
    std::uint8_t pauses = 0;     // after the entry's last digit
};

struct c_Discr_Status : c_Discr_RefStatus {
    discr_state state = discr_not_found;
    bool pause = false;            // is to be observed by whoever dials on
    std::uint8_t digits = 0;       // used
    bool end_of_dialling = false;  // the number is an entry if no digit follows
    c_Discr_Number dialled;        // so far, digit by digit
};

class c_Numbering_Discriminator {
  public:
    static constexpr int most_results = discriminator_tree::most_results;

    // Either one pause may follow a digit, which callers then observe, or up to four, which they do not.
    c_Numbering_Discriminator(semaphore &changes, bool several_pauses)
        : changes_(changes), several_pauses_(several_pauses) {}

    // created; `result.pauses` is taken from the number.
    c_Discr_Status Create_Nbr(const c_Discr_Number &number, const c_Discr_RefStatus &result);

    // Asked by the running exchange.

    // With `exact`, an entry must have used every digit.
    c_Discr_Status Tsl_Number(const c_Discr_Number &number, int exact, bool wildcards) const;

    // One digit more; `status` is the answer to those before.
    c_Discr_Status Tsl_Digit(e_Digit_Enum digit, const c_Discr_Status &status, bool wildcards) const;

    c_Discr_Status Modify_Nbr(const c_Discr_Number &number, const c_Discr_RefStatus &result);  // modified
    c_Discr_Status Delete_Nbr(const c_Discr_Number &number);                                   // deleted

    // Forgets all entries; from then on one pause may follow a digit.
    void Reset();

    void Occupation(int *free_nodes, int *free_results) const {
        *free_nodes = tree_.free_nodes();
        *free_results = results_.free();
    }

  private:
    c_Discr_Status answer(const discriminator_tree::match &match) const;

    semaphore &changes_;
    bool several_pauses_;
    discriminator_tree tree_;
    numbered_pool<c_Discr_RefStatus> results_{most_results};
};

inline bounded_array<std::unique_ptr<c_Numbering_Discriminator>, 0, 255> DiscrNum;  // null: not defined
inline semaphore Discr_Sem;

// Step: empties DiscrNum and frees the semaphore that the discriminators share.
void ini_remDiscriminator();

// Step: makes the named discriminators of DiscrNum, then reads DISCR and enters their numbers.
void ini_discr();

// Asked by the running exchange.

// The discriminator of that number with wildcards; not found when there is none.
c_Discr_Status discrPtt(int id, e_Digit_Enum digit, const c_Discr_Status &status);
c_Discr_Status discrPttNumber(int id, const char *number);

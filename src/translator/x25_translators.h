// X.25 numbers and addresses: from what they are outside to what they are inside, and back.
//
// `state` is as for every translator (tsl_status.h). A change that is refused leaves everything as it was.
#pragma once

#include <array>

#include "base/kernel.h"
#include "translator/digit_tree.h"
#include "translator/numbered_pool.h"

struct c_Xnc_Status : c_Tsl_Number_Status {
    c_Xnc_Isdn_Number internal, external;

    c_Xnc_Status(const c_Tsl_Number_Status &outcome = {}) : c_Tsl_Number_Status(outcome) {}
    void Reset() { *this = {}; }
};
using c_Xnc_Isdn_Status = c_Xnc_Status;

// Pairs of an external and an internal number.
class c_Xnc_Translator {
  public:
    explicit c_Xnc_Translator(semaphore &changes) : c_Xnc_Translator(changes, 15, true) {}
    bool is_usable() const { return tree_.has_nodes(); }  // false when it got no memory

    // Pairs an external number with `status.internal`. created; found when the external number is known
    // already, answer refused when the internal one is; refused, no room, locked.
    c_Xnc_Status Create_Number(const c_Tsl_Number &number, const c_Xnc_Status &status);

    // Asked by the running exchange.

    // found, with the pair. With `exact`, a number that merely begins with a known one is not found.
    c_Xnc_Status To_Internal(const c_Tsl_Number &number, int exact = 0) const;
    c_Xnc_Status To_External(const c_Tsl_Number &number, int exact = 0) const;

    // One digit more; `status` is the answer to those before.
    c_Xnc_Status Digit_To_Internal(const c_Xnc_Status &status, e_Digit_Enum digit) const;
    c_Xnc_Status Digit_To_External(const c_Xnc_Status &status, e_Digit_Enum digit) const;

    c_Xnc_Status Modify_Number(const c_Tsl_Number &number, const c_Xnc_Status &status);  // modified
    c_Xnc_Status Delete_Number(const c_Tsl_Number &number);                              // deleted

    void Occupation(int *free_nodes, int *free_results) const {
        *free_nodes = tree_.free_nodes();
        *free_results = pairs_.free();
    }

  protected:
    // Without `both_ways`, several external numbers may share an internal one, which is then not looked up.
    c_Xnc_Translator(semaphore &changes, int longest_number, bool both_ways)
        : changes_(changes),
          longest_number_(longest_number),
          both_ways_(both_ways),
          tree_(both_ways ? 2 : 1, longest_number) {}

  private:
    enum side { external, internal };  // the roots of the tree
    struct number_pair {
        c_Xnc_Isdn_Number internal, external;
    };
    void add_pair(c_Xnc_Status &status) const;
    c_Xnc_Status translate(const c_Tsl_Number &number, bool exact, side from) const;
    c_Xnc_Status next_digit(const c_Xnc_Status &status, e_Digit_Enum digit, side from) const;

    semaphore &changes_;
    int longest_number_;
    bool both_ways_;
    digit_tree tree_;
    numbered_pool<number_pair> pairs_{150000};
};

// Pairs of ISDN addresses, which are translated inwards only.
class c_Xnc_Isdn_Translator : c_Xnc_Translator {
  public:
    explicit c_Xnc_Isdn_Translator(semaphore &changes) : c_Xnc_Translator(changes, 30, false) {}

    using c_Xnc_Translator::Create_Number;
    using c_Xnc_Translator::Delete_Number;
    using c_Xnc_Translator::Digit_To_Internal;
    using c_Xnc_Translator::is_usable;
    using c_Xnc_Translator::Modify_Number;
    using c_Xnc_Translator::Occupation;
    using c_Xnc_Translator::To_Internal;
};

struct c_Xnc_Addr_Status : c_Tsl_Number_Status {
    std::int16_t index = 0;  // of the physical address
    std::uint8_t main = 0;   // the one external address that the index stands for
    c_Xnc_Number address;

    c_Xnc_Addr_Status(const c_Tsl_Number_Status &outcome = {}) : c_Tsl_Number_Status(outcome) {}
    void Reset() { *this = {}; }
};

// External addresses of the physical ones.
class c_Xnc_Addr_Translator {
  public:
    explicit c_Xnc_Addr_Translator(semaphore &changes) : changes_(changes) {}
    bool is_usable() const { return tree_.has_nodes(); }  // false when it got no memory

    // Enters an address with `status.index` and `status.main`. created; found when it is known or begins with
    // a known one; answer refused for a second main address of an index, or an index above 255; refused, no
    // room, locked.
    c_Xnc_Addr_Status Create_Number(const c_Tsl_Number &number, const c_Xnc_Addr_Status &status);

    // Asked by the running exchange.

    c_Xnc_Addr_Status To_Internal(const c_Tsl_Number &number, int exact = 0) const;
    c_Xnc_Addr_Status Digit_To_Internal(const c_Xnc_Addr_Status &status, e_Digit_Enum digit) const;
    c_Xnc_Addr_Status To_External(int index) const;  // the main address, without a `ref`
    c_Xnc_Addr_Status Modify_Number(const c_Tsl_Number &number, const c_Xnc_Addr_Status &status);  // modified
    c_Xnc_Addr_Status Delete_Number(const c_Tsl_Number &number);                                   // deleted

    void Occupation(int *free_nodes, int *free_results) const {
        *free_nodes = tree_.free_nodes();
        *free_results = addresses_.free();
    }

  private:
    struct physical_address {
        std::int16_t index = 0;
        std::uint8_t main = 0;
        c_Xnc_Number address;
    };
    static constexpr int indexes = 256;
    static bool is_index(int index) { return index >= 0 && index < indexes; }
    void add_address(c_Xnc_Addr_Status &status) const;

    semaphore &changes_;
    digit_tree tree_{1, 15};
    numbered_pool<physical_address> addresses_{150000};
    std::array<int, indexes> main_addresses_{};  // by index; 0: none
};

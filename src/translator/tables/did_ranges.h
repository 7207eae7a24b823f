// Direct inward dialling: ranges of public numbers and the directory numbers that they lead to.
#pragma once

#include <compare>
#include <string>
#include <string_view>
#include <vector>

#include "base/digits.h"
#include "base/remanent_table.h"
#include "check/dimensions.h"

// A number to count with: the decimal digits that it ends in are counted, and what stands before them stays.
struct decimal_number {
    std::string head;  // up to the last *, # or letter
    int length = 0;    // of the decimal digits behind it
    __int128 value = 0;

    decimal_number() = default;
    explicit decimal_number(std::string_view text);

    bool empty() const { return head.empty() && length == 0; }
    bool has_form_of(const decimal_number &other) const {
        return head == other.head && length == other.length;
    }
    std::strong_ordering operator<=>(const decimal_number &) const = default;  // shorter numbers come first

    // Asked by the running exchange.
    std::string text() const;
    // The number that comes so many places later: after 99 comes 100. Behind a head the digits do not grow:
    // what would come after A99 is empty, as is all that comes after an empty number.
    decimal_number later(__int128 places) const;
};

struct did_range {
    decimal_number external, internal;  // the first number of each range
    int size = 0;
    bool unique_number = false;  // every public number leads to the first internal one
    bool thin_sector = false;    // every internal number is shown as the first public one
    int arrival = 0;             // how many ranges its table had before it

    did_range(const char *external, const char *internal, int size, bool unique_number, bool thin_sector)
        : external(conv_isdnmcdu_en_char(conv_char_en_isdnmcdu(external))),
          internal(conv_mcdu_en_char(conv_char_en_mcdu(internal))),
          size(size),
          unique_number(unique_number),
          thin_sector(thin_sector) {}
};

// The ranges of one node, network or numbering plan descriptor.
class didDescript {
  public:
    static constexpr int most_ranges = 2000;

    bool transparent = false;             // a short number outside all ranges is the same on both sides
    BTYRQ_isdnmcdu_TA1D operator_number;  // of a node or network

    bool add(const did_range &range);  // false when the table is full

    // Asked by the running exchange.

    // The range that a number lies in, or null. Where ranges overlap, it is the one that begins last.
    const did_range *find_external(const decimal_number &number) const;
    // A range that lies inside another one is not found; of two with the same numbers, the first added is.
    const did_range *find_internal(const decimal_number &number) const;

    const std::vector<did_range> &ranges() const;  // by public number

    // Traces the ranges at some positions, which count from 1, as those of the table `id`.
    void display(int id, int first, int last) const;

  private:
    void arrange() const;

    mutable std::vector<did_range> ranges_;
    mutable std::vector<int> by_internal_;  // places in ranges_
    mutable std::vector<int> outer_;        // by_internal_ without those that lie inside another
    mutable bool arranged_ = true;
};

// Table and prefix of a node or network; a null table where none is defined.
struct did_destination {
    didDescript *table;
    BTYRQ_numunpack_TA1D prefix;
};
inline bounded_array<didDescript *, 0, 99> npd_did;             // by DID table
inline bounded_array<did_destination, 0, last_node> tabtradid;  // by node
inline remanent_table<did_destination> tabnet_tradid;           // by network

// Asked by the running exchange.

// The kinds of tables, as the management numbers them.
enum did_kind { did_of_npd = 1, did_of_node = 2, did_of_network = 3 };
didDescript *find_did_table(int kind, int id);  // null when there is none

// Traces ranges of a table while the management traces its tables; -1 stands for the first or last position.
void display(int kind, int id, int first, int last);

// Whether a range may be added: 0, 1 when it overlaps another one, 4 for an unknown kind or a negative size.
int did_table_ok(int kind, int id, int size, const char *first, bool skip);

// A public number to the directory number that it leads to. False when it leads to none; then `internal` is
// left.
bool trad_did(const didDescript *table, const BTYRQ_isdnmcdu_TA1D &external, BTYRQ_abpqmcdu_TA1D &internal,
              bool &unique);

// What the digits received so far are.
enum did_progress { not_a_did = 0, wait_for_digits = 1, complete_did = 2 };
did_progress trad_did_incomplet(const didDescript *table, const BTYRQ_isdnmcdu_TA1D &digits);

// A directory number to the public number that it is shown as.
bool trad_ext(const didDescript *table, BTYRQ_isdnmcdu_TA1D &external, const BTYRQ_abpqmcdu_TA1D &internal);

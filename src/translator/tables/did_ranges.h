// Direct inward dialling: ranges of public numbers and the directory numbers that they lead to.
#pragma once

#include <compare>
#include <vector>

#include "base/digits.h"
#include "base/remanent_table.h"

// A number to count with. Only decimal digits can be counted: any other number is empty.
struct decimal_number {
    int length = 0;
    __int128 value = 0;

    decimal_number() = default;
    template <int capacity>
    explicit decimal_number(const digit_record<capacity> &number) {
        for (; length < capacity && number.digits[length] != digit_end; ++length) {
            const int digit = number.digits[length];
            if (digit > digit_0) {
                *this = {};
                return;
            }
            value = value * 10 + digit % 10;
        }
    }

    // The number that comes so many places later: after 99 comes 100.
    decimal_number later(__int128 places) const;

    std::strong_ordering operator<=>(const decimal_number &) const = default;  // shorter numbers come first
};

struct did_range {
    decimal_number external, internal;  // the first number of each range
    int size = 0;
    bool unique_number = false;  // every public number leads to the first internal one
    bool thin_sector = false;    // every internal number is shown as the first public one

    did_range(const char *external, const char *internal, int size, bool unique_number, bool thin_sector)
        : external(conv_char_en_isdnmcdu(external)),
          internal(conv_char_en_mcdu(internal)),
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

    // The range that a number lies in, or null. Where ranges overlap, it is the one that begins last.
    const did_range *find_external(const decimal_number &number) const;
    // A range that lies inside another one is not found.
    const did_range *find_internal(const decimal_number &number) const;

    const std::vector<did_range> &ranges() const;  // by public number

  private:
    void arrange() const;

    mutable std::vector<did_range> ranges_;
    mutable std::vector<int> by_internal_;
    mutable bool arranged_ = true;
};

// Table and prefix of a node or network; a null table where none is defined.
struct did_destination {
    didDescript *table;
    BTYRQ_numunpack_TA1D prefix;
};
inline bounded_array<didDescript *, 0, 99> npd_did;      // by DID table
inline bounded_array<did_destination, 0, 99> tabtradid;  // by node
inline remanent_table<did_destination> tabnet_tradid;    // by network

// The kinds of tables, as the management numbers them.
enum did_kind { did_of_npd = 1, did_of_node = 2, did_of_network = 3 };
didDescript *find_did_table(int kind, int id);  // null when there is none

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

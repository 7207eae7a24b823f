// Personal identification numbers: dialled on any set, a PIN tells who calls and with what rights. Rows are
// kept in the order of their PINs, so that a dialled one is found fast.
#pragma once

#include <cstdint>
#include <string>

#include "base/digits.h"

struct Pin_rec {
    std::uint32_t pin, mcdu;  // as numbers; both are 0 in an empty row
    std::uint16_t PIN_group;
    std::int8_t control_type;
    std::uint8_t secret_code;
    std::uint8_t mark_audit;

    // A number of up to 8 digits as four bits for each, the first one lowest. 0 for an empty number and for
    // one with other digits than 0 to 9, *, #, A, B and C.
    static std::uint32_t mcdu_to_nbr(const BTYRQ_abpqmcdu_TA1D &number);

    // Asked by the running exchange.
    static BTYRQ_abpqmcdu_TA1D nbr_to_mcdu(std::uint32_t value);
};

enum pin_answer { pin_done = 0, pin_no_memory = 1, pin_bad_number = 2, pin_full = 3, pin_unknown = 5 };

class Pin_tbl {
  public:
    pin_answer init_remanent(int capacity);
    void del_all();

    // A searched PIN is found again after sort().
    pin_answer add(const char *pin, const char *station, int secret_code, int control_type, int pin_group);
    void sort();

    int count() const { return count_; }

    // Asked by the running exchange.

    static void set_pin_length(int length);  // of the whole exchange

    // Changes.
    pin_answer set_by_mcdu(const char *station, const char *pin, int secret_code, int control_type,
                           int pin_group);  // sorts first; the audit's mark stays
    void del(int row);                      // it stays, empty, until the next sort()
    pin_answer del_by_mcdu(const BTYRQ_abpqmcdu_TA1D &station);
    pin_answer del_by_mcdu(const char *station) { return del_by_mcdu(conv_char_en_mcdu(station)); }

    // Rows count from 0, and change their places in sort(). A row that is not there traps.
    int find_pin_idx(const BTYRQ_abpqmcdu_TA1D &pin) const;       // -1: none. The table must be sorted.
    int find_mcdu_idx(const BTYRQ_abpqmcdu_TA1D &station) const;  // -1: none

    // The row of a PIN, and that of a station. When there is none, an empty one with the attributes of who
    // has no PIN. The forms without sort leave all rows in their places, for one who walks the table.
    Pin_rec get_mcdu(const BTYRQ_abpqmcdu_TA1D &pin);
    Pin_rec get_pin(const BTYRQ_abpqmcdu_TA1D &station);
    Pin_rec get_pin(const BTYRQ_abpqmcdu_TA1D &station, std::string &pin);
    Pin_rec get_mcdu_without_sort(const BTYRQ_abpqmcdu_TA1D &pin) const;
    Pin_rec get_pin_without_sort(const BTYRQ_abpqmcdu_TA1D &station) const;

    // The audit marks the stations that it meets, and then looks through the rows for those left.
    void init_audit();
    int set_mark_audit_by_mcdu(const BTYRQ_abpqmcdu_TA1D &station, int mark);  // -1 when it has no row
    int get_mcdu_mark_by_idx(int row, std::string &station) const;             // answers the mark

  private:
    Pin_rec &at(int row) const;

    Pin_rec *rows_ = nullptr;
    int count_ = 0, capacity_ = 0;
    bool sorted_ = true;
};
inline Pin_tbl pin_tbl;

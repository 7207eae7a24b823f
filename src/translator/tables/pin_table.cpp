/*
 * Holds PIN rows in one allocated array and finds them by PIN with a binary search, or by station
 * with a walk from the first row. Numbers are compared as packed 32-bit values, and 0 marks an
 * emptied row. Changes clear sorted_ instead of moving rows; the next sort() restores the order
 * and drops the empty rows, so indexes hold until then. init_remanent() must succeed before rows
 * can be added, and del_all() gives the memory back.
 */
#include "translator/tables/pin_table.h"

#include <algorithm>

#include "base/byte.h"
#include "base/crash_guard.h"
#include "base/remanent_memory.h"
#include "check/general_data.h"

namespace {

Pin_rec row_of(const char *pin, const char *station, int secret_code, int control_type, int pin_group) {
    return {Pin_rec::mcdu_to_nbr(conv_char_en_mcdu(pin)),
            Pin_rec::mcdu_to_nbr(conv_char_en_mcdu(station)),
            static_cast<std::uint16_t>(pin_group),
            static_cast<std::int8_t>(control_type),
            byte(secret_code),
            0};
}

// A negative PIN length says that nobody is asked for a secret code.
Pin_rec without_pin() { return {0, 0, 1, 0, byte(PIN_length & 0x80 ? 0 : 1), 0}; }

}  // namespace

std::uint32_t Pin_rec::mcdu_to_nbr(const BTYRQ_abpqmcdu_TA1D &number) {
    std::uint32_t value = 0;
    for (int i = number.length(); i-- > 0;) {
        if (number.digits[i] > 15) return 0;
        // The last digit goes in first and is pushed up, so digits 1 and 2 become 0x21. Digits
        // after the eighth are shifted out.
        value = value << 4 | number.digits[i];
    }
    return value;
}

BTYRQ_abpqmcdu_TA1D Pin_rec::nbr_to_mcdu(std::uint32_t value) {
    BTYRQ_abpqmcdu_TA1D number;
    // Takes the lowest four bits first, which restores the order of the digits: 0x21 gives 1, then
    // 2.
    for (int i = 0; value != 0; value >>= 4) number.digits[i++] = value & 15;
    return number;
}

pin_answer Pin_tbl::init_remanent(int capacity) {
    del_all();
    rows_ = newtel<Pin_rec>(capacity);
    if (rows_ == nullptr) return pin_no_memory;
    // Set only after the allocation, so that a failure leaves capacity 0 and add() answers
    // pin_full.
    capacity_ = capacity;
    return pin_done;
}

void Pin_tbl::del_all() {
    freetel(rows_);
    *this = {};
}

pin_answer Pin_tbl::add(const char *pin, const char *station, int secret_code, int control_type,
                        int pin_group) {
    // Rows emptied by del() still count here until sort() drops them.
    if (count_ == capacity_) return pin_full;
    const Pin_rec row = row_of(pin, station, secret_code, control_type, pin_group);
    if (row.pin == 0 || row.mcdu == 0) return pin_bad_number;
    rows_[count_++] = row;
    sorted_ = false;
    return pin_done;
}

void Pin_tbl::set_pin_length(int length) { PIN_length = static_cast<decltype(PIN_length)>(length); }

pin_answer Pin_tbl::set_by_mcdu(const char *station, const char *pin, int secret_code, int control_type,
                                int pin_group) {
    sort();
    const int row = find_mcdu_idx(conv_char_en_mcdu(station));
    if (row < 0) return pin_unknown;
    Pin_rec changed = row_of(pin, station, secret_code, control_type, pin_group);
    // Checked before the row is written, so a bad PIN leaves the old one in force.
    if (changed.pin == 0) return pin_bad_number;
    changed.mark_audit = at(row).mark_audit;
    at(row) = changed;
    sorted_ = false;
    return pin_done;
}

void Pin_tbl::del(int row) {
    at(row) = {};
    sorted_ = false;
}

pin_answer Pin_tbl::del_by_mcdu(const BTYRQ_abpqmcdu_TA1D &station) {
    const int row = find_mcdu_idx(station);
    if (row < 0) return pin_unknown;
    del(row);
    return pin_done;
}

// The largest PIN first, so that empty rows come last and are dropped.
void Pin_tbl::sort() {
    if (sorted_) return;
    std::sort(rows_, rows_ + count_, [](const Pin_rec &a, const Pin_rec &b) { return a.pin > b.pin; });
    while (count_ > 0 && rows_[count_ - 1].pin == 0) --count_;
    sorted_ = true;
}

int Pin_tbl::find_pin_idx(const BTYRQ_abpqmcdu_TA1D &pin) const {
    const std::uint32_t searched = Pin_rec::mcdu_to_nbr(pin);
    // By hand: a standard search must not be given a table that is out of order.
    for (int low = 0, high = count_ - 1; searched != 0 && low <= high;) {
        // The order is descending: in rows 0x21, 0x12 and 3 the search for 3 starts at row 1 and,
        // as 3 is less than 0x12, goes on to row 2.
        const int middle = (low + high) / 2;
        if (searched == rows_[middle].pin) return middle;
        if (searched < rows_[middle].pin)
            low = middle + 1;
        else
            high = middle - 1;
    }
    return -1;
}

int Pin_tbl::find_mcdu_idx(const BTYRQ_abpqmcdu_TA1D &station) const {
    const std::uint32_t searched = Pin_rec::mcdu_to_nbr(station);
    // Rows are in the order of PINs, so a station needs a walk. A searched 0 is passed over, since
    // it would match an emptied row.
    for (int row = 0; searched != 0 && row < count_; ++row)
        if (rows_[row].mcdu == searched) return row;
    return -1;
}

Pin_rec Pin_tbl::get_mcdu_without_sort(const BTYRQ_abpqmcdu_TA1D &pin) const {
    const int row = find_pin_idx(pin);
    return row < 0 ? without_pin() : at(row);
}

Pin_rec Pin_tbl::get_pin_without_sort(const BTYRQ_abpqmcdu_TA1D &station) const {
    const int row = find_mcdu_idx(station);
    return row < 0 ? without_pin() : at(row);
}

Pin_rec Pin_tbl::get_mcdu(const BTYRQ_abpqmcdu_TA1D &pin) {
    sort();
    return get_mcdu_without_sort(pin);
}

Pin_rec Pin_tbl::get_pin(const BTYRQ_abpqmcdu_TA1D &station) {
    sort();
    return get_pin_without_sort(station);
}

Pin_rec Pin_tbl::get_pin(const BTYRQ_abpqmcdu_TA1D &station, std::string &pin) {
    const Pin_rec row = get_pin(station);
    pin = conv_mcdu_en_char(Pin_rec::nbr_to_mcdu(row.pin));
    return row;
}

void Pin_tbl::init_audit() {
    // Sorted once here, so that rows can stay in their places while the audit marks and walks
    // them.
    sort();
    for (int row = 0; row < count_; ++row) rows_[row].mark_audit = 0;
}

int Pin_tbl::set_mark_audit_by_mcdu(const BTYRQ_abpqmcdu_TA1D &station, int mark) {
    const int row = find_mcdu_idx(station);
    if (row < 0) return -1;
    at(row).mark_audit = byte(mark);
    return 0;
}

int Pin_tbl::get_mcdu_mark_by_idx(int row, std::string &station) const {
    station = conv_mcdu_en_char(Pin_rec::nbr_to_mcdu(at(row).mcdu));
    return at(row).mark_audit;
}

Pin_rec &Pin_tbl::at(int row) const {
    if (row < 0 || row >= count_) trap();
    return rows_[row];
}

// Numbers to count with; then a table of ranges, which is put in order when it is first searched; then the
// translation from outside to inside and back.
#include "translator/tables/did_ranges.h"

#include <algorithm>
#include <numeric>
#include <tuple>

#include "base/trace.h"
#include "translator/translators.h"

namespace {

// trad_did copies eight digits at most, so a longer number would lose its end.
constexpr int longest_transparent_number = 8;

// Three digits give 1000, none gives 1. Public numbers have up to 30 digits, which 64 bits cannot
// count.
__int128 numbers_of_length(int length) {
    __int128 count = 1;
    while (length-- > 0) count *= 10;
    return count;
}

// False, and `record` is left, when the number is empty or too long for it.
template <int capacity>
bool write_number(const decimal_number &number, digit_record<capacity> &record) {
    const std::string text = number.text();
    if (text.empty() || text.size() > capacity) return false;
    record = {};
    std::ranges::transform(text, record.digits.begin(), Cvt_Char_To_Digit_Type);
    return true;
}

// The first digits of a number, as long as there are.
template <int to, int from>
digit_record<to> first_digits(const digit_record<from> &number) {
    digit_record<to> first;
    std::copy_n(number.digits.begin(), std::min(to, from), first.digits.begin());
    return first;
}

// Whether numbers of the range begin with the digits.
bool may_become(const decimal_number &digits, const did_range &range) {
    const std::string &head = range.external.head;
    // With another head, the digits can only be a beginning of the range's own head, as "12" is of
    // "12#".
    if (digits.head != head) return head.starts_with(digits.text());
    if (digits.length >= range.external.length) return false;
    // Compares the numbers that begin with the digits to the range. For 2000 with size 100, "20"
    // stands for 2000 to 2099 and overlaps it; "21" begins at 2100, just past its end.
    const __int128 span = numbers_of_length(range.external.length - digits.length);  // that begin with them
    const auto first = digits.value * span;
    return first < range.external.value + range.size && range.external.value < first + span;
}

}  // namespace

// When the text is all digits, the search gives npos, and adding 1 wraps it to 0, so the head is
// empty. "A100" becomes head "A", length 3, value 100. The length keeps leading zeros apart:
// "0100" and "100" have the same value.
decimal_number::decimal_number(std::string_view text)
    : head(text.substr(0, text.find_last_not_of("0123456789") + 1)) {
    for (const char digit : text.substr(head.size())) {
        value = value * 10 + (digit - '0');
        ++length;
    }
}

// Fills the digits from the right, so value 100 with length 4 gives back "0100".
std::string decimal_number::text() const {
    std::string digits(length, '0');
    __int128 rest = value;
    for (int i = length - 1; i >= 0; --i, rest /= 10) digits[i] = static_cast<char>('0' + rest % 10);
    return head + digits;
}

decimal_number decimal_number::later(__int128 places) const {
    decimal_number later = *this;
    later.value += places;
    while (later.value >= numbers_of_length(later.length)) ++later.length;
    // A length that had to grow shows that the digits overflowed. "0099" plus 1 still fits as
    // "0100", while "*99" plus 1 does not and gives an empty number.
    const bool may_grow = head.empty() && length > 0;
    return later.length == length || may_grow ? later : decimal_number();
}

// Adding may move the ranges in memory, and the next search sorts them again, so pointers from
// find_external and find_internal must not be kept across it.
bool didDescript::add(const did_range &range) {
    if (ranges_.size() == most_ranges) return false;
    ranges_.push_back(range);
    // Noted before any sorting, because arrange uses it to decide between equal ranges.
    ranges_.back().arrival = static_cast<int>(ranges_.size()) - 1;
    arranged_ = false;
    return true;
}

const std::vector<did_range> &didDescript::ranges() const {
    if (!arranged_) arrange();
    return ranges_;
}

void didDescript::arrange() const {
    // This sort comes first because by_internal_ and outer_ hold places in the sorted ranges_.
    std::ranges::stable_sort(ranges_, {}, &did_range::external);
    by_internal_.resize(ranges_.size());
    std::iota(by_internal_.begin(), by_internal_.end(), 0);
    std::ranges::stable_sort(by_internal_, [this](int a, int b) {
        const did_range &first = ranges_[a], &second = ranges_[b];
        // Of ranges with the same first internal number the larger comes first, then the one added
        // earlier, so the loop below meets an enclosing range before those inside it.
        return std::tie(first.internal, second.size, first.arrival) <
               std::tie(second.internal, first.size, second.arrival);
    });
    // Of the ranges in this order, one lies inside another when it ends no later than the one kept last.
    outer_.clear();
    // Among ranges of one form, each one kept ends later than the one before it, so comparing with
    // the last is enough. After 5000 with size 100, a range 5010 with size 5 ends at 5015 and is
    // dropped. A second range with the same numbers is dropped too.
    for (const int range : by_internal_) {
        const did_range &next = ranges_[range];
        if (!outer_.empty()) {
            const did_range &last = ranges_[outer_.back()];
            if (last.internal.has_form_of(next.internal) &&
                next.internal.value + next.size <= last.internal.value + last.size)
                continue;
        }
        outer_.push_back(range);
    }
    arranged_ = true;
}

const did_range *didDescript::find_external(const decimal_number &number) const {
    // Steps back from the first range that begins after the number. With 2000 (size 100), 2040
    // (size 1) and 2050 (size 10), 2041 starts before 2050, misses 2040 and is found in 2000. The
    // walk ends where head or length differ.
    auto range = std::ranges::upper_bound(ranges(), number, {}, &did_range::external);
    while (!number.empty() && range != ranges_.begin() && (--range)->external.has_form_of(number))
        if (number.value - range->external.value < range->size) return &*range;
    return nullptr;
}

const did_range *didDescript::find_internal(const decimal_number &number) const {
    if (!arranged_) arrange();
    const auto internal = [this](int range) -> const decimal_number & { return ranges_[range].internal; };
    auto place = std::ranges::upper_bound(outer_, number, {}, internal);
    // Unlike the search by public number, this goes on into ranges of another length, since a
    // range may grow by a digit: 95 with size 10 runs to 104.
    while (!number.empty() && place != outer_.begin()) {
        const did_range &range = ranges_[*--place];
        if (range.internal.head != number.head) break;
        const auto offset = number.value - range.internal.value;
        // The comparison with later() checks the length as well as the value. In 95 to 104, "100"
        // matches at offset 5, but "099" does not match "99" at offset 4. The offset may be
        // negative, as shorter ranges can have larger values.
        if (offset >= 0 && offset < range.size && range.internal.later(offset) == number) return &range;
    }
    return nullptr;
}

void didDescript::display(int id, int first, int last) const {
    // One more than the number of ranges, so a full listing ends with a NULL line. The call to
    // ranges() also brings by_internal_ and outer_ up to date for the lines below.
    const int end = static_cast<int>(ranges().size()) + 1;
    Trace("DISPLAY :%d nb:%d", id, end);
    if (first == -1) first = 1;
    if (last == -1) last = end;
    for (int position = first; position <= last; ++position) {
        if (position < 1 || position >= end) {
            Trace("did[%d][%d] =>NULL", id, position);
            continue;
        }
        const did_range &range = ranges_[position - 1];
        // Set for a range that find_internal passes over because another one covers it.
        const bool included = std::ranges::find(outer_, position - 1) == outer_.end();
        Trace("did[%d] ext:%s, nb:%d sort:%d int:%s , include:%d", position, range.external.text().c_str(),
              range.size, by_internal_[position - 1] + 1, range.internal.text().c_str(), included);
    }
}

void display(int kind, int id, int first, int last) {
    constexpr unsigned traces_tables = 1 << 2;
    const didDescript *table = find_did_table(kind, id);
    if (table != nullptr && (MAO_trace & traces_tables) != 0) table->display(id, first, last);
}

didDescript *find_did_table(int kind, int id) {
    switch (kind) {
        case did_of_npd:
            return npd_did.contains(id) ? npd_did[id] : nullptr;
        case did_of_node:
            return tabtradid.contains(id) ? tabtradid[id].table : nullptr;
        case did_of_network:
            return tabnet_tradid.contains(id) ? tabnet_tradid[id].table : nullptr;
        default:
            return nullptr;
    }
}

int did_table_ok(int kind, int id, int size, const char *first, bool skip) {
    if (size < 0 || kind < did_of_npd || kind > did_of_network) return 4;
    const didDescript *table = find_did_table(kind, id);
    if (table == nullptr || skip) return 0;
    const decimal_number number(conv_isdnmcdu_en_char(conv_char_en_isdnmcdu(first)));
    // The bool becomes 0 or 1. Ranges with thin_sector do not count, nor does one with the same
    // first number, which is taken for the range itself. A range that ends just before another
    // begins is no overlap: 1995 with size 5 stops short of 2000.
    return std::ranges::any_of(table->ranges(), [&](const did_range &range) {
        return !range.thin_sector && range.external.has_form_of(number) && range.external != number &&
               range.external.value < number.value + size && number.value < range.external.value + range.size;
    });
}

bool trad_did(const didDescript *table, const BTYRQ_isdnmcdu_TA1D &external, BTYRQ_abpqmcdu_TA1D &internal,
              bool &unique) {
    unique = false;
    if (table == nullptr) return false;
    const decimal_number number(conv_isdnmcdu_en_char(external));
    if (const did_range *range = table->find_external(number)) {
        const auto offset = range->unique_number ? 0 : number.value - range->external.value;
        // Fails when the internal number is empty or does not fit, as for 99999999 plus 1. The
        // transparent rule is not tried then, and `unique` stays false.
        if (!write_number(range->internal.later(offset), internal)) return false;
        unique = range->unique_number;
        return true;
    }
    if (!table->transparent || external.length() > longest_transparent_number) return false;
    internal = first_digits<8>(external);
    return true;
}

did_progress trad_did_incomplet(const didDescript *table, const BTYRQ_isdnmcdu_TA1D &digits) {
    if (table == nullptr) return not_a_did;
    if (digits.empty()) return wait_for_digits;
    const decimal_number number(conv_isdnmcdu_en_char(digits));
    // Waiting goes before completeness: with ranges at 150 and 1500, "150" still waits for a
    // digit.
    if (std::ranges::any_of(table->ranges(),
                            [&](const did_range &range) { return may_become(number, range); }))
        return wait_for_digits;
    if (table->find_external(number) != nullptr) return complete_did;
    if (!table->transparent || digits.length() > longest_transparent_number) return not_a_did;

    c_Tsl_Tsl_Status status;
    // Set to partial only to enter the loop. The first digit gets a fresh status, each later one
    // the status that the digit before it left.
    status.state = tsl_partial;
    for (int i = 0; i < digits.length() && status.state == tsl_partial; ++i)
        status = Tsl->Tsl_CH_Digit(i == 0 ? c_Tsl_Tsl_Status{} : status,
                                   static_cast<e_Digit_Enum>(digits.digits[i]));
    if (status.state == tsl_partial) return wait_for_digits;
    return status.state == tsl_found && status.apl == common_plan ? complete_did : not_a_did;
}

bool trad_ext(const didDescript *table, BTYRQ_isdnmcdu_TA1D &external, const BTYRQ_abpqmcdu_TA1D &internal) {
    if (table == nullptr) return false;
    // Behind a prefix without a fixed length, the ranges hold the prefix alone, and what follows it stays.
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(internal);
    int searched = internal.length();
    // For 85123456 behind the open prefix 85, only "85" is looked up.
    if (status.state == tsl_found && status.type == tsl_open_network_prefix && status.digits < searched)
        searched = status.digits;
    BTYRQ_abpqmcdu_TA1D number = internal;
    std::fill(number.digits.begin() + searched, number.digits.end(), digit_end);

    const decimal_number counted(conv_mcdu_en_char(number));
    if (const did_range *range = table->find_internal(counted)) {
        const auto offset = range->thin_sector ? 0 : counted.value - range->internal.value;
        if (!write_number(range->external.later(offset), external)) return false;
        // Appends the digits that were not looked up: 85 leading to 02983 turns 85123456 into
        // 02983123456. It stops at 30 digits.
        for (int from = searched, to = external.length(); from < internal.length() && to < 30; ++from)
            external.digits[to++] = internal.digits[from];
        return true;
    }
    if (!table->transparent) return false;
    // Copies the whole of `internal`, with the digits behind a prefix, and not the shortened
    // number that was looked up.
    external = first_digits<30>(internal);
    return true;
}

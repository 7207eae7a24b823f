#include "translator/tables/did_ranges.h"

#include <algorithm>
#include <numeric>

#include "translator/translators.h"

namespace {

constexpr int longest_transparent_number = 8;

template <int capacity>
digit_record<capacity> digits_from(decimal_number counted) {
    digit_record<capacity> number;
    for (int i = std::min(counted.length, capacity) - 1; i >= 0; --i) {
        const int digit = static_cast<int>(counted.value % 10);
        counted.value /= 10;
        number.digits[i] = static_cast<std::uint8_t>(digit == 0 ? int{digit_0} : digit);
    }
    return number;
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
    if (digits.length >= range.external.length) return false;
    __int128 span = 1;  // numbers that begin with them
    for (int i = digits.length; i < range.external.length; ++i) span *= 10;
    const auto first = digits.value * span;
    return first < range.external.value + range.size && range.external.value < first + span;
}

}  // namespace

decimal_number decimal_number::later(__int128 places) const {
    decimal_number later = *this;
    later.value += places;
    __int128 beyond = 1;
    for (int i = 0; i < length; ++i) beyond *= 10;
    for (; later.value >= beyond; beyond *= 10) ++later.length;
    return later;
}

bool didDescript::add(const did_range &range) {
    if (ranges_.size() == most_ranges) return false;
    ranges_.push_back(range);
    arranged_ = false;
    return true;
}

const std::vector<did_range> &didDescript::ranges() const {
    if (!arranged_) arrange();
    return ranges_;
}

void didDescript::arrange() const {
    std::ranges::stable_sort(ranges_, {}, &did_range::external);
    by_internal_.resize(ranges_.size());
    std::iota(by_internal_.begin(), by_internal_.end(), 0);
    std::ranges::stable_sort(by_internal_, [this](int a, int b) {
        const did_range &first = ranges_[a], &second = ranges_[b];
        return first.internal != second.internal ? first.internal < second.internal
                                                 : first.size > second.size;
    });
    // Of the ranges in this order, one lies inside another when it ends no later than the one kept last.
    std::vector<int> outer;
    for (const int range : by_internal_) {
        const did_range &next = ranges_[range];
        if (!outer.empty()) {
            const did_range &last = ranges_[outer.back()];
            if (last.internal.length == next.internal.length &&
                next.internal.value + next.size <= last.internal.value + last.size)
                continue;
        }
        outer.push_back(range);
    }
    by_internal_ = std::move(outer);
    arranged_ = true;
}

const did_range *didDescript::find_external(const decimal_number &number) const {
    auto range = std::ranges::upper_bound(ranges(), number, {}, &did_range::external);
    while (number.length > 0 && range != ranges_.begin() && (--range)->external.length == number.length)
        if (number.value - range->external.value < range->size) return &*range;
    return nullptr;
}

const did_range *didDescript::find_internal(const decimal_number &number) const {
    if (!arranged_) arrange();
    const auto internal = [this](int range) { return ranges_[range].internal; };
    auto place = std::ranges::upper_bound(by_internal_, number, {}, internal);
    while (place != by_internal_.begin()) {
        const did_range &range = ranges_[*--place];
        if (range.internal.length == 0) break;  // this one and those before it cannot be counted
        const auto offset = number.value - range.internal.value;
        if (offset >= 0 && offset < range.size && range.internal.later(offset) == number) return &range;
    }
    return nullptr;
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
    const decimal_number number(conv_char_en_isdnmcdu(first));
    return std::ranges::any_of(table->ranges(), [&](const did_range &range) {
        return !range.thin_sector && range.external.length == number.length && range.external != number &&
               range.external.value < number.value + size && number.value < range.external.value + range.size;
    });
}

bool trad_did(const didDescript *table, const BTYRQ_isdnmcdu_TA1D &external, BTYRQ_abpqmcdu_TA1D &internal,
              bool &unique) {
    unique = false;
    if (table == nullptr) return false;
    const decimal_number number(external);
    if (const did_range *range = table->find_external(number)) {
        unique = range->unique_number;
        const auto offset = unique ? 0 : number.value - range->external.value;
        internal = digits_from<8>(range->internal.later(offset));
        return true;
    }
    if (!table->transparent || external.length() > longest_transparent_number) return false;
    internal = first_digits<8>(external);
    return true;
}

did_progress trad_did_incomplet(const didDescript *table, const BTYRQ_isdnmcdu_TA1D &digits) {
    if (table == nullptr) return not_a_did;
    if (digits.empty()) return wait_for_digits;
    const decimal_number number(digits);
    if (number.length > 0 && std::ranges::any_of(table->ranges(), [&](const did_range &range) {
            return may_become(number, range);
        }))
        return wait_for_digits;
    if (table->find_external(number) != nullptr) return complete_did;
    if (!table->transparent || digits.length() > longest_transparent_number) return not_a_did;

    c_Tsl_Tsl_Status status;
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
    if (status.state == tsl_found && status.type == tsl_open_network_prefix && status.digits < searched)
        searched = status.digits;
    BTYRQ_abpqmcdu_TA1D number = internal;
    std::fill(number.digits.begin() + searched, number.digits.end(), digit_end);

    const decimal_number counted(number);
    if (const did_range *range = table->find_internal(counted)) {
        const auto offset = range->thin_sector ? 0 : counted.value - range->internal.value;
        external = digits_from<30>(range->external.later(offset));
        for (int from = searched, to = external.length(); from < internal.length() && to < 30; ++from)
            external.digits[to++] = internal.digits[from];
        return true;
    }
    if (!table->transparent) return false;
    external = first_digits<30>(internal);
    return true;
}

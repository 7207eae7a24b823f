#include "translator/tables/account_codes.h"

#include <algorithm>
#include <string>

#include "base/trace.h"
#include "check/general_data.h"

namespace {

int compared_digits() { return std::min<int>(nbchaffair, 12); }

// Negative, 0 or positive. The digit "0" comes before the others.
int compare(const BTYRQ_tynumaf_TA1D &a, const BTYRQ_tynumaf_TA1D &b) {
    const auto value = [](std::uint8_t digit) { return digit == digit_0 ? 0 : digit; };
    for (int i = 0; i < compared_digits(); ++i)
        if (a.digits[i] != b.digits[i]) return value(a.digits[i]) - value(b.digits[i]);
    return 0;
}

}  // namespace

projectAccountCode::projectAccountCode(int capacity) {
    if (codes_.allocate(0, capacity)) index_.allocate(0, capacity);
    Trace("projectAccountCode::projectAccountCode(%d)\n", capacity);
    Trace(" currentNumberOfCodes=%d\n rightAllocation=%d\n", count_, rightAllocation());
}

std::int16_t *projectAccountCode::place_of(const BTYRQ_tynumaf_TA1D &code) const {
    return std::lower_bound(index_.begin(), end(), code, [&](int instance, const BTYRQ_tynumaf_TA1D &code) {
        return compare(codes_[instance], code) < 0;
    });
}

void projectAccountCode::insert(int instance, const BTYRQ_tynumaf_TA1D &code) {
    Trace("projectAccountCode::insert(%d)\n", instance);
    if (!codes_[instance].empty()) erase(instance);
    if (!index_.contains(count_)) trap();
    std::int16_t *place = place_of(code);
    Trace("\tinsertPosition=%d\n", static_cast<int>(place - index_.begin()) + 1);
    codes_[instance] = code;
    std::move_backward(place, end(), end() + 1);
    *place = static_cast<std::int16_t>(instance);
    ++count_;
    display();
}

void projectAccountCode::insert(int instance, const char *code) {
    insert(instance, digits_of<12>(code, compared_digits()));
}

void projectAccountCode::erase(int instance) {
    Trace("projectAccountCode::erase()\n");
    std::int16_t *place = std::find(index_.begin(), end(), instance);
    if (place != end()) {
        std::move(place + 1, end(), place);
        --count_;
    }
    codes_[instance] = {};
    display();
}

bool projectAccountCode::getInstance(const BTYRQ_tynumaf_TA1D &code, std::int16_t &instance) const {
    const std::int16_t *place = place_of(code);
    if (place == end() || compare(codes_[*place], code) != 0) return false;
    instance = *place;
    return true;
}

int projectAccountCode::getFirstFreeInstance() const {
    for (int instance = 1; instance <= codes_.highest(); ++instance)
        if (codes_[instance].empty()) return instance;
    return 0;
}

void projectAccountCode::display() const {
    if ((MAO_trace & 1 << 2) == 0) return;
    Trace("%d account codes in memory\n", count_);
    for (int i = 0; i < count_; ++i)
        Trace("%d - code[%d]=%*s\n", i + 1, index_[i], nbchaffair, text_of(codes_[index_[i]]).c_str());
}

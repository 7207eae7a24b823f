/*
 * Keeps account codes by instance, and beside them a list of instances sorted by code, so that a
 * dialled code is found by binary search. Inserting and erasing shift that list so that its used
 * positions stay 1 to count_ without gaps. Several instances may hold codes that compare equal, so
 * a search by code may meet any one of them, while erasing looks for the instance itself.
 */
#include "translator/tables/account_codes.h"

#include <algorithm>
#include <string>

#include "base/trace.h"
#include "check/general_data.h"

namespace {

// No more than 12 digits count, however large nbchaffair is. At 0 all codes compare equal.
int compared_digits() { return std::min<int>(nbchaffair, 12); }

// Negative, 0 or positive. The digit "0" comes before the others, and the end of a short code before it.
int compare(const BTYRQ_tynumaf_TA1D &a, const BTYRQ_tynumaf_TA1D &b) {
    // With three or more digits compared, "12" comes before "120", and "120" before "121": at the
    // third digit the ranks are -1, 0 and that of "1".
    const auto rank = [](std::uint8_t digit) {
        if (digit == digit_end) return -1;
        return digit == digit_0 ? 0 : int{digit};
    };
    for (int i = 0; i < compared_digits(); ++i)
        if (a.digits[i] != b.digits[i]) return rank(a.digits[i]) - rank(b.digits[i]);
    return 0;
}

// The digits that count, with "0" for what is on no keypad.
std::string shown(const BTYRQ_tynumaf_TA1D &code) {
    std::string text;
    for (int i = 0; i < compared_digits(); ++i) {
        const int digit = code.digits[i];
        text += digit >= digit_1 && digit <= digit_D ? Cvt_Digit_Type_To_Char(digit) : '0';
    }
    return text;
}

}  // namespace

projectAccountCode::projectAccountCode(int capacity) {
    Trace("projectAccountCode::projectAccountCode(%d)\n", capacity);
    // Instances 0 to capacity can all be in use at once, so the index needs one position more than
    // capacity: with 3, instances 0 to 3 fill positions 1 to 4.
    if (codes_.allocate(0, capacity)) index_.allocate(1, capacity + 1);
    Trace(" currentNumberOfCodes=%d\n rightAllocation=%d\n", count_, rightAllocation());
}

projectAccountCode::~projectAccountCode() { Trace("projectAccountCode::~projectAccountCode()\n"); }

// Because this is noexcept, a null result makes the new expression skip the constructor and yield
// null.
void *projectAccountCode::operator new(std::size_t size) noexcept {
    Trace("projectAccountCode::operator new(%zu)\n", size);
    return newtel<std::byte>(size);
}

void projectAccountCode::operator delete(void *codes) { freetel(codes); }

bool projectAccountCode::findIndex(const BTYRQ_tynumaf_TA1D &code, int min, int max, int &position) const {
    const int middle = (min + max) / 2;
    Trace("projectAccountCode::findIndex()\n\tmin=%d/middle=%d/max=%d idx:%d\ncurrentNumberOfCodes:%d\n", min,
          middle, max, instance_at(middle), count_);
    // Nothing is left to search. With min 3 and max 2, middle is 2 and the code belongs at 3; in
    // an empty table, 1 and 0 give position 1.
    if (max < min) {
        Trace("not found\n");
        position = middle + 1;
        return false;
    }
    // Keeps middle within the used positions, so that the index is not read outside them below.
    if (min < 1 || max > count_) {
        position = min < 1 ? 1 : count_ + 1;
        return false;
    }
    const int order = compare(code, codes_[index_[middle]]);
    if (order < 0) return findIndex(code, min, middle - 1, position);
    if (order > 0) return findIndex(code, middle + 1, max, position);
    Trace("found index = %d\n", middle);
    position = middle;
    return true;
}

bool projectAccountCode::getIndex(const BTYRQ_tynumaf_TA1D &code, int &position) const {
    return findIndex(code, 1, count_, position);
}

void projectAccountCode::insert(int instance, const BTYRQ_tynumaf_TA1D &code) {
    Trace("projectAccountCode::insert(%d)\n", instance);
    display();
    // Erasing has to come before the search, since it shifts positions and lowers count_.
    if (!codes_[instance].empty()) erase(instance);
    // The shift below writes to position count_ + 1, which must exist.
    if (!index_.contains(count_ + 1)) trap();
    int position;
    getIndex(code, position);
    Trace("\tinsertPosition=%d\n", position);
    for (int i = count_; trace_state != 0 && i >= position; --i)
        Trace("\tmoving index[%d]=%d to index[%d]=%d\n", i, instance_at(i), i + 1, instance_at(i + 1));
    // Moves from the end so that no entry is overwritten before it is copied: with count_ 5 and
    // position 3, entries 3 to 5 go to 4 to 6.
    std::move_backward(place(position), place(count_ + 1), place(count_ + 2));
    index_[position] = static_cast<std::int16_t>(instance);
    codes_[instance] = code;
    ++count_;
    display();
}

void projectAccountCode::insert(int instance, const char *code) {
    insert(instance, digits_of<12>(code, compared_digits()));
}

void projectAccountCode::erase(int instance) {
    Trace("projectAccountCode::erase()\n");
    display();
    int equal;
    if (getIndex(codes_[instance], equal))
        Trace(" instance=%d, pos of first identical=%d, index[%d]=%d\n", instance, equal, equal,
              index_[equal]);
    // Other instances may have the same code.
    const int position = static_cast<int>(std::find(place(1), place(count_ + 1), instance) - place(1)) + 1;
    // When the instance is not in the index, find stops at its end and the position comes out as
    // count_ + 1.
    if (position <= count_) {
        Trace(" instance=%d, real position=%d\n", instance, position);
        for (int i = position + 1; trace_state != 0 && i <= count_; ++i)
            Trace("\tmoving index[%d]=%d to index[%d]\n", i, instance_at(i), i - 1);
        std::move(place(position + 1), place(count_ + 1), place(position));
        --count_;
    } else {
        Trace(" instance=%d not found (idx=%d)\n", instance, equal);
    }
    // Cleared only now because the search above reads the code. An empty code marks the instance
    // as free for getFirstFreeInstance.
    codes_[instance] = {};
    display();
}

// On false, `instance` is left as it was. Among codes that compare equal, the answer is the one
// that the binary search meets first.
bool projectAccountCode::getInstance(const BTYRQ_tynumaf_TA1D &code, std::int16_t &instance) const {
    int position;
    if (!getIndex(code, position)) return false;
    instance = index_[position];
    return true;
}

int projectAccountCode::getFirstFreeInstance() const {
    for (int instance = 1; instance <= codes_.highest(); ++instance)
        if (codes_[instance].empty()) return instance;
    return 0;
}

void projectAccountCode::display() const {
    constexpr unsigned traces_tables = 1 << 2;
    if ((MAO_trace & traces_tables) == 0) return;
    Trace("%d account codes in memory\n", count_);
    for (int i = 1; i <= count_; ++i)
        Trace("%d - code[%d]=%*s\n", i, index_[i], nbchaffair, shown(codes_[index_[i]]).c_str());
}

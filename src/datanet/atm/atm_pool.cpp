/*
 * Hands out indexes by keeping one taken flag for each, along with a count, the place where the
 * rotation goes on and a lower bound for the free ones. After init, flags change only through
 * mark, which keeps the count and the bound in step with them. Until init has succeeded the
 * capacity is 0 and requests fail without a message.
 */
#include "datanet/atm/atm_pool.h"

#include <algorithm>

#include "check/switches.h"

bool ctx::init(std::int64_t capacity) {
    // Clamped while still 64 bits wide; a cast first could turn a huge capacity into 0.
    const int wanted = static_cast<int>(std::clamp<std::int64_t>(capacity, 0, INT16_MAX));
    capacity_ = used_ = ind_rotate_ = lowest_maybe_free_ = 0;
    if (wanted > 0 && !taken_.allocate(0, wanted - 1)) return false;
    capacity_ = wanted;
    return true;
}

bool ctx::accepts(int index, const char *operation) const {
    if (!has(index) && capacity_ > 0)
        moni_trace("!!! ctx::%s(%d) nb_occur: %d !!!", operation, index, capacity_);
    return has(index);
}

void ctx::mark(int index, bool taken) {
    // The difference is 1, 0 or -1, so marking an element as it already is leaves the count alone.
    used_ += taken - taken_[index];
    taken_[index] = taken;
    if (!taken) lowest_maybe_free_ = std::min(lowest_maybe_free_, index);
    while (lowest_maybe_free_ < capacity_ && taken_[lowest_maybe_free_]) ++lowest_maybe_free_;
}

int ctx::take_first_free(int from, int highest) {
    for (int index = std::max(from, lowest_maybe_free_); index <= highest; ++index)
        if (!taken_[index]) {
            mark(index, true);
            return index;
        }
    return -1;
}

int ctx::alloc(int lowest, int highest) {
    if (!is_range(lowest, highest)) {
        if (capacity_ > 0) moni_trace("!!! ctx::alloc(%d, %d) nb_occur: %d !!!", lowest, highest, capacity_);
        return -1;
    }
    if (lowest == highest) return take_first_free(lowest, highest);

    if (ind_rotate_ < lowest || ind_rotate_ > highest) ind_rotate_ = lowest;
    const int found = take_first_free(ind_rotate_, highest);
    // Searches the part before the starting point, once: the inner call finds ind_rotate_ above
    // its range and sets it back to `lowest`, so it cannot wrap again.
    if (found < 0 && ind_rotate_ > lowest) return alloc(lowest, ind_rotate_ - 1);
    ind_rotate_ = found + 1;
    return found;
}

int ctx::alloc_run(int length, int lowest, int highest) {
    if (!is_range(lowest, highest)) {
        if (capacity_ > 0)
            moni_trace("!!! ctx::alloc(%d, %d, %d) nb_occur: %d !!!", length, 0, capacity_ - 1, capacity_);
        return -1;
    }
    for (int index = std::max(lowest, lowest_maybe_free_), run = 0; index < capacity_; ++index) {
        run = taken_[index] ? 0 : run + 1;
        if (run == 0 || run != length) continue;
        // The run ends at `index`: with 0, 1 and 4 of 8 taken, a run of 3 is complete at 7 and
        // begins at 5.
        const int first = index - length + 1;
        for (int taken = first; taken <= index; ++taken) mark(taken, true);
        return first;
    }
    return -1;
}

void ctx::desalloc(int index) {
    if (accepts(index, "desalloc")) mark(index, false);
}

void ctx::desalloc(int first, int length) {
    if (first >= 0 && first + length <= capacity_)
        for (int index = first; index < first + length; ++index) mark(index, false);
    else if (capacity_ > 0)
        moni_trace("!!! ctx::desalloc(%d,%d) nb_occur: %d !!!", first, length, capacity_);
}

bool ctx::is_allocated(int index) const { return accepts(index, "get") && taken_[index]; }

int ctx::find_first(int from) const {
    if (!accepts(from, "find_first")) return -1;
    while (from < capacity_ && !taken_[from]) ++from;
    return from < capacity_ ? from : -1;
}

int ctx::find_last(int from) const {
    if (!accepts(from, "find_last")) return -1;
    while (from >= 0 && !taken_[from]) --from;
    return from;
}

/*
 * Keeps the stations of a processing group in a table indexed from 1, where -1 marks an empty
 * position, beside a count. make_room opens a place for Insert and Suppress closes one, both by
 * shifting neighbours; the searches add 1 to turn an offset into a position.
 */
#include "acd/attach_list.h"

#include <algorithm>

bool AttachList::make_room(int position) {
    std::int16_t *place = &stations_[position];
    std::int16_t *gap = std::find(place, stations_.end(), nobody);
    if (gap == stations_.end()) return false;
    // Copies from the back so that no entry is overwritten before it has moved: with positions 2
    // and 3 taken and 4 empty, 3 goes to 4, then 2 to 3.
    std::copy_backward(place, gap, gap + 1);
    return true;
}

bool AttachList::Suppress(int station) {
    const int position = GetPosition(station);
    if (count_ == 0 || position == -1) return false;
    std::int16_t *place = &stations_[position];
    std::copy(place + 1, stations_.end(), place);
    stations_[last_position] = nobody;
    --count_;
    return true;
}

int AttachList::GetPosition(int station) const {
    if (station == nobody) return -1;
    const std::int16_t *end = stations_.begin() + std::min(capacity_, last_position);
    const std::int16_t *place = std::find(stations_.begin(), end, station);
    return place == end ? -1 : static_cast<int>(place - stations_.begin()) + 1;
}

int AttachList::GetFirst() const {
    const std::int16_t *gap = std::find(stations_.begin(), stations_.end(), nobody);
    return gap == stations_.end() ? -1 : static_cast<int>(gap - stations_.begin()) + 1;
}

bool AttachList::IsConsecutive() const {
    const int gap = GetFirst();
    return gap == -1 || gap > count_;
}

void AttachList::UpdateNbElt() {
    for (int position = std::min(capacity_ - 1, last_position); position >= 1; --position) {
        if (stations_[position] == nobody) continue;
        count_ = position;
        return;
    }
}

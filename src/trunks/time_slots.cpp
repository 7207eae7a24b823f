/*
 * Keeps the time slots in pages, so that memory is used only where an entry is needed. reserve
 * makes just the list of pages, allocate makes the pages too, and make adds a single one on
 * demand. Reading from a page that is not there gives a default entry. An index out of range
 * traps.
 */
#include "trunks/time_slots.h"

#include <algorithm>

#include "base/crash_guard.h"
#include "base/remanent_memory.h"

bool slot_table::reserve(int count) {
    pages_ = newtel<struct_ocupjonc *>(count / page_size + 1);
    size_ = pages_ == nullptr ? 0 : count;
    return pages_ != nullptr;
}

bool slot_table::allocate(int count) {
    if (!reserve(count)) return false;
    for (int index = 0; index < count; index += page_size)
        if (make(index) == nullptr) return false;
    return true;
}

const struct_ocupjonc &slot_table::operator[](int index) const {
    static constexpr struct_ocupjonc as_new;
    if (index < 0 || index >= size_) trap();
    const struct_ocupjonc *page = pages_[index / page_size];
    return page == nullptr ? as_new : page[index % page_size];
}

struct_ocupjonc *slot_table::make(int index) {
    if (index < 0 || index >= size_) trap();
    const int place = index % page_size;
    struct_ocupjonc *&page = pages_[index / page_size];
    // The last page is cut to what remains: with pages of 100 and a size of 250, index 230 gets a
    // page of 250 - 200 = 50 entries.
    if (page == nullptr) page = newtel<struct_ocupjonc>(std::min(page_size, size_ - (index - place)));
    return page == nullptr ? nullptr : page + place;
}

void slot_table::reset() {
    for (int first = 0; first < size_; first += page_size)
        if (struct_ocupjonc *page = pages_[first / page_size])
            std::fill_n(page, std::min(page_size, size_ - first), struct_ocupjonc{});
}

#include "base/remanent_memory.h"

#include <sys/mman.h>

#include <algorithm>
#include <cstdint>

namespace {

// Small records stand one behind the other in a reserved range of addresses. The host gives memory page by
// page when it is first touched, which takes longer than filling it; so the range is taken into use in large
// steps, the larger the more there is already.
constexpr std::size_t range = std::size_t{16} << 30;
constexpr std::size_t first_step = std::size_t{256} << 10, largest_step = std::size_t{16} << 20;
constexpr std::size_t largest_record = std::size_t{16} << 10;

char *start, *next, *end_of_usable;

bool reserve_range() {
    static const bool reserved = [] {
        void *addresses = mmap(nullptr, range, PROT_NONE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
        if (addresses == MAP_FAILED) return false;
        start = next = end_of_usable = static_cast<char *>(addresses);
        return true;
    }();
    return reserved;
}

bool extend() {
    const std::size_t used = end_of_usable - start;
    const std::size_t step = std::clamp(used, first_step, largest_step);
    if (used + step > range || mprotect(end_of_usable, step, PROT_READ | PROT_WRITE) != 0) return false;
    madvise(end_of_usable, step, MADV_POPULATE_WRITE);  // one that does not know this gives the pages later
    end_of_usable += step;
    return true;
}

}  // namespace

void *remanent_block(std::size_t count, std::size_t size) {
    constexpr std::size_t alignment = alignof(std::max_align_t);
    if (count > largest_record / size || !reserve_range()) return std::calloc(count, size);
    size = (count * size + alignment - 1) / alignment * alignment;
    while (end_of_usable - next < static_cast<std::ptrdiff_t>(size))
        if (!extend()) return std::calloc(1, size);
    char *block = next;
    next += size;
    return block;
}

void give_back_remanent_block(void *block) {
    if (start == nullptr || block < start || block >= start + range) std::free(block);
}

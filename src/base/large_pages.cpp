#include "base/large_pages.h"

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

#include <cstdint>
#include <cstdlib>

void prepare_large_pages() {
    constexpr int large_page = 2 << 20, prepared = 256 << 20;
    constexpr int growth = 1 << 20, mapped_alone = 128 << 10;  // how memory is taken afterwards

    // The heap is made to grow at once by all that is prepared.
    const auto begin = reinterpret_cast<std::uintptr_t>(sbrk(0));
    mallopt(M_TRIM_THRESHOLD, 2 * prepared);
    mallopt(M_MMAP_THRESHOLD, 2 * large_page);
    mallopt(M_TOP_PAD, prepared);
    void *volatile grown = std::malloc(large_page);  // volatile: or the compiler leaves it out
    std::free(grown);
    mallopt(M_TOP_PAD, growth);
    mallopt(M_MMAP_THRESHOLD, mapped_alone);

    const std::uintptr_t first_page = (begin + large_page - 1) / large_page * large_page;
    const auto end = reinterpret_cast<std::uintptr_t>(sbrk(0));
    if (end > first_page) madvise(reinterpret_cast<void *>(first_page), end - first_page, MADV_HUGEPAGE);
}

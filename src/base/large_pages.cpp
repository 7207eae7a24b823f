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
    mallopt(M_TRIM_THRESHOLD, 2 * prepared);
    mallopt(M_MMAP_THRESHOLD, 2 * large_page);
    mallopt(M_TOP_PAD, prepared);
    void *volatile grown = std::malloc(large_page);  // volatile: or the compiler leaves it out
    const auto begin = reinterpret_cast<std::uintptr_t>(grown);
    std::free(grown);
    mallopt(M_TOP_PAD, growth);
    mallopt(M_MMAP_THRESHOLD, mapped_alone);

    // That block has touched the memory at both its ends, which can now only be had in small pages: all up to
    // the next large page is taken and never used.
    const std::uintptr_t first_page = (begin / large_page + 2) * large_page;
    const auto end = reinterpret_cast<std::uintptr_t>(sbrk(0));
    if (end <= first_page) return;
    madvise(reinterpret_cast<void *>(first_page), end - first_page, MADV_HUGEPAGE);
    [[maybe_unused]] static void *volatile skipped = std::malloc(first_page - begin);
}

#include "base/remanent_memory.h"

#ifdef __SANITIZE_ADDRESS__

#include <sanitizer/lsan_interface.h>

// Under the sanitizers each request is a block of its own, whose bounds are tested. That it stays is no leak.
void *remanent_block(std::size_t count, std::size_t size) {
    void *block = std::calloc(count, size);
    __lsan_ignore_object(block);
    return block;
}
void give_back_remanent_block(void *block) { std::free(block); }

#else

#include <sys/mman.h>
#include <sys/resource.h>

#include <cstdint>
#include <map>

namespace {

// Small records stand one behind the other in a reserved range of addresses. The host gives memory when it is
// first touched, and takes longer over each page than filling it does: so it is asked for large ones.
constexpr std::size_t range = std::size_t{1} << 30;
constexpr std::size_t largest_record = std::size_t{16} << 10;

bool is_limited(__rlimit_resource resource) {
    struct rlimit limit;
    return getrlimit(resource, &limit) != 0 || limit.rlim_cur != RLIM_INFINITY;
}

struct record_range {
    char *start = nullptr, *next = nullptr, *end = nullptr;

    record_range() {
        // Where a process may have only so much (ulimit -v, -d), what it reserves is missing elsewhere.
        if (is_limited(RLIMIT_AS) || is_limited(RLIMIT_DATA)) return;
        void *addresses =
            mmap(nullptr, range, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
        if (addresses == MAP_FAILED) return;
        start = next = static_cast<char *>(addresses);
        end = start + range;
        madvise(start, range, MADV_HUGEPAGE);
    }
};

record_range &records() {
    static record_range the_range;
    return the_range;
}

// The largest tables are mostly unused. Each is mapped by itself: taken from the heap, it would be written
// all over to make it zero.
constexpr std::size_t smallest_mapped = std::size_t{2} << 20;

std::map<void *, std::size_t> &mapped_tables() {
    static auto &sizes = *new std::map<void *, std::size_t>;  // outlives the globals that give memory back
    return sizes;
}

void *map_table(std::size_t count, std::size_t size) {
    if (count > (SIZE_MAX - smallest_mapped) / size) return nullptr;
    // Only a mapping of whole large pages is given an address that suits them.
    const std::size_t length = (count * size + smallest_mapped - 1) / smallest_mapped * smallest_mapped;
    void *table = mmap(nullptr, length, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
    if (table == MAP_FAILED) return std::calloc(count, size);  // the heap may still have room
    madvise(table, length, MADV_HUGEPAGE);
    mapped_tables()[table] = length;
    return table;
}

}  // namespace

void *remanent_block(std::size_t count, std::size_t size) {
    constexpr std::size_t alignment = alignof(std::max_align_t);
    if (count > smallest_mapped / size) return map_table(count, size);
    if (count > largest_record / size) return std::calloc(count, size);
    size = (count * size + alignment - 1) / alignment * alignment;
    record_range &from = records();
    if (from.end - from.next < static_cast<std::ptrdiff_t>(size)) return std::calloc(1, size);
    char *block = from.next;
    from.next += size;
    return block;
}

void give_back_remanent_block(void *block) {
    const record_range &from = records();
    if (block >= from.start && block < from.end) return;
    if (const auto table = mapped_tables().extract(block))
        munmap(block, table.mapped());
    else
        std::free(block);
}

#endif

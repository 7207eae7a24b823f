#include "base/remanent_memory.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <unistd.h>

#include <cstdint>

#include "base/large_pages.h"

TEST(remanent_memory, the_unused_part_of_a_large_table_takes_no_memory) {
    constexpr std::size_t size = 16 << 20;
    prepare_large_pages();
    char *table = newtel<char>(size);
    ASSERT_NE(table, nullptr);
    const std::uintptr_t page = sysconf(_SC_PAGESIZE);
    char *middle = table + size / 2 - reinterpret_cast<std::uintptr_t>(table) % page;
    unsigned char is_resident = 1;
    ASSERT_EQ(mincore(middle, page, &is_resident), 0);
    EXPECT_EQ(is_resident & 1, 0);
    EXPECT_EQ(table[size - 1], 0);
    freetel(table);
}

#ifndef __SANITIZE_ADDRESS__  // which needs more addresses than any limit leaves

// What the heap has taken in advance must not be missing where a limit leaves no room for more.
TEST(remanent_memory, a_large_table_finds_the_room_that_the_heap_has_left) {
    prepare_large_pages();
    struct rlimit former;
    ASSERT_EQ(getrlimit(RLIMIT_AS, &former), 0);
    const struct rlimit nothing_more { 0, former.rlim_max };
    ASSERT_EQ(setrlimit(RLIMIT_AS, &nothing_more), 0);
    char *table = newtel<char>(16 << 20);
    EXPECT_EQ(setrlimit(RLIMIT_AS, &former), 0);
    ASSERT_NE(table, nullptr);
    EXPECT_EQ(table[(16 << 20) - 1], 0);
    freetel(table);
}

#endif

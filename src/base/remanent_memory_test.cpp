#include "base/remanent_memory.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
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

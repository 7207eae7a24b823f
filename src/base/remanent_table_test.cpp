#include "base/remanent_table.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

struct record {
    int number;
    short link = -1;
};

bool traps(const auto &access) {
    fault what;
    return !run_guarded([&] { access(); }, what);
}

TEST(remanent_table, every_index_is_tested) {
    static remanent_table<record> table;
    EXPECT_TRUE(traps([&] { table[0].number = 1; })) << "not allocated";
    ASSERT_TRUE(table.allocate(-1, 399));
    EXPECT_EQ(std::ranges::count_if(table, [](const record &r) { return r.number == 0 && r.link == -1; }),
              401);
    table[-1].number = 7;
    table[399].number = 8;
    EXPECT_EQ(table.begin()->number, 7);
    for (int outside : {-2, 400, 1 << 30, -(1 << 30)}) {
        EXPECT_TRUE(traps([&] { table[outside].number = 1; })) << outside;
        EXPECT_FALSE(table.contains(outside));
    }
}

TEST(remanent_table, a_table_allocated_again_starts_anew_and_one_without_memory_is_empty) {
    static remanent_table<record> table;
    ASSERT_TRUE(table.allocate(1, 10));
    table[5].number = 5;
    ASSERT_TRUE(table.allocate(1, 5));
    EXPECT_EQ(table[5].number, 0);
    newtel_grants = 0;
    EXPECT_FALSE(table.allocate(1, 10));
    newtel_grants = LONG_MAX;
    EXPECT_TRUE(traps([&] { table[1].number = 1; }));
    EXPECT_EQ(table.begin(), table.end());
}

TEST(bounded_array, tests_the_indexes_of_an_array_inside_a_record) {
    struct group {
        bounded_array<short, 1, 40> members;
        short guard;
    } group{};
    group.members[40] = 4;
    EXPECT_EQ(group.members.items[39], 4);
    for (int outside : {0, 41, -1}) EXPECT_TRUE(traps([&] { group.members[outside] = 1; })) << outside;
}

TEST(logical_table, a_number_of_the_other_kind_traps_unless_the_check_is_off) {
    static logical_table<record, number_tag::station> stations;
    ASSERT_TRUE(stations.allocate(100));
    const int station = 1 << 16, trunk = 2 << 16;
    stations[station | 100].number = 3;
    EXPECT_EQ(stations[100].number, 3);
    EXPECT_TRUE(traps([&] { stations[trunk | 100].number = 1; }));
    EXPECT_TRUE(traps([&] { stations[-1].number = 1; }));
    check_nulog = false;
    EXPECT_EQ(stations[trunk | 100].number, 3);
    EXPECT_TRUE(traps([&] { stations[-1].number = 1; }));
    check_nulog = true;
}

}  // namespace

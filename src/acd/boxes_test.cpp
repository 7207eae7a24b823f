/*
 * Tests the containers behind call distribution: limited lists of keyed boxes, profiles that
 * number their skills, a pool that lends boxes to dynamic profiles, and lists of numbered
 * positions. Apart from the table of numbering cases, a test is one sequence in which later
 * expectations rest on what earlier steps left behind, so a step cannot be moved or dropped alone.
 */
#include "acd/boxes.h"

#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "acd/attach_list.h"
#include "acd/skill_call.h"
#include "base/text.h"

namespace {

// Also compares the walk with what the list reports by itself. For an empty list, tail() has to
// equal GetByPosition(0).
template <class B>
std::vector<int> keys_of(const BasicList<B> &list) {
    std::vector<int> keys;
    for (const B &box : list) keys.push_back(box.key);
    EXPECT_EQ(list.count(), static_cast<int>(keys.size()));
    EXPECT_EQ(list.tail(), list.GetByPosition(list.count()));
    return keys;
}

TEST(box_lists, keep_their_ends_and_their_limit) {
    BasicList<Box> list{4};
    EXPECT_FALSE(list.Insert(nullptr));
    EXPECT_FALSE(list.Suppress(5));
    Box *first_five = new_box(5);
    // A box goes ahead of one with an equal key: the second 5 lands before first_five, which is
    // therefore third once 7 stands in front.
    for (Box *box : {first_five, new_box(9), new_box(5)}) EXPECT_TRUE(list.InsertOrder(box));
    EXPECT_TRUE(list.Insert(new_box(7), list.in_front));
    EXPECT_EQ(keys_of(list), (std::vector{7, 5, 5, 9}));
    EXPECT_EQ(list.GetByPosition(3), first_five);
    EXPECT_FALSE(list.Insert(new_box(1)));

    // Two boxes have key 5, so the one to remove is named by its address; the other stays.
    EXPECT_TRUE(list.Suppress(9) && list.Suppress(first_five) && list.Suppress(7));
    EXPECT_TRUE(list.Insert(new_box(2)));
    EXPECT_EQ(keys_of(list), (std::vector{5, 2}));
    list.DeleteAllBoxes();
    EXPECT_EQ(keys_of(list), std::vector<int>{});
}

TEST(box_lists, number_the_skills_of_a_profile) {
    const struct {
        std::vector<std::pair<int, int>> skills_at;
        const char *numbered;
    } cases[] = {
        {{{81, 1}, {82, 2}, {83, 3}, {84, 2}}, "81:1 84:2 82:3 83:4 "},
        {{{81, 1}, {82, 2}, {83, 5}, {84, 0}}, "84:1 81:2 82:3 83:5 "},
        {{{81, 3}, {82, 4}, {83, 3}, {84, 9}}, "83:3 81:4 82:5 84:9 "},
        {{{12, -1}}, "12:1 "},
        {{{81, 2}, {82, 6}, {83, 7}, {84, 8}, {12, -1}}, "81:2 82:5 83:6 12:7 84:8 "},
        {{{81, 9}, {79, -1}}, "79:7 81:9 "},
        {{{81, 5}, {80, -1}, {0, -1}}, "81:5 80:6 0:7 "},
    };
    // A wanted position that is taken pushes its holder back, up to the next gap: 83 at 3 moves 81
    // to 4 and 82 to 5, while 84 keeps 9. Position 0 comes out as 1.
    for (const auto &[skills_at, numbered] : cases) {
        BasicListOrderForPositionInCallProfile profile;
        for (const auto &[skill, position] : skills_at) {
            auto *box = new_box<CallProfileBox>(skill);
            box->order = static_cast<std::int16_t>(position);
            EXPECT_TRUE(profile.Insert(box));
        }
        std::string text;
        for (const CallProfileBox &box : profile) text += formatted("%d:%d ", box.key, box.order);
        EXPECT_EQ(text, numbered);
        keys_of(profile);
    }
}

TEST(box_pools, lend_a_call_no_more_than_they_have_and_get_it_back) {
    box_pool<CallProfileBox> pool;
    ptCallProfBoxFreeList = &pool;
    pool.grow(5);
    // The number starts at bit 1 and the level at bit 12, so a number must stay below 2048.
    // skill(999, 15, 1) is 61440 + 1998 + 1 = 63439.
    const auto skill = [](int number, int level, int mandatory) {
        return static_cast<std::uint16_t>(level << 12 | number << 1 | mandatory);
    };
    DynamicCallProfileBox first, second;
    first = typ_skillcall{2, {skill(999, 15, 1), skill(4, 2, 0)}};
    EXPECT_EQ(keys_of(first), (std::vector{999, 4}));
    EXPECT_TRUE(first.head()->level == 15 && first.head()->mandatory == 1);
    second = typ_skillcall{2, {skill(4, 2, 0), skill(999, 15, 1)}};
    EXPECT_TRUE(first == second);
    second = typ_skillcall{2, {skill(4, 2, 1), skill(999, 15, 1)}};
    EXPECT_TRUE(first != second);

    // Eight skills are announced, but `first` holds two of the five boxes, so three are left once
    // `second` has returned its own.
    second = typ_skillcall{8, {skill(1, 0, 0), skill(2, 0, 0), skill(3, 0, 0), skill(4, 0, 0)}};
    EXPECT_EQ(keys_of(second), (std::vector{1, 2, 3}));
    first = std::move(second);
    EXPECT_EQ(keys_of(first), (std::vector{1, 2, 3}));
    EXPECT_EQ(pool.count(), 2);
    first.ReleaseDynamicCallProfileBox();
    EXPECT_EQ(pool.count(), 5);
    // The pool is local to this test, so the global pointer must not outlive it.
    ptCallProfBoxFreeList = nullptr;
}

std::vector<int> first_positions(const AttachList &list) {
    return {list[1], list[2], list[3], list[4], list[5]};
}

TEST(attaching_lists, overwrite_nobody) {
    AttachList list;
    EXPECT_TRUE(list.IsConsecutive());
    EXPECT_TRUE(list.Insert(10, 2) && list.Insert(11, 4) && list.Insert(12, 2));
    EXPECT_EQ(first_positions(list), (std::vector{-1, 12, 10, 11, -1}));
    EXPECT_FALSE(list.IsConsecutive());
    EXPECT_TRUE(list.Insert(13, list.GetFirst()));
    EXPECT_TRUE(list.IsConsecutive());

    // -1 marks an empty position and must not be found as an element.
    EXPECT_FALSE(list.Suppress(14) || list.Suppress(-1));
    EXPECT_TRUE(list.Suppress(12));
    EXPECT_EQ(first_positions(list), (std::vector{13, 10, 11, -1, -1}));

    // The second insertion pushes 20 to 5000, the last position. A third would push it out and is
    // refused, as are positions 0 and 5001.
    EXPECT_TRUE(list.Insert(20, 4999) && list.Insert(21, 4999));
    EXPECT_FALSE(list.Insert(22, 4999) || list.Insert(22, 0) || list.Insert(22, 5001));
    EXPECT_EQ(list.GetPosition(20), 5000);
    EXPECT_EQ(list.count(), 5);
    list.UpdateNbElt();
    EXPECT_EQ(list.count(), 4999);
}

}  // namespace

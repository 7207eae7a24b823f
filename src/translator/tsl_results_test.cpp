/*
 * Exercises c_Tsl_Rfr by itself, without a tree of digits: answers are made, stored as results and
 * read back for one of the three uses. The tests cover the bounds of an index, the fields that are
 * kept, answers side by side against a sole one, the order of ids, the audit marks and the limit
 * of results. The fixture sizes the exchange before a test creates anything, and the highest
 * accepted indexes depend on those sizes. Each test begins with a new, empty set of results.
 */
#include "translator/tsl_results.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "translator/answer_kinds.h"
#include "translator/test_plan.h"

namespace {

// Sets only what most cases need; a test that is about ext or aux fields fills them in afterwards.
// The number is "12" unless given, and repeating it does no harm, since results are not compared
// by number.
c_Tsl_Global_Status answer(int apl, int type, int subtype, int info, const char *number = "12") {
    c_Tsl_Global_Status answer;
    answer.apl = byte(apl);
    answer.type = byte(type);
    answer.subtype = static_cast<std::uint16_t>(subtype);
    answer.info = static_cast<std::int16_t>(info);
    answer.number = number;
    return answer;
}

class tsl_results : public testing::Test {
  protected:
    tsl_results() { size_small_exchange(); }
    c_Tsl_Rfr results;
};

}  // namespace

TEST_F(tsl_results, accept_an_index_up_to_the_size_of_what_it_names) {
    const struct {
        int apl, type, subtype, last_info;
    } cases[] = {
        {0, tsl_local, 0, 99},
        {0, tsl_local, 1, 999},
        {0, tsl_local, 3, 250},
        {0, tsl_local, 5, 99},
        {0, tsl_local, 6, 31},
        {0, tsl_local, 16, 29},
        {0, tsl_data, 0, 50},
        {0, tsl_data, 2, 14},
        {0, tsl_x25, 3, 1},
        {0, tsl_prefix, 2, 43},
        {0, tsl_network, 15, 2098},
        {1, tsl_network, 16, 2098},
        {0, tsl_service, 8, 80},
        {0, tsl_service, 12, 19},
        {0, tsl_route, 2, 1999},
        {0, tsl_route, 9, 7},
        {0, tsl_direct_route, 15, 2098},
        {0, tsl_entity, 0, 19},
    };
    // Each row gives the highest index that is accepted. That one must come back unchanged, and
    // the next one must give id 0.
    for (const auto &of : cases) {
        const int id = results.Create(answer(of.apl, of.type, of.subtype, of.last_info));
        // Data and X.25 answers are read by their own use, as their type has the same value as the
        // use. The others are read from ch, through use 0.
        EXPECT_EQ(of.last_info,
                  results.Get_Rfr(id, static_cast<tsl_use>(of.type == 3 || of.type == 10 ? of.type : 0)).info)
            << of.type << ' ' << of.subtype;
        EXPECT_EQ(0, results.Create(answer(of.apl, of.type, of.subtype, of.last_info + 1)))
            << of.type << ' ' << of.subtype;
    }
    // Each letter is a kind of answer, from subtype 0 on; a point is a subtype that there is not.
    const std::pair<int, const char *> subtypes[] = {
        {tsl_local, "abcdefgh.....iijklmn.........."},   {tsl_data, "abcde.f......................."},
        {tsl_x25, "abcd.........................."},     {tsl_prefix, "abcde........................."},
        {tsl_suffix, "aaaaaaaaaaaaaaabcddddddddddddd"},  {4, "a............................."},
        {tsl_service, "abbbcdefghiijkl.mmnopqrsttt.u."}, {tsl_route, "aaaabccddddeef................"},
        {tsl_vpn, "aaabbc........................"}};
    for (const auto &[type, kinds] : subtypes) {
        std::string found;
        std::vector<const answer_kind *> known;
        for (int subtype = 0; subtype < 30; ++subtype) {
            const answer_kind *kind = kind_of_answer(type, subtype);
            // A new letter begins whenever the kind differs from the one before it. For routes
            // "aaaabcc" means that subtypes 0 to 3 share a kind, 4 has its own, and 5 and 6 share
            // the next.
            if (kind != nullptr && (known.empty() || known.back() != kind)) known.push_back(kind);
            found += kind == nullptr ? '.' : static_cast<char>('a' + known.size() - 1);
        }
        EXPECT_EQ(found, kinds) << type;
    }
    // Network 16 is refused here in the common plan, though the table above has it accepted in the
    // second plan. The row with apl 2 fails because that value means no application.
    const int unknown[][3] = {{0, tsl_local, 8},     {0, tsl_local, 20},   {0, tsl_data, 5},
                              {0, tsl_network, 16},  {0, tsl_service, 15}, {0, tsl_service, 27},
                              {0, tsl_vpn, 2},       {2, tsl_local, 1},    {1, tsl_direct_route, 16},
                              {1, tsl_equipment, 20}};
    for (const auto &[apl, type, subtype] : unknown)
        EXPECT_EQ(0, results.Create(answer(apl, type, subtype, 0))) << type << ' ' << subtype;
    // Eleven digits are one more than store takes.
    EXPECT_EQ(0, results.Create(answer(0, tsl_local, 1, 0, "12345678901")));
}

TEST_F(tsl_results, keep_what_the_kind_of_answer_uses) {
    c_Tsl_Global_Status given = answer(0, tsl_network_prefix, 5, 12);
    given.ext4 = 1;
    given.ext2 = 7;
    given.ext3 = 9;
    given.domain = 3;
    // 255 is any_length, so the prefix comes back with the open type although it was given as
    // tsl_network_prefix.
    given.aux4 = 255;
    given.aux5 = 77;
    const c_Tsl_Global_Status open = results.Get_Rfr(results.Create(given), for_calls);
    EXPECT_EQ(tsl_open_network_prefix, open.type);
    EXPECT_EQ(9, open.ext3);
    // Of ext2 only the lowest bit is kept: 7 becomes 1.
    EXPECT_EQ(1, open.ext2);
    EXPECT_EQ(1, open.ext4);
    EXPECT_EQ(3, open.domain);
    // This kind has no use for aux5, so the 77 is dropped, while a route with an open prefix keeps
    // its low byte: 0x133 becomes 0x33.
    EXPECT_EQ(0, open.aux5);

    given = answer(0, tsl_route, route_open_prefix, 12);
    given.aux5 = 0x133;
    EXPECT_EQ(0x33, results.Get_Rfr(results.Create(given), for_calls).aux5);

    given = answer(0, tsl_service, service_equivalent, 12);
    given.target = "12345678901";
    EXPECT_EQ(0, results.Create(given));
    given.target = "1234567890";
    const c_Tsl_Global_Status equivalent = results.Get_Rfr(results.Create(given), for_calls);
    EXPECT_EQ(10, equivalent.target.Get_Length());
    // The 12 given as info is gone, because an equivalent number is described by its target.
    EXPECT_EQ(0, equivalent.info);
}

TEST_F(tsl_results, serve_each_use_of_a_number) {
    const int station = results.Create(answer(0, tsl_local, 1, 7));
    // The data answer joins the local one under the same id, and each use then reads its own.
    EXPECT_TRUE(results.Modify(station, answer(0, tsl_data, 3, 9)));
    EXPECT_EQ(7, results.Get_Rfr(station, for_calls).info);
    EXPECT_EQ(9, results.Get_Rfr(station, for_data).info);
    EXPECT_EQ(no_application, results.Get_Rfr(station, for_x25).apl);
    // The data answer keeps the result alive, so only the call-handling part is emptied.
    EXPECT_TRUE(results.Delete_Rfr(station, for_calls));
    EXPECT_EQ(no_application, results.Get_Rfr(station, for_calls).apl);
    // A service is a sole answer: it also replaces the data answer 9, which is why data reads 1
    // next.
    EXPECT_TRUE(results.Modify(station, answer(0, tsl_service, 5, 1))) << "now the one answer for all";
    EXPECT_EQ(1, results.Get_Rfr(station, for_data).info);
    EXPECT_EQ(1, results.Get_Rfr(station, for_x25).info);
    // Two different refusals: a local answer cannot stand beside a sole one, and an ordinary
    // service may not be turned into an equivalent number.
    EXPECT_FALSE(results.Modify(station, answer(0, tsl_local, 1, 7)));
    EXPECT_FALSE(results.Modify(station, answer(0, tsl_service, service_equivalent, 0)));
    // The sole answer has no others beside it, so this removes the whole result and the next
    // deletion finds nothing.
    EXPECT_TRUE(results.Delete_Rfr(station, for_data));
    EXPECT_FALSE(results.Delete_All_Rfr(station));

    const int terminal = results.Create(answer(0, 4, 0, 1));
    EXPECT_EQ(common_plan, results.Get_Rfr(terminal, for_data).apl);
    EXPECT_EQ(no_application, results.Get_Rfr(terminal, for_x25).apl);
}

TEST_F(tsl_results, are_numbered_upwards_and_a_released_one_is_used_first) {
    for (int id = 1; id <= 8; ++id) EXPECT_EQ(id, results.Create(answer(0, tsl_local, 5, id, "77")));
    // Only 4 and 8 remain, which gives the walk gaps to pass over.
    for (const int id : {1, 2, 3, 5, 6, 7}) results.Delete_All_Rfr(id);
    results.Rfr_Set_Flag(8);
    c_Tsl_Global_Status ch, dc, x25;
    EXPECT_EQ(4, results.Get_Number(0, &ch, &dc, &x25, false));
    EXPECT_EQ(4, ch.info);
    EXPECT_EQ(8, results.Get_Number(4, &ch, &dc, &x25, false));
    EXPECT_EQ(-1, results.Get_Number(8, &ch, &dc, &x25, false));
    EXPECT_EQ(8, results.Get_Number(0, &ch, &dc, &x25, true));
    // The id released last is used first: 7, then 6.
    EXPECT_EQ(7, results.Create(answer(0, tsl_local, 5, 4, "78")));
    EXPECT_EQ(6, results.Create(answer(0, tsl_local, 5, 20, "79")));

    // The number of an abbreviated entry is that of its first result.
    ASSERT_NE(nullptr, results.abbreviated_number(4));
    // Results 4 and 7 both name entry 4. Result 4 has the number 77, so the digit is 7; once it is
    // deleted, result 7 with the number 78 takes over.
    EXPECT_EQ(digit_9 - 2, results.abbreviated_number(4)->Get_Digit(1));
    results.Delete_All_Rfr(4);
    EXPECT_EQ(digit_9 - 1, results.abbreviated_number(4)->Get_Digit(1));
    // The result for entry 5 was deleted; -1 and 101 lie outside the table.
    for (const int entry : {5, -1, 101}) EXPECT_EQ(nullptr, results.abbreviated_number(entry));
}

TEST_F(tsl_results, are_marked_by_the_node_that_they_lead_to) {
    const int local = results.Create(answer(0, tsl_local, 1, 3)),
              near = results.Create(answer(0, tsl_network, 5, 3)),
              far = results.Create(answer(0, tsl_network, 5, 4)),
              prefix = results.Create(answer(0, tsl_prefix, 2, 3)),
              service = results.Create(answer(0, tsl_service, 22, 3));
    // Shows one character for each result, in the order of the list, and then removes the marks so
    // that the next audit starts without any.
    const auto marked = [&] {
        std::string marked;
        for (const int id : {local, near, far, prefix, service})
            marked += results.Rfr_Is_Flagged(id) ? '!' : '.';
        results.Rfr_Audit_Unflag();
        return marked;
    };
    results.Rfr_Audit_Flag(audit_one_node, 5, 3, false);
    EXPECT_EQ(".!...", marked());
    results.Rfr_Audit_Flag(audit_all_nodes, 0, 0, false);
    EXPECT_EQ(".!!..", marked());
    // For a removal the node does not narrow the choice: node 4 is marked although node 3 is
    // given. With the last argument true the prefix is marked as well.
    results.Rfr_Audit_Flag(audit_network_removal, 5, 3, false);
    EXPECT_EQ(".!!.!", marked());
    results.Rfr_Audit_Flag(audit_network_removal, 5, 3, true);
    EXPECT_EQ(".!!!!", marked());
    // Nothing was marked since the last call, so this shows that the marks were really removed.
    EXPECT_EQ(".....", marked());
}

TEST_F(tsl_results, end_at_their_limit) {
    // The same answer is stored each time, as only the count matters here.
    for (int i = 0; i < c_Tsl_Rfr::most_results; ++i)
        ASSERT_NE(0, results.Create(answer(0, tsl_local, 1, 7)));
    EXPECT_EQ(0, results.free_results());
    EXPECT_EQ(0, results.Create(answer(0, tsl_local, 1, 7)));
    results.Delete_All_Rfr(12);
    EXPECT_EQ(12, results.Create(answer(0, tsl_local, 1, 7)));
}

/*
 * Loads a small, incomplete schedule from a test database and checks the states and switch points
 * that come out of it, then that emptying the schedule removes them.
 */
#include "attendant/entities/entity_week.h"

#include <gtest/gtest.h>

#include "support/printed.h"
#include "support/test_database.h"

namespace {

TEST(entity_week, the_last_switch_of_today_or_yesterday_gives_the_state) {
    constexpr int sunday = 0, monday = 1, tuesday = 2, wednesday = 3, thursday = 4, friday = 5;
    test_database database{"ENTBASCUL"};
    database.insert(
        "ENTBASCUL",
        "entity_id, indjour, heure_1, eta_out_1, heure_2, eta_out_2, heure_3, minute_3, eta_out_3, heure_4",
        {"0, 1, 18, 3, 24, 0, 24, 0, 0, 24",       // Tuesday
         "0, 2, 18, 2, 8, 1, 8, 0, 0, 24",         // Wednesday, out of order and with a tie
         "0, 6, 24, 0, 1100, 0, 23, 59, 2, 24"});  // Sunday
    // The table must hold entity 0 before the load, or its rows would find no entity.
    tb_entite.allocate(0, 1);
    tb_entite[0] = newtel<entity_record>();
    // Three rows are no multiple of seven; they are reported, yet stay loaded.
    EXPECT_EQ(printed_by(read_entity_bascul), "ERROR 2656 : DATA INCONSISTENCY ENTBASCUL info3=3\n");

    // Monday at 0:00 has the 2 of Sunday 23:59, while Friday finds nothing, as Wednesday is two
    // days back.
    const struct {
        int day, hour, minute, state;
    } cases[] = {
        {wednesday, 7, 59, 3},
        {wednesday, 8, 0, 1},
        {wednesday, 18, 0, 2},
        {thursday, 12, 0, 2},
        {friday, 12, 0, no_entity_state},
        {sunday, 23, 58, no_entity_state},
        {monday, 0, 0, 2},
        {tuesday, 17, 59, no_entity_state},
    };
    for (const auto &[day, hour, minute, state] : cases)
        EXPECT_EQ(scheduled_state(tb_entite[0]->out_schedule, hour * 60 + minute, day), state)
            << day << " " << hour;

    int point = -1;
    EXPECT_TRUE(maxinf(0, 600, wednesday, &point));
    EXPECT_EQ(point, 1);
    // Only ENTBASCUL was read, so the schedule for calls in has no point.
    EXPECT_FALSE(maxinf2(0, 600, wednesday, &point));
    EXPECT_TRUE(meme_que_ope(0));
    EXPECT_FALSE(maxinf(0, 600, wednesday, &point));
    EXPECT_FALSE(meme_que_ope(1));
}

}  // namespace

/*
 * Tests how records are charged to the packet handler's area and how data points, circuits and
 * gunners may be joined. The cases make records through x25_malloc and the insert functions and
 * read them back by number from the global tables. These tables outlive a case, so the fixture
 * clears them first.
 */
#include "trunks/x25_area.h"
#include "base/byte.h"

#include "check/system_variables.h"
#include "trunks/test_trunks.h"

namespace {

struct x25_area : trunk_exchange {
    // insert_newdatapoint leaves a point that exists as it is, so one left by an earlier case
    // would be taken for a new one here.
    x25_area() {
        nulog_gunner = {};
        nulog_point = {};
        nulog_cvp = {};
    }
    static tireur &gunner(int number, int type) {
        nulog_gunner[number] = x25_malloc<tireur>();
        nulog_gunner[number]->type = byte(type);
        return *nulog_gunner[number];
    }
};

TEST_F(x25_area, is_charged_in_words_and_never_to_its_end) {
    EXPECT_TRUE(fb_charge(1));
    EXPECT_EQ(x25_area_used(), 4);
    // The sum has to stay below 917,504: 4 + 917,500 would fill the area exactly and is refused.
    // The next charge brings it to 917,404, so one point of 96 bytes fits, but neither a second
    // one nor a descriptor of 132.
    EXPECT_FALSE(fb_charge(x25_area_bytes - 4));
    EXPECT_TRUE(fb_charge(x25_area_bytes - 4 - 100));
    EXPECT_EQ(insert_newdatapoint(0, 1, false), datapoint_done);
    EXPECT_EQ(insert_newdatapoint(0, 2, false), datapoint_area_full);
    EXPECT_FALSE(insert_newx31desc(254));
}

TEST_F(x25_area, a_gunner_takes_as_many_points_as_its_type_allows) {
    gunner(1, gunner_on_t0);
    gunner(2, gunner_on_t2).single_datapoint = true;
    gunner(3, gunner_on_t2);
    gunner(4, gunner_unusable);
    int point = 0;
    for (const auto &[number, points] : {std::pair{1, 4}, {2, 1}, {3, 16}}) {
        for (int i = 0; i < points; ++i)
            ASSERT_EQ(insert_newdatapoint(number, point++, true), datapoint_done);
        EXPECT_EQ(insert_newdatapoint(number, point++, true), datapoint_gunner_full);
    }
    EXPECT_EQ(insert_newdatapoint(4, point, true), datapoint_no_gunner);
    EXPECT_EQ(insert_newdatapoint(5, point, true), datapoint_no_gunner);
    // Both gunners are full, yet the answer says that the point hangs elsewhere. Likewise the full
    // gunner 1 accepts a point that it already has.
    for (const int other : {2, 3}) EXPECT_EQ(insert_newdatapoint(other, 0, true), datapoint_elsewhere);
    EXPECT_EQ(insert_newdatapoint(1, 0, true), datapoint_done);
    EXPECT_EQ(nulog_gunner[1]->points->next, nulog_point[1]);
}

TEST_F(x25_area, circuits_are_chained_by_point_while_there_are_chains) {
    for (int point = 0; point <= 256; ++point) {
        insert_newdatapoint(0, point, false);
        insert_newCVP(point, 1, 2, "12", 3, 4);
    }
    // All 256 chains are taken by now, but this circuit only lengthens the one that point 255 has.
    insert_newCVP(255, 9, 2, "12", 3, 4);
    EXPECT_EQ(nulog_cvp[nulog_point[255]->circuits]->next->pvc_number, 9);
    EXPECT_EQ(nulog_point[256]->circuits, DescAcces::no_circuits);
}

TEST_F(x25_area, what_is_active_may_not_be_changed_while_the_handler_runs) {
    for (const int type : {8, 5, 0}) {
        gunner(type, type).state = x25_active;
        insert_newdatapoint(type, type, true);
        nulog_point[type]->gunner = static_cast<std::int16_t>(type);
        nulog_point[type]->state = x25_active;
    }
    insert_newdatapoint(8, 508, true);
    maj_B_coeff_datapoint_link(7);
    for (const auto &[point, coefficient] : {std::pair{8, 7}, {5, 7}, {0, 0}, {508, 0}})
        EXPECT_EQ(nulog_point[point]->B_coeff, coefficient) << point;

    b_X25_is_started = true;
    for (const auto test : {test_synchro_mao_x25_hvk, test_synchro_mao_x25_dtp}) {
        role_cpu = 1;
        EXPECT_EQ(test(8), x25_object_active);
        EXPECT_EQ(test(5), x25_may_change);
        EXPECT_EQ(test(508), x25_unknown_object);
        role_cpu = 2;
        EXPECT_EQ(test(8), x25_may_change);
    }
    // The switch is global and the fixture's constructor does not clear it, so the case does.
    b_X25_is_started = false;
}

TEST_F(x25_area, a_terminal_takes_one_gunner) {
    board(1, primary_board);
    EXPECT_TRUE(OK_update_caract_gunner(20, gunner_on_t2, {1, 1, 0}));
    EXPECT_FALSE(OK_update_caract_gunner(21, gunner_on_t2, {1, 1, 0}));
    EXPECT_FALSE(OK_update_caract_gunner(21, gunner_on_t2, {1, 1, 31}));
    EXPECT_FALSE(OK_update_caract_gunner(21, gunner_on_t2, {1, 2, 0}));
    EXPECT_EQ(get_lap(1, 1, 0), 20);
    EXPECT_TRUE(delete_physical_gunner_lap(1, 1, 0));
    EXPECT_EQ(get_lap(1, 1, 0), no_gunner);
    EXPECT_TRUE(OK_update_caract_gunner(22, gunner_of_applications, {}));
    EXPECT_EQ(apli_gunner, 22);
}

}  // namespace

/*
 * Checks the walk through a family by pair index, and that the rows of BROADCAST reach the right
 * settings and objects.
 */
#include "features/groups/data_broadcast.h"

#include <gtest/gtest.h>

#include <vector>

#include "support/printed.h"
#include "support/test_database.h"

TEST(data_broadcast, finds_the_objects_of_a_family) {
    std::vector<int> objects;
    // Needs no bound on the index, because behind the last pair the family is 0.
    for (int pair = GetCellule(890245); GetObjectFamily(pair) == 890245; ++pair)
        objects.push_back(GetObjectId(pair));
    EXPECT_EQ(objects, (std::vector{890245, 890243, 890244, 890242}));
    EXPECT_EQ(GetObjectFamily(GetCellule(890549) + 1), 0) << "the end";
    EXPECT_EQ(GetCellule(1), -1);
}

TEST(data_broadcast, each_parameter_has_its_number_and_a_family_one_authorisation) {
    test_database database{"BROADCAST"};
    // The values 11 to 16 differ, so that swapped settings would show. 890700 is the highest
    // number accepted; it is in no family and causes no message.
    database.insert("BROADCAST", "param_id, param_value",
                    {"1, 11", "2, 12", "3, 13", "4, 14", "5, 15", "6, 16", "890245, 1", "890700, 2"});
    EXPECT_EQ(printed_by(inibroadcast), "");
    const data_broadcast &settings = data_broadcast_settings;
    EXPECT_EQ(std::tuple(settings.normalPolling, settings.bufferTimer, settings.dynamicTimer,
                         settings.maxLogFile, settings.dynThresLogFile, settings.broadcastArea),
              std::tuple(11, 12, 13, 14, 15, 16));
    // 241 and 246 are neighbours of family 245 but not in it, so they keep the value for
    // everybody.
    for (const auto &[object, authorisation] :
         {std::pair(241, 0x22), {242, 1}, {244, 1}, {245, 1}, {246, 0x22}})
        EXPECT_EQ(ObjBroadcastAuth[object], authorisation) << object;
}

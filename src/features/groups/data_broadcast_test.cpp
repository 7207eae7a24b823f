#include "features/groups/data_broadcast.h"

#include <gtest/gtest.h>

#include <vector>

TEST(data_broadcast, finds_the_objects_of_a_family) {
    std::vector<int> objects;
    for (int pair = GetCellule(890245); GetObjectFamily(pair) == 890245; ++pair)
        objects.push_back(GetObjectId(pair));
    EXPECT_EQ(objects, (std::vector{890245, 890243, 890244, 890242}));
    EXPECT_EQ(GetObjectFamily(GetCellule(890549) + 1), 0) << "the end";
    EXPECT_EQ(GetCellule(1), -1);
}

/*
 * Fills the columns of one CLIPTIM row with 100 to 132 in turn and expects index i to hold 100 +
 * i, so two swapped columns fail.
 */
#include "hardware/audio/clip_timers.h"

#include <gtest/gtest.h>

#include "support/test_database.h"

TEST(clip_timers, stand_in_the_order_of_the_columns) {
    test_database database{"CLIPTIM"};
    std::string values = "99";  // the row's number
    for (int value = 100; value <= 132; ++value) values += ", " + std::to_string(value);
    database.run("INSERT INTO CLIPTIM VALUES (" + values + ")");
    ini_cliptim();
    for (int i = 0; i <= clip_detect_parameters.highest(); ++i) EXPECT_EQ(clip_detect_parameters[i], 100 + i);
}

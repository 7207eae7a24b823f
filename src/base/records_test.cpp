#include "base/records.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace {

TEST(records, dates_are_local) {
    const char *zone = std::getenv("TZ");
    const std::string former = zone ? zone : "";
    setenv("TZ", "CET-1", 1);
    const t_date date = local_date(2240607599);  // the last second of 2040, past what 32 bits hold
    zone ? setenv("TZ", former.c_str(), 1) : unsetenv("TZ");
    EXPECT_EQ(date.year, 140);
    EXPECT_EQ(date.month, 12);
    EXPECT_EQ(date.day, 31);
    EXPECT_EQ(date.day_of_year, 365);
    EXPECT_EQ(date.hour * 10000 + date.minute * 100 + date.second, 235959);
}

TEST(records, groups_and_segments) {
    t_Gfu group{4, 5, 0, 1};
    group.init_gfu(1);
    EXPECT_TRUE(group.gfu_no_list == -1 && group.gfu_pref == -1 && group.gfu_sort == 1 &&
                group.gfu_entr == 1);
    EXPECT_FALSE(cl_clu{}.clu_valid());
    EXPECT_LT((cl_clu{1, 900}), (cl_clu{2, -5}));
    EXPECT_LT((cl_clu{2, -5}), (cl_clu{2, 3}));
    EXPECT_EQ(create_prio(2, 3), 35);
}

TEST(records, serial_devices) {
    const struct {
        const char *path;
        bool upper_case;
        const char *result;
    } cases[] = {{"/dev/ttya", true, "/dev/ttyA"},
                 {"/dev/ttyA", false, "/dev/ttya"},
                 {"/dev/ttyb", true, "/dev/ttyb"},
                 {"", true, ""}};
    for (const auto &c : cases) {
        std::string path = c.path;
        set_v24_path(path, c.upper_case);
        EXPECT_EQ(path, c.result);
    }
}

}  // namespace

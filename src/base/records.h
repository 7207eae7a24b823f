// Small values that records of many subjects carry.
#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <ctime>
#include <string>

#include "base/byte.h"

struct t_date {
    std::int16_t day_of_year, second, minute, hour, day, month, year;  // month 1 to 12, years since 1900
};
t_date local_date(std::time_t time);
t_date kbxdate();  // now

constexpr std::uint8_t create_prio(int mode, int level) { return byte(mode * 16 + level); }

// A member's closed user groups: its list, the group it prefers, and whether it may call out of them and be
// called from outside.
struct t_Gfu {
    std::int16_t gfu_no_list = -1, gfu_pref = -1;
    std::uint8_t gfu_sort = 0, gfu_entr = 0;

    void init_gfu(std::uint8_t flags = 0) { *this = {-1, -1, flags, flags}; }
};
using tPt_Gfu = t_Gfu;

enum typGfu : std::uint8_t { gfu_none = 0, gfu_local = 1, gfu_value_only = 3 };

// A group as a list names it.
struct typGfuAbs {
    std::uint8_t type = gfu_none;
    std::int32_t value = 0;

    bool existe() const { return type != gfu_none; }
    bool operator==(const typGfuAbs &) const = default;
};

// A segment of a connection category; they are ordered by identifier, then by value.
struct cl_clu {
    std::uint8_t identifier = 255;
    std::int32_t value = 0;

    bool clu_valid() const { return identifier != 255; }
    auto operator<=>(const cl_clu &) const = default;
};

// Connections asked of, or granted by, one IP domain. A list ends at the first domain -1.
struct t_bandwidth {
    std::uint16_t domain = 0xFFFF;
    std::int16_t connections = 0;
    std::uint8_t ice = 0;
};
using BTYRQ_t_bandwidth_list_TA1D = std::array<t_bandwidth, 11>;

// Writes the last letter of a serial line's device, when it is an A, as a capital or not.
void set_v24_path(std::string &path, bool upper_case);

// The compiled files of the time zone database (TZif) in /usr/share/zoneinfo.
//
// Such a file has a block with times of 32 bits. From version 2 on the same follows with 64 bits, and behind
// it the rule by which the clock changes in later years. The first block may then be empty, so that the
// second one is read; in files of the slim form most of today's changes stand in the rule alone.
//
// Times are seconds since the epoch, offsets seconds ahead of UTC.
#pragma once

#include <cstdint>
#include <ctime>
#include <vector>

#include "base/remanent_table.h"
#include "base/text.h"
#include "features/calendar/zone_rule.h"

// The local time that holds between two changes.
struct zone_type {
    std::int32_t offset;
    bool daylight;
    std::uint8_t abbreviation;           // where it begins in the zone's `abbreviations`
    bool standard_time, universal_time;  // in which the rule stated the change
};
struct zone_change {
    std::time_t time;
    std::uint8_t type;  // that holds from then on
};
struct yearly_change {
    yearly_moment when;
    std::int32_t offset;  // of the clock that is changed
    std::uint8_t type;
};
struct leap_second {
    std::time_t time;
    std::int32_t correction;
};

// What a zone has beside its changes.
struct zone_description {
    base_string<255> name;
    bounded_array<zone_type, 0, 19> types;
    base_string<50> abbreviations;  // each ends with a zero
    int leap_count;
    bounded_array<leap_second, 0, 49> leap_seconds;
};

// A zone as its file has it.
struct zone_state : zone_description {
    std::vector<zone_change> changes;
    std::vector<yearly_change> later_changes;  // that follow on them in every year
};

// Reads the zone of a name, or of an absolute path; a leading colon is skipped. `zone` changes only with 0.
enum tzload_result { zone_loaded = 0, zone_unreadable = -1, zone_unsupported = -2, zone_is_a_table = -3 };
tzload_result tzload(const char *name, zone_state *zone);
void tzload_error(int code);  // prints what a result means

// Time zones beside the one that the process runs in, read from the compiled files of the time zone database
// (TZif, the block of version 1) in /usr/share/zoneinfo. Times are seconds since the epoch, offsets seconds
// ahead of UTC.
#pragma once

#include <cstdint>
#include <ctime>
#include <string>
#include <vector>

#include "base/remanent_table.h"
#include "base/text.h"

// The local time that holds between two changes.
struct zone_type {
    std::int32_t offset;
    bool daylight;
    std::uint8_t abbreviation;           // where it begins in the zone's `abbreviations`
    bool standard_time, universal_time;  // in which the rule stated the change
};
struct zone_change {
    std::int32_t time;
    std::uint8_t type;  // that holds from then on
};
struct leap_second {
    std::int32_t time, correction;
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
};

// Reads the zone of a name, or of an absolute path; a leading colon is skipped. `zone` changes only with 0.
enum tzload_result { zone_loaded = 0, zone_unreadable = -1, zone_unsupported = -2, zone_is_a_table = -3 };
tzload_result tzload(const char *name, zone_state *zone);
void tzload_error(int code);  // prints what a result means

// A zone with its changes from last year on.
struct state_light : zone_description {
    int change_count, type_count;  // type_count: of the types that those bring
    bounded_array<zone_change, 0, 9> changes;
    std::uint8_t fixed_type;  // that holds when there are no changes
};

// Loads the changes of six years: 0, or -2 when only the first ten had room. -1, and a printed message, when
// the zone cannot be read: it then has its name and the time of UTC. The zone "UTC" needs no file.
int loadTzLight(const char *name, state_light *zone);

// The zone of this host: that of /etc/sysconfig/clock; without this file that of /etc/timezone, else "UTC".
// -1 when the first file is there and names none, else 0.
int getSystemTimeZoneName(std::string *name);

// How the last question below went. One without an answer gives 0.
enum zone_status {
    zone_answered = 0,
    zone_missing = -1,
    zone_missing_in_conversion = -2,
    target_zone_missing = -3,
    zone_without_answer = -254,  // the time lies outside the changes that are kept
};
inline int MTZ_FLAG;

int getTimeZoneOffset(const state_light *zone, std::time_t time);
int getTimeZoneCurrentOffset(const state_light *zone);

// The time now: in a zone, in that of the process, in UTC. Null when it cannot be broken down.
std::tm *getLocalTime(std::tm *now, const state_light *zone);
std::tm *getSystemTime(std::tm *now);
std::tm *getStandardTime(std::tm *now);

// Turn the clock time of a zone into UTC, or into that of another zone. They answer the offset last used.
int convertToStandardTime(std::time_t &time, const state_light *zone);
int convertToLocalTime(std::time_t &time, const state_light *from, const state_light *to);

// The next change, and the last one that went in the same direction as the next.
std::time_t getTimeZoneNextDST(const state_light *zone);
std::time_t getTimeZoneNextDSTWithStateLight(const state_light *zone, std::time_t time);
std::time_t getTimeZonePreviousDSTWithStateLight(const state_light *zone, std::time_t time);

int getTZNextMidnightOffset(const state_light *zone);  // seconds until the zone's next midnight
int getTZNextDSTOffset(const state_light *zone);       // the offset that the next change brings

// The abbreviation in force, or the one before it; `since` gets the time, in UTC, of the change that brought
// it. Null when no change is to come. Leaves MTZ_FLAG alone.
const char *zoneName(const state_light *zone, std::tm *since, bool previous);

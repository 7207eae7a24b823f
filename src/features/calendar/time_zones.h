// Time zones beside the one that the process runs in, and questions about their clocks. Times are seconds
// since the epoch, offsets seconds ahead of UTC.
#pragma once

#include <ctime>
#include <string>

#include "features/calendar/zone_file.h"

// A zone with its changes from last year on.
struct state_light : zone_description {
    int change_count, type_count;  // type_count: of the types that those bring
    bounded_array<zone_change, 0, 9> changes;
    std::uint8_t first_type;  // that holds before them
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
    zone_without_answer = -254,  // no change that is kept is still to come
};
inline int MTZ_FLAG;

int getTimeZoneOffset(const state_light *zone, std::time_t time);
int getTZNextMidnightOffset(const state_light *zone);  // seconds until the zone's next midnight

std::time_t getTimeZoneNextDST(const state_light *zone);  // the next change
std::time_t getTimeZoneNextDSTWithStateLight(const state_light *zone, std::time_t time);

std::tm *getSystemTime(std::tm *now);  // the time now in the zone of the process, null when it has none

// Asked by the running exchange.
int getTimeZoneCurrentOffset(const state_light *zone);
int getTZNextDSTOffset(const state_light *zone);  // that the next change brings
// The last change that went in the same direction as the next.
std::time_t getTimeZonePreviousDSTWithStateLight(const state_light *zone, std::time_t time);

// The time now in a zone, and in UTC. Null when it cannot be broken down.
std::tm *getLocalTime(std::tm *now, const state_light *zone);
std::tm *getStandardTime(std::tm *now);

// Turn the clock time of a zone into UTC, or into that of another zone. They answer the offset last used. An
// hour that the clock skips follows on the one before it; of one that it shows twice the first is meant.
int convertToStandardTime(std::time_t &time, const state_light *zone);
int convertToLocalTime(std::time_t &time, const state_light *from, const state_light *to);

// The abbreviation in force, or the one before it; `since` gets the time, in UTC, of the change that brought
// it, or the local time now when that change is not kept. Null when no change is to come. Leaves MTZ_FLAG
// alone.
const char *zoneName(const state_light *zone, std::tm *since, bool previous);

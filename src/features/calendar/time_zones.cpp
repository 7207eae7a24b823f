/*
 * Answers questions about a zone's clock from a short, ascending list of its changes.
 * `loadTzLight` fills that list: it reads the whole zone, continues it by its yearly rule and
 * keeps the changes of a few years. Later calls count how many kept changes have come by a time,
 * and that count leads to the type and offset in force. Going from a zone's clock to UTC needs a
 * count of its own, since the offset is not yet known there. Many calls leave their outcome in the
 * shared `MTZ_FLAG`, which must be read before the next one overwrites it.
 */
#include "features/calendar/time_zones.h"

#include <algorithm>
#include <bitset>
#include <cerrno>
#include <cstdio>
#include <optional>
#include <string_view>

#include "base/fixed_file.h"
#include "features/calendar/dates.h"

namespace {

constexpr std::string_view utc = "UTC";

// The first bytes of a file; nothing, with errno, when it cannot be read.
std::optional<std::string> head_of(const std::string &path, std::size_t size) {
    fixed_record file(size);
    const int held = read_file(path, file);
    if (held < 0) return std::nullopt;
    return std::string(file.bytes().substr(0, held));
}

// Counted from 1900 as in `tm`: 124 is 2024.
int year_in_utc(std::time_t time) {
    std::tm broken_down{};
    gmtime_r(&time, &broken_down);
    return broken_down.tm_year;
}

int this_year() {
    if (std::tm now; getSystemTime(&now) != nullptr) return now.tm_year;
    std::printf("localtime returns NULL value\n");
    return year_in_utc(std::time(nullptr));
}

// How many of the kept changes have come by a time: the index of the first that is still to come.
int changes_by(const state_light &zone, std::time_t time) {
    // Needs the changes in ascending order, as it stops at the first later one. A change at the
    // very time has come: with changes at 100 and 200, 199 gives 1 and 200 gives 2.
    int count = 0;
    while (count < zone.change_count && zone.changes[count].time <= time) ++count;
    return count;
}

// The type that holds once so many of the kept changes have come.
int type_after(const state_light &zone, int changes) {
    return changes > 0 ? zone.changes[changes - 1].type : zone.first_type;
}
int offset_after(const state_light &zone, int changes) {
    return zone.types[type_after(zone, changes)].offset;
}

// The offset that is meant by a time on the zone's clock. That clock skips some times and shows others twice:
// both count from before the change.
int offset_on_clock(const state_light &zone, std::time_t clock) {
    int count = 0;
    // A change counts only when the clock has passed it by the larger of both offsets. Take one at
    // 10000. From 3600 to 7200 the clock skips 13600 to 17199; 15000 still uses 3600 and becomes
    // 11400. From 7200 to 3600 it shows those times twice; 15000 uses 7200 and becomes 7800, the
    // first of the two.
    while (count < zone.change_count &&
           zone.changes[count].time <=
               clock - std::max(offset_after(zone, count), offset_after(zone, count + 1)))
        ++count;
    return offset_after(zone, count);
}

// The first change later than a time, or -1. Sets MTZ_FLAG.
int next_change(const state_light *zone, std::time_t time) {
    MTZ_FLAG = zone_missing;
    if (zone == nullptr) return -1;
    const int next = changes_by(*zone, time);
    MTZ_FLAG = next < zone->change_count ? zone_answered : zone_without_answer;
    return MTZ_FLAG == zone_answered ? next : -1;
}

// Adds to the changes of the file those that its rule brings in the years from `first` to before `end`.
void continue_changes(zone_state &zone, int first, int end) {
    // The list grows in the loop, so its first length is kept: `listed - 1` stays the last change
    // of the file, and whatever the rule yields up to that one is left out.
    const auto listed = static_cast<std::ptrdiff_t>(zone.changes.size());
    for (int year = first; year < end; ++year)
        for (const yearly_change &change : zone.later_changes)
            if (const std::time_t time = change.when.time_in(year) - change.offset;
                listed == 0 || time > zone.changes[listed - 1].time)
                zone.changes.push_back({time, change.type});
    // The rule lists the change to daylight time first. Where summer spans the new year, that one
    // falls later in the year than the change back, so the added part has to be put in order.
    std::stable_sort(
        zone.changes.begin() + listed, zone.changes.end(),
        [](const zone_change &left, const zone_change &right) { return left.time < right.time; });
}

void name_missing_zone(zone_status status) {
    if (MTZ_FLAG == zone_missing) MTZ_FLAG = status;
}

std::string first_line(const std::string &text) { return text.substr(0, text.find('\n')); }

}  // namespace

int loadTzLight(const char *name, state_light *zone) {
    constexpr int years = 6;
    zone_state whole{};
    const tzload_result result = tzload(name, &whole);
    *zone = {};
    zone->type_count = 1;
    if (result != zone_loaded) {
        if (name != nullptr) zone->name = name;
        if (zone->name == utc) {
            zone->abbreviations = utc;
            return 0;
        }
        tzload_error(result);
        return -1;
    }

    // Copies the common base alone. All types come along, so the type numbers in the changes stay
    // valid.
    static_cast<zone_description &>(*zone) = whole;
    const int last_year = this_year() - 1;
    constexpr int first_tm_year = 1900;
    // Takes calendar years, one more on either side than is kept. In 2024 `last_year` is 123: the
    // rule is applied from 2022 to 2029, and the changes of 2023 to 2028 are kept. The year in
    // front supplies `first_type`.
    continue_changes(whole, first_tm_year + last_year - 1, first_tm_year + last_year + years + 1);
    std::bitset<256> kept_types;
    for (const zone_change &change : whole.changes) {
        const int year = year_in_utc(change.time);
        // Leaving here relies on ascending times.
        if (year >= last_year + years) break;
        if (year < last_year) {
            zone->first_type = change.type;
            continue;
        }
        // In many files the last change is one of 2038 that changes nothing.
        if (change.type == type_after(*zone, zone->change_count)) continue;
        // The zone stays usable with the ten changes it has. Two changes in each of six years make
        // twelve, so such a zone ends here.
        if (!zone->changes.contains(zone->change_count)) return -2;
        zone->changes[zone->change_count++] = change;
        // Counts distinct types; a type that comes back adds nothing. Without a kept change the
        // count stays 1.
        zone->type_count = static_cast<int>(kept_types.set(change.type).count());
    }
    return 0;
}

int getSystemTimeZoneName(std::string *name) {
    constexpr std::size_t longest_line = 199;
    if (const auto clock = head_of("/etc/sysconfig/clock", longest_line)) {
        const std::string line = first_line(*clock);
        const std::size_t quote = line.find('"');
        // The name stands between quotes: `ZONE="Europe/Berlin"` gives Europe/Berlin. If the
        // closing quote is missing, the rest of the line is taken.
        if (quote == std::string::npos) return -1;
        *name = line.substr(quote + 1, line.find('"', quote + 1) - quote - 1);
        return 0;
    }
    // Only a file that does not exist leads on to the second one; any other failure to read it
    // ends the search.
    if (errno != ENOENT) return -1;
    *name = sup_blank(first_line(head_of("/etc/timezone", longest_line).value_or("")).c_str());
    if (name->empty()) *name = utc;
    return 0;
}

int getTimeZoneOffset(const state_light *zone, std::time_t time) {
    MTZ_FLAG = zone == nullptr ? zone_missing : zone_answered;
    return zone != nullptr ? offset_after(*zone, changes_by(*zone, time)) : 0;
}

int getTimeZoneCurrentOffset(const state_light *zone) { return getTimeZoneOffset(zone, std::time(nullptr)); }

std::tm *getLocalTime(std::tm *now, const state_light *zone) {
    // The offset is added first and `gmtime_r` breaks down the sum, so the zone of the process has
    // no part in it. Without a zone the result is UTC.
    const std::time_t clock = std::time(nullptr) + getTimeZoneCurrentOffset(zone);
    name_missing_zone(zone_missing_in_conversion);
    return gmtime_r(&clock, now);
}

std::tm *getSystemTime(std::tm *now) {
    const std::time_t clock = std::time(nullptr);
    return localtime_r(&clock, now);
}

std::tm *getStandardTime(std::tm *now) {
    const std::time_t clock = std::time(nullptr);
    return gmtime_r(&clock, now);
}

int convertToStandardTime(std::time_t &time, const state_light *zone) {
    MTZ_FLAG = zone == nullptr ? zone_missing_in_conversion : zone_answered;
    const int offset = zone != nullptr ? offset_on_clock(*zone, time) : 0;
    time -= offset;
    return offset;
}

int convertToLocalTime(std::time_t &time, const state_light *from, const state_light *to) {
    const int first_offset = convertToStandardTime(time, from);
    if (MTZ_FLAG != zone_answered) return first_offset;
    // `time` is UTC by now, as this question requires. If the target is missing, it stays UTC and
    // the flag tells so.
    const int offset = getTimeZoneOffset(to, time);
    name_missing_zone(target_zone_missing);
    time += offset;
    return offset;
}

std::time_t getTimeZoneNextDST(const state_light *zone) {
    return getTimeZoneNextDSTWithStateLight(zone, std::time(nullptr));
}

std::time_t getTimeZoneNextDSTWithStateLight(const state_light *zone, std::time_t time) {
    const int next = next_change(zone, time);
    return next < 0 ? 0 : zone->changes[next].time;
}

std::time_t getTimeZonePreviousDSTWithStateLight(const state_light *zone, std::time_t time) {
    const int next = next_change(zone, time);
    if (next < 0) return 0;
    // The loader drops changes to the type already in force, so with two types the directions
    // alternate and the same one lies two places back: for next 3 it is change 1.
    if (next >= 2) return zone->changes[next - 2].time;
    std::printf("Accessing Negative index in ats\n");
    return zone->changes[next].time;
}

int getTZNextMidnightOffset(const state_light *zone) {
    const std::time_t now = std::time(nullptr), clock = now + getTimeZoneOffset(zone, now);
    // Later than now even at midnight itself, when a whole day is added.
    const std::time_t midnight = clock - clock % seconds_of_a_day + seconds_of_a_day;
    // Asked for the midnight, not for now, because a change may lie between. If the clock goes
    // forward an hour during the day, midnight to midnight is 82800 seconds.
    const int offset = zone != nullptr ? offset_on_clock(*zone, midnight) : 0;
    return static_cast<int>(midnight - offset - now);
}

int getTZNextDSTOffset(const state_light *zone) {
    const int next = next_change(zone, std::time(nullptr));
    return next < 0 ? 0 : zone->types[zone->changes[next].type].offset;
}

const char *zoneName(const state_light *zone, std::tm *since, bool previous) {
    if (zone == nullptr || since == nullptr) return nullptr;
    const auto fill_from = [&](int change) {
        const std::time_t time = zone->changes[change].time;
        gmtime_r(&time, since);
    };
    const int next = changes_by(*zone, std::time(nullptr));
    if (next == 0)
        getSystemTime(since);
    else
        fill_from(next - 1);
    if (next == zone->change_count) return nullptr;

    // `previous` counts as 1 and so steps back one change. The count may become -1, for which
    // `type_after` gives `first_type` as it does for 0.
    const int count = next - previous;
    if (count > 0) fill_from(count - 1);
    return zone->abbreviations.c_str() + zone->types[type_after(*zone, count)].abbreviation;
}

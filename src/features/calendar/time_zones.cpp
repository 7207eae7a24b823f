#include "features/calendar/time_zones.h"

#include <algorithm>
#include <bitset>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <span>
#include <string_view>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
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

// The fields of a zone file, one after the other. Whoever takes some has made sure that they are there.
class zone_fields {
  public:
    explicit zone_fields(std::string_view bytes) : rest_(bytes) {}

    std::size_t left() const { return rest_.size(); }
    std::string_view text(std::size_t size) {
        const std::string_view taken = rest_.substr(0, size);
        rest_.remove_prefix(taken.size());
        return taken;
    }
    std::uint8_t octet() { return byte(big_endian(1)); }
    std::uint32_t count() { return big_endian(4); }
    std::int32_t number() { return static_cast<std::int32_t>(big_endian(4)); }

    // False for a byte that is neither 0 nor 1.
    bool flag(bool &value) {
        const int read = octet();
        value = read != 0;
        return read <= 1;
    }

  private:
    std::uint32_t big_endian(std::size_t size) {
        std::uint32_t value = 0;
        for (const unsigned char part : text(size)) value = value << 8 | part;
        return value;
    }

    std::string_view rest_;
};

bool parse_zone(zone_fields file, zone_state &zone) {
    constexpr std::size_t header = 44, before_counts = 20, most_changes = 370, most_characters = 50;
    if (file.left() < header) return false;
    file.text(before_counts);
    const std::size_t universal_flags = file.count(), standard_flags = file.count(), leaps = file.count();
    const std::size_t changes = file.count(), types = file.count(), characters = file.count();
    if (leaps > std::size(zone.leap_seconds.items) || types < 1 || types > std::size(zone.types.items) ||
        changes > most_changes || characters > most_characters ||
        (universal_flags != 0 && universal_flags != types) ||
        (standard_flags != 0 && standard_flags != types) ||
        file.left() < changes * 5 + types * 6 + characters + leaps * 8 + standard_flags + universal_flags)
        return false;

    zone.changes.resize(changes);
    for (zone_change &change : zone.changes) change.time = file.number();
    for (zone_change &change : zone.changes) {
        change.type = file.octet();
        if (change.type >= types) return false;
    }
    for (zone_type &type : std::span(zone.types.begin(), types)) {
        type.offset = file.number();
        if (!file.flag(type.daylight)) return false;
        type.abbreviation = file.octet();
        if (type.abbreviation > characters) return false;
    }
    zone.abbreviations = file.text(characters);
    zone.leap_count = static_cast<int>(leaps);
    for (leap_second &leap : std::span(zone.leap_seconds.begin(), leaps))
        leap = {file.number(), file.number()};
    for (zone_type &type : std::span(zone.types.begin(), standard_flags))
        if (!file.flag(type.standard_time)) return false;
    for (zone_type &type : std::span(zone.types.begin(), universal_flags))
        if (!file.flag(type.universal_time)) return false;
    return true;
}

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

// How many of the kept changes lie before a time: the index of the first that does not.
int changes_before(const state_light &zone, std::time_t time) {
    int count = 0;
    while (count < zone.change_count && zone.changes[count].time < time) ++count;
    return count;
}

// The first change later than a time, or -1. Sets MTZ_FLAG.
int next_change(const state_light *zone, std::time_t time) {
    MTZ_FLAG = zone_missing;
    if (zone == nullptr) return -1;
    const int next = changes_before(*zone, time + 1);
    MTZ_FLAG = next < zone->change_count ? zone_answered : zone_without_answer;
    return MTZ_FLAG == zone_answered ? next : -1;
}

void name_missing_zone(zone_status status) {
    if (MTZ_FLAG == zone_missing) MTZ_FLAG = status;
}

std::string first_line(const std::string &text) { return text.substr(0, text.find('\n')); }

}  // namespace

tzload_result tzload(const char *name, zone_state *zone) {
    constexpr std::size_t largest_block = 3484;
    if (name == nullptr) return zone_unreadable;
    std::string path = name;
    for (const char *solar_time : {"Riyadh87", "Riyadh88", "Riyadh89"})
        if (path.find(solar_time) != std::string::npos) return zone_unsupported;
    if (path.find(".tab") != std::string::npos) return zone_is_a_table;
    if (path.starts_with(':')) path.erase(0, 1);
    if (!path.starts_with('/')) path.insert(0, "/usr/share/zoneinfo/");

    if (std::error_code ignored; !std::filesystem::is_regular_file(host_path(path), ignored))
        return zone_unreadable;
    const std::optional<std::string> bytes = head_of(path, largest_block);
    zone_state read{};
    if (!bytes || !parse_zone(zone_fields(*bytes), read)) return zone_unreadable;
    read.name = name;
    *zone = std::move(read);
    return zone_loaded;
}

void tzload_error(int code) {
    if (code == zone_unreadable || code == zone_is_a_table)
        std::printf("tzload called with invalid name or directory\n");
    else if (code == zone_unsupported)
        std::printf("tzload called for Riyadh8x file : not supported files!!!\n");
    else
        std::printf("not handled error\n");
}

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

    static_cast<zone_description &>(*zone) = whole;
    if (!whole.changes.empty()) zone->fixed_type = whole.changes.back().type;
    const int last_year = this_year() - 1;
    std::bitset<256> kept_types;
    for (const zone_change &change : whole.changes) {
        const int year = year_in_utc(change.time);
        if (year < last_year) continue;
        if (year >= last_year + years) break;
        if (!zone->changes.contains(zone->change_count)) return -2;
        zone->changes[zone->change_count++] = change;
        zone->type_count = static_cast<int>(kept_types.set(change.type).count());
    }
    return 0;
}

int getSystemTimeZoneName(std::string *name) {
    constexpr std::size_t longest_line = 199;
    if (const auto clock = head_of("/etc/sysconfig/clock", longest_line)) {
        const std::string line = first_line(*clock);
        const std::size_t quote = line.find('"');
        if (quote == std::string::npos) return -1;
        *name = line.substr(quote + 1, line.find('"', quote + 1) - quote - 1);
        return 0;
    }
    if (errno != ENOENT) return -1;
    *name = sup_blank(first_line(head_of("/etc/timezone", longest_line).value_or("")).c_str());
    if (name->empty()) *name = utc;
    return 0;
}

int getTimeZoneOffset(const state_light *zone, std::time_t time) {
    MTZ_FLAG = zone == nullptr ? zone_missing : zone_answered;
    if (zone == nullptr) return 0;
    if (zone->change_count == 0) return zone->types[zone->fixed_type].offset;
    const int passed = changes_before(*zone, time);
    if (passed > 0) return zone->types[zone->changes[passed - 1].type].offset;
    std::printf("Accessing Negative index in types \n");
    MTZ_FLAG = zone_without_answer;
    return 0;
}

int getTimeZoneCurrentOffset(const state_light *zone) { return getTimeZoneOffset(zone, std::time(nullptr)); }

std::tm *getLocalTime(std::tm *now, const state_light *zone) {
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
    const int offset = getTimeZoneOffset(zone, time);
    name_missing_zone(zone_missing_in_conversion);
    time -= offset;
    return offset;
}

int convertToLocalTime(std::time_t &time, const state_light *from, const state_light *to) {
    const int first_offset = convertToStandardTime(time, from);
    if (MTZ_FLAG != zone_answered) return first_offset;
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
    if (next >= 2) return zone->changes[next - 2].time;
    std::printf("Accessing Negative index in ats\n");
    return zone->changes[next].time;
}

int getTZNextMidnightOffset(const state_light *zone) {
    const std::time_t now = std::time(nullptr);
    return seconds_of_a_day - static_cast<int>((now + getTimeZoneOffset(zone, now)) % seconds_of_a_day);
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
    const int next = changes_before(*zone, std::time(nullptr));
    if (next == 0)
        getSystemTime(since);
    else
        fill_from(next - 1);
    if (next == zone->change_count) return nullptr;

    int type = 0;
    if (const int change = next - (previous ? 2 : 1); change >= 0) {
        fill_from(change);
        type = zone->changes[change].type;
    } else {
        std::printf("Accessing Negative index in ats\nAccessing Negative index in types\n");
    }
    return zone->abbreviations.c_str() + zone->types[type].abbreviation;
}

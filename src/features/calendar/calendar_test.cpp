/*
 * Checks dates, calendars, schedules and time zones against values worked out by hand, and the
 * rules of zone files against the C library. Calendars fixes TZ, since midnights and weekdays come
 * from mktime and localtime. TimeZones builds its zone files itself, under a temporary root:
 * zone_file makes one block, long_zone_file joins two, and write stores the bytes where the loader
 * looks. Many of the expected times are distances from `now`, because the zone functions answer
 * for the present moment.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "features/calendar/dates.h"
#include "features/calendar/schedules.h"
#include "features/calendar/time_zones.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

std::tm at(const char *text) {
    // Cleared first, since dateString2tm_struct leaves the fields that the text does not cover,
    // such as tm_isdst.
    std::tm time{};
    dateString2tm_struct(&time, text);
    return time;
}

std::time_t local_clock(const char *text) {
    std::tm time = at(text);
    // -1 lets mktime find out from TZ whether summer time holds on that date.
    time.tm_isdst = -1;
    return std::mktime(&time);
}

TEST(Dates, LeapYearsAndTheEndsOfMonths) {
    // 1900 is divisible by 100 but not by 400, so its February has 28 days; 2000 is divisible by
    // 400. Months count from 0, so 12 does not exist.
    EXPECT_EQ((std::array{numberOfDaysInMonth(1900, 1), numberOfDaysInMonth(2000, 1),
                          numberOfDaysInMonth(2023, 12)}),
              (std::array{28, 29, -1}));
    // Day 0 passes, because only the upper end of the month is tested.
    EXPECT_TRUE(isCorrectDate(2024, 1, 29) && isCorrectDate(2024, 1, 0));
    EXPECT_FALSE(isCorrectDate(2023, 1, 29) || isCorrectDate(0, 1, 1));
    // Ten seconds on either side of midnight make 20; the other way round, -20 is raised to 0.
    EXPECT_EQ(diffTime(at("20231231235950"), at("20240101000010")), 20);
    EXPECT_EQ(diffTime(at("20240101000010"), at("20231231235950")), 0);
    // 365 days lead to 28 February 2024, one more to the 29th and one more to 1 March.
    EXPECT_EQ(giveNumberOfDays(at("20230228"), at("20240301")), 367);
    // The expected texts are in the terms of `tm`: 100 is the year 2000 and 1 is February. 31
    // April does not exist and gives zeros.
    for (const auto &[day, before] :
         {std::pair("20000301", "100 1 29"), {"20240101", "123 11 31"}, {"20230431", "0 0 0"}}) {
        const std::tm found = previousDay(at(day));
        EXPECT_EQ(formatted("%d %d %d", found.tm_year, found.tm_mon, found.tm_mday), before);
    }
}

TEST(Dates, AsSetsShowThem) {
    string12 date, time;
    affidate(false, true, &date, &time, 126, 3, 7, 13, 5, 9);
    EXPECT_TRUE(date == "07/03/26" && time == "01:05:09PM");
    // The hour after midnight is shown as 12 AM, not 00.
    affidate(false, false, &date, &time, 126, 3, 7, 0, 5, 9);
    EXPECT_STREQ(time.c_str(), "12:05AM");
    affidate(true, false, &date, &time, 126, 3, 7, 13, 5, 9);
    EXPECT_STREQ(time.c_str(), "13:05");
}

// Sets a zone one hour ahead of UTC, with summer time from the last Sunday of March to the last of
// October, and puts the former one back.
struct Calendars : testing::Test {
    Calendars() { set_zone("CET-1CEST,M3.5.0,M10.5.0/3"); }
    ~Calendars() override { set_zone(former.c_str()); }
    static void set_zone(const char *zone) {
        *zone != '\0' ? setenv("TZ", zone, 1) : unsetenv("TZ");
        // Makes the C library read TZ again; localtime_r need not do so by itself.
        tzset();
    }
    // Its initialiser runs before the body of the constructor, so it holds TZ as it was before
    // set_zone.
    std::string former = std::getenv("TZ") != nullptr ? std::getenv("TZ") : "";
};

TEST_F(Calendars, HolidaysOfOneYearAndOfEvery) {
    cl_daCalendar days;
    // Bits count as tm_wday does, from Sunday: 0 and 6 make the weekend free.
    days.init(1 << 0 | 1 << 6);
    for (const char *day : {"20260714", "19701225", "19700301"}) days.insert(at(day));
    days.sort();
    // A date entered under 1970 holds in each year, so Christmas 2028 is a holiday, while 14 July
    // counts in 2026 alone and is a plain Wednesday, 3, in 2027. 11 July 2026 is a Saturday. 29
    // February 2028 must stay a Tuesday, 2, and not be taken for the 1 March that is entered.
    const std::pair<const char *, int> types[] = {
        {"20260714120000", 7}, {"20270714", 3}, {"20281225", 7}, {"20260711", 7}, {"20280229", 2}};
    for (const auto &[day, type] : types) EXPECT_EQ(days.dayOfWeek(local_clock(day)), type) << day;
    // Three days are in already; 77 more make 80, and the next is refused.
    for (int i = 3; i < 80; ++i) EXPECT_TRUE(days.insert(at("20300101")));
    EXPECT_FALSE(days.insert(at("20300101")));
}

TEST_F(Calendars, ATimeTableRunsRoundTheClock) {
    cl_timeTable table;
    EXPECT_EQ(table.subRouteList(0), -1);
    // Inserted out of order on purpose: the search relies on sort.
    table.insert(18, 0, 3);
    table.insert(1, 30, 1);
    table.insert(8, 0, 2);
    table.sort();
    // At 0 no slice has begun, so the last one, from 18:00, still holds. Both ends of a slice
    // belong to it: at 64800 the search starts at the slice from 8:00 and stops there with list 2,
    // and one second later it gives 3.
    for (const auto &[second, list] :
         {std::pair(0, 3), {5400, 1}, {28799, 1}, {28800, 2}, {64800, 2}, {64801, 3}})
        EXPECT_EQ(table.subRouteList(seconds_of_a_day + second), list) << second;
    // 21 more slices make 24. The next one is expected to fail under run_guarded, not to return
    // false.
    for (int i = 3; i < 24; ++i) table.insert(20, i, 1);
    fault what;
    EXPECT_FALSE(run_guarded([&] { table.insert(21, 0, 1); }, what));
}

TEST_F(Calendars, AScheduleChoosesItsTableByTheDay) {
    pt_schedule = new cl_dayTimeSchedule;
    // The days go in by ascending date, which the search needs, as sort is not called here.
    pt_schedule->calendar.insert(at("20260714"), second_holiday_type);
    pt_schedule->calendar.insert(at("20260721"), 5);
    cl_schedule &schedule = *(pt_schedule->schedules[100] = new cl_schedule);
    schedule.init();
    for (const auto &[day, table] : {std::pair(2, 1), {second_holiday_type, 5}}) {
        schedule.day_types.insert(day, table);
        // The list is the table's number plus one, so the answer shows which table was used.
        schedule.time_tables[table].insert(0, 0, table + 1);
    }
    // Type 5 is no holiday type, so Tuesday 21 July goes by its weekday, 2, to table 1. Wednesday
    // the 22nd has no table and gives -1.
    for (const auto &[day, list] : {std::pair("2026071412", 6), {"2026072112", 2}, {"2026072212", -1}})
        EXPECT_EQ(pt_schedule->subRouteList(100, local_clock(day)), list) << day;
    // No schedule 101 exists, so the default list comes back and the clock is not looked at.
    EXPECT_EQ(pt_schedule->subRouteList(101, 0), 1);
    delete pt_schedule->schedules[100];
    // Leaves pt_schedule null, which cl_schedule::subRouteList tests for, instead of pointing to
    // freed memory.
    delete std::exchange(pt_schedule, nullptr);
}

struct TimeZones : testing::Test {
    temporary_root root;
    // Read once, so that all times within a test have the same base.
    const std::time_t now = std::time(nullptr);
    static constexpr int half_year = 183 * seconds_of_a_day;

    static void write(const std::string &path, const std::string &bytes) {
        // The temporary root may lack the directories, so they are made before the file.
        std::filesystem::create_directories(std::filesystem::path(host_path(path)).parent_path());
        ASSERT_EQ(replace_file(path, bytes), 0);
    }

    // A zone whose changes lead in turn to summer time, two hours ahead, and to winter time, one.
    static std::string zone_file(const std::vector<std::time_t> &changes, int version = 0,
                                 int time_size = 4) {
        // The header has 44 bytes. These 32 cover the version at byte 4 and the first three
        // counts, which stay 0; the counts of changes, types and name characters follow.
        std::string file(32, '\0');
        file[4] = static_cast<char>(version);
        // Writes the highest byte first, as zone files have it.
        const auto add = [&](std::int64_t number, int size = 4) {
            while (size-- > 0) file += static_cast<char>(number >> 8 * size);
        };
        for (const std::size_t count : {changes.size(), std::size_t{2}, std::size_t{8}})
            add(static_cast<std::int64_t>(count));
        for (const std::time_t change : changes) add(change, time_size);
        // Changes with an even index lead to type 1, summer time, the others to type 0.
        for (std::size_t i = 0; i < changes.size(); ++i) file += static_cast<char>(i % 2 == 0);
        add(3600);
        // Not daylight time, with its name at character 0, WIN; the next type is daylight time,
        // with its name at character 4, SUM.
        file += {0, 0};
        add(7200);
        file += {1, 4};
        // The length is given because the text holds zero bytes, at the first of which it would
        // otherwise end.
        return file + std::string("WIN\0SUM\0", 8);
    }

    // The same with times of 64 bits, which go on after 2038.
    static std::string long_zone_file(const std::vector<std::time_t> &changes) {
        // The first block, for readers of 32-bit times, has no changes. The two line breaks
        // enclose an empty rule, so nothing is stated beyond the last change.
        return zone_file({}, '2') + zone_file(changes, '2', 8) + "\n\n";
    }
};

TEST_F(TimeZones, TenChangesFromLastYearOnAnswerTheQuestions) {
    std::vector<std::time_t> changes;
    // Starting at -8 gives the change at now - 1000 the index 8, which is even and so leads to
    // summer time.
    for (int i = -8; i < 12; ++i) changes.push_back(now - 1000 + i * half_year);  // summer has just begun
    write("/usr/share/zoneinfo/Some/Where", long_zone_file(changes));
    state_light zone, fixed;
    // Of the twenty changes ten are kept, and -2 is the answer that goes with this.
    EXPECT_EQ(loadTzLight(":Some/Where", &zone), -2);
    EXPECT_EQ(std::pair(zone.change_count, zone.type_count), std::pair(10, 2));
    EXPECT_EQ(getTimeZoneCurrentOffset(&zone), 7200);
    EXPECT_EQ(getTimeZoneNextDST(&zone), changes[9]);
    EXPECT_EQ(getTZNextDSTOffset(&zone), 3600);
    EXPECT_EQ(getTimeZonePreviousDSTWithStateLight(&zone, now), changes[7]);
    std::tm since;
    EXPECT_STREQ(zoneName(&zone, &since, false), "SUM");
    EXPECT_EQ(timegm(&since), changes[8]);
    EXPECT_STREQ(zoneName(&zone, &since, true), "WIN");
    // The second of the change itself already has the new offset.
    EXPECT_EQ(getTimeZoneOffset(&zone, changes[8] - 1), 3600);
    EXPECT_EQ(getTimeZoneOffset(&zone, changes[8]), 7200);

    // Both changes are long past and the second leads to winter time, so the offset stays 3600 and
    // no next change is found.
    write("/usr/share/zoneinfo/Fixed", zone_file({1000, 2000}));
    EXPECT_EQ(loadTzLight("Fixed", &fixed), 0);
    EXPECT_EQ(getTimeZoneNextDST(&fixed), 0);
    std::time_t time = now;
    EXPECT_EQ(convertToLocalTime(time, &fixed, &fixed) + time, 3600 + now);
    convertToLocalTime(time, &fixed, nullptr);
    EXPECT_EQ(MTZ_FLAG, target_zone_missing);
}

// WIN is the first type of such a file, and the one before a change to SUM.
TEST_F(TimeZones, AZoneHasItsOffsetBeforeTheFirstChangeThatIsKept) {
    std::string without_effect = long_zone_file({1000, 2000, now + 1000});
    // Skips the first block, the header of the second, its three times of 8 bytes and two type
    // numbers. The third change then leads to WIN, which already holds since 2000, so it does not
    // count as a change.
    without_effect[zone_file({}).size() + 44 + 3 * 8 + 2] = 0;
    for (const auto &[file, next] : {std::pair(long_zone_file({now + 1000}), now + 1000),
                                     {long_zone_file({1000, 2000, now + 1000}), now + 1000},
                                     {without_effect, std::time_t{0}}}) {
        write("/zone", file);
        state_light zone;
        std::tm since;
        EXPECT_EQ(printed_by([&] {
                      EXPECT_EQ(loadTzLight("/zone", &zone), 0);
                      EXPECT_EQ(getTimeZoneCurrentOffset(&zone), 3600);
                      EXPECT_EQ(MTZ_FLAG, zone_answered);
                      EXPECT_STREQ(zoneName(&zone, &since, false), next != 0 ? "WIN" : nullptr);
                  }),
                  "");
        EXPECT_EQ(getTimeZoneNextDST(&zone), next);
    }
    // The change to summer time is decades old, yet its offset must still hold until the one that
    // is to come.
    write("/zone", long_zone_file({1000, now + 1000}));
    state_light summer;
    EXPECT_EQ(loadTzLight("/zone", &summer), 0);
    EXPECT_EQ(getTimeZoneCurrentOffset(&summer), 7200);
}

TEST_F(TimeZones, AClockTimeNearAChangeIsThatOfItsOwnSide) {
    const std::time_t summer = now + half_year, winter = now + 2 * half_year;
    write("/zone", long_zone_file({summer, winter}));
    state_light zone;
    ASSERT_EQ(loadTzLight("/zone", &zone), 0);
    // Each pair is a clock reading and the time meant. Readings from summer + 3600 to summer +
    // 7200 do not occur and are taken with the winter offset. Those in the last hour before the
    // winter change occur twice, and the first occurrence is wanted.
    const std::pair<std::time_t, std::time_t> times[] = {
        {summer - 1 + 3600, summer - 1},       {summer + 7200, summer},
        {summer + 1800 + 3600, summer + 1800},  // skipped
        {winter - 1 + 7200, winter - 1},        // shown twice
        {winter + 7200, winter + 3600},
    };
    for (const auto &[clock, wanted] : times) {
        std::time_t time = clock;
        convertToStandardTime(time, &zone);
        EXPECT_EQ(time, wanted) << clock - summer << ' ' << clock - winter;
    }

    // It is noon, and before midnight an hour is skipped.
    state_light noon{};
    // Shifts the present second of the day to 43200, noon. The hour gained a minute later leaves
    // 11 hours to midnight; 10 seconds are allowed for the time the test itself takes.
    noon.types[0].offset = seconds_of_a_day / 2 - static_cast<int>(now % seconds_of_a_day);
    noon.types[1].offset = noon.types[0].offset + 3600;
    noon.change_count = 1;
    noon.changes[0] = {now + 60, 1};
    EXPECT_NEAR(getTZNextMidnightOffset(&noon), 11 * 3600, 10);
}

// The clock of the C library follows the same rules.
TEST_F(TimeZones, ASlimFileStatesItsChangesInARule) {
    // The first change lies before what 32 bits can hold. After the second, at 1000, only the rule
    // can supply changes.
    const std::string blocks = zone_file({}, '2') + zone_file({-3'000'000'000, 1000}, '2', 8);
    // Puts TZ back on leaving the test, even when an assertion ends it early.
    const struct restored {
        std::string zone = std::getenv("TZ") != nullptr ? std::getenv("TZ") : "";
        ~restored() { Calendars::set_zone(zone.c_str()); }
    } former;
    state_light zone;
    // The forms differ: weeks of a month, a summer that spans the new year, names in angle
    // brackets, times before 0:00 or at 24:00, J days that leave out 29 February, and plain days
    // counted from 0.
    for (const char *rule :
         {"WIN-1SUM,M3.5.0,M10.5.0/3", "AEST-10AEDT,M10.1.0,M4.1.6/3:30", "<-02>2<-01>,M3.5.0/-1,M10.5.0/0",
          "IRST-3:30IRDT,J79/24,J263/24", "AAA+5:15:20BBB4,59/+1,299"}) {
        write("/zone", blocks + '\n' + rule + '\n');
        Calendars::set_zone(rule);
        EXPECT_EQ(loadTzLight("/zone", &zone), -2) << rule;
        for (const zone_change &change : zone.changes.items) {
            const std::time_t before = change.time - 1;
            // At the change both sides must agree on the offset; one second earlier the C library
            // must still be on the other side.
            EXPECT_EQ(std::localtime(&change.time)->tm_gmtoff, zone.types[change.type].offset) << rule;
            EXPECT_NE(std::localtime(&before)->tm_isdst, zone.types[change.type].daylight) << rule;
        }
    }
    // With no rule, or one without summer time, the last change, to WIN at 1000, holds on.
    for (const char *rule : {"", "WIN-1"}) {
        write("/zone", blocks + '\n' + rule + '\n');
        EXPECT_EQ(loadTzLight("/zone", &zone), 0);
        EXPECT_EQ(getTimeZoneCurrentOffset(&zone), 3600);
    }
    zone_state unread;
    // In turn: no offset, no dates, one date only, month 13, day J0 although J days start at 1, an
    // hour above 167, text after the end, and a bracket left open.
    for (const char *rule :
         {"WIN", "WIN-1SUM", "WIN-1SUM,M3.5.0", "WIN-1SUM,M13.5.0,M10.5.0", "WIN-1SUM,J0,J9",
          "WIN-1SUM,M3.5.0,M10.5.0/168", "WIN-1SUM,M3.5.0,M10.5.0x", "<WIN-1"}) {
        write("/zone", blocks + '\n' + rule + '\n');
        EXPECT_EQ(tzload("/zone", &unread), zone_unreadable) << rule;
    }
    // A file of version 2 must have its rule line, even if empty.
    write("/zone", blocks);
    EXPECT_EQ(tzload("/zone", &unread), zone_unreadable);
}

TEST_F(TimeZones, ADamagedFileIsRefusedAndTheZoneKeepsItsName) {
    const std::string sound = zone_file({1000});
    const auto with_byte = [&](int offset, char value) {
        return std::string(sound).replace(offset, 1, 1, value);
    };
    zone_state zone;
    // Cut in the header, cut by one byte, too many changes, then single bytes: an impossible count
    // of changes, a count with no data behind it, type 2 of two, a daylight mark that is neither 0
    // nor 1, and a name beyond the 8 characters.
    for (const std::string &file :
         {sound.substr(0, 40), sound.substr(0, sound.size() - 1), zone_file(std::vector<std::time_t>(371)),
          with_byte(32, '\xFF'), with_byte(23, 1), with_byte(48, 2), with_byte(53, 2), with_byte(54, 9)}) {
        write("/zone", file);
        EXPECT_EQ(tzload("/zone", &zone), zone_unreadable);
    }
    write("/zone", sound);
    EXPECT_EQ(tzload("/zone", &zone), zone_loaded);
    EXPECT_EQ(zone.changes.front().time, 1000);
    // No such file is written here; the name alone decides.
    EXPECT_EQ(tzload("zone.tab", &zone), zone_is_a_table);

    state_light light;
    EXPECT_EQ(printed_by([&] { EXPECT_EQ(loadTzLight("Asia/Riyadh88", &light), -1); }),
              "tzload called for Riyadh8x file : not supported files!!!\n");
    EXPECT_STREQ(light.name.c_str(), "Asia/Riyadh88");
    EXPECT_EQ(loadTzLight("UTC", &light), 0);
}

TEST_F(TimeZones, TheZoneOfTheHost) {
    const auto name = [] {
        std::string found;
        return getSystemTimeZoneName(&found) == 0 ? found : "none";
    };
    EXPECT_EQ(name(), "UTC");
    write("/etc/timezone", "Europe/Rome\n");
    EXPECT_EQ(name(), "Europe/Rome");
    write("/etc/sysconfig/clock", "ZONE=\"Europe/Paris\"\nUTC=true\n");
    EXPECT_EQ(name(), "Europe/Paris");
    // ZONE is found on the first line only, and then /etc/timezone is not used instead, though it
    // still names Rome.
    write("/etc/sysconfig/clock", "UTC=true\nZONE=\"Europe/Paris\"\n");
    EXPECT_EQ(name(), "none");
}

}  // namespace

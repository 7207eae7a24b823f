/*
 * Turns dates into day numbers of std::chrono, so that leap years, month ends and differences
 * follow from plain arithmetic, and puts the local time of kbxdate into fields and text. Fields of
 * `tm` enter through month_of and day_of, which carry excess months and days over without
 * complaint. Functions that must refuse a wrong date therefore test it against numberOfDaysInMonth
 * first.
 */
#include "features/calendar/dates.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <climits>
#include <string_view>

#include "base/byte.h"
#include "base/records.h"

namespace {

constexpr int first_year = 1900;  // of `tm`

std::chrono::year_month month_of(int year, int month) {
    // The month is added to January, so 0 is January and 12 is January of the next year.
    return std::chrono::year(year) / std::chrono::January + std::chrono::months(month);
}

std::chrono::sys_days day_of(const std::tm &time) {
    return std::chrono::sys_days(month_of(time.tm_year + first_year, time.tm_mon) / 1) +
           std::chrono::days(time.tm_mday - 1);
}

int second_of_day(const std::tm &time) { return (time.tm_hour * 60 + time.tm_min) * 60 + time.tm_sec; }

}  // namespace

int numberOfDaysInMonth(int year, int month) {
    if (year < 0 || month < 0 || month > 11) return -1;
    constexpr int calendar_cycle = 400;
    // Leap years repeat every 400 years, so the remainder gives the same length and stays within
    // what std::chrono::year can hold: 2100 becomes 100, with 28 days in February.
    return static_cast<int>(unsigned{(month_of(year % calendar_cycle, month) / std::chrono::last).day()});
}

bool isCorrectDate(int year, int month, int day) {
    const int days = numberOfDaysInMonth(year, month);
    // A month that does not exist yields -1 and fails on days > 0.
    return year > 0 && days > 0 && day <= days;
}

int giveNumberOfDays(const std::tm &from, const std::tm &to) {
    return static_cast<int>((day_of(to) - day_of(from)).count());
}

int diffTime(const std::tm &from, const std::tm &to) {
    const long long seconds =
        1LL * giveNumberOfDays(from, to) * seconds_of_a_day + second_of_day(to) - second_of_day(from);
    return static_cast<int>(std::clamp<long long>(seconds, 0, INT_MAX));
}

void dateString2tm_struct(std::tm *time, const char *text) {
    std::string_view rest = text;
    const auto take = [&rest](std::size_t width) {
        const std::string_view field = rest.substr(0, width);
        // Removes what was really there, since the text may end early; the field is then empty and
        // value stays 0.
        rest.remove_prefix(field.size());
        int value = 0;
        std::from_chars(field.data(), field.data() + field.size(), value);
        return value;
    };
    time->tm_year = take(4) - first_year;
    time->tm_mon = take(2) - 1;
    time->tm_mday = take(2);
    time->tm_hour = take(2);
    time->tm_min = take(2);
    time->tm_sec = take(2);
}

std::tm previousDay(const std::tm &day) {
    std::tm before{};
    // Must come before day_of, which would turn 31 April into 1 May and give 30 April as the day
    // before.
    if (day.tm_mday < 1 || day.tm_mday > numberOfDaysInMonth(day.tm_year + first_year, day.tm_mon))
        return before;
    const std::chrono::year_month_day date = day_of(day) - std::chrono::days(1);
    before.tm_year = int{date.year()} - first_year;
    before.tm_mon = static_cast<int>(unsigned{date.month()}) - 1;
    before.tm_mday = static_cast<int>(unsigned{date.day()});
    return before;
}

void QuelleDate(t_date_time *now) {
    const t_date date = kbxdate();
    *now = {byte(date.day),  byte(date.month),  date.year,
            byte(date.hour), byte(date.minute), byte(date.second)};
}

std::array<std::uint8_t, 6> dateheur() {
    const t_date now = kbxdate();
    return {byte(now.year), byte(now.month),  byte(now.day),
            byte(now.hour), byte(now.minute), byte(now.second)};
}

void affidate(bool hours24, bool withSeconds, string12 *date, string12 *time, int year, int month, int day,
              int hour, int minute, int second) {
    *date = formatted("%02d/%02d/%02d", day, month, year % 100);
    *time = formatted("%02d:%02d", hours24 ? hour : hour_of_twelve(hour), minute);
    if (withSeconds) *time += formatted(":%02d", second);
    if (!hours24) *time += half_of_day(hour);
}

void affdath(bool hours24, bool withSeconds, string12 *date, string12 *time) {
    const t_date now = kbxdate();
    affidate(hours24, withSeconds, date, time, now.year, now.month, now.day, now.hour, now.minute,
             now.second);
}

// Arithmetic on dates, and dates as sets show them. Months count from 0, as in `tm`; a year that is passed
// alone is the full year.
#pragma once

#include <array>
#include <cstdint>
#include <ctime>

#include "base/text.h"

constexpr int seconds_of_a_day = 86400;

int numberOfDaysInMonth(int year, int month);      // -1 when there is no such month
bool isCorrectDate(int year, int month, int day);  // the day is not tested against 1

// An hour of the day on a clock of twelve hours.
constexpr int hour_of_twelve(int hour) { return hour % 12 == 0 ? 12 : hour % 12; }
constexpr const char *half_of_day(int hour) { return hour < 12 ? "AM" : "PM"; }

// "07/03/26", and "13:05", "13:05:09" or "01:05:09PM". Here the year counts from 1900 and the month from 1.
using string12 = base_string<27>;
void affidate(bool hours24, bool withSeconds, string12 *date, string12 *time, int year, int month, int day,
              int hour, int minute, int second);
void affdath(bool hours24, bool withSeconds, string12 *date, string12 *time);  // of the local time now

// Asked by the running exchange.
int giveNumberOfDays(const std::tm &from, const std::tm &to);  // negative when `to` is earlier
int diffTime(const std::tm &from, const std::tm &to);  // in seconds on the clock; 0 unless `to` is later

// Takes date and time from "YYYYMMDDhhmmss" and leaves the other fields. What the text lacks reads as 0.
void dateString2tm_struct(std::tm *time, const char *text);

// Day, month and year of the day before; all else is 0, and they too when the day is none of its month.
std::tm previousDay(const std::tm &day);

// The local time now.
struct t_date_time {
    std::uint8_t day, month;  // month 1 to 12
    std::int16_t year;        // since 1900
    std::uint8_t hour, minute, second;
};
void QuelleDate(t_date_time *now);
std::array<std::uint8_t, 6> dateheur();  // years since 1900, month, day, hour, minute, second

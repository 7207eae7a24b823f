// How the clock of a zone changes in every year, in the form of the TZ variable:
// "CET-1CEST,M3.5.0,M10.5.0/3".
#pragma once

#include <ctime>
#include <string>
#include <string_view>
#include <vector>

// A day of every year, and the time that its clock shows.
struct yearly_moment {
    int month, week;  // the week of the month, 5 is the last; month 0: the day is counted through the year
    int day;          // of the week from Sunday on, or of the year, each from 0
    bool skips_29_february;  // in a day of the year
    int seconds;             // since the day began; may lie outside the day

    std::time_t time_in(int year) const;  // of a clock that shows UTC
};

struct yearly_period {
    std::string abbreviation;
    int offset;            // seconds ahead of UTC
    yearly_moment begins;  // on the clock of the other period
};

// Standard time and, where there is one, daylight time. Empty for a text that is no rule.
std::vector<yearly_period> parse_zone_rule(std::string_view text);

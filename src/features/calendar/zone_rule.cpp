/*
 * Reads a yearly rule and works out when one of its moments falls in a given year. `rule_text`
 * takes the text from the front, so its calls must follow the order of the rule. A fault is only
 * noted, and `parse_zone_rule` asks once at the end whether all was sound. The times come out as
 * if the clock showed UTC; the caller subtracts the offset.
 */
#include "features/calendar/zone_rule.h"

#include <charconv>
#include <chrono>

namespace {

// Takes the parts of a rule one after the other; the first that is missing makes it unsound.
class rule_text {
  public:
    explicit rule_text(std::string_view text) : rest_(text) {}

    bool sound() const { return sound_; }
    bool at_end() const { return rest_.empty(); }
    bool next_is(char expected) const { return rest_.starts_with(expected); }
    bool take(char expected) {
        if (!next_is(expected)) return false;
        rest_.remove_prefix(1);
        return true;
    }
    // Once unsound, a rule stays so.
    void need(char expected) { sound_ = take(expected) && sound_; }

    // Letters, or anything between "<" and ">".
    std::string name() {
        const bool quoted = take('<');
        // Without quotes a sign, digit or comma ends the name. "<+03>-3" gives "+03".
        const std::string found(rest_.substr(0, rest_.find_first_of(quoted ? ">" : "+-0123456789,")));
        rest_.remove_prefix(found.size());
        if (quoted) need('>');
        sound_ = sound_ && !found.empty();
        return found;
    }

    int number(int least, int most) {
        // Where no number can be read, -1 stays and fails the range, as `least` is never below 0.
        int value = -1;
        const char *end = rest_.data() + rest_.size();
        rest_.remove_prefix(std::from_chars(rest_.data(), end, value).ptr - rest_.data());
        sound_ = sound_ && value >= least && value <= most;
        return value;
    }

    // Hours, and minutes and seconds if there are any.
    int seconds() {
        constexpr int most_hours = 167;
        const int sign = take('-') ? -1 : 1;
        if (sign > 0) take('+');
        int found = number(0, most_hours) * 3600;
        if (take(':')) found += number(0, 59) * 60;
        if (take(':')) found += number(0, 59);
        // The sign holds for the whole time: "-1:30" is -5400.
        return sign * found;
    }

    yearly_moment moment() {
        yearly_moment found{};
        need(',');
        if (take('M')) {
            found.month = number(1, 12);
            need('.');
            found.week = number(1, 5);
            need('.');
            found.day = number(0, 6);
        } else if (take('J')) {
            found.skips_29_february = true;
            // Made to count from 0: J60, the first of March, becomes 59.
            found.day = number(1, 365) - 1;
        } else {
            found.day = number(0, 365);
        }
        found.seconds = take('/') ? seconds() : 2 * 3600;
        return found;
    }

  private:
    std::string_view rest_;
    bool sound_ = true;
};

}  // namespace

std::time_t yearly_moment::time_in(int year) const {
    using namespace std::chrono;
    const std::chrono::year of(year);
    sys_days date = of / January / 1;
    if (month != 0) {
        const year_month_weekday_last last = of / month / weekday(day)[std::chrono::last];
        // Week 5 is the last one even where the month has four: for Sundays in March 2023 it is
        // the 26th.
        date = week == 5 ? sys_days(last) : sys_days(of / month / weekday(day)[week]);
    } else {
        constexpr int first_of_march = 59;
        // In a leap year day 59 would be 29 February; a count that skips it moves on by one from
        // there.
        date += days(day + (skips_29_february && of.is_leap() && day >= first_of_march));
    }
    return sys_seconds(date).time_since_epoch().count() + seconds;
}

std::vector<yearly_period> parse_zone_rule(std::string_view text) {
    constexpr int summer_is_ahead = 3600;
    rule_text rest(text);
    std::vector<yearly_period> periods(1);
    periods[0].abbreviation = rest.name();
    // The rule counts westward, hence the minus: "CET-1" is 3600 ahead.
    periods[0].offset = -rest.seconds();
    if (!rest.at_end()) {
        yearly_period summer{
            .abbreviation = rest.name(), .offset = periods[0].offset + summer_is_ahead, .begins = {}};
        if (!rest.next_is(',')) summer.offset = -rest.seconds();
        // The start of daylight time comes first in the text, then its end, at which standard time
        // begins.
        summer.begins = rest.moment();
        periods[0].begins = rest.moment();
        periods.push_back(summer);
    }
    // Text left over also spoils the rule.
    if (!rest.sound() || !rest.at_end()) periods.clear();
    return periods;
}

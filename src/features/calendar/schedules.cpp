// Schedules: calendars say of which type a day is, a table of day types which time table it follows, and the
// time table what holds at an hour. The traces name every step, since schedules are looked for there when
// calls go astray.
#include "features/calendar/schedules.h"

#include <algorithm>
#include <string>

#include "base/byte.h"
#include "base/remanent_memory.h"
#include "base/text.h"
#include "base/trace.h"
#include "features/calendar/dates.h"

namespace {

constexpr const char *no_local_time = "localtime returns NULL value";

std::tm local_time(std::time_t clock, const char *failure = no_local_time) {
    std::tm time{};
    // On failure the cleared `tm` is returned, and the trace is the only sign of it.
    if (localtime_r(&clock, &time) == nullptr) Trace("%s", failure);
    return time;
}

std::string date_text(const std::tm &day) {
    return formatted("%04d/%02d/%02d", day.tm_year + 1900, day.tm_mon + 1, day.tm_mday);
}

std::string dated(std::time_t clock, const char *failure) {
    return formatted("%ld (%s)", static_cast<long>(clock), date_text(local_time(clock, failure)).c_str());
}

// The key by which days are stored and found: the local midnight. tm_isdst is -1 so that mktime
// settles summer time for that date, and an entry and a question about the same day give the same
// number.
std::time_t midnight_of(std::tm day) {
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    day.tm_isdst = -1;
    return std::mktime(&day);
}

std::string time_text(int seconds) { return formatted("%02d:%02d", seconds / 3600, seconds / 60 % 60); }

}  // namespace

void dated_days::init() {
    Trace("%s::init", words().calendar);
    days_ = {};
    count_ = 0;
}

bool dated_days::append(std::tm day, int type) {
    Trace("%s::insert", words().calendar);
    Trace(" %s", date_text(day).c_str());
    if (words().with_types) Trace(" type = %d", type);
    // count_ is the next free index; when the list is full the day is refused and the list stays
    // as it was.
    if (!days_.contains(count_)) return false;
    days_[count_++] = {midnight_of(day), byte(type)};
    Trace(" nbDays = %d", count_);
    return true;
}

void dated_days::sort() {
    Trace("%s::sort", words().calendar);
    display();
    // dayType searches by halves and needs this order. Only the entries in use are sorted, as the
    // empty ones have time 0 and would move in among them.
    std::ranges::stable_sort(days_.begin(), days_.begin() + count_, {}, &entry::time);
    display();
}

void dated_days::display() const {
    // Saves the conversion of each date to text when nobody traces.
    if (trace_state == 0) return;
    Trace("nbDays = %d", count_);
    for (int i = 0; i < count_; ++i) {
        Trace("%d\ttime = %s", i, dated(days_[i].time, words().no_local_time).c_str());
        if (words().with_types) Trace(" type = %d", days_[i].type);
    }
}

int dated_days::dayType(std::time_t midnight) const {
    Trace("%s::dayType", words().calendar);
    Trace(" nbDays = %d", count_);
    const auto trace_step = [&](int index) {
        if (trace_state == 0) return;
        Trace(" %s=%s, %s[%d].time=%s", words().wanted, dated(midnight, words().no_local_time).c_str(),
              words().entry, index, dated(days_[index].time, words().no_local_time).c_str());
    };
    // Of three entries, index 1 is tried first. A date later than all ends with low 3 and high 2,
    // and one earlier than all with low 0 and high -1; middle is then 2 or 0, so the trace below
    // still reads an entry of the list.
    int low = 0, high = count_ - 1, middle = high / 2;
    for (; low <= high && days_[middle].time != midnight; middle = (low + high) / 2) {
        trace_step(middle);
        Trace(" [min=%d, max=%d]", low, high);
        if (days_[middle].time < midnight)
            low = middle + 1;
        else
            high = middle - 1;
    }
    trace_step(middle);
    // The loop stops with low <= high only on a match.
    return low <= high ? days_[middle].type : no_day_type;
}

int dated_days::type_of(const std::tm &day) const {
    if (count_ == 0) return no_day_type;
    std::tm yearly = day;
    // Days entered under 1970 hold in each year and are looked up first, so they win over an entry
    // for the very year.
    yearly.tm_year = 70;
    const int type =
        isCorrectDate(1970, day.tm_mon, day.tm_mday) ? dayType(midnight_of(yearly)) : no_day_type;
    return type != no_day_type ? type : dayType(midnight_of(day));
}

const dated_days::trace_words cl_daCalendar::words_of_trace{"cl_daCalendar", "clock", "nwd",
                                                            "localtime returning NULL value", false};
const dated_days::trace_words cl_calendar::words_of_trace{"cl_calendar", "today", "bankHoliday",
                                                          no_local_time, true};

void cl_daCalendar::init(int weekdayBits) {
    dated_days::init();
    weekdays_ = byte(weekdayBits);
}

// The days carry one type, so for dayOfWeek it only matters whether a day is in the list.
bool cl_daCalendar::insert(const std::tm &day) { return append(day, first_holiday_type); }

int cl_daCalendar::dayOfWeek(std::time_t clock) const {
    Trace("cl_daCalendar::dayOfWeek");
    const std::tm day = local_time(clock);
    // A weekday whose bit is set counts as a holiday without any entry; otherwise the answer is 0
    // for Sunday to 6 for Saturday.
    return weekdays_[day.tm_wday] || type_of(day) != no_day_type ? first_holiday_type : day.tm_wday;
}

bool cl_calendar::insert(const std::tm &day, int type) { return append(day, type); }

// A clock of 0 asks for the present, which is written back for the caller.
int cl_calendar::dayOfWeek(std::time_t *clock) const {
    Trace("cl_calendar::dayOfWeek");
    const bool now = *clock == 0;
    if (now) *clock = std::time(nullptr);
    const std::tm day = local_time(*clock);
    if (now) {
        // The offset is added so that the remainder by a day, as cl_timeTable takes it, is the
        // local time of day: 23:30 UTC in a zone one hour ahead becomes 00:30. The weekday was
        // taken before this, or the offset would count twice.
        Trace("clock = %ld tm_isdst = %d tm_gmtoff = %ld\n", static_cast<long>(*clock), day.tm_isdst,
              day.tm_gmtoff);
        *clock += day.tm_gmtoff;
    }
    const int type = type_of(day);
    // Other types do not replace the weekday: a Tuesday entered with type 5 still gives 2.
    return type == first_holiday_type || type == second_holiday_type ? type : day.tm_wday;
}

void cl_dayType::init() {
    Trace("cl_dayType::init");
    // -1 stands for no time table, and cl_schedule::subRouteList tests for it before using the
    // number as a subscript.
    std::ranges::fill(references_, -1);
    display();
}

void cl_dayType::insert(int dayType, int reference) {
    Trace("cl_dayType::insert");
    references_[dayType] = static_cast<std::int8_t>(reference);
}

int cl_dayType::reference(int dayType) const {
    Trace("cl_dayType::reference");
    return references_[dayType];
}

void cl_dayType::display() const {
    for (int type = 0; type <= references_.highest(); ++type)
        Trace(" dayType[%d]=%d", type, references_[type]);
}

void cl_timeTable::init() {
    Trace("cl_timeTable::init");
    count_ = 0;
    display();
}

bool cl_timeTable::insert(int hour, int minute, int subRouteList) {
    Trace("cl_timeTable::insert");
    // Slices are numbered from 1, which leaves 0 free to mean "before the first" in the search.
    slices_[count_ + 1] = {(hour * 60 + minute) * 60, static_cast<std::int8_t>(subRouteList)};
    ++count_;
    return true;
}

void cl_timeTable::sort() {
    Trace("cl_timeTable::sort");
    display();
    // subRouteList compares each slice with the one after it, so sort has to run after the last
    // insert.
    std::ranges::stable_sort(slices_.begin(), slices_.begin() + count_, {}, &slice::start);
    display();
}

void cl_timeTable::display() const {
    Trace(" n = %d", count_);
    for (int i = 1; i <= count_; ++i) {
        const auto [start, list] = slices_[i];
        Trace(" %d startTime=%d (%02dh%02dmn) subRouteList=%d", i, start, start / 3600, start / 60 % 60,
              list);
    }
}

int cl_timeTable::subRouteList(std::time_t clock) const {
    Trace("cl_timeTable::subRouteList");
    if (count_ == 0) return -1;
    // The remainder of a negative clock is negative; adding a day and dividing again makes -1 the
    // last second, 86399.
    const int second = static_cast<int>((clock % seconds_of_a_day + seconds_of_a_day) % seconds_of_a_day);
    int low = 1, high = count_, middle = (low + high) / 2;
    // The last slice has no successor to compare with, so reaching it ends the search. With slices
    // from 1:30, 8:00 and 18:00, 20:00 goes from slice 2 to 3 and stops; 0:30 goes from 2 to 1 to
    // 0.
    for (; middle >= 1 && middle < count_; middle = (low + high) / 2) {
        const int start = slices_[middle].start, end = slices_[middle + 1].start;
        if (second >= start && second <= end) break;
        Trace(" %s  timeSlice[%d].startTime=%s, timeSlice[%d].startTime=%s [min=%d, max=%d]",
              time_text(second).c_str(), middle, time_text(start).c_str(), middle + 1, time_text(end).c_str(),
              low, high);
        if (start < second)
            low = middle + 1;
        else
            high = middle - 1;
    }
    // 0 means earlier than the first slice, where the last slice of the day before still holds.
    return slices_[middle >= 1 ? middle : count_].list;
}

// As it is noexcept, a null result makes the new expression yield null without running the
// constructor.
void *schedule_memory::operator new(std::size_t size) noexcept {
    Trace("cl_schedule::operator new(%zu) ->", size);
    void *schedule = newtel<std::byte>(size);
    Trace(" ->  %p\n", schedule);
    return schedule;
}

void schedule_memory::operator delete(void *schedule, std::size_t size) {
    Trace("cl_schedule::operator delete(p=%p , size=%zu) \n", schedule, size);
    // Has to match newtel in operator new, which supplied the memory.
    freetel(schedule);
}

void cl_schedule::init() {
    Trace("cl_schedule::init");
    day_types.init();
    for (int table = time_tables.lowest(); table <= time_tables.highest(); ++table) {
        Trace(" time table = %d", table);
        time_tables[table].init();
    }
}

int cl_schedule::subRouteList(std::time_t clock) const {
    // Stands in until pt_schedule exists; it has no entries, so the weekday alone decides.
    static const cl_calendar no_holidays;
    // Must come before the time table is asked, since it replaces a clock of 0 by the present
    // local time.
    const int day = (pt_schedule != nullptr ? pt_schedule->calendar : no_holidays).dayOfWeek(&clock);
    const int reference = day_types.reference(day);
    Trace("cl_schedule::subRouteList");
    Trace(" day = %d, reference = %d", day, reference);
    return reference == -1 ? -1 : time_tables[reference].subRouteList(clock);
}

int cl_dayTimeSchedule::subRouteList(int schedule, std::time_t clock) const {
    // For a schedule that is not defined. One that is defined but has no table for the day gives
    // -1 instead.
    constexpr int default_list = 1;
    const cl_schedule *defined = record_at(schedules, schedule);
    return defined != nullptr ? defined->subRouteList(clock) : default_list;
}

/*
 * Builds the calendar and the schedules that decide which order of choice applies at a given time.
 * arsSchedule makes pt_schedule, reads the holidays, creates the schedules, and then gives them
 * their day types and time slices. A day type selects a time table within a schedule, and a slice
 * of that table names the order of choice from its start onwards. Rows may come in any order
 * within a table, because the calendar and the time tables are sorted after loading.
 */
#include "trunks/routing/route_schedules.h"

#include <algorithm>
#include <ctime>

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/row_loop.h"
#include "features/calendar/dates.h"
#include "features/calendar/schedules.h"
#include "schema/routing.h"
#include "trunks/routing/route_lists.h"

namespace {

using time_tables = decltype(cl_schedule::time_tables);

// Enters one holiday in the calendar. Only the two holiday types are accepted as day type.
void load_holiday(const arscal_table &row) {
    constexpr int every_year = 1970, last_year = 2037;
    // Earlier years are raised to 1970, the value that stands for every year, so a row with year 0
    // is checked and stored under 1970. The report of a bad date still shows the year of the row.
    const int year = std::max<int>(row.year, every_year);
    if (year > last_year || row.day < 1 || !isCorrectDate(year, row.month, row.day) ||
        !is_one_of(row.day_type, {first_holiday_type, second_holiday_type}))
        return sgnalinc_data_inconsistent("ARSCAL", "date",
                                          formatted("%04d/%02d/%02d", +row.year, row.month + 1, +row.day),
                                          {{"day_type", row.day_type}});
    // std::tm counts years from 1900 and months from 0. The month column counts from 0 as well, so
    // it is copied as it is, while the report above adds 1. A row for 25 December 2024 has month
    // 11 and gives tm_year 124, tm_mon 11 and tm_mday 25.
    std::tm day{};
    day.tm_year = year - 1900;
    day.tm_mon = row.month;
    day.tm_mday = row.day;
    if (!pt_schedule->calendar.insert(day, row.day_type))
        sgnalinc_data_inconsistent("ARSCAL", "function", "calendar.insert()",
                                   {{"year", row.year}, {"month", row.month}, {"day", row.day}});
}

// The calendar is initialised before the first insertion and sorted once after the last.
void load_calendar() {
    pt_schedule->calendar.init();
    arscal_table row;
    load_rows(
        row, "ARSCAL", [&] { load_holiday(row); },
        [&] {
            sgnalinc_longjmp("ARSCAL", "year", row.year, {{"month", row.month}, {"day", row.day}});
        });
    pt_schedule->calendar.sort();
}

// False when the table cannot be read.
bool load_schedules() {
    arssch_table row;
    // A row of ARSSCH supplies only the number of a schedule. The schedule starts out initialised
    // but empty, and load_day_type and load_slice fill it later.
    const auto load = [&] {
        if (!pt_schedule->schedules.contains(row.schedule))
            return sgnalinc_data_inconsistent("ARSSCH", "invalid schedule", row.schedule);
        cl_schedule *schedule = pt_schedule->schedules[row.schedule] = new cl_schedule;
        if (schedule == nullptr)
            return sgnalinc_newtel("ARSSCH", "invalid schedule", row.schedule, {{"pointer"}});
        schedule->init();
    };
    // Only a negative result counts as failure, so a result of 0 lets the caller go on.
    return load_rows(row, "ARSSCH", load, [&] { sgnalinc_longjmp("ARSSCH", "schedule", row.schedule); }) >= 0;
}

// The schedule that a row belongs to. Null when there is none, which is reported with the row's `part`.
cl_schedule *schedule_of_row(reported_table table, int schedule, incident_detail part) {
    // The pointer is looked at only for a number in range. One that is in range but had no row in
    // ARSSCH is reported with the detail "pointer".
    if (!pt_schedule->schedules.contains(schedule))
        sgnalinc_data_inconsistent(table, "invalid schedule", schedule, {part});
    else if (pt_schedule->schedules[schedule] == nullptr)
        sgnalinc_data_inconsistent(table, "invalid schedule", schedule, {part, {"pointer"}});
    return record_at(pt_schedule->schedules, schedule);
}

// Assigns one of the schedule's time tables to a type of day.
void load_day_type(const arsschday_table &row) {
    const incident_detail day{"day", row.day};
    cl_schedule *schedule = schedule_of_row("ARSSCHDAY", row.schedule, day);
    if (schedule == nullptr) return;
    const auto refuse = [&](incident_details details) {
        sgnalinc_data_inconsistent("ARSSCHDAY", "schedule", row.schedule, details);
    };
    // The upper bound is itself a holiday type, so the days that ARSCAL marks can have a time
    // table of their own.
    if (row.day < 0 || row.day > second_holiday_type) return refuse({{"invalid day", row.day}});
    if (!time_tables::contains(row.timetable)) return refuse({day, {"invalid timetable", row.timetable}});
    schedule->day_types.insert(row.day, row.timetable);
}

// Adds the start of a slice and the order of choice that applies from then on. The slice has no
// end of its own: with slices at 8:00 and 12:00, the first applies until the second begins.
void load_slice(const arstts_table &row) {
    const incident_detail time_table{"timetable", row.timetable};
    cl_schedule *schedule = schedule_of_row("ARSTTS", row.schedule, time_table);
    if (schedule == nullptr) return;
    const auto refuse = [&](incident_details details) {
        sgnalinc_data_inconsistent("ARSTTS", "schedule", row.schedule, details);
    };
    if (!time_tables::contains(row.timetable)) return refuse({{"invalid timetable", row.timetable}});
    if (row.hour < 0 || row.hour >= 24 || row.minute < 0 || row.minute >= 60)
        return refuse({time_table, {"invalid hour", row.hour}});
    // The bound is taken from route_list itself, so it follows when the number of orders changes.
    // Which route list will be used is not known here, only that the number, 1 to 8, fits any of
    // them.
    if (!decltype(route_list::sub_route_lists)::contains(row.subroutelist))
        return refuse({time_table, {"invalid subroutelist", row.subroutelist}});
    schedule->time_tables[row.timetable].insert(row.hour, row.minute, row.subroutelist);
}

}  // namespace

// The schedules must exist before ARSSCHDAY and ARSTTS are read, since both look up their schedule
// by number. If ARSSCH cannot be read, the calendar stays loaded and the rest is left out.
void arsSchedule() {
    pt_schedule = new cl_dayTimeSchedule;
    if (pt_schedule == nullptr) return sgnalinc_newtel("ARSRL", "pointer", "pt_schedule");
    load_calendar();
    if (!load_schedules()) return;

    arsschday_table day;
    load_rows(
        day, "ARSSCHDAY", [&] { load_day_type(day); },
        [&] {
            sgnalinc_longjmp("ARSSCHDAY", "schedule", day.schedule, {{"day", day.day}});
        });
    arstts_table slice;
    load_rows(
        slice, "ARSTTS", [&] { load_slice(slice); },
        [&] {
            sgnalinc_longjmp("ARSTTS", "schedule", slice.schedule, {{"timetable", slice.timetable}});
        });
    // Sorting waits until every slice is in, as rows for one time table may be scattered over
    // ARSTTS. Numbers without a schedule are null and are passed over.
    for (cl_schedule *schedule : pt_schedule->schedules)
        if (schedule != nullptr)
            for (cl_timeTable &time_table : schedule->time_tables) time_table.sort();
}

// Calendars that tell holidays from other days, and the schedules by which routes are chosen at a time of
// day. A loader inserts and then sorts; the questions need that order. Dates are local; one of the year 1970
// stands for its day and month in every year.
#pragma once

#include <bitset>
#include <cstddef>
#include <cstdint>
#include <ctime>

#include "base/remanent_table.h"

// Types of days: 0 to 6 are those of the week from Sunday on.
constexpr int first_holiday_type = 7, second_holiday_type = 8;
constexpr int no_day_type = -1;

// At most 80 dates, each with its type.
class dated_days {
  public:
    void init();
    void sort();
    void display() const;

    // Asked by the running exchange.
    int dayType(std::time_t midnight) const;  // of a stored date, else no_day_type

  protected:
    struct trace_words {
        const char *calendar, *wanted, *entry, *no_local_time;
        bool with_types;
    };
    explicit constexpr dated_days(const trace_words &words) : words_(&words) {}

    bool append(std::tm day, int type);
    int type_of(const std::tm &day) const;  // as a day of every year, else of its own
    const trace_words &words() const { return *words_; }

  private:
    struct entry {
        std::time_t time;
        std::uint8_t type;
    };
    const trace_words *words_;
    bounded_array<entry, 0, 79> days_{};
    int count_ = 0;
};

// The days on which the attendants' calls are charged as on a holiday.
class cl_daCalendar : public dated_days {
  public:
    cl_daCalendar() : dated_days(words_of_trace) {}
    void init(int weekdayBits);       // bit d: day d of every week is one
    bool insert(const std::tm &day);  // its midnight; false when the calendar is full

    // Asked by the running exchange.
    int dayOfWeek(std::time_t clock) const;  // first_holiday_type for such a day

  private:
    static const trace_words words_of_trace;
    std::bitset<8> weekdays_;
};

// The holidays of route selection.
class cl_calendar : public dated_days {
  public:
    cl_calendar() : dated_days(words_of_trace) {}
    bool insert(const std::tm &day, int type);  // its midnight; false when the calendar is full

    // Asked by the running exchange.

    // The type of holiday, else the day of the week. A clock of 0 asks for today, and becomes the time now
    // shifted so that its rest of a day is the local time.
    int dayOfWeek(std::time_t *clock) const;

  private:
    static const trace_words words_of_trace;
};

// The time table of each type of day, -1 none. Any other type traps.
class cl_dayType {
  public:
    void init();
    void insert(int dayType, int reference);
    void display() const;

    // Asked by the running exchange.
    int reference(int dayType) const;

  private:
    bounded_array<std::int8_t, 0, second_holiday_type> references_{};
};

// A day in at most 24 slices, each with its list of sub-routes.
class cl_timeTable {
  public:
    void init();
    bool insert(int hour, int minute, int subRouteList);  // a 25th slice traps
    void sort();
    void display() const;

    // Asked by the running exchange.

    // The list at the clock's rest of a day, -1 without slices. The second at which a slice starts may count
    // to the one before; before the first slice the last one runs on.
    int subRouteList(std::time_t clock) const;

  private:
    struct slice {
        std::int32_t start;  // seconds after midnight
        std::int8_t list;
    };
    bounded_array<slice, 1, 24> slices_{};
    int count_ = 0;
};

// `new` takes a schedule from remanent memory and answers null when that is exhausted.
struct schedule_memory {
    static void *operator new(std::size_t size) noexcept;
    static void *operator new(std::size_t, void *place) noexcept { return place; }
    static void operator delete(void *schedule, std::size_t size);
};

struct cl_schedule : schedule_memory {
    cl_dayType day_types;
    bounded_array<cl_timeTable, 1, 5> time_tables;

    void init();

    // Asked by the running exchange.

    // By the calendar of pt_schedule; -1 on a day without time table. A clock of 0 is the time now.
    int subRouteList(std::time_t clock) const;
};

struct cl_dayTimeSchedule : schedule_memory {
    cl_calendar calendar;
    bounded_array<cl_schedule *, 1, 100> schedules{};  // null: not defined

    // Asked by the running exchange.
    int subRouteList(int schedule, std::time_t clock) const;  // list 1 when there is no such schedule
};
inline cl_dayTimeSchedule *pt_schedule;  // null until the schedules are loaded

/*
 * Keeps the weekly switch points of each entity and works out from them the state that holds at a
 * given minute. Both loaders run through read_schedules, told by pointers to members which
 * schedule and which state to fill; when the rows are in, it sets the states from the local clock.
 * The lookups for one day and scheduled_state share last_point, and only scheduled_state also
 * looks at the day before. The records are reached through tb_entite, which has to be filled
 * first.
 */
#include "attendant/entities/entity_week.h"

#include <algorithm>
#include <ctime>

#include "attendant/entities/entity_loader.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/attendants.h"

namespace {

constexpr int days = 7;

using schedule_of_entity = entity_schedule entity_record::*;

// Only the points are cleared; the state that the entity has at the moment stays.
bool reset(int number, schedule_of_entity schedule) {
    entity_record *entity = record_at(tb_entite, number);
    if (entity != nullptr) entity->*schedule = {};
    return entity != nullptr;
}

// -1 when there is none.
int last_point(const entity_schedule &schedule, int minute, int day) {
    const auto &points = schedule[day];
    int last = -1;
    for (int i = 0; i < static_cast<int>(points.size()); ++i) {
        // The points of a day may stand in any order, so all are looked at. With 18:00, 8:00 and
        // 8:00 at minute 600, the first has not passed and the third does not replace its equal,
        // which leaves index 1.
        const bool passed = points[i].minute <= minute && points[i].minute < switch_point::never;
        if (passed && (last == -1 || points[i].minute > points[last].minute)) last = i;
    }
    return last;
}

// Writes the index only when a point is found; otherwise the caller's value stays.
bool find_last_point(int number, schedule_of_entity schedule, int minute, int day, int *index) {
    const entity_record *entity = record_at(tb_entite, number);
    const int last = entity == nullptr ? -1 : last_point(entity->*schedule, minute, day);
    if (last != -1) *index = last;
    return last != -1;
}

// A time that is none of a day never comes.
switch_point point_at(int hour, int minute, int state) {
    // The range is checked before the cut to 16 bits: hour 1100 makes 66000, which would wrap to
    // 464 and pass for 7:44.
    const int time = hour * 60 + minute;
    return {time >= 0 && time < switch_point::never ? static_cast<std::int16_t>(time) : switch_point::never,
            byte(state)};
}

// `states` are the four columns of the row that hold them.
void read_schedules(auto &row, reported_table table, const std::array<const cql_smallint *, 4> &states,
                    schedule_of_entity schedule, std::uint8_t entity_record::*state) {
    int loaded = 0;
    const int rows = load_rows(
        row, table,
        [&] {
            entity_record *entity = entity_of_row(table, row.entity_id);
            if (entity == nullptr) return;
            // Guards the array index below, where day 6 of the table, a Sunday, becomes 0 as in
            // tm_wday.
            if (row.indjour < 0 || row.indjour >= days) trap();
            (entity->*schedule)[(row.indjour + 1) % days] = {// the table's week begins on Monday
                                                             point_at(row.heure_1, row.minute_1, *states[0]),
                                                             point_at(row.heure_2, row.minute_2, *states[1]),
                                                             point_at(row.heure_3, row.minute_3, *states[2]),
                                                             point_at(row.heure_4, row.minute_4, *states[3])};
            ++loaded;
        },
        [&] { sgnalinc_longjmp(table, "entity_id", row.entity_id); });
    if (rows < 0) return;
    // An entity has seven rows, one a day. Only the sum is tested, so the report cannot tell whose
    // rows are lacking.
    if (loaded % days != 0) report_inconsistent(table, loaded);

    const std::time_t time = std::time(nullptr);
    std::tm now{};
    localtime_r(&time, &now);
    // Waits until all rows are in, since a state may come from the day before, whose row can
    // follow later.
    for (entity_record *entity : tb_entite)
        if (entity != nullptr)
            entity->*state = scheduled_state(entity->*schedule, now.tm_hour * 60 + now.tm_min, now.tm_wday);
}

}  // namespace

bool meme_que_ope(int entity) { return reset(entity, &entity_record::out_schedule); }
bool meme_que_ope2(int entity) { return reset(entity, &entity_record::in_schedule); }

bool maxinf(int entity, int minute, int day, int *index) {
    return find_last_point(entity, &entity_record::out_schedule, minute, day, index);
}

bool maxinf2(int entity, int minute, int day, int *index) {
    return find_last_point(entity, &entity_record::in_schedule, minute, day, index);
}

std::uint8_t scheduled_state(const entity_schedule &schedule, int minute, int day) {
    if (const int point = last_point(schedule, minute, day); point != -1) return schedule[day][point].state;
    // Adding days first keeps Sunday from giving -1: 0 becomes 6.
    const int day_before = (day + days - 1) % days;
    const int point = last_point(schedule, switch_point::never - 1, day_before);
    return point != -1 ? schedule[day_before][point].state : no_entity_state;
}

void read_entity_bascul() {
    // The pointers lead into this one row, so they show the values of whichever row was read last.
    entbascul_table row;
    read_schedules(row, "ENTBASCUL", {&row.eta_out_1, &row.eta_out_2, &row.eta_out_3, &row.eta_out_4},
                   &entity_record::out_schedule, &entity_record::out_state);
}

void read_entity_bascul2() {
    entbascul2_table row;
    read_schedules(row, "ENTBASCU2", {&row.eta_in_1, &row.eta_in_2, &row.eta_in_3, &row.eta_in_4},
                   &entity_record::in_schedule, &entity_record::in_state);
}

// The stations that show the exchange's alarms, by the number of the alarm.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "terminals/type.h"

constexpr int alarms = 126;
inline bounded_array<std::int16_t, 1, alarms> postalarm;  // logical numbers, -1 none

constexpr bool isAlarmStation(typterm type) {
    return is_older_jq_set(type) || isY390Station(type) || isAnalogStation(type) || isQEVStation(type);
}
// An empty number, a station that may show alarms, or an attendant's console.
bool ok_mcdu_alarm(const char *number);

// Step: reads TABALARM and fills postalarm. Needs the stations and the numbering plan.
void inipostalarm();

// Asked by the running exchange.
bool is_alarm_station(int nulog);

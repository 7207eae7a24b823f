// The stations of the exchange by their logical number.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct poste_tel;
inline logical_table<poste_tel *, number_tag::station> ptdopost;  // null: no such station

// The station of a logical number, with or without the tag of stations; null when there is none.
inline poste_tel *find_station(std::int32_t nulog) {
    const auto tag = static_cast<number_tag>(nulog >> 16);
    const bool may_be_station = tag == number_tag::none || tag == number_tag::station;
    return may_be_station ? record_at(ptdopost, nulog) : nullptr;
}

// A station's number without its tag, as records hold it. Any other number stays as it is.
constexpr std::int32_t untagged(std::int32_t nulog) {
    return nulog >> 16 == static_cast<int>(number_tag::station) ? nulog & 0xFFFF : nulog;
}

// The same where there must be one: traps when there is none.
inline poste_tel &station_of(std::int32_t nulog) {
    poste_tel *station = ptdopost[nulog];
    if (station == nullptr) [[unlikely]]
        trap();
    return *station;
}

// Counters of messages, and the records in which calls are kept until their ticket (justification) is
// written.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"
#include "base/text.h"

struct message_counters {
    using table = bounded_array<std::array<std::int16_t, 3>, 0, 254>;
    base_string<53> title;  // when they were reset
    table first, second;
};
inline message_counters *c_mess;

void razcptmess();  // resets them, which needs inicmess

// The call on a trunk. What the fields hold is known to call handling alone; between calls the references are
// -1 and all else is 0.
struct justification {
    std::array<std::int16_t, 3> references;
    std::int16_t count;
    std::array<std::uint8_t, 6> first_date, second_date;
    std::bitset<25> flags;
    std::array<std::uint8_t, 20> data;
};
inline remanent_table<justification> pjustif;  // by trunk

struct justification_zone {
    bool in_use;
    std::array<std::uint8_t, 411> ticket;
};
inline remanent_table<justification_zone> table_zones_justif;  // 0 to currMaxZonesJustif
inline int currMaxZonesJustif;

// Step: creates c_mess.
void inicmess();
// Step: resets pjustif.
void inijusti();
// Step: creates table_zones_justif: a zone for every second channel of the digital accesses, which it needs.
void ini_zones_stockage_justif();
// Step: ends the broadcast channel (ex_bc).
void ini_bc();

// The programmed keys of a console. They stand in the key table of its set (ralpost::infotou), where
// `genrtou` is the key's own number, `grp` its console_key_type, and `inf_num` and `numero` hold its value.
#pragma once

#include <cstdint>

enum console_key_type : std::uint8_t {
    console_station_key = 1,  // shows a station: its logical number
    console_value_key = 2,    // this and the next: a value of the management's
    console_second_value_key = 5,
    console_call_key = 8,  // takes calls (call_keys.h)
    console_number_key = 9,
    console_service_key = 10,  // a byte and a directory number
    console_trunk_group_key =
        11,  // the trunk group and a directory number; takes calls of the group's entity
};

// Makes it a number key without number.
void empty_console_key(int console, int key);

// Step: reads ATT_KEY and programs the keys of the consoles, then makes their computed keys. Needs the
// consoles with the key tables of their sets, the entities and the trunk groups.
void ini_att_key();

// Asked by the running exchange.

// Whether the station may be put on this key: it exists, and is on no other key of the console.
bool pai_ok(int console, int key, int nulog);
// The stations on these keys forget the console. `last` may lie behind the last key.
void del_PAI(int console, int first, int last);

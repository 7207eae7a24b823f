// The keys on which a console takes calls. Such a key serves types of call of the console, of its group and
// of chosen entities; its record lists their distribution files in the order in which calls are taken. No two
// programmed keys of a console serve the same type.
//
// Consoles go by their number and must exist, as must the entities that a key is given.
#pragma once

#include <cstdint>
#include <span>

#include "attendant/attendants.h"

// The types of call of one entity that a key serves.
struct Key_entity {
    std::int16_t entity;
    std::uint16_t mask;  // bit 0: the first type of the entities
};
using key_entities = std::span<const Key_entity>;  // an entity -1 ends it early

bool check_entities_existence(key_entities entities);
// Whether no other key of the console serves any of these types. The management (`loading` false) may put the
// miscellaneous calls on any key.
bool test_button_PCOTs(int console, int key, std::uint32_t mask, key_entities entities, bool loading);

// Makes the key serve these types; what it served before is not given up elsewhere (see clear_button). A key
// that serves no file has no record. False when memory is exhausted.
bool set_button(int console, int key, std::uint32_t mask, key_entities entities);
// Makes the three keys behind the programmed ones; the last takes whatever any key does.
bool set_pprg_buttons(int console);

// Sorts the files of a key by priority. Those of one priority may change their order.
void sort_files(key_record &record);

// Asked by the running exchange.

// The key serves nothing any more. False, and nothing changes, while a call waits on it.
bool clear_button(int console, int key);
void clear_all_att_buttons(int console);  // no entity has a key on the console any more

// The key gives up the miscellaneous calls; when it served nothing else it becomes an empty number key.
void remove_MISC(int console, int key);

// Whether a call waits on one of the keys (`last` 0: on the first alone), or on any key of the entity.
bool att_call_on_buttons(int console, int first, int last);
bool entity_call_on_button(int entity);

// The console has changed its group: its keys take the files of the new one.
void change_att_grp_files(int console, int old_group, int new_group);

// Makes a key anew from what it serves, without the entity `dropped` (-1 none).
bool rebuild_button(int console, int key, int dropped);
bool update_entity_button_files(int entity);  // its files have changed; false at the first failure
void delete_entity_button_files(int entity);  // no key serves it any more

// Follows a change of tb_prio_pcot for a type of call: of an entity, or (`entity` -1) of consoles and groups.
void update_all_att_files_prio(int entity, int type);

// Where the distribution files of each console, group and entity lie in tb_file_distri. Each has a block: 53
// files for a console, 34 for a group, 14 for an entity and for an overflow-on-routing block.
#pragma once

#include <cstdint>

#include "attendant/call_distribution.h"

int nb_distribution_files();  // for the configured number of entities

// The files of one type of call. Asking (re)initialises them from tb_prio_pcot. The owner must have its
// record; a console or group without block takes the lowest one that is free, or shares the last.
call_files get_att_files(int console, int type);
call_files get_att_grp_files(int group, int type);
call_files get_entity_files(int entity, int type, int overflow_block);  // 0: the entity's own block

// How many files the types in a mask have.
int get_att_nb_files(std::uint32_t mask);
int get_att_grp_nb_files(std::uint32_t mask);
int get_entity_nb_files(std::uint32_t mask);

// The row of tb_prio_pcot for a type of call of an entity.
constexpr int priority_row(int entity, int type) { return type + 4 * entity; }

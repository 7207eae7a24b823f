// Racks and boards, for the subjects that want more of them than a free terminal.
#pragma once

#include <functional>

#include "hardware/rack_types.h"
#include "schema/boards.h"
#include "support/exchange/site.h"

// Boards that have no name in the model.
constexpr int analog_board = 3, basic_board = 12, line_board = 19, data_board = 24, primary_board = 148,
              rack_ip_board = 163;

// The crystals that have a purpose of their own, beside the call server's and the voice mail's.
constexpr int atm_crystal = 16, crystal_of_ip_sets = 17, first_remote_atm_crystal = 20,
              remote_atm_crystals = 2;

// Sets what a board's row has beside its place and type.
using board_columns = std::function<void(hardconf_table &)>;

// The next crystal that has no purpose of its own.
int take_crystal(site &s);
void add_rack(site &s, int crystal, int type, const std::function<void(class_rack_table &)> &columns = {});
void add_board_at(site &s, const place &at, int type, const board_columns &columns = {});
place add_board(site &s, int type, const board_columns &columns);
board_columns associated_with(const place &other);
// Joins two racks by a pair of link boards. The remote one is of the type that follows.
void add_link_boards(site &s, const place &main, const place &remote, int main_type = 7);
// Lets take_terminal give out the terminals of a board as those of another type.
void offer_terminals(site &s, place at, int type, int as_type);
// Which identity of the radio system the DECT boards of a large rack have.
int pari_of(const site &s, int crystal);

// How many more digital accesses the exchange has records for.
int free_accesses(const site &s);

// Parts of add_hardware.
void add_older_racks(site &s);
void add_gateways(site &s);
void add_base_stations(site &s);
void add_audio(site &s);

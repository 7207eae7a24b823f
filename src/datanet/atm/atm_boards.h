// What boards know of the ATM network inside the exchange. The boards of a crystal form a tree: each reaches
// the others over the one above it, which is the crystal's switch where it has one.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// A port of a switch, and the board that it serves.
struct atm_switch_port {
    enum : std::uint8_t { none, down, up } direction = none;
    std::int8_t slot = -1;
    std::int32_t neqt = -1;
};

// Boards are named by their own equipment number, -1 for none.
struct atm_board {
    std::uint8_t level = 0;  // in the tree over all crystals, 0 not yet known
    std::int32_t above = -1;
    std::uint8_t asso_cryst = 255, asso_cpl = 255;  // the other end of a link between crystals
    std::int32_t partner = -1;                      // that board, or the other switch of the crystal
    bounded_array<atm_switch_port, 0, 7> switch_ports;
};

// Gives a board its place in the tree. False when it cannot have one: there is no memory or equipment number,
// its slot has no port on the switch, the other end of its link does not lead back, or it is no ATM board.
bool init_atm_board(int crystal, int coupler, int asso_cryst, int asso_cpl);

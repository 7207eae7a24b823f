// Racks of the older families. Each hangs on a board of a KRV3 rack, its container, and its boards have the
// terminals of the container's second range.
#pragma once

#include <array>
#include <cstdint>

#include "hardware/equipment.h"

// A board of an older rack. Its circuits are terminals of the container's second range.
struct carried_board {
    static constexpr std::uint8_t none = 21;
    std::uint8_t code = none;
    std::array<std::uint8_t, 4> daughters{none, none, none, none};
    std::int16_t first = -1, last = -1;
    std::int16_t circuits = 0;
    bool created = false;
};

// The rack of an older family that a container carries.
struct carried_rack {
    std::int16_t rack = -1;
    std::uint8_t us_type = 0;  // line configuration; 255: that of the rack's own row
    std::uint8_t country = 0, tones = 0;
    bounded_array<carried_board, 0, 51> boards{};
    // Auxiliary circuits in use, by the class of their terminal.
    std::uint8_t used_23 = 0, used_25 = 0, used_25_of_daughters = 0, used_61 = 0, used_62 = 0, used_91 = 0;
};

// The families of the boards of k651 and k7080 racks, by their code.
constexpr bool k651_k7080_aux_board(int code) { return code == 3 || code == 16 || code == 20; }
constexpr bool k651_k7080_term_board(int code) { return code == 6 || code == 7 || code == 9; }
constexpr bool k651_k7080_net_board(int code) {
    return code != carried_board::none && !k651_k7080_aux_board(code) && !k651_k7080_term_board(code);
}

// The board that carries a rack of an older family. False when there is none.
bool find_mig_board(int rack, int &crystal, int &coupler);

// A position as the management names it: boards of older racks by their rack, position and circuit.
struct mao_address {
    int crystal, coupler, position;
};
mao_address fill_mao_adrphy(const physical_address &address);

// The code of the board that has a terminal of a k651 container.
int find_us_board_type(int crystal, int coupler, int terminal);

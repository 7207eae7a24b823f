// Racks of the older families. Each hangs on a board of a KRV3 rack, its container, and its boards have the
// terminals of the container's second range.
#pragma once

#include <array>
#include <cstdint>

#include "base/is_one_of.h"
#include "hardware/auxiliary_table.h"
#include "hardware/equipment.h"
#include "hardware/rack_types.h"

// Entries of a container's second range.
constexpr int circuits_of_k651_rack = 128, circuits_of_older_rack = 256;

// Line configurations (`us_type`) of the racks of the families k651 and k7080.
constexpr int us_type_of_rack = 255;  // in a container's row: as the rack's own row says
constexpr bool is_k651_us_type(int us_type) { return is_one_of(us_type, {2, 6, 9}); }
constexpr bool is_short_k7080_us_type(int us_type) { return is_one_of(us_type, {19, 23, 26}); }
// Short racks too, that take boards for terminals and for the network in the same positions.
constexpr bool is_mixed_k7080_us_type(int us_type) { return is_one_of(us_type, {20, 24, 27}); }
constexpr bool is_long_k7080_us_type(int us_type) { return is_one_of(us_type, {21, 22, 25, 28}); }
constexpr int wide_k7080_us_type = 22;  // a long rack with two lines, and circuits for both
// The container needs three terminals for itself in place of one.
constexpr bool has_three_own_terminals(int us_type) { return is_one_of(us_type, {23, 24, 25}); }

// A channel of the lines between a container and its rack.
struct line_channel {
    enum : std::uint8_t { available = 0, withheld = 3 };  // from calls
    std::uint8_t state = available;
    std::int32_t neqt = -1;  // that uses it
};

// The voice guides of a k651 container, with the fields of the same names in hvk_vg.
struct k651_voice_guides {
    k651_voice_guides();

    std::array<std::uint8_t, 32> card_header;
    std::int16_t card_counter = 0;
    bounded_array<std::uint16_t, 0, 5999> msg_state{};
    std::uint8_t vg_flag = 21;
    bounded_array<std::uint8_t, first_guide_terminal, 117> vg_map;  // by terminal
};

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
    std::uint8_t us_type = 0;  // line configuration
    std::uint8_t country = 0, tones = 0;
    bounded_array<carried_board, 0, 51> boards{};

    std::uint8_t lines = 0;  // to the container
    bounded_array<line_channel, 0, 127> channels{};
    bounded_array<line_channel, 0, 40> further_channels{};  // of an R950 rack

    // What a k651 container has itself.
    std::array<auxiliary_table *, 2> aux_tab{};
    k651_voice_guides *vg_tab = nullptr;

    // Auxiliary circuits in use, by the class of their terminal.
    std::uint8_t used_23 = 0, used_25 = 0, used_25_of_daughters = 0, used_61 = 0, used_62 = 0, used_91 = 0;
};

// The lines that a container of this kind has to a rack of this line configuration; 0 where nobody counts
// them.
int lines_of_container(int kind, int us_type);
// Gives a container its lines, and withholds the channels that calls cannot use.
void ini_container_lines(carried_rack &rack, int kind, int us_type);

// The auxiliary circuits that all racks of the family Y390 share. Null until there is such a rack.
struct y390_slots {
    struct slot {
        std::int32_t neqt = -1;  // -1: free
        std::uint8_t state = 0;  // 1 once it has a circuit
    };
    bounded_array<slot, 0, 159> slots{};
    std::array<std::uint8_t, 2> flags{};
};
inline y390_slots *pt_Y390 = nullptr;
bool alloc_y390_table();  // unless it is there; false without memory

// The families of the boards of k651 and k7080 racks, by their code.
constexpr bool k651_k7080_aux_board(int code) { return code == 3 || code == 16 || code == 20; }
constexpr bool k651_k7080_term_board(int code) { return code == 6 || code == 7 || code == 9; }
constexpr bool k651_k7080_net_board(int code) {
    return code != carried_board::none && !k651_k7080_aux_board(code) && !k651_k7080_term_board(code);
}

// The line configuration that the row of each older rack gives, us_type_of_rack where there is no row. The
// racks are loaded before the boards that carry them, which take it from here.
inline bounded_array<std::uint8_t, first_older_rack, last_older_rack> us_type_of_racks;

// The board that carries a rack of an older family. False when there is none.
bool find_mig_board(int rack, int &crystal, int &coupler);

// A position as the management names it: boards of older racks by their rack, position and circuit.
struct mao_address {
    int crystal, coupler, position;
};
mao_address fill_mao_adrphy(const physical_address &address);

// Asked by the running exchange.

// The code of the board that has a terminal of a k651 container.
int find_us_board_type(int crystal, int coupler, int terminal);

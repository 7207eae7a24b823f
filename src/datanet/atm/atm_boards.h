// What boards know of the ATM network inside the exchange. The boards of a crystal form a tree: each reaches
// the others over the one above it, which is the crystal's switch where it has one. Links between ports join
// the trees of the crystals.
//
// Boards are named by their own equipment number, -1 for none. The one or two switches of a crystal have a
// further number in common, the switch entity. A question about a position that the exchange does not have is
// answered like one about an empty position.
#pragma once

#include <cstdint>

#include "base/is_one_of.h"
#include "base/remanent_table.h"

struct board_config;

// Kinds of couplers.
enum atm_coupler_kind {
    cpl_peww = 48,      // leads to the call server
    cpl_jkf8 = 49,      // the switch
    cpl_alt_down = 51,  // the two ends of a link between crystals
    cpl_alt_up = 52,
    cpl_dfn = 53,  // line boards
    cpl_zqv155 = 54,
    cpl_zqv155_b = 55,
};
constexpr bool is_zqv155_kind(int kind) { return is_one_of(kind, {cpl_zqv155, cpl_zqv155_b}); }

// Types of boards, beside E3_board and E1_board of hardware/board_types.h.
constexpr int jkf8_board = 91, zqv155_board = 111, zqv155_b_board = 112;

// Towards the leaves of the tree, or towards its top.
enum atm_direction : std::uint8_t { direction_unknown, direction_down, direction_up };

// A port of a switch, and the board that it serves.
struct atm_switch_port {
    atm_direction direction = direction_unknown;
    std::int8_t slot = -1;
    std::uint8_t kind = 0;  // of the coupler
    std::int32_t neqt = -1;
};

// A channel that a ZQV155 board carries for an access; the running exchange fills them.
struct zqv155_channel {
    std::uint8_t state = 0;
    std::int16_t uses = 0, lp = -1;
};

constexpr std::uint8_t no_nurb_board = 255;

struct atm_board {
    std::int16_t type = 0;
    std::int32_t neqt = -1;
    std::uint8_t ports = 0, E1_ports = 0;  // it has room for; the E1 ports are numbered behind the others
    std::uint8_t level = 0;                // in the tree over all crystals: the links between it and the top
    std::int32_t above = -1;
    std::uint32_t cell_rate = 0;                               // on its side of the switch
    bool marked_out = false;                                   // by the running exchange
    std::uint8_t rank = 0;                                     // of a switch: 0 the main one
    std::uint8_t nurb_board = no_nurb_board, sync_prio = 255;  // of a line board
    std::uint8_t asso_cryst = 255, asso_cpl = 255;             // the other end of a link between crystals
    std::int32_t partner = -1;  // that board, or the other switch of the crystal
    bounded_array<atm_switch_port, 0, 7> switch_ports;
    zqv155_channel *channels = nullptr;
};

// Null for what is no ATM board. The switch entity stands for the switch at its address.
atm_board *atm_board_at(int crystal, int coupler);
atm_board *atm_board_of(int neqt);

// Gives a board, whose coupler has just been entered, its place in the tree. False when it cannot have one:
// there is no memory or equipment number, its slot has no port on the switch, the other end of its link does
// not lead back, or it is no such board. A PEWW board gets its port, and reports when it cannot.
bool init_atm_board(const board_config &board, int appli);
bool init_zqv155(const board_config &board);

// Takes a board out of the tree. A line board that still has ports refuses, and so does what is no ATM board.
bool delete_atm_board(int crystal, int coupler);

// The port of the switch that is wired to a slot; -1 when there is none.
int convert_act_slot_to_jkf_port(int crystal, int slot);

// Turns the port of a crystal's switches that serves a slot. False when the slot has none.
bool set_switch_direction(int crystal, int slot, atm_direction direction);

bool atmDfn(int crystal, int coupler);
bool atmZqv155ByCrCpl(int crystal, int coupler);

// Asked by the running exchange.
// The ports that exist on a ZQV155 board, and the E1 ports that exist on a line board.
int get_atmport(int crystal, int coupler);
int get_atmportE1(int crystal, int coupler);

bool atmJkf8(int crystal, int coupler);
bool atmMainJkf8(int crystal, int coupler);
bool DFN2ByCrCpl(int crystal, int coupler);
int atmGetJkfNeqt(int crystal, int rank);
int atmTryWithJkf(int n);  // the switch in crystal 0 at coupler 4 for 3, at coupler 8 for 4
int atmGetPewwNeqt();      // the PEWW board at coupler 0 of crystal 0
int atmGetZqv155Neqt(int crystal, int coupler);

// These answer no_atm_answer for a number that is not that of a board.
constexpr int no_atm_answer = 255;
int atmCouplerType(int neqt);            // its kind
int atmCouplerMaoType(int neqt);         // its type
int AtmBoardGetJkfPortByNeqt(int neqt);  // the port of the switch that serves a line board
inline bool atmZqv155(int neqt) { return is_zqv155_kind(atmCouplerType(neqt)); }

// Lets the switch entity of a crystal stand for this switch.
void AtmBoardSetJkfMain(int neqt, int crystal, int coupler);

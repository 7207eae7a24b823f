// Couplers that stand for terminals which sit elsewhere.
//
// A ZVQ board of a media gateway carries BRA accesses, digital sets and analog lines together. The model
// gives each kind a virtual coupler of its own at another position of the rack. A terminal can be named by
// either: as one of the 96 of the board, or as one of its kind on the virtual coupler.
//
// The equipment of IP phones belongs to fictive boards, in hybrid crystals that have nothing else.
#pragma once

#include "hardware/board_types.h"
#include "hardware/rack.h"

struct zdmg_cpl;

// What a board has as a part of a media gateway; null for any other board, and for a position that is none.
zdmg_cpl *gateway_part(int rack, int coupler);

// Positions of a media-gateway rack from here on hold virtual couplers.
constexpr int first_virtual_position = 9;
constexpr bool is_virtual_position(int coupler) {
    return coupler >= first_virtual_position && coupler <= last_board_position;
}

// Notes on the ZVQ boards where their virtual couplers are.
void ini_zvq_fictive();

// From the terminal of a virtual coupler to that of its ZVQ board. False, and nothing changes, when there is
// no other name for the terminal. The board counts its terminals by kind: BRA accesses, digital sets, analog
// lines.
bool remplace_numero_de_coupleur_si_cpl_fictif(int rack, int &coupler, int &terminal);
constexpr int ZVQ_terminals_of_kind = 32;

// Hybrid crystals. The first crystal and those with a fixed purpose are no candidates.
constexpr bool rackReserved(int crystal) {
    return is_one_of(crystal, {0, voice_mail_crystal, hybrid_crystal});
}
bool existeCrystalHybridIPPhone(int crystal);
bool presenceCrystalHybridIPPhone();
int getCrystalFree();  // a crystal that could become hybrid, -1 when there is none

// Fictive boards: one with a free terminal, or a position where one could be made.
bool existeCouplerJQfictive(int crystal, int coupler);  // a fictive board that is not full
bool freeCouplerJQfictive(int crystal, int coupler);
int getCouplerJQfictive(int crystal);  // -1 when there is none
// Finds a position for an IP phone in any hybrid crystal, as getCouplerJQfictive does in one. Answers the
// crystal, or one of these.
constexpr int no_hybrid_crystal = -1, hybrid_crystals_full = -2;
int getCrystalCouplerIPPhone(int &coupler);

// Asked by the running exchange.

int first_ZVQ_terminal(int coupler_kind);  // 0 also for a kind that a ZVQ board does not carry
// The kind of coupler that a virtual board of a ZVQ board makes, CPL_LIBRE for a type that is none.
int ZVQ_kind_of_virtual(t_cmip_board virtual_board);
// The virtual board that a ZVQ board has for one kind of coupler, no_board when it has none.
t_cmip_board ZVQ_board_fictive_type(t_cmip_board board, int coupler_kind);

bool is_ZVQ_Virtual(int rack, int coupler, t_cmip_board board);
bool term_sur_carte_ZVQ(int rack, int coupler);  // the position has a ZVQ board
void ZVQ_set_varcpl_mg(int rack, int coupler);   // only traces why a position is no part of a gateway

// Does for one ZVQ board what ini_zvq_fictive does for all. False when there is no such board in a media
// gateway.
bool ZVQ_set_virtuals_positions(int rack, int zvq_coupler);
// Notes on a ZVQ board the position of its virtual board of one type.
void ZVQ_set_virtual_position(int rack, int zvq_coupler, int position, t_cmip_board virtual_board);
// The position of a ZVQ board's virtual board of one type, `nowhere` when there is none.
int ZVQ_get_virtual_position(int rack, int zvq_coupler, t_cmip_board virtual_board);

// From a ZVQ board to its virtual coupler of one kind. False, and nothing changes, when it has none.
bool change_board_ZVQ_par_cpl_BRA_fictif(int rack, int &coupler);
bool change_board_ZVQ_par_cpl_JQ_fictif(int rack, int &coupler);
bool change_board_ZVQ_par_cpl_Z_fictif(int rack, int &coupler);
// The way back from remplace_numero_de_coupleur_si_cpl_fictif.
bool change_position_term_ZVQ_sur_cpl_fictif(int rack, int &coupler, int &terminal);

void releaseEqtCouplerJQfictive(int crystal, int coupler);  // a fictive board is not full any more

// The first rack for IP phones from `crystal` on. False, and `crystal` is no_crystal, when there is none.
bool findJqFictifCrystal(int &crystal);
// The first free position, and the first with a fictive board, in these racks; -1 when there is none. Neither
// tells in which rack.
int findLastJqFictifCpl();
int findJqFictifCpl();

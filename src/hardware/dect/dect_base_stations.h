// The base stations of the cordless radio system. Those on digital lines (OKW) are terminals of their own, on
// one or two links of a JQ coupler. Those of a DECT coupler (RFP) are described with it.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "base/text.h"
#include "hardware/equipment.h"

constexpr std::uint8_t okw_terminal = 126;  // its typterm

struct okw_base_station : terminaison {
    base_string<8> name;
    std::uint8_t jq_links, rpn;  // radio part number
    bool antenna_diversity, odd_slots, noisy_environment;
    std::uint8_t line_delay, generation;
};
inline remanent_table<okw_base_station *> ptdonokw;  // by OKW number; null: free
inline bounded_array<bool, 0, 255> tabrpnfree;

// Where a base station would hang: the equipment number of its first port, -1 when it cannot stand there.
int OkOKWAdr(int crystal, int coupler, int term, int links);
// Like OkOKWAdr, but -1 also when anything other than `own` uses one of the ports.
int Check_FreeOKWAdr(int crystal, int coupler, int term, int links, const terminaison *own = nullptr);
int find_OKW_nulog_free();  // -1 when there is none
void fill_eqt_okw(int neqt, int links, okw_base_station *station);

constexpr int rfps_per_coupler = 8;
struct rfp {
    string8 location;
    std::uint8_t adm_state = 0;
    bool available = true, noisy_env = false;
};
struct rfp_block {
    bounded_array<rfp, 0, rfps_per_coupler - 1> rfps;
};

int compute_rfp_number(int crystal, int coupler);  // base stations that the board has room for
// Gives a DECT coupler its base stations. False when it is none, has them already, or memory is exhausted.
bool create_all_rfp(int crystal, int coupler);

// Step: reads OKW, fills ptdonokw and tabrpnfree, and puts each base station on its ports. Needs the boards.
void ini_okw();
// Step: reads RFP and fills the rfp_block of each DECT coupler. Needs the boards.
void ini_rfp();

// Asked by the running exchange.

// The equipment number of a port that a base station hangs on, be it its first or not. -1 for any other port,
// and when the coupler has fewer than `links` ports from there on.
int OKW_find_tab_jq_typ_ind(int crystal, int coupler, int term, int links);
void raz_eqt_okw(int neqt, int links, const okw_base_station *station);
bool OKW_declared(int crystal);  // the rack has such a base station
bool free_all_rfp(int crystal, int coupler);

// True when a rack uses the identity of this number: base stations of a DECT coupler for one below 8, of
// digital lines from 8 on. `code` receives the reason that the management gives.
bool IsThisPariUsedByARack(int pari_number, int &code);

/*
 * Wires the channels of mute PRA2 boards and of PRA7 boards, and keeps the record of which board
 * uses which time slot of a mute board. The wiring finds its equipment numbers through tabeqt and
 * tab_it_spyd, so both must be filled first. The record is a pair of tables with a shared index:
 * tab_idx_pra_mute names the mute board at a place, and map_pra_mute its users by time slot.
 */
#include "hardware/boards/pra_channels.h"

#include <algorithm>

#include "base/byte.h"
#include "base/trace.h"
#include "hardware/board_types.h"
#include "hardware/coupler.h"

namespace {

// Gives the channels first..last of an access time slots in steps of four.
void wire_channels(int crystal, int coupler, int terminal, int first, int last, int first_time_slot,
                   bool traced) {
    // The time slot is four times the channel plus first_time_slot: with 1, channel 1 gets 5 and
    // channel 63 gets 253, which still fits a byte. The address entered for a channel is that of
    // the access's terminal. An access without an equipment number is skipped.
    constexpr int signalling = 16, step = 4;
    const int access = tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal];
    if (access == -1) return;
    tab_it_spyd[access].itspyd_signalling = 0;
    for (int channel = first; channel <= last; ++channel) {
        if (channel == signalling) continue;
        const int neqt = tabeqt[tab_it_spyd[access].itspyd_block + channel];
        it1_local[neqt] = byte(channel * step + first_time_slot);
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
        TabChannelIndex[neqt] = -1;
        if (traced) Trace(">>>> neqt=%d TS(%d)=%d", neqt, channel, it1_local[neqt]);
    }
}

void wire_speech_channels(int crystal, int coupler, bool traced) {
    wire_channels(crystal, coupler, 0, 1, 63, 1, traced);
}

constexpr int no_idx = 6;  // one more than the last place of tab_idx_pra_mute

int idx_of(board_place board) {
    // A board that is not found gives the end of the table, 6, which equals no_idx.
    return static_cast<int>(std::ranges::find(tab_idx_pra_mute, board) - tab_idx_pra_mute.begin());
}

int verif_idx_pra_mute(board_place mute) {
    const int idx = idx_of(mute);
    if (idx != no_idx) Trace("PRA2/NPRAE ds table <tab_idx_pra_mute> i = %d \n", idx);
    return idx;
}

// The first free place.
int find_idx() {
    // A free place holds the default board_place, nowhere in both fields.
    const int idx = idx_of({});
    if (idx != no_idx) Trace("find_idx : index libre i= %d \n", idx);
    return idx;
}

// Whether a board has a time slot of the mute board already.
bool verif_map_pra_mute(board_place user, int idx) {
    for (int time_slot = 1; map_pra_mute[idx].contains(time_slot); ++time_slot) {
        if (map_pra_mute[idx][time_slot] != user) continue;
        Trace("PRA7 ds table <map_par_mute>: idx= %d ,j= %d\n", idx, time_slot);
        return true;
    }
    return false;
}

}  // namespace

bool is_pra2_muette(int crystal, int coupler) {
    const acces_part *part = varcpl[crystal][coupler].pt_acces;
    return may_be_mute(varcpl_rout[crystal][coupler].cpl_type) && part != nullptr && part->tbl_pramute;
}

bool coupleur_pra7(int crystal, int coupler) {
    const acces_part *part = varcpl[crystal][coupler].pt_acces;
    return varcpl_rout[crystal][coupler].cpl_type == pra7_board && part != nullptr && !part->tbl_sigT2onPRA7;
}

bool PRAss7(int crystal, int coupler) {
    const acces_part *part = varcpl[crystal][coupler].pt_acces;
    return part != nullptr && part->tbl_sigSS7;
}

void neqt_pra2_mute_affectation(int crystal, int coupler) {
    if (is_pra2_muette(crystal, coupler)) wire_speech_channels(crystal, coupler, true);
}

void neqt_pra7_affectation(int crystal, int coupler) {
    constexpr int signalling_access = 3;
    if (!coupleur_pra7(crystal, coupler)) return;
    // Channels 1 and 2 of terminal 3 get slots 6 and 10, which lie between the speech slots 5, 9,
    // 13 and so on.
    wire_channels(crystal, coupler, signalling_access, 1, 2, 2, true);
    wire_speech_channels(crystal, coupler, false);
}

bool affecte_tab_ss7(int pra_crystal, int pra_coupler, int time_slot, int crystal, int coupler) {
    const board_place mute{byte(pra_crystal), byte(pra_coupler)};
    const board_place user{byte(crystal), byte(coupler)};
    // A mute board already in the table keeps its place. A new one takes the first free place,
    // which is written only after the tests have passed, so a refusal changes nothing.
    int idx = verif_idx_pra_mute(mute);
    if (idx == no_idx) idx = find_idx();
    if (idx == no_idx) return false;
    if (PRAss7(pra_crystal, pra_coupler) && !PRAss7(crystal, coupler)) return false;
    if (verif_map_pra_mute(user, idx)) return false;
    map_pra_mute[idx][time_slot] = user;  // first: there may be no such time slot
    tab_idx_pra_mute[idx] = mute;
    return true;
}

bool clear_idx(int board) {
    if (!tab_idx_pra_mute.contains(board)) return false;
    tab_idx_pra_mute[board] = {};
    return true;
}

bool clear_it(int board, int time_slot) {
    // The board must be tested first, since the second test indexes map_pra_mute with it.
    if (!map_pra_mute.contains(board) || !map_pra_mute[board].contains(time_slot)) return false;
    map_pra_mute[board][time_slot] = {};
    return true;
}

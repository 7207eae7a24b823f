#include "hardware/boards/pra_channels.h"

#include <algorithm>

#include "base/trace.h"
#include "hardware/board_types.h"
#include "hardware/coupler.h"

namespace {

// Gives the channels first..last of an access time slots in steps of four.
void wire_channels(int crystal, int coupler, int terminal, int first, int last, int first_time_slot,
                   bool traced) {
    constexpr int signalling = 16, step = 4;
    const int access = tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal];
    if (access == -1) return;
    tab_it_spyd[access].itspyd_signalling = 0;
    for (int channel = first; channel <= last; ++channel) {
        if (channel == signalling) continue;
        const int neqt = tabeqt[tab_it_spyd[access].itspyd_block + channel];
        it1_local[neqt] = static_cast<std::uint8_t>(channel * step + first_time_slot);
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
        TabChannelIndex[neqt] = -1;
        if (traced) Trace(">>>> neqt=%d TS(%d)=%d", neqt, channel, it1_local[neqt]);
    }
}

void wire_speech_channels(int crystal, int coupler, bool traced) {
    wire_channels(crystal, coupler, 0, 1, 63, 1, traced);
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
    wire_channels(crystal, coupler, signalling_access, 1, 2, 2, true);
    wire_speech_channels(crystal, coupler, false);
}

bool affecte_tab_ss7(int pra_crystal, int pra_coupler, int time_slot, int crystal, int coupler) {
    const board_place mute{static_cast<std::uint8_t>(pra_crystal), static_cast<std::uint8_t>(pra_coupler)};
    const board_place user{static_cast<std::uint8_t>(crystal), static_cast<std::uint8_t>(coupler)};
    auto place = std::ranges::find(tab_idx_pra_mute, mute);
    if (place == tab_idx_pra_mute.end()) place = std::ranges::find(tab_idx_pra_mute, board_place());
    if (place == tab_idx_pra_mute.end()) return false;
    auto &map = map_pra_mute[static_cast<int>(place - tab_idx_pra_mute.begin())];
    if (PRAss7(pra_crystal, pra_coupler) && !PRAss7(crystal, coupler)) return false;
    if (std::ranges::find(map, user) != map.end()) return false;
    *place = mute;
    map[time_slot] = user;
    return true;
}

bool clear_idx(int board) {
    if (!tab_idx_pra_mute.contains(board)) return false;
    tab_idx_pra_mute[board] = {};
    return true;
}

bool clear_it(int board, int time_slot) {
    if (!map_pra_mute.contains(board) || !map_pra_mute[board].contains(time_slot)) return false;
    map_pra_mute[board][time_slot] = {};
    return true;
}

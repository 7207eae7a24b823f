/*
 * Sets up the fixed terminals and the free lists of the equipment model, and translates between
 * physical addresses and equipment numbers. A lookup starts at the position in varcpl_rout, goes
 * on to the board's entries in tabeqt and, for digital sets and accesses, takes one more table to
 * reach the number. A result of -1 means that there is none.
 */
#include "hardware/equipment.h"

#include <algorithm>

#include "base/byte.h"
#include "base/is_one_of.h"
#include "hardware/coupler.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment_ranges.h"

void ini_term() {
    constexpr std::uint8_t fixed = 29, waiting = 88;
    constexpr std::uint16_t has_mark = 1 << 10;
    constexpr std::uint8_t reserved_state = 255, reserved_substate = 0x1B;
    const auto fixed_zone = [](std::uint8_t typterm) {
        fixed_terminal terminal{};
        terminal.typterm = typterm;
        terminal.parts = has_mark;
        terminal.mark = 32014;
        return terminal;
    };
    term_cbwf = fixed_zone(waiting);
    term_resu = term_substi = fixed_zone(fixed);
    // Only term_resu gets the reserved state; term_substi, copied before, keeps state 0.
    term_resu.etat = reserved_state;
    term_resu.sous_etat = reserved_substate;
}

// Everything is free. The tables have just been allocated, so that what is free at zero is so already.
void ini_div_tab() {
    free_all_ranges();
    // These need -1 written out, because 0 is a usable index or equipment number.
    for (auto &link : tab_jq) std::fill(link.begin(), link.end(), -1);
    for (jq_device &device : tab_jq_typ) device.neqt = -1;
    std::fill(tab_jq_libre.begin(), tab_jq_libre.end(), true);
}

bool OK_index_varcpl(int crystal, int coupler) {
    return varcpl_rout.contains(crystal) && coupler >= 0 && coupler <= last_coupler;
}

void fill_adrphy(int neqt, int crystal, int coupler, int sub_address, int terminal) {
    tabadrphy[neqt] = {byte(crystal), byte(coupler), byte(sub_address), byte(terminal)};
}

namespace {

bool is_access(int kind, const cpl_param *board, int terminal) {
    // On these kinds only terminals 0 and 1 can be accesses, and not with acces_cas; otherwise the
    // entry in tabeqt is used as it stands.
    if (is_dpt1_kind(kind))
        return terminal < 2 && board != nullptr && board->acces_type[terminal] != acces_cas;
    return has_digital_accesses(kind);
}

int set_on_link(int link) { return link < 0 ? -1 : tab_jq_typ[tab_jq[link][0]].neqt; }
int access_itself(int access) { return access < 0 ? -1 : tabeqt[tab_it_spyd[access].itspyd_block]; }

}  // namespace

// The indexes are not checked here, so crystal and coupler must already satisfy OK_index_varcpl.
int TradAdrPhysNeqt(int crystal, int coupler, int sub_address, int terminal) {
    const coupleur_rout &at = varcpl_rout[crystal][coupler];
    if (terminal == coupler_terminal) return sub_address != 0 ? at.neqt_fantome_sub : at.neqt_fantome;

    const int kind = at.type_cpl;
    // Comes before the test of the main range, so a second range is found even where the main one
    // is missing or hidden.
    if (has_second_range(kind) && sub_address != 0)
        return at.ind_eqt_sub < 0 ? -1 : tabeqt[at.ind_eqt_sub + terminal];
    if (at.ind_eqt_cpl < 0 || hides_main_range(kind)) return -1;

    // Read only on demand, since for cpl_atm_with_terminal ind_eqt_cpl is no index into tabeqt.
    const auto entry = [&] { return tabeqt[at.ind_eqt_cpl + terminal]; };
    const cpl_param *board = varcpl[crystal][coupler].pt_param;
    if (is_access(kind, board, terminal)) {
        const bool equipped = (board != nullptr && terminal <= board->last_term) ||
                              ispra7board(crystal, coupler) || ispra2muteboard(crystal, coupler);
        return equipped ? access_itself(entry()) : -1;
    }
    switch (kind) {
        case CPL_JQ:
            return terminal <= getIND_END_TERM_JQ(at.cpl_type) ? set_on_link(entry()) : -1;
        case cpl_cpu: {
            // Terminals 1 to 63 do not exist on a CPU board and give -1.
            const bool exists =
                terminal == 0 || (terminal >= first_auxiliary_terminal && terminal <= last_cpu_guide);
            return exists ? entry() : -1;
        }
        case cpl_atm_with_terminal:
            // Here ind_eqt_cpl holds the equipment number of terminal 0 itself; other terminals
            // lead to the coupler's own number.
            return terminal != 0 ? at.neqt_fantome : at.ind_eqt_cpl;
        case cpl_atm_without_terminal:
            return at.neqt_fantome;
        default:
            return entry();
    }
}

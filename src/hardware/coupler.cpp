/*
 * Enters boards into the equipment model and answers questions about them. ini_varcpl_rout gives a
 * position its kind, its type and a phantom terminal, and a container also gets a range for the
 * circuits of its rack. ini_neqt_aux and ini_k651_channels put terminals into those ranges, so
 * ind_eqt_cpl or ind_eqt_sub must be set before they run. Terminals follow one path: new_terminal
 * makes them, enter_terminal takes them with their number, and fill_adrphy gets the number with
 * its place. A failure is reported through creation_error and ends the step.
 */
#include "hardware/coupler.h"

#include <algorithm>

#include "base/byte.h"
#include "check/maxima.h"
#include "hardware/board_types.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "hardware/rack.h"
#include "terminals/service_state.h"
#include "trunks/physical_gunners.h"

void ini_state_fant_hs(terminaison *terminal) {
    if (terminal == nullptr) return;
    terminal->etat = out_of_service;
    // Clears the bits of state_details and keeps the others.
    terminal->sous_etat &= byte(~state_details);
}

void ini_state_cpl_es(terminaison *terminal) {
    if (terminal == nullptr) return;
    terminal->etat = 0;
    terminal->sous_etat &= byte(~state_details);
}

void ini_term_fant_horserv(int neqt) {
    if (neqt != -1) ini_state_fant_hs(tabneph[neqt]);
}

terminaison *new_terminal(std::uint8_t typterm) {
    terminaison *terminal = newtel<terminaison>();
    if (terminal == nullptr) return nullptr;
    *terminal = term_resu;
    // The terminal is a copy because term_resu is one shared object; its class and state can now
    // change alone.
    terminal->typterm = typterm;
    terminal->parts = 0;
    return terminal;
}

void fill_empty_krv3_board(int crystal, int coupler) {
    // Runs while varcpl_rout and varcpl still describe the board.
    if (Presence_X25) free_physical_gunner_board(crystal, coupler);
    varcpl_rout[crystal][coupler] = {CPL_LIBRE, -1, -1, -1, -1, no_board, 0};
    varcpl[crystal][coupler] = {};
}

acces_types create_cpl_acces(int cpl_type, t_acces_type type) {
    acces_types types{};
    // At most the first two entries get the type, even where compute_nb_acces gives more; the rest
    // stay 0.
    if (has_chosen_access_types(cpl_type))
        std::fill_n(types.begin(), std::min(compute_nb_acces(static_cast<t_cmip_board>(cpl_type), 0), 2),
                    type);
    return types;
}

int search_associated_hvk(int crystal, int coupler) {
    if (!OK_index_varcpl(crystal, coupler)) return nowhere;
    // The link is followed backwards: the HVK board names its partner, so the couplers are tried
    // in turn and the first match wins.
    for (int hvk = 0; hvk <= last_coupler; ++hvk) {
        const zdmg_cpl *part = varcpl[crystal][hvk].pt_assoc;
        if (is_VIRTUAL_HVK_board(varcpl_rout[crystal][hvk].cpl_type) && part != nullptr &&
            part->associated_coupler == coupler)
            return hvk;
    }
    return nowhere;
}

int getIND_END_TERM_BRA(int crystal, t_cmip_board type) {
    if (!rack_in_memory(crystal)) return -1;
    // The rack decides before the board type: here the answer is 1 even if the type has a higher
    // last_term.
    if (rack_table[crystal].rack_type == two_bus_rack) return 1;
    const board_type &board = type_of_board(type);
    return board.kind == cpl_bra ? board.last_term : 7;
}

int getIND_END_TERM_JQ(t_cmip_board type) {
    const board_type &board = type_of_board(type);
    // Terminals count from 0, so 16 equipments give 15. A type of another kind gets 31.
    return board.kind == CPL_JQ ? board.equipments - 1 : 31;
}

int getIND_END_TERM_Z(t_cmip_board type) {
    const board_type &board = type_of_board(type);
    return board.kind == cpl_z ? board.equipments - 1 : 23;
}

bool ini_neqt_aux(int crystal, int coupler, int first, int last, std::uint8_t typterm,
                  creation_error &error) {
    // A failure leaves the circuits of earlier terminals entered. An empty range, with last below
    // first, succeeds and changes nothing.
    for (int terminal = first; terminal <= last; ++terminal) {
        const int neqt = find_terminal_neqt();
        if (neqt < 0) return error.no_neqt();
        terminaison *circuit = new_terminal(typterm);
        if (circuit == nullptr) return error.no_memory();
        enter_terminal(neqt, *circuit);
        // With ind_eqt_cpl 200, terminal 5 has its number in entry 205.
        tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal] = neqt;
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
    }
    return true;
}

namespace {

bool enter_phantom(int crystal, int coupler, int sub_address, int neqt, std::int32_t &place,
                   creation_error &error) {
    if (neqt < 0) return error.no_neqt();
    terminaison *phantom = new_terminal(phantom_terminal);
    if (phantom == nullptr) return error.no_memory();
    enter_terminal(neqt, *phantom);
    // Only the phantom of the board itself starts in service on such a rack; that of the second
    // range starts out of service everywhere.
    if (sub_address == 0 && rack_table[crystal].rack_type == ip_phone_rack)
        ini_state_cpl_es(phantom);
    else
        ini_state_fant_hs(phantom);
    // Written after the last check, so a failure leaves the caller's field as it was.
    place = neqt;
    fill_adrphy(neqt, crystal, coupler, sub_address, coupler_terminal);
    return true;
}

bool enter_place(int crystal, int coupler, int kind, creation_error &error) {
    coupleur_rout &place = varcpl_rout[crystal][coupler];
    if (!enter_phantom(crystal, coupler, 0, cpu_phantom_neqt(kind, coupler), place.neqt_fantome, error))
        return false;
    if (!is_container_kind(kind)) return true;
    place.ind_eqt_sub = find_tabeqt_nb(kind == cpl_k651 ? circuits_of_k651_rack : circuits_of_older_rack);
    if (place.ind_eqt_sub < 0) return error.no_range();
    // An R950 container has the range but no second phantom, so neqt_fantome_sub is not set for
    // it.
    return kind == cpl_r950 || enter_phantom(crystal, coupler, second_range, cpu_phantom_neqt(kind, coupler),
                                             place.neqt_fantome_sub, error);
}

}  // namespace

bool ini_varcpl_rout(int crystal, int coupler, int cpl_type, int kind, creation_error &error) {
    varcpl_rout[crystal][coupler].type_cpl = kind;
    varcpl_rout[crystal][coupler].cpl_type = static_cast<std::int16_t>(cpl_type);
    if (enter_place(crystal, coupler, kind, error)) return true;
    // Otherwise a container could remain with its phantom but without a range for its rack.
    fill_empty_krv3_board(crystal, coupler);
    return false;
}

bool ini_k651_channels(int crystal, int coupler, int us_type, creation_error &error) {
    constexpr std::uint8_t typterm = 101;
    const struct {
        int terminal;
        bool wanted;
    } own_terminals[] = {{127, true},
                         {145, us_type == wide_k7080_us_type},
                         {125, has_three_own_terminals(us_type)},
                         {126, has_three_own_terminals(us_type)}};
    // Each container gets terminal 127. us_type 22 adds 145, and us_type 23 adds 125 and 126.
    for (const auto &[terminal, wanted] : own_terminals) {
        if (!wanted) continue;
        terminaison *zone = new_terminal(typterm);
        if (zone == nullptr) return error.no_memory();
        const int neqt = find_terminal_neqt();
        if (neqt < 0) return error.no_neqt();
        enter_terminal(neqt, *zone);
        // These terminals lie in the second range, unlike those of ini_neqt_aux.
        tabeqt[varcpl_rout[crystal][coupler].ind_eqt_sub + terminal] = neqt;
        fill_adrphy(neqt, crystal, coupler, second_range, terminal);
        it1_local[neqt] = no_time_slot;
    }
    // Needs pt_rack to be set already. After a failure above, the lines are not touched.
    ini_container_lines(*varcpl[crystal][coupler].pt_rack, cpl_k7080, us_type);
    return true;
}

bool ispra7board(int crystal, int coupler) {
    // `nowhere` in either half ends the test before the tables are indexed.
    if (crystal == nowhere || coupler == nowhere || varcpl_rout[crystal][coupler].cpl_type != pra7_board)
        return false;
    const acces_part *part = varcpl[crystal][coupler].pt_acces;
    // The flag works in reverse here: a board with tbl_sigT2onPRA7 set is not in the special mode,
    // nor is one without access parameters.
    return part != nullptr && !part->tbl_sigT2onPRA7;
}

bool ispra2muteboard(int crystal, int coupler) {
    if (crystal == nowhere || coupler == nowhere || varcpl_rout[crystal][coupler].cpl_type != pra2_board)
        return false;
    const acces_part *part = varcpl[crystal][coupler].pt_acces;
    return part != nullptr && part->tbl_pramute;
}

/*
 * Puts OKW base stations on the ports of JQ couplers and describes the RFP base stations of DECT
 * couplers. ini_okw checks a row, finds its ports and a free number, then enters one record in
 * ptdonokw and in tabneph for each of its ports. Later questions are answered from tabneph, by the
 * type of the record found there. RFP rows are written into a block that create_all_rfp must have
 * allocated before ini_rfp runs.
 */
#include "hardware/dect/dect_base_stations.h"

#include <algorithm>
#include <optional>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "hardware/coupler.h"
#include "hardware/dect/dect_system.h"
#include "hardware/rack.h"
#include "schema/dect.h"

namespace {

// Numbers run from 0 to 256 inclusive, so ptdonokw has to be allocated up to 256 before a free
// number is looked for.
constexpr int last_okw_number = 256, most_links = 2;

// PARI numbers below this one are those of DECT couplers.
constexpr int first_okw_pari = 8;

// A free port holds the shared record term_resu. A null entry is no free port. Passing `own` lets
// a station be placed on ports that it partly holds already.
bool is_free_for(int neqt, const terminaison *own) {
    const terminaison *terminal = record_at(tabneph, neqt);
    return terminal == &term_resu || (own != nullptr && terminal == own);
}

// Callers hand over -1 unchecked when there is no such port, so the record is fetched through
// record_at and not by indexing tabneph.
bool is_base_station(int neqt) {
    const terminaison *terminal = record_at(tabneph, neqt);
    return terminal != nullptr && terminal->typterm == okw_terminal;
}

// The equipment number of the first of some ports of a JQ coupler, -1 unless it has them all.
int first_port(int crystal, int coupler, int term, int links) {
    // The index is checked first, since varcpl_rout is read with it in the same condition.
    if (!OK_index_varcpl(crystal, coupler) || varcpl_rout[crystal][coupler].type_cpl != CPL_JQ) return -1;
    const cpl_param *parameters = varcpl[crystal][coupler].pt_param;
    // Zero links still need the one port asked for. With last_term 31, two links fit at terminal
    // 30 but not at 31, where the second would be terminal 32.
    if (parameters == nullptr || term < 0 || term + std::max(links, 1) - 1 > parameters->last_term) return -1;
    return TradAdrPhysNeqt(crystal, coupler, 0, term);
}

// Null for a position outside dect_cpl_param, and also for one that holds another kind of board,
// as the table has a place for these too.
dect_coupler *dect_coupler_at(int crystal, int coupler) {
    if (!dect_cpl_param.contains(crystal) || !dect_cpl_param[crystal].contains(coupler)) return nullptr;
    if (varcpl_rout[crystal][coupler].type_cpl != cpl_dect) return nullptr;
    return &dect_cpl_param[crystal][coupler];
}

}  // namespace

int OkOKWAdr(int crystal, int coupler, int term, int links) {
    // Two links must begin on an even terminal: 2 is taken, 3 is not. The test of `links` has to
    // stay in front, or zero links would divide by zero.
    if (links < 1 || links > most_links || term % links != 0) return -1;
    return first_port(crystal, coupler, term, links);
}

int Check_FreeOKWAdr(int crystal, int coupler, int term, int links, const terminaison *own) {
    const int neqt = OkOKWAdr(crystal, coupler, term, links);
    // Relies on neighbouring terminals having consecutive equipment numbers. With -1 the loop does
    // not run and -1 is returned.
    for (int link = 0; neqt >= 0 && link < links; ++link)
        if (!is_free_for(neqt + link, own)) return -1;
    return neqt;
}

int OKW_find_tab_jq_typ_ind(int crystal, int coupler, int term, int links) {
    // Uses first_port and not OkOKWAdr, so that the second, odd port of a station is found as
    // well.
    const int neqt = first_port(crystal, coupler, term, links);
    return is_base_station(neqt) ? neqt : -1;
}

int find_OKW_nulog_free() {
    for (int number = 0; number <= last_okw_number; ++number)
        if (ptdonokw[number] == nullptr) return number;
    return -1;
}

void fill_eqt_okw(int neqt, int links, okw_base_station *station) {
    // All ports share one pointer to the record, which is how raz_eqt_okw recognises them later.
    for (int link = 0; neqt >= 0 && link < links; ++link) tabneph[neqt + link] = station;
}

void raz_eqt_okw(int neqt, int links, const okw_base_station *station) {
    // The first port is freed whatever it holds, the next ones only as long as they hold this
    // station. The record and its entry in ptdonokw are left alone.
    for (int link = 0; link < links && (link == 0 || tabneph[neqt + link] == station); ++link)
        tabneph[neqt + link] = &term_resu;
}

bool OKW_declared(int crystal) {
    for (int coupler = 0; coupler <= last_board_position; ++coupler) {
        const cpl_param *parameters = varcpl[crystal][coupler].pt_param;
        if (varcpl_rout[crystal][coupler].type_cpl != CPL_JQ || parameters == nullptr) continue;
        for (int term = 0; term <= parameters->last_term; ++term)
            if (is_base_station(TradAdrPhysNeqt(crystal, coupler, 0, term))) return true;
    }
    return false;
}

void ini_okw() {
    constexpr int highest_rpn = 255, highest_line_delay = 2;
    constexpr std::uint16_t okw_part = 1 << 14;
    std::fill(tabrpnfree.begin(), tabrpnfree.end(), true);
    OKW_table row;
    const auto refuse = [&row](const char *text, int value) {
        sgnalinc_data_inconsistent("OKW", "rack", row.rack,
                                   {{"coupler", row.board}, {"position", row.term}, {text, value}});
    };
    load_rows(
        row, {"OKW", at_most, highest_rpn + 1},
        [&] {
            // Each test that returns leaves the row out, and the loader goes on with the next one.
            if (dect_gen_param.radio_base == 0) return refuse("invalid radio_base", 0);
            if (!tabrpnfree.contains(row.rpn)) return refuse("invalid r_rpn", row.rpn);
            if (!tabrpnfree[row.rpn]) return refuse("invalid tabrpnfree.P_getbits()", row.rpn);
            // The number counts as used from here on, even if the row is refused further down.
            tabrpnfree[row.rpn] = false;
            const int pari = rack_table[row.rack].pari_number;
            // Only reported: the station is still set up.
            if (pari < first_okw_pari) refuse("invalid pari_number", pari);
            if (row.line_delay < 0 || row.line_delay > highest_line_delay)
                return refuse("invalid r_line_delay", row.line_delay);
            const int links = row.nb_jq_link;
            // Zero links pass here and are turned down by Check_FreeOKWAdr below.
            if (links < 0 || links > most_links) return refuse("invalid r_nb_jq_link", links);

            const incident_details place = {
                {"r_rack", row.rack}, {"r_board", row.board}, {"r_term", row.term}};
            const int neqt = Check_FreeOKWAdr(row.rack, row.board, row.term, links);
            if (neqt < 0) return sgnalinc_data_inconsistent("OKW", "function", "Check_FreeOKWAdr", place);
            const int number = find_OKW_nulog_free();
            if (number < 0) return sgnalinc(2, incident_no_resource, 0, table_number("OKW"), 4);
            okw_base_station *station = newtel<okw_base_station>();
            if (station == nullptr) return sgnalinc_newtel("OKW", "function", "Alloc_Tm_OKW", place);

            station->typterm = okw_terminal;
            station->parts = okw_part;
            station->neqt = neqt;
            station->nulog = number;
            station->name = row.name;
            station->jq_links = byte(row.nb_jq_link);
            station->rpn = byte(row.rpn);
            station->antenna_diversity = low_bit(row.ant_divers);
            station->odd_slots = low_bit(row.odd_slots);
            station->noisy_environment = low_bit(row.noisy_env);
            station->line_delay = byte(row.line_delay);
            station->generation = byte(row.okw_gener);
            // Ports and number are taken only once the record is complete. Until ptdonokw is set,
            // find_OKW_nulog_free would give the same number again.
            fill_eqt_okw(neqt, links, station);
            ptdonokw[number] = station;
        },
        [&] {
            sgnalinc_longjmp("OKW", "rack", row.rack, {{"coupler", row.board}, {"position", row.term}});
        });
}

int compute_rfp_number(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) ? number_of_rfps(varcpl_rout[crystal][coupler].cpl_type) : 0;
}

bool create_all_rfp(int crystal, int coupler) {
    dect_coupler *parameters = dect_coupler_at(crystal, coupler);
    if (parameters == nullptr || parameters->rfps != nullptr) return false;
    // The block has eight places for any board. How many of them the board really serves is kept
    // apart, in rfp_count.
    parameters->rfps = newtel<rfp_block>();
    if (parameters->rfps == nullptr) return false;
    parameters->rfp_count = byte(compute_rfp_number(crystal, coupler));
    return true;
}

bool free_all_rfp(int crystal, int coupler) {
    dect_coupler *parameters = dect_coupler_at(crystal, coupler);
    if (parameters == nullptr || parameters->rfps == nullptr) return false;
    freetel(parameters->rfps);
    // Allows create_all_rfp to give the coupler a new block, and makes a second release return
    // false.
    parameters->rfps = nullptr;
    return true;
}

namespace {

// What an incident says of a row that could not be taken.
std::optional<int> init_rfp_data(const rfp_table &row) {
    const int crystal = row.crystal, coupler = row.cpl_nb;
    // The tests guard each other's indices, so their order matters. The offset tells the cause:
    // rack 2, position 5 without a DECT coupler gives 5 + 10000 + 200 = 10205. An empty result
    // means that the row was taken.
    if (crystal < 0 || crystal > currMaxNbCrist) return crystal + 1000;
    if (!OK_index_varcpl(crystal, coupler)) return coupler + 2000;
    const dect_coupler *parameters = dect_coupler_at(crystal, coupler);
    if (parameters == nullptr) return coupler + 10000 + crystal * 100;
    // The limit is the size of the block, not rfp_count, so station 7 is accepted on a board that
    // has four.
    if (row.rfp_num < 0 || row.rfp_num >= rfps_per_coupler) return row.rfp_num;
    if (parameters->rfps == nullptr) return 3000;
    rfp &station = parameters->rfps->rfps[row.rfp_num];
    station.location = row.loc_base;
    station.adm_state = byte(row.adm_state);
    station.noisy_env = row.noisy_env != 0;
    return {};
}

}  // namespace

void ini_rfp() {
    rfp_table row;
    load_rows(row, "RFP", [&] {
        if (const auto info = init_rfp_data(row)) report_inconsistent("RFP", *info);
    });
}

bool IsThisPariUsedByARack(int pari_number, int &code) {
    constexpr int used_by_a_rack = 2326;
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal) {
        if (rack_table[crystal].pari_number != pari_number) continue;
        // A rack that merely carries the number does not count: it must also have base stations of
        // the family that the number belongs to. `code` is written only when one is found.
        if (pari_number < first_okw_pari ? is_rack_free_of_dect_boards(crystal) : !OKW_declared(crystal))
            continue;
        code = used_by_a_rack;
        return true;
    }
    return false;
}

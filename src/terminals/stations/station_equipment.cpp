// Finds the equipment number of a station. find_station_equipment tells the ways apart: a free number for
// what is on no board, that of the set itself, or that of a terminal of a board, which find_terminal finds in
// its rack and on_board by the kind of board.
#include "terminals/stations/station_equipment.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "hardware/board_types.h"
#include "hardware/coupler.h"
#include "hardware/dect/dect_system.h"
#include "hardware/equipment.h"
#include "hardware/fictive/fictive_addresses.h"
#include "hardware/jq_positions.h"
#include "hardware/rack.h"
#include "terminals/services/recording.h"
#include "terminals/set_access.h"
#include "terminals/stations/companion.h"
#include "terminals/stations/station_finish.h"

namespace {

void report_exhausted_numbers() { sgnalinc(2, incident_no_resource, 0, 0, table_number("POSTE")); }

constexpr int ghost_line_wanted = 1;  // with another `ghost_z` than this and 0 a station has no equipment

// For a station that is on no board, or an analog line without a set.
int take_free_number(const poste_table &row, poste_tel *station, connection by) {
    const bool registers = by == connection::radio || by == connection::outside;
    if (!registers && row.ghost_z != ghost_line_wanted) return -1;
    if (!registers && !isAnalog(station->zd.typterm)) {
        report_station(row, {{"ghost_z", row.ghost_z}, {"Digital"}});
        return -1;
    }
    const int neqt = find_terminal_neqt();
    if (neqt == -1) {
        const incident_detail what = by == connection::outside ? incident_detail{"remote_extension_set", 1}
                                     : by == connection::radio ? incident_detail{"cordless_set", 1}
                                                               : incident_detail{"ghost_z", row.ghost_z};
        report_station(row, {what, {"find_neqt_free"}});
        report_exhausted_numbers();
        return -1;
    }
    tabneph[neqt] = station;
    tabadrphy[neqt] =
        registers ? physical_address{0, 0, 0, 0} : physical_address{nowhere, nowhere, 0, nowhere};
    return neqt;
}

// The terminal of a board on which the row puts the station.
struct board_terminal {
    int crystal, coupler, terminal;

    const coupleur_rout &board() const { return varcpl_rout[crystal][coupler]; }
    // What a range of equipment has for the terminal. Behind the last terminal of a board the range may
    // belong to another one.
    int entry_of(int range) const { return range < 0 ? -1 : tabeqt[range + terminal]; }
    int when_here(int neqt) const {
        if (!tabadrphy.contains(neqt)) return -1;
        const physical_address &at = tabadrphy[neqt];
        return at.crystal == crystal && at.coupler == coupler && at.terminal == terminal ? neqt : -1;
    }
};

// Boards of an older rack are named by their rack and place in it; a board in one of the exchange's own racks
// carries that rack, and has their circuits as terminals. False when there is none.
bool find_terminal(const poste_table &row, board_terminal &found) {
    constexpr int first_older_rack = 256;
    found = {row.crystal, row.coupler, row.position};
    if (row.crystal < first_older_rack) return true;
    if (!find_mig_board(row.crystal, found.crystal, found.coupler)) return false;
    if (is_one_of(found.board().type_cpl, {cpl_r950, cpl_r970, cpl_y390})) {
        const carried_board &board = varcpl[found.crystal][found.coupler].pt_rack->boards[row.coupler];
        found.terminal = row.position < board.circuits ? board.first + row.position : -1;
    }
    return true;
}

bool is_barred_on_jq_zp(int position) { return is_one_of(position, {2, 3, 6, 7, 10, 11, 14, 15}); }

// Digital sets, and analog ones on the port of a digital set.
station_equipment on_digital_board(const poste_table &row, const zdpost_tel &zd,
                                   const board_terminal &place) {
    const int board = place.board().cpl_type;
    if (board == fictive_JQ_board && !isWithFictiveAddress(zd.typterm_mao)) {
        report_station(row, {{"bad coupler type", board}});
        return station_equipment{};
    }
    if (board == jq_zp_board && is_barred_on_jq_zp(place.terminal))
        report_station(row, {{"bad position on board JQ_ZP ", place.terminal}});
    const int link =
        place.terminal <= getIND_END_TERM_JQ(board) ? place.entry_of(place.board().ind_eqt_cpl) : -1;
    if (!tab_jq.contains(link)) return {};

    station_equipment found{-1, find_tabjq_typ(link)};
    if (row.func_moc == hotel_guest || !isAnalog(zd.typterm)) {
        found.neqt = tab_jq_typ[found.jq_entry].neqt;
        return found;
    }
    found.neqt = getZJQNeqph(found.jq_entry);
    if (found.neqt >= 0) {
        it1_local[found.neqt] = byte(get_itb2_jq(place.terminal));
        fill_adrphy(found.neqt, place.crystal, place.coupler, 0, place.terminal);
    }
    return found;
}

void record_calls(const poste_table &row, const board_terminal &place) {
    const cpl_param *board = varcpl[place.crystal][place.coupler].pt_param;
    if (board == nullptr || !board->netw_record) return;
    const recording_answer answer = insertNiceRecordMcdu(NICE_Local_Resources_List, row.numan, place.crystal,
                                                         place.coupler, place.terminal);
    if (answer != recording_done) report_station(row, {{"LocalNice error", answer}});
}

station_equipment on_board(const poste_table &row, const zdpost_tel &zd, const board_terminal &place) {
    constexpr int analog_lines = 58, recorded_lines = 89;
    const coupleur_rout &board = place.board();
    switch (board.type_cpl) {
        case analog_lines:
        case recorded_lines:
            record_calls(row, place);
            [[fallthrough]];
        case cpl_z:
            return {place.when_here(place.entry_of(board.ind_eqt_cpl))};
        case cpl_k651:
        case cpl_k7080:
        case cpl_r950:
        case cpl_r970:
        case cpl_y390:
            return {place.terminal < 0 ? -1 : place.when_here(place.entry_of(board.ind_eqt_sub))};
        case CPL_JQ:
            return on_digital_board(row, zd, place);
        default:
            report_station(row, {{"bad coupler type", board.type_cpl}});
            return {};
    }
}

// An IP set with an analog port has a number that stands for no position, and its devices there; the position
// of its row is that of the port. The place is that of an agent when one works at the set.
station_equipment own_equipment(const poste_table &row, const zdpost_tel &zd) {
    const int neqt = tab_eqt_fict[row.nulog];
    return {neqt, zd.nulog_logag == -1 ? find_ind_tab_jq_typ(neqt) : -1};
}

// The equipment of a terminal is reserved until its station takes it.
bool take_reserved(int neqt, poste_tel *station) {
    if (tabneph[neqt] != &term_resu) return false;
    tabneph[neqt] = station;
    return true;
}

}  // namespace

void report_station(const poste_table &row, incident_details details) {
    sgnalinc_data_inconsistent("POSTE", "station", row.numan, details);
}

station_equipment find_station_equipment(const poste_table &row, poste_tel *station, connection by) {
    const zdpost_tel &zd = station->zd;
    if (by == connection::radio || by == connection::outside || row.ghost_z != 0)
        return {take_free_number(row, station, by)};
    if (isS0Station(zd.typterm)) return {};  // its bus has one
    if (row.crystal == nowhere || row.coupler == nowhere || row.position == nowhere)
        return by == connection::companion ? own_equipment(row, zd) : station_equipment{};

    board_terminal place;
    if (!find_terminal(row, place)) {
        report_station(row, {{"function"}, {"find_mig_board"}});
        return {.faulty = true};
    }
    station_equipment found = on_board(row, zd, place);
    const bool guest = row.func_moc == hotel_guest;
    if (found.neqt < 0 && !guest && place.board().cpl_type != fictive_JQ_board) {
        report_station(row, {{"func_moc", row.func_moc}});
        found.faulty = true;
    } else if (found.neqt >= 0 && by == connection::companion) {
        if (place.board().type_cpl != CPL_JQ) give_port_to_companion(station, found.neqt);
        found = own_equipment(row, zd);
    } else if (guest) {
        found.jq_entry = -1;  // the devices there are those of the room
    } else if (found.neqt >= 0 && !take_reserved(found.neqt, station)) {
        report_station(row,
                       {{formatted("eqt already busy=%d", found.neqt).c_str()},  // may need more than 16 bits
                        {"not resu"},
                        {"nulog", row.nulog}});
        found = {};
    }
    return found;
}

void take_fictive_address(poste_table &row, const zdpost_tel &zd) {
    const typterm type = zd.typterm_mao;
    const bool over_ip = zd.ip_flag || isPCMultimedia(type) || isSIPExtension(type) ||
                         type == ip_terminal_141 ||
                         (type == gap_handset_behind_ip && dect_gen_param.ip_base_type != 0);
    if (!over_ip) return;

    int set = row.nulog;  // an agent has the address of the set at which he works
    if (isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd))) {
        const poste_tel *operator_set = zd.nulog_logag == -1 ? nullptr : find_station(zd.nulog_logag);
        if (operator_set == nullptr || !operator_set->zd.ip_flag) return;
        set = zd.nulog_logag;
    } else if (zd.nulog_logag != -1) {
        return;
    }
    const int neqt = tab_eqt_fict[set];
    if (neqt == -1) {
        if (rack_table[0].empty) return;
        report_station(row, {{"tab_eqt_fict"}});
        return report_exhausted_numbers();
    }
    row.crystal = tabadrphy[neqt].crystal;
    row.coupler = tabadrphy[neqt].coupler;
    row.position = tabadrphy[neqt].terminal;
}

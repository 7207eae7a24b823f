/*
 * Finds the equipment number that a station works on and enters the station in tabneph under it.
 * The kind of connection decides the path: stations without a board take a free number, others are
 * looked up by crystal, coupler and position, and a companion keeps its fictive number while the
 * port found goes to the other station. A board position counts only if tabadrphy confirms the
 * address, and it is taken only while term_resu still reserves it. take_fictive_address works the
 * other way round and writes the address of a fictive number into the row, in the fields that the
 * search reads.
 */
#include "terminals/station_equipment.h"

#include "base/incidents.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "hardware/dect_system.h"
#include "hardware/equipment.h"
#include "hardware/fictive_addresses.h"
#include "hardware/jq_positions.h"
#include "terminals/companion.h"
#include "terminals/station_finish.h"

namespace {

constexpr std::uint8_t nowhere = 255;  // a crystal, coupler or position that is none
constexpr int fictive_jq_board = 499, jq_zp_board = 107;
constexpr int couplers = 29;

void report_exhausted_numbers() { sgnalinc(2, 2660, 0, 0, table_number("POSTE")); }

// For a station that is on no board, or an analog line without a set.
int take_free_number(const poste_table &row, poste_tel *station, connection by) {
    // Cordless and outside stations may be of any type; a ghost station must be analog, or it is
    // reported and gets -1.
    const bool registers = by == connection::radio || by == connection::outside;
    if (!registers && !isAnalog(station->zd.typterm))
        return report_station(row, {{"ghost_z", row.ghost_z}, {"Digital"}}), -1;
    const int neqt = find_neqt_free(0, currMaxEqt - 2);
    if (neqt == -1) {
        const incident_detail what = by == connection::outside ? incident_detail{"remote_extension_set", 1}
                                     : by == connection::radio ? incident_detail{"cordless_set", 1}
                                                               : incident_detail{"ghost_z", row.ghost_z};
        report_station(row, {what, {"find_neqt_free"}});
        report_exhausted_numbers();
        return -1;
    }
    // Entering the station is what takes the number, so it has to happen before another search for
    // a free one.
    tabneph[neqt] = station;
    // With 255 as crystal, coupler and terminal, a ghost's address matches no position of a row,
    // since rows with 255 there are turned away before the boards are searched.
    tabadrphy[neqt] =
        registers ? physical_address{0, 0, 0, 0} : physical_address{nowhere, nowhere, 0, nowhere};
    return neqt;
}

// The position of a board that a row names.
struct board_position {
    const coupleur_rout &coupler;
    physical_address address;

    // What its first range of equipment has for the position. Behind the last position of a board the range
    // may belong to another one.
    int entry() const {
        // With a range that starts at 100, position 3 reads tabeqt[103]. A negative start means
        // that the board has no range.
        return coupler.ind_eqt_cpl < 0 ? -1 : tabeqt[coupler.ind_eqt_cpl + address.terminal];
    }
    // Gives the number back only if its recorded address is this position, otherwise -1. This
    // rejects an entry that belongs to a neighbouring board, and contains() lets -1 be passed in.
    int when_here(int neqt) const {
        if (!tabadrphy.contains(neqt)) return -1;
        const physical_address &at = tabadrphy[neqt];
        return at.crystal == address.crystal && at.coupler == address.coupler &&
                       at.terminal == address.terminal
                   ? neqt
                   : -1;
    }
};

// Digital sets, and analog ones on the port of a digital set.
station_equipment on_digital_board(const poste_table &row, const zdpost_tel &zd,
                                   const board_position &place) {
    const int board = place.coupler.cpl_type, position = place.address.terminal;
    // The fictive board accepts only sets whose managed type has a fictive address; others are
    // reported and get an empty result.
    if (board == fictive_jq_board && !isWithFictiveAddress(zd.typterm_mao))
        return report_station(row, {{"bad coupler type", board}}), station_equipment{};
    // On a real board positions from jq_positions on are not looked up; the fictive board has no
    // such limit.
    const int link = position < jq_positions || board == fictive_jq_board ? place.entry() : -1;
    if (!tab_jq.contains(link)) return {};

    station_equipment found{-1, find_tabjq_typ(link)};
    // tab_jq leads to an entry of tab_jq_typ, and that to the digital set's equipment. The address
    // is checked on the set, as the link itself may come from another board's range.
    const int set = tab_jq_typ[found.jq_entry].neqt;
    if (place.when_here(set) == -1) return {};
    // A hotel guest gets the digital set's number even if the guest's own type is analog.
    if (row.func_moc == hotel_guest || !isAnalog(zd.typterm)) {
        found.neqt = set;
        return found;
    }
    // Below 16 the test picks out 2, 3, 6, 7, 10, 11, 14 and 15. It only reports; the search goes
    // on.
    if (board == jq_zp_board && position < 16 && (position & 2) != 0)
        report_station(row, {{"bad position on board JQ_ZP ", position}});
    // An analog set on a digital port has an equipment number of its own, apart from the digital
    // set's. That number is given the port's address here; when there is none, no table is
    // written.
    found.neqt = getZJQNeqph(found.jq_entry);
    if (found.neqt >= 0) {
        it1_local[found.neqt] = static_cast<std::uint8_t>(get_itb2_jq(position));
        tabadrphy[found.neqt] = place.address;
    }
    return found;
}

// The row's crystal and coupler index varcpl_rout directly, so the caller must have excluded 255
// first. `type_cpl` selects the family of the board here, while `cpl_type` tells single boards
// apart in on_digital_board.
station_equipment on_board(const poste_table &row, const zdpost_tel &zd) {
    const board_position place{
        varcpl_rout[row.crystal][row.coupler],
        {static_cast<std::uint8_t>(row.crystal), static_cast<std::uint8_t>(row.coupler), 0,
         static_cast<std::uint8_t>(row.position)}};
    constexpr int analog_sets = 1, analog_lines = 58, recorded_lines = 89, digital_sets = 6;
    switch (place.coupler.type_cpl) {
        case analog_sets:
        case analog_lines:
        case recorded_lines:
            return {place.when_here(place.entry())};
        case digital_sets:
            return on_digital_board(row, zd, place);
        default:
            report_station(row, {{"bad coupler type", place.coupler.type_cpl}});
            return {};
    }
}

// The equipment of a position is reserved until its station takes it.
bool take_reserved(int neqt, poste_tel *station) {
    // Any other content means that the position is not free for this station, and tabneph stays as
    // it is.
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
    // The companion's fictive number, which it keeps whether or not its row names a port; -1 for
    // other connections.
    const int own = by == connection::companion ? tab_eqt_fict[row.nulog] : -1;
    if (isS0Station(zd.typterm)) return {};  // its bus has one
    if (by == connection::radio || by == connection::outside || row.ghost_z != 0)
        return {take_free_number(row, station, by)};
    // One missing part of the address is enough to count as no board. That is no error, so nothing
    // is reported.
    if (row.crystal == nowhere || row.coupler == nowhere || row.position == nowhere) return {own};

    station_equipment found = on_board(row, zd);
    const bool guest = row.func_moc == hotel_guest;
    // Guests may lack equipment, and so may stations on the fictive board; for others it marks the
    // result as faulty.
    if (found.neqt < 0 && !guest && varcpl_rout[row.crystal][row.coupler].cpl_type != fictive_jq_board) {
        report_station(row, {{"func_moc", row.func_moc}});
        found.faulty = true;
    } else if (found.neqt >= 0 && by == connection::companion) {
        // The port found belongs to the companion, so this station goes back to its own fictive
        // number.
        give_port_to_companion(station, found.neqt);
        found.neqt = own;
    } else if (found.neqt >= 0 && !guest && !take_reserved(found.neqt, station)) {
        const std::string busy = formatted("eqt already busy=%d", found.neqt);
        report_station(row, {{busy.c_str()}, {"not resu"}, {"nulog", row.nulog}});
        // The station that holds the position keeps it, and this one is left without equipment. A
        // guest does not get here, because it shares a number without taking it from the reserve.
        found.neqt = -1;
    }
    return found;
}

void take_fictive_address(poste_table &row, const zdpost_tel &zd) {
    const typterm type = zd.typterm_mao;
    // Judged by the managed type, not the handled one. A gap handset counts only if the DECT
    // system has IP bases.
    const bool over_ip = zd.ip_flag || isPCMultimedia(type) || isSIPExtension(type) || type == 141 ||
                         (type == gap_handset_behind_ip && dect_gen_param.ip_base_type != 0);
    if (!over_ip) return;

    int set = row.nulog;  // an agent has the address of the set at which he works
    // An agent with logical number 120 whose `nulog_logag` is 45 takes the address from
    // tab_eqt_fict[45]. Without such a set, or if that set is not reached over IP, the row stays
    // unchanged.
    if (isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd))) {
        const poste_tel *operator_set = zd.nulog_logag == -1 ? nullptr : record_at(ptdopost, zd.nulog_logag);
        if (operator_set == nullptr || !operator_set->zd.ip_flag) return;
        set = zd.nulog_logag;
    } else if (zd.nulog_logag != -1) {
        // A station that is no agent but has a `nulog_logag` gets no address of its own here.
        return;
    }
    const int neqt = tab_eqt_fict[set];
    // Without a fictive number the row keeps its old position, and both the station and the
    // exhausted table are reported.
    if (neqt == -1) {
        report_station(row, {{"tab_eqt_fict"}});
        return report_exhausted_numbers();
    }
    row.crystal = tabadrphy[neqt].crystal;
    row.coupler = tabadrphy[neqt].coupler;
    row.position = tabadrphy[neqt].terminal;
}

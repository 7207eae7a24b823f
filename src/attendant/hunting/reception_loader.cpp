// Two steps come here: GACC with the positions that are shown to the supervisor, and, from within the loading
// of hunt groups, the members. What counts live positions and fills the supervisor's display follows.
#include "attendant/hunting/reception_loader.h"

#include <algorithm>

#include "acd/reception_groups.h"
#include "attendant/hunting/group_members.h"
#include "attendant/hunting/station_cells.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_variables.h"
#include "schema/groups.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

// Needs a row that initgacc has accepted: nbposacc is then between 1 and hunt_positions before it
// is narrowed to a byte.
void take_options(tm_accueil &record, const gacc_table &row) {
    record.rggract = row.rggract != 0;
    record.rac_sda = row.rac_sda != 0;
    record.dissuasion = row.dissuasion != 0;
    record.presobs = row.presobs != 0;
    record.rvpaff = row.rvpaff != 0;
    record.spearacc = row.spearacc != 0;
    record.taxfsda = row.taxfsda != 0;
    record.rexact = row.rexact != 0;
    record.wdrwauth = row.wdrwauth != 0;
    record.transfac = row.transfac != 0;
    record.transpos = row.transpos != 0;
    record.forcasque = row.forcasque != 0;
    record.helpextcall = row.helpextcall != 0;
    record.ktx_acd = row.ktx_acd != 0;
    record.listendisp = row.listendisp != 0;

    record.nbposacc = byte(row.nbposacc);
    record.nbtypap = byte(row.nbtypap);
    record.modcydeb = byte(row.modcydeb);
    record.catconxaff = byte(row.catconxaff);
    record.seuil1 = byte(row.seuil1);
    record.seuil2 = byte(row.seuil2);

    record.numfaisac = row.numfaisac;
    record.nsurdeux = row.nsurdeux;
    record.nugpacc = row.nugpacc;
    record.nugprg = row.nugprg;
    record.nugpdissu = row.nugpdissu;
    record.nugpatt = row.nugpatt;
    record.nugpexc = row.nugpexc;
    record.tpacexc = row.tpacexc;
    record.treposa = row.treposa;
    record.tdebord = row.tdebord;
    record.tdebatt = row.tdebatt;
    record.trotation = row.trotation;
    record.tpacrg = row.tpacrg;
    record.tpacdis = row.tpacdis;
    record.tpacmac = row.tpacmac;
    record.tctypap = row.tctypap;
}

// The record is emptied before anything is taken over, so a second row with the same gacc_id
// replaces the first and leaves no mixture. The id must lie within ptacc, which initgacc tests
// before the call.
void load_reception(const gacc_table &row) {
    if (isSystemNT()) sgnalinc_WinNT_error("GACC", "", "ACD_Group not allowed");
    tm_accueil &record = ptacc[row.gacc_id];
    ini_empty_gacc(&record);
    take_options(record, row);
    record.overflow_head = 0;

    const std::string supervisor = sup_blank(row.mcdurespon);
    // A blank supervisor is allowed and is not looked up. A number that finds no station is
    // reported, but the rest of the row is still loaded.
    if (!supervisor.empty() && !mcdu_loc_station(supervisor.c_str(), &record.supervisor))
        sgnalinc_data_inconsistent("GACC", "mcdu_respon", supervisor, {{"gacc_id", row.gacc_id}});

    record.mcdudis = conv_char_en_mcdu(row.mcdudis);
    record.mcdurvg = conv_char_en_mcdu(row.mcdurvg);
    record.mcduexc = conv_char_en_mcdu(row.mcduexc);
    // A number counts as used exactly when its converted form is not empty. testboucl can clear
    // these flags later while the numbers themselves stay in the record.
    record.has_mcdudis = !record.mcdudis.empty();
    record.has_mcdurvg = !record.mcdurvg.empty();
    record.has_mcduexc = !record.mcduexc.empty();
}

// The four columns become one list in their order: index 25, for example, is cell 5 of stations2,
// as each column holds twenty.
station_cells stations_of(const auto &row) {
    return make_stn_from_cql_field({row.stations1, row.stations2, row.stations3, row.stations4});
}

// Runs after the GACC rows, because the number of cells read for a group is the nbposacc of its
// record.
void ini_afsupacc() {
    tabafsupac_table row;
    load_rows(row, "AFSUPACC", [&] {
        // The id is tested before it is used as an index. GACC rows with fewer than one position
        // are refused, so a 0 here means that no row has filled the record.
        if (!ptacc.contains(row.gacc_id) || ptacc[row.gacc_id].nbposacc == 0)
            return sgnalinc_data_inconsistent("AFSUPACC", "acd_id", row.gacc_id, {{"invalid nbposacc", 0}});
        tm_accueil &record = ptacc[row.gacc_id];
        const station_cells numbers = stations_of(row);
        for (int i = 0; i < record.nbposacc; ++i) {
            // Positions count from 1 and cells from 0, so cell 0 goes to positions[1]. The -1 is
            // written before the lookup: an empty cell keeps it, and initabsupac passes over such
            // a place.
            std::int16_t &station = record.positions[i + 1];
            station = -1;
            if (!numbers[i].empty() && !mcdu_loc_station(numbers[i].c_str(), &station))
                sgnalinc_data_inconsistent("AFSUPACC", "station", numbers[i],
                                           {{"acd_id", row.gacc_id}, {"i", i}});
        }
    });
}

// The first hunt group that has this reception record, -1 when none has.
int hunt_group_with(int reception) {
    // A negative reception ends the loop before a group is looked at, and gives -1.
    for (int group = 0; reception >= 0 && group < hunt_groups; ++group)
        if (pbx_acc_idx(group) == reception) return group;
    return -1;
}

// A station that serves the group belongs to it. One that is only assigned keeps a group that it has.
void make_agent(poste_tel &station, int group, bool serves) {
    // Three outcomes: a serving station takes this group even if it had another; a station without
    // a group is marked future_agent; one that is assigned here but has, say, group 7 keeps 7, and
    // becomes a reception_agent only while its neqt is -1.
    zdpost_tel &zd = station.zd;
    if (serves)
        zd.hunt_group = static_cast<std::int16_t>(group);
    else if (zd.hunt_group == -1 || zd.hunt_group == future_agent)
        zd.hunt_group = future_agent;
    else if (station.neqt == -1)
        zd.reception_agent = true;
}

// False ends the table.
bool load_members(const stn_gacc_table &row) {
    // Reports the row and gives false in one call, so that each failed check can end the table
    // with a single return.
    const auto refuse = [&](incident_detail why) {
        sgnalinc_data_inconsistent("STN_GACC", "gacc_id", row.gacc_id, {why});
        return false;
    };
    const int number = hunt_group_with(row.gacc_id);
    if (number == -1) return refuse({"pbx_id"});
    tm_accueil &record = ptacc[row.gacc_id];
    if (record.nbposacc == 0) return refuse({"nbposacc", 0});

    // Each count is brought into 0 to hunt_positions before it is narrowed to a byte; a stn_base
    // of -3 is kept as 0.
    record.stn_base = byte(std::clamp<int>(row.stn_base, 0, hunt_positions));
    record.stn_deb = byte(std::clamp<int>(row.stn_deb, 0, hunt_positions));
    typgpbx &group = p_tagpbx[number];
    // The group starts from nothing, since the loop below numbers its members by counting
    // nb_members up.
    group.nb_members = group.nb_active = 0;
    group.members = {};
    group.active_mask.reset();

    const station_cells numbers = stations_of(row);
    // find_station fills this beside the pointer that it returns; the number is what the member
    // entry keeps.
    std::int16_t nulog = -1;
    for (int i = 0; i < row.stn_number; ++i) {
        poste_tel *station = find_station(numbers[i].c_str(), &nulog);
        if (station == nullptr) {
            sgnalinc_data_inconsistent("STN_GACC", "mcdu_loc_station", numbers[i],
                                       {{"gacc_id", row.gacc_id}});
            // Nothing is undone: the stations entered before this one stay members of the group.
            return false;
        }
        // The order of the cells decides the role. With stn_base 3 and stn_deb 2, indexes 0 to 4
        // serve the group, and those from 5 on are only assigned.
        make_agent(*station, number, i < row.stn_base + row.stn_deb);
        // At this index positions 1 to hunt_positions are all taken, so the row is refused before
        // nb_members can pass the limit.
        if (i == hunt_positions) return refuse({"post_pbx", hunt_positions});
        const int position = ++group.nb_members;
        group.members[position].station = nulog;
        group.set_active(position, station->zd.pres_pbx);
        // Adds 1 for each station that is present, whatever its role. estumort sets the count
        // anew, from the base positions alone.
        group.nb_active += station->zd.pres_pbx;
    }
    if (isSystemNT()) sgnalinc_WinNT_error("STN_GACC", "", "ACD_Station not allowed", {{"nulog", nulog}});
    return true;
}

// A network member has no station here and gives null, so verify_member does not count it and
// leaves its active mark alone.
poste_tel *station_at(const typgpbx &group, int position) {
    const hunt_group_member &member = group.members[position];
    return member.net_member ? nullptr : find_station(member.station);
}

// Whether the member can take calls. One that claims so without equipment is withdrawn.
bool verify_member(typgpbx &group, int position) {
    constexpr std::uint8_t agent_without_equipment = 6;
    poste_tel *station = station_at(group, position);
    if (station == nullptr || !station->zd.pres_pbx) return false;
    if (station->neqt != -1) return true;
    // The mark in the group and the presence in the station are cleared together, so that the two
    // agree. A later pass then already stops at the presence test.
    group.set_active(position, false);
    station->zd.pres_pbx = false;
    station->zd.agent_state = agent_without_equipment;
    return false;
}

void init_acd_supervision_table(tm_accueil &record, supervision_place place, const typgpbx &group,
                                int position) {
    auto &row = record.supervision_rows[place.row];
    // With stn_base 3 and stn_deb 2, position 2 gets B, position 5 gets D and position 6 gets N.
    // An N gets no state in front of it.
    if (position > record.stn_base + record.stn_deb) {
        row[place.column] = 'N';
        return;
    }
    const poste_tel *station = station_at(group, position);
    const bool equipped = station != nullptr && station->neqt != -1;
    row[place.column] = position <= record.stn_base ? 'B' : 'D';
    // This letter shows only for an inactive member. estumort withdraws members without equipment
    // before it has the display written, so these appear as H and not as active.
    const char withdrawn = equipped ? 'R' : 'H';
    row[place.column - 1] = group.is_active(position) ? '.' : withdrawn;
}

}  // namespace

void ini_empty_gacc(tm_accueil *record) {
    *record = {};
    // Must follow the assignment, which would otherwise wipe what init_gfu sets.
    record->gfu.init_gfu(1);
}

// The order matters: the table is allocated, every record is emptied so that ids without a row are
// usable too, then GACC fills the records and AFSUPACC completes them. If the allocation fails,
// neither table is read.
void initgacc() {
    manacc = 0;
    if (!ptacc.allocate(0, reception_groups - 1)) return sgnalinc_newtel("GACC", "pointer", "ptacc");
    for (tm_accueil &record : ptacc) ini_empty_gacc(&record);

    gacc_table row;
    int loaded = 0;
    load_rows(row, "GACC", [&] {
        // contains comes first, as load_reception indexes ptacc with this id. The upper limit
        // keeps the later loops over nbposacc within hunt_positions.
        if (!ptacc.contains(row.gacc_id) || row.nbposacc < 1 || row.nbposacc > hunt_positions) {
            sgnalinc_data_inconsistent("GACC", "gacc_id", row.gacc_id, {{"nbposacc", row.nbposacc}});
            return false;
        }
        load_reception(row);
        ++loaded;
        return true;
    });
    // Accepted ids all lie within ptacc, so more rows than reception_groups means that some id
    // came more than once.
    if (loaded > reception_groups) report_inconsistent("GACC", loaded);
    if (loaded > 0) ini_afsupacc();
}

void ini_stn_gacc() {
    stn_gacc_table row;
    load_rows(
        row, "STN_GACC", [&] { return load_members(row); },
        [&] {
            sgnalinc_longjmp("STN_GACC", "gacc_id", row.gacc_id, {{"stn_number", row.stn_number}});
        });
}

// The group must have a reception record, since idx_acc is used as an index unchecked. Positions 1
// to base are the base, and those from base + 1 to serving are the overflow.
void estumort(int number) {
    typgpbx &group = p_tagpbx[number];
    tm_accueil &record = ptacc[group.idx_acc];
    const int base = record.stn_base, serving = base + record.stn_deb;

    group.nb_active = record.nb_live_overflow = 0;
    // verify_member stands first in the condition so that it also runs for members behind the
    // serving ones: they are withdrawn if they lack equipment, but not counted.
    for (int position = 1; position <= group.nb_members; ++position)
        if (verify_member(group, position) && position <= serving)
            ++(position <= base ? group.nb_active : record.nb_live_overflow);

    // The head is chosen anew only for sequential hunting with a live base member; otherwise it
    // stays where it was.
    if (group.modcycle == sequential_hunting && group.nb_active != 0)
        group.head = byte(deftete(1, base, group));
    // The default is the first overflow position, 4 with a base of 3, or 1 when the group has no
    // overflow positions. Sequential hunting replaces it if an overflow member is live.
    record.overflow_head = byte(record.stn_deb == 0 ? 1 : base + 1);
    if (record.modcydeb == sequential_hunting && record.nb_live_overflow != 0)
        record.overflow_head = byte(deftete(base + 1, record.stn_deb, group));
    // Comes after the loop, because the display shows the active marks that verify_member may have
    // cleared.
    initabsupac(number);

    if (group.nb_active + record.nb_live_overflow != 0) return;
    record.no_live_position = true;
    if (is_pt_rall_ok(record.supervisor))
        ptdopost[record.supervisor]->zd.pt_rall->reception_state = reception_alarm;
}

void initabsupac(int number) {
    const typgpbx &group = p_tagpbx[number];
    tm_accueil &record = ptacc[group.idx_acc];
    char label = '1';
    for (auto &row : record.supervision_rows) {
        // Blanks go in first, so a place that gets no station below shows nothing from an earlier
        // call.
        std::fill(row.begin(), row.end(), ' ');
        row[0] = label++;
    }
    for (int rank = 1; rank <= hunt_positions; ++rank) {
        // Two numberings meet here. The rank is the place on the supervisor's display, the
        // position is that within the group: a station at rank 4 may be member 2, and is then
        // drawn in place 4 with the role of position 2. One that is no member stays blank.
        const int station = record.positions[rank];
        const int position = station == -1 ? 0 : group.position_of(station);
        if (position != 0) init_acd_supervision_table(record, rangindex(rank), group, position);
    }
}

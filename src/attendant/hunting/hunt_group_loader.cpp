// TABGPBX makes the groups. Members are entered next, from STN_GACC for reception groups and from SETGPBX for
// plain ones, and a plain group with a gap loses them again. Overflows that run in a circle are cut at the
// end.
#include "attendant/hunting/hunt_group_loader.h"

#include "acd/reception_groups.h"
#include "attendant/hunt_groups.h"
#include "attendant/hunting/group_members.h"
#include "attendant/hunting/overflow_loops.h"
#include "attendant/hunting/reception_loader.h"
#include "attendant/voice_mail_servers.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "schema/groups.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

void take_options(typgpbx &group, const tabgpbx_table &row) {
    // A flag is set by the value 1 alone, so 2 or -1 reads as false; prio_call goes by its low bit
    // instead.
    group.traiatt = row.traiatt == 1;
    group.debor = row.debor == 1;
    group.autoret = row.autoret == 1;
    group.routing_flag = row.routing_flag == 1;
    group.pooccgrp = row.pooccgrp == 1;
    group.grp_prio = row.grp_prio == 1;
    group.pickup_call = row.pickup_call == 1;
    group.pickup_by_ext = row.pickup_by_ext == 1;
    group.set_category = row.set_category == 1;
    group.prio_call = low_bit(row.prio_call);

    group.modcycle = byte(row.modcycle);
    group.ref_subnetwork = byte(row.ref_subnetwork);
    group.ref_node = byte(row.ref_node);
    group.pbx_type = byte(row.pbx_type);
    group.vm_language = byte(row.vm_language);
    group.grcatptt = byte(row.grcatptt);
    group.grctconx = byte(row.grctconx);
    group.cat_robinet = byte(row.cat_robinet);
    group.gfu_entr = byte(row.gfu_entr);
    group.max_att = row.max_att;
    group.gfu_no_list = row.gfu_no_list;
    group.vm_COS = row.vm_COS;
    group.vm_box_type = row.vm_box_type;
}

void load_group(const tabgpbx_table &row) {
    typgpbx &group = p_tagpbx[row.pbx_number];
    take_options(group, row);
    group.mcduapp = conv_char_en_mcdu(row.mcduapp);
    group.mcdudeb = conv_char_en_mcdu(row.mcdudeb);
    // A blank name is replaced by the number, so group '71' without a name is called 71.
    group.name_pbx = sup_blank(row.name_pbx).empty() ? row.mcduapp.c_str() : row.name_pbx.c_str();
    const int server = index_mevo(conv_char_en_mcdu(row.mcdumevo));
    group.vm_index = server == -1 ? no_voice_mail : byte(server);
    group.vm_password = conv_char_en_4digit(row.vm_password);

    group.no_stand = row.no_stand;
    if (row.no_stand < 0 || row.no_stand >= currMaxEntity) {
        sgnalinc_data_inconsistent("TABGPBX", "pbx_number", row.pbx_number, {{"Bad entity", row.no_stand}});
        group.no_stand = 0;
    }

    // Only 0 to 31 names a reception record. 255, but also 32 or -1, makes a plain group. The
    // counters decide later which member tables are read.
    const bool reception = row.idx_acc >= 0 && row.idx_acc < reception_groups;
    group.idx_acc = reception ? byte(row.idx_acc) : plain_hunt_group;
    ++(reception ? nb_acd_initgpbx : nb_pbx_initgpbx);
    if (reception && isSystemNT())
        sgnalinc_WinNT_error("TABGPBX", "", "ACD_Group not allowed", {{"nulog", row.pbx_number}});
}

enum class admission { admitted, refused, no_memory };

// Tells three failures of find_idx_netset apart: false with -1 means that there is no table, false
// with an entry that the number is a member already, true with -1 that the table is full. Only the
// first ends the loading.
admission admit_network_member(typgpbx &group, int position, const char *number, int network, int node) {
    std::int16_t entry;
    if (!find_idx_netset(&entry, number, 0)) return entry == -1 ? admission::no_memory : admission::refused;
    if (entry == -1) return admission::refused;
    fill_netset(entry, {conv_char_en_mcdu(number), byte(network), byte(node)});
    group.members[position] = {entry, true};
    group.set_active(position, true);
    return admission::admitted;
}

// Puts the number at a position of the group. A station must claim the group itself.
admission admit(int group_number, int position, const char *number) {
    typgpbx &group = p_tagpbx[group_number];
    // The access traps for a position above 40; load_member keeps those below 1 away. Requiring a
    // defined group is why TABGPBX must be read first.
    if (group.members[position].station != -1 || !group.defined()) return admission::refused;

    bool of_network;
    std::int16_t network, node, nulog;
    // Even a network group takes local stations: a number that is not one of the network falls
    // through to the tests below.
    if (group.pbx_type == network_hunt_group && mcdu_net_station(number, &of_network, &network, &node))
        return admit_network_member(group, position, number, network, node);

    if (!mcdu_loc_station(number, &nulog) && !mcdu_rsvp(number, &nulog)) return admission::refused;
    const poste_tel *station = find_station(nulog);
    if (station == nullptr || station->zd.hunt_group != group_number) return admission::refused;
    group.members[position] = {nulog};
    group.set_active(position, station->zd.pres_pbx);
    return admission::admitted;
}

// The number of a network member may be given to another group then.
void vacate(typgpbx &group, int position) {
    hunt_group_member &member = group.members[position];
    // For a network member `station` is its entry, so the entry is freed before the member is
    // cleared.
    if (member.net_member) init_empty_netsetpbx(member.station);
    member = {};
    group.set_active(position, false);
}

// A refused row leaves its position empty, which costs the group all its members later. False ends the table.
bool load_member(const setgpbx_table &row) {
    const int position = row.range_pbx;
    const admission result = position < 1 ? admission::refused : admit(row.pbx_number, position, row.set_pbx);
    if (result == admission::no_memory) return false;
    if (result == admission::refused)
        sgnalinc_data_inconsistent("SETGPBX", "station", sup_blank(row.set_pbx),
                                   {{"pbx_number", row.pbx_number}, {"range_gpbx", position}});
    if (position < 1) return true;

    typgpbx &group = p_tagpbx[row.pbx_number];
    // A row for a taken position also throws out the member that was there. With '5001' at
    // position 1 and a second row for the same position, the position ends up empty.
    if (result == admission::refused) vacate(group, position);
    // Rows are counted, not filled positions, and refused rows too. Rows for positions 1 and 3
    // give nb_members 2, and verify_members then finds position 2 empty.
    if (group.nb_members < hunt_positions) ++group.nb_members;
    // Counted anew, since a refused row may just have emptied an active position.
    group.nb_active = byte(group.active_mask.count());
    return true;
}

void ini_station_pbx() {
    setgpbx_table row;
    load_rows(
        row, "SETGPBX", [&] { return load_member(row); },
        [&] {
            sgnalinc_longjmp("SETGPBX", "pbx_number", row.pbx_number, {{"range_gpbx", row.range_pbx}});
        });
}

void remove_members(typgpbx &group) {
    // Runs over all 40 positions, because with a gap some members lie beyond nb_members, like the
    // one at 3 when only two rows were read.
    for (int position = 1; position <= hunt_positions; ++position) vacate(group, position);
    group.nb_members = group.nb_active = 0;
    group.head = 1;
}

// A group with a gap among its members cannot work. A member without equipment is withdrawn.
void verify_members(int number) {
    typgpbx &group = p_tagpbx[number];
    for (int position = 1; position <= group.nb_members; ++position) {
        const hunt_group_member &member = group.members[position];
        // `station` is an entry of p_netsetpbx here, which would pick an unrelated station from
        // ptdopost.
        if (member.net_member) continue;
        if (member.station == -1) {
            sgnalinc_data_inconsistent("SETGPBX", "pbx_nbr", number, {{"pbx", position}});
            return remove_members(group);
        }
        poste_tel &station = *ptdopost[member.station];
        // The member keeps its position, so those behind it are not moved; only its activity goes,
        // in the group and at the station.
        if (station.neqt != -1 || !group.is_active(position)) continue;
        group.set_active(position, false);
        --group.nb_active;
        station.zd.pres_pbx = false;
    }
}

void sup_mort_pbx() {
    for (int number = 0; number < hunt_groups; ++number)
        if (!groupacc(number)) verify_members(number);
}

void verify_overflow(int number) {
    const typgpbx &group = p_tagpbx[number];
    if (!groupacc(number)) return testboucl(number, group_overflow, group.mcdudeb);
    tm_accueil &record = ptacc[group.idx_acc];
    record.has_overflow_number = !group.mcdudeb.empty();
    estumort(number);
    testboucl(number, reception_rerouting, record.mcdurvg);
    testboucl(number, reception_dissuasion, record.mcdudis);
}

void verify_claim(int nulog) {
    const poste_tel *station = find_station(nulog);
    if (station == nullptr) return;
    const int number = station->zd.hunt_group;
    if (!p_tagpbx.contains(number) || groupacc(number)) return;
    // Looks from the station's side: a station that claims the group but has no row in SETGPBX is
    // noticed only here. It is reported and keeps its claim.
    if (!p_tagpbx[number].defined() || p_tagpbx[number].position_of(nulog) == 0)
        sgnalinc_data_inconsistent("TABGPBX", "pbx_nbr", number, {{"nulog", nulog}});
}

}  // namespace

void initgpbx() {
    // Dropped first, so that the first network member creates a new table, with an empty index, in
    // find_idx_netset.
    p_netsetpbx = {};
    nb_pbx_initgpbx = nb_acd_initgpbx = 0;
    if (!p_tagpbx.allocate(0, hunt_groups - 1)) return sgnalinc_newtel("TABGPBX", "pointer", "p_tagpbx");
    // The rows of TABGPBX do not set members, counts or head, so these must start from the empty
    // state.
    for (typgpbx &group : p_tagpbx) init_empty_pbx(&group);

    tabgpbx_table row;
    const int rows = load_rows(
        row, "TABGPBX", [&] { load_group(row); },
        [&] {
            sgnalinc_longjmp("TABGPBX", "pbx_number", row.pbx_number, {{"modcycle", row.modcycle}});
        });
    if (rows < 0) return;

    if (nb_acd_initgpbx > 0) ini_stn_gacc();
    if (nb_pbx_initgpbx > 0) {
        ini_station_pbx();
        sup_mort_pbx();
    }
    // Waits until the groups and their members are loaded, since an overflow may lead to a group
    // with a higher number.
    for (int number = 0; number < hunt_groups; ++number)
        if (p_tagpbx[number].defined()) verify_overflow(number);
    for (int nulog = 0; nulog <= currMaxUser; ++nulog) verify_claim(nulog);
}

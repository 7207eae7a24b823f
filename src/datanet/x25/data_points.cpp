// Loads the data points of TABDATAPT and of X31DESC, which have most columns in common, with their addresses
// in other networks; then the permanent circuits between them.
#include "datanet/x25/data_points.h"

#include <algorithm>
#include <cstdio>
#include <map>
#include <optional>
#include <vector>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "hardware/carried_racks.h"
#include "schema/x25.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

// X25ADD by point, read when the first point asks for it.
class further_addresses {
  public:
    // False, reported, when the table cannot be read.
    bool give_to(x25_subscription &subscription, int point) {
        // Only a point's first four rows count, and one with an id out of range still uses up its
        // turn: of five rows with a bad second, the first, third and fourth are taken.
        constexpr std::size_t most = 4;
        // The caller must have copied add_list from the row before this call; a point without it
        // does not cause X25ADD to be read.
        if (!subscription.add_list) return true;
        if (!is_read_ && !read()) return false;
        const std::vector<address> &own = by_point_[point];
        for (std::size_t i = 0; i < std::min(own.size(), most); ++i) {
            if (!x25_netw_access_tab.contains(own[i].id)) {
                sgnalinc_data_inconsistent("X25ADD", "x25add_id", own[i].id, {{"desc_id", point}});
                continue;
            }
            // The address goes into a table that all points share, while the point keeps only a
            // bit for its id. Two points that name the same id therefore use one entry, which
            // holds what was written last.
            x25_netw_access_tab[own[i].id] = own[i].access;
            subscription.addresses.set(own[i].id);
            if (loader_trace.inix25dtp)
                Trace("inix25dtp tab_ind %lx x25add_id %d \n", subscription.addresses.to_ulong(), own[i].id);
        }
        return true;
    }

  private:
    struct address {
        int id;
        x25_network_access access;
    };

    bool read() {
        x25add_table row;
        // An answer of zero or more counts as read, so an empty table is not read again for the
        // next point.
        is_read_ =
            load_rows(row, "X25ADD", [&] {
                by_point_[row.desc_id].push_back({row.x25add_id, {row.packet_net, row.address.c_str()}});
            }) >= 0;
        return is_read_;
    }

    std::map<int, std::vector<address>> by_point_;
    bool is_read_ = false;
};

// Whether a row has given the gunner this point already. X31DESC can be read again, and then gives the points
// of its earlier reading anew.
bool has_point_of_other_row(int gunner, const DescAcces *wanted) {
    // Walks the gunner's chain for the wanted point. A null `wanted` runs to the end and answers
    // false; so does a point that is not on this chain, which is left for insert_newdatapoint to
    // judge.
    const tireur *owner = usable_gunner(gunner);
    const DescAcces *point = owner == nullptr ? nullptr : owner->points;
    while (point != nullptr && point != wanted) point = point->next;
    // A point without a descriptor counts as taken. One whose descriptor is no longer in
    // tab_x31_desc_ptr stems from an earlier reading, because ini_x31desc empties that table
    // first, so its number may be given again. The old descriptor is only compared here, not
    // followed.
    return point != nullptr &&
           (point->descriptor == nullptr ||
            std::ranges::find(tab_x31_desc_ptr, point->descriptor) != tab_x31_desc_ptr.end());
}

// A new point on a gunner's chain, with an empty subscription. Null, reported, when it cannot be had; `key`
// is the column that has its number.
DescAcces *new_point(int gunner, int number, reported_table table, const std::string &key) {
    // Noted before insert_newdatapoint can fill the slot, so that a failure below clears only a
    // slot that was empty at the start and keeps a point that was already there.
    const bool existed = nulog_point[number] != nullptr;
    // The subscription is obtained before the point: without memory for it, insert_newdatapoint is
    // not called and the answer stays datapoint_area_full, so no point is made that lacks one.
    x25_subscription *subscription = newtel<x25_subscription>();
    datapoint_answer answer = datapoint_area_full;
    if (subscription != nullptr)
        answer = has_point_of_other_row(gunner, nulog_point[number])
                     ? datapoint_elsewhere
                     : insert_newdatapoint(gunner, number, true);
    if (answer == datapoint_done) {
        DescAcces *point = nulog_point[number];
        InitX25_Access_Point(*point);
        point->gunner = static_cast<std::int16_t>(gunner);
        point->subscription = subscription;
        return point;
    }
    if (!existed) nulog_point[number] = nullptr;
    if (answer == datapoint_area_full) {
        sgnalinc_data_inconsistent(table, ("no more memory for data_point " + key).c_str(), number);
    } else if (answer == datapoint_elsewhere) {
        sgnalinc_data_inconsistent(
            table, key.c_str(), number,
            {{"gunner_id", gunner}, {"already on gunner", nulog_point[number]->gunner}});
    } else {
        // For the key point_id and a missing gunner the text becomes "cluster nul
        // point_id-gun_id".
        const std::string why = answer == datapoint_no_gunner ? "cluster nul " : "cluster saturated ";
        sgnalinc_data_inconsistent(table, (why + key + "-gun_id").c_str(), number, gunner, -1);
    }
    return nullptr;
}

// The columns that TABDATAPT and X31DESC both have.
template <class Row>
void copy_common_columns(const Row &row, DescAcces &point) {
    point.Dtp_mcdu = conv_char_en_mcdu(row.Dtp_mcdu);
    point.Profile_id = byte(row.Profile_id);
    point.Layer2_prof_id = low_bits(row.Layer2_prof_id, 4);
    point.B_coeff = low_bits(row.B_coeff, 5);
    point.state = row.Point_activ == 1 ? x25_active : x25_inactive;

    x25_subscription &has = *point.subscription;
    // Columns compared with 1 take every other value as false, whereas nmc_pres and add_list take
    // any value but 0 as true: a 2 would set add_list but not Fast_select.
    has.X25_format = row.X25_format == 1;
    has.Fast_select = row.Fast_select == 1;
    has.Flow_cont_neg = row.Flow_cont_neg == 1;
    has.Classdebit_neg = row.Classdebit_neg == 1;
    has.Removed_by_netw = row.Removed_by_netw == 1;
    has.Keep_dest_addr = row.Keep_dest_addr == 1;
    has.In_Call_Addr = low_bit(row.In_Call_Addr);
    has.CUG_Right = low_bit(row.CUG_Right);
    has.Call_Rout_Right = low_bit(row.Call_Rout_Right);
    has.Call_Bypass_Right = low_bit(row.Call_Bypass_Right);
    has.Systematic_ReRout = low_bit(row.Systematic_ReRout);
    has.Ext_ReRout_Transit = low_bit(row.Ext_ReRout_Transit);
    has.Rev_charg_accept = low_bit(row.Rev_charg_accept);
    has.nmc_pres = row.nmc_pres != 0;
    has.nmc_ident = row.nmc_ident;
    has.add_list = row.add_list != 0;
    has.Lg_max_call_addr = low_bits(row.Lg_max_call_addr, 4);
    has.Lg_max_X_call_addr = low_bits(row.Lg_max_X_call_addr, 4);
    has.Cat_TiR = low_bits(row.Cat_TiR, 4);
    has.Subs_num_val = row.Subs_num_val.c_str();
    has.packet_net = row.packet_net;
    // The network is looked up now and kept beside its number, so tab_exnet_ptr must be filled
    // before the points are loaded.
    has.network = record_at(tab_exnet_ptr, row.packet_net);
}

// Points of TABDATAPT.

// The gunners of the subscribers' own lines, of which the first two are on S0 buses.
constexpr bool is_on_s0_bus(int type) { return is_one_of(type, {0, 1}); }
// Also decides Gateway for the points of TABDATAPT: a gunner of type 0, 1, 6 or
// gunner_of_applications gives false, and every other type gives true.
constexpr bool serves_subscribers(int type) {
    return is_on_s0_bus(type) || is_one_of(type, {gunner_of_applications, 6});
}

// The Nupoint of a row, as the point has it.
std::int16_t number_on(const tireur &gunner, int Nupoint) {
    constexpr int first_application = 100;
    // Nupoint 108 becomes 8 on a gunner of applications and stays 108 on any other. load_circuit
    // must convert in the same way before it compares.
    return static_cast<std::int16_t>(Nupoint -
                                     (gunner.type == gunner_of_applications ? first_application : 0));
}

void copy_columns(const tabx25dtp_table &row, const tireur &gunner, DescAcces &point) {
    copy_common_columns(row, point);
    point.Nupoint = number_on(gunner, row.Nupoint);
    point.CUG_Profile_Id = byte(row.CUG_Profile_Id);
    point.Number_Of_PVC = byte(row.Number_Of_PVC);

    x25_subscription &has = *point.subscription;
    has.Gateway = !serves_subscribers(gunner.type);
    has.Adj_node = gunner.Adj_node;
    has.priorities = x25_priorities::of(row);
    has.substitute_address = row.Rout_Move_Sub_Add.c_str();
    has.PNIA_Addr = row.PNIA_Addr.c_str();
    has.Barring_in = row.Barring_in == 1;
    has.Barring_out = row.Barring_out == 1;
    has.Dce_mode = row.Dce_mode == 1;
    has.Call_Addr_Mod_Right = low_bit(row.Call_Addr_Mod_Right);
    has.Keep_Network_Prefix = low_bit(row.Keep_Network_Prefix);
    has.Charged_network = low_bit(row.Charged_network);
    has.Subs_num_ins = low_bit(row.Subs_num_ins);
    has.Dr_Recfg_Auto = low_bit(row.Dr_Recfg_Auto);
    has.Recfg_Auto_Syst = low_bit(row.Recfg_Auto_Syst);
    has.Typ_Milit = low_bit(row.Typ_Milit);
    has.Droit_Prio = low_bit(row.Droit_Prio);
    has.Specific_Network = low_bits(row.Specific_Network, 2);
}

void check_digits(const tabx25dtp_table &row) {
    const auto check = [&](const char *address) {
        // A wrong address is only reported; the row is loaded all the same. The last argument
        // packs gunner and Nupoint into one number: gunner 3 with Nupoint 108 gives 3 * 256 + 108
        // = 876.
        if (!is_digital_str(sup_blank(address).c_str()))
            sgnalinc(4, incident_x25_not_digits, 0, table_number("TABDATAPT"),
                     row.gunner_id * 256 + row.Nupoint);
    };
    if (s_syst_x25.wants_decimal_numbers()) check(row.Dtp_mcdu);
    check(row.Rout_Move_Sub_Add);
    check(row.PNIA_Addr);
}

// A station on the gunner's own bus that has the point's number.
void mark_s0_station(const char *number, const access_address &bus) {
    std::int16_t nulog = -1;
    c_Tsl_Tsl_Status status;
    poste_tel *station = mcdu_station(number, &nulog, &status) ? find_station(nulog) : nullptr;
    // The equipment number is tested before it serves as an index below, since -1 means that the
    // station has no place in tabadrphy.
    if (station == nullptr || station->typterm != s0_station || station->neqt == -1) return;
    const mao_address place = fill_mao_adrphy(tabadrphy[station->neqt]);
    // Only crystal, coupler and position are compared, so the station may be any terminal on the
    // bus.
    if (access_address{place.crystal, place.coupler, place.position} == bus) station->zd.has_x25_point = true;
}

// False when the step cannot go on.
bool load_point(const tabx25dtp_table &row, further_addresses &addresses) {
    // Point 0 is a valid number; the row counts as empty only if its gunner and Nupoint are 0 too.
    // The upper limit is checked here because new_point indexes nulog_point without a test.
    if ((row.point_id == 0 && row.Nupoint == 0 && row.gunner_id == 0) ||
        row.point_id > nulog_point.highest()) {
        sgnalinc_data_inconsistent("TABDATAPT", "empty line in cql", row.point_id);
        return true;
    }
    DescAcces *point = new_point(row.gunner_id, row.point_id, "TABDATAPT", "point_id");
    if (point == nullptr) return true;
    // The gunner can be dereferenced without a test because new_point gives no point for a missing
    // one.
    const tireur &gunner = *nulog_gunner[row.gunner_id];
    check_digits(row);
    copy_columns(row, gunner, *point);
    if (row.nmc_pres != 0)
        physNulogTab[row.nmc_ident != 0 ? identified_management_point : management_point] = row.point_id;
    // Must follow copy_columns, which sets the add_list that give_to looks at.
    if (!addresses.give_to(*point->subscription, row.point_id)) return report_last_row(row);

    if (is_on_s0_bus(gunner.type)) mark_s0_station(sup_blank(row.Dtp_mcdu).c_str(), gunner.address);
    // Compares the Nupoint of the row, not the one stored in the point, which is lower by 100 on a
    // gunner of applications.
    const int role = value_of(
        row.Nupoint,
        {{{108}, application_point_108}, {{134}, application_point_134}, {{194}, application_point_194}}, -1);
    if (gunner.type == gunner_of_applications && role != -1) physNulogTab[role] = row.point_id;
    return true;
}

using row_image = std::vector<std::uint8_t>;

bool read_point_from_gunner(const std::vector<row_image> &rows, tabx25dtp_table &row,
                            further_addresses &addresses) {
    // Each saved image is put back into the one row object, so load_point works as if the row had
    // just been read. The first row that answers false ends the loop, and through ini_x25datapoint
    // the whole step; a gunner without rows answers true.
    return std::ranges::all_of(rows, [&](const row_image &image) {
        row.take_row(row.definition(), image.data());
        return guard_row([&] { return load_point(row, addresses); },
                         [&] { sgnalinc_longjmp("TABDATAPT", "X25 DataPoint", row.point_id); });
    });
}

// Points of X31DESC.

void copy_columns(const x31desc_table &row, x31_descriptor &descriptor, DescAcces &point) {
    // Replaces the whole descriptor, so nothing of its former content remains. Of operateur_pfx
    // only the first character is kept.
    descriptor = {.point = &point,
                  .x31_name = sup_blank(row.x31_name),
                  .bearer_cap = row.bearer_cap == 1,
                  .tg_id = row.tg_id,
                  .cost = byte(row.cost),
                  .operateur_pfx = *row.operateur_pfx.c_str(),
                  .local_address = row.local_address.c_str(),
                  .distant_address = row.distant_address.c_str(),
                  .local_sub_add = row.local_sub_add.c_str(),
                  .distant_sub_add = row.distant_sub_add.c_str()};
    point.descriptor = &descriptor;
    copy_common_columns(row, point);
    point.CUG_Profile_Id = byte(row.Gate_Profile_Id);

    x25_subscription &has = *point.subscription;
    has.Gateway = row.Gateway == 1;
    has.Adj_node = row.circuit_net;
    // The priorities are the same for every descriptor, whereas a point of TABDATAPT takes them
    // from its row.
    has.priorities = {
        .Imp_Act_Mode = 3, .Imp_Priority = 15, .Exp_Act_Mode = 3, .Exp_Priority = 15, .Prio_Pres = false};
    has.substitute_address = row.Rout_Address.c_str();
    has.Full_duplex = row.Full_duplex == 1;
    has.default_acces = low_bit(row.default_acces);
    has.num_channel = row.num_channel;
}

// False when the step cannot go on.
bool load_descriptor(const x31desc_table &row, further_addresses &addresses) {
    // A number out of range ends the step, here and for desc_id below. A descriptor or point that
    // cannot be had costs only its own row.
    if (row.x31_id > tab_x31_desc_ptr.highest()) {
        std::printf("Error: value of x31_id %d\n", +row.x31_id);
        return false;
    }
    if (!insert_newx31desc(row.x31_id)) {
        sgnalinc_data_inconsistent("X31DESC", "no more memory in tab_x31_desc_ptr x31_id", row.x31_id);
        return true;
    }
    if (row.desc_id > nulog_point.highest()) {
        Trace("Error: value of desc_id %d\n", +row.desc_id);
        return false;
    }
    DescAcces *point = new_point(row.gunner_id, row.desc_id, "X31DESC", "desc_id");
    if (point == nullptr) return true;
    copy_columns(row, *tab_x31_desc_ptr[row.x31_id], *point);
    if (row.nmc_pres != 0)
        physNulogTab[row.nmc_ident != 0 ? identified_x31_management_point : x31_management_point] =
            row.desc_id;
    return addresses.give_to(*point->subscription, row.desc_id);
}

// Permanent circuits.

// The point_id of the rows of TABDATAPT by their gunner and Nupoint.
using point_index = std::multimap<std::pair<int, int>, int>;

// A multimap, so that two rows with the same gunner and Nupoint both stay visible and load_circuit
// can detect them. The key holds the Nupoint as the table has it, before number_on.
std::optional<point_index> index_of_points() {
    point_index index;
    tabx25dtp_table row;
    if (read_rows(row, [&] { index.insert({{row.gunner_id, row.Nupoint}, row.point_id}); }) < 0)
        return std::nullopt;
    return index;
}

bool load_circuit(const x25pvc_table &row, const point_index &index) {
    const auto [found, end] = index.equal_range({row.gunner_id, row.Nupoint});
    // Two points with the same gunner and Nupoint leave open which one the circuit belongs to, and
    // this ends the step.
    if (std::distance(found, end) > 1) return false;
    DescAcces *point = found == end ? nullptr : record_at(nulog_point, found->second);
    // The index comes from the table, not from what was loaded: a row may have been refused, or
    // its number may belong to a point on another gunner. Comparing the gunner first also ensures
    // that the gunner dereferenced next is one that has a point.
    if (point == nullptr || point->gunner != row.gunner_id ||
        point->Nupoint != number_on(*nulog_gunner[row.gunner_id], row.Nupoint)) {
        sgnalinc_data_inconsistent("X25PVC", "PVC : no datapt (hvk-tei)", row.PVC_Number, row.gunner_id,
                                   row.Nupoint);
        return true;
    }
    insert_newCVP(found->second, row.PVC_Number, row.Remote_PVC_Number, row.Remote_Sub_Address,
                  row.class_debit_in, row.class_debit_out);
    nulog_gunner[row.gunner_id]->has_pvc = point->has_pvc = global_cvp_update = true;
    return true;
}

}  // namespace

// Must run before ini_x31desc and inix25pvc: it empties the point, circuit and special point
// tables, to which those two only add.
void ini_x25datapoint() {
    std::ranges::fill(physNulogTab, no_special_point);
    x25_netw_access_tab = {};
    nulog_point = {};
    nulog_cvp = {};

    tabx25dtp_table row;
    const int length = row.definition().row_length();
    std::map<int, std::vector<row_image>> by_gunner;
    // Each row is copied out, because the next read overwrites the same row object. Grouping the
    // copies lets the points be made gunner by gunner, whatever the order of the table.
    const bool is_read = read_rows(row, [&] {
                             by_gunner[row.gunner_id].emplace_back(row.row_bytes(), row.row_bytes() + length);
                         }) >= 0;

    further_addresses addresses;
    for (int gunner = 0; nulog_gunner.contains(gunner); ++gunner) {
        // Rows that name a missing gunner are passed over here without a report.
        if (nulog_gunner[gunner] == nullptr) continue;
        if (!is_read) report_unreadable("TABDATAPT");
        if (!read_point_from_gunner(by_gunner[gunner], row, addresses)) return;
    }
}

// Empties the descriptors but not nulog_point, so the points of TABDATAPT stay. Points from an
// earlier run of this step stay too, and has_point_of_other_row recognises them by their lost
// descriptors.
void ini_x31desc() {
    tab_x31_desc_ptr = {};
    x31desc_table row;
    further_addresses addresses;
    const auto load = [&] { return load_descriptor(row, addresses); };
    const auto report = [&] { sgnalinc_longjmp("X31DESC", "X31describer id", row.x31_id); };
    if (load_rows(row, "X31DESC", load, report) >= 0) return;
    if (loader_trace.inix31desc) Trace("Error: inix31desc cursor\n");
}

void inix25pvc() {
    // The index is built once, before the circuits are read. If TABDATAPT cannot be read there is
    // no index, and the first circuit row answers false.
    const std::optional<point_index> index = index_of_points();
    x25pvc_table row;
    load_rows(
        row, "X25PVC", [&] { return index && load_circuit(row, *index); },
        [&] { sgnalinc_longjmp("X25PVC", "X25 PVC", row.PVC_Number); });
}

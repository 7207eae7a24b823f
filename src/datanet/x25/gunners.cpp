/*
 * Builds a record in the X.25 area for each usable row of TABGUNNER and enters it in nulog_gunner
 * under the gunner's number. A load empties the area and the table, prepares the first point of
 * the applications' chain, which the rows then attach to their gunner, and goes through the rows.
 * A record is filled from its row first, then from its trunk group and, for hybrid gunners, from
 * HYBRIDBUS. The access numbers of links are compared at the end, since that needs the finished
 * records.
 */
#include "datanet/x25/gunners.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/dimensions.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "hardware/rack.h"
#include "schema/x25.h"
#include "trunks/trunk_groups.h"

namespace {

bool is_link_number(int group) { return is_link(group) && faisceaux.contains(group); }

// Hybrid gunners that stand on the hybrid crystal, whatever their row says.
constexpr bool stands_on_its_bus(int type) { return is_one_of(type, {12, 15, 16}); }

// A gunner may have no group; the number of one that cannot be traps.
slots_by_quality slots_of(const tireur &gunner) {
    constexpr int no_group = -1;
    return gunner.trunk_group == no_group ? slots_by_quality{}
                                          : recup_it_max(gunner.trunk_group, gunner.address);
}

// What the channels of a hybrid gunner's access are made of.
bool knows_hybrid_accesses() {
    // correct_channels asks this before it writes to the database: slots counted from a table that
    // was read in part may be too few, and would replace good numbers in TABGUNNER.
    constexpr reported_table tables[] = {"RACK", "HYBRIDBUS", "TABLINK", "TRK_GRP_OVW", "TRK_GRP", "TABJONC"};
    return std::ranges::all_of(tables, was_read_whole);
}

class gunner_loader {
  public:
    void run() {
        // A row that is passed over answers true like a loaded one. False comes only from create,
        // when the area has no room for another record.
        const auto load = [&] { return is_passed_over() || create(); };
        const auto name_row = [&] { sgnalinc_longjmp("TABGUNNER", "gunner", row.nugun); };
        if (load_rows(row, "TABGUNNER", load, name_row) >= 0 && !is_area_full_)
            verif_unique_acces_id_by_node();
    }

  private:
    void report_with_position(const char *key) const {
        sgnalinc_data_inconsistent(
            "TABGUNNER", key, row.nugun,
            {{"rack", row.Crystal}, {"coupler", row.Coupleur}, {"position", row.Terminal_nbr}});
    }

    bool is_passed_over() const {
        // With SCSWorking, a link that tb_local_hyb does not have is passed over silently; the bad
        // numbers below are reported.
        if (SCSWorking && is_link(row.Num_TG) && !tb_local_hyb[row.Num_TG - first_link]) return true;
        const bool is_bad = row.nugun > nulog_gunner.highest() || (row.nugun == 0 && row.Type == 0);
        if (is_bad) report_with_position("bad nugun");
        return is_bad;
    }

    bool create() {
        tireur *&entry = nulog_gunner[row.nugun];
        tireur *gunner = x25_malloc<tireur>();
        if (gunner == nullptr) {
            sgnalinc_newtel("TABGUNNER", "pointer", "pt_tireur", {{"nugun", row.nugun}});
            is_area_full_ = true;
            return false;
        }
        entry = gunner;
        // Set before the check, so that a refused gunner keeps its record and address but counts
        // as unusable. create still answers true for it, and the next rows are loaded.
        gunner->type = gunner_unusable;
        gunner->address = {row.Crystal, row.Coupleur, row.Terminal_nbr};
        if (OK_update_caract_gunner(row.nugun, row.Type, gunner->address))
            fill(*gunner);
        else
            sgnalinc_data_inconsistent("TABGUNNER", "nugun", row.nugun, {{"error", 1}});
        return true;
    }

    void fill(tireur &gunner) {
        gunner.type = low_bits(row.Type, 5);
        if (gunner.type == gunner_of_applications) gunner.points = dyn_appli_point;
        for (DescAcces *point = gunner.points; point != nullptr; point = point->next)
            point->gunner = row.nugun;
        InitX25_HVK(gunner);
        gunner.Adj_node = row.Adj_node;
        gunner.access_type = low_bits(row.Type_acces, 2);
        gunner.Routpref = low_bits(row.Routpref, 3);
        gunner.Virtpref = low_bits(row.Virtpref, 3);
        gunner.state = row.Gunner_activ == 1 ? x25_active : x25_inactive;
        gunner.trunk_group = row.Num_TG;
        gunner.deborde_it = true;
        // Both steps need the type, address and group set above. The bus comes second, so where
        // both apply its access number and slots prevail.
        if (is_gunner_on_group(gunner.type) && row.Num_TG <= last_link) take_from_group(gunner);
        if (is_hybrid_hvk(gunner.type)) take_from_bus(gunner);
    }

    void take_from_group(tireur &gunner) const {
        const donfais *group = record_at(faisceaux, row.Num_TG);
        if (group != nullptr) gunner.mode_reseau = group->mode_reseau;
        if (is_link(row.Num_TG)) {
            gunner.slots.q0.mixed = row.Num_channel_Q0;
            // Num_channel_B counts the channels of both qualities: of 30 channels with 10 in Q0,
            // 20 are left for Q1.
            gunner.slots.q1.mixed = static_cast<std::int16_t>(row.Num_channel_B - row.Num_channel_Q0);
            gunner.access_number = byte(recup_acces_number(row.Num_TG, gunner.address));
        } else {
            gunner.slots = slots_of(gunner);
        }

        constexpr int direct_access = 0;
        if (gunner.type != gunner_on_t2 || !is_one_of(gunner.access_type, {direct_access, link_access}))
            return;
        Trace(" tireur %d : t2 acces direct ou interne, faisceau %d \n", +row.nugun, +row.Num_TG);
        if (group == nullptr)
            return sgnalinc_data_inconsistent("TABGUNNER", "nugun", row.nugun, {{"bad Num_TG", row.Num_TG}});
        // A point whose calls overflow to every time slot has the access to itself.
        gunner.deborde_it = gunner.single_datapoint = group->deborde_it;
        Trace(" => deborde_it %d \n", gunner.deborde_it);
    }

    void take_from_bus(tireur &gunner) const {
        std::int16_t access = 0, twin = 0, bus = 0, coupler = 0, twin_bus = 0, twin_coupler = 0;
        if (sql2("SELECT acces_id, twin_gunner_id, hybridbus_id, hybridcpl_id, twin_hybridbus_id, "
                 "twin_hybridcpl_id "
                 "INTO FROM HYBRIDBUS WHERE gunner_id = ? OR twin_gunner_id = ?;",
                 {access, twin, bus, coupler, twin_bus, twin_coupler}, {row.nugun, row.nugun}) != sql_done)
            return report_with_position("nugun");
        gunner.access_number = byte(access);
        // One row of HYBRIDBUS serves two gunners, and the column that matched tells which end
        // this is. With gunner_id 7 and twin_gunner_id 8, gunner 8 is the twin, and takes
        // twin_hybridcpl_id as its board and twin_hybridbus_id as its position.
        gunner.is_twin = twin == row.nugun;
        if (stands_on_its_bus(gunner.type)) {
            gunner.address = {num_crystal_hybrid, gunner.is_twin ? twin_coupler : coupler,
                              gunner.is_twin ? twin_bus : bus};
            const auto &[crystal, board, position] = gunner.address;
            Trace("create_physical_gunner_lap hyb(%d-%d-%d,gun:%d)", crystal, board, position, +row.nugun);
            create_physical_gunner_lap(crystal, board, position, row.nugun);
        }
        // Must follow the change of address above, because the slots are looked up by address.
        gunner.slots = slots_of(gunner);
        correct_channels(gunner.slots.q0.mixed + gunner.slots.q1.mixed, gunner.slots.q0.mixed);
    }

    void correct_channels(int all, int transparent) const {
        // The record keeps the counted slots in any case; only the table is brought into line.
        // With 14 slots in Q0 and 16 in Q1, a row that says 30 and 10 becomes 30 and 14.
        if (row.Num_channel_B == all && row.Num_channel_Q0 == transparent) return;
        if (!knows_hybrid_accesses()) return;
        Trace(" tireur %d : pb it hybrides : channel %d-%d au lieu de ts %d-%d", +row.nugun,
              +row.Num_channel_B, +row.Num_channel_Q0, all, transparent);
        if (sql1("UPDATE TABGUNNER SET Num_channel_B = ?, Num_channel_Q0 = ? WHERE nugun = ?;",
                 {all, transparent, row.nugun}) == sql_done &&
            sql1("COMMIT WORK;") == sql_done)
            return;
        Trace(" pb maj channel tireur %d \n", +row.nugun);
        sql1("ROLLBACK WORK;");
    }

    tabx25gun_table row;
    bool is_area_full_ = false;
};

}  // namespace

void init_dyn_appli() {
    static DescAcces point;
    // The point is static, not taken from the X.25 area, so its address is the same after each
    // load. Clearing it also drops what a former load had chained to it.
    point = {};
    point.Nupoint = -100;
    point.Profile_id = 70;
    point.state = x25_active;
    point.dynamic = true;
    dyn_appli_point = &point;
}

void ini_x25gunner() {
    reset_x25_area();
    // The old pointers lead into the area that was just emptied.
    nulog_gunner = {};
    apli_gunner = pad_gunner = -1;
    init_dyn_appli();
    b_base_modified = true;
    gunner_loader().run();
}

std::vector<int> verif_unique_acces_id_by_node() {
    using accesses = bounded_array<bool, 0, 24>;
    bounded_array<accesses, 0, last_node> taken{};
    std::vector<int> refused;
    for (int number = 0; nulog_gunner.contains(number); ++number) {
        const tireur *gunner = usable_gunner(number);
        // A twin has its access number from the same row of HYBRIDBUS as its partner, and would be
        // taken for a duplicate.
        if (gunner == nullptr || !is_link_number(gunner->trunk_group) || gunner->is_twin) continue;
        const int node = gunner->Adj_node, access = gunner->access_number;
        // The ranges are tested before the flag is read. Of two gunners to node 3 with access 2,
        // the lower number keeps it and the higher is refused; access 25 is refused outright.
        const bool is_free = taken.contains(node) && accesses::contains(access) && !taken[node][access];
        if (is_free)
            taken[node][access] = true;
        else
            refused.push_back(number);
        if (!is_free || loader_trace.inix25gun)
            Trace("%s verif_unique_acces_id_by_node node %d, acces_id %d occ > HVK %d type %d TG %d \n",
                  is_free ? "ok" : "PB", node, access, number, gunner->type, gunner->trunk_group);
    }
    if (loader_trace.inix25gun) Trace("fin verif_unique_acces_id_by_node");
    return refused;
}

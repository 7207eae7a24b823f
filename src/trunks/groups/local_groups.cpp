// The groups of this node: their options, their accesses, and the trunks that come with an access. The rows
// of the trunks and accesses are read first; then each group takes its columns, finds its accesses, chains
// them in the reverse of their order and assigns them.
#include <algorithm>
#include <map>
#include <vector>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "hardware/boards/hybrid_bus.h"
#include "hardware/rack.h"
#include "schema/accesses.h"
#include "sql/sql.h"
#include "trunks/digital_access.h"
#include "trunks/groups/access_rows.h"
#include "trunks/groups/group_columns.h"
#include "trunks/groups/group_loader.h"
#include "trunks/network/ip_descriptors.h"
#include "trunks/trunk.h"

// While loader_trace.inifais is off the arguments are not evaluated, so a call among them, such as
// access.l_monlap(), does not take place.
#define TRACE(...) static_cast<void>(loader_trace.inifais && Trace(__VA_ARGS__))

namespace {

constexpr int split_access = -3;  // as the group of an access: its channels belong to several
// The first is the step from one access over IP to the next in the chain: the second access starts
// at slot 63. The other is the last channel for which set_up_ip_access tries to make a trunk.
constexpr int ip_its = 63, last_ip_channel = 64;

int its_per_access(const donfais &group) {
    // The order matters: set_up_ip_access meets mini SIP groups among those over IP, so mini_sip
    // is asked first and its own size wins over ip_its.
    if (group.typjo == typjo_t0) return t0_channels;
    if (group.mini_sip) return mini_sip_channels;
    return group.is_over_ip() ? ip_its : t2_channels;
}

constexpr bool has_primary_accesses(int kind) { return is_one_of(kind, {3, 29, 59, 60, 62, 63, 70, 73, 88}); }

// The answer goes no further than the trace: build_chain adds the access whatever the type of the
// board.
void check_plausible_acces(const access_address &at) {
    if (!has_primary_accesses(varcpl_rout[at.crystal][at.coupler].type_cpl))
        TRACE("WARNING : check board for T2 acces en %d-%d-%d", at.crystal, at.coupler, at.position);
}

// Building the object gathers the trunks and the fictive addresses by group, so that run can go
// through TRK_GRP and look up what belongs to each row. A row takes its options and then gets
// either plain slots or a chain of accesses. The records in faisceaux must be there beforehand,
// since this class fills them and creates none.
class local_group_loader {
  public:
    local_group_loader() {
        tabjonc_table trunk;
        // A negative answer means that the table could not be read. It is kept apart from a table
        // without rows, because collect_accesses treats the two differently.
        trunks_readable_ = read_rows(trunk, [&] {
                               const access_address at{trunk.crystal, trunk.coupler, trunk.position};
                               // try_emplace makes the entry at the first trunk of a group and
                               // leaves it alone later, while the count goes up with each row.
                               // Three rows of a group give the address of the first and a count
                               // of 3.
                               ++trunks_.try_emplace(trunk.numfais, at).first->second.count;
                           }) >= 0;
        adrfict_table fictive;
        ip_accesses_readable_ =
            read_rows(fictive, [&] {
                if (is_one_of(fictive.type, {adrfict_sip_access, adrfict_private_ip_access}))
                    note_ip_access(fictive);
            }) >= 0;
    }

    int run(int expected) {
        // Clears the marks of all numbers, those that inilink_acces sets for the links among them,
        // so marks made before this call are lost.
        TRG_TableMonitored.reset();
        const int rows = load_rows(
            row_, "TRK_GRP", [this] { return load_row(); },
            [this] { sgnalinc_longjmp("TRK_GRP", "TG", number()); });
        // When the reading failed or memory ran out, the count is short for a reason already
        // known, so it is not compared.
        if (rows >= 0 && !out_of_memory_ && loaded_ != expected)
            sgnalinc_data_inconsistent("TRK_GRP", "bad nb local TG", loaded_, expected, -1);
        return loaded_;
    }

  private:
    int number() const { return row_.trunkgrp_id; }
    void report(const char *text) const { sgnalinc_data_inconsistent("TRK_GRP", text, number()); }
    // Besides reporting, this raises the flag by which load_row ends the table; `report` alone
    // lets the next group go on.
    void lacks(const char *what) {
        sgnalinc_newtel("TRK_GRP", "pointer", what, {{"TG_id", number()}});
        out_of_memory_ = true;
    }

    void note_ip_access(const adrfict_table &row) {
        // collect_accesses looks these lists up by group number and type, so `instance` is taken
        // as the number of the group. The list is made at its first row.
        access_row &access = ip_accesses_[{row.instance, row.type}].emplace_back();
        access.address = {num_crystal_hybrid, row.coupler, row.position};
        access.t0bus_id = row.nulog_z_cp;
        // An odd nulog_z_cp gives true and an even one false: 5 is true, 4 is not.
        access.mode_reseau = row.nulog_z_cp % 2 != 0;
    }

    // False ends the table.
    bool load_row() {
        // A row whose group has no record, or is not local, is reported and left out of the count,
        // and the table goes on.
        donfais *group = record_at(faisceaux, number());
        if (group == nullptr || !group->is_local()) {
            report("TG not local");
            return true;
        }
        // Counted before the test for X.25, so a group refused there still counts towards the
        // expected number.
        ++loaded_;
        // Asked before the columns are taken, so what is_over_ip() looks at must already be in the
        // record.
        if (group->is_over_ip() && !Presence_X25) {
            report("X25 missing");
            return true;
        }
        TRACE("ini_local_faisc %d \n", number());
        // Comes before the accesses, which rely on the descriptor and the emptied bus map that it
        // leaves in the group.
        take_options(*group);
        if (group->is_digital() ? load_accesses(*group) : make_slots(*group))
            TRACE("fin ini_local_faisc tg %d \n", number());
        // A group refused for its data does not end the table; a lack of memory does.
        return !out_of_memory_;
    }

    void take_options(donfais &group) {
        take_option_columns(group, row_);
        // Entities run from 0 to currMaxEntity - 1. Any other is reported and the group goes on
        // under entity 0.
        const bool known_entity = row_.entity >= 0 && row_.entity < currMaxEntity;
        if (!known_entity)
            sgnalinc_data_inconsistent("TRK_GRP", "Bad entity", row_.entity, {{"Trunk Group", number()}});
        group.entity = known_entity ? +row_.entity : 0;
        TRG_TableMonitored[number()] = row_.csta_moni == 1;
        // Groups of the other kinds get -1, at which take_ip_accesses leaves the descriptor table
        // alone.
        group.ip_descriptor =
            static_cast<std::int16_t>(group.is_comp == private_ip_accesses ? get_index_Desc(number()) : -1);
        // Emptied here because build_chain enters the buses one by one and removes none.
        group.t0_bus_map.reset();
    }

    // A group without accesses has room for every trunk of the exchange. False without memory.
    bool make_slots(donfais &group) {
        // With currMaxRealTrunk at 100, a group of two ranges gets 200 slots, 0 to 199, and
        // another group 100. In both cases last_it becomes 99.
        const int count = currMaxRealTrunk * (group.typjo == typjo_two_ranges ? 2 : 1);
        slot_table slots;
        if (!slots.reserve(count)) {
            lacks("WITH_tocup");
            return false;
        }
        group.ocupjonc.init(true, 0, count - 1, slots, {});
        group.last_it = currMaxRealTrunk - 1;
        TRACE("------  fin init des acces autre T0/T2 \n");
        if (Presence_X25 && row_.x25used != 0) take_x25_rerouting(group);
        return true;
    }

    void take_x25_rerouting(donfais &group) {
        // acc_fict holds both numbers: 10312 gives place 312, hence coupler 3 and position 12.
        constexpr int first_place = 10000, places_per_coupler = 100;
        const int place = row_.acc_fict - first_place;
        const int coupler = place / places_per_coupler, position = place % places_per_coupler;
        // The position is tested on row 0 because the coupler has not been checked yet. A position
        // outside the row is not marked, though the group still takes it; with a position inside,
        // a coupler outside the table is reported and the group keeps its fields as they were.
        if (tabhybridbus[0].contains(position)) {
            if (!tabhybridbus.contains(coupler)) return report_inconsistent("TRK_GRP", coupler);
            tabhybridbus[coupler][position] = 1;
        }
        group.x25_coupler = static_cast<std::int16_t>(coupler);
        group.x25_position = static_cast<std::int16_t>(position);
        TRACE("------  suproutage sur un tg (%d) non num @ %d-%d \n", number(), coupler, position);
    }

    // False, reported, when the group gets no chain.
    bool load_accesses(donfais &group) {
        TRACE("ini_local_faisc %d numerique : lire les acces \n", number());
        // Belongs to one group, while the loader serves them all; take_split_access may set it
        // again.
        shares_access_ = false;
        std::vector<access_row> accesses;
        if (!collect_accesses(group, accesses)) return false;
        // Accesses found as A, B, C are chained as C, B, A. The list is turned before both
        // build_chain and assign_primary_accesses, so an index means the same access in the two.
        std::ranges::reverse(accesses);
        if (!build_chain(group, accesses)) return false;
        // A T0 group is assigned by one call for the whole group, the others by a call for each
        // access. Those marked accesses_without_fictive_trunks are chained and left at that.
        if (group.typjo == typjo_t0)
            cre_jonc_t0(number());
        else if (group.is_comp != accesses_without_fictive_trunks)
            assign_primary_accesses(group, accesses);
        return true;
    }

    void assign_primary_accesses(donfais &group, const std::vector<access_row> &accesses) {
        const int count = static_cast<int>(accesses.size());
        for (int i = 0; i < count; ++i) {
            const access_address &at = accesses[i].address;
            TRACE("ini_local_faisc %d avant cre_jonc_t2 (acces=%d/%d) (%d-%d-%d)\n", number(), i, count,
                  at.crystal, at.coupler, at.position);
            // The number counts from 0 here, whereas the identity that build_chain gives an access
            // over IP counts from 1.
            cre_jonc_t2(number(), at, {.number = i, .node = site_noeud, .hybrid = shares_access_});
            if (group.is_over_ip()) set_up_ip_access(group, at, i);
        }
    }

    // False, reported, for a group with trunks that has no access.
    bool collect_accesses(donfais &group, std::vector<access_row> &accesses) {
        // With a table unread, a lack of accesses proves nothing. The group goes on with an empty
        // list and gets an empty chain, without being reported for trunks that have no access.
        if (!trunks_readable_ || !(group.is_over_ip() ? ip_accesses_readable_ : accesses_.is_readable()))
            return true;
        const int type = group.is_comp == sip_accesses ? adrfict_sip_access : adrfict_private_ip_access;
        if (group.is_over_ip())
            TRACE("DEBUG FAISC SIP/PRIVATE IP ? WITH_donfais->t2spec %d \n", group.is_comp);
        // The list is a copy, so turning it round and cutting it leave the stored rows as they
        // were.
        accesses = group.is_over_ip() ? ip_accesses_[{number(), type}] : accesses_.of_group(number());
        const auto trunks = trunks_.find(number());
        const int count = static_cast<int>(accesses.size());
        TRACE("DEBUG FAISC_SIP/PRIVATE IP ini_local_faisc TG:%d has %d IT and %d acces \n", number(),
              trunks == trunks_.end() ? 0 : trunks->second.count,
              SCSWorking && group.is_comp == sip_accesses ? std::min(count, 2) : count);
        // Having no access is in order for a group without trunks. With trunks, the address of the
        // first one must lead to a split access.
        if (accesses.empty())
            return trunks == trunks_.end() || take_split_access(trunks->second.first, accesses);
        if (group.is_over_ip())
            take_ip_accesses(group, type, accesses);
        else
            TRACE("ini_local_faisc no_MoreT0_T2 \n");
        return true;
    }

    bool take_split_access(const access_address &address, std::vector<access_row> &accesses) {
        TRACE("ini_local_faisc TG:%d is SplitAcces start\n", number());
        const access_row *access = accesses_.at(address);
        // Looked up by address, because a split access carries split_access in place of a group
        // number and cannot be found under this group.
        if (access == nullptr || access->numfais != split_access) {
            TRACE("PB ini_local_faisc TG:%d != SplitAcces : has IT but no ACCES\n", number());
            report("TG has ITs but no ACCES and is not Split Acces");
            return false;
        }
        // emplace leaves an existing entry alone and returns it, so the first group on an address
        // is remembered. With groups 4 and 9 on one address, 4 finds itself and gets false; 9
        // finds 4 and gets true, which assign_primary_accesses passes on as `hybrid`.
        shares_access_ = first_on_split_access_.emplace(address, number()).first->second != number();
        accesses.push_back(*access);
        TRACE("ini_local_faisc TG:%d is SplitAcces end\n", number());
        return true;
    }

    void take_ip_accesses(donfais &group, int type, std::vector<access_row> &accesses) {
        TRACE("DEBUG FAISC_SIP/PRIVATE_IP ini_local_faisc TG:%d lecture des acces pour SIP-KTXFIP \n",
              number());
        TRACE("SQL QUERY INPUT instance = %d, type = %d", number(), type);
        group.mode_reseau = true;
        int fetched = 0;
        // The accesses enter the descriptor table in the order they were read, before the list is
        // cut below and turned round in load_accesses.
        for (const access_row &access : accesses) {
            const access_address &at = access.address;
            TRACE("inside cursor loop var_i = %d\n", fetched);
            TRACE("FETCH RESULT TG_id = %d, position %d, type %d", number(), at.position, type);
            if (group.ip_descriptor >= 0)
                set_ktxfIPDesc_tab(group.ip_descriptor, fetched, at.coupler, at.position);
            ++fetched;
        }
        TRACE("inside cursor loop var_i = %d\n", fetched);
        // Traced at each ordinary end of the loop with the constant sql_no_row; it tells of no
        // failure.
        TRACE("SQL ERROR !!!!!!!  = %d\n", sql_no_row);
        // collect_accesses calls this for a list that is not empty, so the resize can shorten it
        // but not lengthen it.
        if (SCSWorking) accesses.resize(1);
    }

    // False without memory.
    bool build_chain(donfais &group, const std::vector<access_row> &accesses) {
        const int its = its_per_access(group);
        // `earlier` is the rank of the access: with 63 slots each, the third access, rank 2,
        // covers slots 126 to 188.
        for (int earlier = 0; const access_row &access : accesses) {
            const access_address &at = access.address;
            const int first = earlier * its, last = first + its - 1;
            if (group.typjo == typjo_t2) {
                check_plausible_acces(at);
            } else {
                TRACE("------ acces T0-T2 bloc %d->%d avant P_setbits T0 t0bus_id=%d acces %d-%d-%d\n", first,
                      last, access.t0bus_id, at.crystal, at.coupler, at.position);
                enter_t0_bus(group, access.t0bus_id);
                TRACE("------ acces T0-T2 bloc %d->%d apres P_setbits T0 t0bus_id=%d\n", first, last,
                      access.t0bus_id);
            }
            if (earlier > 0) TRACE("------ acces T0-T2 bloc %d->%d avant newtel c_interface\n", first, last);
            TRACE("------ acces T0-T2 debut_bloc, fin_bloc avant ocupjonc.init : %d, %d\n", first, last);
            access_identity identity{.address = at};
            if (group.is_over_ip()) identity.number = byte(earlier + 1);
            // The rank goes up once its value has been passed, so the first access has rank 0 and,
            // over IP, the number 1 taken from it just above.
            if (!add(group, earlier++, identity, access.mode_reseau)) return false;
            TRACE("------ acces T0-T2 debut_bloc, fin_bloc apres ocupjonc.init: %d, %d\n", first, last);
        }
        if (!accesses.empty()) return true;
        // The group still gets a chain, of one block with an empty identity, and its last_it is
        // then put to 0.
        if (!add(group, 0, {}, false)) return false;
        group.last_it = 0;
        return true;
    }

    bool add(donfais &group, int earlier, const access_identity &identity, bool mode_reseau) {
        const access_answer answer = add_access(group, earlier, its_per_access(group), identity, mode_reseau);
        // Either refusal is taken as a lack of memory, and through `lacks` it ends the table and
        // not just this group.
        if (answer != access_added) lacks(answer == no_memory_for_slots ? "WITH_tocup" : "WITH_interface");
        return answer == access_added;
    }

    // An access over IP has a trunk on every channel: two halves with a signalling channel each.
    void set_up_ip_access(donfais &group, const access_address &at, int index) {
        constexpr int second_signalling_channel = 32;
        for (int channel = 1; channel <= (group.mini_sip ? mini_sip_channels : last_ip_channel); ++channel)
            if (!is_one_of(channel, {t2_signalling_channel, second_signalling_channel}))
                make_channel(group, at, channel);

        // The result of `find` is used untested: the address must be in the chain, which holds
        // because load_accesses runs build_chain on the same list first.
        c_interface &access = *group.ocupjonc.find(at);
        // SIP accesses alternate, with index 0 on one side and index 1 on the network side. For
        // private IP the value is false throughout.
        const bool network_side = group.is_comp == sip_accesses && index % 2 != 0;
        access.ecr_mode_reseau(access.first_it, network_side);
        if (group.is_comp != sip_accesses) return;
        TRACE("DEBUG FAISC_SIP #%d Adresse ocupjonc %x monlap %d mode_reseau %d\n", index,
              static_cast<unsigned>(reinterpret_cast<std::uintptr_t>(&access)), access.l_monlap(),
              network_side);
        // index + 1 is the number that build_chain gave this access in its identity.
        set_lap_link_according_to_sip_acces(at.coupler, at.position, index + 1, network_side, number());
    }

    void make_channel(const donfais &group, const access_address &at, int channel) {
        const int neqt = get_trunk_equipment_number(at, channel);
        if (neqt == -1) return;  // beyond the block of a small access
        // The number comes from the virtual trunks, whereas link_channels gives out real ones.
        const int nulog = find_free_virtual_trunk();
        if (nulog == -1) return report("No more free fictive trunk");
        create_trunk({.numfais = number(),
                      .nulog = nulog,
                      .neqt = neqt,
                      .address = at,
                      .pos_jonc = channel,
                      .catjr = group.cat_signa,
                      .nomjonct = name_of_free_channel,
                      .data_transp = true});
        // Works on the number of the trunk just created, so it comes last. A failure is traced and
        // the trunk stays.
        if (!ini_ral_jonct(nulog)) TRACE("PB ini_ral_jonct %d -%d", number(), nulog);
    }

    struct trunks_of_group {
        // Lets try_emplace build the entry in place from an address.
        explicit trunks_of_group(const access_address &first) : first(first) {}
        access_address first;
        int count = 0;
    };

    trunkgrp_table row_;
    const access_rows accesses_;
    std::map<int, trunks_of_group> trunks_;
    std::map<std::pair<int, int>, std::vector<access_row>> ip_accesses_;  // by group and type
    bool trunks_readable_, ip_accesses_readable_;
    // Kept for the whole run, because the groups that share an access come in different rows.
    std::map<access_address, int> first_on_split_access_;
    bool shares_access_ = false;  // the present group's access has its fictive trunks from another
    bool out_of_memory_ = false;
    int loaded_ = 0;
};

}  // namespace

// The answer counts the rows of local groups that were found, those refused for want of X.25 or of
// accesses included.
int ini_local_faisc(int expected) { return local_group_loader().run(expected); }

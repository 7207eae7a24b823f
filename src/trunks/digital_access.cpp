// Where an access has its channels and its fictive trunks, and how these are made. Then accesses are found,
// assigned to groups and taken back, half calls are found by their channel, SIP accesses are paired, and
// assigned accesses are counted.
#include "trunks/digital_access.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "hardware/access_zone.h"
#include "hardware/equipment_numbers.h"
#include "hardware/rack.h"
#include "sql/sql.h"
#include "trunks/buses.h"
#include "trunks/caller_records.h"

namespace {

constexpr std::int16_t unassigned = 0, private_network_protocol = 3;

// What stands where in the block of an access, behind the access itself.
struct block_layout {
    int channels;
    int first_fictive, fictive_trunks;

    // One past the last fictive place, so loops stop before it: 32 and 32 give 64, and the last
    // trunk is at place 63.
    int end() const { return first_fictive + fictive_trunks; }
};

// Between the channels and the fictive trunks of a full access stands its signalling channel.
block_layout primary_layout(const donfais &group) {
    // Compression is tested before T1. Channels fill places 1 to 16 and fictive trunks 17 to 24,
    // with no place left between them. A T1 access has channels at 1 to 24 and fictive trunks at
    // 26 to 49; a T2 access has them at 1 to 30 and 32 to 63.
    if (group.is_comp == compressed_accesses) return {compressed_channels, 17, 8};
    return group.t1 ? block_layout{t1_channels, 26, 24} : block_layout{t2_channels, 32, 32};
}

// Channels are at places 1 and 2, and the fictive trunks run from place 3 to currMaxT0Trunk
// inclusive.
block_layout bus_layout() { return {t0_channels, t0_channels + 1, currMaxT0Trunk - t0_channels}; }

// Makes the fictive trunks of an access; trunk n also stands on channel n + `shift`. Answers how many were
// made when the numbers ran out, else -1.
int make_fictive_trunks(int group, int access, block_layout layout, int shift, bool with_call_data) {
    for (int made = 0; made < layout.fictive_trunks; ++made) {
        const int nulog = lowest_free_fictive_trunk();
        // The trunks already made stay in place; the caller only learns how many there are.
        if (nulog == -1) return made;
        const int neqt = access_equipment(access, layout.first_fictive + made);
        if (neqt == -1) {
            Trace("PB on saut");
            // Leaving the loop leads to the answer -1, so a missing place is not reported as a
            // lack of trunk numbers.
            break;
        }
        joncteur &trunk = reseaux[nulog];
        trunk.typterm = trunk_terminal;
        trunk.nulog = tagged_trunk(nulog);
        trunk.neqt = neqt;
        trunk.zd.numfais = static_cast<std::int16_t>(group);
        trunk.zd.catjr = trunk_group(group).cat_signa;
        trunk.zd.i_ocupj = trunk.zd.pos_jonc = -1;
        trunk.zd.real = false;
        tabneph[neqt] = &trunk;
        create_caller_acdv2(neqt);
        create_caller_ccdn(neqt);
        // Trunks count from 0 here. With shift 0, trunk 0 falls on place 0, which is the access
        // itself, and is left out, while trunk 1 goes on channel 1. With shift 1, as on a bus,
        // trunks 0 and 1 go on channels 1 and 2. The trunk then stands at two places, which
        // matters when it is taken back.
        if (const int channel = made + shift; channel >= 1 && channel <= layout.channels)
            tabneph[access_equipment(access, channel)] = &trunk;
        if (with_call_data) ini_ral_jonct(nulog);
    }
    return -1;
}

void report_lack_of_numbers(int group, bool with_call_data) {
    constexpr int while_running = 2, group_mark = 4000;
    // The mark is added to the number of the group, so group 12 is reported as 4012.
    sgnalinc(2, incident_inconsistent, with_call_data ? while_running : 0,
             is_link(group) ? table_number("TABLINK") : table_number("TRK_GRP"), group + group_mark);
}

// Gives an access of a hybrid link its side and its number, and tells the group the side of the access.
void take_network_mode(donfais &group, it_spyd &access, acces_zone *zone, const t2_set_up &how) {
    // The number is kept here only when the hybrid link has several accesses; otherwise the field
    // is cleared.
    access.itspyd_busy = group.hybrid && group.multi_acces ? byte(how.number) : 0;
    // The node with the lower number is the network's side of a hybrid link, so the two ends come
    // to opposite answers: site 3 linked to node 7 is the network, and site 7 linked to node 3 is
    // not. Other groups follow the zone of the access, and without a zone the answer is false.
    group.mode_reseau = group.hybrid ? site_noeud < group.node : zone != nullptr && zone->network_mode;
    if (!group.hybrid || zone == nullptr) return;
    zone->hybrid_access = byte(how.number);
    zone->hybrid_node = byte(how.node);
}

void set_category(int access, int first_place, int end_place, const donfais &group) {
    // A fictive trunk that also stands on a channel can be reached twice, which does no more than
    // write the same category again. Places without a trunk are passed over.
    for (int place = first_place; place < end_place; ++place)
        if (joncteur *trunk = trunk_on(access_equipment(access, place))) trunk->zd.catjr = group.cat_signa;
}

int number_of(const joncteur &trunk) { return untagged_trunk(trunk.nulog); }

// Where a channel of a primary access is on the highway of its board.
constexpr int time_slot_of(int channel) { return channel * 4 + 1; }

int half_call_on_bus(int access, int channel) {
    const bus_zone *bus = bus_of_access(access);
    if (bus == nullptr || tab_it_spyd[access].itspyd_kind != access_t0 || channel > t0_channels) return -1;
    // The half call is recognised by its time slot, not by its place: whichever equipment of the
    // access is connected to the slot that the bus has for this channel is the answer. The channel
    // must be at least 1, which the caller has checked.
    for (int place = 1; place <= currMaxT0Trunk; ++place)
        if (const int neqt = access_equipment(access, place);
            neqt != -1 && it1_local[neqt] == bus->time_slots[channel - 1])
            return neqt;
    return -1;
}

template <class Test>
access_counts count_accesses(Test has_protocol) {
    access_counts counts;
    for (const it_spyd &access : tab_it_spyd) {
        if (!has_protocol(access.itspyd_subkind)) continue;
        // Each comparison adds 0 or 1. The protocol decides whether an access is looked at, its
        // kind decides where it is counted, and a kind not listed here is counted nowhere.
        counts.t2 += access.itspyd_kind == access_t2;
        counts.t0 += access.itspyd_kind == access_t0;
        counts.s0 += access.itspyd_kind == access_s0;
        counts.virtual_accesses += access.itspyd_kind == access_virtual;
        counts.dpnss += is_one_of(access.itspyd_kind, {access_dpnss, access_small_dpnss});
    }
    return counts;
}

}  // namespace

int access_at(const access_address &address) {
    if (!OK_index_varcpl(address.crystal, address.coupler) || address.position < 0) return -1;
    // Each board has a run of entries in tabeqt, starting at ind_eqt_cpl; with a start of 200,
    // position 3 is read from entry 203.
    const int range = varcpl_rout[address.crystal][address.coupler].ind_eqt_cpl;
    if (range < 0 || !tabeqt.contains(range + address.position)) return -1;
    // The entry may be a line's equipment number, or another board's: an access knows where it is.
    const int access = tabeqt[range + address.position];
    const int neqt = access_equipment(access, 0);
    if (neqt == -1) return -1;
    const physical_address &at = tabadrphy[neqt];
    // Crystal, coupler and terminal must all agree with the address asked for, else the entry
    // belonged to something else.
    return access_address{at.crystal, at.coupler, at.terminal} == address ? access : -1;
}

int access_equipment(int access, int place) {
    // An access of -1 is answered with -1, so callers can pass on the result of access_at without
    // testing it.
    if (!tab_it_spyd.contains(access)) return -1;
    const it_spyd &record = tab_it_spyd[access];
    if (place < 0 || place >= record.itspyd_count || record.itspyd_block < 0) return -1;
    return tabeqt[record.itspyd_block + place];
}

acces_zone *zone_of_access(int access) { return access_zone_on(access_equipment(access, 0)); }

void update_itspyd(int variante_q931, it_spyd &access) {
    // A variant outside the list leaves the access with its own kind as its protocol, except that
    // a virtual access then counts as a T2. Variant 2, for example, gives 10.
    const int own = access.itspyd_kind == access_virtual ? std::int16_t{access_t2} : access.itspyd_kind;
    access.itspyd_subkind = static_cast<std::int16_t>(value_of(
        variante_q931,
        {{{1}, private_network_protocol}, {{2}, 10}, {{3}, 12}, {{4}, 13}, {{5}, 18}, {{6}, 14}}, own));
}

void cre_jonc_t2(int number, const access_address &address, const t2_set_up &how) {
    if (address.crystal == access_address::none || address.coupler == access_address::none) return;
    donfais &group = trunk_group(number);
    const int access = access_at(address);
    it_spyd &record = tab_it_spyd[access];
    acces_zone *zone = zone_of_access(access);
    // This must come before the interface is told its mode below, because it works out
    // group.mode_reseau.
    take_network_mode(group, record, zone, how);

    // The interface must already be in the chain of the group. If it is not, the access gets no
    // protocol, though its network mode and hybrid number have been set by then.
    c_interface *interface = group.ocupjonc.find(address);
    if (interface == nullptr) {
        Trace("----pb cre_jonc_t2, trunkgrp_id=%d, %d-%d-%d interface non trouvee", number, address.crystal,
              address.coupler, address.position);
        return;
    }
    if (!group.is_over_ip()) interface->ecr_mode_reseau(interface->first_it, group.mode_reseau);
    if (group.hybrid || how.hybrid) Trace("---- cre_jonc_t2 _ IS HYBRID.......");
    if (group.is_over_ip() || group.hybrid || how.hybrid)
        interface->e_monlap(address, zone == nullptr ? -1 : zone->lap);
    // From here on the access counts as assigned, even if it gets no fictive trunks or too few of
    // them.
    update_itspyd(group.variante_q931, record);
    if (how.without_fictive_trunks || how.hybrid || group.is_over_ip()) return;

    const block_layout layout = primary_layout(group);
    const int made = make_fictive_trunks(number, access, layout, 0, how.with_call_data);
    if (made == -1) return;
    Trace("----pb cre_jonc_t2, TG =%d, creation de %d fictifs seulement au lieu de %d, car nbjonc sature !!",
          number, made, layout.fictive_trunks);
    report_lack_of_numbers(number, how.with_call_data);
}

void cre_fictif_jonc_t0(int number, int bus, bool with_call_data, const access_address &address) {
    donfais &group = trunk_group(number);
    const int access = tb_acces_t0[bus];
    if (access == -1) {
        Trace("------  cre_fictif_jonc_t0, ind_itspyd =-1 !!!!!!!!");
        return;
    }
    const bus_zone *zone = bus_of_access(access);
    group.mode_reseau = zone != nullptr && zone->network_mode;
    const int neqt = access_equipment(access, 0);
    const physical_address &own = tabadrphy[neqt];
    // The access is entered under its own physical address, read back from its equipment number,
    // and not under the address passed in.
    group.ocupjonc.e_eqt_fant({own.crystal, own.coupler, own.terminal}, neqt);
    // When an address is given, its interface must take the mode too; if that fails, the access
    // gets neither protocol nor fictive trunks.
    if (address.crystal != access_address::none &&
        !group.ocupjonc.ecr_mode_reseau(group.ocupjonc.rech_ref_interface(address), group.mode_reseau)) {
        Trace("----pb cre_fictif_jonc_t0, trunkgrp_id=%d, %d-%d-%d interface non trouvee", number,
              address.crystal, address.coupler, address.position);
        return;
    }
    update_itspyd(group.variante_q931, tab_it_spyd[access]);

    const int made = make_fictive_trunks(number, access, bus_layout(), 1, with_call_data);
    if (made == -1) return;
    Trace("----pb cre_fictif_jonc_t0, TG =%d, creation de %d fictifs seulement, car nbjonc sature !!", number,
          made);
    report_lack_of_numbers(number, with_call_data);
}

void cre_jonc_t0(int group) {
    const auto &buses = trunk_group(group).t0_bus_map;
    // Call data is not asked for, so a lack of numbers met here is not reported as one met while
    // running.
    for (int bus = 0; bus < t0_buses; ++bus)
        if (buses[bus]) cre_fictif_jonc_t0(group, bus);
}

void del_jonc_t2(const access_address &address, int group) {
    // The places are worked out from the group as it is now, so is_comp and t1 must still be what
    // they were when the trunks were made.
    const block_layout layout = primary_layout(trunk_group(group));
    const int access = access_at(address);
    if (access == -1) {
        Trace("---- del_jonc_t2  !!!!! Mauvaise position");
        return;
    }
    Trace("del_jonc_t2  : ind_itspyd :%d ds tabeqt[ptrout %d + position %d ]", access,
          varcpl_rout[address.crystal][address.coupler].ind_eqt_cpl, address.position);
    Trace("---- del_jonc_t2 ind_tabeqt=%d", tab_it_spyd[access].itspyd_block);

    Trace("---- del_jonc_t2 reels de 1 a %d", layout.channels);
    // This pass clears the channels, whether real or fictive trunks stand on them. It gives back
    // no numbers: a fictive trunk also stands at its own place, and the second pass frees its
    // number there.
    for (int place = 1; place <= layout.channels; ++place) {
        const int neqt = access_equipment(access, place);
        const joncteur *trunk = trunk_on(neqt);
        if (trunk == nullptr) continue;
        // An access can be shared by two groups, so the trunks of the other one are left alone.
        if (trunk->zd.numfais != group) {
            Trace("trunkgrp_id = %d NOK to call free_ral_jonct i_trk = %d (numfais = %d)", group,
                  number_of(*trunk), trunk->zd.numfais);
            continue;
        }
        free_ral_jonct(trunk->nulog);
        // The place gets the common terminal term_resu instead of an empty pointer.
        tabneph[neqt] = &term_resu;
    }

    Trace("---- del_jonc_t2 fictifs de %d a %d", layout.first_fictive, layout.end() - 1);
    for (int place = layout.first_fictive; place < layout.end(); ++place) {
        const int neqt = access_equipment(access, place);
        Trace("----- del fictifs : term_resu => :%d ; tabeqt[ ] %d", place, neqt);
        const joncteur *trunk = trunk_on(neqt);
        if (trunk == nullptr) continue;
        if (trunk->zd.numfais != group) {
            Trace("trunkgrp_id = %d NOK to clean tabneph i_trk = %d", group, number_of(*trunk));
            continue;
        }
        free_ral_jonct(trunk->nulog);
        // Each fictive trunk has one place in this range, so its number is given back once, after
        // its call data.
        free_trunk_number(trunk->nulog);
        tabneph[neqt] = &term_resu;
    }
    Trace("---- fin del_jonc_t2  ind_itspyd %d", access);
    // This is done even when trunks of another group were left on the access. Counts and searches
    // by channel then pass it over until a group takes it again.
    tab_it_spyd[access].itspyd_subkind = unassigned;
    Trace("--- fin del_jonc_t2 fictifs");
}

void del_fictif_jonc_t0(int bus) {
    const int access = tb_acces_t0[bus];
    if (access == -1) return;
    Trace("----- del_fictif_jonc_t0 idx_t0 %d=> ind_itspyd %d ind_tabeqt %d", bus, access,
          tab_it_spyd[access].itspyd_block);
    // There is no test of the group here, unlike on a primary access: whatever trunk stands on the
    // bus is taken.
    for (int place = 1; place <= currMaxT0Trunk; ++place) {
        const int neqt = access_equipment(access, place);
        const joncteur *trunk = trunk_on(neqt);
        if (trunk == nullptr) continue;
        Trace("----- del_fictif_jonc_t0 ===>  pos %d; tabeqt[ ] %d=> nulog %d", place, neqt,
              number_of(*trunk));
        free_ral_jonct(trunk->nulog);
        // The fictive trunk on channel 1 also stands at place 3, and that of channel 2 at place 4.
        // Freeing numbers only beyond the channels keeps them from being given back twice.
        if (place > t0_channels) free_trunk_number(trunk->nulog);
        tabneph[neqt] = &term_resu;
    }
    tab_it_spyd[access].itspyd_subkind = unassigned;
    // Forgetting the access makes a second call for this bus do nothing, and cre_fictif_jonc_t0
    // refuses the bus until an access is entered for it again.
    tb_acces_t0[bus] = -1;
}

void update_category_t0(int number) {
    const donfais &group = trunk_group(number);
    // A bus without an access has -1 here, for which access_equipment finds no place.
    for (int bus = 0; bus < t0_buses; ++bus)
        if (group.t0_bus_map[bus]) set_category(tb_acces_t0[bus], 1, currMaxT0Trunk + 1, group);
}

void update_category_t2(int number) {
    const donfais &group = trunk_group(number);
    // With no fictive trunks the second range is empty, running from 31 up to but not including
    // 31, and only the channels are updated.
    const block_layout layout = group.is_comp == accesses_without_fictive_trunks
                                    ? block_layout{t2_channels, 31, 0}
                                    : primary_layout(group);
    for (const c_interface *each = &group.ocupjonc; each != nullptr; each = each->next) {
        if (each->is_empty()) continue;
        // The trunks of a group over IP are reached through the slots of the interface by their
        // numbers. For other groups the condition stops this loop at once.
        for (int index = 0; group.is_over_ip() && index < each->slot_count(); ++index)
            if (const struct_ocupjonc &slot = each->access.slots[index]; slot.has_trunk())
                reseaux[slot.nulog].zd.catjr = group.cat_signa;
        const int access = access_at(each->access.address);
        // Two ranges are used because the place of the signalling channel, 31 on a full T2 access,
        // lies between them and must be left out.
        set_category(access, 1, layout.channels + 1, group);
        set_category(access, layout.first_fictive, layout.end(), group);
    }
}

int FindNeqtCHFromBchannel(const access_address &address, int channel, bool t1) {
    const int access = access_at(address);
    if (access == -1 || tab_it_spyd[access].itspyd_subkind == unassigned) return -1;
    if (channel < 1 || channel > (t1 ? t1_channels : t2_last_channel)) return -1;
    if (!t1 && channel == t2_signalling_channel) return -1;

    // The signalling channel has no place among the channels, so those after it stand one lower:
    // on a T2, channel 17 is at place 16 and channel 31 at place 30. On a T1, channel and place
    // are equal.
    const int neqt = access_equipment(access, !t1 && channel > t2_signalling_channel ? channel - 1 : channel);
    const joncteur *trunk = trunk_on(neqt);
    const donfais *group = trunk == nullptr ? nullptr : record_at(faisceaux, trunk->zd.numfais);
    if (group == nullptr) return -1;
    if (group->typjo == typjo_t0) return half_call_on_bus(access, channel);
    // The equipment must be connected to the slot of this very channel; for channel 17 that is 17
    // * 4 + 1 = 69.
    const bool connected = it1_local[neqt] == time_slot_of(channel);
    // The maximum turns any negative answer of the search into the one value -1 that callers
    // expect.
    return group->typjo == typjo_t2 && connected
               ? std::max(group->ocupjonc.rech_neqt_ptdemi(address, channel), -1)
               : -1;
}

void set_lap_link_according_to_sip_acces(int coupler, int position, int number, bool mode_reseau, int group) {
    acces_zone *zone = zone_of_access(access_at({num_crystal_hybrid, coupler, position}));
    if (zone == nullptr) return;
    zone->network_mode = mode_reseau;
    // A group keeps the entry it already has; only a group without one takes the first free entry.
    auto entry = std::ranges::find(tab_LAP_SIP, group, &sip_group_laps::group);
    if (entry == tab_LAP_SIP.end()) entry = std::ranges::find(tab_LAP_SIP, -1, &sip_group_laps::group);
    // Accesses 1 and 2 share pair 0, 3 and 4 share pair 1. If no entry was found, the index is one
    // past the end.
    const int index = static_cast<int>(entry - tab_LAP_SIP.begin()), pair = (number - 1) / 2;
    // Indexing comes before the writes through `entry`, so that a full table traps here and
    // nothing is written past its end.
    sip_lap_pair &laps = tab_LAP_SIP[index].pairs[pair];
    (mode_reseau ? laps.network_side : laps.user_side) = zone->lap;
    entry->group = static_cast<std::int16_t>(group);
    // The count follows the access entered last, so it covers all the pairs when the numbers are
    // entered in rising order.
    entry->pair_count = static_cast<std::int16_t>(pair + 1);
    zone->sip_group_entry = static_cast<std::int16_t>(index);
}

void clean_tab_LAP_SIP(int group) {
    for (sip_group_laps &entry : tab_LAP_SIP)
        if (entry.group == group) entry = {};
}

void release_it(int first, int last) {
    // Both ends of the run are included, and entries without equipment are skipped.
    for (int entry = first; entry <= last; ++entry)
        if (tabeqt[entry] != -1) it1_local[tabeqt[entry]] = no_time_slot;
}

void release_it_bus(const access_address &address, int count) {
    const int access = access_at(address), block = tab_it_spyd[access].itspyd_block;
    Trace("%s :  %d-%d-%d\n", "release_it_bus ", address.crystal, address.coupler, address.position);
    Trace("-- ind_eqt_cpl:%d, ind_itspyd:%d, ind_tabeqt:%d, neqph:%d",
          varcpl_rout[address.crystal][address.coupler].ind_eqt_cpl, access, block, tabeqt[block]);
    // The access itself, at the start of the block, is counted in `count` but keeps its slot: a
    // count of 3 frees the two entries after it.
    release_it(block + 1, block + count - 1);
}

void delete_hyb_atm(const access_address &address) {
    // This is a reference into tabeqt, so the last assignment empties the entry itself and a
    // second call for the same address returns at once.
    std::int32_t &neqt = tabeqt[varcpl_rout[address.crystal][address.coupler].ind_eqt_cpl + address.position];
    if (neqt == -1) return;
    // The zone is found through the equipment number, so it is freed while that number is still
    // held.
    freetel(access_zone_on(neqt));
    release_neqt(neqt);
    tabadrphy[neqt] = released_address;
    neqt = -1;
}

access_counts nb_acces_num() {
    return count_accesses([](int protocol) { return protocol != unassigned; });
}

access_counts nb_acces_ktx() {
    return count_accesses([](int protocol) { return protocol == private_network_protocol; });
}

int count_sip(int type, int asso_cr) {
    std::int32_t rows = 0;
    // The count is used only if the statement succeeded; the two values fill the question marks in
    // the order given.
    return sql2("SELECT COUNT (*) INTO FROM ADRFICT WHERE type=? AND asso_cr=?;", {rows}, {type, asso_cr}) ==
                   sql_done
               ? rows
               : 0;
}

// Attendants in their groups, with consoles and keys; entities with their week; hunt groups.
#include "attendant/attendants.h"
#include "attendant/consoles/console_keys.h"
#include "attendant/hunt_groups.h"
#include "hardware/board_types.h"
#include "schema/attendants.h"
#include "schema/groups.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"

namespace {

void add_distribution_table(site &s, int type, int index, int group) {
    s.row<cdt_table>([&](auto &row) {
        row.cdt_type = type;
        row.cdt_idx = index;
        row.cdt_grp = group;
        row.nightOvfMCDU = row.nightMCDU1 = s.stations[analog_sets].number(1);
        row.dayMCDU1 = number(attendant_group_numbers, group);
    });
}

void add_console(site &s, int console, int group) {
    constexpr int wired_console = 1, ip_console = 12, dialling_key = 9;
    const int nulog = s.all_stations() + console;
    const bool over_ip = console % 2 != 0;
    s.plan(number(console_numbers, console), tsl_local, local_attendant, console);
    s.plan(number(logical_console_numbers, console), tsl_service, service_logical_attendant, console);
    add_distribution_table(s, 0, console, group);
    if (over_ip) add_fictive_address(s, nulog);
    s.row<attendant_table>([&](auto &row) {
        row.networkId = console;
        row.grpNetworkId = group;
        row.nulog = nulog;
        row.numan = number(console_numbers, console);
        row.stationType = over_ip ? ip_console : wired_console;
        put_at(row, over_ip ? place{} : take_terminal(s, jq32_board));
        row.langue = 1;
        row.codsecre = "7319";
        row.entity_nbr = console % s.entities;
    });
    // Each of the first keys takes the calls of one entity.
    s.rows<att_key_table>(12, [&](auto &row, int n) {
        const bool takes_calls = n < 3;
        row.att_id = console;
        row.key_id = 1 + n;
        row.key_type = takes_calls ? console_call_key : dialling_key;
        row.entity1 = row.entity2 = row.entity3 = row.entity4 = -1;
        row.entity5 = row.entity6 = row.entity7 = row.entity8 = -1;
        if (takes_calls) {
            row.entity1 = (console + n) % s.entities;
            row.PCOTs1 = 15;
        } else {
            row.chiftp = outside_number(n);
        }
    });
    if (over_ip) return;
    s.rows<ydl_store_table>(12, [&](auto &row, int n) {
        row.att_id = console;
        row.store_idx = 1 + n;
        row.info = outside_number(n);
    });
    s.row<ydl_data_table>([&](auto &row) {
        row.att_id = console;
        row.logo = "Welcome";
    });
}

// Open from eight to six on every day.
void add_entity(site &s, int entity, int group) {
    constexpr int night = 0, day = 1, overflow_blocks = 64;
    s.plan(number(entity_numbers, entity), tsl_service, service_entity, entity);
    s.row<entity_table>([&](auto &row) {
        row.entity_id = entity;
        row.name = formatted("Company %d", entity);
        row.attgrp_manager = group;
        row.overflowonrtg = entity <= overflow_blocks ? entity : 0;
        row.dayrtg1 = number(attendant_group_numbers, group);
        row.nightrtg1 = s.stations[digital_sets].number(entity);
        row.u_pubtg_wdial = row.n_pubtg_wdial = entity % 13;
        row.password = "7319";
        row.langue = 1;
        row.vmail_id = 255;
        row.ldap_directory = -1;
    });
    s.row<nttabv_table>([&](auto &row) { row.entity_id = entity; });
    s.row<nttsel_table>([&](auto &row) { row.entity_id = entity; });
    const auto fill_day = [&](auto &row, int weekday) {
        row.entity_id = entity;
        row.indjour = weekday;
        row.heure_1 = 8;
        row.heure_2 = row.heure_3 = row.heure_4 = 18;
    };
    s.rows<entbascul_table>(7, [&](auto &row, int weekday) {
        fill_day(row, weekday);
        row.eta_out_1 = day;
        row.eta_out_2 = row.eta_out_3 = row.eta_out_4 = night;
    });
    s.rows<entbascul2_table>(7, [&](auto &row, int weekday) {
        fill_day(row, weekday);
        row.eta_in_1 = day;
        row.eta_in_2 = row.eta_in_3 = row.eta_in_4 = night;
    });
}

// A group overflows into the next, five in a chain.
void add_hunt_groups(site &s) {
    s.rows<tabgpbx_table>(s.hunt_groups, [&](auto &row, int group) {
        s.plan(number(hunt_group_numbers, group), tsl_local, local_hunt_group, group);
        row.pbx_number = group;
        row.name_pbx = formatted("Desk %d", group);
        row.mcduapp = number(hunt_group_numbers, group);
        row.idx_acc = plain_hunt_group;
        row.debor = group % 5 != 4 && group + 1 < s.hunt_groups;
        if (row.debor != 0) row.mcdudeb = number(hunt_group_numbers, group + 1);
    });
    s.rows<setgpbx_table>(s.hunt_groups * members_of_a_hunt_group, [&](auto &row, int nulog) {
        row.pbx_number = s.hunt_group_of(nulog);
        row.set_pbx = number(station_numbers, nulog);
        row.range_pbx = 1 + nulog % members_of_a_hunt_group;
    });
}

// The hunt groups that distribute their calls; the first member of each supervises it.
void add_reception_groups(site &s) {
    const station_range &sets = s.stations[reception_sets];
    for (int first = 0; first < sets.count; first += members_of_a_hunt_group) {
        const int group = s.hunt_group_of(sets.nulog(first)), reception = group - first_reception_group;
        const int members = std::min(members_of_a_hunt_group, sets.count - first);
        std::string cells;
        for (int member = 0; member < members; ++member)
            cells += formatted("%-9s", sets.number(first + member).c_str());
        s.plan(number(hunt_group_numbers, group), tsl_local, local_hunt_group, group);
        s.row<tabgpbx_table>([&](auto &row) {
            row.pbx_number = group;
            row.mcduapp = number(hunt_group_numbers, group);
            row.idx_acc = reception;
        });
        s.row<gacc_table>([&](auto &row) {
            row.gacc_id = reception;
            row.nbposacc = members;
            row.mcdurespon = sets.number(first);
            row.mcdurvg = number(hunt_group_numbers, 0);
        });
        s.row<tabafsupac_table>([&](auto &row) {
            row.gacc_id = reception;
            row.stations1 = cells;
        });
        s.row<stn_gacc_table>([&](auto &row) {
            row.gacc_id = reception;
            row.stn_number = row.stn_base = members;
            row.stations1 = cells;
        });
    }
}

}  // namespace

void add_attendants(site &s) {
    constexpr int entities_of_a_new_database = 2;
    const int groups = s.share(80);
    s.rows<att_grp_table>(groups, [&](auto &row, int group) {
        s.plan(number(attendant_group_numbers, group), tsl_local, local_attendant_group, group);
        add_distribution_table(s, 1, group, group);
        row.networkId = group;
        row.numan = number(attendant_group_numbers, group);
        row.grpName = formatted("Attendants %d", group);
        row.maxCalls = 5;
    });
    for (int console = 0; console < s.consoles; ++console) add_console(s, console, console % groups);
    for (int entity = entities_of_a_new_database; entity < s.entities; ++entity)
        add_entity(s, entity, entity % groups);
    add_hunt_groups(s);
    add_reception_groups(s);
    s.rows<guidar_table>(s.share(255), [&](auto &row, int n) {
        row.guidar_id = n;
        row.nuguid = 70;
        row.noannu = number(hunt_group_numbers, n % s.hunt_groups);
    });
    s.rows<diff_grp_table>(s.share(10), [&](auto &row, int n) {
        row.group_nbr = 1 + n;
        row.nb_mcdu = 1;
        row.mcdu_set1 = s.stations[digital_sets].number(n);
    });
}

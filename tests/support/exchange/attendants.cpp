// Attendants in their groups, with consoles and keys; entities with their week.
#include "attendant/attendants.h"
#include "attendant/call_distribution.h"
#include "attendant/consoles/console_keys.h"
#include "attendant/entities.h"
#include "hardware/board_types.h"
#include "schema/attendants.h"
#include "schema/ip_phones.h"
#include "support/exchange/site.h"
#include "terminals/phones/console_kinds.h"
#include "terminals/set_traits.h"
#include "terminals/stations/sub_devices.h"
#include "translator/number_classes.h"

namespace {

// Type 0 is used for a console and type 1 for a group, each with its own index. By day the calls
// go to the number of the group, by night to an analog set.
void add_distribution_table(site &s, int type, int index, int group) {
    s.row<cdt_table>([&](auto &row) {
        row.cdt_type = type;
        row.cdt_idx = index;
        row.cdt_grp = group;
        row.nightOvfMCDU = row.nightMCDU1 = s.stations[analog_sets].number(1);
        row.dayMCDU1 = number(attendant_group_numbers, group);
    });
}

// The first keys take the calls of entities, the next those of the console and of a trunk group; then come
// stations and numbers in turn.
void add_console_key(site &s, att_key_table &row, int console, int key) {
    // Three keys with eight slots each give a console room for 24 entities.
    constexpr int keys_of_entities = 3, every_call_of_an_entity = 15, calls_of_the_console = 0x203F;
    const std::pair<cql_smallint *, cql_smallint *> slots[] = {
        {&row.entity1, &row.PCOTs1}, {&row.entity2, &row.PCOTs2}, {&row.entity3, &row.PCOTs3},
        {&row.entity4, &row.PCOTs4}, {&row.entity5, &row.PCOTs5}, {&row.entity6, &row.PCOTs6},
        {&row.entity7, &row.PCOTs7}, {&row.entity8, &row.PCOTs8}};
    row.att_id = console;
    row.key_id = key;
    row.label = formatted("Key %d", key);
    // The count starts where the keys before this one left off and rises only for slots that
    // serve, so no entity comes twice on a console. With 10 entities, key 1 has eight, key 2 has
    // two and the other slots get -1.
    int served = (key - 1) * std::ssize(slots);  // by the keys and slots before
    for (const auto &[entity, calls] : slots) {
        // Each console starts 16 entities after the one before, so neighbours overlap. With 100
        // entities, console 0 has 0 to 23 and console 1 has 16 to 39; the remainder takes later
        // consoles back to the first entities.
        const bool serves = key <= keys_of_entities && served < s.entities;
        *entity = serves ? (16 * console + served++) % s.entities : -1;
        *calls = serves ? every_call_of_an_entity : 0;
    }
    // Key 4 is a call key like the three before it, but its entity slots are all -1 and the calls
    // are set for the key itself.
    if (key <= keys_of_entities + 1) {
        row.key_type = console_call_key;
        if (key > keys_of_entities) row.PCOTs = calls_of_the_console;
    } else if (key == keys_of_entities + 2) {
        row.key_type = console_trunk_group_key;
        // This has to follow the loop, which has just put -1 into entity1.
        row.entity1 = row.info = 0;
    } else {
        constexpr console_key_type in_turn[] = {console_station_key, console_number_key, console_service_key,
                                                console_value_key};
        // The keys from 6 on begin in the middle of the list: 6 is a service key, 7 a value key, 8
        // a station key and 9 a number key. Value keys are left without a number.
        row.key_type = in_turn[key % std::size(in_turn)];
        if (row.key_type != console_value_key)
            row.chiftp = number(station_numbers, (console + key) % s.all_stations());
    }
}

// The consoles are of each kind in turn. Those that take modules have as many keys as can be programmed.
void add_console(site &s, int console, int group) {
    // Equipment numbers of consoles follow those of all stations. Steps of 11 through the kinds
    // reach each of them, given enough consoles, as long as the count of kinds is no multiple of
    // 11.
    const int nulog = s.all_stations() + console, kind = (1 + 11 * console) % std::ssize(console_kinds);
    const typterm type = att_station_to_typterm(kind);
    const bool over_ip = isIP_Attendant(kind) || isQEV_J365_Attendant(kind);
    const int modules = isJQ_XJ2(type) ? aom_40_keys : no_aom;
    // A console is reached by two numbers, one for itself and one as a logical attendant. The
    // phone book entry below belongs to the second.
    s.plan(number(console_numbers, console), tsl_local, local_attendant, console);
    s.plan(number(logical_console_numbers, console), tsl_service, service_logical_attendant, console);
    add_distribution_table(s, 0, console, group);
    if (over_ip) add_fictive_address(s, nulog);
    s.row<attendant_table>([&](auto &row) {
        row.networkId = console;
        row.grpNetworkId = group;
        row.nulog = nulog;
        row.numan = number(console_numbers, console);
        row.stationType = kind;
        // A console over IP gets an empty place and a made-up address instead. Only the others use
        // up a terminal of a digital board, as take_terminal is not called for the rest.
        put_at(row, over_ip ? place{} : take_terminal(s, jq32_board));
        row.AOM1_typ = row.AOM2_typ = row.AOM3_typ = modules;
        row.langue = 1;
        row.codsecre = "7319";
        row.entity_nbr = console % s.entities;
        if (isJQ_DWM_IPAttendant(kind)) row.Associated_Set = s.stations[ip_sets].number(console);
    });
    s.row<phoneb_table>([&](auto &row) {
        row.Mcdu = number(logical_console_numbers, console);
        row.S_Name = formatted("Desk %d", console);
        row.Index_abr = -1;
    });
    const int keys =
        std::min(Number_Keys_Without_AOM(type) + 3 * infoKeyNumber(modules), last_programmed_key);
    // Keys are numbered from 1, so the cut at last_programmed_key makes that key the last one
    // possible.
    s.rows<att_key_table>(keys, [&](auto &row, int n) { add_console_key(s, row, console, 1 + n); });
    if (isJQ_DWM_IPAttendant(kind) || isQEV_J365_Attendant(kind))
        s.row<qev_param_table>([&](auto &row) { row.nulog = nulog; });
    // The stores and the logo belong to these kinds alone, so anything meant for all consoles has
    // to stand above this line.
    if (!isJQ_YDLorDWMAttendant(kind)) return;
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

// Open from eight to six on every day; every third follows its attendants instead.
void add_entity(site &s, int entity, int group) {
    constexpr int night = 0, day = 1;
    s.plan(number(entity_numbers, entity), tsl_service, service_entity, entity);
    s.row<entity_table>([&](auto &row) {
        row.entity_id = entity;
        row.name = formatted("Company %d", entity);
        row.attgrp_manager = group;
        // The first entities have an overflow block each, with the number of the entity. Those
        // above overflow_blocks get 0.
        row.overflowonrtg = entity <= overflow_blocks ? entity : 0;
        row.dayrtg1 = number(attendant_group_numbers, group);
        row.nightrtg1 = s.stations[digital_sets].number(entity);
        row.u_pubtg_wdial = row.n_pubtg_wdial = entity % 13;
        row.password = "7319";
        row.langue = 1;
        row.vmail_id = 255;
        row.ldap_directory = entity % 2 == 0 ? 1 : -1;
        row.etat_arr = row.etat_dep = state_of_manager;
        // This marks the entities 4, 9, 14 and so on, and only they get an extension.
        row.Is_Crg = entity % 5 == 4;
        if (row.Is_Crg != 0) row.extn1 = s.stations[digital_sets].number(entity);
    });
    s.row<nttabv_table>([&](auto &row) { row.entity_id = entity; });
    s.row<nttsel_table>([&](auto &row) { row.entity_id = entity; });
    if (entity % 3 == 0) return;
    // A day has four times of change and needs two. The last three all stand at 18 with the state
    // night, so the spare ones change nothing.
    const auto fill_day = [&](auto &row, int weekday) {
        row.entity_id = entity;
        row.indjour = weekday;
        row.heure_1 = 8;
        row.heure_2 = row.heure_3 = row.heure_4 = 18;
    };
    // Both tables hold the same week, one for the outgoing state and one for the incoming. They
    // are different types with different state columns, which is why only the common part is in
    // fill_day.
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

}  // namespace

void add_attendants(site &s) {
    constexpr int entities_of_a_new_database = 2;
    const int groups = s.share(max_attendant_groups);
    s.set_dimension(config_entities, s.entities);
    s.rows<att_grp_table>(groups, [&](auto &row, int group) {
        s.plan(number(attendant_group_numbers, group), tsl_local, local_attendant_group, group);
        add_distribution_table(s, 1, group, group);
        row.networkId = group;
        row.numan = number(attendant_group_numbers, group);
        row.grpName = formatted("Attendants %d", group);
        row.maxCalls = 5;
    });
    for (int console = 0; console < s.consoles; ++console) add_console(s, console, console % groups);
    // The entities 0 and 1 are there already, so the count starts behind them and s.entities is
    // the total with these two. Consoles and entities are dealt out to the groups in turn, which
    // needs at least one group.
    for (int entity = entities_of_a_new_database; entity < s.entities; ++entity)
        add_entity(s, entity, entity % groups);
}

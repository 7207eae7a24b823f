// Stations of every kind with their keys, repertories and names; the hotel's rooms and guests among them.
#include "schema/stations.h"
#include "hardware/board_types.h"
#include "schema/dect.h"
#include "schema/keys.h"
#include "support/exchange/site.h"
#include "terminals/keys/keys.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

constexpr int analog_board = 3, on_no_board = -1;

struct kind_of_set {
    station_kind kind;
    int type, board, keys;
    bool over_ip = false;
    typ_ACDTyp role = acd_none;
};
constexpr kind_of_set kinds_of_sets[] = {
    {digital_sets, xj2_3g_set, jq32_board, 40},
    {analog_sets, 12, analog_board, 0},
    {older_ip_sets, ip_phone_137, on_no_board, 40, true},
    {ip_sets, 152, on_no_board, 40, true},
    {sip_extensions, 159, on_no_board, 2, true},
    {sip_devices, 142, on_no_board, 0},
    {handsets, gap_set, on_no_board, 2},
    {remote_extensions, 145, on_no_board, 2},
    {isdn_sets, 67, jq32_board, 0},
    {reception_sets, xj2_set, jq32_board, 40},
    {hotel_rooms, 12, analog_board, 0},
    {hotel_guests, 12, on_no_board, 0},
    {operator_sets, xj2_set, on_no_board, 40, false, acd_professional},  // its agent has its place
    {supervisors, xj2_set, on_no_board, 40, false, acd_supervisor},
    {agents, xj2_set, on_no_board, 40, false, acd_agent},
};

// The columns that only some kinds have; `n` counts the stations of the kind.
void fill_role(site &s, poste_table &row, station_kind kind, int n) {
    switch (kind) {
        case isdn_sets:
            s.row<s0bus_table>([&](auto &bus) {
                bus.cristal = row.crystal;
                bus.coupler = row.coupler;
                bus.position = row.position;
                bus.nulog_def = row.nulog;
            });
            break;
        case hotel_rooms:
            row.fonct_pos = 1;
            row.func_moc = hotel_room;
            row.typ_suit = 1;
            if (n < s.stations[hotel_guests].count) row.encadenado = s.stations[hotel_guests].nulog(n);
            break;
        case hotel_guests:
            row.fonct_pos = 1;
            row.func_moc = hotel_guest;
            row.ngrhot = 1 + n % 30;
            break;
        case operator_sets:
            row.mcdu_logag = s.stations[agents].number(n);
            break;
        case agents:
            if (n < s.stations[operator_sets].count) {
                row.mcdu_logag = s.stations[operator_sets].number(n);
                put_at(row, take_terminal(s, jq32_board));
            }
            [[fallthrough]];
        case supervisors:
            row.no_agent = row.nulog - s.stations[supervisors].first;
            break;
        case analog_sets:
            if (n % 10 != 0) break;
            row.renvoi = forwarded_at_once;
            row.typdest = 0;
            row.numdest = s.stations[digital_sets].number(n);
            break;
        default:
            break;
    }
}

void add_station(site &s, const kind_of_set &set, int n) {
    const int nulog = s.stations[set.kind].nulog(n), hunt_group = s.hunt_group_of(nulog);
    const std::string own = number(station_numbers, nulog);
    s.plan(own, tsl_local, local_station, nulog);
    if (set.over_ip) add_fictive_address(s, nulog);
    s.row<poste_table>([&](auto &row) {
        row.nulog = nulog;
        row.numan = own;
        row.dtyterm = set.type;
        put_at(row, set.board == on_no_board ? place{} : take_terminal(s, set.board));
        row.AOM1_typ = set.keys > 20;
        row.typ_acd = set.role;
        row.codsecre = "7319";
        row.langue = 1 + nulog % 3;
        row.catptt = 2;
        row.centfrai = nulog % 2000;
        row.n_standard = nulog % s.entities;
        row.tituvolr = nulog % 2 == 0 ? 1 : no_voice_mail;
        row.pickup_id = set.kind == digital_sets ? nulog / 8 : -1;
        row.renvoi = row.typdest = not_forwarded;
        row.no_agent = row.encadenado = row.suiv_suit = row.ext_gw = -1;
        row.pres_pbx = hunt_group != -1;
        if (hunt_group != -1) row.mcdupbx = number(hunt_group_numbers, hunt_group);
        fill_role(s, row, set.kind, n);
    });
    s.row<phoneb_table>([&](auto &row) {
        row.Mcdu = own;
        row.S_Name = row.S_Name_Annu = "Martin " + own;
        row.F_Name = row.F_Name_Annu = "Claude";
        row.Index_abr = -1;
    });
}

// Two lines, a boss or secretary beside the set, and numbers to dial.
void add_keys(site &s, const kind_of_set &set, int n) {
    const station_range &kind = s.stations[set.kind];
    const std::string id = std::to_string(kind.nulog(n));
    s.rows<keyboard_table>(set.keys, [&](auto &row, int index) {
        row.poste_id = id;
        row.key_id = std::to_string(index + 1);
        if (index < 2) {
            row.key_type = function_key;
            row.genrtou = multi_line_key;
            row.mcdutou = kind.number(n);
            row.octet2 = index + 1;
        } else if (index == 2 && set.role == acd_none) {
            row.key_type = function_key;
            row.genrtou = n % 2 == 0 ? boss_key : secretary_key;
            row.mcdutou = kind.number(n ^ 1);
            row.octet2 = 3;
        } else {
            row.key_type = number_key;
            row.chiftp = index % 2 == 0 ? kind.number(n + index) : outside_number(n + index);
            if (index % 4 == 0) row.mnemo = "Office";
        }
    });
    if (set.keys > 0) s.row<tabral_table>([&](auto &row) { row.poste_id = kind.nulog(n); });
    if (!is_one_of(set.kind, {digital_sets, analog_sets, older_ip_sets, handsets, hotel_rooms})) return;
    s.rows<repert_table>(3, [&](auto &row, int index) {
        row.poste_id = id;
        row.key_id = std::to_string(index + 1);
        row.numero = outside_number(n + index);
        row.mnemo = "Home";
    });
}

void add_mobile_sets(site &s) {
    s.rows<cordless_table>(s.stations[handsets].count, [&](auto &row, int n) {
        row.poste_id = std::to_string(s.stations[handsets].nulog(n));
        row.registered = 1;
        row.ipui_n = formatted("0 1 2 %d %d", n / 256, n % 256);
        row.ipui =
            formatted("16 0 0 0 0 0 %d %d", n / 1000 % 10 * 16 + n / 100 % 10, n / 10 % 10 * 16 + n % 10);
        row.uak = "5ec2e75ec2e75ec2e75ec2e75ec2e700";
    });
    s.rows<remote_extension_table>(s.stations[remote_extensions].count, [&](auto &row, int n) {
        row.poste_id = std::to_string(s.stations[remote_extensions].nulog(n));
        row.remote_ext_number = formatted("0612%06d", n);
    });
}

void add_services(site &s) {
    const station_range &sets = s.stations[digital_sets];
    constexpr int watchers = 10;
    s.rows<tabsuperv_table>(s.share(1500) * watchers, [&](auto &row, int n) {
        row.mcdu_vised = sets.number(n / watchers);
        row.mcdu_visor = sets.number(n / watchers + 1 + n % watchers);
        row.key_id = 10 + n % watchers;
        row.num_tab_vised = 1 + n / watchers;
        row.num_tab_viseur = -1;
    });
    s.rows<tabsupf_table>(s.share(150), [&](auto &row, int n) {
        constexpr int supervised_trunk_group = 5;
        row.supfj_id = 1 + n;
        row.typ_vise = supervised_trunk_group;
        row.n_vise = n;
        row.n_viseur = sets.nulog(n);
    });
    s.rows<interph_table>(s.share(1000), [&](auto &row, int n) {
        row.poste_id = sets.nulog(n);
        row.mcdu1 = sets.number(n + 1);
    });
    s.rows<tabalarm_table>(s.share(10), [&](auto &row, int n) {
        row.alarm_id = 1 + n;
        row.alarm_mcdu = sets.number(n);
    });
    s.rows<zena_lnk_table>(s.share(500), [&](auto &row, int n) {
        row.main_set = sets.number(2 * n);
        row.assist = sets.number(2 * n + 1);
        row.mobile = formatted("0613%06d", n);
    });
    s.rows<ralbit_table>(sets.count, [&](auto &row, int n) {
        row.nulog = sets.nulog(n);
        row.bit = 1;
    });
    s.row<funcprof_table>([&](auto &row) {
        row.set_type = xj2_set;
        row.key_func = 1;
        row.mcdu = sets.number(0);
    });
    s.rows<tabcei_table>(s.share(100), [&](auto &row, int n) {
        row.numlog = sets.nulog(n);
        row.no_touche = 1;
        row.numan = "112";
        row.nom_cei = "Fire";
    });
}

// They have six digits, and come in no order.
void add_personal_numbers(site &s) {
    constexpr int length_at = 1103;
    s.patch("DONGES.dat", length_at, "\6");
    s.rows<pin_table>(s.share(16'000), [&](auto &row, int n) {
        row.mcdu = number(station_numbers, n);
        row.pin = formatted("%06d", n * 7919 % 1'000'000);
    });
}

}  // namespace

void add_stations(site &s) {
    for (const kind_of_set &set : kinds_of_sets)
        for (int n = 0; n < s.stations[set.kind].count; ++n) {
            add_station(s, set, n);
            add_keys(s, set, n);
        }
    add_mobile_sets(s);
    add_services(s);
    add_personal_numbers(s);
}

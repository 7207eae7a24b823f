// Charging, group calls, what outside applications see, the messages of displays, and those who manage the
// exchange.
#include "base/fixed_file.h"
#include "check/scrambler.h"
#include "features/calls/call_restriction.h"
#include "schema/access_rights.h"
#include "schema/charging.h"
#include "schema/cti.h"
#include "schema/groups.h"
#include "schema/stations.h"
#include "schema/system.h"
#include "support/exchange/site.h"
#include "texts/languages.h"
#include "translator/number_classes.h"

namespace {

void add_charging(site &s) {
    constexpr int tariffs = 5, stages = 3;
    const int scales = s.share(200), areas = s.share(10'000);
    // The dimensions are the same counts that size the scale and area tables below, so change them
    // together.
    s.set_dimension(config_da_charge_scales, scales);
    s.set_dimension(config_daa_areas, areas);
    s.rows<tabnumaf_table>(s.share(9999), [](auto &row, int n) {
        row.numaf_idx = n;
        row.digit1 = n / 100;
        row.digit2 = n % 100;
    });
    // Eight day types of ten periods each, with times that start again from 0 in each day type.
    // Row 37 is day type 3, period 8, time 840, tariff 3.
    s.rows<dahours_table>(80, [](auto &row, int n) {
        row.daytype_id = n / 10;
        row.period_id = 1 + n % 10;
        row.time = 120 * (n % 10);
        row.tariff = 1 + n % tariffs;
    });
    s.rows<danwd_table>(s.share(80), [](auto &row, int n) {
        row.year = n % 2 == 0 ? 2030 : 0;  // 0: every year
        // As 12 is even, the parity of n is also that of the month: even months get the fixed year
        // and odd ones every year. Months count from 0 here, days from 1, so row 25 is month 1,
        // day 3.
        row.month = n % 12;
        row.day = 1 + n / 12;
    });
    s.rows<dachgsc_table>(scales, [](auto &row, int n) {
        row.chargescale_id = 1 + n;
        row.stage1 = row.stage2 = 180;
    });
    // One row for each combination of scale, stage and tariff, the tariff changing fastest. Row 37
    // is scale 3, stage 2, tariff 3.
    s.rows<dachgsct_table>(scales * stages * tariffs, [](auto &row, int n) {
        row.chargescale_id = 1 + n / (stages * tariffs);
        row.stage_id = 1 + n / tariffs % stages;
        row.tariff_id = 1 + n % tariffs;
        row.numberofchargeunit = 1;
        row.duration = 60;
    });
    s.rows<daareas_table>(areas, [&](auto &row, int n) {
        // 7919 has no factor in common with 10,000, so the four digits differ for up to 10,000
        // areas, and the ranges come unsorted without overlapping. Area 2 gives 15838, thus 5838,
        // and runs from 058380 to 058389.
        row.minimumnumber = formatted("0%04d0", n * 7919 % 10'000);
        row.maximumnumber = formatted("0%04d9", n * 7919 % 10'000);
        row.chargescale_number = 1 + n % scales;
    });
}

// Group calls and radio conferences both size their tables by these, as row count and as divisor,
// so that each list or group is filled completely.
constexpr int members_of_a_list = 28, lists_of_a_group = 12;

void add_group_calls(site &s) {
    const station_range &sets = s.stations[digital_sets];
    const int lists = s.share(256);
    s.rows<conf_group_table>(lists * lists_of_a_group, [&](auto &row, int n) {
        row.group_id = n / lists_of_a_group;
        row.indice_of_list = n % lists_of_a_group;
        // There are as many groups as lists, and each list is used twelve times. With 256 lists,
        // row 300 is entry 0 of group 25 and names list 44.
        row.list_id = n % lists;
    });
    s.rows<conf_list_table>(lists * members_of_a_list, [&](auto &row, int n) {
        row.list_id = n / members_of_a_list;
        row.indice_in_list = n % members_of_a_list;
        row.no_member = sets.number(n);
    });
    s.rows<gfu_table>(s.share(2200), [](auto &row, int n) {
        row.gfu_nb = n;
        row.gfu_type_0 = row.gfu_type_11 = 1;
        row.gfu_abs_0 = n;
        row.gfu_abs_11 = n + 1;
    });
}

void add_radio_conferences(site &s) {
    constexpr int subscribers = 27, numbers_of_a_station = 27, largest_circuit = 6;
    const station_range &sets = s.stations[digital_sets];
    const int servers = s.share(30), profiles = s.share(384);
    s.rows<yrd_server_table>(servers, [&](auto &row, int n) {
        // The number goes into the numbering plan with the same index n as the server's row, so
        // that both mean the same server.
        s.plan(number(radio_server_numbers, n), tsl_local, local_conference_server, n);
        row.yrd_server_index = n;
        row.yrd_server_mcdu = number(radio_server_numbers, n);
        row.radio_channel_mcdu = s.stations[analog_sets].number(n);
        row.modulo = largest_circuit;
        row.operational = 1;
    });
    s.rows<yrd_server_list_table>(servers * subscribers, [&](auto &row, int n) {
        row.yrd_server_index = n / subscribers;
        row.subscriber_index = n % subscribers;
        row.subscriber_number = sets.number(n);
    });
    // At full size there are 32 * 12 = 384 entries, one for each profile. The remainder keeps the
    // entries within existing profiles when the shares round differently.
    s.rows<yrd_list_table>(s.share(32) * lists_of_a_group, [&](auto &row, int n) {
        row.list_id = n / lists_of_a_group;
        row.indice_of_profile = n % lists_of_a_group;
        row.profile_id = n % profiles;
    });
    s.rows<yrd_profile_table>(profiles * members_of_a_list, [&](auto &row, int n) {
        row.profile_id = n / members_of_a_list;
        row.indice_in_profile = n % members_of_a_list;
        row.no_member = sets.number(n);
    });
    s.rows<yrd_user_table>(s.share(100) * numbers_of_a_station, [&](auto &row, int n) {
        row.poste_id = sets.nulog(n / numbers_of_a_station);
        row.boucle_id = n % numbers_of_a_station;
        // The index n + 1 is above n / 27 for every row, so no station gets the number of its own
        // index. Row 28 is entry 1 of station 1 and holds the number of set 29.
        row.numero = sets.number(n + 1);
    });
}

// An application may connect to every station, and a recorder at the next node has all its lines in use.
void add_applications(site &s) {
    constexpr int recorder_node = own_node + 1, lines_of_a_board = 30;
    // This count must equal the number of rows written next, so both come from all_stations().
    s.run("UPDATE CLCNCTNN SET number = ?", {s.all_stations()});
    s.rows<clcnctn_table>(s.all_stations(), [](auto &row, int n) {
        // Both values are scrambled in place, hence the local copies, which go into the row only
        // afterwards. The logical number is scrambled as exactly two bytes, so n must fit in 16
        // bits.
        auto nulog = static_cast<std::int16_t>(n);
        std::string outside = outside_number(n);
        cryptData(&nulog, sizeof nulog);
        cryptString(outside);
        row.nulog = nulog;
        row.number = outside;
    });
    s.run("UPDATE CSTA SET nice_ass_node = ?", {recorder_node});
    s.rows<nice_record_table>(s.share(20 * lines_of_a_board), [&](auto &row, int n) {
        row.nice_node = recorder_node;
        row.nice_mcdu = s.far_station(n);
        row.nice_crystal = 1;
        // Boards and positions both count from 1: record 65 is position 6 of board 3.
        row.nice_board = 1 + n / lines_of_a_board;
        row.nice_position = 1 + n % lines_of_a_board;
    });
}

// The displays have all the languages that they can have. Each has four types of eight messages, complete or
// to be completed.
void add_display_texts(site &s) {
    constexpr int languages_at = 880;
    // Two bytes for each language, holding its number from 1 on. The record is filled in the loop
    // and then patched into the file in one piece.
    fixed_record numbers(2 * display_languages);
    for (int n = 0; n < display_languages; ++n) {
        numbers.put<std::int16_t>(2 * n, 1 + n);
        s.write(formatted("/KRV3data/str/%s_STU", language_of(1 + n).name.data()), "texts\n");
    }
    s.patch("DONGES.dat", languages_at, numbers.bytes());
    s.rows<pprg_msg_table>(s.share(display_languages * 4 * 8 * 2), [](auto &row, int n) {
        // The types run on from one language to the next, four for each, so the second language
        // has types 5 to 8. Each message comes twice, first with complete 0 and then with 1. Row
        // 37 is type 3, message 3, complete.
        row.msg_type = 1 + n / 16;
        row.msg_num = 1 + n / 2 % 8;
        row.complete = n % 2;
        row.message = "Back soon";
    });
}

// Stands in Index_abr in place of an index. Being negative, it cannot be mistaken for the index of
// an abbreviated number, which starts at 0.
constexpr int names_a_data_terminal = -2;

// The directory also names abbreviated numbers and data terminals.
void add_names(site &s) {
    s.rows<phoneb_table>(s.share(15'000), [](auto &row, int n) {
        row.Mcdu = number(abbreviated_numbers, n);
        row.S_Name = row.S_Name_Annu = "Supplier";
        row.Index_abr = n;
    });
    // The numbers must be built just as in add_terminals of data_network.cpp, or the names would
    // belong to no terminal.
    s.rows<phoneb_table>(s.data_terminals, [](auto &row, int n) {
        row.Mcdu = number(data_terminal_numbers, n);
        row.S_Name = "Printer";
        row.Index_abr = names_a_data_terminal;
    });
}

// An alarm has restricted the calls once, and every category of connection is known outside by its segment.
void add_restrictions(site &s) {
    s.run("UPDATE ROBINET SET nature = ? WHERE posture = 0", {int{alarms_may_restrict}});
    s.run("UPDATE ROBINET SET date_dactivation = ? WHERE posture = 3", {sql_date{2020, 5, 1}});
    // The categories must have rows already, as this only updates them. Each gets a value of its
    // own, counting down: category 0 has 1000, category 255 has 745.
    for (int category = 0; category < s.share(256); ++category)
        s.run("UPDATE CNXCLU SET seg_arrid = 1, seg_arrval = ? WHERE catcon_id = ?",
              {1000 - category, category});
}

// The first user has a right in every domain, the others in one. A new database has one station.
void add_administration(site &s) {
    constexpr int lists = 8, domains = 254;
    const auto user = [](int n) { return formatted("USER%d", n); };
    const int users = s.share(255);
    s.rows<access_user_table>(users, [&](auto &row, int n) {
        row.Identity = user(n);
        row.Validity = 1;
    });
    // Rows 0 to 253 give the first user domains 1 to 254, as max() holds the index at 0. Row 254
    // is then user 1 with domain 1, row 255 user 2 with domain 2, and the last row reaches the
    // last user.
    s.rows<user_right_table>(domains + users - 1, [&](auto &row, int n) {
        row.Identity = user(std::max(n + 1 - domains, 0));
        row.Domain = 1 + n % domains;
        row.Right = 2;
    });
    s.rows<access_station_table>(s.share(31), [](auto &row, int n) {
        row.Identity = formatted("DESK%d", n);
        row.Password = "s3cret7319";
        row.Liste = 1 + n % lists;
    });
    // Every list holds every user, so whichever list a station has, all of them are on it. With
    // 255 users, row 600 is user 90 on list 3.
    s.rows<access_list_user_table>(lists * users, [&](auto &row, int n) {
        row.Id_List = 1 + n / users;
        row.Type = 1;
        row.Username = user(n % users);
    });
    s.rows<snmpsup_table>(s.share(20), [](auto &row, int n) {
        row.name = formatted("watch%d", n);
        row.IPaddress = formatted("10.0.1.%d", 1 + n);
        row.v3username = "watch";
        row.community = row.v3userpassword = row.v3passphrase = "s3cret7319";
    });
    s.rows<tabincfilter_table>(s.share(100), [](auto &row, int n) { row.incident_number = 2000 + n; });
    s.rows<dxolog_table>(s.share(10), [](auto &row, int n) {
        row.name = formatted("remote%d", n);
        row.passwd = "s37319";
    });
}

// Its six parameters, and who may send and take the objects of one family.
void add_broadcast(site &s) {
    constexpr int family_of_stations = 890'002;
    // The family is a further id in the same table as the six parameters, and all of them get the
    // value 1.
    for (const int parameter : {1, 2, 3, 4, 5, 6, family_of_stations})
        s.row<broadcast_table>([&](auto &row) {
            row.param_id = parameter;
            row.param_value = 1;
        });
}

}  // namespace

// The stations must be set up before this, since group calls, conferences and applications take
// their numbers and counts from the site.
void add_features(site &s) {
    add_charging(s);
    add_group_calls(s);
    add_radio_conferences(s);
    add_applications(s);
    add_display_texts(s);
    add_names(s);
    add_restrictions(s);
    add_administration(s);
    add_broadcast(s);
}

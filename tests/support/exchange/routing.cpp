// How numbers leave and enter: route lists with their schedules, discriminators, abbreviated numbers, and the
// ranges that are dialled directly from outside.
#include "schema/routing.h"
#include "schema/access_rights.h"
#include "schema/numbering.h"
#include "schema/trunk_categories.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"

namespace {

// A new database has route list 0.
void add_route_list(site &s, int list) {
    constexpr int routes = 3;
    s.row<arsrl_table>([&](auto &row) {
        row.routelist = list;
        row.name = formatted("List %d", list);
    });
    s.row<arssrl_table>([&](auto &row) {
        row.routelist = list;
        row.subroutelist = 1;
    });
    for (int route = 1; route <= routes; ++route) {
        s.row<arsrls_table>([&](auto &row) {
            row.routelist = list;
            row.route = route;
            row.trunkgroup = (list + route) % s.trunk_groups;
            row.insdgt = "0";
            row.atm_id = -1;
        });
        s.row<arsrlq_table>([&](auto &row) {
            row.routelist = list;
            row.route = route;
        });
        s.row<arssrls_table>([&](auto &row) {
            row.routelist = list;
            row.subroutelist = 1;
            row.number = row.route = route;
        });
    }
}

void add_schedule(site &s, int schedule) {
    s.row<arssch_table>([&](auto &row) { row.schedule = schedule; });
    s.rows<arsschday_table>(7, [&](auto &row, int day) {
        row.schedule = schedule;
        row.day = 1 + day;
        row.timetable = 1;
    });
    s.rows<arstts_table>(2, [&](auto &row, int n) {
        row.schedule = schedule;
        row.timetable = row.subroutelist = 1;
        row.hour = 8 + 10 * n;
    });
}

void add_routes(site &s) {
    const int lists = s.share(4000, 3), schedules = s.share(100);
    for (int list = 1; list < lists; ++list) add_route_list(s, list);
    for (int schedule = 1; schedule <= schedules; ++schedule) add_schedule(s, schedule);
    s.rows<arscal_table>(s.share(12), [](auto &row, int month) {
        row.year = 2030;
        row.month = month;
        row.day = 1;
        row.day_type = 7;
    });
    s.rows<discr_table>(s.share(5000), [&](auto &row, int n) {
        row.id = n % 2;
        row.number = formatted("0%04d", n);
        row.area = 1 + n % 64;
        row.dgtnbr = 10;
        row.route = n % lists;
        row.scheduler = 1 + n % schedules;
    });
    s.rows<access_digit_table>(s.share(1000), [](auto &row, int n) {
        row.adt_ref = 1 + n;
        row.command = "I";
        row.sip_gateway = -1;
    });
}

void add_abbreviated_numbers(site &s) {
    const int count = s.share(15'000);
    s.run("UPDATE TBZONOAB SET nbr_noab = ? WHERE zone = -1", {count});
    s.rows<typnbab_table>(count, [&](auto &row, int n) {
        s.plan(number(abbreviated_numbers, n), tsl_local, local_abbreviated_number, n);
        row.numab_id = n;
        row.numero = outside_number(n * 7919 % count);
        row.deborde = row.pub_nb_plan = row.area_comp = -1;
    });
    s.rows<nbabip_table>(count / 100, [](auto &row, int n) {
        row.numab_id = n;
        row.IP_addr_4byt = formatted("10.8.0.%d", n);
    });
}

// Ranges of ten stations each, in the translator that a new database has and in one for each other node.
void add_direct_dialling(site &s) {
    const auto add_range = [&](did_table &table, int id, numbering inside, int n) {
        s.row(table, [&](auto &row) {
            row.id = id;
            row.size = 10;
            row.ext_deb = outside_number(inside + 10 * n);
            row.int_deb = number(inside, 10 * n);
        });
    };
    did_table own("DIDTRAD"), of_nodes("DIDNODE"), of_networks("DIDNET");
    for (int n = 0; n < s.all_stations() / 10; ++n) add_range(own, 0, station_numbers, n);
    s.rows<ntnoprfx_table>(s.other_nodes, [&](auto &row, int n) {
        row.net_nod = own_node + 1 + n;
        row.ope_num = outside_number(n);
        add_range(of_nodes, row.net_nod, numbers_of_other_nodes, n);
    });
    s.row<netprfx_table>([](auto &row) { row.net_nod = 1; });
    add_range(of_networks, 1, numbers_of_other_nodes, 0);
}

}  // namespace

void add_routing(site &s) {
    constexpr int local_features = 2, dpnss_address = 21;
    s.plan("590", tsl_prefix, local_features, dpnss_address);
    add_routes(s);
    add_abbreviated_numbers(s);
    add_direct_dialling(s);
    s.rows<callback_translation_table>(s.share(20), [](auto &row, int n) {
        row.start = formatted("A%02d", n);
        row.num_to_del = 1;
        row.num_to_add = "000";
    });
    s.rows<authorisation_code_table>(s.share(10), [](auto &row, int n) {
        row.bank_number = 1;
        row.bank_index = 1 + n;
        row.authorisation_code = formatted("7319%02d", n);
    });
    s.rows<subspn_table>(s.share(1000), [](auto &row, int n) {
        row.number = number(station_numbers, n);
        row.pnid = 1;
        row.pn = outside_number(n);
    });
    s.rows<freelist_table>(s.share(10), [](auto &row, int n) {
        row.name = formatted("Range %d", n);
        row.begin_range = number(station_numbers, 100 * n);
        row.end_range = number(station_numbers, 100 * n + 99);
    });
    s.rows<tabachde_table>(s.share(10), [](auto &row, int n) {
        row.routing_id = 1 + n;
        row.routing_number = outside_number(n);
    });
    s.rows<tabriso_table>(s.share(255), [](auto &row, int n) {
        constexpr int by_trunk_group = 252;
        row.riso_id = 1 + n;
        row.typ_riso = by_trunk_group;
        row.info_riso = n;
    });
    s.rows<tabsigr2_table>(s.share(1000), [](auto &row, int n) { row.call_number = formatted("1%04d", n); });
}

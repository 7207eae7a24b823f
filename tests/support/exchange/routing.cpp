// How numbers leave and enter: route lists with their schedules, discriminators, abbreviated numbers, and the
// ranges that are dialled directly from outside.
#include "schema/routing.h"
#include "schema/access_rights.h"
#include "schema/numbering.h"
#include "schema/trunk_categories.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"
#include "trunks/routing/routing_tables.h"

namespace {

// Where a table has members that hold rows, it has all its members, and one in so many of them is full.
constexpr int one_in = 100;
// Members 1, 101, 201 and so on are full. The remainder is 1 and not 0, so that a table numbered
// from 1 has a full member at its start.
constexpr bool is_full(int member) { return member % one_in == 1; }

void add_route_list(site &s, int list) {
    // A full list ends up with 10 routes in each of 8 sub lists, which is 80 rows in the last
    // table below. An ordinary one has 3 routes in a single sub list.
    const int routes = is_full(list) ? 10 : 3, sub_lists = is_full(list) ? 8 : 1;
    s.row<arsrl_table>([&](auto &row) {
        row.routelist = list;
        row.name = formatted("List %d", list);
    });
    s.rows<arssrl_table>(sub_lists, [&](auto &row, int n) {
        row.routelist = list;
        row.subroutelist = 1 + n;
    });
    for (int route = 1; route <= routes; ++route) {
        s.row<arsrls_table>([&](auto &row) {
            row.routelist = list;
            row.route = route;
            // The modulo keeps the group among those that exist: with 32 groups, route 3 of list
            // 40 uses group 11. Routes of one list follow each other through the groups.
            row.trunkgroup = (list + route) % s.trunk_groups;
            row.insdgt = "0";
            row.atm_id = -1;
        });
        s.row<arsrlq_table>([&](auto &row) {
            row.routelist = list;
            row.route = route;
        });
        s.rows<arssrls_table>(sub_lists, [&](auto &row, int n) {
            row.routelist = list;
            row.subroutelist = 1 + n;
            // Every sub list holds all the routes of its list, each at the position equal to its
            // route number.
            row.number = row.route = route;
        });
    }
}

// It has a time table for each day of the week and for both kinds of holidays.
void add_schedule(site &s, int schedule) {
    constexpr int days = 9, time_tables = 5;
    const int slices = is_full(schedule) ? 24 : 2;
    s.row<arssch_table>([&](auto &row) { row.schedule = schedule; });
    s.rows<arsschday_table>(days, [&](auto &row, int day) {
        row.schedule = schedule;
        row.day = day;
        // Days 0 to 8 use tables 1, 2, 3, 4, 5, 1, 2, 3, 4, so each table is in use and some serve
        // two days.
        row.timetable = 1 + day % time_tables;
    });
    s.rows<arstts_table>(time_tables * slices, [&](auto &row, int n) {
        row.schedule = schedule;
        row.timetable = 1 + n / slices;
        // Sub list 1 is the one that every list made by add_route_list has, full or not.
        row.subroutelist = 1;
        // The slices divide the day evenly, so their number must divide 24. A full schedule has
        // one for each hour, and an ordinary one has them at 0 and 12.
        row.hour = n % slices * (24 / slices);
    });
}

// A new database has the first route lists and names of discriminators; an American one also has the numbers
// of the first discriminator.
void add_routes(site &s) {
    const int lists = s.share(4000, 6), schedules = s.share(100), names = s.rows_of("DISCRNAME");
    // Lists count from 0, so the number of rows already there is the first free number. If there
    // are enough of them, none is added.
    for (int list = s.rows_of("ARSRL"); list < lists; ++list) add_route_list(s, list);
    for (int schedule = 1; schedule <= schedules; ++schedule) add_schedule(s, schedule);
    s.rows<arscal_table>(s.share(80), [](auto &row, int n) {
        row.year = 2030;
        // The month changes fastest: entry 13 has month 1 and day 2. No date comes twice, and 80
        // entries need no day beyond 7.
        row.month = n % 12;
        row.day = 1 + n / 12;
        // Types 7 and 8 are the last two of the nine days that add_schedule fills.
        row.day_type = 7 + n % 2;
    });
    // If the table has rows, discriminator 0 is taken as present and left as it is. Names are
    // checked apart from that, as more of them may exist than discriminators.
    for (int id = s.rows_of("DISCR") == 0 ? 0 : 1; id < s.share(256); ++id) {
        if (id >= names)
            s.row<discrname_table>([&](auto &row) {
                row.id = id;
                row.name = formatted("Area %d", id);
            });
        // Discriminator 1 is the large one because number 0 may have come with the database. Its
        // numbers run from 00000 to at most 09999, so four digits after the zero are enough.
        s.rows<discr_table>(id == 1 ? s.share(10'000) : 10, [&](auto &row, int n) {
            row.id = id;
            row.number = formatted("0%04d", n);
            row.area = 1 + n % 64;
            row.dgtnbr = 10;
            // Route lists count from 0 and schedules from 1, hence the different forms. Both
            // moduli stay within what was made above.
            row.route = n % lists;
            row.scheduler = 1 + n % schedules;
        });
    }
    s.rows<access_digit_table>(s.share(1000), [](auto &row, int n) {
        row.adt_ref = 1 + n;
        row.command = "I";
        row.sip_gateway = -1;
    });
}

void add_abbreviated_numbers(site &s) {
    constexpr int called_over_ip = 6;
    const int count = s.share(15'000);
    // The row of zone -1 is expected to exist, so its count is changed to match the rows added
    // below.
    s.run("UPDATE TBZONOAB SET nbr_noab = ? WHERE zone = -1", {count});
    s.rows<typnbab_table>(count, [&](auto &row, int n) {
        // The last argument is the numab_id of the row being filled, which is how the dialled
        // number leads to it.
        s.plan(number(abbreviated_numbers, n), tsl_local, local_abbreviated_number, n);
        row.numab_id = n;
        // Multiplying by a prime scatters the outside numbers. With 15,000 entries, entry 1 takes
        // 7919 and entry 2 takes 838. No two entries share one, unless the count is 7919 itself.
        row.numero = outside_number(n * 7919 % count);
        // The first hundredth is called over IP, and exactly these entries get an address in the
        // next table. Fewer than 100 entries give none.
        row.discrim = n < count / 100 ? called_over_ip : 0;
        row.deborde = row.pub_nb_plan = row.area_comp = -1;
    });
    s.rows<nbabip_table>(count / 100, [](auto &row, int n) {
        row.numab_id = n;
        row.IP_addr_4byt = formatted("10.8.0.%d", n);
    });
}

// Ranges of eight numbers, for the descriptors of numbering plans and for each other node and network. A new
// database has the first of the tables and 33 descriptors.
void add_direct_dialling(site &s) {
    // Ranges start at 0, 8, 16 and so on, so they leave no gap and do not overlap. The outer and
    // inner starts advance together. The largest table can have 2000 ranges, covering 16,000
    // numbers, and any other has two.
    const auto add_ranges = [&](did_table &table, int id, numbering inside, bool is_largest) {
        constexpr int size = 8;
        for (int n = 0; n < (is_largest ? s.share(2000) : 2); ++n)
            s.row(table, [&](auto &row) {
                row.id = id;
                row.size = size;
                row.ext_deb = outside_number(inside + size * n);
                row.int_deb = number(inside, size * n);
            });
    };
    // One class serves three tables and takes the name when constructed, so these objects are
    // passed to s.row instead of being chosen by type.
    did_table own("DIDTRAD"), of_nodes("DIDNODE"), of_networks("DIDNET");
    const int tables = s.share(100);
    add_ranges(own, 0, station_numbers, true);
    s.rows<didname_table>(tables - 1, [&](auto &row, int n) {
        row.id = 1 + n;
        row.name = formatted("Site %d", n);
        add_ranges(own, row.id, station_numbers, false);
    });
    s.rows<npd_table>(s.share(100), [&](auto &row, int n) {
        // The descriptors that come with a database take 0 to 32.
        row.id = 33 + n;
        row.name = formatted("Site %d", n);
        // Tables 0 to tables - 1 all exist by now, and the modulo keeps the reference among them.
        row.incoming_did = row.outgoing_did = n % tables;
        row.install_number = outside_number(n);
    });
    s.rows<ntnoprfx_table>(s.other_nodes, [&](auto &row, int n) {
        row.net_nod = own_node + 1 + n;
        row.ope_num = outside_number(n);
        add_ranges(of_nodes, row.net_nod, numbers_of_other_nodes, n == 0);
    });
    s.rows<netprfx_table>(s.networks - 1, [&](auto &row, int n) {
        row.net_nod = 1 + n;
        add_ranges(of_networks, row.net_nod, numbers_of_other_nodes, n == 0);
    });
}

// A new database has the first country, and in some countries its rules.
void add_callback(site &s) {
    constexpr int rules = 20;
    const int countries = s.share(256), first = s.rows_of("CBTRANS") == 0 ? 0 : 1;
    s.rows<callback_translation_country>(countries - 1, [](auto &row, int n) {
        row.cb_index = row.countryCode = 1 + n;
        row.countryName = formatted("Country %d", n);
    });
    // Rules begin at country 0 only if CBTRANS was empty. With first = 1, row 45 is rule A05 of
    // country 3. The first rule of each country is the one called DEF.
    s.rows<callback_translation_table>((countries - first) * rules, [&](auto &row, int n) {
        row.cb_index = first + n / rules;
        row.start = n % rules == 0 ? "DEF" : formatted("A%02d", n % rules);
        row.num_to_del = 1;
        row.num_to_add = "000";
    });
}

// Each gathers trunk groups, numbers and stations in turn.
void add_risos(site &s) {
    constexpr int records = 32;
    constexpr riso_type types[] = {riso_value, riso_number, riso_station};
    s.rows<tabriso_table>(s.share(255) * records, [&](auto &row, int n) {
        row.riso_id = 1 + n / records;
        row.enr_id = n % records;
        // The type follows the overall row number. As 32 is no multiple of 3, the next riso starts
        // with another type: the first begins with a value, the second with a station.
        row.typ_riso = types[n % std::size(types)];
        row.info_riso = 1 + n % 10;
        row.mcdu_riso = s.stations[digital_sets].number(n);
    });
}

// Only a French database comes without them.
void add_business_categories(site &s) {
    constexpr int modes = 4;
    // Existing rows are left alone, and nothing is added to them.
    if (s.rows_of("CATBUS") != 0) return;
    access_category_table table("CATBUS");
    for (int n = 0; n < s.share(32) * modes; ++n)
        s.row(table, [&](auto &row) {
            row.id = n / modes;
            row.mode = n % modes;
            row.type = 1;
        });
}

}  // namespace

void add_routing(site &s) {
    constexpr int local_features = 2, dpnss_address = 21;
    s.plan(dpnss_prefix, tsl_prefix, local_features, dpnss_address);
    add_routes(s);
    add_abbreviated_numbers(s);
    add_direct_dialling(s);
    add_callback(s);
    add_risos(s);
    add_business_categories(s);
    s.rows<authorisation_code_table>(s.share(51), [](auto &row, int n) {
        constexpr int of_a_bank = 6;
        // Banks hold six codes each. The 51 codes of the largest exchange fill eight banks and put
        // three in the ninth.
        row.bank_number = 1 + n / of_a_bank;
        row.bank_index = 1 + n % of_a_bank;
        row.authorisation_code = formatted("7319%02d", n);
    });
    s.rows<subspn_table>(s.all_stations(), [](auto &row, int n) {
        row.number = number(station_numbers, n);
        row.pnid = 1;
        row.pn = outside_number(n);
    });
    s.rows<freelist_table>(s.share(100), [](auto &row, int n) {
        row.name = formatted("Range %d", n);
        // Ranges are a hundred numbers long and adjoin: range 2 runs from station number 200 to
        // 299.
        row.begin_range = number(station_numbers, 100 * n);
        row.end_range = number(station_numbers, 100 * n + 99);
    });
    s.rows<tabachde_table>(s.share(255), [](auto &row, int n) {
        row.routing_id = 1 + n;
        row.routing_number = outside_number(n);
    });
    s.rows<tabsigr2_table>(s.share(10'000),
                           [](auto &row, int n) { row.call_number = formatted("1%04d", n); });
}

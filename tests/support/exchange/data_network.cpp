// Data terminals with their groups, adapters, modems and services.
#include "support/exchange/data_network.h"

#include "hardware/board_types.h"
#include "schema/data.h"
#include "schema/groups.h"
#include "schema/stations.h"
#include "support/exchange/racks.h"
#include "support/exchange/sets.h"
#include "translator/number_classes.h"

namespace {

// The first group serves reception, over all its channels.
void add_groups(site &s, int groups) {
    constexpr int reception_channels = 11;
    s.rows<tabgtna_table>(groups, [&](auto &row, int n) {
        s.plan(number(data_group_numbers, n), tsl_data, data_group, n);
        row.gtna_id = n;
        row.gtna_mcdu = number(data_group_numbers, n);
        row.gacc = n == 0;
    });
    // Terminals are dealt to the groups by n % groups, so every multiple of groups falls in group
    // 0. With 15 groups, channel row 3 gets terminal 45, and 45 % 15 is 0. Channels past the last
    // terminal get -1.
    s.rows<tabgacc_table>(reception_channels, [&](auto &row, int n) {
        row.voie_id = 1 + n;
        row.nlg_tn = n * groups < s.data_terminals ? n * groups : -1;
        row.tip_voie = 1;
    });
}

// Returns the place it took, so that the data terminal and its adapter are recorded at the same
// one. Each call uses up a terminal and writes a row, so it must run once per adapter.
place add_adapter(site &s, int adapter) {
    const place at = take_terminal(s, jq32_board);
    s.row<tabtmdata_table>([&](auto &row) {
        put_at(row, at);
        row.tm_nulog = adapters_of(s).first + adapter;
        row.subdevice_v24_1 = 1;
        row.subdevice_Z = adapter % 2;
    });
    return at;
}

// The first ones hang on adapters, the next on digital sets, the others on data boards.
place place_of_terminal(site &s, int n) {
    if (n < adapters_of(s).count) return add_adapter(s, n);
    // Cannot go below zero, as smaller n have returned above. With 100 adapters and 20 data ports,
    // terminals 100 to 119 get the ports, and from 120 on they take places on data boards.
    const std::size_t port = n - adapters_of(s).count;
    return port < s.data_ports.size() ? s.data_ports[port] : take_terminal(s, data_board);
}

void add_terminals(site &s, int groups) {
    std::vector<int> owners;
    for_each_set(s, [&](station_kind kind, int n, const installed_set &) {
        if (owns_data_terminal(s, kind, n)) owners.push_back(s.stations[kind].nulog(n));
    });
    s.rows<tabdata_table>(s.data_terminals, [&](auto &row, int n) {
        s.plan(number(data_terminal_numbers, n), tsl_data, data_terminal, n);
        row.nulog = n;
        row.numan = number(data_terminal_numbers, n);
        put_at(row, place_of_terminal(s, n));
        row.mcduadt = number(data_group_numbers, n % groups);
        row.passwd = "7319";
        row.langue = 1;
        // The nth terminal belongs to the nth set that owns one, in the order of for_each_set.
        // Once the owners run out it is -1.
        row.ass_nulog = n < std::ssize(owners) ? owners[n] : -1;
    });
}

void add_modems(site &s) {
    constexpr int most_pools = 8, of_a_pool = 42;
    const int pools = s.share(most_pools);
    s.rows<tabfmodem_table>(pools, [](auto &row, int n) { row.fmodem_id = 1 + n; });
    // The row count is a multiple of pools, so all pools get equally many modems. With 8 pools,
    // row 17 is modem 3 of pool 2.
    s.rows<tabjmodem_table>(pools * s.share(of_a_pool, 1), [&](auto &row, int n) {
        row.fmodem_id = 1 + n % pools;
        row.jmodem_id = 1 + n / pools;
        row.nuloanal = s.stations[analog_sets].nulog(n);
        row.nulotna = n;
    });
}

void add_services(site &s) {
    constexpr int most_applications = 39;  // of 40 places
    s.rows<assext_table>(s.share(50), [](auto &row, int n) {
        row.assext_id = 1 + n;
        row.numero = outside_number(n);
    });
    s.rows<tabacc_table>(s.share(50), [](auto &row, int n) {
        row.acc_id = row.indexlogon = 1 + n;
        row.numero = outside_number(n);
        row.nomterm = formatted("Host %d", n);
        row.indexsetup = n;
        row.numfai = 1;
    });
    s.rows<tabdatappli_table>(s.share(most_applications), [](auto &row, int n) {
        row.appli_id = n;
        row.name = formatted("Listing %d", n);
    });
}

}  // namespace

station_range adapters_of(const site &s) { return {s.all_stations() + s.consoles, s.share(100)}; }

void add_data_network(site &s) {
    // Counted once for both calls below: the terminals refer to groups by n % groups, which must
    // be groups that have a row, and groups must not be zero.
    const int groups = s.share(15);
    add_groups(s, groups);
    add_terminals(s, groups);
    add_modems(s);
    add_services(s);
    add_x25(s);
    add_atm(s);
}

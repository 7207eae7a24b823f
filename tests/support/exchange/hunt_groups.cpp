// Sets that are called together: hunt groups, reception groups and broadcast groups.
#include "attendant/hunt_groups.h"

#include "attendant/hunting/station_cells.h"
#include "schema/groups.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"

namespace {

// A group overflows into the next, five in a chain. Nearly all are filled up with sets of other nodes.
void add_plain_group(site &s, int group) {
    constexpr int searches = 3;
    // Groups 1, 101, 201 and so on stay within this node.
    const bool of_network = group % 100 != 1;
    s.plan(number(hunt_group_numbers, group), tsl_local, local_hunt_group, group);
    s.row<tabgpbx_table>([&](auto &row) {
        row.pbx_number = group;
        row.name_pbx = formatted("Desk %d", group);
        row.mcduapp = number(hunt_group_numbers, group);
        row.idx_acc = plain_hunt_group;
        row.modcycle = group % searches;
        row.no_stand = group % s.entities;
        row.mcdumevo = number(voice_mail_numbers, 0);
        row.pbx_type = of_network ? network_hunt_group : 0;
        row.ref_node = own_node;
        // Groups 0 to 3 of each five pass their calls on and the fifth ends the chain. The very
        // last group has no successor and must not overflow either: of 12 groups, 10 leads to 11,
        // and 11 to none.
        row.debor = group % 5 != 4 && group + 1 < s.hunt_groups;
        if (row.debor != 0) row.mcdudeb = number(hunt_group_numbers, group + 1);
    });
    // The first positions go to this node's own stations, in consecutive blocks by group; a group
    // of the network fills the remaining positions with far stations. Positions count from 1, n
    // from 0.
    s.rows<setgpbx_table>(of_network ? hunt_positions : members_of_a_hunt_group, [&](auto &row, int n) {
        row.pbx_number = group;
        row.range_pbx = 1 + n;
        row.set_pbx = n < members_of_a_hunt_group
                          ? number(station_numbers, group * members_of_a_hunt_group + n)
                          : s.far_station(group * far_members_of_a_hunt_group + n);
    });
}

// Its first member supervises it, and a fifth only help on overflow, and of every ten one is merely assigned,
// like the future agent behind them.
void add_reception_group(site &s, int group, const std::vector<std::string> &members) {
    // Reception groups share the numbering of hunt groups but have an index of their own, counted
    // from first_reception_group, which links the rows below. The list of members may not be
    // empty, because its first entry is used, and must fit into the cells.
    const int reception = group - first_reception_group, count = std::ssize(members);
    station_cells cells;
    std::ranges::copy(members, cells.begin());
    // The cells are converted once, when the lambda is made, and the same two columns then go into
    // both tables that list the stations.
    const auto fill_stations = [&, columns = make_cql_field_from_stn(cells)](auto &row) {
        row.gacc_id = reception;
        row.stations1 = columns[0];
        row.stations2 = columns[1];
    };
    s.plan(number(hunt_group_numbers, group), tsl_local, local_hunt_group, group);
    s.row<tabgpbx_table>([&](auto &row) {
        row.pbx_number = group;
        row.mcduapp = number(hunt_group_numbers, group);
        row.idx_acc = reception;
        row.modcycle = reception % 2;
    });
    s.row<gacc_table>([&](auto &row) {
        row.gacc_id = reception;
        row.nbposacc = count;
        row.nbtypap = row.modcydeb = reception % 2;
        row.mcdurespon = members.front();
        row.mcdurvg = number(hunt_group_numbers, 0);
        row.mcdudis = row.mcduexc = s.stations[digital_sets].number(reception);
    });
    s.row<tabafsupac_table>(fill_stations);
    s.row<stn_gacc_table>([&](auto &row) {
        fill_stations(row);
        row.stn_number = count;
        row.stn_deb = count / 5;
        // What remains after the other roles. Of 20 members, 4 help on overflow, 2 are merely
        // assigned and one more is taken off, which leaves 13; a single member counts here itself.
        row.stn_base = count - count / 5 - count / 10 - (count > 1);
    });
}

void add_broadcast_groups(site &s) {
    constexpr int numbers_of_a_column = 18;
    s.rows<diff_grp_table>(s.share(12), [&](auto &row, int group) {
        row.group_nbr = group;
        int members = 0;
        for (cql_char *column : {&row.mcdu_set1, &row.mcdu_set2, &row.mcdu_set3, &row.mcdu_set4}) {
            std::string cells;
            // The count of members runs on from column to column, so each takes up where the one
            // before stopped. With 40 digital sets the columns get 18, 18, 4 and none; four full
            // ones hold 72. Every number is padded to nine characters to keep the cells aligned.
            for (int n = 0; n < numbers_of_a_column && members < s.stations[digital_sets].count; ++n)
                cells += formatted("%-9s", s.stations[digital_sets].number(group + members++).c_str());
            *column = sup_blank(cells.c_str());
        }
        row.nb_mcdu = members;
    });
}

}  // namespace

void add_hunt_groups(site &s) {
    for (int group = 0; group < s.hunt_groups; ++group) add_plain_group(s, group);
    const station_range &sets = s.stations[reception_sets];
    std::map<int, std::vector<std::string>> receptions;
    // An entry of the map arises only with its first member, so no group is empty. Members keep
    // the order of the sets, which decides who comes first and supervises.
    for (int n = 0; n < sets.count; ++n) receptions[s.hunt_group_of(sets.nulog(n))].push_back(sets.number(n));
    for (const auto &[group, members] : receptions) add_reception_group(s, group, members);
    add_broadcast_groups(s);
    constexpr int routes = 3;
    // Three routes for each guide: row 7 is route 1 of guide 2.
    s.rows<guidar_table>(routes * s.share(255), [&](auto &row, int n) {
        row.guidar_id = n / routes;
        row.achemi_id = n % routes;
        row.nuguid = first_guide;
        row.noannu = number(hunt_group_numbers, n % s.hunt_groups);
    });
}

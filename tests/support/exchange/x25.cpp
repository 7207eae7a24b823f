// X.25 on the digital accesses: outside networks, gunners, points with their circuits, and the numbers.
#include "schema/x25.h"

#include <algorithm>

#include "base/is_one_of.h"
#include "support/exchange/data_network.h"
#include "trunks/x25_area.h"

namespace {

constexpr int most_descriptors = 255, most_points = 245, most_gunners = 509;
constexpr int points_with_addresses = 8, addresses_of_a_point = 4;

// The numbers that a new database leaves to the points of TABDATAPT and X31DESC.
std::deque<int> free_points() {
    // 507 numbers less the seven named here leave exactly 500, which is most_points plus
    // most_descriptors, 245 + 255.
    std::deque<int> points;
    for (int point = 0; point <= 506; ++point)
        if (!is_one_of(point, {1, 4, 134, 136, 137, 138, 177})) points.push_back(point);
    return points;
}

// One on each access, as far as the links leave numbers.
void add_gunners(site &s) {
    // The second pass sees s.gunners as the first left it, so the limit holds for both together:
    // with 500 numbers used, only nine more rows are made.
    for (const auto &[accesses, type] :
         {std::pair{&s.primary_accesses, gunner_on_t2}, std::pair{&s.basic_accesses, gunner_on_t0}})
        s.rows<tabx25gun_table>(std::min<int>(std::ssize(*accesses), most_gunners - s.gunners),
                                [&, accesses = accesses, type = type](auto &row, int n) {
                                    const auto &[group, at] = (*accesses)[n];
                                    // Numbering goes on from the gunners already counted, and the
                                    // count is raised here for whoever comes next.
                                    row.nugun = ++s.gunners;
                                    row.Type = type;
                                    row.Crystal = at.crystal;
                                    row.Coupleur = at.coupler;
                                    row.Terminal_nbr = at.position;
                                    row.Num_TG = group;
                                    row.Gunner_activ = 1;
                                });
}

// The circuits take nearly all that the other records leave of the packet handler's area.
void add_point(site &s, int n, int point, int gunner, int network) {
    const int circuits = s.share(96);
    s.row<tabx25dtp_table>([&](auto &row) {
        row.point_id = point;
        row.gunner_id = gunner;
        row.Nupoint = row.Point_activ = 1;
        row.packet_net = network;
        row.Number_Of_PVC = circuits;
        // The same test decides below whether address rows are written, so the flag and the rows
        // agree.
        row.add_list = n < points_with_addresses;
    });
    s.rows<x25add_table>(n < points_with_addresses ? addresses_of_a_point : 0, [&](auto &row, int address) {
        // Unique over all points: address 3 of the point with n = 2 gets 11, and the outside
        // number comes from that id.
        row.x25add_id = n * addresses_of_a_point + address;
        row.desc_id = point;
        row.desc_list_id = address;
        row.packet_net = network;
        row.address = outside_number(row.x25add_id);
    });
    s.rows<x25pvc_table>(circuits, [&](auto &row, int circuit) {
        row.gunner_id = gunner;
        row.Nupoint = 1;
        row.PVC_Number = row.Remote_PVC_Number = 1 + circuit;
    });
}

void add_points(site &s) {
    // Read before add_gunners raises the count. Networks and points both count from this number,
    // so the nth of each belongs to the same gunner.
    const int first_gunner = s.gunners + 1, networks = s.share(250);
    add_gunners(s);
    s.rows<x25net_table>(networks, [&](auto &row, int n) {
        row.net_id = n;
        row.gunner_id = first_gunner + n;
        row.net_name = formatted("Public %d", n);
    });
    std::deque<int> points = free_points();
    // Points take their numbers from the front of the list; the descriptors start at index 245
    // however few points there are, so the two never meet, and the last possible descriptor takes
    // index 499 of 500.
    for (int n = 0; n < s.share(most_points); ++n) add_point(s, n, points[n], first_gunner + n, n % networks);
    s.rows<x31desc_table>(s.share(most_descriptors), [&](auto &row, int n) {
        row.x31_id = n;
        row.desc_id = points[most_points + n];
        row.gunner_id = default_points_gunner;
        row.distant_address = outside_number(n);
    });
}

void add_numbers(site &s) {
    constexpr int physical_addresses = 256;
    const int numbers = s.share(150'000);
    s.rows<x25did_table>(numbers, [](auto &row, int n) {
        row.application = n % 2;
        row.external = outside_number(n);
        row.internal = formatted("37%06d", n);
    });
    s.rows<x25paddr_table>(numbers, [](auto &row, int n) {
        row.external = outside_number(n);
        // Number 300 leads to address 44. Only the first 256 numbers are main ones, so a physical
        // address has one main number at most.
        row.internal = n % physical_addresses;
        row.main_addr = n < physical_addresses;
    });
    s.rows<x25iaddr_table>(numbers, [&](auto &row, int n) {
        row.external = outside_number(n);
        // Several outside numbers lead to one terminal once n passes s.data_terminals, which must
        // not be 0, so the terminals have to be counted before this runs.
        row.internal = number(data_terminal_numbers, n % s.data_terminals);
    });
    s.rows<x25cmd_table>(s.share(200), [](auto &row, int n) {
        row.id = n;
        row.command = "(call host)";
    });
    s.rows<tabx25prfx_table>(s.share(32), [](auto &row, int n) {
        row.pref_id = n;
        row.info_str = outside_number(n);
    });
    // These use pref_id 0 to 2 a second time; type_long tells them from the rows above.
    s.rows<tabx25prfx_table>(3, [](auto &row, int n) {
        row.pref_id = n;
        row.type_long = 1;
        row.info_str = std::to_string(n);
    });
}

// A new database has the number of this network's.
void add_packet_handlers(site &s) {
    const auto add = [&](int network, int node) {
        s.row<tabx25pkhd_table>([&](auto &row) {
            row.reseau = network;
            row.noeud = node;
            // The node is raised by one so that -1 gives zeros: network 2 gives 7002000, and node
            // 5 of network 0 gives 7000006.
            row.PH_mcdu = formatted("7%03d%03d", network, node + 1);
        });
    };
    for (int network = 1; network < s.networks; ++network) add(network, -1);
    for (int node = own_node; node <= own_node + s.other_nodes; ++node) add(0, node);
}

}  // namespace

void add_x25(site &s) {
    add_points(s);
    add_numbers(s);
    add_packet_handlers(s);
}

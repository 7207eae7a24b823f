/*
 * Holds one table that says, for a type and a range of subtypes, which fields describe what a
 * number designates and what their values stay below. kind_of_answer searches it from the top, so
 * the order of the rows is part of the rule. The limits are functions rather than plain numbers,
 * so that the maxima of the system are taken when a limit is asked for and fixed bounds fit in the
 * same columns.
 */
#include "translator/answer_kinds.h"

#include "check/dimensions.h"
#include "check/maxima.h"
#include "features/group_call_sizes.h"

namespace {

using enum answer_kind::field;

// Gives a fixed bound the same form as the limits that are taken from the maxima. The bound itself
// is outside: below<100> lets 99 through and stops 100. is_below tests no lower end, so a negative
// value passes.
template <int n>
int below() {
    return n;
}
// One is added where the maximum is itself a value that may occur: with currMaxUser at 500, 500
// passes. A limit without the addition, such as abbreviated(), stops one short of its maximum.
int users() { return currMaxUser + 1; }
int abbreviated() { return currMaxAbbrev; }
int data_terminals() { return currMaxTermData + 1; }
int entities() { return currMaxEntity; }
int racks() { return currMaxNbCrist + 1; }
int networks() { return currMaxNetwork; }
int conference_servers() { return currMaxYrdServers; }
constexpr answer_kind::limit trunk_groups = below<first_link>;
constexpr answer_kind::limit nodes_or_groups = below<last_link>;  // what a network's number leads through

// The highest value that a 16-bit subtype can hold, so that a row from 0 up to it takes them all.
constexpr std::uint16_t any_subtype = 65535;
constexpr int of_route = with_info | with_aux4 | aux5_byte;

// Type, first and last subtype, fields, and the limits of with_info, of the subtype and of aux4.
constexpr answer_kind kinds[] = {
    {tsl_local, 0, 0, with_info, below<100>},
    {tsl_local, local_station, local_station, with_info | with_ext3, users},
    {tsl_local, 2, 2, with_info, users},
    {tsl_local, 3, 3, with_info, below<251>},
    {tsl_local, 4, 4, with_info, below<500>},
    {tsl_local, local_abbreviated_number, local_abbreviated_number, with_info, abbreviated},
    {tsl_local, local_abbreviated_area, local_abbreviated_area, with_info, below<32>},
    {tsl_local, 7, 7, with_info, below<81>},
    {tsl_local, 13, 14, with_info, below<200>},
    {tsl_local, 15, 15, with_info, below<150>},
    {tsl_local, 16, 16, with_info, conference_servers},
    {tsl_local, 17, 17, with_info, below<1000>},
    {tsl_local, 18, 18, with_info, below<1500>},
    {tsl_local, 19, 19},

    {tsl_data, 0, 0, with_info, data_terminals},
    {tsl_data, 1, 1, with_info, below<40>},
    {tsl_data, 2, 2, with_info, below<15>},
    {tsl_data, data_abbreviated_number, data_abbreviated_number, with_info, abbreviated},
    {tsl_data, data_abbreviated_area, data_abbreviated_area, with_info, below<32>},
    {tsl_data, 6, 6},

    {tsl_x25, 0, 0, with_info, below<512>},
    {tsl_x25, 1, 1, with_info, below<100>},
    {tsl_x25, 2, 2, with_info, below<32>},
    {tsl_x25, 3, 3, with_info, below<2>},

    {tsl_prefix, 0, 0, entry, below<18>},
    {tsl_prefix, 1, 1, entry, below<3>},
    {tsl_prefix, 2, 2, entry, below<44>},
    {tsl_prefix, 3, 3, entry, below<45>},
    {tsl_prefix, 4, 4, entry, below<10>},
    {tsl_suffix, 0, 14},
    {tsl_suffix, 16, 16},
    {tsl_suffix, 0, any_subtype, answers_only},
    {4, 0, 0, entry, below<2>},
    {tsl_equipment, 0, any_subtype, info_byte | with_aux1 | aux2_byte, below<29>, racks},

    {tsl_network, 0, any_subtype, with_info | with_aux4 | with_aux5 | with_ext3 | network_marks,
     nodes_or_groups, networks},
    {tsl_network_prefix, 0, any_subtype, with_info | with_aux4 | with_ext3 | network_marks, nodes_or_groups,
     networks},
    {tsl_open_network_prefix, 0, any_subtype, with_info | with_ext3 | network_marks | answers_only,
     nodes_or_groups, networks},

    {tsl_service, 0, 0, entry, below<2>},
    {tsl_service, 1, 3},
    {tsl_service, 4, 4, with_info, users},
    {tsl_service, 5, 5, with_info, below<255>},
    {tsl_service, 6, 6},
    {tsl_service, 7, 7, with_info, below<251>},
    {tsl_service, 8, 8, with_info, below<81>},
    {tsl_service, 9, 9},
    {tsl_service, 10, 11, dropped_info, users},
    {tsl_service, 12, 12, with_info, entities},
    {tsl_service, 13, 13},
    {tsl_service, service_equivalent, service_equivalent, with_target},
    {tsl_service, 16, 17},
    {tsl_service, 18, 18, with_info | aux4_byte},
    {tsl_service, 19, 19, with_info},
    {tsl_service, 20, 20, with_info, entities},
    {tsl_service, 21, 21},
    {tsl_service, 22, 22, with_info},
    {tsl_service, 23, 23, info_byte},
    {tsl_service, 24, 26, with_info},
    {tsl_service, 28, 28},

    {tsl_route, 0, 3, of_route, trunk_groups, nullptr, below<1000>},
    {tsl_route, 4, 4, of_route},
    {tsl_route, 5, 6, of_route | with_aux3, trunk_groups, nullptr, below<1000>},
    {tsl_route, 7, 10, with_info, below<8>},
    {tsl_route, 11, 12, with_info | with_aux3, below<8>},
    {tsl_route, route_open_prefix, route_open_prefix, of_route, trunk_groups},

    {tsl_vpn, 0, 2, rows_only},
    {tsl_vpn, 3, 4, with_info | with_aux3 | with_aux4},
    {tsl_vpn, 5, 5, with_info},
    {tsl_direct_route, 0, any_subtype, with_info | with_aux4, nodes_or_groups, networks, below<8>},
    {tsl_called_filter, 0, any_subtype, with_info},
    {tsl_entity, 0, any_subtype, with_info, entities},
    {17, 0, any_subtype},
};

}  // namespace

// The first row that fits wins, so narrow rows must stand before one that spans all subtypes of
// their type: tsl_suffix 3 ends at the row from 0 to 14, while 15 falls through to the row with
// answers_only. Subtype 4 of tsl_x25 fits no row and gives null, as does a negative subtype. The
// result points into the constant table, so it stays valid and is not to be freed.
const answer_kind *kind_of_answer(int type, int subtype) {
    for (const answer_kind &kind : kinds)
        if (kind.type == type && subtype >= kind.first_subtype && subtype <= kind.last_subtype) return &kind;
    return nullptr;
}

/*
 * Derives sizes and highest numbers from the database by walking whole tables and adding up or
 * comparing as the rows pass. Each function opens its own row object and keeps its result in a
 * local variable, so they share no state and may run in any order. The highest numbers and sums
 * start at 0, which is what an empty table gives. Tables read through read_trunks also report a
 * failed opening, but the caller still gets 0.
 */
#include "setup/database_counts.h"

#include <algorithm>
#include <cstdio>

#include "check/dimensions.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "schema/accesses.h"
#include "schema/boards.h"
#include "schema/data.h"
#include "schema/numbering.h"
#include "schema/stations.h"
#include "schema/trunks.h"

namespace {

// What the boards of some kinds of coupler carry.
struct board_capacity {
    std::initializer_list<int> kinds;
    int trunks, jq_stations;
};
// A kind belongs in one row only: the loop in number_jq_trunk does not stop at a match, so a
// repeated kind would be counted twice.
constexpr board_capacity capacities[] = {
    {{3, 4, 21, 22, 29}, 30, 0},
    {{88}, 60, 0},
    {{63}, 24, 0},
    {{2}, 16, 0},
    {{80}, 16, 32},
    {{6}, 0, 32},
    {{7, 8, 16, 17, 23, 31, 32, 41, 42, 43, 44, 85}, 8, 0},
};

// Reads a table of trunks; one that cannot be opened is said so, since too small a size loses calls.
void read_trunks(cql_table &row, const char *name, row_action visit) {
    if (read_rows(row, visit) < 0) std::printf("\n pb open %s table \n", name);
}

}  // namespace

database_boards number_jq_trunk() {
    database_boards found;
    hardconf_table row;
    read_rows(row, [&] {
        const t_cmip_board type = row.cpl_type;
        if (!has_trait(type, board_trait::keeps_all_ip)) found.all_ip = false;
        const int kind = cmip_krv3_board_type(type);
        for (const board_capacity &capacity : capacities) {
            if (!is_one_of(kind, capacity.kinds)) continue;
            // The trait overrides the table: such a board of kind 3 adds 36, not 30.
            found.nb_jonct_on_board += has_trait(type, board_trait::carries_36_trunks) ? 36 : capacity.trunks;
            found.number_stations_jq += capacity.jq_stations;
        }
    });
    return found;
}

int max_act_id() {
    int highest = 0;
    class_rack_table row;
    read_rows(row, [&] {
        // The racks behind the last crystal have migrated into one of the others.
        if (row.rack_id <= last_crystal) highest = std::max<int>(highest, row.rack_id);
    });
    return highest;
}

int max_nulog() {
    int highest = 0;
    poste_table station;
    // Stations and data terminals are compared in one maximum: highest 120 and 45 give 120.
    read_rows(station, [&] { highest = std::max<int>(highest, station.nulog); });
    tabdata_table data_terminal;
    read_rows(data_terminal, [&] { highest = std::max<int>(highest, data_terminal.nulog); });
    return highest;
}

int max_nulog_jonct() {
    int highest = 0;
    tabjonc_table row;
    read_trunks(row, "tabjonc", [&] { highest = std::max<int>(highest, row.nulog); });
    return highest;
}

int number_ktx_link() {
    int links = 0;
    tablink_table row;
    read_trunks(row, "tablink", [&] { ++links; });
    return links;
}

int max_hybridAccess() {
    int accesses = 0;
    hybridbus_table row;
    // The comparison adds 1 or 0, so rows with acces_id 1 are left out.
    read_trunks(row, "hybridbus", [&] { accesses += row.acces_id != 1; });
    return accesses;
}

int number_of_SIP_KTXIP() {
    int trunks = 0;
    adrfict_table row;
    read_trunks(row, "ardfict", [&] {
        // Types 4 with asso_cr 0, 4 with asso_cr 7, and 5 add 4 + 62 + 62 = 128.
        if (row.type == 4 && row.asso_cr == 0)
            trunks += 4;
        else if (row.type == 4 || row.type == 5)
            trunks += 62;
    });
    return trunks;
}

int fFindMaxAbvInDB() {
    int highest = 0;
    tbzonoab_table row;
    // Start plus length: 100 and 50 give 150, one past the last index, 149.
    read_rows(row, [&] { highest = std::max(highest, row.index_deb + row.nbr_noab); });
    return highest;
}

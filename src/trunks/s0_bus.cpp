/*
 * Creates S0 buses and finds them again by crystal, coupler and position. A bus sits either
 * directly on a trunk board, whose access already exists, or behind a digital set, where
 * cre_s0_bus first creates an access and stores it in the set's port record. From the access both
 * ways lead to a bus_zone, whose s0 part marks it as a bus and holds its users. tb_bus_s0 lists
 * the access of each bus, with -1 for a free entry.
 */
#include "trunks/s0_bus.h"

#include <algorithm>

#include "base/byte.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "hardware/jq_positions.h"
#include "terminals/ralpost.h"
#include "trunks/digital_access.h"

namespace {

constexpr int cpl_pra_with_buses = 3;  // a primary access, and three buses behind it
constexpr int channels_of_bus = 9;     // on a board of its own
constexpr int type_with_own_protocol = 2, own_protocol = 9;

// A bus behind a digital set has an access and a block of equipment numbers of its own.
s0_bus_answer create_access_of_set(const s0bus_table &row, const coupleur_rout &board, std::int32_t &access) {
    // access refers to the port record of the set, so this assignment is also what lets
    // find_s0_bus reach the bus later.
    access = find_itspyd_free();
    if (access < 0) return s0_bus_no_access;
    const int block = find_tabeqt_nb_in_used_bloc(currMaxUsgS0_JQ);
    if (block < 0) return s0_bus_no_block;
    tab_it_spyd[access].itspyd_block = block;
    if (!ini_eqt_phy_bus(block, row.cristal, row.coupler, row.position, currMaxUsgS0_JQ))
        return s0_bus_no_number;
    if (!ini_T0S0(bus_on_set, access, row.position, board.cpl_type)) return s0_bus_no_memory;
    // The loop leaves out the first number of the block. With a block at 100 and 4 numbers it
    // covers 101 to 103.
    for (int entry = block + 1; entry < block + currMaxUsgS0_JQ; ++entry)
        it1_local[tabeqt[entry]] = no_time_slot;
    return s0_bus_created;
}

// The access of the bus behind a digital set, null for a position that has no set.
std::int32_t *access_behind_set(const coupleur_rout &board, int position) {
    // Both values are checked before they form an index into tabeqt. The result is a pointer so
    // that cre_s0_bus can write the access through it, while find_s0_bus only reads it.
    if (board.ind_eqt_cpl < 0 || position < 0 || position >= jq_positions) return nullptr;
    const int link = tabeqt[board.ind_eqt_cpl + position];
    return tab_jq.contains(link) ? &tab_jq_typ[find_tabjq_typ(link) + device_s0_port].neqt : nullptr;
}

// Links between nodes have buses too, but stations are found on these boards only.
bool has_stations_on_buses(int kind, int position) {
    // Position 0 of the primary board is the primary access itself, so its buses start at 1.
    return (kind == cpl_bra && position >= 0 && position <= 7) ||
           (kind == cpl_pra_with_buses && position >= 1 && position <= 3);
}

}  // namespace

// Looks for a free entry before anything is created, so a full table is refused without using up
// an access or memory.
s0_bus_answer cre_s0_bus(const s0bus_table &row) {
    constexpr int last = 1;  // the table has an entry more than there may be buses
    const auto free = std::find(tb_bus_s0.begin(), tb_bus_s0.end(), -1);
    // The last entry must stay unused. In a table of 5, a free entry at index 3 leaves 5 - 3 = 2
    // and is accepted, one at index 4 leaves 1 and is refused; so is finding none, which leaves 0.
    if (tb_bus_s0.end() - free <= last) return s0_bus_none_free;

    const coupleur_rout &board = varcpl_rout[row.cristal][row.coupler];
    const bool behind_set = board.type_cpl == CPL_JQ;
    int access = -1;
    if (behind_set) {
        std::int32_t *own = access_behind_set(board, row.position);
        if (own == nullptr) return s0_bus_no_equipment;
        const s0_bus_answer answer = create_access_of_set(row, board, *own);
        if (answer != s0_bus_created) return answer;
        access = *own;
    } else {
        access = access_at({row.cristal, row.coupler, row.position});
    }

    bus_zone *bus = bus_of_access(access);
    if (bus == nullptr) return s0_bus_no_equipment;
    // An s0 part that exists already is used again, and ini_fan_s0 then clears its users and
    // calls.
    if (bus->s0 == nullptr) bus->s0 = newtel<zdon_n3>();
    if (bus->s0 == nullptr) return s0_bus_no_memory;
    ini_fan_s0(*bus);
    bus->s0->type = byte(row.it_tps_b1);
    bus->s0->timers = {row.t302, row.t303, row.t305, row.t307, row.t308, row.t309, row.t310, row.t312};
    bus->s0->behind_set = behind_set;
    bus->s0->nulog_def = row.nulog_def;
    bus->s0->catexpbus = row.catexpbus;
    bus->s0->permanent_layer1 = low_bit(row.permanent_layer1);
    // The number of the bus is its index in tb_bus_s0. The entry itself is written at the very
    // end, so every earlier return leaves it free.
    bus->bus = static_cast<std::int16_t>(free - tb_bus_s0.begin());
    it_spyd &record = tab_it_spyd[access];
    record.itspyd_kind = access_s0;
    // Buses of type 2 get the subkind 9, all others the same value as their kind.
    record.itspyd_subkind = bus->s0->type == type_with_own_protocol ? own_protocol : access_s0;
    record.itspyd_count = byte(behind_set ? currMaxUsgS0_JQ : channels_of_bus);
    *free = static_cast<std::int16_t>(access);
    return s0_bus_created;
}

void put_T0asS0_data(bus_zone &bus) {
    bus.tieline = false;
    bus.network_mode = true;
}

// Returns a bus to the state without endpoints, users or calls. bus.s0 must already be allocated,
// as it is written without a test.
void ini_fan_s0(bus_zone &bus) {
    put_T0asS0_data(bus);
    bus.endpoints = {};
    std::ranges::fill(bus.s0->users, -1);
    bus.s0->calls = 0;
}

// Gives null unless the position can carry stations and its bus has been created. On other boards
// access stays -1, for which no bus is expected.
bus_zone *find_s0_bus(int crystal, int coupler, int position) {
    const coupleur_rout &board = varcpl_rout[crystal][coupler];
    int access = -1;
    if (board.type_cpl == CPL_JQ) {
        const std::int32_t *own = access_behind_set(board, position);
        if (own != nullptr) access = *own;
    } else if (has_stations_on_buses(board.type_cpl, position)) {
        access = access_at({crystal, coupler, position});
    }
    bus_zone *bus = bus_of_access(access);
    return bus != nullptr && bus->s0 != nullptr ? bus : nullptr;
}

// A position without a bus counts as empty too, so true does not prove that a bus exists there. A
// user entry of -1 is unused.
bool S0BusEmpty(int crystal, int coupler, int position) {
    const bus_zone *bus = find_s0_bus(crystal, coupler, position);
    return bus == nullptr || std::all_of(bus->s0->users.begin(), bus->s0->users.end(),
                                         [](std::int16_t nulog) { return nulog == -1; });
}

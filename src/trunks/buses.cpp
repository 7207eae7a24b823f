/*
 * Builds the record of a basic access and finds it again through the equipment tables. ini_T0S0
 * works out the two time slots, empties the bus part with ini_empty_fanT0 and enters the record
 * under the first equipment number of the access's block; bus_of_access goes from access to block
 * to record in the same way. The block needs its numbers in tabeqt beforehand, which
 * ini_eqt_phy_bus can give.
 */
#include "trunks/buses.h"

#include "base/byte.h"
#include "hardware/board_types.h"
#include "hardware/equipment_numbers.h"
#include "hardware/jq_positions.h"
#include "trunks/digital_access.h"

namespace {

// The first channel's time slot by position; the second follows four behind.
constexpr std::uint8_t usual_time_slots[] = {120, 8, 24, 40, 121, 9, 25, 41};
constexpr std::uint8_t other_time_slots[] = {16, 32, 17, 33, 18, 34, 19, 35};
constexpr int second_channel = 4;

int first_time_slot(bus_wiring wiring, int position, int board_type) {
    if (wiring == bus_on_set) return get_itb1_jq(position);
    constexpr int board_wired_from_first_slot = 14;
    // Position 1 becomes 0 on a board of type 14 and 4 on another. With the usual slots its
    // channels then get 120 and 124, or 121 and 125.
    if (wiring == bus_on_pra) position += board_type == board_wired_from_first_slot ? -1 : 3;
    const bool other = wiring != bus_on_link && has_other_bus_slots(board_type);
    // The mask keeps the index inside the eight entries: position 0 less 1 reads entry 7.
    return (other ? other_time_slots : usual_time_slots)[position & 7];
}

}  // namespace

bool ini_T0S0(bus_wiring wiring, int access, int position, int board_type) {
    bus_zone *bus = newtel<bus_zone>();
    if (bus == nullptr) return false;
    const int block = tab_it_spyd[access].itspyd_block;
    const int time_slot = first_time_slot(wiring, position, board_type);
    bus->typterm = bus_terminal;
    bus->parts = 1;
    bus->access = static_cast<std::int16_t>(access);
    ini_empty_fanT0(*bus, false);
    for (int channel : {0, 1}) {
        // The first entry of the block is the terminal itself, the next two are its channels.
        bus->b_channels[channel] = tabeqt[block + 1 + channel];
        bus->time_slots[channel] = byte(time_slot + channel * second_channel);
    }
    enter_terminal(tabeqt[block], *bus);
    return true;
}

void ini_empty_fanT0(bus_zone &bus, bool keep_options) {
    bus.bus = bus.paired_bus = -1;
    if (!keep_options) {
        bus.typ_acces_s0 = bus.network_mode = bus.tieline = false;
        bus.spare_1 = true;
    }
    bus.takes_options = true;
    bus.channel_busy[0] = bus.channel_busy[1] = false;
    bus.endpoints = {};
}

bus_zone *bus_of_access(int access) {
    if (!tab_it_spyd.contains(access)) return nullptr;
    const int block = tab_it_spyd[access].itspyd_block;
    terminaison *zone = tabeqt.contains(block) ? record_at(tabneph, tabeqt[block]) : nullptr;
    // The record found may be another kind of terminal, so its type is checked before the cast.
    return zone != nullptr && zone->typterm == bus_terminal ? static_cast<bus_zone *>(zone) : nullptr;
}

void cre_t0_bus(int crystal, int coupler, int position, int bus) {
    tb_acces_t0[bus] = static_cast<std::int16_t>(access_at({crystal, coupler, position}));
}

bool ini_eqt_phy_bus(int first, int crystal, int coupler, int terminal, int count) {
    for (int entry = first; entry < first + count; ++entry) {
        const int neqt = find_terminal_neqt();
        // Entries filled before the failure keep their numbers.
        if (neqt < 0) return false;
        tabeqt[entry] = neqt;
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
    }
    return true;
}

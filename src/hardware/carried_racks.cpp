/*
 * Links the racks of older families with the boards that carry them, in both directions. A search
 * by rack looks for the coupler whose pt_rack names it and remembers the place. A search by
 * terminal looks through the positions of the carried rack for the board whose circuits include
 * it. Both read the kind from varcpl_rout and the rack from varcpl, so a container must be entered
 * in the two tables first. The line setup works on the rack alone.
 */
#include "hardware/carried_racks.h"

#include <algorithm>

#include "base/byte.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "hardware/coupler.h"
#include "hardware/equipment.h"
#include "hardware/rack_types.h"
#include "hardware/virtual_couplers.h"

namespace {

bool carries(int crystal, int coupler, int kind, int rack) {
    if (varcpl_rout[crystal][coupler].type_cpl != kind) return false;
    const carried_rack *carried = varcpl[crystal][coupler].pt_rack;
    return carried != nullptr && carried->rack == rack;
}

constexpr bool withholds_few_channels(int us_type) { return is_one_of(us_type, {19, 20, 21, 22}); }

// Where each rack was found last: every board of a rack asks for it.
struct container_place {
    int crystal = -1, coupler = -1;
};
bounded_array<container_place, first_older_rack, last_older_rack> last_places;

}  // namespace

k651_voice_guides::k651_voice_guides() {
    constexpr std::uint8_t blank = 255;
    std::ranges::fill(card_header, blank);
    std::ranges::fill(vg_map, blank);
}

int lines_of_container(int kind, int us_type) {
    switch (kind) {
        case cpl_k651:
            return is_one_of(us_type, {0, 1, 2}) ? 1 : 2;
        case cpl_k7080:
            return us_type == wide_k7080_us_type ? 2 : 1;
        case cpl_r950:
            return 4;
        case cpl_y390:
            return us_type == 0 ? 2 : 4;
        default:
            return 0;
    }
}

void ini_container_lines(carried_rack &rack, int kind, int us_type) {
    constexpr int channels_of_line = 32, half_line = 16;
    const auto withhold = [&](int channel) { rack.channels[channel].state = line_channel::withheld; };
    rack.lines = byte(lines_of_container(kind, us_type));
    // Drops the equipment numbers as well, so a repeated call forgets which channels were in use.
    rack.channels = {};
    const int channels = (is_one_of(kind, {cpl_k651, cpl_k7080}) ? 2 : 4) * channels_of_line;
    // Channels 0, 16, 32 and so on are withheld for every kind. A Y390 container with us_type 0
    // has 2 lines, so its channels 64 to 127 are withheld too.
    for (int channel = 0; channel < channels; ++channel)
        if (channel % half_line == 0 || (kind == cpl_y390 && channel >= rack.lines * channels_of_line))
            withhold(channel);
    if (kind != cpl_k7080) return;
    // This is channel 17 of both groups of 32, even for a rack with one line.
    for (const int channel : {17, 49}) withhold(channel);
    if (!withholds_few_channels(us_type))
        for (const int channel : {14, 15, 18}) withhold(channel);
}

bool alloc_y390_table() {
    // All Y390 racks share the table, so a later call must keep the slots already in use.
    if (pt_Y390 == nullptr) pt_Y390 = newtel<y390_slots>();
    return pt_Y390 != nullptr;
}

bool find_mig_board(int rack, int &crystal, int &coupler) {
    const int kind = mig_board_kind(rack);
    if (kind != 0) {
        container_place &last = last_places[rack];
        crystal = last.crystal;
        coupler = last.coupler;
        // The remembered place may be out of date, so it counts only if the board there still
        // carries the rack. Otherwise the full search runs, and replaces it when it finds the
        // rack.
        if (OK_index_varcpl(crystal, coupler) && carries(crystal, coupler, kind, rack)) return true;
        for (crystal = 0; crystal <= varcpl_rout.highest(); ++crystal)
            for (coupler = 0; coupler <= last_coupler; ++coupler)
                if (carries(crystal, coupler, kind, rack)) {
                    last = {crystal, coupler};
                    return true;
                }
    }
    // Until here the outputs hold the remembered place or the ends of the loops, which must not
    // pass for a result.
    crystal = coupler = nowhere;
    return false;
}

mao_address fill_mao_adrphy(const physical_address &address) {
    mao_address managed{address.crystal, address.coupler, address.terminal};
    // Tested before the tables are indexed; such an address comes back unchanged.
    if (managed.crystal >= currMaxNbCrist || managed.coupler >= last_coupler) return managed;
    const carried_rack *rack = varcpl[managed.crystal][managed.coupler].pt_rack;
    const int kind = varcpl_rout[managed.crystal][managed.coupler].type_cpl;
    if (rack == nullptr || !is_one_of(kind, {cpl_r950, cpl_r970, cpl_y390})) {
        remplace_numero_de_coupleur_si_cpl_fictif(managed.crystal, managed.coupler, managed.position);
        return managed;
    }
    managed.crystal = rack->rack;
    for (int position = 0; position <= rack->boards.highest(); ++position) {
        const carried_board &board = rack->boards[position];
        // A board with first 32 and 16 circuits turns position 40 into its circuit 8. An empty
        // place has first -1 and no circuits, so it matches nothing.
        if (managed.position < board.first || managed.position >= board.first + board.circuits) continue;
        managed.coupler = position;
        managed.position -= board.first;
        break;
    }
    return managed;
}

int find_us_board_type(int crystal, int coupler, int terminal) {
    const carried_rack *rack = varcpl[crystal][coupler].pt_rack;
    if (varcpl_rout[crystal][coupler].type_cpl != cpl_k651 || rack == nullptr) return carried_board::none;
    constexpr int k651_positions = 12;
    for (int position = 0; position < k651_positions; ++position) {
        const carried_board &board = rack->boards[position];
        // Empty places have -1 at both ends, so no terminal from 0 up falls into them.
        if (terminal >= board.first && terminal <= board.last) return board.code;
    }
    return carried_board::none;
}

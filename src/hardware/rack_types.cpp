/*
 * Holds the geometry of the rack types: which positions a rack has, which boards may stand there,
 * how many circuits a board keeps and where its first circuit lies in the rack's range. The R970
 * racks are described by tables, the families k651 and k7080 by arithmetic with exceptions for
 * single types. The functions keep no state and depend on their arguments and on what
 * board_types.h tells about a board.
 */
#include "hardware/rack_types.h"

#include <array>
#include <span>

#include "hardware/board_types.h"

namespace {

constexpr RackType even_k7080_rack = 14;    // all its positions are as wide as the first ones
constexpr RackType packed_k7080_rack = 11;  // its position 7 begins within the range of position 6

// Racks of the family k7080 with 14 positions; the others have 12.
bool is_long_k7080_rack(RackType type) { return is_one_of(type, {13, 14, 17, 20}); }
// Short ones that take boards for the network at positions 0 to 5 too.
bool takes_net_boards_low(RackType type) { return is_one_of(type, {12, 16, 19}); }
// How many circuits a board loses that would fill a narrow position.
int lost_circuits(RackType type) { return is_one_of(type, {15, 16, 17}) ? 3 : 1; }

// Positions of the R970 racks: as many circuits each, from that place in the rack's range on.
struct rack_position {
    std::int16_t circuits, first;
};
// Ranges may overlap where a narrow position lies inside a wide one: position 10 has circuits 160
// to 175 and position 11 has 168 to 175.
constexpr rack_position type_9[] = {{16, 0},   {16, 16},  {16, 32},  {16, 48},  {16, 64}, {16, 80},  {16, 96},
                                    {16, 112}, {16, 128}, {16, 144}, {16, 160}, {8, 168}, {16, 176}, {8, 184},
                                    {16, 192}, {4, 196},  {8, 200},  {16, 208}, {16, 224}};
constexpr rack_position type_10[] = {{16, 0},   {16, 16},  {16, 32},  {16, 48},  {16, 64},  {16, 80},
                                     {16, 96},  {16, 112}, {16, 128}, {16, 144}, {16, 160}, {16, 176},
                                     {16, 192}, {16, 208}, {8, 216},  {4, 220},  {16, 224}, {4, 228},
                                     {8, 232},  {4, 236},  {16, 240}, {4, 244},  {8, 248},  {4, 252}};
constexpr rack_position type_25[] = {{8, 0},   {8, 8},   {8, 16}, {8, 24}, {8, 32}, {8, 40},
                                     {8, 48},  {8, 56},  {8, 64}, {8, 72}, {4, 74}, {2, 76},
                                     {16, 80}, {32, 96}, {1, 6},  {1, 7},  {1, 78}, {1, 79}};
constexpr rack_position type_26[] = {{8, 0},   {8, 8},   {8, 16},  {8, 24},  {8, 32},  {8, 40},
                                     {8, 48},  {8, 56},  {8, 64},  {8, 72},  {8, 80},  {8, 88},
                                     {8, 96},  {8, 104}, {8, 112}, {8, 120}, {2, 114}, {4, 116},
                                     {2, 118}, {2, 122}, {4, 124}, {2, 126}};
// The order matters, since find_r970_position goes on from a rack to those listed behind it.
constexpr struct {
    RackType type;
    std::span<const rack_position> positions;
} r970_racks[] = {{9, type_9}, {10, type_10}, {25, type_25}, {26, type_26}};

// A position that a rack does not have is looked for in the racks behind it.
const rack_position *find_r970_position(RackType type, int position) {
    if (position < 0) return nullptr;
    // Racks before the wanted type are passed over. Type 9 ends at position 18, so its position 19
    // is read from type 10 and has 4 circuits; position 22 of type 26 finds nothing, as no rack
    // follows.
    bool reached = false;
    for (const auto &rack : r970_racks) {
        reached = reached || rack.type == type;
        if (reached && position < static_cast<int>(rack.positions.size())) return &rack.positions[position];
    }
    return nullptr;
}

}  // namespace

int compute_min_pos(RackType type) {
    const bool known = krv3Rack(type) || k651Rack(type) || k7080Rack(type) || qwtzRack(type) ||
                       tR970Rack(type) || tY390Rack(type);
    return known ? 0 : nowhere;
}

int compute_max_pos(RackType type) {
    // A type that is not listed gets 0, so a last position of 0 does not prove that the rack is
    // known; compute_min_pos tells that.
    return value_of(type, {{{0, 33}, 9},
                           {{1, 13, 14, 17, 20}, 13},
                           {{2, 29}, 27},
                           {{5, 6}, 25},
                           {{7, 8, 23, 24}, 51},
                           {{9}, 18},
                           {{10, 21, 22}, 23},
                           {{25}, 17},
                           {{26}, 21},
                           {{28}, 8},
                           {{31}, 3},
                           {{32}, 6},
                           {{36}, 7},
                           {{3, 11, 12, 15, 16, 18, 19}, 11}});
}

bool isCplPositionCpu(RackType type, int position) {
    switch (type) {
        case small_act_rack:
            return position == 1 || position == 7;
        case medium_act_rack:
            return position == 6 || position == 10;
        case large_act_rack:
            return position == 6 || position == 20;
        case single_cpu_rack:
            return position == 1;
        default:
            return false;
    }
}

int rackType_to_usType(RackType type) {
    // Types 11 to 20 become configurations 19 to 28.
    if (k7080Rack(type)) return type + 8;
    return value_of(type, {{{3}, 6}, {{5, 25}, 2}, {{7, 26}, 3}, {{8, 10, 22}, 1}, {{23}, 4}, {{24}, 5}});
}

bool isgood_atm_pos(t_cmip_board board, RackType rack, int position) {
    // These boards follow their own rule in every rack, so this test must come before the choice
    // by rack type.
    if (needs_jkf_position(board)) return isgood_jkf_pos(position);
    switch (rack) {
        case small_act_rack:
            // A small rack decides completely here: position 8 is left to peww_board, while
            // position 5 is open to the other boards too.
            return !is_one_of(position, {4, 6, 7}) && (board == peww_board || position != 8);
        case medium_act_rack:
            if (is_one_of(position, {4, 6, 7, 10, 11})) return false;
            break;
        case large_act_rack:
            if (is_one_of(position, {4, 6, 7, 9, 10, 11, 14, 15, 16, 17, 18}) || position > 19) return false;
            break;
        default:
            return false;
    }
    // Reached by medium and large racks only, where position 5 is kept for peww_board.
    return board == peww_board || position != 5;
}

bool right_k7080_pos(RackType rack, t_cmip_board board, int position) {
    const bool net = cmip_net_board(board);
    // Auxiliary boards, except the large one, may also stand at 8 and 10 among the boards for the
    // network.
    const bool auxiliary_place =
        is_one_of(position, {8, 10}) && cmip_aux_board(board) && board != large_aux_board;
    if (is_long_k7080_rack(rack)) {
        // Of the long racks only type 14 takes boards behind position 7. Boards for the network
        // then need positions 4 to 7 or 12 and above.
        if (rack != even_k7080_rack && position > 7) return false;
        return (position >= 4 && position <= 7) || position >= 12 || !net;
    }
    if (position > 11) return false;
    if (takes_net_boards_low(rack)) {
        if (position <= 5) return true;
        return (position <= 7 ? !net : net) || auxiliary_place;
    }
    if (position <= 5) return !net;
    // Position 6 is the narrowest choice in these racks: other auxiliary boards and boards for the
    // network are both refused.
    if (position == 6) return board == large_aux_board || cmip_term_board(board);
    return net || auxiliary_place;
}

int compute_nb_cct(RackType rack, t_cmip_board board, int position) {
    const int circuits = type_of_board(board).circuits;

    // Some positions are narrower than the others.
    if (!k7080Rack(rack)) return circuits;
    if (is_long_k7080_rack(rack)) {
        // Only boards that would fill the position lose circuits. One of 16 at position 7 keeps 15
        // in type 13 but 13 in type 17; an auxiliary board of 8 keeps them all.
        const bool full =
            circuits == 16 || (circuits == 8 && !cmip_aux_board(board) && board != small_term_board);
        if (full && position == 7) return circuits - lost_circuits(rack);
        return full && position == 13 ? circuits - 2 : circuits;
    }
    // In short racks each narrow position has its own full size. A board of 4 at position 11 of
    // type 16 keeps 4 - 3 = 1 circuit.
    const bool full = (position == 7 && circuits == 16) || (position == 10 && circuits == 8) ||
                      (position == 11 && circuits == 4);
    return full ? circuits - lost_circuits(rack) : circuits;
}

int compute_max_nb_cct(RackType rack, int position) {
    if (!tR970Rack(rack)) return -1;
    const rack_position *found = find_r970_position(rack, position);
    return found == nullptr ? -1 : found->circuits;
}

int compute_neq_deb(RackType rack, int position, int circuits) {
    if (tR970Rack(rack)) {
        const rack_position *found = find_r970_position(rack, position);
        return found == nullptr ? -1 : found->first;
    }
    if (!k651Rack(rack) && !k7080Rack(rack)) return -1;
    // Behind position 6 the places are only 4 apart: position 8 begins at 112 and position 9 at
    // 116. Position 7 of racks other than type 11 falls through to the rule of 16 and begins at
    // 112 as well, or at 120 for a board of fewer than 5 circuits.
    if (position > 6 && rack != even_k7080_rack) {
        if (position != 7) return position * 4 + 80;
        if (rack == packed_k7080_rack) return circuits == 8 ? 104 : 108;
    }
    // Only type 14 gets here with such positions. Two blocks of 16 are left out, so position 9
    // begins at 160 and position 12 at 224.
    if (position > 8) ++position;
    if (position > 12) ++position;
    // Boards of up to 4 circuits begin in the middle of the block: position 13 of type 14 counts
    // as 15 by now and gives 240 + 8 = 248.
    return position * 16 + (circuits < 5 ? 8 : 0);
}

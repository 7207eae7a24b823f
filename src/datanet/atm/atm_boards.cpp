#include "datanet/atm/atm_boards.h"

#include <algorithm>

#include "datanet/atm_system.h"
#include "hardware/coupler.h"
#include "hardware/equipment_numbers.h"
#include "hardware/rack.h"

namespace {

// Kinds of couplers.
enum atm_kind { peww = 48, jkf8 = 49, alt_down = 51, alt_up = 52, dfn = 53, zqv155 = 54, zqv155_b = 55 };

// The slots that are wired to the switch, in racks of these types.
constexpr struct {
    int slot, port;
    int first_type = 0, last_type = 255;
} wiring[] = {{13, 0, 1}, {8, 0}, {9, 1, 0, 1}, {19, 1, 2, 2}, {5, 2},
              {12, 3, 1}, {2, 4}, {3, 5},       {0, 6},        {1, 7}};

int switch_port_of(int crystal, int slot) {
    const RackType type = rack_table[crystal].rack_type;
    for (const auto &wire : wiring)
        if (wire.slot == slot && type >= wire.first_type && type <= wire.last_type) return wire.port;
    return -1;
}

atm_board *board_of(int neqt) {
    if (neqt == -1) return nullptr;
    const physical_address &place = tabadrphy[neqt];
    return varcpl[place.crystal][place.coupler].pt_atm;
}

int neqt_of(int crystal, int coupler) { return varcpl_rout[crystal][coupler].neqt_fantome; }

bool connect(atm_board &board, int crystal, int coupler) {
    const int port = switch_port_of(crystal, coupler), entity = atm_system.switches[crystal];
    if (port < 0) return false;
    const int kind = varcpl_rout[crystal][coupler].type_cpl;
    const atm_switch_port served = {
        is_one_of(kind, {alt_up, peww}) ? atm_switch_port::up : atm_switch_port::down,
        static_cast<std::int8_t>(coupler), neqt_of(crystal, coupler)};
    atm_board *first = board_of(entity);
    for (atm_board *other : {first, first != nullptr ? board_of(first->partner) : nullptr})
        if (other != nullptr) other->switch_ports[port] = served;
    board.above = entity;
    return true;
}

bool init_jkf8(atm_board &board, int crystal, int coupler) {
    constexpr int reserved_numbers = 100;
    if (const int entity = atm_system.switches[crystal]; entity != -1) {
        atm_board *twin = board_of(entity);
        board.partner = entity;
        if (twin != nullptr) twin->partner = neqt_of(crystal, coupler);
        return true;
    }
    const int entity = find_neqt_free(currMaxEqt - reserved_numbers, last_terminal_neqt());
    if (entity < 0) return false;
    atm_system.switches[crystal] = entity;
    fill_adrphy(entity, crystal, coupler, 0, coupler_terminal);
    return std::ranges::all_of(wiring, [&](const auto &wire) {
        atm_board *served = varcpl[crystal][wire.slot].pt_atm;
        const bool is_wired =
            served != nullptr && switch_port_of(crystal, wire.slot) == wire.port &&
            is_one_of(varcpl_rout[crystal][wire.slot].type_cpl, {peww, alt_down, alt_up, dfn});
        return !is_wired || connect(*served, crystal, wire.slot);
    });
}

// A link between two crystals: one board up, one down.
bool init_alt(atm_board &board, int crystal, int coupler, int asso_cryst, int asso_cpl) {
    if (!OK_index_varcpl(asso_cryst, asso_cpl)) return false;
    board.asso_cryst = static_cast<std::uint8_t>(asso_cryst);
    board.asso_cpl = static_cast<std::uint8_t>(asso_cpl);
    if (varcpl_rout[asso_cryst][asso_cpl].type_cpl != CPL_LIBRE) {
        atm_board *other = varcpl[asso_cryst][asso_cpl].pt_atm;
        const int kinds = varcpl_rout[crystal][coupler].type_cpl + varcpl_rout[asso_cryst][asso_cpl].type_cpl;
        if (other == nullptr || kinds != alt_up + alt_down ||
            (other->asso_cryst != crystal && other->asso_cpl != coupler))
            return false;
        board.partner = neqt_of(asso_cryst, asso_cpl);
        other->partner = neqt_of(crystal, coupler);
    }
    return atm_system.switches[crystal] == -1 || connect(board, crystal, coupler);
}

// Without a switch, the boards of these two couplers are each above the other.
bool init_dfn(atm_board &board, int crystal, int coupler) {
    constexpr int first = 4, second = 8;
    if (atm_system.switches[crystal] != -1) return connect(board, crystal, coupler);
    if (coupler != first && coupler != second) return true;
    const int other = first + second - coupler;
    if (varcpl_rout[crystal][other].type_cpl != dfn || varcpl[crystal][other].pt_atm == nullptr) return true;
    board.above = neqt_of(crystal, other);
    varcpl[crystal][other].pt_atm->above = neqt_of(crystal, coupler);
    return true;
}

}  // namespace

bool init_atm_board(int crystal, int coupler, int asso_cryst, int asso_cpl) {
    atm_board *board = newtel<atm_board>();
    if (board == nullptr) return false;
    for (int other = 0; board->level == 0 && other <= last_coupler; ++other)
        if (const atm_board *known = varcpl[crystal][other].pt_atm; known != nullptr)
            board->level = known->level;
    varcpl[crystal][coupler].pt_atm = board;

    switch (varcpl_rout[crystal][coupler].type_cpl) {
        case peww:
            if (atm_system.peww_board == -1) atm_system.peww_board = neqt_of(crystal, coupler);
            return atm_system.switches[crystal] == -1 || connect(*board, crystal, coupler);
        case jkf8:
            return init_jkf8(*board, crystal, coupler);
        case alt_down:
        case alt_up:
            return init_alt(*board, crystal, coupler, asso_cryst, asso_cpl);
        case dfn:
            return init_dfn(*board, crystal, coupler);
        case zqv155:
        case zqv155_b:
            return true;
        default:
            return false;
    }
}

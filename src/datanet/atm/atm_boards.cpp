// Puts ATM boards into the tree of their crystal and takes them out: first what each kind of board does when
// it is entered, then what it undoes, then the questions about boards.
#include "datanet/atm/atm_boards.h"

#include <algorithm>
#include <vector>

#include "base/byte.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/atm_ports.h"
#include "datanet/atm/logical_ports.h"
#include "datanet/atm_system.h"
#include "hardware/coupler.h"
#include "hardware/equipment_numbers.h"
#include "hardware/rack.h"

namespace {

// The slots that are wired to the switch, in racks of these types.
constexpr struct {
    int slot, port;
    // The rack types for which a row holds, both ends included; without them it holds for 0 to
    // 255. Port 1 leads to slot 9 on types 0 and 1 but to slot 19 on type 2. From type 1 on, slots
    // 13 and 8 share port 0.
    int first_type = 0, last_type = 255;
} wiring[] = {{13, 0, 1}, {8, 0}, {9, 1, 0, 1}, {19, 1, 2, 2}, {5, 2},
              {12, 3, 1}, {2, 4}, {3, 5},       {0, 6},        {1, 7}};

// In the order of the table: rack type 0 gives 8, 9, 5, 2, 3, 0, 1.
std::vector<int> list_act_slot(int crystal) {
    std::vector<int> slots;
    for (const auto &wire : wiring)
        if (convert_act_slot_to_jkf_port(crystal, wire.slot) >= 0) slots.push_back(wire.slot);
    return slots;
}

// A position outside the table counts as free, so the questions below can compare kinds without
// testing the position first.
int kind_at(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) ? varcpl_rout[crystal][coupler].type_cpl : CPL_LIBRE;
}

// The table is indexed only if wanted. Callers pass a test of the kind, which fails for a position
// outside the table.
int neqt_if(bool wanted, int crystal, int coupler) {
    return wanted ? varcpl_rout[crystal][coupler].neqt_fantome : -1;
}

// Only a phantom terminal stands for a board; the number of any other terminal gives null.
const coupleur_rout *position_of_board(int neqt) {
    const terminaison *terminal = record_at(tabneph, neqt);
    if (terminal == nullptr || terminal->typterm != phantom_terminal) return nullptr;
    const physical_address &place = tabadrphy[neqt];
    return OK_index_varcpl(place.crystal, place.coupler) ? &varcpl_rout[place.crystal][place.coupler]
                                                         : nullptr;
}

// The entries that serve a slot, on the crystal's switch and on its twin.
std::vector<atm_switch_port *> switch_ports_of(int crystal, int slot) {
    std::vector<atm_switch_port *> found;
    const int port = convert_act_slot_to_jkf_port(crystal, slot);
    atm_board *first = atm_board_of(atm_system.switches[crystal]);
    if (port < 0 || first == nullptr) return found;
    // Callers write to both entries alike, which keeps the twin's table equal to that of the first
    // switch.
    for (atm_board *each : {first, atm_board_of(first->partner)})
        if (each != nullptr) found.push_back(&each->switch_ports[port]);
    return found;
}

// Hangs a board below the switch, if its crystal has one.
bool connect(atm_board &board, int crystal, int coupler) {
    // No switch yet is no failure: init_jkf8 connects the boards that are already there when the
    // switch comes. Once there is one, a slot that is not wired to it is refused.
    if (atm_system.switches[crystal] == -1) return true;
    if (convert_act_slot_to_jkf_port(crystal, coupler) < 0) return false;
    const int kind = kind_at(crystal, coupler);
    for (atm_switch_port *port : switch_ports_of(crystal, coupler))
        *port = {is_one_of(kind, {cpl_alt_up, cpl_peww}) ? direction_up : direction_down,
                 static_cast<std::int8_t>(coupler), byte(kind), board.neqt};
    board.above = atm_system.switches[crystal];
    return true;
}

// The record of a board, at the level of its neighbours. Null without memory.
atm_board *init_generic_atm_board(const board_config &config) {
    atm_board *board = newtel<atm_board>();
    if (board == nullptr) return nullptr;
    board->type = static_cast<std::int16_t>(config.cpl_type);
    // The position has to be entered in varcpl_rout before, as the number of the board and its
    // kind are taken from there.
    board->neqt = varcpl_rout[config.crystal][config.coupler].neqt_fantome;
    board->cell_rate = atm_system.cell_rate;
    board->ports = byte(value_of(
        board->type,
        {{{dfn25_board}, 6}, {{E3_board, zqv155_board, zqv155_b_board}, 2}, {{E1_board, peww_board}, 1}}));
    board->E1_ports = board->type == E1_board ? 8 : 0;
    // The first level other than 0 on the crystal is taken over, and the loop then ends. The new
    // board is not in varcpl yet, so it cannot find itself.
    for (int other = 0; board->level == 0 && other <= last_coupler; ++other)
        if (const atm_board *known = atm_board_at(config.crystal, other)) board->level = known->level;
    // Entered before the part of its kind runs, because that part looks boards up again: init_jkf8
    // reaches its own record through atm_board_of when it connects the others.
    return varcpl[config.crystal][config.coupler].pt_atm = board;
}

bool init_jkf8(atm_board &board, const board_config &config) {
    const int crystal = config.crystal;
    board.rank = byte(config.short_three);
    // The second switch of a crystal only pairs with the first and copies its entries. It gets no
    // equipment number for the switch, since the crystal has one already.
    if (atm_board *twin = atm_board_of(atm_system.switches[crystal])) {
        board.partner = twin->neqt;
        twin->partner = board.neqt;
        board.switch_ports = twin->switch_ports;  // it has to be able to take over
        return true;
    }
    // The switch has an equipment number besides that of its board. Other boards name this one in
    // `above`, so it can pass to the twin without changing them.
    const int entity = find_atm_neqt();
    if (entity < 0) return false;
    atm_system.switches[crystal] = entity;
    // Number and address have to be set before the loop: connect finds the switch through both,
    // and without them would leave the boards unconnected.
    fill_adrphy(entity, crystal, config.coupler, 0, coupler_terminal);
    // Catches up on boards that were entered before the switch. One in slot 5, for instance, now
    // gets its entry at port 2.
    for (const int slot : list_act_slot(crystal))
        if (atm_board *served = atm_board_at(crystal, slot);
            served != nullptr &&
            is_one_of(kind_at(crystal, slot), {cpl_peww, cpl_alt_down, cpl_alt_up, cpl_dfn}))
            connect(*served, crystal, slot);
    return true;
}

// Its one port leads to the call server, and has a signalling port for that.
bool init_peww(atm_board &board, const board_config &config, int appli) {
    // 16 cells of 53 bytes with 8 bits each: 16 * 53 * 8 = 6784.
    constexpr int bits_per_16_cells = 6784;
    board.cell_rate *= bits_per_16_cells;
    // The first such board keeps this place; a later one does not displace it.
    if (atm_system.peww_board == -1) atm_system.peww_board = board.neqt;

    s_term_atm_port *port = port_alloc(config.crystal, config.coupler, 0, appli);
    if (port != nullptr) {
        port->kind = port_of_peww;
        port->direction = direction_up;
        port->signalling_lp = lp_alloc(sig_intern_cnx, -1);
    }
    // Port and signalling port are had together or not at all: if the second fails, the first is
    // given back.
    if (port == nullptr || port->signalling_lp < 0) {
        report_atm_exhausted(appli, table_number("HARDCONF"));
        port_free(port);
        return false;
    }
    lp_update(cnx_internal, port->signalling_lp, port->neqt);
    // Set only now, when the port is complete, so that it never names one that was given back
    // above.
    if (atm_system.peww_port == -1) atm_system.peww_port = port->neqt;
    return connect(board, config.crystal, config.coupler);
}

// A link between two crystals: one board up, one down.
bool init_alt(atm_board &board, const board_config &config) {
    if (!OK_index_varcpl(config.asso_cryst, config.asso_cpl)) return false;
    board.asso_cryst = byte(config.asso_cryst);
    board.asso_cpl = byte(config.asso_cpl);
    // The far board may come later. Until then only its position is kept, and whichever board is
    // entered second sets both partners.
    if (const int other_kind = kind_at(config.asso_cryst, config.asso_cpl); other_kind != CPL_LIBRE) {
        atm_board *other = atm_board_at(config.asso_cryst, config.asso_cpl);
        // This board is one of the two kinds, so the sum fits only if the other is the opposite
        // one: up needs down.
        if (other == nullptr ||
            kind_at(config.crystal, config.coupler) + other_kind != cpl_alt_up + cpl_alt_down ||
            (other->asso_cryst != config.crystal && other->asso_cpl != config.coupler))
            return false;
        board.partner = other->neqt;
        other->partner = board.neqt;
    }
    return connect(board, config.crystal, config.coupler);
}

// Without a switch, the boards of these two couplers are each above the other.
bool init_dfn(atm_board &board, const board_config &config) {
    constexpr int first = 4, second = 8;
    board.nurb_board = config.short_four_low;
    board.sync_prio = config.short_four_high;
    if (atm_system.switches[config.crystal] != -1) return connect(board, config.crystal, config.coupler);
    // 4 + 8 - 4 = 8 and 4 + 8 - 8 = 4: each of the two couplers leads to the other. On another
    // coupler the board stays alone, which is no failure.
    const int other = first + second - config.coupler;
    if (!is_one_of(config.coupler, {first, second}) || !atmDfn(config.crystal, other)) return true;
    // The other position may have the kind but no record yet; then the board entered second links
    // both.
    if (atm_board *partner = atm_board_at(config.crystal, other)) {
        board.above = partner->neqt;
        partner->above = board.neqt;
    }
    return true;
}

int count_ports(int crystal, int coupler, int first, int count) {
    int found = 0;
    // Each port that has an equipment number adds 1; the range ends before first + count.
    for (int port = first; port < first + count; ++port)
        found += AtmPortFindNeqtByActPosition(crystal, coupler, port) != -1;
    return found;
}

void disconnect(int crystal, int coupler) {
    // Two slots can share a port, as 8 and 13 do. An entry that names the other slot belongs to
    // that board and has to stay.
    for (atm_switch_port *port : switch_ports_of(crystal, coupler))
        if (port->slot == coupler) *port = {};
}

void delete_jkf8(const atm_board &board, int crystal) {
    if (atm_board *twin = atm_board_of(board.partner)) twin->partner = -1;
    std::int32_t &entity = atm_system.switches[crystal];
    // Only the board at whose place the switch's number lies gives it up. When the other twin
    // goes, the crystal keeps its switch; to keep it when this one goes, AtmBoardSetJkfMain has to
    // move the number first.
    if (atm_board_of(entity) != &board) return;
    release_neqt(entity);
    entity = -1;
}

void delete_peww(const atm_board &board, int crystal, int coupler) {
    disconnect(crystal, coupler);
    // Board and port are forgotten together, and only if this is the board that was noted.
    if (atm_system.peww_board == board.neqt) atm_system.peww_board = atm_system.peww_port = -1;
    port_free(full_port(AtmPortFindByNeqt(AtmPortFindNeqtByActPosition(crystal, coupler, 0))));
}

void delete_alt(const atm_board &board, int crystal, int coupler) {
    disconnect(crystal, coupler);
    // The other board keeps its asso_cryst and asso_cpl, so a board entered here again can pair
    // with it.
    if (atm_board *other = atm_board_of(board.partner)) other->partner = -1;
}

bool delete_dfn(const atm_board &board, int crystal, int coupler) {
    // Tested before anything is changed: a refused board stays connected as it was.
    if (count_ports(crystal, coupler, 0, board.ports + board.E1_ports) > 0) return false;
    disconnect(crystal, coupler);
    return true;
}

void delete_zqv155(const atm_board &board) { freetel(board.channels); }

}  // namespace

atm_board *atm_board_at(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) ? varcpl[crystal][coupler].pt_atm : nullptr;
}

// Only the coupler's own terminal leads to a board; a number at another terminal of the same place
// gives null. The number of a switch also works, as its address is filled with that terminal.
atm_board *atm_board_of(int neqt) {
    if (record_at(tabneph, neqt) == nullptr) return nullptr;
    const physical_address &place = tabadrphy[neqt];
    return place.terminal == coupler_terminal ? atm_board_at(place.crystal, place.coupler) : nullptr;
}

// Goes by the kind in varcpl_rout, not by the configured type. The zqv155 kinds are not handled
// here but by init_zqv155.
bool init_atm_board(const board_config &config, int appli) {
    atm_board *board = init_generic_atm_board(config);
    if (board == nullptr) return false;
    switch (kind_at(config.crystal, config.coupler)) {
        case cpl_peww:
            return init_peww(*board, config, appli);
        case cpl_jkf8:
            return init_jkf8(*board, config);
        case cpl_alt_down:
        case cpl_alt_up:
            return init_alt(*board, config);
        case cpl_dfn:
            return init_dfn(*board, config);
        default:
            return false;
    }
}

bool init_zqv155(const board_config &config) {
    constexpr int channels = 120;
    atm_board *board = init_generic_atm_board(config);
    if (board == nullptr) return false;
    board->nurb_board = 0;
    board->sync_prio = byte(config.sync_prio);
    // Owned by the board record; delete_zqv155 frees them before the record itself goes.
    board->channels = newtel<zqv155_channel>(channels);
    return board->channels != nullptr;
}

bool delete_atm_board(int crystal, int coupler) {
    atm_board *board = atm_board_at(crystal, coupler);
    if (board == nullptr) return false;
    // The part of the kind comes first because it still needs the record. If it refuses, or the
    // kind is not known here, the board stays entered.
    switch (kind_at(crystal, coupler)) {
        case cpl_peww:
            delete_peww(*board, crystal, coupler);
            break;
        case cpl_jkf8:
            delete_jkf8(*board, crystal);
            break;
        case cpl_alt_down:
        case cpl_alt_up:
            delete_alt(*board, crystal, coupler);
            break;
        case cpl_dfn:
            if (!delete_dfn(*board, crystal, coupler)) return false;
            break;
        case cpl_zqv155:
        case cpl_zqv155_b:
            delete_zqv155(*board);
            break;
        default:
            return false;
    }
    // Cleared before the record is freed, so that no lookup by position meets freed memory.
    varcpl[crystal][coupler].pt_atm = nullptr;
    freetel(board);
    return true;
}

// On rack type 2, slot 19 gives port 1 and slot 9 gives -1.
int convert_act_slot_to_jkf_port(int crystal, int slot) {
    const RackType type = rack_table[crystal].rack_type;
    for (const auto &wire : wiring)
        if (wire.slot == slot && type >= wire.first_type && type <= wire.last_type) return wire.port;
    return -1;
}

// False when the crystal has no switch or the slot is not wired to it.
bool set_switch_direction(int crystal, int slot, atm_direction direction) {
    const std::vector<atm_switch_port *> ports = switch_ports_of(crystal, slot);
    for (atm_switch_port *port : ports) port->direction = direction;
    return !ports.empty();
}

int get_atmport(int crystal, int coupler) {
    const atm_board *board = atm_board_at(crystal, coupler);
    if (board == nullptr || !atmZqv155ByCrCpl(crystal, coupler)) return 0;
    return count_ports(crystal, coupler, 0, board->ports);
}

int get_atmportE1(int crystal, int coupler) {
    const atm_board *board = atm_board_at(crystal, coupler);
    // E1 ports follow the others: for an E1 board the count starts at port 1 and covers 8.
    return board == nullptr ? 0 : count_ports(crystal, coupler, board->ports, board->E1_ports);
}

bool atmDfn(int crystal, int coupler) { return kind_at(crystal, coupler) == cpl_dfn; }
bool atmJkf8(int crystal, int coupler) { return kind_at(crystal, coupler) == cpl_jkf8; }
bool atmZqv155ByCrCpl(int crystal, int coupler) { return is_zqv155_kind(kind_at(crystal, coupler)); }
bool DFN2ByCrCpl(int crystal, int coupler) { return kind_at(crystal, coupler) == cpl_dfn_access; }

bool atmMainJkf8(int crystal, int coupler) {
    const atm_board *board = atm_board_at(crystal, coupler);
    return board != nullptr && atmJkf8(crystal, coupler) && board->rank == 0;
}

int atmGetJkfNeqt(int crystal, int rank) {
    for (int coupler = 0; coupler < last_coupler; ++coupler)
        if (const atm_board *board = atm_board_at(crystal, coupler);
            board != nullptr && atmJkf8(crystal, coupler) && board->rank == rank)
            return board->neqt;
    return -1;
}

int atmTryWithJkf(int n) {
    // 3 leads to coupler 4 and 4 to coupler 8. Any other number gives -1, which is no position,
    // and so the answer is -1.
    const int coupler = value_of(n, {{{3}, 4}, {{4}, 8}}, -1);
    return neqt_if(atmJkf8(0, coupler), 0, coupler);
}

int atmGetPewwNeqt() { return neqt_if(kind_at(0, 0) == cpl_peww, 0, 0); }

int atmGetZqv155Neqt(int crystal, int coupler) {
    return neqt_if(atmZqv155ByCrCpl(crystal, coupler), crystal, coupler);
}

int atmCouplerType(int neqt) {
    const coupleur_rout *position = position_of_board(neqt);
    return position == nullptr ? no_atm_answer : position->type_cpl;
}

int atmCouplerMaoType(int neqt) {
    const coupleur_rout *position = position_of_board(neqt);
    return position == nullptr ? no_atm_answer : position->cpl_type;
}

int AtmBoardGetJkfPortByNeqt(int neqt) {
    const atm_board *board = atm_board_of(neqt);
    // Relies on the order of the board types: those from dfn25_board to peww_board can hang below
    // a switch.
    if (board == nullptr || board->type < dfn25_board || board->type > peww_board) return no_atm_answer;
    const atm_board *above = atm_board_of(board->above);
    // Two dfn boards without a switch are above each other, so what lies above need not have
    // switch ports.
    if (above == nullptr || above->type != jkf8_board) return no_atm_answer;
    for (int port = 0; above->switch_ports.contains(port); ++port)
        if (above->switch_ports[port].neqt == neqt) return port;
    return no_atm_answer;
}

void AtmBoardSetJkfMain(int neqt, int crystal, int coupler) {
    const int entity = atm_system.switches[crystal];
    if (entity == -1) return;
    // The number in switches stays the same and only its record and place move to the new board.
    // What refers to the switch by number, such as `above`, stays valid.
    tabneph[entity] = tabneph[neqt];
    fill_adrphy(entity, crystal, coupler, 0, coupler_terminal);
}

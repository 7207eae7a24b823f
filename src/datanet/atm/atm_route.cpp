/*
 * Finds the way between two ports by climbing the tree of boards from both ends and turning where
 * the climbs meet. AtmBuildRoute drives two cursors that write into one route, the root's forwards
 * from its start and the leaf's backwards from its end. At each step AtmRouteNextHopUp hands the
 * cursor to the rule for a port, a switch or a line board. The same port or board is left
 * differently depending on where the climb came from, so the cursor carries that in two flags,
 * which the rules update. AtmPackRoute closes the gap at the end.
 */
#include "datanet/atm/atm_route.h"

#include <algorithm>

#include "datanet/atm_files/atm_resources.h"
#include "datanet/atm_system.h"
#include "hardware/board_types.h"

namespace {

// One of the two climbs. That of the root fills the route from its start, that of the leaf from its end.
struct cursor {
    bool is_root;
    int index;  // of the next hop to write
    atm_hop hop;
    bool inside = true;    // a board, having come from one of its ports
    bool entering = true;  // a port, having come over its link

    int step() const { return is_root ? 1 : -1; }
    hop_direction inwards() const { return is_root ? towards_root : towards_leaf; }
    hop_direction outwards() const { return is_root ? towards_leaf : towards_root; }
    bool move(int neqt, segment_mark kind, hop_direction direction) {
        // The hop is replaced even when neqt is -1, so a false answer must end the climb. The
        // level stays that of the last board until leave_port crosses a link.
        hop = {neqt, direction, kind, hop.level};
        return neqt != -1;
    }
};

bool is_line_board(const atm_board *board) {
    return board != nullptr &&
           is_one_of(board->type, {dfn25_board, E3_board, E1_board, peww_board, zqv155_board});
}

bool is_switch(int neqt) {
    const atm_board *board = atm_board_of(neqt);
    return board != nullptr && board->type == jkf8_board;
}

bool switches_locally(const atm_board *board) {
    return board != nullptr && AtmLocalSwitchingExpected(board->type, tabadrphy[board->neqt].crystal);
}

std::uint8_t level_of(int neqt) {
    const sdatmport_base *port = AtmPortFindByNeqt(neqt);
    const atm_board *board = atm_board_of(port != nullptr ? port->board : neqt);
    return is_line_board(board) ? board->level : unknown_level;
}

int up_port_of(const atm_board &board) {
    const physical_address &place = tabadrphy[board.neqt];
    for (int number = 0; number < board.ports; ++number) {
        const sdatmport_base *port =
            AtmPortFindByNeqt(AtmPortFindNeqtByActPosition(place.crystal, place.coupler, number));
        if (port != nullptr && port->leads_up()) return port->neqt;
    }
    return -1;
}

bool leave_port(cursor &at, const sdatmport_base &port) {
    at.inside = true;
    if (at.entering) return at.move(port.board, segment_plain, at.inwards());
    if (!port.leads_up()) return false;
    at.entering = true;
    at.hop.level = level_of(port.opposite);
    return at.move(port.opposite, segment_crossing, at.inwards());
}

bool leave_switch(cursor &at, const atm_board &board) {
    const auto up = std::ranges::find(board.switch_ports, direction_up, &atm_switch_port::direction);
    // Cleared so that a line board reached next goes on to its up port and not back to the switch.
    at.inside = at.entering = false;
    return up != board.switch_ports.end() && at.move(up->neqt, segment_plain, at.outwards());
}

bool leave_line_board(cursor &at, const atm_board &board) {
    const int up_port = up_port_of(board);
    if (!at.inside) {
        at.entering = false;
        return at.move(up_port, segment_crossing, at.outwards());
    }
    at.inside = false;
    // To turn outwards within itself the board gets a second hop of its own; as `inside` is now
    // false, the next step goes on to up_port. Such a climb reads port, board, board, up port.
    if (up_port != -1 && switches_locally(&board)) return at.move(at.hop.neqt, segment_plain, at.outwards());
    if (is_switch(board.above)) return at.move(board.above, segment_crossing, through_switch);
    return up_port == -1 && at.move(board.above, segment_plain, at.outwards());
}

bool AtmRouteNextHopUp(cursor &at) {
    if (const sdatmport_base *port = AtmPortFindByNeqt(at.hop.neqt)) return leave_port(at, *port);
    const atm_board *board = atm_board_of(at.hop.neqt);
    if (is_switch(at.hop.neqt)) return leave_switch(at, *board);
    return is_line_board(board) && leave_line_board(at, *board);
}

void AtmUpdateRoute(cursor &at, s_atm_route &route) {
    route[at.index] = at.hop;
    at.index += at.step();
}

// Moves the leaf's hops down behind those of the root.
int AtmPackRoute(const cursor &root, const cursor &leaf, s_atm_route &route) {
    const auto gap = route.begin() + root.index;
    // With root.index 3 and leaf.index 22, the leaf's hops 23 to 25 move down by 20 to 3 to 5, and
    // the length is 6.
    const auto end = std::shift_left(gap, route.end(), leaf.index + 1 - root.index);
    std::fill(end, route.end(), atm_hop{});
    return static_cast<int>(end - route.begin());
}

}  // namespace

bool AtmLocalSwitchingExpected(int board_type, int crystal) {
    if (board_type == zqv155_board) return true;
    // Without a switch in the crystal, given as -1, these boards have to join their ports
    // themselves, whatever the setting.
    return is_one_of(board_type, {dfn25_board, E1_board, peww_board}) &&
           (atm_system.switches[crystal] == -1 || atm_resources.DFN25.LocalSwitching);
}

int AtmBuildRoute(int root_port, int leaf_port, s_atm_route &route) {
    route.fill({});
    const int last = static_cast<int>(route.size()) - 1;
    cursor root{true, 0, {root_port, towards_root, segment_crossing, level_of(root_port)}};
    cursor leaf{false, last, {leaf_port, towards_leaf, segment_crossing, level_of(leaf_port)}};
    AtmUpdateRoute(root, route);
    AtmUpdateRoute(leaf, route);

    // Once root.index is beyond leaf.index, no free entry is left between the two climbs.
    const auto climb = [&](cursor &at) { return root.index <= leaf.index && AtmRouteNextHopUp(at); };
    cursor *current = &root, *other = &leaf;
    // Two climbs on the same port have not met, since a route turns in a board or a switch.
    while (root.hop.neqt != leaf.hop.neqt || AtmPortFindByNeqt(root.hop.neqt) != nullptr) {
        // The deeper one climbs; at equal levels they take turns.
        if (current->hop.level <= other->hop.level) std::swap(current, other);
        if (!climb(*current)) return -1;
        AtmUpdateRoute(*current, route);
    }

    // Both climbs have written the meeting point, and raising leaf.index drops the leaf's copy.
    // Ports P and Q of a board B that switches locally first give P, B and B, Q, and then P, B, Q.
    if (is_switch(root.hop.neqt)) {
        route[root.index - 1].direction = through_switch;
        ++leaf.index;
    } else if (switches_locally(atm_board_of(root.hop.neqt))) {
        ++leaf.index;
    } else {  // out of the board to the switch, and back into it
        if (!climb(*current) || !is_switch(current->hop.neqt)) return -1;
        current->hop.direction = through_switch;
        AtmUpdateRoute(*current, route);
    }
    return AtmPackRoute(root, leaf, route);
}

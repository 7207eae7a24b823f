/*
 * Builds a picture of a gateway's positions from the exchange's tables and lets changes be noted
 * in it. Filling it reads the boards that stand; from then on each position carries a state, and
 * planning alters the view without touching the tables. init() has to come first, since the
 * lookups and items() see just the racks it has counted. A position becomes occupied only while it
 * is free, and its links can be set only once it is occupied.
 */
#include "hardware/gateways/mg_view.h"

#include <algorithm>

#include "hardware/board_types.h"
#include "hardware/coupler.h"

void MgRackView::init(int rack, RackType type, MGRackRole role) {
    *this = {};
    rackId = rack;
    rackType = type;
    rackRole = role;
    // An empty rack keeps its type and role but shows each position as free; the board tables are
    // not read for it.
    if (rack_table[rack].empty) return;
    for (int position = positions.lowest(); position <= positions.highest(); ++position) {
        const t_cmip_board board = varcpl_rout[rack][position].cpl_type;
        if (board == no_board) continue;
        // The position has to be marked used first, because setAssociated refuses a free one.
        positions[position] = {MgPosition::used, board};
        const coupleur &coupler = varcpl[rack][position];
        // This association names a coupler only, so the partner is taken to be in the same rack.
        if (coupler.pt_assoc != nullptr && coupler.pt_assoc->associated_coupler != nowhere)
            setAssociated(position, coupler.pt_assoc->associated_coupler, rack);
        // Set second, so the link replaces an association found above; it may lead to another
        // rack.
        if (shows_link_in_view(board) && coupler.pt_param != nullptr)
            setAssociated(position, coupler.pt_param->link.coupler, coupler.pt_param->link.crystal);
    }
}

bool MgRackView::setPosition(t_cmip_board board, int position, int associatedBoard, int associatedRack) {
    // Only the state is tested here, so the caller has to know that the board fits. A position
    // marked for deletion is not free.
    if (positions[position].state != MgPosition::is_free) return false;
    positions[position] = {MgPosition::to_create, board, associatedBoard, associatedRack};
    return true;
}

bool MgRackView::setAssociated(int position, int associatedBoard, int associatedRack) {
    if (positions[position].state == MgPosition::is_free) return false;
    positions[position].associatedBoard = associatedBoard;
    positions[position].associatedRack = associatedRack;
    return true;
}

// Boards to be deleted still count towards a limit, so deleting one makes no room for another in
// the same plan.
int MgRackView::nbBoards(t_cmip_board board) const {
    return static_cast<int>(std::ranges::count_if(positions, [board](const MgPosition &position) {
        return position.state != MgPosition::is_free && position.board == board;
    }));
}

void MgView::init(int rack1, RackType type1, int rack2, RackType type2, int rack3, RackType type3) {
    count_ = 0;
    racks_[count_++].init(rack1, type1, mg_main);
    // An absent rack takes no slot: with rack2 at -1 the third rack moves into the second slot but
    // keeps its role. Racks must therefore be found by number or role, not by index.
    if (rack2 != -1) racks_[count_++].init(rack2, type2, mg_first_expansion);
    if (rack3 != -1) racks_[count_++].init(rack3, type3, mg_second_expansion);
}

MgRackView *MgView::rack(int rackId) {
    // The pointer leads into the view itself, so changes made through it are changes of the plan.
    const auto found = std::ranges::find(racks(), rackId, &MgRackView::rackId);
    return found == racks().end() ? nullptr : &*found;
}

MgRackView *MgView::rack_of(MGRackRole role) {
    const auto found = std::ranges::find(racks(), role, &MgRackView::rackRole);
    return found == racks().end() ? nullptr : &*found;
}

std::vector<MgItem> MgView::items(MgPosition::State state) const {
    std::vector<MgItem> found;
    for (const MgRackView &rack : std::span(racks_).first(count_))
        for (int position = rack.positions.lowest(); position <= rack.positions.highest(); ++position)
            if (rack.positions[position].state == state)
                found.push_back({rack.positions[position], rack.rackId, position});
    return found;
}

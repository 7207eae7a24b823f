// The positions of a media gateway, on which a change is planned before any of it is carried out.
#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <vector>

#include "hardware/rack.h"

// Asked by the running exchange.

struct MgPosition {
    enum State : std::uint8_t { is_free, used, to_create, to_delete };
    State state = is_free;
    t_cmip_board board = no_board;
    int associatedBoard = nowhere, associatedRack = nowhere;  // the board that it stands for or is linked to
};

struct MgRackView {
    int rackId = -1;
    RackType rackType = no_rack_type;
    MGRackRole rackRole = 0;
    bounded_array<MgPosition, 0, last_board_position> positions;

    void init(int rack, RackType type, MGRackRole role);  // with the boards that stand there
    // Plans a board; false when the position is not free.
    bool setPosition(t_cmip_board board, int position, int associatedBoard = nowhere,
                     int associatedRack = nowhere);
    void deletePosition(int position) { positions[position].state = MgPosition::to_delete; }
    // False when the position is free.
    bool setAssociated(int position, int associatedBoard, int associatedRack);
    int nbBoards(t_cmip_board board) const;  // of that type, planned and leaving ones too
};

// A position with its place in the gateway.
struct MgItem : MgPosition {
    int rackId, position;
};

class MgView {
  public:
    // The main rack and its expansion racks, -1 for one that is absent.
    void init(int rack1, RackType type1, int rack2, RackType type2, int rack3, RackType type3);

    std::span<MgRackView> racks() { return std::span(racks_).first(count_); }
    MgRackView *rack(int rackId);  // null when it is no part of the gateway
    MgRackView *rack_of(MGRackRole role);

    // The positions in one state, rack by rack: what stands, or what is to be done to carry out the plan.
    std::vector<MgItem> items(MgPosition::State state) const;

  private:
    std::array<MgRackView, 3> racks_;
    int count_ = 0;
};

// Boards that belong to another board: the far end of a link between racks, the board that carries an IP
// board, the coupler before a UQ2 board. `nowhere` stands for no position.
#pragma once

#include "hardware/coupler.h"

void link_set_association(int crystal, int coupler, int asso_cryst, int asso_cpl, bool volume_sys,
                          int loc_volume);
void link_set_double_association(int crystal, int coupler, int asso_cryst, int asso_cpl, bool volume_sys,
                                 int loc_volume);
// A link whose far end is another node.
void link_set_defaults(int crystal, int coupler, bool volume_sys, int loc_volume, int remote_node);
inline void ini_fan_intl(int crystal, int coupler, int asso_cryst, int asso_cpl) {
    link_set_association(crystal, coupler, asso_cryst, asso_cpl, true, 0);
}

// A UQ2 board is linked to the coupler just before it, or to none. Otherwise the position becomes empty.
bool uq2_link_init(int crystal, int coupler, int asso_cryst, int asso_cpl, creation_error &error);

bool board_type_differs(int type, int crystal, int coupler);

// The start of the signalling backup of a media gateway's board. False for a board without association.
bool ini_signaling_backup(int crystal, int coupler);

bool board_with_MAC_address(int crystal, int coupler);

// Asked by the running exchange.

bool MacAddressFilled();  // all boards of crystal 0 that need one have theirs

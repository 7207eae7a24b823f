// The parameters of accesses that carry compressed speech and data over ISDN, frame relay or ATM. Each table
// fills one kind of acces_zone (hardware/access_zone.h); a row on a position with another kind changes
// nothing. All steps need the boards and their accesses.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// Steps: read VIRTACC and TFIXACC. A row on a position without an access is passed over.
void ini_virtacc();
void ini_tfixacc();

// Steps: read ATMACC and DFNACC. A row on a position without an access is a fault.
void ini_atmacc();
void ini_dfnacc();

// Step: reads INTACT, the links that join two racks over a virtual access; tells their boards the far end and
// fills the access there. Makes array_of_intxlist_elem.
void ini_intact();

void upd_fan_intx(int crystal, int coupler, int far_crystal, int far_coupler);  // nothing for no board
void set_it_spyd_acc(int crystal, int coupler, int position, int kind);         // nothing for no access

// Two lists for each crystal, which the running exchange fills.
struct zdintx_list {
    std::int32_t first, last;
};
inline remanent_table<zdintx_list *> array_of_intxlist_elem;
bool ini_intx_list();  // false, reported, without memory

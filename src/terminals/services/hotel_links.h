// Links between the stations of a hotel: guests to the room whose set they use, rooms to their suite.
#pragma once

// Once all stations are loaded. A link that leads to no station, or to one that is linked already, is
// reported and cut.
void ini_chb_client();

// The pairs of a room's set and a guest's number.
void inithotstat();

// Step: reads GROUPHOT and fills tabgroup, the names of the hotel's groups.
void initghot();

// Step: reads the one row of HOTFOCL and fills hotel_computer and its part of donhotel. Needs init_hot.
void ini_hotfocl();

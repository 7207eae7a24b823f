// Links between the stations of a hotel: guests to the room whose set they use, rooms to their suite.
#pragma once

// Once all stations are loaded. A link that leads to no station, or to one that is linked already, is
// reported and cut.
void ini_chb_client();

// The pairs of a room's set and a guest's number.
void inithotstat();

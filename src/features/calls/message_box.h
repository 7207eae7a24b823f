// What waits for a station, as its lamp and display show it.
#pragma once

#include "terminals/station.h"

// Asked by the running exchange.

int nbr_mess(int nulog);  // messages among its callback requests

// The most urgent state of all that can wait for the station on an equipment, or for station `nulog` when
// `neqt` is negative; for a room, of what waits for its guests too. With `recorded_test` the messages that
// the station has recorded itself do not count.
message_state giv_box_state(int neqt, int nulog = -1, bool recorded_test = false);

// Whether the IP set, or the main set of its tandem, shows its messages in the application "WVRP".
bool is_zolvek_appli_active(int nulog);

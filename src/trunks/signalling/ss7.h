// SS7 signalling that one primary-rate board carries for another; hardware/boards/pra_channels.h has the
// assignments.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"

// The connections that the running exchange makes for it. All ones: none.
using signalling_connections = bounded_array<std::array<std::uint8_t, 6>, 0, 20>;
inline signalling_connections tab_cnx_sig_isdn, tab_cnx_sig_ss7;

// Step: assigns the time slots that SS7PRG names, up to the first that cannot be had. Needs the boards.
void ini_tab_SS7();

// The timers of the exchange: 512 numbered values, kept in TEMPOS.dat as 16-bit numbers from timer 1 on.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

using BTYRQ_tbtempo_TA1D = bounded_array<std::int16_t, 1, 512>;
using BTYRQ_tbExistTempo_TA1D = bounded_array<std::uint8_t, 1, 512>;

constexpr std::int16_t timer_not_set = 1;

inline BTYRQ_tbtempo_TA1D tabtemp{};

// Gives the timers that are not set the value that they have in the country, as far as they have one, and
// marks them in `exists`.
void default_tempo(BTYRQ_tbtempo_TA1D &timers, int country, BTYRQ_tbExistTempo_TA1D *exists = nullptr);

// Step: reads TEMPOS.dat and fills tabtemp; some timers that are not set get a value of their own.
void initempo();

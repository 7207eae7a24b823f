// A TAJU gateway: the boards that face it, and the two analog lines that connect it.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

constexpr std::int16_t no_position = 255;  // in each field of a free entry

struct corresponding_coupler {
    std::int16_t rack = no_position, board = no_position;
};
inline bounded_array<corresponding_coupler, 0, 7> T_Corr_Cpl_Taju;

struct connection_channel {
    std::int16_t rack = no_position, board = no_position, term = no_position;
    bool operator==(const connection_channel &) const = default;
};
inline bounded_array<connection_channel, 1, 2> T_Taju_Ana_Cnx_Ch;

bool is_corr_cpl_taju_free(int index);
bool is_taju_ana_cnx_ch_free(int channel);

// Whether the board may face the gateway at this free place.
bool OK_corr_cpl_taju(int index, int rack, int board);

// Whether the port may be the channel: one of an analog board that nothing uses, or 255 for none.
bool OK_taju_ana_cnx_ch(int channel, const connection_channel &port);

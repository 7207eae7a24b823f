// A TAJU gateway: the boards that face it, and the two analog lines that connect it.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "hardware/equipment.h"

// A free entry has `nowhere` in each field.
struct corresponding_coupler {
    std::int16_t rack = nowhere, board = nowhere;
};
inline bounded_array<corresponding_coupler, 0, 7> T_Corr_Cpl_Taju;

struct connection_channel {
    std::int16_t rack = nowhere, board = nowhere, term = nowhere;
    bool operator==(const connection_channel &) const = default;
};
inline bounded_array<connection_channel, 1, 2> T_Taju_Ana_Cnx_Ch;

bool is_corr_cpl_taju_free(int index);
bool is_taju_ana_cnx_ch_free(int channel);

// Whether the board may face the gateway at this free place.
bool OK_corr_cpl_taju(int index, int rack, int board);

bool is_ana_cnx_ch_board(int rack, int board);  // an analog board whose ports can be a channel
bool taju_ana_cnx_ch_declared(
    const connection_channel &port);                         // a port of such a board that is not to be had
bool taju_ana_cnx_ch_exist(const connection_channel &port);  // it is a channel already

// Whether the port may be the channel: one of an analog board that nothing uses, or a free entry for none.
bool OK_taju_ana_cnx_ch(int channel, const connection_channel &port);

// Step: reads TAJU_CPL and fills T_Corr_Cpl_Taju. Needs the boards.
void ini_taju_cpl();
// Step: reads TAJU_CHN and fills T_Taju_Ana_Cnx_Ch. Needs the boards and what uses their ports.
void ini_taju_chn();

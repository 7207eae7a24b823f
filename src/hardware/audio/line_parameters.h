// What the signal processors and the line circuits of the boards are set to.
#pragma once

#include <array>
#include <cstdint>

#include "base/remanent_table.h"

// Detection of a tone or signal by a kind of coupler.
struct dsp_detection {
    std::uint8_t detect_type;
    std::int16_t gain, min_level, max_level, neg_pre_acc, pos_pre_acc, min_presence, min_silence;
    std::array<std::int16_t, 5> add_parameters;
};
constexpr std::uint8_t no_detection = 17;
inline bounded_array<bounded_array<dsp_detection, 0, 15>, 0, 12> tbl_dsp_parameters;

// Line circuits of board type 120: gains in each state of the line, and the coefficients of the filters.
struct line_gains {
    std::uint8_t gr_1, gr_2, gx_1, gx_2, aisn;
};
inline bounded_array<line_gains, 0, 2> Z2_Dyn_Param;

struct line_filters {
    bounded_array<std::uint8_t, 1, 15> zf;
    bounded_array<std::uint8_t, 1, 14> rf;
    bounded_array<std::uint8_t, 1, 12> xf;
    bounded_array<std::uint8_t, 1, 14> bfir;
    bounded_array<std::uint8_t, 1, 2> biir;
};
inline line_filters Z2_Init_Param;

// Step: reads DSPPAR and fills tbl_dsp_parameters.
void ini_dsppar();
// Step: empties Z2_Dyn_Param and Z2_Init_Param. Reads no table.
void ini_tab_qslac();
// Step: reads Q_RXA and fills Z2_Dyn_Param.
void ini_q_rxa();
// Step: reads Q_ZF and fills Z2_Init_Param.zf.
void ini_q_zf();
// Step: reads Q_RF and fills Z2_Init_Param.rf.
void ini_q_rf();
// Step: reads Q_XF and fills Z2_Init_Param.xf.
void ini_q_xf();
// Step: reads Q_BFIR and fills Z2_Init_Param.bfir.
void ini_q_bfir();
// Step: reads Q_BIIR and fills Z2_Init_Param.biir.
void ini_q_biir();

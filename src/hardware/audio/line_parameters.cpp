/*
 * Loads the settings of signal processors and line circuits from database tables into global ones.
 * Detections are appended per coupler type, while gains and filter coefficients go to the place
 * that their row names. For the line circuits the loaders also check that the set is complete.
 * ini_tab_qslac has to run before them, as it would wipe what they loaded.
 */
#include "hardware/audio/line_parameters.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "hardware/board_types.h"
#include "schema/audio.h"

void ini_dsppar() {
    // Counts the rows met so far for each type, which gives the next free place. Rows of different
    // types may therefore be mixed.
    bounded_array<int, 0, 12> rows_of_type{};
    for (auto &detections : tbl_dsp_parameters)
        for (dsp_detection &detection : detections) detection.detect_type = no_detection;
    dsppar_table row;
    load_rows(
        row, {"DSPPAR", at_most, 208},
        [&] {
            tbl_dsp_parameters[row.coupler_type][rows_of_type[row.coupler_type]++] = {
                byte(row.detect_type),
                row.gain,
                row.min_level,
                row.max_level,
                row.neg_pre_acc,
                row.pos_pre_acc,
                row.min_presence,
                row.min_silence,
                {row.add_parameter_1, row.add_parameter_2, row.add_parameter_3, row.add_parameter_4,
                 row.add_parameter_5}};
        },
        [&] {
            sgnalinc_longjmp("DSPPAR", "cpl_type", row.coupler_type, {{"type_of_det", row.detect_type}});
        });
}

void ini_tab_qslac() {
    Z2_Dyn_Param = {};
    Z2_Init_Param = {};
}

void ini_q_rxa() {
    constexpr int all_states = 0b111;
    int seen = 0;
    q_rxa_table row;
    const int rows = load_rows(row, "Q_RXA", [&] {
        if (!Z2_Dyn_Param.contains(row.state)) return report_inconsistent("Q_RXA", row.state);
        Z2_Dyn_Param[row.state] = {byte(row.gr_1), byte(row.gr_2), byte(row.gx_1), byte(row.gx_2),
                                   byte(row.aisn)};
        // One bit per state: rows for 0 and 2 alone leave 0b101, reported as 1005.
        seen |= 1 << row.state;
    });
    if (rows >= 0 && seen != all_states) report_inconsistent("Q_RXA", seen + 1000);
}

namespace {

// The five filters have tables of one form.
template <class Table, class Coefficients>
void load_filter(reported_table table, Coefficients &coefficients) {
    int found = 0;
    Table row;
    const int rows = load_rows(row, table, [&] {
        if (row.typ_cpl != analog_board_with_filters) return report_inconsistent(table.number, row.typ_cpl);
        if (!coefficients.contains(row.idx)) return sgnalinc_data_inconsistent(table, "idx", row.idx);
        coefficients[row.idx] = byte(row.val);
        ++found;
    });
    // Indices start at 1, so the highest is also the number of coefficients expected. One row in
    // Q_BIIR instead of two is reported as 1001. A negative row count skips the check.
    if (rows >= 0 && found != coefficients.highest()) report_inconsistent(table.number, found + 1000);
}

}  // namespace

void ini_q_zf() { load_filter<q_zf_table>("Q_ZF", Z2_Init_Param.zf); }
void ini_q_rf() { load_filter<q_rf_table>("Q_RF", Z2_Init_Param.rf); }
void ini_q_xf() { load_filter<q_xf_table>("Q_XF", Z2_Init_Param.xf); }
void ini_q_bfir() { load_filter<q_bfir_table>("Q_BFIR", Z2_Init_Param.bfir); }
void ini_q_biir() { load_filter<q_biir_table>("Q_BIIR", Z2_Init_Param.biir); }

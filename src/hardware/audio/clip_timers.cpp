/*
 * Copies a row of CLIPTIM into clip_detect_parameters, narrowing its 33 durations to bytes in a
 * fixed order.
 */
#include "hardware/audio/clip_timers.h"

#include "base/byte.h"
#include "check/row_loop.h"
#include "schema/audio.h"

// There is one row; of several the last counts.
void ini_cliptim() {
    cliptim_table row;
    load_rows(row, "CLIPTIM", [&] {
        // A value is known here by its index alone, so the order must stay: the rba_ durations
        // take 0 to 5, fr_ 6 to 11, dta_ 12 to 17, r_ 18 to 26 and os_ 27 to 32. The whole array
        // is assigned at once, so a later row leaves nothing of an earlier one.
        clip_detect_parameters = {{
            byte(row.rba_min_dur_sig),      byte(row.rba_max_dur_sig),      byte(row.rba_min_dur_sig_clip),
            byte(row.rba_max_dur_sig_clip), byte(row.rba_min_dur_clip_sig), byte(row.rba_max_dur_clip_sig),
            byte(row.fr_min_dur_sig),       byte(row.fr_max_dur_sig),       byte(row.fr_min_dur_sig_clip),
            byte(row.fr_max_dur_sig_clip),  byte(row.fr_min_dur_clip_sig),  byte(row.fr_max_dur_clip_sig),
            byte(row.dta_min_dur_tone),     byte(row.dta_max_dur_tone),     byte(row.dta_min_dur_tone_cl),
            byte(row.dta_max_dur_tone_cl),  byte(row.dta_min_dur_clip_sig), byte(row.dta_max_dur_clip_sig),
            byte(row.r_min_dur_reversal),   byte(row.r_min_dur_rev_tone),   byte(row.r_min_dur_tone),
            byte(row.r_max_dur_tone),       byte(row.r_min_dur_tone_sig),   byte(row.r_min_dur_rev_sig),
            byte(row.r_max_dur_rev_sig),    byte(row.r_min_dur_clip_sig),   byte(row.r_max_dur_clip_sig),
            byte(row.os_min_dur_open),      byte(row.os_max_dur_open),      byte(row.os_min_dur_open_cl),
            byte(row.os_max_dur_open_cl),   byte(row.os_min_dur_clip_sig),  byte(row.os_max_dur_clip_sig),
        }};
    });
}

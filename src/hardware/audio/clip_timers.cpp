#include "hardware/audio/clip_timers.h"

#include "base/byte.h"
#include "check/row_loop.h"
#include "schema/audio.h"

namespace {

using t = cliptim_table;
constexpr cql_smallint t::*durations[] = {
    // clang-format off
    &t::rba_min_dur_sig, &t::rba_max_dur_sig, &t::rba_min_dur_sig_clip, &t::rba_max_dur_sig_clip,
    &t::rba_min_dur_clip_sig, &t::rba_max_dur_clip_sig,
    &t::fr_min_dur_sig, &t::fr_max_dur_sig, &t::fr_min_dur_sig_clip, &t::fr_max_dur_sig_clip,
    &t::fr_min_dur_clip_sig, &t::fr_max_dur_clip_sig,
    &t::dta_min_dur_tone, &t::dta_max_dur_tone, &t::dta_min_dur_tone_cl, &t::dta_max_dur_tone_cl,
    &t::dta_min_dur_clip_sig, &t::dta_max_dur_clip_sig,
    &t::r_min_dur_reversal, &t::r_min_dur_rev_tone, &t::r_min_dur_tone, &t::r_max_dur_tone,
    &t::r_min_dur_tone_sig, &t::r_min_dur_rev_sig, &t::r_max_dur_rev_sig, &t::r_min_dur_clip_sig,
    &t::r_max_dur_clip_sig,
    &t::os_min_dur_open, &t::os_max_dur_open, &t::os_min_dur_open_cl, &t::os_max_dur_open_cl,
    &t::os_min_dur_clip_sig, &t::os_max_dur_clip_sig,
    // clang-format on
};
static_assert(std::size(durations) == decltype(clip_detect_parameters)::highest() + 1);

}  // namespace

// There is one row; of several the last counts.
void ini_cliptim() {
    cliptim_table row;
    load_rows(row, "CLIPTIM", [&] {
        std::uint8_t *parameter = clip_detect_parameters.begin();
        for (const auto duration : durations) *parameter++ = byte(row.*duration);
    });
}

// DECT: the radio system, its base stations and the sound of its sets.
#include <algorithm>

#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "schema/dect.h"

namespace {

// The sets of one family receive 3 dB more than the others.
int fill_audiodect() {
    // Families run from 0 to 12, and family 1 is the louder one. Its raised gain stops at 12: a
    // received level of 5 becomes 8, while one of 10 becomes 12 and not 13. The digital and the
    // analog level are capped separately, and the send gains are the same for all families.
    constexpr int families = 13, louder_family = 1, added_gain = 3, highest_gain = 12;
    const auto [sent, received, sent_analog, received_analog] = country_audio_levels();
    audio_dect_table row;
    for (int family = 0; family < families; ++family) {
        const bool louder = family == louder_family;
        row.dect_family = family;
        row.send_gain_digital = sent;
        row.rec_gain_digital = louder ? std::min(received + added_gain, highest_gain) : received;
        row.send_gain_analog = sent_analog;
        row.rec_gain_analog = louder ? std::min(received_analog + added_gain, highest_gain) : received_analog;
        if (const int code = row.insert_row()) return code;
    }
    // Reached only when all 13 rows went in; the first row that fails ends the loop and hands its
    // code to the caller.
    return 0;
}

}  // namespace

// AUDIODECT has no row texts because its gains follow from the country's audio levels, so
// fill_audiodect inserts them instead.
const domain_defaults dect_defaults = {
    .tables =
        {
            {"tab_dect", "UTAM"},
            {"tab_dect", "TAB_DECT", {"1, 0, 5, 0, 31, 1, 1, 0, 50, '', 0, 0, 1, 144, 0, 31, '', 1, 0"}},
            {"oxq_sys", "OXQ_SYS", {"1, 0, 255, 0, 8, 1"}},
            {"pari", "PARI"},
            {"okw_sys", "OKW_SYS", {"1, '00000000000', 0, 4, 1"}},
            {"carrier", "CARRIER", {"0..9, 0..1, 1"}},
            {"echo", "ECHO", {"0..3, 0, 0, 0, 1, 1, 0, 0, 20"}},
            {"campus", "CAMPUS"},
            {"ho_param", "HO_PARAM", {"0, 10, 10, 3, 3, 3, 3, 3, 3, 3, -43, -53, -63, -63, 6, 12, 6, 12, 6"}},
            {"okw", "OKW"},
            {"rfp", "RFP"},
            {"audiodect", "AUDIODECT", {}, row_failure_as_creation, fill_audiodect},
        },
};

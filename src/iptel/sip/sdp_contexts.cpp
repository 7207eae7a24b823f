#include "iptel/sip/sdp_contexts.h"

#include <algorithm>
#include <cstdio>

#include "base/incidents.h"
#include "check/switches.h"
#include "check/system_options.h"
#include "trunks/digital_access.h"

void ini_tab_sdp() {
    constexpr int option_sip_trunks = 406, sip_access = 4, full_size = -1, mini = 0;
    constexpr int channels_of_full_access = 31, channels_of_mini_access = 2;
    tab_sdp = nullptr;
    if (systemOption[option_sip_trunks] == 0) return;

    const int full_accesses = count_sip(sip_access, full_size), mini_accesses = count_sip(sip_access, mini);
    const int contexts = std::min(
        channels_of_full_access * full_accesses + channels_of_mini_access * mini_accesses, INT16_MAX);
    tab_sdp = newtel<remanent_table<sdp_context>>();
    if (tab_sdp == nullptr) return sgnalinc_newtel_pointer("tab_sdp");
    if (contexts > 0 && !tab_sdp->allocate(0, contexts - 1)) return sgnalinc_newtel_pointer("tab_sdp->init");
    currMaxSipTrunk = static_cast<std::int16_t>(contexts);
    index_hardless = 0;
    if (trace)
        std::printf("\nSIP=%d MINISIP=%d currMaxSipTrunk=%d\n", full_accesses, mini_accesses, contexts);
}

// The options of the link to computers (CSTA), under the names of their columns.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct csta_options {
    bool secret_id, callback, auto_rcnx, mkcall_dto, busy_tone, commut, vad_on_isdn_connect;
    bool answ_mach_detect, tsf_on_mach_detect, csta_logoff_wo_pswd, cli_allowed, calling_name_only;

    // Recording of calls.
    bool nice_central_node, dr_link_ip_support, end_rec_end_of_call;
    std::int16_t nice_ass_node;

    bounded_array<bool, 4, 20> csta_info_bool;
    bounded_array<std::int16_t, 1, 4> csta_info_value;
};
inline csta_options csta_data;

// Step: reads the one row of CSTA and fills csta_data.
void ini_csta();

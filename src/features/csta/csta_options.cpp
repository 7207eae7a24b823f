/*
 * Copies the one row of the CSTA table into csta_data, where the options are kept as single flags,
 * a node and two arrays. ini_csta asks load_rows for exactly one row and gives it two callbacks
 * that share the row by reference: one takes the options over, the other raises an incident with
 * the instance number.
 */
#include "features/csta_options.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/cti.h"

namespace {

void take_options(const csta_table &row) {
    constexpr int instance = 1;
    // An unexpected instance is only reported; its options are taken all the same.
    if (row.csta_inst != instance)
        sgnalinc_data_inconsistent("CSTA", "Invalid entries nb", row.csta_inst, {{"expected", instance}});
    csta_data.secret_id = low_bit(row.secret_id);
    csta_data.callback = low_bit(row.callback);
    csta_data.auto_rcnx = low_bit(row.auto_rcnx);
    csta_data.mkcall_dto = low_bit(row.mkcall_dto);
    csta_data.busy_tone = low_bit(row.busy_tone);
    csta_data.commut = low_bit(row.commut);
    csta_data.vad_on_isdn_connect = low_bit(row.vad_on_isdn_connect);
    csta_data.answ_mach_detect = low_bit(row.answ_mach_detect);
    csta_data.tsf_on_mach_detect = low_bit(row.tsf_on_mach_detect);
    csta_data.csta_logoff_wo_pswd = low_bit(row.csta_logoff_wo_pswd);
    csta_data.cli_allowed = low_bit(row.cli_allowed);
    csta_data.calling_name_only = low_bit(row.calling_name_only);
    csta_data.nice_central_node = low_bit(row.nice_central_node);
    csta_data.dr_link_ip_support = low_bit(row.dr_link_ip_support);
    csta_data.end_rec_end_of_call = low_bit(row.end_rec_end_of_call);
    // Copied whole, unlike the flags around it, which go through low_bit.
    csta_data.nice_ass_node = row.nice_ass_node;
    // The columns start at 4, so column n lands at place n - 4: csta_info_bool_10 is at place 6 of
    // the 17.
    csta_data.csta_info_bool = {
        {low_bit(row.csta_info_bool_4), low_bit(row.csta_info_bool_5), low_bit(row.csta_info_bool_6),
         low_bit(row.csta_info_bool_7), low_bit(row.csta_info_bool_8), low_bit(row.csta_info_bool_9),
         low_bit(row.csta_info_bool_10), low_bit(row.csta_info_bool_11), low_bit(row.csta_info_bool_12),
         low_bit(row.csta_info_bool_13), low_bit(row.csta_info_bool_14), low_bit(row.csta_info_bool_15),
         low_bit(row.csta_info_bool_16), low_bit(row.csta_info_bool_17), low_bit(row.csta_info_bool_18),
         low_bit(row.csta_info_bool_19), low_bit(row.csta_info_bool_20)}};
    // These columns start at 1, so column n lands at place n - 1.
    csta_data.csta_info_value = {
        {row.csta_info_value_1, row.csta_info_value_2, row.csta_info_value_3, row.csta_info_value_4}};
}

}  // namespace

void ini_csta() {
    csta_table row;
    load_rows(
        row, {"CSTA", exactly, 1}, [&] { take_options(row); },
        [&] { sgnalinc_longjmp("CSTA", "CSTA Instance", row.csta_inst); });
}

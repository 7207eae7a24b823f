#include "features/csta_options.h"
#include "base/byte.h"

#include <utility>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/cti.h"

namespace {

using column = cql_smallint csta_table::*;

#define SAME(name) \
    { &csta_table::name, &csta_options::name }
constexpr std::pair<column, bool csta_options::*> named_flags[] = {
    SAME(secret_id),           SAME(callback),
    SAME(auto_rcnx),           SAME(mkcall_dto),
    SAME(busy_tone),           SAME(commut),
    SAME(vad_on_isdn_connect), SAME(nice_central_node),
    SAME(answ_mach_detect),    SAME(tsf_on_mach_detect),
    SAME(csta_logoff_wo_pswd), SAME(dr_link_ip_support),
    SAME(end_rec_end_of_call), SAME(cli_allowed),
    SAME(calling_name_only),
};
#undef SAME

#define FLAG(number) &csta_table::csta_info_bool_##number
constexpr column numbered_flags[] = {
    FLAG(4),  FLAG(5),  FLAG(6),  FLAG(7),  FLAG(8),  FLAG(9),  FLAG(10), FLAG(11), FLAG(12),
    FLAG(13), FLAG(14), FLAG(15), FLAG(16), FLAG(17), FLAG(18), FLAG(19), FLAG(20),
};
#undef FLAG

void take_options(const csta_table &row) {
    constexpr int instance = 1;
    if (row.csta_inst != instance)
        sgnalinc_data_inconsistent("CSTA", "Invalid entries nb", row.csta_inst, {{"expected", instance}});
    for (const auto &[flag, field] : named_flags) csta_data.*field = low_bit(row.*flag);
    int number = csta_data.csta_info_bool.lowest();
    for (const column flag : numbered_flags) csta_data.csta_info_bool[number++] = low_bit(row.*flag);
    csta_data.nice_ass_node = row.nice_ass_node;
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

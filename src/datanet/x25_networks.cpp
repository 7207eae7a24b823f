/*
 * Gives each row of X25NET that finds memory a record of its own in the X.25 area and stores its
 * address in tab_exnet_ptr under the row's net_id. The table is emptied before the first row is
 * read, so what an earlier load left is not found again.
 */
#include "datanet/x25_networks.h"

#include "base/incidents.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "schema/x25.h"
#include "trunks/x25_area.h"

namespace {

// Fast_select is set by the value 1 alone: a 3 in that column gives false.
x25_network network_of(const x25net_table &row) {
    return {.net_name = row.net_name.c_str(),
            .net_id = row.net_id,
            .gunner_id = row.gunner_id,
            .Dce_mode = low_bit(row.Dce_mode),
            .Keep_Network_Prefix = low_bit(row.Keep_Network_Prefix),
            .Subs_num_ins = low_bit(row.Subs_num_ins),
            .In_Call_Addr = low_bit(row.In_Call_Addr),
            .Charged_network = low_bit(row.Charged_network),
            .Fast_select = row.Fast_select == 1,
            .Rev_charg_accept = low_bit(row.Rev_charg_accept),
            .Call_Addr_Mod_Right = low_bit(row.Call_Addr_Mod_Right),
            .DL_coeff = low_bits(row.DL_coeff, 5),
            .SL_coeff = low_bits(row.SL_coeff, 5),
            .Specific_Network = low_bits(row.Specific_Network, 2),
            .Cat_TiR = low_bits(row.Cat_TiR, 4),
            .priorities = x25_priorities::of(row)};
}

}  // namespace

void inix25net() {
    tab_exnet_ptr = {};
    x25net_table row;
    load_rows(
        row, "X25NET",
        [&] {
            x25_network *&network = tab_exnet_ptr[row.net_id];
            // The result goes straight into the table, so a network whose record finds no memory
            // reads as null, like one that has no row.
            network = x25_malloc<x25_network>();
            if (network != nullptr) {
                *network = network_of(row);
                return true;
            }
            report_no_memory("X25NET");
            if (loader_trace.inix25net)
                Trace("Unable to allocate TS_EXTERN_NETW remanent for X25NET %d", +row.net_id);
            return false;
        },
        [&] { sgnalinc_longjmp("X25NET", "X25 Network", row.net_id); });
}

/*
 * Loads the maintenance levels from TABKPASS and derives the two wizard switches from single rows
 * of WIZPAR.
 */
#include "features/administration/access_keys.h"

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/system.h"

namespace {

// False when there is no such row, or it cannot be read, which is reported.
bool read_wizard_parameter(int id, wizpar_table &row) {
    const int result = sql2("SELECT * INTO FROM WIZPAR WHERE id = ?;", row, {id});
    if (result < 0) sgnalinc_data_inconsistent("WIZPAR", "id", id, {{"error", result}});
    return result == sql_done;
}

}  // namespace

void initpass() {
    constexpr int levels = 6;
    if (!pt_mo_pas.allocate(1, levels)) return report_no_memory("TABKPASS");
    tabkpass_table row;
    const int rows = load_rows(row, "TABKPASS", [&] {
        pt_mo_pas[row.pass_id] = {row.clef, static_cast<std::uint32_t>(row.expl_map)};
    });
    // Has to follow the load, or the row of level 1 would put its key back.
    pt_mo_pas[1].key = "";
    // A negative result is not taken for a count: 5 rows are reported here, -1 is not.
    if (rows >= 0 && rows != levels) report_inconsistent("TABKPASS", rows);
}

void iniwizard() {
    constexpr int reserving_row = 0, disabling_row = 100;
    wizpar_table row;
    wizard_reserve = read_wizard_parameter(reserving_row, row);
    // Without row 0 the second row is not even read, and the switch is false.
    wizard_disable =
        wizard_reserve && read_wizard_parameter(disabling_row, row) && *row.val_str.c_str() == '1';
}

#include "features/external_numbers.h"

#include "base/incidents.h"
#include "base/text.h"
#include "check/row_loop.h"
#include "schema/stations.h"

void inidatass() {
    if (!ptass_ext.allocate(1, 50)) return report_no_memory("ASSEXT");
    for (BTYRQ_numpack_TA1D &number : ptass_ext) number.bytes.fill(0xFF);
    assext_table row;
    load_rows(row, "ASSEXT", [&] { compact(sup_blank(row.numero).c_str(), ptass_ext[row.assext_id]); });
}

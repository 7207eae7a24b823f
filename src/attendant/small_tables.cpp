#include "attendant/small_tables.h"

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/groups.h"

void iniguidar() {
    // The first route of a guide without row has a number that nobody can dial. The last guide has not.
    rguidar = {};
    for (int guide = 0; guide < rguidar.highest(); ++guide)
        rguidar[guide][0].noannu = conv_char_en_mcdu("\xFF");

    constexpr int all_routes = 255 * 3;
    guidar_table row;
    const int rows = load_rows(row, "GUIDAR", [&] {
        if (!rguidar.contains(row.guidar_id) || !rguidar[row.guidar_id].contains(row.achemi_id))
            return report_inconsistent("GUIDAR", row.guidar_id);
        rguidar[row.guidar_id][row.achemi_id] = {row.nuguid, row.tetaguid, conv_char_en_mcdu(row.noannu)};
    });
    if (rows > all_routes) report_inconsistent("GUIDAR", rows);
}

void iniobsrt() { RtReq = {}; }

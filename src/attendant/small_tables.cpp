#include "attendant/small_tables.h"

#include "attendant/hunting/station_cells.h"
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

void ini_diff_grp() {
    constexpr std::size_t numbers_in_set = 18;
    tb_grp_diffus = {};
    diff_grp_table row;
    load_rows(row, "DIFF_GRP", [&] {
        if (!tb_grp_diffus.contains(row.group_nbr)) return report_inconsistent("DIFF_GRP", row.group_nbr);
        broadcast_group &group = tb_grp_diffus[row.group_nbr];
        group.name = row.name.c_str();
        group.nb_mcdu = static_cast<std::uint8_t>(row.nb_mcdu);
        const char *const sets[] = {row.mcdu_set1, row.mcdu_set2, row.mcdu_set3, row.mcdu_set4};
        for (std::size_t i = 0; i < group.numbers.size(); ++i)
            group.numbers[i] =
                conv_char_en_mcdu(number_in_cell(sets[i / numbers_in_set], i % numbers_in_set).c_str());
    });
}

void iniobsrt() { RtReq = {}; }

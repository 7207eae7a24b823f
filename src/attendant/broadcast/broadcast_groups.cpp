/*
 * Empties the table of broadcast groups, then lets each row of DIFF_GRP fill the entry of its own
 * number.
 */
#include "attendant/broadcast/broadcast_groups.h"

#include "attendant/hunting/station_cells.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/groups.h"

void ini_diff_grp() {
    constexpr std::size_t numbers_in_set = 18;
    tb_grp_diffus = {};
    diff_grp_table row;
    load_rows(row, "DIFF_GRP", [&] {
        if (!tb_grp_diffus.contains(row.group_nbr)) return report_inconsistent("DIFF_GRP", row.group_nbr);
        broadcast_group &group = tb_grp_diffus[row.group_nbr];
        group.name = row.name.c_str();
        group.nb_mcdu = byte(row.nb_mcdu);
        // Each set covers 18 of the 72 entries: entry 20 is number 2, counted from 0, of mcdu_set2
        // (20 / 18 = 1, 20 % 18 = 2).
        const char *const sets[] = {row.mcdu_set1, row.mcdu_set2, row.mcdu_set3, row.mcdu_set4};
        for (std::size_t i = 0; i < group.numbers.size(); ++i)
            group.numbers[i] =
                conv_char_en_mcdu(number_in_cell(sets[i / numbers_in_set], i % numbers_in_set).c_str());
    });
}

#include "features/groups/closed_user_groups.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"

namespace {

tGfu_List::entry entry_of(int type, int group, int outgoing, int incoming) {
    return {{byte(type), group}, outgoing == 0, incoming == 0};
}

void trace_list(int number, const tGfu_List &list) {
    Trace("INITREM : Liste No = %d", number);
    for (int k = 0; k <= list.groups.highest(); ++k) {
        const tGfu_List::entry &entry = list.groups[k];
        Trace("INITREM : gfu_abs_%-2d = %d, gfu_dep_%-2d = %d, gfu_arr_%-2d = %d", k, entry.group.value, k,
              entry.calls_out, k, entry.is_called);
    }
}

void report_repeated_groups(const tGfu_List &list) {
    for (int i = 0; i <= list.groups.highest(); ++i)
        for (int earlier = 0; earlier < i; ++earlier)
            if (list.groups[i].group.existe() && list.groups[i].group == list.groups[earlier].group)
                report_inconsistent("TABGFU", earlier);
}

void inigfu() {
    gfu_table row;
    load_rows(row, loaded_table::with_info("TABGFU", -1), [&] {
        const int number = row.gfu_nb;
        if (!tab_gfu.contains(number))
            return report_inconsistent("TABGFU", static_cast<std::int16_t>(number));
        tGfu_List *list = newtel<tGfu_List>();
        if (list == nullptr) return sgnalinc_newtel("TABGFU", "pointer", "tab_gfu[gfu_nb]");
        list->name = row.gfu_nom;
        list->groups = {{entry_of(row.gfu_type_0, row.gfu_abs_0, row.gfu_dep_0, row.gfu_arr_0),
                         entry_of(row.gfu_type_1, row.gfu_abs_1, row.gfu_dep_1, row.gfu_arr_1),
                         entry_of(row.gfu_type_2, row.gfu_abs_2, row.gfu_dep_2, row.gfu_arr_2),
                         entry_of(row.gfu_type_3, row.gfu_abs_3, row.gfu_dep_3, row.gfu_arr_3),
                         entry_of(row.gfu_type_4, row.gfu_abs_4, row.gfu_dep_4, row.gfu_arr_4),
                         entry_of(row.gfu_type_5, row.gfu_abs_5, row.gfu_dep_5, row.gfu_arr_5),
                         entry_of(row.gfu_type_6, row.gfu_abs_6, row.gfu_dep_6, row.gfu_arr_6),
                         entry_of(row.gfu_type_7, row.gfu_abs_7, row.gfu_dep_7, row.gfu_arr_7),
                         entry_of(row.gfu_type_8, row.gfu_abs_8, row.gfu_dep_8, row.gfu_arr_8),
                         entry_of(row.gfu_type_9, row.gfu_abs_9, row.gfu_dep_9, row.gfu_arr_9),
                         entry_of(row.gfu_type_10, row.gfu_abs_10, row.gfu_dep_10, row.gfu_arr_10),
                         entry_of(row.gfu_type_11, row.gfu_abs_11, row.gfu_dep_11, row.gfu_arr_11)}};
        tab_gfu[number] = list;
        trace_list(number, *list);
        report_repeated_groups(*list);
    });
}

}  // namespace

void ini_listgfu() {
    inigfu();
    gfu_defaut.init_gfu();
}

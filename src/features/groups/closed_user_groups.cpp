#include "features/groups/closed_user_groups.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"

namespace {

struct group_columns {
    cql_smallint gfu_table::*type;
    cql_int gfu_table::*group;
    cql_smallint gfu_table::*outgoing, gfu_table::*incoming;
};
#define GROUP(k) \
    { &gfu_table::gfu_type_##k, &gfu_table::gfu_abs_##k, &gfu_table::gfu_dep_##k, &gfu_table::gfu_arr_##k }
constexpr group_columns columns[] = {GROUP(0), GROUP(1), GROUP(2), GROUP(3), GROUP(4),  GROUP(5),
                                     GROUP(6), GROUP(7), GROUP(8), GROUP(9), GROUP(10), GROUP(11)};
#undef GROUP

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
        for (int i = 0; i <= list->groups.highest(); ++i)
            list->groups[i] = {{byte(row.*columns[i].type), row.*columns[i].group},
                               row.*columns[i].outgoing == 0,
                               row.*columns[i].incoming == 0};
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

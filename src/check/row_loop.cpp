#include "check/row_loop.h"

#include <algorithm>
#include <set>

#include "base/incidents.h"

namespace {

constexpr int refused_row = 255, end_of_table = 256;

bool breaks_rule(const loaded_table &table, int rows) {
    switch (table.behaviour) {
        case exactly:
            return rows != table.expected;
        case at_least:
            return rows < table.expected;
        case at_most:
            return rows > table.expected;
        default:
            return false;
    }
}

// The walk gave the rows that are left. It is said once: some tables are read several times.
void report_lost_rows(const std::string &table) {
    static std::set<std::string> reported;
    if (!reported.insert(table).second) return;
    const auto named = std::ranges::find(numbered_tables, table, &numbered_table::name);
    const int number = named == std::end(numbered_tables) ? -1 : named->number;
    report_unreadable(number, sql_rows_lost);
}

}  // namespace

int read_rows(cql_table &row, row_action visit) {
    if (row.open_data_file() < 0) return -1;
    int rows = 0;
    for (int result; (result = row.read_next_cql_row()) != end_of_table;) {
        if (result == refused_row) continue;
        ++rows;
        if (!visit()) break;
    }
    if (row.close_data_file() == sql_rows_lost) report_lost_rows(row.table_name());
    return rows;
}

int load_rows(cql_table &row, loaded_table table, row_action load, row_action report) {
    const int rows = read_rows(row, [&] { return guard_row(load, report); });
    if (rows < 0) report_unreadable(table.number);
    report_row_count(table, rows < 0 ? 0 : rows);
    return rows;
}

int load_unguarded(cql_table &row, reported_table table, row_action load, int info) {
    const int rows = read_rows(row, load);
    if (rows < 0) report_unreadable(table.number, info);
    return rows;
}

void report_row_count(loaded_table table, int rows) {
    if (breaks_rule(table, rows))
        sgnalinc_data_inconsistent(table.number, "Number Of Rows", rows, {{"Expected", table.expected}});
}

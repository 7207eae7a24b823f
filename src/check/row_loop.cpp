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
    report_unreadable(find_table_number(table), sql_rows_lost);
}

// Visits the rows from the next on, and counts each before it is visited.
void walk(cql_table &row, row_action visit, int &rows) {
    for (int result; (result = row.read_next_cql_row()) != end_of_table;) {
        if (result == refused_row) continue;
        report_interrupt();
        ++rows;
        if (!visit()) break;
    }
}

void end_walk(cql_table &row) {
    if (row.close_data_file() == sql_rows_lost) report_lost_rows(row.table_name());
}

// One guard stands around the whole walk, so that a sound row pays nothing for it. After a fault the walk
// goes on behind the row that faulted.
void load_guarded(cql_table &row, row_action load, row_action report, int &rows) {
    int faulted = 0;
    while (guard_row(
        [&] {
            walk(row, load, rows);
            return false;
        },
        report)) {
        if (rows == faulted) trap();  // the walk itself faults
        faulted = rows;
    }
}

}  // namespace

int read_rows(cql_table &row, row_action visit) {
    if (row.open_data_file() < 0) return -1;
    int rows = 0;
    walk(row, visit, rows);
    end_walk(row);
    return rows;
}

int load_rows(cql_table &row, loaded_table table, row_action load, row_action report) {
    int rows = -1;
    if (row.open_data_file() < 0) {
        report_unreadable(table.number, table.info);
    } else {
        rows = 0;
        if (longJumpKernel::jumpTrace)  // shows a guard for each row
            walk(
                row, [&] { return guard_row(load, report); }, rows);
        else
            load_guarded(row, load, report, rows);
        end_walk(row);
    }
    report_row_count(table, std::max(rows, 0));
    return rows;
}

int load_rows(cql_table &row, loaded_table table, row_action load) {
    return load_rows(row, table, load,
                     [&] { sgnalinc_longjmp(reported_table(table.number), "", row.key_text()); });
}

void report_row_count(loaded_table table, int rows) {
    if (breaks_rule(table, rows))
        sgnalinc_data_inconsistent(table.number, "Number Of Rows", rows, {{"Expected", table.expected}});
}

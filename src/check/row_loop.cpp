#include "check/row_loop.h"

#include <algorithm>
#include <map>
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

std::map<int, bool> read_whole;  // by the table's number
int number_of(const cql_table &row) { return find_table_number(row.table_name()); }

struct walked_rows {
    int count = 0;
    bool all = true;    // no visit ended the walk
    bool named = true;  // the visit that ended it has reported its row
};

// Visits the rows from the next on, and counts each before it is visited.
void walk(cql_table &row, row_action visit, walked_rows &rows) {
    for (int result; (result = row.read_next_cql_row()) != end_of_table;) {
        if (result == refused_row) continue;
        report_interrupt();
        ++rows.count;
        const unsigned earlier = reported_rows();
        if (visit()) continue;
        rows.all = false;
        rows.named = reported_rows() != earlier;
        break;
    }
}

void end_walk(cql_table &row) {
    if (row.close_data_file() != sql_rows_lost) return;
    read_whole[number_of(row)] = false;
    report_lost_rows(row.table_name());
}

// One guard stands around the whole walk, so that a sound row pays nothing for it. After a fault the walk
// goes on behind the row that faulted.
void load_guarded(cql_table &row, row_action load, row_action report, walked_rows &rows) {
    int faulted = 0;
    while (guard_row(
        [&] {
            walk(row, load, rows);
            return false;
        },
        report)) {
        if (rows.count == faulted) trap();  // the walk itself faults
        faulted = rows.count;
    }
}

}  // namespace

int read_rows(cql_table &row, row_action visit) {
    if (row.open_data_file() < 0) {
        read_whole[number_of(row)] = false;
        return -1;
    }
    walked_rows rows;
    walk(row, visit, rows);
    if (rows.all) read_whole.try_emplace(number_of(row), true);  // what a loader made of them says more
    end_walk(row);
    return rows.count;
}

int load_rows(cql_table &row, loaded_table table, row_action load, row_action report) {
    read_whole[number_of(row)] = false;
    const unsigned earlier_faults = abandoned_work();
    walked_rows rows;
    const bool is_open = row.open_data_file() == sql_done;
    if (!is_open) {
        report_unreadable(table.number, table.info);
    } else {
        if (longJumpKernel::jumpTrace)  // shows a guard for each row
            walk(
                row, [&] { return guard_row(load, report); }, rows);
        else
            load_guarded(row, load, report, rows);
        if (!rows.named) report_last_row(row);
        read_whole[number_of(row)] = rows.all && abandoned_work() == earlier_faults;
        end_walk(row);
    }
    report_row_count(table, rows.count);
    return is_open ? rows.count : -1;
}

int load_rows(cql_table &row, loaded_table table, row_action load) {
    return load_rows(row, table, load,
                     [&] { sgnalinc_longjmp(reported_table(table.number), "", row.key_text()); });
}

bool report_last_row(const cql_table &row) {
    sgnalinc_data_inconsistent(number_of(row), "", "Rows Not Loaded From Here On",
                               {{row.key_text().c_str()}});
    return false;
}

bool was_read_whole(reported_table table) {
    const auto found = read_whole.find(table.number);
    return found != read_whole.end() && found->second;
}

void report_row_count(loaded_table table, int rows) {
    if (breaks_rule(table, rows))
        sgnalinc_data_inconsistent(table.number, "Number Of Rows", rows, {{"Expected", table.expected}});
}

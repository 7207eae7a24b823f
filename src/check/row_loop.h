// The walk over one table, on which every loader stands. A loader says which table it reads, what one row
// means, and how to name a row that could not be loaded:
//
//   void inictfr() {
//       if (!ptcfrais.allocate(0, cost_centres - 1))
//           return sgnalinc_newtel("CTFRAIS", "pointer", "ptcfrais");
//       ctfrais_table row;
//       load_rows(
//           row, {"CTFRAIS", exactly, cost_centres}, [&] { ptcfrais[row.ctfrais_id] = row.ctfrais_name; },
//           [&] { sgnalinc_longjmp("CTFRAIS", "Cost Center Id", row.ctfrais_id); });
//   }
//
// The class of the table comes from schema/, the reports from base/incidents.h. The function is a step of the
// check once it has a line in dbaudit/steps.def. For a loader that keeps something between its rows there is
// table2remanent.h.
#pragma once

#include "base/table_numbers.h"
#include "check/row_guard.h"
#include "sql/cql_table.h"

enum e_row_behaviour : unsigned char { any_number, exactly, at_least, at_most };

// The name under which incidents report a table, and how many rows it must hold.
struct loaded_table {
    consteval loaded_table(const char *name) : number(table_number(name)) {}
    constexpr loaded_table(reported_table table, e_row_behaviour behaviour = any_number, int expected = 0)
        : number(table.number), behaviour(behaviour), expected(expected) {}
    // `info` goes with the report of a table that cannot be opened.
    static constexpr loaded_table with_info(reported_table table, int info) {
        loaded_table named = table;
        named.info = info;
        return named;
    }
    int number;
    e_row_behaviour behaviour = any_number;
    int expected = 0;
    int info = 0;
};

// Loads every row; a fault costs the row in which it happens. `load` may answer false for a row that ends the
// table: neither it nor the rows behind it are loaded. A line names that row, unless `load` has done so with
// sgnalinc_data_inconsistent or its like. `report` names a row that faulted; without it the line has the
// columns of the table's unique key. Reports a table that cannot be opened, and a number of rows that breaks
// the rule. Answers the number of rows read, the faulty ones included, or -1 when the table could not be
// opened.
int load_rows(cql_table &row, loaded_table table, row_action load, row_action report);
int load_rows(cql_table &row, loaded_table table, row_action load);

// Visits every row without guard or rule, for counting and looking up, or up to the last that matters, for
// which `visit` answers false: the number of rows, or -1, unreported, when the table cannot be opened. A
// table whose file has lost rows is reported.
int read_rows(cql_table &row, row_action visit);

void report_row_count(loaded_table table, int rows);
bool report_last_row(const cql_table &row);  // names a row that ends its table, and answers false

// Whether the model knows all that the table says: its last load gave every row, none faulted, and the loader
// did not end it early. A sound table without rows is whole; one that nobody has read is not. What a step
// writes to a table, a file or the host may rest only on whole tables.
bool was_read_whole(reported_table table);

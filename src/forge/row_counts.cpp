/*
 * Counts the rows of tables and prints the count, or the error, beside their names. The first
 * table of each of two kinds of error is remembered for as long as the program runs, and
 * print_next_steps turns these names into advice. It therefore belongs after the last count.
 */
#include "forge/row_counts.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>

#include "forge/module.h"
#include "schema/allocate_table.h"
#include "sql/sql.h"
#include "sql/store.h"

bool row_counts_wanted = false;

namespace {

std::string first_damaged, first_unreadable;

// The command word of the module that holds the table, compared by its exact name; "-create" for a
// table of no module.
const char *keyword_of(const std::string &table_name) {
    for (const t_module &module : tableModule)
        if (std::ranges::count(module.tables, table_name) > 0) return module.keyword;
    return "-create";
}

}  // namespace

int count_rows(const std::string &table_name, std::int32_t &rows) {
    return sql2(("SELECT COUNT(*) INTO FROM " + table_name + ";").c_str(), {rows});
}

void note_table_error(const char *table_name, int code) {
    if (code == sql_rows_lost && first_damaged.empty()) first_damaged = table_name;
    if (code == sql_not_opened && first_unreadable.empty()) first_unreadable = table_name;
}

bool print_row_count(const char *table_name) {
    if (!row_counts_wanted) return true;
    std::int32_t rows = 0;
    // Ends the transaction that is open, so whatever the caller hasn't committed is lost here.
    // This happens only when counts are wanted.
    sql1("ROLLBACK WORK;");
    if (const int code = count_rows(table_name, rows)) {
        std::printf(" (error = %d)", code);
        note_table_error(table_name, code);
        return false;
    }
    std::printf(" (%d rows)", rows);
    return true;
}

void print_next_steps() {
    // A damaged journal, which damages every table, has told its own next step.
    if (!first_damaged.empty() && !store_journal_is_damaged())
        std::fprintf(stderr, "Error %d: dbforge force_recover %s keeps the rows that are left.\n",
                     sql_rows_lost, first_damaged.c_str());
    if (first_unreadable.empty()) return;
    const auto table = allocate_table(first_unreadable, first_unreadable);
    const std::string file = table->File_name() + ".dat";
    // A missing file leaves no rows to keep, so the advice is to restore it or make it anew; one
    // that is there but can't be opened may still yield some.
    if (access(file.c_str(), F_OK) != 0)
        std::fprintf(
            stderr,
            "Error %d: %s is lost. Restore it, or make the table anew with its first rows: dbforge %s\n",
            sql_not_opened, file.c_str(), keyword_of(first_unreadable));
    else
        std::fprintf(stderr,
                     "Error %d: %s cannot be read. If neither its rights nor the disk are the cause, "
                     "dbforge force_recover %s keeps the rows that are left.\n",
                     sql_not_opened, file.c_str(), first_unreadable.c_str());
}

#include "forge/row_counts.h"

#include <cstdio>

#include "sql/sql.h"

bool row_counts_wanted = false;

int count_rows(const std::string &table_name, std::int32_t &rows) {
    return sql2(("SELECT COUNT(*) INTO FROM " + table_name + ";").c_str(), {rows});
}

bool print_row_count(const char *table_name) {
    if (!row_counts_wanted) return true;
    std::int32_t rows = 0;
    sql1("ROLLBACK WORK;");
    if (const int code = count_rows(table_name, rows)) {
        std::printf(" (error = %d)", code);
        return false;
    }
    std::printf(" (%d rows)", rows);
    return true;
}

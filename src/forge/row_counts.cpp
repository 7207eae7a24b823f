#include "forge/row_counts.h"

#include <cstdint>
#include <cstdio>
#include <string>

#include "sql/sql.h"

bool row_counts_wanted = false;

bool print_row_count(const char *table_name) {
    if (!row_counts_wanted) return true;
    std::int32_t rows = 0;
    sql1("ROLLBACK WORK;");
    const std::string count = std::string("SELECT COUNT(*) INTO FROM ") + table_name + ";";
    if (const int code = sql2(count.c_str(), {rows})) {
        std::printf(" (error = %d)", code);
        return false;
    }
    std::printf(" (%d rows)", rows);
    return true;
}

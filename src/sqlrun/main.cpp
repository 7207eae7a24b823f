// sqlrun: runs the statements of its standard input, separated by semicolons, on the database of the working
// directory. Selected rows are printed as name=value pairs, and a statement that does not answer 0 with its
// code. What it changed is committed at the end.
#include <algorithm>
#include <cstdio>
#include <iostream>
#include <iterator>
#include <string>

#include "sql/column_value.h"
#include "sql/row_search.h"
#include "sql/sql.h"
#include "sql/statement.h"

namespace {

// Takes the next statement from the rest. A semicolon in quotes separates nothing.
std::string_view next_statement(std::string_view &rest) {
    bool quoted = false;
    std::size_t end = 0;
    while (end < rest.size() && (quoted || rest[end] != ';')) quoted ^= rest[end++] == '\'';
    const std::string_view statement = rest.substr(0, end);
    rest.remove_prefix(std::min(end + 1, rest.size()));
    const std::size_t first = statement.find_first_not_of(" \t\r\n");
    return first == std::string_view::npos ? std::string_view() : statement.substr(first);
}

int print_rows(const statement &select) {
    row_search search;
    std::vector<int> columns;
    if (const int code = search.begin(select, {})) return code;
    if (!find_columns(search.table(), select.columns, columns)) return sql_unknown_operation;
    if (select.counts) {
        std::printf("count=%d\n", search.count());
        return sql_done;
    }
    int code = sql_no_row;
    while (const std::uint8_t *row = search.next()) {
        std::string line;
        for (int column : columns)
            line += (line.empty() ? "" : " ") + describe_column(search.table().columns[column], row);
        std::puts(line.c_str());
        code = sql_done;
    }
    return code;
}

void report(int code, std::string text) {
    if (code == sql_done) return;
    std::replace(text.begin(), text.end(), '\n', ' ');
    std::printf("%d: %s\n", code, text.c_str());
}

}  // namespace

int main() {
    const std::string input(std::istreambuf_iterator<char>(std::cin), {});
    if (const int code = sqlConnect(".", "")) {
        report(code, "connect");
        return 1;
    }
    std::string_view rest = input;
    while (!rest.empty()) {
        const std::string text(next_statement(rest));
        if (text.empty()) continue;
        const statement parts = read_statement(text);
        const bool prints = parts.does == operation::select && parts.bound_values == 0;
        report(prints ? print_rows(parts) : sql1(text.c_str()), text);
    }
    report(sql1("COMMIT"), "COMMIT");
    sqlDisconnect();
}

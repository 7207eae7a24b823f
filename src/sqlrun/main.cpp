// sqlrun: runs the statements of its standard input, each closed by a semicolon, on the database of the
// working directory. Selected rows are printed as name=value pairs, and a statement that does not answer 0
// with its code; one below 0 makes the exit status 1. What was changed is committed at the end, or at once
// for a person who types. A last statement without its semicolon may have lost its condition with it: it is
// refused, and nothing is committed. An output that could not be written makes the exit status 1 as well.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <iostream>
#include <string>

#include "base/text.h"
#include "sql/column_value.h"
#include "sql/row_search.h"
#include "sql/sql.h"
#include "sql/statement.h"
#include "sql/store.h"

namespace {

// The next statement up to its semicolon, which is taken from the input. One in quotes separates nothing.
bool take_statement(std::string &input, std::string &statement) {
    bool quoted = false;
    std::size_t end = 0;
    while (end < input.size() && (quoted || input[end] != ';')) quoted ^= input[end++] == '\'';
    if (end == input.size()) return false;
    statement = input.substr(0, end);
    input.erase(0, end + 1);
    return true;
}

int print_rows(const statement &select) {
    row_search search;
    std::vector<int> columns;
    if (const int code = search.begin(select, {})) return code;
    if (!find_columns(search.table(), select.columns, columns)) return sql_unknown_operation;
    if (select.counts) {
        std::printf("count=%d\n", search.count());
        return search.outcome(sql_done);
    }
    int code = sql_no_row;
    while (const std::uint8_t *row = search.next()) {
        std::string line;
        for (int column : columns)
            line += (line.empty() ? "" : " ") + describe_column(search.table().columns[column], row);
        std::puts(line.c_str());
        code = sql_done;
    }
    return search.outcome(code);
}

int exit_status = 0;

void report(int code, std::string text) {
    if (code < 0) exit_status = 1;
    if (code == sql_done) return;
    std::replace(text.begin(), text.end(), '\n', ' ');
    std::printf("%d: %s\n", code, printable(text).c_str());
}

std::string without_outer_blanks(const std::string &text) {
    const std::size_t first = text.find_first_not_of(" \t\r\n");
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") + 1 - first);
}

void run(const std::string &text) {
    const std::string written = without_outer_blanks(text);
    if (written.empty()) return;
    const statement parts = read_statement(written);
    const bool prints = parts.does == statement_kind::select && parts.bound_values == 0;
    report(prints ? print_rows(parts) : sql1(written.c_str()), written);
}

}  // namespace

int main() {
    std::setvbuf(stdout, nullptr, _IOLBF, BUFSIZ);  // a program that feeds it may wait for each answer
    int code = sqlConnect(".", "");
    // An empty directory is one for dbforge to create a database in.
    if (code == sql_done && !store_has_database()) code = sql_no_dictionary;
    if (code != sql_done) {
        report(code, "there is no database in this directory");
        return exit_status;
    }
    const bool person_types = isatty(STDIN_FILENO);
    std::string input, statement;
    for (std::string line; std::getline(std::cin, line);) {
        input += line + '\n';
        while (take_statement(input, statement)) {
            run(statement);
            if (person_types) report(sql1("COMMIT"), "COMMIT");
        }
    }
    if (const std::string unfinished = without_outer_blanks(input); unfinished.empty()) {
        report(sql1("COMMIT"), "COMMIT");
    } else {
        report(sql_unknown_operation, unfinished + " (has no semicolon: what was not committed is undone)");
        sql1("ROLLBACK");
    }
    report(sqlDisconnect(), "disconnect");
    if (std::fflush(stdout) != 0 || std::ferror(stdout) != 0) {
        std::fputs("The output could not be written whole: the disk may be full.\n", stderr);
        exit_status = 1;
    }
    return exit_status;
}

// A statement taken apart. Nothing here knows the database: names may be of no table, values may fit no
// column.
#pragma once

#include <cstdint>
#include <forward_list>
#include <string>
#include <string_view>
#include <vector>

#include "sql/names.h"
#include "sql/sql.h"

enum class statement_kind : std::uint8_t {
    unreadable,
    select,
    declare_cursor,
    open_cursor,
    fetch,
    close_cursor,
    release_cursor,
    insert,
    update,
    erase,
    drop_table,
    commit,
    rollback,
};

enum class comparison : std::uint8_t { equal = 1, different, less, greater, less_or_equal, greater_or_equal };

// A value written in the statement, or the one bound to a "?", counted from 0.
struct statement_value {
    int bound = -1;
    sql_value written = 0;

    const sql_value &among(const sql_values &values) const {
        return bound < 0 ? written : values[static_cast<std::size_t>(bound)];
    }
};

// A condition is a list of comparisons. The test of a row begins with the first and goes on as each tells,
// until the row is accepted or refused.
constexpr int row_accepted = -1, row_refused = -2;
struct condition_step {
    std::string_view column;
    comparison compares = comparison::equal;
    statement_value value;
    int if_true = row_accepted, if_false = row_refused;
};

// Names and texts refer to the text that was read, which must outlive the statement.
struct statement {
    statement_kind does = statement_kind::unreadable;
    std::string_view table;
    std::string_view cursor;                // of the cursor statements and of WHERE CURRENT OF
    bool counts = false;                    // SELECT COUNT(*)
    std::vector<std::string_view> columns;  // selected or given a value; none: all
    std::vector<statement_value> values;    // for these columns
    std::vector<condition_step> condition;  // empty: every row
    std::vector<std::string_view> order;
    std::size_t bound_values = 0;              // how many "?" it has
    std::forward_list<std::string> own_texts;  // those that the text writes differently, with doubled quotes
};

statement read_statement(std::string_view text);

// Reads the 14 digits DDMMYYYYhhmmss; all zero is no date, and allowed.
bool read_date(std::string_view digits, sql_date &date);

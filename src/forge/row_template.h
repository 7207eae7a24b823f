// Default rows of a table, written as text.
//
//   0..399, 0, 0, 2, 0              every column in order; a range makes a row for each of its values
//   0..3, 0..4 9, '', 7             the leftmost range is the outermost loop; one place may list several
//   0..last_trunk_group, 0          a range may end at a dimension of the exchange (check/dimensions.h)
//   0..254, ctfrais_id              a column's name stands for its value in the same row
//   csta_inst=1, busy_tone=1        columns by name; those that are left out are 0 or empty
//   1, 2, busy_tone=1               the first columns in order, then others by name
//   0, [01011970000000], 2.5, 'it''s'   a date (day, month, year, time), a decimal, a text
//   FR GE: 0, 5    !US: 0, 7        rows for these countries, rows for all but these
//   FR: 0, 5 | GE: 0, 6 | 0, 7      the first of several that is for the country
//   also 2 5..8, busy_tone=1        changes named columns of earlier rows, those that begin with these values
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "sql/sql.h"
#include "sql/table_definition.h"

class row_template {
  public:
    row_template(const table_definition &table, std::string_view text, int country);

    // Why the text makes no row of the table; empty when it does.
    const std::string &problem() const { return problem_; }

    // Inserts or changes one row, with a "?" for each value that `write` gives.
    const std::string &statement() const { return form_.statement; }

    // Hands over each row's values until `run` answers other than 0; answers that. They stand in the order of
    // the columns; a change gives the new values first, then those that the row begins with. Makes no row
    // when the text is for other countries.
    int write(const std::function<int(const std::vector<sql_value> &)> &run) const;

    // How many of the values are new ones of a change; none for an insertion.
    std::size_t changed_columns() const { return form_.changed; }

  private:
    struct range {
        std::int64_t low = 0, high = 0;
    };
    struct place {
        std::size_t range = 0;
        std::int64_t number = 0;
    };
    struct cell {
        sql_value::kind_of_value kind = sql_value::integer;
        std::vector<range> ranges = {{}};
        double real = 0;
        std::string text;
        sql_date date;
        int same_as = -1;  // column that it repeats

        bool advance(place &at) const;  // false when it begins again
    };
    struct form {
        std::vector<cell> cells;  // one for each column
        std::vector<int> given;   // columns in the order in which the statement takes them
        std::size_t changed = 0;
        std::string statement;
    };
    static std::string read_form(const table_definition &table, class default_text &text, form &read);
    static std::string read_cell(const table_definition &table, int column, default_text &text,
                                 std::vector<cell> &cells);
    static std::string read_ranges(bool narrow, default_text &text, cell &cell);
    static void write_statement(const table_definition &table, int in_order, form &form);

    form form_;  // without cells when the text is for other countries
    std::string problem_;
};

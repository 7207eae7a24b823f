// Default rows of a table, written as text.
//
//   0..399, 0, 0, 2, 0              every column in order; a range makes a row for each of its values
//   0..3, 0..4, '', 7               the leftmost range is the outermost loop
//   0..254, ctfrais_id              a column's name stands for its value in the same row
//   csta_inst=1, busy_tone=1        columns by name; those that are left out are 0 or empty
//   1, 2, busy_tone=1               the first columns in order, then others by name
//   0, [01011970000000], 2.5, 'it''s'   a date (day, month, year, time), a decimal, a text
//   FR GE: 0, 5    !US: 0, 7        rows for these countries, rows for all but these
//   FR: 0, 5 | GE: 0, 6 | 0, 7      the first of several that is for the country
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

    // Hands over each row's values, in the order of the columns, until `insert` answers other than 0; answers
    // that. Makes no row when the text is for other countries.
    int write(const std::function<int(const std::vector<sql_value> &)> &insert) const;

  private:
    struct cell {
        sql_value::kind_of_value kind = sql_value::integer;
        std::int64_t low = 0, high = 0;
        double real = 0;
        std::string text;
        sql_date date;
        int same_as = -1;  // column that it repeats
    };
    std::string read_row(const table_definition &table, class default_text &text);
    std::string read_cell(const table_definition &table, int column, class default_text &text);

    std::vector<cell> cells_;  // one for each column; none when the text is for other countries
    std::string problem_;
};

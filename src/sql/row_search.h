// The search of a table for the rows that a condition accepts.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "sql/statement.h"
#include "sql/store.h"

// A comparison of one column with a value, to be asked of many rows.
class column_test {
  public:
    column_test(const column_definition &column, comparison compares, const sql_value &value);

    // False when the value does not suit the column's type; the test must not be used then.
    bool sound() const { return sound_; }
    bool holds(const std::uint8_t *row) const;

  private:
    column_definition column_;
    std::uint8_t accepted_orders_;
    bool sound_ = true;
    double number_ = 0;  // what a text column is not compared with
    std::string text_;
};

// The rows come in their order of insertion or in that of ORDER BY, as they were when the search began.
class row_search {
  public:
    // 0, -12030 for an unknown table, -12311 for an unknown column or a value that its column cannot have.
    int begin(const statement &search, const sql_values &bound);
    // A search for the row that another one found last, if it is still there.
    int begin_at(std::string_view table_name, const row_search &found);

    // The next row, null at the end.
    const std::uint8_t *next();
    std::int32_t row_number() const { return number_; }
    // How many rows are still to come.
    std::int32_t count();

    // What a search that has come to its end answers: `usual`, or sql_rows_lost for a damaged table.
    int outcome(int usual) const { return damaged_ ? sql_rows_lost : usual; }

    const table_definition &table() const { return rows_->definition(); }

  private:
    struct step {
        column_test test;
        int if_true, if_false;
    };
    void use_key(const statement &search, const sql_values &bound);
    void sort(const std::vector<int> &order);
    bool accepts(const std::uint8_t *row) const;

    std::shared_ptr<const table_rows> rows_;
    std::vector<step> condition_;
    std::optional<std::vector<std::int32_t>> candidates_;  // none: all rows
    std::int32_t next_ = 0, number_ = -1;
    bool damaged_ = false;
};

// Positions of the named columns; without names, of all. False when the table lacks one.
bool find_columns(const table_definition &table, const std::vector<std::string_view> &names,
                  std::vector<int> &found);

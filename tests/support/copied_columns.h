// Tells whether a loader takes each field from its own column. A table gets rows in which no two columns are
// alike, and the record that the loader makes of them is compared as a whole, as the text of its fields.
//
// Numbers get the values 1, 2, 3 and so on. Flags get a row each, in which that flag alone is 1:
//
//   insert_counted(database, "TAB_WTD", "gu1, timer1, diffnb1, add1");
//   EXPECT_EQ(values(step.guide, step.timer, step.diffusions, step.number), counted(4));
//
//   insert_flags(database, "TAB_PIL", "pi_id", "rac_block, taxfsda");
//   for (int n : {0, 1}) EXPECT_EQ(values(pilot(n).rac_block, pilot(n).taxfsda), flag(n, 2));
//
// Where fields have the names of their columns, a whole row can be filled and its columns named once:
//
//   with_patterned_rows<qoscat_table>(
//       [](auto &row) { row.qos_cat_id = 3; },  // what the loading depends on
//       [](const auto &row) {
//           ini_qoscat();
//           expect_copied(pt_IPQoS[3], row, [](const auto &of) { return values(of.prio_8021q, of.v_id); });
//       });
#pragma once

#include <bit>
#include <functional>
#include <source_location>
#include <sstream>
#include <string>
#include <type_traits>
#include <vector>

#include "base/byte.h"
#include "base/digits.h"
#include "support/test_database.h"

// A field or a column.
template <class Value>
std::string as_text(const Value &value) {
    if constexpr (std::is_convertible_v<const Value &, std::string_view>)
        return std::string(std::string_view(value));
    else if constexpr (requires { value.c_str(); })
        return value.c_str();
    else if constexpr (requires { text_of(value); })
        return text_of(value);
    else
        return (std::ostringstream() << +value).str();
}

// Fields with a blank between them.
template <class... Fields>
std::string values(const Fields &...fields) {
    std::string text;
    for (const std::string &field : {as_text(fields)...}) text += " " + field;
    return text.substr(1);
}

inline std::vector<std::string> names_in(const std::string &columns) {
    std::vector<std::string> names;
    std::istringstream text(columns);
    for (std::string name; std::getline(text >> std::ws, name, ',');) names.push_back(name);
    return names;
}

inline void insert_counted(const test_database &database, const std::string &table,
                           const std::string &columns) {
    const auto form = allocate_table(table, table);
    std::string row;
    int value = 0;
    for (const std::string &name : names_in(columns)) {
        const int place = form->definition().find(name);
        ASSERT_NE(place, -1) << name;
        const char *quote = form->definition().columns[place].type == column_type::text ? "'" : "";
        row += (row.empty() ? "" : ", ") + (quote + std::to_string(++value) + quote);
    }
    database.insert(table, columns, {row});
}

// `key` is the column that counts the rows, from `row` on.
inline void insert_flags(const test_database &database, const std::string &table, const std::string &key,
                         const std::string &columns, int row = 0) {
    for (const std::string &name : names_in(columns))
        database.insert(table, key + ", " + name, {std::to_string(row++) + ", 1"});
}

// What `values` answers for the fields of a counted row, and for `count` flags of which one is set.
inline std::string counted(int count) {
    std::string text = "1";
    for (int value = 2; value <= count; ++value) text += " " + std::to_string(value);
    return text;
}
inline std::string flag(int set, int count) {
    std::string text;
    for (int value = 0; value < count; ++value)
        text += std::string(value == 0 ? "" : " ") + (value == set ? "1" : "0");
    return text;
}

// Fills the table's one row with zeros and ones, several times over, so that no two columns have the same
// value each time.
template <class Table>
void with_patterned_rows(const std::function<void(Table &)> &settle,
                         const std::function<void(const Table &)> &check) {
    Table row;
    const table_definition &table = row.definition();
    const int times = static_cast<int>(std::bit_width(table.columns.size()));
    for (int time = 0; time < times; ++time) {
        SCOPED_TRACE(time);
        std::vector<std::uint8_t> image(table.row_length());
        for (std::size_t column = 0; column < table.columns.size(); ++column) {
            const bool is_text = table.columns[column].type == column_type::text;
            if (has_bit(static_cast<unsigned>(column) + 1, time))
                image[table.columns[column].offset] = is_text ? '1' : 1;
        }
        row.take_row(table, image.data());
        settle(row);
        sql1(("DELETE FROM " + table.table_name).c_str());
        ASSERT_EQ(row.insert_row(), sql_done);
        ASSERT_EQ(sql1("COMMIT WORK"), sql_done);
        check(row);
    }
}

// `fields` answers the values of either.
template <class Record, class Row, class Fields>
void expect_copied(const Record &record, const Row &row, Fields fields,
                   std::source_location place = std::source_location::current()) {
    const testing::ScopedTrace trace(place.file_name(), static_cast<int>(place.line()), "");
    EXPECT_EQ(fields(record), fields(row));
}

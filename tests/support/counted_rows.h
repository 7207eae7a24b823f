// Rows that tell one column from another, for the test of a loader. In a counted row each column has a value
// of its own, 1, 2, 3 and so on, and the record that comes of it is compared as a whole:
//
//   insert_counted(database, "TAB_WTD", "gu1, timer1, diffnb1, add1");
//   EXPECT_EQ(values(step.guide, step.timer, step.diffusions, step.number), counted(4));
//
// Flags have only two values. They get a row each, in which that flag alone is 1:
//
//   insert_flags(database, "TAB_PIL", "pi_id", "rac_block, taxfsda");
//   for (int n : {0, 1}) EXPECT_EQ(values(pilot(n).rac_block, pilot(n).taxfsda), flag(n, 2));
#pragma once

#include <sstream>
#include <string>
#include <vector>

#include "base/digits.h"
#include "base/text.h"
#include "support/test_database.h"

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

// The values of fields as text, with a blank between them.
inline std::string as_text(double number) { return (std::ostringstream() << number).str(); }
inline std::string as_text(const char *text) { return text; }
inline std::string as_text(const std::string &text) { return text; }
template <int capacity>
std::string as_text(const base_string<capacity> &text) {
    return text.c_str();
}
template <int capacity>
std::string as_text(const digit_record<capacity> &number) {
    return text_of(number);
}
template <class... Fields>
std::string values(const Fields &...fields) {
    std::string text;
    for (const std::string &field : {as_text(fields)...}) text += (text.empty() ? "" : " ") + field;
    return text;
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

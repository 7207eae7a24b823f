/*
 * Lays out the three tables, all with the same columns, and turns keys and contents into rows and
 * back. Since make_row() determines each byte, contents() can check a found row by building it
 * again and comparing the whole. A raw data file is first loaded into a table_image and then takes
 * the same path.
 */
#include "tables.h"

#include <cstring>

#include "sql/table_image.h"

namespace {

table_definition define(int table) {
    table_definition definition{table_names[table], {}};
    definition.add("number", column_type::smallint, 0, unique);
    definition.add("filling", column_type::text, table == 0 ? 1300 : 4, plain);
    definition.add("value", column_type::integer, 0, plain);
    return definition;
}
// Indexes into `columns`, so the order must be that of the add() calls in define().
enum column { number, filling, value };

// Copied by memcpy because a column may lie at an address that is not aligned for its type.
template <class Number>
Number column_of(int table, const std::uint8_t *row, column which) {
    Number number;
    std::memcpy(&number, row + definitions[table].columns[which].offset, sizeof number);
    return number;
}

}  // namespace

const std::array<table_definition, tables> definitions = {define(0), define(1), define(2)};

// Content 27 fills with 'b', as 27 % 26 is 1. Bytes outside the columns stay zero and are compared
// as well. The key must fit into 16 bits: 40000 would be read back as -25536.
std::string make_row(int table, int key, int content) {
    const auto &columns = definitions[table].columns;
    std::string row(definitions[table].row_length(), '\0');
    const auto short_key = static_cast<std::int16_t>(key);
    std::memcpy(&row[columns[number].offset], &short_key, sizeof short_key);
    std::memset(&row[columns[filling].offset], 'a' + content % 26, columns[filling].width);
    std::memcpy(&row[columns[value].offset], &content, sizeof content);
    return row;
}

const std::uint8_t *bytes(const std::string &row) {
    return reinterpret_cast<const std::uint8_t *>(row.data());
}

int key_of(int table, const std::uint8_t *row) { return column_of<std::int16_t>(table, row, number); }

// `fault` is written only on a failure, so it should come in empty; the last failure wins. Of two
// rows with one key the first stays in the result.
table_state contents(int table, const table_rows &found, std::string &fault) {
    auto result = std::make_shared<table_rows_by_key>();
    for (int i = 0; i < found.end(); ++i) {
        const std::uint8_t *row = found.row(i);
        if (!row) continue;
        const int key = key_of(table, row), content = column_of<int>(table, row, value);
        if (std::memcmp(make_row(table, key, content).data(), row, definitions[table].row_length()) != 0)
            fault = std::string("a row of ") + table_names[table] + " is torn";
        if (!result->emplace(key, content).second)
            fault = "key " + std::to_string(key) + " stands twice in " + table_names[table];
    }
    return result;
}

table_state contents_of_file(int table, const std::string &bytes) {
    constexpr std::size_t header = 24;
    const std::size_t row_length = definitions[table].row_length();
    table_image image(std::make_shared<table_definition>(definitions[table]));
    // An incomplete row at the end is left out: with rows of 10 bytes, a file of 58 yields three.
    // A file shorter than its header yields none.
    for (std::size_t place = header; place + row_length <= bytes.size(); place += row_length) {
        const auto *row = reinterpret_cast<const std::uint8_t *>(&bytes[place]);
        image.put(image.end(), *row == deleted_row ? nullptr : row);
    }
    // Dropped on purpose of the signature: the caller gets the rows as they are read, without a
    // verdict on them.
    std::string fault;
    return contents(table, image, fault);
}

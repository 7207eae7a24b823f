// What the dictionary knows of a table: its columns and the layout of a row.
//
// A row is a status byte (0 a live row, 0xFF a deleted one) and then the columns in table order,
// little-endian and unaligned: SMALLINT 2 bytes, INTEGER 4, DOUBLE 8, DATE 7, CHAR(n) n + 1 with at least one
// closing zero.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

enum class column_type : std::uint8_t { smallint, integer, real, date, text };

// Marks of a column, joined by "|".
enum column_marks : std::uint8_t {
    plain = 0,
    unique = 1,  // part of the table's one unique key
    secret = 2,  // a password, key or secret code: no output prints it
};
constexpr column_marks operator|(column_marks a, column_marks b) {
    return static_cast<column_marks>(static_cast<int>(a) | static_cast<int>(b));
}

struct column_definition {
    std::string column_name;
    column_type type = column_type::smallint;
    std::uint16_t width = 0;   // characters of a text
    std::uint16_t offset = 0;  // in the row
    column_marks marks = plain;

    std::uint16_t bytes() const;  // taken in the row
};

struct table_definition {
    std::string table_name;  // upper case
    std::vector<column_definition> columns;

    void add(std::string column_name, column_type type, std::uint16_t width, column_marks marks);
    int row_length() const;
    // Position of a column, found ignoring case; -1 when there is none. The search begins at `first` and goes
    // round, for columns that are asked for in their order.
    int find(std::string_view column_name, std::size_t first = 0) const;
};

// The name of a table's files without extension: upper case, "M" appended, the last ten characters kept.
std::string cvt_table_name_into_cql_file_name(std::string_view table_name);

// Orders two texts the way the database does: byte by byte, blanks at the end do not count. Below, equal to
// or above 0.
int compare_texts(std::string_view left, std::string_view right);

// Orders two rows by one column.
int compare_column(const column_definition &column, const std::uint8_t *left, const std::uint8_t *right);

// Lists of directory numbers that a table keeps in wide text columns: each number has a cell of nine
// characters, the last of which only separates.
#pragma once

#include <array>
#include <string>
#include <string_view>

constexpr std::size_t cell_width = 9;

// The number in a cell of one column, counted from 0; empty behind the end of the text.
inline std::string number_in_cell(std::string_view column, std::size_t cell) {
    if (cell * cell_width >= column.size()) return {};
    const std::string_view text = column.substr(cell * cell_width, cell_width - 1);
    return std::string(text.substr(0, text.find(' ')));
}

// The stations of a reception group take four columns of twenty cells.
constexpr std::size_t stations_in_column = 20;
using station_cells = std::array<std::string, 4 * stations_in_column>;

inline station_cells make_stn_from_cql_field(const std::array<const char *, 4> &columns) {
    station_cells numbers;
    for (std::size_t i = 0; i < numbers.size(); ++i)
        numbers[i] = number_in_cell(columns[i / stations_in_column], i % stations_in_column);
    return numbers;
}

// Asked by the running exchange.

// The reverse of make_stn_from_cql_field; cells are filled up with blanks.
inline std::array<std::string, 4> make_cql_field_from_stn(const station_cells &numbers) {
    std::array<std::string, 4> columns;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        std::string cell = numbers[i].substr(0, cell_width - 1);
        cell.resize(cell_width, ' ');
        columns[i / stations_in_column] += cell;
    }
    return columns;
}

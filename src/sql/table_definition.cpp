/*
 * Computes where each column lies in a row, finds columns by name, and orders rows and texts.
 * Adding a column fixes its offset from the columns before it, so they must be added in table
 * order. The comparisons then rely on these offsets and copy numbers out of the row before use, as
 * columns are not aligned. They return below, equal to or above 0, and give some order even for
 * values that a damaged row may hold.
 */
#include "sql/table_definition.h"

#include <strings.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "sql/names.h"

std::uint16_t column_definition::bytes() const {
    switch (type) {
        case column_type::smallint:
            return 2;
        case column_type::integer:
            return 4;
        case column_type::real:
            return 8;
        case column_type::date:
            return 7;
        case column_type::text:
            return width + 1;
    }
    return 0;
}

void table_definition::add(std::string column_name, column_type type, std::uint16_t width,
                           column_marks marks) {
    // The new column starts where the row has ended so far, 1 for the first one because of the
    // status byte. A SMALLINT and then an INTEGER get offsets 1 and 3, and the row is 7 bytes
    // long.
    const auto offset = static_cast<std::uint16_t>(row_length());
    columns.push_back({std::move(column_name), type, width, offset, marks});
}

int table_definition::row_length() const {
    return columns.empty() ? 1 : columns.back().offset + columns.back().bytes();
}

int table_definition::find(std::string_view column_name, std::size_t first) const {
    for (std::size_t i = 0; i < columns.size(); ++i) {
        // With 4 columns and `first` 2, the places tried are 2, 3, 0, 1.
        const std::size_t place = (first + i) % columns.size();
        const std::string &candidate = columns[place].column_name;
        if (candidate.size() == column_name.size() &&
            strncasecmp(candidate.data(), column_name.data(), column_name.size()) == 0)
            return static_cast<int>(place);
    }
    return -1;
}

std::string cvt_table_name_into_cql_file_name(std::string_view table_name) {
    const std::string file_name = upper_case(table_name) + 'M';
    return file_name.size() > 10 ? file_name.substr(file_name.size() - 10) : file_name;
}

int compare_texts(std::string_view left, std::string_view right) {
    const std::size_t common = std::min(left.size(), right.size());
    // memcmp takes bytes as unsigned, so characters above 127 come after the ASCII ones.
    if (const int difference = std::memcmp(left.data(), right.data(), common)) return difference;
    // The shorter text counts as filled up with blanks. A tab (9) after the common part gives 9 -
    // 32, so the longer text comes first.
    for (const unsigned char c : left.substr(common))
        if (c != ' ') return c - ' ';
    for (const unsigned char c : right.substr(common))
        if (c != ' ') return ' ' - c;
    return 0;
}

namespace {

template <class T>
int compare_numbers(const std::uint8_t *left, const std::uint8_t *right) {
    T l, r;
    std::memcpy(&l, left, sizeof l);
    std::memcpy(&r, right, sizeof r);
    return (l > r) - (l < r);
}

}  // namespace

int compare_column(const column_definition &column, const std::uint8_t *left, const std::uint8_t *right) {
    left += column.offset;
    right += column.offset;
    switch (column.type) {
        case column_type::smallint:
            return compare_numbers<std::int16_t>(left, right);
        case column_type::integer:
            return compare_numbers<std::int32_t>(left, right);
        case column_type::real: {
            double l, r;
            std::memcpy(&l, left, sizeof l);
            std::memcpy(&r, right, sizeof r);
            // What is no number comes last, so that a damaged row cannot upset the order of the others.
            if (std::isnan(l) || std::isnan(r)) return std::isnan(l) - std::isnan(r);
            return (l > r) - (l < r);
        }
        case column_type::date:
            // The year is compared as a number because its low byte is stored first: by bytes,
            // 2049 (01 08) would come before 2000 (D0 07).
            if (const int years = compare_numbers<std::int16_t>(left, right)) return years;
            return std::memcmp(left + 2, right + 2, 5);
        case column_type::text: {
            const auto text = [&column](const std::uint8_t *place) {
                const char *characters = reinterpret_cast<const char *>(place);
                // Bounded by the width, so a text whose closing zero is damaged does not run on
                // into the next column.
                return std::string_view(characters, strnlen(characters, column.width));
            };
            return compare_texts(text(left), text(right));
        }
    }
    return 0;
}

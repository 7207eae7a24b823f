/*
 * Describes tables by rows of one table, whose own columns are set down here in code.
 * dictionary_rows() turns a definition into rows, find_definition() builds a definition from such
 * rows, and knows_file_of() goes through them in search of a clash of file names. Writing and
 * reading reach the fields through the same small helpers, which take each offset from
 * dictionary_definition(). has_room_for() holds the limits that names and rows must keep to fit
 * into those fields.
 */
#include "sql/dictionary.h"

#include <algorithm>
#include <cstring>

namespace {

constexpr int name_width = 32, longest_row = 32767;

// The dictionary's columns by position.
enum : int {
    // These follow the order of the add() calls in dictionary_definition(), because place_of()
    // uses them as indexes into its columns. A column put in at one of the two places only would
    // shift the fields after it.
    table_name_column,
    position_column,
    column_name_column,
    type_column,
    width_column,
    key_place_column,
    secret_column
};

std::size_t place_of(int column) {
    static const std::shared_ptr<const table_definition> own = dictionary_definition();
    return own->columns[column].offset;
}

void set_text(std::string &row, int column, std::string_view value) {
    // No zero is written behind the value, so the row has to be filled with zeros beforehand. A
    // name of 32 characters fills its field; a longer one is cut.
    value.copy(&row[place_of(column)], name_width);
}
void set_number(std::string &row, int column, int value) {
    const auto number = static_cast<std::int16_t>(value);
    std::memcpy(&row[place_of(column)], &number, sizeof number);
}
std::string_view text(const std::uint8_t *row, int column) {
    const char *place = reinterpret_cast<const char *>(row) + place_of(column);
    // A name of 32 characters has no zero behind it, so the search for one must stop at the width.
    // The view points into the row and is valid no longer than that.
    return {place, strnlen(place, name_width)};
}
int number(const std::uint8_t *row, int column) {
    std::int16_t value;
    // memcpy() works at any offset, even one that is not aligned for a 16-bit number.
    std::memcpy(&value, row + place_of(column), sizeof value);
    return value;
}

}  // namespace

std::shared_ptr<const table_definition> dictionary_definition() {
    static const auto definition = [] {
        auto dictionary = std::make_shared<table_definition>();
        dictionary->table_name = dictionary_name;
        dictionary->add("table_name", column_type::text, name_width, unique);
        dictionary->add("position", column_type::smallint, 0, unique);
        dictionary->add("column_name", column_type::text, name_width, plain);
        dictionary->add("type", column_type::smallint, 0, plain);
        dictionary->add("width", column_type::smallint, 0, plain);
        dictionary->add("key_place", column_type::smallint, 0, plain);
        dictionary->add("secret", column_type::smallint, 0, plain);
        return dictionary;
    }();
    return definition;
}

std::vector<std::int32_t> find_dictionary_rows(const table_rows &dictionary, std::string_view table_name) {
    std::string sample(dictionary_definition()->row_length(), '\0');
    // The position stays zero in the sample, since the rows wanted differ in it.
    set_text(sample, table_name_column, table_name);
    return dictionary.find(reinterpret_cast<const std::uint8_t *>(sample.data()), 1);
}

std::shared_ptr<const table_definition> find_definition(const table_rows &dictionary,
                                                        std::string_view table_name) {
    std::vector<const std::uint8_t *> rows;
    for (const std::int32_t i : find_dictionary_rows(dictionary, table_name))
        rows.push_back(dictionary.row(i));
    if (rows.empty()) return nullptr;
    // The add() calls below have to come in the order of the positions to give the columns their
    // former order.
    std::sort(rows.begin(), rows.end(), [](const std::uint8_t *left, const std::uint8_t *right) {
        return number(left, position_column) < number(right, position_column);
    });

    auto definition = std::make_shared<table_definition>();
    definition->table_name = table_name;
    for (const std::uint8_t *row : rows) {
        column_marks marks = number(row, key_place_column) > 0 ? unique : plain;
        if (number(row, secret_column)) marks = marks | secret;
        // The width is checked while it is still an int, as the cast below would make a large
        // number of a negative one. With 32760 bytes taken, a width of 7 passes and one of 8 gives
        // null.
        const int type = number(row, type_column), width = number(row, width_column);
        // Only a damaged dictionary says such things.
        if (type < 0 || type > static_cast<int>(column_type::text) || width < 0 ||
            definition->row_length() + width > longest_row)
            return nullptr;
        definition->add(std::string(text(row, column_name_column)), static_cast<column_type>(type),
                        static_cast<std::uint16_t>(width), marks);
    }
    return definition;
}

bool knows_file_of(const table_rows &dictionary, std::string_view table_name) {
    const std::string file_name = cvt_table_name_into_cql_file_name(table_name);
    if (file_name == cvt_table_name_into_cql_file_name(dictionary_name)) return true;
    const std::string_view letters(file_name.data(),
                                   file_name.size() - 1);  // that the files keep of the name
    for (std::int32_t i = 0; i < dictionary.end(); ++i) {
        const std::uint8_t *row = dictionary.row(i);
        // Position 1 picks a single row for each table, so that its name is looked at once.
        // Numbers without a row are passed over.
        if (!row || number(row, position_column) != 1) continue;
        const std::string_view known = text(row, table_name_column);
        // Comparing the endings is a cheap first test; only a name that passes it is converted and
        // compared in full.
        if (known.ends_with(letters) && cvt_table_name_into_cql_file_name(known) == file_name) return true;
    }
    return false;
}

bool has_room_for(const table_definition &definition) {
    // dictionary_rows() does not check this itself: set_text() would cut a longer name without a
    // word. The limit for rows is also the largest number a 16-bit field can hold.
    return definition.table_name.size() <= name_width && definition.row_length() <= longest_row &&
           std::all_of(
               definition.columns.begin(), definition.columns.end(),
               [](const column_definition &column) { return column.column_name.size() <= name_width; });
}

std::vector<std::string> dictionary_rows(const table_definition &definition) {
    std::vector<std::string> rows;
    int key_place = 0;
    for (const column_definition &column : definition.columns) {
        std::string row(dictionary_definition()->row_length(), '\0');
        set_text(row, table_name_column, definition.table_name);
        // Positions start at 1, which knows_file_of() relies on to find a table's first row.
        set_number(row, position_column, static_cast<int>(rows.size()) + 1);
        set_text(row, column_name_column, column.column_name);
        set_number(row, type_column, static_cast<int>(column.type));
        set_number(row, width_column, column.width);
        // Columns marked unique, plain, unique get the key places 1, 0, 2. find_definition() asks
        // only whether the place is above zero.
        set_number(row, key_place_column, column.marks & unique ? ++key_place : 0);
        set_number(row, secret_column, (column.marks & secret) != 0);
        rows.push_back(std::move(row));
    }
    return rows;
}

// A small table for tests of the store: NUMBERS with the unique key (first, second) and a value.
#pragma once

#include <cstring>
#include <memory>
#include <string>
#include <vector>

#include "sql/store.h"

// Passes for the row pointer that the store's functions take. The pointer lasts only as long as
// this object, for a temporary until the end of the full expression.
struct test_row {
    std::string bytes;
    operator const std::uint8_t *() const { return reinterpret_cast<const std::uint8_t *>(bytes.data()); }
};

inline table_definition test_table(const std::string &name = "NUMBERS") {
    table_definition definition{name, {}};
    definition.add("first", column_type::smallint, 0, unique);
    definition.add("second", column_type::text, 4, unique);
    definition.add("value", column_type::integer, 0, plain);
    return definition;
}

// The zero fill also sets the first byte, which marks the row as live. `first` is narrowed to 16
// bits, so 70000 would be stored as 4464.
inline test_row row(int first, const std::string &second, std::int32_t value) {
    static const table_definition definition = test_table();
    test_row row{std::string(definition.row_length(), '\0')};
    const auto first_number = static_cast<std::int16_t>(first);
    std::memcpy(&row.bytes[definition.columns[0].offset], &first_number, sizeof first_number);
    // Copies at most four characters; a shorter text keeps zero bytes behind it.
    second.copy(&row.bytes[definition.columns[1].offset], 4);
    std::memcpy(&row.bytes[definition.columns[2].offset], &value, sizeof value);
    return row;
}

inline std::int32_t value_of(const std::uint8_t *row) {
    static const table_definition definition = test_table();
    std::int32_t value;
    // Copied bytewise, since the column's offset need not be aligned for an integer.
    std::memcpy(&value, row + definition.columns[2].offset, sizeof value);
    return value;
}

// The values of all live rows in their order.
inline std::vector<std::int32_t> values(const std::shared_ptr<const table_rows> &table) {
    std::vector<std::int32_t> values;
    // A null table gives an empty list, and deleted rows are passed over.
    for (std::int32_t i = 0; table && i < table->end(); ++i)
        if (const std::uint8_t *row = table->row(i)) values.push_back(value_of(row));
    return values;
}
inline std::vector<std::int32_t> values(const std::string &table_name = "NUMBERS") {
    int code;
    // The code is dropped, so a null table from store_read looks the same here as one without
    // rows.
    return values(store_read(table_name, code));
}

// For the tests of loaders that copy many columns: each column gets values of its own, and the field of the
// same name has to follow it.
#pragma once

#include <gtest/gtest.h>

#include <cstdint>
#include <functional>
#include <type_traits>

template <class Row, class Record>
struct copied_column {
    const char *name;
    void (*write)(Row &row, int value);
    bool (*has)(const Record &record, int value);
};

// Whether a field has what was written into its column. What a flag makes of other values than 0 and 1 is
// left to its loader.
template <class Field>
bool keeps(Field field, int value) {
    if constexpr (std::is_same_v<Field, bool>)
        return value > 1 || field == (value == 1);
    else
        return field == static_cast<Field>(value);
}

#define COPIED(column)                                                                  \
    {                                                                                   \
#column, [](auto &row, int value) { row.column = static_cast<std::int16_t>(value); }, \
            [](const auto &record, int value) { return keeps(record.column, value); } \
    }

// `load` makes `record` of `row`. It is called once with a number of its own in each column, and once for
// each bit of these numbers, which tells flags apart. The row keeps the last of them.
template <class Row, class Record, std::size_t columns>
void expect_copies(const copied_column<Row, Record> (&list)[columns], Row &row, const Record &record,
                   const std::function<void()> &load) {
    constexpr int bits = 7;
    static_assert(columns < 1 << bits);
    for (int round = 0; round <= bits; ++round) {
        const auto value = [round](std::size_t column) {
            const int place = static_cast<int>(column) + 1;
            return round == 0 ? place << 8 | (place + 1) : place >> (round - 1) & 1;
        };
        for (std::size_t i = 0; i < columns; ++i) list[i].write(row, value(i));
        load();
        for (std::size_t i = 0; i < columns; ++i)
            EXPECT_TRUE(list[i].has(record, value(i))) << list[i].name << " = " << value(i);
    }
}

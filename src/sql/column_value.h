// Columns of a row as values, and values put into columns.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "sql/sql.h"
#include "sql/table_definition.h"

// The value of a column. A text refers to the row.
sql_value column_value(const column_definition &column, const std::uint8_t *row);

// Puts a value into a column and returns whether it suits the column. A text is cut to the column, a number
// may come as text and a text as number, an empty text is 0 and 0 is no date. A number that only fits without
// its sign keeps its bits.
bool put_value(const column_definition &column, std::uint8_t *row, const sql_value &value);

// A value as a text: a date as the 14 digits DDMMYYYYhhmmss.
std::string value_text(const sql_value &value);
// A value as a number: a date as YYYYMMDDhhmmss. False for a text that is none.
bool value_number(const sql_value &value, double &number);

// A date in a row: the year in two bytes, then month, day, hour, minute and second.
sql_date load_date(const void *place);
void store_date(void *place, const sql_date &date);

// "name=value", with "***" for a secret one.
std::string describe_column(const column_definition &column, const std::uint8_t *row);

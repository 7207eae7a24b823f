/*
 * Moves single values between the raw bytes of a row and sql_value, converting between types on
 * the way. Reading goes by the column's type and offset; writing first turns the value into text,
 * a date or a double, then checks that it fits and stores it. A value that cannot be converted
 * gives false before anything is written, so the row stays as it was. Numbers and dates are copied
 * byte by byte, so a column may lie at any offset.
 */
#include "sql/column_value.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <cstring>
#include <limits>

#include "base/text.h"
#include "sql/statement.h"

namespace {

template <class T>
T load(const std::uint8_t *place) {
    // Copied rather than read through a cast pointer, which would need an aligned place.
    T value;
    std::memcpy(&value, place, sizeof value);
    return value;
}

// Stores a whole number in the bits of T, signed or not.
template <class T>
bool store(std::uint8_t *place, double number) {
    // The range runs from the signed minimum to the unsigned maximum, for 16 bits from -32768 to
    // 65535. A stored 65535 is read back by column_value as -1.
    constexpr double lowest = std::numeric_limits<T>::min();
    constexpr double highest = std::numeric_limits<std::make_unsigned_t<T>>::max();
    // Written as a negated test so that NaN, which fails every comparison, is refused too.
    if (!(number >= lowest && number <= highest) || number != std::trunc(number)) return false;
    // The step through 64 bits is needed because converting a double beyond T's range directly is
    // undefined.
    const T value = static_cast<T>(static_cast<std::int64_t>(number));
    std::memcpy(place, &value, sizeof value);
    return true;
}

// Only the blank counts, not tabs. "  12 " gives first = 2 and a length of 3 + 1 - 2 = 2; a text
// of blanks gives an empty view.
std::string_view without_blanks(std::string_view text) {
    const std::size_t first = text.find_first_not_of(' ');
    return first == std::string_view::npos ? std::string_view()
                                           : text.substr(first, text.find_last_not_of(' ') + 1 - first);
}

// Blank text and the number 0 are accepted as no date: the result is true and `date` keeps what
// the caller had in it.
bool value_date(const sql_value &value, sql_date &date) {
    switch (value.kind) {
        case sql_value::date:
            date = value.moment;
            return true;
        case sql_value::text:
            return without_blanks(value.characters).empty() ||
                   read_date(without_blanks(value.characters), date);
        default:
            return value.number == 0 && value.real_number == 0;
    }
}

void put_text(const column_definition &column, std::uint8_t *place, std::string_view text) {
    // Ends at the width or at the first zero byte, whichever comes first; longer text is cut
    // without an error.
    text = text.substr(0, std::min<std::size_t>(column.width, text.find('\0')));
    std::copy(text.begin(), text.end(), place);
    // The field takes width + 1 bytes. Filling all of them removes the rest of a longer former
    // text: "ab" in a width of 5 is followed by four zeros.
    std::fill(place + text.size(), place + column.width + 1, std::uint8_t{0});
}

}  // namespace

sql_value column_value(const column_definition &column, const std::uint8_t *row) {
    const std::uint8_t *place = row + column.offset;
    switch (column.type) {
        case column_type::smallint:
            return load<std::int16_t>(place);
        case column_type::integer:
            return load<std::int32_t>(place);
        case column_type::real:
            return load<double>(place);
        case column_type::date:
            return load_date(place);
        case column_type::text:
            break;
    }
    const char *characters = reinterpret_cast<const char *>(place);
    // The length is bounded by the width, so the reading does not depend on a terminating zero.
    return std::string_view(characters, strnlen(characters, column.width));
}

bool put_value(const column_definition &column, std::uint8_t *row, const sql_value &value) {
    std::uint8_t *place = row + column.offset;
    switch (column.type) {
        case column_type::text:
            // Any kind of value can go into a text column; numbers and dates are written out
            // first.
            put_text(column, place, value.kind == sql_value::text ? value.characters : value_text(value));
            return true;
        case column_type::date: {
            sql_date date;
            if (!value_date(value, date)) return false;
            store_date(place, date);
            return true;
        }
        default:
            break;
    }
    double number = 0;
    // Dates are refused here although value_number could turn them into a number.
    if (value.kind == sql_value::date || !value_number(value, number)) return false;
    if (column.type == column_type::smallint) return store<std::int16_t>(place, number);
    if (column.type == column_type::integer) return store<std::int32_t>(place, number);
    // Only whole-number columns are checked for range and fractions; a real takes the double as it
    // is.
    std::memcpy(place, &number, sizeof number);
    return true;
}

std::string date_to_char(const sql_date &date) {
    char digits[32];
    // Day first, without separators: 3 February 2024, 04:05:06 gives 03022024040506.
    std::snprintf(digits, sizeof digits, "%02u%02u%04u%02u%02u%02u", date.day, date.month,
                  static_cast<std::uint16_t>(date.year), date.hour, date.minute, date.second);
    return digits;
}

std::string value_text(const sql_value &value) {
    switch (value.kind) {
        case sql_value::integer:
            return std::to_string(value.number);
        case sql_value::real: {
            char digits[32];
            // to_chars gives the shortest digits that read back as the same double and adds no
            // terminating zero, so the end pointer is needed.
            return std::string(digits, std::to_chars(digits, std::end(digits), value.real_number).ptr);
        }
        case sql_value::date:
            return date_to_char(value.moment);
        case sql_value::text:
            break;
    }
    return std::string(value.characters);
}

bool value_number(const sql_value &value, double &number) {
    switch (value.kind) {
        case sql_value::integer:
            number = static_cast<double>(value.number);
            return true;
        case sql_value::real:
            number = value.real_number;
            return true;
        case sql_value::date: {
            const sql_date &d = value.moment;
            number = d.year;
            // Two digits for each part: 2024-02-03 04:05:06 becomes 20240203040506, so later dates
            // give larger numbers.
            for (int part : {d.month, d.day, d.hour, d.minute, d.second}) number = number * 100 + part;
            return true;
        }
        case sql_value::text:
            break;
    }
    const std::string_view text = without_blanks(value.characters);
    number = 0;
    // Blank text counts as 0.
    if (text.empty()) return true;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number, so "12x" fails, and so do "inf" and "nan". `number` may
    // have changed even then.
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(number);
}

sql_date load_date(const void *place) {
    const auto *bytes = static_cast<const std::uint8_t *>(place);
    // Seven bytes: two for the year, then one each for month, day, hour, minute and second.
    // store_date must keep the same layout.
    return {load<std::int16_t>(bytes), bytes[2], bytes[3], bytes[4], bytes[5], bytes[6]};
}

void store_date(void *place, const sql_date &date) {
    // Written part by part, so the layout in the row does not depend on how the struct is padded.
    std::memcpy(place, &date.year, sizeof date.year);
    const std::uint8_t rest[] = {date.month, date.day, date.hour, date.minute, date.second};
    std::memcpy(static_cast<std::uint8_t *>(place) + sizeof date.year, rest, sizeof rest);
}

std::string describe_column(const column_definition &column, const std::uint8_t *row) {
    // For a column marked secret the value is not even read, only its name is shown with "***".
    return column.column_name + '=' +
           (column.marks & secret ? "***" : printable(value_text(column_value(column, row))));
}

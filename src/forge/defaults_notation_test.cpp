// The notation of default rows and bytes: what a text gives, and what is refused.
#include <gtest/gtest.h>

#include "forge/byte_template.h"
#include "forge/countries.h"
#include "forge/row_template.h"

namespace {

// The columns cover five types, and their limits are what some refusals lean on: id is a smallint,
// so 40000 is too large, and name holds six characters, one fewer than 'seven..' has.
table_definition sample_table() {
    table_definition table;
    table.table_name = "SAMPLE";
    table.add("id", column_type::smallint, 0, unique);
    table.add("number", column_type::integer, 0, plain);
    table.add("name", column_type::text, 6, plain);
    table.add("since", column_type::date, 0, plain);
    table.add("rate", column_type::real, 0, plain);
    return table;
}

std::string shown(const sql_value &value) {
    char text[40];
    switch (value.kind) {
        case sql_value::integer:
            return std::to_string(value.number);
        case sql_value::real:
            std::snprintf(text, sizeof text, "%.1f", value.real_number);
            return text;
        case sql_value::date:
            std::snprintf(text, sizeof text, "%d-%d-%d", value.moment.day, value.moment.month,
                          value.moment.year);
            return text;
        default:
            return "'" + std::string(value.characters) + "'";
    }
}

// Puts what write hands over into one line, values separated by a blank and rows by a bar. The
// address of a value tells whether it is the first, since two values may be equal.
std::string rows_of(const char *text, int country) {
    const row_template rows(sample_table(), text, country);
    std::string result;
    rows.write([&](const std::vector<sql_value> &values) {
        if (!result.empty()) result += " | ";
        for (const sql_value &value : values) result += (&value == &values[0] ? "" : " ") + shown(value);
        return 0;
    });
    return result;
}

TEST(defaults_notation, gives_the_rows_that_it_says) {
    // Ranges and lists multiply, the last one running fastest: 0..1 with 7..8 gives four rows. A
    // column name in place of a value copies that column. Columns left out become zero or empty,
    // except with also, where a row holds just the columns given, the named ones first. Of
    // alternatives separated by bars the first that fits France counts, even if a later one would
    // fit too.
    const struct {
        const char *text;
        std::string rows;
    } cases[] = {
        {"1, -70000, 'it''s', [24121999120000], 2.5", "1 -70000 'it's' 24-12-1999 2.5"},
        {"0..1, 7..8, '', [0], 0",
         "0 7 '' 0-0-0 0.0 | 0 8 '' 0-0-0 0.0 | 1 7 '' 0-0-0 0.0 | 1 8 '' 0-0-0 0.0"},
        {"-1..0, id, number, [0], 0", "-1 -1 '-1' 0-0-0 0.0 | 0 0 '0' 0-0-0 0.0"},
        {"3 5..6 1, 7, '', [0], 0",
         "3 7 '' 0-0-0 0.0 | 5 7 '' 0-0-0 0.0 | 6 7 '' 0-0-0 0.0 | 1 7 '' 0-0-0 0.0"},
        {"FR: also 1 3, 7..8, name='a', rate=2.5", "'a' 2.5 1 7 | 'a' 2.5 1 8 | 'a' 2.5 3 7 | 'a' 2.5 3 8"},
        {"4, rate=1.5", "4 0 '' 0-0-0 1.5"},
        {"name='a, b', id=3", "3 0 'a, b' 0-0-0 0.0"},
        {"GE FR: id=1", "1 0 '' 0-0-0 0.0"},
        {"GE US: id=1", ""},
        {"!GE US: id=1", "1 0 '' 0-0-0 0.0"},
        {"!FR: id=1", ""},
        {"GE: id=1 | US FR: id=2, name='|' | id=3", "2 0 '|' 0-0-0 0.0"},
        {"GE: id=1 | !FR: id=2 | id=3", "3 0 '' 0-0-0 0.0"},
        {"GE: id=1 | US: id=2", ""},
    };
    for (const auto &each : cases) {
        // Having no alternative for the country gives no rows, yet is no problem.
        EXPECT_EQ(row_template(sample_table(), each.text, france).problem(), "") << each.text;
        EXPECT_EQ(rows_of(each.text, france), each.rows) << each.text;
    }
}

TEST(defaults_notation, refuses_rows_that_do_not_fit_the_table) {
    for (const char *text :
         {"1, 2, 'a', [0]", "1, 2, 'a', [0], 0, 0", "40000, 0, '', [0], 0", "1, 2, 'seven..', [0], 0",
          "1, 2, 3, [0], 0", "idd=1", "id=1, 2", "2..1, 0, '', [0], 0", "id=1 x", "also id=1", "also 1",
          "also 1, nome=2", "ZZ: id=1", "name=since", "name='open"})
        EXPECT_NE(row_template(sample_table(), text, france).problem(), "") << text;
}

TEST(defaults_notation, stops_at_the_first_row_that_is_not_taken) {
    int rows = 0;
    const int code = row_template(sample_table(), "id=0..9", france).write([&](const auto &) {
        // The third row is refused, so the other seven are not offered, and write returns the -2
        // it was given.
        return ++rows == 3 ? -2 : 0;
    });
    EXPECT_EQ(code, -2);
    EXPECT_EQ(rows, 3);
}

TEST(defaults_notation, writes_bytes_where_it_says) {
    using namespace std::string_literals;
    // Numbers are stored with the low byte first: 513 is 0x0201 and becomes 01 02. A string gets
    // its length in two bytes before the characters, a text does not. The s suffix keeps the zero
    // bytes, at which a plain literal would end.
    const struct {
        const char *text;
        std::string bytes;
    } cases[] = {
        {"0: byte 24, 0xFF, -1", "\x18\xFF\xFF\0\0\0\0\0"s},
        {"2: int16 513, -2", "\0\0\x01\x02\xFE\xFF\0\0"s},
        {"4: int32 -67108865", "\0\0\0\0\xFF\xFF\xFF\xFB"s},
        {"0: float -1.0", "\0\0\x80\xBF\0\0\0\0"s},
        {"0: double 3.0/2.0", "\0\0\0\0\0\0\xF8\x3F"s},
        {"5 0: byte 1, 2", "\x01\x02\0\0\0\x01\x02\0"s},
        {"GE: 0: byte 1", "\0\0\0\0\0\0\0\0"s},
        {"1: string 'V 1'", "\0\x03\0V 1\0\0"s},
        {"5: text 'abc'", "\0\0\0\0\0abc"s},
    };
    for (const auto &each : cases) {
        std::string bytes(8, '\0');
        const std::string problem = write_bytes(each.text, france, bytes);
        EXPECT_EQ(problem, "") << each.text;
        EXPECT_EQ(bytes, each.bytes) << each.text;
    }
    std::string bytes(8, '\0');
    // The buffer has eight bytes, so int16 at 7 would need a ninth, and so would the string 'ab'
    // at 5, with its length of two bytes.
    for (const char *text : {"8: byte 1", "7: int16 1", "0 7: int16 1", "0: byte 256", "0: word 1", "byte 1",
                             "0: byte 1 2", "5: string 'ab'"})
        EXPECT_NE(write_bytes(text, germany, bytes), "") << text;
}

}  // namespace

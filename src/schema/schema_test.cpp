// Walks the whole schema: what holds for every table of the exchange.
#include <gtest/gtest.h>

#include <algorithm>
#include <limits>
#include <set>

#include "base/byte.h"
#include "base/text.h"
#include "schema/allocate_table.h"
#include "sql/column_value.h"
#include "sql/dictionary.h"
#include "support/checksum.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// The lowest or highest value that a column can hold.
sql_value utmost_value(const column_definition &column, bool highest) {
    static const std::string longest_text(std::numeric_limits<std::uint8_t>::max(), '~');
    switch (column.type) {
        case column_type::smallint:
            return highest ? std::numeric_limits<std::int16_t>::max()
                           : std::numeric_limits<std::int16_t>::min();
        case column_type::integer:
            return highest ? std::numeric_limits<std::int32_t>::max()
                           : std::numeric_limits<std::int32_t>::min();
        case column_type::real:
            return highest ? std::numeric_limits<double>::max() : std::numeric_limits<double>::lowest();
        case column_type::date:
            return highest ? sql_date{9999, 12, 31, 23, 59, 59} : sql_date{};
        case column_type::text:
            break;
    }
    return std::string_view(longest_text).substr(0, highest ? column.width : 0);
}

int insert_utmost_row(const table_definition &table, bool highest) {
    std::string statement = "INSERT INTO " + table.table_name + " VALUES (?";
    std::vector<sql_value> values;
    for (const column_definition &column : table.columns) {
        if (!values.empty()) statement += ",?";
        values.push_back(utmost_value(column, highest));
    }
    return sql1((statement + ")").c_str(), values);
}

// What the table object prints of the rows it reads.
std::string dump(cql_table &table) {
    return printed_by([&] {
        if (table.open_data_file() == 0)
            while (table.read_next_cql_row() == 0) table.print_row();
        table.close_data_file();
    });
}

std::string expected_dump(const table_definition &table) {
    std::string lines;
    for (const bool highest : {false, true}) {
        for (const column_definition &column : table.columns)
            lines += column.column_name + "=" +
                     (column.marks & secret ? "***" : value_text(utmost_value(column, highest))) + " ";
        lines.back() = '\n';
    }
    return lines;
}

}  // namespace

TEST(schema, EveryTableKeepsTheUtmostValuesOfItsColumns) {
    temporary_root root;
    ASSERT_EQ(sqlConnect("", "FORCE"), sql_done);
    for (const std::string_view name : schema_table_names()) {
        SCOPED_TRACE(name);
        const auto table = allocate_table(name, std::string(name));
        ASSERT_EQ(table->create_table(), sql_done);
        EXPECT_EQ(insert_utmost_row(table->definition(), false), sql_done);
        EXPECT_EQ(insert_utmost_row(table->definition(), true), sql_done);
    }
    ASSERT_EQ(sql1("COMMIT WORK;"), sql_done);
    ASSERT_EQ(sqlDisconnect(), sql_done);

    ASSERT_EQ(sqlConnect("", "C856473371"), sql_done);
    int code;
    const auto dictionary = store_read(dictionary_name, code);
    ASSERT_TRUE(dictionary);
    for (const std::string_view name : schema_table_names()) {
        SCOPED_TRACE(name);
        const auto table = allocate_table(name, std::string(name));
        const auto known = find_definition(*dictionary, name);
        const auto rows = store_read(name, code);
        ASSERT_TRUE(known && rows);
        ASSERT_EQ(rows->end(), 2);
        ASSERT_EQ(known->columns.size(), table->definition().columns.size());
        for (const column_definition &column : table->definition().columns) {
            SCOPED_TRACE(column.column_name);
            const int position = known->find(column.column_name);
            ASSERT_EQ(&column - table->definition().columns.data(), position);  // no other of that name
            EXPECT_EQ(known->columns[position].marks, column.marks);
            for (const bool highest : {false, true})
                EXPECT_EQ(value_text(column_value(known->columns[position], rows->row(highest))),
                          value_text(utmost_value(column, highest)));
        }
        EXPECT_EQ(dump(*table), expected_dump(table->definition()));
    }
    sqlDisconnect();
}

TEST(schema, NoTwoTablesShareTheirFiles) {
    std::set<std::string> files = {cvt_table_name_into_cql_file_name(dictionary_name),
                                   cvt_table_name_into_cql_file_name("RESTOREDB")};
    for (const std::string_view name : schema_table_names())
        EXPECT_TRUE(files.insert(allocate_table(name, std::string(name))->File_name()).second) << name;
    EXPECT_EQ(files.size(), 2 + schema_table_names().size());
}

// A column's name, type, width and marks, and its place among the others. The order of the tables does not
// count.
TEST(schema, NoTableChangesItsFormByAccident) {
    std::uint64_t sum = 0;
    for (const std::string_view name : schema_table_names()) {
        const auto table = allocate_table(name, std::string(name));
        std::string form = table->table_name();
        for (const column_definition &column : table->definition().columns)
            form += formatted("\n%s %d %d %d", column.column_name.c_str(), static_cast<int>(column.type),
                              column.width, column.marks);
        sum += checksum(form);
    }
    EXPECT_EQ(sum, 3721653682588485527u)
        << "Enter the new number if you have changed or added a table on purpose. CONTRIBUTING.md tells "
           "what a changed column means for the databases that there are.";
}

TEST(schema, GivesATableUnderAnotherName) {
    const auto table = allocate_table("poste", "restoredb");
    ASSERT_TRUE(table);
    EXPECT_EQ(table->table_name(), "RESTOREDB");
    EXPECT_EQ(table->File_name(), "RESTOREDBM");
    EXPECT_EQ(table->definition().columns.front().column_name, "nulog");
    EXPECT_FALSE(allocate_table("POSTES", "POSTES"));
    EXPECT_FALSE(allocate_table("", ""));
}

// A column that is added with such a name and without the mark would show in every dump.
TEST(schema, ColumnsNamedAfterSecretsAreMarked) {
    for (const std::string_view name : schema_table_names()) {
        const auto table = allocate_table(name, std::string(name));
        for (const column_definition &column : table->definition().columns) {
            std::string word = column.column_name;
            std::transform(word.begin(), word.end(), word.begin(), ::tolower);
            const bool named_so = word.find("passw") != word.npos || word.find("passphrase") != word.npos ||
                                  word == "codsecre" || word == "codesecret" || word == "community";
            const bool option = word == "trivial_password";  // whether simple ones are allowed
            EXPECT_TRUE(!named_so || option || column.marks & secret) << name << '.' << column.column_name;
        }
    }
}

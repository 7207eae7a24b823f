// Every default row and byte fits the table or file that it is written for, in every country, and every
// module is there once.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <set>

#include "forge/byte_template.h"
#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "forge/row_template.h"
#include "schema/allocate_table.h"

namespace {

TEST(default_rows, fit_their_tables) {
    for (const domain_defaults *domain : all_defaults)
        for (const table_defaults &table : domain->tables) {
            const auto schema = allocate_table(table.table_name, table.table_name);
            ASSERT_NE(schema, nullptr) << table.table_name;
            for (const char *text : table.rows)
                EXPECT_EQ(row_template(schema->definition(), text, chosen_country).problem(), "")
                    << table.table_name << ": " << text;
        }
}

// A change finds the rows that it is for by their first columns.
TEST(default_rows, have_keys_of_their_own_in_every_country) {
    for (const domain_defaults *domain : all_defaults)
        for (const table_defaults &table : domain->tables) {
            const auto schema = allocate_table(table.table_name, table.table_name);
            const auto &columns = schema->definition().columns;
            const auto any_text = [&table](auto &&is_so) {
                return std::any_of(table.rows.begin(), table.rows.end(), is_so);
            };
            const bool varies = any_text([](std::string_view text) {
                return text.substr(0, 4).find_first_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ!") == 0;
            });
            const bool changes =
                any_text([](std::string_view text) { return text.find("also ") != std::string_view::npos; });

            for (int country = 0; country < (varies ? static_cast<int>(std::size(tableCountry)) : 1);
                 ++country) {
                std::set<std::string> keys;
                std::set<std::vector<std::int64_t>> beginnings;
                for (const char *text : table.rows) {
                    const row_template rows(schema->definition(), text, country);
                    rows.write([&](const auto &values) {
                        std::string key;
                        std::vector<std::int64_t> beginning;
                        for (std::size_t i = rows.changed_columns(); i < values.size(); ++i) {
                            if (rows.changed_columns() == 0 && columns[i].marks & unique)
                                key += std::to_string(values[i].number) + '|' +
                                       std::string(values[i].characters) + '|';
                            beginning.push_back(values[i].number);
                            if (changes && rows.changed_columns() == 0 && i < 3) beginnings.insert(beginning);
                        }
                        if (rows.changed_columns() > 0)
                            EXPECT_TRUE(beginnings.contains(beginning)) << table.table_name << ": " << text;
                        else
                            EXPECT_TRUE(key.empty() || keys.insert(key).second)
                                << table.table_name << ": " << key << " twice in "
                                << tableCountry[country].name;
                        return 0;
                    });
                }
            }
        }
}

TEST(default_rows, fit_their_files) {
    for (const domain_defaults *domain : all_defaults)
        for (const file_defaults &file : domain->files) {
            std::string bytes(file.size, '\0');
            for (const char *text : file.bytes)
                EXPECT_EQ(write_bytes(text, chosen_country, bytes), "") << file.file_name << ": " << text;
        }
}

TEST(default_rows, belong_to_the_modules_that_list_their_tables) {
    std::map<std::string, std::set<std::string>> made;
    std::map<std::string, const domain_defaults *> home;
    const auto at_home = [&home](const char *keyword, const domain_defaults *domain) {
        EXPECT_GE(find_module(keyword), 0) << keyword;
        EXPECT_EQ(home.emplace(keyword, domain).first->second, domain) << keyword << " stands in two files";
    };
    for (const domain_defaults *domain : all_defaults) {
        for (const table_defaults &table : domain->tables) {
            at_home(table.keyword, domain);
            EXPECT_TRUE(made[table.keyword].insert(table.table_name).second) << table.table_name << " twice";
        }
        for (const file_defaults &file : domain->files) at_home(file.keyword, domain);
        for (const special_module &special : domain->specials) at_home(special.keyword, domain);
    }
    for (const t_module &module : tableModule) EXPECT_TRUE(home.contains(module.keyword)) << module.keyword;
    for (const auto &[keyword, tables] : made) {
        const t_module &module = tableModule[find_module(keyword.c_str())];
        EXPECT_EQ(tables, std::set<std::string>(module.tables.begin(), module.tables.end())) << keyword;
    }
}

}  // namespace

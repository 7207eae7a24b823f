/*
 * Finds a table class by its schema name, walking the subjects' lists in the order given below;
 * the first entry that matches builds the table under the caller's name. The list of names comes
 * from the same walk, in the same order.
 */
#include "schema/allocate_table.h"

#include <strings.h>

#include "schema/schema_table.h"

static const std::span<const schema_table> *const schema[] = {
    &telephony_tables, &network_tables, &groups_tables, &equipment_tables, &data_tables, &ip_tables,
};

static bool equal_ignoring_case(std::string_view a, std::string_view b) {
    // The sizes are compared first because strncasecmp reads up to a.size() characters, and a
    // string_view need not end in a zero.
    return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
}

std::unique_ptr<cql_table> allocate_table(std::string_view class_name, const std::string &table_name) {
    for (const auto *part : schema)
        for (const schema_table &table : *part)
            if (equal_ignoring_case(table.name, class_name)) return table.allocate(table_name.c_str());
    return nullptr;
}

std::vector<std::string_view> schema_table_names() {
    std::vector<std::string_view> names;
    for (const auto *part : schema)
        for (const schema_table &table : *part) names.push_back(table.name);
    return names;
}

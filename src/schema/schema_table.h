// The schema as data: a row for each table. It stands in several files because a compiler takes a while to
// build 340 classes.
#pragma once

#include <memory>
#include <span>
#include <string_view>

#include "sql/cql_table.h"

struct schema_table {
    std::string_view name;
    std::unique_ptr<cql_table> (*allocate)(const char *name);
};

template <class table>
std::unique_ptr<cql_table> allocate(const char *name) {
    return std::make_unique<table>(name);
}

extern const std::span<const schema_table> telephony_tables, network_tables, groups_tables, equipment_tables,
    data_tables, ip_tables;

// The whole schema by name, for tools that learn of their tables while running. Code that knows its table
// includes the header of its subject and builds the class.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sql/cql_table.h"

// A table with the columns of the schema's table `class_name` (in any case of letters), under a name of its
// own: a damaged table is copied into one of the same form beside it. Null when the schema has no such table.
std::unique_ptr<cql_table> allocate_table(std::string_view class_name, const std::string &table_name);

// Names of all tables of the schema, by subject.
std::vector<std::string_view> schema_table_names();

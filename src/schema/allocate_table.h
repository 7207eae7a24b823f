// The whole schema by name, for those who work on tables that they learn of while running. Who knows his
// table includes the header of its subject and builds its class.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sql/cql_table.h"

// A table with the columns of `class_name`, which is the name of a table of the schema in any case of
// letters. It may carry another name than that: a table is rebuilt in one that looks the same beside it. Null
// when the schema has no such table.
std::unique_ptr<cql_table> allocate_table(std::string_view class_name, const std::string &table_name);

// Names of all tables of the schema, by subject.
std::vector<std::string_view> schema_table_names();

// The dictionary SBDICTOP: a table with one row for each column of every other table.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sql/store.h"

constexpr std::string_view dictionary_name = "SBDICTOP";

std::shared_ptr<const table_definition> dictionary_definition();

// What the dictionary says of a table; null when it does not know it.
std::shared_ptr<const table_definition> find_definition(const table_rows &dictionary,
                                                        std::string_view table_name);

// Numbers of a table's rows in the dictionary.
std::vector<std::int32_t> find_dictionary_rows(const table_rows &dictionary, std::string_view table_name);

// Whether the files of a table of this name are taken: they are named after its last letters only.
bool knows_file_of(const table_rows &dictionary, std::string_view table_name);

// Whether names and rows are short enough to be described.
bool has_room_for(const table_definition &definition);

// The rows that describe a table.
std::vector<std::string> dictionary_rows(const table_definition &definition);

// Makes what the modules' defaults say, and tells the operator.
//
// A table and its rows are one transaction: it is there whole, or not at all. Nothing that exists is touched:
// a table that is there already is reported with -19, a file with 17. A table whose data file is gone is made
// anew.
#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "forge/module.h"

// Creates and fills the tables of one module, in order. True when all were made.
bool make_tables(std::span<const table_defaults> tables);
bool make_file(const file_defaults &file);

// Creates a file that must not exist, with these bytes or not at all, and reports.
bool create_data_file(const char *name, std::string_view bytes);

// Whether this run created the table, so that rows may be added to it.
bool created_in_this_run(std::string_view table_name);

// The tables and files that this run could not make, in order; what was there already is none of them, unless
// it was found damaged.
const std::vector<std::string> &failed();

// For a failure with a line of its own; the report functions below note theirs.
void note_failure(std::string_view name);

// "Table %s created", with the number of its rows when that is asked for.
void report_table_created(const char *name, const char *reported_as = nullptr);
void report_table_failure(const char *name, int code);
void report_insert_failure(const char *name, int code);
void report_file_created(const char *name);
void report_file_failure(const char *name, int code);

// Row counts beside the names of tables, for those who asked for them with -row.
#pragma once

#include <cstdint>
#include <string>

// Counts a table's rows into `rows`. Returns 0, or the engine's code when the table can't be counted.
int count_rows(const std::string &table_name, std::int32_t &rows);

extern bool row_counts_wanted;

// Prints " (N rows)", or " (error = CODE)" and answers false. Prints nothing when no counts are wanted.
bool print_row_count(const char *table_name);

// Says what to do for the tables whose rows could not be counted or read: one line for each kind of error,
// with its first table. print_row_count notes its own errors.
void note_table_error(const char *table_name, int code);
void print_next_steps();

// Row counts beside the names of tables, for those who asked for them with -row.
#pragma once

extern bool row_counts_wanted;

// Prints " (N rows)", or " (error = CODE)" and answers false. Prints nothing when no counts are wanted.
bool print_row_count(const char *table_name);

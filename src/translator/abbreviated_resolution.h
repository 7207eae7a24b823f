// From the number of an abbreviated entry to the number that is called, and back.
#pragma once

#include <string>

#include "translator/tsl_status.h"

// What the dialled number designates once no abbreviated entry is left in it; `final` is that number. The
// state is refused when there is no such entry, or when the entries lead in a circle.
c_Tsl_Tsl_Status DepackNumAbr(const char *number, std::string &final);

// The entry that the digits after a zone's prefix choose, counted from the zone's first; -1 when they choose
// none. `zone` is the translation of the number.
int getIndexAbrevNumber(const char *number, const c_Tsl_Tsl_Status &zone);

// The entries that are called by name.
int dir_area_min();
int dir_area_max();

// The number in the numbering plan that leads to an entry, at most 8 digits of it; false when none does.
bool exist_pfx_abvdir(int entry, std::string &number);

// Asked by the running exchange.

bool exist_pfx_abvdir_sql(int entry, std::string &number);  // the same, from the database

// Whether the number is that of an entry of the directory area. An empty number counts as one, with entry -1.
bool is_dir_nbab(const char *number, std::int16_t *entry);

// The whole numbers in the numbering plan that lead to up to three entries; a negative entry is left out.
// False when a number is missing.
bool get_pfx_abv(int entry1, std::string &number1, int entry2, std::string &number2, int entry3,
                 std::string &number3);

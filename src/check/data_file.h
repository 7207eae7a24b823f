// The flat files of the database, as loaders read them.
#pragma once

#include "base/fixed_file.h"
#include "base/table_numbers.h"

// How much of a record its file holds.
enum class extent { none, part, whole };

// Fills the record from the start of the file; what the file lacks stays as it is. A file that cannot be
// opened or is too short is reported as `reported_as`.
extent read_data_file(const char *name, reported_table reported_as, fixed_record &record);

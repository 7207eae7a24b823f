// The two files of a table.
//
//   NAMEM.dat   "EXROWS01"  row length (4)  number of rows (4)  numbering (4)  the rows, deleted ones
//   included NAMEM.idx   "EXKEYS01"  number of keys (4)  row numbers (4 each), in the order of the unique key
//
// Numbers are little-endian. A data file is never changed: a new one is written beside it and renamed. An
// index file is taken only when it fits the rows, so that it may be lost or damaged at any time.
#pragma once

#include <memory>
#include <string>

#include "sql/table_image.h"

// The table of a data file; null when there is no file or its rows are not of this definition. A file that
// has lost rows at its end gives the others, and their number with them.
std::shared_ptr<table_image> read_table_file(int directory, const std::string &file_name,
                                             std::shared_ptr<const table_definition> definition);

// The same from a data file whose beginning is damaged, or that the dictionary has no definition of. Null
// without a file, or with a whole one whose rows have another length.
std::shared_ptr<table_image> salvage_table_file(int directory, const std::string &file_name,
                                                std::shared_ptr<const table_definition> definition);

bool write_index_file(int directory, const std::string &file_name, const table_image &table);

// Writes the index and, beside the data file, its successor.
bool write_table_file(int directory, const std::string &file_name, const table_image &table);
// Waits until the successors are on the disk and puts them in their places, which last once the directory is
// synchronised. After a failure some may still have their former file.
bool replace_table_files(int directory, const std::vector<std::string> &file_names);
void discard_new_table_files(int directory, const std::vector<std::string> &file_names);

void remove_table_file(int directory, const std::string &file_name);

// The two files of a table.
//
// The data file, NAMEM.dat:
//
//   "EXROWS01"  row length (4)  number of rows (4)  numbering (4)  the rows, deleted ones included
//
// The index file, NAMEM.idx:
//
//   "EXKEYS01"  number of keys (4)  row numbers (4 each), in the order of the unique key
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

// Reads the table of a data file whose header is damaged, or that the dictionary has no definition of. Null
// without a file, or with a whole one whose rows have another length.
std::shared_ptr<table_image> salvage_table_file(int directory, const std::string &file_name,
                                                std::shared_ptr<const table_definition> definition);

// Writes the index file of `table`; false when it cannot be written.
bool write_index_file(int directory, const std::string &file_name, const table_image &table);

// Writes the index file, and a new data file beside the present one; replace_table_files puts it in place.
bool write_table_file(int directory, const std::string &file_name, const table_image &table);
// Waits until the new data files are on the disk and renames them; the names last once the directory is
// synchronised. After a failure some tables may still have their former file.
bool replace_table_files(int directory, const std::vector<std::string> &file_names);
// Removes the new data files that write_table_file left; the present ones stay.
void discard_new_table_files(int directory, const std::vector<std::string> &file_names);

void remove_table_file(int directory, const std::string &file_name);

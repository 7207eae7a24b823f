// The two files of a table.
//
// The data file, NAMEM.dat:
//
//   "EXROWS02"  row length (2)  numbering (2)  number of rows (4)  checksum (8)  the rows
//
// The rows include the deleted ones. The checksum covers the table's name, its columns and its rows, so that
// it also tells of a file that is another table's, and of a dictionary that describes the rows wrongly.
//
// The index file, NAMEM.idx:
//
//   "EXKEYS01"  number of keys (4)  row numbers (4 each), in the order of the unique key
//
// Numbers are little-endian. A data file is never changed: a new one is written beside it and renamed. An
// index file is taken only when it fits the rows, so that it may be lost or damaged at any time.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "sql/host_file.h"
#include "sql/journal_changes.h"
#include "sql/table_image.h"

// What tells a data file from every other one. One that soon took the place of another may have its number
// and its time, but not the checksum in its header.
struct data_file_state {
    file_identity file;
    file_checksum checksum = 0;
    bool operator==(const data_file_state &) const = default;
};
data_file_state look_at_table_file(int directory, const std::string &table_name);

struct table_file {
    std::shared_ptr<table_image> table;  // null without a file, or with one whose rows are of another form
    bool read_error = false;             // null because the system failed: another try may do better
    data_file_state state;
    file_checksum rows_checksum = 0;  // as it should be in the header; 0 when no rows were read
    bool has_header = false;
    std::optional<file_checksum> name;  // see below; when it is removed the journal still has it

    // Whether this is the file that had the checksum, for all that one knows: a damage may have hit the
    // header.
    bool may_be(file_checksum checksum) const {
        return !has_header || state.checksum == checksum || rows_checksum == checksum;
    }
};

// Brings what is known of a table's file up to date, without reading its rows.
void look_again(int directory, const std::string &table_name, table_file &known);

// Names the data file of a table for a journal that does away with it: by the checksum in its header, or by
// one of all its bytes when it is damaged, since the same file without the damage has that header too.
// `no_file` without a file; nothing when it cannot be read. What is known of the file saves the reading.
constexpr file_checksum no_file = 0;
std::optional<file_checksum> name_table_file(int directory, const std::string &table_name, table_file &known);
// What has become of the data file that had this name.
enum class named_file { as_it_was, removed, replaced, unreadable };
named_file find_named_file(int directory, const std::string &table_name, file_checksum name,
                           table_file &known);

// Reads the data file of a table. One that has lost or changed rows gives what it has, marked as damaged.
// With `salvage` that holds for a damaged header too, where the size of the file fits the definition.
// The table keeps the directory open for its index file, which is read when the order of the rows is needed.
table_file read_table_file(const std::shared_ptr<const host_directory> &directory,
                           std::shared_ptr<const table_definition> definition, bool salvage);

// Writes the index file of `table`; false when it cannot be written.
bool write_index_file(int directory, const std::string &file_name, const table_image &table);

// Writes the index file, and a new data file beside the present one; replace_table_files puts it in place.
bool write_table_file(int directory, const std::string &file_name, const table_image &table);
// Waits until the new data files are on the disk.
bool sync_new_table_files(int directory, const std::vector<std::string> &file_names);
// Renames them; the names last once the directory is synchronised. After a failure some tables may still have
// their former file.
bool replace_table_files(int directory, const std::vector<std::string> &file_names);
// Removes the new files that write_table_file has left, also in a killed process; the present ones stay.
void discard_new_table_files(int directory, const std::vector<std::string> &file_names);

// False when one of the two files is still there.
bool remove_table_file(int directory, const std::string &file_name);

// What a transaction of the journal holds: a row of changes, each
//
//   action (1)   length of the table's name (1)   row length (2)   first row (4)   rows (4)   name   rows
//
// changed_rows has rows as they are at the transaction's end, deleted ones included. Rows are named by their
// numbers, which may be those of other rows in another file: based_on_file comes before the first change to
// the rows of a data file, and has the checksum of that file in the place of a row. A created table has its
// numbering in the place of the first row.
//
// created and dropped do away with the data file that is there, and name it in the place of a row: what
// somebody puts there afterwards is his. A table_file tells what names it. Without a name, which stands for
// any file, it could not be read.
//
// Former versions named no file: their changes belong to the one that is there, and they do away with any.
#pragma once

#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

enum class change_action : std::uint8_t {
    changed_rows,
    created,  // empty, whatever it was before
    dropped,
    abandoned,  // what the journal has said of the table so far is given up; its files stay as they are
    based_on_file,
};
using file_checksum = std::uint64_t;

struct change_header {
    change_action action;
    std::uint8_t name_length;
    std::uint16_t row_length;
    std::int32_t first_row, rows;
};

struct journal_change : change_header {
    std::string table_name;
    const std::uint8_t *first_byte;  // of its rows, inside the transaction

    // The data file that it names.
    std::optional<file_checksum> file() const {
        if (action == change_action::changed_rows || rows == 0) return {};
        file_checksum named;
        std::memcpy(&named, first_byte, sizeof named);
        return named;
    }
};

// No table has more bytes of rows: a row number beyond them is damage.
constexpr std::int64_t largest_table = 1 << 29;

// The changes of a transaction; nothing when a number or a name in it is one that no writer gives.
std::optional<std::vector<journal_change>> read_changes(std::string_view transaction);

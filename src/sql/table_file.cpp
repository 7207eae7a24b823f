/*
 * Reads and writes the two files of a table, the rows with a header and checksum and the index
 * with the row numbers in key order, and tells whether a data file is still the one known before.
 * Reading trusts the rows only by their checksum and can salvage what is left of a damaged file.
 * To write, call write_table_file for each table, then sync_new_table_files, then
 * replace_table_files; until the last step the old data files stay in place, and
 * discard_new_table_files clears up after a failure. Naming a file by a checksum lets others find
 * out whether it has been replaced or removed.
 */
#include "sql/table_file.h"

#include <fcntl.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <vector>

#include "sql/checksum.h"
#include "sql/host_file.h"
#include "sql/journal.h"
#include "sql/journal_changes.h"

namespace {

constexpr char rows_magic[8] = {'E', 'X', 'R', 'O', 'W', 'S', '0', '2'};
constexpr char keys_magic[8] = {'E', 'X', 'K', 'E', 'Y', 'S', '0', '1'};

// The extension of a file that is to take the place of the present one.
constexpr char successor[] = ".new";

// Written to the file as it lies in memory: 8 + 2 + 2 + 4 + 8 bytes make 24 without a gap. A
// change of the fields changes the format.
struct rows_header {
    char magic[8];
    std::uint16_t row_length, numbering;
    std::uint32_t rows;
    std::uint64_t checksum;
};
// Followed by `keys` row numbers of four bytes each.
struct keys_header {
    char magic[8];
    std::uint32_t keys;
};

// Empty when the index is of no use, for whatever reason: the order is then made from the rows.
std::vector<std::int32_t> read_order(const host_directory &directory, const std::string &file_name,
                                     std::int32_t most_keys) {
    const host_file index(directory.descriptor(), file_name + ".idx", O_RDONLY);
    keys_header header;
    // The number of keys is checked before memory is taken for them, so a damaged count cannot ask
    // for more than one entry for each live row.
    if (!index.is_open() || index.read(0, &header, sizeof header) != sizeof header ||
        std::memcmp(header.magic, keys_magic, sizeof keys_magic) != 0 ||
        header.keys > static_cast<std::uint32_t>(most_keys))
        return {};
    std::vector<std::int32_t> order(header.keys);
    const std::size_t length = order.size() * sizeof(std::int32_t);
    if (index.read(sizeof header, order.data(), length) != static_cast<ssize_t>(length)) return {};
    return order;
}

// The checksum of a table's file, before its rows.
running_checksum checksum_of_form(const table_definition &definition) {
    // The definition goes into the sum, so rows written for other columns do not pass as rows of
    // this table, even if their length is the same. Reading and writing must both start from here.
    running_checksum sum;
    sum.add(definition.table_name);
    for (const column_definition &column : definition.columns) {
        const std::uint16_t form[] = {static_cast<std::uint16_t>(column.type), column.bytes(), column.marks};
        sum.add(form, sizeof form);
        sum.add(column.column_name);
    }
    return sum;
}

struct rows_read {
    std::shared_ptr<table_image> table;
    std::uint64_t checksum = 0;
    bool error = false;
};

rows_read read_rows(const host_file &data, const std::shared_ptr<const table_definition> &definition,
                    const rows_header &header, std::int64_t bytes_wanted) {
    rows_read result{std::make_shared<table_image>(definition, header.numbering)};
    running_checksum sum = checksum_of_form(*definition);
    std::int64_t done = 0;
    // `fill` asks for one stretch after another, and `done` keeps the place in the file between
    // the calls. At `bytes_wanted` nothing more is read, and fewer bytes than asked for are
    // reported as they are.
    result.table->fill([&](std::uint8_t *rows, std::size_t length) {
        const ssize_t got =
            data.read(sizeof header + done, rows, std::min<std::int64_t>(length, bytes_wanted - done));
        result.error = got < 0;
        // A failed read counts as no bytes. `error` is what tells it from the end of the file.
        const std::size_t bytes = result.error ? 0 : got;
        sum.add(rows, bytes);
        done += bytes;
        return bytes;
    });
    result.checksum = sum.value();
    return result;
}

// Of a file that its owner has blown up no more is read than a table can have.
std::optional<file_checksum> checksum_of_bytes(int directory, const std::string &table_name) {
    const host_file data(directory, cvt_table_name_into_cql_file_name(table_name) + ".dat", O_RDONLY);
    const ssize_t size = data.size();
    running_checksum sum;
    // The size is part of the sum, so that files which differ only beyond the largest table still
    // get different checksums.
    sum.add(&size, sizeof size);
    std::vector<char> stretch(1 << 16);
    std::size_t done = 0;
    // The 1 only lets the loop begin; -1 stands for a file that cannot be read and leads to the
    // empty result.
    ssize_t length = data.is_open() && size >= 0 ? 1 : -1;
    while (length > 0 && done < largest_table) {
        length = data.read(done, stretch.data(), stretch.size());
        if (length > 0) sum.add(stretch.data(), length);
        done += stretch.size();
    }
    if (length < 0) return {};
    return sum.value();
}

}  // namespace

data_file_state look_at_table_file(int directory, const std::string &table_name) {
    const std::string name = cvt_table_name_into_cql_file_name(table_name) + ".dat";
    const file_identity file = identify(directory, name);
    // All zero, so that a missing or unreadable file gives checksum 0.
    rows_header header{};
    if (file.error == 0) host_file(directory, name, O_RDONLY).read(0, &header, sizeof header);
    return {file, header.checksum};
}

void look_again(int directory, const std::string &table_name, table_file &known) {
    const data_file_state state = look_at_table_file(directory, table_name);
    // As long as identity and checksum are the same, what was read and the name found remain
    // valid. Otherwise everything is forgotten but the new state.
    if (known.state == state) return;
    known = {};
    known.state = state;
}

std::optional<file_checksum> name_table_file(int directory, const std::string &table_name,
                                             table_file &known) {
    if (!known.name && known.state.file.error == ENOENT) return no_file;
    // When the rows read agree with the header, its checksum serves as the name and the file need
    // not be read again. 0 is left out, as a header that could not be read gives it too.
    const bool is_whole = known.rows_checksum != 0 && known.rows_checksum == known.state.checksum;
    if (!known.name && is_whole) known.name = known.state.checksum;
    if (!known.name) known.name = checksum_of_bytes(directory, table_name);
    // Somebody may have removed it since it was looked at. What he puts there next is another file.
    const std::string file_name = cvt_table_name_into_cql_file_name(table_name) + ".dat";
    // Without this, a file removed in the meantime would look like one that cannot be read.
    if (!known.name && is_absent(directory, file_name)) return no_file;
    return known.name;
}

named_file find_named_file(int directory, const std::string &table_name, file_checksum name,
                           table_file &known) {
    look_again(directory, table_name, known);
    const int error = known.state.file.error;
    if (error == ENOENT) {
        // The name is kept although the file is gone, so that name_table_file goes on giving it
        // instead of `no_file`.
        known.name = name;
        return name == no_file ? named_file::as_it_was : named_file::removed;
    }
    if (error != 0) return named_file::unreadable;
    if (name == no_file) return named_file::replaced;
    // A name may be the checksum in the header or one over all bytes. The first costs nothing, so
    // the file is read only when neither known value fits.
    if (known.name != name && known.state.checksum != name) {
        const auto bytes = checksum_of_bytes(directory, table_name);
        // The second look makes sure that the file did not change while it was being read. If it
        // did, the sum may mix two states and proves nothing.
        if (!bytes || look_at_table_file(directory, table_name) != known.state) return named_file::unreadable;
        if (bytes != name) return named_file::replaced;
    }
    known.name = name;
    return named_file::as_it_was;
}

table_file read_table_file(const std::shared_ptr<const host_directory> &directory,
                           std::shared_ptr<const table_definition> definition, bool salvage) {
    const std::string file_name = cvt_table_name_into_cql_file_name(definition->table_name);
    table_file result;
    // Taken before the file is opened. If another file takes its place in between, the state is
    // the older one, and the next look_again notices the difference.
    result.state.file = identify(directory->descriptor(), file_name + ".dat");
    const host_file data(directory->descriptor(), file_name + ".dat", O_RDONLY);
    // A file that does not exist is no error: the result then has no table and `read_error` is
    // false.
    result.read_error = !data.is_open() && errno != ENOENT;
    if (!data.is_open()) return result;
    rows_header header{};
    const ssize_t header_bytes = data.read(0, &header, sizeof header), size = data.size();
    result.read_error = header_bytes < 0 || size < 0;
    result.state.checksum = header.checksum;
    if (result.read_error) return result;

    const int row_length = definition->row_length();
    const bool has_magic =
        header_bytes == sizeof header && std::memcmp(header.magic, rows_magic, sizeof rows_magic) == 0;
    // In 64 bits, as the 32-bit row count times the row length may exceed 32 bits.
    const bool size_fits = size - header_bytes == std::int64_t{header.rows} * row_length;
    result.has_header = has_magic && header.row_length == row_length;
    // Without a fitting header only salvage goes on. A header with the right magic but another row
    // length is then overlooked if the file size suits this definition; if not, the rows must have
    // another layout.
    if (!result.has_header && (!salvage || (has_magic && !size_fits))) return result;

    // What lies behind the rows that the header tells of is read only when these are not the whole table. A
    // hole of any size costs no memory then.
    const std::int64_t told = std::int64_t{header.rows} * row_length;
    const std::int64_t most = std::min<std::int64_t>(size - header_bytes, largest_table);
    rows_read read = read_rows(data, definition, header, result.has_header ? std::min(told, most) : most);
    // The count in the header may be the damaged part. If it tells of 3 rows of 10 bytes and 50
    // bytes are there, 30 are read first, and all 50 when the checksum does not fit.
    if (!read.error && read.checksum != header.checksum && result.has_header && told < most)
        read = read_rows(data, definition, header, most);
    result.read_error = read.error;
    if (read.error) return result;

    // Rows with the right checksum are all there, whatever has become of the header.
    table_image &table = *read.table;
    if (read.checksum != header.checksum) {
        const auto found = static_cast<std::uint32_t>(table.end());
        // The number of rows known to be missing: 10 told and 7 found give 3. Without the magic
        // the count means nothing, so 0 is given.
        table.set_damaged(has_magic && header.rows > found ? header.rows - found : 0);
    } else if (!salvage && !size_fits) {
        table.set_damaged(0);
    }
    // The index is read only when somebody needs the order. The function holds the directory
    // itself, so that its descriptor is still open then, and a copy of the number of live rows.
    table.expect_order(
        [directory, file_name, most = table.live_rows()] { return read_order(*directory, file_name, most); });
    result.table = std::move(read.table);
    result.rows_checksum = read.checksum;
    return result;
}

bool write_index_file(int directory, const std::string &file_name, const table_image &table) {
    const std::vector<std::int32_t> order = table.order();
    keys_header header{{}, static_cast<std::uint32_t>(order.size())};
    std::memcpy(header.magic, keys_magic, sizeof keys_magic);
    const std::string place = file_name + ".idx", new_name = place + successor;
    // Made under another name and renamed when complete, so a reader finds the old index or the
    // new one but no half of one.
    const host_file index = host_file::make(directory, new_name, place, {file_name + ".dat", journal_name});
    if (index.is_open() && index.write(0, &header, sizeof header) &&
        index.write(sizeof header, order.data(), order.size() * sizeof(std::int32_t)) &&
        renameat(directory, new_name.c_str(), directory, place.c_str()) == 0)
        return true;
    unlinkat(directory, new_name.c_str(), 0);  // the disk may be full
    return false;
}

bool write_table_file(int directory, const std::string &file_name, const table_image &table) {
    // The index first: a data file is never without one, and one that comes early is not taken.
    if (!write_index_file(directory, file_name, table)) return false;

    const host_file data =
        host_file::make(directory, file_name + successor, file_name + ".dat", {journal_name});
    running_checksum sum = checksum_of_form(table.definition());
    bool written = data.is_open();
    std::size_t position = sizeof(rows_header);
    table.stretches(0, table.end(), [&](const std::uint8_t *rows, std::size_t length) {
        sum.add(rows, length);
        // After the first failure nothing more is written, and the result stays false whatever
        // follows.
        written = written && data.write(position, rows, length);
        position += length;
    });
    // Written last, because the checksum is known only after all rows. A file left half-made has
    // no magic at its beginning.
    rows_header header{{},
                       static_cast<std::uint16_t>(table.row_length()),
                       table.numbering(),
                       static_cast<std::uint32_t>(table.end()),
                       sum.value()};
    std::memcpy(header.magic, rows_magic, sizeof rows_magic);
    return written && data.write(0, &header, sizeof header);
}

bool sync_new_table_files(int directory, const std::vector<std::string> &file_names) {
    // One wait for everything, where waiting for each file would take seconds.
    constexpr std::size_t few = 4;
    if (file_names.size() > few) return syncfs(directory) == 0;
    return std::all_of(file_names.begin(), file_names.end(), [directory](const std::string &name) {
        return host_file(directory, name + successor, O_RDONLY).sync();
    });
}

// To be called after the sync. Renamed earlier, a file could have its final name after a power
// failure without its contents. The renaming stops at the first failure, and files before that one
// have been replaced already.
bool replace_table_files(int directory, const std::vector<std::string> &file_names) {
    return std::all_of(file_names.begin(), file_names.end(), [directory](const std::string &name) {
        return renameat(directory, (name + successor).c_str(), directory, (name + ".dat").c_str()) == 0;
    });
}

// The new data file is called NUMBERSM.new, without ".dat", the new index NUMBERSM.idx.new. Those
// that were never made are simply not found.
void discard_new_table_files(int directory, const std::vector<std::string> &file_names) {
    for (const std::string &name : file_names)
        for (const char *extension : {"", ".idx"})
            unlinkat(directory, (name + extension + successor).c_str(), 0);
}

bool remove_table_file(int directory, const std::string &file_name) {
    const auto remove = [&](const char *extension) {
        // A file that is already gone counts as removed, so the call can be repeated after it was
        // interrupted.
        return unlinkat(directory, (file_name + extension).c_str(), 0) == 0 || errno == ENOENT;
    };
    // The data file goes first. If it cannot be removed, its index stays with it.
    return remove(".dat") && remove(".idx");
}

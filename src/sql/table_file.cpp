#include "sql/table_file.h"

#include <algorithm>
#include <cstring>
#include <vector>

#include "sql/host_file.h"

namespace {

constexpr char rows_magic[8] = {'E', 'X', 'R', 'O', 'W', 'S', '0', '1'};
constexpr char keys_magic[8] = {'E', 'X', 'K', 'E', 'Y', 'S', '0', '1'};

constexpr char successor[] = ".new";

struct rows_header {
    char magic[8];
    std::uint16_t row_length, numbering;
    std::uint32_t rows;
};
struct keys_header {
    char magic[8];
    std::uint32_t keys;
};

std::vector<std::int32_t> read_order(int directory, const std::string &file_name) {
    const host_file index(directory, file_name + ".idx", O_RDONLY);
    keys_header header;
    std::vector<std::int32_t> order;
    if (!index.is_open() || index.read(0, &header, sizeof header) != sizeof header) return order;
    if (std::memcmp(header.magic, keys_magic, sizeof keys_magic) != 0) return order;
    if (header.keys != (index.size() - sizeof header) / sizeof(std::int32_t)) return order;
    order.resize(header.keys);
    order.resize(index.read(sizeof header, order.data(), order.size() * sizeof(std::int32_t)) /
                 sizeof(std::int32_t));
    return order;
}

// Gives the rows of a data file one stretch after the other.
auto rows_of(const host_file &data) {
    return [&data, position = sizeof(rows_header)](std::uint8_t *rows, std::size_t length) mutable {
        const std::size_t read = data.read(position, rows, length);
        position += read;
        return read;
    };
}

}  // namespace

std::shared_ptr<table_image> read_table_file(int directory, const std::string &file_name,
                                             std::shared_ptr<const table_definition> definition) {
    const host_file data(directory, file_name + ".dat", O_RDONLY);
    rows_header header;
    if (!data.is_open() || data.read(0, &header, sizeof header) != sizeof header) return nullptr;
    if (std::memcmp(header.magic, rows_magic, sizeof rows_magic) != 0 ||
        header.row_length != definition->row_length())
        return nullptr;

    auto table = std::make_shared<table_image>(std::move(definition), header.numbering);
    table->fill(header.rows, rows_of(data));
    table->take_order(read_order(directory, file_name));
    return table;
}

std::shared_ptr<table_image> salvage_table_file(int directory, const std::string &file_name,
                                                std::shared_ptr<const table_definition> definition) {
    const host_file data(directory, file_name + ".dat", O_RDONLY);
    if (!data.is_open()) return nullptr;
    rows_header header{};
    data.read(0, &header, sizeof header);
    const std::size_t row_length = definition->row_length();
    if (std::memcmp(header.magic, rows_magic, sizeof rows_magic) == 0 && header.row_length != row_length)
        return nullptr;

    auto table = std::make_shared<table_image>(std::move(definition), header.numbering);
    const std::size_t whole_rows = (std::max(data.size(), sizeof header) - sizeof header) / row_length;
    table->fill(static_cast<std::uint32_t>(whole_rows),
                [next = rows_of(data), row_length](std::uint8_t *rows, std::size_t length) mutable {
                    const std::size_t read = next(rows, length);
                    for (std::size_t row = 0; row < read; row += row_length)
                        if (rows[row] != live_row) rows[row] = deleted_row;
                    return read;
                });
    return table;
}

bool write_index_file(int directory, const std::string &file_name, const table_image &table) {
    const std::vector<std::int32_t> order = table.order();
    keys_header header{{}, static_cast<std::uint32_t>(order.size())};
    std::memcpy(header.magic, keys_magic, sizeof keys_magic);
    const host_file index(directory, file_name + ".idx", O_WRONLY | O_CREAT | O_TRUNC);
    return index.is_open() && index.write(0, &header, sizeof header) &&
           index.write(sizeof header, order.data(), order.size() * sizeof(std::int32_t));
}

bool write_table_file(int directory, const std::string &file_name, const table_image &table) {
    // The index first: a data file is never without one, and one that comes early is not taken.
    if (!write_index_file(directory, file_name, table)) return false;

    rows_header header{{},
                       static_cast<std::uint16_t>(table.row_length()),
                       table.numbering(),
                       static_cast<std::uint32_t>(table.end()) + table.lost_rows()};
    std::memcpy(header.magic, rows_magic, sizeof rows_magic);
    const host_file data(directory, file_name + successor, O_WRONLY | O_CREAT | O_TRUNC);
    bool written = data.is_open() && data.write(0, &header, sizeof header);
    std::size_t position = sizeof header;
    table.stretches(0, table.end(), [&](const std::uint8_t *rows, std::size_t length) {
        written = written && data.write(position, rows, length);
        position += length;
    });
    return written;
}

bool replace_table_files(int directory, const std::vector<std::string> &file_names) {
    // One wait for everything, where waiting for each file would take seconds.
    constexpr std::size_t few = 4;
    if (file_names.size() > few && syncfs(directory) != 0) return false;
    for (const std::string &name : file_names) {
        const std::string new_name = name + successor, place = name + ".dat";
        if (file_names.size() <= few && !host_file(directory, new_name, O_RDONLY).sync()) return false;
        if (renameat(directory, new_name.c_str(), directory, place.c_str()) != 0) return false;
    }
    return true;
}

void discard_new_table_files(int directory, const std::vector<std::string> &file_names) {
    for (const std::string &name : file_names) unlinkat(directory, (name + successor).c_str(), 0);
}

void remove_table_file(int directory, const std::string &file_name) {
    unlinkat(directory, (file_name + ".dat").c_str(), 0);
    unlinkat(directory, (file_name + ".idx").c_str(), 0);
}

#include "sql/table_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstring>
#include <vector>

namespace {

constexpr char rows_magic[8] = {'E', 'X', 'R', 'O', 'W', 'S', '0', '1'};
constexpr char keys_magic[8] = {'E', 'X', 'K', 'E', 'Y', 'S', '0', '1'};

struct rows_header {
    char magic[8];
    std::uint32_t row_length, rows;
};
struct keys_header {
    char magic[8];
    std::uint32_t keys;
};

class file {
  public:
    file(int directory, const std::string &name, int flags)
        : descriptor_(openat(directory, name.c_str(), flags | O_CLOEXEC, 0666)) {}
    ~file() {
        if (descriptor_ >= 0) close(descriptor_);
    }
    file(const file &) = delete;
    file &operator=(const file &) = delete;

    bool is_open() const { return descriptor_ >= 0; }
    std::size_t size() const {
        struct stat status;
        return fstat(descriptor_, &status) == 0 && S_ISREG(status.st_mode) ? status.st_size : 0;
    }
    // Answers how much there was.
    std::size_t read(void *target, std::size_t length) {
        std::size_t done = 0;
        while (done < length) {
            const ssize_t part = ::read(descriptor_, static_cast<char *>(target) + done, length - done);
            if (part <= 0) break;
            done += part;
        }
        return done;
    }
    bool write(const void *source, std::size_t length) {
        std::size_t done = 0;
        while (done < length) {
            const ssize_t part =
                ::write(descriptor_, static_cast<const char *>(source) + done, length - done);
            if (part <= 0) return false;
            done += part;
        }
        return true;
    }
    bool sync() { return fdatasync(descriptor_) == 0; }

  private:
    int descriptor_;
};

std::vector<std::int32_t> read_order(int directory, const std::string &file_name) {
    file index(directory, file_name + ".idx", O_RDONLY);
    keys_header header;
    std::vector<std::int32_t> order;
    if (!index.is_open() || index.read(&header, sizeof header) != sizeof header) return order;
    if (std::memcmp(header.magic, keys_magic, sizeof keys_magic) != 0) return order;
    if (header.keys != (index.size() - sizeof header) / sizeof(std::int32_t)) return order;
    order.resize(header.keys);
    order.resize(index.read(order.data(), order.size() * sizeof(std::int32_t)) / sizeof(std::int32_t));
    return order;
}

}  // namespace

std::shared_ptr<table_image> read_table_file(int directory, const std::string &file_name,
                                             std::shared_ptr<const table_definition> definition,
                                             bool &whole) {
    file data(directory, file_name + ".dat", O_RDONLY);
    rows_header header;
    if (!data.is_open() || data.read(&header, sizeof header) != sizeof header) return nullptr;
    const std::size_t row_length = definition->row_length();
    if (std::memcmp(header.magic, rows_magic, sizeof rows_magic) != 0 || header.row_length != row_length)
        return nullptr;

    std::vector<std::uint8_t> rows(data.size() - sizeof header);
    rows.resize(data.read(rows.data(), rows.size()));
    whole = rows.size() == header.rows * row_length;
    auto table = std::make_shared<table_image>(std::move(definition), std::move(rows));
    table->take_order(read_order(directory, file_name));
    return table;
}

bool write_table_file(int directory, const std::string &file_name, const table_image &table, bool sync) {
    // The index first: a data file is never without one, and one that comes early is not taken.
    const std::vector<std::int32_t> &order = table.order();
    keys_header header{{}, static_cast<std::uint32_t>(order.size())};
    std::memcpy(header.magic, keys_magic, sizeof keys_magic);
    file index(directory, file_name + ".idx", O_WRONLY | O_CREAT | O_TRUNC);
    if (index.is_open() && index.write(&header, sizeof header))
        index.write(order.data(), order.size() * sizeof(std::int32_t));

    const std::string name = file_name + ".dat", new_name = file_name + ".new";
    {
        rows_header rows{
            {}, static_cast<std::uint32_t>(table.row_length()), static_cast<std::uint32_t>(table.end())};
        std::memcpy(rows.magic, rows_magic, sizeof rows_magic);
        file data(directory, new_name, O_WRONLY | O_CREAT | O_TRUNC);
        if (!data.is_open() || !data.write(&rows, sizeof rows) ||
            !data.write(table.bytes().data(), table.bytes().size()) || (sync && !data.sync())) {
            unlinkat(directory, new_name.c_str(), 0);
            return false;
        }
    }
    return renameat(directory, new_name.c_str(), directory, name.c_str()) == 0;
}

void remove_table_file(int directory, const std::string &file_name) {
    unlinkat(directory, (file_name + ".dat").c_str(), 0);
    unlinkat(directory, (file_name + ".idx").c_str(), 0);
}

// The disk of the simulated host: one directory of files, and what a power failure leaves of it.
//
// The number of a removed file is given to the next new one. A power failure loses any of the pages that were
// not synchronised. Names come to the disk in the order in which they were given and taken, as on all file
// systems with a journal: at the latest by an fsync of the directory or of the file.
#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "random_source.h"

constexpr std::size_t disk_page = 4096;

// A write within one page, or a cut.
struct disk_change {
    std::size_t place;
    std::string bytes;
    bool is_cut = false;
};

struct disk_file {
    int number = 0;
    std::string bytes;
    std::int64_t modified = 0, changed = 0;  // nanoseconds
    unsigned mode = 0660;
    int links = 0;
    int locked_by = -1;  // a descriptor

    std::string synced;                 // the bytes at the last fsync,
    std::vector<disk_change> unsynced;  // and what has happened to them since
};
using directory_of_files = std::map<std::string, std::shared_ptr<disk_file>>;

class simulated_disk {
  public:
    static constexpr int directory_number = 2;

    // Begins with copies of these files. Only a disk that `may_lose_power` remembers what is not
    // synchronised.
    void begin_with(const directory_of_files &files, bool may_lose_power);
    static directory_of_files copy(const directory_of_files &files);

    const directory_of_files &files() const { return files_; }
    std::shared_ptr<disk_file> find(const std::string &name) const;
    const char *name_of(const disk_file *file) const;
    std::size_t pages() const;  // of all files

    std::shared_ptr<disk_file> make();  // without a name
    void give_name(const std::string &name, const std::shared_ptr<disk_file> &file);
    void remove_name(const std::string &name);
    void rename(const std::string &from, const std::string &to);

    void write(disk_file &file, std::size_t place, std::string_view bytes);  // within one page
    void cut(disk_file &file, std::size_t length);
    void sync(disk_file &file);
    void sync_names();
    void sync_all();
    void lose_power(random_source &random);

  private:
    struct names {
        directory_of_files files;
        const disk_file *changed;  // its name was given or taken
    };
    void note_names(const disk_file *changed);

    directory_of_files files_;
    std::vector<std::weak_ptr<disk_file>> by_number_;
    bool may_lose_power_ = false;
    std::vector<names> unsynced_names_;  // the first ones are on the disk
};

// Which files each voice sub-message is recorded in: at most one is current, the others are alternatives.
// The voice-guide loader fills the table from what voice_directory.h finds.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

#include "base/remanent_table.h"
#include "base/text.h"

constexpr int last_submessage = 5999;

constexpr std::size_t longest_voice_name = 15;  // behind the underscore

struct SmNode {
    SmNode *next;
    base_string<longest_voice_name> name;
};

// Names, the newest first. The list owns its nodes, which are remanent memory.
class SmList {
  public:
    bool empty() const { return first_ == nullptr; }
    int getSize() const { return size_; }
    SmNode *first() const { return first_; }
    void prepend(SmNode *node);  // ignores null
    bool del(SmNode *node);      // false when it is not in the list
    void clear();

  private:
    SmNode *first_ = nullptr;
    int size_ = 0;
};

struct current_voice_file {
    const char *name;  // lasts while the file is listed
    std::uint32_t data_length, checksum, file_size;
};

struct fileInfo {
    current_voice_file current{};  // without a name while no file is current
    SmList files;

    SmNode *find(std::string_view name) const;  // null when it is not listed
};

// A name counts with its first 15 characters, so a file with a longer one would not be found. An id outside 0
// to last_submessage traps.
class SmFileTable {
  public:
    void init();

    // These list the name if it is new; false when memory is exhausted. A current file that is added as an
    // alternative is no longer current.
    bool add_alternative_file(int id, std::string_view name);
    bool set_current_file(int id, std::string_view name, std::uint32_t data_length, std::uint32_t checksum,
                          std::uint32_t file_size);

    void unselect_current_file(int id);

    const current_voice_file *get_current_file(int id) const;  // null when none is current
    bool is_current_file(int id, std::string_view name) const;

    // Asked by the running exchange.
    void remove(int id, std::string_view name);

    bool is_in_list(int id, std::string_view name) const;
    int getSize(int id) const;
    const char *get_filename(int id, int index) const;  // 0 is the newest; null beyond the list

  private:
    SmNode *listed(int id, std::string_view name);
    void drop_if_empty(int id);

    bounded_array<fileInfo *, 0, last_submessage> slots_{};
};
inline SmFileTable smfile_tbl;

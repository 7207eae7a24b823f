// Somebody who knows nothing of the engine and works in its directory.
#pragma once

#include <map>
#include <memory>

#include "model.h"
#include "recipe.h"
#include "simulated_disk.h"

class tampering {
  public:
    // He has a copy of the files from before all, in which the tables were so.
    explicit tampering(const directory_of_files &old_files = {}, const database_state &old_state = {})
        : old_files_(old_files), old_state_(old_state) {}

    // False for a task that is not his.
    bool does(const task &one);
    void put_all_back();

    bool is_any_damaged() const;
    // Files damaged or put back so far.
    int deeds() const { return deeds_; }

  private:
    // Removes the file of a table, cuts it in half or changes its last byte, `how` being any number.
    void damage_file(int table, int how);
    // Puts it back as it was, unless the engine has made a new one meanwhile.
    void put_file_back(int table);
    void restore_file(int table);

    struct damaged_file {
        std::shared_ptr<disk_file> present;  // null when it was removed
        std::shared_ptr<disk_file> former;
    };
    std::map<int, damaged_file> files_;
    int deeds_ = 0;
    directory_of_files old_files_;
    database_state old_state_;
};

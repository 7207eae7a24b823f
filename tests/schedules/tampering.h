// Somebody who knows nothing of the engine and works in its directory.
#pragma once

#include <map>
#include <memory>
#include <utility>

#include "model.h"
#include "recipe.h"
#include "simulated_disk.h"

class tampering {
  public:
    // He has a copy of the files from before all, in which the tables were so, and other ones.
    explicit tampering(const directory_of_files &old_files = {}, const database_state &old_state = {},
                       const directory_of_files &other_files = {})
        : old_files_(old_files), other_files_(other_files), old_state_(old_state) {}

    // False for a task that is not his.
    bool does(const task &one);
    void put_all_back();

    bool is_any_damaged() const;
    bool has_removed(int table) const;
    // Files damaged or put back so far.
    int deeds() const { return deeds_; }
    // The same with the old files restored.
    int touches() const { return touches_; }

    // A table is made anew by a commit that is under way, or has been.
    enum renewal { not_renewed, perhaps_renewed, renewed };
    // From what it had after so many deeds.
    void renew(int table, renewal how, int deeds);

    // The tables for which he has just put another file there, with its rows, while nobody could write: each
    // new process must see them.
    std::map<int, table_state> take_fresh() { return std::exchange(fresh_, {}); }
    // From now on nobody may replace the file before he makes its table anew.
    void claim(int table, const table_state &rows);
    std::map<int, table_state> claims() const;
    // A table of which the file was replaced all the same; null when there is none.
    const char *find_lost() const;

  private:
    // Removes the file of a table, cuts it in half or changes its last byte, `how` being any number.
    void damage_file(int table, int how);
    // Puts it back as it was, unless the engine has made a new one meanwhile.
    void put_file_back(int table);
    void restore_file(int table);
    void put_other_file(int table);
    void put(int table, const std::shared_ptr<disk_file> &file);
    void differ_from_journal(int table, bool is_certain);

    struct damaged_file {
        std::shared_ptr<disk_file> present;  // null when it was removed
        std::shared_ptr<disk_file> former;
        int deed;
        renewal since = not_renewed;
    };
    std::map<int, damaged_file> files_;
    std::map<int, table_state> fresh_;
    struct claimed_file {
        std::shared_ptr<disk_file> file;
        table_state rows;
    };
    std::map<int, claimed_file> claimed_;
    int deeds_ = 0, touches_ = 0;
    directory_of_files old_files_, other_files_;
    database_state old_state_;
};

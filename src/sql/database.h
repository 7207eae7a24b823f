// The database of one directory as this process has it in memory.
//
// What holds is the data files with the journal on top of them. A table is read from its file when it is
// first needed; every table that the journal speaks of is in memory, with all that the journal says applied.
// Other processes' commits are found at the end of the journal, or by another journal in its place: then all
// is read anew.
//
// A writer holds the lock of the directory for the length of its transaction. Readers need none: data files
// and journal are replaced, never overwritten.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "sql/journal.h"
#include "sql/table_image.h"

class database {
  public:
    // The database of the working directory; a connected process keeps the database that it connected to.
    static database &current();

    int connect(bool without_dictionary);
    int disconnect();
    bool connected() const { return connected_; }
    void defer_sync(bool deferred) { deferred_sync_ = deferred; }

    // The table as last committed by anybody, with this process's own open changes; null with the reason.
    std::shared_ptr<const table_image> read(const std::string &table_name, int &code);

    // Begins a transaction unless one is open.
    int begin();
    int commit();
    void rollback();
    // Releases the write lock if the open transaction has changed nothing.
    void end_unchanged();

    // The table for the open transaction to change. A table that a reader still holds is copied first.
    table_image *to_change(const std::string &table_name, int &code);
    void put(table_image &table, std::int32_t number, const std::uint8_t *row);
    // Creates a table; an existing table of that name is emptied.
    void create(std::shared_ptr<const table_definition> definition, std::uint16_t numbering = 0);
    void drop(const std::string &table_name);

    // For the repair of damaged files, outside any transaction.
    int rebuild_index(const std::string &table_name);
    int renew_dictionary(const std::vector<table_definition> &tables);
    std::shared_ptr<const table_image> salvage(const std::shared_ptr<const table_definition> &definition);

    // Whether there are files of any table, the dictionary's included.
    bool has_table_files() const;

    // Brings the data files up to date and begins a new journal. For the holder of the lock.
    bool checkpoint();

  private:
    enum action_kind : std::uint8_t { changed_rows, created, dropped };
    struct change {
        action_kind action;
        std::string table_name;
        std::int32_t first_row, end_row;
    };
    using table_place = std::shared_ptr<table_image>;

    void enter_directory();
    void open_directory();
    bool lock(int milliseconds);
    void unlock();
    void forget();
    bool catch_up();  // whether there was news
    void replay(const std::string &transaction);
    std::shared_ptr<const table_definition> define(const std::string &table_name, int &code);
    table_place *load(const std::string &table_name, int &code);
    void remove_deleted_rows();
    bool write_transaction();
    bool write_journalled(std::vector<std::string> &file_names);
    bool has_file(const std::string &name) const;

    int directory_ = -1;
    bool connected_ = false, deferred_sync_ = false, in_transaction_ = false, file_was_read_ = false;
    bool keeps_dictionary_ = false;  // whatever the journal says of it
    std::map<std::string, table_place> tables_;
    journal journal_;
    bool journal_is_known_ = true;      // without it the data files are not the whole truth
    std::set<std::string> journalled_;  // tables that the journal speaks of
    std::vector<change> changes_;       // of the open transaction
    std::uint64_t checkpoint_at_;
};

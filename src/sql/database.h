// The database of one directory as this process has it in memory.
//
// What holds is the data files with the journal on top of them. A table is read from its file when it is
// first needed; every table that the journal speaks of is in memory, with all that the journal says applied,
// or is marked as one where that failed. Such a table, like a damaged one, keeps the journal alive.
// Other processes' commits are found at the end of the journal, or by another journal in its place: then its
// tables are read anew, and any other whose file is another by now.
//
// A writer holds the lock for the length of its transaction. Readers need none: data files and journal are
// replaced, never overwritten.
//
// A fault may end any of this halfway. What was begun is then done anew: a replay from the beginning of the
// journal, a transaction after its rollback.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "sql/journal.h"
#include "sql/journal_changes.h"
#include "sql/table_file.h"
#include "sql/table_image.h"

struct copy_gaps;

class database {
  public:
    // The database of the working directory; a connected process keeps the database that it connected to.
    static database &current();
    // Deleted rows keep their places until there are so many more of them than of others. Only a test
    // changes it.
    static inline std::int32_t few_rows = 1000;

    int connect(bool without_dictionary);
    int disconnect();
    bool connected() const { return connected_; }
    void defer_sync(bool deferred) { deferred_sync_ = deferred; }
    int sync();

    bool has_database();
    bool journal_is_damaged();
    // False when the table has no data file and the journal has not created it, or has dropped it.
    bool may_have_rows(const std::string &table_name);

    // The table as last committed by anybody, with this process's own open changes; null with the reason.
    std::shared_ptr<const table_image> read(const std::string &table_name, int &code);

    // Begins a transaction unless one is open. One that was given up answers the code of that until its end.
    int begin();
    // Announces a change that may prove needless, without the lock. Whoever came to write brings the data
    // files up to date when he disconnects.
    int announce();
    // Ends a change with its code. A transaction that lacks a change which the database had no way to do is
    // undone: the others are not to be kept alone. One that has changed nothing so far releases the write
    // lock.
    int end_change(int code);
    int commit();
    void rollback();

    // The table for the open transaction to change. A table that a reader still holds is copied first.
    table_image *to_change(const std::string &table_name, int &code);
    // The same for a change of single rows, which a damaged table refuses with sql_rows_lost.
    table_image *to_change_rows(const std::string &table_name, int &code);
    void put(table_image &table, std::int32_t number, const std::uint8_t *row);
    // Puts a row behind the others; in an emptied or full table the places of deleted rows are used again,
    // under another numbering. sql_not_written when there is no room.
    int insert(table_image &table, const std::uint8_t *row);
    // Creates a table; an existing table of that name is emptied.
    void create(std::shared_ptr<const table_definition> definition, std::uint16_t numbering = 0);
    void drop(const std::string &table_name);

    // Copies the whole directory while nobody else writes. In database_copy.cpp.
    int copy_to(const std::string &name, copy_gaps &gaps);

    // The repairs of store.h, in database_repair.cpp.
    int mend_journal();
    int rebuild_index(const std::string &table_name);
    int renew_dictionary(const std::vector<table_definition> &tables);
    std::shared_ptr<const table_image> salvage(const std::shared_ptr<const table_definition> &definition);
    // Gives up, in the open transaction, the commits of a table to which the journal cannot be applied. False
    // when the journal cannot be kept.
    bool abandon_if_unreplayable(const std::string &table_name);

  private:
    static constexpr int patience = 7000;  // milliseconds that a writer waits for another

    struct change {
        change_action action;
        std::string table_name;
        std::int32_t first_row = 0, end_row = 0;  // a created table has its numbering in the first
        std::optional<file_checksum> file = {};   // that the change names
    };
    // What has become of a table that the journal speaks of.
    enum replay_state {
        in_memory,
        in_file,       // its file has all that the journal says so far
        gone,          // its last change is a drop
        unread,        // its file or its definition could not be had; another try may do better
        unreplayable,  // its file is missing, or not the one that the changes were made to
    };
    using table_place = std::shared_ptr<table_image>;
    struct known_table {
        table_place rows;
        unsigned looked_at = 0;  // the last of the looks at its file
    };
    // The length that the journal may reach. It holds while its length is in this range.
    struct checkpoint_plan {
        std::uint64_t from = 0, to = 0, due = 0;
    };
    using table_forms = std::map<std::string, std::shared_ptr<const table_definition>>;
    struct table_sources {
        data_file_state file, dictionary;
        bool operator==(const table_sources &) const = default;
    };

    // Says the first cause on standard error, since whoever only gets a code has no word for the operator.
    // Answers the code.
    static int refuse(int code, const std::string &cause);

    void enter_directory();
    void open_directory();
    bool has_table_files() const;
    bool has_anything() const;
    bool has_dictionary();
    bool wait_for_lock();
    int lock_to_write();  // and catches up
    void catch_up_to_write();
    void forget();
    table_sources sources_of(const std::string &table_name) const;
    bool catch_up();  // whether there was news
    void replay(const journal_change &change);
    void replay_rows(const journal_change &change);
    void replay_file(const journal_change &change);
    void replay_replacement(const journal_change &change);
    bool replay_on_file(const std::string &table_name);
    void settle(const std::string &table_name);
    void renew(const std::string &table_name);
    void renew_if_outdated(const std::string &table_name);
    // Whether somebody has put another file there since the table's was last looked at.
    bool has_another_file(const std::string &table_name) const;
    std::shared_ptr<const table_definition> define(const std::string &table_name, int &code);
    table_place *load(const std::string &table_name, int &code);
    // Notes that a table is created or dropped, which does away with the data file that is there.
    void note_replacement(change_action action, const std::string &table_name, std::uint16_t numbering);
    // Gives the live rows new numbers, and so the places of the deleted ones back.
    table_image &renumber(const std::string &table_name);
    void let_go_of_tables();
    void remove_deleted_rows();
    // The first changed table that had no file when the transaction saw it, and has one now; empty without.
    std::string find_returned_file() const;
    void renumber_emptied();
    bool write_transaction();

    // Brings the data files up to date and begins a new journal. For the holder of the lock. Where the disk
    // has no room for the data files, the journal becomes as short as it can, and the answer is false.
    bool checkpoint();
    bool can_checkpoint();
    void plan_checkpoint();
    std::uint64_t bytes_to_write() const;    // to data files
    std::uint64_t bytes_of_changes() const;  // in the journal
    void discard_leftovers();
    bool make_room();
    bool renew_files();
    bool write_journalled(std::vector<std::string> &file_names);
    bool shorten_journal();
    bool add_difference_from_file(const std::string &table_name);

    bool abandon(const std::string &table_name);
    bool keep_journal();
    bool is_kept(const std::string &table_name) const;

    std::shared_ptr<const host_directory> opened_directory_;  // also for the tables that were read from it
    int directory_ = -1;                                      // its descriptor
    bool connected_ = false, in_transaction_ = false;
    bool has_written_ = false;      // has begun a transaction since it connected
    int given_up_ = 0;              // the code of the change that was refused
    file_identity waited_in_vain_;  // for the lock of the journal as it was then
    bool is_replayed_ = false;      // the journal, to its end
    bool deferred_sync_ = false, unsynced_ = false, sync_failed_ = false;
    bool read_failed_ = false;  // set by load()
    unsigned looks_ = 1;        // at the files of tables: one since the journal or a transaction began
    std::unordered_map<std::string, known_table> tables_;
    std::map<std::string, table_file> files_;  // that they were read from, without the tables
    std::vector<std::string> passing_;  // large ones of them, to be let go when nobody holds them any more
    journal journal_;
    std::map<std::string, replay_state> journalled_;
    std::set<std::string> strange_;  // those of them whose files are not the ones that the journal names
    std::map<std::string, std::optional<table_sources>>
        misfits_;                  // to which the journal could not be applied
    std::vector<change> changes_;  // of the open transaction
    checkpoint_plan plan_;
    std::set<std::string> sparse_;  // tables whose files this process has written with many deleted rows
    table_forms salvaged_forms_;    // during a repair: they hold over the dictionary and the files' headers
    // The last copy that a repair has made of the journal, and how far that went then.
    struct {
        std::string name;
        std::uint64_t position = 0, checksum = 0;
    } kept_journal_;
};

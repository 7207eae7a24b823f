// The tables of the working directory's database as this process sees them: rows in memory, their files, the
// journal that makes a commit last, and the lock that keeps writers apart.
//
// All functions answer 0 or a negative code of sql.h. Nothing here knows statements or columns by name.
#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sql/table_definition.h"

struct copy_gaps;  // sql/directory_copy.h

// What is known of a table whose file gives fewer or other rows than were committed.
struct table_damage {
    bool found = false;
    std::uint32_t lost_rows = 0;  // at the end of the file; 0 where no number is known
};

// The rows of one table.
class table_rows {
  public:
    virtual ~table_rows() = default;

    virtual const table_definition &definition() const = 0;
    virtual const table_damage &damage() const = 0;

    // A row keeps its number as long as the table keeps its numbering. The numbering changes when the
    // deleted rows are removed.
    virtual std::uint16_t numbering() const = 0;

    // Rows are numbered in the order of their insertion, from 0 to end() - 1; a deleted one answers null.
    virtual std::int32_t end() const = 0;
    virtual const std::uint8_t *row(std::int32_t number) const = 0;
    virtual std::int32_t live_rows() const = 0;

    // Numbers, ascending, of the live rows that equal `sample` in the first `columns` columns of the unique
    // key.
    virtual std::vector<std::int32_t> find(const std::uint8_t *sample, int columns) const = 0;
};

// Connecting replays what a killed process had committed; -1 when its journal cannot be read.
int store_connect(bool without_dictionary);
// Rolls back what is open. A process that has written brings the files up to date; one that has only looked
// changes no file. An error is that of commits which did not wait.
int store_disconnect();
// Whether the directory has any table file or any commit, however damaged. Needs no connection.
bool store_has_database();
// Whether commits lie behind damage in the journal: every table then comes with sql_rows_lost, and no
// transaction begins before store_mend_journal.
bool store_journal_is_damaged();
bool store_connected();

// The table as last committed by anybody, with this process's own open changes. Whoever holds it goes on
// seeing it as it is now, whatever changes; the first change after that costs a copy of the table. Null with
// the reason in `code` when there is no such table (-12030) or its data file, or what the journal says of
// it, cannot be read (-1). A damaged table comes with the rows that it has and with sql_rows_lost. Needs no
// connection.
std::shared_ptr<const table_rows> store_read(std::string_view table_name, int &code);

// Changes belong to the transaction that the first of them begins; it keeps other writers out until its end.
// One that cannot be begun answers sql_locked after seven seconds in which nobody has committed, at the
// latest after a minute. The first time that a change is refused, the cause is said on standard error. The
// rows of a damaged table cannot be changed: sql_rows_lost.
//
// A transaction is kept whole or not at all. After sql_locked, sql_not_written, sql_not_opened or
// sql_rows_lost it is undone, and every further change answers the same code until store_commit, which
// answers it too, or store_rollback.
int store_insert(std::string_view table_name, const std::uint8_t *row);  // -2: unique key taken
int store_update(std::string_view table_name, std::int32_t number, const std::uint8_t *row);  // -2
int store_erase(std::string_view table_name, std::int32_t number);
// Creates a table. sql_already_in_dictionary when it exists, which takes no lock, or another table whose
// files have the same names; sql_unknown_operation for a definition that the dictionary cannot hold. A table
// whose data file is gone is created anew; a data file that the dictionary does not know is left alone
// (sql_no_dictionary).
int store_create_table(const table_definition &definition);
int store_drop_table(std::string_view table_name);  // -12030
int store_commit();                                 // returns when the journal is on disk
int store_rollback();

// Begins the transaction before its first change: rows that are read from now on are still the same when they
// are changed.
int store_begin();
// Ends a change that store_begin has begun, with the code that it answers: what holds for the changes above
// holds for it. Releases the write lock if the transaction has changed nothing.
int store_end_change(int code);

// Copies the directory of the database, with all files in it, while nobody else writes to the database: the
// copy has whole transactions only. `directory` must not exist; it gets its name when the copy is on the
// disk. Needs no connection, nor a sound database. What cannot be read is missing in the copy, and told in
// `gaps`; where that is a file with data, the copy is called `directory`.incomplete, and the answer is
// sql_rows_lost. There is no copy after sql_locked, which comes after seven seconds, and sql_not_written with
// the cause in errno.
int store_copy(const std::string &directory, copy_gaps &gaps);

// The repair of a damaged database. Where it gives up commits, it keeps the journal under another name and
// says so on standard output.

// Cuts a damaged journal behind its last good transaction. Outside any transaction.
int store_mend_journal();
// Writes the index file from the rows. Outside any transaction.
int store_rebuild_index(std::string_view table_name);
// Begins a transaction with a new dictionary, in the place of a damaged or lost one, of those tables that
// have a data file or stand in the journal.
int store_renew_dictionary(const std::vector<table_definition> &tables);
// Begins a transaction, and answers the rows of this form that data file and journal still give, whatever the
// file's header and the dictionary say. Null without a file, with one that has rows of another form, or after
// a read error. In the first two cases the transaction gives up what the journal says of the table; null,
// too, when the journal cannot be kept for that.
std::shared_ptr<const table_rows> store_salvage(const table_definition &definition);
// An empty table in the place of whatever has its name. Its numbering must be another than the former
// table's: somebody may still have a row of that at hand.
int store_replace_table(const table_definition &definition, std::uint16_t numbering);

// While `deferred`, commits do not wait for the disk; store_disconnect waits once for all. For a run that
// creates a database and can be repeated.
void store_defer_sync(bool deferred);
// Waits until all that was committed is on the disk.
int store_sync();

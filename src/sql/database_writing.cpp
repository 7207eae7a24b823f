// Who may write and when it lasts: the write lock, transactions, and the checkpoint, which brings the data
// files up to date.
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <map>
#include <string>
#include <vector>

#include "base/crash_guard.h"
#include "sql/database.h"
#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/table_file.h"

// For the holder of the lock.
void database::catch_up_to_write() {
    catch_up();
    ++looks_;  // somebody may have put a file back
    journal_.cut_leftovers();
}

int database::lock_to_write() {
    if (!connected_) return sql_not_connected;
    if (memory_is_doubtful()) return sql_not_written;  // as the operator was told
    // Who has waited in vain asks without waiting until the lock is free again.
    const bool locked = journal_.lock(directory_, waited_in_vain_ ? 0 : patience);
    waited_in_vain_ = !locked && errno == EWOULDBLOCK;
    if (!locked) {
        if (errno == EINTR) return sql_locked;
        if (errno == EWOULDBLOCK) return refuse(sql_locked, "another process holds it");
        return refuse(sql_not_written, std::string("its file ") + journal_name + ": " + std::strerror(errno));
    }
    catch_up_to_write();
    if (journal_.state() != journal::unreadable) return sql_done;
    journal_.unlock();
    return refuse(sql_not_opened, "its journal cannot be read");
}

int database::begin() {
    if (given_up_ != 0 || in_transaction_) return given_up_;
    if (const int code = lock_to_write()) return end_change(code);
    in_transaction_ = has_written_ = true;
    if (journal_.state() != journal::sound)
        return end_change(refuse(sql_rows_lost, "its journal is damaged"));
    return sql_done;
}

int database::end_change(int code) {
    const bool gives_up =
        code == sql_not_opened || code == sql_not_written || code == sql_locked || code == sql_rows_lost;
    if (gives_up || changes_.empty()) rollback();
    if (gives_up) given_up_ = code;
    return code;
}

int database::commit() {
    int code = given_up_;
    // A fault may have cut short the replay of a table that was only read.
    if (!changes_.empty() && (memory_is_doubtful() || !is_replayed_)) code = sql_not_written;
    if (code == sql_done && !changes_.empty() && !journal_.is_as_read())
        code = refuse(sql_not_written, std::string(journal_name) + " has changed, or cannot be read");
    if (code == sql_done && !changes_.empty() && !write_transaction())
        code = refuse(sql_not_written, std::strerror(errno));
    // An empty file looks like something to clean away.
    if (code == sql_done && !changes_.empty() && !journal_.is_in_place(directory_))
        code = refuse(sql_not_written, std::string("somebody has removed ") + journal_name);
    if (code != sql_done || !in_transaction_) {
        rollback();
        return code;
    }
    changes_.clear();
    // When the disk has no room for new data files, the journal goes on.
    if (journal_.position() >= checkpoint_at_ && !checkpoint())
        checkpoint_at_ = journal_.position() + journal_limit;
    rollback();  // of nothing: lets others write
    return sql_done;
}

void database::rollback() {
    given_up_ = 0;
    // A fault may have ended a repair before it let go of what it had salvaged, or a beginning after the
    // lock.
    if (!salvaged_forms_.empty()) tables_.clear();
    if (!changes_.empty() || !salvaged_forms_.empty()) forget();
    salvaged_forms_.clear();
    changes_.clear();
    in_transaction_ = false;
    journal_.unlock();
}

int database::disconnect() {
    rollback();
    const int code = sync();
    // Whoever is writing now does it when he disconnects. Without room for it the journal stays.
    if (connected_ && has_written_ && code == sql_done && !memory_is_doubtful() &&
        journal_.lock(directory_, 0)) {
        in_transaction_ = true;
        catch_up_to_write();
        if (can_checkpoint()) remove_deleted_rows();
        checkpoint();
        rollback();
    }
    connected_ = unsynced_ = sync_failed_ = false;
    return code;
}

// Tables that are emptied and filled again and again would grow for ever.
void database::remove_deleted_rows() {
    constexpr std::int32_t few = 1000;
    for (const auto &[name, state] : std::map(journalled_)) {
        if (state != in_memory || name == dictionary_name) continue;
        const table_place former = tables_[name].rows;
        if (former->end() - former->live_rows() < former->live_rows() + few) continue;
        renumber(name);
    }
    if (changes_.empty()) return;
    if (!write_transaction()) {
        forget();
        catch_up();
    }
    changes_.clear();
}

// The journal is needed as long as one of its tables is not wholly known: its file is the only other trace of
// the rows, and must stay as it is.
bool database::can_checkpoint() {
    if (journal_.state() != journal::sound) return false;
    const std::map speaks_of = journalled_;
    for (const auto &[name, state] : speaks_of) renew_if_outdated(name);
    return std::all_of(journalled_.begin(), journalled_.end(), [this](const auto &table) {
        return table.second == gone || table.second == in_file ||
               (table.second == in_memory && !tables_.at(table.first).rows->damage().found);
    });
}

// Writes the tables that the journal speaks of beside their data files, and removes the files of dropped
// ones.
bool database::write_journalled(std::vector<std::string> &file_names) {
    for (const auto &[name, state] : journalled_) {
        const std::string file_name = cvt_table_name_into_cql_file_name(name);
        if (state == in_memory) file_names.push_back(file_name);
        if ((state == in_memory && !write_table_file(directory_, file_name, *tables_[name].rows)) ||
            (state == gone && !remove_table_file(directory_, file_name)))
            return false;
    }
    return true;
}

bool database::checkpoint() {
    if (!can_checkpoint()) return false;
    if (journal_.position() == 0) return true;
    // No data file may be ahead of what a power failure leaves of the journal.
    if (!journal_.sync()) return false;
    std::vector<std::string> written;
    const bool done = write_journalled(written) && replace_table_files(directory_, written) &&
                      fsync(directory_) == 0 && journal_.replace(directory_);
    if (!done) discard_new_table_files(directory_, written);  // the disk may be full
    forget();
    if (done) checkpoint_at_ = journal_limit;
    return done;
}

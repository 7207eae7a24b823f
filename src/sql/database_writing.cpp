// Who may write and when it lasts: the write lock, transactions, and the checkpoint, which brings the data
// files up to date.
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "base/crash_guard.h"
#include "sql/database.h"
#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/table_file.h"

namespace {

bool is_sparse(const table_image &table) {
    return table.end() - table.live_rows() >= table.live_rows() + database::few_rows;
}

}  // namespace

// For the holder of the lock.
void database::catch_up_to_write() {
    catch_up();
    ++looks_;  // somebody may have put a file back
    journal_.cut_leftovers();
}

// False with errno. Waiting is worth while as long as others commit: their transactions end. Who has waited
// in vain asks without waiting until somebody has committed again.
bool database::wait_for_lock() {
    constexpr int most_waits = 8;
    file_identity former = std::exchange(waited_in_vain_, {});
    for (int waits = 0; waits <= most_waits; ++waits) {
        if (journal_.lock(directory_, waits == 0 ? 0 : patience)) return true;
        if (errno != EWOULDBLOCK) return false;
        const file_identity now = identify(directory_, journal_name);
        errno = EWOULDBLOCK;
        if (now == former) {
            waited_in_vain_ = now;
            return false;
        }
        former = now;
    }
    return false;
}

int database::lock_to_write() {
    if (!connected_) return sql_not_connected;
    if (memory_is_doubtful()) return sql_not_written;  // as the operator was told
    if (!wait_for_lock()) {
        if (errno == EINTR) return sql_locked;
        if (errno == EWOULDBLOCK) return refuse(sql_locked, "another process holds it");
        return refuse(sql_not_written, std::string("its file ") + journal_name + ": " + std::strerror(errno));
    }
    catch_up_to_write();
    if (journal_.state() != journal::unreadable) return sql_done;
    journal_.unlock();
    return refuse(sql_not_opened, "its journal cannot be read");
}

int database::announce() {
    if (!connected_) return sql_not_connected;
    has_written_ = true;
    return given_up_;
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
    if (const std::string table = code == sql_done ? find_returned_file() : ""; !table.empty())
        code = refuse(sql_not_written, "somebody has just put a file there for table " + table);
    if (code == sql_done) renumber_emptied();
    if (code == sql_done && !changes_.empty() && !write_transaction()) {
        code = refuse(sql_not_written, std::strerror(errno));
        discard_leftovers();  // the next one may find room
    }
    // An empty file looks like something to clean away.
    if (code == sql_done && !changes_.empty() && !journal_.is_in_place(directory_))
        code = refuse(sql_not_written, std::string("somebody has removed ") + journal_name);
    if (code != sql_done || !in_transaction_) {
        rollback();
        return code;
    }
    changes_.clear();
    const std::uint64_t length = journal_.position();
    if (length < plan_.from || length >= plan_.to) plan_checkpoint();
    // A journal that is as long as before then goes on for a while.
    if (length >= plan_.due && !checkpoint())
        plan_ = {length, length + std::min<std::uint64_t>(length, 16 << 20), UINT64_MAX};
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
    for (const std::string &name : std::exchange(sparse_, {})) {
        int code;
        if (!journalled_.contains(name) && load(name, code) && !tables_[name].rows->damage().found &&
            is_sparse(*tables_[name].rows))
            renumber(name);
    }
    for (const auto &[name, state] : std::map(journalled_))
        if (state == in_memory && name != dictionary_name && is_sparse(*tables_[name].rows)) renumber(name);
    if (changes_.empty()) return;
    // The rows that stay go to the journal first, and then to new data files. Without room for both the
    // journal gets them only where that makes it shorter.
    const std::uint64_t bytes = bytes_of_changes() + bytes_to_write();
    const bool has_room = free_bytes(directory_) >= bytes + bytes / 8;  // a file's last block counts whole
    const bool written = has_room && write_transaction();
    changes_.clear();
    if (written) return;
    is_replayed_ = false;  // the rows in memory have numbers of their own, whatever comes of it
    shorten_journal();
    catch_up();
}

// The changes of a table without a file do not say to which one they belong.
std::string database::find_returned_file() const {
    std::set<std::string> without_file;
    for (const change &done : changes_)
        if (const auto file = files_.find(done.table_name);
            file != files_.end() && file->second.state.file.error == ENOENT)
            without_file.insert(done.table_name);
    for (const std::string &name : without_file)
        if (has_another_file(name)) return name;
    return "";
}

// Nobody can still ask for a row of a table that the transaction has emptied: neither the journal nor the
// data file needs the deleted ones.
void database::renumber_emptied() {
    std::set<std::string> emptied;
    for (const change &done : changes_) {
        if (done.action != change_action::changed_rows || done.table_name == dictionary_name) continue;
        const table_image &table = *tables_[done.table_name].rows;
        if (table.live_rows() == 0 && table.end() > few_rows) emptied.insert(done.table_name);
    }
    for (const std::string &name : emptied) renumber(name);
}

// The journal is needed as long as one of its tables is not wholly known: its file is the only other trace of
// the rows, and must stay as it is.
bool database::can_checkpoint() {
    // The files of dropped tables may have been removed since: one replay finds that, not one for each table.
    if (std::any_of(journalled_.begin(), journalled_.end(), [this](const auto &table) {
            return table.second == gone && has_another_file(table.first);
        })) {
        forget();
        catch_up();
    }
    if (journal_.state() != journal::sound) return false;
    const std::map speaks_of = journalled_;
    for (const auto &[name, state] : speaks_of) renew_if_outdated(name);
    return std::all_of(journalled_.begin(), journalled_.end(), [this](const auto &table) {
        return table.second == gone || table.second == in_file ||
               (table.second == in_memory && !tables_.at(table.first).rows->damage().found);
    });
}

// Only who has the lock writes new files, so that any other is a killed process's. Its journal still speaks
// of their tables.
void database::discard_leftovers() {
    if (!journal_.is_in_place(directory_)) return;  // who has removed it has let others in
    std::vector<std::string> file_names;
    for (const auto &[name, state] : journalled_)
        file_names.push_back(cvt_table_name_into_cql_file_name(name));
    discard_new_table_files(directory_, file_names);
    journal::discard_new(directory_);
}

// Removes what nobody needs, and tells whether the new data files find room. False also when the file of a
// dropped table is still there.
bool database::make_room() {
    discard_leftovers();
    for (const auto &[name, state] : journalled_)
        if (state == gone && !remove_table_file(directory_, cvt_table_name_into_cql_file_name(name)))
            return false;
    return free_bytes(directory_) >= bytes_to_write();
}

// Writes the tables that the journal speaks of beside their data files. False also when somebody has put
// another file there meanwhile.
bool database::write_journalled(std::vector<std::string> &file_names) {
    for (const auto &[name, state] : journalled_) {
        if (state != in_memory) continue;
        file_names.push_back(cvt_table_name_into_cql_file_name(name));
        if (!write_table_file(directory_, file_names.back(), *tables_[name].rows)) return false;
    }
    return sync_new_table_files(directory_, file_names) &&
           std::none_of(journalled_.begin(), journalled_.end(), [this](const auto &table) {
               return table.second != gone && has_another_file(table.first);
           });
}

std::uint64_t database::bytes_to_write() const {
    std::uint64_t bytes = 0;
    for (const auto &[name, state] : journalled_) {
        if (state != in_memory) continue;
        const table_image &table = *tables_.at(name).rows;
        bytes += table.bytes() + table.live_rows() * sizeof(std::int32_t);
    }
    return bytes;
}

std::uint64_t database::bytes_of_changes() const {
    std::uint64_t bytes = 0;
    for (const change &one : changes_) {
        bytes += sizeof(change_header) + one.table_name.size();
        if (one.action == change_action::changed_rows)
            bytes +=
                std::uint64_t(one.end_row - one.first_row) * tables_.at(one.table_name).rows->row_length();
    }
    return bytes;
}

// Every process that connects reads the journal whole, and it takes room on the disk: it is not to be much
// longer than the tables that it speaks of. Nor is it to be written out for every few commits.
void database::plan_checkpoint() {
    constexpr std::uint64_t shortest = 4 << 20, longest = 64 << 20, cost_of_table = 64 << 10, block = 4096;
    const std::uint64_t length = journal_.position(), free = free_bytes(directory_), bytes = bytes_to_write();
    const std::uint64_t room_for_files = bytes + 2 * block * journalled_.size();
    plan_.from = length;
    plan_.to = length + std::clamp(free / 4, block, shortest / 4);
    const std::uint64_t usual =
        std::clamp(4 * (bytes + cost_of_table * journalled_.size()), shortest, longest);
    const std::uint64_t half = (length + free) / 2;  // the other half is left to others
    const bool has_plenty = free >= longest + room_for_files;
    const bool files_find_room = free >= room_for_files;  // the new ones beside the old ones
    if (has_plenty)
        plan_.due = usual;
    else if (files_find_room)
        plan_.due = std::min(usual, std::max(half - room_for_files / 2, bytes / 16));
    else  // the journal at least must find room for a shorter one
        plan_.due = std::min(usual, half);
}

bool database::checkpoint() {
    ++looks_;  // somebody may have put a file back while the transaction was open
    if (!can_checkpoint()) return false;
    if (journal_.position() == 0) return true;
    // No data file may be ahead of what a power failure leaves of the journal.
    if (!journal_.sync()) return false;
    if (make_room() && renew_files()) return true;
    catch_up();
    if (!can_checkpoint() || !shorten_journal()) return false;
    catch_up();
    return can_checkpoint() && make_room() && renew_files();
}

bool database::renew_files() {
    std::vector<std::string> written;
    const bool done = write_journalled(written) && replace_table_files(directory_, written) &&
                      fsync(directory_) == 0 && journal_.replace(directory_);
    if (!done) discard_new_table_files(directory_, written);  // the disk may be full
    for (const auto &[name, state] : journalled_)
        if (done && state == in_memory && name != dictionary_name && is_sparse(*tables_[name].rows))
            sparse_.insert(name);
    forget();
    return done;
}

// Puts one transaction in the place of all that the journal has, where that makes it shorter by half. It says
// how the tables differ from their data files.
bool database::shorten_journal() {
    const std::string dictionary(dictionary_name);
    const bool was_deferred = std::exchange(deferred_sync_, false);
    const auto described = journalled_.find(dictionary);  // it comes before the tables that it describes
    bool done = described == journalled_.end() || described->second != in_memory ||
                add_difference_from_file(dictionary);
    for (const auto &[name, state] : journalled_) {
        if (state == gone) note_replacement(change_action::dropped, name, 0);
        if (state == in_memory && name != dictionary) done = done && add_difference_from_file(name);
    }
    done = done && bytes_of_changes() < journal_.position() / 2 &&
           journal_.replace(directory_, [this] { return write_transaction(); });
    deferred_sync_ = was_deferred;
    changes_.clear();
    if (done)
        std::erase_if(journalled_, [](const auto &table) { return table.second == in_file; });
    else
        forget();
    return done;
}

// Adds the changes that make the table of its data file, or of nothing where the journal has created it.
// False when that file cannot be read, or somebody has just put another in its place.
bool database::add_difference_from_file(const std::string &table_name) {
    const table_image &table = *tables_[table_name].rows;
    table_file file;
    if (const auto known = files_.find(table_name); known != files_.end()) {
        file = read_table_file(opened_directory_, table.shared_definition(), false);
        if (file.read_error || file.state != known->second.state) return false;
    }
    const table_image *former = file.table.get();
    if (former &&
        (former->damage().found || former->numbering() != table.numbering() || former->end() > table.end()))
        former = nullptr;

    if (former)
        changes_.push_back({change_action::based_on_file, table_name, 0, 0, file.state.checksum});
    else
        note_replacement(change_action::created, table_name, table.numbering());
    for (std::int32_t i = 0; i < table.end(); ++i) {
        if (former && i < former->end() && table.has_same_row(*former, i)) continue;
        if (change &last = changes_.back(); last.action == change_action::changed_rows && last.end_row == i)
            ++last.end_row;
        else
            changes_.push_back({change_action::changed_rows, table_name, i, i + 1});
    }
    return true;
}

// From the ground up: the directory and the connection; catching up with the journal; reading tables; changes
// of a table. Transactions and the checkpoint are in database_writing.cpp, the repairs in
// database_repair.cpp, the copy of all files in database_copy.cpp.
#include "sql/database.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <utility>

#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/table_file.h"

namespace {

constexpr std::size_t small_table = 64 << 10;  // bytes

}  // namespace

int database::refuse(int code, const std::string &cause) {
    static bool told = false;
    if (!std::exchange(told, true))
        std::fprintf(stderr, "The database cannot be changed: %s\n", cause.c_str());
    return code;
}

database &database::current() {
    static database only;
    only.enter_directory();
    return only;
}

void database::enter_directory() {
    if (connected_) return;
    struct stat here, known;
    if (directory_ >= 0 && stat(".", &here) == 0 && fstat(directory_, &known) == 0 &&
        here.st_ino == known.st_ino && here.st_dev == known.st_dev)
        return;
    open_directory();
}

void database::open_directory() {
    opened_directory_ = std::make_shared<host_directory>(AT_FDCWD, ".");
    directory_ = opened_directory_->descriptor();
    journal_.unlock();  // a fault may have kept this process from it
    tables_.clear();
    files_.clear();
    forget();
    plan_ = {};
}

// What cannot be listed may hold anything.
bool database::has_table_files() const {
    DIR *listing = fdopendir(openat(directory_, ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (!listing) return true;
    bool found = false;
    errno = 0;
    while (const dirent *entry = readdir(listing)) {
        const std::string_view name = entry->d_name;
        found = found || name.ends_with("M.dat") || name.ends_with("M.idx");
    }
    found = found || errno != 0;
    closedir(listing);
    return found;
}

bool database::has_anything() const {
    return !tables_.empty() || !journalled_.empty() || journal_.state() != journal::sound ||
           has_table_files();
}

bool database::has_database() {
    if (!in_transaction_) catch_up();
    return has_anything();
}

// Both files of the dictionary must be there, unless they are still to come from the journal.
bool database::has_dictionary() {
    const std::string dictionary(dictionary_name);
    int code;
    return read(dictionary, code) &&
           (journalled_.contains(dictionary) || !is_absent(directory_, "SBDICTOPM.idx"));
}

bool database::journal_is_damaged() {
    if (!in_transaction_) catch_up();
    return journal_.state() == journal::damaged;
}

bool database::may_have_rows(const std::string &table_name) {
    renew_if_outdated(table_name);
    const auto known = journalled_.find(table_name);
    if (known != journalled_.end() && (known->second == in_memory || known->second == unread)) return true;
    if (known != journalled_.end() && known->second == gone) return false;
    return !is_absent(directory_, cvt_table_name_into_cql_file_name(table_name) + ".dat");
}

int database::connect(bool without_dictionary) {
    if (connected_) return sql_done;
    open_directory();  // a lock of its own, also after a fork
    // Somebody may be making the dictionary: it is missing only when nothing was committed meanwhile.
    while (!without_dictionary && !has_dictionary() && has_anything()) {
        if (journal_.state() == journal::unreadable) return sql_not_opened;
        if (!catch_up()) return sql_no_dictionary;
    }
    connected_ = true;
    has_written_ = false;
    kept_journal_ = {};
    return sql_done;
}

int database::sync() {
    if (!unsynced_) return sql_done;
    if (!in_transaction_) catch_up();
    // A failed wait is not tried again: the second one may succeed without what the first one lost.
    sync_failed_ = sync_failed_ || !journal_.sync();
    unsynced_ = sync_failed_;
    return sync_failed_ ? sql_not_written : sql_done;
}

table_image &database::renumber(const std::string &table_name) {
    const table_place former = tables_[table_name].rows;
    const auto file_name = files_[table_name].name;
    create(former->shared_definition(), static_cast<std::uint16_t>(former->numbering() + 1));
    // The journal has done away with that file already, and still has when it was lost and somebody finds it.
    if (file_name) changes_.back().file = files_[table_name].name = file_name;
    table_image &table = *tables_[table_name].rows;
    for (std::int32_t i = 0; i < former->end(); ++i)
        if (const std::uint8_t *row = former->row(i)) put(table, table.end(), row);
    return table;
}

// The tables that the journal speaks of are to be had anew, and damaged ones: a new dictionary may describe
// them rightly. The others stay while their files do.
void database::forget() {
    std::erase_if(tables_, [](const auto &table) { return table.second.rows->damage().found; });
    for (const auto &[name, state] : journalled_) tables_.erase(name);
    journalled_.clear();
    strange_.clear();
    ++looks_;
    is_replayed_ = false;
}

database::table_sources database::sources_of(const std::string &table_name) const {
    const auto state_of = [this](const std::string &name) {
        const auto file = files_.find(name);
        return file == files_.end() ? data_file_state{} : file->second.state;
    };
    return {state_of(table_name), state_of(std::string(dictionary_name))};
}

bool database::catch_up() {
    journal::news news = is_replayed_ ? journal_.look(directory_) : journal::replaced;
    if (news == journal::same) return false;
    // A file that did not fit may have been ahead of the journal so far. One that does not fit the journal as
    // it was read since never will.
    for (const auto &[name, state] : journalled_)
        if (const auto sources = sources_of(name);
            state == unreplayable && std::exchange(misfits_[name], sources) != sources)
            news = journal::replaced;
    if (news == journal::replaced) {
        forget();
        journal_.open(directory_);
        if (has_another_file(std::string(dictionary_name))) tables_.clear();  // some may have been dropped
    }
    is_replayed_ = false;
    const std::uint64_t known = journal_.position();
    std::string transaction;
    while (journal_.read(transaction)) {
        if (const auto changes = read_changes(transaction))
            for (const journal_change &change : *changes) replay(change);
        else
            journal_.reject();
    }
    while (!strange_.empty()) settle(std::string(*strange_.begin()));
    is_replayed_ = true;
    return news == journal::replaced || journal_.position() != known;
}

// Each change but that of rows says what the table is from there on, whatever it was before.
void database::replay(const journal_change &change) {
    const std::string &name = change.table_name;
    if (change.action == change_action::changed_rows) return replay_rows(change);
    strange_.erase(name);
    if (change.action == change_action::based_on_file) return replay_file(change);
    tables_.erase(name);
    journalled_.erase(name);
    if (!change.file()) files_.erase(name);
    if (change.action != change_action::abandoned) replay_replacement(change);
}

// The table is created or dropped, and the data file that was there done away with. Another one in its place
// is that of a checkpoint that was cut short, or somebody's, which stays.
void database::replay_replacement(const journal_change &change) {
    const std::string &name = change.table_name;
    const auto file = change.file();
    const named_file former =
        file ? find_named_file(directory_, name, *file, files_[name]) : named_file::as_it_was;
    // The next change that names the absent file is to find it absent after a power failure, too.
    if (former == named_file::removed) fsync(directory_);
    if (former == named_file::unreadable) {
        journalled_[name] = unread;
        return;
    }
    if (change.action == change_action::dropped) {
        if (former != named_file::replaced) journalled_[name] = gone;
        return;
    }
    int code;
    const auto definition = define(name, code);
    journalled_[name] = definition ? in_memory : unread;
    if (!definition) return;
    const auto numbering = static_cast<std::uint16_t>(change.first_row);
    tables_[name] = {std::make_shared<table_image>(definition, numbering), looks_};
    if (former == named_file::replaced) strange_.insert(name);
}

void database::replay_file(const journal_change &change) {
    const std::string &name = change.table_name;
    const file_checksum checksum = *change.file();
    // Rows that were read from this file and not changed since are as good as the file.
    if (journalled_.erase(name) > 0 || !files_[name].may_be(checksum)) tables_.erase(name);
    if (replay_on_file(name) && !files_[name].may_be(checksum)) strange_.insert(name);
}

// Has the table from its file, for the changes that follow.
bool database::replay_on_file(const std::string &table_name) {
    int code;
    read_failed_ = false;
    const bool found = load(table_name, code) != nullptr;
    journalled_[table_name] = found ? in_memory : read_failed_ ? unread : unreplayable;
    return found;
}

void database::replay_rows(const journal_change &change) {
    const std::string &name = change.table_name;
    if (!journalled_.contains(name)) replay_on_file(name);  // a former version did not name the file
    if (journalled_[name] != in_memory) return;
    int code;
    table_image &table = *to_change(name, code);
    // Rows are numbered without gaps, but some may be lost from the end of a damaged file.
    const bool leaves_gap = change.first_row > table.end() && !table.damage().found;
    if (table.row_length() != change.row_length || (leaves_gap && !salvaged_forms_.contains(name))) {
        tables_.erase(name);
        return settle(name);
    }
    if (leaves_gap) table.set_damaged(change.first_row - table.end());
    const std::uint8_t *row = change.first_byte;
    for (std::int32_t i = 0; i < change.rows; ++i, row += change.row_length)
        table.put(change.first_row + i, *row == deleted_row ? nullptr : row);
}

// The file of a table is not the one that its changes were made to. It may be the next one, which a killed
// checkpoint has put in place: then it has them all, and they have changed nothing. Otherwise somebody has
// put it there, and the table gives the rows of that file.
void database::settle(const std::string &table_name) {
    const bool is_strange = strange_.erase(table_name) > 0;
    journalled_.erase(table_name);
    const auto changed = tables_.extract(table_name);
    const data_file_state looked_at = files_[table_name].state;
    const bool found = replay_on_file(table_name);
    if (is_strange && files_[table_name].state != looked_at) {  // somebody is at work there
        tables_.erase(table_name);
        journalled_[table_name] = unread;
    }
    if (!found || journalled_[table_name] == unread) return;
    table_image &table = *tables_[table_name].rows;
    const bool has_all = changed && !table.damage().found && changed.mapped().rows->equals(table);
    journalled_[table_name] = has_all ? in_file : unreplayable;
    if (has_all)
        fsync(directory_);  // the next changes name this file, whose own name may not be on the disk yet
    else
        table.set_damaged(0);
}

// Has a table anew, with all that the journal says of it. After a fault on the way the whole journal is
// replayed.
void database::renew(const std::string &table_name) {
    if (!journalled_.contains(table_name)) {
        tables_.erase(table_name);
        return;
    }
    int code;
    define(table_name, code);  // the dictionary may have to be had anew, too
    is_replayed_ = false;
    tables_.erase(table_name);
    journalled_.erase(table_name);
    journal again;
    again.open(directory_);
    std::string transaction;
    while (again.position() < journal_.position() && again.read(transaction))
        if (const auto changes = read_changes(transaction))
            for (const journal_change &change : *changes)
                if (change.table_name == table_name) replay(change);
    if (strange_.contains(table_name)) settle(table_name);
    is_replayed_ = true;
    if (again.position() == journal_.position()) return;
    tables_.erase(table_name);
    journalled_[table_name] = unread;
}

// The rows are taken from the tables: a transaction needs no room of its own, however long it is.
bool database::write_transaction() {
    journal_.begin();
    for (const change &done : changes_) {
        const std::string &name = done.table_name;
        const table_image *table =
            done.action == change_action::changed_rows ? tables_[name].rows.get() : nullptr;
        const std::size_t row_length = table ? table->row_length() : done.file ? sizeof *done.file : 0;
        const change_header header{done.action, static_cast<std::uint8_t>(name.size()),
                                   static_cast<std::uint16_t>(row_length), done.first_row,
                                   table ? done.end_row - done.first_row : done.file.has_value()};
        journal_.write(&header, sizeof header);
        journal_.write(name.data(), name.size());
        if (done.file) journal_.write(&*done.file, sizeof *done.file);
        if (table)
            table->stretches(
                done.first_row, done.end_row,
                [this](const std::uint8_t *rows, std::size_t length) { journal_.write(rows, length); });
    }
    if (!journal_.commit(!deferred_sync_)) return false;
    unsynced_ = unsynced_ || deferred_sync_;
    return true;
}

std::shared_ptr<const table_definition> database::define(const std::string &table_name, int &code) {
    if (table_name == dictionary_name) return dictionary_definition();
    if (const auto form = salvaged_forms_.find(table_name); form != salvaged_forms_.end())
        return form->second;
    const table_place *dictionary = load(std::string(dictionary_name), code);
    auto definition = dictionary ? find_definition(**dictionary, table_name) : nullptr;
    if (!definition) code = dictionary || !has_table_files() ? sql_no_such_table : sql_not_opened;
    return definition;
}

// A fault of the system may have passed since a table was read, and its file may be another by now. Rows in
// memory are no longer those of the file then, nor are their numbers.
void database::renew_if_outdated(const std::string &table_name) {
    const auto state = journalled_.find(table_name);
    if (!is_replayed_ && state != journalled_.end()) return;
    auto table = tables_.find(table_name);
    if (in_transaction_ && table != tables_.end() && table->second.looked_at == looks_) return;
    // Of a table that the open transaction has dropped the journal still says what it was.
    const auto drops_it = [&table_name](const change &done) {
        return done.action == change_action::dropped && done.table_name == table_name;
    };
    if (state != journalled_.end() && state->second == gone &&
        std::any_of(changes_.begin(), changes_.end(), drops_it))
        return;
    if ((state != journalled_.end() && state->second == unread) || has_another_file(table_name)) {
        renew(table_name);
        table = tables_.find(table_name);
    }
    if (table != tables_.end()) table->second.looked_at = looks_;
}

bool database::has_another_file(const std::string &table_name) const {
    const auto file = files_.find(table_name);
    return file != files_.end() && file->second.state != look_at_table_file(directory_, table_name);
}

database::table_place *database::load(const std::string &table_name, int &code) {
    code = sql_done;
    auto known = tables_.find(table_name);
    if (known == tables_.end() || known->second.looked_at != looks_ || known->second.rows->damage().found) {
        renew_if_outdated(table_name);
        known = tables_.find(table_name);
    }
    if (known != tables_.end()) return &known->second.rows;
    if (const auto known = journalled_.find(table_name);
        known != journalled_.end() && known->second != in_file) {
        code = known->second == gone ? sql_no_such_table : sql_not_opened;
        read_failed_ = read_failed_ || known->second == unread;
        return nullptr;
    }
    const auto definition = define(table_name, code);
    if (!definition) return nullptr;
    if (!in_transaction_) let_go_of_tables();
    table_file &file = files_[table_name];
    const bool is_first = file.rows_checksum == 0;
    file = read_table_file(opened_directory_, definition, salvaged_forms_.contains(table_name));
    if (!file.table) {
        read_failed_ = read_failed_ || file.read_error;
        code = sql_not_opened;
        return nullptr;
    }
    // Most tables are walked once. One that is read anew stays: some are asked for with every row of another.
    if (is_first && file.table->bytes() > small_table && table_name != dictionary_name)
        passing_.push_back(table_name);
    known = tables_.insert_or_assign(table_name, known_table{std::move(file.table), looks_}).first;
    return &known->second.rows;
}

// The memory of a large table serves for the next, which is much faster than to be given more.
void database::let_go_of_tables() {
    std::erase_if(passing_, [this](const std::string &name) {
        const auto table = tables_.find(name);
        if (table == tables_.end()) return true;
        if (table->second.rows.use_count() > 1 || journalled_.contains(name)) return false;
        tables_.erase(table);
        return true;
    });
}

std::shared_ptr<const table_image> database::read(const std::string &table_name, int &code) {
    if (!in_transaction_) catch_up();
    std::optional<std::pair<int, table_sources>> failed;
    for (;;) {
        const table_place *table = load(table_name, code);
        if (journal_.state() == journal::unreadable) {
            code = sql_not_opened;  // without it the data files are not the whole truth
            return nullptr;
        }
        if (table && ((*table)->damage().found || journal_.state() == journal::damaged)) code = sql_rows_lost;
        if (code == sql_done || in_transaction_) return table ? *table : nullptr;
        // A file may be ahead of the journal so far, or somebody has put it there just now: a failure holds
        // when the same files fail in the same way again.
        const std::pair failure(code, sources_of(table_name));
        if (std::exchange(failed, failure) == failure) return table ? *table : nullptr;
        catch_up();
    }
}

table_image *database::to_change(const std::string &table_name, int &code) {
    table_place *table = load(table_name, code);
    if (!table) return nullptr;
    if ((*table)->damage().found && journalled_.contains(table_name) &&
        journalled_[table_name] == unreplayable) {
        code = refuse(sql_rows_lost, "the file of table " + table_name + " is not that of its last commits");
        return nullptr;
    }
    if (table->use_count() > 1) *table = std::make_shared<table_image>(**table);
    return table->get();
}

// The journal names rows by their numbers. Those of a damaged file may be the numbers of other rows in the
// right one, which would be overwritten when somebody puts that back.
table_image *database::to_change_rows(const std::string &table_name, int &code) {
    table_image *table = to_change(table_name, code);
    if (!table || !table->damage().found) return table;
    code = refuse(sql_rows_lost, "table " + table_name + " is damaged");
    return nullptr;
}

int database::insert(table_image &table, const std::uint8_t *row) {
    const std::string &name = table.definition().table_name;
    const std::int32_t deleted = table.end() - table.live_rows();
    const bool is_full = (std::int64_t{table.end()} + 1) * table.row_length() > largest_table;
    const bool is_emptied = table.live_rows() == 0 && deleted > few_rows;
    // The rows of a full table are copied only when that makes room for many.
    if (is_full && deleted < table.end() / 8) return refuse(sql_not_written, "table " + name + " is full");
    table_image &roomy = is_full || is_emptied ? renumber(name) : table;
    put(roomy, roomy.end(), row);
    return sql_done;
}

void database::put(table_image &table, std::int32_t number, const std::uint8_t *row) {
    const std::string &name = table.definition().table_name;
    change *last = changes_.empty() ? nullptr : &changes_.back();
    if (!last || last->action != change_action::changed_rows || number < last->first_row ||
        number > last->end_row || last->table_name != name) {
        const auto state = journalled_.find(name);
        if (state == journalled_.end() || state->second == in_file)
            changes_.push_back({change_action::based_on_file, name, 0, 0, files_[name].state.checksum});
        journalled_[name] = in_memory;
        last = &changes_.emplace_back(change{change_action::changed_rows, name, number, number});
    }
    last->end_row = std::max(last->end_row, number + 1);
    table.put(number, row);
}

void database::create(std::shared_ptr<const table_definition> definition, std::uint16_t numbering) {
    const std::string name = definition->table_name;
    drop(name);
    changes_.back().action = change_action::created;
    changes_.back().first_row = numbering;
    journalled_[name] = in_memory;
    tables_[name] = {std::make_shared<table_image>(std::move(definition), numbering), looks_};
}

void database::drop(const std::string &table_name) {
    renew_if_outdated(table_name);
    // The rows that it had are gone.
    std::erase_if(changes_, [&table_name](const change &former) { return former.table_name == table_name; });
    // The journal may name a file that was removed since. Whoever brings it back puts it over this change.
    if (table_file &file = files_[table_name]; file.state.file.error == ENOENT) file.name = {};
    note_replacement(change_action::dropped, table_name, 0);
    journalled_[table_name] = gone;
    tables_.erase(table_name);
}

void database::note_replacement(change_action action, const std::string &table_name,
                                std::uint16_t numbering) {
    table_file &file = files_[table_name];
    // A file that has taken the place of the one that the transaction has read is somebody's.
    const auto table = tables_.find(table_name);
    const bool was_read = table != tables_.end() && table->second.looked_at == looks_;
    if (!was_read) look_again(directory_, table_name, file);
    changes_.push_back({action, table_name, numbering, 0, name_table_file(directory_, table_name, file)});
}

#include "sql/database.h"

#include <dirent.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cstring>
#include <thread>

#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/table_file.h"

namespace {

constexpr int patience = 7000;  // milliseconds
constexpr std::uint64_t journal_limit = 64 << 20;

// In the journal a transaction is a row of changes. Each is this header, the name of the table, and for
// changed_rows the rows as they are at its end, deleted ones included. A created table has its numbering in
// the place of the first row.
struct change_header {
    std::uint8_t action, name_length;
    std::uint16_t row_length;
    std::int32_t first_row, rows;
};

}  // namespace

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
    if (directory_ >= 0) close(directory_);
    directory_ = open(".", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    forget();
}

bool database::has_file(const std::string &name) const {
    return faccessat(directory_, name.c_str(), F_OK, 0) == 0;
}

bool database::has_table_files() const {
    DIR *listing = fdopendir(openat(directory_, ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (!listing) return false;
    bool found = false;
    while (const dirent *entry = readdir(listing)) {
        const std::string_view name = entry->d_name;
        found = found || name.ends_with("M.dat") || name.ends_with("M.idx");
    }
    closedir(listing);
    return found;
}

int database::connect(bool without_dictionary) {
    if (connected_) return sql_done;
    const std::string dictionary(dictionary_name);
    int code;
    open_directory();  // a lock of its own, also after a fork
    // Both files of the dictionary must be there, unless they are still to come from the journal.
    const bool known =
        read(dictionary, code) && (journalled_.contains(dictionary) || has_file("SBDICTOPM.idx"));
    if (!known && !without_dictionary && !journal_is_known_) return sql_not_opened;
    if (!known && !without_dictionary && has_table_files()) return sql_no_dictionary;
    connected_ = true;
    return sql_done;
}

int database::disconnect() {
    rollback();
    bool lasts = true;
    if (connected_ && journal_.position() > 0) {
        if (deferred_sync_) lasts = journal_.sync();
        // Whoever is writing now does it when he disconnects. Without room for it the journal stays.
        if (lock(0)) {
            catch_up();
            remove_deleted_rows();
            lasts = checkpoint() || lasts;
            unlock();
        }
    }
    connected_ = false;
    return lasts ? sql_done : sql_not_written;
}

// Tables that are emptied and filled again and again would grow for ever.
void database::remove_deleted_rows() {
    constexpr std::int32_t few = 1000;
    for (const std::string &name : std::set(journalled_)) {
        const auto found = tables_.find(name);
        if (found == tables_.end() || name == dictionary_name) continue;
        const table_place former = found->second;
        if (former->lost_rows() || former->end() - former->live_rows() < former->live_rows() + few) continue;
        create(former->shared_definition(), static_cast<std::uint16_t>(former->numbering() + 1));
        table_image &table = *tables_[name];
        for (std::int32_t i = 0; i < former->end(); ++i)
            if (const std::uint8_t *row = former->row(i)) put(table, table.end(), row);
    }
    if (changes_.empty()) return;
    if (!write_transaction()) {
        forget();
        catch_up();
    }
    changes_.clear();
}

bool database::lock(int milliseconds) {
    using clock = std::chrono::steady_clock;
    const auto end = clock::now() + std::chrono::milliseconds(milliseconds);
    while (flock(directory_, LOCK_EX | LOCK_NB) != 0) {
        if ((errno != EWOULDBLOCK && errno != EINTR) || clock::now() >= end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

void database::unlock() { flock(directory_, LOCK_UN); }

void database::forget() {
    tables_.clear();
    journalled_.clear();
    journal_is_known_ = journal_.open(directory_);
    checkpoint_at_ = journal_limit;
}

bool database::catch_up() {
    const journal::news news = journal_.look(directory_);
    if (news == journal::same) return false;
    if (news == journal::replaced) forget();
    const std::uint64_t known = journal_.position();
    std::string transaction;
    while (journal_.read(transaction)) replay(transaction);
    return news == journal::replaced || journal_.position() != known;
}

// Applying the same again changes nothing: a killed checkpoint leaves data files that are ahead of the
// journal. So rows of a table that is not there, or has another form by now, are passed over; its drop
// follows.
void database::replay(const std::string &transaction) {
    const char *next = transaction.data(), *end = next + transaction.size();
    change_header change;
    while (next + sizeof change <= end) {
        std::memcpy(&change, next, sizeof change);
        next += sizeof change;
        if (next + change.name_length > end) return;
        const std::string table_name(next, change.name_length);
        next += change.name_length;
        journalled_.insert(table_name);

        int code;
        const bool passed_over = keeps_dictionary_ && table_name == dictionary_name;
        if (passed_over) {
            next += static_cast<std::ptrdiff_t>(change.rows) * change.row_length;
        } else if (change.action == dropped) {
            tables_.erase(table_name);
        } else if (change.action == created) {
            if (const auto definition = define(table_name, code))
                tables_[table_name] =
                    std::make_shared<table_image>(definition, static_cast<std::uint16_t>(change.first_row));
        } else {
            table_image *table = to_change(table_name, code);
            if (table && table->row_length() != change.row_length) table = nullptr;
            for (std::int32_t i = 0; i < change.rows && next + change.row_length <= end; ++i) {
                const auto *row = reinterpret_cast<const std::uint8_t *>(next);
                if (table) table->put(change.first_row + i, *row == deleted_row ? nullptr : row);
                next += change.row_length;
            }
        }
    }
}

// The rows are taken from the tables: a transaction needs no room of its own, however long it is.
bool database::write_transaction() {
    for (const change &done : changes_) {
        const auto table = tables_.find(done.table_name);
        const bool has_rows = done.action == changed_rows && table != tables_.end();
        const change_header header{done.action, static_cast<std::uint8_t>(done.table_name.size()),
                                   static_cast<std::uint16_t>(has_rows ? table->second->row_length() : 0),
                                   done.first_row, done.end_row - done.first_row};
        journal_.write(&header, sizeof header);
        journal_.write(done.table_name.data(), done.table_name.size());
        if (has_rows)
            table->second->stretches(
                done.first_row, done.end_row,
                [this](const std::uint8_t *rows, std::size_t length) { journal_.write(rows, length); });
    }
    return journal_.commit(!deferred_sync_);
}

std::shared_ptr<const table_definition> database::define(const std::string &table_name, int &code) {
    if (table_name == dictionary_name) return dictionary_definition();
    const table_place *dictionary = load(std::string(dictionary_name), code);
    auto definition = dictionary ? find_definition(**dictionary, table_name) : nullptr;
    if (!definition) code = sql_no_such_table;
    return definition;
}

database::table_place *database::load(const std::string &table_name, int &code) {
    code = sql_done;
    if (const auto known = tables_.find(table_name); known != tables_.end()) return &known->second;
    const auto definition = define(table_name, code);
    if (!definition) return nullptr;
    file_was_read_ = true;
    auto table = read_table_file(directory_, cvt_table_name_into_cql_file_name(table_name), definition);
    if (!table) {
        code = sql_not_opened;
        return nullptr;
    }
    return &(tables_[table_name] = std::move(table));
}

std::shared_ptr<const table_image> database::read(const std::string &table_name, int &code) {
    for (;;) {
        file_was_read_ = false;
        if (!in_transaction_) catch_up();
        if (!journal_is_known_) {
            code = sql_not_opened;
            return nullptr;
        }
        const table_place *table = load(table_name, code);
        // A file that was read while somebody brought the files up to date may be ahead of the journal so
        // far.
        if (file_was_read_ && !in_transaction_ && catch_up()) continue;
        if (!table) return nullptr;
        if ((*table)->lost_rows()) code = sql_rows_lost;
        return *table;
    }
}

int database::begin() {
    if (in_transaction_) return sql_done;
    if (!connected_) return sql_not_connected;
    if (!lock(patience)) return sql_locked;
    catch_up();
    const int code = !journal_is_known_                                   ? sql_not_opened
                     : journal_.is_open() || journal_.replace(directory_) ? sql_done
                                                                          : sql_not_written;
    if (code != sql_done) {
        unlock();
        return code;
    }
    in_transaction_ = true;
    return sql_done;
}

void database::end_unchanged() {
    if (in_transaction_ && changes_.empty()) rollback();
}

int database::commit() {
    if (!in_transaction_) return sql_done;
    if (!changes_.empty() && !write_transaction()) {
        rollback();
        return sql_not_written;
    }
    changes_.clear();
    // When the disk has no room for new data files, the journal goes on.
    if (journal_.position() >= checkpoint_at_ && !checkpoint())
        checkpoint_at_ = journal_.position() + journal_limit;
    rollback();  // of nothing: lets others write
    return sql_done;
}

void database::rollback() {
    if (!in_transaction_) return;
    if (!changes_.empty()) forget();
    changes_.clear();
    in_transaction_ = false;
    unlock();
}

table_image *database::to_change(const std::string &table_name, int &code) {
    table_place *table = load(table_name, code);
    if (!table) return nullptr;
    if (table->use_count() > 1) *table = std::make_shared<table_image>(**table);
    return table->get();
}

void database::put(table_image &table, std::int32_t number, const std::uint8_t *row) {
    const std::string &name = table.definition().table_name;
    change *last = changes_.empty() ? nullptr : &changes_.back();
    if (!last || last->action != changed_rows || number < last->first_row || number > last->end_row ||
        last->table_name != name) {
        journalled_.insert(name);
        last = &changes_.emplace_back(change{changed_rows, name, number, number});
    }
    last->end_row = std::max(last->end_row, number + 1);
    table.put(number, row);
}

void database::create(std::shared_ptr<const table_definition> definition, std::uint16_t numbering) {
    const std::string name = definition->table_name;
    drop(name);
    changes_.back() = {created, name, numbering, numbering};
    tables_[name] = std::make_shared<table_image>(std::move(definition), numbering);
}

void database::drop(const std::string &table_name) {
    // The rows that it had are gone.
    std::erase_if(changes_, [&table_name](const change &former) { return former.table_name == table_name; });
    changes_.push_back({dropped, table_name, 0, 0});
    journalled_.insert(table_name);
    tables_.erase(table_name);
}

int database::rebuild_index(const std::string &table_name) {
    if (const int code = begin()) return code;
    int code;
    const auto table = read(table_name, code);
    if (code == sql_done &&
        (!checkpoint() ||
         !write_index_file(directory_, cvt_table_name_into_cql_file_name(table_name), *table)))
        code = sql_not_written;
    rollback();
    return code;
}

std::shared_ptr<const table_image> database::salvage(
    const std::shared_ptr<const table_definition> &definition) {
    const std::string &name = definition->table_name;
    auto table = salvage_table_file(directory_, cvt_table_name_into_cql_file_name(name), definition);
    if (!table) return nullptr;
    forget();  // so that the journal is applied to this table too
    tables_[name] = std::move(table);
    catch_up();
    return tables_[name];
}

int database::renew_dictionary(const std::vector<table_definition> &tables) {
    if (const int code = begin()) return code;

    // What was committed but is only in the journal needs the dictionary to be understood, so the new one
    // comes first.
    auto dictionary = std::make_shared<table_image>(dictionary_definition());
    const auto add = [&dictionary](const table_definition &table, auto put) {
        for (const std::string &row : dictionary_rows(table))
            put(*dictionary, dictionary->end(), reinterpret_cast<const std::uint8_t *>(row.data()));
    };
    for (const table_definition &table : tables)
        add(table,
            [](table_image &image, std::int32_t number, const std::uint8_t *row) { image.put(number, row); });
    forget();
    const std::string name(dictionary_name);
    tables_[name] = dictionary;
    keeps_dictionary_ = true;
    catch_up();
    keeps_dictionary_ = false;

    create(dictionary_definition());
    dictionary = tables_[name];
    for (const table_definition &table : tables)
        if (tables_.contains(table.table_name) ||
            has_file(cvt_table_name_into_cql_file_name(table.table_name) + ".dat"))
            add(table, [this](table_image &image, std::int32_t number, const std::uint8_t *row) {
                put(image, number, row);
            });
    return sql_done;
}

// Writes the tables that the journal speaks of beside their data files, and removes the files of dropped
// ones.
bool database::write_journalled(std::vector<std::string> &file_names) {
    for (const std::string &name : journalled_) {
        const std::string file_name = cvt_table_name_into_cql_file_name(name);
        int code;
        if (const auto table = tables_.find(name); table != tables_.end()) {
            file_names.push_back(file_name);
            if (!write_table_file(directory_, file_name, *table->second)) return false;
        } else if (!define(name, code)) {
            if (!load(std::string(dictionary_name), code)) return false;  // nobody knows what was dropped
            remove_table_file(directory_, file_name);
        } else if (has_file(file_name + ".dat")) {
            return false;  // unreadable now: what the journal knows of it is still needed
        }
    }
    return true;
}

bool database::checkpoint() {
    if (journal_.position() == 0) return true;
    // No data file may be ahead of what a power failure leaves of the journal.
    if (!journal_.sync()) return false;
    std::vector<std::string> written;
    if (!write_journalled(written) || !replace_table_files(directory_, written)) {
        discard_new_table_files(directory_, written);  // the disk may be full
        return false;
    }
    if (fsync(directory_) != 0 || !journal_.replace(directory_)) return false;
    journalled_.clear();
    checkpoint_at_ = journal_limit;
    return true;
}

#include "sql/database.h"

#include <dirent.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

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

// What a transaction consists of. Each is followed by what it needs.
enum record : char {
    table_record = 't',   // length of the name (1), name, row length (2): the table of the records after it
    create_record = 'c',  // empty, as the dictionary describes it by now
    drop_record = 'd',
    row_record = 'r',    // number (4), row
    erase_record = 'e',  // number (4)
};

template <class T>
void append(std::string &target, T value) {
    target.append(reinterpret_cast<const char *>(&value), sizeof value);
}

class record_reader {
  public:
    explicit record_reader(const std::string &records) : next_(records.data()), left_(records.size()) {}
    const char *bytes(std::size_t length) {
        if (length > left_) return nullptr;
        left_ -= length;
        return std::exchange(next_, next_ + length);
    }
    template <class T>
    bool take(T &value) {
        const char *place = bytes(sizeof value);
        if (place) std::memcpy(&value, place, sizeof value);
        return place != nullptr;
    }

  private:
    const char *next_;
    std::size_t left_;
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
    if (!known && !without_dictionary && has_table_files()) return sql_no_dictionary;
    connected_ = true;
    return sql_done;
}

void database::disconnect() {
    rollback();
    if (connected_ && journal_.position() > 0) {
        // Whoever is writing now does it when he disconnects.
        if (lock(0)) {
            catch_up();
            checkpoint();
            unlock();
        } else if (deferred_sync_) {
            journal_.sync();
        }
    }
    connected_ = false;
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
    journal_.open(directory_);
    checkpoint_at_ = journal_limit;
}

void database::catch_up() {
    if (journal_.replaced(directory_)) forget();
    std::string transaction;
    while (journal_.read(transaction)) replay(transaction);
}

// Applying the same again changes nothing: a killed checkpoint leaves data files that are ahead of the
// journal. So rows of a table that is not there, or has another form by now, are passed over; its drop
// follows.
void database::replay(const std::string &transaction) {
    record_reader records(transaction);
    std::string table_name;
    std::uint16_t row_length = 0;
    table_image *table = nullptr;
    bool passed_over = false;
    int code;
    char record;
    while (records.take(record)) {
        std::int32_t number = 0;
        std::uint8_t name_length = 0;
        const char *place = nullptr;
        switch (record) {
            case table_record:
                if (!records.take(name_length) || !(place = records.bytes(name_length)) ||
                    !records.take(row_length))
                    return;
                table_name.assign(place, name_length);
                journalled_.insert(table_name);
                passed_over = keeps_dictionary_ && table_name == dictionary_name;
                table = passed_over ? nullptr : to_change(table_name, code);
                if (table && table->row_length() != row_length) table = nullptr;
                break;
            case create_record: {
                if (passed_over) break;
                const auto definition = define(table_name, code);
                if (!definition) return;
                table = (tables_[table_name] = std::make_shared<table_image>(definition)).get();
                break;
            }
            case drop_record:
                if (!passed_over) tables_.erase(table_name);
                table = nullptr;
                break;
            case row_record:
                if (!records.take(number) || !(place = records.bytes(row_length))) return;
                if (table) table->put(number, reinterpret_cast<const std::uint8_t *>(place));
                break;
            case erase_record:
                if (!records.take(number)) return;
                if (table) table->put(number, nullptr);
                break;
            default:
                return;
        }
    }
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
    auto table = read_table_file(directory_, cvt_table_name_into_cql_file_name(table_name), definition);
    if (!table) {
        code = sql_not_opened;
        return nullptr;
    }
    return &(tables_[table_name] = std::move(table));
}

std::shared_ptr<const table_image> database::read(const std::string &table_name, int &code) {
    for (;;) {
        if (!in_transaction_) catch_up();
        const std::size_t known = tables_.size();
        const table_place *table = load(table_name, code);
        // A file that was replaced while it was looked for may not fit the dictionary read before.
        if (tables_.size() != known && !in_transaction_ && journal_.replaced(directory_)) continue;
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
    if (!journal_.is_open() && !journal_.replace(directory_)) {
        unlock();
        return sql_not_written;
    }
    in_transaction_ = true;
    return sql_done;
}

void database::end_unchanged() {
    if (in_transaction_ && transaction_.empty()) rollback();
}

int database::commit() {
    if (!in_transaction_) return sql_done;
    if (!transaction_.empty() && !journal_.write(transaction_, !deferred_sync_)) {
        rollback();
        return sql_not_written;
    }
    transaction_.clear();
    noted_table_.clear();
    in_transaction_ = false;
    // When the disk has no room for new data files, the journal goes on.
    if (journal_.position() >= checkpoint_at_ && !checkpoint())
        checkpoint_at_ = journal_.position() + journal_limit;
    unlock();
    return sql_done;
}

void database::rollback() {
    if (!in_transaction_) return;
    if (!transaction_.empty()) forget();
    transaction_.clear();
    noted_table_.clear();
    in_transaction_ = false;
    unlock();
}

table_image *database::to_change(const std::string &table_name, int &code) {
    table_place *table = load(table_name, code);
    if (!table) return nullptr;
    if (table->use_count() > 1) *table = std::make_shared<table_image>(**table);
    return table->get();
}

void database::note_table(const std::string &table_name, int row_length) {
    if (noted_table_ == table_name) return;
    noted_table_ = table_name;
    journalled_.insert(table_name);
    transaction_ += table_record;
    transaction_ += static_cast<char>(table_name.size());
    transaction_ += table_name;
    append(transaction_, static_cast<std::uint16_t>(row_length));
}

void database::put(table_image &table, std::int32_t number, const std::uint8_t *row) {
    note_table(table.definition().table_name, table.row_length());
    transaction_ += row ? row_record : erase_record;
    append(transaction_, number);
    if (row) transaction_.append(reinterpret_cast<const char *>(row), table.row_length());
    table.put(number, row);
}

void database::create(std::shared_ptr<const table_definition> definition) {
    const std::string name = definition->table_name;
    noted_table_.clear();  // it may have had another form
    note_table(name, definition->row_length());
    transaction_ += create_record;
    tables_[name] = std::make_shared<table_image>(std::move(definition));
}

void database::drop(const std::string &table_name) {
    note_table(table_name, 0);
    transaction_ += drop_record;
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

bool database::checkpoint() {
    if (journal_.position() == 0) return true;
    // No data file may be ahead of what a power failure leaves of the journal.
    if (!journal_.sync()) return false;
    for (const std::string &name : journalled_) {
        const std::string file_name = cvt_table_name_into_cql_file_name(name);
        int code;
        if (const auto table = tables_.find(name); table != tables_.end()) {
            if (!write_table_file(directory_, file_name, *table->second)) return false;
        } else if (!define(name, code)) {
            if (!load(std::string(dictionary_name), code)) return false;  // nobody knows what was dropped
            remove_table_file(directory_, file_name);
        } else if (has_file(file_name + ".dat")) {
            return false;  // unreadable now: what the journal knows of it is still needed
        }
    }
    if (fsync(directory_) != 0 || !journal_.replace(directory_)) return false;
    journalled_.clear();
    checkpoint_at_ = journal_limit;
    return true;
}

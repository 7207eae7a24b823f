#include "sql/store.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>
#include <map>
#include <set>
#include <string>

#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/table_file.h"
#include "sql/table_image.h"

namespace {

std::string upper_case(std::string_view name) {
    std::string upper(name);
    for (char &c : upper)
        if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    return upper;
}

// The database of one directory as this process has it in memory.
class database {
  public:
    bool connected = false;
    bool deferred_sync = false;

    // Follows the process into its working directory, unless it is connected.
    void enter_directory();
    bool has_dictionary() const;
    bool has_table_files() const;

    std::shared_ptr<table_image> find(const std::string &name, int &code);
    // The table for a change: a copy of its own when somebody holds the former one.
    table_image *change(const std::string &name, int &code);
    void create(std::shared_ptr<const table_definition> definition);
    void drop(const std::string &name);
    int commit();
    int rollback();

  private:
    int directory_ = -1;
    std::map<std::string, std::shared_ptr<table_image>> tables_;
    std::set<std::string> changed_;
};

database &current() {
    static database only;
    only.enter_directory();
    return only;
}

void database::enter_directory() {
    struct stat here, known;
    if (connected) return;
    if (directory_ >= 0 && stat(".", &here) == 0 && fstat(directory_, &known) == 0 &&
        here.st_ino == known.st_ino && here.st_dev == known.st_dev)
        return;
    if (directory_ >= 0) close(directory_);
    directory_ = open(".", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    tables_.clear();
    changed_.clear();
}

bool database::has_dictionary() const {
    return faccessat(directory_, "SBDICTOPM.dat", F_OK, 0) == 0 &&
           faccessat(directory_, "SBDICTOPM.idx", F_OK, 0) == 0;
}

bool database::has_table_files() const {
    std::error_code ignored;
    for (const auto &entry : std::filesystem::directory_iterator(".", ignored)) {
        const std::string name = entry.path().filename();
        if (name.ends_with("M.dat") || name.ends_with("M.idx")) return true;
    }
    return false;
}

std::shared_ptr<table_image> database::find(const std::string &name, int &code) {
    code = sql_done;
    if (const auto known = tables_.find(name); known != tables_.end()) return known->second;

    std::shared_ptr<const table_definition> definition;
    if (name == dictionary_name) {
        definition = dictionary_definition();
    } else if (const auto dictionary = find(std::string(dictionary_name), code)) {
        definition = find_definition(*dictionary, name);
    }
    if (!definition) {
        code = sql_no_such_table;
        return nullptr;
    }
    bool whole;
    auto table = read_table_file(directory_, cvt_table_name_into_cql_file_name(name), definition, whole);
    // A directory without a database has an empty dictionary, which becomes a file with the first table.
    if (!table && name == dictionary_name && !has_table_files())
        table = std::make_shared<table_image>(definition);
    if (table)
        tables_[name] = table;
    else
        code = sql_not_opened;
    return table;
}

table_image *database::change(const std::string &name, int &code) {
    if (!find(name, code)) return nullptr;
    std::shared_ptr<table_image> &table = tables_[name];
    if (table.use_count() > 1) table = std::make_shared<table_image>(*table);
    changed_.insert(name);
    return table.get();
}

void database::create(std::shared_ptr<const table_definition> definition) {
    const std::string name = definition->table_name;
    tables_[name] = std::make_shared<table_image>(std::move(definition));
    changed_.insert(name);
}

void database::drop(const std::string &name) {
    tables_.erase(name);
    changed_.insert(name);
}

int database::commit() {
    int code = sql_done;
    for (const std::string &name : changed_) {
        const std::string file_name = cvt_table_name_into_cql_file_name(name);
        if (const auto table = tables_.find(name); table == tables_.end())
            remove_table_file(directory_, file_name);
        else if (!write_table_file(directory_, file_name, *table->second, !deferred_sync))
            code = sql_not_written;
    }
    changed_.clear();
    return code;
}

int database::rollback() {
    for (const std::string &name : changed_) tables_.erase(name);
    changed_.clear();
    return sql_done;
}

}  // namespace

int store_connect(bool without_dictionary) {
    database &here = current();
    if (!without_dictionary && !here.has_dictionary() && here.has_table_files()) return sql_no_dictionary;
    here.connected = true;
    return sql_done;
}

void store_disconnect() {
    current().rollback();
    current().connected = false;
}

bool store_connected() { return current().connected; }

std::shared_ptr<const table_rows> store_read(std::string_view table_name, int &code) {
    return current().find(upper_case(table_name), code);
}

int store_insert(std::string_view table_name, const std::uint8_t *row) {
    int code;
    table_image *table = current().change(upper_case(table_name), code);
    if (!table) return code;
    if (table->key_taken(row, -1)) return sql_duplicate_key;
    table->put(table->end(), row);
    return sql_done;
}

int store_update(std::string_view table_name, std::int32_t number, const std::uint8_t *row) {
    int code;
    table_image *table = current().change(upper_case(table_name), code);
    if (!table) return code;
    if (!table->row(number)) return sql_no_row;
    if (table->key_taken(row, number)) return sql_duplicate_key;
    table->put(number, row);
    return sql_done;
}

int store_erase(std::string_view table_name, std::int32_t number) {
    int code;
    table_image *table = current().change(upper_case(table_name), code);
    if (!table) return code;
    if (!table->row(number)) return sql_no_row;
    table->put(number, nullptr);
    return sql_done;
}

int store_create_table(const table_definition &definition) {
    auto own = std::make_shared<table_definition>(definition);
    own->table_name = upper_case(definition.table_name);
    int code;
    const auto dictionary = current().find(std::string(dictionary_name), code);
    if (!dictionary) return code;
    if (own->table_name == dictionary_name || !find_dictionary_rows(*dictionary, own->table_name).empty())
        return sql_already_in_dictionary;
    for (const std::string &row : dictionary_rows(*own))
        if ((code = store_insert(dictionary_name, reinterpret_cast<const std::uint8_t *>(row.data()))))
            return code;
    current().create(std::move(own));
    return sql_done;
}

int store_drop_table(std::string_view table_name) {
    const std::string name = upper_case(table_name);
    int code;
    const auto dictionary = current().find(std::string(dictionary_name), code);
    if (!dictionary) return code;
    const auto rows = find_dictionary_rows(*dictionary, name);
    if (rows.empty()) return sql_no_such_table;
    for (const std::int32_t row : rows) store_erase(dictionary_name, row);
    current().drop(name);
    return sql_done;
}

int store_commit() { return current().commit(); }
int store_rollback() { return current().rollback(); }
void store_defer_sync(bool deferred) { current().deferred_sync = deferred; }

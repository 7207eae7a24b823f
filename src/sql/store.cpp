#include "sql/store.h"

#include "sql/database.h"
#include "sql/dictionary.h"
#include "sql/sql.h"

namespace {

std::string upper_case(std::string_view name) {
    std::string upper(name);
    for (char &c : upper)
        if (c >= 'a' && c <= 'z') c -= 'a' - 'A';
    return upper;
}

// Does `change` in a transaction. One that has changed nothing so far ends with a failure, so that no lock is
// held while somebody is told of it.
template <class change_of_database>
int in_transaction(change_of_database change) {
    database &here = database::current();
    if (const int code = here.begin()) return code;
    const int code = change(here);
    if (code != sql_done) here.end_unchanged();
    return code;
}

template <class change_of_table>
int change_table(std::string_view table_name, change_of_table change) {
    return in_transaction([&](database &here) {
        int code;
        table_image *table = here.to_change(upper_case(table_name), code);
        return table ? change(here, *table) : code;
    });
}

}  // namespace

int store_connect(bool without_dictionary) { return database::current().connect(without_dictionary); }
int store_disconnect() { return database::current().disconnect(); }
bool store_connected() { return database::current().connected(); }
void store_defer_sync(bool deferred) { database::current().defer_sync(deferred); }

std::shared_ptr<const table_rows> store_read(std::string_view table_name, int &code) {
    return database::current().read(upper_case(table_name), code);
}

int store_insert(std::string_view table_name, const std::uint8_t *row) {
    return change_table(table_name, [row](database &here, table_image &table) {
        if (table.key_taken(row, table.end())) return sql_duplicate_key;
        here.put(table, table.end(), row);
        return sql_done;
    });
}

int store_update(std::string_view table_name, std::int32_t number, const std::uint8_t *row) {
    return change_table(table_name, [number, row](database &here, table_image &table) {
        if (!table.row(number)) return sql_no_row;
        if (table.key_taken(row, number)) return sql_duplicate_key;
        here.put(table, number, row);
        return sql_done;
    });
}

int store_erase(std::string_view table_name, std::int32_t number) {
    return change_table(table_name, [number](database &here, table_image &table) {
        if (!table.row(number)) return sql_no_row;
        here.put(table, number, nullptr);
        return sql_done;
    });
}

int store_create_table(const table_definition &definition) {
    auto own = std::make_shared<table_definition>(definition);
    own->table_name = upper_case(definition.table_name);
    return in_transaction([&own](database &here) {
        int code;
        table_image *dictionary = here.to_change(std::string(dictionary_name), code);
        if (!dictionary) {
            // A directory without a database gets one with its first table.
            if (here.has_table_files()) return static_cast<int>(sql_no_dictionary);
            here.create(dictionary_definition());
            dictionary = here.to_change(std::string(dictionary_name), code);
        }
        if (!has_room_for(*own)) return static_cast<int>(sql_unknown_operation);
        if (knows_file_of(*dictionary, own->table_name)) return static_cast<int>(sql_already_in_dictionary);
        std::int32_t place = 0;
        for (const std::string &row : dictionary_rows(*own)) {
            while (dictionary->row(place)) ++place;  // dropped tables leave room
            here.put(*dictionary, place, reinterpret_cast<const std::uint8_t *>(row.data()));
        }
        here.create(own);
        return static_cast<int>(sql_done);
    });
}

int store_drop_table(std::string_view table_name) {
    const std::string name = upper_case(table_name);
    return change_table(dictionary_name, [&name](database &here, table_image &dictionary) {
        const auto rows = find_dictionary_rows(dictionary, name);
        if (rows.empty()) return sql_no_such_table;
        for (const std::int32_t row : rows) here.put(dictionary, row, nullptr);
        here.drop(name);
        return sql_done;
    });
}

int store_rebuild_index(std::string_view table_name) {
    return database::current().rebuild_index(upper_case(table_name));
}

int store_renew_dictionary(const std::vector<table_definition> &tables) {
    return database::current().renew_dictionary(tables);
}

std::shared_ptr<const table_rows> store_salvage(const table_definition &definition) {
    auto own = std::make_shared<table_definition>(definition);
    own->table_name = upper_case(definition.table_name);
    return database::current().salvage(own);
}

int store_commit() { return database::current().commit(); }

int store_rollback() {
    database::current().rollback();
    return sql_done;
}

int store_begin() { return database::current().begin(); }
void store_end_unchanged() { database::current().end_unchanged(); }

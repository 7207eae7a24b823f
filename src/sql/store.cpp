/*
 * Carries out the store's functions on the database object that database::current() answers.
 * Changes of rows and of the dictionary are passed as functions to in_transaction, which begins
 * the transaction, runs the change and hands its code to end_change. On the way change_table and
 * change_dictionary fetch the image to be changed, or pass on the reason why there is none.
 * Creating, replacing and dropping a table change its dictionary rows and the table itself in one
 * such step, so that both are kept or undone together. Table names are put in upper case on the
 * way in, so the dictionary is searched for one spelling only.
 */
#include "sql/store.h"

#include "sql/database.h"
#include "sql/dictionary.h"
#include "sql/names.h"
#include "sql/sql.h"

namespace {

// A change that a fault cuts short takes the whole transaction with it.
struct whole_change {
    database &here;
    bool is_done = false;
    // Runs as well when the change is left without returning, and then ends it as not written.
    ~whole_change() {
        if (!is_done) here.end_change(sql_not_written);
    }
};

// Answers what end_change makes of the change's code, not that code itself.
template <class change_of_database>
int in_transaction(change_of_database change) {
    database &here = database::current();
    // Nothing has begun if this fails, so nothing may be ended; the guard is made only afterwards.
    if (const int code = here.begin()) return code;
    whole_change whole{here};
    const int code = change(here);
    // Set before end_change, so that the guard does not end the change a second time if end_change
    // is itself cut short.
    whole.is_done = true;
    return here.end_change(code);
}

template <class change_of_table>
int change_table(std::string_view table_name, change_of_table change) {
    return in_transaction([&](database &here) {
        int code;
        table_image *table = here.to_change_rows(upper_case(table_name), code);
        // The reason for a null table goes through end_change like the code of any change, so the
        // transaction learns of it.
        return table ? change(here, *table) : code;
    });
}

// A damaged dictionary stops no repair of a table.
template <class change_of_table>
int change_dictionary(change_of_table change) {
    return in_transaction([&](database &here) {
        int code;
        table_image *dictionary = here.to_change(std::string(dictionary_name), code);
        return dictionary ? change(here, *dictionary) : code;
    });
}

// The table shares this copy and may be in use after the caller's definition is gone.
std::shared_ptr<const table_definition> own_copy(const table_definition &definition) {
    auto own = std::make_shared<table_definition>(definition);
    own->table_name = upper_case(definition.table_name);
    return own;
}

// False when the dictionary does not know the table.
bool remove_from_dictionary(database &here, table_image &dictionary, const std::string &table_name) {
    // All row numbers are collected before the first row is deleted. Putting null deletes a row.
    const auto rows = find_dictionary_rows(dictionary, table_name);
    for (const std::int32_t row : rows) here.put(dictionary, row, nullptr);
    return !rows.empty();
}

void create_listed(database &here, table_image &dictionary,
                   const std::shared_ptr<const table_definition> &table, std::uint16_t numbering = 0) {
    // The place runs on from row to row: with rows 0, 1 and 3 taken, two new ones go to 2 and 4.
    // This relies on put filling the place at once.
    std::int32_t place = 0;
    for (const std::string &row : dictionary_rows(*table)) {
        while (dictionary.row(place)) ++place;  // dropped tables leave room
        here.put(dictionary, place, reinterpret_cast<const std::uint8_t *>(row.data()));
    }
    here.create(table, numbering);
}

// A directory without a database gets one with its first table.
table_image *dictionary_to_create_in(database &here) {
    int code;
    // Must come first, as there is no dictionary to fetch before the database exists.
    if (!here.has_database()) here.create(dictionary_definition());
    return here.to_change(std::string(dictionary_name), code);
}

// Whether the table is there, as a reader sees it. False where only the transaction can tell.
bool is_there(database &here, const std::string &table_name) {
    // Any doubt, such as a damaged dictionary, gives false. That costs only a transaction, which
    // then decides.
    if (here.announce() != sql_done) return false;
    int code;
    const auto dictionary = here.read(std::string(dictionary_name), code);
    // A table that is listed but whose rows are gone does not count as there, so that it can be
    // created anew.
    return dictionary && code == sql_done && !find_dictionary_rows(*dictionary, table_name).empty() &&
           here.may_have_rows(table_name);
}

}  // namespace

int store_connect(bool without_dictionary) { return database::current().connect(without_dictionary); }
int store_disconnect() { return database::current().disconnect(); }
bool store_has_database() { return database::current().has_database(); }
bool store_journal_is_damaged() { return database::current().journal_is_damaged(); }
int store_sync() { return database::current().sync(); }
bool store_connected() { return database::current().connected(); }
void store_defer_sync(bool deferred) { database::current().defer_sync(deferred); }

std::shared_ptr<const table_rows> store_read(std::string_view table_name, int &code) {
    return database::current().read(upper_case(table_name), code);
}

int store_insert(std::string_view table_name, const std::uint8_t *row) {
    return change_table(table_name, [row](database &here, table_image &table) -> int {
        // No row has the number end(), so every row with this key counts as a clash.
        if (table.key_taken(row, table.end())) return sql_duplicate_key;
        return here.insert(table, row);
    });
}

int store_update(std::string_view table_name, std::int32_t number, const std::uint8_t *row) {
    return change_table(table_name, [number, row](database &here, table_image &table) {
        if (!table.row(number)) return sql_no_row;
        // The row's own number is passed so that it may keep its key; only another row with that
        // key is a clash.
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
    const auto own = own_copy(definition);
    const std::string &name = own->table_name;
    // Asked outside the transaction to spare the lock. The tests below are still needed, since
    // others may create the table before the lock is held.
    if (is_there(database::current(), name)) return sql_already_in_dictionary;
    return in_transaction([&](database &here) -> int {
        // Comes before the dictionary is fetched, so that a definition which cannot be held does
        // not leave a new database behind.
        if (!has_room_for(*own)) return sql_unknown_operation;
        table_image *dictionary = dictionary_to_create_in(here);
        if (!dictionary) return sql_no_dictionary;
        const bool has_rows = here.may_have_rows(name);
        // Listed, but without rows: the one case in which a known name may be created again.
        const bool comes_back = !has_rows && !find_dictionary_rows(*dictionary, name).empty();
        if (!comes_back && knows_file_of(*dictionary, name)) return sql_already_in_dictionary;
        // Rows without a listing belong to a file that the dictionary does not know. A damaged
        // dictionary may only have lost the listing, so nothing is created on its word.
        if (has_rows || dictionary->damage().found) return sql_no_dictionary;
        if (!here.abandon_if_unreplayable(name)) return sql_not_written;
        // Without this a table that comes back would be listed twice. For a new name it finds
        // nothing, which is no error.
        remove_from_dictionary(here, *dictionary, name);
        create_listed(here, *dictionary, own);
        return sql_done;
    });
}

int store_replace_table(const table_definition &definition, std::uint16_t numbering) {
    const auto own = own_copy(definition);
    return change_dictionary([&](database &here, table_image &dictionary) -> int {
        // Whoever has read a strange file without salvaging it gives up the commits only here.
        int code;
        // The read only finds out whether there is anything to give up; its code does not matter
        // here.
        if (here.read(own->table_name, code) && !here.abandon_if_unreplayable(own->table_name))
            return sql_not_written;
        // The answer is ignored, because the table may be unknown to the dictionary.
        remove_from_dictionary(here, dictionary, own->table_name);
        create_listed(here, dictionary, own, numbering);
        return sql_done;
    });
}

int store_drop_table(std::string_view table_name) {
    const std::string name = upper_case(table_name);
    return change_dictionary([&name](database &here, table_image &dictionary) {
        // Refused before drop is called, so an unknown name changes nothing.
        if (!remove_from_dictionary(here, dictionary, name)) return sql_no_such_table;
        here.drop(name);
        return sql_done;
    });
}

int store_copy(const std::string &directory, copy_gaps &gaps) {
    return database::current().copy_to(directory, gaps);
}

int store_mend_journal() { return database::current().mend_journal(); }

int store_rebuild_index(std::string_view table_name) {
    return database::current().rebuild_index(upper_case(table_name));
}

int store_renew_dictionary(const std::vector<table_definition> &tables) {
    return database::current().renew_dictionary(tables);
}

std::shared_ptr<const table_rows> store_salvage(const table_definition &definition) {
    return database::current().salvage(own_copy(definition));
}

int store_commit() { return database::current().commit(); }

int store_rollback() {
    database::current().rollback();
    return sql_done;
}

int store_begin() { return database::current().begin(); }
// Together with store_begin the same pair that in_transaction uses, for callers who read before
// they change. No guard stands behind them: whoever begins must also end.
int store_end_change(int code) { return database::current().end_change(code); }

// Runs statements that statement.cpp has read, each kind by a function of its own: first those that select,
// then cursors, then changes. The table `runs` at the end leads to them.
#include "sql/sql.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <limits>
#include <list>
#include <memory>
#include <span>
#include <unordered_map>
#include <utility>

#include "sql/column_value.h"
#include "sql/cql_table.h"
#include "sql/dictionary.h"
#include "sql/row_search.h"
#include "sql/statement.h"
#include "sql/store.h"

namespace {

// `text` must stay declared before `parts`: members are initialised in that order, and `parts` is
// read from this copy, not from the caller's characters.
struct prepared_statement {
    const std::string text;
    const statement parts;
    explicit prepared_statement(std::string_view written) : text(written), parts(read_statement(text)) {}
};
using prepared = std::shared_ptr<const prepared_statement>;

// Programs run the same few texts again and again, with other values.
const prepared &prepare(std::string_view text) {
    constexpr std::size_t most_kept = 1000;
    // The keys are views of the text inside each entry's own statement, so they live as long as
    // the entry. Clearing the full map leaves cursors unharmed, as they share ownership of their
    // declarations.
    static auto &known = *new std::unordered_map<std::string_view, prepared>;
    static const prepared *last = nullptr;  // a loop repeats one text
    if (last && (*last)->text == text) return *last;
    auto found = known.find(text);
    if (found == known.end()) {
        if (known.size() >= most_kept) known.clear();
        const auto added = std::make_shared<const prepared_statement>(text);
        found = known.emplace(added->text, added).first;
    }
    // Must be set after any clearing, which leaves the old pointer dangling. Later insertions do
    // not move an entry of an unordered_map, so the pointer holds until the next clearing.
    last = &found->second;
    return *last;
}

// Texts in `bound` are views into `texts`. Moving a cursor hands over the whole vectors and keeps
// the views valid; a plain copy would leave them pointing into the original.
struct cursor {
    prepared declaration;            // with its name
    std::vector<std::string> texts;  // the values were bound for the time of one call
    std::vector<sql_value> bound;
    bool open = false;
    row_search search;
    std::vector<int> columns;  // that it gives
};

// The list is never destroyed, so it can still be used while other static objects are torn down at
// exit.
std::list<cursor> &cursors() {
    static auto &declared = *new std::list<cursor>;
    return declared;
}

cursor *find_cursor(std::string_view name) {
    for (cursor &c : cursors())
        if (same_name(c.declaration->parts.cursor, name)) return &c;
    return nullptr;
}

// Where the columns of a found row go: to variables, a table object, or nowhere.
struct destination {
    std::span<const host_variable> variables;
    cql_table *table = nullptr;
};

// What one call passes to the function for its kind of statement. `source` is there besides
// `parts` so that a cursor can share ownership of the statement; `rows` is the way back for the
// count.
struct request {
    const prepared &source;
    const statement &parts;
    const sql_values &bound;
    destination into;
    std::int32_t rows = 0;  // processed
};

// Numbers outside the range of T end at its nearest limit: 70000 becomes 32767 in an int16. Reals
// lose their fraction, so 2.9 becomes 2. Integers do not pass through double, which would round
// large ones.
template <class T>
void store_number(void *target, const sql_value &value) {
    constexpr std::int64_t lowest = std::numeric_limits<T>::lowest(), highest = std::numeric_limits<T>::max();
    std::int64_t number = value.number;
    if (value.kind != sql_value::integer) {
        double real = 0;
        value_number(value, real);
        number = static_cast<std::int64_t>(std::clamp<double>(real, lowest, highest));
    }
    const T stored = static_cast<T>(std::clamp(number, lowest, highest));
    std::memcpy(target, &stored, sizeof stored);
}

void give(const sql_value &value, const host_variable &variable) {
    switch (variable.kind) {
        case host_variable::int16:
            return store_number<std::int16_t>(variable.target, value);
        case host_variable::int32:
            return store_number<std::int32_t>(variable.target, value);
        case host_variable::real: {
            double number = 0;
            value_number(value, number);
            std::memcpy(variable.target, &number, sizeof number);
            return;
        }
        // A value of another kind gives a default date rather than leaving the old one in the
        // variable.
        case host_variable::date:
            *static_cast<sql_date *>(variable.target) =
                value.kind == sql_value::date ? value.moment : sql_date();
            return;
        case host_variable::text: {
            const std::string text = value_text(value);
            auto *characters = static_cast<char *>(variable.target);
            // Cuts the text to leave space for the terminator: with a room of 5, "abcdefgh"
            // arrives as "abcd". The room must be at least 1.
            characters[text.copy(characters, variable.room - 1)] = '\0';
            return;
        }
    }
}

// A table object takes the whole row, whatever columns were selected. Variables are filled from
// the first selected column on and may be fewer than the columns, but not more; callers check that
// first.
void give(const table_definition &table, const std::vector<int> &columns, const std::uint8_t *row,
          const destination &into) {
    if (into.table) into.table->take_row(table, row);
    for (std::size_t i = 0; i < into.variables.size(); ++i)
        give(column_value(table.columns[columns[i]], row), into.variables[i]);
}

// A count is one number for the first variable, given even when the table turns out to be damaged.
// Otherwise the first row is delivered.
int run_select(request &r) {
    row_search search;
    if (const int code = search.begin(r.parts, r.bound)) return code;
    if (r.parts.counts) {
        r.rows = search.count();
        if (!r.into.variables.empty()) give(r.rows, r.into.variables.front());
        return search.outcome(sql_done);
    }
    std::vector<int> columns;
    if (!find_columns(search.table(), r.parts.columns, columns) || r.into.variables.size() > columns.size())
        return sql_unknown_operation;
    const std::uint8_t *row = search.next();
    if (!row) return search.outcome(sql_no_row);
    r.rows = 1;
    give(search.table(), columns, row, r.into);
    // The second `next` only asks whether the row was the only one. The first row has been given
    // by then, so the caller has it even with sql_several_rows.
    return search.next() ? sql_several_rows : search.outcome(sql_done);
}

// Serves both the trial at declaration and the real opening. `begin` resets the search, so opening
// a cursor that is already open starts it again from the first row.
int open_search(cursor &c) {
    if (const int code = c.search.begin(c.declaration->parts, c.bound)) return code;
    return find_columns(c.search.table(), c.declaration->parts.columns, c.columns) ? sql_done
                                                                                   : sql_unknown_operation;
}

// Lets go of the table that it walked.
void close_search(cursor &c) {
    // The declaration and its bound values stay, so the cursor can be opened again. The position
    // is lost too, and an UPDATE or DELETE through it then finds no row.
    c.search = {};
    c.open = false;
}

int release_cursor(request &r) {
    cursors().remove_if(
        [&r](const cursor &c) { return same_name(c.declaration->parts.cursor, r.parts.cursor); });
    return sql_done;
}

int declare_cursor(request &r) {
    if (r.parts.counts) return sql_unknown_operation;  // a count has no rows to walk
    cursor declared;
    declared.declaration = r.source;
    // Growing the vector would move the strings, and the characters of short ones lie inside the
    // string object itself, so the views in `bound` would dangle.
    declared.texts.reserve(r.bound.size());  // they must not move
    for (std::size_t i = 0; i < r.bound.size(); ++i) {
        declared.bound.push_back(r.bound[i]);
        if (r.bound[i].kind == sql_value::text)
            declared.bound.back().characters = declared.texts.emplace_back(r.bound[i].characters);
    }
    // What it asks for is wrong now or never, so that the same declaration is not tried again.
    const cursor *former = find_cursor(r.parts.cursor);
    // Tries the search once and closes it again, so a new cursor starts closed and holds no table.
    // The pointers are equal when the same prepared text is declared again; an error caused only
    // by its new values then shows at opening.
    if (!former || former->declaration != r.source) {
        if (const int code = open_search(declared)) return code;
        close_search(declared);
    }
    // Comes after the trial, so a declaration that fails leaves the former cursor of that name in
    // place. `former` must not be used from here on.
    release_cursor(r);
    cursors().push_front(std::move(declared));
    return sql_done;
}

int open_cursor(request &r) {
    cursor *opened = find_cursor(r.parts.cursor);
    if (!opened) return sql_unknown_operation;
    const int code = open_search(*opened);
    // A failed opening also closes a cursor that was open before, so `fetch` refuses it.
    opened->open = code == sql_done;
    return code;
}

int fetch(request &r) {
    cursor *from = find_cursor(r.parts.cursor);
    if (!from || !from->open || r.into.variables.size() > from->columns.size()) return sql_unknown_operation;
    const std::uint8_t *row = from->search.next();
    // Fetching again after the end gives the same answer, because the search stays at its end
    // until the cursor is opened anew.
    if (!row) return from->search.outcome(sql_no_row);
    r.rows = 1;
    give(from->search.table(), from->columns, row, r.into);
    return sql_done;
}

// A cursor that is not there is as good as closed.
int close_cursor(request &r) {
    if (cursor *closed = find_cursor(r.parts.cursor)) close_search(*closed);
    return sql_done;
}

std::uint8_t *bytes(std::string &row) { return reinterpret_cast<std::uint8_t *>(row.data()); }

// Puts the i-th value into the i-th listed column, so there must be no more values than columns.
// On false the row may be partly filled, and callers discard it.
bool put_values(const request &r, const table_definition &table, const std::vector<int> &columns,
                std::string &row) {
    for (std::size_t i = 0; i < r.parts.values.size(); ++i)
        if (!put_value(table.columns[columns[i]], bytes(row), r.parts.values[i].among(r.bound))) return false;
    return true;
}

// What changes a table first lets go of it: a table that somebody holds is copied before it changes.

int insert_row(request &r) {
    std::string row;
    {
        int code;
        const auto rows = store_read(r.parts.table, code);
        if (!rows) return code;
        const table_definition &table = rows->definition();
        std::vector<int> columns;
        if (!find_columns(table, r.parts.columns, columns) || r.parts.values.size() > columns.size())
            return sql_unknown_operation;
        // The new bytes are zero, and columns that the statement does not name keep them.
        row.resize(table.row_length());
        if (!put_values(r, table, columns, row)) return sql_unknown_operation;
    }
    const int code = store_insert(r.parts.table, bytes(row));
    if (code == sql_done) r.rows = 1;
    return code;
}

// Begins the search for the rows that an UPDATE or DELETE is for.
int find_rows(const request &r, row_search &search) {
    // With a cursor, the row is looked up afresh in the table as it is now, not as it was at
    // opening. The cursor must walk the same table, since a row number means nothing in another.
    if (r.parts.cursor.empty()) return search.begin(r.parts, r.bound);
    const cursor *at = find_cursor(r.parts.cursor);
    if (!at || !same_name(at->declaration->parts.table, r.parts.table)) return sql_unknown_operation;
    return search.begin_at(r.parts.table, at->search);
}

int update_rows(request &r) {
    struct change {
        std::int32_t number;
        std::string former, row;
    };
    std::vector<change> changes;
    std::int32_t found = 0;
    {
        row_search search;
        if (const int code = find_rows(r, search)) return code;
        const table_definition &table = search.table();
        std::vector<int> columns;
        if (!find_columns(table, r.parts.columns, columns)) return sql_unknown_operation;
        for (; const std::uint8_t *row = search.next(); ++found) {
            const std::string former(reinterpret_cast<const char *>(row), table.row_length());
            // Starting from a copy keeps the columns that the statement does not set.
            std::string changed = former;
            if (!put_values(r, table, columns, changed)) return sql_unknown_operation;
            // A row that already has the new values is not written, but it still counts in
            // `found`: three matches with one real change report 3 rows.
            if (changed != former) changes.push_back({search.row_number(), former, changed});
        }
        if (found == 0) return search.outcome(sql_no_row);
    }
    // If change 2 fails, changes 1 and 0 are taken back in that order, so each step returns the
    // table to a state it has just been in. `rows` stays 0 then.
    for (std::size_t i = 0; i < changes.size(); ++i) {
        if (const int code = store_update(r.parts.table, changes[i].number, bytes(changes[i].row))) {
            // A statement is done whole or not at all.
            while (i-- > 0) store_update(r.parts.table, changes[i].number, bytes(changes[i].former));
            return code;
        }
    }
    r.rows = found;
    return sql_done;
}

int erase_rows(request &r) {
    // The numbers are gathered first so that the search has let go of the table before the first
    // row is erased.
    std::vector<std::int32_t> found;
    {
        row_search search;
        if (const int code = find_rows(r, search)) return code;
        while (search.next()) found.push_back(search.row_number());
        if (found.empty()) return search.outcome(sql_no_row);
    }
    for (const std::int32_t number : found)
        if (const int code = store_erase(r.parts.table, number)) return code;
    r.rows = static_cast<std::int32_t>(found.size());
    return sql_done;
}

// Nobody else may change a table between the look at it and its change.
int in_transaction(request &r, int (*change)(request &)) {
    // Once begun, the change passes its result to store_end_change whether it succeeded or not; a
    // new path between the two must not return early.
    if (const int code = store_begin()) return code;
    return store_end_change(change(r));
}
int insert(request &r) { return in_transaction(r, insert_row); }
int update(request &r) { return in_transaction(r, update_rows); }
int erase(request &r) { return in_transaction(r, erase_rows); }

int drop_table(request &r) { return store_drop_table(r.parts.table); }
int commit(request &) { return store_commit(); }
int rollback(request &) { return store_rollback(); }
// Stands first in `runs`, so a statement whose kind is 0 is refused.
int refuse(request &) { return sql_unknown_operation; }

// In the order of `statement_kind`.
constexpr int (*runs[])(request &) = {refuse,       run_select,     declare_cursor, open_cursor, fetch,
                                      close_cursor, release_cursor, insert,         update,      erase,
                                      drop_table,   commit,         rollback};

int run(const char *text, const destination &into, const sql_values &values, std::int32_t *rows) {
    if (rows) *rows = 0;
    if (!store_connected()) return sql_not_connected;
    // The reference points into the map of prepared statements, so nothing that runs below may
    // call `prepare`, which could clear it.
    const prepared &source = prepare(text);
    // The counts must match exactly before any function picks its values out of `values`.
    if (source->parts.bound_values != values.size()) return sql_unknown_operation;
    request r{source, source->parts, values, into};
    const int code = runs[static_cast<int>(source->parts.does)](r);
    if (rows) *rows = r.rows;
    return code;
}

}  // namespace

// A null authorisation counts as an empty one, and only the exact text FORCE asks for a forced
// connection.
int sqlConnect(const char *, const char *authorisation) {
    constexpr std::size_t longest_authorisation = 10;
    const std::string_view given = authorisation ? authorisation : "";
    if (given.size() > longest_authorisation) {
        std::fputs("auth parameter is too long\n", stdout);
        return sql_authorisation_too_long;
    }
    const int code = store_connect(given == "FORCE");
    if (code == sql_not_opened)
        std::fputs("SBDICTOP.SOS, the database's journal, cannot be opened\n", stdout);
    int dictionary = code;
    // Reads the dictionary just to learn whether it is there and whole. The result only chooses a
    // message: the caller gets the code of the connection itself.
    if (code == sql_done) store_read(dictionary_name, dictionary);
    if (store_journal_is_damaged())
        std::fputs("SBDICTOP.SOS, the database's journal, is damaged: run dbforge force_recover all\n",
                   stdout);
    else if (dictionary == sql_no_dictionary || dictionary == sql_rows_lost)
        std::fputs(no_database_text, stdout);
    return code;
}

int sqlDisconnect() {
    // Open cursors hold on to their tables, so they go before the store disconnects. Prepared
    // statements stay and serve the next connection.
    cursors().clear();
    return store_disconnect();
}

int sql1(const char *statement, sql_values values, std::int32_t *rows) {
    return run(statement, {}, values, rows);
}

// The span refers to the caller's list, which lasts only for the call, so no function may keep
// `into` for later.
int sql2(const char *statement, std::initializer_list<host_variable> into, sql_values values,
         std::int32_t *rows) {
    return run(statement, {{into.begin(), into.size()}}, values, rows);
}

int sql2(const char *statement, cql_table &into, sql_values values, std::int32_t *rows) {
    return run(statement, {{}, &into}, values, rows);
}

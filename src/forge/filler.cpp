/*
 * Turns the defaults of the modules into tables and data files and reports each result.
 * `make_tables` cuts a module's list into groups that belong together; each group is created,
 * filled and committed as one transaction, or rolled back. A file's bytes are put together in
 * memory before `create_data_file` writes them. Two lists last for the whole run: the tables
 * created, entered only after their commit, and the names that failed. Successes go to standard
 * output, failures to standard error.
 */
#include "forge/filler.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <memory>
#include <set>
#include <utility>
#include <vector>

#include "base/fixed_file.h"
#include "forge/byte_template.h"
#include "forge/countries.h"
#include "forge/row_counts.h"
#include "forge/row_template.h"
#include "schema/allocate_table.h"
#include "sql/column_value.h"
#include "sql/journal.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

// Reported in the place of an SQL or system error when the text of a default cannot be used.
constexpr int bad_template = -1;
constexpr int no_country = -1;

std::set<std::string, std::less<>> created_tables;
std::vector<std::string> failures;  // names, in the order in which they failed

// As an INSERT of all columns does it, without reading the statement again for each of the many rows.
int insert_row(const table_definition &table, const sql_values &values) {
    // The row starts as zero bytes, and columns without a value stay so. There must not be more
    // values than columns, as the index is not checked.
    std::vector<std::uint8_t> row(table.row_length());
    for (std::size_t i = 0; i < values.size(); ++i)
        if (!put_value(table.columns[i], row.data(), values[i])) return sql_unknown_operation;
    return store_insert(table.table_name, row.data());
}

// A factory file comes first: when `from_factory` answers true, its `error` is the result, and
// neither the built-in rows nor `fill` are used. Otherwise the rows are written in order, and
// `fill` runs last, when they are there. The first code other than 0 ends it, and the caller rolls
// back.
int insert_rows(const table_definition &table, const table_defaults &defaults) {
    int error;
    if (defaults.from_factory != nullptr && defaults.from_factory(chosen_country, error)) return error;
    std::int16_t country = chosen_country;
    if (defaults.behaviour & by_country_of_database) {
        // Starts as no country, so that the chosen one is not used by mistake when the general
        // data gives none.
        country = no_country;
        country_from_general_data(country);
    }
    for (const char *text : defaults.rows) {
        const row_template rows(table, text, country);
        if (!rows.problem().empty()) return bad_template;
        const int code = rows.write([&](const sql_values &values) {
            // A template that changes columns needs its own statement; all others take the short
            // way past SQL.
            return rows.changed_columns() > 0 ? sql1(rows.statement().c_str(), values)
                                              : insert_row(table, values);
        });
        if (code != 0) return code;
    }
    return defaults.fill == nullptr ? 0 : defaults.fill();
}

void report_failure(const table_defaults &table, bool creation, int code) {
    const char *name = table.failure_as != nullptr    ? table.failure_as
                       : table.reported_as != nullptr ? table.reported_as
                                                      : table.table_name;
    if (table.failure_prefix != nullptr) std::fprintf(stderr, "%s %d", table.failure_prefix, code);
    if (creation && (table.behaviour & failure_as_file))
        report_file_failure(name, code);
    else if (creation || (table.behaviour & row_failure_as_creation))
        report_table_failure(name, code);
    else
        report_insert_failure(name, code);
}

// Reports the table that failed, and those before it that are reported with it.
void report_failure(std::span<const table_defaults> tables, const table_defaults &failed, bool creation,
                    int code) {
    // The index comes from the address, so `failed` must be an element of `tables` itself and not
    // a copy.
    const auto earlier = tables.first(&failed - tables.data());
    // For REPERT followed by ASSEXT with this flag, a failing row of ASSEXT is reported under the
    // name REPERT. A failed creation keeps its own name.
    const bool of_previous = !creation && (failed.behaviour & row_failure_of_previous) && !earlier.empty();
    report_failure(of_previous ? earlier.back() : failed, creation, code);
    for (const table_defaults &before : earlier)
        if (before.behaviour & fails_with_next) report_table_failure(before.table_name, code);
}

// Makes those of the tables that are missing, in one transaction: a run that is cut short leaves none that
// the next run would not complete. Of the tables that are there already the first is reported.
bool make_together(std::span<const table_defaults> tables) {
    std::vector<const table_defaults *> made;
    bool all_new = true;
    for (const table_defaults &table : tables) {
        const auto schema = allocate_table(table.table_name, table.table_name);
        int code = schema ? schema->create_table() : sql_no_such_table;
        if (code == sql_already_in_dictionary) {
            // A table that is there does not stop its group: those still missing are made behind
            // it. `exchange` lets only the first be reported, and the group then counts as not all
            // made.
            if (std::exchange(all_new, false)) report_failure(table, true, code);
            continue;
        }
        const bool creation = code != 0;
        if (!creation) code = insert_rows(schema->definition(), table);
        if (code != 0) {
            // This also takes back the tables of the group that were made before this one, which
            // is why `created_tables` is not filled until the commit.
            sql1("ROLLBACK WORK;");
            report_failure(tables, table, creation, code);
            return false;
        }
        made.push_back(&table);
    }
    // With nothing made there is nothing to commit. A failed commit belongs to no single table and
    // is reported for the last one made.
    if (const int code = made.empty() ? 0 : sql1("COMMIT WORK;")) {
        report_failure(tables, *made.back(), false, code);
        return false;
    }
    for (const table_defaults *table : made) {
        created_tables.insert(table->table_name);
        if (!(table->behaviour & silent)) report_table_created(table->table_name, table->reported_as);
    }
    return all_new;
}

}  // namespace

bool make_tables(std::span<const table_defaults> tables) {
    bool whole = true;
    while (!tables.empty()) {
        // A table joins the group when the one before has `with_next` or it has `needs_previous`
        // itself. With A `with_next`, B plain and C `needs_previous`, all three are one
        // transaction.
        std::size_t together = 1;
        while (together < tables.size() &&
               (tables[together - 1].behaviour & with_next || tables[together].behaviour & needs_previous))
            ++together;
        // `&=` does not cut the evaluation short: later groups are made even when an earlier one
        // failed.
        whole &= make_together(tables.first(together));
        tables = tables.subspan(together);
    }
    return whole;
}

bool make_file(const file_defaults &file) {
    std::string bytes(file.size, '\0');
    for (const char *text : file.bytes)
        if (!write_bytes(text, chosen_country, bytes).empty()) {
            report_file_failure(file.file_name, bad_template);
            return false;
        }
    const std::size_t record = bytes.size();
    bytes.resize(record * file.repeated);
    // Each byte is copied from one record earlier, so the first record runs on through the rest:
    // with 4 bytes, byte 4 comes from 0 and byte 8 from 4.
    for (std::size_t i = record; i < bytes.size(); ++i) bytes[i] = bytes[i - record];
    // Called after the repetition, so it can make single copies differ.
    if (file.complete != nullptr) file.complete(bytes);
    return create_data_file(file.file_name, bytes);
}

bool create_data_file(const char *name, std::string_view bytes) {
    const int error = create_file(name, bytes, journal_name);
    if (error != 0)
        report_file_failure(name, error);
    else
        report_file_created(name);
    return error == 0;
}

bool created_in_this_run(std::string_view table_name) { return created_tables.contains(table_name); }

void note_failure(std::string_view name) {
    // A name that fails twice is kept once, at its first place.
    if (std::ranges::find(failures, name) == failures.end()) failures.emplace_back(name);
}
const std::vector<std::string> &failed() { return failures; }

void report_table_created(const char *name, const char *reported_as) {
    std::printf("Table %s created", reported_as != nullptr ? reported_as : name);
    print_row_count(name);
    std::printf("\n");
}

void report_table_failure(const char *name, int code) {
    // A table that is there already is printed as a failure but not noted as one, so it does not
    // appear in `failed()`.
    if (code != sql_already_in_dictionary) note_failure(name);
    std::fprintf(stderr, "Table %s, creation failure (error=%d)\n", name, code);
}

void report_insert_failure(const char *name, int code) {
    note_failure(name);
    std::fprintf(stderr, "Table %s, insertion failure (error=%d)\n", name, code);
}

void report_file_created(const char *name) { std::printf("File %s created\n", name); }

void report_file_failure(const char *name, int code) {
    if (code != EEXIST && code != sql_already_in_dictionary)
        note_failure(name);  // some tables pass for files
    std::fprintf(stderr, "File %s creation failure (error=%d)\n", name, code);
}

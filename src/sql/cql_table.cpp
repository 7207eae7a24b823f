/*
 * Keeps one row of a table in a byte buffer and moves it between typed columns and the table
 * store. Constructing the column members builds both the definition and the buffer, so the order
 * of the members is the layout of the row. A walk holds on to the rows that it was given on
 * opening and brings them one at a time into the buffer, where filters and columns look at them;
 * inserting sends the same buffer to the store. Stored rows of another form are matched column by
 * column by name.
 */
#include "sql/cql_table.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "base/crash_guard.h"
#include "sql/column_value.h"
#include "sql/dictionary.h"
#include "sql/row_search.h"
#include "sql/store.h"

namespace {

std::uint8_t *bytes(std::string &row) { return reinterpret_cast<std::uint8_t *>(row.data()); }
const std::uint8_t *bytes(const std::string &row) {
    return reinterpret_cast<const std::uint8_t *>(row.data());
}

// Order, types, widths and names must agree, and so must the number of columns; marks are not
// compared. Only then may a stored row be copied as plain bytes.
bool same_form(const table_definition &a, const table_definition &b) {
    return std::equal(a.columns.begin(), a.columns.end(), b.columns.begin(), b.columns.end(),
                      [](const column_definition &x, const column_definition &y) {
                          return x.type == y.type && x.width == y.width &&
                                 same_name(x.column_name, y.column_name);
                      });
}

// How many of its first columns tell a row from every row that is not its equal.
std::size_t telling_columns(const table_rows &rows, std::int32_t number) {
    const auto &columns = rows.definition().columns;
    const std::uint8_t *own = rows.row(number);
    std::size_t telling = 1;
    for (std::int32_t i = 0; i < rows.end(); ++i) {
        const std::uint8_t *other = rows.row(i);
        if (!other) continue;
        const auto differs = [&](const column_definition &column) {
            return compare_column(column, own, other) != 0;
        };
        const auto first = std::find_if(columns.begin(), columns.end(), differs);
        // The row itself and its equals differ nowhere and add nothing. For own (1,2) among (1,3)
        // and (4,2), the first differs at index 1 and the second at index 0, so two columns are
        // needed.
        if (first != columns.end()) telling = std::max<std::size_t>(telling, first - columns.begin() + 1);
    }
    return telling;
}

}  // namespace

// The buffer starts with a single zero byte; each column that is constructed afterwards lengthens
// it.
cql_table::cql_table(const char *name) : row_(1, '\0') { definition_.table_name = upper_case(name); }
cql_table::~cql_table() = default;

std::string cql_table::File_name() const { return cvt_table_name_into_cql_file_name(table_name()); }

int cql_table::create_table() { return store_create_table(definition_); }

int cql_table::add_to_dict() {
    int code;
    auto dictionary = store_read(dictionary_name, code);
    if (!dictionary) return code;
    if (!find_dictionary_rows(*dictionary, table_name()).empty()) return sql_already_in_dictionary;
    dictionary.reset();  // it would be copied before it changes
    for (const std::string &row : dictionary_rows(definition_))
        if ((code = store_insert(dictionary_name, bytes(row)))) return code;
    return sql_done;
}

int cql_table::rebuild_files() { return store_rebuild_index(table_name()); }

int cql_table::open_data_file(const char *extension) {
    // Also sets the walk back to row 0, so that opening again starts over.
    close_data_file();
    if (extension && !same_name(extension, "dat")) return sql_not_opened;
    int code;
    walked_ = store_read(table_name(), code);
    // Rows can come together with this code: the walk then goes ahead, and close_data_file reports
    // the loss.
    lost_rows_ = code == sql_rows_lost;
    if (!walked_) return sql_not_opened;
    end_row_ = walked_->end();
    walks_same_form_ = same_form(definition_, walked_->definition());
    return sql_done;
}

int cql_table::open_damaged_data_file(table_damage &damage) {
    if (const int code = store_begin()) return code;
    // A table can be sound and still not count as whole, when its form differs. With another row
    // length it is walked as it is, through take_row; with the same length it is read anew by this
    // definition.
    const bool whole = open_data_file() == sql_done && !lost_rows_ && walks_same_form_;
    // The dictionary may be what is wrong. Only rows of another length are better read by it, column by
    // column.
    if (!whole && (!walked_ || walked_->definition().row_length() == definition_.row_length())) {
        walked_ = store_salvage(definition_);
        walks_same_form_ = true;
    }
    if (!walked_) return sql_not_opened;
    end_row_ = walked_->end();
    damage = walked_->damage();
    return sql_done;
}

int cql_table::replace_table() {
    // The new table gets the next number after the walked one, in 16 bits: 65535 is followed by 0.
    const int former = walked_ ? walked_->numbering() : 0;
    return store_replace_table(definition_, static_cast<std::uint16_t>(former + 1));
}

int cql_table::read_next_cql_row() {
    constexpr int refused_by_filter = 255, end_of_table = 256;
    if (!walked_) trap();
    const std::uint8_t *row = nullptr;
    // A number without a row is passed over, so the caller never sees a gap.
    while (!row) {
        if (next_row_ >= end_row_) return end_of_table;
        row = walked_->row(next_row_++);
    }
    if (walks_same_form_)
        std::memcpy(row_.data(), row, row_.size());
    else
        take_row(walked_->definition(), row);
    // Without filters every row passes. A refused row has already replaced the one in the buffer.
    const bool passes = std::all_of(filters_.begin(), filters_.end(),
                                    [this](const column_test &filter) { return filter.holds(bytes(row_)); });
    return passes ? sql_done : refused_by_filter;
}

int cql_table::close_data_file() {
    walked_.reset();
    next_row_ = 0;
    // The loss is told once: closing a second time gives sql_done.
    return std::exchange(lost_rows_, false) ? sql_rows_lost : sql_done;
}

void cql_table::clear_row() { std::fill(row_.begin(), row_.end(), '\0'); }

int cql_table::insert_row() {
    // Only a match is remembered. When the table could not be read, the insertion is still tried,
    // and the next one asks again.
    if (!inserts_same_form_) {  // asked once: a table keeps its columns while programs use it
        int code;
        const auto rows = store_read(table_name(), code);
        if (rows && !same_form(definition_, rows->definition())) return sql_unknown_operation;
        inserts_same_form_ = rows != nullptr;
    }
    return store_insert(table_name(), bytes(row_));
}

// The given row must not lie in this object's own buffer, which is cleared before anything is read
// from it.
void cql_table::take_row(const table_definition &table, const std::uint8_t *row) {
    clear_row();
    for (std::size_t i = 0; i < definition_.columns.size(); ++i)
        if (const int found = table.find(definition_.columns[i].column_name, i); found >= 0)
            put_value(definition_.columns[i], bytes(row_), column_value(table.columns[found], row));
}

int cql_table::print_row() const {
    std::string line;
    for (const column_definition &column : definition_.columns)
        line += (line.empty() ? "" : " ") + describe_column(column, bytes(row_));
    line += '\n';
    return static_cast<int>(std::fwrite(line.data(), 1, line.size(), stdout));
}

std::string cql_table::key_text() const {
    std::string key;
    for (const column_definition &column : definition_.columns)
        if (column.marks & unique) key += (key.empty() ? "" : " ") + describe_column(column, bytes(row_));
    if (!key.empty()) return key;
    // next_row_ is already one past the row in the buffer. Finding the telling columns compares
    // that row with the whole table, so each call takes longer the larger the table is.
    const std::size_t telling = walked_ && next_row_ > 0 ? telling_columns(*walked_, next_row_ - 1) : 1;
    // The count refers to the stored table's columns, which may be more than this class has.
    for (std::size_t i = 0; i < std::min(telling, definition_.columns.size()); ++i)
        key += (i == 0 ? "" : " ") + describe_column(definition_.columns[i], bytes(row_));
    return key;
}

table_field::table_field(cql_table *table, const char *column_name, column_type type, int width,
                         column_marks marks)
    : table_(table), offset_(static_cast<std::uint16_t>(table->definition_.row_length())) {
    // offset_ was taken from the row length before this column is added, so the column begins
    // where the row ended so far. Resizing may move the buffer, which is why place() works out the
    // address at each use.
    table->definition_.add(column_name, type, static_cast<std::uint16_t>(width), marks);
    table->row_.resize(table->definition_.row_length());
}

void table_field::set_filter(int operation, int value) {
    if (operation < static_cast<int>(comparison::equal) ||
        operation > static_cast<int>(comparison::greater_or_equal))
        trap();
    const auto &columns = table_->definition_.columns;
    // A field knows its offset but not its index, and no two columns share an offset. Filters add
    // up: a second one on the same column narrows the walk further.
    const auto own =
        std::find_if(columns.begin(), columns.end(), [this](const auto &c) { return c.offset == offset_; });
    table_->filters_.emplace_back(*own, static_cast<comparison>(operation), value);
}

cql_date::operator sql_date() const { return load_date(place()); }

cql_date &cql_date::operator=(const sql_date &value) {
    store_date(place(), value);
    return *this;
}

cql_char &cql_char::operator=(std::string_view value) {
    value = value.substr(0, width_);
    std::copy(value.begin(), value.end(), place());
    // Clears the rest of a longer former text and the byte after the column's width, so c_str()
    // always ends. With width 5, "abc" is followed by three zeros.
    std::fill(place() + value.size(), place() + width_ + 1, '\0');
    return *this;
}

/*
 * Finds the rows of one table that a condition accepts, by walking either the whole table or a
 * list of candidate row numbers. The condition becomes a chain of tests, each naming the step that
 * follows when it holds and when it fails. Where the unique key can narrow the candidates, that
 * happens before sorting, since sorting runs the search to its end and then rewinds it over the
 * sorted numbers.
 */
#include "sql/row_search.h"

#include <algorithm>
#include <numeric>

#include "sql/column_value.h"

namespace {

// Which orders of the column and the value a comparison accepts.
constexpr std::uint8_t below = 1, same = 2, above = 4;
// Indexed by the number of the `comparison`, so both must keep the same order. below | same is 3
// and lets 1 and 2 through, but not 4.
constexpr std::uint8_t accepted_orders[] = {0, same, below | above, below, above, below | same, above | same};

std::uint8_t order_of(double column, double value) {
    if (column < value) return below;
    if (column > value) return above;
    // The 0 shares no bit with any mask, so NaN fails even `different`.
    return column == value ? same : 0;  // one of them is no number
}

std::uint8_t order_of(std::string_view column, std::string_view value) {
    const int order = compare_texts(column, value);
    if (order == 0) return same;
    return order < 0 ? below : above;
}

}  // namespace

column_test::column_test(const column_definition &column, comparison compares, const sql_value &value)
    : column_(column), accepted_orders_(accepted_orders[static_cast<int>(compares)]) {
    if (column.type == column_type::text) {
        text_ = value_text(value);
        return;
    }
    // An equal number is one that the column would hold for it: 65535 finds the -1 of a SMALLINT.
    std::string row(column.offset + column.bytes(), '\0');
    auto *image = reinterpret_cast<std::uint8_t *>(row.data());
    const bool storable = put_value(column, image, value);
    const bool is_date = column.type == column_type::date;
    // For a range the value stays as given: SMALLINT < 65535 compares with 65535, not with -1. A
    // date is compared only in its stored form, so one that cannot be stored makes the test
    // unsound.
    if (storable && (is_date || compares == comparison::equal || compares == comparison::different))
        value_number(column_value(column, image), number_);
    else
        sound_ = !is_date && value_number(value, number_);
}

bool column_test::holds(const std::uint8_t *row) const {
    const sql_value value = column_value(column_, row);
    if (column_.type == column_type::text) return order_of(value.characters, text_) & accepted_orders_;
    double number = 0;
    value_number(value, number);
    return order_of(number, number_) & accepted_orders_;
}

int row_search::begin(const statement &search, const sql_values &bound) {
    int code;
    *this = {};
    rows_ = store_read(search.table, code);
    if (!rows_) return code;
    damaged_ = code == sql_rows_lost;

    for (const condition_step &wanted : search.condition) {
        const int column = table().find(wanted.column);
        if (column < 0) return sql_unknown_operation;
        // Steps keep their positions, because if_true and if_false are indexes into this list.
        condition_.push_back(
            {column_test(table().columns[column], wanted.compares, wanted.value.among(bound)), wanted.if_true,
             wanted.if_false});
        if (!condition_.back().test.sound()) return sql_unknown_operation;
    }
    use_key(search, bound);
    if (!search.order.empty()) {
        std::vector<int> order;
        if (!find_columns(table(), search.order, order)) return sql_unknown_operation;
        sort(order);
    }
    return sql_done;
}

int row_search::begin_at(std::string_view table_name, const row_search &found) {
    int code;
    *this = {};
    rows_ = store_read(table_name, code);
    if (!rows_) return code;
    damaged_ = code == sql_rows_lost;
    // An empty list, unlike none, means no rows. It stays empty when the other search stands on no
    // row or the numbering has changed.
    candidates_.emplace();
    if (found.number_ >= 0 && found.rows_->numbering() == rows_->numbering())
        candidates_->push_back(found.number_);
    return sql_done;
}

// Where the condition demands the first columns of the unique key, only the rows that have them are looked
// at.
void row_search::use_key(const statement &search, const sql_values &bound) {
    std::vector<std::pair<int, const sql_value *>> demanded;
    // Follows the path on which each step holds while failing a step refuses the row, so an
    // accepted row must meet each equality gathered. For a = 1 AND b = 2 it gathers both; for a =
    // 1 OR b = 2, none.
    for (int at = search.condition.empty() ? row_accepted : 0; at >= 0;) {
        const condition_step &step = search.condition[at];
        if (step.if_false != row_refused) break;
        if (step.compares == comparison::equal)
            demanded.emplace_back(table().find(step.column), &step.value.among(bound));
        at = step.if_true;
    }
    if (demanded.empty()) return;

    std::string sample(table().row_length(), '\0');
    auto *image = reinterpret_cast<std::uint8_t *>(sample.data());
    int known = 0;
    bool has_text = false;  // which may have been cut to its column, and then equals none
    // Only an unbroken run of key columns from the first helps: with the key a, b, c and values
    // for a and c, `known` ends at 1.
    for (std::size_t i = 0; i < table().columns.size(); ++i) {
        if (!(table().columns[i].marks & unique)) continue;
        const auto value = std::find_if(demanded.begin(), demanded.end(),
                                        [i](const auto &d) { return d.first == static_cast<int>(i); });
        if (value == demanded.end() || !put_value(table().columns[i], image, *value->second)) break;
        has_text = has_text || table().columns[i].type == column_type::text;
        ++known;
    }
    if (known == 0) return;
    candidates_ = rows_->find(image, known);
    // When each step went into the key, no second test is needed. a = 1 AND a = 2 has one known
    // column but two steps, so its condition stays.
    if (!has_text && static_cast<std::size_t>(known) == condition_.size()) condition_.clear();
}

// Draws the accepted rows through `next`, then makes their numbers the candidates. Rows that tie
// keep the order in which they were found.
void row_search::sort(const std::vector<int> &order) {
    std::vector<std::int32_t> accepted;
    while (next()) accepted.push_back(number_);
    std::stable_sort(accepted.begin(), accepted.end(), [&](std::int32_t a, std::int32_t b) {
        for (int column : order)
            if (const int difference = compare_column(table().columns[column], rows_->row(a), rows_->row(b)))
                return difference < 0;
        return false;
    });
    candidates_ = std::move(accepted);
    next_ = 0;
}

bool row_search::accepts(const std::uint8_t *row) const {
    int at = condition_.empty() ? row_accepted : 0;
    while (at >= 0) at = condition_[at].test.holds(row) ? condition_[at].if_true : condition_[at].if_false;
    return at == row_accepted;
}

const std::uint8_t *row_search::next() {
    const std::int32_t end = candidates_ ? static_cast<std::int32_t>(candidates_->size()) : rows_->end();
    while (next_ < end) {
        number_ = candidates_ ? (*candidates_)[next_] : next_;
        ++next_;
        if (const std::uint8_t *row = rows_->row(number_); row && accepts(row)) return row;
    }
    // Lets `begin_at` see that this search no longer stands on a row.
    number_ = -1;
    return nullptr;
}

// The table's own total serves only while nothing narrows the search and nothing has been drawn;
// otherwise counting uses the search up.
std::int32_t row_search::count() {
    if (!candidates_ && condition_.empty() && next_ == 0) return rows_->live_rows();
    std::int32_t counted = 0;
    while (next()) ++counted;
    return counted;
}

bool find_columns(const table_definition &table, const std::vector<std::string_view> &names,
                  std::vector<int> &found) {
    found.resize(names.empty() ? table.columns.size() : names.size());
    std::iota(found.begin(), found.end(), 0);
    for (std::size_t i = 0; i < names.size(); ++i)
        if ((found[i] = table.find(names[i], i == 0 ? 0 : found[i - 1] + 1)) < 0) return false;
    return true;
}

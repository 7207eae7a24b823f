/*
 * Turns the text of default rows into one SQL statement with placeholders and the values for each
 * of its rows. The constructor reads the alternatives between the bars, and each passes through
 * read_form, which fills one cell for each column and has the statement written. write then counts
 * through the ranges of the cells like an odometer. What ties both halves together is form_.given:
 * placeholders and values follow its order. problem() must be empty before the statement or the
 * rows are used.
 */
#include "forge/row_template.h"

#include <algorithm>
#include <limits>

#include "base/byte.h"
#include "check/dimensions.h"
#include "forge/default_text.h"

namespace {

struct dimension {
    std::string_view name;
    int value;
};
constexpr dimension dimensions[] = {
    {"last_trunk_group", last_trunk_group}, {"last_crystal", last_crystal}, {"last_node", last_node}};

// Takes a number or one of the names above; a name that isn't among them makes the range invalid.
bool read_end_of_range(default_text &text, std::int64_t &end) {
    std::string_view name;
    if (!text.read_name(name)) return text.read_integer(end);
    const auto known = std::ranges::find(dimensions, name, &dimension::name);
    if (known == std::end(dimensions)) return false;
    end = known->value;
    return true;
}

}  // namespace

row_template::row_template(const table_definition &table, std::string_view text, int country) {
    default_text rest(text);
    do {
        const bool wanted = rest.for_country(country);
        form read;
        // Alternatives for other countries are read too, so a mistake in one shows up whatever the
        // country is.
        problem_ = read_form(table, rest, read);
        // The first form that fits stays: once form_ has cells, later ones are read and dropped.
        if (wanted && form_.cells.empty()) form_ = std::move(read);
    } while (problem_.empty() && rest.accept("|"));
    if (problem_.empty() && !rest.at_end()) problem_ = "not understood: " + std::string(rest.rest());
}

std::string row_template::read_form(const table_definition &table, default_text &rest, form &read) {
    read.cells.resize(table.columns.size());
    for (std::size_t i = 0; i < read.cells.size(); ++i) {
        const column_type type = table.columns[i].type;
        if (type == column_type::text) read.cells[i].kind = sql_value::text;
        if (type == column_type::date) read.cells[i].kind = sql_value::date;
        if (type == column_type::real) read.cells[i].kind = sql_value::real;
    }

    // Reads ahead on a copy, because a row may also begin with a column's name; `rest` moves on
    // only when the word is "also".
    default_text after_word = rest;
    std::string_view word;
    const bool changes = after_word.read_name(word) && word == "also";
    if (changes) rest = after_word;

    const int columns = static_cast<int>(table.columns.size());
    int next = 0, in_order = 0;
    bool by_name = false;
    do {
        // A name with "=" behind it picks the column. Without it the name is a value that repeats
        // a column, and read_cell must find it still unread in `rest`.
        default_text ahead = rest;
        std::string_view name;
        if (ahead.read_name(name) && ahead.accept("=")) {
            rest = ahead;
            by_name = true;
            next = table.find(name);
            if (next < 0) return "no column " + std::string(name);
            if (changes) read.given.push_back(next);
        } else if (by_name) {
            return "a value without a name after one with a name";
        } else {
            ++in_order;
        }
        // Guards the index into the columns that read_cell uses next.
        if (next >= columns) return "more values than columns";
        if (std::string problem = read_cell(table, next, rest, read.cells); !problem.empty())
            return table.columns[next].column_name + ": " + problem;
        ++next;
    } while (rest.accept(","));
    // Named rows may leave columns out, since their cells start as 0 or empty. Without names the
    // number must match: 3 values for 5 columns give "only 3 values".
    if (!by_name && next < columns) return "only " + std::to_string(next) + " values";
    // Without leading values the UPDATE would have no WHERE and would change every row of the
    // table.
    if (changes && in_order == 0) return "the rows to change are not named";
    write_statement(table, in_order, read);
    return "";
}

// For a change, `given` already holds the named columns, and the leading ones are added behind
// them. With two values in order and then column 4 by name, it becomes 4, 0, 1 with `changed` 1:
// SET takes column 4, WHERE takes column 0, and AND joins column 1. An insertion takes all columns
// in their order.
void row_template::write_statement(const table_definition &table, int in_order, form &form) {
    form.changed = form.given.size();
    const int others = form.changed > 0 ? in_order : static_cast<int>(table.columns.size());
    for (int i = 0; i < others; ++i) form.given.push_back(i);

    std::string &statement = form.statement;
    if (form.changed == 0) {
        statement = "INSERT INTO " + table.table_name + " VALUES (?";
        for (int i = 1; i < others; ++i) statement += ",?";
        statement += ");";
        return;
    }
    statement = "UPDATE " + table.table_name + " SET ";
    for (std::size_t i = 0; i < form.given.size(); ++i) {
        if (i > 0) statement += i < form.changed ? ", " : i == form.changed ? " WHERE " : " AND ";
        statement += table.columns[form.given[i]].column_name + " = ?";
    }
    statement += ";";
}

std::string row_template::read_cell(const table_definition &table, int column, default_text &text,
                                    std::vector<cell> &cells) {
    const column_definition &definition = table.columns[column];
    cell &cell = cells[column];
    const bool is_text = definition.type == column_type::text;
    std::string_view name;

    if (text.read_name(name)) {
        cell.same_as = table.find(name);
        if (cell.same_as < 0) return "no column " + std::string(name);
        // Follows a repeat of a repeat to its source, so that write needs a single step. If column
        // 1 repeats 0 and column 2 repeats 1, column 2 gets same_as 0.
        if (const int first = cells[cell.same_as].same_as; first >= 0) cell.same_as = first;
        const column_type type = table.columns[cell.same_as].type;
        // A smallint fits into an integer but not the other way round; a text column takes either,
        // which write turns into digits.
        const bool fits = type == definition.type ||
                          (type == column_type::smallint && definition.type == column_type::integer) ||
                          (is_text && (type == column_type::smallint || type == column_type::integer));
        return fits ? "" : "repeats a column of another type";
    }
    if (is_text) {
        if (!text.read_text(cell.text)) return "a text is expected";
        return cell.text.size() <= definition.width ? "" : "too long for the column";
    }
    if (definition.type == column_type::date) {
        std::int64_t digits;
        if (!text.accept("[") || !text.read_integer(digits) || !text.accept("]")) return "a date is expected";
        // Takes the digits off from the right, so the order of the calls matters. 01011970000000
        // gives three times 00 for the time and leaves 1011970; then 1970 is the year, and 101 is
        // left for month 1 and day 1. The leading zero lost in the integer does no harm.
        const auto next_two = [&digits] {
            const auto two = byte(digits % 100);
            digits /= 100;
            return two;
        };
        cell.date.second = next_two();
        cell.date.minute = next_two();
        cell.date.hour = next_two();
        cell.date.year = static_cast<std::int16_t>(digits % 10000);
        digits /= 10000;
        cell.date.month = next_two();
        cell.date.day = next_two();
        return "";
    }
    if (definition.type == column_type::real) {
        if (text.read_real(cell.real)) return "";
        std::int64_t whole;
        if (!text.read_integer(whole)) return "a number is expected";
        cell.real = static_cast<double>(whole);
        return "";
    }
    return read_ranges(definition.type == column_type::smallint, text, cell);
}

std::string row_template::read_ranges(bool narrow, default_text &text, cell &cell) {
    const std::int64_t least =
        narrow ? std::numeric_limits<std::int16_t>::min() : std::numeric_limits<std::int32_t>::min();
    const std::int64_t most =
        narrow ? std::numeric_limits<std::int16_t>::max() : std::numeric_limits<std::int32_t>::max();
    // Drops the default range 0..0, so that an empty list after the loop means that no number was
    // there.
    cell.ranges.clear();
    // Ranges follow each other without a separator: "0..4 9" gives 0..4 and 9..9.
    for (range next; text.read_integer(next.low); cell.ranges.push_back(next)) {
        next.high = next.low;
        if (text.accept("..") && !read_end_of_range(text, next.high)) return "a range has two ends";
        // Testing one end against each limit is enough, because low may not exceed high.
        if (next.low < least || next.high > most || next.low > next.high) return "out of range";
    }
    return cell.ranges.empty() ? "a number is expected" : "";
}

// Moves to the next number of the cell. With "0..4 9", 4 is followed by 9 in the second range;
// after 9 it is back at 0 in the first and answers false, which carries over to the column on the
// left.
bool row_template::cell::advance(place &at) const {
    const bool ended = at.number == ranges[at.range].high;
    if (ended) at.range = (at.range + 1) % ranges.size();
    at.number = ended ? ranges[at.range].low : at.number + 1;
    return !ended || at.range != 0;
}

int row_template::write(const std::function<int(const std::vector<sql_value> &)> &run) const {
    const std::vector<cell> &cells = form_.cells;
    if (cells.empty()) return 0;
    const std::size_t columns = cells.size();
    std::vector<place> places(columns);
    std::vector<std::string> written(columns);  // numbers that a text column repeats
    std::vector<sql_value> values;
    // Cells of text, date or real still have their default range 0..0, so each has a start here
    // and begins again at every step, which just passes the carry on.
    for (std::size_t i = 0; i < columns; ++i) places[i].number = cells[i].ranges[0].low;

    for (;;) {
        values.clear();
        for (const int i : form_.given) {
            const int from = cells[i].same_as;
            const cell &source = from < 0 ? cells[i] : cells[from];
            // A repeated column uses the place of its source, so both show the same number in each
            // row.
            const std::int64_t number = places[from < 0 ? i : from].number;
            if (source.kind == sql_value::integer && cells[i].kind == sql_value::text)
                values.push_back(written[i] = std::to_string(number));
            else if (source.kind == sql_value::integer)
                values.push_back(number);
            else if (source.kind == sql_value::real)
                values.push_back(source.real);
            else if (source.kind == sql_value::date)
                values.push_back(source.date);
            else
                values.push_back(source.text);
        }
        // Stops at the first code other than 0; the rows before it have already been handed over.
        if (const int code = run(values)) return code;

        // The next row: the rightmost number goes on, those that are at their end begin again.
        std::size_t i = columns;
        while (i > 0 && !cells[i - 1].advance(places[i - 1])) --i;
        // Every column has begun again, so the last row is done. "0..1, 5..6" gives 0 5, 0 6, 1 5,
        // 1 6 and then ends here.
        if (i == 0) return 0;
    }
}

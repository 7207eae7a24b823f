#include "forge/row_template.h"

#include <limits>

#include "forge/default_text.h"

row_template::row_template(const table_definition &table, std::string_view text, int country) {
    default_text rest(text);
    std::vector<cell> chosen;
    do {
        const bool wanted = rest.for_country(country);
        problem_ = read_row(table, rest);
        if (wanted && chosen.empty()) chosen = cells_;
    } while (problem_.empty() && rest.accept("|"));
    if (problem_.empty() && !rest.at_end()) problem_ = "not understood: " + std::string(rest.rest());
    cells_ = std::move(chosen);
}

std::string row_template::read_row(const table_definition &table, default_text &rest) {
    cells_.assign(table.columns.size(), {});
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        const column_type type = table.columns[i].type;
        if (type == column_type::text) cells_[i].kind = sql_value::text;
        if (type == column_type::date) cells_[i].kind = sql_value::date;
        if (type == column_type::real) cells_[i].kind = sql_value::real;
    }

    const int columns = static_cast<int>(table.columns.size());
    int next = 0;
    bool by_name = false;
    do {
        default_text ahead = rest;
        std::string_view name;
        if (ahead.read_name(name) && ahead.accept("=")) {
            rest = ahead;
            by_name = true;
            next = table.find(name);
            if (next < 0) return "no column " + std::string(name);
        } else if (by_name) {
            return "a value without a name after one with a name";
        }
        if (next >= columns) return "more values than columns";
        if (std::string problem = read_cell(table, next, rest); !problem.empty())
            return table.columns[next].column_name + ": " + problem;
        ++next;
    } while (rest.accept(","));
    if (!by_name && next < columns) return "only " + std::to_string(next) + " values";
    return "";
}

std::string row_template::read_cell(const table_definition &table, int column, default_text &text) {
    const column_definition &definition = table.columns[column];
    cell &cell = cells_[column];
    const bool is_text = definition.type == column_type::text;
    std::string_view name;

    if (text.read_name(name)) {
        cell.same_as = table.find(name);
        if (cell.same_as < 0) return "no column " + std::string(name);
        if (const int first = cells_[cell.same_as].same_as; first >= 0) cell.same_as = first;
        const column_type type = table.columns[cell.same_as].type;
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
        const auto next_two = [&digits] {
            const auto two = static_cast<std::uint8_t>(digits % 100);
            digits /= 100;
            return two;
        };
        cell.date.second = next_two(), cell.date.minute = next_two(), cell.date.hour = next_two();
        cell.date.year = static_cast<std::int16_t>(digits % 10000);
        digits /= 10000;
        cell.date.month = next_two(), cell.date.day = next_two();
        return "";
    }
    if (definition.type == column_type::real) {
        if (text.read_real(cell.real)) return "";
        std::int64_t whole;
        if (!text.read_integer(whole)) return "a number is expected";
        cell.real = static_cast<double>(whole);
        return "";
    }
    if (!text.read_integer(cell.low)) return "a number is expected";
    cell.high = cell.low;
    if (text.accept("..") && !text.read_integer(cell.high)) return "a range has two ends";
    const bool narrow = definition.type == column_type::smallint;
    const std::int64_t least =
        narrow ? std::numeric_limits<std::int16_t>::min() : std::numeric_limits<std::int32_t>::min();
    const std::int64_t most =
        narrow ? std::numeric_limits<std::int16_t>::max() : std::numeric_limits<std::int32_t>::max();
    return cell.low >= least && cell.high <= most && cell.low <= cell.high ? "" : "out of range";
}

int row_template::write(const std::function<int(const std::vector<sql_value> &)> &insert) const {
    if (cells_.empty()) return 0;
    const std::size_t columns = cells_.size();
    std::vector<std::int64_t> numbers(columns);
    std::vector<std::string> written(columns);  // numbers that a text column repeats
    std::vector<sql_value> values;
    for (std::size_t i = 0; i < columns; ++i) numbers[i] = cells_[i].low;

    for (;;) {
        values.clear();
        for (std::size_t i = 0; i < columns; ++i) {
            const int from = cells_[i].same_as;
            const cell &source = from < 0 ? cells_[i] : cells_[from];
            const std::int64_t number = numbers[from < 0 ? i : from];
            if (source.kind == sql_value::integer && cells_[i].kind == sql_value::text)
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
        if (const int code = insert(values)) return code;

        // The next row: the rightmost range goes on, those that are at their end begin again.
        std::size_t i = columns;
        while (i > 0 && numbers[i - 1] == cells_[i - 1].high) --i, numbers[i] = cells_[i].low;
        if (i == 0) return 0;
        ++numbers[i - 1];
    }
}

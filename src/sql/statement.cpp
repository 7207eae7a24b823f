// The reader takes a statement apart from left to right: first the marks and words, then values and
// conditions, then each kind of statement. The table in reader::read leads to the kinds.
#include "sql/statement.h"

#include <algorithm>
#include <charconv>

#include "base/byte.h"

namespace {

// The range from '\t' to '\r' takes in tab, line feed, vertical tab, form feed and carriage
// return.
bool is_blank(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }
bool is_digit(char c) { return c >= '0' && c <= '9'; }
bool is_letter(char c) { return (upper_case(c) >= 'A' && upper_case(c) <= 'Z') || c == '_'; }

// Reads from left to right. Each function takes what it is named for from the text, or answers false.
class reader {
  public:
    // From here on rest_ is empty or begins with something other than a blank. Every function that
    // looks at its front counts on that, and take restores it.
    explicit reader(std::string_view text) : rest_(text) { skip_blanks(); }

    bool read(statement &s);

  private:
    void take(std::size_t length) {
        rest_.remove_prefix(length);
        skip_blanks();
    }

    void skip_blanks() {
        while (!rest_.empty() && is_blank(rest_.front())) rest_.remove_prefix(1);
    }

    // A digit counts only behind the first character: "T1" is one word, while "1T" gives an empty
    // one, which name refuses.
    std::string_view next_word() const {
        std::size_t length = 0;
        while (length < rest_.size() && (is_letter(rest_[length]) || (length > 0 && is_digit(rest_[length]))))
            ++length;
        return rest_.substr(0, length);
    }

    // Words mean something by their place only: tables have columns called order, group or current.
    bool word(std::string_view wanted) {
        // The whole next word is compared, so "ORDERS" is not taken for "ORDER". Nothing is
        // consumed on a mismatch, which lets callers try one word after another.
        if (!same_name(next_word(), wanted)) return false;
        take(wanted.size());
        return true;
    }

    // True in both cases, so that an optional word can stand in a chain of && without ending it.
    bool perhaps(std::string_view wanted) { return word(wanted) || true; }

    // Looks at the beginning of the rest alone: "<" also matches where "<=" is written. Whoever
    // tries several marks must try the longer ones first.
    bool mark(std::string_view wanted) {
        if (!rest_.starts_with(wanted)) return false;
        take(wanted.size());
        return true;
    }

    bool name(std::string_view &found) {
        found = next_word();
        if (found.empty()) return false;
        take(found.size());
        return true;
    }

    // Wants at least one name, and one after each comma. A failure leaves an empty last entry
    // behind; that does no harm, since the statement then becomes unreadable.
    bool names(std::vector<std::string_view> &found) {
        do {
            if (!name(found.emplace_back())) return false;
        } while (mark(","));
        return true;
    }

    bool value(statement &s, statement_value &found);
    bool number(statement_value &found);
    bool text(statement &s, statement_value &found);

    // What follows the first word.
    bool select(statement &s);
    bool insert(statement &s);
    bool update(statement &s);
    bool erase(statement &s) { return word("FROM") && name(s.table) && where_current(s); }
    bool declare(statement &s) {
        // The inner SELECT fills the same statement, which then has the cursor's name beside the
        // table, columns and condition.
        return cursor(s) && word("CURSOR") && word("FOR") && word("SELECT") && select(s);
    }
    // Nothing but a semicolon may follow INTO, since read refuses any other rest.
    bool fetch(statement &s) { return cursor(s) && perhaps("INTO"); }
    bool cursor(statement &s) { return name(s.cursor); }
    bool drop(statement &s) { return word("TABLE") && name(s.table); }
    bool work(statement &) { return perhaps("WORK"); }

    bool where(statement &s) { return !word("WHERE") || any_of(s, 0); }
    bool where_current(statement &s);
    bool any_of(statement &s, int depth);
    bool all_of(statement &s, int depth);
    bool one_comparison(statement &s, int depth);

    std::string_view rest_;
};

// Tries a whole number first and reads the same characters again as a real one if a point or
// exponent follows, or if 64 bits are too few: "1.5" first gives 1 with `last` at the point, then
// 1.5. The rest must not be empty, which value has checked.
bool reader::number(statement_value &found) {
    const std::size_t sign = rest_.front() == '+' ? 1 : 0;  // from_chars knows the minus alone
    const char *first = rest_.data() + sign, *end = rest_.data() + rest_.size();
    std::int64_t whole = 0;
    auto [last, error] = std::from_chars(first, end, whole);
    // No digit where one must be. This refuses ".5" too, as the real number is tried only after a
    // whole part was found.
    if (error == std::errc::invalid_argument) return false;
    found.written = whole;
    if (error != std::errc() || (last < end && (*last == '.' || upper_case(*last) == 'E'))) {
        double real = 0;
        const auto read = std::from_chars(first, end, real);
        if (read.ec != std::errc()) return false;
        last = read.ptr;
        found.written = real;
    }
    // "12abc" is no number followed by a word, and in "1E" the E is left over because no exponent
    // follows it.
    if (last < end && (is_letter(*last) || is_digit(*last))) return false;
    take(static_cast<std::size_t>(last - rest_.data()));
    return true;
}

// Finds the closing quote, taking two quotes in a row for one that belongs to the text. For
// 'it''s' the pair at 3 and 4 is stepped over, the scan ends at 6, and it's is kept. Without a
// pair the value refers to the statement's text and nothing is copied.
bool reader::text(statement &s, statement_value &found) {
    bool doubled = false;
    std::size_t end = 1;
    for (;; ++end) {
        if (end >= rest_.size()) return false;
        if (rest_[end] != '\'') continue;
        if (end + 1 == rest_.size() || rest_[end + 1] != '\'') break;
        doubled = true;
        ++end;
    }
    std::string_view characters = rest_.substr(1, end - 1);
    if (doubled) {
        // The value keeps a view of this string, so it must stay where it is. A list node does so
        // when others are added and when the statement is moved; strings in a vector would not.
        std::string &own = s.own_texts.emplace_front();
        for (std::size_t i = 0; i < characters.size(); ++i) {
            own += characters[i];
            // Skips the second quote of a pair. There is one behind each quote here, as a single
            // one would have ended the scan.
            if (characters[i] == '\'') ++i;
        }
        characters = own;
    }
    found.written = characters;
    take(end + 1);
    return true;
}

bool reader::value(statement &s, statement_value &found) {
    if (rest_.empty()) return false;
    switch (rest_.front()) {
        case '?':
            // Numbers are given in the order of writing: in "UPDATE T SET a = ? WHERE b = ?" the
            // first is 0 and the second 1, and bound_values ends as 2.
            found.bound = static_cast<int>(s.bound_values++);
            take(1);
            return true;
        case '\'':
            return text(s, found);
        case '[': {
            sql_date date;
            // With the bracket at 0 and 14 digits behind it, `end` is 15 and the digits are
            // substr(1, 14). Blanks inside the brackets are refused, because read_date wants
            // digits alone.
            const std::size_t end = rest_.find(']');
            if (end == std::string_view::npos || !read_date(rest_.substr(1, end - 1), date)) return false;
            found.written = date;
            take(end + 1);
            return true;
        }
        default:
            return number(found);
    }
}

bool reader::select(statement &s) {
    // COUNT may be a column. In "SELECT COUNT FROM T" the word is taken before the parenthesis
    // turns out not to be there, so the list is read again from here.
    const std::string_view list = rest_;
    if (word("COUNT") && mark("(")) {
        s.counts = true;
        if (!mark("*") || !mark(")")) return false;
    } else {
        rest_ = list;
        if (!mark("*") && !names(s.columns)) return false;
    }
    if (!perhaps("INTO") || !word("FROM") || !name(s.table) || !where(s)) return false;
    return !word("ORDER") || (word("BY") && names(s.order));
}

bool reader::insert(statement &s) {
    if (!word("INTO") || !name(s.table)) return false;
    if (mark("(") && !(names(s.columns) && mark(")"))) return false;
    if (!word("VALUES") || !mark("(")) return false;
    do {
        // The reference to the new element stays valid, since value adds to own_texts and
        // bound_values but not to s.values.
        if (!value(s, s.values.emplace_back())) return false;
    } while (mark(","));
    // Without a list of columns the number of values is not compared with anything here; that
    // needs the table's definition.
    return mark(")") && (s.columns.empty() || s.columns.size() == s.values.size());
}

bool reader::update(statement &s) {
    if (!name(s.table) || !word("SET")) return false;
    do {
        // Both lists grow together, so that columns[i] gets values[i].
        if (!name(s.columns.emplace_back()) || !mark("=") || !value(s, s.values.emplace_back())) return false;
    } while (mark(","));
    return where_current(s);
}

bool reader::where_current(statement &s) {
    // A column may be called CURRENT: "WHERE current = 1" passes the first two words and fails at
    // OF, and must then be read as a condition from WHERE on.
    const std::string_view before = rest_;
    if (word("WHERE") && word("CURRENT") && word("OF")) return name(s.cursor);
    rest_ = before;
    return where(s);
}

// The steps from `first` on that would have ended so go on with the next one to come.
void lead_on(std::vector<condition_step> &steps, std::size_t first, int condition_step::*outcome, int end) {
    // Called when AND or OR has been read, so the number of steps is the index of the comparison
    // that must follow. Jumps therefore lead forward only, and the test of a row ends.
    for (std::size_t i = first; i < steps.size(); ++i)
        if (steps[i].*outcome == end) steps[i].*outcome = static_cast<int>(steps.size());
}

bool reader::any_of(statement &s, int depth) {
    for (;;) {
        // Only the steps of this alternative may be led on. In "a = 1 AND (b = 2 OR c = 3)" a
        // false first step must go on refusing the row instead of trying c.
        const std::size_t first = s.condition.size();
        if (!all_of(s, depth)) return false;
        if (!word("OR")) return true;
        // "a = 1 OR b = 2 AND c = 3" becomes three steps: 0 accepts or goes to 1, 1 goes to 2 or
        // refuses, 2 accepts or refuses. AND binds closer because all_of has read its whole chain
        // before OR is looked for.
        lead_on(s.condition, first, &condition_step::if_false, row_refused);
    }
}

bool reader::all_of(statement &s, int depth) {
    for (;;) {
        const std::size_t first = s.condition.size();
        if (!one_comparison(s, depth)) return false;
        if (!word("AND")) return true;
        // Reaches into parentheses as well: in "(a = 1 OR b = 2) AND c = 3" both steps that would
        // have accepted the row go to step 2.
        lead_on(s.condition, first, &condition_step::if_true, row_accepted);
    }
}

bool reader::one_comparison(statement &s, int depth) {
    constexpr int deepest = 100;  // each level takes stack
    // The hundredth open parenthesis meets depth 99 and passes, the next one is refused.
    if (mark("(")) return depth < deepest && any_of(s, depth + 1) && mark(")");

    // The order matters, as mark compares beginnings: with "<" before "<=", the "=" would be left
    // over and be read as a value.
    constexpr struct {
        std::string_view written;
        comparison means;
    } comparisons[] = {{"=", comparison::equal},          {"<>", comparison::different},
                       {"<=", comparison::less_or_equal}, {">=", comparison::greater_or_equal},
                       {"<", comparison::less},           {">", comparison::greater}};
    condition_step step;
    if (!name(step.column)) return false;
    const auto found = std::find_if(std::begin(comparisons), std::end(comparisons),
                                    [this](const auto &c) { return mark(c.written); });
    if (found == std::end(comparisons)) return false;
    step.compares = found->means;
    if (!value(s, step.value)) return false;
    // The step is added with its default outcomes, accepted and refused; the callers change them
    // if AND or OR follows.
    s.condition.push_back(step);
    return true;
}

bool reader::read(statement &s) {
    constexpr struct {
        std::string_view first_word;
        statement_kind does;
        bool (reader::*rest)(statement &);
    } kinds[] = {
        {"SELECT", statement_kind::select, &reader::select},
        {"INSERT", statement_kind::insert, &reader::insert},
        {"UPDATE", statement_kind::update, &reader::update},
        {"DELETE", statement_kind::erase, &reader::erase},
        {"DECLARE", statement_kind::declare_cursor, &reader::declare},
        {"OPEN", statement_kind::open_cursor, &reader::cursor},
        {"FETCH", statement_kind::fetch, &reader::fetch},
        {"CLOSE", statement_kind::close_cursor, &reader::cursor},
        {"RELEASE", statement_kind::release_cursor, &reader::cursor},
        {"DROP", statement_kind::drop_table, &reader::drop},
        {"COMMIT", statement_kind::commit, &reader::work},
        {"ROLLBACK", statement_kind::rollback, &reader::work},
    };
    for (const auto &kind : kinds) {
        // A word that does not match leaves the text as it is for the next kind.
        if (!word(kind.first_word)) continue;
        s.does = kind.does;
        if (!(this->*kind.rest)(s)) return false;
        // One semicolon may end the statement; a second statement behind it makes the whole text
        // unreadable.
        mark(";");
        return rest_.empty();
    }
    return false;
}

}  // namespace

statement read_statement(std::string_view text) {
    statement result;
    // The kind is set before the rest is read, so a failure has to take it back. The other members
    // may then be half filled and mean nothing.
    if (!reader(text).read(result)) result.does = statement_kind::unreadable;
    return result;
}

// `date` is overwritten as soon as there are 14 digits, even if the answer is false.
// "24121999083000" is 24 December 1999, 08:30:00.
bool read_date(std::string_view digits, sql_date &date) {
    if (digits.size() != 14 || !std::all_of(digits.begin(), digits.end(), is_digit)) return false;
    const auto number = [digits](std::size_t first, std::size_t length) {
        int value = 0;
        for (char c : digits.substr(first, length)) value = 10 * value + (c - '0');
        return value;
    };
    date.day = byte(number(0, 2));
    date.month = byte(number(2, 2));
    date.year = static_cast<std::int16_t>(number(4, 4));
    date.hour = byte(number(8, 2));
    date.minute = byte(number(10, 2));
    date.second = byte(number(12, 2));
    // Only upper limits are tested, which lets the date of zeros pass. The day is not compared
    // with the length of its month.
    return date.day <= 31 && date.month <= 12 && date.hour <= 23 && date.minute <= 59 && date.second <= 59;
}

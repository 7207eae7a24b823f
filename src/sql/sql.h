// Statements of the database of the working directory.
//
//   SELECT (* | col,.. | COUNT(*)) [INTO] FROM t [WHERE e] [ORDER BY col,..]
//   DECLARE c CURSOR FOR SELECT ..   OPEN c   FETCH c [INTO]   CLOSE c   RELEASE c
//   INSERT INTO t [(col,..)] VALUES (..)    UPDATE t SET col=..,.. [WHERE e | WHERE CURRENT OF c]
//   DELETE FROM t [WHERE e | WHERE CURRENT OF c]    DROP TABLE t    COMMIT [WORK]    ROLLBACK [WORK]
//
//   e: AND, OR, parentheses over  col (= <> < > <= >=) value
//   values: integer, decimal, 'text', [DDMMYYYYhhmmss], ?
//
// Case does not count in words and names, nor do blanks at the end of a text when it is compared. A semicolon
// may close a statement. Values are bound to "?" in order, those of a cursor when it is declared; a statement
// is constant text.
//
// Rows asked for by the first columns of the unique key are found without reading the table. An open cursor
// goes on seeing its table as it was when it was opened.
//
// A damaged table gives the rows that it has. A count, a SELECT and the end of a cursor then answer
// sql_rows_lost in the place of 0 and 100, and so does a change that finds no row. A change that answers
// sql_rows_lost, sql_not_opened, sql_not_written or sql_locked undoes its whole transaction.
#pragma once

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

enum sql_code : int {
    sql_done = 0,
    sql_no_row = 100,
    sql_not_opened = -1,
    sql_duplicate_key = -2,
    sql_already_in_dictionary = -19,
    sql_not_written = -3,  // the disk refused: nothing of the transaction is kept
    sql_locked = -4,       // another process is writing, and waiting for it was in vain
    sql_rows_lost = -5,    // fewer or other rows than were committed: a damaged file or journal
    sql_no_dictionary = -10000,
    sql_not_connected = -10010,
    sql_authorisation_too_long = -10021,
    sql_no_such_table = -12030,
    sql_several_rows = -12055,
    sql_unknown_operation = -12311,
};

struct sql_date {
    std::int16_t year = 0;
    std::uint8_t month = 0, day = 0, hour = 0, minute = 0, second = 0;
    bool operator==(const sql_date &) const = default;
};

// The 14 digits DDMMYYYYhhmmss.
std::string date_to_char(const sql_date &date);

// A value given to a statement. Texts are referred to, not copied: they must outlive the call.
class sql_value {
  public:
    enum kind_of_value : std::uint8_t { integer, real, text, date };

    template <std::integral T>
    sql_value(T value) : kind(integer), number(value) {}
    sql_value(double value) : kind(real), real_number(value) {}
    sql_value(const char *value) : kind(text), characters(value) {}
    sql_value(std::string_view value) : kind(text), characters(value) {}
    sql_value(const std::string &value) : kind(text), characters(value) {}
    sql_value(sql_date value) : kind(date), moment(value) {}

    kind_of_value kind;
    std::int64_t number = 0;
    double real_number = 0;
    std::string_view characters;
    sql_date moment;
};

class sql_values {
  public:
    sql_values() = default;
    sql_values(std::initializer_list<sql_value> list) {
        first_ = list.begin();  // lives to the end of the call that it is written in
        size_ = list.size();
    }
    sql_values(const std::vector<sql_value> &list) : first_(list.data()), size_(list.size()) {}
    const sql_value &operator[](std::size_t i) const { return first_[i]; }
    std::size_t size() const { return size_; }

  private:
    const sql_value *first_ = nullptr;
    std::size_t size_ = 0;
};

// A variable that receives a column. A text is cut to the room and always closed with a zero.
class host_variable {
  public:
    enum kind_of_variable : std::uint8_t { int16, int32, real, text, date };

    host_variable(std::int16_t &variable) : kind(int16), target(&variable) {}
    host_variable(std::int32_t &variable) : kind(int32), target(&variable) {}
    host_variable(double &variable) : kind(real), target(&variable) {}
    host_variable(sql_date &variable) : kind(date), target(&variable) {}
    template <std::size_t N>
    host_variable(char (&variable)[N]) : kind(text), target(variable), room(N) {}

    kind_of_variable kind;
    void *target;
    std::size_t room = 0;
};

// What the operator reads where there is no database, or one that has lost its dictionary.
inline constexpr char no_database_text[] =
    "Database dictionnaries corrupted\nor you are not in a database directory\n";

// Connects the process to the database of the working directory. The server's name is not used. The
// authorisation has at most ten characters; "FORCE" does without a dictionary.
int sqlConnect(const char *server, const char *authorisation);
int sqlDisconnect();

// Runs one statement. `rows` receives the number of rows processed, of SELECT COUNT(*) the count. An UPDATE
// or DELETE that finds no row answers 100. -12311 is for whatever cannot be read or does not fit the table.
int sql1(const char *statement, sql_values values = {}, std::int32_t *rows = nullptr);

// Runs a SELECT or FETCH whose columns go to the variables, in order. Columns beyond the last variable are
// left out; a number too large for its variable becomes the largest.
int sql2(const char *statement, std::initializer_list<host_variable> into, sql_values values = {},
         std::int32_t *rows = nullptr);

class cql_table;

// Runs a SELECT or FETCH and gives its whole row, whatever columns it names, to a table object.
int sql2(const char *statement, cql_table &into, sql_values values = {}, std::int32_t *rows = nullptr);

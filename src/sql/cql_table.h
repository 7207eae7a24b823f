// A table class of the schema: its columns as members, and the row that they stand for.
//
//   struct ipdomain_table : cql_table {
//       cql_smallint domain_id{this, "domain_id", unique};
//       cql_char contact_number{this, "contact_number", 30};
//       explicit ipdomain_table(const char *name = "IPDOMAIN") : cql_table(name) {}
//   };
//
// A column reads and writes its place in the object's row: `row.domain_id = 4`, `if (row.domain_id > 9)`.
#pragma once

#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "sql/sql.h"
#include "sql/table_definition.h"

class column_test;
class table_field;
class table_rows;
struct table_damage;

class cql_table {
  public:
    cql_table(const cql_table &) = delete;
    cql_table &operator=(const cql_table &) = delete;
    virtual ~cql_table();

    const std::string &table_name() const { return definition_.table_name; }
    const table_definition &definition() const { return definition_; }
    std::string File_name() const;

    // Creates the table's files and its dictionary rows; -19 when the dictionary has it already.
    int create_table();
    int rebuild_files();  // the index from the data file

    // The walk: rows in insertion order, as they were when it began. Needs no connection. A table has no data
    // file but its own, "dat".
    int open_data_file(const char *extension = nullptr);  // 0, or -1
    int read_next_cql_row();  // 0 a row, 255 refused by a column's filter, 256 the end
    int close_data_file();    // 0, or -5 when the file had lost rows and gave only the others

    // For a repair: begins a transaction and a walk over the rows that can still be read, and tells what has
    // become of the others. 0, -1 when there are none to be had, or the code of store_begin.
    int open_damaged_data_file(table_damage &damage);
    // Puts an empty table in the place of the stored one; the walk goes on.
    int replace_table();

    // Sets every column of the row to 0 or empty.
    void clear_row();
    // Inserts the row into the table: sql_done, sql_duplicate_key, or another code of sql.h.
    int insert_row();

    // Takes over the columns that a row of another table, or of an older form of this one, has as well; the
    // others are emptied.
    void take_row(const table_definition &table, const std::uint8_t *row);

    // The row as take_row wants it. It changes with the next row that is read.
    const std::uint8_t *row_bytes() const { return reinterpret_cast<const std::uint8_t *>(row_.data()); }

    // Prints the row as one line of name=value pairs separated by a blank, secret columns as "***". Answers
    // the number of characters printed.
    int print_row() const;
    // The columns of the unique key in the same form. Without such a key, the first columns up to the one
    // that tells the row that the walk is at from all others; outside a walk, the first column.
    std::string key_text() const;

    // Asked by the running exchange.

    int add_to_dict();  // as create_table, but the dictionary rows alone

  protected:
    explicit cql_table(const char *name);

  private:
    friend class table_field;
    table_definition definition_;
    std::string row_;
    std::vector<column_test> filters_;
    std::shared_ptr<const table_rows> walked_;
    std::int32_t next_row_ = 0, end_row_ = 0;
    bool lost_rows_ = false;
    bool walks_same_form_ = false;    // the stored rows are laid out as row_
    bool inserts_same_form_ = false;  // as the first insertion found
};

class table_field {
  public:
    // A column given to another gives its value; each stays the column that it is.
    table_field(const table_field &) = default;
    table_field &operator=(const table_field &) = delete;

    // Asked by the running exchange.

    // Only rows whose column compares so with the value pass the walk: operation 1 "=", 2 "<>", 3 "<", 4 ">",
    // 5 "<=", 6 ">=". To be set before open_data_file.
    void set_filter(int operation, int value);

  protected:
    table_field(cql_table *table, const char *column_name, column_type type, int width, column_marks marks);
    char *place() const { return table_->row_.data() + offset_; }

  private:
    cql_table *table_;
    std::uint16_t offset_;
};

template <class T, column_type type>
class number_field : public table_field {
  public:
    number_field(cql_table *table, const char *column_name, column_marks marks = plain)
        : table_field(table, column_name, type, 0, marks) {}
    operator T() const {
        T value;
        std::memcpy(&value, place(), sizeof value);
        return value;
    }
    operator sql_value() const { return static_cast<T>(*this); }
    number_field &operator=(T value) {
        std::memcpy(place(), &value, sizeof value);
        return *this;
    }
    number_field &operator=(const number_field &other) { return *this = static_cast<T>(other); }
};
using cql_smallint = number_field<std::int16_t, column_type::smallint>;
using cql_int = number_field<std::int32_t, column_type::integer>;
using cql_long = cql_int;
using cql_double = number_field<double, column_type::real>;

class cql_date : public table_field {
  public:
    cql_date(cql_table *table, const char *column_name, column_marks marks = plain)
        : table_field(table, column_name, column_type::date, 0, marks) {}
    operator sql_date() const;
    operator sql_value() const { return static_cast<sql_date>(*this); }
    cql_date &operator=(const sql_date &value);
    cql_date &operator=(const cql_date &other) { return *this = static_cast<sql_date>(other); }
};

class cql_char : public table_field {
  public:
    cql_char(cql_table *table, const char *column_name, int width, column_marks marks = plain)
        : table_field(table, column_name, column_type::text, width, marks), width_(width) {}
    const char *c_str() const { return place(); }
    operator const char *() const { return place(); }
    operator sql_value() const { return c_str(); }
    cql_char &operator=(std::string_view value);  // cut to the column
    cql_char &operator=(const cql_char &other) { return *this = std::string_view(other.c_str()); }

  private:
    std::uint16_t width_;
};

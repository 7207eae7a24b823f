// A database of its own for one test: a temporary root, a connection, and empty tables of the schema.
//
//   test_database database{"TABALARM", "PIN"};
//   database.insert("PIN", "mcdu, pin", {"'2001', ''", "'2002', '1234'"});
//   database.run("DELETE FROM PIN WHERE mcdu = ?", {"2001"});
//
// Every change is committed at once, so that loaders see it. One that is refused fails the test. All is in
// this header because only the tests of rooms that stand on schema/ can link it.
#pragma once

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>

#include "schema/allocate_table.h"
#include "sql/sql.h"
#include "support/temporary_root.h"

class test_database : public temporary_root {
  public:
    test_database(std::initializer_list<const char *> tables = {}) {
        EXPECT_EQ(sqlConnect(".", ""), sql_done);
        create(tables);
    }
    ~test_database() { sqlDisconnect(); }

    // Creates more tables of the schema, empty.
    void create(std::initializer_list<const char *> tables) const {
        for (const char *name : tables) {
            const auto table = allocate_table(name, name);
            ASSERT_TRUE(table) << "the schema has no table " << name;
            ASSERT_EQ(table->create_table(), sql_done) << name;
        }
        commit();
    }

    // Runs one statement, which has to answer sql_done.
    void run(const std::string &statement, sql_values values = {}) const {
        EXPECT_EQ(sql1(statement.c_str(), values), sql_done) << statement;
        commit();
    }

    // Inserts rows, each written as the SQL values of `columns`. The other columns are 0 or empty.
    void insert(const std::string &table, const std::string &columns,
                std::initializer_list<std::string> rows) const {
        for (const std::string &row : rows)
            run("INSERT INTO " + table + " (" + columns + ") VALUES (" + row + ")");
    }

  private:
    static void commit() { EXPECT_EQ(sql1("COMMIT WORK"), sql_done); }
};

// The database engine beside SQLite (journal mode WAL, synchronous NORMAL, prepared statements), each in a
// fresh directory below the current one. Like synchronous NORMAL, the engine does not wait for the disk at
// each commit here.
#include <sqlite3.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "milliseconds.h"
#include "sql/cql_table.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

// Runs the same five workloads on this program's engine and on SQLite and prints the times side by
// side. this_engine and sqlite share no base class; measure is a template that relies on both
// having the same members. Each measurement starts in an empty directory and adds up the values it
// reads, and main compares the two sums before printing, so an engine that loses rows can't win.
// main alternates the engines for three rounds and keeps the shortest time of each case. A failed
// check names the step and ends the process.
void check(bool holds, const char *what) {
    if (holds) return;
    std::fprintf(stderr, "%s failed\n", what);
    std::exit(1);
}

// The same table for both: the key (area, number), a name and a value.
struct subscriber_table : cql_table {
    // The columns stand in the order in which insert passes its four values; the two unique ones
    // form the key.
    cql_smallint area{this, "area", unique};
    cql_int number{this, "number", unique};
    cql_char name{this, "name", 12};
    cql_int value{this, "value"};
    explicit subscriber_table(const char *name) : cql_table(name) {}
};

// Keeps its statement texts in members, so that repeated calls do not pay for building them again.
class this_engine {
  public:
    this_engine() {
        store_defer_sync(true);
        check(sqlConnect(".", "") == 0, "connect");
    }
    ~this_engine() { sqlDisconnect(); }

    void create(const std::string &table) {
        check(subscriber_table(table.c_str()).create_table() == 0, "create");
    }
    void insert(const std::string &table, int area, int number) {
        // inserted_ starts empty, so the first call builds the text; after that only a change of
        // table does.
        if (table != inserted_) {
            inserted_ = table;
            insert_ = "INSERT INTO " + table + " VALUES (?, ?, ?, ?)";
        }
        check(sql1(insert_.c_str(), {area, number, "subscriber", number}) == 0, "insert");
    }
    void commit() { check(sql1("COMMIT WORK;") == 0, "commit"); }
    // Disconnecting and connecting again stands in for the checkpoint that sqlite runs here.
    // measure commits beforehand.
    void bring_into_files() {
        sqlDisconnect();
        check(sqlConnect(".", "") == 0, "connect");
    }
    long sum(const std::string &table) {
        subscriber_table row(table.c_str());
        check(row.open_data_file() == 0, "open");
        // Any result other than 0 ends the walk, an error included; a sum cut short that way shows
        // up when main compares the engines.
        long sum = 0;
        while (row.read_next_cql_row() == 0) sum += row.value;
        return sum;
    }
    // The declaration is built from the first table passed and then kept, so one object must be
    // asked about one table only. measure passes just SEARCHED.
    long sum(const std::string &table, int area) {
        if (declare_.empty())
            declare_ = "DECLARE AREA CURSOR FOR SELECT value FROM " + table + " WHERE area = ?";
        check(sql1(declare_.c_str(), {area}) == 0, "declare");
        check(sql1("OPEN AREA") == 0, "open");
        long sum = 0;
        std::int32_t value;
        while (sql2("FETCH AREA INTO", {value}) == 0) sum += value;
        return sum;
    }

  private:
    std::string inserted_, insert_, declare_;
};

class sqlite {
  public:
    sqlite() {
        check(sqlite3_open("bench.sqlite", &database_) == SQLITE_OK, "open");
        run("PRAGMA journal_mode = WAL");
        run("PRAGMA synchronous = NORMAL");
    }
    ~sqlite() {
        // SQLite refuses to close a connection that still has prepared statements. Finalizing a
        // null pointer does nothing, so unused statements need no test.
        sqlite3_finalize(insert_);
        sqlite3_finalize(select_);
        sqlite3_close(database_);
    }
    void create(const std::string &table) {
        // WITHOUT ROWID keeps the rows in the tree of the primary key itself, so key order and
        // prefix searches need no second index.
        run("CREATE TABLE " + table +
            " (area INTEGER, number INTEGER, name TEXT, value INTEGER, PRIMARY KEY (area, number)) WITHOUT "
            "ROWID");
    }
    void insert(const std::string &table, int area, int number) {
        if (inserted_ != table) {
            // The statement of the former table is released first; on the first call it is null,
            // which is harmless.
            sqlite3_finalize(insert_);
            insert_ = prepare("INSERT INTO " + table + " VALUES (?, ?, ?, ?)");
            inserted_ = table;
        }
        // Autocommit is on while no transaction is open, so the first insert after a commit begins
        // one and the later ones join it.
        if (sqlite3_get_autocommit(database_)) run("BEGIN");
        sqlite3_bind_int(insert_, 1, area);
        sqlite3_bind_int(insert_, 2, number);
        // SQLITE_STATIC spares SQLite a copy, which is allowed because the literal outlives the
        // statement.
        sqlite3_bind_text(insert_, 3, "subscriber", 10, SQLITE_STATIC);
        sqlite3_bind_int(insert_, 4, number);
        check(sqlite3_step(insert_) == SQLITE_DONE, "insert");
        // Without the reset, the next binding to this statement would be refused.
        sqlite3_reset(insert_);
    }
    // COMMIT without an open transaction is an error in SQLite and would end the program through
    // check; measure does commit right after create, when none is open.
    void commit() {
        if (!sqlite3_get_autocommit(database_)) run("COMMIT");
    }
    // Copies the write-ahead log into the database file and cuts the log to zero length.
    void bring_into_files() { run("PRAGMA wal_checkpoint(TRUNCATE)"); }
    long sum(const std::string &table) {
        // Prepared anew on each call, because measure walks many different tables this way.
        sqlite3_stmt *select = prepare("SELECT value FROM " + table);
        const long result = sum(select);
        sqlite3_finalize(select);
        return result;
    }
    long sum(const std::string &table, int area) {
        // As in this_engine, the statement stays tied to the first table passed.
        if (!select_) select_ = prepare("SELECT value FROM " + table + " WHERE area = ?");
        sqlite3_bind_int(select_, 1, area);
        return sum(select_);
    }

  private:
    static long sum(sqlite3_stmt *select) {
        long sum = 0;
        while (sqlite3_step(select) == SQLITE_ROW) sum += sqlite3_column_int(select, 0);
        // Ends the read and makes a kept statement ready for the next area.
        sqlite3_reset(select);
        return sum;
    }
    void run(const std::string &statement) {
        check(sqlite3_exec(database_, statement.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK,
              statement.c_str());
    }
    sqlite3_stmt *prepare(const std::string &statement) {
        sqlite3_stmt *prepared = nullptr;
        check(sqlite3_prepare_v2(database_, statement.c_str(), -1, &prepared, nullptr) == SQLITE_OK,
              statement.c_str());
        return prepared;
    }
    sqlite3 *database_ = nullptr;
    std::string inserted_;
    sqlite3_stmt *insert_ = nullptr, *select_ = nullptr;
};

// The order must follow the indices of times in measure; the array length and the loops adapt to
// the count.
constexpr const char *cases[] = {"256,000 inserts in key order, one transaction",
                                 "50,000 inserts in 5,000 transactions",
                                 "300 selects by key prefix among 32,768 rows", "one walk over 256,000 rows",
                                 "5,000 transactions of one row, 320 tables in memory"};
struct results {
    double times[std::size(cases)];
    long sum;  // of what was read: both must agree
};

template <class engine_type>
results measure() {
    const auto former = std::filesystem::current_path();
    const auto directory = former / "store_bench.tmp";
    std::filesystem::remove_all(directory);
    std::filesystem::create_directory(directory);
    std::filesystem::current_path(directory);
    results results{};
    {
        // The inner block closes the engine before its directory is left and deleted.
        engine_type engine;
        for (const char *table : {"LARGE", "SMALL", "SEARCHED"}) {
            engine.create(table);
            engine.commit();
        }
        results.times[0] = milliseconds([&] {
            // 256 areas of 1,000 numbers each, in ascending key order.
            for (int i = 0; i < 256000; ++i) engine.insert("LARGE", i / 1000, i);
            engine.commit();
        });
        results.times[1] = milliseconds([&] {
            for (int i = 0; i < 50000; ++i) {
                engine.insert("SMALL", i / 100, i);
                // Commits after i = 9, 19 and so on up to 49,999, so no insert is left uncommitted
                // when the timing ends.
                if (i % 10 == 9) engine.commit();
            }
        });
        // Filled outside the timing. Areas run from 0 to 327, so the 300 selects all find 100 rows
        // each; area 2 adds 200 to 299, which is 24,950.
        for (int i = 0; i < 32768; ++i) engine.insert("SEARCHED", i / 100, i);
        engine.commit();
        results.times[2] = milliseconds([&] {
            for (int i = 0; i < 300; ++i) results.sum += engine.sum("SEARCHED", i);
        });
        // This sum alone is 32,767,872,000, more than 32 bits hold.
        results.times[3] = milliseconds([&] { results.sum += engine.sum("LARGE"); });
        std::vector<std::string> tables;
        for (int i = 0; i < 320; ++i) engine.create(tables.emplace_back("TABLE" + std::to_string(i)));
        engine.commit();
        engine.bring_into_files();
        // Reads and writes each table once after the files were brought up to date, so that the
        // timed inserts run with all 320 in use. The tables are still empty when summed and add 0.
        for (const std::string &table : tables) {
            results.sum += engine.sum(table);
            engine.insert(table, 0, 0);
            engine.commit();
        }
        results.times[4] = milliseconds([&] {
            for (int i = 1; i <= 5000; ++i) {
                // Area 1 keeps clear of the row (0, 0) entered above, which would otherwise share
                // the key range.
                engine.insert("TABLE0", 1, i);
                engine.commit();
            }
        });
    }
    std::filesystem::current_path(former);
    std::filesystem::remove_all(directory);
    return results;
}

// The best of several rounds: the first pays for memory that the process never had before.
void keep_best(results &best, const results &round) {
    // A time of 0 means that nothing was kept yet, since main starts with zeroed results.
    for (std::size_t i = 0; i < std::size(cases); ++i)
        if (best.times[i] == 0 || round.times[i] < best.times[i]) best.times[i] = round.times[i];
    best.sum = round.sum;
}

}  // namespace

int main() {
    results ours{}, others{};
    for (int round = 0; round < 3; ++round) {
        keep_best(ours, measure<this_engine>());
        keep_best(others, measure<sqlite>());
    }
    check(ours.sum == others.sum, "comparing the rows read");
    // The last column is SQLite's time divided by the engine's: 2.0 means that SQLite took twice
    // as long.
    std::printf("%-48s %10s %10s %7s\n", "milliseconds", "engine", "SQLite", "times");
    for (std::size_t i = 0; i < std::size(cases); ++i)
        std::printf("%-48s %10.2f %10.2f %7.1f\n", cases[i], ours.times[i], others.times[i],
                    others.times[i] / ours.times[i]);
}

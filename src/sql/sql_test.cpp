/*
 * Checks the SQL layer from the outside, through sqlConnect, sql1, sql2 and table objects, against
 * real files in a temporary directory. The fixture commits six rows before each of its tests, and
 * the helper that walks a cursor turns a table's content into a short string of keys to compare.
 * Within a test the statements share one connection and one open transaction, so later
 * expectations build on earlier changes until a ROLLBACK. Other tests cut or compare the files
 * themselves to see what damage and commits do, and the last one feeds altered statements to the
 * parser.
 */
#include "sql/sql.h"
#include "base/byte.h"

#include <gtest/gtest.h>

#include "sql/cql_table.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// Its columns are called like words of the statements.
struct line_table : cql_table {
    // The declaration order is the column order: VALUES (3, 1) without a column list fills crystal
    // and then order. Moving a member changes what such statements mean. Together the two unique
    // columns form the key.
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint order{this, "order", unique};
    cql_char group{this, "group", 8};
    cql_int type{this, "type"};
    cql_double Right{this, "Right"};
    cql_date current{this, "current"};
    // No row of the fixture sets this column. Being secret, it is printed as "***" whatever its
    // value.
    cql_char code{this, "code", 4, secret};
    line_table() : cql_table("LINES") {}
};

// Gives each test its own directory, a connection and the table LINES with the committed keys 11
// 12 13 21 22 23, where 23 stands for crystal 2, order 3.
class statements : public testing::Test {
  protected:
    void SetUp() override {
        ASSERT_EQ(sqlConnect(".", "C856473371"), sql_done);
        line_table lines;
        ASSERT_EQ(lines.create_table(), sql_done);
        for (int crystal = 1; crystal <= 2; ++crystal) {
            for (int order = 1; order <= 3; ++order) {
                lines.crystal = static_cast<std::int16_t>(crystal);
                lines.order = static_cast<std::int16_t>(order);
                lines.group = std::string(order, 'a');
                // Gives 100001 to 200003, beyond 16 bits, so that a test can see such a number
                // being cut down for a small variable.
                lines.type = 100'000 * crystal + order;
                lines.Right = order + 0.5;
                lines.current = sql_date{2026, 12, byte(order), 0, 0, 0};
                ASSERT_EQ(lines.insert_row(), sql_done);
            }
        }
        // Without this commit a ROLLBACK in a test would take away the six rows too, and the table
        // with them.
        ASSERT_EQ(sql1("COMMIT WORK;"), sql_done);
    }
    // Some tests have disconnected by now, so this may be a second call; its answer is not looked
    // at.
    void TearDown() override { sqlDisconnect(); }

    // The keys of the rows that a condition accepts, as "11 12".
    static std::string found(const std::string &condition) {
        line_table row;
        std::string keys;
        // A refused DECLARE gives its code as the text, such as "-12311", so that tables of cases
        // can expect a refusal in the same field as keys. There is no cursor to release then.
        if (const int code = sql1(("DECLARE FOUND CURSOR FOR SELECT * FROM LINES " + condition).c_str()))
            return std::to_string(code);
        EXPECT_EQ(sql1("OPEN FOUND"), sql_done);
        // Stops at whatever is not sql_done, the end of the rows as well as sql_rows_lost. A
        // damaged table therefore still gives the keys read so far. The keys have two digits as
        // long as order stays below 10.
        while (sql2("FETCH FOUND INTO;", row) == sql_done)
            keys += (keys.empty() ? "" : " ") + std::to_string(10 * row.crystal + row.order);
        EXPECT_EQ(sql1("RELEASE FOUND"), sql_done);
        return keys;
    }

    // Built before SetUp and destroyed after TearDown, so the directory outlives the connection to
    // it.
    temporary_root root_;
};

TEST_F(statements, FindTheRowsOfTheirCondition) {
    // AND binds tighter than OR: "order >= 3 OR crystal = 1 AND order < 2" takes 13 and 23 by its
    // left side and 11 by its right. Numbers are compared in full: 65537 does not find order 1,
    // though its low 16 bits are 1, and 1.5 is not rounded to a crystal. Month 99 is refused, not
    // merely unmatched.
    constexpr struct {
        const char *condition, *keys;
    } cases[] = {
        {"", "11 12 13 21 22 23"},
        {"WHERE crystal=1", "11 12 13"},
        {"where CRYSTAL = 2 AND Order = 3;", "23"},
        {"WHERE order=3 and crystal = '2'", "23"},
        {"WHERE order > 1 AND order <= 2", "12 22"},
        {"WHERE order <> 2 AND crystal <> 1", "21 23"},
        {"WHERE order >= 3 OR crystal = 1 AND order < 2", "11 13 23"},
        {"WHERE ( order = 3 OR crystal = 1 ) AND (order < 3)", "11 12"},
        {"WHERE crystal = 1 AND (order = 1 OR (order = 3 AND type = 100003)) ", "11 13"},
        {"WHERE group = 'aa  '", "12 22"},
        {"WHERE group > 'a' AND group < 'aaa'", "12 22"},
        {"WHERE type = 200001", "21"},
        {"WHERE type = '200001'", "21"},
        {"WHERE order < 100000 AND order = 65537", ""},
        {"WHERE Right = 1.5 OR Right = 25e-1", "11 12 21 22"},
        {"WHERE crystal = 1.5", ""},
        {"WHERE current = [02122026000000]", "12 22"},
        {"WHERE current > [01122026235959] AND current < '03122026000000'", "12 22"},
        {"WHERE group = 'it''s'", ""},
        {"WHERE crystal = -1", ""},
        {"ORDER BY order, crystal", "11 21 12 22 13 23"},
        {"WHERE order <> 1 ORDER BY group", "12 22 13 23"},
        {"ORDER BY Right, crystal", "11 21 12 22 13 23"},
        {"ORDER BY current, crystal", "11 21 12 22 13 23"},
        {"WHERE nothing = 1", "-12311"},
        {"WHERE crystal = 'x'", "-12311"},
        {"WHERE current = [99992026000000]", "-12311"},
        {"ORDER BY nothing", "-12311"},
    };
    for (const auto &c : cases) {
        const std::string keys = found(c.condition);
        EXPECT_EQ(keys, c.keys) << c.condition;
        std::int32_t counted = 0;
        if (sql1(("SELECT COUNT(*) FROM LINES " + std::string(c.condition)).c_str(), {}, &counted) ==
            sql_done) {
            // Two digits a key and a blank between them: "11 12 13" has 8 characters, (8 + 1) / 3
            // = 3. No keys give (0 + 1) / 3 = 0.
            EXPECT_EQ(counted, (static_cast<int>(keys.size()) + 1) / 3) << c.condition;
        }
    }
}

TEST_F(statements, AnswerWithTheirCode) {
    // The order of the cases matters, as each starts from the table that the one before left. A
    // duplicate key undoes its own statement but not the transaction: setting order = 7 for the
    // three rows of crystal 1 answers -2, and the uncommitted 39 and 32 are still there. DROP
    // TABLE is undone by a rollback like other changes.
    constexpr struct {
        const char *statement;
        int code;
        const char *rows = "";  // the table afterwards, when the statement is to change it
    } cases[] = {
        {"INSERT INTO LINES VALUES (3, 1)", 0, "11 12 13 21 22 23 31"},
        {"insert into lines (ORDER, crystal) values ('2', 3) ;", 0, "11 12 13 21 22 23 31 32"},
        {"INSERT INTO LINES VALUES (1, 1, 'new')", -2},
        {"INSERT INTO LINES VALUES (4, 1, 'a', 1, 1, 0, 'a', 8)", -12311},
        {"INSERT INTO LINES (crystal) VALUES (4, 1)", -12311},
        {"INSERT INTO LINES (crystal, nothing) VALUES (4, 1)", -12311},
        {"INSERT INTO LINES VALUES (70000, 1)", -12311},
        {"INSERT INTO NOLINES VALUES (1)", -12030},
        {"SELECT * FROM LINES WHERE crystal = 1 AND order = 1", 0},
        {"SELECT crystal INTO FROM LINES WHERE crystal = 1", -12055},
        {"SELECT * FROM LINES WHERE crystal = 9", 100},
        {"SELECT nothing FROM LINES", -12311},
        {"SELECT * FROM NOLINES", -12030},
        {"DECLARE C CURSOR FOR SELECT * FROM NOLINES", -12030},
        {"DECLARE C CURSOR FOR SELECT COUNT(*) FROM LINES", -12311},
        {"UPDATE LINES SET order = 9 WHERE crystal = 3 AND order = 1", 0, "11 12 13 21 22 23 39 32"},
        {"UPDATE LINES SET order = 7 WHERE crystal = 1", -2, "11 12 13 21 22 23 39 32"},
        {"UPDATE LINES SET order = 7 WHERE crystal = 8", 100},
        {"UPDATE LINES SET nothing = 7 WHERE crystal = 8", -12311},
        {"DELETE FROM LINES WHERE crystal = 3 OR order = 2", 0, "11 13 21 23"},
        {"DELETE FROM LINES WHERE crystal = 3", 100},
        {"DELETE FROM LINES WHERE CURRENT OF NOCURSOR", -12311},
        {"ROLLBACK", 0, "11 12 13 21 22 23"},
        {"CLOSE NOCURSOR", 0},
        {"RELEASE NOCURSOR", 0},
        {"OPEN NOCURSOR", -12311},
        {"FETCH NOCURSOR INTO", -12311},
        {"DELETE FROM LINES", 0, ""},
        {"ROLLBACK WORK", 0, "11 12 13 21 22 23"},
        {"DROP TABLE LINES; ", 0, "-12030"},
        {"DROP TABLE LINES; ", -12030},
        {"rollback work;", 0, "11 12 13 21 22 23"},
        {"", -12311},
        {"CREATE TABLE X", -12311},
        {"COMMIT WORK; COMMIT", -12311},
        {"SELECT * FROM LINES WHERE", -12311},
        {"SELECT * FROM LINES WHERE (crystal = 1", -12311},
        {"SELECT * FROM LINES WHERE group = 'open", -12311},
        {"SELECT * FROM LINES WHERE crystal = 12a", -12311},
        {"SELECT * FROM LINES WHERE crystal = ?", -12311},
    };
    for (const auto &c : cases) {
        EXPECT_EQ(sql1(c.statement), c.code) << c.statement;
        // An empty text skips the comparison, which is also the default for cases that give no
        // rows.
        if (*c.rows) {
            EXPECT_EQ(found(""), c.rows) << c.statement;
        }
    }
    sqlDisconnect();
    EXPECT_EQ(sql1("COMMIT"), sql_not_connected);
}

TEST_F(statements, BindValuesAndFillVariables) {
    std::int32_t rows = 0;
    // 65535 is accepted for a 16-bit column, where 70000 is refused. Right and code are not named
    // and get no value here.
    EXPECT_EQ(sql1("INSERT INTO LINES (crystal, order, group, type, current) VALUES (?, ?, ?, ?, ?)",
                   {3, 65535, "it's a long one ", 7, sql_date{2030, 1, 2, 3, 4, 5}}, &rows),
              sql_done);
    EXPECT_EQ(rows, 1);

    // Each text needs room for its closing zero: 9 for the 8 characters of group, 15 for the 14
    // digits of a date. With 4, only "it'" is left.
    std::int16_t crystal, order, type;
    char group[9], shorter[4], current[15];
    double right;
    constexpr const char *select =
        "SELECT crystal, order, group, group, type, current, Right INTO FROM LINES "
        "WHERE order = ?";
    // The bound 65535 finds the row although the column reads back as -1.
    EXPECT_EQ(sql2(select, {crystal, order, group, shorter, type, current, right}, {65535}), sql_done);
    EXPECT_EQ(crystal, 3);
    EXPECT_EQ(order, -1);  // the same 16 bits
    EXPECT_STREQ(group, "it's a l");
    EXPECT_STREQ(shorter, "it'");
    EXPECT_EQ(type, 7);
    EXPECT_STREQ(current, "02012030030405");
    EXPECT_EQ(right, 0);

    // Of several rows the first comes all the same; a number too large for its variable does not change its
    // sign.
    EXPECT_EQ(sql2("SELECT type, crystal INTO FROM LINES", {type, crystal}), sql_several_rows);
    // The first row holds 100001, which becomes the largest 16-bit number.
    EXPECT_EQ(type, 32767);
    EXPECT_EQ(crystal, 1);
    // The count goes both to the variable and to rows: three rows of crystal 1 and the inserted
    // one of crystal 3.
    EXPECT_EQ(sql2("SELECT COUNT (*) INTO FROM LINES WHERE crystal <> ?", {crystal}, {2}, &rows), sql_done);
    EXPECT_EQ(crystal, 4);
    EXPECT_EQ(rows, 4);
    EXPECT_EQ(sql2("SELECT COUNT(*) INTO FROM LINES WHERE crystal = ?", {crystal}, {2}), sql_done);
    EXPECT_EQ(crystal, 3);
    // More variables than columns are refused; the reverse, more columns than variables, is
    // allowed.
    EXPECT_EQ(sql2("SELECT crystal INTO FROM LINES", {crystal, order}), sql_unknown_operation);
}

TEST_F(statements, AnUpdateThatChangesNothingWritesNothing) {
    const std::string journal = root_.read("SBDICTOP.SOS");
    std::int32_t rows = 0;
    // These are the values that row 11 already has. The row still counts as processed, so rows is
    // 1.
    EXPECT_EQ(sql1("UPDATE LINES SET type = 100001, group = 'a' WHERE crystal = 1 AND order = 1", {}, &rows),
              sql_done);
    EXPECT_EQ(rows, 1);
    EXPECT_EQ(sql1("COMMIT"), sql_done);
    // Comparing inside EXPECT_TRUE keeps a failure from printing the whole content of the file.
    EXPECT_TRUE(root_.read("SBDICTOP.SOS") == journal);
    // The counter-check: a real change must show in this file, or the equality above would prove
    // nothing.
    EXPECT_EQ(sql1("UPDATE LINES SET type = 1 WHERE crystal = 1 AND order = 1"), sql_done);
    EXPECT_EQ(sql1("COMMIT"), sql_done);
    EXPECT_FALSE(root_.read("SBDICTOP.SOS") == journal);
}

TEST_F(statements, CursorsWalkTheTableAsItWasOpened) {
    line_table row;
    std::int32_t rows = 0;
    {
        // This string is gone before OPEN, so the cursor must have taken its own copy of the text
        // at DECLARE.
        const std::string passing = "aaa";
        ASSERT_EQ(sql1("DECLARE c CURSOR FOR SELECT * FROM LINES WHERE group <> ? ORDER BY type", {passing}),
                  sql_done);
    }
    // A declared cursor without a current row, whether not yet opened or not yet fetched from,
    // answers 100. An undeclared name would be -12311.
    EXPECT_EQ(sql1("UPDATE LINES SET type = 1 WHERE CURRENT OF c"), sql_no_row);
    ASSERT_EQ(sql1("OPEN C"), sql_done);
    EXPECT_EQ(sql1("UPDATE LINES SET type = 1 WHERE CURRENT OF c"), sql_no_row);

    std::string walked;
    while (sql2("FETCH c INTO", row) == sql_done) {
        walked += ' ' + std::to_string(10 * row.crystal + row.order);
        if (row.order == 1) {
            // Changes the sort column and the key of the row under the cursor; neither may disturb
            // the rest of the walk.
            EXPECT_EQ(sql1("UPDATE LINES SET type = 1, order = 5 WHERE CURRENT OF C", {}, &rows), sql_done);
            EXPECT_EQ(rows, 1);
        } else {
            EXPECT_EQ(sql1("DELETE FROM LINES WHERE CURRENT OF C"), sql_done);
            EXPECT_EQ(sql1("DELETE FROM LINES WHERE CURRENT OF C"), sql_no_row);
        }
        // The new rows have an empty group and so meet the cursor's condition, yet they must not
        // turn up in this walk.
        EXPECT_EQ(sql1("INSERT INTO LINES VALUES (?, ?)", {row.crystal + 50, row.order}), sql_done);
    }
    // Rows 13 and 23 have the group 'aaa' and are left out; the others come by type, 100001 up to
    // 200002.
    EXPECT_EQ(walked, " 11 12 21 22");
    // The updated rows keep their place in the table: 15 comes before 13.
    EXPECT_EQ(found("WHERE crystal < 50"), "15 13 25 23");
    EXPECT_EQ(sql1("DELETE FROM LINES WHERE CURRENT OF C"), sql_no_row);

    // Opened again it begins anew, with the same value.
    ASSERT_EQ(sql1("OPEN C"), sql_done);
    ASSERT_EQ(sql2("FETCH C", row), sql_done);
    // OPEN takes a new view of the table. The inserted rows have type 0 and sort before the
    // updated ones with type 1, so crystal 51 comes first.
    EXPECT_EQ(row.crystal, 51);
    EXPECT_EQ(sql1("CLOSE C"), sql_done);
    EXPECT_EQ(sql2("FETCH C", row), sql_unknown_operation);
}

TEST_F(statements, TableObjectsWalkTheirTable) {
    line_table lines;
    EXPECT_EQ(lines.create_table(), sql_already_in_dictionary);
    sqlDisconnect();  // a walk needs no connection
    lines.order.set_filter(1, 2);
    lines.crystal.set_filter(4, 1);
    ASSERT_EQ(lines.open_data_file(), 0);
    std::string answers;
    // 0 is a row that passes the filters, 255 one that they reject and 256 the end, so a caller
    // must go on after 255. Of the six rows only the fifth, 22, passes both filters.
    int answer;
    while ((answer = lines.read_next_cql_row()) != 256) answers += std::to_string(answer) + ' ';
    EXPECT_EQ(answers, "255 255 255 255 0 255 ");
    EXPECT_EQ(lines.close_data_file(), 0);
    EXPECT_EQ(lines.insert_row(), sql_not_connected);

    // An older program's class: fewer columns, one of them narrower, one that the table never had.
    struct older_table : cql_table {
        // Columns are matched by name without regard to case. The third row's 'aaa' is cut to the
        // 2 characters of this member, and a column that the table lacks reads as 0.
        cql_char group{this, "GROUP", 2};
        cql_smallint newer{this, "newer"};
        cql_smallint order{this, "order"};
        cql_char code{this, "code", 4, secret};
        older_table() : cql_table("lines") {}
    } older;
    ASSERT_EQ(older.open_data_file(), 0);
    for (int i = 0; i < 3; ++i) ASSERT_EQ(older.read_next_cql_row(), 0);
    // Set in memory only, after the read, so that there is a value for print_row to hide.
    older.code = "1234";
    int printed = 0;
    const std::string line = printed_by([&] { printed = older.print_row(); });
    EXPECT_EQ(line, "GROUP=aa newer=0 order=3 code=***\n");
    // The answer of print_row is the number of characters printed, the line end included.
    EXPECT_EQ(printed, static_cast<int>(line.size()));

    struct missing_table : cql_table {
        missing_table() : cql_table("MISSING") {}
    } missing;
    EXPECT_EQ(missing.open_data_file(), -1);
    // Closing is accepted even though the open failed.
    EXPECT_EQ(missing.close_data_file(), 0);
}

TEST_F(statements, AColumnGivenToAnotherGivesItsValue) {
    line_table from, to;
    from.crystal = from.order = 7;
    from.group = "abc";
    to.order = from.crystal;
    to.group = from.group;
    // Changing the source afterwards shows that the assignments took values and did not tie the
    // columns together.
    from.crystal = 8;
    from.group = "d";
    EXPECT_EQ(from.order, 7);
    EXPECT_EQ(to.order, 7);
    EXPECT_STREQ(to.group, "abc");
}

TEST_F(statements, ATruncatedFileGivesItsWholeRows) {
    sqlDisconnect();
    const std::string file = root_.read("LINESM.dat");
    // Three bytes less leave the sixth row, 23, incomplete; the five before it are whole.
    root_.write("LINESM.dat", file.substr(0, file.size() - 3));
    ASSERT_EQ(sqlConnect(".", ""), sql_done);
    EXPECT_EQ(found(""), "11 12 13 21 22");
    line_table lines;
    ASSERT_EQ(lines.open_data_file(), 0);
    // The loss does not stop the file from being opened; it is told on closing, even when no row
    // was read.
    EXPECT_EQ(lines.close_data_file(), sql_rows_lost);
}

TEST_F(statements, ADictionaryThatLostRowsIsSaid) {
    sqlDisconnect();
    const std::string file = root_.read("SBDICTOPM.dat");
    root_.write("SBDICTOPM.dat", file.substr(0, file.size() - 3));
    // A damaged dictionary does not prevent the connection. The code stays sql_done and the
    // operator learns of it from the printed text alone.
    const std::string printed = printed_by([&] { EXPECT_EQ(sqlConnect(".", ""), sql_done); });
    EXPECT_TRUE(printed.starts_with("Database dictionnaries corrupted\n"));
}

TEST(connection, ChecksItsAuthorisationAndTheDirectory) {
    temporary_root root;
    // Eleven characters, one more than allowed. The directory has no dictionary either, so this
    // also shows that the length is checked first.
    EXPECT_EQ(sqlConnect(".", "12345678901"), sql_authorisation_too_long);
    // A table's data file alone does not make the directory a database.
    root.write("LINESM.dat", "");
    EXPECT_EQ(sqlConnect(".", "M1"), sql_no_dictionary);
    EXPECT_EQ(sqlConnect(".", "FORCE"), sql_done);
    EXPECT_EQ(sqlDisconnect(), sql_done);
}

// Whatever a statement looks like, it is run or refused.
TEST_F(statements, SurviveAnyText) {
    // The cursor statements are in the mix so that UPDATE ... WHERE CURRENT OF C can meet C
    // undeclared, declared, open or standing on a row.
    const std::string valid[] = {
        "SELECT crystal, order INTO FROM LINES WHERE (crystal = 1 OR order <> 2) AND group >= 'it''s' ORDER "
        "BY type;",
        "INSERT INTO LINES (crystal, order, group, Right, current) VALUES (-7, 12, 'abc', 1.5e3, "
        "[01022026030405]);",
        "UPDATE LINES SET type = 5, group = 'x' WHERE CURRENT OF C;",
        "UPDATE LINES SET order = 99999 WHERE crystal < 2 AND (order = 1 OR (type > 3 AND type <= 100000));",
        "DELETE FROM LINES WHERE current > [31122025235959] AND code = '' OR Right = .5;",
        "DECLARE C CURSOR FOR SELECT * FROM LINES WHERE crystal = 1 ORDER BY group, order;",
        "OPEN C;",
        "FETCH C INTO;",
    };
    // Includes numbers too large for 64 bits and for a double, a byte outside ASCII, and lone
    // quotes and brackets that leave a text or a date open.
    constexpr std::string_view pieces[] = {"'",     "(",    ")", ",",     ";",
                                           "[",     "]",    "?", "=",     "<",
                                           " AND ", " OR ", "*", "-",     "9999999999999999999999",
                                           "1e999", "\x80", " ", "order", "''"};
    // The fixed start makes a failure repeatable with the same build.
    std::uint32_t state = 20260101;
    const auto random = [&state](std::size_t below) {
        // Unsigned arithmetic wraps at 32 bits, as this generator needs. Its lowest bits repeat
        // after short periods, hence the shift by 8. The argument must not be 0; callers add 1 to
        // a size that may be.
        state = state * 1664525 + 1013904223;
        return (state >> 8) % below;
    };
    for (int i = 0; i < 30'000; ++i) {
        std::string text = valid[random(std::size(valid))];
        for (std::size_t changes = 1 + random(4); changes > 0; --changes) {
            // May equal the size, which erase and insert accept as the end; one more would throw.
            // Replacing a character needs a real position and checks for it.
            const std::size_t at = random(text.size() + 1);
            switch (random(4)) {
                case 0:
                    text.erase(at, random(12));
                    break;
                case 1:
                    text.insert(at, pieces[random(std::size(pieces))]);
                    break;
                case 2:
                    text.insert(at, text.substr(random(text.size() + 1), random(30)));
                    break;
                case 3:
                    // Gives 1 to 255. A zero would end the statement early, since it is passed as
                    // a C string.
                    if (at < text.size()) text[at] = static_cast<char>(1 + random(255));
                    break;
            }
        }
        const int code = sql1(text.c_str());
        // Of the positive codes only 100 is an answer.
        EXPECT_TRUE(code == 100 || code <= 0) << text;
        // Keeps the rows added and changed by the statements from piling up over 30,000 rounds.
        if (i % 100 == 0) sql1("ROLLBACK");
    }
    // Nesting this deep must end in a refusal and not exhaust the stack.
    EXPECT_EQ(sql1(("SELECT * FROM LINES WHERE " + std::string(100'000, '(')).c_str()),
              sql_unknown_operation);
    std::string many = "SELECT * FROM LINES WHERE crystal = 1";
    // A long chain without parentheses is not nesting and must run. It finds the single row 11,
    // hence sql_done and not sql_several_rows.
    for (int i = 0; i < 20'000; ++i) many += " AND order = 1";
    EXPECT_EQ(sql1(many.c_str()), sql_done);
}

}  // namespace

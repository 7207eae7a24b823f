#include "sql/sql.h"

#include <gtest/gtest.h>

#include "sql/cql_table.h"
#include "support/temporary_root.h"

namespace {

// Its columns are called like words of the statements.
struct line_table : cql_table {
    cql_smallint crystal{this, "crystal", unique};
    cql_smallint order{this, "order", unique};
    cql_char group{this, "group", 8};
    cql_int type{this, "type"};
    cql_double Right{this, "Right"};
    cql_date current{this, "current"};
    cql_char code{this, "code", 4, secret};
    line_table() : cql_table("LINES") {}
};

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
                lines.type = 100'000 * crystal + order;
                lines.Right = order + 0.5;
                lines.current = sql_date{2026, 12, static_cast<std::uint8_t>(order), 0, 0, 0};
                ASSERT_EQ(lines.insert_row(), sql_done);
            }
        }
        ASSERT_EQ(sql1("COMMIT WORK;"), sql_done);
    }
    void TearDown() override { sqlDisconnect(); }

    // The keys of the rows that a condition accepts, as "11 12".
    static std::string found(const std::string &condition) {
        line_table row;
        std::string keys;
        if (const int code = sql1(("DECLARE C CURSOR FOR SELECT * FROM LINES " + condition).c_str()))
            return std::to_string(code);
        EXPECT_EQ(sql1("OPEN C"), sql_done);
        while (sql2("FETCH C INTO;", row) == sql_done)
            keys += (keys.empty() ? "" : " ") + std::to_string(10 * row.crystal + row.order);
        EXPECT_EQ(sql1("RELEASE C"), sql_done);
        return keys;
    }

    temporary_root root_;
};

TEST_F(statements, FindTheRowsOfTheirCondition) {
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
        {"WHERE nothing = 1", "-12311"},
        {"WHERE crystal = 'x'", "-12311"},
        {"WHERE current = [99992026000000]", "-12311"},
        {"ORDER BY nothing", "-12311"},
    };
    for (const auto &c : cases) EXPECT_EQ(found(c.condition), c.keys) << c.condition;
}

}  // namespace

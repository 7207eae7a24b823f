// Tells whether a loader takes each field from its own column.
//
//   with_patterned_rows<qoscat_table>([](auto &row) { row.qos_cat_id = 3; },
//                                     [](const auto &row) {
//                                         ini_qoscat();
//                                         EXPECT_COPIED(pt_IPQoS[3], row, used_8021q, prio_8021q, v_id);
//                                     });
//
// The table holds one row of zeros and ones, several times over. No two columns have the same value each
// time, so that one that is taken for another shows. `settle` gives columns on which the loading depends
// their values.
#pragma once

#include <gtest/gtest.h>

#include <bit>
#include <functional>

#include "base/byte.h"
#include "sql/cql_table.h"
#include "support/shown.h"

template <class Table>
void with_patterned_rows(const std::function<void(Table &)> &settle,
                         const std::function<void(const Table &)> &check) {
    Table row;
    const table_definition &table = row.definition();
    const int times = static_cast<int>(std::bit_width(table.columns.size()));
    for (int time = 0; time < times; ++time) {
        SCOPED_TRACE(time);
        std::vector<std::uint8_t> image(table.row_length());
        for (std::size_t column = 0; column < table.columns.size(); ++column) {
            const bool is_text = table.columns[column].type == column_type::text;
            if (has_bit(static_cast<unsigned>(column) + 1, time))
                image[table.columns[column].offset] = is_text ? '1' : 1;
        }
        row.take_row(table, image.data());
        settle(row);
        sql1(("DELETE FROM " + table.table_name).c_str());
        ASSERT_EQ(row.insert_row(), sql_done);
        ASSERT_EQ(sql1("COMMIT WORK"), sql_done);
        check(row);
    }
}

// The fields of a record that have the names of their columns.
#define EXPECT_COPIED(record, row, ...) \
    EXPECT_COPIED_MORE(EXPECT_COPIED_MORE(EXPECT_COPIED_MORE(EXPECT_COPIED_EACH(record, row, __VA_ARGS__))))
#define EXPECT_COPIED_MORE(...) EXPECT_COPIED_AGAIN(EXPECT_COPIED_AGAIN(EXPECT_COPIED_AGAIN(__VA_ARGS__)))
#define EXPECT_COPIED_AGAIN(...) EXPECT_COPIED_ONCE(EXPECT_COPIED_ONCE(EXPECT_COPIED_ONCE(__VA_ARGS__)))
#define EXPECT_COPIED_ONCE(...) __VA_ARGS__
#define EXPECT_COPIED_EACH(record, row, name, ...)               \
    EXPECT_EQ(shown((record).name), shown((row).name)) << #name; \
    __VA_OPT__(EXPECT_COPIED_NEXT EXPECT_COPIED_NONE(record, row, __VA_ARGS__))
#define EXPECT_COPIED_NONE ()
#define EXPECT_COPIED_NEXT() EXPECT_COPIED_EACH

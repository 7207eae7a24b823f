// Damaged files, and what is repaired of them.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "sql/journal.h"
#include "sql/journal_changes.h"
#include "sql/sql.h"
#include "sql/store.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {

class repair : public testing::Test {
  protected:
    void SetUp() override {
        ASSERT_EQ(store_connect(false), 0);
        ASSERT_EQ(store_create_table(test_table()), 0);
        for (int i = 1; i <= 3; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", i)), 0);
        ASSERT_EQ(store_commit(), 0);
        store_disconnect();
    }
    void TearDown() override { store_disconnect(); }

    // What a killed process committed is still in the journal alone.
    static void commit_and_be_killed() {
        const pid_t writer = fork();
        if (writer == 0) {
            store_connect(false);
            store_insert("NUMBERS", row(4, "", 4));
            _exit(store_commit());
        }
        int status;
        ASSERT_EQ(waitpid(writer, &status, 0), writer);
        ASSERT_EQ(status, 0);
    }

    void damage(std::size_t place, char byte) {
        std::string file = root_.read("NUMBERSM.dat");
        file[place] = byte;
        root_.write("NUMBERSM.dat", file);
    }
    temporary_root root_;
    int code_ = 0;
};

TEST_F(repair, salvages_the_rows_behind_a_damaged_beginning) {
    commit_and_be_killed();
    damage(0, 'x');
    const int second_row = 24 + test_table().row_length();
    damage(second_row, 'x');

    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_read("NUMBERS", code_), nullptr);
    EXPECT_EQ(code_, sql_not_opened);
    const auto rows = store_salvage(test_table());
    EXPECT_EQ(values(rows), (std::vector{1, 3, 4}));

    EXPECT_EQ(store_replace_table(test_table(), 1), 0);
    for (int i = 0; i < rows->end(); ++i) {
        if (!rows->row(i)) continue;
        EXPECT_EQ(store_insert("NUMBERS", rows->row(i)), 0);
    }
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(values(), (std::vector{1, 3, 4}));
}

TEST_F(repair, finds_nothing_where_there_is_nothing) {
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_salvage(test_table("OTHER")), nullptr);
    table_definition wider = test_table();
    wider.add("more", column_type::real, 0, plain);
    EXPECT_EQ(store_salvage(wider), nullptr);
}

TEST_F(repair, makes_a_lost_dictionary_anew_with_what_the_journal_still_has) {
    commit_and_be_killed();
    for (const char *file : {"SBDICTOPM.dat", "SBDICTOPM.idx"}) ASSERT_EQ(std::remove(file), 0);
    ASSERT_EQ(store_connect(false), sql_no_dictionary);
    ASSERT_EQ(store_connect(true), 0);
    store_disconnect();  // must not take the tables for dropped ones
    ASSERT_EQ(store_connect(true), 0);

    EXPECT_EQ(store_renew_dictionary({test_table("ABSENT"), test_table()}), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(store_read("ABSENT", code_), nullptr);
    EXPECT_EQ(code_, sql_no_such_table);
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    EXPECT_EQ(store_connect(false), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3, 4}));
}

// Its commits have no place to go to. The others' must not wait for them in the journal for ever.
TEST_F(repair, leaves_out_a_table_that_nobody_describes) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("UNKNOWN")), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    const pid_t killed = fork();
    if (killed == 0) {
        store_connect(false);
        store_insert("UNKNOWN", row(1, "", 1));
        _exit(store_commit());
    }
    ASSERT_EQ(waitpid(killed, nullptr, 0), killed);
    ASSERT_EQ(std::remove("SBDICTOPM.dat"), 0);

    ASSERT_EQ(store_connect(true), 0);
    EXPECT_EQ(store_renew_dictionary({test_table()}), 0);
    EXPECT_EQ(store_commit(), 0);
    EXPECT_GT(root_.read("SBDICTOP.SOS").size(), 0u);
    store_disconnect();
    EXPECT_EQ(root_.read("SBDICTOP.SOS").size(), 0u);
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
}

TEST_F(repair, notices_the_file_of_another_table) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("OTHER")), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    root_.write("OTHERM.dat", root_.read("NUMBERSM.dat"));
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(values(store_read("OTHER", code_)), (std::vector{1, 2, 3}));
    EXPECT_EQ(code_, sql_rows_lost);
}

TEST_F(repair, takes_a_wrong_number_in_the_journal_for_damage) {
    const auto length = static_cast<std::uint16_t>(test_table().row_length());
    const struct {
        change_header change;
        std::string name;
    } wrong[] = {
        {{change_action::changed_rows, 7, length, -100000, 1}, "NUMBERS"},
        {{change_action::changed_rows, 7, length, 2147483646, 1}, "NUMBERS"},
        {{change_action::changed_rows, 7, length, 0, 2}, "NUMBERS"},
        {{change_action::changed_rows, 7, length, 0, -1}, "NUMBERS"},
        {{change_action{9}, 7, length, 0, 1}, "NUMBERS"},
        {{change_action::changed_rows, 4, length, 0, 1}, "../X"},
        {{change_action::changed_rows, 7, length, 1000000, 1}, "NUMBERS"},
    };
    const int directory = open(".", O_RDONLY);
    for (const auto &[change, name] : wrong) {
        journal forged;
        ASSERT_TRUE(forged.replace(directory));
        forged.write(&change, sizeof change);
        forged.write(name.data(), name.size());
        forged.write(row(9, "", 9).bytes.data(), length);
        ASSERT_TRUE(forged.commit(true));

        EXPECT_EQ(values(store_read("NUMBERS", code_)), (std::vector{1, 2, 3}));
        EXPECT_EQ(code_, sql_rows_lost) << change.first_row << ' ' << change.rows;
    }
    close(directory);
}

TEST_F(repair, tells_a_torn_end_of_the_journal_from_damage) {
    const int directory = open(".", O_RDONLY);
    for (const bool waits : {true, false})
        for (const std::size_t blocks : {2, 3}) {
            journal written;
            ASSERT_TRUE(written.replace(directory));
            written.write(std::string(10000, 'x').data(), 10000);
            ASSERT_TRUE(written.commit(waits));
            std::string bytes = root_.read(journal_name).substr(0, blocks * 4096);
            bytes.replace(0, 4096, 4096, '\0');
            root_.write(journal_name, bytes);
            EXPECT_EQ(store_journal_is_damaged(), waits && blocks == 3) << waits << blocks;
        }
    close(directory);
}

TEST_F(repair, writes_a_lost_index_again) {
    const std::string index = root_.read("NUMBERSM.idx");
    ASSERT_EQ(std::remove("NUMBERSM.idx"), 0);
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_rebuild_index("NUMBERS"), 0);
    EXPECT_EQ(root_.read("NUMBERSM.idx"), index);
    EXPECT_EQ(store_rebuild_index("OTHER"), sql_no_such_table);
}

}  // namespace

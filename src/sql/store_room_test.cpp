// How much of the disk the store takes: the journal, and the files of tables that are emptied.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/statvfs.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>

#include "sql/journal.h"
#include "sql/sql.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {

// Counted in blocks of 4096 bytes, as fstatvfs below tells them, so the pretended disk has 4 TiB.
constexpr fsblkcnt_t all_blocks = 1 << 30;
// The first goes out as f_bavail, what anybody may use. The sum of both goes out as f_bfree, so a
// test can show room that is there for root alone.
fsblkcnt_t free_blocks = all_blocks, blocks_for_root = 0;
bool tells_room = true;
std::function<void()> at_question;  // for the room: each checkpoint asks before it writes

}  // namespace

// Takes the place of the C library's in this test program.
extern "C" int fstatvfs(int, struct statvfs *status) noexcept {
    // Runs before the answer is filled in, so a test can change files at the very moment the store
    // asks for room, or change the numbers it is about to get.
    if (at_question) at_question();
    *status = {};
    status->f_frsize = 4096;
    // The call still succeeds, but with zero blocks in total as well as zero free. That total is
    // what tells this answer from a full disk, where f_blocks stays at all_blocks.
    if (!tells_room) return 0;
    status->f_blocks = all_blocks;
    status->f_bavail = free_blocks;
    status->f_bfree = free_blocks + blocks_for_root;
    return 0;
}

namespace {

class store_room : public testing::Test {
  protected:
    void SetUp() override { store_defer_sync(true); }
    // Disconnects first, while the test's own room settings still hold, and then puts them back,
    // since they are globals that outlive the test. at_question is not among them: a test that
    // sets it must clear it itself, before the locals its lambda refers to are gone.
    void TearDown() override {
        store_disconnect();
        store_defer_sync(false);
        free_blocks = all_blocks;
        blocks_for_root = 0;
        tells_room = true;
    }
    // Leaves the file of NUMBERS with 500 of 2000 rows, and this process connected.
    static void write_deleted_rows() {
        ASSERT_EQ(store_connect(false), 0);
        ASSERT_EQ(store_create_table(test_table("OTHER")), 0);
        ASSERT_EQ(store_insert("OTHER", row(1, "", 0)), 0);
        ASSERT_EQ(store_create_table(test_table()), 0);
        for (int i = 0; i < 2000; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", i)), 0);
        // Erasing does not renumber the rows behind, so the loop takes places 0 to 1499 and leaves
        // 1500 to 1999.
        for (int i = 0; i < 1500; ++i) ASSERT_EQ(store_erase("NUMBERS", i), 0);
        free_blocks = 100;  // the journal is written out soon
        std::uintmax_t longest = 0;
        // Goes on until a commit leaves the journal shorter than it was before, the sign that it
        // was written out. longest is 0 at first, so at least one commit is made, and the first
        // one also commits the rows of NUMBERS. The limit of 1000 ends the loop if the journal
        // never shrinks.
        for (int i = 0; std::filesystem::file_size(journal_name) >= longest; ++i) {
            ASSERT_LT(i, 1000);
            longest = std::filesystem::file_size(journal_name);
            ASSERT_EQ(store_update("OTHER", 0, row(1, "", i)), 0);
            ASSERT_EQ(store_commit(), 0);
        }
    }

    // GoogleTest calls TearDown before it destroys the fixture, so the store is disconnected while
    // this still exists.
    temporary_root root_;
};

// The data files must find room beside the old ones, or at least a shorter journal beside the present one.
TEST_F(store_room, the_journal_leaves_room_on_the_disk) {
    constexpr int block = 4096, commits = 1100;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    for (int i = 1; i <= 3; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", i)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    for (const int blocks : {0, 2, 50, 1 << 30}) {
        free_blocks = blocks;
        std::uintmax_t longest = 0;
        ASSERT_EQ(store_connect(false), 0);
        for (int i = 0; i < commits; ++i) {
            ASSERT_EQ(store_update("NUMBERS", i % 3, row(i % 3 + 1, "", i)), 0);
            ASSERT_EQ(store_commit(), 0);
            longest = std::max(longest, std::filesystem::file_size(journal_name));
        }
        // The limit follows the free room up to a fixed ceiling: 0 free blocks allow 4 blocks or
        // 16384 bytes, 50 allow 54, and 1 << 30 allows 1030, about 4.2 million bytes.
        EXPECT_LE(longest, block * std::min(blocks + 4, 1030)) << blocks << " free blocks";
        // Each row holds the last i that fell on it. The final i is 1099, and 1099 % 3 is 1, so
        // row 1 has 1099, row 0 has 1098 and row 2 has 1097.
        const std::vector<std::int32_t> expected = {commits - 2, commits - 1, commits - 3};
        EXPECT_EQ(values(), expected);
        store_disconnect();
        EXPECT_EQ(values(), expected);
    }
}

// The file of a repaired table is lost, and found again after the journal was made shorter.
TEST_F(store_room, a_shorter_journal_names_the_same_files) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    ASSERT_EQ(store_insert("NUMBERS", row(1, "", 1)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_replace_table(test_table(), 1), 0);
    ASSERT_EQ(store_insert("NUMBERS", row(1, "", 0)), 0);
    for (int i = 1; i <= 20; ++i) {
        ASSERT_EQ(store_update("NUMBERS", 0, row(1, "", i)), 0);
        ASSERT_EQ(store_commit(), 0);
    }
    const auto length = std::filesystem::file_size(journal_name);
    std::filesystem::rename("NUMBERSM.dat", "saved");
    // With no room and the table's file away, the disconnect cannot bring the data up to date, but
    // it can still drop the 19 older versions of the one row. Hence less than half the length is
    // expected.
    free_blocks = 0;
    store_disconnect();
    EXPECT_LT(std::filesystem::file_size(journal_name), length / 2);
    std::filesystem::rename("saved", "NUMBERSM.dat");
    ASSERT_EQ(store_connect(false), 0);
    int code;
    EXPECT_TRUE(store_read("NUMBERS", code));
    EXPECT_EQ(code, 0);
    EXPECT_EQ(values(), std::vector{20});
}

TEST_F(store_room, the_journal_is_written_out_where_the_disk_is_not_known_to_be_full) {
    // Adds one row in a session of its own and tells whether the disconnect left the journal
    // empty. It uses EXPECT because ASSERT returns without a value and would not compile in a
    // lambda that returns bool.
    const auto writes_out = [](int value) {
        EXPECT_EQ(store_connect(false), 0);
        EXPECT_EQ(store_insert("NUMBERS", row(value, "", value)), 0);
        EXPECT_EQ(store_commit(), 0);
        store_disconnect();
        return std::filesystem::file_size(journal_name) == 0;
    };
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    ASSERT_EQ(store_commit(), 0);
    tells_room = false;  // as some file systems of the network, which answer with zeros
    EXPECT_TRUE(writes_out(1));
    tells_room = true;
    free_blocks = 0;
    blocks_for_root = all_blocks;
    // All blocks are free but none for ordinary users, so the result depends on who runs the test.
    EXPECT_EQ(writes_out(2), geteuid() == 0);
    blocks_for_root = 4096;  // which not even he gets from some file systems
    EXPECT_FALSE(writes_out(3));
    // The third row was not written out, so it must be read from the journal.
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
}

// The rows that stay would go to the journal first, and could not leave it.
TEST_F(store_room, deleted_rows_stay_in_the_file_while_the_disk_is_full) {
    write_deleted_rows();
    ASSERT_EQ(store_update("OTHER", 0, row(1, "", -1)), 0);
    ASSERT_EQ(store_commit(), 0);
    const auto length = std::filesystem::file_size(journal_name);
    free_blocks = 0;
    store_disconnect();
    // Moving the 500 remaining rows together would have made the journal longer.
    EXPECT_LE(std::filesystem::file_size(journal_name), length);
    EXPECT_EQ(values().size(), 500u);
}

TEST_F(store_room, rows_deleted_on_a_full_disk_make_the_journal_shorter) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    for (int i = 0; i < 5000; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", i)), 0);
    ASSERT_EQ(store_commit(), 0);
    const auto length = std::filesystem::file_size(journal_name);
    for (int i = 1; i < 5000; ++i) ASSERT_EQ(store_erase("NUMBERS", i), 0);
    ASSERT_EQ(store_commit(), 0);
    free_blocks = 0;
    store_disconnect();
    // Of 5000 inserted rows only row 0 is left, so a journal rewritten with just what still counts
    // is far below a quarter.
    EXPECT_LT(std::filesystem::file_size(journal_name), length / 4);
    EXPECT_EQ(values(), std::vector{0});
}

TEST_F(store_room, a_damaged_file_with_deleted_rows_stays_as_it_is) {
    write_deleted_rows();
    const auto length = std::filesystem::file_size("NUMBERSM.dat") - 100;
    // Cuts off the end while the store is still connected, so the disconnect meets a file shorter
    // than it left it. It must neither shrink nor rebuild it, and the loss must still be reported
    // afterwards.
    std::filesystem::resize_file("NUMBERSM.dat", length);
    store_disconnect();
    EXPECT_EQ(std::filesystem::file_size("NUMBERSM.dat"), length);
    int code;
    store_read("NUMBERS", code);
    EXPECT_EQ(code, sql_rows_lost);
}

TEST_F(store_room, a_full_disk_gets_back_what_nobody_needs) {
    ASSERT_EQ(store_connect(false), 0);
    for (const char *name : {"NUMBERS", "OTHER"}) {
        ASSERT_EQ(store_create_table(test_table(name)), 0);
        ASSERT_EQ(store_insert(name, row(1, "", 1)), 0);
    }
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    const auto killed_processes = {"OTHERM.new", "OTHERM.idx.new", "SBDICTOP.new"};
    // Each temporary stream closes at the end of its statement, so the files are complete before
    // the store connects.
    for (const char *name : killed_processes) std::ofstream(name) << "left";
    free_blocks = 0;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_drop_table("NUMBERS"), 0);
    ASSERT_EQ(store_update("OTHER", 0, row(1, "", 2)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    for (const char *name : killed_processes) EXPECT_FALSE(std::filesystem::exists(name)) << name;
    EXPECT_FALSE(std::filesystem::exists("NUMBERSM.dat"));
    EXPECT_EQ(values("OTHER"), std::vector{2});
}

TEST_F(store_room, a_file_that_is_put_there_before_a_checkpoint_or_during_it_is_seen) {
    constexpr int rows = 20000;
    ASSERT_EQ(store_connect(false), 0);
    for (const char *name : {"NUMBERS", "OTHER"}) ASSERT_EQ(store_create_table(test_table(name)), 0);
    ASSERT_EQ(store_insert("NUMBERS", row(-1, "", -1)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();

    // The table's own file keeps nobody from writing the journal out, here at the commit.
    free_blocks = 100;
    ASSERT_EQ(store_connect(false), 0);
    for (int i = 0; i < rows; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", i)), 0);
    // The rename puts the same bytes under the old name as a different file, which a check of the
    // file's identity alone would take for a stranger.
    std::filesystem::copy_file("NUMBERSM.dat", "saved");
    std::filesystem::rename("saved", "NUMBERSM.dat");
    ASSERT_EQ(store_commit(), 0);
    EXPECT_EQ(std::filesystem::file_size(journal_name), 0u);
    EXPECT_EQ(values().size(), rows + 1u);

    // Another one is not overwritten.
    ASSERT_EQ(store_erase("NUMBERS", 0), 0);
    ASSERT_EQ(store_commit(), 0);
    const std::string other = root_.read("OTHERM.dat");
    // The foreign file appears only when the store asks for room, so a look at the file before
    // that question is not enough to protect it.
    at_question = [&] { root_.write("NUMBERSM.dat", other); };
    store_disconnect();
    at_question = nullptr;
    EXPECT_EQ(root_.read("NUMBERSM.dat"), other);
}

// Each of these transactions is longer than any journal, so that its commit brings the data files up to date.
TEST_F(store_room, a_large_table_that_is_emptied_gives_its_file_back) {
    // The filler alone makes 2100 * 32000, about 67 million bytes, against the ceiling of some 4.2
    // million that the first test sets for the journal.
    constexpr int rows = 2100;
    table_definition wide = test_table("WIDE");
    wide.add("filler", column_type::text, 32000, plain);
    std::string bytes(wide.row_length(), '\0');
    const auto insert = [&](int number) {
        // Overwrites only the columns at the front; the filler behind them stays zero bytes.
        bytes.replace(0, row(0, "", 0).bytes.size(), row(number, "", number).bytes);
        return store_insert("WIDE", reinterpret_cast<const std::uint8_t *>(bytes.data()));
    };
    for (const int kept : {0, 1}) {
        ASSERT_EQ(sqlConnect(".", ""), 0);
        ASSERT_EQ(store_create_table(wide), 0);
        for (int i = 0; i < rows; ++i) ASSERT_EQ(insert(i), 0);
        ASSERT_EQ(store_commit(), 0);
        // The cursor stands on row 1, which is erased in both rounds, whether kept is 0 or 1.
        EXPECT_EQ(sql1("DECLARE c CURSOR FOR SELECT * FROM WIDE WHERE first = 1"), 0);
        EXPECT_EQ(sql1("OPEN c"), 0);
        EXPECT_EQ(sql1("FETCH c"), 0);
        for (int i = kept; i < rows; ++i) ASSERT_EQ(store_erase("WIDE", i), 0);
        ASSERT_EQ(store_commit(), 0);
        // The new rows may take the places of erased ones, the cursor's included. The UPDATE must
        // then find no row instead of changing a newcomer. The rollback takes the three rows away
        // again, so that just the kept ones are counted.
        for (int i = 0; i < 3; ++i) EXPECT_EQ(insert(5000 + i), 0);
        EXPECT_EQ(sql1("UPDATE WIDE SET value = 9 WHERE CURRENT OF c"), sql_no_row);
        EXPECT_EQ(store_rollback(), 0);
        sqlDisconnect();
        EXPECT_LT(std::filesystem::file_size("WIDEM.dat"), 100000u) << kept << " rows kept";
        EXPECT_EQ(values("WIDE").size(), static_cast<std::size_t>(kept));
        ASSERT_EQ(store_connect(false), 0);
        ASSERT_EQ(store_drop_table("WIDE"), 0);
        ASSERT_EQ(store_commit(), 0);
        store_disconnect();
    }
}

}  // namespace

/*
 * Drives the store through its own functions and checks what it answers and what it leaves on
 * disk. Tests of the fixture start in a temporary directory with one committed table whose rows 0,
 * 1 and 2 hold the values 1, 2 and 3. They change it, commit or roll back, and often reconnect, so
 * that the values compared come from the files and not from the memory of the connection. Where a
 * second writer is needed, a forked process plays it. The last test goes below the store and uses
 * a journal directly.
 */
#include "sql/store.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <filesystem>

#include "sql/directory_copy.h"
#include "sql/journal.h"
#include "sql/sql.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {

class store : public testing::Test {
  protected:
    void SetUp() override {
        ASSERT_EQ(store_connect(false), 0);
        ASSERT_EQ(store_create_table(test_table()), 0);
        // The keys are (2, b), (1, a) and (2, a), so the order of insertion differs from that of
        // the keys.
        ASSERT_EQ(store_insert("NUMBERS", row(2, "b", 1)), 0);
        ASSERT_EQ(store_insert("NUMBERS", row(1, "a", 2)), 0);
        ASSERT_EQ(store_insert("NUMBERS", row(2, "a", 3)), 0);
        ASSERT_EQ(store_commit(), 0);
    }
    void TearDown() override { store_disconnect(); }
    void reconnect() {
        store_disconnect();
        ASSERT_EQ(store_connect(false), 0);
    }
    // As a member it is made before SetUp and destroyed after TearDown, so the connection is
    // opened and closed while the directory exists.
    temporary_root root_;
};

TEST_F(store, keeps_rows_in_order_of_insertion_and_finds_them_by_key) {
    // Blanks at the end do not count in a key, so "a " is the "a" of row 2. The next two lines
    // tell another row's key, which is refused, from the row's own, which is not.
    EXPECT_EQ(store_insert("NUMBERS", row(2, "a ", 9)), sql_duplicate_key);
    EXPECT_EQ(store_update("NUMBERS", 1, row(2, "b", 9)), sql_duplicate_key);
    EXPECT_EQ(store_update("NUMBERS", 1, row(1, "a", 9)), 0);
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    EXPECT_EQ(values(), (std::vector{1, 9, 3}));
    int code;
    const auto table = store_read("NUMBERS", code);
    // With one key column compared, rows 0 and 2 both match. They come by row number, though (2,
    // a) sorts before (2, b).
    EXPECT_EQ(table->find(row(2, "", 0), 1), (std::vector{0, 2}));
    EXPECT_EQ(table->find(row(2, "b", 0), 2), (std::vector{0}));
    EXPECT_EQ(table->find(row(2, "c", 0), 2), (std::vector<std::int32_t>{}));
}

TEST_F(store, undoes_an_open_transaction) {
    EXPECT_EQ(store_erase("NUMBERS", 0), 0);
    EXPECT_EQ(store_insert("NUMBERS", row(3, "", 4)), 0);
    EXPECT_EQ(store_create_table(test_table("OTHER")), 0);
    EXPECT_EQ(values(), (std::vector{2, 3, 4}));
    EXPECT_EQ(store_rollback(), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
    int code;
    EXPECT_EQ(store_read("OTHER", code), nullptr);
    EXPECT_EQ(code, sql_no_such_table);
    EXPECT_EQ(store_drop_table("NUMBERS"), 0);
    EXPECT_EQ(store_read("NUMBERS", code), nullptr);
    // The drop was never committed, so leaving the connection must undo it.
    reconnect();
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
}

TEST_F(store, leaves_a_held_table_as_it_was) {
    int code;
    // Whoever holds the table goes on seeing this state. Changes have to go to another image, even
    // when the table is dropped for good.
    const auto held = store_read("NUMBERS", code);
    EXPECT_EQ(store_erase("NUMBERS", 0), 0);
    EXPECT_EQ(store_insert("NUMBERS", row(3, "", 4)), 0);
    EXPECT_EQ(values(held), (std::vector{1, 2, 3}));
    EXPECT_EQ(store_drop_table("NUMBERS"), 0);
    EXPECT_EQ(store_commit(), 0);
    EXPECT_EQ(values(held), (std::vector{1, 2, 3}));
}

TEST_F(store, creates_and_drops_tables) {
    EXPECT_EQ(store_create_table(test_table("numbers")), sql_already_in_dictionary);
    EXPECT_EQ(store_drop_table("NUMBERS"), 0);
    EXPECT_EQ(store_drop_table("NUMBERS"), sql_no_such_table);
    EXPECT_EQ(store_create_table(test_table()), 0);
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    EXPECT_EQ(values(), std::vector<std::int32_t>{});
    int code;
    // end() counts deleted rows as well. Rows left over from the first definition would push it
    // above 3.
    EXPECT_EQ(store_read("SBDICTOP", code)->end(), 3) << "the dictionary does not grow";
}

TEST_F(store, refuses_a_table_that_has_no_place) {
    EXPECT_EQ(store_create_table(test_table("MORENUMBERS")), 0);
    // With "M" appended, both names end in the same ten characters, RENUMBERSM, and would share
    // their files.
    EXPECT_EQ(store_create_table(test_table("MANYMORENUMBERS")), sql_already_in_dictionary)
        << "the same files";
    EXPECT_EQ(store_create_table(test_table(std::string(33, 'X'))), sql_unknown_operation);
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    EXPECT_EQ(values("MORENUMBERS"), std::vector<std::int32_t>{});
}

TEST_F(store, does_not_grow_by_what_is_deleted) {
    int code;
    const auto before = store_read("NUMBERS", code);
    for (int i = 0; i < 2000; ++i) {
        ASSERT_EQ(store_insert("NUMBERS", row(9, std::to_string(i), i)), 0);
        // Three rows were there before, so the row just inserted has number i + 3.
        ASSERT_EQ(store_erase("NUMBERS", i + 3), 0);
    }
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    const auto after = store_read("NUMBERS", code);
    EXPECT_EQ(values(after), (std::vector{1, 2, 3}));
    EXPECT_EQ(after->end(), 3);
    // Another numbering tells those who kept row numbers from before that these no longer hold.
    // end() is 3 and not 2003, as the deleted rows are gone.
    EXPECT_NE(after->numbering(), before->numbering());
    EXPECT_EQ(after->find(row(2, "", 0), 1), (std::vector{0, 2}));
}

// A backup may give the journal a second name, under which it goes on when the next one takes its place.
TEST_F(store, notices_another_journal_whatever_became_of_the_former) {
    // The second name keeps the former journal alive, so it cannot be recognised as replaced by
    // having no name left.
    std::filesystem::create_hard_link("SBDICTOP.SOS", "BACKUP.SOS");
    const pid_t other = fork();
    if (other == 0) {
        store_disconnect();
        const bool done = store_connect(false) == 0 && store_update("NUMBERS", 0, row(2, "b", 7)) == 0 &&
                          store_commit() == 0;
        store_disconnect();
        _exit(done ? 0 : 1);
    }
    int status = 1;
    waitpid(other, &status, 0);
    ASSERT_EQ(status, 0);
    EXPECT_EQ(values(), (std::vector{7, 2, 3}));
    // Must go to the journal that is in place now. Written to the former one, the 8 would be
    // missing after the reconnection.
    EXPECT_EQ(store_update("NUMBERS", 1, row(1, "a", 8)), 0);
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    EXPECT_EQ(values(), (std::vector{7, 8, 3}));
}

TEST_F(store, leaves_the_files_that_root_writes_to_their_owner) {
    if (geteuid() != 0) GTEST_SKIP() << "only root could take them away";
    constexpr uid_t somebody = 65534;
    // Makes sure that the data file exists before its owner is changed.
    reconnect();
    for (const char *name : {"SBDICTOP.SOS", "NUMBERSM.dat"}) ASSERT_EQ(chown(name, somebody, somebody), 0);
    // This change makes root write the data file anew at the disconnection, and the new file must
    // get the owner of the old one.
    EXPECT_EQ(store_erase("NUMBERS", 0), 0);
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    for (const char *name : {"SBDICTOP.SOS", "NUMBERSM.dat"}) {
        struct stat status;
        ASSERT_EQ(stat(name, &status), 0);
        EXPECT_EQ(status.st_uid, somebody) << name;
    }
}

TEST_F(store, is_copied_with_whole_transactions_while_others_write) {
    std::filesystem::create_directory("inner");
    root_.write("inner/file", "content");
    // No usual umask gives this mode, so the copy can only have it from the original.
    ASSERT_EQ(chmod("inner/file", 0604), 0);
    const pid_t writer = fork();
    if (writer == 0) {
        alarm(60);
        store_defer_sync(true);
        for (int i = 0;; ++i) {
            // Disconnecting each time has the files replaced while they are being copied, not just
            // lengthened.
            store_disconnect();
            if (store_connect(false) != 0) _exit(1);
            // Both rows get the same number in one transaction. A copy in which they differ has
            // caught half of one; only the first state, with 2 and 3, may differ.
            for (const int number : {1, 2}) store_update("NUMBERS", number, row(number, "a", i));
            store_commit();
        }
    }
    const std::filesystem::path original = std::filesystem::current_path();
    for (int i = 0; i < 6; ++i) {
        copy_gaps gaps;
        EXPECT_EQ(store_copy("copy", gaps), 0);
        EXPECT_EQ(gaps.unreadable.size(), 0u);
        // The store works on the current directory, so the connection must go before the directory
        // changes.
        store_disconnect();
        std::filesystem::current_path("copy");
        const std::vector<std::int32_t> copied = values();
        ASSERT_EQ(copied.size(), 3u);
        EXPECT_TRUE(copied[1] == copied[2] || copied == (std::vector{1, 2, 3}));
        struct stat status;
        EXPECT_EQ(stat("inner/file", &status), 0);
        EXPECT_EQ(status.st_mode & 0777, 0604u);
        std::filesystem::current_path(original);
        if (i == 0) {
            EXPECT_EQ(store_copy("copy", gaps), sql_not_written);
            EXPECT_EQ(errno, EEXIST);
        }
        std::filesystem::remove_all("copy");
    }
    kill(writer, SIGKILL);
    waitpid(writer, nullptr, 0);
}

TEST_F(store, never_takes_a_journal_for_none_because_it_cannot_be_read) {
    store_disconnect();
    std::filesystem::rename("SBDICTOP.SOS", "kept");
    // A link to itself fails with another error than a missing file, and root's rights do not
    // help. The strict connection has to refuse, while the other one may read but not write.
    std::filesystem::create_symlink("SBDICTOP.SOS", "SBDICTOP.SOS");  // leads nowhere, for root as well
    EXPECT_EQ(store_connect(false), sql_not_opened);
    EXPECT_EQ(store_connect(true), 0);
    EXPECT_EQ(store_insert("NUMBERS", row(5, "", 5)), sql_not_written);
    std::filesystem::rename("kept", "SBDICTOP.SOS");
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
}

TEST_F(store, tells_a_lost_dictionary_from_a_fresh_directory) {
    store_disconnect();
    ASSERT_EQ(std::remove("SBDICTOPM.idx"), 0);
    EXPECT_EQ(store_connect(false), sql_no_dictionary);
    EXPECT_FALSE(store_connected());
    EXPECT_EQ(store_connect(true), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
    store_disconnect();
    // The journal and the files of NUMBERS are still there, so the directory is not a fresh one
    // and no empty dictionary may be made.
    ASSERT_EQ(std::remove("SBDICTOPM.dat"), 0);
    EXPECT_EQ(store_connect(false), sql_no_dictionary);
}

TEST_F(store, begins_a_new_journal_when_one_has_become_long) {
    constexpr int block = 4096, limit = 64 << 20;
    store_defer_sync(true);
    // 64 MiB in blocks of 4096 bytes are 16384 commits. At a block or more each they reach the
    // limit, and the journal must be down to 40960 bytes or less at the end.
    for (int i = 0; i < limit / block; ++i) {
        ASSERT_EQ(store_update("NUMBERS", 0, row(2, "b", i)), 0);
        ASSERT_EQ(store_commit(), 0);
    }
    store_defer_sync(false);
    EXPECT_LE(std::filesystem::file_size("SBDICTOP.SOS"), 10u * block);
    reconnect();
    EXPECT_EQ(values(), (std::vector{limit / block - 1, 2, 3}));
}

// An interrupt may end a commit halfway.
TEST(journal_file, keeps_nothing_of_an_abandoned_commit) {
    temporary_root root;
    const int directory = open(".", O_RDONLY);
    journal written, read;
    ASSERT_TRUE(written.lock(directory, 0));
    written.write("abandoned", 9);
    // Opening again drops the nine bytes that were written but not committed. Otherwise they would
    // become the beginning of the next transaction.
    written.open(directory);
    written.write("kept", 4);
    EXPECT_TRUE(written.commit(true));
    read.open(directory);
    std::string transaction;
    EXPECT_TRUE(read.read(transaction));
    EXPECT_EQ(transaction, "kept");
    EXPECT_FALSE(read.read(transaction));
    close(directory);
}

}  // namespace

// What the store makes of work that a fault has cut short, of what others do to its files meanwhile, and of
// strangers on the same host.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <functional>
#include <map>
#include <numeric>

#include "base/crash_guard.h"
#include "sql/cql_table.h"
#include "sql/journal.h"
#include "sql/journal_changes.h"
#include "sql/sql.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {

// The read at which a fault comes, counted down by pread: 1 means the next one, 0 none.
int reads_to_fault = 0;
// Grows with every pread in this process; a test sets it to 0 before the part that it measures.
std::size_t bytes_read = 0;
bool killed_at_link = false;
// Empty means off. Those that refer to a test's local variables must be emptied before these are
// gone.
std::function<void()> at_removal, at_data_file, at_sleep;
// Only grows, so the clock below does not run backwards between tests.
int seconds_slept = 0;

}  // namespace

// Takes the place of the C library's in this test program.
extern "C" ssize_t pread(int file, void *bytes, size_t length, off_t at) {
    // The counter is 0 when the fault comes, so later reads work again.
    if (reads_to_fault > 0 && --reads_to_fault == 0) trap();
    if (at_data_file && at == 0 && length < 4096) at_data_file();  // a block of the journal is longer
    // Goes to the kernel directly, since a call of pread would end up here again.
    const ssize_t done = syscall(SYS_pread64, file, bytes, length, at);
    // A failed read answers -1 and must not lower the sum.
    bytes_read += std::max<ssize_t>(done, 0);
    return done;
}
extern "C" int unlinkat(int directory, const char *name, int flags) noexcept {
    const int result = static_cast<int>(syscall(SYS_unlinkat, directory, name, flags));
    if (at_removal) at_removal();
    return result;
}
extern "C" int linkat(int from, const char *name, int to, const char *link, int flags) noexcept {
    // Leaves without destructors or cleaning up, as a kill would. The status 0 lets in_process
    // tell that this place was reached.
    if (killed_at_link) _exit(0);
    return static_cast<int>(syscall(SYS_linkat, from, name, to, link, flags));
}
// With `at_sleep` each sleep lasts a second, and takes no time.
extern "C" int nanosleep(const struct timespec *length, struct timespec *rest) {
    if (!at_sleep) return static_cast<int>(syscall(SYS_nanosleep, length, rest));
    // Counts one second whatever length was asked for. clock_gettime adds the sum, so code that
    // measures its waiting sees the time pass.
    ++seconds_slept;
    at_sleep();
    return 0;
}
extern "C" int clock_gettime(clockid_t clock, struct timespec *time) noexcept {
    const int result = static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    time->tv_sec += seconds_slept;
    return result;
}

namespace {

constexpr uid_t stranger = 65534;

// Runs `work` in a process of its own, and answers whether it ended well.
bool in_process(const std::function<bool()> &work) {
    const pid_t process = fork();
    if (process == 0) {
        // Kills a child that hangs, which then counts as a failure.
        alarm(60);
        // Runs no destructors. Work that does not call store_disconnect itself thus leaves its
        // commits in the journal, like a killed process.
        _exit(work() ? 0 : 1);
    }
    int status = 1;
    waitpid(process, &status, 0);
    return status == 0;
}

class store_faults : public testing::Test {
  protected:
    void SetUp() override {
        // Done in another process, so that the test's own store begins without anything in memory.
        // Each table has rows 0 to 2 with the keys and values 1 to 3; row(1, "", 10) has key 1 and
        // value 10, and `values` shows the 10.
        ASSERT_TRUE(in_process([] {
            bool done = store_connect(false) == 0;
            for (const char *name : {"FIRST", "SECOND"}) {
                done = done && store_create_table(test_table(name)) == 0;
                for (int i = 1; i <= 3; ++i) done = done && store_insert(name, row(i, "", i)) == 0;
            }
            return done && store_commit() == 0 && store_disconnect() == 0;
        }));
    }
    void TearDown() override { store_disconnect(); }

    temporary_root root_;
    int code_ = 0;
};

TEST_F(store_faults, a_replay_that_was_cut_short_is_done_anew) {
    std::map<std::string, std::string> files;
    // The state before the large commit. Every round below starts from these files and then gets
    // the journal with the commit.
    for (const char *name : {"FIRSTM.dat", "SECONDM.dat", journal_name}) files[name] = root_.read(name);
    ASSERT_TRUE(in_process([] {
        bool done = store_connect(false) == 0;
        for (const char *name : {"FIRST", "SECOND"})
            for (int i = 4; i <= 1000; ++i) done = done && store_insert(name, row(i, "", i)) == 0;
        return done && store_commit() == 0;  // and is killed
    }));
    std::vector<std::int32_t> expected(1000);
    std::iota(expected.begin(), expected.end(), 1);
    const std::string commit = root_.read(journal_name);
    // Even numbers test the reader, odd ones the writer, each with the fault at read cut / 2: 2
    // and 3 stand for the first read, 40 for the reader's twentieth.
    for (int cut = 2; cut <= 40; ++cut) {  // more reads than it takes, for a reader and for a writer
        for (const auto &[name, content] : files) root_.write(name, content);
        EXPECT_TRUE(in_process([&] {
            bool done = store_connect(false) == 0;
            // Written only after connecting, as store_connect would have replayed it before any
            // fault was set.
            root_.write(journal_name, commit);
            fault what;
            reads_to_fault = cut / 2;
            if (cut % 2 == 0)
                run_guarded([] { values("SECOND"); }, what);
            else
                run_guarded([] { store_begin(); }, what);
            // If the work took fewer reads than that, the rest of the count would strike in the
            // steps below.
            reads_to_fault = 0;
            // Puts the same row again: a change without effect on the rows, which needs the replay
            // to be completed first.
            done = done && store_update("FIRST", 0, row(1, "", 1)) == 0 && store_commit() == 0;
            return done && store_disconnect() == 0 && values("FIRST") == expected &&
                   values("SECOND") == expected;
        })) << "cut "
            << cut;
    }
}

TEST_F(store_faults, what_a_killed_writer_left_is_read_once_and_cut_off_by_the_next) {
    ASSERT_TRUE(in_process([] {
        bool done = store_connect(false) == 0;
        for (int i = 4; i <= 10000; ++i) done = done && store_insert("FIRST", row(i, "", i)) == 0;
        return done && store_commit() == 0;
    }));
    // Without its last block the transaction has no end, so none of its rows may appear.
    const std::size_t length = root_.read(journal_name).size() - 4096;
    std::filesystem::resize_file(journal_name, length);  // its last block is missing
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3}));
    bytes_read = 0;
    for (int i = 0; i < 10; ++i) EXPECT_EQ(values("SECOND"), (std::vector{1, 2, 3}));
    // Ten readings together cost less than reading the journal once; what the first look found out
    // about the remains is remembered.
    EXPECT_LT(bytes_read, length);

    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
    EXPECT_EQ(store_commit(), 0);
    // The new commit was not put behind the remains: the file is much shorter than what was left
    // of it.
    EXPECT_EQ(std::filesystem::file_size(journal_name), 4096u);
}

TEST_F(store_faults, a_change_that_a_fault_cuts_short_takes_its_transaction_with_it) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
    fault what;
    // The first use of SECOND has to read its file, so the fault strikes inside the change.
    reads_to_fault = 1;
    EXPECT_FALSE(run_guarded([] { store_insert("SECOND", row(4, "", 4)); }, what));
    // The transaction is lost already, although this row alone could be inserted. The commit
    // answers the same and ends it, and row 4 of FIRST is gone too.
    EXPECT_EQ(store_insert("SECOND", row(5, "", 5)), sql_not_written);
    EXPECT_EQ(store_commit(), sql_not_written);
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3}));
    EXPECT_EQ(values("SECOND"), (std::vector{1, 2, 3}));
}

TEST_F(store_faults, a_change_of_a_damaged_table_takes_its_transaction_with_it) {
    // Cuts the file to 50 bytes, so that rows are lost.
    root_.write("SECONDM.dat", root_.read("SECONDM.dat").substr(0, 50));
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
    EXPECT_EQ(store_insert("SECOND", row(4, "", 4)), sql_rows_lost);
    // FIRST is sound, but its transaction has failed with the change of SECOND.
    EXPECT_EQ(store_insert("FIRST", row(5, "", 5)), sql_rows_lost);
    EXPECT_EQ(store_commit(), sql_rows_lost);
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3}));
}

TEST_F(store_faults, a_run_that_survived_a_hardware_fault_changes_nothing_more) {
    EXPECT_TRUE(in_process([] {
        fault what;
        install_fault_handlers();
        const bool begun = store_connect(false) == 0 && store_insert("FIRST", row(4, "", 4)) == 0;
        run_guarded([] { raise(SIGSEGV); }, what);
        return begun && store_commit() == sql_not_written &&
               store_insert("FIRST", row(4, "", 4)) == sql_not_written && values("FIRST").size() == 3 &&
               store_disconnect() == 0;
    }));
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3}));
}

TEST_F(store_faults, a_table_file_that_was_put_back_is_not_overwritten) {
    const std::string backup = root_.read("FIRSTM.dat");
    ASSERT_TRUE(in_process([] {
        return store_connect(false) == 0 && store_update("FIRST", 0, row(1, "", 10)) == 0 &&
               store_insert("FIRST", row(4, "", 4)) == 0 && store_commit() == 0 && store_disconnect() == 0;
    }));
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(values("FIRST"), (std::vector{10, 2, 3, 4}));
    // The backup has neither the value 10 nor row 4, while the connected process still holds both
    // in memory.
    root_.write("FIRSTM.dat", backup);
    EXPECT_EQ(store_insert("FIRST", row(5, "", 5)), 0);
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    // The new row was added to the rows of the file that was put back. Writing the image in memory
    // over it would have given 10, 2, 3, 4 and 5.
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3, 5}));
}

TEST_F(store_faults, a_table_file_from_before_a_renumbering_gives_its_own_rows) {
    const std::string backup = root_.read("FIRSTM.dat");
    ASSERT_TRUE(in_process([] {
        bool done = store_connect(false) == 0;
        for (int i = 0; i < 1100; ++i)
            done = done && store_insert("FIRST", row(9, "", i)) == 0 && store_erase("FIRST", 3 + i) == 0;
        return done && store_erase("FIRST", 0) == 0 && store_commit() == 0 && store_disconnect() == 0;
    }));
    ASSERT_EQ(store_connect(false), 0);
    // Row 0 is now the one with key 2. In the backup row 0 has key 1, so replaying this commit
    // there would hit the wrong row.
    EXPECT_EQ(store_update("FIRST", 0, row(2, "", 20)), 0);
    EXPECT_EQ(store_commit(), 0);
    root_.write("FIRSTM.dat", backup);
    EXPECT_EQ(store_insert("FIRST", row(5, "", 5)), sql_rows_lost);
    store_disconnect();
    // The rows are those of the backup without the later change, and the code tells that commits
    // are lost.
    EXPECT_EQ(values(store_read("FIRST", code_)), (std::vector{1, 2, 3}));
    EXPECT_EQ(code_, sql_rows_lost);
}

// Writes the change straight into the journal, with no word on the file it belongs to. The 5 in
// the header is the length of the name that follows it.
bool commit_fourth_row(journal &writer) {
    const auto length = static_cast<std::uint16_t>(test_table().row_length());
    const change_header change{change_action::changed_rows, 5, length, 3, 1};
    writer.begin();
    writer.write(&change, sizeof change);
    writer.write("FIRST", 5);
    writer.write(row(4, "", 4).bytes.data(), length);
    return writer.commit(true);
}

// A former version did not say in the journal which file it had changed.
TEST_F(store_faults, the_commits_of_a_former_version_are_kept) {
    const int directory = open(".", O_RDONLY);
    journal former;
    ASSERT_TRUE(former.lock(directory, 0));
    ASSERT_TRUE(commit_fourth_row(former));
    former.unlock();
    close(directory);

    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3, 4}));
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_insert("FIRST", row(5, "", 5)), 0);
    EXPECT_EQ(store_commit(), 0);
    // Another process has only the files and the journal to go by, so both commits must be
    // readable there, before and after the disconnecting writes them to the file.
    EXPECT_TRUE(in_process([] { return values("FIRST") == std::vector{1, 2, 3, 4, 5}; }));
    store_disconnect();
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3, 4, 5}));
}

// Each writer that disconnects replaces the journal.
TEST_F(store_faults, a_reader_keeps_what_others_have_not_changed) {
    ASSERT_TRUE(in_process([] {
        bool done = store_connect(false) == 0;
        for (int i = 1000; i < 11000; ++i) done = done && store_insert("FIRST", row(i, "", i)) == 0;
        return done && store_commit() == 0 && store_disconnect() == 0;
    }));
    // Brings the large table into memory; the reading below is measured against that.
    EXPECT_EQ(values("FIRST").size(), 10003u);
    ASSERT_TRUE(in_process([] {
        return store_connect(false) == 0 && store_erase("SECOND", 0) == 0 && store_commit() == 0 &&
               store_disconnect() == 0;
    }));
    bytes_read = 0;
    EXPECT_EQ(values("FIRST").size(), 10003u);
    // Less than a byte for each row: FIRST came from memory, although the other writer has
    // replaced the journal.
    EXPECT_LT(bytes_read, 10000u);
    EXPECT_EQ(values("SECOND"), (std::vector{2, 3}));
}

// As another process does whose checkpoint then finds no room for the other tables.
TEST_F(store_faults, removed_files_of_many_dropped_tables_cost_one_reading_of_the_journal) {
    constexpr int tables = 30;
    const auto name = [](int i) { return "T" + std::to_string(i); };
    ASSERT_EQ(store_connect(false), 0);
    for (int i = 0; i < tables; ++i) ASSERT_EQ(store_create_table(test_table(name(i))), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    ASSERT_EQ(store_connect(false), 0);
    for (int i = 4; i < 10000; ++i) ASSERT_EQ(store_insert("FIRST", row(i, "", i)), 0);
    for (int i = 0; i < tables; ++i) ASSERT_EQ(store_drop_table(name(i)), 0);
    ASSERT_EQ(store_commit(), 0);
    // Done before disconnecting, so that the store finds the files of its dropped tables already
    // gone.
    for (int i = 0; i < tables; ++i) std::filesystem::remove(name(i) + "M.dat");
    const std::size_t length = root_.read(journal_name).size();
    bytes_read = 0;
    store_disconnect();
    // A reading of the journal for each table would come to 30 times its length.
    EXPECT_LT(bytes_read, 4 * length);
}

// Whoever reads a damaged table looks again when somebody has committed meanwhile: not for ever.
TEST_F(store_faults, a_damaged_table_is_read_beside_writers_that_come_and_go) {
    constexpr int most_writers = 200;
    const std::string whole = root_.read("FIRSTM.dat");
    int writers = 0;
    const auto read_beside_writers = [&] {
        // Runs whenever the beginning of a data file is read, so that somebody commits in the
        // middle of each attempt. The limit ends the test even if the reader would go on for ever.
        at_data_file = [&] {
            if (writers++ < most_writers)
                in_process([] {
                    // The child has inherited the hook, and its own reading would otherwise start
                    // further writers.
                    at_data_file = nullptr;
                    return store_connect(false) == 0 &&
                           store_update("SECOND", 0, row(1, "", getpid())) == 0 && store_commit() == 0 &&
                           store_disconnect() == 0;
                });
        };
        store_read("FIRST", code_);
        at_data_file = nullptr;
        // Answers the count and sets it back to 0 for the second use.
        return std::exchange(writers, 0);
    };
    // One byte less is enough to damage the table.
    root_.write("FIRSTM.dat", whole.substr(0, whole.size() - 1));
    EXPECT_LT(read_beside_writers(), most_writers);
    EXPECT_EQ(code_, sql_rows_lost);

    // Its commits keep the journal as it is, and it is read whole once more, not after every commit.
    root_.write("FIRSTM.dat", whole);
    ASSERT_TRUE(in_process([] {
        return store_connect(false) == 0 && store_insert("FIRST", row(4, "", 4)) == 0 && store_commit() == 0;
    }));
    // The file of another table, while the journal has a commit for the real one.
    root_.write("FIRSTM.dat", root_.read("SECONDM.dat"));
    EXPECT_LT(read_beside_writers(), most_writers);
    EXPECT_EQ(code_, sql_rows_lost);
}

TEST_F(store_faults, a_file_that_is_put_back_at_any_moment_of_a_reading_is_read) {
    constexpr int most_looks = 6;  // at data files
    const std::string whole = root_.read("FIRSTM.dat"), other = root_.read("SECONDM.dat");
    ASSERT_TRUE(in_process([] {
        return store_connect(false) == 0 && store_update("FIRST", 0, row(1, "", 9)) == 0 &&
               store_commit() == 0;
    }));
    // Each round puts the right file back at another look at a data file, from the first to the
    // sixth.
    for (int look = 1; look <= most_looks; ++look) {
        root_.write("FIRSTM.dat", other);
        EXPECT_TRUE(in_process([&] {
            // The first reading remembers the table as lost. The file then changes once more, so
            // that the second one has to look again.
            store_read("FIRST", code_);
            const bool was_lost = code_ == sql_rows_lost;
            root_.write("FIRSTM.dat", other.substr(0, 50));
            at_data_file = [&, looks = 0]() mutable {
                if (++looks != look) return;
                root_.write("new", whole);
                // Renaming replaces the file in one step: the reader meets the old or the new one,
                // not one half written.
                std::filesystem::rename("new", "FIRSTM.dat");
            };
            const auto found = store_read("FIRST", code_);
            // Either answer will do, depending on the moment: lost, or the right rows with the 9
            // from the journal. The value 1 without sql_rows_lost would mean that the commit was
            // silently left out.
            return was_lost && (code_ == sql_rows_lost || values(found) == std::vector{9, 2, 3});
        })) << "look "
            << look;
    }
}

TEST_F(store_faults, others_connect_while_the_index_of_the_dictionary_is_made_anew) {
    int asked[2], told[2];
    ASSERT_EQ(pipe(asked), 0);
    ASSERT_EQ(pipe(told), 0);
    const pid_t other = fork();
    if (other == 0) {
        alarm(60);
        // For each byte that comes in, the child connects once and answers whether it could. It
        // was forked before the hook was set, so its own removals ask nothing.
        for (char byte; read(asked[0], &byte, 1) == 1;) {
            byte = store_connect(false) == 0 ? 'y' : 'n';
            store_disconnect();
            if (write(told[1], &byte, 1) != 1) break;
        }
        _exit(0);
    }
    std::string answers;
    // Asks the other process at each removal of a file and waits for its answer, so that the
    // rebuilding stands still while the other connects.
    at_removal = [&] {
        char answer = '?';
        if (write(asked[1], "", 1) == 1 && read(told[0], &answer, 1) == 1) answers += answer;
    };
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_rebuild_index("SBDICTOP"), 0);
    at_removal = nullptr;
    EXPECT_EQ(answers, std::string(answers.size(), 'y'));
    // Without any answer the comparison above would hold for an empty string and prove nothing.
    EXPECT_NE(answers, "");
    // Closing the pipes would not end the child, which holds a writing end of its own.
    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    for (const int end : {asked[0], asked[1], told[0], told[1]}) close(end);
}

TEST_F(store_faults, files_blown_up_with_a_hole_give_their_rows) {
    for (const char *name : {"FIRSTM.dat", journal_name})
        std::filesystem::resize_file(name, std::uintmax_t{20} << 30);
    bytes_read = 0;
    const auto rows = store_read("FIRST", code_);
    EXPECT_EQ(code_, sql_rows_lost);
    EXPECT_EQ(values(rows), (std::vector{1, 2, 3}));
    // Less than 1 MiB was read, so the length of the files does not decide the cost.
    EXPECT_LT(bytes_read, 1u << 20);
}

// A row of it is as long as rows can be, so that it is full soon.
TEST_F(store_faults, a_full_table_takes_rows_in_the_place_of_deleted_ones) {
    table_definition wide = test_table("WIDE");
    // Takes the unique key away, since the test inserts the same row of zeros over and over.
    for (column_definition &column : wide.columns) column.marks = plain;
    wide.add("filler", column_type::text, 32000, plain);
    // With more than 32000 bytes a row this is below 16778, few enough to fill the table in a
    // test.
    const int most = (1 << 29) / wide.row_length();
    const std::string row(wide.row_length(), '\0');
    const auto insert = [&] {
        return store_insert("WIDE", reinterpret_cast<const std::uint8_t *>(row.data()));
    };
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(wide), 0);
    ASSERT_EQ(store_commit(), 0);
    for (int i = 0; i < most; ++i) ASSERT_EQ(insert(), 0);
    for (int i = 0; i < most / 2; ++i) ASSERT_EQ(store_erase("WIDE", i), 0);
    // The table has reached its last number, so these rows can only go where others were deleted.
    for (int i = 0; i < most / 2; ++i) ASSERT_EQ(insert(), 0) << i;

    // Of a transaction in which one row found no room, nothing is kept.
    EXPECT_EQ(insert(), sql_not_written);
    // The local string hides the function of the same name, hence the "::".
    EXPECT_EQ(store_update("FIRST", 0, ::row(1, "", 7)), sql_not_written);
    EXPECT_EQ(store_commit(), sql_not_written);
    // Filling and deleting belonged to the same transaction as the row that found no room, so the
    // table is as empty as when it was created.
    EXPECT_EQ(store_read("WIDE", code_)->end(), 0);
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3}));
    EXPECT_EQ(insert(), 0);
}

TEST_F(store_faults, a_table_that_is_emptied_again_and_again_does_not_grow) {
    ASSERT_EQ(store_connect(false), 0);
    for (int round = 0; round < 10; ++round) {
        // Keeps the rows as they were while the table changes, so the loop runs over a fixed
        // number of rows and knows which of them were deleted before.
        const auto held = store_read("FIRST", code_);
        for (int i = 0; i < held->end(); ++i)
            EXPECT_EQ(store_erase("FIRST", i), held->row(i) ? 0 : sql_no_row);
        for (int i = 0; i < 2000; ++i) ASSERT_EQ(store_insert("FIRST", row(i, "", i)), 0);
        ASSERT_EQ(store_commit(), 0);
    }
    const auto rows = store_read("FIRST", code_);
    EXPECT_EQ(rows->live_rows(), 2000);
    // The rounds insert 20000 rows in all. The numbers stay within twice the live ones only if the
    // places of deleted rows are given back.
    EXPECT_LE(rows->end(), 4000);
}

// The columns of the test rows as fields, needed to read the damaged file by a given form.
struct first_table : cql_table {
    cql_smallint first{this, "first", unique};
    cql_char second{this, "second", 4, unique};
    cql_int value{this, "value"};
    first_table() : cql_table("FIRST") {}
};

// The repair leaves out the first row, so that the others get other numbers.
TEST_F(store_faults, a_cursor_does_not_change_a_row_of_the_table_that_a_repair_has_made) {
    ASSERT_EQ(sqlConnect(".", ""), 0);
    ASSERT_EQ(sql1("DECLARE c CURSOR FOR SELECT * FROM FIRST WHERE first = 2"), 0);
    ASSERT_EQ(sql1("OPEN c"), 0);
    // The cursor now stands on the row with key 2, which has number 1.
    ASSERT_EQ(sql1("FETCH c"), 0);
    ASSERT_TRUE(in_process([] {
        // The child has inherited the connection and must give it up before it makes its own.
        store_disconnect();
        first_table table;
        table_damage damage;
        // Reads the first row without inserting it. The rows with keys 2 and 3 thus get the
        // numbers 0 and 1.
        bool done = store_connect(false) == 0 && table.open_damaged_data_file(damage) == 0 &&
                    table.replace_table() == 0 && table.read_next_cql_row() == 0;
        while (table.read_next_cql_row() == 0) done = done && table.insert_row() == 0;
        return done && store_commit() == 0 && store_disconnect() == 0;
    }));
    // Number 1 now belongs to the row with key 3. Going by the number alone would set its value to
    // 9; the changed numbering gives the cursor's row away as gone.
    EXPECT_EQ(sql1("UPDATE FIRST SET value = 9 WHERE CURRENT OF c"), sql_no_row);
    EXPECT_EQ(values("FIRST"), (std::vector{2, 3}));
    sqlDisconnect();
}

mode_t rights(const std::string &name) {
    struct stat status;
    return stat(name.c_str(), &status) == 0 ? status.st_mode & 0777 : 0;
}

TEST_F(store_faults, strangers_read_no_new_file_and_a_replaced_one_keeps_its_rights) {
    for (const auto &file : std::filesystem::directory_iterator("."))
        EXPECT_EQ(rights(file.path()) & 0007, 0u) << file.path();
    // A database of a former version, that somebody else reads.
    for (const char *name : {"SBDICTOPM.dat", journal_name, "FIRSTM.dat"}) ASSERT_EQ(chmod(name, 0644), 0);
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
    EXPECT_EQ(store_create_table(test_table("THIRD")), 0);
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    EXPECT_EQ(rights(journal_name), 0644u);
    EXPECT_EQ(rights("FIRSTM.dat"), 0644u);
    // A new file gets the narrow rights, even though those beside it are open to everybody.
    EXPECT_EQ(rights("THIRDM.dat"), 0640u);
}

// Root's journal belongs to the directory's owner, who can go on writing, and strangers cannot lock it.
TEST_F(store_faults, the_first_journal_is_for_all_who_may_write) {
    if (geteuid() != 0) GTEST_SKIP() << "only root can be somebody else";
    // Without dictionary and journal, the lock below has to make the first journal.
    std::filesystem::remove_all("SBDICTOPM.dat");
    ASSERT_EQ(unlink(journal_name), 0);
    const int directory = open(".", O_RDONLY);
    ASSERT_EQ(fchown(directory, stranger, stranger), 0);
    EXPECT_TRUE(journal().lock(directory, 0));
    struct stat status;
    ASSERT_EQ(stat(journal_name, &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0640u);
    // Made by root, but given to the owner of the directory.
    EXPECT_EQ(status.st_uid, stranger);
    close(directory);
}

TEST_F(store_faults, a_killed_maker_of_the_journal_leaves_nothing) {
    const int directory = open(".", O_RDONLY);
    const auto files = [] {
        return std::distance(std::filesystem::directory_iterator("."), std::filesystem::directory_iterator());
    };
    const auto before = files();
    ASSERT_EQ(unlink(journal_name), 0);
    EXPECT_TRUE(in_process([directory] {
        killed_at_link = true;
        // Not reached if all goes well, as linkat ends the process with 0. Were the journal made
        // without a link, the lock would succeed and the child would fail.
        return !journal().lock(directory, 0);
    }));
    // One less, for the journal that was removed: the killed maker has left no half-made file
    // under another name.
    EXPECT_EQ(files(), before - 1);
    EXPECT_TRUE(journal().lock(directory, 0));
    EXPECT_EQ(files(), before);
    close(directory);
}

TEST_F(store_faults, the_lock_follows_the_journal_that_replaces_another) {
    const int directory = open(".", O_RDONLY);
    journal writer, other;
    ASSERT_TRUE(writer.lock(directory, 0));
    ASSERT_TRUE(writer.replace(directory));
    // The lock must hold on the new file too; otherwise two writers could each hold a journal of
    // their own.
    EXPECT_FALSE(other.lock(directory, 20));
    EXPECT_EQ(errno, EWOULDBLOCK);
    writer.unlock();
    EXPECT_TRUE(other.lock(directory, 0));
    close(directory);
}

TEST_F(store_faults, who_may_only_read_can_keep_writers_out_but_cannot_write) {
    const int directory = open(".", O_RDONLY);
    ASSERT_EQ(chmod(journal_name, 0444), 0);
    EXPECT_TRUE(in_process([directory] {
        // Root may write in spite of the file's rights, so the child has to become somebody else.
        if (geteuid() == 0 && setuid(stranger) != 0) return false;
        journal reader, other, writer;
        // Two who only keep writers out do not hinder each other. The writer is refused for its
        // rights, not for the lock.
        return reader.lock(directory, 0, journal::to_keep_writers_out) &&
               other.lock(directory, 0, journal::to_keep_writers_out) && !writer.lock(directory, 0) &&
               errno == EACCES;
    }));
    ASSERT_EQ(chmod(journal_name, 0640), 0);
    journal reader, writer;
    ASSERT_TRUE(reader.lock(directory, 0, journal::to_keep_writers_out));
    EXPECT_FALSE(writer.lock(directory, 0));
    // Now that the rights allow writing, it is the reader's lock that refuses.
    EXPECT_EQ(errno, EWOULDBLOCK);
    close(directory);
}

// Somebody may take an empty file for something to clean away, or copy a saved one over it.
TEST_F(store_faults, a_commit_to_a_journal_that_was_removed_or_overwritten_is_refused) {
    // The journal as it was left by a disconnected writer, without any commit in it.
    const std::string empty = root_.read(journal_name);
    ASSERT_TRUE(in_process([] {
        return store_connect(false) == 0 && store_insert("SECOND", row(4, "", 4)) == 0 && store_commit() == 0;
    }));
    const std::string saved = root_.read(journal_name);
    ASSERT_EQ(store_connect(false), 0);
    for (const std::string &copy : {empty, saved}) {
        ASSERT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
        root_.write(journal_name, copy);
        // The copy is not the journal as this process has last seen it, so a commit would follow
        // upon something unknown. The next round shows that the store goes on after the refusal.
        EXPECT_EQ(store_commit(), sql_not_written);
        EXPECT_FALSE(store_journal_is_damaged());
    }
    ASSERT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
    // The process still has the removed file open. A commit into it would succeed and be lost, as
    // nobody else could find it.
    ASSERT_EQ(unlink(journal_name), 0);
    EXPECT_EQ(store_commit(), sql_not_written);
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3}));
    EXPECT_EQ(store_insert("FIRST", row(4, "", 4)), 0);
    EXPECT_EQ(store_commit(), 0);
    EXPECT_TRUE(in_process([] { return values("FIRST") == std::vector{1, 2, 3, 4}; }));
}

TEST_F(store_faults, a_file_that_is_put_over_a_finished_table_during_a_checkpoint_is_seen) {
    const std::string other = root_.read("FIRSTM.dat");
    ASSERT_TRUE(in_process([] {
        return store_connect(false) == 0 && store_insert("FIRST", row(4, "", 4)) == 0 && store_commit() == 0;
    }));
    const std::string commit = root_.read(journal_name);
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_begin(), 0);
    // Beginning makes this process a writer, so that disconnecting brings row 4 into the file.
    ASSERT_EQ(store_disconnect(), 0);
    ASSERT_NE(root_.read("FIRSTM.dat"), other);
    root_.write(journal_name, commit);  // as if killed before it has emptied the journal
    EXPECT_TRUE(in_process([&] {
        const bool done =
            store_connect(false) == 0 && store_insert("SECOND", row(4, "", 4)) == 0 && store_commit() == 0;
        // Puts the old file with three rows back when the checkpoint removes something, after
        // FIRST could be taken for finished.
        at_removal = [&] { root_.write("FIRSTM.dat", other); };
        store_disconnect();
        return done;
    }));
    // Row 4 is now in the journal alone, so the checkpoint must not have emptied it.
    EXPECT_EQ(values("FIRST"), (std::vector{1, 2, 3, 4})) << "the journal has lost the last one";
}

TEST_F(store_faults, an_emptied_table_stays_empty_when_its_lost_file_is_found) {
    const std::string lost = root_.read("FIRSTM.dat");
    ASSERT_EQ(store_connect(false), 0);
    for (int round = 0; round < 2; ++round) {
        for (int i = 0; i < 1100; ++i) ASSERT_EQ(store_insert("FIRST", row(100 + i, "", i)), 0);
        // The end is asked for once, and the loop goes down from the last row to 0. Each row must
        // still be live, so the deleted ones of the round before must have been removed.
        for (int i = store_read("FIRST", code_)->end(); i-- > 0;) ASSERT_EQ(store_erase("FIRST", i), 0);
        ASSERT_EQ(store_commit(), 0);
        // Without its file the table has only the journal to tell that it is empty.
        std::filesystem::remove("FIRSTM.dat");
    }
    root_.write("FIRSTM.dat", lost);
    ASSERT_EQ(store_begin(), 0);
    // The three rows of the old file must not come back to life, and the file is no damage either.
    EXPECT_EQ(values(store_read("FIRST", code_)), std::vector<std::int32_t>());
    EXPECT_EQ(code_, 0);
}

TEST_F(store_faults, a_commit_to_a_table_whose_missing_file_comes_back_is_refused) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("THIRD")), 0);
    ASSERT_EQ(store_insert("THIRD", row(1, "", 1)), 0);
    ASSERT_EQ(store_commit(), 0);
    ASSERT_EQ(store_erase("THIRD", 0), 0);
    // THIRD has been committed but has no file yet; a strange one appears in its place while a
    // change is open.
    root_.write("THIRDM.dat", root_.read("FIRSTM.dat"));
    EXPECT_EQ(store_commit(), sql_not_written);
    std::filesystem::remove("THIRDM.dat");
    // The refused commit has not deleted the row, which the journal gives again once the strange
    // file is gone.
    EXPECT_EQ(values("THIRD"), std::vector{1});
}

TEST_F(store_faults, the_lock_is_waited_for_as_long_as_others_commit) {
    const int directory = open(".", O_RDONLY);
    ASSERT_EQ(store_connect(false), 0);
    journal writer;
    // Keeps the store out although both are in the same process, so no second one is needed.
    ASSERT_TRUE(writer.lock(directory, 0));
    const int begin = seconds_slept;
    // Does nothing, but being set it makes each sleep count as a second without waiting.
    at_sleep = [] {};
    EXPECT_EQ(store_begin(), sql_locked);
    store_rollback();
    EXPECT_EQ(store_begin(), sql_locked);
    store_rollback();
    EXPECT_EQ(store_create_table(test_table("SECOND")), sql_already_in_dictionary);
    // The first store_begin waits the seven seconds; the second and the creation add none.
    EXPECT_EQ(seconds_slept - begin, 7) << "a second wait is of no use, nor one for a table that is there";

    // A commit by the holder makes waiting worthwhile again after the two refusals.
    EXPECT_TRUE(commit_fourth_row(writer));
    at_sleep = [&, ready = seconds_slept] {
        // The lock comes free after ten seconds, longer than the seven allowed without a commit.
        // The one after five starts the seven anew, so five more seconds are within them.
        if (seconds_slept == ready + 5) commit_fourth_row(writer);
        if (seconds_slept == ready + 10) writer.unlock();
    };
    EXPECT_EQ(store_begin(), 0);
    at_sleep = nullptr;
    close(directory);
}

TEST_F(store_faults, an_interrupt_ends_the_wait_for_the_lock) {
    const int directory = open(".", O_RDONLY);
    journal writer;
    ASSERT_TRUE(writer.lock(directory, 0));
    EXPECT_TRUE(in_process([directory] {
        // Must come before the signal, which would otherwise end the process by its default
        // action.
        install_fault_handlers();
        raise(SIGTERM);
        // Replaces the 60 seconds of in_process: if the signal did not end the wait, the child
        // would be killed after five and the test would fail.
        alarm(5);
        return !journal().lock(directory, 10000) && errno == EINTR;
    }));
    close(directory);
}

}  // namespace

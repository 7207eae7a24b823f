// Damaged files, and what is repaired of them.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstring>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "sql/journal.h"
#include "sql/journal_changes.h"
#include "sql/sql.h"
#include "sql/store.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {

// Each test begins without a connection, with the rows 1, 2 and 3 committed to NUMBERS and brought
// into its data file by the disconnect.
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
    static void commit_and_be_killed() { commit_elsewhere(false); }
    // Commits row 4 from a process of its own. _exit() runs no destructors or exit handlers, so
    // without `disconnects` the commit stays in the journal; with it, the child brings the data
    // files up to date first.
    static void commit_elsewhere(bool disconnects) {
        const pid_t writer = fork();
        if (writer == 0) {
            store_connect(false);
            store_insert("NUMBERS", row(4, "", 4));
            const int code = store_commit();
            _exit(disconnects ? store_disconnect() : code);
        }
        int status;
        ASSERT_EQ(waitpid(writer, &status, 0), writer);
        // The child ends with the code of its last step, so a commit or disconnect that failed
        // there shows here.
        ASSERT_EQ(status, 0);
    }

    // What dbforge does with a damaged table.
    static void recover(const std::string &name) {
        // The rows are salvaged before the table is replaced, since they are what fills it again.
        // The new table gets a numbering one above the salvaged one.
        const auto rows = store_salvage(test_table(name));
        ASSERT_NE(rows, nullptr);
        ASSERT_EQ(store_replace_table(test_table(name), rows->numbering() + 1), 0);
        for (int i = 0; i < rows->end(); ++i) {
            // A row that could not be salvaged is null, and its number is passed over.
            if (!rows->row(i)) continue;
            ASSERT_EQ(store_insert(name, rows->row(i)), 0);
        }
        ASSERT_EQ(store_commit(), 0);
    }

    void reconnect() {
        store_disconnect();
        ASSERT_EQ(store_connect(false), 0);
    }

    // Changes one byte of the data file; `place` must lie inside it.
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
    // The rows begin at byte 24, so one row length further is the first byte of the second row.
    const int second_row = 24 + test_table().row_length();
    damage(second_row, 'x');

    ASSERT_EQ(store_connect(false), 0);
    // An ordinary read refuses the table as a whole, while salvaging still gets at its rows.
    EXPECT_EQ(store_read("NUMBERS", code_), nullptr);
    EXPECT_EQ(code_, sql_not_opened);
    const auto rows = store_salvage(test_table());
    // Row 2 is lost with its damaged byte. Row 4 was never in the data file and comes from the
    // journal.
    EXPECT_EQ(values(rows), (std::vector{1, 3, 4}));

    EXPECT_EQ(store_replace_table(test_table(), 1), 0);
    for (int i = 0; i < rows->end(); ++i) {
        if (!rows->row(i)) continue;
        EXPECT_EQ(store_insert("NUMBERS", rows->row(i)), 0);
    }
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    ASSERT_EQ(store_connect(false), 0);
    // Read after a new connection, so that the rows must have come through the files and not from
    // memory.
    EXPECT_EQ(values(), (std::vector{1, 3, 4}));
}

TEST_F(repair, finds_nothing_where_there_is_nothing) {
    ASSERT_EQ(store_connect(false), 0);
    // There is no table of this name, and so nothing to salvage.
    EXPECT_EQ(store_salvage(test_table("OTHER")), nullptr);
    // One more column makes a definition that the file of NUMBERS does not fit. Its rows must not
    // be read as if they had that column.
    table_definition wider = test_table();
    wider.add("more", column_type::real, 0, plain);
    EXPECT_EQ(store_salvage(wider), nullptr);
}

TEST_F(repair, makes_a_lost_dictionary_anew_with_what_the_journal_still_has) {
    commit_and_be_killed();
    for (const char *file : {"SBDICTOPM.dat", "SBDICTOPM.idx"}) ASSERT_EQ(std::remove(file), 0);
    // Without a dictionary an ordinary connection is refused. Only `true` allows one, so that the
    // dictionary can be made anew.
    ASSERT_EQ(store_connect(false), sql_no_dictionary);
    ASSERT_EQ(store_connect(true), 0);
    store_disconnect();  // must not take the tables for dropped ones
    ASSERT_EQ(store_connect(true), 0);

    // ABSENT is described but has no file, so it must not become a table. NUMBERS has its file,
    // and row 4 in the journal.
    EXPECT_EQ(store_renew_dictionary({test_table("ABSENT"), test_table()}), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(store_read("ABSENT", code_), nullptr);
    EXPECT_EQ(code_, sql_no_such_table);
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    // The ordinary connection works again, which shows that the new dictionary has reached the
    // disk.
    EXPECT_EQ(store_connect(false), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3, 4}));
}

// Its commits have no place to go to. The others' must not wait for them in the journal for ever.
TEST_F(repair, leaves_out_a_table_that_nobody_describes) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("UNKNOWN")), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    // The child commits to UNKNOWN and ends without disconnecting, so that its row is in the
    // journal alone when the dictionary is lost.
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
    // The commit alone leaves the journal filled. The disconnect must then empty it, although the
    // row of UNKNOWN has no table to go to.
    EXPECT_GT(root_.read("SBDICTOP.SOS").size(), 0u);
    store_disconnect();
    EXPECT_EQ(root_.read("SBDICTOP.SOS").size(), 0u);
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(values(), (std::vector{1, 2, 3}));
}

// Another table, of which commits wait in the journal and the file is damaged, keeps the journal from a
// checkpoint.
TEST_F(repair, a_file_that_is_put_over_a_table_of_the_journal_shows_and_stays) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("OTHER")), 0);
    for (int i = 1; i <= 2; ++i) ASSERT_EQ(store_insert("OTHER", row(i, "", i)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    const std::string whole = root_.read("NUMBERSM.dat"), other = root_.read("OTHERM.dat");
    // Without its last byte the last row is incomplete: `cut` holds the rows 1 and 2 of the three
    // in `whole`.
    const std::string cut = whole.substr(0, whole.size() - 1), dictionary = root_.read("SBDICTOPM.dat");
    const auto repair_it = [] { recover("NUMBERS"); };
    const auto create = [] { EXPECT_EQ(store_create_table(test_table()), 0); };
    const auto create_and_fill = [create] {
        create();
        EXPECT_EQ(store_insert("NUMBERS", row(7, "", 7)), 0);
    };
    const auto renew_dictionary = [] {
        EXPECT_EQ(store_insert("NUMBERS", row(7, "", 7)), 0);
        EXPECT_EQ(store_commit(), 0);
        EXPECT_EQ(store_renew_dictionary({test_table("OTHER"), test_table()}), 0);
    };
    const auto drop = [] { EXPECT_EQ(store_drop_table("NUMBERS"), 0); };

    // In the first case the file is found cut, and the repair keeps 1 and 2. Then `whole` is put
    // over it, and its rows 1, 2 and 3 are shown. A dropped table shows nothing, since a file
    // alone does not bring it back.
    const struct {
        const char *name;
        std::string found;  // the data file at first; empty: none
        std::function<void()> renew;
        std::vector<std::int32_t> renewed;
        std::string put;  // the file that somebody puts there then
        std::vector<std::int32_t> shown;
    } cases[] = {
        {"repaired", cut, repair_it, {1, 2}, whole, {1, 2, 3}},
        {"repaired without damage", whole, repair_it, {1, 2, 3}, other, {1, 2}},
        {"created", "", create, {}, whole, {1, 2, 3}},
        {"created and filled", "", create_and_fill, {7}, cut, {1, 2}},
        {"in a new dictionary", whole, renew_dictionary, {1, 2, 3, 7}, other, {1, 2}},
        {"dropped", whole, drop, {}, cut, {}},
    };
    for (const auto &[name, found, renew, renewed, put, shown] : cases) {
        SCOPED_TRACE(name);
        // Each case starts from the same files. The journal is empty as well, which the case
        // before has checked at its end.
        root_.write("SBDICTOPM.dat", dictionary);
        root_.write("NUMBERSM.dat", found);
        // An empty text stands for no file, so the empty one that was just written is removed.
        if (found.empty()) std::remove("NUMBERSM.dat");
        root_.write("OTHERM.dat", other);
        ASSERT_EQ(store_connect(false), 0);
        EXPECT_EQ(store_insert("OTHER", row(3, "", 3)), 0);
        EXPECT_EQ(store_commit(), 0);
        // Cut after the commit of row 3, so that the journal must keep this row until OTHER is
        // repaired.
        root_.write("OTHERM.dat", other.substr(0, other.size() - 1));
        renew();
        EXPECT_EQ(store_commit(), 0);
        reconnect();
        EXPECT_EQ(values(), renewed);

        root_.write("NUMBERSM.dat", put);
        reconnect();
        const auto rows = store_read("NUMBERS", code_);
        // The rows of the strange file are shown, but with a code that says that others are lost.
        // The dropped table is simply not there.
        EXPECT_EQ(code_, rows ? sql_rows_lost : sql_no_such_table);
        EXPECT_EQ(values(rows), shown);
        // With OTHER repaired, nothing keeps the journal from a checkpoint any more. The
        // disconnect must still leave the strange file of NUMBERS as it is.
        recover("OTHER");
        store_disconnect();
        EXPECT_EQ(root_.read("NUMBERSM.dat"), put);

        ASSERT_EQ(store_connect(false), 0);
        // Repairing NUMBERS accepts the file that was put there, after which the journal can be
        // emptied.
        recover("NUMBERS");
        store_disconnect();
        EXPECT_EQ(root_.read(journal_name), "");
        // The dropped table differs from what was shown: salvaging its cut file brings it back
        // with the rows 1 and 2.
        EXPECT_EQ(values(store_read("NUMBERS", code_)), (put == cut ? std::vector{1, 2} : shown));
        EXPECT_EQ(code_, 0);
    }
}

// The transaction has used the table before, and its commit brings the data files up to date.
TEST_F(repair, a_file_that_is_put_there_during_a_transaction_stays) {
    // 4 MiB are 1024 blocks of 4096 bytes. A small commit takes one block, so 1023 of them stop
    // just short of that, and the commit of the case reaches it.
    constexpr int commits_before = (4 << 20) / 4096 - 1;
    // `put` has three rows and `present`, read after another commit, has four, so the two files
    // can be told apart.
    const std::string put = root_.read("NUMBERSM.dat"), dictionary = root_.read("SBDICTOPM.dat");
    commit_elsewhere(true);
    const std::string present = root_.read("NUMBERSM.dat");
    const auto insert = [] { EXPECT_EQ(store_insert("NUMBERS", row(5, "", 5)), 0); };
    const auto empty = [] {
        // The 4 rows of `present` and the 1023 inserted ones make 1027, numbered from 0 to 1026.
        for (int i = 0; i < commits_before + 4; ++i) EXPECT_EQ(store_erase("NUMBERS", i), 0);
    };
    const auto drop = [] { EXPECT_EQ(store_drop_table("NUMBERS"), 0); };
    const struct {
        const char *name;
        std::function<void()> change;
        bool is_put;
    } cases[] = {{"nothing put", insert, false},
                 {"over a changed table", insert, true},
                 {"over an emptied one", empty, true},
                 {"over a dropped one", drop, true}};
    for (const auto &[name, change, is_put] : cases) {
        SCOPED_TRACE(name);
        root_.write("SBDICTOPM.dat", dictionary);
        root_.write("NUMBERSM.dat", present);
        ASSERT_EQ(store_connect(false), 0);
        store_defer_sync(true);
        for (int i = 0; i < commits_before; ++i) {
            ASSERT_EQ(store_insert("NUMBERS", row(10 + i, "", i)), 0);
            ASSERT_EQ(store_commit(), 0);
        }
        change();
        // Put there after the table was used and before the commit, which must notice that the
        // file is no longer the one that it knows.
        if (is_put) root_.write("NUMBERSM.dat", put);
        EXPECT_EQ(store_commit(), 0);
        EXPECT_EQ(root_.read("NUMBERSM.dat") == put, is_put);
        // Where nothing was put, an empty journal shows that the commit has indeed brought the
        // data files up to date.
        EXPECT_TRUE(is_put || root_.read(journal_name).empty());
        store_defer_sync(false);
        reconnect();
        // Disconnecting and connecting again must not write over the strange file either.
        EXPECT_EQ(root_.read("NUMBERSM.dat") == put, is_put);
        store_disconnect();
        // The journal may still hold commits that the strange file kept back. They must not reach
        // the next case.
        root_.write(journal_name, "");
    }
}

// The file is there already when the journal is replayed.
TEST_F(repair, a_checkpoint_that_was_killed_has_put_no_strange_file_there) {
    ASSERT_EQ(store_connect(false), 0);
    recover("NUMBERS");
    EXPECT_EQ(store_create_table(test_table("OTHER")), 0);
    EXPECT_EQ(store_insert("OTHER", row(5, "", 5)), 0);
    EXPECT_EQ(store_commit(), 0);
    // Saved before the disconnect empties the journal, and put back after it. The files are then
    // as if a process had been killed after writing the data files and before emptying the
    // journal.
    const std::string journal = root_.read(journal_name);
    store_disconnect();
    root_.write(journal_name, journal);
    for (const char *name : {"OTHER", "NUMBERS"}) {
        // OTHER has its one row and NUMBERS its three. The code 0 shows that the files are known
        // as the journal's own and not taken for somebody else's.
        EXPECT_EQ(values(store_read(name, code_)).size(), name[0] == 'O' ? 1u : 3u);
        EXPECT_EQ(code_, 0);
    }
    ASSERT_EQ(store_connect(false), 0);
    // Another commit and a new connection show that the table can still be written after the
    // replay.
    EXPECT_EQ(store_insert("OTHER", row(6, "", 6)), 0);
    EXPECT_EQ(store_commit(), 0);
    reconnect();
    EXPECT_EQ(values("OTHER"), (std::vector{5, 6}));
}

// A former version did not say which file was there when it created or dropped a table.
TEST_F(repair, the_tables_that_a_former_version_has_created_are_kept) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("OTHER")), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    const int directory = open(".", O_RDONLY);
    journal former;
    // The disconnect has left the journal empty, so this object may write at position 0 without
    // reading first. No other process has the lock, so no wait is needed.
    ASSERT_TRUE(former.lock(directory, 0));
    for (const auto &[action, name] :
         {std::pair(change_action::created, "NUMBERS"), {change_action::dropped, "OTHER"}}) {
        // With 0 rows the change names no data file. The 1 before it is the first row, where a
        // created table has its numbering.
        const change_header change{action, static_cast<std::uint8_t>(std::strlen(name)), 0, 1, 0};
        former.write(&change, sizeof change);
        former.write(name, std::strlen(name));
    }
    ASSERT_TRUE(former.commit(true));
    former.unlock();
    close(directory);
    // The data file still has three rows, but `created` without a file name does away with
    // whatever is there, so the table reads as empty.
    EXPECT_EQ(values(store_read("NUMBERS", code_)), std::vector<std::int32_t>());
    EXPECT_EQ(code_, 0);
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_insert("NUMBERS", row(4, "", 4)), 0);
    EXPECT_EQ(store_commit(), 0);
    store_disconnect();
    EXPECT_EQ(values(), (std::vector{4}));
    // The change that drops OTHER names no file either, and so removes the one that is there.
    EXPECT_NE(access("OTHERM.dat", F_OK), 0);
}

// A run that repairs many tables keeps one copy, unless there were commits since to those that follow.
TEST_F(repair, keeps_the_journal_again_when_it_gives_up_later_commits) {
    const char *names[] = {"FIRST", "SECOND", "THIRD"};
    ASSERT_EQ(store_connect(false), 0);
    for (const char *name : names) ASSERT_EQ(store_create_table(test_table(name)), 0);
    ASSERT_EQ(store_commit(), 0);
    reconnect();
    const auto commit = [](const char *name, int value) {
        EXPECT_EQ(store_insert(name, row(value, "", value)), 0);
        EXPECT_EQ(store_commit(), 0);
    };
    // Puts the file of NUMBERS over that of the table and repairs it. The answer is the journal as
    // it was just before the repair, which is what a copy must equal.
    const auto replace_file_and_repair = [&](const std::string &name) {
        root_.write(name + "M.dat", root_.read("NUMBERSM.dat"));
        const std::string journal = root_.read(journal_name);
        recover(name);
        return journal;
    };
    // All three commits are in the journal before the first repair, so that the first copy holds
    // every one of them.
    for (const char *name : names) commit(name, 5);
    const std::string first = replace_file_and_repair("FIRST");
    replace_file_and_repair("SECOND");
    EXPECT_EQ(root_.read("SBDICTOP.SOS.1"), first);
    // The first copy has the commit to SECOND already, so repairing that table makes no other.
    EXPECT_NE(access("SBDICTOP.SOS.2", F_OK), 0);
    // This commit is later than the first copy. The repair of THIRD would give it up, so a second
    // copy is due.
    commit("THIRD", 6);
    const std::string third = replace_file_and_repair("THIRD");
    EXPECT_EQ(root_.read("SBDICTOP.SOS.2"), third);

    // A table whose columns have changed is not salvaged, but read as the dictionary says.
    commit("FIRST", 8);
    root_.write("FIRSTM.dat", root_.read("NUMBERSM.dat").substr(0, 40));
    ASSERT_EQ(store_replace_table(test_table("FIRST"), 9), 0);
    // The replacement is not committed yet, so the journal must still be equal to the copy that
    // was made for it.
    EXPECT_EQ(root_.read("SBDICTOP.SOS.3"), root_.read(journal_name));
}

TEST_F(repair, a_copy_of_a_former_journal_does_not_have_the_commits_of_the_present_one) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("OTHER")), 0);
    ASSERT_EQ(store_commit(), 0);
    reconnect();
    const std::string other = root_.read("OTHERM.dat");
    for (const int value : {5, 6, 7}) {
        EXPECT_EQ(store_insert("NUMBERS", row(value, "", value)), 0);
        EXPECT_EQ(store_commit(), 0);
    }
    root_.write("NUMBERSM.dat", other);
    recover("NUMBERS");
    // The repair gives up the commits 5, 6 and 7, and so has kept the first copy.
    ASSERT_EQ(access("SBDICTOP.SOS.1", F_OK), 0);
    // The other process brings the data files up to date when it disconnects, so that a new
    // journal begins while this process stays connected.
    commit_elsewhere(true);
    ASSERT_EQ(root_.read(journal_name), "");

    // No transaction ends where the copy does.
    EXPECT_EQ(store_insert("OTHER", row(8, "", 8)), 0);
    EXPECT_EQ(store_commit(), 0);
    for (int i = 0; i < 1500; ++i) EXPECT_EQ(store_insert("NUMBERS", row(100 + i, "", i)), 0);
    EXPECT_EQ(store_commit(), 0);
    root_.write("OTHERM.dat", root_.read("NUMBERSM.dat"));
    const std::string journal = root_.read(journal_name);
    recover("OTHER");
    // The first copy lacks the commit of row 8 to OTHER, so a second one must be made. The two are
    // compared inside EXPECT_TRUE, which does not print long binary texts on failure.
    EXPECT_TRUE(root_.read("SBDICTOP.SOS.2") == journal);
}

TEST_F(repair, notices_the_file_of_another_table) {
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("OTHER")), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    root_.write("OTHERM.dat", root_.read("NUMBERSM.dat"));
    ASSERT_EQ(store_connect(false), 0);
    // The rows of the strange file are still shown, but the code tells that it is not the file
    // that belongs to the table.
    EXPECT_EQ(values(store_read("OTHER", code_)), (std::vector{1, 2, 3}));
    EXPECT_EQ(code_, sql_rows_lost);
}

TEST_F(repair, takes_a_wrong_number_in_the_journal_for_damage) {
    const auto length = static_cast<std::uint16_t>(test_table().row_length());
    // Among them are negative numbers, a row far beyond largest_table, a second row whose bytes do
    // not follow, an action above based_on_file, and a name with a slash, which would lead out of
    // the directory.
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
        // Puts an empty journal in the place of the one before, so that each case has just its own
        // transaction.
        ASSERT_TRUE(forged.replace(directory));
        forged.write(&change, sizeof change);
        forged.write(name.data(), name.size());
        forged.write(row(9, "", 9).bytes.data(), length);
        // The checksums and the seal are right, so the blocks pass as sound, and only the content
        // of the transaction can give the damage away.
        ASSERT_TRUE(forged.commit(true));

        // The bad transaction must change nothing: the rows of the data file are shown, with a
        // code that tells of the loss.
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
            // 10000 bytes take three blocks of up to 4080, so the last block, the only one that
            // can have a seal, is the third.
            written.write(std::string(10000, 'x').data(), 10000);
            ASSERT_TRUE(written.commit(waits));
            std::string bytes = root_.read(journal_name).substr(0, blocks * 4096);
            // Zeros in the first block break the chain at the very beginning, as when that block
            // had not reached the disk.
            bytes.replace(0, 4096, 4096, '\0');
            root_.write(journal_name, bytes);
            // Damage is proved only by a seal behind the bad block. With two blocks the sealed one
            // is cut off, and a commit that did not wait has none.
            EXPECT_EQ(store_journal_is_damaged(), waits && blocks == 3) << waits << blocks;
        }
    close(directory);
}

TEST_F(repair, writes_a_lost_index_again) {
    const std::string index = root_.read("NUMBERSM.idx");
    ASSERT_EQ(std::remove("NUMBERSM.idx"), 0);
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(store_rebuild_index("NUMBERS"), 0);
    // The new index must equal the lost one byte for byte.
    EXPECT_EQ(root_.read("NUMBERSM.idx"), index);
    EXPECT_EQ(store_rebuild_index("OTHER"), sql_no_such_table);
}

}  // namespace

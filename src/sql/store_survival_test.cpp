// What becomes of a database whose processes are killed, work at the same time, or find damaged files.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <ctime>
#include <filesystem>
#include <functional>
#include <optional>
#include <random>

#include "sql/sql.h"
#include "sql/test_table.h"
#include "support/temporary_root.h"

namespace {

// What two tables must hold after so many transactions. The next one follows from the number alone, so that a
// writer and whoever looks after it agree.
struct expected_database {
    // The index of a name is the index of its table in `tables`.
    static constexpr const char *names[] = {"FIRST", "SECOND"};
    // The place in the vector is the row's number in the store. An erased row stays as an empty
    // entry, because the numbers after it must not move.
    std::vector<std::optional<std::int32_t>> tables[2];
    int transactions = 0;

    // With `write`, does the same in the store.
    bool advance(bool write) {
        // The number of the transaction is its seed, so number 12 makes the same choices in the
        // killed writer and in the parent that replays it. Both must start from the same tables,
        // since the draws below depend on their sizes. A draw made only under `write` would set
        // the two apart.
        std::mt19937 random(++transactions);
        int failures = 0;
        if (transactions % 7 == 0) {
            tables[1].clear();
            if (write) failures += store_drop_table(names[1]) != 0;
            if (write) failures += store_create_table(test_table(names[1])) != 0;
        }
        // Now and then more than fits into one block.
        const int changes = transactions % 10 == 0 ? 2000 : 1 + random() % 8;
        for (int i = 0; i < changes; ++i) {
            const int which = random() % 2;
            auto &table = tables[which];
            const std::int32_t value = random();
            // May be one past the last row, which means an insertion. With 3 entries the draw
            // gives 0 to 3, and 3 appends; an empty table can only be appended to.
            const std::int32_t number = random() % (table.size() + 1);
            // The key is the row's number, which is not given out twice before the table is
            // dropped, so no insertion meets a duplicate key.
            const int key = number;
            if (number == static_cast<std::int32_t>(table.size())) {
                table.push_back(value);
                if (write) failures += store_insert(names[which], row(key, "", value)) != 0;
            } else if (!table[number]) {
                continue;
            } else if (random() % 4 == 0) {
                table[number].reset();
                if (write) failures += store_erase(names[which], number) != 0;
            } else {
                table[number] = value;
                if (write) failures += store_update(names[which], number, row(key, "", value)) != 0;
            }
        }
        if (write) failures += store_commit() != 0;
        return failures == 0;
    }

    // Compares rows and index with the model, and is false as well when a table cannot be read.
    bool is_there() const {
        for (int which = 0; which < 2; ++which) {
            int code;
            const auto table = store_read(names[which], code);
            // end() has to count erased rows too, as the vector does.
            if (!table || code != 0 || table->end() != static_cast<std::int32_t>(tables[which].size()))
                return false;
            for (std::int32_t i = 0; i < table->end(); ++i) {
                const std::uint8_t *found = table->row(i);
                if ((found != nullptr) != tables[which][i].has_value()) return false;
                if (found && value_of(found) != *tables[which][i]) return false;
                // A search by both key columns must give this row alone, which tests the index
                // along with the rows.
                if (found && table->find(row(i, "", 0), 2) != std::vector{i}) return false;
            }
        }
        return true;
    }
};

// Runs `work` in a process of its own, which ends in a minute whatever becomes of the test.
pid_t start(const std::function<bool()> &work) {
    const pid_t process = fork();
    if (process != 0) return process;
    // The alarm's signal ends the process by default, even one that hangs in a lock or in pause().
    alarm(60);
    // _exit runs no destructors, so the child does not remove the temporary directory that the
    // parent still uses. Nor does it disconnect, and what a real crash would leave behind stays in
    // the files.
    _exit(work() ? 0 : 1);
}

// Each round forks a writer that goes on from the parent's `expected`, kills it and replays in the
// parent as many transactions as the writer had reported. The store must then equal the model, or
// the model one transaction further on.
TEST(store_survival, a_writer_killed_at_any_moment_leaves_exactly_what_it_committed) {
    temporary_root root;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table("FIRST")), 0);
    ASSERT_EQ(store_create_table(test_table("SECOND")), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();

    // Memory that stays common to both after fork(). `expected` on the other hand is copied, so
    // the writer's progress reaches the parent through this number alone.
    void *shared = mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    ASSERT_NE(shared, MAP_FAILED);
    // Volatile, so that the waiting loop below reads the memory anew each time round.
    volatile int &committed = *static_cast<int *>(shared);
    std::mt19937 random(1);
    expected_database expected;
    for (int kill_number = 0; kill_number < 300; ++kill_number) {
        committed = expected.transactions;
        const pid_t writer = start([&] {
            // Odd rounds defer the sync, even ones do not. A killed process takes nothing with it
            // that the kernel already has, so both must pass the same test.
            store_defer_sync(kill_number % 2);
            while (store_connect(false) == 0) {
                // A disconnection in between brings the data files up to date, and may be hit too.
                for (int i = 0; i < 6; ++i) {
                    if (!expected.advance(true)) return false;
                    // Set only after the commit has returned. The number can therefore be one
                    // behind the store but not ahead of it.
                    committed = expected.transactions;
                }
                store_disconnect();
            }
            return false;
        });
        // Every other one may come before the first commit.
        for (int patience = kill_number % 2 * 50000; patience > 0 && committed == expected.transactions;
             --patience)
            usleep(100);
        // Up to 5 ms more, so that the signal falls into different steps of a commit, a
        // disconnection or a connection.
        usleep(random() % 5000);
        kill(writer, SIGKILL);
        int status = 0;
        // Only once the writer is gone are its locks free and its files at rest.
        waitpid(writer, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "the writer failed by itself";

        while (expected.transactions < committed) expected.advance(false);
        // Reads in the parent what the dead writer left, so whatever recovery is needed happens
        // here.
        if (!expected.is_there()) {
            // The last commit may have been done without having been answered.
            expected.advance(false);
            ASSERT_TRUE(expected.is_there())
                << "after " << committed << " transactions, kill " << kill_number;
        }
    }
    // The 150 odd rounds wait for a commit and should give one each. More than that shows that the
    // writers really got on with their work.
    EXPECT_GT(expected.transactions, 150);
    munmap(shared, sizeof(int));
}

// Transaction n sets all 600 rows to n. Whatever the length at which the journal is cut, a reader
// must find one and the same number in all rows, that of the last transaction which is there
// whole.
TEST(store_survival, a_journal_cut_anywhere_gives_whole_transactions) {
    constexpr int rows = 600, transactions = 5;
    temporary_root root;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    for (int i = 0; i < rows; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", 0)), 0);
    ASSERT_EQ(store_commit(), 0);
    // Brings the data files up to date, so that the journal read below is taken up by the five
    // transactions alone. The division by `transactions` relies on it.
    store_disconnect();
    // This process ends without disconnecting, which leaves its transactions in the journal.
    const pid_t writer = start([] {
        bool done = store_connect(false) == 0;
        for (int transaction = 1; transaction <= transactions; ++transaction) {
            for (int i = 0; i < rows; ++i)
                done = done && store_update("NUMBERS", i, row(i, "", transaction)) == 0;
            done = done && store_commit() == 0;
        }
        return done;
    });
    int status = 1;
    waitpid(writer, &status, 0);
    ASSERT_EQ(status, 0);

    const std::string journal = root.read("SBDICTOP.SOS");
    // The transactions differ only in the number they write, so each takes a fifth of the file.
    const std::size_t length = journal.size() / transactions;
    ASSERT_GT(length, 4096u) << "a transaction should take several blocks";
    // Steps of half a block end both at the edges of blocks and in the middle of them.
    for (std::size_t cut = 0; cut <= journal.size(); cut += 2048) {
        root.write("SBDICTOP.SOS", journal.substr(0, cut));
        // A new process remembers nothing of the former cut. It ends without disconnecting, so the
        // shortened journal is not worked into the data files that the next cut needs unchanged.
        const pid_t reader = start([=] {
            return store_connect(false) == 0 &&
                   values() == std::vector<std::int32_t>(rows, static_cast<int>(cut / length));
        });
        waitpid(reader, &status, 0);
        EXPECT_EQ(status, 0) << "cut after " << cut << " of " << journal.size();
    }
}

// Row 0 counts the commits, and each commit also adds one row. Any state that a reader may see
// therefore has one live row more than the counter says.
TEST(store_survival, several_processes_write_and_read_one_table) {
    constexpr int writers = 4, transactions = 150;
    temporary_root root;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    ASSERT_EQ(store_insert("NUMBERS", row(0, "", 0)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();

    std::vector<pid_t> processes;
    for (int writer = 1; writer <= writers; ++writer)
        processes.push_back(start([writer] {
            store_defer_sync(true);
            if (store_connect(false) != 0) return false;
            std::mt19937 random(writer);
            // Only a commit moves `done` on. After a rollback the same key is inserted again,
            // which would fail as a duplicate if the first row were still there.
            for (int done = 0; done < transactions;) {
                // The counter must be read inside the transaction that raises it. Otherwise two
                // writers could read the same count, and one of the two steps would be lost.
                if (store_begin() != 0) return false;
                int code;
                const std::int32_t count = value_of(store_read("NUMBERS", code)->row(0));
                if (store_update("NUMBERS", 0, row(0, "", count + 1)) != 0) return false;
                // Writers are numbered from 1 and `done` grows, so these keys meet neither each
                // other nor that of row 0.
                if (store_insert("NUMBERS", row(writer, std::to_string(done), 0)) != 0) return false;
                if (random() % 10 == 0) {
                    store_rollback();
                } else {
                    if (store_commit() != 0) return false;
                    ++done;
                }
                // Leaving and coming back makes the files change hands while the others are at
                // work.
                if (random() % 10 == 0) {
                    store_disconnect();
                    if (store_connect(false) != 0) return false;
                }
            }
            store_disconnect();
            return true;
        }));
    // A reader sees whole transactions only: the counter and one row for each. Now and then somebody dies in
    // the middle of his.
    for (int i = 0; i < 2000; ++i) {
        pid_t victim = 0;
        if (i % 100 == 0)
            victim = start([] {
                // The results do not matter, as another writer may hold the lock. If the update
                // succeeds, its -1 is never committed, and a reader that saw it would fail the
                // comparison below.
                store_connect(false);
                store_update("NUMBERS", 0, row(0, "", -1));
                return pause() == 0;
            });
        int code;
        const auto table = store_read("NUMBERS", code);
        ASSERT_TRUE(table);
        // After 7 commits there are 8 live rows and the counter is 7.
        ASSERT_EQ(value_of(table->row(0)), table->live_rows() - 1);
        if (victim == 0) continue;
        usleep(2000);
        kill(victim, SIGKILL);
        waitpid(victim, nullptr, 0);
    }
    for (const pid_t process : processes) {
        int status = 1;
        waitpid(process, &status, 0);
        EXPECT_EQ(status, 0);
    }
    // 4 times 150 is 600. Less would mean that one writer had overwritten the step of another.
    EXPECT_EQ(values().front(), writers * transactions);
}

TEST(store_survival, a_lock_lasts_as_long_as_its_holder_and_is_waited_for_once) {
    temporary_root root;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    ASSERT_EQ(store_commit(), 0);
    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t holder = start([&] {
        // The connection came with fork() and shares its open files with the parent. The holder
        // needs one of its own, or the two would not compete for the lock.
        store_disconnect();
        const bool locked = store_connect(false) == 0 && store_insert("NUMBERS", row(1, "", 1)) == 0;
        if (!locked || write(ready[1], "", 1) != 1) return false;
        return pause() == 0;
    });
    char byte;
    // Waits until the holder has its lock, as it sends the byte only after its insertion.
    ASSERT_EQ(read(ready[0], &byte, 1), 1);
    EXPECT_EQ(values(), std::vector<std::int32_t>{}) << "a reader need not wait";
    const time_t begin = time(nullptr);
    EXPECT_EQ(store_insert("NUMBERS", row(1, "", 2)), sql_locked);
    // time() gives whole seconds, so a difference of 6 proves a wait of more than 5.
    EXPECT_GE(time(nullptr) - begin, 6);
    for (int table = 0; table < 349; ++table) {  // of a repair of all: it would wait for hours
        // Only the first attempt may wait. Ten more waits of six seconds would outlast the
        // holder's alarm of one minute, and the insertion would then succeed instead of being
        // refused.
        store_rollback();
        ASSERT_EQ(store_insert("NUMBERS", row(1, "", 2)), sql_locked);
    }
    kill(holder, SIGKILL);
    waitpid(holder, nullptr, 0);
    // The lock is free by now, but this transaction has already been refused a change. It stays
    // refused up to its end, so that no part of it is committed without the rest.
    EXPECT_EQ(store_insert("NUMBERS", row(2, "", 2)), sql_locked) << "a transaction is done whole";
    EXPECT_EQ(store_commit(), sql_locked);
    EXPECT_EQ(values(), std::vector<std::int32_t>{});
    // The failed commit has ended the old transaction. The key is free too, since the holder's row
    // 1 died with it.
    EXPECT_EQ(store_insert("NUMBERS", row(1, "", 3)), 0);
    EXPECT_EQ(store_commit(), 0);
    EXPECT_EQ(values(), std::vector{3});
    store_disconnect();
}

// Files may grow no longer than this, as on a full disk.
class full_disk {
  public:
    explicit full_disk(rlim_t bytes) {
        // Without this the signal would kill the process at the limit. Ignored, it lets the write
        // fail with an error that the store can report.
        signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &former_);
        // Only the soft limit is lowered. The hard one stays, so the destructor may raise the
        // limit again without being root.
        const rlimit limit{bytes, former_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~full_disk() { setrlimit(RLIMIT_FSIZE, &former_); }

  private:
    rlimit former_;
};

TEST(store_survival, a_full_disk_gives_an_error_and_leaves_the_former_state) {
    temporary_root root;
    ASSERT_EQ(store_connect(false), 0);
    ASSERT_EQ(store_create_table(test_table()), 0);
    // Key -1 keeps clear of the keys 0 to 19999 that insert_many uses.
    ASSERT_EQ(store_insert("NUMBERS", row(-1, "", 1)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    ASSERT_EQ(store_connect(false), 0);
    const auto insert_many = [] {
        for (int i = 0; i < 20000; ++i) ASSERT_EQ(store_insert("NUMBERS", row(i, "", i)), 0);
    };
    // The second round takes the journal away before the commit, and with it the lock.
    for (const bool has_lock : {true, false}) {
        insert_many();
        const full_disk full(100000);
        root.write("NUMBERSM.new", "a killed process's, or that of another who has the lock by now");
        if (!has_lock) std::filesystem::remove("SBDICTOP.SOS");
        EXPECT_EQ(store_commit(), sql_not_written);
        // With the lock, the half-made file must be cleared away. Without it the file may belong
        // to whoever has the lock now, and must stay.
        EXPECT_EQ(std::filesystem::exists("NUMBERSM.new"), !has_lock);
        EXPECT_EQ(values(), std::vector{1});
    }
    {
        const full_disk full(100000);
        EXPECT_EQ(store_insert("NUMBERS", row(0, "", 2)), 0);
        EXPECT_EQ(store_commit(), 0) << "there is room for a little";
    }
    // Row 1 is the one with key 0 from the small commit, which insert_many is about to use again.
    EXPECT_EQ(store_erase("NUMBERS", 1), 0);
    insert_many();
    EXPECT_EQ(store_commit(), 0);
    {
        // The commit above had room, but the new data file has not. The disconnection has to leave
        // the journal as it is.
        const full_disk full(100000);
        store_disconnect();
        EXPECT_FALSE(std::filesystem::exists("NUMBERSM.new")) << "a full disk needs the room";
    }
    ASSERT_EQ(store_connect(false), 0);
    EXPECT_EQ(values().size(), 20001u) << "the journal still has what the data file had no room for";
    store_disconnect();
}

// Whether what is there of a table fits together.
bool is_consistent(const char *name) {
    int code;
    const auto table = store_read(name, code);
    int live = 0;
    for (std::int32_t i = 0; table && i < table->end(); ++i) {
        const std::uint8_t *row = table->row(i);
        live += row != nullptr;
        // Every sixteenth row is enough, as 900 searches a round would only take time.
        if (row && i % 16 == 0 && table->find(row, 2).empty()) return false;
    }
    return !table || live == table->live_rows();
}

TEST(store_survival, damaged_files_do_no_harm) {
    temporary_root root;
    ASSERT_EQ(store_connect(false), 0);
    for (const char *name : {"FIRST", "SECOND"}) ASSERT_EQ(store_create_table(test_table(name)), 0);
    // 7 and 300 have no common factor, so each key from 0 to 299 comes once, but out of order: 0,
    // 7, 14 and, for i = 43, 1. The index then differs from the order of the rows.
    for (int i = 0; i < 300; ++i) ASSERT_EQ(store_insert("FIRST", row(i * 7 % 300, "x", i)), 0);
    ASSERT_EQ(store_commit(), 0);
    store_disconnect();
    // Ends without disconnecting, so that the journal has transactions which the data files lack,
    // and damage to either matters.
    const pid_t killed = start([] {
        if (store_connect(false) != 0) return false;
        for (int i = 0; i < 300; ++i) store_insert("SECOND", row(i, "y", i));
        return store_commit() == 0 && store_erase("FIRST", 7) == 0 && store_commit() == 0;
    });
    int status = 1;
    waitpid(killed, &status, 0);
    ASSERT_EQ(status, 0);

    const std::string names[] = {"SBDICTOPM.dat", "SBDICTOPM.idx", "SBDICTOP.SOS", "FIRSTM.dat",
                                 "FIRSTM.idx",    "SECONDM.dat",   "SECONDM.idx"};
    std::vector<std::string> contents;
    for (const std::string &name : names) contents.push_back(root.read(name));
    std::mt19937 random(5);
    for (int round = 0; round < 300; ++round) {
        const std::size_t which = random() % std::size(names);
        std::string damaged = contents[which];
        // An emptied file ends the changes, as there is no place left to choose in it.
        for (int changes = 1 + random() % 3; changes > 0 && !damaged.empty(); --changes) {
            // Half of the changes aim at the first 32 bytes, where the headers lie. Spread evenly,
            // they would seldom hit one.
            const std::size_t place =
                random() % (random() % 2 ? std::min<std::size_t>(damaged.size(), 32) : damaged.size());
            switch (random() % 4) {
                case 0:
                    damaged.resize(place);
                    break;
                case 1:
                    damaged.insert(place, 1 + random() % 5000, static_cast<char>(random()));
                    break;
                default:
                    damaged[place] = static_cast<char>(random());
            }
        }
        root.write(names[which], damaged);
        const pid_t process = start([round] {
            if (store_connect(true) != 0) return false;
            const bool sound = is_consistent("SBDICTOP") && is_consistent("FIRST") && is_consistent("SECOND");
            // Every thirtieth round also writes on top of the damage. Whether that succeeds is
            // left open, but the process must not die of it.
            if (round % 30 == 0) {
                store_insert("FIRST", row(1000, "", 0));
                store_commit();
                store_disconnect();
            }
            return sound;
        });
        waitpid(process, &status, 0);
        // Zero only for an orderly end with `true`; a crash leaves its signal in the status.
        ASSERT_EQ(status, 0) << "round " << round << ", " << names[which];
        // A round that wrote may have changed any of the files, so all are put back. Otherwise the
        // damaged one is enough.
        for (std::size_t i = 0; i < std::size(names); ++i)
            if (i == which || round % 30 == 0) root.write(names[i], contents[i]);
    }
}

}  // namespace

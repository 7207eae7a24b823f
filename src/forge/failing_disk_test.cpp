// Every call on a file fails once, or is the last that its process makes: during a writer, a reader, each
// repair and a creation. What was acknowledged is there afterwards, and the command can be completed.
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstdarg>
#include <filesystem>
#include <functional>
#include <map>

#include "forge/command_line.h"
#include "schema/allocate_table.h"
#include "sql/sql.h"
#include "sql/store.h"
#include "support/temporary_root.h"

namespace {

// `call_fails` gives one call the answer EIO without carrying it out; `process_dies` ends the
// process just before the call.
enum fault { no_fault, call_fails, process_dies };
// Set only in the child that `in_process` forks, so the calls of the test's own process are
// neither counted nor disturbed.
fault planned = no_fault;
bool next_wait_fails = false;  // for the megabytes that a creation has written

// Shared with the process under test.
struct progress {
    // `calls_to_fault` counts down to the fault at 0 and goes on below it, so the fault comes only
    // once. `acknowledged` carries the command's result to the check, mostly a number of commits.
    int calls_to_fault, acknowledged;
};
// A shared mapping outlives the fork and the child's `_exit`; in an ordinary variable the parent
// would never see what the child counted.
progress *const shared = static_cast<progress *>(
    mmap(nullptr, sizeof(progress), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));

// Each replaced function passes through here. With `calls_to_fault` at 3, two calls go to the
// kernel, the third meets the fault, and the fourth makes the counter -1 and goes through again.
template <class... Arguments>
long call(long number, Arguments... arguments) {
    // The order of the conditions matters: without a planned fault the counter is not touched, so
    // a check leaves the numbers as they are.
    if (planned == no_fault || --shared->calls_to_fault != 0) return syscall(number, arguments...);
    if (planned == process_dies) _exit(0);
    errno = EIO;
    return -1;
}

}  // namespace

// These take the place of the C library's in this test program.
extern "C" {
int openat(int directory, const char *name, int flags, ...) {
    va_list more;
    va_start(more, flags);
    // The mode is passed only with O_CREAT; to fetch an argument that was not given is undefined.
    const mode_t mode = flags & O_CREAT ? va_arg(more, mode_t) : 0;
    va_end(more);
    return call(SYS_openat, directory, name, flags, mode);
}
ssize_t pread(int file, void *bytes, size_t length, off_t at) {
    return call(SYS_pread64, file, bytes, length, at);
}
ssize_t pwrite(int file, const void *bytes, size_t length, off_t at) {
    return call(SYS_pwrite64, file, bytes, length, at);
}
int fstat(int file, struct stat *status) noexcept { return call(SYS_fstat, file, status); }
int fstatat(int directory, const char *name, struct stat *status, int flags) noexcept {
    return call(SYS_newfstatat, directory, name, status, flags);
}
// No power fails here, so that waiting for the disk would only cost time.
int fsync(int file) { return call(SYS_fcntl, file, F_GETFD) < 0 ? -1 : 0; }
// While `next_wait_fails` is set, the first wait for a file of at least 1048576 bytes fails with
// EIO. The flag is cleared before that, so the next wait succeeds, as on a disk that reports a
// loss only once.
int fdatasync(int file) {
    constexpr off_t much = 1 << 20;
    if (!next_wait_fails || lseek(file, 0, SEEK_END) < much) return fsync(file);
    next_wait_fails = false;
    errno = EIO;
    return -1;
}
int syncfs(int file) noexcept { return fsync(file); }
int fchmod(int file, mode_t mode) noexcept { return call(SYS_fchmod, file, mode); }
int ftruncate(int file, off_t length) noexcept { return call(SYS_ftruncate, file, length); }
int unlinkat(int directory, const char *name, int flags) noexcept {
    return call(SYS_unlinkat, directory, name, flags);
}
// With flags of 0, renameat2 does the same as renameat.
int renameat(int from, const char *name, int to, const char *new_name) noexcept {
    return call(SYS_renameat2, from, name, to, new_name, 0);
}
}

namespace {

// Does the work in a process of its own, whose output is discarded, and answers whether it ended well.
bool in_process(const std::function<bool()> &work, fault kind = no_fault) {
    // Text still in the buffer would be copied into the child along with it.
    std::fflush(stdout);
    const pid_t process = fork();
    if (process == 0) {
        const int nowhere = open("/dev/null", O_WRONLY);
        for (const int stream : {STDOUT_FILENO, STDERR_FILENO}) dup2(nowhere, stream);
        // Planned only after the streams are redirected, so that the count begins with the work
        // itself.
        planned = kind;
        // `_exit` keeps the child from returning into its copy of the test program and running the
        // remaining tests there.
        _exit(work() ? 0 : 1);
    }
    int status = 1;
    waitpid(process, &status, 0);
    // Only a plain exit with 0 passes; a signal also makes the status differ from 0. A planned
    // death exits with 0 too, so for a command with a fault the answer says little.
    return status == 0;
}

// The words are taken by value because the command line needs characters that may be written to.
// The result is always true: whether the command worked is judged by what it leaves.
bool dbforge(std::vector<std::string> words) {
    std::vector<char *> line = {program_invocation_name};
    for (std::string &word : words) line.push_back(word.data());
    dispatch_command_line(static_cast<int>(line.size()), line.data());
    return true;
}

bool commit_row(int id) {
    if (sql1("INSERT INTO ASSEXT VALUES (?, '7')", {id}) != 0 || sql1("COMMIT") != 0) return false;
    // Counted only once COMMIT has answered. A process that dies between the two leaves a row that
    // nobody was told of.
    ++shared->acknowledged;
    return true;
}

// Connects by itself, so it needs a process without a connection of its own or one that may
// connect again. A failed query leaves false, not a count of 0.
bool has_rows(const std::string &table, int least, int most) {
    std::int32_t rows = -1;
    return sqlConnect(".", "") == 0 && sql1(("SELECT COUNT(*) FROM " + table).c_str(), {}, &rows) == 0 &&
           rows >= least && rows <= most;
}

// ASSEXT has rows in its data file and, from a writer that was killed, in the journal.
class failing_disk : public testing::Test {
  protected:
    static constexpr int rows = 5;

    void SetUp() override {
        // Rows 1 and 2 are followed by a disconnect. Rows 3 to 5 are not, as the child ends at
        // once; these are the ones that stay in the journal.
        ASSERT_TRUE(in_process([] {
            return dbforge({"assext"}) && sqlConnect(".", "") == 0 && commit_row(1) && commit_row(2) &&
                   sqlDisconnect() == 0 && sqlConnect(".", "") == 0 && commit_row(3) && commit_row(4) &&
                   commit_row(5);
        }));
    }

    // `is_sound` looks at what the command has left, once for each fault that the command can meet.
    void with_every_fault(const std::function<bool()> &command, const std::function<bool(fault)> &is_sound) {
        // Every round has to start from the same files, so their contents are kept here and put
        // back after each check.
        std::map<std::string, std::string> files;
        for (const auto &file : std::filesystem::directory_iterator("."))
            files[file.path()] = root_.read(file.path());
        for (const fault kind : {call_fails, process_dies})
            for (int nth = 1, met = true; met; ++nth) {
                *shared = {nth, 0};
                // The answer is ignored: the command may fail under a fault, and only the state
                // that it leaves counts.
                in_process(command, kind);
                // A command of 40 calls meets faults 1 to 40; in round 41 the counter stays at 1,
                // and that round, without a fault, is the last. Fewer than ten calls in all would
                // mean that the replacements above are not reached.
                met = shared->calls_to_fault <= 0;
                ASSERT_TRUE(met || nth > 10) << "the calls are not seen";
                // The check runs in a new process without faults, so it sees only what is in the
                // files, and nothing that the command held in memory.
                ASSERT_TRUE(in_process([&] { return is_sound(kind); }))
                    << "fault " << kind << " at call " << nth;
                // Everything goes first, since the command may have left files that were not there
                // before.
                for (const auto &file : std::filesystem::directory_iterator("."))
                    std::filesystem::remove(file);
                for (const auto &[name, content] : files) root_.write(name, content);
            }
    }

    // The command loses nothing, and does its work when it is given again.
    void expect_repeatable(const std::function<bool()> &command) {
        with_every_fault(command, [&](fault) { return command() && has_rows("ASSEXT", rows, rows); });
    }

    temporary_root root_;
};

TEST_F(failing_disk, a_writer_leaves_exactly_what_was_acknowledged) {
    with_every_fault(
        [] {
            if (sqlConnect(".", "") != 0) return false;
            for (const int id : {6, 7}) commit_row(id);
            return sqlDisconnect() == 0;
        },
        [](fault kind) {
            // Dying in the commit of row 6 may leave 5 or 6 rows with none acknowledged, so one
            // more is allowed. After a failed call the number must be exact: a commit that was
            // refused leaves no row. Row 8 shows that writing can go on.
            const int acknowledged = rows + shared->acknowledged;
            return has_rows("ASSEXT", acknowledged, acknowledged + (kind == process_dies)) && commit_row(8);
        });
}

TEST_F(failing_disk, a_reader_gets_all_rows_or_an_error) {
    with_every_fault(
        [] {
            std::int32_t counted = 0;
            const bool answered =
                sqlConnect(".", "") == 0 && sql1("SELECT COUNT(*) FROM ASSEXT", {}, &counted) == 0;
            // Here the field holds the count that the reader was given. An error is stored as the
            // right number, so only a wrong count given as an answer fails the check. A reader
            // that died may have stored nothing and is not judged.
            shared->acknowledged = answered ? counted : rows;
            return sqlDisconnect() == 0;
        },
        [](fault kind) {
            return (kind == process_dies || shared->acknowledged == rows) && has_rows("ASSEXT", rows, rows);
        });
}

TEST_F(failing_disk, recover_loses_nothing) {
    expect_repeatable([] { return dbforge({"recover", "ASSEXT"}); });
}

TEST_F(failing_disk, force_recover_loses_nothing) {
    std::string file = root_.read("ASSEXTM.dat");
    file[0] = 'x';
    root_.write("ASSEXTM.dat", file);
    expect_repeatable([] { return dbforge({"force_recover", "ASSEXT"}); });
}

TEST_F(failing_disk, mending_the_journal_keeps_the_commits_before_the_damage) {
    // The child ends without a disconnect, so rows 6 and 7 are in the journal when one bit of it
    // is turned at byte 12308. The repair must give up these two and keep the five before.
    ASSERT_TRUE(in_process([] { return sqlConnect(".", "") == 0 && commit_row(6) && commit_row(7); }));
    std::string journal = root_.read("SBDICTOP.SOS");
    journal[3 * 4096 + 20] ^= 1;
    root_.write("SBDICTOP.SOS", journal);
    with_every_fault(
        [] {
            return dbforge({"force_recover", "ASSEXT"});
        },
        [&](fault) {
            // The damaged journal must also survive byte for byte under one of the two names, even
            // when the repair was cut short and given again.
            return dbforge({"force_recover", "ASSEXT"}) && has_rows("ASSEXT", rows, rows) &&
                   (root_.read("SBDICTOP.SOS.1") == journal || root_.read("SBDICTOP.SOS.2") == journal);
        });
}

// The first half of force_recover_dico; its second is force_recover for every table.
TEST_F(failing_disk, a_new_dictionary_loses_nothing) {
    std::filesystem::remove("SBDICTOPM.dat");
    const auto renew = [] {
        const bool renewed =
            sqlConnect(".", "FORCE") == 0 &&
            store_renew_dictionary({allocate_table("ASSEXT", "ASSEXT")->definition()}) == 0 &&
            sql1("COMMIT") == 0;
        // Stored before the disconnect: once COMMIT has succeeded, a fault in disconnecting is no
        // reason to renew again, and the check relies on the dictionary as it stands.
        shared->acknowledged = renewed;
        return sqlDisconnect() == 0 && renewed;
    };
    with_every_fault(renew, [&](fault) {
        return (shared->acknowledged || renew()) && dbforge({"force_recover", "ASSEXT"}) &&
               has_rows("ASSEXT", rows, rows);
    });
}

TEST_F(failing_disk, a_creation_can_be_completed) {
    const auto create = [] { return dbforge({"gacc", "tabjustif", "donges"}); };
    const std::string version = "/KRV3dyn/account/VERSION.dat";
    with_every_fault(create, [&](fault) {
        const bool whole = create() && has_rows("ASSEXT", rows, rows) && has_rows("GACC", 0, 0) &&
                           has_rows("STN_GACC", 0, 0) && !root_.read("DONGES.dat").empty() &&
                           root_.read(version) == "C1.702\n";
        // The restoring of files covers only the current directory, so the version is removed
        // here. The removal stands first because `&&` would skip it after a failure.
        return std::filesystem::remove(root_.path(version)) && whole;
    });
}

// The disk tells only once of what it has lost, and the next wait succeeds. Nor does a version that is there
// make the database complete.
TEST_F(failing_disk, a_creation_ends_with_the_refusal_of_the_disk) {
    const std::pair<const char *, const char *> places[] = {
        {"/KRV3data/mao", ""}, {"/elsewhere", ""}, {"/completed", "J2.603.30\n"}};
    for (const auto &[directory, version] : places) {
        std::filesystem::create_directories(root_.path(directory));
        std::filesystem::current_path(root_.path(directory));
        root_.write("VERSION.dat", version);
        ASSERT_TRUE(in_process([] { return dbforge({"tona"}); }));
        in_process([this] {
            // `in_process` has sent the errors to /dev/null; they are needed here and go to a file
            // that the parent can read.
            dup2(open(root_.path("/errors").c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600), STDERR_FILENO);
            next_wait_fails = true;
            return dbforge({"-create"});
        });
        const std::string errors = root_.read("/errors");
        EXPECT_TRUE(
            errors.ends_with("\nThe disk refused what was written last: the database is not complete.\n"))
            << directory << errors;
        EXPECT_EQ(errors.find("The database is complete"), std::string::npos) << directory;
        // A creation that the disk refused must not touch the version, whether the file was empty
        // or named one.
        EXPECT_EQ(root_.read("VERSION.dat"), version) << directory;
    }
}

}  // namespace

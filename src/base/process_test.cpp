#include "base/process.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <ctime>
#include <filesystem>

#include "base/crash_guard.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

bool time_flies = false;  // each look at the clock takes a tenth of a second

}  // namespace

// Takes the place of the C library's in this test program.
extern "C" int clock_gettime(clockid_t clock, timespec *time) noexcept {
    static int looks = 0;
    looks = time_flies ? looks + 1 : 0;
    const int result = static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    time->tv_sec += looks / 10;
    return result;
}

namespace {

// A program of this host's own: writes its name and arguments into a file and ends with a status.
void install_script(const temporary_root &root, const std::string &path) {
    root.write(path, "#!/bin/sh\nprintf '[%s]' \"$@\" >arguments\necho noise; echo noise >&2\nexit 7\n");
    std::filesystem::permissions(root.path(path), std::filesystem::perms::owner_all);
}

TEST(process, arguments_arrive_as_they_are_and_the_output_is_discarded) {
    temporary_root root;
    install_script(root, "/KRV3bin/servers/report");
    const auto report = [&] {
        EXPECT_EQ(run_program("/KRV3bin/servers/report", {"report", "a b", "$HOME; rm *", ""}), 7);
    };
    EXPECT_EQ(printed_by([&] { EXPECT_EQ(printed_by(report), ""); }, stderr), "");
    EXPECT_EQ(root.read("arguments"), "[a b][$HOME; rm *][]");
}

TEST(process, hands_back_the_standard_output_alone_however_long) {
    std::string output = "former";
    const char *script = "echo noise >&2; head -c 300000 /dev/zero; printf end; exit 3";
    EXPECT_EQ(run_program("sh", {"sh", "-c", script}, {.output = &output}), 3);
    EXPECT_TRUE(output == std::string(300000, '\0') + "end") << output.size();
    EXPECT_EQ(run_program("sh", {"sh", "-c", "cat; echo ok"}, {std::chrono::minutes(2), &output}), 0);
    EXPECT_EQ(output, "ok\n");
}

TEST(process, a_program_that_never_stops_writing_is_ended) {
    std::string output;
    EXPECT_EQ(run_program("yes", {"yes"}, {.output = &output}), program_timed_out);
}

TEST(process, the_time_limit_ends_a_program_and_those_that_it_started) {
    temporary_root root;
    ASSERT_EQ(mkfifo("held", 0600), 0);
    const int held = open("held", O_RDONLY | O_NONBLOCK);
    EXPECT_EQ(run_program("sh", {"sh", "-c", "sleep 1000 >held & wait"},
                          {.time_limit = std::chrono::milliseconds(200)}),
              program_timed_out);
    fcntl(held, F_SETFL, 0);
    char byte = 0;
    EXPECT_EQ(read(held, &byte, 1), 0);  // returns when nobody holds the other end any more
    close(held);
}

TEST(process, an_interrupt_ends_only_a_program_that_does_not_answer) {
    const auto interrupted = [](const char *then, std::chrono::milliseconds after_interrupt) {
        const std::string script = std::string("kill -TERM $PPID; ") + then;
        return run_program("sh", {"sh", "-c", script}, {.after_interrupt = after_interrupt});
    };
    install_fault_handlers();
    EXPECT_EQ(interrupted("sleep 0.1; exit 3", std::chrono::minutes(1)), 3);
    EXPECT_EQ(interrupted("sleep 1000", std::chrono::milliseconds(10)), program_timed_out);
    heed_interrupt();

    // One that is blocked counts as well.
    sigset_t interrupts, former;
    sigemptyset(&interrupts);
    sigaddset(&interrupts, SIGTERM);
    sigprocmask(SIG_BLOCK, &interrupts, &former);
    EXPECT_EQ(interrupted("sleep 1000", std::chrono::milliseconds(10)), program_timed_out);
    sigprocmask(SIG_SETMASK, &former, nullptr);
    EXPECT_EQ(heed_interrupt().signal, SIGTERM);
    remove_fault_handlers();
}

TEST(process, what_a_program_says_to_people_is_shown_in_order_and_what_it_leaves_behind_lives_on) {
    temporary_root root;
    const char *script =
        "(while [ ! -e ended ]; do sleep 0.01; done; echo late; echo late >&2; echo alive >>result) & "
        "echo one; echo two >&2; echo three";
    const auto speak = [&] { EXPECT_GT(fexeclp("sh", {"sh", "-c", script}), 0); };
    std::string output;
    const std::string errors = printed_by([&] { output = printed_by(speak); }, stderr);
    EXPECT_EQ(output, "one\nthree\n");
    EXPECT_EQ(errors, "two\n");

    // One terminal or log for both.
    const int former = dup(STDERR_FILENO);
    const std::string both = printed_by([&] {
        dup2(STDOUT_FILENO, STDERR_FILENO);
        std::printf("zero\n");
        speak();
        dup2(former, STDERR_FILENO);
    });
    close(former);
    EXPECT_EQ(both, "zero\none\ntwo\nthree\n");

    root.write("ended", "");
    const std::string both_alive = "alive\nalive\n";
    for (int looks = 0; looks < 3000 && root.read("result") != both_alive; ++looks) usleep(10000);
    EXPECT_EQ(root.read("result"), both_alive);
}

TEST(process, a_program_that_may_go_on_is_left_alone_when_its_time_has_passed) {
    temporary_root root;
    const std::string errors = printed_by(
        [&] {
            EXPECT_EQ(
                run_program("sh", {"sh", "-c", "while [ ! -e ended ]; do sleep 0.01; done; echo ok >result"},
                            {.time_limit = std::chrono::milliseconds(1100),
                             .purpose = "to see the end",
                             .may_go_on = true}),
                program_timed_out);
            EXPECT_EQ(run_program("sh", {"sh", "-c", "sleep 1.1"}, {.purpose = "to see the end"}), 0);
        },
        stderr);
    EXPECT_EQ(errors, "Waiting for sh to see the end ...\nsh has not ended, and goes on by itself.\n");
    root.write("ended", "");
    for (int looks = 0; looks < 3000 && root.read("result").empty(); ++looks) usleep(10000);
    EXPECT_EQ(root.read("result"), "ok\n");
}

TEST(process, one_that_speaks_to_people_is_left_alone_after_three_seconds) {
    const auto speak = [] {
        const auto begin = std::chrono::steady_clock::now();
        time_flies = true;
        EXPECT_GT(fexeclp("sleep", {"sleep", "5"}), 0);
        EXPECT_GE(std::chrono::steady_clock::now() - begin, std::chrono::seconds(3));
        time_flies = false;
    };
    EXPECT_EQ(printed_by(speak, stderr), "sleep has not ended, and goes on by itself.\n");
}

TEST(process, a_missing_program_is_reported_once_and_survived) {
    temporary_root root;
    const std::string line = "/KRV3bin/missing cannot be started: No such file or directory\n";
    const std::string errors = printed_by(
        [&] {
            EXPECT_LE(fexeclp("/KRV3bin/missing", {"missing"}), 0);
            EXPECT_EQ(run_program("/KRV3bin/missing", {"missing"}), -1);
        },
        stderr);
    EXPECT_EQ(errors, line);
}

TEST(process, a_script_that_names_no_interpreter_is_given_to_the_shell) {
    temporary_root root;
    const struct {
        std::string file;
        int status;
    } cases[] = {{"exit $1\n", 7}, {"", program_not_started}, {{"exit $1\n\0", 9}, program_not_started}};
    for (const auto &[file, status] : cases) {
        root.write("/KRV3bin/report", file);
        std::filesystem::permissions(root.path("/KRV3bin/report"), std::filesystem::perms::owner_all);
        EXPECT_EQ(run_program("/KRV3bin/report", {"report", "7"}), status) << file;
    }
}

TEST(process, the_super_user_starts_nothing_that_others_can_change) {
    if (geteuid() != 0) GTEST_SKIP() << "only the super-user is so careful";
    temporary_root root;
    const char *script = "/KRV3bin/servers/report";
    install_script(root, script);
    EXPECT_EQ(run_program(script, {"report"}), 7);
    for (const char *open_to_all : {"/KRV3bin/servers/report", "/KRV3bin/servers", "/KRV3bin"}) {
        std::filesystem::permissions(root.path(open_to_all), std::filesystem::perms::all);
        EXPECT_EQ(run_program(script, {"report"}), program_not_started) << open_to_all;
        EXPECT_EQ(errno, EPERM);
        std::filesystem::permissions(root.path(open_to_all), std::filesystem::perms(0755));
    }
    ASSERT_EQ(chown(root.path(script).c_str(), 65534, 65534), 0);
    EXPECT_EQ(run_program(script, {"report"}), program_not_started);
}

}  // namespace

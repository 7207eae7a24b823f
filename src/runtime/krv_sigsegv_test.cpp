#include "runtime/krv_sigsegv.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdlib>

#include "runtime/process_kind.h"

namespace {

int *volatile nowhere = nullptr;
__attribute__((noinline, no_sanitize("address", "undefined"))) void bad_access() { *nowhere = 1; }
__attribute__((noinline, no_sanitize("address", "undefined"))) int endless(int depth) {
    volatile char frame[4096];
    frame[0] = static_cast<char>(depth);
    return depth < 0 ? 0 : endless(depth + 1) + frame[0];
}

struct ending {
    std::string output;
    int status;
};

// What a program prints on standard output, and its exit status, when `work` ends it.
ending end_of(void (*work)()) {
    int ends[2];
    EXPECT_EQ(pipe(ends), 0);
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        dup2(ends[1], STDOUT_FILENO);
        std::signal(SIGSEGV, SIG_DFL);
        krv_sigsegv_monoDeclared_constructor();
        work();
        _exit(0);
    }
    close(ends[1]);
    ending result{};
    char part[4096];
    for (ssize_t got; (got = read(ends[0], part, sizeof part)) > 0;) result.output.append(part, got);
    close(ends[0]);
    int status = 0;
    waitpid(child, &status, 0);
    result.status = WIFEXITED(status) ? WEXITSTATUS(status) : -WTERMSIG(status);
    return result;
}

TEST(krv_sigsegv, a_bad_access_ends_the_program_with_a_dump) {
    const ending end = end_of(bad_access);
    EXPECT_EQ(end.status, 139);
    const testing::Matcher<std::string> dump = testing::MatchesRegex(
        "\n={27}\n     LIBC caught SIGSEGV  in [0-9]+ \n={27}\nRegisters:\n"
        "(  E[A-Z]+ +=  ?[0-9a-fx]+\n){9}"
        "\nBacktrace :\n(Backtrace recurence: [ 0-9][0-9]  pc:0x[0-9a-f]+ ebp:0x[0-9a-f]+\n){3,18}\n");
    EXPECT_TRUE(dump.Matches(end.output)) << end.output;
}

TEST(krv_sigsegv, a_spoiled_heap_of_a_threaded_program_ends_it_with_the_dump) {
    const ending end = end_of([] {
        dup2(STDOUT_FILENO, STDERR_FILENO);
        krv_signal(SIGSEGV, krv_default, false);
        this_process = process_kind::multi;
        setenv("ENABLE_MCHECK", "", 1);
        krv_sigsegv_multiDeclared_constructor();
        krv_mcheck_handler(MCHECK_HEAD);
    });
    EXPECT_EQ(end.status, 139);
    for (const char *part : {" for process", "mcheck error MCHECK_HEAD in process #", "LIBC caught SIGSEGV"})
        EXPECT_NE(end.output.find(part), std::string::npos) << end.output;
}

TEST(krv_sigsegv, an_overflown_stack_is_dumped_too) {
    const ending end = end_of([] { endless(0); });
    EXPECT_EQ(end.status, 139);
    EXPECT_NE(end.output.find("Backtrace recurence: 17"), std::string::npos) << end.output;
    EXPECT_EQ(end.output.find("Backtrace recurence: 18"), std::string::npos);
}

TEST(krv_sigsegv, a_hook_takes_the_place_of_the_dump) {
    const ending end = end_of([] {
        krv_sigsegv_hook = [](int signal, const std::uintptr_t *places, int last) {
            const auto fault = places[0] - reinterpret_cast<std::uintptr_t>(&bad_access);
            std::printf("%d %s %s", signal, fault < 100 ? "here" : "elsewhere",
                        last > 0 ? "called" : "alone");
            std::fflush(stdout);
            _exit(3);
        };
        bad_access();
    });
    EXPECT_EQ(end.status, 3);
    EXPECT_EQ(end.output, "11 here called");
}

}  // namespace

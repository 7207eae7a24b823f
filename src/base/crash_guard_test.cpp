/*
 * Provokes real faults, failed checks and interrupts, and checks what run_guarded reports and what
 * state remains. The fixture installs the handlers before each test and removes them afterwards;
 * caught turns a guarded run into the signal that ended it. Cases in which the program itself must
 * die run in a child process through ended_by, so that the test program survives to look at the
 * signal.
 */
#include "base/crash_guard.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <functional>

#include "base/fixed_file.h"
#include "base/process.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// Faults of the machine itself. The sanitizers would end the program before the machine notices, so that
// their instrumentation stays out of these functions.
#define AS_THE_MACHINE_DOES __attribute__((noinline, no_sanitize("address", "undefined")))

// Volatile, as is zero below, so that the compiler cannot foresee the null pointer or the zero
// divisor and has to emit the faulting instruction.
int *volatile nowhere = nullptr;
volatile int zero = 0;

AS_THE_MACHINE_DOES void bad_access() { *nowhere = 1; }
// The fault comes before the assignment, so zero stays 0 and the next call faults again.
AS_THE_MACHINE_DOES void division_by_zero() { zero = 1000 / zero; }
AS_THE_MACHINE_DOES void jump_into_nothing() { reinterpret_cast<void (*)()>(nowhere)(); }
// The addition after the call keeps the recursion from becoming a loop, and writing to the frame
// makes each level touch its stack. The stack runs out long before depth could turn negative.
AS_THE_MACHINE_DOES int stack_overflow(int depth) {
    volatile char frame[4096];
    frame[0] = static_cast<char>(depth);
    return depth < 0 ? 0 : stack_overflow(depth + 1) + frame[0];
}
AS_THE_MACHINE_DOES void inside_the_library() {
    char line[16];
    // Not null, because glibc prints a null text as "(null)" instead of faulting; address 16 makes
    // the library itself read unmapped memory.
    const char *volatile text = reinterpret_cast<const char *>(16);
    std::snprintf(line, sizeof line, "%s", text);
}
// The exception cannot leave a noexcept function: std::terminate calls abort, and the guard is
// reached by SIGABRT through the handler instead of by a catch.
void throws_where_nothing_may() noexcept { trap(); }

class crash_guard : public ::testing::Test {
  protected:
    void SetUp() override {
        std::signal(SIGINT, SIG_DFL);  // ignored when a script runs the tests in the background
        // Has to follow the line above, since an interrupt that is ignored at this moment gets no
        // handler.
        install_fault_handlers();
    }
    void TearDown() override { remove_fault_handlers(); }

    // Gives 0 when the work finished, else the signal that ended it.
    static int caught(const std::function<void()> &work) {
        fault what;
        return run_guarded(work, what) ? 0 : what.signal;
    }
};

TEST_F(crash_guard, work_goes_on_after_every_kind_of_fault_again_and_again) {
    const struct {
        const char *name;
        int signal;
        void (*work)();
    } faults[] = {
        {"bad access", SIGSEGV, bad_access},
        {"division by zero", SIGFPE, division_by_zero},
        {"jump into nothing", SIGSEGV, jump_into_nothing},
        {"stack overflow", SIGSEGV, [] { stack_overflow(0); }},
        {"inside the C library", SIGSEGV, inside_the_library},
        {"abort", SIGABRT, [] { std::abort(); }},
        {"failed check", SIGSEGV, [] { __CHECK__(); }},
        {"foreign exception", SIGABRT, [] { throw 1; }},
        {"failed check where nothing may be thrown", SIGABRT, throws_where_nothing_may},
        {"nothing", 0, [] {}},
    };
    // Repeated because a signal left blocked by the jump out of its handler would go unnoticed the
    // first time; the same hardware fault would then end the program in the next round.
    for (int round = 0; round < 3; ++round)
        for (const auto &fault : faults) EXPECT_EQ(caught(fault.work), fault.signal) << fault.name;
}

TEST_F(crash_guard, a_failed_check_unwinds) {
    bool destroyed = false;
    struct held {
        bool &destroyed;
        ~held() { destroyed = true; }
    };
    // The count runs on through the whole program, so only the difference says something about
    // this test.
    const unsigned before = abandoned_work();
    EXPECT_EQ(caught([&] {
                  held thing{destroyed};
                  trap(SIGFPE);
              }),
              SIGFPE);
    EXPECT_TRUE(destroyed);
    EXPECT_EQ(abandoned_work(), before + 1);
}

TEST_F(crash_guard, a_fault_lands_in_the_innermost_guard_and_one_in_its_report_outside) {
    int inner = 0;
    const int outer = caught([&] {
        inner = caught(bad_access);
        // Runs after the inner guard has already caught a fault. It reaches the outer guard only
        // if the inner frame was unlinked.
        division_by_zero();
    });
    EXPECT_EQ(inner, SIGSEGV);
    EXPECT_EQ(outer, SIGFPE);
}

TEST_F(crash_guard, the_place_of_a_fault_is_where_it_happened) {
    fault what;
    ASSERT_FALSE(run_guarded(bad_access, what));
    const auto start = reinterpret_cast<std::uintptr_t>(&bad_access);
    EXPECT_GE(what.pc, start);
    // 256 bytes are a generous bound for the code of so small a function.
    EXPECT_LT(what.pc, start + 256);
    EXPECT_EQ(place_in_program(what.pc) - place_in_program(start), what.pc - start);
}

TEST_F(crash_guard, an_interrupt_waits_for_its_turn) {
    bool row_finished = false;
    EXPECT_EQ(caught([&] {
                  // Two interrupts stay below the three that end the program, so the work runs on
                  // until honour_interrupt. That reports the later one, SIGTERM, and clears both.
                  std::raise(SIGINT);
                  std::raise(SIGTERM);
                  row_finished = true;
                  EXPECT_EQ(interrupt_noted(), 2);
                  honour_interrupt();
              }),
              SIGTERM);
    EXPECT_TRUE(row_finished);
    EXPECT_EQ(interrupt_noted(), 0);
    EXPECT_EQ(caught(honour_interrupt), 0);
    EXPECT_EQ(heed_interrupt().signal, 0);
}

TEST_F(crash_guard, only_a_hardware_fault_makes_the_memory_doubtful) {
    temporary_root root;
    std::raise(SIGINT);
    caught([] { trap(); });
    caught([] { throw 1; });
    EXPECT_FALSE(memory_is_doubtful());
    // Written while the memory still counts as sound, so that the last check can tell a refused
    // replacement from a file that never existed.
    ASSERT_EQ(replace_file("/tmpd/kept", "sound"), 0);

    // Two hardware faults, yet the warning is expected once: it is given at the first fault after
    // the handlers are installed.
    const std::string said = printed_by(
        [&] {
            caught(bad_access);
            caught(division_by_zero);
        },
        stderr);
    EXPECT_EQ(
        said,
        "\nA fault may have damaged the memory: from now on this run changes nothing in the database or "
        "the exchange's files.\n");
    EXPECT_TRUE(memory_is_doubtful());
    EXPECT_EQ(replace_file("/tmpd/kept", "doubtful"), ECANCELED);
    EXPECT_EQ(create_file("/tmpd/new", "doubtful"), ECANCELED);
    EXPECT_EQ(run_program("/bin/true", {"true"}), program_not_started);
    EXPECT_EQ(errno, ECANCELED);
    EXPECT_EQ(root.read("/tmpd/kept"), "sound");
}

TEST_F(crash_guard, a_closed_output_is_a_failed_write) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    // With the reading end closed, a write raises SIGPIPE, which would end the program by default.
    // The handlers ignore it, so write fails with EPIPE and the guarded work finishes.
    close(ends[0]);
    EXPECT_EQ(caught([&] { EXPECT_EQ(write(ends[1], "x", 1), -1); }), 0);
    EXPECT_EQ(errno, EPIPE);
    close(ends[1]);
}

// The signal that ends a child process doing the work, or 0.
int ended_by(const std::function<void()> &work) {
    const pid_t child = fork();
    if (child == 0) {
        work();
        // Leaves without the exit handlers and buffered output that the child copied from the test
        // program.
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    // A normal exit gives 0 whatever its status, and failed expectations in the child are lost to
    // the parent. Work that has to report a failure must therefore end by a signal, as the calls
    // of abort below do.
    return WIFSIGNALED(status) ? WTERMSIG(status) : 0;
}

TEST_F(crash_guard, outside_every_guard_the_program_ends_with_its_signal) {
    EXPECT_EQ(ended_by(bad_access), SIGSEGV);
    EXPECT_EQ(ended_by([] { trap(SIGFPE); }), SIGFPE);
    EXPECT_EQ(ended_by([] { std::abort(); }), SIGABRT);
}

TEST_F(crash_guard, the_third_interrupt_that_nobody_heeds_ends_the_process) {
    const auto guarded = [](auto work) {
        fault what;
        if (!run_guarded(work, what)) std::abort();
    };
    EXPECT_EQ(ended_by([&] {
                  guarded([] {
                      // Twenty interrupts in all, but heed_interrupt resets the count after each
                      // pair, so it never reaches three.
                      for (int i = 0; i < 10; ++i) {
                          std::raise(SIGINT);
                          std::raise(SIGINT);
                          heed_interrupt();
                      }
                  });
              }),
              0);
    int said[2];
    ASSERT_EQ(pipe(said), 0);
    EXPECT_EQ(ended_by([&] {
                  dup2(said[1], STDERR_FILENO);
                  current_step = "inictfr";
                  guarded([] {
                      // The signal that ends the process is that of the third interrupt, here
                      // SIGINT again.
                      for (const int signal : {SIGINT, SIGTERM, SIGINT}) std::raise(signal);
                  });
              }),
              SIGINT);
    char text[200] = {};
    // While this process holds the writing end open, the loop below would never see the end of the
    // output and would wait for ever.
    close(said[1]);
    for (ssize_t length = 0, part; (part = read(said[0], text + length, sizeof text - 1 - length)) > 0;)
        length += part;
    EXPECT_STREQ(
        text,
        "\nInterrupted three times without an answer from the step inictfr: the program ends at once. "
        "No file is harmed.\n");
    close(said[0]);
}

TEST_F(crash_guard, a_program_started_to_outlive_its_terminal_does) {
    EXPECT_EQ(ended_by([] {
                  // The order matters: install_fault_handlers leaves a signal alone if it is
                  // already ignored, as it is in a program started with nohup. The two SIGHUPs are
                  // then not even noted, and honour_interrupt finds nothing to do.
                  remove_fault_handlers();
                  std::signal(SIGHUP, SIG_IGN);
                  install_fault_handlers();
                  std::raise(SIGHUP);
                  std::raise(SIGHUP);
                  fault what;
                  if (!run_guarded(honour_interrupt, what)) std::abort();
              }),
              0);
}

}  // namespace

/*
 * Walks short lists of made-up steps through parcours_init and compares what was printed, which
 * steps came to their end and what the database kept. A step adds to steps_run only after its
 * dangerous part, so the count tells who survived. The global operator new is replaced, so that a
 * step can take the memory away from itself and from the walker; no_memory then holds until a
 * later step lifts it. The last test looks at the real list of steps and runs none of them.
 */
#include "dbaudit/walker.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <new>
#include <string_view>

#include "base/crash_guard.h"
#include "base/process.h"
#include "check/switches.h"
#include "sql/cql_table.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

bool no_memory = false;

}  // namespace

// The memory of this program may end. Inlined, the pairs look mismatched to the compiler.
[[gnu::noinline]] void *operator new(std::size_t size) {
    // The flag is asked before malloc, so that a shortage is certain and does not hang on the
    // machine.
    void *const block = no_memory ? nullptr : std::malloc(size);
    if (block == nullptr) throw std::bad_alloc();
    return block;
}
// Calls the operator above, so arrays run out of memory together with single objects.
[[gnu::noinline]] void *operator new[](std::size_t size) { return operator new(size); }
// This form must not throw: the caller learns of the shortage from a null.
[[gnu::noinline]] void *operator new(std::size_t size, const std::nothrow_t &) noexcept {
    return no_memory ? nullptr : std::malloc(size);
}
// All blocks above come from malloc, so each form of delete has to end in free.
[[gnu::noinline]] void operator delete(void *block) noexcept { std::free(block); }
[[gnu::noinline]] void operator delete[](void *block) noexcept { std::free(block); }
[[gnu::noinline]] void operator delete(void *block, std::size_t) noexcept { std::free(block); }
[[gnu::noinline]] void operator delete[](void *block, std::size_t) noexcept { std::free(block); }
[[gnu::noinline]] void operator delete(void *block, const std::nothrow_t &) noexcept { std::free(block); }

namespace {

int steps_run = 0;
// A thousand characters do not fit inside the string object, so it asks operator new and bad_alloc
// leaves the step before it is counted. The flag stays set, which takes the memory from the report
// of this fault too.
void starving() {
    no_memory = true;
    std::string(1000, 'x').append("y");
    ++steps_run;
}
void fed_again() {
    no_memory = false;
    ++steps_run;
}
void good() { ++steps_run; }
void faulty() { trap(); }
void unfinished() { sql1("INSERT INTO SYSOPT (instance) VALUES (?);", {5}); }
void finished() {
    sql1("INSERT INTO SYSOPT (instance) VALUES (?);", {6});
    sql1("COMMIT WORK;");
}
// The fault comes with the row inserted but not committed, so only the walker's rollback can
// remove it.
void half_done() {
    sql1("INSERT INTO SYSOPT (instance) VALUES (?);", {7});
    raise(SIGSEGV);
}
// The signal does not abandon the step: raise returns, the step is counted, and the walker reports
// the interrupt afterwards.
void interrupted() {
    raise(SIGTERM);
    ++steps_run;
}
// An interrupt ends a host program that does not answer.
void waiting() {
    // The child signals its parent after 50 ms, while that waits for the sleeping program. It
    // leaves by _exit, or it would flush output buffers copied from the parent and run the
    // parent's exit handlers.
    if (fork() == 0) {
        usleep(50'000);
        kill(getppid(), SIGTERM);
        _exit(0);
    }
    if (run_program("sleep", {"sleep", "1000"}) == program_timed_out) ++steps_run;
}

// The handlers must stand before the first step, and the count starts at zero in each walk.
std::string walk(std::span<const step> steps) {
    install_fault_handlers();
    steps_run = 0;
    return printed_by([&] { parcours_init(steps); });
}

bool has(const std::string &text, const char *part) { return text.find(part) != std::string::npos; }

TEST(walker, a_fault_or_an_interrupt_never_ends_the_walk) {
    temporary_root root;
    const step steps[] = {{"good", good},
                          {"faulty", faulty},
                          {"a_name_that_is_much_too_long", faulty},
                          {"interrupted", interrupted},
                          {"waiting", waiting},
                          {"last", good}};
    const std::string printed = walk(steps);
    // Counted are both good steps, interrupted and waiting; the two faulty ones never reach the
    // count.
    EXPECT_EQ(steps_run, 4);
    EXPECT_TRUE(has(printed, "EXCEPTION 11, function faulty, PC")) << printed;
    // The report keeps the first 25 of the 28 characters of this name.
    EXPECT_TRUE(has(printed, "EXCEPTION 11, function a_name_that_is_much_too_l, PC")) << printed;
    EXPECT_TRUE(has(printed, "EXCEPTION 15, function interrupted, PC")) << printed;
    EXPECT_TRUE(has(printed, "EXCEPTION 15, function waiting, PC")) << printed;
}

TEST(walker, goes_on_when_there_is_no_memory_even_for_the_report) {
    const step steps[] = {{"starving", starving}, {"fed_again", fed_again}};
    // The inner walk captures standard output, the outer call standard error, where the walker
    // turns when its report finds no memory.
    const std::string said = printed_by([&] { walk(steps); }, stderr);
    EXPECT_EQ(steps_run, 1);
    EXPECT_TRUE(said.starts_with("Step starving: no memory to report its fault\n")) << said;
}

TEST(walker, a_dot_for_every_tenth_step) {
    const std::vector<step> steps(21, {"good", good});
    // Steps count from 0, so of 21 the numbers 0, 10 and 20 print a dot; the slash closes the
    // walk.
    EXPECT_EQ(walk(steps), ".../\n");
}

TEST(walker, each_step_ends_its_transaction) {
    temporary_root root;
    struct sysopt : cql_table {
        cql_smallint instance{this, "instance", unique};
        sysopt() : cql_table("SYSOPT") {}
    } table;
    ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
    ASSERT_EQ(table.create_table(), 0);
    // The walk rolls back after its first step, so the table is committed beforehand.
    sql1("COMMIT WORK;");
    const step steps[] = {{"unfinished", unfinished}, {"finished", finished}, {"half_done", half_done}};
    walk(steps);
    // No step inserts -1, so a query that delivers nothing cannot pass for a result.
    std::int16_t instance = -1;
    EXPECT_EQ(sql2("SELECT instance INTO FROM SYSOPT;", {instance}), 0);
    // Of the rows 5, 6 and 7 only 6 was committed by its own step.
    EXPECT_EQ(instance, 6);
    sqlDisconnect();
}

TEST(walker, tracing_shows_each_step_and_its_time) {
    temporary_root root;
    const step steps[] = {{"first", good}, {"second", good}};
    trace = true;
    const std::string printed = walk(steps);
    // Reset before the checks, or later walks would print names in place of dots.
    trace = false;
    // The single dots stand for parentheses, which would otherwise form groups in the expression.
    const testing::Matcher<std::string> lines = testing::ContainsRegex(
        "0 - first .time = [0-9]+ms.\n1 - second .time = [0-9]+ms.\n\n [+]{3} time  real = [0-9]+ms, "
        "cumulative = [0-9]+ms .average = [0-9]+ms.\n\n");
    EXPECT_TRUE(lines.Matches(printed)) << printed;
}

TEST(walker, each_step_stands_behind_those_whose_work_it_needs) {
    // A name that is not in the list gets the place behind its end, so it cannot stand before its
    // successor.
    const auto place = [](std::string_view name) {
        return std::ranges::find(function_list(), name, &step::name) - function_list().begin();
    };
    const char *needed[] = {"connect_cql", "max_conf_init", "Remanent_Translator_Initialization",
                            "inirack",     "ini_hardconf",  "inirepert",
                            "inifaisc",    "inijonct",      "sql_Disconnect"};
    for (std::size_t i = 1; i < std::size(needed); ++i)
        EXPECT_LT(place(needed[i - 1]), place(needed[i])) << needed[i];
    EXPECT_EQ(place("init_cpu_uq1"), 0);
    EXPECT_STREQ(function_list().back().name, "end_initrem");
}

}  // namespace

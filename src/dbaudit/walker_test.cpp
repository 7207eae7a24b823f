#include "dbaudit/walker.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "base/crash_guard.h"
#include "check/switches.h"
#include "sql/cql_table.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

int steps_run = 0;
void good() { ++steps_run; }
void faulty() { trap(); }
void half_done() {
    sql1("INSERT INTO SYSOPT (instance) VALUES (?);", {7});
    raise(SIGSEGV);
}
void interrupted() {
    raise(SIGINT);
    ++steps_run;
}
// Two interrupts end what would wait for ever.
void hanging() {
    if (fork() == 0) {
        for (int i = 0; i < 2; ++i) {
            usleep(20'000);
            kill(getppid(), SIGTERM);
        }
        _exit(0);
    }
    int nobody_writes[2];
    char byte;
    if (pipe(nobody_writes) == 0 && read(nobody_writes[0], &byte, 1) >= 0) ++steps_run;
}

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
                          {"hanging", hanging},
                          {"last", good}};
    const std::string printed = walk(steps);
    EXPECT_EQ(steps_run, 3);
    EXPECT_TRUE(has(printed, "EXCEPTION 11, function faulty, PC")) << printed;
    EXPECT_TRUE(has(printed, "EXCEPTION 11, function a_name_that_is_much_too_l, PC")) << printed;
    EXPECT_TRUE(has(printed, "EXCEPTION 2, function interrupted, PC")) << printed;
    EXPECT_TRUE(has(printed, "EXCEPTION 15, function hanging, PC")) << printed;
}

TEST(walker, a_dot_for_every_tenth_step) {
    const std::vector<step> steps(21, {"good", good});
    EXPECT_EQ(walk(steps), ".../\n");
}

TEST(walker, an_abandoned_step_is_rolled_back) {
    temporary_root root;
    struct sysopt : cql_table {
        cql_smallint instance{this, "instance", unique};
        sysopt() : cql_table("SYSOPT") {}
    } table;
    ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
    ASSERT_EQ(table.create_table(), 0);
    sql1("COMMIT WORK;");
    const step steps[] = {{"half_done", half_done}};
    walk(steps);
    std::int32_t rows = -1;
    EXPECT_EQ(sql2("SELECT COUNT(*) INTO FROM SYSOPT;", {rows}), 0);
    EXPECT_EQ(rows, 0);
    sqlDisconnect();
}

TEST(walker, tracing_shows_each_step_and_its_time) {
    temporary_root root;
    const step steps[] = {{"first", good}, {"second", good}};
    trace = true;
    const std::string printed = walk(steps);
    trace = false;
    const testing::Matcher<std::string> lines = testing::ContainsRegex(
        "0 - first .time = [0-9]+ms.\n1 - second .time = [0-9]+ms.\n\n [+]{3} time  real = [0-9]+ms, "
        "cumulative = [0-9]+ms .average = [0-9]+ms.\n\n");
    EXPECT_TRUE(lines.Matches(printed)) << printed;
}

TEST(walker, the_steps_stand_in_the_order_of_the_exchange) {
    EXPECT_STREQ(function_list().front().name, "init_cpu_uq1");
    EXPECT_STREQ(function_list().back().name, "end_initrem");
}

}  // namespace

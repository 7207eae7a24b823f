/*
 * Checks the order of a command's steps with a class that records them, and the tracer with files
 * under a temporary root. Each tracer is built directly, since the shared one would keep the flags
 * and the log state of its first use from case to case.
 */
#include "base/operation.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/temporary_root.h"

namespace {

struct recorded : operation {
    bool prepared = true, executed = true;
    std::string steps;
    bool preExecute() override {
        steps += "pre ";
        return prepared;
    }
    bool execute() override {
        steps += "execute ";
        return executed;
    }
    void postExecute() override { steps += "post "; }
    void unExecute() override { steps += "un "; }
};

TEST(operation, is_finished_or_undone) {
    const struct {
        bool prepared, executed, result;
        const char *steps;
    } cases[] = {{true, true, true, "pre execute post "},
                 {true, false, false, "pre execute un "},
                 {false, true, false, "pre "}};
    for (const auto &expected : cases) {
        recorded command;
        command.prepared = expected.prepared;
        command.executed = expected.executed;
        EXPECT_EQ(command.run(), expected.result) << expected.steps;
        EXPECT_EQ(command.steps, expected.steps);
    }
}

TEST(operationtracer, the_flags_choose_the_classes_for_a_week) {
    temporary_root root;
    EXPECT_FALSE(operationtracer().isTraced("droptable"));
    root.write("/tmpd/operation.flags", "droptable\ndeletefile\n");
    EXPECT_TRUE(operationtracer().isTraced("droptable"));
    EXPECT_FALSE(operationtracer().isTraced("operationtable"));
    root.write("/tmpd/operation.flags", "");
    EXPECT_TRUE(operationtracer().isTraced("operationtable"));
    const std::filesystem::path flags = root.path("/tmpd/operation.flags");
    // One hour past the week: 169 hours against a limit of 168, so the file counts as absent.
    last_write_time(flags, last_write_time(flags) - std::chrono::hours(7 * 24 + 1));
    EXPECT_FALSE(operationtracer().isTraced("operationtable"));
}

TEST(operationtracer, keeps_the_logs_of_the_last_ten_processes) {
    temporary_root root;
    for (int process = 0; process < 13; ++process) {
        // Each turn stands for a process, as a tracer begins a new log with its first line; the
        // "!" is appended to the same one.
        operationtracer tracer;
        tracer.write(std::to_string(process));
        tracer.write("!");
    }
    EXPECT_EQ(root.read("/tmpd/operation.log"), "12!");
    EXPECT_EQ(root.read("/tmpd/operation.log.1"), "11!");
    // Thirteen logs were written, 0 to 12. The tenth before the last is 12 - 10 = 2, and those of
    // 0 and 1 are gone.
    EXPECT_EQ(root.read("/tmpd/operation.log.10"), "2!");
    EXPECT_FALSE(std::filesystem::exists(root.path("/tmpd/operation.log.11")));
}

}  // namespace

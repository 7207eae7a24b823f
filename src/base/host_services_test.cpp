#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "base/crash_guard.h"
#include "base/host_path.h"
#include "base/kernel.h"
#include "base/monitoropenedfile.h"
#include "base/settings.h"
#include "base/trace.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

TEST(setting, the_environment_overrides_the_factory_value) {
    EXPECT_EQ(default_hotel_key.value(), "KQDM");
    setenv(default_hotel_key.environment, "ABCD", 1);
    EXPECT_EQ(default_hotel_key.value(), "ABCD");
    setenv(default_hotel_key.environment, "", 1);
    EXPECT_EQ(default_hotel_key.value(), "KQDM");
    unsetenv(default_hotel_key.environment);
}

TEST(host_path, a_database_outside_the_root_belongs_to_another_host) {
    const temporary_root root;
    const std::filesystem::path database = std::filesystem::current_path(), top = root.path("");
    std::filesystem::create_directory(top / "disk");
    std::filesystem::create_directory(top / "copy");
    std::filesystem::create_directory(top / "copy/KRV3data");
    std::filesystem::create_directory_symlink(top / "disk", top / "copy/KRV3data/mao");
    std::filesystem::create_directory_symlink(top, top / "disk/link");
    const struct {
        std::filesystem::path directory;
        std::string root;
        bool right;
    } cases[] = {{database, top, true},
                 {database, top / "", true},
                 {database, top / "disk/link", true},
                 {database, "../..", true},
                 {database, "..", true},
                 {database, "/", true},
                 {database, "", true},
                 {top, top, true},
                 {top / "disk", top / "copy", true},  // the database is a link to another disk
                 {database, top / "copy", false},
                 {database, top / "KRV3", false},
                 {top, top / "copy", false},
                 {"/", top, false}};
    for (const auto &each : cases) {
        std::filesystem::current_path(each.directory);
        setenv("KRV3_ROOT", each.root.c_str(), 1);
        const std::string told = printed_by([&] { EXPECT_EQ(works_on_one_host(), each.right); }, stderr);
        EXPECT_EQ(told.empty(), each.right) << each.directory << " " << each.root << " " << told;
    }
    std::filesystem::current_path(database);
    unsetenv("KRV3_ROOT");
    EXPECT_TRUE(works_on_one_host());
}

TEST(kernel, boot_information_is_found_by_its_key) {
    temporary_root root;
    EXPECT_EQ(Search_bootinfo("machine_type"), std::nullopt);
    root.write("/etc/bootinfo", "old_machine_type: 3\nmachine_type: 7\nmachine_subtype:\n");
    EXPECT_EQ(Search_bootinfo("machine_type"), " 7");
    EXPECT_EQ(Search_bootinfo("machine_subtype"), "");
    EXPECT_EQ(Search_bootinfo("machine"), std::nullopt);
}

TEST(semaphore, is_refused_while_held_and_free_again_after_its_holder_was_abandoned) {
    semaphore changes;
    ASSERT_EQ(u_semInit(&changes, 1), 0);
    EXPECT_EQ(u_semP(&changes, 1000), 0);
    EXPECT_NE(u_semP(&changes, 1000), 0);
    EXPECT_EQ(u_semV(&changes), 0);
    fault what;
    EXPECT_FALSE(run_guarded(
        [&] {
            EXPECT_EQ(u_semP(&changes, 1000), 0);
            trap();
        },
        what));
    EXPECT_EQ(u_semP(&changes, 1000), 0);
    EXPECT_NE(u_semP(&changes, 1000), 0);
}

int left_open = -1;
void close_it() { close(left_open); }
void close_nothing() {}

TEST(monitoropenedfile, tells_what_a_rollback_closes_from_what_stays_open) {
    const struct {
        void (*rollback)();
        const char *expected;
    } cases[] = {{close_it, "OPENED FILE MONITORING WARNING\a\n"},
                 {close_nothing, "OPENED FILE MONITORING ERROR\a\n"}};
    for (const auto &each : cases) {
        const std::string printed = printed_by([&] {
            monitoropenedfile monitor(true, each.rollback);
            monitor.monitor();
            monitor.monitor();
            std::fflush(stdout);
            left_open = open("/dev/null", O_RDONLY);
            monitor.monitor();
            monitor.monitor();
        });
        EXPECT_TRUE(printed.starts_with(each.expected)) << printed;
        EXPECT_EQ(std::count(printed.begin(), printed.end(), '\n'), 2) << printed;
    }
    close(left_open);
}

TEST(monitoropenedfile, without_the_switch_only_the_final_call_reports) {
    const std::string printed = printed_by([&] {
        monitoropenedfile monitor(false, close_nothing);
        monitor.monitor();
        left_open = open("/dev/null", O_RDONLY);
        monitor.monitor();
        std::puts("final");
        monitor.monitor(true);
        close(left_open);
    });
    EXPECT_TRUE(printed.starts_with("final\nOPENED FILE MONITORING ERROR"));
}

TEST(trace, writes_on_standard_error_and_only_while_a_switch_is_on) {
    const std::string errors = printed_by(
        [&] {
            Trace("silent");
            trace_state = 2;
            Trace("%d couplers\n", 3);
            trace_state = 0;
        },
        stderr);
    EXPECT_EQ(errors, "3 couplers\n");
}

int frames_found;
[[gnu::noinline]] void walk_from_here(stack_frame *frames) { frames_found = walk_stack(frames, 3); }

TEST(trace, the_stack_is_walked_from_the_caller_outwards) {
    stack_frame frames[3];
    walk_from_here(frames);
    ASSERT_EQ(frames_found, 3);
    EXPECT_LT(frames[0].frame, frames[1].frame);
    EXPECT_LT(frames[0].pc - reinterpret_cast<std::uintptr_t>(&walk_from_here), 200U);
}

}  // namespace

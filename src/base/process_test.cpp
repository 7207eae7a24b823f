#include "base/process.h"

#include <gtest/gtest.h>
#include <sys/wait.h>

#include <filesystem>

#include "support/temporary_root.h"

namespace {

// A program of this host's own: writes its name and arguments into a file and ends with a status.
void install_script(const temporary_root &root, const std::string &path) {
    root.write(path, "#!/bin/sh\nprintf '[%s]' \"$@\" >arguments\necho noise; echo noise >&2\nexit 7\n");
    std::filesystem::permissions(root.path(path), std::filesystem::perms::owner_all);
}

TEST(process, arguments_arrive_as_they_are_and_the_output_is_discarded) {
    temporary_root root;
    install_script(root, "/KRV3bin/servers/report");
    testing::internal::CaptureStdout();
    testing::internal::CaptureStderr();
    EXPECT_EQ(run_program("/KRV3bin/servers/report", {"report", "a b", "$HOME; rm *", ""}), 7);
    EXPECT_EQ(testing::internal::GetCapturedStdout() + testing::internal::GetCapturedStderr(), "");
    EXPECT_EQ(root.read("arguments"), "[a b][$HOME; rm *][]");
}

TEST(process, a_started_program_runs_beside) {
    temporary_root root;
    const int process = fexeclp("sh", {"sh", "-c", "echo done >result"});
    ASSERT_GT(process, 0);
    waitpid(process, nullptr, 0);
    EXPECT_EQ(root.read("result"), "done\n");
}

TEST(process, a_missing_program_is_reported_once_and_survived) {
    temporary_root root;
    testing::internal::CaptureStderr();
    EXPECT_LE(fexeclp("/KRV3bin/missing", {"missing"}), 0);
    EXPECT_EQ(run_program("/KRV3bin/missing", {"missing"}), -1);
    const std::string line = "/KRV3bin/missing cannot be started: No such file or directory\n";
    EXPECT_EQ(testing::internal::GetCapturedStderr(), line);
}

}  // namespace

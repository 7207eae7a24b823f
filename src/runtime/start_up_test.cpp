#include "runtime/start_up.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

TEST(start_up, no_message_ends_in_a_file_that_the_program_opens) {
    const pid_t child = fork();
    if (child == 0) {
        for (int stream = 0; stream <= STDERR_FILENO; ++stream) close(stream);
        occupy_closed_streams();
        const bool refused = write(STDOUT_FILENO, "x", 1) < 0 && write(STDERR_FILENO, "x", 1) < 0;
        _exit(refused && open(".", O_RDONLY) > STDERR_FILENO ? 0 : 1);
    }
    int status = -1;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
}

}  // namespace

#include "base/process.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <set>

#include "base/host_path.h"

namespace {

int start(const std::string &path, const std::vector<std::string> &arguments, bool quiet) {
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    if (quiet) {
        posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, "/dev/null", O_WRONLY, 0);
        posix_spawn_file_actions_adddup2(&files, STDOUT_FILENO, STDERR_FILENO);
    }
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    sigset_t signals;
    sigfillset(&signals);
    posix_spawnattr_setsigdefault(&attributes, &signals);
    sigemptyset(&signals);
    posix_spawnattr_setsigmask(&attributes, &signals);
    posix_spawnattr_setflags(&attributes, POSIX_SPAWN_SETSIGDEF | POSIX_SPAWN_SETSIGMASK);

    std::vector<char *> list;
    for (const std::string &argument : arguments) list.push_back(const_cast<char *>(argument.c_str()));
    list.push_back(nullptr);

    std::fflush(stdout);  // what was printed before stands before what the program prints
    pid_t process = -1;
    const int error =
        posix_spawnp(&process, host_path(path).c_str(), &files, &attributes, list.data(), environ);
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error == 0) return process;
    static std::set<std::string> told;  // a recovery asks for the same one hundreds of times
    if (told.insert(path).second)
        std::fprintf(stderr, "%s cannot be started: %s\n", path.c_str(), std::strerror(error));
    return -1;
}

}  // namespace

int fexeclp(const std::string &path, const std::vector<std::string> &arguments) {
    return start(path, arguments, false);
}

int run_program(const std::string &path, const std::vector<std::string> &arguments) {
    const int process = start(path, arguments, true);
    if (process < 0) return -1;
    int status = 0;
    while (waitpid(process, &status, 0) < 0)
        if (errno != EINTR) return -1;
    return WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
}

#include "base/process.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/ioctl.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <set>

#include "base/crash_guard.h"
#include "base/host_path.h"
#include "base/text.h"
#include "base/text_file.h"
#include "base/trusted_file.h"

namespace {

// What a started program is connected to.
struct surroundings {
    int input = -1, output = -1, errors = -1;  // -1: nothing to read, and what it prints is discarded
};

// A recovery asks for the same program hundreds of times.
void say_once(const std::string &line) {
    static std::set<std::string> said;
    if (said.insert(line).second) std::fputs(line.c_str(), stderr);
}

void report_not_started(const std::string &path, const char *reason) {
    say_once(formatted("%s cannot be started: %s\n", path.c_str(), reason));
}

// Neither an empty file nor a program for other machines, whose bytes a shell would take for commands.
bool is_script(const std::string &path) {
    const std::string text = read_text_file(path).value_or("");
    return !text.empty() && text.find('\0') == text.npos;
}

int start(const std::string &path, const std::vector<std::string> &arguments, const surroundings &around) {
    if (memory_is_doubtful()) {  // the program may change what the exchange relies on
        errno = ECANCELED;
        return program_not_started;
    }
    std::string place = host_path(path);
    if (geteuid() == 0 && path.starts_with('/') && access(place.c_str(), F_OK) == 0) {
        place = trusted_file(place);
        if (place.empty()) {
            report_not_started(path, "somebody else could have changed it, and the super-user runs it");
            errno = EPERM;
            return program_not_started;
        }
    }

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    const auto connect = [&files](int descriptor, int stream, int direction) {
        if (descriptor >= 0)
            posix_spawn_file_actions_adddup2(&files, descriptor, stream);
        else
            posix_spawn_file_actions_addopen(&files, stream, "/dev/null", direction, 0);
    };
    connect(around.output, STDOUT_FILENO, O_WRONLY);
    connect(around.errors, STDERR_FILENO, O_WRONLY);
    connect(around.input, STDIN_FILENO, O_RDONLY);
    posix_spawn_file_actions_addclosefrom_np(&files, STDERR_FILENO + 1);

    posix_spawnattr_t attributes;
    posix_spawnattr_init(&attributes);
    sigset_t signals;
    sigfillset(&signals);
    posix_spawnattr_setsigdefault(&attributes, &signals);
    sigemptyset(&signals);
    posix_spawnattr_setsigmask(&attributes, &signals);
    posix_spawnattr_setflags(&attributes,
                             POSIX_SPAWN_SETSIGDEF | POSIX_SPAWN_SETSIGMASK | POSIX_SPAWN_SETSID);

    std::vector<char *> list;
    for (const std::string &argument : arguments) list.push_back(const_cast<char *>(argument.c_str()));
    list.push_back(nullptr);

    std::fflush(stdout);  // what was printed before stands before what standard error says of the program
    pid_t process = -1;
    int error = posix_spawnp(&process, place.c_str(), &files, &attributes, list.data(), environ);
    if (error == ENOEXEC && path.starts_with('/') && is_script(path)) {  // it names no interpreter
        char shell[] = "/bin/sh";
        list.front() = place.data();
        list.insert(list.begin(), shell);
        error = posix_spawn(&process, shell, &files, &attributes, list.data(), environ);
    }
    posix_spawnattr_destroy(&attributes);
    posix_spawn_file_actions_destroy(&files);
    if (error == 0) return process;
    report_not_started(path, std::strerror(error));
    errno = error;
    return program_not_started;
}

// The pipe through which a program's output is collected. Its writing end stays open here too: the end of the
// program ends the reading, not the end of the pipe, which a program that it started may hold for ever. Such
// a one would be killed by its next line if nobody could read it, so that the pipe is left to a reader.
class output_pipe {
  public:
    explicit output_pipe(std::string *text) : text_(text) {
        if (text_ == nullptr) return;
        text_->clear();
        failed_ = pipe2(ends_, O_CLOEXEC) != 0;
    }
    ~output_pipe() {
        if (text_ == nullptr || failed_) return;
        close(ends_[1]);
        pollfd readable{ends_[0], POLLIN, 0};
        poll(&readable, 1, 0);
        const bool is_held = (readable.revents & POLLHUP) == 0;
        if (is_held) start("cat", {"cat"}, {.input = ends_[0]});
        close(ends_[0]);
    }
    output_pipe(const output_pipe &) = delete;
    output_pipe &operator=(const output_pipe &) = delete;

    bool failed() const { return failed_; }
    bool is_flooded() const {
        constexpr std::size_t most = 4 << 20;  // bytes
        return text_ != nullptr && text_->size() > most;
    }
    int writing_end() const { return ends_[1]; }

    // Takes what the pipe holds, after waiting at most so long for it to hold something.
    void collect(int milliseconds) {
        pollfd readable{ends_[0], POLLIN, 0};
        poll(&readable, 1, milliseconds);
        int held = 0;
        if (text_ == nullptr || ioctl(ends_[0], FIONREAD, &held) != 0 || held <= 0) return;
        std::string bytes(held, '\0');
        text_->append(bytes, 0, std::max<ssize_t>(read(ends_[0], bytes.data(), bytes.size()), 0));
    }

  private:
    std::string *text_;
    int ends_[2] = {-1, -1};
    bool failed_ = false;
};

void kill_group_of(int process) {
    kill(-process, SIGKILL);
    kill(process, SIGKILL);  // it may have left its group
    while (waitpid(process, nullptr, 0) < 0 && errno == EINTR) continue;
}

}  // namespace

int run_program(const std::string &path, const std::vector<std::string> &arguments,
                const run_options &options) {
    constexpr int milliseconds_between_looks = 2;
    using clock = std::chrono::steady_clock;
    const auto begin = clock::now();
    auto deadline = options.time_limit.count() > 0 ? begin + options.time_limit : clock::time_point::max();
    bool interrupted = false;
    const bool together = options.errors == options.output;
    output_pipe output(options.output), errors(together ? nullptr : options.errors);
    if (output.failed() || errors.failed()) return program_not_started;
    const int process = start(
        path, arguments,
        {.output = output.writing_end(), .errors = together ? output.writing_end() : errors.writing_end()});
    if (process < 0) return program_not_started;

    int status = 0;
    for (int ended; (ended = waitpid(process, &status, WNOHANG)) != process;) {
        if (ended < 0 && errno != EINTR) return program_not_started;
        if (!interrupted && interrupt_noted()) {
            interrupted = true;
            deadline = std::min(deadline, clock::now() + options.after_interrupt);
        }
        const bool flooded = output.is_flooded() || errors.is_flooded();
        if (flooded || clock::now() >= deadline) {
            if (flooded || !options.may_go_on)
                kill_group_of(process);
            else
                std::fprintf(stderr, "%s has not ended, and goes on by itself.\n", path.c_str());
            output.collect(0);
            errors.collect(0);
            return program_timed_out;
        }
        if (options.purpose != nullptr && clock::now() >= begin + std::chrono::seconds(1))
            say_once(formatted("Waiting for %s %s ...\n", path.c_str(), options.purpose));
        output.collect(milliseconds_between_looks);
        errors.collect(0);
    }
    output.collect(0);
    errors.collect(0);
    return WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
}

int fexeclp(const std::string &path, const std::vector<std::string> &arguments) {
    struct stat out, err;
    const bool one_file = fstat(STDOUT_FILENO, &out) == 0 && fstat(STDERR_FILENO, &err) == 0 &&
                          out.st_dev == err.st_dev && out.st_ino == err.st_ino;
    std::string output, errors;
    const int status = run_program(path, arguments,
                                   {.time_limit = std::chrono::seconds(3),
                                    .output = &output,
                                    .errors = one_file ? &output : &errors,
                                    .may_go_on = true});
    std::fwrite(output.data(), 1, output.size(), stdout);
    std::fflush(stdout);
    std::fwrite(errors.data(), 1, errors.size(), stderr);
    return status == program_not_started ? 0 : 1;
}

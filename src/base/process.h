// Programs of the host, started with an argument list, never through a shell. Only a script whose first line
// names no interpreter is given to /bin/sh.
//
// The path is the exchange's own (host_path is applied inside); a bare name is looked up in PATH. The first
// argument is the name by which the program knows itself. It inherits no open file and no signal handling,
// gets no input, and no interrupt of the terminal: what it changes on the host is not left half done.
// One that cannot be started is reported on standard error, once, and errno says why. The super-user starts
// only what nobody else can change (base/trusted_file.h).
#pragma once

#include <chrono>
#include <string>
#include <vector>

struct run_options {
    // When it has passed, the program and those that it started are killed; 0 is no limit.
    std::chrono::milliseconds time_limit{0};
    // Receive what the program wrote on its standard output, and on its standard error; the same text for
    // both keeps their order. One that writes megabytes is killed as if its time had passed.
    std::string *output = nullptr, *errors = nullptr;
    // How much longer it may take once an interrupt has come; then its time has passed.
    std::chrono::milliseconds after_interrupt{2000};
    // What a person waits for: said on standard error when the program has taken a second, and once for all
    // its runs.
    const char *purpose = nullptr;
    // Where the time has passed, the program goes on by itself instead of being killed, which is said too.
    bool may_go_on = false;
};

inline constexpr int program_not_started = -1;
inline constexpr int program_timed_out = -2;

// Runs a program to its end; nothing that it prints is shown. Returns its exit status, 128 and the signal
// that ended it, program_not_started or program_timed_out. What the program leaves running in the background
// keeps nobody waiting, and may go on printing: nobody sees it.
//     run_program(crontab_program.value(), {"crontab", "-l"}, {.time_limit = 10s, .output = &list})
int run_program(const std::string &path, const std::vector<std::string> &arguments,
                const run_options &options = {});

// Runs a program that speaks to people: once it has ended, what it wrote is printed on the streams of this
// process. After three seconds it goes on by itself. Greater than 0 when it was started.
int fexeclp(const std::string &path, const std::vector<std::string> &arguments);

#include "forge/management_switch.h"

#include <sys/stat.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>

#include "base/host_path.h"
#include "base/process.h"
#include "forge/crash_report.h"

namespace {

constexpr const char *program = "/KRV3bin/oneshot/kzpl/mao";
constexpr const char *may_be_off =
    "The management process may be off. Switch it on: /KRV3bin/oneshot/kzpl/mao on\n";
constexpr std::chrono::milliseconds short_patience = std::chrono::seconds(5);

// What lies behind a link that leads nowhere, or cannot be looked at, is not absent.
bool is_absent(const std::filesystem::path &file) {
    struct stat found;
    std::filesystem::path place;
    for (const std::filesystem::path &part : file) {
        place /= part;
        if (stat(place.c_str(), &found) != 0) return lstat(place.c_str(), &found) != 0 && errno == ENOENT;
    }
    return false;
}

}  // namespace

// Where the host has no switch, nobody has to answer. One that was there and is gone has not answered.
bool management_switch::has_answered(int status) {
    is_there_ = is_there_ || status != program_not_started || !is_absent(host_path(program));
    return status >= 0 || !is_there_;
}

// An exchange must not stay without its management process: who interrupts dbforge, or closes its output, has
// to wait until that is on again.
bool management_switch::turn_off() {
    sigset_t interrupts;
    sigemptyset(&interrupts);
    for (const int signal : {SIGHUP, SIGINT, SIGQUIT, SIGTERM, SIGPIPE, SIGXFSZ})
        sigaddset(&interrupts, signal);
    sigprocmask(SIG_BLOCK, &interrupts, &former_);
    const int status =
        run_program(program, {"mao", "off"},
                    {.time_limit = patience_, .purpose = "to switch the management process off"});
    stops_ = has_answered(status);
    if (is_there_) left_undone = may_be_off;
    if (!stops_) turn_on(std::min(patience_, short_patience));
    return stops_;
}

void management_switch::turn_on(std::chrono::milliseconds patience) {
    const int status = run_program(program, {"mao", "on"},
                                   {.time_limit = patience,
                                    .after_interrupt = short_patience,
                                    .purpose = "to switch the management process on",
                                    .may_go_on = true});
    starts_ = has_answered(status);
    if (starts_) left_undone = "";
    sigprocmask(SIG_SETMASK, &former_, nullptr);  // an interrupt that has waited ends dbforge here
}

management_switch::~management_switch() {
    if (!stops_)
        std::fprintf(stderr,
                     "The repair has stopped, since %s off does not answer: the management process may be "
                     "working on the tables.\n",
                     program);
    else if (!starts_)
        std::fprintf(stderr, "No further table is repaired, since %s on does not answer.\n", program);
    if (!starts_) std::fputs(may_be_off, stderr);
}

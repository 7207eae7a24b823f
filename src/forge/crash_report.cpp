#include "forge/crash_report.h"

#include <execinfo.h>
#include <fcntl.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <csignal>
#include <cstdint>
#include <initializer_list>

#include "base/krv_signal.h"

namespace {

constexpr int last_signal = 31;

// A line put together without the C library's memory or locks, which the fault may have left in disorder.
class plain_line {
  public:
    plain_line &text(const char *part) {
        while (*part != '\0') put(*part++);
        return *this;
    }
    plain_line &number(std::uintptr_t value, unsigned base) {
        char digits[24];
        int count = 0;
        do digits[count++] = "0123456789abcdef"[value % base];
        while ((value /= base) != 0);
        while (count > 0) put(digits[--count]);
        return *this;
    }
    void print() const {
        if (write(STDOUT_FILENO, characters_, length_) < 0) return;  // nobody listens
    }

  private:
    void put(char c) {
        if (length_ < sizeof characters_) characters_[length_++] = c;
    }
    char characters_[160];
    unsigned length_ = 0;
};

void leave_terminal() {
    const int terminal = open("/dev/tty", O_RDWR | O_CLOEXEC);
    if (terminal < 0) return;
    ioctl(terminal, TIOCNOTTY);
    close(terminal);
}

void sql_handler(int signal, const krv_registers &interrupted) {
    for (int other = 1; other <= last_signal; ++other) std::signal(other, SIG_IGN);
    leave_terminal();
    plain_line()
        .text("Program caught signal ")
        .number(signal, 10)
        .text("  at ")
        .number(interrupted.ip, 16)
        .text(" is now disconnected from control term\n")
        .print();
    void *calls[64];
    backtrace_symbols_fd(calls, backtrace(calls, 64), STDOUT_FILENO);
    if (*left_undone != '\0') plain_line().text(left_undone).print();
    _exit(signal);
}

}  // namespace

void set_sqlhandler() {
    void *first_use[1];
    backtrace(first_use, 1);  // loads what it needs now, not in a process that has faulted
    for (int signal = 1; signal <= last_signal; ++signal) {
        bool handled = true;
        for (const int other :
             {SIGKILL, SIGSTOP, SIGALRM, SIGCHLD, SIGWINCH, SIGCONT, SIGTSTP, SIGTTIN, SIGTTOU, SIGURG})
            handled &= signal != other;
        if (handled) krv_signal(signal, sql_handler, true);
    }
}

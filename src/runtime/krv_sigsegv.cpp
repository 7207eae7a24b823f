#include "runtime/krv_sigsegv.h"

#include <unistd.h>

#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstdlib>

#include "base/trace.h"
#include "runtime/process_kind.h"

void (*krv_sigsegv_hook)(int signal, const std::uintptr_t *places, int last) = nullptr;

namespace {

constexpr int longest_backtrace = 18;
constexpr int crash_status = 139;

// Number of calls found. The first is the interrupted place itself, known even when the stack is destroyed.
int find_calls(const krv_registers &interrupted, stack_frame *calls) {
    const int count = walk_stack(calls, longest_backtrace, interrupted.ip);
    calls[0] = {interrupted.ip, interrupted.bp};
    return count > 0 ? count : 1;
}

}  // namespace

void krv_sigsegv_handler(int signal, const krv_registers &interrupted) {
    stack_frame calls[longest_backtrace];
    if (krv_sigsegv_hook != nullptr) {
        const int count = find_calls(interrupted, calls);
        std::uintptr_t places[longest_backtrace];
        for (int i = 0; i < count; ++i) places[i] = calls[i].pc;
        krv_sigsegv_hook(signal, places, count - 1);
        return;
    }

    std::printf("\n===========================");
    std::printf("\n     LIBC caught SIGSEGV  in %d ", getpid());
    std::printf("\n===========================\n");
    std::printf("Registers:\n");
    const struct {
        const char *name;
        std::uintptr_t value;
    } registers[] = {{"EFLAGS", interrupted.flags}, {"EAX   ", interrupted.ax}, {"EDX   ", interrupted.dx},
                     {"EIP   ", interrupted.ip},    {"EDI   ", interrupted.di}, {"ESI   ", interrupted.si},
                     {"EBP   ", interrupted.bp},    {"EBX   ", interrupted.bx}, {"ECX   ", interrupted.cx}};
    for (const auto &each : registers) std::printf("  %s = %#.8lx\n", each.name, each.value);
    std::fflush(stdout);  // a destroyed stack may end the program during the walk

    const int count = find_calls(interrupted, calls);
    std::printf("\nBacktrace :\n");
    for (int i = 0; i < count; ++i)
        std::printf("Backtrace recurence: %2d  pc:0x%08lx ebp:0x%08lx\n", i, calls[i].pc, calls[i].frame);
    std::printf("\n");
    std::exit(crash_status);
}

void krv_sigsegv_monoDeclared_constructor() {
    krv_sigsegv_hook = nullptr;
    if (this_process != process_kind::mono) return;
    if (krv_signal(SIGSEGV, krv_sigsegv_handler, false) != krv_default)
        std::fprintf(stderr, "LIBC Error calling krv_signal, could be a lib order pb");
}

void krv_sigsegv_multiDeclared_constructor() {
    krv_sigsegv_hook = nullptr;
    if (this_process != process_kind::multi || krv_signal(SIGSEGV, krv_sigsegv_handler, false) == krv_refused)
        std::fprintf(stderr, "LIBC Error calling pthread_signal, could be a lib order pb\n");
    if (std::getenv("ENABLE_MCHECK") == nullptr) return;
    errno = ENOSYS;  // a refusal sets none
    if (mcheck(krv_mcheck_handler) != 0)
        std::perror("LIBC cannot handle mcheck for process");
    else
        std::fprintf(stderr, "LIBC mcheck enabled for process #%d\n", getpid());
}

void krv_mcheck_handler(mcheck_status status) {
    const char *name = status == MCHECK_FREE   ? "MCHECK_FREE"
                       : status == MCHECK_HEAD ? "MCHECK_HEAD"
                       : status == MCHECK_TAIL ? "MCHECK_TAIL"
                                               : "MCHECK_UNKN";
    std::fprintf(stderr, "\n===========================");
    std::fprintf(stderr, "\n     LIBC caught mcheck error %s in process #%d ", name, getpid());
    std::fprintf(stderr, "\n     generating sigsegv to get backtrace");
    std::fprintf(stderr, "\n===========================\n");
    std::raise(SIGSEGV);
}

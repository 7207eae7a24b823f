#include "base/crash_guard.h"

#include <ucontext.h>
#include <csetjmp>

namespace {

struct guard_frame {
    sigjmp_buf resume;
    guard_frame *outer;
};

guard_frame *volatile innermost = nullptr;
volatile fault raised;
volatile std::sig_atomic_t noted_interrupt = 0;
alignas(16) char handler_stack[64 * 1024];  // a stack overflow leaves no other place to run on

constexpr int hardware_faults[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGABRT, SIGSYS};
constexpr int interrupts[] = {SIGHUP, SIGINT, SIGQUIT, SIGTERM, SIGUSR1, SIGUSR2, SIGALRM};

void jump_out(int signal, void *context) {
    guard_frame *frame = innermost;
    if (frame == nullptr) {  // outside every guard the program ends with its signal
        std::signal(signal, SIG_DFL);
        return;
    }
    raised.signal = signal;
    raised.pc = static_cast<std::uintptr_t>(static_cast<ucontext_t *>(context)->uc_mcontext.gregs[REG_RIP]);
    innermost = frame->outer;
    siglongjmp(frame->resume, 1);
}

void on_fault(int signal, siginfo_t *, void *context) { jump_out(signal, context); }

void on_interrupt(int signal, siginfo_t *, void *context) {
    if (noted_interrupt == signal) {
        noted_interrupt = 0;
        jump_out(signal, context);
        return;
    }
    noted_interrupt = signal;
}

void install(int signal, void (*handler)(int, siginfo_t *, void *), int flags) {
    struct sigaction action {};
    action.sa_sigaction = handler;
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_NODEFER | flags;  // no mask to restore after the jump
    sigemptyset(&action.sa_mask);
    sigaction(signal, &action, nullptr);
}

}  // namespace

void trap(int signal) {
    throw trap_thrown{{signal, reinterpret_cast<std::uintptr_t>(__builtin_return_address(0))}};
}

bool run_guarded(void (*body)(void *), void *context, fault &what) {
    guard_frame frame;
    frame.outer = innermost;
    if (sigsetjmp(frame.resume, 0) != 0) {
        what.signal = raised.signal;
        what.pc = raised.pc;
        return false;
    }
    innermost = &frame;
    bool finished = false;
    try {
        body(context);
        finished = true;
    } catch (const trap_thrown &t) {
        what = t.what;
    } catch (...) {
        what = {SIGABRT, 0};
    }
    innermost = frame.outer;
    return finished;
}

void install_fault_handlers() {
    stack_t alternate{};
    alternate.ss_sp = handler_stack;
    alternate.ss_size = sizeof handler_stack;
    sigaltstack(&alternate, nullptr);
    for (int signal : hardware_faults) install(signal, on_fault, 0);
    for (int signal : interrupts) install(signal, on_interrupt, SA_RESTART);
    std::signal(SIGPIPE, SIG_IGN);  // a closed reader must not abandon a step that writes files
}

void remove_fault_handlers() {
    for (int signal : hardware_faults) std::signal(signal, SIG_DFL);
    for (int signal : interrupts) std::signal(signal, SIG_DFL);
}

void honour_interrupt() {
    if (int signal = noted_interrupt; signal != 0) {
        noted_interrupt = 0;
        trap(signal);
    }
}

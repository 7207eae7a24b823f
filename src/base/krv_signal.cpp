/*
 * Installs signal handlers and passes them the interrupted registers. The system calls one common
 * dispatcher, which finds the handler for the signal in a table; krv_signal changes that table and
 * the system's setting together.
 */
#include "base/krv_signal.h"

#include <ucontext.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

namespace {

krv_handler handlers[NSIG];
alignas(16) char handler_stack[64 * 1024];

void use_handler_stack() {
    stack_t current{};
    sigaltstack(nullptr, &current);
    // The system refuses to change the handler stack while a handler runs on it, so it is set only
    // once.
    if (current.ss_sp == handler_stack) return;
    stack_t own{};
    own.ss_sp = handler_stack;
    own.ss_size = sizeof handler_stack;
    sigaltstack(&own, nullptr);
}

void krv_common_handler(int signal, siginfo_t *, void *context) {
    // Somebody who has saved this dispatcher with sigaction may put it back later.
    if (handlers[signal] == krv_default || handlers[signal] == krv_ignore) {
        dprintf(STDERR_FILENO, "krv_handler(pid %d): %s for __sig %d\n", getpid(),
                handlers[signal] == krv_default ? "SIG_DFL" : "SIG_IGN", signal);
        return;
    }
    const greg_t *r = static_cast<ucontext_t *>(context)->uc_mcontext.gregs;
    const auto value = [r](int name) { return static_cast<std::uintptr_t>(r[name]); };
    handlers[signal](signal, {value(REG_EFL), value(REG_RAX), value(REG_RDX), value(REG_RIP), value(REG_RDI),
                              value(REG_RSI), value(REG_RBP), value(REG_RBX), value(REG_RCX)});
}

}  // namespace

krv_handler krv_signal(int signal, krv_handler handler, bool persistent) {
    if (signal <= 0 || signal >= NSIG) return krv_refused;
    use_handler_stack();
    struct sigaction action {};
    if (handler == krv_default || handler == krv_ignore) {
        action.sa_handler = handler == krv_default ? SIG_DFL : SIG_IGN;
    } else {
        action.sa_sigaction = krv_common_handler;
        action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_RESTART;
        // The system then returns to the default action by itself, but the table keeps the
        // handler, and the next krv_signal returns it as the former one.
        if (!persistent) action.sa_flags |= SA_RESETHAND;
    }

    // The signal waits until the table and the system agree about its handler.
    sigset_t this_one, former_mask;
    sigemptyset(&this_one);
    sigaddset(&this_one, signal);
    sigprocmask(SIG_BLOCK, &this_one, &former_mask);
    krv_handler former = krv_refused;
    // The table changes only if the system accepted the action; otherwise the old handler stays in
    // both.
    if (sigaction(signal, &action, nullptr) == 0) {
        former = handlers[signal];
        handlers[signal] = handler;
    }
    sigprocmask(SIG_SETMASK, &former_mask, nullptr);
    return former;
}

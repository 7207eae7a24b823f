/*
 * Runs work so that a fault in it ends that work and not the program. run_guarded links a frame
 * into a list headed by innermost, and a failure inside the body returns there with its signal and
 * place. Failed checks come back as exceptions and unwind the body; hardware signals come back by
 * a jump, which runs no destructors and so makes the memory doubtful. Interrupts are merely noted,
 * until the work calls honour_interrupt at a point where it can stop. install_fault_handlers has
 * to run first for signals to take these paths.
 */
#include "base/crash_guard.h"

#include <dlfcn.h>
#include <unistd.h>

#include <algorithm>
#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <string_view>

#include "base/krv_signal.h"

namespace {

struct guard_frame {
    sigjmp_buf resume;
    guard_frame *outer;
};

// The pointer itself is volatile because signal handlers read and change it.
guard_frame *volatile innermost = nullptr;
volatile fault raised;
volatile fault noted;  // the last interrupt
volatile std::sig_atomic_t unheeded_interrupts = 0;
unsigned abandoned = 0;
bool hardware_fault_survived = false;

constexpr int hardware_faults[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGTRAP, SIGABRT, SIGSYS, SIGSTKFLT};
constexpr int interrupts[] = {SIGHUP,  SIGINT,  SIGQUIT,   SIGTERM, SIGUSR1, SIGUSR2,
                              SIGALRM, SIGXCPU, SIGVTALRM, SIGPROF, SIGIO,   SIGPWR};
constexpr int failed_writes[] = {SIGPIPE, SIGXFSZ};

// Says something where the memory and the locks of the C library may be in disorder.
void say_plainly(std::string_view line) {
    if (write(STDERR_FILENO, line.data(), line.size()) < 0) return;  // nobody listens
}

// The program ends with this signal as soon as its handler returns.
void end_with(int signal) {
    krv_signal(signal, krv_default, true);
    std::raise(signal);
}

void note_interrupt(int signal, const krv_registers &interrupted) {
    constexpr int most_unheeded = 3;
    noted.signal = signal;
    noted.pc = interrupted.ip;
    unheeded_interrupts = unheeded_interrupts + 1;
    // The first two interrupts return to the work; the third ends the program unless
    // heed_interrupt has reset the count in between.
    if (unheeded_interrupts < most_unheeded) return;
    say_plainly("\nInterrupted three times without an answer");
    if (*current_step != '\0') say_plainly(" from the step ");
    say_plainly(current_step);
    say_plainly(": the program ends at once. No file is harmed.\n");
    end_with(signal);
}

void leave_guard(int signal, const krv_registers &interrupted) {
    guard_frame *frame = innermost;
    if (frame == nullptr) return end_with(signal);
    raised.signal = signal;
    raised.pc = interrupted.ip;
    // Unlinked before the jump, so that a second fault while the first is being reported lands in
    // the outer guard. The landing side in run_guarded relies on this and does not restore
    // innermost itself.
    innermost = frame->outer;
    sigset_t answered;  // the jump leaves the handler without letting the signal in again
    sigemptyset(&answered);
    sigaddset(&answered, signal);
    sigprocmask(SIG_UNBLOCK, &answered, nullptr);
    siglongjmp(frame->resume, 1);
}

// Only hardware faults come back by a jump.
void distrust_memory() {
    if (hardware_fault_survived) return;
    hardware_fault_survived = true;
    say_plainly(
        "\nA fault may have damaged the memory: from now on this run changes nothing in the database "
        "or the exchange's files.\n");
}

bool is_ignored(int signal) {
    struct sigaction current {};
    return sigaction(signal, nullptr, &current) == 0 && current.sa_handler == SIG_IGN;
}

// Inside a guard the exception runs the destructors on its way out. Outside, the signal itself
// should end the program; raise can come back, for instance from a handler that merely notes the
// signal, and then abort keeps the promise not to return.
[[noreturn]] void trap_at(int signal, void *place) {
    if (innermost == nullptr) {
        std::raise(signal);
        std::abort();
    }
    throw trap_thrown{{signal, reinterpret_cast<std::uintptr_t>(place)}};
}

}  // namespace

// The return address is taken here and not in trap_at, where it would point into this file instead
// of at the caller.
void trap(int signal) { trap_at(signal, __builtin_return_address(0)); }

void __CHECK__(int line) {
    void *place = __builtin_return_address(0);
    std::fprintf(stderr, "Pid=%d: Check: %#.8x (%d)\n", getpid(),
                 place_in_program(reinterpret_cast<std::uintptr_t>(place)), line);
    trap_at(SIGSEGV, place);
}

// The frame lives on this function's stack, so innermost must be back at the outer frame on each
// way out. An exception other than a trap is reported as SIGABRT with place 0.
bool run_guarded(void (*body)(void *), void *context, fault &what) {
    guard_frame frame;
    frame.outer = innermost;
    // The 0 leaves the signal mask out of the saved state, which is why leave_guard unblocks its
    // signal by hand.
    if (sigsetjmp(frame.resume, 0) != 0) {
        what.signal = raised.signal;
        what.pc = raised.pc;
        ++abandoned;
        distrust_memory();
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
    if (!finished) ++abandoned;
    return finished;
}

// Adds one to the unheeded count when an interrupt is blocked and still pending, however many
// kinds wait: two noted and two pending give 3.
int interrupt_noted() {
    sigset_t waiting;
    sigpending(&waiting);
    const auto waits = [&](int signal) { return sigismember(&waiting, signal) == 1; };
    return unheeded_interrupts + std::ranges::any_of(interrupts, waits);
}

bool memory_is_doubtful() { return hardware_fault_survived; }

unsigned abandoned_work() { return abandoned; }

// Subtracting the load address makes the place comparable between runs: a pc of 0x7f0000001234 in
// a file loaded at 0x7f0000000000 gives 0x1234. An address in no loaded file is only cut to 32
// bits.
std::uint32_t place_in_program(std::uintptr_t pc) {
    Dl_info file;
    if (dladdr(reinterpret_cast<void *>(pc), &file) != 0)
        pc -= reinterpret_cast<std::uintptr_t>(file.dli_fbase);
    return static_cast<std::uint32_t>(pc);
}

void install_fault_handlers() {
    // Drops interrupts noted earlier, so that they do not count towards the three of this
    // installation.
    heed_interrupt();
    hardware_fault_survived = false;
    for (int signal : hardware_faults) krv_signal(signal, leave_guard, true);
    for (int signal : interrupts)
        if (!is_ignored(signal)) krv_signal(signal, note_interrupt, true);
    for (int signal : failed_writes) krv_signal(signal, krv_ignore, true);
}

void remove_fault_handlers() {
    for (int signal : hardware_faults) krv_signal(signal, krv_default, true);
    for (int signal : interrupts)
        if (!is_ignored(signal)) krv_signal(signal, krv_default, true);
    for (int signal : failed_writes) krv_signal(signal, krv_default, true);
}

// Several interrupts are answered as one, the last: after SIGINT and SIGTERM this gives SIGTERM
// and the count is 0 again. Signal 0 means none.
fault heed_interrupt() {
    if (unheeded_interrupts == 0) return {};
    unheeded_interrupts = 0;
    return {noted.signal, noted.pc};
}

void honour_interrupt() {
    if (const fault interrupt = heed_interrupt(); interrupt.signal != 0) trap(interrupt.signal);
}

#include "dbaudit/walker.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "base/crash_guard.h"
#include "base/monitoropenedfile.h"
#include "check/row_guard.h"
#include "check/switches.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

using stop_watch = std::chrono::steady_clock;

int milliseconds_since(stop_watch::time_point start) {
    return static_cast<int>(
        std::chrono::duration_cast<std::chrono::milliseconds>(stop_watch::now() - start).count());
}

// What is printed is flushed, so that one who waits sees which step hangs.
void announce(int number, const char *name) {
    constexpr int steps_per_dot = 10;
    if (trace)
        std::printf("%d - %s ", number, name);
    else if (number % steps_per_dot == 0)
        std::putchar('.');
    else
        return;
    std::fflush(stdout);
}

void roll_back() {
    if (store_connected()) sql1("ROLLBACK WORK;");
}

// A report needs memory, which may be what the step has lacked.
void report(void (*print)(const fault &), const fault &what) {
    fault lack;
    if (!run_guarded([&] { print(what); }, lack))
        std::fprintf(stderr, "Step %s: no memory to report its fault\n", current_step);
}

// A fault abandons the step. Each step ends its transaction: what it has not committed is undone, and a
// change that was refused stands in the way of none that a later step makes. What the step has printed is out
// before the next begins, whatever ends the process there.
void run_step(void (*function)()) {
    fault what;
    if (!run_guarded([&] { function(); }, what)) report(report_fault, what);
    if (!run_guarded(roll_back, what)) report(report_fault, what);
    report([](const fault &) { report_interrupt(); }, what);
    std::fflush(stdout);
}

}  // namespace

void parcours_init(std::span<const step> steps) {
    const auto start = stop_watch::now();
    const bool monitored = std::getenv("INITREM_MOF") != nullptr;
    monitoropenedfile mof(true, roll_back);
    int number = 0, cumulative = 0;
    for (const step &step : steps) {
        if (monitored) mof.monitor();
        current_step = step.name;
        announce(number++, step.name);
        const auto step_start = stop_watch::now();
        run_step(step.function);
        const int elapsed = milliseconds_since(step_start);
        cumulative += elapsed;
        if (trace) std::printf("(time = %dms)\n", elapsed);
    }
    if (monitored) mof.monitor(true);
    if (trace)
        std::printf("\n +++ time  real = %dms, cumulative = %dms (average = %dms)\n\n",
                    milliseconds_since(start), cumulative, number == 0 ? 0 : cumulative / number);
    else
        std::puts("/");
    std::fflush(stdout);
}

/*
 * Measures elapsed time in milliseconds on the steady clock, which a change of the system's time
 * does not disturb; starting sets both marks, so an unstopped timer reads zero.
 */
#include "forge/stop_watch.h"

#include <chrono>
#include <cstdio>

bool timing_wanted = false;

namespace {

long long now() {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}

}  // namespace

void t_timer::timer_start() { start_ = stop_ = now(); }
void t_timer::timer_stop() { stop_ = now(); }

void t_timer::print_elapsed() const {
    const int elapsed = milliseconds();
    std::printf("time=%d'%d.%03d\n", elapsed / 60000, elapsed / 1000 % 60, elapsed % 1000);
}

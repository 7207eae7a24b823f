/*
 * Copies the timers from their file into tabtemp, checks timer 1, then replaces fixed timers that
 * are not set by values of their own.
 */
#include "check/timers.h"

#include "base/incidents.h"
#include "check/data_file.h"

void initempo() {
    fixed_record file(2 * tabtemp.highest());
    if (read_data_file("TEMPOS.dat", "TEMPOS", file) == extent::none) return;
    // Timer n lies at byte 2 * (n - 1), so timer 301 comes from byte 600.
    for (int n = 1; n <= tabtemp.highest(); ++n) tabtemp[n] = file.get<std::int16_t>(2 * (n - 1));

    if (tabtemp[1] == 0) sgnalinc_data_inconsistent("TEMPOS", "tempo", 1, {{"invalid value", 0}});

    // Has to come before the loop below: a negative timer 301 becomes 1 here, and only a 1 is
    // replaced there, by 3800.
    constexpr int always_positive = 301;
    if (tabtemp[always_positive] < 0) tabtemp[always_positive] = timer_not_set;
    constexpr struct {
        std::int16_t timer, value;
    } needed[] = {{158, 100}, {159, 300},  {160, 9},  {161, 200}, {237, 50},
                  {259, 200}, {301, 3800}, {319, 70}, {320, 25},  {350, 120}};
    for (const auto &[timer, value] : needed)
        if (tabtemp[timer] == timer_not_set) tabtemp[timer] = value;
}

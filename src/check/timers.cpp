#include "check/timers.h"

#include <cerrno>

#include "base/fixed_file.h"
#include "base/incidents.h"

void initempo() {
    fixed_record file(2 * tabtemp.highest());
    const int size = read_file("TEMPOS.dat", file);
    if (size < 0) return report_file_error("TEMPOS", errno, file_operation::open);
    if (size < static_cast<int>(file.size())) report_file_error("TEMPOS", 0, file_operation::read);
    for (int n = 1; n <= size / 2; ++n) tabtemp[n] = file.get<std::int16_t>(2 * (n - 1));

    if (tabtemp[1] == 0) sgnalinc_data_inconsistent("TEMPOS", "tempo", 1, {{"invalid value", 0}});

    constexpr int always_positive = 301;
    if (tabtemp[always_positive] < 0) tabtemp[always_positive] = timer_not_set;
    constexpr struct {
        std::int16_t timer, value;
    } needed[] = {{158, 100}, {159, 300},  {160, 9},  {161, 200}, {237, 50},
                  {259, 200}, {301, 3800}, {319, 70}, {320, 25},  {350, 120}};
    for (const auto &[timer, value] : needed)
        if (tabtemp[timer] == timer_not_set) tabtemp[timer] = value;
}

/*
 * Drives the sizing from input files to allocated tables. The hardware parameters and ATM
 * resources are loaded into globals, maxInit turns them into the maxima, and tableCreation then
 * allocates by these. The order is fixed, as each stage reads what the one before has left.
 */
#include "setup/sizing.h"

#include <algorithm>
#include <cstdio>

#include "check/hardware_parameters.h"
#include "check/maxima.h"
#include "check/switches.h"
#include "check/system_options.h"
#include "datanet/atm_files/atm_resources.h"
#include "setup/table_creation.h"

namespace {

void read_hardware_parameters() {
    read_para_mao(para_mao, "/KRV3data/mao/hardware.mao");
    write_para_mao(para_mao, "/KRV3data/mao/para_mao.tmp");
    if (trace)
        for (int n = para_mao.lowest(); n <= para_mao.highest(); ++n)
            std::printf("%s\t\t:%d\n", string_para_mao[n], para_mao[n]);

    const int blf = para_mao[hardware_blf], conferences = para_mao[hardware_casual_conferences];
    constexpr int most_blf = 4, most_conferences = 20;
    Presence_X25 = para_mao[hardware_stand_alone] == absent || para_mao[hardware_stand_alone] == 0;
    // A negative number gives the full 4, while 0 stays 0; 9 is cut to 4.
    MaxSimultaneousBLF = blf < 0 ? most_blf : std::min(blf, most_blf);
    currMaxJccObjects = std::clamp(conferences, 0, most_conferences);

    // Can only switch the option on, never off. It must happen before maxInit, which chooses the
    // range of equipment numbers by it.
    const int large_capacity = para_mao[hardware_large_capacity];
    if (large_capacity != absent && large_capacity != 0 && systemOption[option_large_equipment_capacity] == 0)
        systemOption[option_large_equipment_capacity] = 1;
}

// The file of the full configuration is there to be copied from; the minimal one counts.
void read_atm_resources() {
    const struct {
        atm_configuration configuration;
        const char *file;
    } files[] = {{atm_full, "ATMBIS.cfg"}, {atm_minimal, "ATM.cfg"}};
    // Both go through the same atm_resources, so the order decides: the minimal configuration
    // comes last and is the one that maxInit finds. A parse error is printed and does not stop the
    // loop.
    for (const auto &[configuration, file] : files) {
        atmResInitDefault(configuration);
        if (atmResLoad(configuration, file) < 0) std::printf("Parse error: %s\n", file);
        if (trace) std::fputs(atmResText().c_str(), stdout);
    }
}

}  // namespace

void max_conf_init() {
    read_hardware_parameters();
    read_atm_resources();
    maxInit();
    if (trace) maxDisplay();
    tableCreation();
}

/*
 * Runs one piece of work under a crash guard and turns a fault into an incident, so that the
 * caller can go on. An interrupt that came earlier is told before the work starts.
 */
#include "check/row_guard.h"

#include <cstdio>
#include <string>

#include "base/incidents.h"

void report_fault(const fault &what) {
    constexpr int name_length = 25, pc_offset = 28, signal_offset = 52;
    t_infos_inc infos(std::string(current_step).substr(0, name_length).c_str());
    const std::uint32_t pc = place_in_program(what.pc);
    // The place goes in highest byte first, the signal lowest byte first: signal 11 fills bytes 52
    // to 55 with 11, 0, 0, 0.
    for (int i = 0; i < 4; ++i) {
        infos.bytes[pc_offset + i] = static_cast<unsigned char>(pc >> (24 - 8 * i));
        infos.bytes[signal_offset + i] = static_cast<unsigned char>(what.signal >> (8 * i));
    }
    sgnalinc(2, incident_exception, infos);
}

void report_interrupt() {
    if (const fault interrupt = heed_interrupt(); interrupt.signal != 0) report_fault(interrupt);
}

bool guard_row(row_action load, row_action report) {
    report_interrupt();
    if (longJumpKernel::jumpTrace)
        std::printf("longJumpKernel::longJumpKernel()\nflag = %d (allowingJump = %d), anomaly = 0\n",
                    longJumpKernel::allowingJump, longJumpKernel::allowingJump);
    bool go_on = true;
    const auto load_row = [&] { go_on = load(); };
    fault what;
    bool loaded = true;
    if (longJumpKernel::allowingJump)
        loaded = run_guarded(load_row, what);
    else
        load_row();
    if (longJumpKernel::jumpTrace) std::puts("longJumpKernel::~longJumpKernel()");
    if (loaded) return go_on;
    report_fault(what);
    // This call stands outside run_guarded, so guard_row does not catch a fault in it.
    report();
    return true;
}

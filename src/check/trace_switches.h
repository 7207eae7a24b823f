// The traces of the loaders of trunks, links and data networks. Each is on when its variable exists in the
// environment at the start of the program, whatever its value. A loader tests its switch and calls Trace.
#pragma once

struct loader_trace_switches {
    bool inix25cug, inix25gat, inifais, inijonct, inix25dtp, inix25gun, inix25l2pr, inix25prof, iniatmacc,
        inilink, inix25app, inix31desc, inix25net;
};
extern loader_trace_switches loader_trace;  // INITREM_INIX25CUG and so on

// The switches as the environment sets them now.
loader_trace_switches read_trace_switches();

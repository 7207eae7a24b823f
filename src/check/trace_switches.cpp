/*
 * Sets each trace switch by whether its variable exists, walking one table that pairs names with
 * members.
 */
#include "check/trace_switches.h"

#include <cstdlib>

namespace {

using switches = loader_trace_switches;
// A switch without a row here stays false, as the loop reaches the members only through these
// pointers.
constexpr struct {
    const char *variable;
    bool switches::*is_on;
} variables[] = {
    {"INITREM_INIX25CUG", &switches::inix25cug},   {"INITREM_INIX25GAT", &switches::inix25gat},
    {"INITREM_INIFAIS", &switches::inifais},       {"INITREM_INIJONCT", &switches::inijonct},
    {"INITREM_INIX25DTP", &switches::inix25dtp},   {"INITREM_INIX25GUN", &switches::inix25gun},
    {"INITREM_INIX25L2PR", &switches::inix25l2pr}, {"INITREM_INIX25PROF", &switches::inix25prof},
    {"INITREM_INIATMACC", &switches::iniatmacc},   {"INITREM_INILINK", &switches::inilink},
    {"INITREM_INIX25APP", &switches::inix25app},   {"INITREM_INIX31DESC", &switches::inix31desc},
    {"INITREM_INIX25NET", &switches::inix25net},
};

}  // namespace

loader_trace_switches read_trace_switches() {
    switches found{};
    // Only the pointer is tested, so an empty variable switches its trace on too.
    for (const auto &[variable, is_on] : variables) found.*is_on = std::getenv(variable) != nullptr;
    return found;
}

// Set during dynamic initialization; until then all switches read false.
loader_trace_switches loader_trace = read_trace_switches();

// The walk over the steps of the check. A fault costs the row or the step in which it happens, never the
// walk.
#pragma once

#include <span>

struct step {
    const char *name;
    void (*function)();
};

// The steps of the exchange's start-up, in its order.
std::span<const step> function_list();

// Runs the steps, and shows its progress on standard output.
void parcours_init(std::span<const step> steps);

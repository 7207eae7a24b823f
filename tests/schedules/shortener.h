#pragma once

#include <cstdint>
#include <string>

#include "recipe.h"

struct failure {
    const mix &origin;
    recipe tasks;
    std::uint64_t schedule;
    std::string fault;
};

// Leaves out all tasks and troubles without which the same fault comes, and looks for the schedule that needs
// the fewest calls. Lasts a minute or so.
void shorten(failure &found);

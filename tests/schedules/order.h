// One order of events: a recipe, played by a schedule.
#pragma once

#include <cstdint>
#include <cstdio>
#include <string>

#include "recipe.h"

// Makes the databases that the orders begin with. Once, before the first.
void make_beginnings();

struct outcome {
    std::string fault;  // empty when all held
    long calls;
};
outcome play(const mix &mix, const recipe &recipe, std::uint64_t schedule, std::FILE *trace = nullptr);

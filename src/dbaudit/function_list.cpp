#include "dbaudit/walker.h"

// The table declares its own functions: a step that nobody has defined fails the link.
#define STEP(name) STEP_BY(name, name)
#define STEP_BY(name, function) void function();
#include "dbaudit/steps.def"
#undef STEP_BY

#define STEP_BY(name, function) {#name, function},
static constexpr step steps[] = {
#include "dbaudit/steps.def"
};

std::span<const step> function_list() { return steps; }

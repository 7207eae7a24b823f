#include "dbaudit/walker.h"

// A step runs as soon as its function exists anywhere in the exchange's model. Weak declarations make that
// so: the address of a function that nobody has defined is null.
#define STEP(name) STEP_BY(name, name)
#define STEP_BY(name, function) [[gnu::weak]] void function();
#include "dbaudit/steps.def"
#undef STEP_BY

#define STEP_BY(name, function) {#name, function},
static constexpr step steps[] = {
#include "dbaudit/steps.def"
};

std::span<const step> function_list() { return steps; }

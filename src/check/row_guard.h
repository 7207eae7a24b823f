// The guard around one row, or around any other thing that a loader handles one by one: a fault inside it
// costs that one thing, not the step.
#pragma once

#include <type_traits>

#include "base/crash_guard.h"

// A callable, referred to for the time of a call. One without a result answers true.
class row_action {
  public:
    template <class Callable>
    row_action(const Callable &callable)
        : callable_(&callable), call_([](const void *c) {
              const Callable &callable = *static_cast<const Callable *>(c);
              if constexpr (std::is_void_v<decltype(callable())>) {
                  callable();
                  return true;
              } else {
                  return static_cast<bool>(callable());
              }
          }) {}
    bool operator()() const { return call_(callable_); }

  private:
    const void *callable_;
    bool (*call_)(const void *);
};

// Answers what `load` answers. When it ends in a fault, reports that fault, calls `report` to name the row,
// and answers true: the next row is worth trying. A fault inside `report` abandons the step.
bool guard_row(row_action load, row_action report);

// Prints the line that names the step of a fault.
void report_fault(const fault &what);

// Between rows and steps: names the step in which an interrupt has come. It costs nothing but this line.
void report_interrupt();

struct longJumpKernel {
    static inline bool allowingJump = true;  // /tmpd/initrem.nojmp clears it: every fault abandons its step
    static inline bool jumpTrace = false;    // INITREM_JUMP_TRACE
};

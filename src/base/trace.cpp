/*
 * Writes switched traces to standard error and walks the stack through the unwinder. walk_stack
 * hands visit a stack_walk as shared state; visit is called for one frame after another, skips
 * those before the starting place, then stores frames until it ends the walk.
 */
#include "base/trace.h"

#include <unwind.h>

#include <cstdarg>
#include <cstdio>
#include <cstdlib>

#include "base/crash_guard.h"

namespace {

unsigned switches_of_the_environment() {
    return (std::getenv("SQL_CNX1") != nullptr ? 1 : 0) | (std::getenv("SQL_CNX2") != nullptr ? 2 : 0);
}

struct stack_walk {
    stack_frame *frames;
    int capacity, count;
    std::uintptr_t from;  // 0 once the walk has begun
};

_Unwind_Reason_Code visit(_Unwind_Context *context, void *argument) {
    stack_walk &walk = *static_cast<stack_walk *>(argument);
    const stack_frame here{_Unwind_GetIP(context), _Unwind_GetCFA(context)};
    if (here.pc == 0 || walk.count == walk.capacity) return _URC_END_OF_STACK;
    // Passes over the frames of the walk itself. If the starting place never turns up, the count
    // stays 0.
    if (walk.from != 0 && here.pc != walk.from) return _URC_NO_REASON;
    walk.from = 0;
    // Frames climb. One that does not belongs to a stack that was overwritten.
    if (walk.count > 0 && here.frame <= walk.frames[walk.count - 1].frame) return _URC_END_OF_STACK;
    walk.frames[walk.count++] = here;
    return _URC_NO_REASON;
}

}  // namespace

unsigned trace_state = switches_of_the_environment();

int Trace(const char *format, ...) {
    if (trace_state == 0) return 0;
    va_list arguments;
    va_start(arguments, format);
    std::vfprintf(stderr, format, arguments);
    va_end(arguments);
    return 0;
}

int walk_stack(stack_frame *frames, int capacity, std::uintptr_t from) {
    // The return address equals the pc the unwinder reports for the caller, so the caller becomes
    // frame 0.
    const auto caller = reinterpret_cast<std::uintptr_t>(__builtin_return_address(0));
    stack_walk walk{frames, capacity, 0, from == 0 ? caller : from};
    _Unwind_Backtrace(visit, &walk);
    return walk.count;
}

int dump_stack(int) {
    stack_frame frames[32];
    const int count = walk_stack(frames, 32);
    std::printf("Stack:");
    // Begins at 1 because frame 0 is dump_stack.
    for (int i = 1; i < count; ++i) std::printf(" 0x%x", place_in_program(frames[i].pc));
    std::putchar('\n');
    return 0;
}

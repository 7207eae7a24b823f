// Traces for those who look for a fault in the programs themselves. They never mix with the results on
// standard output.
#pragma once

#include <cstdint>

// The switches of Trace. The environment variables SQL_CNX1 and SQL_CNX2 set bits 0 and 1 at the start.
extern unsigned trace_state;

// Writes a text as it is on standard error while any switch is on.
[[gnu::format(printf, 1, 2)]] int Trace(const char *format, ...);

// What the data management traces; the caller tests its bit before it calls Trace.
inline unsigned MAO_trace = 0;

// One switch for each module, tested by the caller before it traces. Nothing sets them but a debugger or a
// test.
inline std::uint8_t debug[182] = {};

// The frames of the stack from the caller outwards, as places in the program: addr2line names them.
struct stack_frame {
    std::uintptr_t pc, frame;
};
// Fills at most `capacity` frames and returns their number. In a signal handler `from` is the place that was
// interrupted, where the walk then begins.
int walk_stack(stack_frame *frames, int capacity, std::uintptr_t from = 0);
int dump_stack(int = 0);

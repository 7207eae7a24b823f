// What the operator may watch of a run with -trace.
#pragma once

enum trace_kind { trace_function = 1, trace_argument = 2 };
extern int traces;  // trace_kind, joined by "|"

// One line on standard output, when its kind is watched: "fct> ..." or "arg> ...".
[[gnu::format(printf, 2, 3)]] void forge_trace(trace_kind kind, const char *format, ...);

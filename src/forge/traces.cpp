/*
 * Prints a trace line only when its kind's bit is set in the global mask, which starts with none.
 */
#include "forge/traces.h"

#include <cstdarg>
#include <cstdio>

int traces = 0;

void forge_trace(trace_kind kind, const char *format, ...) {
    if (!(traces & kind)) return;
    std::fputs(kind == trace_function ? "fct> " : "arg> ", stdout);
    std::va_list arguments;
    va_start(arguments, format);
    std::vprintf(format, arguments);
    va_end(arguments);
    std::putchar('\n');
}

/*
 * Prints a formatted line with its line break and answers 0.
 */
#include "check/switches.h"

#include <cstdarg>
#include <cstdio>

int moni_trace(const char *format, ...) {
    va_list arguments;
    va_start(arguments, format);
    std::vprintf(format, arguments);
    va_end(arguments);
    std::putchar('\n');
    return 0;
}

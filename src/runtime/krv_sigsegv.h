// The crash dump: what a program says when a bad access ends it.
#pragma once

#include <mcheck.h>

#include <cstdint>

#include "base/krv_signal.h"

// Prints the registers and the calls that led to the fault on standard output, then exits with status 139.
void krv_sigsegv_handler(int signal, const krv_registers &interrupted);

// When set, receives the program counters of the calls, from the fault outwards, in place of the dump.
extern void (*krv_sigsegv_hook)(int signal, const std::uintptr_t *places, int last);

// From now on a bad access ends a program of one thread with the dump. A program that installs a
// handler of its own for SIGSEGV takes its place.
void krv_sigsegv_monoDeclared_constructor();
// Does that for a program with the thread library, and has its heap checked when ENABLE_MCHECK is set. The C
// library checks only while libc_malloc_debug.so.0 is preloaded; otherwise the refusal is reported.
void krv_sigsegv_multiDeclared_constructor();

// Says what the heap check has found, and ends the program with the dump.
void krv_mcheck_handler(mcheck_status status);

// What a patch provides. A patch corrects a program without rebuilding it: a shared library with functions
// that take the place of functions of the program.
//
//     #include "runtime/patch.h"
//     static int correct_tariff(int zone) { ... }
//     int __patch_version = 4;
//     patch_node __patch_handle;
//     patched_function __patched_functions[] = {{(void *)tariff, (void *)correct_tariff}, {}};
//
// Built with -shared -fPIC against the headers of the program, copied into /KRV3bin/patches, and named in
// /KRV3bin/patches/<program>.conf, one path a line. A later patch can call what an earlier one exports; what
// is a patch's own must be static, or an earlier function of that name is taken for it.
//
// Every call of the old function then leads to the new one, in its own file too, and the old one cannot be
// called any more. What its declaration promises (noexcept, [[noreturn]]) binds the new one as well. A member
// function goes by the name that `nm` shows, declared extern "C", and takes the object's address first.
//
// Two kinds cannot be replaced, only the functions that call them: what a header defines (inline, constexpr,
// templates, bodies inside a class), of which each caller has a copy, and what is static or in an unnamed
// namespace. And a program has only the functions that it contains: dbaudit the whole model, dbforge what it
// calls.
#pragma once

struct patched_function {
    void *replaced = nullptr;  // null ends the table
    void *replacement = nullptr;
};

// The loader fills it in: the registered patches form a ring, by which a debugger finds them all.
struct patch_node {
    patch_node *next = nullptr, *previous = nullptr;
    void *library = nullptr;
    int version = 0;
};

extern "C" {
extern patch_node __patch_handle;
extern int __patch_version;  // higher than that of the patch before it
extern patched_function __patched_functions[];
}

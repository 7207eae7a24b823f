// What a patch provides. A patch corrects a program without rebuilding it: a shared library with functions
// that take the place of functions of the program.
//
//     #include "runtime/patch.h"
//     static int correct_tariff(int zone) { ... }
//     int __patch_version = 4;
//     patched_function __patched_functions[] = {{(void *)tariff, (void *)correct_tariff}, {}};
//
// Built with -shared -fPIC against the headers of the program, copied into /KRV3bin/patches, and named in
// /KRV3bin/patches/<program>.conf, one path a line.
#pragma once

struct patched_function {
    void *replaced = nullptr;  // null ends the table
    void *replacement = nullptr;
};

extern "C" {
extern int __patch_version;  // higher than that of the patch before it
extern patched_function __patched_functions[];
}

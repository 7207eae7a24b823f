// A patch for dbaudit, of functions that are called within their own files: no rack of IP phones is made, and
// each gain that is asked for is told.
#include <cstdio>

#include "hardware/audio/gains.h"
#include "hardware/rack.h"
#include "runtime/patch.h"

static int make_no_rack(int &) { return -1; }

static trimmer_gain_value told_gain(int dB) {
    std::printf("gain of %d dB\n", dB);
    return 0;
}

patch_node __patch_handle;
int __patch_version = 1;
patched_function __patched_functions[] = {
    {reinterpret_cast<void *>(find_and_create_crystal_hybrid_ondisk), reinterpret_cast<void *>(make_no_rack)},
    {reinterpret_cast<void *>(conv_dB_hexa_gain), reinterpret_cast<void *>(told_gain)},
    {},
};

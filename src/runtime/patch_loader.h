// Loads the patches of this program (patch.h says what they are).
//
// Patches are loaded in the order of the configuration file. All new ones take effect or, when one of them is
// not sound, none. A patch lies below the patch directory, and nobody but the super-user, the owner of the
// program and the user who runs it can write the file or a folder above it. Failures are written on standard
// error and into /KRV3bin/patches/patcher.log; the program goes on without the patch. While <program>.dotrace
// exists beside the configuration, every step is logged. /usr2/patches/<program>.maps tells where the code of
// the patches lies. The running exchange gets an event for each patch that is applied and each pass that
// fails.
//
// The resident programs of the exchange look at their patches again when they get the signal SIGRTMIN + 7:
// one with threads on a thread of the loader's, one without when it next calls patch_pass_if_asked.
#pragma once

// Loads the configured patches. Call it with argv[0], before the program does anything else.
void __init_patch(const char *program_path);

// Looks at the configuration again: loads what was added, or withdraws the last patch when there are fewer
// entries than patches. Not while a patched function runs.
void patch_pass();

// When set, called before and after a pass changes the program's code.
inline void (*before_patches_hook)() = nullptr;
inline void (*after_patches_hook)() = nullptr;

// Asked by the running exchange.
// For the main loop of a resident program without threads: runs a pass if the signal has come.
void patch_pass_if_asked();

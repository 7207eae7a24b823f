// A patch for runtime_test: its tariffs become those of PATCH_VERSION.
// Version 3 is not sound: it also wants a function that lies out of its reach. Version 4 calls version 1.
#include <cstdlib>

#include "runtime/patch.h"

int tariff(int zone);
int surcharge(int zone);

#if PATCH_VERSION == 1
int first_patch_bonus() { return 50; }
#endif
#if PATCH_VERSION == 4
int first_patch_bonus();
static int patched_tariff(int zone) { return first_patch_bonus() + zone; }
#else
static int patched_tariff(int zone) { return 100 * PATCH_VERSION + zone; }
#endif
static int patched_surcharge(int zone) { return 1000 * PATCH_VERSION + zone; }

patch_node __patch_handle;
int __patch_version = PATCH_VERSION;
patched_function __patched_functions[] = {
    {reinterpret_cast<void *>(tariff), reinterpret_cast<void *>(patched_tariff)},
    {reinterpret_cast<void *>(surcharge), reinterpret_cast<void *>(patched_surcharge)},
#if PATCH_VERSION == 3
    {reinterpret_cast<void *>(std::getenv), reinterpret_cast<void *>(patched_tariff)},
#endif
    {},
};

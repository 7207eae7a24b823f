// A patch for runtime_test: its tariffs become those of PATCH_VERSION.
// Version 3 is not sound: it also wants a function that lies out of its reach.
#include <cstdlib>

#include "runtime/patch.h"

int tariff(int zone);
int surcharge(int zone);

int patched_tariff(int zone) { return 100 * PATCH_VERSION + zone; }
int patched_surcharge(int zone) { return 1000 * PATCH_VERSION + zone; }

int __patch_version = PATCH_VERSION;
patched_function __patched_functions[] = {
    {reinterpret_cast<void *>(tariff), reinterpret_cast<void *>(patched_tariff)},
    {reinterpret_cast<void *>(surcharge), reinterpret_cast<void *>(patched_surcharge)},
#if PATCH_VERSION == 3
    {reinterpret_cast<void *>(std::getenv), reinterpret_cast<void *>(patched_tariff)},
#endif
    {},
};

/*
 * Creates the objects for group calls in advance and enters them in their tables, one step for
 * each kind. The tables share create_objects, which numbers the objects from 0 up to and including
 * the given maximum; each step reports a failure in its own way.
 */
#include "features/groups/group_call_objects.h"

#include "attendant/conferences/circuit_localization.h"
#include "attendant/conferences/joined_conference.h"
#include "attendant/radio/radio_user.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "features/group_call_sizes.h"

namespace {

// Objects 0 to `last`, each knowing its number. False when memory is exhausted; those made stay.
template <class Object>
bool create_objects(remanent_table<Object *> &table, int last) {
    if (!table.allocate(0, last)) return false;
    for (int number = 0; number <= last; ++number) {
        table[number] = new_group_call<Object>(number);
        // The first failure ends the loop, and the rest of the table gets no objects.
        if (table[number] == nullptr) return false;
    }
    return true;
}

void init_table_diffusion() {
    if (!create_objects(table_diffusion, currMaxDiffusionObjects)) report_no_memory("table_diffusion", 0);
}

void create_table_yrd_user() {
    if (!create_objects(table_yrd_user, currMaxYrdUserObjects)) report_no_memory("table_yrd_user", 0);
}

}  // namespace

void ini_diffusion() { init_table_diffusion(); }
void ini_yrd_user() { create_table_yrd_user(); }

void ini_join_call_conference() {
    // A maximum of 0 means no conferences here; without this test object 0 would still be made.
    if (currMaxJccObjects != 0 && !create_objects(table_jcc, currMaxJccObjects))
        report_unreadable("JOINCALL");
}

void ini_circuit_localization() {
    // Gives back the object of an earlier run before the pointer is overwritten.
    freetel(circuit_localization);
    circuit_localization = newtel<CircuitLocalization>();
    if (circuit_localization == nullptr) report_no_memory(-1);
}

/*
 * Judges whether a number on which a hunt group passes calls may lead back into a loop. Both entry
 * points look up the flag that marks the number as used and put the number to the same test.
 * testboucl then clears the flag and reports an incident, while no_loop changes nothing.
 */
#include "attendant/hunting/overflow_loops.h"

#include "attendant/hunt_groups.h"
#include "base/incidents.h"
#include "features/calls/destination.h"
#include "features/calls/forwarding_loop.h"
#include "translator/translators.h"

namespace {

// What says that the group uses the number; null when it has no such number.
bool *use_of(int group, overflow_kind kind) {
    // This flag lives in the hunt group itself, so it is found even for a group without a
    // reception record.
    if (kind == group_overflow) return &p_tagpbx[group].debor;
    tm_accueil *reception = reception_of(group);
    if (reception == nullptr) return nullptr;
    switch (kind) {
        case reception_rerouting:
            return &reception->has_mcdurvg;
        case reception_dissuasion:
            return &reception->has_mcdudis;
        case reception_exception:
            return &reception->has_mcduexc;
        default:
            return nullptr;
    }
}

bool stays_out_of_loops(int group, const BTYRQ_abpqmcdu_TA1D &number) {
    return pas_bourv(hunt_group_element, group, Tsl->Tsl_CH_Number(number, 1, 0), ligne_secondaire(number));
}

}  // namespace

void testboucl(int group, overflow_kind kind, const BTYRQ_abpqmcdu_TA1D &number) {
    bool *used = use_of(group, kind);
    // An unused number stops here, so a number already cleared is not reported a second time.
    if (used == nullptr || !*used || stays_out_of_loops(group, number)) return;
    *used = false;
    sgnalinc_trad(incident_overflow_loop, conv_mcdu_en_char(p_tagpbx[group].mcduapp).c_str());
}

bool no_loop(int group, overflow_kind kind, const BTYRQ_abpqmcdu_TA1D &number) {
    const bool *used = use_of(group, kind);
    const bool tested = kind == group_overflow || (used != nullptr && *used);
    return !tested || stays_out_of_loops(group, number);
}

/*
 * Runs the private network's link loaders only when Presence_X25 is set, but empties tb_local_hyb
 * in either case before the accesses are loaded.
 */
#include "datanet/link_steps.h"

#include "check/maxima.h"
#include "trunks/groups/link_loader.h"
#include "trunks/network/vpn_loader.h"
#include "trunks/trunk_groups.h"

void inilink_acces_condition() {
    tb_local_hyb = {};
    if (Presence_X25) inilink_acces();
}

void inilink_it_condition() {
    if (Presence_X25) inilink_it();
}

void inivpnlink_condition() {
    if (Presence_X25) inivpnlink();
}

void inivpncanal_condition() {
    if (Presence_X25) inivpncanal();
}

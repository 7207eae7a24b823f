/*
 * Runs each X.25 loader only while Presence_X25 is set. with_x25 reads the flag at every call, so
 * the flag needs its value before the first of these steps. The steps take nothing and return
 * nothing, so a caller does not learn from them whether a loader ran.
 */
#include "datanet/x25/x25_steps.h"

#include "check/maxima.h"
#include "datanet/x25/data_points.h"
#include "datanet/x25/gunners.h"
#include "datanet/x25/x25_commands.h"
#include "datanet/x25/x25_numbers.h"
#include "datanet/x25/x25_profiles.h"
#include "datanet/x25/x25_system.h"
#include "datanet/x25_networks.h"
#include "trunks/groups/link_loader.h"
#include "trunks/network/vpn_loader.h"
#include "trunks/trunk_groups.h"

namespace {

void with_x25(void (*loader)()) {
    if (Presence_X25) loader();
}

}  // namespace

void inilink_acces_condition() {
    // Cleared before the loader runs, since clearing afterwards would lose any link that it had
    // marked as local.
    tb_local_hyb = {};
    with_x25(inilink_acces);
}

void ini_x25gunner_condition() {
    with_x25(ini_x25gunner);
    // These defaults would replace values that were read from data, so this step belongs before
    // ini_x25sys_condition and ini_x25l2prof_condition.
    with_x25(init_x25_sys_param);
    with_x25(init_lapB_profil);
}

void inilink_it_condition() { with_x25(inilink_it); }
void inivpnlink_condition() { with_x25(inivpnlink); }
void inivpncanal_condition() { with_x25(inivpncanal); }
void inix25net_condition() { with_x25(inix25net); }
void ini_x25datapoint_condition() { with_x25(ini_x25datapoint); }
void init_x25profil_condition() { with_x25(init_x25profil); }
void ini_x31desc_condition() { with_x25(ini_x31desc); }
void ini_x25prefix_condition() { with_x25(ini_x25prefix); }
void ini_x25sys_condition() { with_x25(ini_x25sys); }
void inix25cug_condition() { with_x25(inix25cug); }
void inix25gat_condition() { with_x25(inix25gat); }
void inix25pvc_condition() { with_x25(inix25pvc); }
void ini_x25l2prof_condition() { with_x25(ini_x25l2prof); }
void inix25did_condition() { with_x25(inix25did); }
void inix25cmd_condition() { with_x25(inix25cmd); }
void inix25app_condition() { with_x25(inix25app); }

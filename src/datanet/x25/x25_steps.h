// The steps that do nothing in an exchange without X.25 (Presence_X25). Each runs the loader whose name it
// has, and that loader's header says what it reads and fills.
#pragma once

// Steps: the links of the private network (trunks/groups/link_loader.h, trunks/network/vpn_loader.h). Before
// the first, with or without X.25, no link is local any more.
void inilink_acces_condition();
void inilink_it_condition();
void inivpnlink_condition();
void inivpncanal_condition();

// Step: the gunners; then the system parameters and the layer-2 profiles get their defaults.
void ini_x25gunner_condition();

// Steps: the other loaders of x25/, and that of x25_networks.h.
void inix25net_condition();
void ini_x25datapoint_condition();
void init_x25profil_condition();
void ini_x31desc_condition();
void ini_x25prefix_condition();
void ini_x25sys_condition();
void inix25cug_condition();
void inix25gat_condition();
void inix25pvc_condition();
void ini_x25l2prof_condition();
void inix25did_condition();
void inix25cmd_condition();
void inix25app_condition();

// The steps that load the links of the private network. They do nothing in an exchange without X.25.
#pragma once

// Steps: inilink_acces, after no link is local any more, and inilink_it (trunks/groups/link_loader.h).
void inilink_acces_condition();
void inilink_it_condition();

// Steps: inivpnlink and inivpncanal (trunks/network/vpn_loader.h).
void inivpnlink_condition();
void inivpncanal_condition();

// The loaders of the links, the trunk groups that tie this node to the others of the private network. Their
// steps run them when the exchange has X.25.
#pragma once

// Reads TABLINK into faisceaux, with the accesses that ACCES and HYBRIDBUS give each link and their fictive
// trunks. Marks the links in tb_local_hyb.
void inilink_acces();

// Gives the channels of the links their trunks, under the real numbers that TABJONC has left free.
void inilink_it();

// The steps that read the ATM tables, in their order. A table ends at the first row whose set-up fails. All
// need the pools, and from the ports on the boards.
#pragma once

// Step: reads ATMSYST and begins atm_system anew. Comes before the boards, which enter themselves there.
void ini_atm_system();

// Step: reads ATMTRAF into tab_atm_traff_desc, and adds the default descriptor.
void ini_atm_traff_desc();

// Step: reads ATMPORT and makes the ports; a ZQV155 board gets its companion port with its first one.
void ini_atm_port();

// Step: reads ATMPORTE1 and makes the E1 ports.
void ini_atm_port_E1();

// Step: reads ATMPADR into tab_pnni_adr. Needs the ports.
void ini_atm_pnni_adr();

// Step: reads ATMPPCX and builds its connections. Needs the ports, the descriptors and the links between
// crystals.
void ini_atm_pt_to_pt_cnx();

// Step: reads ATMRCNX and builds the roots of its connections. Needs the ports and the descriptors.
void ini_atm_multi_pt_cnx_root();

// Step: reads ATMLCNX and gives the roots their leaves.
void ini_atm_multi_pt_cnx_leaf();

// Step: reads ATMADDR into atm_addr_dist.
void ini_atmaddress();

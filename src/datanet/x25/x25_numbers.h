// The numbers of the packet network: its translations, its prefixes, and the numbers of the packet handlers.
#pragma once

#include "base/remanent_table.h"
#include "base/text.h"

// These fill the translators of translator/translators.h, which have to exist. A number that its translator
// refuses is reported with the state of the answer.
void inix25did();    // X25DID: X25_did, by application
void inix25paddr();  // Step: X25PADDR: X25_Phy_Addr
void inix25iaddr();  // Step: X25IADDR: X25_Isdn_Addr

// Reads TABX25PRFX into the prefixes and the settings of the service tickets.
inline bounded_array<base_string<31>, 0, 31> tab_short_abv_x25;
inline bounded_array<char, 0, 2> billet_svp;
void ini_x25prefix();

// Step: reads TABPKTHD into my_Net_PH (trunks/network/packet_handlers.h): first the networks, then their
// nodes.
void ini_x25packethandler();

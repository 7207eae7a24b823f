// The Ethernet side of the IP boards, and how a board is known by the MAC address that it reports.
#pragma once

#include <cstdint>

#include "base/network_address.h"

struct zdip_cpl;

// Step: reads ETHERPAR and fills the zdip_cpl of the boards and the table of their MAC addresses. Needs the
// boards and the addresses of the IP domains.
void ini_etherpar();

int korvu_mac_h(const t_MAC_Address &mac);  // its bucket, 0 to 126

int korvu_mac_insert(zdip_cpl *board);  // its bucket; -1 when a board has that address already

zdip_cpl *get_korvu_h(const t_MAC_Address &mac);  // null when no board has the address

// Asked by the running exchange.
void ini_korvu_h();  // forgets the MAC addresses of all boards

void get_korvu_h(const t_MAC_Address &mac, std::int32_t *neqt);  // -1 when no board has the address

// Gives the board's equipment number only if it stands where it says, else -1. With coupler `nowhere` only
// the crystal is compared.
enum korvu_verdict { korvu_found, korvu_unknown, korvu_other_coupler, korvu_other_crystal };
korvu_verdict get_korvu_h(const t_MAC_Address &mac, std::int32_t *neqt, int crystal, int coupler);
inline bool tftp_crystal_check;  // set: a board may stand anywhere

constexpr int board_not_in_mac_table = 13;
int korvu_mac_remove(zdip_cpl *board);  // 0 or board_not_in_mac_table

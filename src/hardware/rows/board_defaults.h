// The rows that depend on a board, with the values that they have when it is new. The functions answer the
// first code that is not 0.
#pragma once

#include "hardware/rack.h"
#include "schema/boards.h"

// Boards whose link to another rack runs over IP.
bool is_linked_over_ip(int type);

int insert_acces(int crystal, int coupler, int count, int type, const hardconf_table &board);
int insert_virtacc(int crystal, int coupler, int count, int type);
int insert_tfixacc(int crystal, int coupler, int type);
int insert_etherpar(int crystal, int coupler);
int insert_crypaddr(int crystal, int coupler);
// `a_rack` receives the rack at the other end when the board is an IP board.
int insert_intact(int crystal, int coupler, int type, std::int16_t &a_rack);
int insert_dfnacc(int crystal, int coupler);
int insert_dfn_ports(int crystal, int coupler, int type, bool ports_up);

// Where the encryption table keeps a board.
constexpr int encryption_position(int crystal, int coupler) { return crystal * 100 + coupler; }
constexpr int crystal_without_encryption = hybrid_crystal;
// Whether the board has IPv6 addresses: as its row says, or as the system does.
bool board_uses_ipv6(int crystal, int coupler);
constexpr const char *unset_ipv4_address = "0.0.0.0";
constexpr const char *unset_ipv6_address = "0:0:0:0:0:0:0:0:0:0:0:0:0:0:0:0";

// Asked by the running exchange.

int insert_default_signaling_backup(int crystal, int coupler);
int create_DB_all_RFP(int crystal, int coupler);

int delete_acces(int crystal, int coupler);
int delete_virtacc(int crystal, int coupler);
int delete_tfixacc(int crystal, int coupler);
int delete_etherpar(int crystal, int coupler);
int delete_crypaddr(int crystal, int coupler);
int delete_atmacc(int crystal, int coupler);
int delete_intact(int crystal, int coupler);
int delete_dfnacc(int crystal, int coupler);
int delete_dfn_ports(int crystal, int coupler);
int delete_signaling_backup(int crystal, int coupler);
int delete_DB_all_RFP(int crystal, int coupler);
int DeleteCplDyn(int rack, int board);

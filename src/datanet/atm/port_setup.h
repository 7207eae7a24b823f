// Makes the ports of ATM boards, and opens the connections over which the call server manages them: one for
// the ILMI and one for the signalling.
#pragma once

#include <cstdint>
#include <string>

#include "datanet/atm/atm_ports.h"

struct board_config;

// A port: the columns of ATMPORT, with the values of a port that has no row.
struct t_ini_port {
    int crystal = 0, coupler = 0, number = 0;
    int side_type = 1, max_vpc = 255;
    std::int32_t max_vcc = 0xFFFFFF, band_width = 0;
    int ilmi_no_version = 1, add_reg_no_version = 1, signal_no_version = 1;
    int lan_server_support = 0, admin_status = 0;
    std::string station_address = {};  // 12 hexadecimal digits, or empty
    int transmission_type = 0, synchro_type = 0;
};
inline t_ini_port ini_port_values(int crystal, int coupler) { return {crystal, coupler}; }

// The companion of the port of a ZQV155 board.
t_ini_port companion_port_values(int crystal, int coupler);

// An E1 port: the columns of ATMPORTE1. Its number is the one on the board, behind the other ports.
struct t_ini_port_E1 {
    int crystal = 0, coupler = 0, number = 0;
    int admin_status = 0;
    int access_rack = 255, access_board = 255, access_nb = whole_board;
    int reserved1 = 0, reserved2 = 0;
};

// Whether the board at that position has room for a port, or an E1 port, of that number.
bool can_have_port(const t_ini_port &port);
bool can_have_port(const t_ini_port_E1 &port);

// These answer the new port, or null. A lack of resources is reported. A port that its board cannot have is
// not, nor is one whose station address belongs to another. `block` is as port_alloc takes it.
s_term_atm_port *uti_iniport(const t_ini_port &setup, int appli, int block = -1);
s_term_atm_port_E1 *uti_iniportE1(const t_ini_port_E1 &setup, int appli);

// Connect the port of a line board to the PEWW board; done as well when there is no such board.
bool create_ilmi_cnx(int neqt);
bool create_sig_cnx(int neqt);
// The port of a ZQV155 board is reached through its accesses instead, and only gets logical ports.
bool create_ilmi_zqv155(int neqt);
bool create_sig_zqv155(int neqt);

// Step: opens the ILMI and signalling connections of all ports of line boards, and reports each that fails.
// Needs the ports. Those that find no way from another crystal to the PEWW board wait for the links.
void ini_atmsigcx();
// Opens those that wait, once the links between the crystals stand, and reports each that still fails.
void open_connections_over_links();

// While a database is loaded, ports come from their rows. A board that is added to a running exchange gets
// all its ports at once, with their defaults and their connections.
inline bool atm_ports_come_from_rows = true;

// Give a new board its ports, unless they come from rows. A failure is reported.
bool init_dfn_port(int crystal, int coupler);
bool init_zqv155_port(int crystal, int coupler);

// All that the creation of an ATM board does beyond entering its coupler.
bool create_atm_board(const board_config &board);

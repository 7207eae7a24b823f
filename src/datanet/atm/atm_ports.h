// The ports of ATM boards. A port is a terminal of its board: tabneph has its record under its own equipment
// number, and most ports have a second one. All come from the 99 highest numbers of the ordinary terminals.
//
// In a board's range of tabeqt the ports stand first, by their number, and their second numbers behind them
// all. A ZQV155 board has digital accesses there instead, and three of these lead to the numbers of its two
// ports.
#pragma once

#include <climits>
#include <cstdint>

#include "datanet/atm/atm_boards.h"
#include "hardware/equipment.h"

struct s_atm_extrem;

constexpr std::uint8_t atm_port_terminal = 116;  // the `typterm` of a port
constexpr std::uint8_t atm_port_variant = 117;   // one that only some lookups take for a port

enum atm_port_kind : std::uint8_t {
    port_of_dfn25 = 0,
    port_sdh = 1,  // of a board that also has E1 ports
    port_E3 = 2,
    port_E1 = 3,
    port_of_peww = 4,
    port_of_zqv155 = 5,
};

// The port of a ZQV155 board that comes with its port 0 and only signals.
constexpr int companion_port = 1;

// What both forms of ports have.
struct sdatmport_base : terminaison {
    std::uint8_t number = 0;  // on its board
    atm_port_kind kind = port_of_dfn25;
    std::uint8_t admin_status = 0;
    std::uint8_t synchro =
        0;  // how it is synchronised; of an E1 port: not 0 when it is a source of the clock
    std::int32_t board = -1;
    std::uint16_t cell_rate = 3685;
    atm_direction direction = direction_unknown;  // of the link between crystals that it carries
    std::int32_t opposite = -1;                   // the port at the other end of a link that leads up
    int channel_list = -1;                        // kept by pool_channel
    int channels = 0;                             // that connections have taken on it
    s_atm_extrem *first_extremity = nullptr;

    // The port of a PEWW board leads to the call server, and so to no other board.
    bool leads_up() const { return direction == direction_up && kind != port_of_peww; }
};

// The fields without a comment are the columns of ATMPORT.
struct s_term_atm_port : sdatmport_base {
    std::int32_t second_neqt = -1;
    std::uint8_t transmission_type = 0, side_type = 1;
    bool ilmi_no_version = false, add_reg_no_version = false, signal_no_version = false;
    bool lan_server_support = false;
    std::uint32_t max_vpc = UINT_MAX, max_vcc = UINT_MAX;
    std::uint32_t vp_connections = 0, vc_connections = 0;  // that it carries now
    int signalling_lp = -1, ilmi_lp = -1;                  // logical ports, -1 none
    int signalling_cnx = -1, ilmi_cnx = -1;                // in tab_atm_cnx, -1 none
};

// An E1 port carries a digital access, or the channels of the whole board at that position.
constexpr std::uint8_t whole_board = 255;
struct s_term_atm_port_E1 : sdatmport_base {
    std::uint8_t access_rack = 255, access_board = 255, access_nb = whole_board;
    bool synchro_forced = false;
    std::int16_t reserved1 = 0, reserved2 = 0;
};

// A port in the form that it has; null for a port of the other form, and for null.
inline s_term_atm_port *full_port(sdatmport_base *port) {
    return port != nullptr && port->kind != port_E1 ? static_cast<s_term_atm_port *>(port) : nullptr;
}
inline s_term_atm_port_E1 *E1_port(sdatmport_base *port) {
    return port != nullptr && port->kind == port_E1 ? static_cast<s_term_atm_port_E1 *>(port) : nullptr;
}

// Reserves one of the equipment numbers of ATM; -1 when all are taken.
int find_atm_neqt();

constexpr int zqv155_block_entries = 3;

// These make a port, out of service, on an ATM board that has room for one of this number. Null, reported,
// when there is no memory, equipment number or access. `block` is a range of zqv155_block_entries in tabeqt,
// for the numbers of the two ports of a ZQV155 board.
s_term_atm_port *port_alloc(int crystal, int coupler, int number, int appli, int block = -1);
s_term_atm_port_E1 *port_E1_alloc(int crystal, int coupler, int number, int appli);

// A port at which a connection ends, or which one crosses, is kept, which is reported. Nothing for null.
void port_free(s_term_atm_port *port);

// The terminals of a ZQV155 board whose accesses belong to its ports.
enum zqv155_terminal { zqv155_signalling = 0, zqv155_companion = 127, zqv155_ilmi = 251 };
it_spyd *zqv155_access(int crystal, int coupler, zqv155_terminal terminal);  // null when there is none

// Lookups answer null or -1 for what is no port. Only its own number names a port, but that of a PEWW board
// has both.
sdatmport_base *AtmPortFindByNeqt(int neqt);
sdatmport_base *AtmPortBaseFindByNeqt(int neqt);  // takes an atm_port_variant too
s_term_atm_port_E1 *AtmPortE1FindByNeqt(int neqt);
int AtmPortGetType(int neqt);  // its atm_port_kind

struct atm_port_position {
    int crystal = -1, coupler = -1, port = -1;
};
int AtmPortFindNeqtByActPosition(int crystal, int coupler, int port);
int atmPortZqv155FindByCrCpl(int crystal, int coupler, int port, zqv155_terminal first = zqv155_signalling);

// Asked by the running exchange.
void port_E1_free(s_term_atm_port_E1 *port);
atm_port_position AtmPortFindActPositionByNeqt(int neqt);

// The first port of the ZQV155 board that has this equipment.
sdatmport_base *AtmPortSDHFindByNeqt(int neqt);

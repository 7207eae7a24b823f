// Sets up the ports of boards, and for each the two connections by which the call server manages it: ILMI and
// signalling. Those of another crystal wait until the links between crystals stand.
#include "datanet/atm/port_setup.h"

#include <utility>
#include <vector>

#include "base/byte.h"
#include "check/maxima.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/connection_setup.h"
#include "datanet/atm/logical_ports.h"
#include "datanet/atm_text/address_text.h"
#include "hardware/board_config.h"
#include "hardware/board_types.h"
#include "hardware/equipment_ranges.h"

namespace {

constexpr int appli_of_management = 2;

// A board type missing from the list counts as port_of_dfn25.
atm_port_kind kind_of_ports(int board_type) {
    return static_cast<atm_port_kind>(value_of(board_type,
                                               {{{E3_board}, port_E3},
                                                {{E1_board}, port_sdh},
                                                {{peww_board}, port_of_peww},
                                                {{zqv155_board, zqv155_b_board}, port_of_zqv155}},
                                               port_of_dfn25));
}

// Registers the first 12 digits, packed into 6 bytes, for the port. An identifier already in the
// table is refused silently, an exhausted table with an incident; uti_iniport frees the port again
// in both cases.
bool take_station_address(const s_term_atm_port &port, const std::string &digits, int appli) {
    constexpr int identifier_bytes = 6;
    const auto address = packed_digits<atm_user_part>(digits.substr(0, 2 * identifier_bytes));
    if (tab_uni_adr.find(address, identifier_bytes) >= 0) return false;
    const int index = tab_uni_adr.alloc(0, atm_resources.CFG_MAX_ATM.PORT - 1);
    if (index < 0) report_atm_exhausted(appli, atm_static_address);
    tab_uni_adr.update(index, address, port.neqt);
    return index >= 0;
}

// The two connections of a port differ only in this.
struct management_connection {
    cnx_kind kind;
    std::uint16_t vci;
    // The member pointers let one function serve both connections: connect_to_peww stores through
    // `cnx`, connect_to_access through `lp`.
    bool s_term_atm_port::*is_negotiated;
    int s_term_atm_port::*cnx, s_term_atm_port::*lp;
};
// ATM convention sets aside VCI 16 for ILMI and VCI 5 for signalling, both on VPI 0.
constexpr management_connection ilmi = {ilmi_intern_cnx, 16, &s_term_atm_port::ilmi_no_version,
                                        &s_term_atm_port::ilmi_cnx, &s_term_atm_port::ilmi_lp};
constexpr management_connection signalling = {sig_intern_cnx, 5, &s_term_atm_port::signal_no_version,
                                              &s_term_atm_port::signalling_cnx,
                                              &s_term_atm_port::signalling_lp};

// Joins a port, as end A, to port 0 of the PEWW board and keeps the index of the connection in the
// port. Without a PEWW board there is nothing to join, which counts as success, so that
// init_dfn_port can go on.
bool connect_to_peww(int neqt, const management_connection &connection) {
    if (atm_system.peww_board == -1) return true;
    s_term_atm_port *port = full_port(AtmPortFindByNeqt(neqt));
    if (port == nullptr) return false;
    t_ini_ptpcx setup;
    setup.cnx_type = connection.kind;
    setup.a.neqt = neqt;
    setup.a.channel = {port->*connection.is_negotiated ? VPI_VCI_NOT_FIXED : VPI_VCI_FIXED, 0,
                       connection.vci};
    const physical_address &peww = tabadrphy[atm_system.peww_board];
    setup.b.position = {peww.crystal, peww.coupler, 0};
    if (uti_iniptpcx(setup, 0) != atm_done) return false;
    port->*connection.cnx = tab_atm_cnx.index_of(setup.cnx);
    return true;
}

// Gives a port of a ZQV155 board a signalling logical port instead of a connection record. The
// number is kept in the port, led to its equipment number, and handed to the access of the board
// that matches the connection.
bool connect_to_access(int neqt, const management_connection &connection) {
    s_term_atm_port *port = full_port(AtmPortFindByNeqt(neqt));
    if (port == nullptr) return false;
    const int lp = lp_alloc(sig_intern_cnx, -1);
    if (lp < 0) {
        sgnalinc(2, incident_atm_no_logical_port, 0, atm_signalling_lp, -1);
        return false;
    }
    port->*connection.lp = lp;
    // lp_update acts on internal kinds alone, so the bare cnx_internal flag is enough to reach the
    // signalling pool.
    lp_update(cnx_internal, lp, neqt);

    // The companion port only signals.
    const bool is_ilmi = connection.kind == ilmi_intern_cnx, is_companion = port->number == companion_port;
    zqv155_terminal terminal = is_companion ? zqv155_companion : zqv155_signalling;
    if (is_ilmi) terminal = zqv155_ilmi;
    // ILMI on the companion port looks up no access: the pointer stays null, which is reported and
    // gives false. A missing signalling access is left to the caller to report.
    it_spyd *access = nullptr;
    if (!is_ilmi || !is_companion)
        access = zqv155_access(tabadrphy[neqt].crystal, tabadrphy[neqt].coupler, terminal);
    if (access != nullptr)
        access->itspyd_lp = static_cast<std::int16_t>(lp);
    else if (is_ilmi)
        report_atm_fault(0, atm_ilmi_connection, 425);
    return access != nullptr;
}

// A connection to the PEWW board that found no way out of its crystal.
struct waiting_connection {
    int neqt;
    // Points at ilmi or signalling, which exist for the whole run, so an entry may outlive the
    // call that queued it.
    const management_connection *connection;
};
// Filled by open_connections, emptied by open_connections_over_links.
std::vector<waiting_connection> waiting_for_links;

void report_not_connected(const management_connection &connection, bool on_zqv155) {
    if (connection.kind == ilmi_intern_cnx)
        report_atm_fault(0, atm_ilmi_connection, on_zqv155 ? 141 : 150);
    else
        report_atm_fault(0, atm_signalling_connection, on_zqv155 ? 159 : 166);
}

void open_connections(int crystal, int coupler, const atm_board &board) {
    const bool on_zqv155 = atmZqv155ByCrCpl(crystal, coupler);
    // For a ZQV155 board the loop stops before companion_port, where an ILMI attempt would fail.
    for (int number = 0; number < (on_zqv155 ? companion_port : board.ports); ++number) {
        const int neqt = AtmPortFindNeqtByActPosition(crystal, coupler, number);
        if (neqt == -1) continue;
        for (const management_connection *connection : {&ilmi, &signalling}) {
            if ((on_zqv155 ? connect_to_access : connect_to_peww)(neqt, *connection)) continue;
            // The position of the PEWW board can be read here: without such a board
            // connect_to_peww has already answered true. A failure within its own crystal does not
            // depend on links and is reported at once.
            if (!on_zqv155 && crystal != tabadrphy[atm_system.peww_board].crystal)
                waiting_for_links.push_back({neqt, connection});
            else
                report_not_connected(*connection, on_zqv155);
        }
    }
}

t_ini_port first_port_of(int crystal, int coupler) {
    t_ini_port port = ini_port_values(crystal, coupler);
    port.band_width = atm_band_width(varcpl_rout[crystal][coupler].cpl_type);
    return port;
}

// Clearing the ILMI and signalling flags also makes connect_to_peww ask for VPI_VCI_FIXED.
void without_versions(t_ini_port &port) {
    port.ilmi_no_version = port.add_reg_no_version = port.signal_no_version = 0;
}

bool ports_failed() {
    sgnalinc(2, incident_atm_port_failed, appli_of_management, -1, -1);
    return false;
}

}  // namespace

t_ini_port companion_port_values(int crystal, int coupler) {
    t_ini_port port = ini_port_values(crystal, coupler);
    port.number = companion_port;
    without_versions(port);
    return port;
}

bool can_have_port(const t_ini_port &port) {
    const atm_board *board = atm_board_at(port.crystal, port.coupler);
    return board != nullptr && port.number >= 0 && port.number < board->ports;
}

bool can_have_port(const t_ini_port_E1 &port) {
    const atm_board *board = atm_board_at(port.crystal, port.coupler);
    // E1 ports are numbered after the ordinary ones: with 2 ordinary and 4 E1 ports, the other
    // overload accepts 0 and 1, this one 2 to 5.
    return board != nullptr && port.number >= board->ports && port.number < board->ports + board->E1_ports;
}

// Null means a number the board cannot have, which is not reported, an exhausted table, or a
// station address that could not be taken.
s_term_atm_port *uti_iniport(const t_ini_port &setup, int appli, int block) {
    if (!can_have_port(setup)) return nullptr;
    s_term_atm_port *port = port_alloc(setup.crystal, setup.coupler, setup.number, appli, block);
    if (port == nullptr) {
        report_atm_exhausted(appli, table_number("ATMPORT"));
        return nullptr;
    }
    port->kind = kind_of_ports(varcpl_rout[setup.crystal][setup.coupler].cpl_type);
    port->admin_status = byte(setup.admin_status);
    port->synchro = byte(setup.synchro_type);
    port->cell_rate = cell_rate_of(setup.band_width);
    port->side_type = byte(setup.side_type);
    port->transmission_type = byte(setup.transmission_type);
    port->max_vpc = byte(setup.max_vpc);
    port->max_vcc = static_cast<std::uint32_t>(setup.max_vcc);
    port->lan_server_support = setup.lan_server_support != 0;
    // The companion port is complete without version flags or station address.
    if (port->kind == port_of_zqv155 && port->number == companion_port) return port;

    port->ilmi_no_version = setup.ilmi_no_version != 0;
    port->add_reg_no_version = setup.add_reg_no_version != 0;
    port->signal_no_version = setup.signal_no_version != 0;
    if (setup.station_address.empty() || take_station_address(*port, setup.station_address, appli))
        return port;
    // The port is already allocated, so a refused address must give it back or its place would
    // remain taken.
    port_free(port);
    return nullptr;
}

s_term_atm_port_E1 *uti_iniportE1(const t_ini_port_E1 &setup, int appli) {
    if (!can_have_port(setup)) return nullptr;
    s_term_atm_port_E1 *port = port_E1_alloc(setup.crystal, setup.coupler, setup.number, appli);
    if (port == nullptr) {
        report_atm_exhausted(appli, table_number("ATMPORTE1"));
        return nullptr;
    }
    port->admin_status = byte(setup.admin_status);
    port->access_rack = byte(setup.access_rack);
    port->access_board = byte(setup.access_board);
    port->access_nb = byte(setup.access_nb);
    port->reserved1 = static_cast<std::int16_t>(setup.reserved1);
    port->reserved2 = static_cast<std::int16_t>(setup.reserved2);
    return port;
}

bool create_ilmi_cnx(int neqt) { return connect_to_peww(neqt, ilmi); }
bool create_sig_cnx(int neqt) { return connect_to_peww(neqt, signalling); }
bool create_ilmi_zqv155(int neqt) { return connect_to_access(neqt, ilmi); }
bool create_sig_zqv155(int neqt) { return connect_to_access(neqt, signalling); }

// The ports must exist by now, since numbers without one are skipped. Connections that fail from
// another crystal than that of the PEWW board are queued, so open_connections_over_links has to
// follow.
void ini_atmsigcx() {
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        for (int coupler = 0; coupler <= last_coupler; ++coupler)
            if (const atm_board *board = atm_board_at(crystal, coupler);
                board != nullptr && (atmDfn(crystal, coupler) || atmZqv155ByCrCpl(crystal, coupler)))
                open_connections(crystal, coupler, *board);
}

void open_connections_over_links() {
    // The list is emptied before the retries; what fails now is reported and not queued again.
    for (const auto &[neqt, connection] : std::exchange(waiting_for_links, {}))
        if (!connect_to_peww(neqt, *connection)) report_not_connected(*connection, false);
}

// Makes the ordinary ports, each with its ILMI and signalling connection, then the E1 ports. The
// first failure ends the work with an incident. The board's entry must exist beforehand, as it is
// used directly.
bool init_dfn_port(int crystal, int coupler) {
    if (atm_ports_come_from_rows) return true;
    const atm_board &board = *atm_board_at(crystal, coupler);
    t_ini_port setup = first_port_of(crystal, coupler);
    setup.side_type = board.type == E3_board ? 2 : 1;
    setup.synchro_type = board.type == E3_board;
    setup.transmission_type = board.type == E1_board ? 0 : 3;
    if (board.type == E1_board && (atm_system.peww_board == -1 || atm_system.peww_port == -1))
        without_versions(setup);
    for (; setup.number < board.ports; ++setup.number) {
        const s_term_atm_port *port = uti_iniport(setup, appli_of_management);
        if (port == nullptr || !create_ilmi_cnx(port->neqt) || !create_sig_cnx(port->neqt))
            return ports_failed();
    }
    // Starts at the first number after the ordinary ports and runs until can_have_port refuses; a
    // board without E1 ports skips the loop.
    for (t_ini_port_E1 E1{crystal, coupler, board.ports}; can_have_port(E1); ++E1.number)
        if (uti_iniportE1(E1, appli_of_management) == nullptr) return ports_failed();
    return true;
}

// Sets up the first port with ILMI and signalling, then the companion with signalling alone. Both
// are given the same block of equipment entries, which is handed back if a later step fails.
bool init_zqv155_port(int crystal, int coupler) {
    if (atm_ports_come_from_rows) return true;
    const int block = find_tabeqt_nb(zqv155_block_entries);
    if (block < 0) return ports_failed();
    const t_ini_port first = first_port_of(crystal, coupler);
    const s_term_atm_port *port = uti_iniport(first, appli_of_management, block);
    if (port != nullptr && create_ilmi_zqv155(port->neqt) && create_sig_zqv155(port->neqt)) {
        t_ini_port companion = companion_port_values(crystal, coupler);
        // companion_port_values does not derive the band width from the board type, so it is
        // copied from the first port.
        companion.band_width = first.band_width;
        port = uti_iniport(companion, appli_of_management, block);
        if (port != nullptr && create_sig_zqv155(port->neqt)) return true;
    }
    free_tabeqt_nb(block, zqv155_block_entries);
    return ports_failed();
}

// The order within each && matters: ports are made only after the board itself has been set up. A
// board that is neither ZQV155 nor DFN succeeds without getting ports here.
bool create_atm_board(const board_config &board) {
    if (atmZqv155ByCrCpl(board.crystal, board.coupler))
        return init_zqv155(board) && init_zqv155_port(board.crystal, board.coupler);
    return init_atm_board(board, atm_ports_come_from_rows ? 0 : appli_of_management) &&
           (!atmDfn(board.crystal, board.coupler) || init_dfn_port(board.crystal, board.coupler));
}

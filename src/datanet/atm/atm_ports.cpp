// Makes and frees the ports of ATM boards, with their places in tabeqt and, on a ZQV155 board, their
// accesses; then finds them again.
#include "datanet/atm/atm_ports.h"

#include "base/byte.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/logical_ports.h"
#include "hardware/equipment_numbers.h"
#include "terminals/stations/first_state.h"

namespace {

// The terminal is an offset from ind_eqt_cpl, where the board's range of tabeqt starts. The
// reference lets callers write the entry as well as read it. Nothing is checked here, so the
// terminal must lie within the board's range.
std::int32_t &entry_of(int crystal, int coupler, int terminal) {
    return tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal];
}

// With 4 ports and 2 E1 ports, port 1 has its second number at 4 + 2 + 1 = 7. The board is
// dereferenced, so it must exist.
int second_entry(int crystal, int coupler, int number) {
    const atm_board &board = *atm_board_at(crystal, coupler);
    return board.ports + board.E1_ports + number;
}

int findItSpydFree() {
    const int access = find_itspyd_free();
    if (access >= 0) tab_it_spyd[access].itspyd_kind = tab_it_spyd[access].itspyd_subkind = access_atm_port;
    return access;
}

void atmUpdateTables(const s_term_atm_port &port, int crystal, int coupler) {
    entry_of(crystal, coupler, port.number) = port.neqt;
    entry_of(crystal, coupler, second_entry(crystal, coupler, port.number)) = port.second_neqt;
}

// A port that still carried a connection may have outlived its board.
void atmReleaseTables(const s_term_atm_port &port, int crystal, int coupler) {
    // second_entry would dereference the missing board.
    if (atm_board_at(crystal, coupler) == nullptr) return;
    entry_of(crystal, coupler, port.number) = -1;
    entry_of(crystal, coupler, second_entry(crystal, coupler, port.number)) = -1;
}

// Gives a terminal of a ZQV155 board an access that leads, over this entry of tabeqt, to a port's number.
bool enter_access(int neqt, int crystal, int coupler, zqv155_terminal terminal, int entry) {
    // The access is taken before anything is written, so a failure leaves the tables as they were.
    // The way to the number then has two steps: with access 7 and entry 500, the board's terminal
    // holds 7, itspyd_block of access 7 holds 500, and tabeqt[500] holds neqt.
    const int access = findItSpydFree();
    if (access < 0) return false;
    entry_of(crystal, coupler, terminal) = access;
    tab_it_spyd[access].itspyd_block = entry;
    tab_it_spyd[access].itspyd_lp = -1;
    tabeqt[entry] = neqt;
    return true;
}

void release_access(int crystal, int coupler, zqv155_terminal terminal) {
    it_spyd *access = zqv155_access(crystal, coupler, terminal);
    // A terminal that did not get its access is passed over, which lets port_free clear a port
    // that was only half entered.
    if (access == nullptr) return;
    tabeqt[access->itspyd_block] = entry_of(crystal, coupler, terminal) = -1;
    *access = {};
}

bool vtoaUpdateTables(const s_term_atm_port &port, int crystal, int coupler, int block) {
    // Where the second access fails, the first stays entered; port_alloc then calls port_free,
    // which takes it back.
    return enter_access(port.neqt, crystal, coupler, zqv155_signalling, block) &&
           enter_access(port.second_neqt, crystal, coupler, zqv155_ilmi, block + 1);
}

bool vtoaFictiveUpdateTables(const s_term_atm_port &port, int crystal, int coupler, int block) {
    // The companion has one number and takes just the last of the three entries of the block,
    // behind the two of port 0.
    return enter_access(port.neqt, crystal, coupler, zqv155_companion, block + 2);
}

void vtoaReleaseTables(int crystal, int coupler) {
    release_access(crystal, coupler, zqv155_signalling);
    release_access(crystal, coupler, zqv155_ilmi);
}

void vtoaFictiveReleaseTables(int crystal, int coupler) {
    release_access(crystal, coupler, zqv155_companion);
}

// A record with its own number, which is reserved and does not lead to it yet.
template <class Port>
Port *new_port(int crystal, int coupler, int number, int appli, reported_table table) {
    Port *port = newtel<Port>();
    if (port == nullptr) {
        sgnalinc(2, incident_no_memory, appli, table.number, -1);
        return nullptr;
    }
    port->typterm = atm_port_terminal;
    port->number = byte(number);
    port->board = varcpl_rout[crystal][coupler].neqt_fantome;
    port->neqt = find_atm_neqt();
    // Memory was taken before the number, so a lack of memory leaves no number reserved, and a
    // lack of numbers gives the memory back.
    if (port->neqt >= 0) return port;
    report_atm_exhausted(appli, atm_equipment_number);
    freetel(port);
    return nullptr;
}

void enter_port(int neqt, sdatmport_base &port, int crystal, int coupler) {
    tabneph[neqt] = &port;
    fill_adrphy(neqt, crystal, coupler, 0, port.number);
    ini_term_horserv(neqt);
}

bool is_in_use(const sdatmport_base &port, int check) {
    constexpr int management = 2;
    const bool in_use = port.first_extremity != nullptr || port.channels > 0;
    if (in_use) report_atm_fault(management, atm_port_record, check);
    return in_use;
}

}  // namespace

int find_atm_neqt() {
    constexpr int numbers = 99;
    // Both ends count: with 5000 as the last number the range is 4902 to 5000.
    return find_neqt_free(last_terminal_neqt() - numbers + 1, last_terminal_neqt());
}

s_term_atm_port *port_alloc(int crystal, int coupler, int number, int appli, int block) {
    auto *port = new_port<s_term_atm_port>(crystal, coupler, number, appli, "ATMPORT");
    if (port == nullptr) return nullptr;
    const bool on_zqv155 = atmZqv155ByCrCpl(crystal, coupler);
    const bool is_companion = on_zqv155 && number == companion_port;
    // A companion keeps second_neqt at -1, which port_free takes as nothing to release.
    if (!is_companion) {
        port->second_neqt = find_atm_neqt();
        if (port->second_neqt < 0) {
            report_atm_exhausted(appli, atm_equipment_number);
            release_neqt(port->neqt);
            freetel(port);
            return nullptr;
        }
        enter_port(port->second_neqt, *port, crystal, coupler);
    }
    enter_port(port->neqt, *port, crystal, coupler);
    if (!on_zqv155) {
        atmUpdateTables(*port, crystal, coupler);
        return port;
    }
    port->kind = port_of_zqv155;
    if ((is_companion ? vtoaFictiveUpdateTables : vtoaUpdateTables)(*port, crystal, coupler, block))
        return port;
    report_atm_exhausted(appli, atm_digital_access);
    // The port's numbers and place are entered by now, so port_free can undo whatever part of the
    // accesses was made.
    port_free(port);
    return nullptr;
}

void port_free(s_term_atm_port *port) {
    if (port == nullptr || is_in_use(*port, 553)) return;
    const physical_address place = tabadrphy[port->neqt];
    if (!atmZqv155ByCrCpl(place.crystal, place.coupler))
        atmReleaseTables(*port, place.crystal, place.coupler);
    else if (port->number == companion_port)
        vtoaFictiveReleaseTables(place.crystal, place.coupler);
    else
        vtoaReleaseTables(place.crystal, place.coupler);
    release_neqt(port->neqt);
    if (port->second_neqt != -1) release_neqt(port->second_neqt);
    for (const int lp : {port->signalling_lp, port->ilmi_lp}) lp_desalloc(cnx_internal, lp);
    freetel(port);
}

s_term_atm_port_E1 *port_E1_alloc(int crystal, int coupler, int number, int appli) {
    auto *port = new_port<s_term_atm_port_E1>(crystal, coupler, number, appli, "ATMPORTE1");
    if (port == nullptr) return nullptr;
    port->kind = port_E1;
    // The number counts through all ports of the board, so it serves as the offset directly. There
    // is no second number and hence no second entry.
    entry_of(crystal, coupler, number) = port->neqt;
    enter_port(port->neqt, *port, crystal, coupler);
    return port;
}

void port_E1_free(s_term_atm_port_E1 *port) {
    if (port == nullptr || is_in_use(*port, 192)) return;
    const physical_address place = tabadrphy[port->neqt];
    entry_of(place.crystal, place.coupler, port->number) = -1;
    release_neqt(port->neqt);
    freetel(port);
}

it_spyd *zqv155_access(int crystal, int coupler, zqv155_terminal terminal) {
    if (!atmZqv155ByCrCpl(crystal, coupler)) return nullptr;
    const int access = entry_of(crystal, coupler, terminal);
    // An entry of -1 and an access of another kind both count as none, so what is returned carries
    // the mark of findItSpydFree.
    return access >= 0 && tab_it_spyd[access].itspyd_kind == access_atm_port ? &tab_it_spyd[access] : nullptr;
}

sdatmport_base *AtmPortBaseFindByNeqt(int neqt) {
    terminaison *terminal = neqt > 0 ? record_at(tabneph, neqt) : nullptr;
    if (terminal == nullptr || !is_one_of(terminal->typterm, {atm_port_terminal, atm_port_variant}))
        return nullptr;
    auto *port = static_cast<sdatmport_base *>(terminal);
    // enter_port files the same record under the port's second number too, and this comparison
    // turns that number away.
    return port->neqt == neqt || port->kind == port_of_peww ? port : nullptr;
}

sdatmport_base *AtmPortFindByNeqt(int neqt) {
    sdatmport_base *port = AtmPortBaseFindByNeqt(neqt);
    return port != nullptr && port->typterm == atm_port_terminal ? port : nullptr;
}

s_term_atm_port_E1 *AtmPortE1FindByNeqt(int neqt) { return E1_port(AtmPortBaseFindByNeqt(neqt)); }

int AtmPortGetType(int neqt) {
    const sdatmport_base *port = AtmPortFindByNeqt(neqt);
    return port == nullptr ? -1 : port->kind;
}

atm_port_position AtmPortFindActPositionByNeqt(int neqt) {
    const sdatmport_base *port = AtmPortFindByNeqt(neqt);
    if (port == nullptr) return {};
    return {tabadrphy[neqt].crystal, tabadrphy[neqt].coupler, port->number};
}

int AtmPortFindNeqtByActPosition(int crystal, int coupler, int port) {
    const atm_board *board = atm_board_at(crystal, coupler);
    // Plain and E1 ports share one row of numbers: 4 and 2 of them allow 0 to 5. The limit keeps
    // second numbers, which start at 6, from being taken for ports.
    if (board == nullptr || port < 0 || port >= board->ports + board->E1_ports) return -1;
    // On a ZQV155 board the entry holds an access and not an equipment number, so the way goes
    // through it.
    return atmZqv155ByCrCpl(crystal, coupler) ? atmPortZqv155FindByCrCpl(crystal, coupler, port)
                                              : entry_of(crystal, coupler, port);
}

int atmPortZqv155FindByCrCpl(int crystal, int coupler, int port, zqv155_terminal first) {
    if (port != 0 && port != companion_port) return -1;
    // `first` picks the access by which port 0 is reached: zqv155_signalling gives its own number,
    // zqv155_ilmi its second one. It has no effect on the companion.
    const it_spyd *access =
        zqv155_access(crystal, coupler, port == companion_port ? zqv155_companion : first);
    return access == nullptr ? -1 : tabeqt[access->itspyd_block];
}

sdatmport_base *AtmPortSDHFindByNeqt(int neqt) {
    // neqt need not be a port, since just its crystal and coupler are used. On another type of
    // board the inner lookup gives -1, which becomes null.
    if (neqt <= 0 || !tabadrphy.contains(neqt)) return nullptr;
    return AtmPortFindByNeqt(atmPortZqv155FindByCrCpl(tabadrphy[neqt].crystal, tabadrphy[neqt].coupler, 0));
}

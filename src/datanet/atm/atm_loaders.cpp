// The steps that read the ATM tables, in the order of the check. Each makes a set-up record of a row and
// hands it to port_setup.h or connection_setup.h; a row that these refuse ends its table.
#include "datanet/atm/atm_loaders.h"

#include <map>

#include "base/byte.h"
#include "base/text.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/connection_setup.h"
#include "datanet/atm/port_setup.h"
#include "datanet/atm_text/address_text.h"
#include "hardware/equipment_ranges.h"
#include "schema/atm.h"

namespace {

// A reference rather than a copy, so each check below sees the sizes as they stand when its step
// runs.
const auto &sizes = atm_resources.CFG_MAX_ATM;

constexpr int loading = 0;  // as `appli`

// Reads a table up to the first row that `create` refuses. Answers how many it took, or -1 when the table
// cannot be opened. A run with TRACE shows the rows.
int create_rows(cql_table &row, reported_table table, row_action create) {
    int created = 0;
    const int rows = load_rows(row, table, [&] {
        if (trace) row.print_row();
        if (!create()) return false;
        ++created;
        return true;
    });
    // The count kept here is the answer, so the row that ended the table is not in it. What
    // load_rows returns only tells whether the table could be opened.
    return rows < 0 ? -1 : created;
}

// A row that ends its table says so, unless its set-up has.
bool went_well(atm_result result, bool reported, reported_table table) {
    // Callers that refuse a row before any set-up pass atm_failed and false, which gives both the
    // report and the false that ends the table.
    if (result != atm_done && !reported) report_inconsistent(table, -1);
    return result == atm_done;
}

// Fixes both numbers of the pair or neither: with `fixed`, 0 and 35 ask for exactly that pair.
channel_request channel_of(int vpi, int vci, bool fixed) {
    return {fixed ? VPI_VCI_FIXED : VPI_VCI_NOT_FIXED, byte(vpi), static_cast<std::uint16_t>(vci)};
}

// The tables count the E1 ports of a board by themselves, from 0.
constexpr int E1_port_number(int in_table) { return in_table + 1; }

// Only the E1 kind is shifted: port 0 of the table becomes 1 there and stays 0 for the other
// kinds.
atm_port_position position_of(int crystal, int coupler, int port, int kind) {
    return {crystal, coupler, kind == port_E1 ? E1_port_number(port) : port};
}

void uti_inisystem(const atm_system_table &row) {
    constexpr int place_behind_terminals = 552;
    // Wipes all that was entered before, which is why nothing may enter itself in atm_system ahead
    // of this step.
    atm_system = {};
    // With currMaxNbCrist 2 and currMaxEqt 1000 this gives 20 + 1000 + 552 = 1572. Both must be
    // set before the step runs.
    atm_system.neqt = currMaxNbCrist * 10 + currMaxEqt + place_behind_terminals;
    atm_system.admin_status = byte(row.admin_status);
    atm_system.cell_rate = cell_rate_of(row.internal_bandwidth);
    atm_system.network_address = packed_digits<atm_prefix>(sup_blank(row.network_address));
    atm_system.lan_server_address = cv_hexchar(sup_blank(row.lan_server_address));
    atm_system.ilmi_polling_timer = byte(row.ilmi_polling_timer);
    atm_system.hec_control = byte(row.hec_control);
}

t_ini_port port_of(const atm_port_table &row) {
    return {.crystal = row.no_act,
            .coupler = row.no_card,
            .number = row.no_port,
            .side_type = row.side_type,
            .max_vpc = row.max_vpc,
            .max_vcc = row.max_vcc,
            .band_width = row.band_width,
            .ilmi_no_version = row.ilmi_no_version,
            .add_reg_no_version = row.add_reg_no_version,
            .signal_no_version = row.signal_no_version,
            .lan_server_support = row.lan_server_support,
            .admin_status = row.admin_status,
            .station_address = sup_blank(row.station_address),
            .transmission_type = row.transmission_type,
            .synchro_type = row.synchro_type};
}

// One pass over ATMPORT. It remembers the block of entries that each ZQV155 board was given, so
// that all ports of a board share one, and counts the ports made from rows. Boards of other types
// need no block and pass -1.
class port_loader {
  public:
    void run() {
        atm_port_table row;
        create_rows(row, "ATMPORT", [&] {
            const t_ini_port port = port_of(row);
            if (!can_have_port(port)) return went_well(atm_failed, false, "ATMPORT");
            return atmZqv155ByCrCpl(port.crystal, port.coupler) ? create_on_zqv155(port) : create(port, -1);
        });
        // The companion ports are not in this count. After a lack of entries the check is left
        // out, as that incident has already been signalled.
        if (!abandoned_ && ports_ > sizes.PORT) report_inconsistent("ATMPORT", ports_);
    }

  private:
    bool create(const t_ini_port &port, int block) {
        const bool created = uti_iniport(port, loading, block) != nullptr;
        ports_ += created;
        return created;
    }

    bool create_on_zqv155(const t_ini_port &port) {
        // For a board not yet met, try_emplace adds an element, and only then is a block searched
        // for; later rows of the board find the number in the map. `block` is a reference, so the
        // assignment is what stores it.
        const auto [known, is_new] = blocks_.try_emplace({port.crystal, port.coupler});
        int &block = known->second;
        if (is_new) block = find_tabeqt_nb(zqv155_block_entries);
        if (block < 0) {
            sgnalinc(2, incident_atm_port_failed, loading, -1, -1);
            abandoned_ = true;
            return false;
        }
        if (create(port, block)) {
            // A row for the companion port itself needs no second one. Otherwise the companion
            // goes straight to uti_iniport and not through create, which keeps it out of ports_;
            // if it fails, the row counts as refused.
            if (port.number == companion_port ||
                uti_iniport(companion_port_values(port.crystal, port.coupler), loading, block) != nullptr)
                return true;
            report_inconsistent("ATMPORT", ports_);
        }
        free_tabeqt_nb(block, zqv155_block_entries);
        return false;
    }

    std::map<std::pair<int, int>, int> blocks_;  // of the ZQV155 boards, by their position
    int ports_ = 0;
    bool abandoned_ = false;
};

// Fills the part that point-to-point connections and multipoint roots have in common. A template,
// because the two row types share only the names of these columns.
template <class Row>
void describe_connection(t_ini_cnx &setup, const Row &row) {
    setup.cnx_index = row.cnx_index;
    setup.cnx_type = row.cnx_type;
    setup.admin_status = row.admin_status;
    setup.aal_type = row.aal_type;
}

}  // namespace

void ini_atm_system() {
    atm_system_table row;
    const int rows = create_rows(row, "ATMSYST", [&] { uti_inisystem(row); });
    // Each row begins atm_system anew, so of several rows the last one stays in force. A table
    // that cannot be opened gives -1 and is not reported here.
    if (rows > 1) report_inconsistent("ATMSYST", rows);
}

void ini_atm_traff_desc() {
    traff_desc_table row;
    const int descriptors = create_rows(row, "ATMTRAF", [&] {
        t_ini_tdesc setup{row.traffic_desc_index, row.traffic_desc_type,  row.pcr_clp0,
                          row.pcr_clp01,          row.scr_clp0,           row.scr_clp01,
                          row.max_burst_siz_clp0, row.max_burst_siz_clp01};
        return uti_initdesc(setup, loading) == atm_done;
    });
    // Without the table there is no default descriptor either.
    if (descriptors < 0) return;
    // Internal and switched connections count twice, permanent descriptors once: with PERM_TRAFF
    // 10, INTERN_CNX 5 and SWITCH_CNX 20 the limit is 10 + 10 + 40 = 60. Going over it is
    // reported, but the rows read are kept.
    if (descriptors > sizes.PERM_TRAFF + 2 * sizes.INTERN_CNX + 2 * sizes.SWITCH_CNX)
        report_inconsistent("ATMTRAF", descriptors);
    if (sizes.PERM_TRAFF == 0) return;

    constexpr int cells_of_an_E1 = 4815;
    // Made after the rows and outside create_rows, so it is not in the count checked above. A
    // failure is reported with the descriptor's index in place of a count.
    t_ini_tdesc setup{
        .index = default_descriptor_index(), .traffic_desc_type = 0, .pcr_clp01 = cells_of_an_E1};
    if (uti_initdesc(setup, loading) != atm_done) report_inconsistent("ATMTRAF", setup.index);
}

void ini_atm_port() { port_loader().run(); }

void ini_atm_port_E1() {
    constexpr int usual_reserved2 = 32;
    atm_portE1_table row;
    const int ports = create_rows(row, "ATMPORTE1", [&] {
        // A 0 in reserved2 stands for the usual 32; other values go through unchanged.
        const t_ini_port_E1 port{
            row.no_act,       row.no_card,     E1_port_number(row.no_port),
            row.admin_status, row.access_rack, row.access_board,
            row.access_nb,    row.reserved1,   row.reserved2 == 0 ? usual_reserved2 : +row.reserved2};
        if (!can_have_port(port)) return went_well(atm_failed, false, "ATMPORTE1");
        return uti_iniportE1(port, loading) != nullptr;
    });
    if (ports > sizes.PORT) report_inconsistent("ATMPORT", ports);
}

void ini_atm_pnni_adr() {
    atm_pnni_adr_table row;
    const int prefixes = create_rows(row, "ATMPADR", [&] {
        // The length goes along with the text because it counts bits and may end inside it: 4750
        // with length 12 covers 475F but not 4760.
        return uti_inipadr({row.pnni_address_id, sup_blank(row.address), row.add_length, row.no_act,
                            row.no_card, row.no_port},
                           loading, false) != nullptr;
    });
    if (prefixes > sizes.PNNI_ADR) report_inconsistent("ATMPADR", prefixes);
}

void ini_atm_pt_to_pt_cnx() {
    // The values of vpi_vci_fixed. With any other value, such as 0, the numbers of both ends are
    // only proposals.
    constexpr int a_fixed = 1, b_fixed = 2, both_fixed = 3;
    pt_to_pt_cnx_table row;
    create_rows(row, "ATMPPCX", [&] {
        t_ini_ptpcx setup;
        describe_connection(setup, row);
        setup.forward.index = row.t_descr_idx_atob;
        setup.forward.qos_class = row.qos_class_a_to_b;
        setup.backward.index = row.t_descr_idx_btoa;
        setup.backward.qos_class = row.qos_class_b_to_a;
        setup.a.position = position_of(row.no_act_pt_a, row.no_card_pt_a, row.no_port_pt_a, row.type_port_a);
        setup.b.position = position_of(row.no_act_pt_b, row.no_card_pt_b, row.no_port_pt_b, row.type_port_b);
        setup.a.channel =
            channel_of(row.vpi_pt_a, row.vci_pt_a, is_one_of(row.vpi_vci_fixed, {a_fixed, both_fixed}));
        setup.b.channel =
            channel_of(row.vpi_pt_b, row.vci_pt_b, is_one_of(row.vpi_vci_fixed, {b_fixed, both_fixed}));
        // Each connection has a pair of its own, even for end a and odd for end b: cnx_index 7
        // gives 14 and 15. Different indexes therefore never ask for the same one.
        setup.a.lp = 2 * row.cnx_index;
        setup.b.lp = 2 * row.cnx_index + 1;
        const atm_result result = uti_iniptpcx(setup, loading);
        return went_well(result, setup.reported, "ATMPPCX");
    });
}

void ini_atm_multi_pt_cnx_root() {
    multi_pt_cnx_root_table row;
    create_rows(row, "ATMRCNX", [&] {
        t_ini_mpcxr setup;
        describe_connection(setup, row);
        setup.forward.index = row.traffic_descr_index;
        // One column serves both directions, while the descriptor is set for the forward one only.
        setup.forward.qos_class = setup.backward.qos_class = row.qos_class;
        setup.root.position = {row.no_act, row.no_card, row.no_port};
        setup.root.channel = channel_of(row.vpi, row.vci, row.vpi_vci_fixed != 0);
        return uti_inimpcxr(setup, loading) == atm_done;
    });
}

void ini_atm_multi_pt_cnx_leaf() {
    multi_pt_cnx_leaf_table row;
    create_rows(row, "ATMLCNX", [&] {
        t_ini_mpcxl setup;
        // The index is the leaf's only tie to its connection, so the root must have been read
        // before. Type and descriptors are not repeated here.
        setup.cnx_index = row.cnx_index;
        setup.extremity_index = row.leaf_index;
        setup.leaf.position = {row.no_act, row.no_card, row.no_port};
        setup.leaf.channel = channel_of(row.vpi, row.vci, row.vpi_vci_fixed != 0);
        const atm_result result = uti_inimpcxl(setup, loading);
        return went_well(result, setup.reported, "ATMLCNX");
    });
}

// Goes straight to load_rows, since rows are neither counted nor refused here. The atm_id is
// itself the place in atm_addr_dist, so a later row with the same one replaces the earlier.
void ini_atmaddress() {
    ATM_address_table row;
    load_rows(
        row, "ATMADDR", [&] { atm_addr_dist[row.atm_id] = cv_hexchar(sup_blank(row.atm_address)); },
        [&] { sgnalinc_longjmp("ATMADDR", "atm_id", row.atm_id); });
}

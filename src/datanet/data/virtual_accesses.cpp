// Finds the access that a row of VIRTACC, TFIXACC, ATMACC, DFNACC or INTACT names, and copies the columns
// into its zone. A row of INTACT also joins the two boards of its link.
#include "datanet/data/virtual_accesses.h"

#include "base/byte.h"
#include "base/call_server.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/trace_switches.h"
#include "datanet/atm_text/address_text.h"
#include "hardware/access_zone.h"
#include "hardware/coupler.h"
#include "schema/accesses.h"
#include "schema/atm.h"

namespace {

// Null when the position has none. What stands in a board's range is an access only if it leads back there.
it_spyd *access_at(int crystal, int coupler, int position) {
    // The position is an offset from the board's first index in tabeqt. The number found there is
    // tested against the range of tab_it_spyd before it is used as an index.
    const int first = varcpl_rout[crystal][coupler].ind_eqt_cpl;
    if (first < 0 || !tabeqt.contains(first + position) || !tab_it_spyd.contains(tabeqt[first + position]))
        return nullptr;
    it_spyd &access = tab_it_spyd[tabeqt[first + position]];
    // A free access is treated as none. For the others the way back is itspyd_block, then tabeqt,
    // then tabadrphy, and both indexes are tested before use.
    if (access.itspyd_kind == access_free || !tabeqt.contains(access.itspyd_block) ||
        !tabadrphy.contains(tabeqt[access.itspyd_block]))
        return nullptr;
    const physical_address &place = tabadrphy[tabeqt[access.itspyd_block]];
    // With rack 2, board 5 and position 1 asked for, an access whose address reads 2, 5, 0 belongs
    // to another position and gives null.
    return place.crystal == crystal && place.coupler == coupler && place.terminal == position ? &access
                                                                                              : nullptr;
}

// Takes the null of access_at and passes it on. A zone whose typterm is not acces_terminal counts
// as none, so its acc_variant is not touched.
acces_zone *zone_of(const it_spyd *access) {
    acces_zone *zone = access != nullptr ? access_zone_on(tabeqt[access->itspyd_block]) : nullptr;
    return zone != nullptr && zone->typterm == acces_terminal ? zone : nullptr;
}

// What a zone has as an access of this kind, which it becomes if it is of none yet. Null for any other.
template <class Kind>
Kind *as(acces_zone *zone) {
    if (zone == nullptr) return nullptr;
    // Only an empty variant is given a kind. A zone that is already a signalling_access gives null
    // when asked for an atm_access, so a row of another table cannot wipe it, while a second row
    // of the same kind writes over the first.
    if (std::holds_alternative<std::monostate>(zone->acc_variant)) zone->acc_variant = Kind{};
    return std::get_if<Kind>(&zone->acc_variant);
}

// Null runs through zone_of, as and fill, so a row whose position has no access changes nothing
// and the callers need no test. crystal and coupler are used as indexes without a check here.
template <class Row>
acces_zone *zone_named_by(const Row &row) {
    return zone_of(access_at(row.crystal, row.coupler, row.position));
}

// The columns that VIRTACC and INTACT both have.
template <class Row>
void copy_transport(const Row &row, signalling_access &access) {
    access.mux = row.mux;
    access.information_size = row.information_size;
    access.sscop_uu = row.sscop_uu;
    access.connect_cmd_timer = row.connect_cmd_timer;
    access.request_timer = row.request_timer;
    access.no_answer_timer = row.no_answer_timer;
    access.no_info_timer = row.no_info_timer;
    access.idle_timer = row.idle_timer;
    access.max_pdu_data = row.max_pdu_data;
    access.max_pdu_control = byte(row.max_pdu_control);
    access.n_s_n_r_field_size = byte(row.n_s_n_r_field_size);
    access.min_voice_jitter = byte(row.min_voice_jitter);
    access.max_voice_jitter = byte(row.max_voice_jitter);
    access.min_fax_jitter = byte(row.min_fax_jitter);
    access.max_fax_jitter = byte(row.max_fax_jitter);
}

void copy_row(const virtacc_table &row, signalling_access &access) {
    // The values run on from 2: over_atm is 3, over_both 4 and over_frame_relay 5.
    enum { over_isdn = 2, over_atm, over_both, over_frame_relay };
    copy_transport(row, access);
    access.volume_sys = low_bit(row.volume_sys);
    access.loc_volume = byte(row.loc_volume);
    access.release_timer = row.rel_sup_timer;
    access.protec_timer = row.protec_timer;
    access.rate = byte(row.bit_rate);
    // Type 4 sets both flags, 3 only on_atm and 5 only on_frame_relay; type 2 clears both.
    access.on_frame_relay = is_one_of(row.virtual_type, {over_frame_relay, over_both});
    access.on_atm = is_one_of(row.virtual_type, {over_atm, over_both});
    switch (row.virtual_type) {
        case over_isdn:
            access.number = ToNumunpack(row.isdn_comp_num);
            break;
        case over_atm:
            // The same four columns hold the slot for ATM and the circuit for frame relay. Which
            // meaning applies depends on virtual_type alone, so they must not be copied outside
            // this switch.
            access.slot = {byte(row.dlci_or_cr), byte(row.cir_or_co), byte(row.eir_or_te),
                           byte(row.tc_or_ts)};
            break;
        case over_frame_relay:
            access.circuit = {row.dlci_or_cr, row.cir_or_co, row.eir_or_te, byte(row.tc_or_ts)};
            break;
        default:
            // Type 4 lands here too, although it has both flags set, and so does an unknown type.
            access.circuit = {nowhere, nowhere, nowhere, nowhere};
    }
}

// The supports of the two sides of a link between racks.
enum { first_support = 0, frame_relay_support, slot_support, last_support };

void copy_row(const intact_table &row, signalling_access &access) {
    copy_transport(row, access);
    // Both flags are cleared whatever the supports are. They matter for a row of VIRTACC, which
    // sets them from its virtual_type.
    access.on_frame_relay = access.on_atm = false;
    access.release_timer = row.back_up_timer;
    access.number = ToNumunpack(row.back_up_number);
    access.rate = byte(row.isdn_rate);

    const int a = row.a_support_type, b = row.b_support_type;
    access.backup_flags = {
        a == first_support || a == frame_relay_support, a == first_support || a == slot_support,
        b == first_support || b == frame_relay_support, a == first_support || b == last_support};
    // The two sides fill one circuit between them: b gives cir, eir and tc, and a gives dlci. This
    // line therefore carries the present dlci over, and the next one leaves the other three alone.
    // If just one side is on frame relay, the rest of the circuit stays as it was.
    if (b == frame_relay_support) access.circuit = {access.circuit.dlci, row.cir, row.eir, byte(row.tc)};
    if (a == frame_relay_support) access.circuit.dlci = row.dlci;
    if (a == slot_support) access.slot = {byte(row.cr), byte(row.co), byte(row.te), byte(row.ts)};
}

void copy_row(const tfixacc_table &row, isdn_access &access) {
    // The whole access is replaced, so nothing of an earlier row for the same zone remains.
    access = {.acc_ident = ToNumunpack(row.acc_ident),
              .acc_rate = row.acc_rate,
              .maxi_info_field_size = row.maxi_info_field_size,
              .acc_type = low_bit(row.acc_type),
              .first_support_type = row.support_type == first_support,
              .signal_protoc_type = low_bit(row.signal_protoc_type),
              .full_stat_poll_count = byte(row.full_stat_poll_count),
              .error_thresh_count = byte(row.error_thresh_count),
              .monit_events_count = byte(row.monit_events_count),
              .link_integ_verif_tim = byte(row.link_integ_verif_tim),
              .polling_verif_tim = byte(row.polling_verif_tim)};
}

void copy_row(const atmacc_table &row, atm_access &access) {
    if (loader_trace.iniatmacc) Trace("ini_atmacc dtyterm is FANTOMICT2 type");
    access.acc_type = byte(row.acc_type);
    access.pcm_number = byte(row.pcm_number);
    access.ts_used = byte(row.ts_used);
    access.vp = byte(row.vp_value);
    access.vc = row.vc_value;
    access.cdvt = row.cdvt;
    access.filling = byte(row.filling);
}

void copy_row(const dfnacc_table &row, pra_parameters &access) {
    access = {.atm_adress = cv_hexchar(sup_blank(row.atm_adress)),
              .scr_sig_atm = row.scr_sig_atm,
              .scr_sig_faisc = row.scr_sig_faisc,
              .scr_voice = row.scr_voice,
              .pcr_sig_atm = row.pcr_sig_atm,
              .pcr_sig_faisc = row.pcr_sig_faisc,
              .pcr_sig_hybr = row.pcr_sig_hybr,
              .mbs_sig_atm = row.mbs_sig_atm,
              .mbs_sig_faisc = row.mbs_sig_faisc,
              .mbs_sig_hybr = row.mbs_sig_hybr,
              .mbs_voice = row.mbs_voice,
              .cell_delay = row.cell_delay,
              .nb_comm_vcc = byte(row.nb_comm_vcc),
              .transit_delay = byte(row.transit_delay),
              .ilmi_poll_timer = byte(row.ilmi_poll_timer),
              .max_pdu_control = byte(row.max_pdu_control),
              .max_pdu_data = byte(row.max_pdu_data),
              .connect_cmd_tim = row.connect_cmd_tim,
              .request_timer = row.request_timer,
              .no_answer_timer = row.no_answer_timer,
              .no_info_timer = row.no_info_timer,
              .idle_timer = row.idle_timer,
              .information_siz = row.information_siz,
              .sscop_uu = row.sscop_uu,
              .role = low_bit(row.role),
              .re_nego_debit = low_bit(row.re_nego_debit),
              .nego_ilmi = low_bit(row.nego_ilmi),
              .etab_sig = low_bit(row.etab_sig)};
}

// The overload of copy_row follows from Kind and Row, so a pair that has none does not compile.
template <class Kind, class Row>
void fill(acces_zone *zone, const Row &row) {
    if (Kind *access = as<Kind>(zone)) copy_row(row, *access);
}

// Loads ATMACC and DFNACC, which differ only in their row type and in the kind of access that they
// fill.
template <class Row, class Kind>
void load_atm_accesses(reported_table table) {
    Row row;
    load_rows(
        row, table,
        [&] {
            // For these two tables a position without an access is a fault of the row, whereas
            // VIRTACC and TFIXACC pass over it. The second action names the row by rack, coupler
            // and position.
            if (access_at(row.crystal, row.coupler, row.position) == nullptr) trap();
            fill<Kind>(zone_named_by(row), row);
        },
        [&] {
            sgnalinc_longjmp(table, "rack", row.crystal,
                             {{"coupler", row.coupler}, {"position", row.position}});
        });
}

// The position of the access over which a board of this type is linked to another rack.
int link_position(t_cmip_board type) {
    constexpr t_cmip_board rxv_with_primary_access = 117;
    // Type 117 has the access at position 1, and rxv_a_side_board has it at 5.
    return value_of(type, {{{rxv_with_primary_access}, 1}, {{rxv_a_side_board}, 5}});
}

// Handles the A side of the link, whose address is in the a_ columns; the row's crystal and
// coupler are the other end. The caller has ruled out nowhere, as both numbers index varcpl_rout
// at once.
void load_far_access(const intact_table &row) {
    const int crystal = row.a_rack_address, coupler = row.a_board_address;
    it_spyd *access = access_at(crystal, coupler, link_position(varcpl_rout[crystal][coupler].cpl_type));
    acces_zone *zone = zone_of(access);
    // A zone is found only through an access, so past this test access is not null either.
    if (zone == nullptr) return;
    access->itspyd_subkind = access_single_channel;
    // The two calls enter the link from both ends: each board gets the address of the other.
    upd_fan_intx(row.crystal, row.coupler, crystal, coupler);
    upd_fan_intx(crystal, coupler, row.crystal, row.coupler);
    UpdateRemRXVlink(row.crystal, row.coupler, crystal, coupler);
    fill<signalling_access>(zone, row);
}

bool links_over_ip(t_cmip_board type) { return is_KORVUB_board(type) || type == 150 || is_WFS_board(type); }

// A link over IP has its far address noted on the near board and ends there; no access is touched.
// For other boards the far end is filled first and the near access after it, and the near one is
// handled even when the A address is missing.
void load_link(const intact_table &row) {
    if (links_over_ip(varcpl_rout[row.crystal][row.coupler].cpl_type))
        return upd_fan_intx(row.crystal, row.coupler, row.a_rack_address, row.a_board_address);
    if (row.a_rack_address != nowhere && row.a_board_address != nowhere) load_far_access(row);
    // The near access is at position 0. It is made a T0 access unless the B side has last_support.
    if (row.b_support_type != last_support) set_it_spyd_acc(row.crystal, row.coupler, 0, access_t0);
}

zdintx_list *intx_list_alloc() {
    zdintx_list *list = newtel<zdintx_list>();
    // The incident is raised here, so the caller can simply stop on null.
    if (list == nullptr) sgnalinc(2, incident_no_memory, table_number("INTACT"), -1, -1);
    return list;
}

}  // namespace

void ini_virtacc() {
    virtacc_table row;
    load_rows(
        row, "VIRTACC", [&] { fill<signalling_access>(zone_named_by(row), row); },
        [&] {
            sgnalinc_longjmp("VIRTACC", "crystal", row.crystal,
                             {{"coupler", row.coupler}, {"position", row.position}});
        });
}

void ini_tfixacc() {
    tfixacc_table row;
    load_rows(row, "TFIXACC", [&] {
        // The indexes are checked first because access_at uses them on varcpl_rout directly. A row
        // that fails is left out without a report.
        if (OK_index_varcpl(row.crystal, row.coupler)) fill<isdn_access>(zone_named_by(row), row);
    });
}

void ini_atmacc() { load_atm_accesses<atmacc_table, atm_access>("ATMACC"); }
void ini_dfnacc() { load_atm_accesses<dfnacc_table, pra_parameters>("DFNACC"); }

void ini_intact() {
    ini_intx_list();
    intact_table row;
    load_rows(
        row, "INTACT", [&] { load_link(row); },
        [&] {
            sgnalinc_longjmp("INTACT", "crystal", row.crystal, {{"coupler", row.coupler}});
        });
}

void upd_fan_intx(int crystal, int coupler, int far_crystal, int far_coupler) {
    // Only the near address is tested here, since it is the one that is used as an index.
    if (crystal == nowhere || coupler == nowhere) return;
    // A board without parameters has nowhere to keep the link and is passed over.
    if (cpl_param *board = varcpl[crystal][coupler].pt_param) {
        board->link.crystal = byte(far_crystal);
        board->link.coupler = byte(far_coupler);
    }
}

void set_it_spyd_acc(int crystal, int coupler, int position, int kind) {
    // access_at gives null for a free access, so this changes the kind of one that is in use but
    // cannot bring a free one into use.
    if (it_spyd *access = access_at(crystal, coupler, position))
        access->itspyd_kind = static_cast<std::int16_t>(kind);
}

bool ini_intx_list() {
    // Both bounds belong to the array, so a maximum of 19 racks gives the indexes 0 to 38, which
    // are 39 lists.
    if (!array_of_intxlist_elem.allocate(0, 2 * currMaxNbCrist)) {
        report_no_memory("INTACT");
        return false;
    }
    for (zdintx_list *&list : array_of_intxlist_elem) {
        list = intx_list_alloc();
        // The first failure ends the work; lists made before it stay in the array.
        if (list == nullptr) return false;
    }
    return true;
}

// A board goes from build() to the function of its kind of coupler. Most kinds have plain equipment numbers
// only and are rows of plain_boards; the others have accesses, a link, a carried rack, base stations or
// companions.
#include "hardware/boards/board_creation.h"

#include <algorithm>
#include <cstdlib>

#include "base/byte.h"
#include "base/call_server.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "datanet/atm/port_setup.h"
#include "features/voice_mail.h"
#include "hardware/board_types.h"
#include "hardware/boards/accesses.h"
#include "hardware/boards/board_links.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/boards/cpu_boards.h"
#include "hardware/boards/it_channels.h"
#include "hardware/boards/pra_channels.h"
#include "hardware/boards/time_slot_map.h"
#include "hardware/carried_racks.h"
#include "hardware/coupler.h"
#include "hardware/coupler_kinds.h"
#include "hardware/dect/dect_base_stations.h"
#include "hardware/dect/dect_system.h"
#include "hardware/equipment.h"
#include "hardware/rack.h"
#include "schema/boards.h"
#include "trunks/physical_gunners.h"

namespace {

// Boards that have a plain equipment number on each terminal. The first row that fits a board counts.
struct plain_board {
    int kind;
    board_traits traits;  // that the type has
    int last_terminal;
    const time_slot_plan *terminals;
    const time_slot_plan *auxiliary = nullptr;  // circuits of the board
    const time_slot_plan *further = nullptr;    // those that only some countries have, or voice guides
    bool is_clock_source = false;
};
constexpr int as_its_type = -1;
constexpr plain_board plain_boards[] = {
    {1, board_trait::wide_auxiliary, as_its_type, &it_anal, &it_aux_z32},
    {1, board_trait::voice_guides, as_its_type, &it_anal, &it_aux_z, &it_one_118},
    {1, {}, as_its_type, &it_anal, &it_aux_z},
    {4, {}, 30, &it_step4_5_30, &it_step4_7_6, &it_step4_4_68, true},
    {7, {}, 7, &it_anal, &it_step8_3},
    {8, {}, 7, &it_anal},
    {16, {}, 7, &it_anal, &it_aux_z},
    {17, {}, 7, &it_anal, &it_aux_z},
    {19, {}, 1, nullptr},
    {20, {}, 3, &it_anal},
    {23, {}, 3, &it_anal},
    {31, board_trait::unequipped_auxiliary, 3, &it_anal},
    {31, {}, 7, &it_anal, &it_aux_11_27},
    {32, {}, 7, &it_anal, &it_step8_3},
    {37, {}, 7, &it_step4_7},
    {38, {}, 7, &it_step4_7},
    {41, board_trait::clip_setting, 7, &it_anal, &it_aux_20},
    {41, {}, 7, &it_anal, &it_aux_country},
    {42, {}, 3, &it_anal, &it_step4_6},
    {43, {}, as_its_type, &it_step8_10, &it_54_90},
    {44, {}, 7, &it_anal, &it_one_62, &it_one_61},
    {46, {}, 0, nullptr, nullptr, nullptr, true},
    {47, {}, 7, &it_step4_35},
    {58, {}, 30, &it_step4_5_30, &it_step4_7_6, &it_step4_4_68, true},
    {78, {}, 15, &it_step4_35},
    {79, {}, 15, &it_step4_35},
    {82, {}, 15, &it_step4_35},
    {85, {}, 3, &it_step8_10},
};

const plain_board *find_plain_board(int kind, t_cmip_board type) {
    const auto row = std::ranges::find_if(plain_boards, [&](const plain_board &row) {
        return row.kind == kind && type_of_board(type).traits.contains(row.traits);
    });
    return row == std::end(plain_boards) ? nullptr : row;
}

void trace_compressors(const link_part &link) { Trace("NOMBRE MAX DE COMP AVANT MAJ: %d", link.compressors); }

// One board while it is built.
class creation {
  public:
    creation(const board_config &board, creation_error &error) : board(board), error(error) {}
    bool build();

  private:
    bool build_kind();
    bool build_plain(const plain_board &row);
    bool build_accesses();
    bool build_container();
    bool build_data_access(itspyd_kind_of_access access);
    bool build_dect();
    bool build_dpt1();
    bool build_rack_link();
    bool build_uq2();
    bool build_zvq_association();
    bool enter_voice_mail();
    bool set_up_link();
    bool start_link_driver();
    bool start_ip_driver();
    bool set_up_rxve(link_part &link);
    bool enter_clock_source() {
        ini_tab_cpl_sync(crystal, coupler, board.sync_prio, 0);
        return true;
    }
    bool keep_place() {
        keeps_place = true;
        return false;
    }

    const board_config &board;
    creation_error &error;
    const int crystal = board.crystal, coupler = board.coupler;
    const t_cmip_board type = static_cast<t_cmip_board>(board.cpl_type);
    const int kind = cmip_krv3_board_type(type);
    coupleur &parts = varcpl[crystal][coupler];
    bool keeps_place = false;  // although it failed
};

bool creation::build_plain(const plain_board &row) {
    constexpr int last_wired = 23;
    cpl_param &parameters = *parts.pt_param;
    const int last =
        row.last_terminal == as_its_type ? type_of_board(type).equipments - 1 : row.last_terminal;
    if (!init_resu_cpl(crystal, coupler, 0, last, error)) {
        if (kind == cpl_owu) sgnalinc(2, incident_w148_wrong_crystal, 0, -1, -1);
        return false;
    }
    if (has_cpu_zone(kind) && !init_zone_cpu(crystal, coupler, error)) return false;

    if (row.terminals != nullptr)
        fill_it(crystal, coupler, *row.terminals, type == fictive_analog_board ? last_wired : last);
    const int last_auxiliary = std::max(parameters.aux1_last, parameters.aux2_last);
    if (row.auxiliary != nullptr && last_auxiliary >= 0) {
        fill_it(crystal, coupler, *row.auxiliary, last_auxiliary);
        if (row.further != nullptr) fill_it(crystal, coupler, *row.further);
    }

    if (board_with_CLIP(type) || kind == cpl_clock)
        parameters.clip_mode = static_cast<std::int16_t>(board.clock_mode);
    if (type == analog_board_with_guides) parameters.vg_language = byte(board.vg_lang[0]);
    if (detects_clip(type)) parameters.clip_signal = byte(board.clip_signal);
    if (kind == cpl_line_recording) parameters.netw_record = board.netw_record;
    if (row.is_clock_source) enter_clock_source();
    if (is_voice_mail_kind(kind) && !enter_voice_mail()) return false;
    if (has_voice_mail_ports(kind))
        for (int terminal = 0; terminal <= parameters.last_term; ++terminal)
            create_octel_acces(tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal]);
    return true;
}

// The boards of the voice mail stand in one crystal.
bool creation::enter_voice_mail() {
    if (kind != cpl_voice_mail_in_any_crystal) {
        if (vp_crystal != no_crystal && vp_crystal != crystal) {
            sgnalinc(2, incident_w148_wrong_crystal, 0, -1, -1);
            return keep_place();
        }
        vp_crystal = byte(crystal);
        nb_vp_qeb_declared += kind != cpl_voice_mail_without_terminals;
    }
    if (octel_voice_mail_type == octel_unknown) octel_voice_mail_type = octel_on_boards;
    return true;
}

bool creation::build_accesses() {
    if (!create_accesses(board, kind, error)) return stays_without_accesses(kind) ? keep_place() : false;
    if (has_pra_modes(kind)) {
        neqt_pra2_mute_affectation(crystal, coupler);
        neqt_pra7_affectation(crystal, coupler);
    }
    if (kind == cpl_dfn_access) {
        parts.pt_param->link.crystal = byte(board.link_cryst);
        parts.pt_param->link.coupler = byte(board.link_cpl);
    }
    return parts.pt_link == nullptr || set_up_link();
}

bool creation::set_up_link() {
    link_part &link = *parts.pt_link;
    // The board at the other end.
    if (links_with_default_volume(kind)) ini_fan_intl(crystal, coupler, board.asso_cryst, board.asso_cpl);
    if (links_with_own_volume(kind))
        link_set_association(crystal, coupler, board.asso_cryst, board.asso_cpl, board.volume_sys,
                             board.loc_volume);
    if (has_double_association(kind))
        link_set_double_association(crystal, coupler, board.asso_cryst, board.asso_cpl, board.volume_sys,
                                    board.loc_volume);
    if (kind == cpl_wfs)  // it names itself
        link_set_association(crystal, coupler, crystal, coupler, board.volume_sys, board.loc_volume);

    const bool has_driver =
        kind != cpl_morvo && (kind != cpl_rxve || board.ethernet_used == without_ethernet);
    if (has_driver && !start_link_driver()) return false;
    if (kind == cpl_wfs) trace_compressors(link);
    if (has_driver) link.clock_mode = byte(board.clock_mode);
    if (sets_mutual_aid(kind))
        link.mutual_aid = board.mutual_aid && has_driver && kind != cpl_without_mutual_aid;
    if (always_uses_ethernet(kind)) link.ethernet_used = own_ethernet;
    if (kind == cpl_wfs) trace_compressors(link);
    if (kind == cpl_zlb) link.compressors = static_cast<std::int16_t>(board.nb_ubac);
    return kind != cpl_rxve || set_up_rxve(link);
}

bool creation::start_link_driver() {
    if (has_ip_driver(kind)) return start_ip_driver();
    if (has_rxv_driver(kind)) return InitRXVBoard(crystal, coupler, board.compress_nb, board.clock_mode) == 0;
    switch (kind) {
        case cpl_wkp:
            return InitWKP_RXVEBoard(crystal, coupler, board.compress_nb, board.clock_mode) == 0;
        case cpl_korvu_of_pc:
            return InitUQ1Board(crystal, coupler) == 0;
        case cpl_vunq:
            return InitVUNQBoard(crystal, coupler) == 0;
        default:
            return InitRemRXVBoard(crystal, coupler, board.asso_cryst, board.asso_cpl, board.compress_nb,
                                   board.clock_mode) == 0;
    }
}

bool creation::start_ip_driver() {
    const auto failed = [&](const char *request) {
        if (kind != cpl_korvua) return false;
        Trace("Pb %s\n", request);
        return keep_place();
    };
    if (InitRemIPBoard(crystal, coupler, board.asso_cryst, board.asso_cpl, board.nb_ubac, board.clock_mode) !=
        0)
        return failed("InitRemIPBoard");
    return UpdateRemIPBoard(crystal, coupler, board.nb_ubac) == 0 || failed("UpdateRemIPBoard");
}

bool creation::set_up_rxve(link_part &link) {
    constexpr int slots = 12, first_slot = 81;
    link.ethernet_used = byte(board.ethernet_used);
    link.asso_cryst = byte(board.link_cryst);
    link.asso_cpl = byte(board.link_cpl);
    if (board.link_cryst != nowhere) route_rxve_access(board);
    if (board.ethernet_used != without_ethernet) return true;
    link.time_slots = newtel<RxveSupportTsMngt>();
    std::uint8_t *const owners = newtel<std::uint8_t>(slots);
    if (link.time_slots == nullptr || owners == nullptr) {
        sgnalinc_newtel("HARDCONF", "pointer",
                        link.time_slots == nullptr ? "rxve.pSupportTsMngt" : "pSupportTsMngt");
        return keep_place();
    }
    link.time_slots->init(slots, first_slot, owners);
    return true;
}

// A board that carries a whole rack of an older family; the rack's boards come later.
bool creation::build_container() {
    if (kind == cpl_k7080) return ini_k651_channels(crystal, coupler, board.us_type, error);
    ini_container_lines(*parts.pt_rack, kind, board.us_type);
    if (kind == cpl_y390) return alloc_y390_table() || error.no_memory(-1);
    if (kind != cpl_k651) return true;
    fill_it(crystal, coupler, it_aux_12);
    if (type != uscvg_board_without_guides) fill_it(crystal, coupler, it_vg_18);
    return true;
}

bool creation::build_data_access(itspyd_kind_of_access access) {
    if (!create_data_access(board, access, error)) return false;
    fill_it_pra_ts(crystal, coupler);
    return enter_clock_source();
}

bool creation::build_dpt1() {
    if (kind == cpl_dpt1_recording) parts.pt_param->netw_record = board.netw_record;
    for (const int access : {0, 1}) {
        const t_acces_type access_type = parts.pt_param->acces_type[access];
        if (!create_dpt1_access(board, access, access_type, error)) return keep_place();
        if (access_type == acces_cas) fill_it_dpt1_cas(access, crystal, coupler);
    }
    if (has_dpt1_auxiliary_circuits(type)) fill_it(crystal, coupler, it_aux_20);
    return true;
}

// A board of base stations. Its rack says by which identity they are known.
bool creation::build_dect() {
    constexpr int identities = 8, no_localisation = 7;
    dect_coupler &dect = dect_cpl_param[crystal][coupler];
    dect = {};
    const int pari = rack_table[crystal].pari_number;
    if (has_no_base_stations(type) || pari >= identities) {
        if (type == dect_board_with_dtm) dect.with_dtm = 1;
        return enter_clock_source();
    }
    if (!init_resu_dect(crystal, coupler, error)) return false;
    if (!create_all_rfp(crystal, coupler)) return error.no_memory();

    const oxq_pari &identity = oxq_gen_param.paris[pari];
    const bool has_two = type == double_dect_board;
    dect.radio_cpl_nb = byte(board.radio_cpl_nb);
    if (identity.localisation_shift < no_localisation) {
        dect.localisation = byte(board.radio_cpl_nb >> identity.localisation_shift);
        for (int number = board.radio_cpl_nb; number <= board.radio_cpl_nb + has_two; ++number)
            if (tab_dect_rcn[pari].contains(number))
                tab_dect_rcn[pari][number] = {true, byte(crystal), byte(coupler)};
    }
    enter_clock_source();
    if (!has_two) return true;
    // The two couplers need the same location area, and the DTM does not work with two UBACs.
    if (identity.area_size == 1 || (board.board_with_dtm != 0 && board.nb_ubac == 2)) {
        error.set(incident_inconsistent, table_number("HARDCONF"));
        return true;
    }
    dect.with_dtm = byte(board.board_with_dtm);
    dect.ubac = byte(board.nb_ubac);
    return true;
}

// A link between racks, or to another node.
bool creation::build_rack_link() {
    if (is_dovram_board(type)) {
        link_set_defaults(crystal, coupler, true, 0, board.remote_node);
        return enter_clock_source();
    }
    if (board.asso_cryst == nowhere) return true;
    link_set_association(crystal, coupler, board.asso_cryst, board.asso_cpl, true, 0);
    // The link to a small gateway gets its driver from the end that is built last.
    const int far_type = value_of(
        type,
        {{{small_gateway_main_board}, gateway_link_board}, {{gateway_link_board}, small_gateway_main_board}},
        no_board);
    if (far_type != no_board && board_type_differs(far_type, board.asso_cryst, board.asso_cpl)) return true;
    return InitLinkBoard(crystal, coupler, board.asso_cryst, board.asso_cpl, board.list_of_used_ts,
                         byte(board.short_two)) == 0;
}

bool creation::build_uq2() {
    if (crystal == 0 && board.asso_cryst != nowhere &&
        (num_lien_cpu_locale > last_board_position || num_lien_cpu_locale == board.asso_cpl))
        UQ2_pres = SPB_board_pres = true;
    return uq2_link_init(crystal, coupler, board.asso_cryst, board.asso_cpl, error);
}

bool creation::build_kind() {
    if (const plain_board *row = find_plain_board(kind, type)) return build_plain(*row);
    if (is_rack_link_kind(kind)) return build_rack_link();
    if (is_container_kind(kind)) return build_container();
    if (is_atm_kind(kind)) return create_atm_board(board) || keep_place();
    switch (kind) {
        case cpl_data_protocol_8:
            return build_data_access(access_small_dpnss);
        case cpl_data_protocol_4:
            return build_data_access(access_dpnss);
        case cpl_voice_mail_without_terminals:
            return enter_voice_mail();
        case CPL_DPT1:
        case cpl_dpt1_recording:
            return build_dpt1();
        case CPL_JQ: {
            const int last = getIND_END_TERM_JQ(type);
            if (!init_resu_jq(crystal, coupler, 0, last, error)) return false;
            fill_it_jq(crystal, coupler, 0, last);
            return true;
        }
        case cpl_cpu:
            if (InitUQ1Board(crystal, coupler) != 0) return false;
            if (cpu_type_3_or_5(type) || cpu_type_6(type))
                Trace("cpu %d opt_bool %d vmu %d", type, board.bool_one, board.vmu);
            return create_cpu_companions(board, error);
        case cpl_uq2:
            return build_uq2();
        case cpl_dect:
            return build_dect();
        case cpl_hvk:
            if (type == hvk_board_with_languages)
                std::ranges::transform(board.vg_lang, parts.pt_hvk->vg_languages.begin(), byte);
            return true;
        default:
            return build_accesses();
    }
}

// Boards that sit on a ZVQ board name it; the ZVQ board learns of them once all are there.
bool creation::build_zvq_association() {
    const bool sits_on_zvq = OK_index_varcpl(crystal, board.asso_cpl) && may_sit_on_zvq(type);
    if (kind != cpl_zvq && !sits_on_zvq) return true;
    parts.pt_assoc = newtel<zdmg_cpl>();
    if (parts.pt_assoc == nullptr) return error.no_memory();
    if (sits_on_zvq) parts.pt_assoc->associated_coupler = byte(board.asso_cpl);
    return true;
}

bool creation::build() {
    if (!ini_varcpl_rout(crystal, coupler, type, kind, error) || !ini_varcpl(board, kind, error))
        return false;
    terminaison &phantom = *tabneph[varcpl_rout[crystal][coupler].neqt_fantome];
    constexpr std::uint8_t wants_incidents = 1 << 5;
    phantom.sous_etat = byte(board.teleserv_incid ? phantom.sous_etat | wants_incidents
                                                  : phantom.sous_etat & ~wants_incidents);
    const bool built = (!Presence_X25 || alloc_physical_gunner_board(crystal, coupler, kind)) &&
                       build_zvq_association() && build_kind();
    if (!built && !keeps_place) fill_empty_krv3_board(crystal, coupler);
    return built;
}

}  // namespace

bool create_krv3_board(const board_config &board, creation_error &error) {
    if (makes_coupler(static_cast<t_cmip_board>(board.cpl_type))) return creation(board, error).build();
    if (board.cpl_type == serial_ports_board && board.crystal == 0) SPB_board_pres = true;
    return true;
}

bool init_acces_hybride(int crystal, int coupler, int access, int channels, creation_error &error) {
    return create_primary_access(crystal, coupler, access, channels, 0, error);
}

board_config configuration_of(const hardconf_table &row) {
    const auto number = [](const char *text) { return std::atoi(text); };
    board_config board;
    board.crystal = row.crystal;
    board.coupler = row.cpl_nb;
    board.cpl_type = row.cpl_type;
    const bool as_its_rack = row.us_type == us_type_of_rack && us_type_of_racks.contains(row.asso_cryst);
    board.us_type = as_its_rack ? us_type_of_racks[row.asso_cryst] : row.us_type;
    board.sync_prio = row.sync_prio;
    board.asso_cryst = row.asso_cryst;
    board.asso_cpl = row.asso_cpl;
    board.country = row.short_one;
    if (is_dovram_board(row.cpl_type)) board.remote_node = row.short_two;
    if (row.cpl_type == dfn_access_board ||
        (row.cpl_type == rxve_board && row.ethernet_used == borrowed_ethernet)) {
        board.link_cryst = row.asso_cryst;
        board.link_cpl = row.asso_cpl;
    }
    board.short_four_low = byte(row.short_four);
    board.short_four_high = byte(row.short_four >> 8);
    board.short_three = row.short_three;
    board.bool_one = row.bool_one != 0;
    board.vg_lang = {number(row.vg_lang_one), number(row.vg_lang_two), number(row.vg_lang_three),
                     number(row.vg_lang_four)};
    board.radio_cpl_nb = row.radio_cpl_nb;
    board.par_by_def = row.par_by_def != 0;
    board.send_dyn_msg = row.send_dyn_msg != 0;
    board.clock_mode = row.clock_mode;
    board.board_with_dtm = row.board_with_dtm;
    board.teleserv_incid = row.teleserv_incid != 0;
    board.t200 = row.t200;
    board.t201 = row.t201;
    board.t203 = row.t203;
    board.n200 = row.n200;
    board.n201 = row.n201;
    board.ks_s0t0 = row.ks_s0t0;
    board.kp_s0t0 = row.kp_s0t0;
    board.ks_t2 = row.ks_t2;
    board.kp_t2 = row.kp_t2;
    board.tbl_sigSS7 = row.tbl_sigSS7 != 0;
    board.tbl_itsig = row.tbl_itsig;
    board.tbl_pramute = row.tbl_pramute != 0;
    board.tbl_sigT2onPRA7 = row.tbl_sigT2onPRA7 != 0;
    board.use_data_comp = row.use_data_comp != 0;
    board.mutual_aid = row.mutual_aid != 0;
    board.tones_on_board = row.tones_on_board;
    board.compress_nb = std::max<int>(row.compress_nb, 0);
    board.nb_ubac = std::max<int>(row.nb_ubac, 0);
    board.ethernet_used = row.ethernet_used;
    board.IP_version = row.IP_version;
    board.clip_signal = row.clip_signal;
    board.ivr_proto = row.ivr_proto;
    board.vmu = row.vmu != 0;
    board.volume_sys = row.volume_sys != 0;
    board.loc_volume = row.loc_volume;
    board.netw_record = row.netw_record != 0;
    board.afu_daughter = row.afu_daughter != 0;
    board.eMG_rescue = row.eMG_rescue != 0;
    board.eRMA = row.eDXO != 0;
    board.conf_n_nb = row.conf_n_nb;
    board.conf_n_type = row.conf_n_type;
    board.list_of_used_ts = static_cast<const char *>(row.list_of_used_ts);
    board.short_two = row.short_two;
    return board;
}

// The parts of a board, its range of equipment and its auxiliary circuits.
#include <algorithm>

#include "check/general_data.h"
#include "check/system_options.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/boards/board_country.h"
#include "hardware/boards/board_links.h"
#include "hardware/coupler.h"
#include "hardware/equipment_ranges.h"
#include "hardware/gateways/conference_sizes.h"
#include "hardware/rack.h"

namespace {

constexpr int australia = 15, russia = 19;  // countries with circuits of their own

std::uint8_t byte(int value) { return static_cast<std::uint8_t>(value); }
std::int16_t word(int value) { return static_cast<std::int16_t>(value); }

template <class Part>
bool give(Part *&part, creation_error &error) {
    part = newtel<Part>();
    return part != nullptr || error.no_memory();
}

// One board while it is built.
struct builder {
    const board_config &board;
    int kind;
    creation_error &error;
    t_cmip_board type = word(board.cpl_type);
    const board_type &row = type_of_board(type);
    coupleur &parts = varcpl[board.crystal][board.coupler];
    coupleur_rout &place = varcpl_rout[board.crystal][board.coupler];

    bool build();

  private:
    bool equip(int first, int last, std::uint8_t typterm) {
        return ini_neqt_aux(board.crystal, board.coupler, first, last, typterm, error);
    }
    std::uint8_t country_of_board() const;
    bool take_range(int entries, int to);
    bool take_range() { return take_range(row.entries, row.range_to); }

    bool build_carried_rack();
    bool build_dect();
    bool build_hvk();
    bool build_parameters();
    bool build_voice_guides(cpl_param &parameters);
    bool build_auxiliary_circuits(cpl_param &parameters);
    bool build_link_parts();
    bool build_media_gateway();
    bool build_ip();
};

std::uint8_t builder::country_of_board() const {
    if (board.country != 0) return byte(board.country);
    const bool own = IsAMediaGateway(board.crystal) && systemOption[option_several_countries] != 0;
    return own ? 0 : byte(country);
}

bool builder::take_range(int entries, int to) {
    place.ind_eqt_cpl = -1;
    if (entries == 0) return true;
    const bool small = getMGBoardTermNumber(type) != 0 || is_WFS_board(type);
    place.ind_eqt_cpl = to != 0 ? find_tabeqt_rg(entries, row.range_from, to)
                        : small ? find_tabeqt_nb_in_used_bloc(entries)
                                : find_tabeqt_nb(entries);
    return place.ind_eqt_cpl >= 0 || error.no_range();
}

bool builder::build_carried_rack() {
    constexpr int auxiliary_first = 64, auxiliary_last = 75, guides_first = 96, guides_last = 113;
    constexpr t_cmip_board without_guides = 4;
    if (!give(parts.pt_rack, error)) return false;
    parts.pt_rack->rack = word(board.asso_cryst);
    parts.pt_rack->us_type = byte(board.us_type);
    parts.pt_rack->country = country_of_board();
    parts.pt_rack->tones = byte(board.tones_on_board);
    if (!take_range()) return false;
    if (kind != cpl_k651) return true;
    return equip(auxiliary_first, auxiliary_last, auxiliary_circuit) &&
           (type == without_guides || equip(guides_first, guides_last, voice_guide_channel));
}

bool builder::build_dect() {
    constexpr int first_pari_without_radio = 8, auxiliary_first = 64, auxiliary_last = 67;
    if (!give(parts.pt_dect, error)) return false;
    if (const int rfps = number_of_rfps(type);
        rfps != 0 && rack_table[board.crystal].pari_number < first_pari_without_radio)
        *parts.pt_dect = {0, word(rfps - 1)};
    return take_range() && equip(auxiliary_first, auxiliary_last, auxiliary_circuit);
}

bool builder::build_hvk() {
    if (!give(parts.pt_hvk, error)) return false;
    parts.pt_hvk->country = country_of_board();
    parts.pt_hvk->tones = byte(board.tones_on_board);
    if (!take_range()) return false;
    if (!is_VIRTUAL_HVK_board(type)) return true;
    // The board that it belongs to and this one know each other.
    if (!give(parts.pt_assoc, error)) return false;
    if (board.asso_cpl >= 0 && board.asso_cpl <= last_coupler)
        parts.pt_assoc->associated_coupler = byte(board.asso_cpl);
    if (OK_index_varcpl(board.asso_cryst, board.asso_cpl))
        if (zdmg_cpl *other = varcpl[board.asso_cryst][board.asso_cpl].pt_assoc; other != nullptr)
            other->associated_coupler = byte(board.coupler);
    return true;
}

bool builder::build_parameters() {
    if (!give(parts.pt_param, error)) return false;
    cpl_param &parameters = *parts.pt_param;
    parameters.country = country_of_board();
    parameters.acces_type = board.acces;
    parameters.par_by_def = board.par_by_def;
    parameters.send_dyn_msg = board.send_dyn_msg;
    if (is_one_of(type, {66, 67, 125})) parameters.tones = byte(board.tones_on_board);
    if (is_one_of(type, {99, 146, 664, 665})) parameters.ivr_proto = byte(board.ivr_proto);

    parameters.first_term = row.entries != 0 ? 0 : -1;
    parameters.last_term = row.last_term;
    parameters.aux1_last = row.aux1_last;
    parameters.aux2_last = row.aux2_last;
    int entries = row.entries, to = row.range_to;
    if (kind == cpl_bra) {
        constexpr int entries_per_access = 10;
        parameters.last_term = word(getIND_END_TERM_BRA(board.crystal, type));
        entries = (parameters.last_term + 1) * entries_per_access;
    }
    constexpr RackType rack_with_link_accesses = 29;
    if (is_KORVUB_board(type) && rack_table[board.crystal].rack_type == rack_with_link_accesses)
        entries = 2;  // an access with its one channel
    if (is_one_of(type, {57, 113}) && get_board_country(board.crystal, board.coupler) == australia)
        to = parameters.aux2_last = type == 57 ? 85 : 97;
    return take_range(entries, to) && build_voice_guides(parameters) && build_auxiliary_circuits(parameters);
}

bool builder::build_voice_guides(cpl_param &parameters) {
    constexpr int first = 96;
    if (!is_one_of(type, {122, 132})) return true;
    parameters.vg_first = first;
    parameters.vg_last = type == 122 ? 108 : 110;
    return ini_pt_vg_hvk(parameters.vg_tab, error) && equip(first, parameters.vg_last, voice_guide_channel);
}

bool builder::build_auxiliary_circuits(cpl_param &parameters) {
    constexpr int first = 64;
    if (parameters.aux1_last < 0 || is_one_of(type, {657, 658})) return true;
    parameters.aux1_first = first;
    if (!equip(first, parameters.aux1_last, auxiliary_circuit)) return false;
    if (parameters.aux2_last >= 0) {
        parameters.aux2_first = word(parameters.aux1_last + 1);
        if (!equip(parameters.aux2_first, parameters.aux2_last, auxiliary_circuit)) return false;
    }
    if (get_board_country(board.crystal, board.coupler) != russia) return true;
    if (is_one_of(kind, {4, 58})) return equip(80, 95, auxiliary_circuit);
    return kind != 44 || equip(79, 93, auxiliary_circuit);
}

bool builder::build_link_parts() {
    if (is_one_of(kind, {2, 3, 29, 60, 61, 63, 65, 66, 67, 88, 89})) {
        constexpr int default_time_slot = 16;
        if (!give(parts.pt_acces, error)) return false;
        *parts.pt_acces = {word(board.t200),
                           word(board.t201),
                           word(board.t203),
                           word(board.n201),
                           byte(board.n200),
                           byte(board.ks_s0t0),
                           byte(board.ks_t2),
                           byte(board.kp_s0t0),
                           byte(board.kp_t2),
                           is_one_of(type, {53, 148}) && board.tbl_pramute,
                           is_one_of(type, {53, 104, 148}) && board.tbl_sigSS7,
                           type == 104 && board.tbl_sigT2onPRA7,
                           board.bool_one,
                           byte(type == 104 ? board.tbl_itsig : default_time_slot)};
    }
    if (is_one_of(kind, {59, 60, 61, 62, 64, 65, 66, 67, 69, 70, 71, 74, 76, 77, 84, 90})) {
        if (!give(parts.pt_link, error)) return false;
        parts.pt_link->use_data_comp =
            is_one_of(kind, {59, 60, 61, 84}) ? board.use_data_comp : !is_one_of(kind, {62, 69});
        parts.pt_link->mutual_aid = is_one_of(kind, {59, 60, 61, 62, 69, 84});
        if (kind == cpl_wfs) parts.pt_link->ethernet_used = 1;
    }
    return true;
}

bool builder::build_media_gateway() {
    constexpr t_cmip_board main_board_of_small_gateway = 667;
    if (is_one_of(type, {641, 642, 643})) return give(parts.pt_assoc, error);
    const bool has_conferences = kind == cpl_wfs || is_WFT_board(type);
    if (!has_conferences && !is_WFTCONF_board(type) && type != main_board_of_small_gateway) return true;

    if (!give(parts.pt_assoc, error)) return false;
    zdmg_cpl &part = *parts.pt_assoc;
    part.associated_coupler = byte(search_associated_hvk(board.crystal, board.coupler));
    if (kind == cpl_wfs) {
        ini_signaling_backup(board.crystal, board.coupler);
        part.afu_daughter = board.afu_daughter;
        part.eMG_rescue = board.eMG_rescue;
        part.eRMA = board.eRMA;
    }
    if (!has_conferences) return true;
    if (isPelduBoardType(type)) {
        part.conference_number = word(board.conf_n_nb);
        part.conference_type = 1;
        return true;
    }
    const conference_size *conferences = getConfNumNConfSize(board.conf_n_nb);
    if (conferences == nullptr) return error.set(incident_no_conference_number, 57);
    part.conference_number = word(conferences->count);
    part.conference_size = byte(conferences->parties);
    part.conference_type = byte(board.conf_n_type);
    return true;
}

bool builder::build_ip() {
    constexpr int ipv4 = 4;
    const bool has_ip = is_one_of(kind, {69, 70, 71, 74, 76, 77, 90}) ||
                        (kind == 62 && board.ethernet_used == 1) || type == 667;
    if (!has_ip) return true;
    if (!give(parts.pt_ip, error)) return false;
    zdip_cpl &part = *parts.pt_ip;
    part.neqt = place.neqt_fantome;
    const int version = board.IP_version == 0 ? systemOption[option_ipv6] : board.IP_version - 1;
    for (t_IP_Address *address : {&part.address, &part.mask, &part.gateway}) address->Init(version);
    part.encryption_box.Init(ipv4);
    return true;
}

bool builder::build() {
    parts = {};
    parts.present = true;
    switch (kind) {
        case cpl_k651:
        case cpl_k7080:
        case cpl_r950:
        case cpl_r970:
        case cpl_y390:
            return build_carried_rack();
        case cpl_dect:
            return build_dect();
        case cpl_hvk:
            return build_hvk();
        default:
            return build_parameters() && build_link_parts() && build_media_gateway() && build_ip();
    }
}

}  // namespace

bool ini_varcpl(const board_config &board, int kind, creation_error &error) {
    return builder{board, kind, error}.build();
}

// The parts of a board, its range of equipment and its auxiliary circuits.
#include <algorithm>

#include "attendant/conference_circuits.h"
#include "base/byte.h"
#include "base/table_numbers.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/system_options.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/board_types.h"
#include "hardware/boards/board_country.h"
#include "hardware/boards/board_links.h"
#include "hardware/coupler.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment_ranges.h"
#include "hardware/gateways/conference_sizes.h"
#include "hardware/rack.h"

namespace {

std::int16_t word(int value) { return static_cast<std::int16_t>(value); }

template <class Part>
bool give(Part *&part, creation_error &error) {
    part = newtel<Part>();
    return part != nullptr || error.no_memory();
}

// One board while it is built.
struct builder {
    // The members are initialised in the order they stand: `type` needs `board`, and `row` needs
    // `type`. The position is used as an index without a check, so it must exist.
    const board_config &board;
    int kind;
    creation_error &error;
    t_cmip_board type = word(board.cpl_type);
    const board_type &row = type_of_board(type);
    coupleur &parts = varcpl[board.crystal][board.coupler];
    coupleur_rout &place = varcpl_rout[board.crystal][board.coupler];

    bool build();

  private:
    // Gives the terminals first to last, both included, equipment of the kind `typterm`.
    bool equip(int first, int last, std::uint8_t typterm) {
        return ini_neqt_aux(board.crystal, board.coupler, first, last, typterm, error);
    }
    // The table comes first; when there is no memory for it, no terminal is equipped.
    bool equip_circuits(auxiliary_table *&table, int first, int last) {
        return give(table, error) && equip(first, last, auxiliary_circuit);
    }
    bool equip_second_terminals(auxiliary_table &table, int count, int first);
    std::uint8_t country_of_board() const;
    bool take_range(int entries, int to);
    bool take_range() { return take_range(row.equipments, row.range.to); }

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

// A country configured for the board wins. Otherwise a media gateway gets 0 when the option for
// several countries is on, and other boards get the country of the exchange.
std::uint8_t builder::country_of_board() const {
    if (board.country != 0) return byte(board.country);
    const bool own = IsAMediaGateway(board.crystal) && systemOption[option_several_countries] != 0;
    return own ? 0 : byte(country);
}

bool builder::take_range(int entries, int to) {
    // A board without equipment keeps -1, which create_voice_mail_board takes as the sign to look
    // for a range itself.
    place.ind_eqt_cpl = -1;
    if (entries == 0) return true;
    const bool small = getMGBoardTermNumber(type) != 0 || is_WFS_board(type);
    // A nonzero `to` confines the search to row.range.from up to `to`. Without one, small gateway
    // boards and WFS boards use a search of their own.
    place.ind_eqt_cpl = to != 0 ? find_tabeqt_rg(entries, row.range.from, to)
                        : small ? find_tabeqt_nb_in_used_bloc(entries)
                                : find_tabeqt_nb(entries);
    return place.ind_eqt_cpl >= 0 || error.no_range();
}

// A board that contains a rack has pt_rack in place of pt_param, so code that reads pt_param has
// to expect null for it.
bool builder::build_carried_rack() {
    constexpr int circuits_of_table = 6, last_guide = 113;
    if (!give(parts.pt_rack, error)) return false;
    parts.pt_rack->rack = word(board.asso_cryst);
    parts.pt_rack->us_type = byte(board.us_type);
    parts.pt_rack->country = country_of_board();
    parts.pt_rack->tones = byte(board.tones_on_board);
    if (!take_range()) return false;
    if (kind != cpl_k651) return true;
    // Six terminals for each table, one table directly after the other: the first takes first to
    // first + 5, the next begins at first + 6.
    int first = first_auxiliary_terminal;
    for (auxiliary_table *&table : parts.pt_rack->aux_tab) {
        if (!equip_circuits(table, first, first + circuits_of_table - 1)) return false;
        first += circuits_of_table;
    }
    // The board without guides is complete at this point; the others also get a guide table and
    // channels up to terminal 113.
    return type == uscvg_board_without_guides ||
           (give(parts.pt_rack->vg_tab, error) &&
            equip(first_guide_terminal, last_guide, voice_guide_channel));
}

bool builder::build_dect() {
    constexpr int first_pari_without_radio = 8, auxiliary_last = 67;
    if (!give(parts.pt_dect, error)) return false;
    // The range starts at 0, so 4 radio parts give 0 to 3. A rack with a pari_number of 8 or more
    // gets no radio range.
    if (const int rfps = number_of_rfps(type);
        rfps != 0 && rack_table[board.crystal].pari_number < first_pari_without_radio)
        *parts.pt_dect = {0, word(rfps - 1)};
    return take_range() && equip(first_auxiliary_terminal, auxiliary_last, auxiliary_circuit);
}

bool builder::build_hvk() {
    if (!give(parts.pt_hvk, error)) return false;
    parts.pt_hvk->country = country_of_board();
    parts.pt_hvk->tones = byte(board.tones_on_board);
    if (!take_range()) return false;
    if (!is_VIRTUAL_HVK_board(type)) return true;
    // The board that it belongs to and this one know each other.
    if (!give(parts.pt_assoc, error)) return false;
    // A coupler out of range is not entered, and the new part keeps its initial value.
    if (board.asso_cpl >= 0 && board.asso_cpl <= last_coupler)
        parts.pt_assoc->associated_coupler = byte(board.asso_cpl);
    // The other board is told just when it exists and already has its association part. A gateway
    // board built later looks for its partner through search_associated_hvk in
    // build_media_gateway.
    if (OK_index_varcpl(board.asso_cryst, board.asso_cpl))
        if (zdmg_cpl *other = varcpl[board.asso_cryst][board.asso_cpl].pt_assoc; other != nullptr)
            other->associated_coupler = byte(board.coupler);
    return true;
}

// Fills pt_param from the configuration and the row of the type, corrects the sizes for special
// boards, and then takes the range. The corrections must come before take_range, which uses
// `entries` and `to`.
bool builder::build_parameters() {
    if (!give(parts.pt_param, error)) return false;
    cpl_param &parameters = *parts.pt_param;
    parameters.country = country_of_board();
    parameters.acces_type = board.acces;
    parameters.par_by_def = board.par_by_def;
    parameters.send_dyn_msg = board.send_dyn_msg;
    if (has_tones_setting(type)) parameters.tones = byte(board.tones_on_board);
    if (has_ivr_protocol(type)) parameters.ivr_proto = byte(board.ivr_proto);

    // -1 marks a board without terminals of its own.
    parameters.first_term = row.equipments != 0 ? 0 : -1;
    parameters.last_term = row.last_term;
    parameters.aux1_last = row.aux1_last;
    parameters.aux2_last = row.aux2_last;
    int entries = row.equipments, to = row.range.to;
    if (kind == cpl_bra) {
        constexpr int entries_per_access = 10;
        parameters.last_term = word(getIND_END_TERM_BRA(board.crystal, type));
        // Ten entries for each access: a last_term of 7 means 8 accesses and 80 entries.
        entries = (parameters.last_term + 1) * entries_per_access;
    }
    if (is_KORVUB_board(type) && rack_table[board.crystal].rack_type == two_bus_rack)
        entries = 2;  // an access with its one channel
    if (has_australian_circuits(type) && get_board_country(board.crystal, board.coupler) == australia) {
        constexpr int australian_circuits = 14;
        // The second group of circuits is made to end 14 after the first, and the range searched
        // ends at that same number. With aux1_last at 69 both become 83.
        to = parameters.aux2_last = word(parameters.aux1_last + australian_circuits);
    }
    // The first step that fails ends the chain with its error set; parts given before it stay in
    // varcpl.
    return take_range(entries, to) && build_voice_guides(parameters) && build_auxiliary_circuits(parameters);
}

bool builder::build_voice_guides(cpl_param &parameters) {
    if (!has_own_voice_guides(type)) return true;
    parameters.vg_first = first_guide_terminal;
    // The last guide depends on the board, while the first is the same for both kinds.
    parameters.vg_last = type == analog_board_with_guides ? last_analog_guide : last_cpu_guide;
    return ini_pt_vg_hvk(parameters.vg_tab, error) &&
           equip(parameters.vg_first, parameters.vg_last, voice_guide_channel);
}

// Enters the numbers first to first + count - 1 in a table that exists already, then equips the
// same terminals.
bool builder::equip_second_terminals(auxiliary_table &table, int count, int first) {
    number_aux_tab(table, count, first);
    return equip(first, first + count - 1, auxiliary_circuit);
}

bool builder::build_auxiliary_circuits(cpl_param &parameters) {
    // A negative aux1_last means no auxiliary circuits, and then aux2_last is not looked at.
    if (parameters.aux1_last < 0 || leaves_auxiliary_unequipped(type)) return true;
    parameters.aux1_first = first_auxiliary_terminal;
    if (!equip_circuits(parameters.aux1_tab, parameters.aux1_first, parameters.aux1_last)) return false;
    if (parameters.aux2_last >= 0) {
        // The second group follows the first without a gap.
        parameters.aux2_first = word(parameters.aux1_last + 1);
        if (!equip_circuits(parameters.aux2_tab, parameters.aux2_first, parameters.aux2_last)) return false;
    }
    if (!has_cpu_zone(kind) && kind != cpl_more_circuits_in_russia) return true;
    if (get_board_country(board.crystal, board.coupler) != russia) return true;

    // Each circuit has a second terminal; these follow the first ones.
    const int second = std::max(parameters.aux1_last, parameters.aux2_last) + 1;
    const int in_first_table = parameters.aux1_last - parameters.aux1_first + 1;
    return equip_second_terminals(*parameters.aux1_tab, in_first_table, second) &&
           (parameters.aux2_tab == nullptr ||
            equip_second_terminals(*parameters.aux2_tab, parameters.aux2_last - parameters.aux2_first + 1,
                                   second + in_first_table));
}

bool builder::build_link_parts() {
    if (has_acces_part(kind)) {
        // Used for boards other than pra7_board, whose time slot comes from the configuration.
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
                           may_be_mute(type) && board.tbl_pramute,
                           may_signal_ss7(type) && board.tbl_sigSS7,
                           type == pra7_board && board.tbl_sigT2onPRA7,
                           board.bool_one,
                           byte(type == pra7_board ? board.tbl_itsig : default_time_slot)};
    }
    if (has_link_part(kind)) {
        if (!give(parts.pt_link, error)) return false;
        // Three cases: the kind follows the configuration, never compresses, or otherwise
        // compresses whatever is configured.
        parts.pt_link->use_data_comp =
            compresses_as_configured(kind) ? board.use_data_comp : !never_compresses(kind);
        parts.pt_link->mutual_aid = begins_with_mutual_aid(kind);
        if (kind == cpl_wfs) parts.pt_link->ethernet_used = own_ethernet;
    }
    return true;
}

bool builder::build_media_gateway() {
    // These types need the association part to exist but get no further values here.
    if (has_plain_gateway_part(type)) return give(parts.pt_assoc, error);
    const bool has_conferences = kind == cpl_wfs || is_WFT_board(type);
    if (!has_conferences && !is_WFTCONF_board(type) && type != small_gateway_main_board) return true;

    if (!give(parts.pt_assoc, error)) return false;
    zdmg_cpl &part = *parts.pt_assoc;
    // Looked up from this side, as the other board may have been built before this one had a part
    // to write to.
    part.associated_coupler = byte(search_associated_hvk(board.crystal, board.coupler));
    if (kind == cpl_wfs) {
        // Needs pt_assoc, so it comes after the allocation. Its answer is not used: a board
        // without a backup is still built.
        ini_signaling_backup(board.crystal, board.coupler);
        part.afu_daughter = board.afu_daughter;
        part.eMG_rescue = board.eMG_rescue;
        part.eRMA = board.eRMA;
    }
    if (!has_conferences) return true;
    // Here conf_n_nb is itself the number of conferences and needs no lookup.
    if (isPelduBoardType(type)) {
        part.conference_number = word(board.conf_n_nb);
        part.conference_type = ordinary_conference;
        return true;
    }
    // For the other boards conf_n_nb selects an entry that gives both count and size. An unknown
    // one is reported against HARDCONF and the board is refused.
    const conference_size *conferences = getConfNumNConfSize(board.conf_n_nb);
    if (conferences == nullptr) return error.set(incident_no_conference_number, table_number("HARDCONF"));
    part.conference_number = word(conferences->count);
    part.conference_size = byte(conferences->parties);
    part.conference_type = byte(board.conf_n_type);
    return true;
}

bool builder::build_ip() {
    constexpr int ipv4 = 4;
    // A cpl_rxve board has an IP part just when it is configured with its own Ethernet.
    const bool has_ip = has_ip_part(kind) || (kind == cpl_rxve && board.ethernet_used == own_ethernet) ||
                        type == small_gateway_main_board;
    if (!has_ip) return true;
    if (!give(parts.pt_ip, error)) return false;
    zdip_cpl &part = *parts.pt_ip;
    // Taken from varcpl_rout as it stands now, so the phantom's number must be entered before the
    // board is built.
    part.neqt = place.neqt_fantome;
    // 0 leaves the choice to the system option; 1 and 2 become 0 and 1, the numbering that the
    // option is used with here.
    const int version = board.IP_version == 0 ? systemOption[option_ipv6] : board.IP_version - 1;
    for (t_IP_Address *address : {&part.address, &part.mask, &part.gateway}) address->Init(version);
    part.encryption_box.Init(ipv4);
    return true;
}

bool builder::build() {
    // Starts with no parts, so a pointer that this kind of board does not need is null. Tests such
    // as the one for pt_assoc in build_hvk depend on that.
    parts = {};
    parts.present = true;
    if (is_container_kind(kind)) return build_carried_rack();
    switch (kind) {
        case cpl_dect:
            return build_dect();
        case cpl_hvk:
            return build_hvk();
        default:
            // Link, gateway and IP parts come after the parameters, and a failure in one keeps the
            // following ones from being made.
            return build_parameters() && build_link_parts() && build_media_gateway() && build_ip();
    }
}

}  // namespace

// The builder holds references to `board` and `error` and lives for this one call.
bool ini_varcpl(const board_config &board, int kind, creation_error &error) {
    return builder{board, kind, error}.build();
}

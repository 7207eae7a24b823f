/*
 * Answers questions about media gateways from the tables of racks, couplers and terminals, and
 * shifts the terminal numbers in their messages. Many answers rest on kind_at, which looks up the
 * kind of a coupler. The terminals of a virtual coupler are counted from 0 there, but from
 * first_ZVQ_terminal of its kind on the ZVQ board, and the translating functions add that first
 * number.
 */
#include "hardware/gateways/media_gateway.h"

#include "base/byte.h"
#include "check/maxima.h"
#include "check/system_options.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"
#include "hardware/virtual_couplers.h"
#include "terminals/pseudo_station.h"

namespace {

// A place outside the tables counts as free, so callers may pass numbers that they have not
// checked.
int kind_at(int crystal, int coupler) {
    return OK_index_varcpl(crystal, coupler) ? varcpl_rout[crystal][coupler].type_cpl : CPL_LIBRE;
}

// Where the fields of a message lie.
constexpr std::size_t message_type = 7, header_terminal = 9, data_terminal = 12;
constexpr std::size_t first_word = 14, second_word = 16, message_code = 22;

bool is_data_message(const fixed_record &message) {
    return is_one_of(message.get<std::uint8_t>(message_type), {3, 4});
}

bool is_not_for_virtual_couplers(int kind, const fixed_record &message) {
    return is_one_of(kind, {6, 27}) && message.get<std::uint8_t>(message_type) == 5 &&
           message.get<std::int16_t>(first_word) == 3 && message.get<std::int16_t>(second_word) == 9 &&
           is_one_of(message.get<std::int16_t>(message_code), {2019, 2042, 2166});
}

void translate_terminal(fixed_record &message, std::size_t field, int crystal, int coupler) {
    const int terminal = message.get<std::uint8_t>(field) + first_ZVQ_terminal(kind_at(crystal, coupler));
    message.put<std::uint8_t>(field, byte(terminal));
}

}  // namespace

bool Is_Ewfs(int crystal, int coupler) { return kind_at(crystal, coupler) == cpl_wfs; }
bool IsAZvq(int crystal, int coupler) { return kind_at(crystal, coupler) == cpl_zvq; }

bool IsAZvqVirtualCard(int crystal, int coupler) {
    return IsAMediaGateway(crystal) && is_virtual_position(coupler) &&
           is_one_of(kind_at(crystal, coupler), {cpl_z, CPL_JQ, cpl_bra});
}

bool IsAVirtualCardMG(int crystal, int coupler) {
    if (!IsAMediaGateway(crystal)) return false;
    // Coupler 0 has no virtual position, but in a secondary rack it counts as virtual if its kind
    // is cpl_hvk.
    return is_virtual_position(coupler) || (coupler == 0 && kind_at(crystal, coupler) == cpl_hvk &&
                                            isRackMGSecondary(rack_table[crystal].mg_rack_role));
}

bool is_ZLB_crystal(int crystal) {
    for (int coupler = 0; coupler <= last_coupler; ++coupler)
        if (kind_at(crystal, coupler) == cpl_zlb) return true;
    return false;
}

bool only_one_QX_or_ZLB() {
    int found = 0;
    // A crystal counts once even if both tests hold, and the search ends at two, which settles the
    // answer.
    for (int crystal = 0; crystal <= currMaxNbCrist && found < 2; ++crystal)
        found += crystal != voice_mail_crystal && (Is_Ewfs(crystal, 0) || is_ZLB_crystal(crystal));
    return found < 2;
}

bool MediaGateway_with_backup_activated(int crystal) {
    if (!IsAMediaGateway(crystal)) return false;
    // The state is read through the main rack, so an expansion rack answers as its main rack does.
    const zdmg_cpl *main_board = gateway_part(rack_table[crystal].mg_main_rack, 0);
    return main_board != nullptr && main_board->backup_state == backup_active;
}

bool IsMuLaw(int crystal) {
    // A law set for a gateway wins over the system option, which decides for all other crystals.
    const int law = IsAMediaGateway(crystal) ? rack_table[crystal].mg_law : int{law_of_system};
    return law == law_of_system ? systemOption[option_mu_law] != 0 : law == law_mu;
}

void DataTranslateTermNbr(int crystal, int coupler, short &terminal) {
    terminal += first_ZVQ_terminal(kind_at(crystal, coupler));
}

void TranslateTermNbr(int crystal, int coupler, fixed_record &header) {
    // A number of ZVQ_terminals_of_kind or more counts as shifted already. With a first number of
    // 32, 8 becomes 40, and a second call leaves it at 40.
    if (header.get<std::uint8_t>(header_terminal) < ZVQ_terminals_of_kind)
        translate_terminal(header, header_terminal, crystal, coupler);
}

void TranslateTermDataNbr(fixed_record &message, int crystal, int coupler) {
    // The body has no such check: a second call would turn 40 into 72, so call this once for a
    // message.
    if (is_data_message(message)) translate_terminal(message, data_terminal, crystal, coupler);
}

bool SupprimeMsg(int kind, const fixed_record &message, int crystal, int coupler) {
    return IsAVirtualCardMG(crystal, coupler) && is_not_for_virtual_couplers(kind, message);
}

bool IsZAfu(int neqt) {
    const terminaison *terminal = record_at(tabneph, neqt);
    // The type and the parts come first, as the cast and zd below hold only for a station that has
    // its data.
    if (terminal == nullptr || terminal->typterm != analog_station ||
        (terminal->parts & has_station_data) == 0)
        return false;
    const zdpost_tel &station = static_cast<const poste_tel *>(terminal)->zd;
    return station.typterm_set == z_afu && station.pt_zmg_link != nullptr &&
           Is_Ewfs(station.pt_zmg_link->crystal, station.pt_zmg_link->coupler);
}

physical_address z_afu_get_addrphy(int neqt) {
    // Neither the record nor the link is checked here, so IsZAfu must have said yes to neqt.
    const media_gateway_link &link = *static_cast<const poste_tel *>(tabneph[neqt])->zd.pt_zmg_link;
    return {link.crystal, link.coupler, 0, link.terminal};
}

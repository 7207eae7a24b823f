#include "iptel/domains/coupler_descriptors.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incident_codes.h"
#include "base/is_one_of.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"

namespace {

bool has_kind(int kind, std::initializer_list<int> expected) {
    if (is_one_of(kind, expected)) return true;
    report_wrong_kind(kind);
    return false;
}

// The crystal whose descriptor covers a coupler on one side of a remote link.
int covering_crystal(int first_info, int side, int coupler) {
    const int found = pTINFODESC.find(first_info, [side](const INFODESC &info) {
        return has_kind(info.kind, {IRCINFO}) && info.side == side;
    });
    if (found == no_descriptor || coupler < 0 || coupler > last_coupler) return nowhere;
    return pTCPLDESC.objectaddr(pTINFODESC.objectaddr(found).covering[coupler / 4]).place.crystal;
}

}  // namespace

void report_wrong_kind(int kind) { SendSwitchIncident(incident_switch_bad_kind, {kind}); }

tip_domain CPLDESC::getdomain() const {
    return has_kind(kind, {free_coupler, CPLRXV, CPLIP}) ? domain : no_ip_domain;
}

void CPLDESC::setdomain(tip_domain word) {
    if (has_kind(kind, {free_coupler, CPLRXV, CPLIP})) domain = word;
}

void CPLDESC::domchangecompallowed(int removed, int added) const {
    if (has_kind(kind, {free_coupler, CPLRXV, CPLIP}))
        pTINFODESC.objectaddr(info).domchangecompallowed(removed, added);
}

int LINKDESC::getcropp(int crystal, int coupler) const {
    if (kind == free_link) return nowhere;
    const bool from_first_end = crystal == first_end.crystal;
    if (kind == REMIP) return covering_crystal(info, from_first_end ? 1 : 0, coupler);
    return from_first_end ? second_end.crystal : first_end.crystal;
}

tip_domain INFODESC::getdomain() const { return pTCPLDESC.objectaddr(owner).getdomain(); }

void INFODESC::setcompallowed(int count) {
    domchangecompallowed(compressors, count);
    compressors = byte(count);
}

void INFODESC::domchangecompallowed(int removed, int added) const {
    if (!has_kind(kind, {free_info, RXVINFO, IPINFO}) || kind == free_info || !counts_for_domain) return;
    const int domain = getdomain().number();
    if (domain > last_ip_domain) return;
    std::uint16_t &allowed = Ipdomain_Comp_Allowed[domain];
    allowed = static_cast<std::uint16_t>(std::clamp(allowed + added - removed, 0, 0xFFFF));
}

bool int_board(int crystal, int coupler) {
    return rack_in_memory(crystal) && coupler >= 0 && coupler <= last_board_position &&
           is_one_of(varcpl_rout[crystal][coupler].type_cpl,
                     {9, 10, 24, 25, 26, 28, 64, 65, 66, 67, 70, 71, 77, 90});
}

int TradOppCrist(int crystal, int coupler, coupler_place *opposite) {
    *opposite = {};
    const cpl_param *board = int_board(crystal, coupler) ? varcpl[crystal][coupler].pt_param : nullptr;
    if (board == nullptr) return no_descriptor;
    const bool over_ip = varcpl_rout[crystal][coupler].type_cpl == cpl_korvua;
    if (over_ip && board->link.state == 0) return no_descriptor;
    *opposite = {board->link.crystal, board->link.coupler};

    const chain_heads &links = over_ip ? FirstLinkIPA : FirstLinkCr;
    const int own = search_cpl(pTLINKDESC, links[crystal], crystal, coupler);
    if (own != no_descriptor || !links.contains(opposite->crystal)) return own;
    return search_cpl(pTLINKDESC, links[opposite->crystal], crystal, coupler);
}

bool CrystalOWU(int crystal) {
    return rack_in_memory(crystal) && varcpl_rout[crystal][1].type_cpl == cpl_owu;
}

int get_nb_ts_conf(int crystal, int coupler) {
    constexpr int usual = 3, daughter_without_conferences = 16;
    if (is_VIRTUAL_HVK_board(varcpl_rout[crystal][coupler].cpl_type)) {
        const zdmg_cpl *part = varcpl[crystal][coupler].pt_assoc;
        if (coupler == 0)
            crystal = rack_table[crystal].mg_main_rack;
        else
            coupler = part != nullptr ? part->associated_coupler : nowhere;
        if (!OK_index_varcpl(crystal, coupler)) return usual;
    }
    const link_part *link = varcpl[crystal][coupler].pt_link;
    const int by_daughter = link != nullptr && link->clock_mode == daughter_without_conferences ? 0 : usual;
    return value_of(varcpl_rout[crystal][coupler].cpl_type,
                    {{{668}, 24}, {{666}, 15}, {{670}, 21}, {{669}, by_daughter}}, usual);
}

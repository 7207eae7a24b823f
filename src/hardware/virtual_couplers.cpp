// First the virtual couplers of ZVQ boards, then the fictive boards of IP phones.
#include "hardware/virtual_couplers.h"

#include <algorithm>

#include "base/byte.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "hardware/board_types.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"

namespace {

// What a ZVQ board has of each kind, in the order of its terminals.
struct terminal_kind {
    int coupler_kind;
    const char *name;
    // Points to the field of the ZVQ board's gateway part that holds where the virtual coupler of
    // this kind stands.
    std::uint8_t zdmg_cpl::*position;
};
// The order is part of the numbering: index times 32 is the first terminal of a kind, so BRA has 0
// to 31, JQ 32 to 63 and Z 64 to 95. Another order would rename the terminals in both directions.
constexpr terminal_kind terminal_kinds[] = {
    {cpl_bra, "BRA", &zdmg_cpl::bra_virtual_cpl},
    {CPL_JQ, "JQ", &zdmg_cpl::jq_virtual_cpl},
    {cpl_z, "Z", &zdmg_cpl::z_virtual_cpl},
};

const terminal_kind *kind_of_board(t_cmip_board board) {
    if (!has_trait(board, board_trait::zvq_terminals)) return nullptr;
    // A kind that is not in the table would give its end, not null, so a board with the trait must
    // be of one of the three kinds.
    return std::ranges::find(terminal_kinds, cmip_krv3_board_type(board), &terminal_kind::coupler_kind);
}

bool holds_ZVQ_board(int rack, int coupler) {
    return OK_index_varcpl(rack, coupler) && is_ZVQ_board(varcpl_rout[rack][coupler].cpl_type);
}

bool change_to_virtual(int rack, int &coupler, int coupler_kind) {
    const terminal_kind &kind =
        *std::ranges::find(terminal_kinds, coupler_kind, &terminal_kind::coupler_kind);
    const zdmg_cpl *part = gateway_part(rack, coupler);
    // `coupler` is written only after this check, which leaves it as it was when the board has no
    // such virtual coupler.
    if (part == nullptr || part->*kind.position == nowhere) return false;
    coupler = part->*kind.position;
    Trace("change_board_ZVQ_par_cpl_%s_fictif new_cpl=%d", kind.name, coupler);
    return true;
}

// Makes a virtual coupler known to its ZVQ board, if that is one of a media gateway.
bool enter_virtual(int rack, int zvq_coupler, int position, const terminal_kind *kind) {
    zdmg_cpl *part = gateway_part(rack, zvq_coupler);
    // `kind` is null for a board that is no virtual one, so callers can hand on the answer of
    // kind_of_board unchecked.
    if (part == nullptr || kind == nullptr || !isRackMG(rack_table[rack].rack_type)) return false;
    part->*kind->position = byte(position);
    return true;
}

// Answers the first position that fits, lowest crystal first. findJqFictifCrystal moves `crystal`
// on to the next rack for IP phones and ends the loop when there is none; the increment keeps it
// from finding the same rack again.
int find_in_ip_phone_racks(bool (*fits)(const coupleur_rout &)) {
    for (int crystal = 0; findJqFictifCrystal(crystal); ++crystal)
        for (int coupler = 0; coupler <= last_coupler; ++coupler)
            if (fits(varcpl_rout[crystal][coupler])) return coupler;
    return -1;
}

}  // namespace

zdmg_cpl *gateway_part(int rack, int coupler) {
    return OK_index_varcpl(rack, coupler) ? varcpl[rack][coupler].pt_assoc : nullptr;
}

int first_ZVQ_terminal(int coupler_kind) {
    // The distance from the start of the table is the index of the kind: for cpl_z it is 2, and 2
    // * 32 = 64.
    const auto *kind = std::ranges::find(terminal_kinds, coupler_kind, &terminal_kind::coupler_kind);
    return kind == std::end(terminal_kinds) ? 0
                                            : static_cast<int>(kind - terminal_kinds) * ZVQ_terminals_of_kind;
}

int ZVQ_kind_of_virtual(t_cmip_board virtual_board) {
    const terminal_kind *kind = kind_of_board(virtual_board);
    return kind != nullptr ? kind->coupler_kind : CPL_LIBRE;
}

t_cmip_board ZVQ_board_fictive_type(t_cmip_board board, int coupler_kind) {
    // Other boards may bring virtual boards too, so the type is tested along with each rule. The
    // first rule of the wanted kind decides: a 650 asked for CPL_JQ gives 632.
    for (const MgVirtualRule &rule : type_of_board(board).brings)
        if (is_ZVQ_board(board) && ZVQ_kind_of_virtual(rule.virtualBoard) == coupler_kind)
            return rule.virtualBoard;
    return no_board;
}

// Judges by rack, position and type alone; whether the model has this board there is not looked
// at.
bool is_ZVQ_Virtual(int rack, int coupler, t_cmip_board board) {
    if (!isRackMG(rack_table[rack].rack_type) || coupler < first_virtual_position ||
        !may_be_zvq_virtual(board))
        return false;
    Trace("is_ZVQ_Virtual, rack = %d, cpl = %d, type = %d OK", rack, coupler, board);
    return true;
}

void ZVQ_set_varcpl_mg(int rack, int coupler) {
    if (!isRackMG(rack_table[rack].rack_type))
        Trace("ZVQ_set_varcpl_mg : isRackMG returns FALSE !");
    else if (gateway_part(rack, coupler) == nullptr)
        Trace("ZVQ_set_varcpl_mg : mg_cpl = NULL !");
}

bool term_sur_carte_ZVQ(int rack, int coupler) {
    if (!holds_ZVQ_board(rack, coupler)) return false;
    Trace("creation de poste sur carte ZVQ: cr:%d, cpl:%d", rack, coupler);
    return true;
}

// Works from the virtual side: a virtual coupler names its ZVQ board in associated_coupler, and
// its own position is written back into the gateway part of that board. Types and gateway parts
// must therefore be in the model before. Nothing is cleared, so a position noted earlier stays
// when no virtual coupler replaces it, and of two couplers of one kind the higher position wins.
void ini_zvq_fictive() {
    for (int rack = 0; rack <= currMaxNbCrist; ++rack) {
        if (!isRackMG(rack_table[rack].rack_type)) continue;
        for (int coupler = 0; coupler <= last_coupler; ++coupler) {
            const zdmg_cpl *part = gateway_part(rack, coupler);
            const terminal_kind *kind = kind_of_board(varcpl_rout[rack][coupler].cpl_type);
            if (part == nullptr || part->associated_coupler == nowhere || kind == nullptr) continue;
            Trace("ini_zvq_fictive : %s trouvee pour en %d-%d pour %d-%d",
                  kind->coupler_kind == cpl_bra ? "bra" : "jq", rack, coupler, rack,
                  part->associated_coupler);
            enter_virtual(rack, part->associated_coupler, coupler, kind);
        }
    }
}

// Asks for a gateway part in a media-gateway rack, but not for the type of the board. True also
// when no virtual coupler names this board and nothing is noted.
bool ZVQ_set_virtuals_positions(int rack, int zvq_coupler) {
    if (gateway_part(rack, zvq_coupler) == nullptr || !isRackMG(rack_table[rack].rack_type)) return false;
    for (int coupler = 0; coupler <= last_coupler; ++coupler)
        if (const zdmg_cpl *part = gateway_part(rack, coupler);
            part != nullptr && part->associated_coupler == zvq_coupler)
            enter_virtual(rack, zvq_coupler, coupler, kind_of_board(varcpl_rout[rack][coupler].cpl_type));
    return true;
}

// Writes the side of the ZVQ board alone; associated_coupler of the virtual board is left to the
// caller.
void ZVQ_set_virtual_position(int rack, int zvq_coupler, int position, t_cmip_board virtual_board) {
    Trace("ZVQ_set_virtual_position : ZVQ pos = %d, new virtual pos = %d", zvq_coupler, position);
    const terminal_kind *kind = kind_of_board(virtual_board);
    if (enter_virtual(rack, zvq_coupler, position, kind))
        Trace("ZVQ_set_virtual_position : mise a jour %s", kind->name);
}

// Goes by the kind, not by the exact type: 632 and 633 are both digital sets and give the same
// position.
int ZVQ_get_virtual_position(int rack, int zvq_coupler, t_cmip_board virtual_board) {
    const zdmg_cpl *part = gateway_part(rack, zvq_coupler);
    const terminal_kind *kind = kind_of_board(virtual_board);
    return part != nullptr && kind != nullptr ? part->*kind->position : nowhere;
}

bool change_board_ZVQ_par_cpl_BRA_fictif(int rack, int &coupler) {
    return change_to_virtual(rack, coupler, cpl_bra);
}
bool change_board_ZVQ_par_cpl_JQ_fictif(int rack, int &coupler) {
    return change_to_virtual(rack, coupler, CPL_JQ);
}
bool change_board_ZVQ_par_cpl_Z_fictif(int rack, int &coupler) {
    return change_to_virtual(rack, coupler, cpl_z);
}

bool change_position_term_ZVQ_sur_cpl_fictif(int rack, int &coupler, int &terminal) {
    Trace("change_position_term_ZVQ_sur_cpl_fictif cpl_org=%d, num_term_org :%d", coupler, terminal);
    const zdmg_cpl *part = gateway_part(rack, coupler);
    const int kind = terminal / ZVQ_terminals_of_kind;
    // The sign needs its own test, because -1 / 32 is 0 and would pass as BRA. Terminal 96 gives
    // kind 3, one past the table.
    if (part == nullptr || terminal < 0 || kind >= static_cast<int>(std::size(terminal_kinds))) return false;
    const int position = part->*terminal_kinds[kind].position;
    // Stops a kind that the board does not have, before either argument is changed.
    if (position > last_coupler) return false;
    coupler = position;
    // Terminal 40 is of kind 1, the digital sets, and becomes 40 % 32 = 8 on their virtual
    // coupler.
    terminal %= ZVQ_terminals_of_kind;
    Trace("change_position_term_ZVQ_sur_cpl_fictif new_cpl=%d, new_num_term :%d", coupler, terminal);
    return true;
}

bool remplace_numero_de_coupleur_si_cpl_fictif(int rack, int &coupler, int &terminal) {
    const zdmg_cpl *part = gateway_part(rack, coupler);
    if (part == nullptr || !holds_ZVQ_board(rack, part->associated_coupler)) return false;
    Trace("le poste est sur une carte fictive, carte ZVQ associee: cr:%d, cpl:%d", rack,
          part->associated_coupler);
    // Grows by 32 with each kind that is passed over, so terminal 8 of a JQ coupler becomes 32 + 8
    // = 40. The terminal is not checked against 32; a higher one would run into the numbers of the
    // next kind.
    int first_terminal = 0;
    for (const terminal_kind &kind : terminal_kinds) {
        if (kind.coupler_kind == varcpl_rout[rack][coupler].type_cpl) {
            // `part` still belongs to the virtual coupler, so its associated_coupler can be read
            // after `coupler` has changed.
            coupler = part->associated_coupler;
            terminal += first_terminal;
            Trace("remplace_numero_de_coupleur_si_cpl_fictif new_cpl=%d, new_num_term :%d", coupler,
                  terminal);
            return true;
        }
        first_terminal += ZVQ_terminals_of_kind;
    }
    return false;
}

bool existeCrystalHybridIPPhone(int crystal) {
    return rack_table.contains(crystal) && !rackReserved(crystal) && !rack_table[crystal].empty &&
           rack_table[crystal].rack_type == ip_phone_rack;
}

bool presenceCrystalHybridIPPhone() {
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        if (existeCrystalHybridIPPhone(crystal)) return true;
    return false;
}

int getCrystalFree() {
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal)
        if (!rackReserved(crystal) && rack_table[crystal].empty) return crystal;
    return -1;
}

// The type is tested first, since pt_param is followed without a check: a fictive board in the
// model must have its parameters.
bool existeCouplerJQfictive(int crystal, int coupler) {
    return varcpl_rout[crystal][coupler].cpl_type == fictive_JQ_board &&
           !varcpl[crystal][coupler].pt_param->full;
}

bool freeCouplerJQfictive(int crystal, int coupler) {
    return varcpl_rout[crystal][coupler].type_cpl == CPL_LIBRE;
}

void releaseEqtCouplerJQfictive(int crystal, int coupler) {
    if (varcpl_rout[crystal][coupler].cpl_type == fictive_JQ_board)
        varcpl[crystal][coupler].pt_param->full = false;
}

int getCouplerJQfictive(int crystal) {
    // The order of the two tests matters. The whole crystal is searched for a fictive board with
    // room before a free position is taken, so a new board is not begun while an old one can still
    // take a phone.
    for (const auto fits : {existeCouplerJQfictive, freeCouplerJQfictive})
        for (int coupler = 0; coupler <= last_board_position; ++coupler)
            if (fits(crystal, coupler)) return coupler;
    return -1;
}

int getCrystalCouplerIPPhone(int &coupler) {
    coupler = -1;
    for (int crystal = 0; crystal <= currMaxNbCrist; ++crystal) {
        if (!existeCrystalHybridIPPhone(crystal)) continue;
        coupler = getCouplerJQfictive(crystal);
        if (coupler != -1) return crystal;
    }
    // Reached with `coupler` at -1. The second look at the racks tells hybrid crystals without
    // room from none at all.
    return presenceCrystalHybridIPPhone() ? hybrid_crystals_full : no_hybrid_crystal;
}

// Looks at the rack type alone, so it also stops at reserved crystals, which
// existeCrystalHybridIPPhone refuses. `crystal` itself is tried first; to go on after a hit, the
// caller has to raise it.
bool findJqFictifCrystal(int &crystal) {
    for (; crystal <= currMaxNbCrist; ++crystal)
        if (rack_table[crystal].rack_type == ip_phone_rack) return true;
    crystal = no_crystal;
    return false;
}

int findLastJqFictifCpl() {
    return find_in_ip_phone_racks([](const coupleur_rout &place) { return place.type_cpl == CPL_LIBRE; });
}

int findJqFictifCpl() {
    // A full fictive board counts here too, unlike in existeCouplerJQfictive.
    return find_in_ip_phone_racks(
        [](const coupleur_rout &place) { return place.cpl_type == fictive_JQ_board; });
}

/*
 * Gives digital stations the keys that their type of set has before any is programmed.
 * ini_all_ralkey walks through the station numbers; for each station it works out where the
 * devices of the set begin and whether a PC drives it, and Init_ralkey then finds the type in the
 * table `layouts`. From that row it makes soft keys, key arrays, default functions, lines of
 * agents and PC soft keys, in this order. The results go into the station's ralpost, which must
 * exist beforehand. A failure comes back as false and is reported for that station.
 */
#include "terminals/keys/default_keys.h"

#include <algorithm>

#include "acd/agent_data.h"
#include "acd/agents/line_numbers.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/row_guard.h"
#include "terminals/handset.h"
#include "terminals/keys/keys.h"
#include "terminals/keys/special_keys.h"
#include "terminals/managed_types.h"
#include "terminals/pseudo_station.h"
#include "terminals/set_access.h"
#include "terminals/set_traits.h"
#include "translator/plan/numbering_plan.h"

namespace {

// What else a set gets whose soft keys are driven from a PC.
enum class pc_part : std::uint8_t { none, block, block_and_soft_keys };

// The keys that a type of set has beside its own, and its soft keys.
struct key_layout {
    typterm type;
    std::uint8_t soft_keys;  // their layout, 0: the set has none
    pc_part with_pc = pc_part::none;
    bool jq_modules = false;           // add-on modules as devices of the set
    std::uint8_t module_keys[2] = {};  // of the modules of older sets
};
constexpr std::uint8_t pc_soft_keys = 5, consoles_soft_keys = 9;

// Init_ralkey takes the row whose type matches, so the order of rows has no effect. Fields left
// out keep their defaults: {102, 6} means soft keys of layout 6, no PC part and no keys from
// modules.
constexpr key_layout layouts[] = {
    {32, 0, pc_part::none, false, {20}},
    {33, 0, pc_part::none, false, {20}},
    {37, 0, pc_part::none, false, {20}},
    {73, 0, pc_part::block_and_soft_keys, true},
    {74, 0, pc_part::block_and_soft_keys, true},
    {75, 0, pc_part::block_and_soft_keys, true},
    {76, 3, pc_part::block, true},
    {77, 5, pc_part::block, true},
    {78, 5, pc_part::none, true},
    {89, consoles_soft_keys, pc_part::none, true},
    {90, 3, pc_part::none, false, {20}},
    {95, 0, pc_part::block_and_soft_keys},
    {102, 6},
    {103, 0},
    {104, 0},
    {105, 0},
    {106, 0, pc_part::none, false, {16, 16}},
    {109, 0, pc_part::none, true},
    {115, 0, pc_part::block_and_soft_keys},
    {131, 6, pc_part::none, true},
    {145, 0, pc_part::block_and_soft_keys},
    {147, 1, pc_part::block, true},
    {149, 2, pc_part::block, true},
    {151, 4, pc_part::block, true},
    {155, 3, pc_part::block, true},
    {158, 6, pc_part::none, true},
    {159, 4, pc_part::block},
};

// Without either a digital set gets no keys.
constexpr bool has_traits_and_layout(const terminal_type &type) {
    const typterm code = type.code;
    const bool is_digital =
        isTypterm(code) ? !Poste_anal_s0(code) && !isExternStation(code) : Station_JQ(code);
    // A code that managed_type_of turns into another one needs no entry of its own. The other
    // digital codes need traits, from which count_keys reads their own keys, and exactly one row:
    // a duplicate fails here like an absent row.
    return !is_digital || managed_type_of(code).handled != code ||
           (traits_of(code).type == code && std::ranges::count(layouts, code, &key_layout::type) == 1);
}
static_assert(std::ranges::all_of(terminal_types, has_traits_and_layout));

int count_keys(const key_layout &layout, ralpost *record, int jq_entry) {
    int keys = traits_of(layout.type).own_keys;
    if (layout.jq_modules) keys += countMemoryNbKeyAOM(record, jq_entry);
    // A module is present when its first_key, in aom[4] or aom[5], is not 255. With both present
    // type 106 gains 16 + 16 = 32 keys, but type 32 gains 20 + 0 = 20.
    for (int module = 0; module < 2; ++module)
        if (record->aom[4 + module].first_key != 255) keys += layout.module_keys[module];
    return keys;
}

// A count of 0 succeeds with the block alone and leaves both tables unallocated. The old pointer
// is overwritten unseen, so a caller that may find soft keys in place tests pt_softkey first.
bool init_softk(ralpost *record, int layout, int count) {
    record->pt_softkey = newtel<soft_keys>();
    if (record->pt_softkey == nullptr) return false;
    record->pt_softkey->sfk_kind = byte(layout);
    return count == 0 || (record->pt_softkey->sfk_tab1.allocate(1, count) &&
                          record->pt_softkey->sfk_tab2.allocate(1, count));
}

// An agent with several lines has a call on each of them.
bool alloc_agent_keys(const poste_tel *station) {
    const zdpost_tel &zd = station->zd;
    if (!isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)) || !zd.postmultil) return true;
    // The size is the highest index of infotou, so alloc_keys has to come first. An agent who has
    // the multiline key already gets no second allocation.
    return zd.pt_acd == nullptr || ACD_AgHasMultilineKey(&zd) ||
           ACD_Alloc_MultiKeys(zd.pt_acd, zd.pt_rall->infotou.highest());
}

void set_default_functions(const poste_tel *station) {
    ralpost *record = station->zd.pt_rall;
    if (station->typterm != attendant_position) return set_default_special_keys(record, station->zd);
    // Every key of a console becomes an attendant key before iniKeyspkOpe runs; filling afterwards
    // would wipe out what that call puts into these arrays.
    std::fill(record->typtou.begin(), record->typtou.end(), attendant_key);
    for (typ_keyinfo &info : record->infotou) info.genrtou = 255;
    iniKeyspkOpe(record, station->zd);
}

// In the United States the two keys below the display of an IP phone hold and transfer a call.
void iniSpecificKeyIPLumen(poste_tel *station) {
    constexpr int hold_prefix = 17;
    const typterm set = station->zd.typterm_set;
    if (key_transf_usa(set) == 0) return;
    ralpost *record = station->zd.pt_rall;
    set_special_key(record, key_transf_usa(set), transfer_function, true);
    const int hold = key_common_hold_usa(set);
    set_key_number(record, hold, tab_ext_prefx[hold_prefix], true);
    // The key is a number key until fill_key_pfx succeeds, and stays one if it fails. Adding
    // locked_key keeps the lock that set_key_number was asked for.
    if (fill_key_pfx(station, hold)) record->typtou[hold] = prefix_key + locked_key;
}

// Where the devices of a set begin in tab_jq_typ, -1 when it has them in its record. A set behind a radio
// base has a link of its own.
int find_devices(const poste_tel *station) {
    const ralpost_cordless *handset = station->zd.pt_rall->pt_ral_cordless;
    // The link is compared with -1 before it serves as an index. Without a handset record or a
    // link the lookup by neqt below decides.
    if (Station_JQ_behind_WKP(station->zd.typterm_set) && handset != nullptr && handset->jq_link != -1)
        return tab_jq[handset->jq_link][0];
    return Station_JQ(station->zd.typterm) ? find_ind_tab_jq_typ(station->neqt) : -1;
}

void ini_ralkey(int nulog) {
    poste_tel *station = find_station(nulog);
    if (!DigitalStation(station) || station->zd.func_moc == hotel_guest) return;
    if (station->zd.pt_rall == nullptr) trap();

    const zdpost_tel &zd = station->zd;
    constexpr int new_cordless_set_130 = 1, driven_by_pc = 2;
    if (isCordlessJQ_3G(zd.typterm_set)) zd.pt_rall->ralbit.set(third_generation_bit);
    if (zd.typterm_set == cordless_xj2_set) zd.pt_rall->ralbit.set(new_cordless_set_130);
    const bool with_pc = zd.typ_of_QW492 != 0 || zd.pt_rall->ralbit[driven_by_pc] || zd.TAPI_prem_serv;
    // The keys for the United States come after success, because they are written into arrays that
    // Init_ralkey allocates.
    if (Init_ralkey(station, find_devices(station), with_pc))
        iniSpecificKeyIPLumen(station);
    else
        sgnalinc_newtel("KEYBOARD", "function", "Init_ralkey", {{"nulog", nulog}});
}

}  // namespace

bool Init_ralkey(poste_tel *station, int jq_entry, bool with_pc) {
    const typterm type = station->zd.typterm;
    ralpost *record = station->zd.pt_rall;
    const auto *layout = std::find_if(std::begin(layouts), std::end(layouts),
                                      [type](const key_layout &candidate) { return candidate.type == type; });
    if (layout == std::end(layouts)) return false;

    const int arrays = isY390Station(type) ? 0 : MaxTouSoftkey(type);
    const bool is_dwm = isJQ_DWM(type) || isJQ_DWM_IP(type);
    const int soft_keys = is_dwm && station->zd.assqdw ? consoles_soft_keys : layout->soft_keys;
    if (soft_keys != 0 && !init_softk(record, soft_keys, arrays)) return false;

    const int keys = count_keys(*layout, record, jq_entry);
    if (!alloc_keys(record, keys)) return false;
    set_default_functions(station);
    const bool serves_agents = layout->jq_modules && !isJQ_HE(type);
    if (serves_agents && !alloc_agent_keys(station)) return false;

    // Written on both outcomes, so a set without a PC has the flag cleared. With a PC, type 76
    // gets the flag and keeps the soft keys made above, while type 73 also gets those of layout 5
    // if it has none yet.
    record->pt_sfkpc = with_pc && layout->with_pc != pc_part::none;
    if (with_pc && isSIPExtension(type)) Trace("===>SIP init_sfkpc");
    // Some handsets have soft keys already.
    const bool needs_soft_keys =
        record->pt_sfkpc && layout->with_pc == pc_part::block_and_soft_keys && record->pt_softkey == nullptr;
    return !needs_soft_keys || init_softk(record, pc_soft_keys, arrays);
}

void ini_all_ralkey() {
    for (int nulog = 0; nulog < highest_managed_station() + first_pseudo_member; ++nulog)
        guard_row([nulog] { ini_ralkey(nulog); },
                  [nulog] { sgnalinc_longjmp("KEYBOARD", "nulog", nulog, {{"all_ralkey"}}); });
}

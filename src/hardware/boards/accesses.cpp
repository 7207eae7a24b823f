// First which accesses each kind of coupler has and how one gets its block and its zone, then the boards that
// need more.
#include "hardware/boards/accesses.h"

#include <algorithm>
#include <string>
#include <string_view>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "hardware/coupler.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "trunks/buses.h"
#include "trunks/x25_area.h"

namespace {

// Entries in the block of an access.
constexpr int basic_block = 9, primary_block = 64, small_block = 32, virtual_block = 25;
// Tells reserve_access to look for a block with find_tabeqt_nb.
constexpr int own_block = -1;  // in place of an entry in the board's range
constexpr int last_primary_channel = 31;
constexpr std::uint16_t has_access_part = 1 << 8;

// The accesses of the kinds of couplers, a letter for each terminal:
//   p  primary rate                    x  the same, on a board that compresses speech
//   b  basic rate                      m  basic and primary channels mixed
//   v  virtual                         s  a single channel for signalling, out of service at first
constexpr struct {
    int kind;
    std::string_view accesses;
} layouts[] = {
    {3, "pbbb"},
    {29, "pbbb"},
    {59, "vvvv"},
    {60, "pvvvv"},
    {61, "bbbbmvvvv"},
    {62, "mvvvvvvvv"},
    {64, "s"},
    {65, "ps"},
    {66, "bbbbms"},
    {67, "bbbbm"},
    {70, "xx"},
    {71, "s"},
    {73, "pppp"},
    {74, "x"},
    {76, "xx"},
    {77, "x"},
    {84, "mvvvvvvvvvvvvvvvv"},
    {88, "pp"},
};

// Gives one letter for each terminal, counted from 0. The order of the questions matters: a board
// without a range gets no accesses whatever its kind, and the Ethernet setting of an RXVE board
// goes before its row in `layouts`. An empty result is no error; create_accesses then has nothing
// to reserve.
std::string layout_of(const board_config &board, int kind) {
    // Boards of kind 71 have an access, and a range for it, in some racks only.
    if (varcpl_rout[board.crystal][board.coupler].ind_eqt_cpl < 0) return {};
    // The function gives the number of the last terminal, hence the 1: a last terminal of 3 makes
    // "bbbb".
    if (kind == cpl_bra)
        return std::string(getIND_END_TERM_BRA(board.crystal, static_cast<t_cmip_board>(board.cpl_type)) + 1,
                           'b');
    if (kind == cpl_rxve && board.ethernet_used != without_ethernet) return "x";
    for (const auto &layout : layouts)
        if (layout.kind == kind) return std::string(layout.accesses);
    return {};
}

bus_wiring wiring_of(int kind) {
    if (kind == cpl_bra) return bus_on_bra;
    return wires_buses_as_pra(kind) ? bus_on_pra : bus_on_link;
}

// What the entry holds depends on who filled it: an index into tab_it_spyd for an access, a link
// of tab_jq after init_resu_jq, an equipment number after init_resu_cpl. Nothing is checked here,
// so the board must have its range already.
int &entry_of(int crystal, int coupler, int terminal) {
    return tabeqt[varcpl_rout[crystal][coupler].ind_eqt_cpl + terminal];
}

// For a terminal that a row names: behind a board's range begins that of another.
void check_terminal(int crystal, int coupler, int terminal) {
    const coupleur_rout &place = varcpl_rout[crystal][coupler];
    const board_type &board = type_of_board(place.cpl_type);
    // The OR raises the last entry to the end of its block, which works only while
    // entries_per_block is a power of two. With blocks of 16, for example, 35 would become 47.
    const int last = std::max<int>(board.equipments - 1, board.range.to) | (entries_per_block - 1);
    if (place.ind_eqt_cpl < 0 || terminal < 0 || terminal > last) trap();
}

// Puts an access on a terminal. Without a place in the board's own range it gets a block for itself.
bool reserve_access(int crystal, int coupler, int terminal, int kind, int channels, int block,
                    creation_error &error) {
    const int access = find_itspyd_free();
    if (access < 0) return error.no_access();
    entry_of(crystal, coupler, terminal) = access;
    it_spyd &record = tab_it_spyd[access];
    // The mark stays set while the access has no complete block. It is cleared only at the end, so
    // an access whose block or equipment numbers failed keeps it.
    record.itspyd_busy = 1;
    record.itspyd_kind = static_cast<std::int16_t>(kind);
    // For a basic access the count follows the current maximum of trunks and not the entries of
    // its block.
    record.itspyd_count = byte(kind == access_t0 ? currMaxT0Trunk + 1 : channels);
    // A block given by the caller is used as it is, and must lie in the board's range. Otherwise
    // one of `channels` entries is searched for, and a negative result is reported as a lack of
    // range.
    record.itspyd_block = block != own_block ? block : find_tabeqt_nb(channels);
    if (record.itspyd_block < 0) return error.no_range();
    if (!ini_eqt_phy_bus(record.itspyd_block, crystal, coupler, terminal, channels)) return error.no_neqt();
    record.itspyd_busy = 0;
    return true;
}

// First half of create_accesses: gives each terminal its access and block, and makes no zones. It
// stops at the first failure and leaves what the terminals before it have got.
bool reserve(int crystal, int coupler, const std::string &layout, creation_error &error) {
    const int terminals = static_cast<int>(layout.size());
    // Blocks of the small accesses lie in the board's range, behind its terminals.
    int place = varcpl_rout[crystal][coupler].ind_eqt_cpl + terminals;
    // A signalling channel takes the first entry behind the terminals, so basic blocks begin one
    // later. In "bbbbms" the six terminals have the entries 0 to 5, the single channel has 6, and
    // the basic blocks begin at 7, 16, 25 and 34. In "pbbb" they begin at 4, 13 and 22.
    int basic = place + (layout.find('s') != std::string::npos);
    for (int terminal = 0; terminal < terminals; ++terminal) {
        bool done = false;
        switch (layout[terminal]) {
            case 'b':
                done = reserve_access(crystal, coupler, terminal, access_t0, basic_block, basic, error);
                basic += basic_block;
                break;
            case 'm':
                done =
                    reserve_access(crystal, coupler, terminal, access_mixed, primary_block, own_block, error);
                break;
            case 'v':
                done = reserve_access(crystal, coupler, terminal, access_virtual, virtual_block, own_block,
                                      error);
                break;
            case 's':
                done = reserve_access(crystal, coupler, terminal, access_single_channel, 1, place, error);
                break;
            // Both letters for primary rate, 'p' and 'x', come here; they differ only in their
            // zones.
            default:
                done = reserve_access(crystal, coupler, terminal, access_t2, primary_block, own_block, error);
        }
        if (!done) return false;
    }
    return true;
}

void ini_zone_date(acces_zone &zone) {
    zone.acc_in_use = true;
    zone.acc_date = kbxdate();
}

// Null without memory.
acces_zone *new_zone(std::uint8_t typterm) {
    acces_zone *zone = newtel<acces_zone>();
    if (zone == nullptr) return nullptr;
    zone->typterm = typterm;
    zone->parts = has_access_part;
    ini_zone_date(*zone);
    return zone;
}

// The zone of a terminal's access, found under some of the access's channels.
acces_zone *create_zone(int crystal, int coupler, int terminal, std::initializer_list<int> channels,
                        int set_up, const decltype(acces_zone::acc_variant) &variant, creation_error &error) {
    // The access must have been reserved, since its index and its block are read back from the
    // terminal's entry.
    acces_zone *zone = new_zone(acces_terminal);
    if (zone == nullptr) {
        error.no_memory(-1);
        return nullptr;
    }
    const int access = entry_of(crystal, coupler, terminal);
    const int block = tab_it_spyd[access].itspyd_block;
    zone->acc_itspyd = static_cast<std::int16_t>(access);
    zone->set_up = byte(set_up);
    zone->acc_variant = variant;
    zone->neqt = tabeqt[block];
    // All the channels named lead to the same zone. For {0, 31} it is found under the equipment
    // numbers of the first and the thirty-second entry of the block; other channels get no entry
    // in tabneph here.
    for (const int channel : channels) tabneph[tabeqt[block + channel]] = zone;
    return zone;
}

// Accesses 2 and 3 of a board with four are the halves that other boards use.
pra_routing routing_through(int access) {
    constexpr int first_half = 2, second_half = 3;
    if (access == first_half) return {{255, 254, 0, 0}, true};
    return access == second_half ? pra_routing{{0, 0, 255, 254}, true} : pra_routing{};
}

// Second half of create_accesses, for one terminal. `kind` matters beside the letter, because it
// decides how buses are wired and whether a primary access is routed.
bool create_zone(const board_config &board, int kind, int terminal, char letter, creation_error &error) {
    const int crystal = board.crystal, coupler = board.coupler;
    const auto zone_on = [&](std::initializer_list<int> channels, const auto &variant) {
        return create_zone(crystal, coupler, terminal, channels, board.short_four_low, variant, error);
    };
    switch (letter) {
        case 'b':
            return ini_T0S0(wiring_of(kind), entry_of(crystal, coupler, terminal), terminal,
                            board.cpl_type) ||
                   error.no_memory(-1);
        case 'x':
            // The number of compressors belongs to the board, so on a board with two such accesses
            // it is written twice with the same value.
            varcpl[crystal][coupler].pt_link->compressors = static_cast<std::int16_t>(board.compress_nb);
            return zone_on({0, last_primary_channel}, pra_access{.compresses = true}) != nullptr;
        case 'p': {
            acces_zone *zone = zone_on({0, last_primary_channel}, pra_access{});
            if (zone == nullptr) return false;
            if (board.cpl_type == pra7_board) zone->acc_variant = pra7_access{};
            // Comes after the question about the type of board, so the parameters would replace a
            // variant set there.
            if (kind == cpl_dfn_access && terminal == 0) zone->acc_variant = pra_parameters{};
            if (kind == cpl_dfn_access) zone->routing = routing_through(terminal);
            return true;
        }
        case 's': {
            signalling_access single_channel;
            single_channel.has_backup = true;
            acces_zone *zone = zone_on({0}, single_channel);
            ini_state_fant_hs(zone);
            return zone != nullptr;
        }
        case 'm':
            return zone_on({0}, isdn_access{}) != nullptr;
        default:
            return zone_on({0}, signalling_access{}) != nullptr;
    }
}

}  // namespace

// Gives the entry itself, so that the caller can also write to it, after checking that the
// terminal lies in the board's range.
std::int32_t &terminal_entry(int crystal, int coupler, int terminal) {
    check_terminal(crystal, coupler, terminal);
    return entry_of(crystal, coupler, terminal);
}

// Gives the terminals from `first` to `last`, both included, an equipment number each. With
// `first` behind `last` it does nothing and succeeds. After a failure the terminals already done
// keep their numbers.
bool init_resu_cpl(int crystal, int coupler, int first, int last, creation_error &error) {
    for (int terminal = first; terminal <= last; ++terminal) {
        const int neqt = find_terminal_neqt();
        if (neqt < 0) return error.no_neqt();
        entry_of(crystal, coupler, terminal) = neqt;
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
    }
    return true;
}

// Unlike init_resu_cpl it puts a link of tab_jq into the terminal's entry. The equipment number is
// one step further, in tab_jq_typ.
bool init_resu_jq(int crystal, int coupler, int first, int last, creation_error &error) {
    for (int terminal = first; terminal <= last; ++terminal) {
        const int neqt = find_terminal_neqt();
        if (neqt < 0) return error.no_neqt();
        const int link = find_tabjq_bloc();
        if (link < 0) return error.no_jq_link();
        entry_of(crystal, coupler, terminal) = link;
        // All devices of the link start with the entry of tab_jq_typ found for the link, the one
        // that gets the equipment number next.
        for (std::int32_t &device : tab_jq[link]) device = find_tabjq_typ(link);
        tab_jq_typ[find_tabjq_typ(link)].neqt = neqt;
        fill_adrphy(neqt, crystal, coupler, 0, terminal);
    }
    return true;
}

bool init_resu_dect(int crystal, int coupler, creation_error &error) {
    constexpr std::uint8_t radio_terminal = 94;
    for (int terminal = 0; terminal <= varcpl[crystal][coupler].pt_dect->last_term; ++terminal) {
        // The number must come first, because the radio terminal is entered under it.
        if (!init_resu_cpl(crystal, coupler, terminal, terminal, error)) return false;
        terminaison *radio = new_terminal(radio_terminal);
        if (radio == nullptr) return error.no_memory();
        enter_terminal(entry_of(crystal, coupler, terminal), *radio);
    }
    return true;
}

// Terminal 0 must have its equipment number already, as the zone is stored under it. The zone is a
// phantom_terminal, a type that access_zone_on does not look for.
bool init_zone_cpu(int crystal, int coupler, creation_error &error) {
    acces_zone *zone = new_zone(phantom_terminal);
    if (zone == nullptr) return error.no_memory(-1);
    tabneph[entry_of(crystal, coupler, 0)] = zone;
    return true;
}

// Works in two passes: all accesses are reserved before the first zone is made, since a zone takes
// its block from the reserved access. On failure it returns at once and takes nothing back.
bool create_accesses(const board_config &board, int kind, creation_error &error) {
    const std::string layout = layout_of(board, kind);
    if (!reserve(board.crystal, board.coupler, layout, error)) {
        if (kind == cpl_korvua) Trace("Pb init_resu_korvu\n");
        return false;
    }
    for (std::size_t terminal = 0; terminal < layout.size(); ++terminal) {
        if (create_zone(board, kind, static_cast<int>(terminal), layout[terminal], error)) continue;
        if (kind == cpl_korvua) Trace("Pb init_fan_korvua\n");
        return false;
    }
    // Replaces the kind that reserve gave to the first access. Coming last, it leaves the steps
    // before it to work with the kind that belongs to the letter.
    if (kind == cpl_rxv_with_trunk)
        tab_it_spyd[entry_of(board.crystal, board.coupler, 0)].itspyd_kind = access_t0_with_trunk;
    return true;
}

bool create_primary_access(int crystal, int coupler, int terminal, int channels, int set_up,
                           creation_error &error) {
    // The second channel of the zone must lie inside the block: with 24 channels it is 23, with 64
    // it stays at 31.
    const int last_channel = std::min(channels - 1, last_primary_channel);
    check_terminal(crystal, coupler, terminal);
    return reserve_access(crystal, coupler, terminal, access_t2, channels, own_block, error) &&
           create_zone(crystal, coupler, terminal, {0, last_channel}, set_up, pra_access{}, error) != nullptr;
}

bool create_atm_acces(int crystal, int coupler, int terminal, creation_error &error) {
    check_terminal(crystal, coupler, terminal);
    return reserve_access(crystal, coupler, terminal, access_t2, small_block, own_block, error) &&
           create_zone(crystal, coupler, terminal, {0}, 0, atm_access{}, error) != nullptr;
}

// Uses terminal 0 alone. The zone is made as an acces_terminal and gets its own type afterwards;
// access_zone_on knows both of these types.
bool create_data_access(const board_config &board, itspyd_kind_of_access kind, creation_error &error) {
    constexpr int signalling_channel = 16;
    const int crystal = board.crystal, coupler = board.coupler;
    const bool small = kind == access_small_dpnss;
    if (!reserve_access(crystal, coupler, 0, kind, small ? small_block : primary_block, own_block, error))
        return false;
    tab_it_spyd[entry_of(crystal, coupler, 0)].itspyd_subkind = kind;
    acces_zone *zone =
        create_zone(crystal, coupler, 0, {0, signalling_channel}, board.short_four_low, {}, error);
    if (zone == nullptr) return false;
    zone->typterm = small ? acces_of_small_dpnss : acces_of_dpnss;
    zone->primary = true;
    zone->network_mode = !board.bool_one;
    return true;
}

// The access on terminal 0 and its zone must exist, so this comes after create_accesses. The way
// to the zone leads from the terminal's entry to the access, to its block, and to the equipment
// number of the block's first channel.
void route_rxve_access(const board_config &board) {
    const int access = entry_of(board.crystal, board.coupler, 0);
    pra_routing &routing = access_zone_on(tabeqt[tab_it_spyd[access].itspyd_block])->routing;
    routing = routing_through(board.link_cpl);
    // routing_through marks only 2 and 3 as routed; here any other `link_cpl` is marked too.
    routing.routed = true;
}

// Signalling over a common channel gets an access with a block of its own. With CAS there is no
// access in tab_it_spyd: the terminal and its 24 channels get equipment numbers within the board's
// range, and the zone is found under the terminal's number.
bool create_dpt1_access(const board_config &board, int terminal, t_acces_type type, creation_error &error) {
    constexpr int channels = 24, common_channel = 25, block = 50;
    const int crystal = board.crystal, coupler = board.coupler;
    if (type != acces_cas)
        return reserve_access(crystal, coupler, terminal, access_t2, block, own_block, error) &&
               create_zone(crystal, coupler, terminal, {0, common_channel}, board.short_four_low, t1_line{},
                           error) != nullptr;

    // The channels of the first access take the entries 2 to 25, those of the other 34 to 57.
    const int first_channel = terminal == 0 ? 2 : 34;
    if (!init_resu_cpl(crystal, coupler, terminal, terminal, error) ||
        !init_resu_cpl(crystal, coupler, first_channel, first_channel + channels - 1, error))
        return false;
    acces_zone *zone = new_zone(acces_of_cas);
    if (zone == nullptr) return error.no_memory(-1);
    zone->acc_variant = t1_line{.mult_frame_typ = 0, .pulses_encod = false, .b_channel_rate = false};
    tabneph[entry_of(crystal, coupler, terminal)] = zone;
    return true;
}

// The terminal must already have an equipment number in its entry. False means that there was no
// memory for the zone; a missing or unusable gunner still counts as success, and then only the
// zone is made.
bool ini_hyb_ATM(int crystal, int coupler, int terminal, int node, int access, int gunner) {
    check_terminal(crystal, coupler, terminal);
    acces_zone *zone = new_zone(acces_terminal);
    if (zone == nullptr) return false;
    zone->hybrid_node = byte(node);
    zone->hybrid_access = byte(access);
    enter_terminal(entry_of(crystal, coupler, terminal), *zone);
    if (tireur *record = gunner == no_gunner ? nullptr : usable_gunner(gunner)) {
        record->access_number = byte(access);
        record->address = {crystal, coupler, terminal};
    }
    return true;
}

// The type of the terminal is asked before the cast, because tabneph also holds records that are
// no access zones, such as radio terminals. Callers get null for those and for a number without a
// record.
acces_zone *access_zone_on(int neqt) {
    terminaison *zone = record_at(tabneph, neqt);
    const bool is_access = zone != nullptr && is_one_of(zone->typterm, {acces_terminal, acces_of_dpnss,
                                                                        acces_of_small_dpnss, acces_of_cas});
    return is_access ? static_cast<acces_zone *>(zone) : nullptr;
}

// Reports the lack of memory as an incident and still returns null, so the caller has to check the
// result.
std::uint8_t *cnx_alloc(unsigned size) {
    std::uint8_t *const memory = newtel<std::uint8_t>(size);
    if (memory == nullptr) sgnalinc_newtel("HARDCONF", "pointer", "cnx_alloc");
    return memory;
}

// Which equipment number a trunk has, by the kind of its board; which slot it takes in its group. Then the
// pool of numbers, the making of a trunk from these parts, and what call handling keeps of it.
#include "trunks/trunk.h"

#include <algorithm>
#include <utility>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"
#include "hardware/terminal_groups.h"
#include "terminals/handset.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "trunks/caller_records.h"
#include "trunks/digital_access.h"
#include "trunks/trunk_groups.h"

namespace {

// The numbers of the pool below are taken.
int first_maybe_free;

// Where the trunks of a board have their equipment numbers.
enum equipment_rule {
    in_access,           // in the block of the access at the position; channel 16 has none
    in_data_access,      // in that block, every channel
    on_dpt1,             // as in_data_access, or in the board's range when each channel signals for itself
    on_line,             // the position's own
    on_line_without_16,  // the same; position 16 has none
    on_carried_line,     // in the second range of a container
    on_carried_board,    // there, counted from the first circuit of the board
};
// Each kind of coupler stands in one row, so the order of the rows does not matter. A kind that is
// in no row carries no trunks, and get_trunk_equipment_number reports it.
constexpr struct {
    std::initializer_list<int> coupler_kinds;
    equipment_rule rule;
} equipment_rules[] = {
    {{2, 3, 29, 54, 55, 59, 60, 61, 62, 64, 65, 66, 67, 70, 73, 76, 77, 84, 88, 94}, in_access},
    {{21, 22}, in_data_access},
    {{63}, on_dpt1},
    {{7, 8, 16, 17, 23, 31, 32, 41, 42, 43, 44, 85}, on_line},
    {{4}, on_line_without_16},
    {{5, 34}, on_carried_line},
    {{18, 30, 40}, on_carried_board},
};

// Channels beyond the signalling one move down by one, so that the numbers run on without a gap:
// with signalling on 16, channel 15 stays 15, 17 becomes 16 and 31 becomes 30.
constexpr int without_16(int channel) { return channel > t2_signalling_channel ? channel - 1 : channel; }

// A terminal in one of a board's ranges. Behind a range begins that of another board.
int line_equipment(int crystal, int coupler, int range, int terminal) {
    // Start and terminal are checked one by one, not only their sum: a range from 100 with
    // terminal -1 would give 99, which is a valid index but lies outside the range.
    if (range < 0 || terminal < 0 || !tabeqt.contains(range + terminal)) return -1;
    const int neqt = tabeqt[range + terminal];
    if (!tabadrphy.contains(neqt)) return -1;
    const physical_address &at = tabadrphy[neqt];
    // The length of a range is not known here. A terminal past its end is noticed because the
    // equipment found there has the address of another board, and the answer is -1.
    return at.crystal == crystal && at.coupler == coupler ? neqt : -1;
}

// `at` is where the board is looked up, carried_position the coupler number that the caller first
// gave. Every rule but on_carried_board returns from within the switch; that one goes on behind
// it, because it needs the rack's list of boards.
int equipment_by_rule(equipment_rule rule, const access_address &at, int carried_position, int channel) {
    const coupleur_rout &board = varcpl_rout[at.crystal][at.coupler];
    const coupleur &parts = varcpl[at.crystal][at.coupler];
    const auto line = [&](int terminal) {
        return line_equipment(at.crystal, at.coupler, board.ind_eqt_cpl, terminal);
    };
    const auto carried_line = [&](int circuit) {
        return line_equipment(at.crystal, at.coupler, board.ind_eqt_sub, circuit);
    };
    switch (rule) {
        case in_access:
            return access_equipment(access_at(at), without_16(channel));
        case on_dpt1:
            // The position is tested first, so that acces_type is not read for another one.
            // Terminals of the two accesses lie 32 apart: channel 5 is terminal 6 on position 0
            // and terminal 38 on position 1.
            if (is_one_of(at.position, {0, 1}) && parts.pt_param->acces_type[at.position] == acces_cas) {
                constexpr int before_first_access = 1, before_second_access = 33;
                Trace("C'est du CAS");
                if (channel < 0 || channel > t1_channels) return -1;
                return line(channel + (at.position == 0 ? before_first_access : before_second_access));
            }
            [[fallthrough]];
        case in_data_access:
            return access_equipment(access_at(at), channel);
        case on_line:
            return line(at.position);
        case on_line_without_16:
            return line(without_16(at.position));
        case on_carried_line:
            return carried_line(at.position);
        case on_carried_board:
            break;
    }
    if (parts.pt_rack == nullptr || !parts.pt_rack->boards.contains(carried_position)) return -1;
    const carried_board &carried = parts.pt_rack->boards[carried_position];
    // Circuits are counted through the whole container. For a board with circuits 8 to 15,
    // position 3 gives circuit 11, and position 8 gives 16, which is past its last one and answers
    // -1.
    const int circuit = carried.first + at.position;
    return carried.created && at.position >= 0 && circuit <= carried.last ? carried_line(circuit) : -1;
}

// A trunk of a cordless group serves one handset with a single line, which no other trunk serves.
bool take_cordless_station(const new_trunk &wanted) {
    std::int16_t nulog;
    const poste_tel *station = find_station(wanted.mcdujonc, &nulog);
    if (station == nullptr || !is_a_cordless(station->neqt) || station->zd.postmultil) return false;
    ralpost_cordless *handset =
        station->zd.pt_rall == nullptr ? nullptr : station->zd.pt_rall->pt_ral_cordless;
    if (handset == nullptr || handset->trunk != -1) return false;
    // The handset is claimed as the last step, after all the tests, so that a refusal leaves it
    // free for another trunk.
    handset->trunk = static_cast<std::int16_t>(wanted.nulog);
    return true;
}

// Storing numfais is what takes the number: from then on the searches for a free one pass it by,
// whether or not a slot is found later. i_ocupj stays -1 until take_slot sets it.
void fill_record(joncteur &trunk, const new_trunk &wanted) {
    trunk.typterm = trunk_terminal;
    trunk.nulog = tagged_trunk(wanted.nulog);
    trunk.neqt = wanted.neqt;
    zdjonct &zd = trunk.zd;
    zd.numfais = static_cast<std::int16_t>(wanted.numfais);
    zd.catjr = static_cast<std::int16_t>(wanted.catjr);
    zd.catjr_reel = byte(wanted.catjr_reel);
    zd.nomjonct = wanted.nomjonct;
    zd.pos_jonc = static_cast<std::int16_t>(wanted.pos_jonc);
    zd.neqt_associe = wanted.neqt_associe;
    zd.pos_associe = byte(wanted.pos_associe);
    zd.i_ocupj = -1;
}

// The IT of a trunk on an access, -1 when it is refused.
int choose_channel(const donfais &group, const c_interface &access, const new_trunk &wanted) {
    const access_address &at = wanted.address;
    if (wanted.pos_jonc == 0) {
        Trace("!!!!!!!!! pos_jonc=0 dans create_trunk (nulog %d , ad=%d-%d-%d)", wanted.nulog, at.crystal,
              at.coupler, at.position);
        return -1;
    }
    if (group.is_over_ip()) fill_adrphy(wanted.neqt, at.crystal, at.coupler, 0, at.position);
    // The index counts within the access, the result within the group: index 4 of an access whose
    // first IT is 30 gives IT 34. create_trunk has already checked that the index is below the
    // number of slots.
    const int index = slot_of_channel(group, wanted.pos_jonc);
    if (const struct_ocupjonc &slot = access.access.slots[index]; slot.has_trunk()) {
        Trace("!!!! pb create_trunk position i_ocupj=%d deja occupee par nulog %d", access.first_it + index,
              slot.nulog);
        return -1;
    }
    return access.first_it + index;
}

// The first IT without a trunk in a group without accesses, -1 when there is none.
int choose_free_slot(donfais &group, const new_trunk &wanted) {
    // The second trunk of a pair has a channel 32 higher: channel 5 searches the first range,
    // channel 37 the second. With currMaxRealTrunk at 100, the second range begins at IT 100.
    const int range = group.typjo == typjo_two_ranges && wanted.pos_jonc > second_trunk_channels ? 1 : 0;
    // `taken` refers to the counter in the group, so the next search goes on where this one ended,
    // and slots before it are not looked at again. The slot that is found is not counted yet; the
    // next search steps over it once it has its trunk.
    for (int &taken = group.its_taken[range]; taken < currMaxRealTrunk; ++taken) {
        const struct_ocupjonc *slot = group.ocupjonc.d_ocup(range * currMaxRealTrunk + taken);
        // Without memory for the page of this slot the search ends as if the group were full.
        if (slot == nullptr) break;
        if (!slot->has_trunk()) return range * currMaxRealTrunk + taken;
    }
    Trace("!!!! pb create_trunk plus de place !!! ");
    return -1;
}

// Expects an IT from choose_channel or choose_free_slot, which both answer with a slot that has no
// trunk.
void take_slot(const donfais &group, c_interface &access, int it, const new_trunk &wanted) {
    // A new slot is busy without a call: there is nothing to count down.
    struct_ocupjonc &slot = *access.d_ocup(it);
    slot.busy = false;
    access.state_False(it);
    slot.transparent = wanted.data_transp;
    slot.direction = is_one_of(wanted.spe_canal, {both_way, outgoing_only, incoming_only})
                         ? static_cast<slot_direction>(wanted.spe_canal)
                         : no_direction;
    slot.excluded = !wanted.real;
    // A fictive trunk on a digital access leaves the slot without a number, so that choose_channel
    // still accepts a real trunk there. In a group without accesses it must enter its number, or
    // choose_free_slot would give out the same slot again.
    if (wanted.real || !group.is_digital()) slot.nulog = static_cast<std::int16_t>(wanted.nulog);
    if (wanted.real && group.is_digital()) access.inc_nbr_jonc(it);
    // This is handed the slot itself, so direction, quality and exclusion have to be set before.
    access.count_reservation(slot);
    // A fictive trunk on a digital access therefore keeps i_ocupj at -1, unless its address is on
    // num_crystal_hybrid.
    if (slot.has_trunk() || wanted.address.crystal == num_crystal_hybrid)
        reseaux[wanted.nulog].zd.i_ocupj = it;
}

// The equipment matters for two kinds only, analog and network, where the board decides. The other
// kinds listed here keep call data whatever their board is.
bool keeps_call_data(const donfais &group, int neqt) {
    return is_one_of(group.typjo, {typjo_t2, typjo_t0, typjo_two_ranges, typjo_with_call_data}) ||
           (is_one_of(group.typjo, {typjo_analog, typjo_network}) && clip_on_board(neqt) != 0);
}

}  // namespace

bool allocate_trunks(int highest) {
    if (!reseaux.allocate(highest)) return false;
    // `highest` is itself a valid number, so the loop includes it.
    for (int nulog = 0; nulog <= highest; ++nulog) reseaux[nulog].parts = has_trunk_data;
    return true;
}

// Needs reseaux and ptddyjon to have room up to currMaxTrunk. A group of -1 is what makes a number
// free.
void inireseaux() {
    for (int nulog = 0; nulog <= currMaxTrunk; ++nulog) {
        joncteur &trunk = reseaux[nulog];
        trunk.neqt = trunk.zd.neqt_associe = trunk.zd.i_ocupj = -1;
        trunk.zd.numfais = trunk.zd.catjr = -1;
        trunk.zd.real = false;
        ptddyjon[nulog].reception = -1;
    }
    // No number of the pool below this mark is free. The pool starts just above the real trunks:
    // with currMaxRealTrunk at 500, at 501.
    first_maybe_free = currMaxRealTrunk + 1;
}

joncteur *trunk_on(int neqt) {
    // tabneph holds terminals of other kinds too, so typterm has to be compared before the cast.
    terminaison *zone = record_at(tabneph, neqt);
    return zone != nullptr && zone->typterm == trunk_terminal ? static_cast<joncteur *>(zone) : nullptr;
}

// Moves the mark over numbers that are taken, but does not take the one it finds: a second call
// gives the same number until create_trunk has stored a group in its record. When the pool is used
// up, the mark stays behind its end until a number is freed.
int lowest_free_fictive_trunk() {
    for (; first_maybe_free <= currMaxTrunk; ++first_maybe_free)
        if (reseaux[first_maybe_free].zd.numfais == -1) return first_maybe_free;
    return -1;
}

int find_free_virtual_trunk() {
    // A counter of its own runs here, because a number that a station has is still free for
    // lowest_free_fictive_trunk. If 501 and 503 are free and a station has 501, the answer is 503
    // and the mark stays at 501.
    for (int nulog = lowest_free_fictive_trunk(); nulog != -1 && nulog <= currMaxTrunk; ++nulog)
        if (reseaux[nulog].zd.numfais == -1 && !(maonomap && find_station(nulog) != nullptr)) return nulog;
    return -1;
}

void free_trunk_number(int nulog) {
    reseaux[nulog].zd.numfais = -1;
    // The number may carry its tag, which would make it greater than any limit, so it is removed
    // before the comparison. The mark may only go down here: with the mark at 505, freeing 503
    // sets it to 503, and freeing 510 leaves it.
    if (const int number = untagged_trunk(nulog); number > currMaxRealTrunk)
        first_maybe_free = std::min(first_maybe_free, number);
}

// Stops as soon as enough are found and does not move the mark. A count of 0 is always met.
// Numbers that stations have are counted as well.
bool OK_enough_fictif_trunks(int count) {
    for (int nulog = first_maybe_free; nulog <= currMaxTrunk && count > 0; ++nulog)
        if (reseaux[nulog].zd.numfais == -1) --count;
    return count <= 0;
}

int get_trunk_equipment_number(const access_address &address, int channel) {
    constexpr int first_carried_rack = 256, last_carried_rack = 519, cpl_nprae = 88;
    access_address at = address;
    // For racks 256 to 519 the board is looked up at the crystal and coupler of the copy as
    // find_mig_board leaves them. The caller's own coupler number is passed on separately, since
    // on_carried_board looks it up in the rack.
    if (at.crystal >= first_carried_rack && at.crystal <= last_carried_rack &&
        !find_mig_board(address.crystal, at.crystal, at.coupler))
        return -1;
    const int kind = varcpl_rout[at.crystal][at.coupler].type_cpl;
    if (kind == cpl_nprae)
        Trace("get_trunk_equipment_number sur coupleur CPL_NPRAE en %d-%d-%d-%d ", at.crystal, at.coupler,
              at.position, channel);
    // A kind with a rule may still answer -1 for this position or channel, and that is not
    // reported.
    for (const auto &[kinds, rule] : equipment_rules)
        if (is_one_of(kind, kinds)) return equipment_by_rule(rule, at, address.coupler, channel);
    report_inconsistent(-1, kind);
    return -1;
}

// The order matters: what can trap comes before anything is changed, then the record is filled,
// then the slot is chosen and taken, and only then does tabneph lead to the trunk.
bool create_trunk(const new_trunk &wanted) {
    constexpr std::int16_t at_rest = 5;
    const access_address &at = wanted.address;
    donfais &group = trunk_group(wanted.numfais);
    joncteur &trunk = reseaux[wanted.nulog];
    // A group without accesses has all its slots in the head of the chain, so there the address is
    // not searched for.
    c_interface *access = group.is_digital() ? group.ocupjonc.find(at) : &group.ocupjonc;
    if (!tabneph.contains(wanted.neqt) || access == nullptr) trap();
    // choose_channel indexes the slots without a check of its own and relies on this one.
    if (group.is_digital() &&
        (wanted.pos_jonc < 0 || slot_of_channel(group, wanted.pos_jonc) >= access->slot_count()))
        trap();

    // The two trunks of a pair count as one: in a group with two ranges channel 5 is counted and
    // channel 37 is not.
    if (wanted.real && (wanted.pos_jonc < second_trunk_channels || group.typjo != typjo_two_ranges))
        ++mnt_alr[ALR_TRUNK].items;
    fill_record(trunk, wanted);
    if (group.typjo == typjo_cordless && !take_cordless_station(wanted)) {
        report_inconsistent(-1, -1);
        return false;
    }
    trunk.zd.mcdujonc = conv_char_en_mcdu(wanted.mcdujonc);
    trunk.zd.spe_canal = byte(wanted.spe_canal);
    trunk.zd.real = wanted.real;

    const int it =
        group.is_digital() ? choose_channel(group, *access, wanted) : choose_free_slot(group, wanted);
    // The record stays filled, but tabneph is not written, so trunk_on does not find the trunk by
    // this equipment, and nb_jonc does not count it.
    if (it == -1) return true;
    take_slot(group, *access, it, wanted);
    trunk.zd.state = at_rest;
    tabneph[wanted.neqt] = &trunk;
    // In a group without accesses both equipment numbers lead to the same trunk. On a digital
    // access the associated one is only noted in the record.
    if (!group.is_digital() && wanted.neqt_associe != -1) tabneph[wanted.neqt_associe] = &trunk;

    create_caller_acdv2(wanted.neqt);
    Trace("create_ACR_PoolBox =>  neqph=%d - nulog:%d eqt:%d-%d-%d-%d", wanted.neqt, wanted.nulog, at.crystal,
          at.coupler, at.position, wanted.pos_jonc);
    create_ACR_PoolBox();
    create_caller_ccdn(wanted.neqt);
    Trace("--- create_trunk nulog %d neqph:%d (ad=%d-%d-%d) - NBJONC:%d", wanted.nulog, wanted.neqt,
          at.crystal, at.coupler, at.position, group.nb_jonc);
    // Raised after the trace, which therefore shows the number of trunks before this one.
    if (wanted.real) ++group.nb_jonc;
    return true;
}

// May be called again: parts that exist are kept. After a failure for lack of memory, a later call
// makes what is still missing. A number without a group needs nothing and answers true.
bool ini_ral_jonct(int nulog) {
    joncteur &trunk = reseaux[nulog];
    zdjonct &zd = trunk.zd;
    if (zd.numfais == -1) return true;
    const donfais *group = record_at(faisceaux, zd.numfais);
    if (group == nullptr) {
        report_inconsistent(-1, -1);
        return false;
    }
    if (zd.pt_call == nullptr && keeps_call_data(*group, trunk.neqt)) {
        zd.pt_call = newtel<trunk_call_data>();
        if (zd.pt_call == nullptr) return false;
        zd.pt_call->gfu.init_gfu(1);
    }
    if (zd.pt_line == nullptr) zd.pt_line = newtel<trunk_line_data>();
    return zd.pt_line != nullptr;
}

void free_ral_jonct(int nulog) {
    joncteur &trunk = reseaux[nulog];
    Trace("free_ral_jonct : trunk_id=%d, neqph=%d", untagged_trunk(nulog), trunk.neqt);
    // The group must still be in the record, so this has to be called before free_trunk_number;
    // afterwards it would return here and free nothing.
    if (trunk.zd.numfais == -1) return;
    // The pointers become null in the same step, which is how ini_ral_jonct sees that the parts
    // have to be made again.
    freetel(std::exchange(trunk.zd.pt_line, nullptr));
    freetel(std::exchange(trunk.zd.pt_call, nullptr));
    free_caller_acdv2(trunk.neqt);
    free_caller_ccdn(trunk.zd);
}

void ini_ral_reseau() {
    // Ends at the first trunk that fails and reports its number; those behind it get no parts.
    for (int nulog = 0; nulog <= currMaxTrunk; ++nulog)
        if (!ini_ral_jonct(nulog))
            return sgnalinc_newtel(-1, "function", "ini_ral_jonct", {{"num_d_jon", nulog}});
}

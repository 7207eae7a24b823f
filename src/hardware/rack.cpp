/*
 * Keeps the entries of the racks in rack_table and answers questions about them. create_rack
 * enters a rack and hands a line configuration on to the board that carries a rack of an older
 * family; the queries then read what has been entered. Several of them test rack_in_memory first,
 * but isRackMGMain, getMGMainRack and getMGRacks index the table directly and need a number within
 * its range.
 */
#include "hardware/rack.h"

#include <algorithm>

#include "base/byte.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "hardware/coupler.h"
#include "hardware/virtual_couplers.h"

bool rack_in_memory(int rack) { return varcpl_rout.contains(rack); }

void fill_empty_rack(int rack) {
    // Only remote_location outlives the reset. The new entry is built whole before it is assigned,
    // so the old value can still be read.
    if (rack_in_memory(rack)) rack_table[rack] = {.remote_location = rack_table[rack].remote_location};
}

void fill_all_rack_empty() {
    for (int rack = 0; rack <= currMaxNbCrist; ++rack) fill_empty_rack(rack);
    std::ranges::fill(us_type_of_racks, us_type_of_rack);
}

void set_us_type_on_mig_board(int rack, int us_type) {
    int crystal, coupler;
    if (!find_mig_board(rack, crystal, coupler)) return;
    carried_rack &carried = *varcpl[crystal][coupler].pt_rack;
    const int kind = varcpl_rout[crystal][coupler].type_cpl;
    // A carried rack of these two families keeps the first configuration it gets: once us_type
    // differs from the default, later calls change nothing.
    if (is_one_of(kind, {cpl_k651, cpl_k7080}) && carried.us_type != us_type_of_rack) return;
    carried.us_type = byte(us_type);
    if (kind == cpl_y390) carried.lines = byte(lines_of_container(kind, us_type));
}

void create_rack(int rack, int us_type, const rack_entry &entry) {
    constexpr int first_rack = 0, mode_with_own_flag = 3;
    if (us_type_of_racks.contains(rack)) us_type_of_racks[rack] = byte(us_type);
    if (us_type != 0) set_us_type_on_mig_board(rack, us_type);
    if (!rack_in_memory(rack)) return;
    rack_entry created = entry;
    created.empty = false;
    created.rack_domain = rack_table[rack].rack_domain;
    // With a line configuration the signalling values, pari_number and type stay as the table had
    // them; those of the caller count only when us_type is 0.
    if (us_type != 0) {
        const rack_entry &old = rack_table[rack];
        created.sig_mode = old.sig_mode;
        created.sig_n64_size = old.sig_n64_size;
        created.pari_number = old.pari_number;
        created.rack_type = old.rack_type;
    }
    rack_table[rack] = created;
    if (us_type != 0) return;
    if (rack == first_rack) data_for_monitel.signalling_mode_3 = created.sig_mode == mode_with_own_flag;
    if (rack == hybrid_crystal && created.rack_type == ip_phone_rack) num_crystal_hybrid = hybrid_crystal;
}

void createMemRackHybrid(int rack) {
    rack_entry entry;
    entry.rack_type = ip_phone_rack;
    entry.teleserv_incid = true;
    entry.mg_rack_role = 0;
    entry.virtual_crystal = true;
    // rackType_to_usType gives 0 for this type, so create_rack takes the values set here and goes
    // on to num_crystal_hybrid.
    create_rack(rack, rackType_to_usType(ip_phone_rack), entry);
}

bool Call_Server() { return !is_cpu_board_machine(data_for_monitel.machine_type); }

bool isVirtualCrystal(int crystal, RackType type) {
    return (crystal == 0 && Call_Server()) || crystal == voice_mail_crystal || type == ip_phone_rack;
}

bool isVirtualCrystal(int crystal) {
    return rack_in_memory(crystal) && isVirtualCrystal(crystal, rack_table[crystal].rack_type);
}

bool isVirtualBoard(int crystal, int coupler, t_cmip_board type) {
    if (!isMGBoardType(type) && !krv3BoardType(type)) return false;
    return isVirtualCrystal(crystal) || (rack_in_memory(crystal) && isRackMG(rack_table[crystal].rack_type) &&
                                         is_virtual_position(coupler));
}

bool IsAMediaGateway(int crystal) {
    return crystal != 0 && rack_in_memory(crystal) && isRackMG(rack_table[crystal].rack_type);
}

bool isRackMGMain(int rack) { return rack_table[rack].mg_main_rack == rack; }

int getMGMainRack(int rack) {
    return isRackMG(rack_table[rack].rack_type) ? rack_table[rack].mg_main_rack : -1;
}

int getMGRacks(int rack, int (&racks)[3]) {
    std::fill(std::begin(racks), std::end(racks), -1);
    const rack_entry &entry = rack_table[rack];
    if (!isRackMG(entry.rack_type)) return 0;
    // The main rack comes first. A gateway by itself is its own main rack and has no others.
    racks[0] = entry.rack_type == gateway_by_itself ? rack : entry.mg_main_rack;
    int count = 1;
    if (entry.rack_type == gateway_by_itself) return count;
    // Other racks follow in the order of their numbers, whatever their role, and the search ends
    // once three places are filled.
    for (int other = 0; other <= currMaxNbCrist && count < 3; ++other) {
        const rack_entry &candidate = rack_table[other];
        if (!candidate.empty && candidate.mg_main_rack == entry.mg_main_rack &&
            candidate.mg_rack_role != mg_main)
            racks[count++] = other;
    }
    return count;
}

int getMGExpansion(const int (&racks)[3], MGRackRole role) {
    // The place in racks says nothing about the role, so the role in the table decides.
    for (const int rack : {racks[1], racks[2]})
        if (rack != -1 && rack_table[rack].mg_rack_role == role) return rack;
    return -1;
}

bool OK_term_JQ_QEV(int crystal) {
    if (!rack_in_memory(crystal)) return true;
    const RackType type = rack_table[crystal].rack_type;
    if (!isACTRack(type) && type != single_cpu_rack) return true;
    // One forbidding board at a CPU position is enough to refuse. In a medium rack, positions 6
    // and 10 are looked at.
    for (int position = 0; position <= compute_max_pos(type); ++position)
        if (isCplPositionCpu(type, position) && JQ_QEV_board_forbid(varcpl_rout[crystal][position].cpl_type))
            return false;
    return true;
}

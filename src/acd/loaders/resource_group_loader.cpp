/*
 * Builds the resource groups from TAB_RG, each with the numbers of the processing groups that it
 * can send calls to. A row with a valid, unused number fills a new typ_rg step by step: columns,
 * directions, equipment number and, for waiting queues and rooms, overflow contexts. The group
 * enters pt_tab_rg and tabneph only when all steps have succeeded. A spare group is made before
 * the rows are read and stands in tabneph alone.
 */
#include "acd/loaders/resource_group_loader.h"

#include "acd/agents/busy_time.h"
#include "acd/callers.h"
#include "acd/events.h"
#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/resource_groups.h"
#include "base/byte.h"
#include "check/maxima.h"
#include "schema/call_distribution.h"

namespace {

// Call handling uses it as a caller that is no trunk.
void create_spare_group() {
    auto *spare = newtel<typ_rg>();
    if (spare != nullptr) spare->caller = newtel<acd_caller>();
    if (spare == nullptr || spare->caller == nullptr) return report_no_memory("TAB_RG");
    spare->neqt = spare_rg_neqt();
    tabneph[spare->neqt] = spare;
}

void copy_columns(const rg_table &row, typ_rg &group) {
    group.name = row.name;
    group.numan = conv_char_en_mcdu(row.numan);
    group.rg_type = byte(row.type);
    group.man_closed = row.man_closure == 1;
    group.ccivr_hoq = row.ccivr_hoq != 0;
    // Stored in hundredths: 250 becomes 2.5.
    group.kprim1 = row.kprim1 / 100.0F;
    group.kprim2 = row.kprim2 / 100.0F;
    group.bef_park_timer = row.bef_park_timer;
    // The tenths are dropped: 57 becomes 5.
    group.pie = static_cast<std::int16_t>(row.pie / 10);
    group.am = row.am;
    group.wq_sup_timer = row.wq_sup_timer;
    group.wq_sup_add = conv_char_en_mcdu(row.wq_sup_add);
    group.ring_sup_timer = row.ring_sup_timer;
    group.ring_sup_add = conv_char_en_mcdu(row.ring_sup_add);
}

// A blank column is no error and leaves the slot as it was. A number that leads to no group, or to
// one already in an earlier slot, makes build_group give up the whole row.
bool initDistriDir(int rg, typ_rg &group, int slot, const char *number) {
    if (sup_blank(number).empty()) return true;
    const int pg = Pg_Number(number);
    if (pg == -1 || !PgNotYetUse(&group, pg)) {
        report_row("TAB_RG", "Inval dir", rg, slot);
        return false;
    }
    group.pg_slots[slot] = static_cast<std::int16_t>(pg);
    return true;
}

bool InitRgTermCom(typ_rg &group, int rg) {
    group.typterm = resource_group_terminal;
    group.nulog = rg;
    group.neqt = ACD_GetFirstRgNeqtFree();
    if (group.neqt == -1) report_row("TAB_RG", "Not eqt for WQ", rg);
    return group.neqt != -1;
}

bool take_contexts(typ_rg &group, int rg) {
    // Groups of other types need no overflow context and pass at once.
    if (group.rg_type != rg_waiting_queue && group.rg_type != rg_waiting_room) return true;
    group.wq_sup_context = take_source_context(queue_overflow_context, rg, group.numan, group.wq_sup_add);
    if (group.wq_sup_context == nullptr) {
        report_no_memory("TAB_RG", rg + 3000);
        return false;
    }
    if (group.rg_type == rg_waiting_room)
        group.ring_sup_context = take_source_context(room_ring_context, rg, group.numan, group.ring_sup_add);
    return true;
}

bool build_group(const rg_table &row, typ_rg &group) {
    const int rg = row.log_num;
    copy_columns(row, group);
    group.creation_time = ACD_GetCurrentTime1ms();
    group.virtual_queue = {currMaxRealTrunk, linked_by_virtual_trunk};
    const char *const groups[directions_of_a_group] = {
        row.pg0,  row.pg1,  row.pg2,  row.pg3,  row.pg4,  row.pg5,  row.pg6,  row.pg7,  row.pg8,  row.pg9,
        row.pg10, row.pg11, row.pg12, row.pg13, row.pg14, row.pg15, row.pg16, row.pg17, row.pg18, row.pg19,
        row.pg20, row.pg21, row.pg22, row.pg23, row.pg24, row.pg25, row.pg26, row.pg27, row.pg28, row.pg29};
    for (int slot = 0; slot < directions_of_a_group; ++slot)
        if (!initDistriDir(rg, group, slot, groups[slot])) return false;
    // The contexts come last, so a row refused for its directions or for want of an equipment
    // number has not taken one.
    return InitRgTermCom(group, rg) && take_contexts(group, rg);
}

void load_group(const rg_table &row) {
    const int rg = row.log_num;
    if (!ACD_ReceGroupNum(rg)) return report_row("TAB_RG", "Inval WQ lognum", rg);
    if (ACD_ReceGroup(rg)) return report_row("TAB_RG", "Pt dble def", rg);
    auto *group = newtel<typ_rg>();
    if (group == nullptr) return report_no_memory("TAB_RG", rg + 9000);
    // No table points to the group yet, so it can be freed without leaving a pointer behind.
    if (!build_group(row, *group)) return freetel(group);
    pt_tab_rg[rg] = group;
    tabneph[group->neqt] = group;
}

}  // namespace

void initRgGroup() {
    // Must be emptied before the rows are read, or a second load would refuse its groups as
    // defined twice.
    pt_tab_rg = {};
    tab_rgNeqt.reset();
    create_spare_group();
    rg_table row;
    load_rows(row, "TAB_RG", [&] { load_group(row); });
}

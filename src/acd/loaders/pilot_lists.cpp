/*
 * Reads the small tables around the pilots: emergency lists, the one common record, wait
 * descriptors and trunk group limits. The first three kinds live in global tables, which their
 * steps reset before they read, so a repeated load starts from nothing. The limits hang on the
 * pilots instead and can be loaded only once those exist. The emergency lists have to come before
 * the pilots, which look up their lists while they are loaded.
 */
#include "acd/loaders/pilot_lists.h"

#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/tables.h"
#include "base/byte.h"
#include "schema/call_distribution.h"
#include "trunks/trunk_groups.h"

namespace {

void load_emergency_list(const emer_table &row) {
    const int number = row.list_id;
    if (!pt_tab_pil_emer_list.contains(number)) return report_row("EMER", "Inval Emer id", number);
    emergency_list *&list = pt_tab_pil_emer_list[number];
    if (list != nullptr) return report_row("EMER", "Emer dble def", number);
    list = newtel<emergency_list>();
    if (list == nullptr) return report_no_memory("EMER", number + 1000);
    list->name = row.name;
    list->active = low_bit(row.state);
}

void load_emergency_pilot(const emerlist_table &row) {
    const int number = row.list_id;
    if (!pt_tab_pil_emer_list.contains(number)) return report_row("EMER", "Invali Emer id", number);
    emergency_list *list = pt_tab_pil_emer_list[number];
    if (list == nullptr) return report_row("EMERLIST", "pt_tab[id] notdef", number);
    // The pilot is not looked up, since the pilots are loaded after the lists;
    // find_emergency_lists matches them by this key later.
    append_box(list->pilot_list, new_box(row.pi_id), "EMERLIST", number + 1000);
}

wait_step step_of(std::int32_t ewt, const char *number, played_guide guide, int cut) {
    return {guide, conv_char_en_mcdu(number), cut == 1, ewt};
}

void load_descriptor(const tab_wtd_table &row) {
    const int number = row.wtd_id;
    if (!ACD_WtdNum(number)) return report_row("TAB_WTD", "Inval wtd", number);
    // WtdNb counts accepted rows, repeats included. With 199 as the highest index, 200 rows pass
    // and the 201st is refused even if it would replace a descriptor.
    if (WtdNb > pt_tab_wtd.highest()) return report_row("TAB_WTD", "Too much wtd", number);
    wait_descriptor *&descriptor = pt_tab_wtd[number];
    if (descriptor == nullptr) descriptor = newtel<wait_descriptor>();
    if (descriptor == nullptr) return report_no_memory("TAB_WTD");
    wait_descriptor &steps = *descriptor;
    steps[1] = step_of(row.ewt1, row.add1, {row.gu1, row.timer1, row.diffnb1}, row.cut1);
    steps[2] = step_of(row.ewt2, row.add2, {row.gu2, row.timer2, row.diffnb2}, row.cut2);
    steps[3] = step_of(row.ewt3, row.add3, {row.gu3, row.timer3, row.diffnb3}, row.cut3);
    steps[4] = step_of(row.ewt4, row.add4, {row.gu4, row.timer4, row.diffnb4}, row.cut4);
    steps[5] = step_of(row.ewt5, row.add5, {row.gu5, row.timer5, row.diffnb5}, row.cut5);
    steps[6] = step_of(row.ewt6, row.add6, {row.gu6, row.timer6, row.diffnb6}, row.cut6);
    ++WtdNb;
}

void load_limit(const trkg_lim_table &row) {
    const int pilot = row.pil_id, group = row.trk_grp_id;
    if (!ACD_PiloGroupNum(pilot)) return report_row("TRKG_LIM", "Inval pil lognum", pilot, group);
    if (!ACD_PiloGroup(pilot)) return report_row("TRKG_LIM", "Pil not init", pilot, group);
    // The trunk group is merely tested for existence; the limit is kept with the pilot, under the
    // number of the group.
    if (record_at(faisceaux, group) == nullptr) return report_row("TRKG_LIM", "Trk not init", pilot, group);

    const bool distributed = IsADistributedTrunkGroup(group);
    // The list holds both types by their base, so `distributed` is stored with the limit to tell
    // which of the two was made.
    PiTrkgLim *limit = distributed ? new_box<PiDisTrkgLim>(group) : new_box<PiTrkgLim>(group);
    // append_box has freed a box that it refused, so nothing may be written to `limit` after a
    // failure.
    if (!append_box(pilot_record(pilot).trunk_limits, limit, "TRKG_LIM", group + 3000)) return;
    limit->percent = row.percent;
    limit->distributed = distributed;
}

}  // namespace

void initEmergency() {
    pt_tab_pil_emer_list = {};
    emer_table list;
    load_rows(list, "EMER", [&] { load_emergency_list(list); });
    emerlist_table member;
    load_rows(member, "EMERLIST", [&] { load_emergency_pilot(member); });
}

void initCCDCom() {
    pt_tab_ccdcom = nullptr;
    ccdcom_table row;
    int seen = 0;
    const int rows = load_rows(row, "CCDCOM", [&] {
        // The first row is taken; a second or later one is reported and changes nothing.
        if (++seen > 1) return report_row("CCDCOM", "Two rec");
        pt_tab_ccdcom = newtel<ccd_common>();
        if (pt_tab_ccdcom == nullptr) return report_no_memory("CCDCOM");
        *pt_tab_ccdcom = {row.appli_id, row.last_key_id, row.last_cnx_id};
    });
    if (rows == 0) report_row("CCDCOM", "No Record");
}

void initWtd() {
    pt_tab_wtd = {};
    WtdNb = 0;
    tab_wtd_table row;
    load_rows(row, "TAB_WTD", [&] { load_descriptor(row); });
}

void initACDV2Limitation() {
    trkg_lim_table row;
    load_rows(row, "TRKG_LIM", [&] { load_limit(row); });
}

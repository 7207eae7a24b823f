/*
 * Makes a record for each row of ATT_GRP, with its distribution files and its set of entities, and
 * later decides which consoles show the lists of waiting calls. That decision reads the members of
 * the group and `tabopc`, so it is only useful once the consoles have been loaded.
 */
#include "attendant/consoles/group_loader.h"

#include <utility>

#include "attendant/attendant_groups.h"
#include "attendant/attendants.h"
#include "attendant/consoles/distribution_files.h"
#include "base/byte.h"
#include "base/call_events.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/attendants.h"

namespace {

// False ends the table.
bool load_group(const att_grp_table &row) {
    // A reference to the table entry, so the new record is in `tb_gpe_ope` at once. `init_att_grp`
    // looks for it there, and empties the entry again if it fails.
    att_group *&group = tb_gpe_ope[row.networkId];
    group = newtel<att_group>();
    if (group == nullptr || !init_att_grp(row.networkId)) {
        report_no_memory("ATT_GRP");
        return false;
    }
    group->grpName = row.grpName.c_str();
    group->maxCalls = row.maxCalls;
    group->nightOvf = conv_char_en_mcdu(row.nightOvf);
    group->dayOvf = conv_char_en_mcdu(row.dayOvf);
    group->forward1Ovf = conv_char_en_mcdu(row.forward1Ovf);
    group->forward2Ovf = conv_char_en_mcdu(row.forward2Ovf);
    group->overload_prg = byte(row.overload_prg);
    group->start_ring = byte(row.start_ring);
    group->stop_ring = byte(row.stop_ring);
    group->seuil_next_call = byte(row.seuil_next_call);
    return true;
}

}  // namespace

bool init_att_grp(int number) {
    cdt_entry &entry = tb_distri_cdt[first_group_cdt + number];
    entry.state = 0;
    entry.group = number;
    att_group &group = *tb_gpe_ope[number];
    for (int type = 0; type < group_call_types; ++type) group.files[type] = get_att_grp_files(number, type);
    if (group.entities.allocate(0, currMaxEntity - 1)) return true;
    // The entry is set to null as the record is freed, so no pointer to freed memory stays in the
    // table.
    freetel(std::exchange(tb_gpe_ope[number], nullptr));
    return false;
}

void ini_att_grp() {
    tb_gpe_ope = {};
    att_grp_table row;
    load_rows(
        row, "ATT_GRP", [&] { return load_group(row); },
        [&] { sgnalinc_longjmp("ATT_GRP", "networkid", row.networkId); });
}

void ini_QDW_lst_grp(int number) {
    constexpr int list_features[] = {10, 11};
    const att_group *group = tb_gpe_ope[number];
    if (group == nullptr) return;
    // The threshold itself still counts as small: with `seuil_next_call` 3, three consoles present
    // show the lists and four do not.
    const bool shown = nb_ope_pres_in_grp(number) <= group->seuil_next_call;
    for (int member = 0; member < max_consoles; ++member) {
        att_console *console = tabopc[member];
        if (console == nullptr || !group->consoles[member]) continue;
        // The choice is recorded for each console of the group, but only those with `with_qdw` are
        // also told on the device.
        console->qdw_lists.fill(shown);
        if (!console->with_qdw) continue;
        for (const int feature : list_features) KTXA_DeviceFeature(1, shown, feature, console->neqt);
    }
}

void ini_QDW_lst() {
    for (int group = 0; group < max_attendant_groups; ++group) ini_QDW_lst_grp(group);
}

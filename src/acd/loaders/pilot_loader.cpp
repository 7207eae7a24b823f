/*
 * Builds the pilots from TAB_PIL, one record to a row. load_pilot copies the columns, links the
 * emergency lists, joins the resource groups, takes three source contexts and only then enters the
 * pilot in pt_tab_pil, so a row that fails on the way leaves no pilot there. The emergency lists
 * and the resource groups must be loaded before, for both are looked up here. Beside the pilots
 * the stock of destination contexts grows, by up to ten for a pilot and up to fifty more at the
 * end.
 */
#include "acd/loaders/pilot_loader.h"

#include <algorithm>

#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/pilots.h"
#include "acd/resource_groups.h"
#include "acd/rules/rule_engine.h"
#include "base/byte.h"
#include "base/trace.h"
#include "schema/call_distribution.h"

namespace {

// Goes with the report of a row for which there is no memory.
int without_memory(int pilot) { return pilot + 6000; }

void copy_columns(const pilot_table &row, typ_pil &pilot) {
    pilot.name = row.name;
    pilot.numan = conv_char_en_mcdu(row.numan);
    pilot.adr_vm = conv_char_en_mcdu(row.adr_vm);
    pilot.rule_number = byte(row.rule_number);
    pilot.forward = row.forward == 1;
    pilot.forward_rule = row.forward_rule == 1;
    pilot.closer_rule = row.closer_rule == 1;
    pilot.on_forward = {{row.forward_gn, row.forward_gn_timer, row.forward_gn_diffnb},
                        conv_char_en_mcdu(row.forward_ad)};
    pilot.on_closing = {{row.closer_gn, row.closer_gn_timer, row.closer_gn_diffnb},
                        conv_char_en_mcdu(row.closer_ad)};
    pilot.on_emergency = {{row.emer_gn, row.emer_gn_timer, row.emer_gn_diffnb},
                          conv_char_en_mcdu(row.emer_ad)};

    // The columns hold hundredths, so 150 becomes 1.5; the float divisor keeps the fraction.
    pilot.k1 = row.k1 / 100.0F;
    pilot.k2 = row.k2 / 100.0F;
    pilot.prio_transf = row.prio_transf == 1;
    pilot.rac_dissua = row.rac_dissua == 1;
    pilot.business_code = row.business_code == 1;
    pilot.rac_block = row.rac_block == 1;
    pilot.autabc_local = row.autabc_local == 1;
    pilot.taxfsda = row.taxfsda == 1;
    pilot.routing_flag = row.routing_flag == 1;
    pilot.trf_all_allowed = row.trf_all_allowed == 1;
    pilot.transf_sup = row.transf_sup == 1;
    pilot.catcon = byte(row.catcon);
    pilot.digit_nb = byte(row.digit_nb);
    pilot.langage = byte(row.langage);
    pilot.catexpl = byte(row.catexpl);
    pilot.catext = byte(row.catext);
    pilot.cattax = byte(row.cattax);
    pilot.Public_Rerout = byte(row.Public_Rerout);
    pilot.cat_robinet = byte(row.cat_robinet);
    pilot.inter_gn = row.inter_gn;
    pilot.hold_on_gn = row.hold_on_gn;
    pilot.transac_timer = row.transac_timer;
    pilot.treposa = row.treposa;
    pilot.twrapup = row.twrapup;
    pilot.entity = row.entity;
    pilot.centfrais = row.centfrais;
}

// A pilot that a list names twice has it twice, as far as there is room.
void find_emergency_lists(int number, typ_pil &pilot) {
    for (int list = 0; list <= pt_tab_pil_emer_list.highest(); ++list) {
        const emergency_list *listed = pt_tab_pil_emer_list[list];
        if (listed == nullptr) continue;
        // One active list is enough to set `emergency`; an inactive one is linked without setting
        // it. Once the pilot has no room left, further lists are passed over without a report and
        // their state does not count.
        for (const Box &member : listed->pilot_list)
            if (member.key == number && !pilot.emergency_lists.full() &&
                append_box(pilot.emergency_lists, new_box(list), "TAB_PIL", without_memory(number)))
                pilot.emergency |= listed->active;
    }
}

bool init_pilot_direction(int slot, int number, const char *group_number, typ_pil &pilot) {
    if (sup_blank(group_number).empty()) return true;
    const int rg = Rg_Number(group_number);
    // A number that is no resource group, or a group the pilot already uses, costs the whole pilot
    // and not just the slot.
    if (!ACD_ReceGroup(rg) || !RgNotYetUse(&pilot, rg)) {
        report_row("TAB_PIL", "Inval queue", number, slot);
        return false;
    }
    pilot.rg_slots[slot] = static_cast<std::int16_t>(rg);
    return true;
}

// A virtual group stands alone, or with one of the other virtual type.
bool mixes_virtual_groups(const typ_pil &pilot) {
    const auto count = [&](auto test) {
        return std::count_if(pilot.rg_slots.begin(), pilot.rg_slots.end(), test);
    };
    const auto used = count([](int rg) { return rg != -1; });
    const auto queues = count(ACD_IsVirtualQueue), rooms = count(ACD_IsVirtualWaitingRoom);
    // A queue with a waiting room passes, since `used` is 2 and so is the sum. A queue with an
    // ordinary group fails, 2 against 1, and so do two queues.
    return queues + rooms > 0 && (queues > 1 || rooms > 1 || used > queues + rooms);
}

bool join_groups(const pilot_table &row, typ_pil &pilot) {
    const int number = row.pi_id;
    const char *const groups[groups_of_a_pilot] = {
        row.rg0,  row.rg1,  row.rg2,  row.rg3,  row.rg4,  row.rg5,  row.rg6,  row.rg7,  row.rg8,  row.rg9,
        row.rg10, row.rg11, row.rg12, row.rg13, row.rg14, row.rg15, row.rg16, row.rg17, row.rg18, row.rg19};
    // Tests all slots before the first group is told of the pilot, so a wrong slot leaves nothing
    // behind in the groups.
    for (int slot = 0; slot < groups_of_a_pilot; ++slot)
        if (!init_pilot_direction(slot, number, groups[slot], pilot)) return false;
    if (mixes_virtual_groups(pilot)) {
        report_row("TAB_PIL", "Queue+VirtQueue", number);
        return false;
    }
    // Stops at the first group whose list cannot take the pilot; the groups after it are not
    // touched.
    return std::all_of(pilot.rg_slots.begin(), pilot.rg_slots.end(), [number](int rg) {
        return rg == -1 ||
               append_box(resource_group(rg).pilot_list, new_box(number), "TAB_PIL", without_memory(number));
    });
}

bool take_contexts(int number, typ_pil &pilot) {
    const auto take = [&](pilot_diversion &diversion, context_kind kind) {
        // The context is taken even when the diversion has no number; its dialog is then not
        // declared. pilot.numan must have been copied by now.
        diversion.context = take_source_context(kind, number, pilot.numan, diversion.number);
        return diversion.context != nullptr;
    };
    if (take(pilot.on_forward, pilot_forwarding_context) && take(pilot.on_closing, pilot_closing_context) &&
        take(pilot.on_emergency, pilot_emergency_context))
        return true;
    report_no_memory("TAB_PIL", number + 4000);
    return false;
}

void add_destination_contexts(int count, int info) {
    for (int i = 0; i < count; ++i) {
        const bool room = ptCtxManager->CanAllocateDesCtx();
        Trace("CanAllocate=%d\n", room);
        // Having no more room is a normal end and goes unreported; an allocation that fails
        // although there is room is reported.
        if (!room) return;
        if (ptCtxManager->AllocateNewDesCtx() == nullptr) return report_no_memory("TAB_PIL", info);
    }
}

void load_pilot(const pilot_table &row) {
    constexpr int contexts_of_a_pilot = 10;
    const int number = row.pi_id;
    if (!ACD_PiloGroupNum(number)) return report_row("TAB_PIL", "Inval pil lognum", number);
    if (ACD_PiloGroup(number)) return report_row("TAB_PIL", "Pil dble def", number);
    auto *pilot = newtel<typ_pil>();
    if (pilot == nullptr) return report_no_memory("TAB_PIL", without_memory(number));

    copy_columns(row, *pilot);
    pilot->dyn_state = pilot->forward ? PI_FORWARDED : PI_OPEN;
    find_emergency_lists(number, *pilot);
    // The groups come first, so a pilot with a wrong group uses up no context. On failure the
    // boxes of the emergency lists go before the pilot that holds them.
    if (!join_groups(row, *pilot) || !take_contexts(number, *pilot)) {
        pilot->emergency_lists.DeleteAllBoxes();
        return freetel(pilot);
    }
    add_destination_contexts(contexts_of_a_pilot, number + 5000);
    pt_tab_pil[number] = pilot;
    Prim_Rule_Removal(number);
}

}  // namespace

void initPilot() {
    constexpr int spare_contexts = 50;
    pt_tab_pil = {};
    pilot_table row;
    int last_pilot = 0;
    const int rows = load_rows(row, "TAB_PIL", [&] {
        // Kept before the row is tested, so a refused pilot counts too: if the last row has pilot
        // 20, the info below is 7020. An empty table gives 7000.
        last_pilot = row.pi_id;
        load_pilot(row);
    });
    // A negative result of the reading adds no spare contexts, while an empty table does.
    if (rows >= 0) add_destination_contexts(spare_contexts, last_pilot + 7000);
}

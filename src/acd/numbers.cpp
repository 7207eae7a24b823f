// From a directory number to the object that it designates, then the free places in tables, then where an
// object is used, which the management asks before it deletes one, and the directions of primary rules.
#include "acd/numbers.h"

#include <algorithm>
#include <string>

#include "acd/agent_data.h"
#include "acd/events.h"
#include "acd/operator_kinds.h"
#include "base/byte.h"
#include "translator/abbreviated_resolution.h"
#include "translator/number_classes.h"
#include "translator/translators.h"
#include "trunks/trunk_groups.h"

namespace {

// Both give the index of a number of a class, else -1. For the first the plan must have used every digit.
int index_of_whole(const char *text, const number_class &kind) {
    // Blanks go first, because the length of what is left is compared with the digits the plan
    // used: where 7300 is a group, "73001" keeps a fifth digit that the plan does not use and
    // gives -1.
    const std::string number = sup_blank(text);
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number.c_str());
    return kind(status) && status.digits == number.size() ? status.info : -1;
}
int index_of(const char *text, const number_class &kind) {
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(sup_blank(text).c_str(), 1);
    return kind(status) ? status.info : -1;
}

const poste_tel *subscriber(int nulog) { return nulog < currMaxUser ? find_station(nulog) : nullptr; }

// Leaves the index alone when nothing matches, so the caller's earlier value stays in it.
bool give_index(bool matches, std::int16_t *index, const c_Tsl_Tsl_Status &status) {
    if (matches) *index = status.info;
    return matches;
}

// Some record of a table of pointers passes a test.
template <class Table, class Test>
bool any_record(const Table &table, Test test) {
    // Empty places are null and are passed over, so the test gets a real record.
    return std::any_of(table.begin(), table.end(), [&](auto *record) { return record && test(*record); });
}

template <class Change>
bool change_all_tables(int pilot, Change change) {
    if (!ACD_PiloGroupNum(pilot)) return false;
    // Only the range was tested above. A pilot in range without rules is a success with nothing to
    // change.
    if (pt_tab_pi_rule[pilot] == nullptr) return true;
    for (PiRuleBox &rule : *pt_tab_pi_rule[pilot])
        if (!change(&rule.norm_dir) || !change(&rule.gfor_dir) || !change(&rule.bloc_dir)) return false;
    return true;
}

}  // namespace

pilot_role ACD_GetPilotRole(int pilot) {
    if (!ACD_PiloGroup(pilot)) return pilot_without_group;
    int groups = 0;
    bool queue = false, room = false;
    for (const int rg : pilot_record(pilot).rg_slots) {
        groups += rg != -1;
        queue |= ACD_IsVirtualQueue(rg);
        room |= ACD_IsVirtualWaitingRoom(rg);
    }
    if (groups == 0) return pilot_without_group;
    // Each flag adds 0 or 1, however many groups set it. A virtual queue and a virtual room give 2
    // == 1 + 1, a virtual pilot; two virtual queues give 2 against 1, an ordinary one.
    return groups == queue + room ? virtual_pilot : ordinary_pilot;
}

int Rg_Number(const char *number) { return index_of_whole(number, mcdu_rg); }
int Pg_Number(const char *number) { return index_of_whole(number, mcdu_pg); }
int Pi_Number(const char *number) { return index_of(number, mcdu_pilot); }

int ACD_PgAg(const char *number) {
    const int pg = Pg_Number(number);
    // A pg of -1 needs no test of its own: its kind is pg_none, as for a group that does not
    // exist, and is_agent_group has to refuse that.
    return is_agent_group(ACD_PgGroupType(pg)) ? pg : -1;
}

int Superv_Number(const char *number) {
    const int nulog = index_of_whole(number, mcdu_CH_local);
    return subscriber(nulog) != nullptr && ACD_IsSuperv(nulog) ? nulog : -1;
}

int Private_Number(const char *number, int station) {
    const int nulog = index_of(number, mcdu_CH_local);
    const poste_tel *record = subscriber(nulog);
    if (record == nullptr) return -1;
    return nulog == station || record->zd.typ_acd == acd_none || ACD_IsProACD(nulog) ? nulog : -1;
}

bool appel_processing_group(std::int16_t *pg, const BTYRQ_abpqmcdu_TA1D &number) {
    *pg = -1;
    return mcdu_pg(Tsl->Tsl_CH_Number(number), pg);
}

bool ACD_IsAPilotNetworkPfx(const BTYRQ_abpqmcdu_TA1D &number, BTYRQ_abpqmcdu_TA1D *network_number) {
    const std::string dialled = conv_mcdu_en_char(number);
    std::string final;
    const c_Tsl_Tsl_Status status = DepackNumAbr(dialled.c_str(), final);
    if (!mcdu_network(status)) return false;
    // An abbreviated number unpacks to other digits, so final differs and network_number keeps the
    // caller's value. The copy comes before the pilot test, so it may be made although the answer
    // is false.
    if (network_number != nullptr && final == dialled) *network_number = number;
    return status.ext3 == remote_pilot;
}

bool appel_called_filt(std::int16_t *filter, const c_Tsl_Tsl_Status &status) {
    return give_index(status.type == tsl_called_filter, filter, status);
}
bool appel_pilot_stat(std::int16_t *number, const c_Tsl_Tsl_Status &status) {
    // The subtype counts only together with tsl_local; the same value under another type means
    // something else.
    return give_index(status.type == tsl_local && status.subtype == local_statistics_pilot, number, status);
}
bool appel_pilot(std::int16_t *pilot, const c_Tsl_Tsl_Status &status) {
    return give_index(status.type == tsl_local && status.subtype == local_pilot, pilot, status);
}

int ACD_GetFirstRgNeqtFree() {
    for (int place = 0; place < resource_groups; ++place) {
        if (tab_rgNeqt[place]) continue;
        tab_rgNeqt.set(place);
        // Three runs, with the numbers of other processes between them.
        int start = 443;
        // Places 0 to 49 give 443 to 492, 50 to 99 give 502 to 551, and from 100 on they start at
        // 554: place 120 becomes 454 + 120 = 574. The later test overrides the earlier, so their
        // order matters.
        if (place >= 50) start = 452;
        if (place >= 100) start = 454;
        return acd_process_neqt(start + place);
    }
    return -1;
}

int ACD_LookForPlaceInBitmap(int kind) {
    const number_slots *slots = nullptr;
    if (kind == pg_forwarding) slots = &FOR_Bitmap;
    if (kind == pg_rerouting) slots = &RE_Bitmap;
    if (kind == pg_remote) slots = &REM_Bitmap;
    // Any other kind leaves slots null and skips the loop. The place found is not reserved: until
    // its slot is filled, a second call gives the same one.
    for (int place = 0; slots != nullptr && place <= slots->highest(); ++place)
        if ((*slots)[place].digits == number_slot::unused) return place;
    return -1;
}

bool PgNotYetUse(const typ_rg *record, int pg) {
    return record != nullptr && std::ranges::count(record->pg_slots, pg) == 0;
}
bool RgNotYetUse(const typ_pil *record, int rg) {
    return record != nullptr && std::ranges::count(record->rg_slots, rg) == 0;
}

bool IsRGDirListOk(std::int16_t *bad_pg) {
    *bad_pg = -1;
    for (const typ_rg *group : pt_tab_rg) {
        if (group == nullptr) continue;
        for (const std::int16_t pg : group->pg_slots) {
            if (pg == -1 || ACD_ProcGroup(pg)) continue;
            *bad_pg = pg;
            return false;
        }
    }
    return true;
}

bool UsedForPilotStat(int pilot) {
    return any_record(pt_tab_pilStat, [pilot](const statistics_pilot &record) {
        std::int16_t found;
        // The record holds digits and no index, so they are translated at each question. The index
        // is read only after mcdu_pilot has said yes, hence the order of the two tests.
        return mcdu_pilot(conv_mcdu_en_char(record.pil_ovfl).c_str(), &found) && found == pilot;
    });
}

bool IsCallProfUsed(int profile) {
    // The range comes first, so that a number outside the table is not in use even if some record
    // holds that same value.
    return ACD_CallProfNumber(profile) &&
           any_record(pt_tab_pilStat, [=](const statistics_pilot &p) { return p.call_profile == profile; });
}

bool IsSkillDefinedInSkillDom(int domain) {
    return any_record(pt_tab_skill, [domain](const skill_record &skill) { return skill.domain == domain; });
}

bool IsSkillUsed(int skill) {
    const auto has_it = [skill](const auto &holder) { return holder.skills.Get(skill) != nullptr; };
    const auto operator_has_it = [&](int nulog) {
        // The table of agent numbers can hold -1 for an unused one; ACD_IsOperatorISM has to turn
        // it away before agent_data is asked.
        return ACD_IsOperatorISM(nulog) && has_it(agent_data(nulog));
    };
    return std::ranges::any_of(corresp_table, operator_has_it) || any_record(pt_tab_call_profile, has_it);
}

bool First_Secondary_Rule(int rule) {
    // The rule exists and all other places are null. Without the first half, any number would pass
    // while a single rule exists.
    return record_at(pt_tabSecRule, rule) != nullptr &&
           std::ranges::count(pt_tabSecRule, nullptr) == secondary_rules - 1;
}

int Look_for_rg_sec_index(int pg, int last_rg) {
    int place = -1;
    if (!ACD_ProcGroupNum(pg)) return place;
    // Counting starts from -1, so the first direction has place 0. With directions from groups 1
    // and 3, a last_rg of 0 gives -1, 2 gives 0 and 3 gives 1. A last_rg past the table ends at
    // its border.
    for (int rg = 0; rg <= last_rg && ACD_ReceGroupNum(rg); ++rg) place += tabSecDir[rg][pg] != -1;
    return place;
}

bool IsADistributedTrunkGroup(int group) {
    const donfais *record = record_at(faisceaux, group);
    return record != nullptr && record->node == every_node;
}

bool ACD_Init_tabSecondaryDir(typSecRule *rules) {
    if (rules != nullptr) *rules = {};
    return rules != nullptr;
}

bool ACD_AddPrimDirState(int rg, typ_PiRule *table, float weight, int priority, bool dir_closed,
                         bool main_dir) {
    // A missing or full table is found before new_box is called, so no box is made that has no
    // place to go.
    PiRgBox *box = table == nullptr || table->rg_list.full() ? nullptr : new_box<PiRgBox>(rg);
    if (box == nullptr) return false;
    const typ_rg *group = record_at(pt_tab_rg, rg);
    box->weight = weight;
    box->priority = byte(priority);
    // A group that does not exist counts as closed.
    box->rg_closed = group == nullptr || group->man_closed || group->sec_closed;
    box->dir_closed = dir_closed;
    box->main_dir = main_dir;
    return table->rg_list.Insert(box);
}

bool ACD_SuppPrimDirState(int rg, typ_PiRule *table) {
    PiRgBox *box = table == nullptr ? nullptr : table->rg_list.Get(rg);
    if (box == nullptr) return false;
    // Out of the list first, then freed; the other way round the list would still lead to freed
    // memory.
    table->rg_list.Suppress(box);
    freetel(box);
    return true;
}

bool ACD_AddPrimDir(int pilot, int rg) {
    return change_all_tables(pilot, [rg](typ_PiRule *table) {
        return ACD_AddPrimDirState(rg, table, 0, lowest_direction_priority, true, true);
    });
}

bool ACD_SuppPrimDir(int pilot, int rg) {
    // A table that lacks the direction counts as a failure, so the tables after it keep theirs.
    return change_all_tables(pilot, [rg](typ_PiRule *table) { return ACD_SuppPrimDirState(rg, table); });
}

/*
 * Lends keys of a set to call distribution while an operator is logged on. A constant table for
 * each kind of set names the keys, and for_each_key walks it, handing the operator's key record
 * and a place in his key_save to save, program or restore. Saving has to come before programming,
 * which overwrites the key, and restoring before key_save is cleared. Log_On_Init_Tou_Prog and
 * take_operator_keys both lead to take_keys_of, which picks the table by the type of the set.
 */
#include "acd/agents/operator_keys.h"

#include <algorithm>
#include <span>

#include "acd/agent_data.h"
#include "acd/agents/line_numbers.h"
#include "acd/agents/log_on.h"
#include "base/byte.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "terminals/keys/keys.h"
#include "terminals/set_traits.h"
#include "terminals/stations/sub_devices.h"

namespace {

// A key that is taken, its function there, and its place in `key_save`.
struct operator_key {
    std::uint8_t key, function, saved_as;
    // A key with only_free is taken only if ACD_IsKeyAffected finds it empty, and then a mark is
    // saved instead of its content. One with only_extended is passed over unless the operator's
    // typterm_mao is extended_set.
    bool only_free = false, only_extended = false;
};
using layout = std::span<const operator_key>;
constexpr operator_key kkwe_keys[] = {{1, 22, 1}, {3, 2, 3}, {5, 4, 5}, {6, 3, 6}};
constexpr operator_key kkwe_3g_keys[] = {{5, 4, 5}, {6, 3, 6}, {7, 13, 7}, {8, 22, 8}};
constexpr operator_key j331_keys[] = {
    {24, 2, 1}, {21, 22, 5}, {19, 9, 3, true}, {22, 21, 6, true, true}, {23, 20, 7, true, true}};
// A function has the same place in key_save here as in the J331 table, though its key may differ:
// function 9 is saved at 3 from key 24 here and from key 19 there. Log-off must therefore use the
// table of the log-on.
constexpr operator_key j332_keys[] = {
    {21, 22, 5}, {22, 21, 6, true, true}, {23, 20, 7, true, true}, {24, 9, 3, true, true}};

// The type that leaves more keys to call distribution.
constexpr typterm extended_set = ip_qev_color_set;
// The saved status of a key that was empty and has been taken.
constexpr std::uint8_t was_taken = 1;

layout kkwe_layout(bool full_3g) { return full_3g ? layout(kkwe_3g_keys) : kkwe_keys; }

const poste_tel *set_under(const poste_tel &agent) { return find_station(agent.zd.nulog_logag); }

// Calls `action` with the operator's record, each key of the layout that he has, and its place in `key_save`.
template <class Action>
void for_each_key(int nulog, layout keys, Action action) {
    typ_spe_ag &agent = agent_data(nulog);
    const zdpost_tel &zd = ptdopost[nulog]->zd;
    if (zd.pt_rall == nullptr) return;
    for (const operator_key &key : keys)
        if (zd.pt_rall->typtou.contains(key.key) && (!key.only_extended || zd.typterm_mao == extended_set))
            action(*zd.pt_rall, key, agent.key_save[key.saved_as]);
}

void save(const ralpost &record, const operator_key &key, saved_key &saved) {
    saved = {record.typtou[key.key], record.infotou[key.key]};
}

void program(ralpost &record, const operator_key &key, saved_key &) {
    set_special_key(&record, key.key, key.function, true);
}

// Whether a key still is what log-on made of it. A number that the user has put there leaves the function in
// its record.
bool is_still_taken(const ralpost &record, const operator_key &key) {
    return (record.typtou[key.key] & ~locked_key) == special_key &&
           record.infotou[key.key].genrtou == key.function;
}

void restore(ralpost &record, const operator_key &key, const saved_key &saved) {
    if (!key.only_free) {
        record.typtou[key.key] = saved.status;
        record.infotou[key.key] = saved.record;
    } else if (saved.status == was_taken && is_still_taken(record, key)) {
        record.typtou[key.key] = number_key + locked_key;
        record.infotou[key.key].genrtou = 0;
    }
}

void log_on(int nulog, layout keys) {
    // Clears old marks first: a key passed over below writes nothing, so a was_taken from an
    // earlier log-on could let restore empty it.
    ResetOperatorKeySave(nulog);
    for_each_key(nulog, keys, [nulog](ralpost &record, const operator_key &key, saved_key &saved) {
        if (key.only_free && ACD_IsKeyAffected(nulog, key.key)) return;
        // An empty key needs no copy, only the mark. For key 19 of a J331 set, key_save[3].status
        // becomes 1; at log-off restore sees the 1 and function 9 and makes key 19 a locked number
        // key with function 0.
        if (key.only_free)
            saved.status = was_taken;
        else
            save(record, key, saved);
        program(record, key, saved);
    });
}

void log_off(int nulog, layout keys) {
    for_each_key(nulog, keys, restore);
    ResetOperatorKeySave(nulog);
}

void take_keys_of(const zdpost_tel &set, bool is_kkwe, int nulog) {
    if (is_kkwe) {
        SaveOperatorKeys(nulog);
        PutSpecialKKWEKeys(nulog);
    }
    if (set.typterm_set == xj2_set) ACD_LogOnJ331Keys(nulog);
    if (set.typterm_set == xj2_3g_set) ACD_LogOnJ332Keys(nulog);
}

}  // namespace

bool ACD_IsKeyAffected(int nulog, int key) {
    const ralpost *record = ptdopost[nulog]->zd.pt_rall;
    key %= 100;
    if (record == nullptr || !record->typtou.contains(key)) return true;
    return (record->typtou[key] & ~locked_key) != number_key || record->infotou[key].nbdig != 0;
}

int first_key_JQBis(typterm type) {
    return has_flag(type, has_agent_keys) ? Number_Keys_Without_AOM(type) : 0;
}

int operator_keys_of_module(int type) { return type == aom_16_keys ? 0 : infoKeyNumber(type); }

void CheckNbKeysBis(int neqt) {
    poste_tel *station = station_on(neqt);
    if (station == nullptr || station->zd.pt_rall == nullptr) return;
    int keys = first_key_JQBis(station->zd.typterm);
    if (const int first = getTabJqTypInd(neqt); first != -1) {
        for (const typ_device place : {device_aom_1, device_aom_2, device_aom_3}) {
            const jq_device &module = tab_jq_typ[first + place];
            if ((module.flags & device_present) != 0 && module.neqt != no_device)
                keys += operator_keys_of_module(module.type);
        }
    }
    ralpost &record = *station->zd.pt_rall;
    // The count serves as an index into the key table here, so one beyond the record leaves
    // keys_in_use as it was; the resizing below still gets the full count.
    if (record.typtou.contains(keys)) record.keys_in_use = byte(keys);
    ACD_Resize_Multikeys(&station->zd, keys);
}

bool USA_KKWE_Full_3G(int nulog) {
    const poste_tel *set = set_under(*ptdopost[nulog]);
    return country == united_states && set != nullptr && isJQ_KKWE_3G(set->zd.typterm_set) &&
           set->zd.pt_rall != nullptr && set->zd.pt_rall->ralbit[third_generation_bit];
}

bool IsFreeKKWEkey(int key, bool full_3g) {
    // Key 1 is taken in the ordinary layout and not in the full 3G one, key 7 the other way round.
    return key >= 1 && key <= Number_Keys_Without_AOM(kkwe_set) &&
           std::ranges::count(kkwe_layout(full_3g), key, &operator_key::key) == 0;
}

void ResetOperatorKeySave(int nulog) { agent_data(nulog).key_save = {}; }

// Saving, programming and restoring each work out the layout anew from the set under the operator,
// so nulog_logag must still lead to the same set when the keys are restored. Without a set the
// ordinary layout applies.
void SaveOperatorKeys(int nulog) { for_each_key(nulog, kkwe_layout(USA_KKWE_Full_3G(nulog)), save); }
void PutSpecialKKWEKeys(int nulog) { for_each_key(nulog, kkwe_layout(USA_KKWE_Full_3G(nulog)), program); }
void RestoreOperatorKeys(int nulog) { for_each_key(nulog, kkwe_layout(USA_KKWE_Full_3G(nulog)), restore); }

void ACD_LogOnJ331Keys(int nulog) { log_on(nulog, j331_keys); }
void ACD_LogOnJ332Keys(int nulog) { log_on(nulog, j332_keys); }
void ACD_LogOffJ331Keys(int nulog) { log_off(nulog, j331_keys); }
void ACD_LogOffJ332Keys(int nulog) { log_off(nulog, j332_keys); }

void Log_On_Init_Tou_Prog(int neqt) {
    const poste_tel *agent = station_on(neqt);
    if (agent == nullptr || agent->zd.pt_acd == nullptr) return;
    if (agent->typterm != analog_station) CheckNbKeysBis(neqt);
    // Here the station's own record gives the type, not the set behind nulog_logag. The mask keeps
    // the low 16 bits of nulog, the number by which the station table is indexed.
    take_keys_of(agent->zd, agent->typterm == digital_station && agent->zd.typterm == kkwe_set,
                 agent->nulog & 0xFFFF);
}

void take_operator_keys(int nulog) {
    const poste_tel *agent = ptdopost[nulog];
    if (find_agent_data(nulog) == nullptr || !isACDAgentType(static_cast<typ_ACDTyp>(agent->zd.typ_acd)))
        return;
    ResetOperatorKeySave(nulog);
    const poste_tel *set = set_under(*agent);
    if (agent->neqt != -1 && set != nullptr) take_keys_of(set->zd, set->zd.typterm == kkwe_set, nulog);
}

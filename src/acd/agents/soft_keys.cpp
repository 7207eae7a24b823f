// The table of soft keys says who has which. Behind it come the writing of one key, that of all of an
// operator's keys, and the icons on the keys that are programmed.
#include "acd/agents/soft_keys.h"

#include <string>

#include "acd/agents/assignment.h"
#include "acd/agents/operator_keys.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/byte.h"
#include "base/call_events.h"
#include "base/is_one_of.h"
#include "features/calls/supervision.h"
#include "terminals/keys/keys.h"
#include "terminals/service_state.h"
#include "terminals/set_access.h"
#include "texts/display_texts.h"
#include "translator/plan/numbering_plan.h"

namespace {

constexpr int call_distribution_prefix = 13;  // in tab_local_prefx
constexpr int soft_key_texts = 208;           // their message type
// An inactive soft key is still an entry with a number and a label; ResetASoftkey writes no_entry
// to remove one.
constexpr std::uint8_t no_entry = 0, active_entry = 1, inactive_entry = 0xFF;
constexpr int professionals_entry = 5, business_entry = 9;

// Who has a soft key. `in_group` is every station state but agent_without_group.
enum holder : std::uint8_t {
    everybody,
    supervisor_without_group,
    supervisor_in_group,
    agent_in_group,
    who_serves_pilots,
    operator_in_group,
};
// Rows may share an entry as long as no operator fits two of their holders. Entry 3 goes by role
// and group: a supervisor in a group gets code 8, one without a group code 7, an agent in a group
// code 3, and an agent without a group nothing.
struct soft_key {
    std::uint8_t entry, code, text;
    holder given_to;
    // The key is active while the operator is withdrawn; a key without this flag is written as
    // inactive.
    bool shows_withdrawal = false;
};
// clang-format off
constexpr soft_key operator_soft_keys[] = {
    // entry code text
    {5,  5,  1, everybody},
    {6, 90, 11, everybody},
    {7, 91, 12, everybody},
    {8, 92, 13, everybody},
    {9, 93, 14, everybody},
    {3,  7,  2, supervisor_without_group},
    {3,  8,  3, supervisor_in_group},
    {3,  3,  6, agent_in_group},
    {4,  4,  7, who_serves_pilots},
    {2,  2,  4, operator_in_group},
    {1,  1,  5, operator_in_group, true},
};
// clang-format on

bool is_holder(int nulog, holder who) {
    const bool in_group = ACD_GetStationState(nulog) != agent_without_group;
    switch (who) {
        case supervisor_without_group:
            return ACD_IsSuperv(nulog) && !in_group;
        case supervisor_in_group:
            return ACD_IsSuperv(nulog) && in_group;
        case agent_in_group:
            return !ACD_IsSuperv(nulog) && in_group;
        case who_serves_pilots:
            return ACD_Is_Not_Only_CCDn(nulog);
        case operator_in_group:
            return in_group;
        default:
            return true;
    }
}

zdpost_tel &data_of(int nulog) { return station_of(nulog).zd; }

bool has_entry(int nulog, int entry) { return data_of(nulog).repertory.contains(entry); }
bool has_soft_keys(int nulog) { return is_one_of(data_of(nulog).typterm, {xj2_set, jq_qev_c_set}); }

// The group whose closing a key shows; null when there is none.
const typ_pg *group_of_key(int nulog, const typ_keyinfo &key) {
    // A supervisor's key names its own group, so several keys can show different groups; an
    // agent's keys all follow the group he is assigned to.
    if (ACD_IsSuperv(nulog)) return record_at(pt_tab_pg, key.grp);
    return ACD_IsAgent(nulog) && ACD_IsAffected(nulog) ? record_at(pt_tab_pg, ACD_AffPg(nulog)) : nullptr;
}

void refresh_headset(int nulog, typ_keyinfo &key, typ_ACD2_Action action) {
    constexpr std::uint8_t plain_icon = 1, forced_icon = 8;
    const typ_pg *group = ACD_IsAffected(nulog) ? record_at(pt_tab_pg, ACD_AffPg(nulog)) : nullptr;
    // The group's demand for headsets wins over the action; without it, an action other than
    // action_resets_headset leaves the key as it is.
    if (group != nullptr && group->agents.forcasque && !ACD_IsOperatorZJQ(nulog)) {
        key.icon_mode = forced_icon;
        force_headset(nulog, key);
    } else if (action == action_resets_headset) {
        key.etat_tou = key_inactive;
        key.icon_mode = plain_icon;
    }
}

}  // namespace

bool ACDPrefixUndefined() { return tab_local_prefx[call_distribution_prefix].empty(); }

bool ReservProACDV2Sfk(const poste_tel *station, int entry) {
    return station != nullptr && station->zd.typ_acd == acd_professional && station->zd.typterm == xj2_set &&
           entry == professionals_entry;
}

bool ReservACDV2OperatorSfk(const poste_tel *station, int entry) {
    if (station == nullptr || !isACDAgentType(static_cast<typ_ACDTyp>(station->zd.typ_acd))) return false;
    const poste_tel *set = find_station(station->zd.nulog_logag);
    // An operator with no set under him passes; if there is one, it must be an xj2_set.
    return (set == nullptr || set->zd.typterm == xj2_set) && entry >= 1 && entry <= business_entry;
}

void setRepType(int nulog, int entry, std::uint8_t type) {
    if (has_entry(nulog, entry)) set_rep_type(nulog, entry, type);
}

void setRepNumber(int nulog, int entry, const char *number) {
    if (has_entry(nulog, entry)) set_rep_number(nulog, entry, number, false);
}

void setRepMnemo(int nulog, int entry, const char *label) {
    zdpost_tel &zd = data_of(nulog);
    if (has_entry(nulog, entry) && is_one_of(zd.typterm, {xj2_set, xj2_3g_set, cordless_xj2_set}))
        zd.repertory[entry].tab_mnemorep = sup_blank(label);
}

void ACD_CreateASoftkey(int nulog, int code, int text, int entry, bool active) {
    // The number dialled is the prefix with the code appended: if the prefix converts to 55, code
    // 90 gives 5590.
    const std::string number =
        conv_mcdu_en_char(tab_local_prefx[call_distribution_prefix]) + std::to_string(code);
    setRepType(nulog, entry, active ? active_entry : inactive_entry);
    setRepNumber(nulog, entry, number.c_str());
    setRepMnemo(nulog, entry,
                get_string_base(soft_key_texts, text, Lang_to_DispLang(data_of(nulog).langue)).c_str());
}

void ResetASoftkey(int nulog, int entry) {
    setRepType(nulog, entry, no_entry);
    setRepMnemo(nulog, entry, "");
    setRepNumber(nulog, entry, "");
}

void ACD_InitOperatorSoftkey(int nulog) {
    if (!has_soft_keys(nulog)) return;
    const bool withdrawn = ACD_GetStationState(nulog) == agent_withdrawn;
    // Writes the entries that fit the operator and clears none, so what a former role or state
    // left behind has to go first, as SetSoftkeyOperator does with ResetSoftkey. An agent who
    // leaves his group would otherwise keep his entries 1 to 3.
    for (const soft_key &key : operator_soft_keys)
        if (is_holder(nulog, key.given_to))
            ACD_CreateASoftkey(nulog, key.code, key.text, key.entry, key.shows_withdrawal && withdrawn);
}

void ResetSoftkey(int nulog) {
    for (int entry = 1; entry < business_entry; ++entry) ResetASoftkey(nulog, entry);
    // Entry 9 is cleared only if ACD_EtatBusinesskey says so, which is why the loop above stops at
    // 8.
    if (ACD_EtatBusinesskey(nulog)) ResetASoftkey(nulog, business_entry);
}

void SetSoftkeyOperator(int nulog) {
    ResetSoftkey(nulog);
    ACD_InitOperatorSoftkey(nulog);
}

void force_headset(int nulog, typ_keyinfo &key) {
    zdpost_tel &zd = data_of(nulog);
    key.etat_tou = key_active;
    // The flag is only set here and not cleared; a caller must have made sure that pt_rall exists,
    // as SetIconeOperator does.
    if (ACD_GetStationState(nulog) == agent_in_distribution || (zd.typterm == kkwe_set && key.with_headset))
        zd.pt_rall->finterph = true;
}

// Changes only the stored keys, through references into the record; no event is sent from here,
// unlike in ACD_icone_pg_headset.
void SetIconeOperator(int nulog, typ_ACD2_Action action) {
    constexpr std::uint8_t listening_key = 15, icon_follows_state = 10;
    ralpost *record = data_of(nulog).pt_rall;
    if (record == nullptr) return;
    for (int number = 1; number <= last_key(*record); ++number) {
        if (record->typtou[number] != function_key) continue;
        typ_keyinfo &key = record->infotou[number];
        switch (key.genrtou) {
            case group_withdrawal_key: {
                const typ_pg *group = group_of_key(nulog, key);
                // An agent who is assigned to no group finds none here, and his key becomes
                // inactive.
                key.etat_tou = group != nullptr && group->man_closed ? key_active : key_inactive;
                break;
            }
            case group_entry_key:
                key.etat_tou = icon_follows_state;
                break;
            case listening_key:
                key.grp = no_key_group;
                key.etat_tou = key_inactive;
                break;
            case reception_group_key:
                // Of the three named actions, only action_resets_headset switches this key off.
                if (action != action_keeps_reception && action != action_keeps_reception_too)
                    key.etat_tou = key_inactive;
                break;
            case headset_key:
                refresh_headset(nulog, key, action);
                break;
            default:
                break;
        }
    }
}

// The icons come last, since taking the keys can change which functions they hold. A kkwe_set has
// no soft keys here and gets its icons only.
void SetOperatorDisplay(int nulog, typ_ACD2_Action action) {
    if (has_soft_keys(nulog)) {
        SetSoftkeyOperator(nulog);
        Log_On_Init_Tou_Prog(ptdopost[nulog]->neqt);
    }
    if (has_soft_keys(nulog) || data_of(nulog).typterm == kkwe_set) SetIconeOperator(nulog, action);
}

void ACD_icone_pg_headset(int pg, int icon) {
    const AffAgAnchor *anchor = ACD_AffList(pg);
    if (anchor == nullptr) return;
    // Starts at the current agent if there is one, otherwise at the head of the list.
    for (const int agent : AffAgAnchor::from(anchor->current != -1 ? anchor->current : anchor->head)) {
        if (!ACD_IsLogged(agent) || ACD_GetStationState(agent) != agent_in_distribution) continue;
        const poste_tel &station = *ptdopost[agent];
        // Still -1 after the search if the operator has no headset key; he is then passed over.
        std::int16_t key = -1;
        rectouc_jq(agent, headset_key, -1, &key);
        if (key == -1) continue;
        // Follows the icon both ways, whereas force_headset only switches the headset on.
        station.zd.pt_rall->finterph = icon == key_active;
        station.zd.pt_rall->infotou[key].etat_tou = byte(icon);
        // The record is brought up to date before this test, so a station out of service keeps the
        // new state although no events go to it.
        if ((station.etat & horserv) != 0) continue;
        send_evt(station.neqt, key_icon_event, key, 0);
        send_evt(station.neqt, display_event, 0, 0);
    }
}

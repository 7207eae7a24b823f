/*
 * Finds the line keys of agents with several lines and answers questions about their calls from
 * the key records and the calling state of each key. A question about business keys goes from the
 * agent to his equipment, to the keys of the digital set there, and through find_line, which stops
 * at the first line that passes a test. Questions about the ACD line start from
 * ACD_MultiAgAcdLineNb instead. Who is not logged on has equipment -1, and so no lines.
 * ACD_IsAgentMultiOK combines these answers with the options of the group into one verdict for
 * distribution.
 */
#include "acd/agents/business_keys.h"

#include <algorithm>

#include "acd/agents/agent_states.h"
#include "acd/agents/line_numbers.h"
#include "acd/agents/log_on.h"
#include "acd/agents/operator_keys.h"
#include "acd/ccdn.h"
#include "acd/events.h"
#include "acd/operator_kinds.h"
#include "base/call_events.h"
#include "base/is_one_of.h"
#include "check/switches.h"
#include "terminals/keys/key_search.h"
#include "terminals/keys/keys.h"
#include "terminals/set_traits.h"
#include "terminals/stations/sub_devices.h"

namespace {

// Calling states.
bool is_distributed_ringing(int state) { return state == calling_ringing || state == calling_ringing_too; }
bool is_business_ringing(int state) { return is_one_of(state, {8, 9, 10, 11}); }
bool is_distributed_conversation(int state) { return is_one_of(state, {12, 13}); }
// Overlaps the two sets above: 10 and 11 are also ringing on a business key, 12 and 13 are also
// conversation. A state may thus satisfy several of these tests.
bool is_distributed_call(int state) { return is_one_of(state, {6, 7, 10, 11, 12, 13, 26, 41}); }
bool is_end_of_call(int state) { return is_one_of(state, {21, 22, 23, 29, 30, 31, 35, 36, 37, 38}); }
constexpr int takes_no_call = 43;

// The loader marks the keys of function 29 as second lines.
bool is_acd_line(const typ_keyinfo &key) { return key.second_line; }

// Writes the key even when it is -1, so the caller's variable is set whatever the answer.
bool give_key(int key, int *where) {
    if (where != nullptr) *where = key;
    return key != -1;
}

// The keys of the digital set with several lines on an equipment; null for anything else.
const ralpost *lines_on(int neqt) {
    const poste_tel *set = set_on(neqt);
    return set != nullptr && set->typterm == digital_station && set->zd.postmultil ? set->zd.pt_rall
                                                                                   : nullptr;
}

int equipment_of(int agent) { return ACD_IsLogged(agent) ? find_station(agent)->neqt : -1; }

// The first line key of an agent with several lines that passes a test of its record and its calling state.
template <class Test>
int find_line(int agent, Test test) {
    // This test also guards the next line: it is true only when lines_on found keys for the same
    // equipment. An agent whose ACD line is missing has no business keys here either.
    if (!ACD_IsAgMulti(agent)) return -1;
    const ralpost &keys = *lines_on(equipment_of(agent));
    // The search ends at the last key that the set has, so programmed keys beyond it are not
    // considered.
    for (int key = keys.typtou.lowest(); key <= last_key(keys); ++key)
        if (is_programmed(keys, key, multi_line_key) &&
            test(keys.infotou[key], ACD_GetCallingState(agent, key)))
            return key;
    return -1;
}

int find_business_key(int agent, bool (*in_state)(int)) {
    return find_line(agent,
                     [=](const typ_keyinfo &key, int state) { return !is_acd_line(key) && in_state(state); });
}

// The call on the key is the agent's own, and not one that he only sees: so it is on a plain line, and on a
// shared one with these icons.
bool has_own_call(const typ_keyinfo &key) {
    // With an own-call icon `key_mla` does not matter. The held icon counts on a shared line only
    // while `tou_b23` is 0, and without a call number no icon helps.
    constexpr int own_call_icon = '1', held_call_icon = '.';
    return key.inf_num != -1 && (key.key_mla == 0 || key.etat_tou == own_call_icon ||
                                 (key.etat_tou == held_call_icon && key.tou_b23 == 0));
}

// Follows the keys without a null test, so it may be called only once an ACD line has been found.
// Both callers see to that by testing give_key first.
int call_on_acd_line(int agent, int key) { return lines_on(equipment_of(agent))->infotou[key].inf_num; }

}  // namespace

int ACD_MultiAgAcdLineNb(int neqt) {
    const ralpost *keys = lines_on(neqt);
    const int line = keys == nullptr ? -1 : find_key(*keys, multi_line_key, is_acd_line);
    return line != -1 && line <= last_key(*keys) ? line : -1;
}

bool ACD_IsAgMulti_Eqt(int neqt, int *key) { return give_key(ACD_MultiAgAcdLineNb(neqt), key); }

bool ACD_IsMultiAgAcdLine(int neqt, int key) {
    const ralpost *keys = lines_on(neqt);
    return keys != nullptr && keys->typtou.contains(key) && is_programmed(*keys, key, multi_line_key) &&
           is_acd_line(keys->infotou[key]);
}

bool ACD_IsAgMulti(std::int32_t agent, int *key) {
    // The upper 16 bits hold the tag. Negative numbers are excluded from the trace, since -1
    // shifted still gives -1 and would look like a wrong tag.
    const auto tag = static_cast<number_tag>(agent >> 16);
    if (agent >= 0 && tag != number_tag::none && tag != number_tag::station)
        moni_trace("ACD_IsAgMulti TYPE KO (%d)", agent >> 16);
    // A wrong tag is only traced; the lookup goes on and decides the answer.
    return ACD_IsAgMulti_Eqt(equipment_of(agent), key);
}

bool ACD_IsAgMulti_Libre(int agent, int *key) {
    const int line = ACD_MultiAgAcdLineNb(equipment_of(agent));
    // Without an ACD line this is false, and so is ACD_IsAgMulti_Occupe: one being false does not
    // make the other true.
    return give_key(line, key) && call_on_acd_line(agent, line) == -1;
}

bool ACD_IsAgMulti_Occupe(int agent, int *key) {
    const int line = ACD_MultiAgAcdLineNb(equipment_of(agent));
    return give_key(line, key) && call_on_acd_line(agent, line) >= 0;
}

bool ACD_CCDCallOnBusinessKey(int agent) { return find_business_key(agent, is_distributed_call) != -1; }

bool ACD_CCDCallConvOnBusinessKey(int agent, int *key) {
    return give_key(find_business_key(agent, is_distributed_conversation), key);
}

bool AcdOrPrivRingOnBusinessKey(int agent, int *key) {
    // One key state means different things on the two kinds of line, so the record chooses the set
    // of states. State 9 rings on a business key but not on the ACD line.
    const auto rings = [](const typ_keyinfo &line, int state) {
        return is_acd_line(line) ? is_distributed_ringing(state) : is_business_ringing(state);
    };
    return give_key(find_line(agent, rings), key);
}

bool ACD_IsMmcduBusyOnLineNoACD(int agent) {
    const auto is_busy = [](const typ_keyinfo &line, int state) {
        // All three conditions are needed: a key that shows a colleague's call is no reason to
        // call the agent busy, nor is a call number left on a key whose state is free.
        return !is_acd_line(line) && has_own_call(line) && state != calling_free;
    };
    return ACD_IsAffOperateur(agent) && find_line(agent, is_busy) != -1;
}

bool ACD_MultiAgInEndCall(int agent) {
    return find_agent_data(agent) != nullptr && is_end_of_call(ACD_GetCallingState(agent));
}

agent_fitness ACD_IsAgentMultiOK(int agent) {
    const typ_spe_ag *data = find_agent_data(agent);
    if (data == nullptr || ACD_Horserv(agent)) return agent_not_eligible;
    int line;
    // The ACD line itself must be free before the group's options are asked; no option lets a
    // second call onto it. `line` is set by the first test and used by the last, so their order
    // matters.
    if (!ACD_IsAgMulti(agent, &line) || data->station_state != agent_in_distribution ||
        data->calling_state == takes_no_call || !is_free_state(ACD_GetCallingState(agent, line)))
        return agent_busy;

    const int latest_key = data->current_key != no_line_key ? data->current_key : data->previous_key;
    const bool on_business_key = latest_key != no_line_key && latest_key != line;
    const typ_pgag *options = assigned_group_options(agent);
    const bool rings_when_busy = options != nullptr && options->AcdCallOnBusyAg;
    // At the end of a call he can be rung only if that call was on a business key and the group
    // rings busy agents. In state 21 with latest key 2 he can then take a call; with latest key 3,
    // the ACD line, he is busy.
    if (ACD_MultiAgInEndCall(agent)) return on_business_key && rings_when_busy ? agent_can_take : agent_busy;
    if (options == nullptr) return agent_can_take;
    // The latest key alone is not enough: a distributed call may sit on a business key while the
    // ACD line was used last.
    const bool kept_away = !rings_when_busy && (on_business_key || ACD_CCDCallOnBusinessKey(agent));
    return kept_away || ACD_MultiAgInIdleWrapUp(agent) ? agent_busy : agent_can_take;
}

void ACD_Init_MultiKeys(typ_tab_mult_key *keys) { std::fill(keys->begin(), keys->end(), key_call{}); }

void ACD_MultiSendEvtSelectCall(int agent) {
    if (!ACD_IsAgentCCDn(agent)) send_evt(equipment_of(agent), select_call_event, 0, 0);
}

int ACD_Nb_Max_Tou_Dispo(int station, int neqt) {
    constexpr int keys_as_colour_set = 24;
    const zdpost_tel &zd = ptdopost[station]->zd;
    int keys = traits_of(zd.typterm == xj2_set ? xj2_set : jq_qev_c_set).own_keys;
    // `typterm_mao` is looked at for an xj2_set only; another type keeps its own number of keys.
    if (zd.typterm == xj2_set && zd.typterm_mao == ip_qev_color_set) keys = keys_as_colour_set;
    const int link = getTabJqTypInd(neqt);
    if (link == -1 || zd.pt_rall == nullptr || zd.pt_rall->pt_subdev == nullptr) return keys;
    // A module adds its keys only if the set and the link agree on its equipment and type and it
    // has an address. The tables of the link are read from `link` on, with the device as offset.
    for (const typ_device place : {device_aom_1, device_aom_2, device_aom_3}) {
        const jq_device &own = (*zd.pt_rall->pt_subdev)[place], &on_link = tab_jq_typ[link + place];
        if (own.neqt != no_device && own.neqt == on_link.neqt && own.type == on_link.type &&
            zd.pt_rall->device_address[place] != not_configured)
            keys += operator_keys_of_module(own.type);
    }
    return keys;
}

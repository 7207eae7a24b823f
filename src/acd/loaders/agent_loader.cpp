// A row takes three stages: the set under the agent, his data and his group, and the keys of his set. When
// all rows are read, the operators without one are reported.
#include "acd/loaders/agent_loader.h"

#include <bitset>
#include <string>
#include <utility>

#include "acd/agent_data.h"
#include "acd/agents/assignment.h"
#include "acd/agents/busy_time.h"
#include "acd/agents/line_numbers.h"
#include "acd/agents/log_on.h"
#include "acd/agents/operator_keys.h"
#include "acd/agents/soft_keys.h"
#include "acd/distribution/group_options.h"
#include "acd/distribution/priorities.h"
#include "acd/loaders/loading.h"
#include "acd/loaders/skills.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/byte.h"
#include "base/is_one_of.h"
#include "check/maxima.h"
#include "schema/agents.h"
#include "terminals/keys/key_search.h"
#include "translator/number_classes.h"

namespace {

// By agent index: those whom a row has completed.
using completed_agents = std::bitset<acd_agents>;

// The texts on the screen belong to who is logged on. The filling makes the set draw them anew.
void take_screen(ralpost &agent, ralpost &set) {
    constexpr std::uint8_t operator_soft_keys = 5;
    constexpr int line_width = 40;
    // An agent who already has a screen memory keeps it. Otherwise the set's memory is moved and
    // the set's pointer cleared, so that the two records never share it.
    if (agent.pt_mem_ecran == nullptr && set.pt_mem_ecran != nullptr) {
        agent.pt_mem_ecran = std::exchange(set.pt_mem_ecran, nullptr);
        for (auto &line : agent.pt_mem_ecran->lines) line = std::string(line_width, '$');
    }
    if (agent.pt_softkey != nullptr) agent.pt_softkey->sfk_kind = operator_soft_keys;
}

void take_over_set(poste_tel &agent, const poste_tel &set) {
    constexpr typterm kkwe_3g_set = 122;
    agent.typterm = set.typterm;
    agent.zd.typterm = set.zd.typterm;
    agent.zd.typterm_set = set.zd.typterm_set;
    agent.zd.ip_flag = set.zd.ip_flag;
    agent.zd.uses_headset = set.zd.uses_headset;

    ralpost *own = agent.zd.pt_rall, *under = set.zd.pt_rall;
    // The types and flags above are taken over in any case; what follows needs the records of both
    // sides.
    if (own == nullptr || under == nullptr) return;
    if (is_one_of(set.zd.typterm_set, {kkwe_3g_set, xj2_3g_set}))
        own->ralbit[third_generation_bit] = under->ralbit[third_generation_bit];
    if (set.zd.typterm == xj2_set) take_screen(*own, *under);
    if (has_operator_audio(set)) own->nivaudio = under->nivaudio;
}

// False when it cannot be told at what set he is.
bool place_agent(const tab_ag_table &row, poste_tel &station) {
    const int nulog = row.nulog;
    // Without equipment the agent is simply logged off. This counts as success, so the rest of his
    // row is still loaded.
    if (station.neqt == -1) {
        ACD_SetStationState(nulog, agent_logged_off);
        ACD_SetCallingState(nulog, calling_logged_off);
        return true;
    }
    // Tells a set that is named but does not exist from a row that names none. Only a voice server
    // may do without a set, and only if none is named.
    const bool names_set = station.zd.nulog_logag != -1;
    if (const poste_tel *set = find_station(station.zd.nulog_logag)) {
        take_over_set(station, *set);
    } else if (names_set || station.zd.typ_acd != acd_voice_server) {
        report_row("TAB_AGENT", names_set ? "Station Not init" : "Undef Station", nulog);
        return false;
    }
    ACD_SetStationState(nulog, static_cast<typ_AgStationState>(byte(row.state)));
    // The station state comes from the row, but the calling state starts as unavailable whatever
    // the row says.
    ACD_SetCallingState(nulog, calling_unavailable);
    return true;
}

// Gives the group that the agent is to move to, pending_leave if he is to leave, or -1 for no
// change.
std::int16_t pending_group(const tab_ag_table &row) {
    const std::string number = sup_blank(row.new_pg);
    // Leaving wins over a new group: the number is reported and otherwise ignored.
    if (row.out_pg == 1) {
        if (!number.empty()) report_row("TAB_AGENT", "New PG Def", row.nulog);
        return pending_leave;
    }
    if (number.empty()) return -1;
    std::int16_t pg = -1;
    // The number must name a group, and one of agents. Anything else is reported and treated as no
    // change.
    if (!mcdu_pg(number.c_str(), &pg) || !is_agent_group(ACD_PgGroupType(pg))) {
        report_row("TAB_AGENT", "New PG Not Def", row.nulog);
        return -1;
    }
    // Reached only for a valid group, which counts the agents that are still to come.
    ++processing_group(pg).agents.pending_agents;
    return pg;
}

// A later row of an agent replaces the earlier one, whose marks in the groups must go.
void undo_former_row(int nulog, typ_spe_ag &agent) {
    RazNotIdleModification(nulog);
    // The presence goes down only if he really was in the list, so that it is not lowered for an
    // agent who was never entered.
    if (AffAgAnchor *anchor = ACD_AffList(agent.aff_pg); anchor != nullptr && anchor->SuppressAgent(nulog))
        --processing_group(agent.aff_pg).presence;
    agent.aff_position = -1;
}

void copy_columns(const tab_ag_table &row, typ_spe_ag &agent) {
    // In these columns only 1 means yes; any other value counts as no.
    agent.pg_choice = row.pg_choice == 1;
    agent.compcs = row.compcs == 1;
    agent.act_forw = row.act_forw == 1;
    agent.newcanwith = row.newcanwith == 1;
    agent.modskill = row.modskill == 1;
    agent.OutCallOnACDKey = row.OutCallOnACDKey == 1;
    agent.with_type = row.with_type;
    agent.act_gpres = row.act_gpres == 1;
    agent.mes_gpres = row.mes_gpres;
    agent.vgf_gpres = row.vgf_gpres;
    agent.pending_pg = pending_group(row);
    // This replaces the former group, so undo_former_row must have run before.
    agent.aff_pg = static_cast<std::int16_t>(ACD_PgAg(row.mcdu_pbx_aff));
    agent.private_index = static_cast<std::int16_t>(Private_Number(row.private_mcdu, row.nulog));
}

bool can_have_several_lines(const zdpost_tel &zd) {
    return (is_one_of(zd.typterm, {xj2_set, jq_qev_c_set}) || isSIPExtension(zd.typterm)) &&
           !zd.single_line_only;
}

void create_busy_records(int nulog, typ_spe_ag &agent) {
    ACD_Init_Table_PtAGFwt(nulog);
    // One block holds the records of all measured media, and each medium gets a pointer to its own
    // part. Only the first of them points to the start of the block.
    auto *record = newtel<typ_AGFwt>(std::size(measured_media));
    // The agent stays without these records, but his loading goes on.
    if (record == nullptr) return report_no_memory("TAB_AGENT", nulog);
    for (const int medium : measured_media) agent.busy_data[medium] = record++;
}

// A voice server is in no attaching list.
void enter_voice_server(int nulog, typ_spe_ag &agent) {
    ACD_InitSpeIvr(nulog);
    if (agent.aff_pg == -1 && agent.spe_ivr == nullptr) report_row("TAB_AGENT", "IVR Pt Not init", nulog);
    AffAgAnchor *anchor = ACD_AffList(agent.aff_pg);
    // A server without a group is in no list, and there is nothing to count.
    if (anchor == nullptr) return;
    // When the list is full, the server is not noted as chained either.
    if (!anchor->InsertAgent(nulog, AffAgAnchor::in_front)) return report_list_full("AGATT");
    note_chained(nulog, processing_group(agent.aff_pg), 1);
}

void complete_agent(const tab_ag_table &row, zdpost_tel &zd) {
    const int nulog = row.nulog;
    typ_spe_ag &agent = *zd.pt_acd;
    // The mark is still that of an earlier row here. The cleaning needs the old group, so it comes
    // before the mark is set and the columns are copied.
    if (agent.completed) undo_former_row(nulog, agent);
    agent.completed = true;
    copy_columns(row, agent);
    agent.last_call_date = ACD_GetCurrentTime1ms();
    // Keeps what was configured, before the next line clears the flag for a set that cannot have
    // several lines.
    agent.multiline = zd.postmultil;
    if (!can_have_several_lines(zd)) zd.postmultil = false;
    create_busy_records(nulog, agent);
    // Comes last, as it needs the group that copy_columns has set.
    if (zd.typ_acd == acd_voice_server) enter_voice_server(nulog, agent);
}

void init_casque(int nulog) {
    const poste_tel &station = *ptdopost[nulog];
    ralpost *record = station.zd.pt_rall;
    // Only operators at a digital station with a terminal record go on, since the key is searched
    // for in that record.
    if (!ACD_IsOperateur(nulog) || station.typterm != digital_station || record == nullptr) return;
    const int number = rectouc(nulog, headset_key);
    if (number == -1) return;
    typ_keyinfo &key = record->infotou[number];
    // The headset is forced only for an operator who is assigned to a group that works with
    // headsets.
    if (ACD_IsAffected(nulog) && ACD_HeadsetPg(ACD_AffPg(nulog)) && !ACD_IsOperatorZJQ(nulog))
        force_headset(nulog, key);
    if (station.zd.typterm == kkwe_set && key.etat_tou == key_active && key.with_headset)
        record->finterph = true;
}

void settle_key_table(int nulog, zdpost_tel &zd) {
    // An agent without several lines gives his key table back. The flag may have been cleared by
    // complete_agent, so this must run after it.
    if (!zd.postmultil) return ACD_Free_MultiKeys(zd.pt_acd);
    const int keys = zd.pt_rall == nullptr ? 0 : zd.pt_rall->infotou.highest();
    // The table is sized by the highest key number. Nothing is allocated for a set without keys,
    // nor if a multiline key is found already.
    if (keys > 0 && !ACD_AgHasMultilineKey(&zd) && !ACD_Alloc_MultiKeys(zd.pt_acd, keys))
        sgnalinc_newtel("TAB_AGENT", "pointer", "AG_TabMultKeys", {{"nulog", nulog}});
}

void load_agent(const tab_ag_table &row, completed_agents &completed) {
    const int nulog = row.nulog;
    // Each check makes the next one possible: a valid index, then the station, then the agent
    // data.
    if (!ACD_AgenGroupNum(nulog)) return report_row("TAB_AGENT", "Inval nulog ag", nulog);
    poste_tel *station = find_station(nulog);
    if (station == nullptr) return report_row("TAB_AGENT", "Station Pt Not init", nulog);
    zdpost_tel &zd = station->zd;
    if (zd.pt_acd == nullptr) return report_row("TAB_AGENT", "Pointor Not init", nulog);

    // If the place cannot be told, the agent is not marked as completed and checkptdopost may name
    // him again. His keys are settled all the same.
    if (place_agent(row, *station)) {
        complete_agent(row, zd);
        // The index is tested first because set throws for a position outside the bitset.
        if (corresp_table.contains(zd.no_agent)) completed.set(zd.no_agent);
    }
    init_casque(nulog);
    settle_key_table(nulog, zd);
}

void checkptdopost(const completed_agents &completed) {
    for (int nulog = 0; nulog < currMaxUser; ++nulog) {
        if (find_agent_data(nulog) == nullptr || !ACD_IsOperateur(nulog)) continue;
        const int index = ptdopost[nulog]->zd.no_agent;
        // Reports operators whose index is valid but whom no row has completed, whether the row
        // was absent or failed.
        if (corresp_table.contains(index) && !completed[index])
            report_row("TAB_AGENT", "Entry not init", nulog, index);
    }
}

}  // namespace

void initAgPost() {
    completed_agents completed;
    tab_ag_table row;
    // A negative result skips the check, which would otherwise report operators whose rows were
    // never read. The skills are loaded either way, after the agents.
    if (load_rows(row, "TAB_AGENT", [&] { load_agent(row, completed); }) >= 0) checkptdopost(completed);
    load_agent_skills();
}

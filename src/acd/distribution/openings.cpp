// A change goes up: from a processing group through its directions to resource groups, from these to pilots.
// Each stage tells the statistics, then visits the next. What changes a processing group itself (its agents,
// their skills, the server of agent lists) follows behind these stages.
#include "acd/distribution/openings.h"

#include <algorithm>

#include "acd/agents/agent_keys.h"
#include "acd/agents/agent_visibility.h"
#include "acd/agents/busy_time.h"
#include "acd/callers.h"
#include "acd/distribution/call_queues.h"
#include "acd/distribution/overflow.h"
#include "acd/distribution/skill_routing.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/call_events.h"
#include "base/trace.h"
#include "check/system_variables.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

constexpr int now_open = 0, now_closed = 1;  // states in a message

// Who can serve the groups in which calls wait. Any kind serves the two types in which none do.
struct service {
    typ_PgTyp kind;
    bool (*serves_queues)(int pg);
    bool (*serves_rooms)(int pg);
};
constexpr bool always(int) { return true; }
constexpr service services[] = {
    {pg_agents, always, ACD_IsAtLeastOneAgentACR},
    {pg_voice_servers, always, always},
    {pg_remote, [](int pg) { return processing_group(pg).remote.serves_waiting_queues; },
     [](int pg) { return processing_group(pg).remote.serves_waiting_rooms; }},
};

// The two direct types are settled before the table is consulted, so a kind without a row, such as
// pg_rerouting, serves these and nothing else. Agents serve rooms only while
// ACD_IsAtLeastOneAgentACR holds.
bool can_serve(int pg, int rg) {
    const int type = ACD_RgGroupType(rg);
    if (type == rg_direct_1 || type == rg_direct_2) return true;
    const service *row = std::ranges::find(services, ACD_PgGroupType(pg), &service::kind);
    if (row == std::end(services)) return false;
    if (type == rg_waiting_queue || type == rg_virtual_queue) return row->serves_queues(pg);
    return routes_by_skills(rg) && row->serves_rooms(pg);
}

// Visits the resource groups from which the rule in force has a direction to a processing group.
template <class Visit>
void for_each_served(int pg, Visit visit) {
    for (const DirBox &direction : processing_group(pg).rg_dir_list) {
        sec_rule_entry *entry = current_sec_entry(direction.sec_dir);
        if (entry != nullptr && entry->in_rule && ACD_ReceGroup(direction.key)) visit(direction.key, *entry);
    }
}

void tell_virtual_group(int rg, bool opening) {
    if (!ACD_IsRgGroupTypeVirtual(rg)) return;
    const typ_rg &group = resource_group(rg);
    if (group.steady_idr == (opening ? no_agent_free : agents_free))
        send_evt(group.neqt, free_agents_event, steady_agents_changed, 0);
    send_evt(group.neqt, free_agents_event, first_agent_changed, 0);
}

enum reach { all_directions, from_waiting_rooms };

// Marks the directions, lets the resource groups follow, and goes on to the pilots after both
// messages to the statistics have been sent. Pilots are gathered on the way, so that
// PDIR_Updating_Loop runs once for the whole change.
void change_directions(int pg, bool opening, reach which) {
    AcdAfeMess directions(afe_directions_of_pg, processing_group(pg).numan), groups(afe_rg_states);
    changed_directions changed;
    for_each_served(pg, [&](int rg, sec_rule_entry &entry) {
        // With from_waiting_rooms the groups routed by skills are taken, and can_serve is not
        // asked. Otherwise opening skips what the kind cannot serve, while closing also takes
        // directions that it no longer serves.
        if (which == from_waiting_rooms ? !routes_by_skills(rg) : opening && !can_serve(pg, rg)) return;
        const typ_rg &group = resource_group(rg);
        // Has to precede Sec_Dir_Open below, which would otherwise still find this direction open
        // and keep the resource group from closing.
        entry.pg_closed = !opening;
        directions.ElemStateUpdate(group.numan, entry.pg_closed);
        // A direction closed in its own right keeps the note about the processing group, but its
        // resource group gains or loses nothing by it.
        if (entry.dir_closed) return;
        if (which == all_directions) tell_virtual_group(rg, opening);
        // One open direction is enough to open the resource group, whereas closing one of two open
        // directions leaves it open.
        const bool follows =
            opening ? open_for_direction(rg) : !Sec_Dir_Open(group) && close_for_want_of_directions(rg);
        if (!follows) return;
        groups.ElemStateUpdate(group.numan, group.sec_closed);
        if (!group.man_closed) PDIR_Recording_Loop(rg, &changed);
    });
    send_unless_empty(directions);
    send_unless_empty(groups);
    PDIR_Updating_Loop(changed, opening);
}

void open_directions(int pg, reach which) {
    if (ACD_PgIsOpen(pg)) change_directions(pg, true, which);
}

void close_directions(int pg, closing_reason reason, reach which) {
    const typ_pg &group = processing_group(pg);
    // The flag of the other reason is examined, since the caller has already set that of this one.
    // When the last agent leaves a group that management has closed, man_closed ends the matter
    // here.
    if (!(reason == closed_by_management ? group.auto_closed : group.man_closed))
        change_directions(pg, false, which);
}

void tell_pilots(int rg, bool opening) {
    const typ_rg &group = resource_group(rg);
    AcdAfeMess directions(afe_pilots_of_rg, group.numan), states(afe_pilots);
    for (const Box &pilot : group.pilot_list) {
        if (!ACD_PiloGroup(pilot.key)) continue;
        PI_RG_Updating(pilot.key, rg, closed_automatically, !opening);
        directions.ElemStateUpdate(pilot_record(pilot.key).numan, !opening);
    }
    send_unless_empty(directions);
    // A second pass, so that the directions of the listed pilots are up to date, and reported,
    // before the state of a pilot is drawn from them.
    for (const Box &pilot : group.pilot_list)
        (opening ? PI_RG_Opening : PI_RG_Closing)(pilot.key, rg, closed_automatically, &states);
    send_unless_empty(states);
}

// Opens or closes a resource group as its directions are. Answers whether that is a change.
bool follow_directions(int rg) {
    return Sec_Dir_Open(resource_group(rg)) ? open_for_direction(rg) : close_for_want_of_directions(rg);
}

// sec_closed must have its new value already, as the message and the choice below both rest on it.
// The statistics are told even while management keeps the group closed; the pilots are not.
void announce_sec_closed(int rg) {
    const bool closed = resource_group(rg).sec_closed;
    SendAFE_ElemState(afe_rg_state, rg, closed);
    if (closed)
        RG_Closing(rg, closed_automatically);
    else
        RG_Opening(rg);
}

void delete_skill(call_profiles &profiles, int skill) {
    for (DynamicCallProfileBox &profile : profiles) {
        CallProfileBox *box = profile.Get(skill);
        if (box == nullptr) continue;
        // The box has left the profile before the pool gets it, as the pool may hand it out again.
        profile.Suppress(box);
        if (ptCallProfBoxFreeList == nullptr || !ptCallProfBoxFreeList->give_back(box)) dump_stack();
    }
}

}  // namespace

void RG_Opening(int rg) {
    if (ACD_RgIsOpen(rg)) tell_pilots(rg, true);
}

void RG_Closing(int rg, closing_reason reason) {
    const typ_rg &group = resource_group(rg);
    if (!(reason == closed_by_management ? group.sec_closed : group.man_closed)) tell_pilots(rg, false);
}

void PG_Opening(int pg) { open_directions(pg, all_directions); }
void PG_Closing(int pg, closing_reason reason) { close_directions(pg, reason, all_directions); }
void PG_ACR_Opening(int pg) { open_directions(pg, from_waiting_rooms); }
void PG_ACR_Closing(int pg, closing_reason reason) { close_directions(pg, reason, from_waiting_rooms); }

// Serving rooms alone needs a full closing first, because opening does not close what is no longer
// served: types 0 to 5 close, then 4 and 5 reopen. Otherwise serves_waiting_queues must be set
// before PG_Opening, whose can_serve reads it, and rooms that are no longer served are closed
// afterwards.
void PG_ACR_Rem_Opening(int pg) {
    typ_pgrem &remote = processing_group(pg).remote;
    if (remote.serves_waiting_rooms && !remote.serves_waiting_queues) {
        PG_Closing(pg, closed_automatically);
        return PG_ACR_Opening(pg);
    }
    remote.serves_waiting_queues = true;
    PG_Opening(pg);
    if (!remote.serves_waiting_rooms) PG_ACR_Closing(pg, closed_automatically);
}

void RG_SecDir_MAO(int rg) {
    if (ACD_ReceGroup(rg) && follow_directions(rg)) announce_sec_closed(rg);
}

void PG_SecDir_MAO(int pg) {
    AcdAfeMess groups(afe_rg_states);
    // Some groups may open while others close in the same pass, so the pilots are gathered without
    // a common direction of change, unlike in change_directions.
    pilot_set changed;
    for_each_served(pg, [&](int rg, const sec_rule_entry &) {
        if (!follow_directions(rg)) return;
        const typ_rg &group = resource_group(rg);
        groups.ElemStateUpdate(group.numan, group.sec_closed);
        if (!group.man_closed) PI_Recording_Loop(rg, &changed);
    });
    send_unless_empty(groups);
    PI_Updating_Loop(changed);
}

void ACD_Auto_Opening_Pg(int agent, int pg) {
    if (pg == -1 || !is_present(agent)) return;
    typ_pg &group = processing_group(pg);
    if (group.auto_closed) {
        group.auto_closed = false;
        ACD_icone_gt_close(agent, pg, icon_as_it_is);
        group.opening_time = ACD_GetCurrentTime();
        group.closing_marks = 0;
        SendAFE_ElemState(afe_pg_state, pg, now_open);
        // Needs auto_closed cleared, or open_directions would stop. It takes in the waiting rooms
        // too if can_serve finds an agent with skills, hence no PG_ACR_Opening in this branch.
        PG_Opening(pg);
    } else if (ACD_IsFirstAgentACR(pg, agent)) {
        PG_ACR_Opening(pg);
    }
}

void ACD_Auto_Closing_Pg(int agent, int pg) {
    typ_pg &group = processing_group(pg);
    if (ACD_GetCallingState(agent) == calling_unavailable || group.auto_closed) return;
    if (ACD_IsLastAgent(pg, agent)) {
        group.auto_closed = true;
        ACD_icone_gt_close(agent, pg, icon_as_it_is);
        SendAFE_ElemState(afe_pg_state, pg, now_closed);
        PG_Closing(pg, closed_automatically);
    } else if (ACD_IsNoAgentACR(pg, agent, true)) {
        PG_ACR_Closing(pg, closed_automatically);
    }
    // Still finds the rooms after the closing, because rooms_served_by goes by the rule and not by
    // whether a direction is open. The agent is hidden, as he still counts as available.
    ACD_CallOverflowRequest_ACR(agent, pg, true);
}

void ACD_Skill_Auto_Closing_Pg(int agent, int pg, bool has_active_skill) {
    if (!is_present(agent) || processing_group(pg).auto_closed) return;
    if (!has_active_skill && ACD_IsNoAgentACR(pg, agent, false)) PG_ACR_Closing(pg, closed_automatically);
    // He stays, with the skills he has now, so he is not hidden: a call that he can still take
    // does not overflow.
    ACD_CallOverflowRequest_ACR(agent, pg, false);
}

void ACD_Open_Or_Close_WR_By_ALB() {
    for (int rg = 0; rg < resource_groups; ++rg) {
        if (!is_waiting_room(rg)) continue;
        typ_rg &room = resource_group(rg);
        // A room closed for want of directions has no alb_wait and stays closed when the server
        // returns. When the server goes, rooms closed already are passed over and do not gain the
        // mark here.
        const bool changes = ACD_IsALBInService ? room.sec_closed && room.alb_wait : !room.sec_closed;
        if (!changes) continue;
        room.sec_closed = room.alb_wait = !ACD_IsALBInService;
        announce_sec_closed(rg);
    }
}

void ACD_Delete_Skill_Trunk_ACR(int skill) {
    if (!ACD_SkillNumber(skill)) return;
    for (int rg = 0; rg < resource_groups; ++rg) {
        if (!routes_by_skills(rg)) continue;
        for (const int call : waiting_calls(rg))
            delete_skill(is_waiting_room(rg) ? caller_of(call)->profiles : pt_tabVirtualTrunk[call]->profiles,
                         skill);
    }
}

bool ACD_IsAnARSPfx(const BTYRQ_abpqmcdu_TA1D &number) {
    constexpr number_class route_selection{{tsl_route, {9, 10, 11, 12}}};
    return route_selection(Tsl->Tsl_CH_Number(number));
}

bool ACD_CtrlARSPfxPresence(int pg) {
    // The kind is tested before the group is fetched, since callers may pass a number without a
    // group.
    if (role_cpu != role_main || !ACD_TypeProcGroup(pg, pg_remote)) return false;
    typ_pg &group = processing_group(pg);
    const RemBox *box = group.remote_anchor ? group.remote_anchor->head() : nullptr;
    if (box == nullptr || !ACD_IsAnARSPfx(REM_Bitmap[box->key].number)) return false;
    group.auto_closed = false;
    SendAFE_ElemState(afe_pg_state, pg, now_open);
    PG_Opening(pg);
    return true;
}

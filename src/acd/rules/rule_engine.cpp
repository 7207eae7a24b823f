// Everything comes to one of two ends: a pilot moves to another state within its table (`move_to`), or a
// table is put in force and gives the state (`rock`). The functions stand in the order of the header: flags,
// questions, one pilot, many pilots, the secondary rule.
#include "acd/rules/rule_engine.h"

#include <algorithm>

#include "acd/agents/agent_keys.h"
#include "acd/agents/agent_visibility.h"
#include "acd/distribution/skill_routing.h"
#include "acd/events.h"
#include "acd/numbers.h"
#include "base/call_events.h"

namespace {

// Decides the state of pilots and resource groups from their rules and from what is open, and
// reports the changes. `rock` judges the table in cur_dir and may put another in force; the PI_
// functions move a pilot within its table and turn to rocking when its main directions call for
// it. Sec_Rule_Rocking treats resource groups before pilots, because the pilots' tables are
// refreshed from the groups' state. The AcdAfeMess pointer is handed down throughout: with one,
// pilots gather in a shared message; with null, `report` sends one for each.
template <class List, class Test>
bool any_box(const List &list, Test test) {
    return std::any_of(list.begin(), list.end(), test);
}

// A group that ACD_ReceGroup refuses counts as closed, and ACD_RgIsOpen is not asked about it.
bool is_open_group(int rg) { return ACD_ReceGroup(rg) && ACD_RgIsOpen(rg); }

// The pilot, if it exists and follows a table.
typ_pil *ruled_pilot(int pilot) {
    typ_pil *record = record_at(pt_tab_pil, pilot);
    return record != nullptr && record->cur_dir != nullptr ? record : nullptr;
}

// A table of the pilot's rule; null when it has no such rule.
typ_PiRule *table_of(int pilot, typ_PiRule PiRuleBox::*table) {
    PiRuleBox *rule = primary_rule(pilot, pilot_record(pilot).rule_number);
    return rule == nullptr ? nullptr : &(rule->*table);
}
// Without such a rule cur_dir becomes null, and the pilot follows no table. Otherwise it points
// into the rule itself, so flags changed through cur_dir change the rule's own table.
void put_in_force(int pilot, typ_PiRule PiRuleBox::*table) {
    pilot_record(pilot).cur_dir = table_of(pilot, table);
}

PiRgBox *direction_in_force(int pilot, int rg) {
    const typ_pil *record = ruled_pilot(pilot);
    return record == nullptr ? nullptr : record->cur_dir->rg_list.Get(rg);
}

// Reads through cur_dir, so the pilot must have a table in force; both `rock` and
// PI_State_Updating make sure of that first.
bool could_be_open(int pilot) {
    const typ_PiRule *normal = table_of(pilot, &PiRuleBox::norm_dir);
    return normal != nullptr && Main_Dir_Open_On_Closed_Rule(*pilot_record(pilot).cur_dir, *normal);
}

// Tells the statistics the pilot's state, with the directions of a table or with none.
void report(int pilot, AcdAfeMess *message, const typ_PiRule *table = nullptr) {
    // The state is read from the record, so set_state must have run before.
    const int state = pilot_record(pilot).dyn_state;
    if (message != nullptr) return message->PiState_Update(pilot, state, table);
    AcdAfeMess own(afe_pilot);
    own.PiState_Update(pilot, state, table);
    SendAFE(own);
}

void set_state(int pilot, typ_DynPilState state) {
    typ_pil &record = pilot_record(pilot);
    record.dyn_state = state;
    // PI_FORWARD_CLOSED is named apart because Current_Rule counts it as forwarding.
    record.rule_closing = Current_Rule(state) == RULE_CLOSING || state == PI_FORWARD_CLOSED;
}

// A change within one table; the caller tells the other nodes.
void move_to(int pilot, typ_DynPilState state, AcdAfeMess *message) {
    set_state(pilot, state);
    report(pilot, message);
}

// The end of rocking.
void settle(int pilot, typ_DynPilState state, AcdAfeMess *message, const typ_PiRule *table = nullptr) {
    // Stored first, since ACD_SendPilotState gets only the index and `report` reads the record.
    set_state(pilot, state);
    ACD_SendPilotState(pilot);
    report(pilot, message, table);
}

const typ_PiRule &refreshed(typ_PiRule *table) {
    // PI_RG_Updating for a pilot changes only the table in force, so a table that takes over may
    // hold old flags. dir_closed belongs to management and is left alone.
    for (PiRgBox &direction : table->rg_list) direction.rg_closed = !is_open_group(direction.key);
    return *table;
}

// The normal and the blocking table may disagree about which directions are main ones. Each would then send
// the pilot to the other, but for `may_reopen`.
void rock(int pilot, typ_PrimRule kind, AcdAfeMess *message, bool may_reopen) {
    // Without a secondary rule nothing can be served, so the pilot closes whatever kind was asked
    // for.
    if (!is_secondary_rule_in_force()) return Prim_Rule_Removal(pilot, message);
    typ_pil &record = pilot_record(pilot);
    // With no table there is nothing to judge: a forwarded pilot is settled as such, and another
    // keeps its state.
    if (record.cur_dir == nullptr) {
        if (record.forward) settle(pilot, PI_FORWARDED, message);
        return;
    }
    // Without a rule for forwarding or closing, the plain state is the answer and no directions
    // are reported.
    if (kind == RULE_FORWARD && !record.forward_rule) return settle(pilot, PI_FORWARDED, message);
    if (kind == RULE_CLOSING && !record.closer_rule) return settle(pilot, PI_CLOSED, message);

    // Must come before the tests, as could_be_open reads rg_closed from this table.
    const typ_PiRule &table = refreshed(record.cur_dir);
    if (kind == RULE_FORWARD) {
        settle(pilot, Prim_Dir_Open(table, true) ? PI_FORWARD_OPEN : PI_FORWARD_CLOSED, message, &table);
    } else if (kind == RULE_NORMAL && Prim_Dir_Open(table, true)) {
        settle(pilot, PI_OPEN, message, &table);
    } else if (kind == RULE_NORMAL) {
        // No main direction is open: the blocking table takes over and is judged in its turn.
        put_in_force(pilot, &PiRuleBox::bloc_dir);
        rock(pilot, RULE_CLOSING, message, may_reopen);
    } else if (may_reopen && could_be_open(pilot)) {
        // Suppose an open group is a main direction in the blocking table but not in the normal
        // one. The pilot returns to the normal table, finds no open main direction there and comes
        // back here with may_reopen false, so it settles below instead of going round for ever.
        put_in_force(pilot, &PiRuleBox::norm_dir);
        rock(pilot, RULE_NORMAL, message, false);
    } else {
        // Still closed, but a direction that is not a main one may serve it.
        settle(pilot, Prim_Dir_Open(table, false) ? PI_CLOSED_SERVED : PI_CLOSED_BLOCKED, message, &table);
    }
}

// Does something to every pilot that exists, with one message for each hundred.
template <class Update>
void update_pilots(Update update) {
    for (int first = 0; first < pilots; first += pilots_of_a_message) {
        // A new message for each hundred matches the 100 entries of the type. It stays empty, and
        // unsent, when `update` reports no pilot.
        AcdAfeMess message(afe_pilots);
        for (int pilot = first; pilot < first + pilots_of_a_message; ++pilot)
            if (ACD_PiloGroup(pilot)) update(pilot, &message);
        send_unless_empty(message);
    }
}

bool has_rule_number(int pilot) { return ACD_PrimRuleNum(pilot_record(pilot).rule_number); }

// A new secondary rule is being put in force.
class secondary_rocking {
  public:
    // Opens or closes the directions of a resource group, then the group.
    void rock_group(int rg) {
        typ_rg &group = resource_group(rg);
        // Comes first: it refreshes the entries' pg_closed, from which the group's own state
        // follows.
        const bool served = rock_directions(rg);
        // A waiting room that has an open direction still stays closed while ACD_IsALBInService is
        // false. alb_wait records that this is the reason, and such a group is not blocked below.
        const bool held = served && is_waiting_room(rg) && !ACD_IsALBInService;
        group.sec_closed = !served || held;
        if (is_waiting_room(rg)) group.alb_wait = held;
        if (ACD_IsRgGroupTypeVirtual(rg)) send_evt(group.neqt, free_agents_event, steady_agents_changed, 0);
        if (!served) ACD_RGBlock(rg);
        groups_.ElemStateUpdate(group.numan, group.sec_closed);
    }

    // Holds without a port too, because a message counts its elements even when it has no record.
    // Sending does not reset the counts, so it may be asked after send().
    bool found_direction() const { return !directions_.empty(); }

    void send() {
        send_unless_empty(directions_);
        send_unless_empty(groups_);
    }

  private:
    // Answers whether one of them is open.
    bool rock_directions(int rg) {
        bool entered = false, served = false;
        for (const DirBox &direction : resource_group(rg).pg_dir_list) {
            const int pg = direction.key;
            sec_rule_entry *entry = current_sec_entry(direction.sec_dir);
            if (entry == nullptr || !entry->in_rule || !ACD_ProcGroup(pg)) continue;
            // When the resource group routes by skills, a processing group of agents counts as
            // closed for it unless ACD_IsAtLeastOneAgentACR finds one.
            const bool lacks_skills =
                routes_by_skills(rg) && ACD_TypeProcGroup(pg, pg_agents) && !ACD_IsAtLeastOneAgentACR(pg);
            entry->pg_closed = !ACD_PgIsOpen(pg) || lacks_skills;
            // One direction open on both counts is enough. The loop still goes on, since the
            // others must be refreshed and reported as well.
            served |= !entry->pg_closed && !entry->dir_closed;
            tell_supervision(pg);
            if (!entered) directions_.add_entry(resource_group(rg).numan);
            entered = true;
            directions_.ElemStateUpdate(processing_group(pg).numan, entry->pg_closed);
        }
        return served;
    }

    void tell_supervision(int pg) {
        const typ_pg &group = processing_group(pg);
        const bool supervised = group.kind == pg_remote || (group.kind == pg_agents && group.agents.sup_wq);
        // Several resource groups may lead to the same processing group; told_ keeps it to one
        // event in a rocking.
        if (supervised && !told_[pg]) send_evt_short(group_supervision_neqt(), group_supervision_event, pg);
        told_.set(pg);
    }

    AcdAfeMess directions_{afe_all_directions}, groups_{afe_rg_states};
    std::bitset<processing_groups> told_;
};

}  // namespace

// Relies on the order of the enum: the states from PI_FORWARDED to PI_FORWARD_CLOSED must stay
// together. What is neither open nor among them counts as closing.
typ_PrimRule Current_Rule(int state) {
    if (state == PI_OPEN) return RULE_NORMAL;
    return state >= PI_FORWARDED && state <= PI_FORWARD_CLOSED ? RULE_FORWARD : RULE_CLOSING;
}

// The two reasons have a flag each, so opening for one does not undo a closing for the other.
void PI_RG_Updating(PiRgBox *direction, closing_reason reason, bool closed) {
    (reason == closed_by_management ? direction->dir_closed : direction->rg_closed) = closed;
}

void PI_RG_Updating(int pilot, int rg, closing_reason reason, bool closed) {
    if (PiRgBox *direction = direction_in_force(pilot, rg)) PI_RG_Updating(direction, reason, closed);
}

void RG_Updating(typ_rg *group, closing_reason reason, bool closed) {
    (reason == closed_by_management ? group->man_closed : group->sec_closed) = closed;
}

void RG_PG_Updating(sec_rule_entry *direction, closing_reason reason, bool closed) {
    (reason == closed_by_management ? direction->dir_closed : direction->pg_closed) = closed;
}

// A direction outside the secondary rule in force is left as it is.
void RG_PG_Updating(int rg, int pg, closing_reason reason, bool closed) {
    const DirBox *direction = resource_group(rg).pg_dir_list.Get(pg);
    sec_rule_entry *entry = direction == nullptr ? nullptr : current_sec_entry(direction->sec_dir);
    if (entry != nullptr && entry->in_rule) RG_PG_Updating(entry, reason, closed);
}

// `main` must match exactly: false asks about the other directions only, not about all. An empty
// table gives false.
bool Prim_Dir_Open(const typ_PiRule &table, bool main) {
    return any_box(table.rg_list,
                   [main](const PiRgBox &box) { return box.main_dir == main && ACD_PiRgIsOpen(box); });
}

// Which directions are main and whether their group is closed come from the table in force,
// management's closing from the normal one. The normal table's own rg_closed is not read, as it
// may be old.
bool Main_Dir_Open_On_Closed_Rule(const typ_PiRule &current, const typ_PiRule &normal) {
    return any_box(current.rg_list, [&normal](const PiRgBox &box) {
        const PiRgBox *when_open = normal.rg_list.Get(box.key);
        return box.main_dir && !box.rg_closed && when_open != nullptr && !when_open->dir_closed;
    });
}

// Meant for a table that is not in force: it asks the group itself instead of trusting rg_closed.
bool Main_Dir_Open_On_Closed_Pilot(const typ_PiRule &table) {
    return any_box(table.rg_list, [](const PiRgBox &box) {
        return box.main_dir && !box.dir_closed && is_open_group(box.key);
    });
}

bool Sec_Dir_Open(const typ_rg &group) {
    return any_box(group.pg_dir_list, [](const DirBox &box) { return !ACD_DirRgPgClose(box.sec_dir); });
}

// The table that belongs to `kind` must already be in cur_dir, for `rock` judges the one it finds
// there.
void Prim_Rule_Rocking(int pilot, typ_PrimRule kind, AcdAfeMess *message) {
    if (ACD_PiloGroup(pilot)) rock(pilot, kind, message, true);
}

void Prim_Rule_Removal(int pilot, AcdAfeMess *message) {
    typ_pil *record = record_at(pt_tab_pil, pilot);
    if (record == nullptr) return;
    const typ_DynPilState forwarded = record->forward_rule ? PI_FORWARD_CLOSED : PI_FORWARDED;
    const typ_DynPilState closed = record->closer_rule ? PI_CLOSED_BLOCKED : PI_CLOSED;
    settle(pilot, record->forward ? forwarded : closed, message);
    // Must follow `settle`, whose set_state gives false for PI_FORWARDED.
    record->rule_closing = true;  // also of one that is forwarded without a rule
}

void PI_Apply_Cur_Rule(int pilot, AcdAfeMess *message) {
    const typ_pil *record = ruled_pilot(pilot);
    if (record == nullptr) return;
    // Without closer_rule, rocking for closing would only settle on PI_CLOSED again, so the normal
    // table is tried instead.
    if (record->dyn_state == PI_CLOSED)
        PI_Auto_Opening(pilot, message);
    else
        Prim_Rule_Rocking(pilot, Current_Rule(record->dyn_state), message);
}

// Only an attempt: if no main direction is open, `rock` falls back to the blocking table.
void PI_Auto_Opening(int pilot, AcdAfeMess *message) {
    if (!ACD_PiloGroup(pilot)) return;
    put_in_force(pilot, &PiRuleBox::norm_dir);
    Prim_Rule_Rocking(pilot, RULE_NORMAL, message);
}

void Test_PI_Auto_Opening(int pilot, int rg, AcdAfeMess *message) {
    const typ_PiRule *normal = ACD_PiloGroup(pilot) ? table_of(pilot, &PiRuleBox::norm_dir) : nullptr;
    const PiRgBox *direction = normal == nullptr ? nullptr : normal->rg_list.Get(rg);
    // Only management's closing is looked at here; whether the group is open is found out by
    // rocking.
    if (direction != nullptr && !direction->dir_closed) PI_Auto_Opening(pilot, message);
}

void PI_Auto_Closing(int pilot, AcdAfeMess *message) {
    const typ_pil *record = record_at(pt_tab_pil, pilot);
    if (record == nullptr) return;
    if (record->dyn_state == PI_FORWARD_OPEN) {
        // A forwarded pilot keeps its forwarding table; only its state changes.
        move_to(pilot, PI_FORWARD_CLOSED, message);
    } else {
        put_in_force(pilot, &PiRuleBox::bloc_dir);
        // Rocking ends in `settle`, which tells the other nodes itself. move_to does not, hence
        // the call at the end.
        if (record->closer_rule) return Prim_Rule_Rocking(pilot, RULE_CLOSING, message);
        move_to(pilot, PI_CLOSED, message);
    }
    ACD_SendPilotState(pilot);
}

void PI_State_Updating(int pilot, bool opening, AcdAfeMess *message) {
    const typ_pil *record = ruled_pilot(pilot);
    if (record == nullptr) return;
    const typ_PiRule &table = *record->cur_dir;
    const typ_DynPilState state = record->dyn_state;
    if (!opening) {
        // One closed direction matters only when no other of its kind, main or not, is still open.
        if ((state == PI_OPEN || state == PI_FORWARD_OPEN) && !Prim_Dir_Open(table, true))
            PI_Auto_Closing(pilot, message);
        else if (state == PI_CLOSED_SERVED && !Prim_Dir_Open(table, false))
            move_to(pilot, PI_CLOSED_BLOCKED, message);
    } else if (state == PI_CLOSED) {
        // The table in force need not be the normal one here, so the normal one is looked up and
        // its groups are asked directly.
        const typ_PiRule *normal = table_of(pilot, &PiRuleBox::norm_dir);
        if (normal != nullptr && Main_Dir_Open_On_Closed_Pilot(*normal)) PI_Apply_Cur_Rule(pilot, message);
    } else if (Current_Rule(state) == RULE_CLOSING && could_be_open(pilot)) {
        // Going back to the normal table is tried before the smaller step to PI_CLOSED_SERVED.
        PI_Auto_Opening(pilot, message);
    } else if (state == PI_CLOSED_BLOCKED && Prim_Dir_Open(table, false)) {
        move_to(pilot, PI_CLOSED_SERVED, message);
    } else if (state == PI_FORWARD_CLOSED && Prim_Dir_Open(table, true)) {
        move_to(pilot, PI_FORWARD_OPEN, message);
    }
    ACD_SendPilotState(pilot);
}

void PI_RG_Opening(int pilot, int rg, closing_reason reason, AcdAfeMess *message) {
    const PiRgBox *direction = direction_in_force(pilot, rg);
    if (direction == nullptr || !is_secondary_rule_in_force()) return;
    const typ_DynPilState state = pilot_record(pilot).dyn_state;
    if (direction->main_dir && Current_Rule(state) == RULE_CLOSING) {
        // Opening by management is not followed up here for a main direction of a closed pilot.
        if (reason == closed_automatically) Test_PI_Auto_Opening(pilot, rg, message);
    } else if (ACD_PiRgIsOpen(*direction)) {
        if (direction->main_dir && state == PI_FORWARD_CLOSED) move_to(pilot, PI_FORWARD_OPEN, message);
        // Reached only for a direction that is not a main one, since a main one of a closed pilot
        // took the branch above.
        if (state == PI_CLOSED_BLOCKED) move_to(pilot, PI_CLOSED_SERVED, message);
    }
    ACD_SendPilotState(pilot);
}

void PI_RG_Closing(int pilot, int rg, closing_reason reason, AcdAfeMess *message) {
    const PiRgBox *direction = direction_in_force(pilot, rg);
    if (direction == nullptr || !is_secondary_rule_in_force()) return;
    const typ_pil &record = pilot_record(pilot);
    const typ_DynPilState state = record.dyn_state;
    // Looks at the flag of the other reason: if that one already closed the direction, this
    // closing changes nothing. The flag for `reason` must be set before the call, so that the test
    // below no longer counts this direction.
    const bool was_open = reason == closed_by_management ? !direction->rg_closed : !direction->dir_closed;
    if (was_open && !Prim_Dir_Open(*record.cur_dir, direction->main_dir)) {
        if (direction->main_dir && (state == PI_OPEN || state == PI_FORWARD_OPEN))
            PI_Auto_Closing(pilot, message);
        if (!direction->main_dir && state == PI_CLOSED_SERVED) move_to(pilot, PI_CLOSED_BLOCKED, message);
    }
    ACD_SendPilotState(pilot);
}

void PDIR_Recording_Loop(int rg, changed_directions *changed) {
    // Keeps pairs, because PDIR_Updating_Loop needs to know which direction of the pilot changed.
    for (const Box &pilot : resource_group(rg).pilot_list) changed->emplace(rg, pilot.key);
}

void PDIR_Updating_Loop(const changed_directions &changed, bool opening) {
    AcdAfeMess directions(afe_pilots_of_rgs);
    pilot_set concerned;
    int entered = -1;
    for (const auto &[rg, pilot] : changed) {
        const typ_pil *record = ruled_pilot(pilot);
        if (record == nullptr) continue;
        // All flags are set before any pilot is judged. A pilot with two changed directions is
        // thus judged once, on its final table.
        PI_RG_Updating(pilot, rg, closed_automatically, !opening);
        // A new entry begins when the group differs from the last, so the pairs of one group must
        // follow one another. The initial -1 equals no group.
        if (rg != entered) directions.add_entry(resource_group(rg).numan);
        entered = rg;
        directions.ElemStateUpdate(record->numan, !opening);
        concerned.set(pilot);
    }
    if (concerned.none()) return;
    SendAFE(directions);
    update_pilots([&](int pilot, AcdAfeMess *message) {
        if (concerned[pilot]) PI_State_Updating(pilot, opening, message);
    });
}

void PI_Recording_Loop(int rg, pilot_set *changed) {
    // A pilot found under several groups is marked once, and so rocked once by PI_Updating_Loop.
    for (const Box &pilot : resource_group(rg).pilot_list)
        if (ACD_PiloGroupNum(pilot.key)) changed->set(pilot.key);
}

void PI_Updating_Loop(const pilot_set &changed) {
    update_pilots([&](int pilot, AcdAfeMess *message) {
        if (changed[pilot]) PI_Apply_Cur_Rule(pilot, message);
    });
}

void Sec_Rule_Rocking() {
    secondary_rocking rocking;
    for (int rg = 0; rg < resource_groups; ++rg)
        if (ACD_ReceGroup(rg)) rocking.rock_group(rg);
    rocking.send();
    // With no direction in the rule no group is served, so the pilots are closed without trying
    // their tables.
    if (!rocking.found_direction()) return update_pilots(Prim_Rule_Removal);
    update_pilots([](int pilot, AcdAfeMess *message) {
        if (!has_rule_number(pilot)) return;
        const bool forwarded = pilot_record(pilot).forward;
        // The table goes in first, as Prim_Rule_Rocking judges what cur_dir holds.
        put_in_force(pilot, forwarded ? &PiRuleBox::gfor_dir : &PiRuleBox::norm_dir);
        Prim_Rule_Rocking(pilot, forwarded ? RULE_FORWARD : RULE_NORMAL, message);
    });
}

void Sec_Rule_Removal() {
    AcdAfeMess groups(afe_rg_states);
    for (int rg = 0; rg < resource_groups; ++rg)
        if (ACD_ReceGroup(rg) && close_for_want_of_directions(rg))
            groups.ElemStateUpdate(pt_tab_rg[rg]->numan, 1);
    send_unless_empty(groups);
    update_pilots([](int pilot, AcdAfeMess *message) {
        if (!has_rule_number(pilot)) return;
        const typ_pil &record = pilot_record(pilot);
        // Must come before the removal, which overwrites the dyn_state tested here. Forwarded
        // pilots keep their table.
        if (!record.forward && Current_Rule(record.dyn_state) != RULE_CLOSING)
            put_in_force(pilot, &PiRuleBox::bloc_dir);
        Prim_Rule_Removal(pilot, message);
    });
    // The number is one past the last processing group, so it names none in particular.
    send_evt_short(group_supervision_neqt(), group_supervision_event, processing_groups);
}

bool open_for_direction(int rg) {
    typ_rg &group = resource_group(rg);
    if (!group.sec_closed) return false;
    // A held waiting room stays closed with alb_wait set, and the answer is false because nothing
    // opened.
    group.alb_wait = is_waiting_room(rg) && !ACD_IsALBInService;
    group.sec_closed = group.alb_wait;
    return !group.sec_closed;
}

bool close_for_want_of_directions(int rg) {
    typ_rg &group = resource_group(rg);
    const bool was_open = !group.sec_closed;
    // A waiting room held by alb_wait is closed already but goes on, so that the mark is cleared
    // and the group blocked. The answer is still false, as its state did not change.
    if (!was_open && !(is_waiting_room(rg) && group.alb_wait)) return false;
    group.sec_closed = true;
    group.alb_wait = false;
    ACD_RGBlock(rg);
    return was_open;
}

// A table gives the layout of each type of message. Messages are filled by it, then sent; behind that stands
// what each of them tells, from one state to the whole of call distribution.
#include "acd/rules/afe_messages.h"

#include <algorithm>
#include <string>
#include <vector>

#include "acd/agents/agent_visibility.h"
#include "acd/callers.h"
#include "acd/distribution/call_queues.h"
#include "acd/distribution/checks.h"
#include "acd/numbers.h"
#include "base/byte.h"
#include "check/switches.h"
#include "translator/number_classes.h"
#include "translator/translators.h"

namespace {

// Builds the binary messages that report pilots, groups, queues and waiting calls, and sends them
// to afePort. The layout table, indexed by type, says where entries and elements lie and how many
// fit; add_entry and add_element place numbers by it and drop what finds no room. The SendAFE_
// functions read the exchange's tables, fill an AcdAfeMess and pass it to SendAFE, which stamps
// the invoke id and cuts the record to length. Without a port a message has no record: its
// counters still run, but nothing is written or sent.
constexpr std::size_t full_size = 22804, agent_list_size = 2412;
constexpr std::size_t invoke_id_at = 0, type_at = 2, body_at = 4;
// A number fills bytes 0 to 8, so this is the first byte after it: in type 16 the state of the
// first element stands at 4 + 9 = 13.
constexpr std::size_t behind_number = 9;  // in an element
constexpr std::size_t rule_at = 14;       // in a head that names a pilot
// In an entry: of a pilot, or of a resource group whose elements stand apart.
constexpr std::size_t entry_rule_at = 10, entry_state_at = 12, entry_emergency_at = 13;
// The first is an index into the elements of the whole message, not a byte offset: in types 12 and
// 19 element i begins at 2804 + 10 * i.
constexpr std::size_t first_element_at = 10, element_count_at = 12;

// A run of equal records: number i begins at offset + i * size. A count of 0 means that the type
// has none.
struct area {
    std::size_t offset, size;
    int count;
};
// Elements that stand apart form one run for the whole message, with offsets from its beginning.
// Those in an entry are counted anew for each entry, with offsets from where that entry begins.
enum element_place { apart, in_entry };

// A new message is zero, but for the 16-bit fields that are -1.
struct afe_layout {
    // Offset 0 can stand for none because the invoke id lies there.
    std::size_t unset_in_head;  // 0: none is
    area elements;
    area entries = {};
    element_place place = apart;
    bool unset_in_entry = false;  // the field behind its number
};

// clang-format off
constexpr afe_layout layouts[] = {
    // -1 at  elements           entries
    {0,       {4, 10, 1}},                                        //  0 a processing group
    {0,       {4, 10, 1}},                                        //  1
    {0,       {4, 10, 1}},                                        //  2 a resource group
    {body_at, {}},                                                //  3 the secondary rule
    {rule_at, {}},                                                //  4 a pilot, its rule, three flags
    {body_at, {}},                                                //  5 the secondary rule
    {0,       {13, 10, 30}},                                      //  6 a processing group, its resource groups
    {0,       {13, 10, 30}},                                      //  7
    {0,       {13, 10, 30}},                                      //  8 a resource group, its processing groups
    {0,       {13, 10, 30}},                                      //  9
    {rule_at, {16, 13, 20}},                                      // 10 a pilot, its rule, its resource groups
    {rule_at, {16, 13, 20}},                                      // 11
    {0,       {2804, 10, 2000}, {4, 14, 200},  apart,    true},   // 12 resource groups, their processing groups
    {0,       {13, 10, 20}},                                      // 13 a resource group, its pilots
    {0,       {13, 10, 30}},                                      // 14 a processing group, its resource groups
    {0,       {14, 10, 20},     {4, 214, 1},   in_entry, true},   // 15 a pilot, its resource groups
    {0,       {4, 10, 200}},                                      // 16 resource groups
    {0,       {4, 10, 1}},                                        // 17 a resource group
    {0,       {4, 10, 150}},                                      // 18 processing groups
    {0,       {2804, 10, 2000}, {4, 14, 200},  apart,    true},   // 19 as 12
    {0,       {9, 10, 20},      {4, 209, 30},  in_entry},         // 20 resource groups, their pilots
    {0,       {14, 10, 20},     {4, 214, 100}, in_entry, true},   // 21 pilots, their resource groups
    {0,       {8, 16, 200}},                                      // 22 a count, resource groups
    {body_at, {7, 10, 200}},                                      // 23 a list, whether it is active, its pilots
    {0,       {4, 10, 1}},                                        // 24 a pilot
    {0,       {}},                                                // 25 a count, calls
    {0,       {}},                                                // 26
};
// clang-format on

const afe_layout &layout_of(afe_type type) {
    // A type beyond the table gets a layout without room: entries and elements are dropped, while
    // the head can still be written.
    static constexpr afe_layout head_only{};
    return type < std::size(layouts) ? layouts[type] : head_only;
}

// Needs the two types of a pair to be neighbours in the enum and in the table: 8 with the flag set
// gives 9.
afe_type by_flag(afe_type first, bool flag) { return static_cast<afe_type>(first + flag); }

// Visits the directions of a list that are in the rule in force and whose other end exists, with its number.
template <class Table, class Visit>
void for_each_in_rule(const BasicList<DirBox> &directions, const Table &other_ends, Visit visit) {
    // The key is the index of the other end in `other_ends`: a processing group when the list
    // belongs to a resource group, and the reverse.
    for (const DirBox &direction : directions) {
        const sec_rule_entry *entry = current_sec_entry(direction.sec_dir);
        const auto *other = record_at(other_ends, direction.key);
        if (entry != nullptr && entry->in_rule && other != nullptr) visit(other->numan, *entry);
    }
}

// Sends the message even when no direction qualifies, so that its head still answers for the group
// it names.
template <class Table>
void send_directions(AcdAfeMess message, const BasicList<DirBox> &directions, const Table &other_ends) {
    for_each_in_rule(directions, other_ends, [&](const auto &number, const sec_rule_entry &entry) {
        message.ElemStateUpdate(number, entry.dir_closed);
    });
    SendAFE(message);
}

void send_all_directions(afe_type type, bool sec_rule_entry::*state) {
    AcdAfeMess message(type);
    for (const typ_rg *group : pt_tab_rg) {
        if (group == nullptr) continue;
        bool entered = false;
        for_each_in_rule(group->pg_dir_list, pt_tab_pg, [&](const auto &number, const sec_rule_entry &entry) {
            // The entry is begun at the first direction that qualifies. Groups without one use
            // none of the 200 entries, and a message without directions stays empty and is not
            // sent.
            if (!entered) message.add_entry(group->numan);
            entered = true;
            message.ElemStateUpdate(number, entry.*state);
        });
    }
    send_unless_empty(message);
}

template <class Table, class Group>
void send_states(afe_type type, const Table &groups, bool Group::*closed) {
    AcdAfeMess message(type);
    for (const Group *group : groups)
        if (group != nullptr) message.ElemStateUpdate(group->numan, group->*closed);
    send_unless_empty(message);
}

void send_secondary_rule(afe_type type) {
    AcdAfeMess message(type);
    // Takes the place of the -1 that the constructor put there for types 3 and 5.
    message.put<std::int16_t>(body_at, SecondaryRuleNumber);
    SendAFE(message);
}

// Packs one call: six bytes of head, its agents' numbers, a zero byte. A call that CallerACDV2
// refuses keeps its equipment number but shows group 0 and no agents, seven bytes in all.
std::string ElemAgentListCall(int call, int most_agents) {
    const acd_caller *caller = CallerACDV2(call) ? caller_of(call) : nullptr;
    fixed_record head(6);
    head.put<std::int32_t>(0, call);
    head.put<std::int16_t>(4, caller == nullptr ? 0 : caller->rg);
    std::string bytes(head.bytes());
    // The test for an empty number comes first, so agents without a number use up none of the
    // allowance.
    if (caller != nullptr)
        for (const BoxWithAgent &agent : caller->agents)
            // An empty number would read as the end of the call.
            if (!agent.numan.empty() && most_agents-- > 0)
                compressNum(conv_mcdu_en_char(agent.numan), &bytes);
    return bytes += '\0';
}

void send_agent_lists(afe_type type, const std::vector<int> &calls) {
    constexpr int agents_of_a_message = 400;
    constexpr std::size_t calls_at = 8;
    if (!afePort.is_set()) return;
    AcdAfeMess message(type);
    std::string lists;
    std::int16_t count = 0;
    for (const int call : calls) {
        // The division is reached only when there are calls, so it cannot be by zero. It rounds
        // down: 3 calls get 133 agents each, and more than 400 calls get none.
        const std::string list =
            ElemAgentListCall(call, agents_of_a_message / static_cast<int>(calls.size()));
        // A call goes in whole or not at all, and the first that does not fit ends the list. With
        // ten bytes a call, 240 calls end at 8 + 2400 = 2408; one more would end at 2418, past
        // 2412.
        if (calls_at + lists.size() + list.size() > agent_list_size) break;
        lists += list;
        ++count;
    }
    // Counts the calls that were packed, not those that were given; without calls the message goes
    // out with 0.
    message.put<std::int16_t>(body_at, count);
    message.put_bytes(calls_at, lists);
    SendAFE(message);
}

}  // namespace

// The -1 is written after the subject, so it stands where both share body_at, as in types 3, 5 and
// 23. The record has the full size whatever the type; SendAFE shortens it.
AcdAfeMess::AcdAfeMess(afe_type type, const BTYRQ_abpqmcdu_TA1D &subject) : type_(type) {
    if (!afePort.is_set()) return;
    record_.emplace(full_size);
    put<std::uint16_t>(type_at, type);
    put_number(body_at, subject);
    const afe_layout &layout = layout_of(type);
    if (layout.unset_in_head != 0) put<std::int16_t>(layout.unset_in_head, -1);
    // entry_rule_at and first_element_at are both 10. This loop therefore marks the rule of unused
    // pilot entries in types 15 and 21, and the first element of unused group entries in types 12
    // and 19.
    for (int i = 0; layout.unset_in_entry && i < layout.entries.count; ++i)
        put<std::int16_t>(layout.entries.offset + i * layout.entries.size + entry_rule_at, -1);
}

// Writes no end mark: a short text ends in the zeros already there. The caller must pass no more
// than the field holds.
void AcdAfeMess::put_bytes(std::size_t offset, std::string_view bytes) {
    for (const char one : bytes) put<char>(offset++, one);
}

void AcdAfeMess::put_number(std::size_t offset, const BTYRQ_abpqmcdu_TA1D &number) {
    if (record_) put_bytes(offset, conv_mcdu_en_char(number));
}

void AcdAfeMess::add_entry(const BTYRQ_abpqmcdu_TA1D &number) {
    const afe_layout &layout = layout_of(type_);
    // Cleared before the test for room. Otherwise the elements of an entry that was refused would
    // be added to the last one that was accepted.
    entry_.reset();
    if (entries_ == layout.entries.count) return;
    entry_ = layout.entries.offset + entries_++ * layout.entries.size;
    elements_of_entry_ = 0;
    put_number(*entry_, number);
    // Elements apart follow one another across entries, so the number placed so far is the index
    // of this entry's first one.
    if (layout.place == apart)
        put<std::int16_t>(*entry_ + first_element_at, static_cast<std::int16_t>(elements_));
}

// Answers where the element begins.
std::optional<std::size_t> AcdAfeMess::add_element(const BTYRQ_abpqmcdu_TA1D &number) {
    const afe_layout &layout = layout_of(type_);
    const bool nested = layout.place == in_entry;
    const int place = nested ? elements_of_entry_ : elements_;
    // In a type with entries, an element without a present entry is dropped; that covers those
    // whose entry was refused.
    if ((layout.entries.count != 0 && !entry_) || place == layout.elements.count) return std::nullopt;
    ++elements_;
    ++elements_of_entry_;
    // Written again with each element, so the entry's count is right wherever the filling stops.
    if (entry_ && !nested)
        put<std::int16_t>(*entry_ + element_count_at, static_cast<std::int16_t>(elements_of_entry_));
    // For the fourth element of the second entry in type 20 this gives (4 + 209) + 9 + 3 * 10 =
    // 252.
    const std::size_t offset = (nested ? *entry_ : 0) + layout.elements.offset + place * layout.elements.size;
    put_number(offset, number);
    return offset;
}

void AcdAfeMess::ElemStateUpdate(const BTYRQ_abpqmcdu_TA1D &number, int state) {
    if (const auto element = add_element(number)) put<std::uint8_t>(*element + behind_number, byte(state));
}

void AcdAfeMess::PrimDirMAO_Update(int rg, const PiRgBox &normal, const PiRgBox &forwarding,
                                   const PiRgBox &blocking) {
    // Four flags at bytes 9 to 12 complete the 13-byte element of types 10 and 11. Whether the
    // direction is a main one is taken from the normal table.
    const char flags[] = {normal.dir_closed, forwarding.dir_closed, blocking.dir_closed, normal.main_dir};
    if (const auto element = add_element(resource_group(rg).numan))
        put_bytes(*element + behind_number, {flags, sizeof flags});
}

void AcdAfeMess::ElemRgAverageWaitUpdate(int rg) {
    constexpr std::size_t wait_at = 12;
    const typ_rg &group = resource_group(rg);
    if (const auto element = add_element(group.numan))
        put<std::int32_t>(*element + wait_at, group.average_wait);
    // Only elements that found room are counted, so the head never claims more than the message
    // holds.
    put<std::int16_t>(body_at, static_cast<std::int16_t>(elements_));
}

void AcdAfeMess::PiState_Update(int pilot, int state, const typ_PiRule *table) {
    const typ_pil &record = pilot_record(pilot);
    add_entry(record.numan);
    // There may be no entry because the message is full, or no record because there is no port;
    // the elements below would be lost in either case.
    if (!entry_ || !record_) return;
    put<std::int16_t>(*entry_ + entry_rule_at, record.rule_number);
    put<std::uint8_t>(*entry_ + entry_state_at, byte(state));
    put<std::uint8_t>(*entry_ + entry_emergency_at, record.emergency);
    if (table == nullptr) return;
    // The elements carry rg_closed alone. A direction that only management has closed, by
    // dir_closed, is reported here as 0.
    for (const PiRgBox &direction : table->rg_list)
        if (const typ_rg *group = record_at(pt_tab_rg, direction.key))
            ElemStateUpdate(group->numan, direction.rg_closed);
}

void SendAFE(AcdAfeMess &message) {
    if (!afePort.is_set() || !message.record_) return;
    // The end of the longest layouts: types 12 and 19 reach 2804 + 2000 * 10 = 22804. Shorter
    // types go out at this length too, unless one of the tests below applies.
    std::size_t size = full_size;
    if (message.type_ == afe_agents_of_rg || message.type_ == afe_agents_of_call) size = agent_list_size;
    // Two queues give 8 + 2 * 16 = 40 bytes, none gives the bare head of 8.
    if (const area &waits = layouts[afe_average_waits].elements; message.type_ == afe_average_waits)
        size = waits.offset + message.elements_ * waits.size;
    // The id is used up even if sending then fails. It wraps from 65535 to 0.
    message.put<std::uint16_t>(invoke_id_at, afe_invoke_id++);
    const int status =
        ipcSend({.body = message.record_->bytes().substr(0, size)}, ipc_default_source, afePort);
    if (status < 0) moni_trace("SendAFE error status : %d \n", status);
}

void SendAFE_ElemState(afe_type type, int index, int state) {
    AcdAfeMess message(type);
    if (type == afe_pilot_state) {
        message.ElemStateUpdate(pilot_record(index).numan, state);
        ACD_SendPilotState(index);
    } else if (type == afe_pg_managed || type == afe_pg_state) {
        message.ElemStateUpdate(processing_group(index).numan, state);
    } else {
        message.ElemStateUpdate(resource_group(index).numan, state);
    }
    SendAFE(message);
}

void SendAFE_PiState(int pilot, int state) {
    AcdAfeMess message(afe_pilot);
    message.PiState_Update(pilot, state);
    SendAFE(message);
}

void SendAFE_PrimRuleRock(int pilot) {
    const typ_pil &record = pilot_record(pilot);
    AcdAfeMess message(afe_primary_rule, record.numan);
    message.put<std::int16_t>(rule_at, record.rule_number);
    const char flags[] = {record.forward, record.forward_rule, record.closer_rule};
    message.put_bytes(rule_at + 2, {flags, sizeof flags});
    SendAFE(message);
    // A pilot without a rule has no directions to tell, so the second message is left out.
    if (record.rule_number != no_primary_rule) SendAFE_PiPrimDir_MAO(pilot, false);
}

void SendAFE_SecRuleRock() {
    send_secondary_rule(afe_secondary_rule);
    SendAFE_AllRg_SecDir_MAO();
}

void SendAFE_EmergList(int list) {
    const emergency_list *record = record_at(pt_tab_pil_emer_list, list);
    if (record == nullptr) return;
    AcdAfeMess message(afe_emergency_list);
    message.put<std::int16_t>(body_at, static_cast<std::int16_t>(list));
    message.put<std::uint8_t>(body_at + 2, record->active);
    for (const Box &member : record->pilot_list) {
        const typ_pil *pilot = record_at(pt_tab_pil, member.key);
        if (pilot == nullptr) continue;
        message.ElemStateUpdate(pilot->numan, pilot->emergency);
        // Goes out for each member that exists, whether or not the statistics have a port.
        ACD_SendPilotState(member.key);
    }
    SendAFE(message);
}

void SendAFE_PiPrimDir_MAO(int pilot, bool flag) {
    const typ_pil &record = pilot_record(pilot);
    AcdAfeMess message(by_flag(afe_pilot_directions_managed, flag), record.numan);
    message.put<std::int16_t>(rule_at, record.rule_number);
    // If the pilot lacks this rule, the message still goes out with its head and no elements.
    if (const PiRuleBox *rule = primary_rule(pilot, record.rule_number)) {
        auto normal = rule->norm_dir.rg_list.begin(), forwarding = rule->gfor_dir.rg_list.begin(),
             blocking = rule->bloc_dir.rg_list.begin();
        // The three tables are walked in step, and the normal one names the group, so they must
        // list the same groups in the same order. Stopping at the shortest keeps the iterators
        // within their lists: 5, 5 and 4 directions give 4 steps.
        const int shortest = std::min(
            {rule->norm_dir.rg_list.count(), rule->gfor_dir.rg_list.count(), rule->bloc_dir.rg_list.count()});
        for (int i = 0; i < shortest; ++i, ++normal, ++forwarding, ++blocking)
            if (ACD_ReceGroup(normal->key))
                message.PrimDirMAO_Update(normal->key, *normal, *forwarding, *blocking);
    }
    SendAFE(message);
}

void SendAFE_RgSecDir_MAO(int rg, bool flag) {
    const typ_rg &group = resource_group(rg);
    send_directions(AcdAfeMess(by_flag(afe_rg_directions_managed, flag), group.numan), group.pg_dir_list,
                    pt_tab_pg);
}

void SendAFE_PgSecDir_MAO(int pg, bool flag) {
    const typ_pg &group = processing_group(pg);
    send_directions(AcdAfeMess(by_flag(afe_pg_directions_managed, flag), group.numan), group.rg_dir_list,
                    pt_tab_rg);
}

void SendAFE_AllRg_SecDir_MAO() {
    send_all_directions(afe_all_directions_managed, &sec_rule_entry::dir_closed);
}

void SendAFE_ACDV2() {
    SendAFE_Start_ACDV2();
    SendAFE_AllPg();
    SendAFE_AllRg_SecDir();
    SendAFE_AllPilot();
}

void SendAFE_Start_ACDV2() { send_secondary_rule(afe_start); }

void SendAFE_AllPg() { send_states(afe_pg_states, pt_tab_pg, &typ_pg::auto_closed); }

void SendAFE_AllRg_SecDir() {
    send_all_directions(afe_all_directions, &sec_rule_entry::pg_closed);
    send_states(afe_rg_states, pt_tab_rg, &typ_rg::sec_closed);
}

void SendAFE_AllPilot() {
    // The step equals the 100 entries of type 21, so no pilot of a range is dropped for want of
    // room.
    for (int first = 0; first < pilots; first += pilots_of_a_message)
        SendAFE_AllPilotMess(first, first + pilots_of_a_message);
}

void SendAFE_AllPilotMess(int first, int end) {
    AcdAfeMess message(afe_pilots);
    for (int pilot = first; pilot < end; ++pilot) {
        const typ_pil *record = record_at(pt_tab_pil, pilot);
        if (record == nullptr) continue;
        // In PI_CLOSED and PI_FORWARDED no table is applied, so the directions of cur_dir would
        // mislead; the entry then stands without elements.
        const bool follows_rule = ACD_PrimRuleNum(record->rule_number) && record->dyn_state != PI_CLOSED &&
                                  record->dyn_state != PI_FORWARDED;
        message.PiState_Update(pilot, record->dyn_state, follows_rule ? record->cur_dir : nullptr);
    }
    send_unless_empty(message);
}

void SendAFE_RgAverageWait() {
    AcdAfeMess message(afe_average_waits);
    for (int rg = 0; rg < resource_groups; ++rg)
        if (ACD_IsRgGroupTypeNormal(rg)) message.ElemRgAverageWaitUpdate(rg);
    SendAFE(message);
}

void SendAFE_AgentList(int call) { send_agent_lists(afe_agents_of_call, {call}); }

void SendAFE_AgentList(const BTYRQ_abpqmcdu_TA1D &number) {
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number);
    // `status.info` is read as a resource group only once mcdu_rg has accepted the status. Any
    // other number is answered with an empty list.
    const bool is_room = mcdu_rg(status) && is_waiting_room(status.info);
    send_agent_lists(afe_agents_of_rg, is_room ? waiting_calls(status.info) : std::vector<int>{});
}

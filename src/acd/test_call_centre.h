// The operators of agents/test_operators.h with a numbering plan, groups, and calls that wait. Resource group
// n has the number 7300 + n and the equipment 1000 + n, pilot n the number 7400 + n, processing group n 7600
// + n, agent n 2000 + n. Secondary rule 0 is in force.
#pragma once

#include <initializer_list>
#include <string>

#include "acd/agents/test_operators.h"
#include "acd/callers.h"
#include "acd/ccdn.h"
#include "acd/numbers.h"
#include "acd/rules/afe_messages.h"
#include "base/byte.h"
#include "translator/number_classes.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"
#include "trunks/trunk.h"

// The number goes through decimal text, so it cannot begin with a zero.
inline BTYRQ_abpqmcdu_TA1D number(int digits) { return conv_char_en_mcdu(std::to_string(digits).c_str()); }

// A test builds its call centre record by record. Groups come first: `connect` looks up both of
// its groups, `employ` needs a processing group made with an agent kind, and the two functions
// that add calls need the resource group whose queue they fill. The records stand in global
// tables, and the functions that return references let a test alter them afterwards.
class with_call_centre : public with_operators {
  protected:
    void SetUp() override {
        // The base goes first, because the lines below build on `currMaxUser`, `group()` and
        // `data_of()`.
        with_operators::SetUp();
        currMaxStation = currMaxUser;
        currMaxAbbrev = currMaxNetwork = currMaxRealTrunk = 20;
        currMaxNode = 100;
        // The limits stand before whatever is sized by them: with 20, `tchifabr` and
        // `pt_tabVirtualTrunk` both run from 0 to 19.
        Remanent_Translator_Initialization();
        ini_context_dialog();
        tchifabr.allocate(0, currMaxAbbrev - 1);
        pt_tabVirtualTrunk.allocate(0, currMaxRealTrunk - 1);
        // These tables are global and outlive a test, so they are emptied lest a test find the
        // records of the one before.
        pt_tab_pi_rule = {};
        pt_tab_skill = {};
        pt_tab_ccdn = {};
        pt_tabSecondaryDir = {};
        // Must agree with `connect`, which fills entry 0 of each direction.
        SecondaryRuleNumber = 0;
        ACD_IsALBInService = true;
        afePort = {{1, 2}};
        afe_invoke_id = 0;
        group().numan = number(7600);
        for (int agent = 1; agent <= 6; ++agent) data_of(agent).numan = number(2000 + agent);
    }
    void TearDown() override {
        afePort = {};
        with_operators::TearDown();
    }

    static void plan(int digits, int type, int subtype, int info, int remote_kind = 0) {
        c_Tsl_Global_Status answer;
        answer.apl = common_plan;
        answer.type = byte(type);
        answer.subtype = static_cast<std::uint16_t>(subtype);
        answer.info = static_cast<std::int16_t>(info);
        answer.ext3 = byte(remote_kind);
        // A failed assertion leaves only this function; the test that called it runs on, marked as
        // failed.
        ASSERT_EQ(Tsl->Create_Number(std::to_string(digits).c_str(), answer).state, tsl_created) << digits;
    }
    static void abbreviate(int digits, int entry, const char *called) {
        // The plan leads from the digits to the entry, and the entry holds the number to be
        // called. `compact` writes the digits and returns their length. `entry` must lie between 0
        // and 19.
        plan(digits, tsl_local, local_abbreviated_number, entry);
        tchifabr[entry].length = byte(compact(called, tchifabr[entry].numero));
    }

    // All are open.
    static typ_rg &add_rg(int rg, typ_RgTyp type) {
        typ_rg &record = *(pt_tab_rg[rg] = newtel<typ_rg>());
        record.numan = number(7300 + rg);
        record.neqt = 1000 + rg;
        record.rg_type = type;
        record.sec_closed = false;
        // A queue made by default has capacity 0 and refuses every call. This one has room for one
        // call per virtual trunk.
        record.virtual_queue = {currMaxRealTrunk, linked_by_virtual_trunk};
        return record;
    }
    static typ_pg &add_pg(int pg, typ_PgTyp kind) {
        typ_pg &record = *(pt_tab_pg[pg] = newtel<typ_pg>());
        record.numan = number(7600 + pg);
        record.kind = kind;
        // The anchor is the list that `employ` adds agents to; other kinds of group go without it.
        if (is_agent_group(kind)) record.agents.anchor = AffAgAnchor{};
        return record;
    }
    static typ_pil &add_pilot(int pilot, std::initializer_list<int> groups = {}) {
        typ_pil &record = *(pt_tab_pil[pilot] = newtel<typ_pil>());
        record.numan = number(7400 + pilot);
        // The groups fill the slots from the first on, in the order given, and the other slots
        // keep their initial value. Nothing checks the length, so the list must not exceed the
        // slots.
        std::copy(groups.begin(), groups.end(), record.rg_slots.begin());
        return record;
    }
    // Joins two groups by a new direction. Each group gets a box whose key is the other group, and
    // both boxes carry the same direction index, so the rule entry can be reached from either
    // side. The first call uses direction 0, the next one 1. The entry returned is open and in the
    // rule; a test can close it through the reference.
    sec_rule_entry &connect(int rg, int pg) {
        DirBox *to = new_box<DirBox>(pg), *from = new_box<DirBox>(rg);
        to->sec_dir = from->sec_dir = directions_;
        resource_group(rg).pg_dir_list.Insert(to);
        processing_group(pg).rg_dir_list.Insert(from);
        typSecRule &rules = *(pt_tabSecondaryDir[directions_++] = newtel<typSecRule>());
        return rules[0] = {.pg_closed = false, .dir_closed = false, .in_rule = true};
    }

    // Makes an agent a free one of a group, with active skills.
    static typ_spe_ag &employ(int agent, int pg, std::initializer_list<int> skills = {}) {
        typ_spe_ag &data = agent_data(agent);
        data.aff_pg = static_cast<std::int16_t>(pg);
        data.calling_state = calling_free;
        data.shown = true;
        // Agents are appended, so they stand in the group in the order in which they were
        // employed.
        ACD_AffList(pg)->InsertAgent(agent, AffAgAnchor::at_end);
        for (const int skill : skills) {
            data.skills.Insert(new_box<SkillAgBox>(skill));
            data.skills.tail()->activation = 1;
        }
        return data;
    }

    // The caller record is made here because it holds the links of the queues for groups and
    // pilots. `tabneph` makes the trunk known by its equipment number.
    static joncteur &add_trunk(int neqt) {
        joncteur &trunk = *newtel<joncteur>();
        trunk.typterm = trunk_terminal;
        trunk.parts = has_trunk_data;
        trunk.neqt = neqt;
        trunk.caller = newtel<acd_caller>();
        tabneph[neqt] = &trunk;
        return trunk;
    }
    // A call on a trunk that waits in a group, and that these agents could take.
    static acd_caller &add_call(int neqt, int rg, std::initializer_list<int> agents = {},
                                bool priority = false) {
        acd_caller &call = *add_trunk(neqt).caller;
        call.phase = on_synchronised_guide;
        // The trunk is already in `tabneph` at this point. Inserting the call needs that, since
        // the queue finds the link through the number and traps when there is no record.
        call.rg = call.rg_table[0] = static_cast<std::int16_t>(rg);
        call.priority = priority;
        (priority ? ACD_PrioWQ(rg) : ACD_NonPrioWQ(rg)).InsertCall(neqt);
        offer(call.agents, agents);
        return call;
    }
    static BoxWithTrunk &add_virtual_call(int trunk, int rg, std::initializer_list<int> agents = {}) {
        // The box must be in the table before the call is inserted, for its link to the next call
        // is looked up there by index.
        BoxWithTrunk &call = *(pt_tabVirtualTrunk[trunk] = new_box<BoxWithTrunk>(trunk));
        call.rg = static_cast<std::int16_t>(rg);
        ACD_VirWQ(rg).InsertCall(trunk);
        offer(call.agents, agents);
        return call;
    }
    static void offer(DynamicAgentGroup &list, std::initializer_list<int> agents) {
        for (const int agent : agents) {
            // Every box has the key 0, so agents are told apart by station and number. The plain
            // `Insert` has to put the box last, as the next lines reach it through `tail()`.
            list.Insert(new_box<BoxWithAgent>(0));
            list.tail()->station = agent;
            list.tail()->numan = number(2000 + agent);
        }
    }

    // The messages to the statistics since the last call, and their types as "13 21 ".
    std::vector<fixed_record> messages() {
        std::vector<fixed_record> sent;
        for (const call_server_request &request : exchange.sent("ipcSend"))
            sent.push_back(record_of(request));
        // Only the messages just returned are dropped. Requests from other senders stay recorded
        // for the test to look at.
        std::erase_if(exchange.requests, [](const auto &request) { return request.sender == "ipcSend"; });
        return sent;
    }
    static std::string types_of(const std::vector<fixed_record> &sent) {
        std::string types;
        // The type is the 16-bit value at offset 2 of a message.
        for (const fixed_record &message : sent) types += formatted("%d ", message.get<std::int16_t>(2));
        return types;
    }
    static std::string number_at(const fixed_record &message, std::size_t offset) {
        // The field is 9 bytes wide. Going through `c_str()` cuts it at the first zero byte, so a
        // field that starts with one gives an empty string.
        return std::string(message.bytes().substr(offset, 9)).c_str();
    }
    // The elements from an offset up to the first empty one, as "7300:1 ".
    static std::string elements_at(const fixed_record &message, std::size_t offset) {
        std::string elements;
        // An element takes 10 bytes, 9 for the number and 1 for its value: from offset 20 the
        // number is at 20 to 28, the value at 29, and the next element begins at 30.
        for (; !number_at(message, offset).empty(); offset += 10)
            elements +=
                formatted("%s:%d ", number_at(message, offset).c_str(), message.get<char>(offset + 9));
        return elements;
    }

  private:
    // The next free direction. Each test has a fixture object of its own, so it starts at 0 again
    // together with the emptied table.
    std::int16_t directions_ = 0;
};

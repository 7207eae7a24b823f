// A small call centre for tests: the agents 1 to 6, logged on at the equipments 11 to 16 and unavailable, and
// the empty group 0 of agents, which is open and searches by position.
#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "acd/agents/assignment.h"
#include "acd/tables.h"
#include "check/maxima.h"
#include "check/system_variables.h"
#include "support/call_server_recorder.h"
#include "terminals/keys/keys.h"
#include "terminals/set_traits.h"

// Each test starts from fresh tables with the same six agents and one group. The agents are in
// distribution but with calling_unavailable, and the chain of group 0 stays empty until a test
// fills it. Tests add further stations with add_set and add_agent, and compare results through
// chain() and events().
class with_operators : public testing::Test {
  protected:
    void SetUp() override {
        currMaxUser = 1100;
        currMaxEqt = 1200;
        currMaxNbCrist = 1;
        role_cpu = role_unknown;
        // currMaxUser has to be set before this, and the tables have to be sized before add_agent
        // writes into them.
        ptdopost.allocate(currMaxUser);
        tabneph.allocate(0, max_nb_eqt());
        tabadrphy.allocate(0, max_nb_eqt());
        // The tables are global and outlast a test, so what the one before left in them is
        // dropped.
        pt_tab_pg = {};
        pt_tab_rg = {};
        pt_tab_pil = {};
        tab_attach = {};
        SecondaryRuleNumber = -1;
        for (int nulog = 1; nulog <= 6; ++nulog) add_agent(nulog);
        pt_tab_pg[0] = newtel<typ_pg>();
        // group() looks up the record that has just been stored in pt_tab_pg, so it cannot be used
        // earlier.
        group().agents.anchor = AffAgAnchor{};
        group().agents.modcycle = search_by_position;
        tab_attach[0] = newtel<AttachList>();
    }
    void TearDown() override { role_cpu = role_unknown; }

    static typ_pg &group() { return processing_group(0); }
    static AffAgAnchor &anchor() { return *group().agents.anchor; }
    static zdpost_tel &data_of(int nulog) { return ptdopost[nulog]->zd; }

    // A digital set without equipment.
    static poste_tel &add_set(int nulog, typterm type = xj2_set) {
        poste_tel &station = *(ptdopost[nulog] = newtel<poste_tel>());
        station.typterm = digital_station;
        station.parts = has_station_data;
        station.nulog = tagged_station(nulog);
        station.neqt = -1;
        station.zd.typterm = station.zd.typterm_set = type;
        // With -1 there is no set under the station; a test that needs an operator at another set
        // fills in nulog_logag itself.
        station.zd.nulog_logag = station.zd.index_data = -1;
        station.zd.pt_rall = newtel<ralpost>();
        alloc_keys(station.zd.pt_rall, Number_Keys_Without_AOM(type));
        return station;
    }

    static poste_tel &add_agent(int nulog, typterm type = xj2_set) {
        poste_tel &station = add_set(nulog, type);
        // Agent 3 gets equipment 13, and tabneph leads from there back to his station.
        station.neqt = 10 + nulog;
        tabneph[station.neqt] = &station;
        station.zd.typ_acd = acd_agent;
        station.zd.pt_acd = newtel<typ_spe_ag>();
        station.zd.pt_acd->station_state = agent_in_distribution;
        station.zd.pt_acd->calling_state = calling_unavailable;
        return station;
    }

    static std::vector<int> chain() {
        std::vector<int> agents;
        for (const int agent : anchor()) agents.push_back(agent);
        // Holds the count and the tail against the walk, so a test that reads the chain also
        // checks its bookkeeping.
        EXPECT_EQ(anchor().count, static_cast<int>(agents.size()));
        EXPECT_EQ(anchor().tail, agents.empty() ? -1 : agents.back());
        return agents;
    }

    // The events since the last call, each as "addressee:event(first,second) ".
    std::string events() {
        std::string text;
        for (const call_server_request &request : exchange.sent("tstpasm")) {
            const fixed_record event = record_of(request);
            text += formatted("%d:%d(%d,%d) ", event.get<std::int32_t>(4), event.get<std::int16_t>(0),
                              event.get<std::int16_t>(8), event.get<std::int16_t>(10));
        }
        // Drops all recorded requests, not only those picked out for tstpasm above.
        exchange.requests.clear();
        return text;
    }

    call_server_recorder exchange;
};

// The call centre: pilots lead to queues, queues to groups of agents, each by a rule; agents have skills.
//
// Where a table has one limit for each owner and one for all, the first owner is full and the others share
// what is left.
#include "acd/agent_data.h"
#include "acd/numbers.h"
#include "acd/processing_groups.h"
#include "acd/resource_groups.h"
#include "acd/tables.h"
#include "base/fixed_file.h"
#include "schema/agents.h"
#include "schema/call_distribution.h"
#include "support/exchange/site.h"
#include "translator/number_classes.h"

namespace {

// Calls `add` with each owner and how many rows he has: the first `of_first`, the others `of_each` while
// `all` lasts.
void deal(int owners, int of_first, int of_each, int all, const auto &add) {
    // `add` is called for each owner, even with 0 when nothing is left, so it must cope with that.
    // With 500 owners, 20 for the first, 8 for the others and 4,000 in all, owners 1 to 497 get 8,
    // owner 498 the last 4 and owner 499 none.
    for (int owner = 0; owner < owners; ++owner) {
        const int count = std::min(owner == 0 ? of_first : of_each, all);
        all -= count;
        add(owner, count);
    }
}

// Behind the teams of agents stand the processing groups of the other kinds. The last two reach the other
// node by route selection.
constexpr typ_PgTyp other_kinds[] = {pg_voice_guide, pg_forwarding,    pg_rerouting,
                                     pg_remote,      pg_voice_servers, pg_waiting_voice_servers,
                                     pg_ccdn_agents, pg_rerouting,     pg_remote};
// These groups are numbered directly behind the teams, in the order of the list. Other methods
// count on that order, so a new kind shifts the numbers and changes which groups the direct queues
// reach.
constexpr int other_groups = std::size(other_kinds);

// The first resource group is a queue, the next ones have no waiting, and the last two are virtual. The last
// two pilots lead to these, which stand alone.
constexpr int direct_groups = 4, virtual_groups = 2;

// Groups, queues, pilots and operators refer to each other by numbers worked out from an index,
// not by anything read back. That holds together because all methods use the same counts, fixed
// when the object is made, and each table gets its rows from index 0 on.
class call_centre {
  public:
    explicit call_centre(site &s) : s(s) {}

    void add_processing_groups() {
        s.rows<pg_table>(teams_ + other_groups, [&](auto &row, int pg) {
            s.plan(number(processing_group_numbers, pg), tsl_local, local_processing_group, pg);
            row.pg_id = pg;
            row.numan = number(processing_group_numbers, pg);
            // With 10 teams, groups 0 to 9 are agents and group 10 is the voice guide. Groups that
            // is_agent_group accepts get a second row with their agent data, whether they are
            // teams or not.
            row.type = pg < teams_ ? pg_agents : other_kinds[pg - teams_];
            row.man_closure = pg < teams_ && pg % 10 == 2;
            if (is_agent_group(row.type)) add_agent_group(pg);
        });
        s.row<pg_vg_table>([&](auto &row) {
            row.pgvg_id = group_of(pg_voice_guide);
            row.gu_number = first_guide;
        });
        s.row<pg_fo_table>([&](auto &row) {
            row.pgfo_id = group_of(pg_forwarding);
            row.mcdu_for = s.stations[digital_sets].number(0);
        });
        // The pilot of the next node enters the numbering plan once, here. The other methods only
        // write its number into their rows.
        s.plan_remote(far_pilot_, own_node + 1, remote_pilot);
        s.row<pg_re_table>([&](auto &row) {
            row.pgre_id = group_of(pg_rerouting);
            row.mcdu_voice = row.mcdu_rerou = far_pilot_;
        });
        s.row<pg_rt_table>([&](auto &row) {
            row.pgrem_id = group_of(pg_remote);
            row.mcdu_voice = far_pilot_;
        });
        constexpr int route_selection = 9;
        const std::string prefix = number(prefixes_of_call_centre, 0);
        s.plan(prefix, tsl_route, route_selection, 0);
        s.row<pg_re_table>([&](auto &row) {
            // The kinds for rerouting and remote groups stand twice in the list, and group_of
            // finds the first. The second ones are therefore addressed by counting back from the
            // end.
            row.pgre_id = teams_ + other_groups - 2;
            row.mcdu_voice = prefix;
        });
        s.row<pg_rt_table>([&](auto &row) {
            row.pgrem_id = teams_ + other_groups - 1;
            row.mcdu_voice = prefix;
            row.mcdu_data = far_pilot_;
        });
    }

    // Each direction is in each rule.
    void add_queues() {
        const int rules = s.share(secondary_rules);
        s.rows<tab_sr_st_table>(rules, [](auto &row, int rule) {
            row.ru_id = rule;
            // Only rule 0 is switched on.
            row.state = rule == 0;
        });
        for (int rg = 0; rg < queues_; ++rg) {
            const std::vector<int> groups = groups_behind(rg);
            add_queue(rg, groups);
            // The rows run through all rules for one group before they go to the next. With 3
            // rules, row 4 is rule 1 of the second group. Every seventh row is switched off, and
            // the priorities go round from 0 to the lowest.
            s.rows<tab_sr_dir_table>(rules * std::ssize(groups), [&](auto &row, int n) {
                row.ru_id = n % rules;
                row.rg_id = rg;
                row.pg_id = groups[n / rules];
                row.prio_dw = row.prio_up = n % (lowest_direction_priority + 1);
                row.state = n % 7 != 6;
            });
        }
    }

    void add_pilots() {
        constexpr int all_rules = 400, emergency_lists = 10;
        // The first pilot has as many rules as one may have, the others two each until 400 are
        // dealt out. Pilots after that are still added, without a rule.
        deal(pilots_, rules_of_a_pilot, 2, all_rules, [&](int pilot, int rules) { add_pilot(pilot, rules); });
        s.rows<emer_table>(s.share(emergency_lists), [](auto &row, int n) { row.list_id = n; });
        s.rows<emerlist_table>(s.share(emergency_lists) * pilots_, [&](auto &row, int n) {
            row.list_id = n / pilots_;
            row.pi_id = n % pilots_;
        });
        // The first pilot has a limit for each trunk group, the others only for group 0.
        for (int pilot = 0; pilot < pilots_; ++pilot)
            s.rows<trkg_lim_table>(pilot == 0 ? s.trunk_groups : 1, [&](auto &row, int group) {
                row.pil_id = pilot;
                row.trk_grp_id = group;
                row.percent = 50;
            });
    }

    // Supervisors and agents share the indexes. All are attached to the first team, the last one first, and
    // to two more; who is logged on serves the first or the one that he prefers.
    void add_operators() {
        constexpr int preferred = 0x8000;
        // Supervisors and agents are walked as one range, so the stations of the supervisors must
        // come directly before those of the agents.
        const int first = s.stations[team_supervisors].first, count = s.stations[agents].end() - first;
        // The file is a table of 16-bit numbers with a line for each processing group and a column
        // for each operator. The entry for a group and an index lies at byte 2 * (group *
        // acd_agents + index).
        fixed_record attachments(2 * processing_groups * acd_agents);
        std::vector<int> attached(teams_ + other_groups);
        s.rows<tab_ag_table>(count, [&](auto &row, int index) {
            // `agent` is negative for supervisors, which keeps them from being logged on or marked
            // as preferring a team. `own` leaves out team 0, which all have already: with 4 teams,
            // the indexes 0, 1, 2 and 3 get 1, 2, 3 and 1.
            const int agent = first + index - s.stations[agents].first, own = 1 + index % (teams_ - 1);
            // The second team is the one after `own`, going back to 1 behind the last. It takes
            // three teams for the two to differ. The indexes 1, 51, 101 and so on get the CCDN
            // agents instead.
            const int second = index % 50 == 1 ? group_of(pg_ccdn_agents) : 1 + own % (teams_ - 1);
            row.nulog = first + index;
            row.pg_choice = 1;
            if (agent >= 0 && agent < s.logged_on_agents()) log_on(row, agent, own);
            // In team 0 the places run backwards: with 100 operators, index 0 has place 100 and
            // index 99 has place 1.
            attachments.put<std::uint16_t>(2 * index, count - index);
            for (const int team : {own, second})
                attachments.put<std::uint16_t>(
                    2 * (team * acd_agents + index),
                    ++attached[team] | (agent >= 0 && team == own ? preferred : 0));
        });
        s.write("AGATT.dat", attachments.bytes());
        // Voice servers alternate between the two groups made for them, beginning with
        // pg_voice_servers.
        s.rows<tab_ag_table>(s.stations[voice_servers].count, [&](auto &row, int n) {
            row.nulog = s.stations[voice_servers].nulog(n);
            row.state = agent_in_distribution;
            row.mcdu_pbx_aff = number(processing_group_numbers,
                                      group_of(n % 2 == 0 ? pg_voice_servers : pg_waiting_voice_servers));
        });
    }

    // A new database has two domains and their hundred skills.
    void add_skills() {
        constexpr int domains = 20, first_domain = 2, first_skill = 100, of_an_agent = 50,
                      of_all_agents = 20'000;
        s.rows<skilldom_table>(domains - first_domain,
                               [](auto &row, int n) { row.skilldo_nb = first_domain + n; });
        // The skills from 100 on are spread over the 18 new domains, 2 to 19. A count of skills
        // below 100 would make the number of rows negative.
        s.rows<skill_table>(skills_ - first_skill, [](auto &row, int n) {
            row.skill_nb = first_skill + n;
            row.skilldo_nb = first_domain + n % (domains - first_domain);
        });
        const int first = s.stations[team_supervisors].first;
        deal(s.stations[agents].end() - first, of_an_agent, 4, of_all_agents, [&](int index, int count) {
            s.rows<skillope_table>(count, [&](auto &row, int n) {
                row.agent_nb = first + index;
                // Each operator starts one skill further than the one before. His skills differ as
                // long as he has no more of them than there are skills in all.
                row.skill_nb = (index + n) % skills_;
                row.skill_level = 1 + n % 9;
                row.skill_activate = 1;
            });
        });
    }

    // Each has a profile of skills, and hands its calls to a pilot.
    void add_statistics_pilots() {
        const int count = s.share(1000);
        s.rows<callprof_tab>(count, [](auto &row, int n) { row.callprof_id = n; });
        s.rows<callprofs_tab>(skills_of_a_profile * count, [&](auto &row, int n) {
            row.callprof_id = n / skills_of_a_profile;
            row.skill_nb = n % skills_;
            row.position = n % skills_of_a_profile;
            row.expert = 1;
        });
        s.rows<tab_pilot_stat>(count, [&](auto &row, int n) {
            s.plan(number(statistics_pilot_numbers, n), tsl_local, local_statistics_pilot, n);
            row.pi_id = n;
            // Pilots 1, 11, 21 and so on have no profile.
            row.call_profile = n % 10 == 1 ? -1 : n;
            row.numan = number(statistics_pilot_numbers, n);
            row.pil_ovfl = number(pilot_numbers, n % pilots_);
        });
        // Each pilot has a row for each of the states 0, 1 and 2, so row 7 is state 1 of pilot 2.
        s.rows<tab_pilot_stat_et>(3 * count, [](auto &row, int n) {
            row.pi_id = n / 3;
            row.state = n % 3;
            row.guide = first_guide;
        });
    }

  private:
    // This gives the first group of a kind. A kind that is not in the list would give a number one
    // past the last group.
    int group_of(typ_PgTyp kind) const { return teams_ + std::ranges::find(other_kinds, kind) - other_kinds; }

    void add_agent_group(int pg) {
        s.row<pg_ag_table>([&](auto &row) {
            row.pgag_id = pg;
            // The remainder goes through the search modes below search_none and never reaches that
            // value.
            row.modcycle = pg % search_none;
            row.forcasque = pg % 2;
            row.dir_call_pil = number(pilot_numbers, pg % pilots_);
            if (pg % 3 == 1) row.deb_sup_ring = far_pilot_;
        });
    }

    typ_RgTyp type_of_queue(int rg) const {
        // The order of the tests matters. The virtual queues are taken from the end first, then
        // the direct ones 1 to 4, so the first waiting room is queue 6 and not 1, and queue 0 is a
        // waiting queue.
        if (rg >= queues_ - virtual_groups) return rg == queues_ - 1 ? rg_virtual_room : rg_virtual_queue;
        if (rg >= 1 && rg <= direct_groups) return rg % 2 == 0 ? rg_direct_1 : rg_direct_2;
        return rg % 5 == 1 ? rg_waiting_room : rg_waiting_queue;
    }

    // 30, four times 5, and 10 for all the others make the 2,000 directions that there may be.
    std::vector<int> groups_behind(int rg) const {
        std::vector<int> groups;
        if (rg >= 1 && rg <= direct_groups) {
            // Direct queues lead to the groups behind the teams. Queue 1 gets the entries 5, 6, 7,
            // 8 and 0 of other_kinds, and queue 2 gets 1 to 5.
            for (int n = 0; n < 5; ++n) groups.push_back(teams_ + (5 * rg + n) % other_groups);
            return groups;
        }
        // No more groups are taken than there are teams, so a team cannot come twice in a queue,
        // where it would repeat the key of a direction.
        for (int n = 0; n < std::min(rg == 0 ? directions_of_a_group : 10, teams_); ++n)
            groups.push_back((10 * rg + n) % teams_);
        // The waiting rooms 6, 11 and so on up to 46 lead to the remote group in place of their
        // last team. The number of directions stays the same.
        if (type_of_queue(rg) == rg_waiting_room && rg < 50) groups.back() = group_of(pg_remote);
        return groups;
    }

    void add_queue(int rg, const std::vector<int> &groups) {
        s.plan(number(resource_group_numbers, rg), tsl_local, local_resource_group, rg);
        s.row<rg_table>([&](auto &row) {
            cql_char *slots[] = {&row.pg0,  &row.pg1,  &row.pg2,  &row.pg3,  &row.pg4,  &row.pg5,
                                 &row.pg6,  &row.pg7,  &row.pg8,  &row.pg9,  &row.pg10, &row.pg11,
                                 &row.pg12, &row.pg13, &row.pg14, &row.pg15, &row.pg16, &row.pg17,
                                 &row.pg18, &row.pg19, &row.pg20, &row.pg21, &row.pg22, &row.pg23,
                                 &row.pg24, &row.pg25, &row.pg26, &row.pg27, &row.pg28, &row.pg29};
            row.log_num = rg;
            row.numan = number(resource_group_numbers, rg);
            row.type = type_of_queue(rg);
            row.wq_sup_add = row.ring_sup_add = rg % 3 == 0 ? far_pilot_ : number(pilot_numbers, 0);
            // The slots are filled from the front and nothing checks their end, so groups_behind
            // must not answer more than 30.
            for (int n = 0; const int pg : groups) *slots[n++] = number(processing_group_numbers, pg);
        });
    }

    void add_pilot(int pilot, int rules) {
        const int real_queues = queues_ - virtual_groups;
        const bool is_virtual = pilot >= pilots_ - virtual_groups;
        // A pilot has no more directions than there are real queues, which keeps a queue from
        // coming twice, and no more than the 20 slots below can hold.
        const int directions = is_virtual ? virtual_groups : std::min(groups_of_a_pilot, real_queues);
        // With 9 queues, 7 are real. Pilot 5 then leads to 5, 6, 0, 1 and so on, while the last
        // two pilots lead to 7 and 8 only.
        const auto queue_of = [&](int n) { return is_virtual ? real_queues + n : (pilot + n) % real_queues; };
        s.plan(number(pilot_numbers, pilot), tsl_local, local_pilot, pilot);
        s.row<pilot_table>([&](auto &row) {
            cql_char *slots[] = {&row.rg0,  &row.rg1,  &row.rg2,  &row.rg3,  &row.rg4,  &row.rg5,  &row.rg6,
                                 &row.rg7,  &row.rg8,  &row.rg9,  &row.rg10, &row.rg11, &row.rg12, &row.rg13,
                                 &row.rg14, &row.rg15, &row.rg16, &row.rg17, &row.rg18, &row.rg19};
            row.pi_id = pilot;
            row.numan = number(pilot_numbers, pilot);
            row.name = formatted("Service %d", pilot);
            row.langage = 1;
            // The last rule of the pilot is the one in force. A pilot that was dealt none gets
            // no_primary_rule, as -1 would otherwise result.
            row.rule_number = rules > 0 ? rules - 1 : no_primary_rule;
            row.forward = pilot % 10 == 1;
            row.forward_ad = row.emer_ad = far_pilot_;
            row.closer_ad = s.stations[digital_sets].number(pilot);
            for (int n = 0; n < directions; ++n) *slots[n] = number(resource_group_numbers, queue_of(n));
        });
        s.row<tab_wtd_table>([&](auto &row) { row.wtd_id = pilot; });
        s.rows<tab_pr_gui_table>(rules, [&](auto &row, int rule) {
            row.pi_id = row.wtpa1_open = pilot;
            row.ru_id = rule;
        });
        // Here all directions of one rule come before the next rule. The queues are the same as in
        // the slots of the pilot, as both come from queue_of.
        s.rows<tab_pr_dir_table>(rules * directions, [&](auto &row, int n) {
            row.pi_id = pilot;
            row.ru_id = n / directions;
            row.rg_id = queue_of(n % directions);
            row.p_open = n % (lowest_direction_priority + 1);
            row.state_open = 1;
        });
    }

    // Some have withdrawn, and some are to change their team or to leave it when their call ends.
    void log_on(tab_ag_table &row, int agent, int team) {
        row.state = agent % 5 == 2 ? agent_withdrawn : agent_in_distribution;
        // Agents 1, 6, 11 and so on serve team 0, the others the team that add_operators marks as
        // preferred.
        row.mcdu_pbx_aff = number(processing_group_numbers, agent % 5 == 1 ? 0 : team);
        row.private_mcdu = s.stations[operator_sets].number(agent);
        // Agents 3, 13 and so on are to leave their team, and 4, 14 and so on are to change to
        // team 0.
        row.out_pg = agent % 10 == 3;
        if (agent % 10 == 4) row.new_pg = number(processing_group_numbers, 0);
    }

    site &s;
    // These initialisers use the reference above, so it has to stay declared before them. The code
    // needs at least 2 teams, to divide by teams_ - 1, and more than 2 queues, to have real ones
    // beside the virtual.
    const int teams_ = s.share(processing_groups - other_groups, 3), queues_ = s.share(resource_groups, 9);
    const int pilots_ = s.share(pilots, 4), skills_ = s.share(1000, 102);
    const std::string far_pilot_ = number(pilots_of_other_nodes, 0);
};

// Every second is at another node.
void add_networked_numbers(site &s) {
    s.rows<ccdnRoutage_table>(s.share(1500), [&](auto &row, int n) {
        row.ccdn_id = n;
        // Even numbers are local and odd ones belong to the next node, and the numbering plan gets
        // the matching kind of entry.
        row.node = own_node + n % 2;
        row.numan = number(ccdn_numbers, n);
        if (row.node == own_node)
            s.plan(row.numan.c_str(), tsl_local, local_ccdn, n);
        else
            s.plan_remote(row.numan.c_str(), row.node, remote_ccdn, n);
    });
}

// There is a filter of callers for each abbreviated number, and as many entries in all.
void add_filters(site &s) {
    constexpr int states = 4;
    const int callers = s.share(15'000);
    deal(s.share(500), 20, 8, 4000, [&](int filter, int entries) {
        s.plan(number(called_filter_numbers, filter), tsl_called_filter, 0, filter);
        s.row<tab_cledfil>([&](auto &row) {
            row.nulog = filter;
            row.numan = number(called_filter_numbers, filter);
        });
        s.rows<tab_cledfilte>(entries, [&](auto &row, int n) {
            row.nulog = filter;
            // Four entries make one service in all its states. The 20 entries of the first filter
            // cover 5 services, and the 8 of another cover 2.
            row.tele_serv = n / states;
            row.state = n % states;
            row.overflow_no = number(pilot_numbers, 0);
        });
    });
    // There are as many entries as callers, and the first owner takes many, so the last owners go
    // without. With 15,000 callers and 2,000 entries for the first, 13,000 others have one and
    // 1,999 have none.
    deal(callers, s.share(2000, 1), 1, callers, [&](int nth, int entries) {
        s.rows<tab_clerfil>(entries, [&](auto &row, int n) {
            // Owners are counted from the end, so the full list belongs to the highest number and
            // those without a filter are the lowest.
            row.numab_id = callers - 1 - nth;
            row.index_filt = n;
            row.routing_no = number(pilot_numbers, 0);
        });
    });
}

}  // namespace

void add_call_centre(site &s) {
    call_centre centre(s);
    centre.add_processing_groups();
    centre.add_queues();
    centre.add_pilots();
    centre.add_operators();
    centre.add_skills();
    centre.add_statistics_pilots();
    add_networked_numbers(s);
    add_filters(s);
}

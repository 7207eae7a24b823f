// The call centre: pilots lead to queues, queues to groups of agents, each by a rule; agents have skills.
#include "acd/agent_data.h"
#include "acd/processing_groups.h"
#include "acd/resource_groups.h"
#include "acd/tables.h"
#include "base/fixed_file.h"
#include "schema/agents.h"
#include "schema/call_distribution.h"
#include "schema/numbering.h"
#include "support/exchange/site.h"
#include "terminals/stations/station_loader.h"
#include "translator/number_classes.h"

namespace {

constexpr int directions = 3, rules_of_a_pilot = 2, skills = 100, skills_of_an_agent = 4;

constexpr typ_PgTyp other_kinds[] = {pg_voice_guide, pg_forwarding, pg_rerouting, pg_remote};
constexpr int other_groups = std::size(other_kinds);

class call_centre {
  public:
    explicit call_centre(site &s) : s(s) {}

    // Behind the teams stands one group of each other kind.
    void add_processing_groups() {
        s.rows<pg_table>(groups_, [&](auto &row, int pg) {
            s.plan(number(processing_group_numbers, pg), tsl_local, local_processing_group, pg);
            row.pg_id = pg;
            row.numan = number(processing_group_numbers, pg);
            row.type = pg < teams_ ? pg_agents : other_kinds[pg - teams_];
        });
        s.rows<pg_ag_table>(teams_, [](auto &row, int pg) {
            row.pgag_id = pg;
            row.modcycle = pg % search_none;
        });
        s.row<pg_vg_table>([&](auto &row) {
            row.pgvg_id = teams_;
            row.gu_number = 70;
        });
        s.row<pg_fo_table>([&](auto &row) {
            row.pgfo_id = teams_ + 1;
            row.mcdu_for = s.stations[digital_sets].number(0);
        });
        const std::string far_pilot = number(pilots_of_other_nodes, 0);
        s.row<translator_table>([&](auto &row) {
            row.number = far_pilot;
            row.type = tsl_network;
            row.info = own_node + 1;
            row.ext3 = remote_pilot;
        });
        s.row<pg_re_table>([&](auto &row) {
            row.pgre_id = teams_ + 2;
            row.mcdu_voice = row.mcdu_rerou = far_pilot;
        });
        s.row<pg_rt_table>([&](auto &row) {
            row.pgrem_id = teams_ + 3;
            row.mcdu_voice = far_pilot;
        });
    }

    void add_queues() {
        const auto group_of = [&](int rg, int direction) { return (rg + direction) % teams_; };
        s.rows<rg_table>(queues_, [&](auto &row, int rg) {
            s.plan(number(resource_group_numbers, rg), tsl_local, local_resource_group, rg);
            row.log_num = rg;
            row.numan = number(resource_group_numbers, rg);
            row.type = rg_waiting_queue;
            for (int direction = 0; cql_char * slot : {&row.pg0, &row.pg1, &row.pg2})
                *slot = number(processing_group_numbers, group_of(rg, direction++));
        });
        s.row<tab_sr_st_table>([](auto &row) { row.state = 1; });
        s.rows<tab_sr_dir_table>(queues_ * directions, [&](auto &row, int n) {
            row.rg_id = n / directions;
            row.pg_id = group_of(n / directions, n % directions);
            row.prio_dw = row.prio_up = n % directions;
            row.state = 1;
        });
    }

    void add_pilot(int pilot) {
        const auto queue_of = [&](int direction) { return (pilot + direction) % queues_; };
        s.plan(number(pilot_numbers, pilot), tsl_local, local_pilot, pilot);
        s.row<pilot_table>([&](auto &row) {
            row.pi_id = pilot;
            row.numan = number(pilot_numbers, pilot);
            row.name = formatted("Service %d", pilot);
            row.langage = 1;
            for (int direction = 0; cql_char * slot : {&row.rg0, &row.rg1, &row.rg2})
                *slot = number(resource_group_numbers, queue_of(direction++));
        });
        s.row<tab_wtd_table>([&](auto &row) { row.wtd_id = pilot; });
        s.rows<tab_pr_gui_table>(rules_of_a_pilot, [&](auto &row, int rule) {
            row.pi_id = row.wtpa1_open = pilot;
            row.ru_id = rule;
        });
        s.rows<tab_pr_dir_table>(rules_of_a_pilot * directions, [&](auto &row, int n) {
            row.pi_id = pilot;
            row.ru_id = n / directions;
            row.rg_id = queue_of(n % directions);
            row.p_open = n % directions;
            row.state_open = 1;
        });
        s.row<trkg_lim_table>([&](auto &row) {
            row.pil_id = pilot;
            row.percent = 50;
        });
    }

    // Supervisors and agents share the indexes. Each is attached to three teams; who is logged on serves the
    // first of them.
    void add_operators() {
        const int first = s.stations[supervisors].first, count = s.stations[agents].end() - first;
        fixed_record attachments(2 * processing_groups * acd_agents);
        std::vector<int> attached(teams_);
        s.rows<tab_ag_table>(count, [&](auto &row, int index) {
            const int agent = first + index - s.stations[agents].first;
            row.nulog = first + index;
            row.pg_choice = 1;
            if (agent >= 0 && agent < s.stations[operator_sets].count) {
                row.state = agent_in_distribution;
                row.mcdu_pbx_aff = number(processing_group_numbers, index % teams_);
            }
            for (int n = 0; n < directions; ++n) {
                const int team = (index + n) % teams_;
                attachments.put<std::uint16_t>(2 * (team * acd_agents + index), ++attached[team]);
            }
        });
        s.write("AGATT.dat", attachments.bytes());
        s.rows<skillope_table>(skills_of_an_agent * count, [&](auto &row, int n) {
            row.agent_nb = first + n / skills_of_an_agent;
            row.skill_nb = n % skills;
            row.skill_level = 1 + n % 9;
            row.skill_activate = 1;
        });
    }

    void add_pilots() {
        for (int pilot = 0; pilot < pilots_; ++pilot) add_pilot(pilot);
        s.rows<emer_table>(s.share(10), [](auto &row, int n) { row.list_id = n; });
        s.rows<emerlist_table>(s.share(10), [](auto &row, int n) { row.list_id = row.pi_id = n; });
    }

    // Each has a profile of two skills, and hands its calls to a pilot.
    void add_statistics_pilots() {
        const int count = s.share(1000);
        s.rows<callprof_tab>(count, [](auto &row, int n) { row.callprof_id = n; });
        s.rows<callprofs_tab>(2 * count, [](auto &row, int n) {
            row.callprof_id = n / 2;
            row.skill_nb = n % skills;
            row.position = n % 2;
            row.expert = 1;
        });
        s.rows<tab_pilot_stat>(count, [&](auto &row, int n) {
            s.plan(number(statistics_pilot_numbers, n), tsl_local, local_statistics_pilot, n);
            row.pi_id = row.call_profile = n;
            row.numan = number(statistics_pilot_numbers, n);
            row.pil_ovfl = number(pilot_numbers, n % pilots_);
        });
        s.rows<tab_pilot_stat_et>(3 * count, [](auto &row, int n) {
            row.pi_id = n / 3;
            row.state = n % 3;
            row.guide = 70;
        });
    }

  private:
    site &s;
    const int groups_ = s.share(processing_groups, directions + other_groups),
              teams_ = groups_ - other_groups;
    const int queues_ = s.share(resource_groups, directions), pilots_ = s.share(pilots);
};

void add_networked_numbers(site &s) {
    s.rows<ccdnRoutage_table>(s.share(1500), [&](auto &row, int n) {
        s.plan(number(ccdn_numbers, n), tsl_local, local_ccdn, n);
        row.ccdn_id = n;
        row.node = own_node;
        row.numan = number(ccdn_numbers, n);
    });
}

void add_filters(site &s) {
    s.rows<tab_cledfil>(s.share(500), [&](auto &row, int n) {
        row.nulog = n;
        row.numan = number(called_filter_numbers, n);
        s.plan(row.numan.c_str(), tsl_called_filter, 0, n);
    });
    s.rows<tab_cledfilte>(s.share(500), [&](auto &row, int n) {
        row.nulog = n;
        row.overflow_no = number(pilot_numbers, 0);
    });
    s.rows<tab_clerfil>(s.share(500), [&](auto &row, int n) {
        row.numab_id = n;
        row.routing_no = number(pilot_numbers, 0);
    });
}

}  // namespace

void add_call_centre(site &s) {
    call_centre centre(s);
    centre.add_processing_groups();
    centre.add_queues();
    centre.add_pilots();
    centre.add_operators();
    centre.add_statistics_pilots();
    add_networked_numbers(s);
    add_filters(s);
}

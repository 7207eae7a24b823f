/*
 * Tests the hunt groups in two ways: some tests fill the groups and stations directly and call
 * single functions, others insert rows, run the loaders and compare the printed reports as well as
 * the tables. The tables are global, so the fixture sets up p_tagpbx and p_netsetpbx anew. Station
 * n has the number 2000 + n throughout.
 */
#include <gtest/gtest.h>

#include "attendant/hunting/group_members.h"
#include "attendant/hunting/hunt_group_loader.h"
#include "attendant/hunting/overflow_loops.h"
#include "attendant/hunting/reception_loader.h"
#include "attendant/hunting/station_cells.h"
#include "attendant/test_numbers.h"
#include "features/callback_zones.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/ralpost.h"

namespace {

class hunting : public testing::Test {
  protected:
    hunting() {
        // Two network members are allowed: entries 0 and 1 can be given out, entry 2 never.
        // pres_pbx is set below because the loader takes a station's activity from it.
        currMaxNetsetpbx = 2;
        p_tagpbx.allocate(0, hunt_groups - 1);
        p_netsetpbx = {};
        for (int nulog = 0; nulog < 10; ++nulog) plan.station(nulog).zd.pres_pbx = true;
    }

    static zdpost_tel &zd(int nulog) { return ptdopost[nulog]->zd; }

    // "3 n0 (4)": station 3, the network entry 0, and station 4, which is not active.
    static std::string members_of(int number) {
        const typgpbx &group = p_tagpbx[number];
        std::string text;
        for (int position = 1; position <= group.nb_members; ++position) {
            const auto [station, of_network] = group.members[position];
            const std::string member = (of_network ? "n" : "") + std::to_string(station);
            text += (position > 1 ? " " : "") + (group.is_active(position) ? member : "(" + member + ")");
        }
        return text;
    }

    static std::string load() {
        return printed_by([] {
            initgacc();
            initgpbx();
        });
    }

    small_plan plan;
    test_database database{"GACC", "AFSUPACC", "TABGPBX", "SETGPBX", "STN_GACC"};
};

TEST_F(hunting, members_join_at_the_end_and_the_gap_of_one_who_leaves_is_closed) {
    for (const int nulog : {0, 1, 2, 3}) zd(nulog).hunt_group = 7;
    ptdopost[3]->neqt = -1;
    affect_net_in_pbx(1, 7, true);
    affect_in_pbx(0, false);
    affect_in_pbx(1, true);
    affect_in_pbx(2, true);
    affect_in_pbx(3, true);
    affect_in_pbx(4, true);  // claims no group
    const typgpbx &group = p_tagpbx[7];
    EXPECT_EQ(members_of(7), "n1 (0) 1 2 (3)");
    EXPECT_EQ(group.nb_active, 3);
    EXPECT_FALSE(zd(0).pres_pbx);

    desaffect_in_pbx(1);  // the station, not the network entry of that number
    EXPECT_EQ(members_of(7), "n1 (0) 2 (3)");
    EXPECT_EQ(zd(1).hunt_group, -1);
    desaffect_net_in_pbx(1, 7);
    EXPECT_EQ(members_of(7), "(0) 2 (3)");
    // With the network entry gone, position 1 holds the inactive station 0, so the head moves to
    // 2. When station 2 leaves too, nobody is active and the head falls back to 1.
    EXPECT_EQ(group.head, 2);
    desaffect_in_pbx(2);
    EXPECT_EQ(group.head, 1);
    EXPECT_EQ(group.nb_active, 0);
    EXPECT_EQ(group.members[3].station, -1);

    p_tagpbx[7].idx_acc = 0;
    desaffect_in_pbx(0);
    EXPECT_EQ(members_of(7), "(0) (3)");
}

TEST_F(hunting, a_full_network_table_refuses_a_member_and_an_emptied_group_gives_its_entries_back) {
    for (const char *number : {"5001", "5002", "5003"}) plan.number(number, tsl_network, 1, 3);
    database.insert("TABGPBX", "pbx_number, mcduapp, idx_acc, pbx_type",
                    {"1, '71', 255, 1", "2, '72', 255, 1"});
    // 5001 and 5002 take entries 0 and 1, so 5003 is refused and position 2 of group 2 stays
    // empty. For this gap the group loses 5002 as well, and entry 1 is free again.
    database.insert("SETGPBX", "pbx_number, range_pbx, set_pbx",
                    {"1, 1, '5001'", "2, 1, '5002'", "2, 2, '5003'"});
    EXPECT_EQ(load(),
              "ERROR 4351 : DATA INCONSISTENCY, Table SETGPBX, station=5003 pbx_number=2 range_gpbx=2 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table SETGPBX, pbx_nbr=2 pbx=2 \n");
    EXPECT_EQ(members_of(1), "n0");
    EXPECT_EQ(p_netsetpbx[0].net_node, 3);
    EXPECT_EQ(p_tagpbx[1].name_pbx, "71");
    std::int16_t entry;
    EXPECT_TRUE(find_idx_netset(&entry, "5002", 0));
    EXPECT_EQ(entry, 1);
    EXPECT_FALSE(find_idx_netset(&entry, "5001", 0));
    EXPECT_EQ(entry, 0);
    ASSERT_TRUE(create_tabnetset(0));  // a new table remembers nothing
    EXPECT_TRUE(find_idx_netset(&entry, "5001", 0));
    EXPECT_EQ(entry, 0);
}

TEST_F(hunting, a_position_given_twice_costs_the_network_member_its_entry) {
    for (const char *number : {"5001", "5002"}) plan.number(number, tsl_network, 1, 3);
    database.insert("TABGPBX", "pbx_number, mcduapp, idx_acc, pbx_type",
                    {"1, '71', 255, 1", "2, '72', 255, 1"});
    // The second row is refused and also empties position 1, which frees entry 0 at once; the
    // third row can therefore give 5001 to group 2. Group 1 has counted two rows, so its empty
    // position 1 is reported as a gap.
    database.insert("SETGPBX", "pbx_number, range_pbx, set_pbx",
                    {"1, 1, '5001'", "1, 1, '5002'", "2, 1, '5001'"});
    EXPECT_EQ(load(),
              "ERROR 4351 : DATA INCONSISTENCY, Table SETGPBX, station=5002 pbx_number=1 range_gpbx=1 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table SETGPBX, pbx_nbr=1 pbx=1 \n");
    EXPECT_EQ(members_of(2), "n0");
}

TEST_F(hunting, a_plain_member_without_equipment_is_withdrawn) {
    zd(0).hunt_group = zd(1).hunt_group = 1;
    ptdopost[0]->neqt = -1;
    database.insert("TABGPBX", "pbx_number, mcduapp, idx_acc", {"1, '71', 255"});
    database.insert("SETGPBX", "pbx_number, range_pbx, set_pbx", {"1, 2, '2001'", "1, 1, '2000'"});
    EXPECT_EQ(load(), "");
    EXPECT_EQ(members_of(1), "(0) 1");
    EXPECT_EQ(p_tagpbx[1].nb_active, 1);
    EXPECT_FALSE(zd(0).pres_pbx);
}

TEST_F(hunting, a_reception_group_counts_who_can_take_calls_and_shows_them_to_its_supervisor) {
    ptdopost[0]->neqt = ptdopost[6]->neqt = -1;
    zd(2).pres_pbx = zd(3).pres_pbx = false;
    zd(6).hunt_group = 1000;
    zd(9).pt_rall = newtel<ralpost>();
    const std::string seven = "'2000     2001     2002     2003     2004     2005     2006'";
    database.insert("GACC", "gacc_id, nbposacc, mcdurespon", {"3, 8, '2008'", "4, 1, '2009'"});
    database.insert("AFSUPACC", "gacc_id, stations1", {"3, " + seven});
    database.insert("TABGPBX", "pbx_number, mcduapp, idx_acc", {"1, '71', 3", "2, '72', 4"});
    // Of the seven stations, positions 1 to 3 are base, 4 and 5 overflow, 6 and 7 only assigned.
    // Group 4 has five base positions and no station.
    database.insert("STN_GACC", "gacc_id, stn_number, stn_base, stn_deb, stations1",
                    {"3, 7, 3, 2, " + seven, "4, 0, 5, 0, ''"});
    EXPECT_EQ(load(), "");

    const tm_accueil &record = ptacc[3];
    EXPECT_EQ(members_of(1), "(0) 1 (2) (3) 4 5 (6)");
    // Of the base stations only 1 takes calls: one active, head 2. Of the overflow stations only 4
    // does: one live, overflow head 5. Station 5 is active but only assigned, so it is not
    // counted.
    EXPECT_EQ(
        std::tuple(p_tagpbx[1].nb_active, p_tagpbx[1].head, record.nb_live_overflow, record.overflow_head),
        std::tuple(1, 2, 1, 5));
    const auto row = [&](int n) {
        return std::string(record.supervision_rows[n].begin(), record.supervision_rows[n].end());
    };
    // Five cells to a row, each ending in B for a base position and in D for an overflow one. The
    // assigned stations 5 and 6 open the second row as N, and the eighth position is blank.
    EXPECT_EQ(row(0), "1 HB .B RB RD .D");
    EXPECT_EQ(row(1), "2  N  N         ");
    EXPECT_FALSE(record.no_live_position);

    // Positions that nobody fills are not live.
    EXPECT_TRUE(ptacc[4].no_live_position);
    EXPECT_EQ(zd(9).pt_rall->reception_state, reception_alarm);

    EXPECT_TRUE(is_affected_agent(4));
    EXPECT_TRUE(is_preaffected_agent(5));
    EXPECT_TRUE(is_acd_agent(6) && !is_affected_agent(6));
    EXPECT_FALSE(is_acd_agent(7));
    EXPECT_EQ(std::tuple(agent_group(2, 1), agent_group(tagged_station(3), 1), agent_group(5, 1),
                         agent_group(7, 1)),
              std::tuple(base_position, overflow_position, assigned_position, no_agent_position));
    EXPECT_TRUE(station_in_other_group(5, 2));
    EXPECT_FALSE(station_in_other_group(5, 1));
}

TEST_F(hunting, asking_for_a_loop_changes_nothing) {
    plan.number("71", tsl_local, local_hunt_group, 1);
    const BTYRQ_abpqmcdu_TA1D own = p_tagpbx[1].mcduapp = conv_char_en_mcdu("71");
    ptacc.allocate(0, reception_groups - 1);
    p_tagpbx[1].idx_acc = 0;
    ptacc[0].has_mcduexc = true;
    // A destination that is the group's own number is the shortest loop. Rerouting passes below
    // because has_mcdurvg is unset, so its number would not be used.
    EXPECT_FALSE(no_loop(1, group_overflow, own));
    EXPECT_FALSE(no_loop(1, reception_exception, own));
    EXPECT_TRUE(ptacc[0].has_mcduexc);
    EXPECT_TRUE(no_loop(1, reception_rerouting, own));  // not used
    EXPECT_TRUE(no_loop(1, reception_exception, conv_char_en_mcdu("2001")));
}

TEST_F(hunting, callback_requests_of_reachable_stations_are_erased_on_both_sides) {
    ptzrappel.allocate(1, 3);
    const auto request = [](int zone, int entry, int other_side) {
        ptzrappel[zone].in_use = true;
        ptzrappel[zone].entries[entry] = {true, callback_on_hunt_group, false, other_side, 0, {}};
        return static_cast<std::int16_t>(zone);
    };
    // Group 7 has zone 3 with an entry for each station, and the stations have zones 1 and 2 with
    // an entry for the group. Station 2 then loses its equipment, so its pair survives ote_rasgo.
    for (const int nulog : {1, 2}) {
        ptdopost[nulog]->typterm = analog_station;
        p_tagpbx[7].callback_index = request(3, nulog, nulog);
        zd(nulog).callback_index = request(nulog, 1, 7);
    }
    ptdopost[2]->neqt = -1;
    tabneph.allocate(0, 600);
    tabneph[ptdopost[1]->neqt] = ptdopost[1];
    ote_rasgo(7);
    EXPECT_FALSE(ptzrappel[3].entries[1].zroccup || ptzrappel[1].entries[1].zroccup);
    EXPECT_TRUE(ptzrappel[3].entries[2].zroccup && ptzrappel[2].entries[1].zroccup);
}

TEST_F(hunting, may_start_at_a_port_of_a_voice_mail) {
    std::int16_t kind;
    p_tagpbx[1].head = 2;
    p_tagpbx[1].members[2].station = 3;
    for (const auto &[type, expected] : {std::pair{38, 2}, {30, 3}, {12, 0}}) {
        zd(3).typterm = byte(type);
        ptdopost[3]->typterm = voice_mail_port;
        EXPECT_EQ(is_gpbx_RSVP(1, &kind), expected != 0);
        EXPECT_EQ(kind, expected);
        ptdopost[3]->typterm = analog_station;
        EXPECT_FALSE(is_gpbx_RSVP(1, &kind));
    }
    // 3 is now an entry of p_netsetpbx and no longer station 3.
    p_tagpbx[1].members[2].net_member = true;
    EXPECT_FALSE(is_gpbx_RSVP(1, &kind));
}

TEST_F(hunting, only_some_sets_may_become_agents) {
    for (const int nulog : {1, 2, 3, 4}) zd(nulog).typterm = 77;
    zd(5).typterm = 12;
    ptdopost[2]->etat = 1;
    ptdopost[3]->neqt = -1;
    zd(4).typ_acd = acd_agent;
    std::int16_t nulog;
    EXPECT_TRUE(ok_acd_mcdu("2001", &nulog, false));
    // Each of these fails for its own reason: 2002 by its state, 2003 without equipment, 2004 as
    // an agent already, 2005 by its type of set, and 2999 has no station.
    for (const char *number : {"2002", "2003", "2004", "2005", "2999"})
        EXPECT_FALSE(ok_acd_mcdu(number, &nulog, false)) << number;
    EXPECT_TRUE(ok_acd_mcdu("2005", &nulog, true));
}

TEST(station_cells, go_to_their_columns_and_back) {
    station_cells numbers;
    numbers[1] = "12345678";
    numbers[20] = "20";
    numbers[79] = "79";
    const auto columns = make_cql_field_from_stn(numbers);
    // A cell is nine characters wide, so the first nine blanks are the empty cell 0, and 12345678
    // starts at the tenth. Twenty cells make 180 characters, and cell 79 is the last of column 3.
    EXPECT_EQ(columns[0].substr(0, 19), "         12345678  ");
    EXPECT_EQ(columns[3].size(), 180u);
    // Reading back does not need the full width: "20" alone fills cell 20, and an empty column
    // gives twenty empty cells.
    EXPECT_EQ(make_stn_from_cql_field({columns[0].c_str(), "20", "", columns[3].c_str()}), numbers);
}

}  // namespace

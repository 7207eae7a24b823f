/*
 * Loads small trunk configurations from database rows and checks the tables that result. A typical
 * test declares boards and groups, inserts ACCES, TABLINK or TABJONC rows, calls load() and then
 * looks up trunks by place, by number or by equipment. load() answers the text that was printed,
 * so an empty string means that nothing was reported. The fictive trunks are numbered from 201 on,
 * in the order in which they are handed out, and many expected numbers rest on that. Some tests
 * change global switches or the memory limit and have to set them back.
 */
#include "acd/skill_call.h"
#include "acd/wait_queue.h"
#include "base/trace.h"
#include "check/trace_switches.h"
#include "hardware/access_zone.h"
#include "hardware/boards/accesses.h"
#include "hardware/racks/older_racks.h"
#include "support/copied_columns.h"
#include "trunks/buses.h"
#include "trunks/caller_records.h"
#include "trunks/network/ip_descriptors.h"
#include "trunks/s0_bus.h"
#include "trunks/test_trunks.h"

namespace {

using trunk_groups = trunk_exchange;

// The value strings in the tests follow this order, and a test that needs more columns appends
// them to both.
constexpr char access_columns[] = "crystal, coupler, position, numfais, sync_prio, t0bus_id";
constexpr char trunk_columns[] = "nulog, numfais, crystal, coupler, position, pos_jonc";

// Each access takes 30 slots, the last one first: coupler 3 has 0 to 29, coupler 2 has 30 to 59
// and coupler 1 has 60 to 89.
TEST_F(trunk_groups, primary_accesses_are_chained_from_the_last_and_take_their_trunks) {
    for (const int coupler : {1, 2, 3}) board(coupler, primary_board);
    group(5, typjo_t2);
    database.insert("ACCES", access_columns,
                    {"1, 1, 0, 5, 255, -1", "1, 2, 0, 5, 255, -1", "1, 3, 0, 5, 255, -1"});
    // Positions 0 and 16 carry no trunk, so trunks 2 and 3 get no slot. Position 15 on coupler 2
    // is slot 30 + 14 = 44, and position 17 follows directly as 45, since 16 is left out. Position
    // 31 on coupler 1 is 60 + 29 = 89.
    database.insert("TABJONC", std::string(trunk_columns) + ", spe_canal, data_transp",
                    {"0, 5, 1, 2, 0, 15, 1, 0", "1, 5, 1, 2, 0, 17, 2, 1", "2, 5, 1, 2, 0, 16, 0, 0",
                     "3, 5, 1, 2, 0, 0, 0, 0", "200, 5, 1, 1, 0, 31, 0, 0"});
    EXPECT_EQ(load(), "");

    const donfais &five = trunk_group(5);
    EXPECT_EQ(five.ocupjonc.rech_ref_interface({1, 3, 0}), 0);
    EXPECT_EQ(five.last_it, 89);
    for (const auto &[nulog, it] : {std::pair{0, 44}, {1, 45}, {2, -1}, {3, -1}, {200, 89}})
        EXPECT_EQ(reseaux[nulog].zd.i_ocupj, it) << nulog;
    // Trunks 0, 1 and 200; the two without a slot are not counted.
    EXPECT_EQ(five.nb_jonc, 3);
    // Asked by the first slot of an access: 30 is where coupler 2 begins, with trunks 0 and 1.
    EXPECT_EQ(five.ocupjonc.lect_nbr_jonc(30), 2);
    EXPECT_EQ(recup_it_max(5, {1, 2, 0}), (slots_by_quality{{0, 0, 1}, {1, 0, 0}}));

    // Fictive trunk n is behind the channels, and on channel n while no real one is.
    EXPECT_EQ(trunk_at({1, 3, 0}, 32), 201);
    EXPECT_EQ(trunk_at({1, 3, 0}, 1), 202);
    // The 30 channels fill places 1 to 30, and the fictive trunks start at 32, which leaves 31
    // empty.
    EXPECT_EQ(trunk_at({1, 3, 0}, 31), -1);
    // Places leave out position 16 as slots do, so the trunk at position 17 is found at place 16.
    EXPECT_EQ(trunk_at({1, 2, 0}, 16), 1);
    // Three accesses with 32 fictive trunks each have used 201 to 296.
    EXPECT_EQ(find_free_virtual_trunk(), 297);
    EXPECT_NE(reseaux[296].caller, nullptr);
    EXPECT_NE(reseaux[296].zd.pt_call, nullptr);

    // The change in the record reaches the trunks only through the update, the real ones and the
    // fictive ones alike.
    faisceaux[5]->cat_signa = 7;
    update_category_t2(5);
    EXPECT_EQ(reseaux[1].zd.catjr, 7);
    EXPECT_EQ(reseaux[296].zd.catjr, 7);

    // Coupler 2 was second in the chain and held 233 to 264, so 233 is the lowest free number once
    // it is deleted.
    del_jonc_t2({1, 2, 0}, 5);
    EXPECT_EQ(find_free_virtual_trunk(), 233);
    EXPECT_EQ(trunk_at({1, 2, 0}, 16), -1);
    EXPECT_EQ(nb_acces_num().t2, 2);
    // Tests the exact limit: the 32 numbers just given back count as available again, and one more
    // is too many.
    EXPECT_TRUE(OK_enough_fictif_trunks(204 + 32));
    EXPECT_FALSE(OK_enough_fictif_trunks(204 + 33));
}

// Inserts a row for each position that compute_nb_acces allows on each type, so a type whose
// accesses are not created would make load() print something.
TEST_F(trunk_groups, every_access_that_a_board_is_declared_with_takes_its_row) {
    // The coupler is the index in this list, and the checks below rely on it: coupler 8 is type
    // 102 and coupler 16 is type 134. New types belong at the end.
    for (int coupler = 0; const int type : {12,  13,  14,  52,  53,  54,  100, 101, 102, 104, 109, 110,
                                            117, 118, 119, 127, 134, 145, 146, 148, 613, 630, 638, 646}) {
        board(coupler, type);
        for (int position = 0; position < compute_nb_acces(static_cast<t_cmip_board>(type), 0); ++position)
            database.insert("ACCES", std::string(access_columns) + ", tieline",
                            {formatted("1, %d, %d, -1, 255, -1, 1", coupler, position)});
        ++coupler;
    }
    EXPECT_EQ(load(), "");
    EXPECT_TRUE(bus_of_access(access_at({1, 0, 7}))->tieline);
    const auto zone = [](int coupler, int position) {
        return zone_of_access(access_at({1, coupler, position}));
    };
    // Position 4 on this board has a zone with the isdn_access variant, while position 0 of
    // coupler 16 has pra_parameters.
    EXPECT_TRUE(zone(8, 4)->tieline);
    EXPECT_TRUE(std::holds_alternative<isdn_access>(zone(8, 4)->acc_variant));
    EXPECT_TRUE(std::holds_alternative<pra_parameters>(zone(16, 0)->acc_variant));
    EXPECT_EQ(zone(16, 3)->routing.bytes, (std::array<std::uint8_t, 4>{0, 0, 255, 254}));
    EXPECT_NE(zone(1, 0)->acc_date.year, 0);
}

TEST_F(trunk_groups, a_lack_of_numbers_is_reported_for_the_group) {
    // Leaves ten fictive numbers, 201 to 210, for an access that wants 32.
    set_trunks(200, 210);
    board(1, primary_board);
    group(5, typjo_t2);
    database.insert("ACCES", access_columns, {"1, 1, 0, 5, 255, -1"});
    EXPECT_EQ(load(), "ERROR 2656 : DATA INCONSISTENCY TRK_GRP info3=4005\n");
    // The access keeps what it could get: place 32 has 201, so place 41 has 210, the last one, and
    // 42 stays empty.
    EXPECT_EQ(trunk_at({1, 1, 0}, 41), 210);
    EXPECT_EQ(trunk_at({1, 1, 0}, 42), -1);
}

TEST_F(trunk_groups, a_t1_access_has_24_channels_and_its_line_options) {
    board(1, t1_board);
    group(5, typjo_t1);
    // The columns from crc4 on hold 1 to 11, a different number in each, so that two exchanged
    // columns would show.
    database.insert(
        "ACCES",
        std::string(access_columns) +
            ", typ_acces, crc4, line_length, mult_frame_typ, port_class, retrans_timer, "
            "id_check_timer, polling_timer, max_frame, retrans_number, window_size, window_size_sapiP",
        {"1, 1, 0, 5, 255, -1, 8, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11"});
    database.insert("TABJONC", trunk_columns, {"0, 5, 1, 1, 0, 16"});
    database.insert("TABJONC",
                    std::string(trunk_columns) + ", catjr, catjr_reel, nomjonct, mcdujonc, spe_canal",
                    {"1, 5, 1, 1, 0, 24, 3, 4, 'T5', '6', 2"});
    EXPECT_EQ(load(), "");
    // Position 24 is slot 23: unlike on a primary access, position 16 is an ordinary channel and
    // nothing is skipped.
    EXPECT_EQ(reseaux[1].zd.i_ocupj, 23);
    EXPECT_EQ(trunk_at({1, 1, 0}, 16), 0);
    // 24 channels and one empty place put the first fictive trunk, 201, at place 26, and the last,
    // 224, at 49.
    EXPECT_EQ(trunk_at({1, 1, 0}, 49), 224);
    const acces_zone &zone = *zone_of_access(access_at({1, 1, 0}));
    EXPECT_TRUE(zone.crc4);
    const t1_line &line = std::get<t1_line>(zone.acc_variant);
    EXPECT_EQ(values(zone.crc4, line.line_length, line.mult_frame_typ, line.port_class, line.retrans_timer,
                     line.id_check_timer, line.polling_timer, line.max_frame, line.retrans_number,
                     line.window_size, line.window_size_sapiP),
              counted(11));
    const zdjonct &last = reseaux[1].zd;
    EXPECT_EQ(values(last.numfais, last.pos_jonc, last.catjr, last.catjr_reel, last.nomjonct, last.mcdujonc,
                     last.spe_canal),
              "5 24 3 4 T5 6 2");
}

// The terminal is 32 times the position plus the channel plus 1: channel 24 of the second access
// is 32 + 24 + 1 = 57.
TEST_F(trunk_groups, channels_that_signal_for_themselves_are_terminals_of_their_t1_board) {
    creation_error error;
    board_config t1{.crystal = 1, .coupler = 1, .cpl_type = t1_board};
    // Both accesses must be acces_cas when the board is created, because the channels become
    // terminals of the board then.
    t1.acces = {acces_cas, acces_cas};
    ASSERT_TRUE(create_krv3_board(t1, error));
    group(5, typjo_network);
    database.insert("TABJONC", trunk_columns,
                    {"0, 5, 1, 1, 0, 1", "1, 5, 1, 1, 0, 24", "2, 5, 1, 1, 1, 1", "3, 5, 1, 1, 1, 24"});
    EXPECT_EQ(load(), "");
    // The pairs stand in the order of the trunk numbers. The second access uses the time slot
    // after that of the same channel on the first, 5 after 4 and 125 after 124.
    for (int nulog = 0;
         const auto &[terminal, time_slot] : {std::pair{2, 4}, {25, 124}, {34, 5}, {57, 125}}) {
        const int neqt = reseaux[nulog++].neqt;
        EXPECT_EQ(tabadrphy[neqt].terminal, terminal);
        EXPECT_EQ(it1_local[neqt], time_slot);
    }
}

TEST_F(trunk_groups, a_group_of_lines_that_carries_x25_takes_its_place_on_the_hybrid_bus) {
    group(5, typjo_analog);
    // The row must exist before it is updated, so this follows group(). The number 10703 leads to
    // coupler 7, position 3.
    database.run("UPDATE TRK_GRP SET x25used = 1, acc_fict = 10703");
    EXPECT_EQ(load(), "");
    EXPECT_EQ(tabhybridbus[7][3], 1);
    EXPECT_EQ(std::pair(+trunk_group(5).x25_coupler, +trunk_group(5).x25_position), std::pair(7, 3));
}

TEST_F(trunk_groups, buses_get_two_fictive_trunks_and_give_them_back) {
    board(1, bus_board);
    group(5, typjo_t0);
    // The t0bus_id of 999 is the index under which the bus is found in tb_acces_t0 below.
    database.insert("ACCES", std::string(access_columns) + ", typ_acces, mode_reseau",
                    {"1, 1, 2, 5, 255, 999, 2, 1"});
    database.insert("TABJONC", trunk_columns, {"0, 5, 1, 1, 2, 2"});
    EXPECT_EQ(load(), "");
    // The real trunk has channel 2. Channel 1 has none, so fictive trunk 201 answers there as well
    // as at its own place 3.
    for (const auto &[place, nulog] : {std::pair{1, 201}, {2, 0}, {3, 201}, {4, 202}})
        EXPECT_EQ(trunk_at({1, 1, 2}, place), nulog) << place;
    EXPECT_TRUE(trunk_group(5).mode_reseau);
    EXPECT_EQ(nb_acces_num().t0, 1);

    const int neqt = access_equipment(tb_acces_t0[999], 4);
    // The slots are cleared first, so that the equipment given a slot afterwards is the one
    // possible match.
    for (int place = 1; place <= 4; ++place)
        it1_local[access_equipment(tb_acces_t0[999], place)] = no_time_slot;
    // time_slots counts from 0, so index 1 is the slot of channel 2. The search must find it there
    // and find nothing for channel 1.
    it1_local[neqt] = bus_of_access(tb_acces_t0[999])->time_slots[1];
    EXPECT_EQ(FindNeqtCHFromBchannel({1, 1, 2}, 2, false), neqt);
    EXPECT_EQ(FindNeqtCHFromBchannel({1, 1, 2}, 1, false), -1);

    del_fictif_jonc_t0(999);
    // 201 is free again, so both fictive trunks went back and not just the second.
    EXPECT_EQ(find_free_virtual_trunk(), 201);
    EXPECT_EQ(nb_acces_num().t0, 0);
}

TEST_F(trunk_groups, stations_may_be_on_any_bus_but_are_found_on_the_boards_that_are_for_them) {
    tb_bus_s0.allocate(0, currMaxS0Bus);
    // With -1 throughout, no bus exists before the test creates one.
    std::ranges::fill(tb_bus_s0, -1);
    constexpr int nowhere_on_board = 9;
    // For each board type the first and last position that can have a bus, and whether find_s0_bus
    // is expected to find it.
    const struct {
        int type;
        std::vector<int> buses;
        bool found;
    } boards[] = {{12, {0, 7}, true},
                  {14, {1, 3}, true},
                  {102, {0, 3}, false},
                  {118, {0, 3}, false},
                  {119, {0, 3}, false}};
    for (int coupler = 0; const auto &[type, buses, found] : boards) {
        board(++coupler, type);
        s0bus_table row;
        row.cristal = 1;
        row.coupler = static_cast<std::int16_t>(coupler);
        for (const int position : buses) {
            row.position = static_cast<std::int16_t>(position);
            EXPECT_EQ(cre_s0_bus(row), s0_bus_created) << type << ' ' << position;
            bus_zone *bus = find_s0_bus(1, coupler, position);
            EXPECT_EQ(bus != nullptr, found) << type << ' ' << position;
            // Holds for a bus that cannot be found too: it counts as empty.
            EXPECT_TRUE(S0BusEmpty(1, coupler, position));
            // The last place is used, so a search that stops one station short would still call
            // the bus empty.
            if (bus != nullptr) bus->s0->users[stations_per_bus - 1] = 1;
            EXPECT_EQ(S0BusEmpty(1, coupler, position), !found);
        }
        // Both neighbours of the valid range, negative numbers and a position beyond the widest
        // range, 0 to 7, must be refused without indexing a table. For type 14 the range starts at
        // 1, so 0 is refused as well.
        for (const int position : {-32000, -1, buses.front() - 1, buses.back() + 1, nowhere_on_board}) {
            row.position = static_cast<std::int16_t>(position);
            EXPECT_EQ(cre_s0_bus(row), s0_bus_no_equipment) << type << ' ' << position;
            EXPECT_EQ(find_s0_bus(1, coupler, position), nullptr) << type << ' ' << position;
        }
    }
}

TEST_F(trunk_groups, only_the_first_group_on_a_split_access_makes_its_fictive_trunks) {
    for (const int coupler : {1, 2}) board(coupler, primary_board);
    for (const int id : {5, 6, 7}) group(id, typjo_t2);
    // The -3 instead of a group number marks the access of coupler 1 as split; its groups are
    // known from their trunks, 5 and 6.
    database.insert("ACCES", access_columns, {"1, 1, 0, -3, 255, -1", "1, 2, 0, 7, 255, -1"});
    database.insert("TABJONC", trunk_columns, {"0, 5, 1, 1, 0, 1", "1, 6, 1, 1, 0, 2"});
    EXPECT_EQ(load(), "");
    EXPECT_EQ(reseaux[trunk_at({1, 1, 0}, 32)].zd.numfais, 5);
    EXPECT_EQ(trunk_at({1, 1, 0}, 2), 1);
    // The split access used 201 to 232 once. Had group 6 made its own set, this access would start
    // at 265.
    EXPECT_EQ(trunk_at({1, 2, 0}, 32), 233) << "the group after the sharing one has its own";
}

TEST_F(trunk_groups, lines_fill_the_slots_from_the_first_and_second_trunks_the_upper_range) {
    board(1, line_board);
    group(5, typjo_two_ranges);
    // The slots follow the order of the trunks and not that of the circuits: trunk 7 on circuit 4
    // gets slot 0, and trunk 8 on circuit 2 gets slot 1.
    database.insert("TABJONC", trunk_columns, {"7, 5, 1, 1, 4, 5", "8, 5, 1, 1, 2, 6"});
    EXPECT_EQ(load(), "");
    // The second trunk of a line has the slot 200 above the first, and its pos_jonc is 32 higher:
    // 5 + 32 = 37 for trunk 201.
    for (const auto &[nulog, it] : {std::pair{7, 0}, {8, 1}, {201, 200}, {202, 201}})
        EXPECT_EQ(reseaux[nulog].zd.i_ocupj, it) << nulog;
    EXPECT_EQ(reseaux[201].zd.pos_jonc, 37);
    EXPECT_EQ(reseaux[8].neqt, TradAdrPhysNeqt(1, 1, 0, 2));
}

TEST_F(trunk_groups, lines_of_older_racks_have_their_equipment_in_the_container) {
    creation_error error;
    // Couplers 1, 2 and 3 stand for racks 400, 256 and 330, in the order in which trunks 0 to 2
    // use them below.
    for (int coupler = 1; const auto &[type, rack] : {std::pair{5, 400}, {27, 256}, {50, 330}})
        ASSERT_TRUE(create_krv3_board(
            {.crystal = 1, .coupler = coupler++, .cpl_type = type, .us_type = 6, .asso_cryst = rack}, error));
    // The second board of rack 330 moves the first one up by its 8 circuits.
    for (const older_board &older : {older_board{400, 2, 16, 8, 312, {}},
                                     {256, 0, 0, 4, 420, {}},
                                     {256, 3, 0, 4, 420, {}},
                                     {330, 5, 0, 4, 460, {}},
                                     {330, 1, 0, 8, 460, {}}})
        ASSERT_TRUE(create_older_board(older, error)) << older.rack;
    group(5, typjo_analog);
    // Rack 400 counts its circuits, the others those of each board. The last four have none: the circuit is
    // empty, is the next board's, the board is missing, the rack is.
    database.insert("TABJONC", trunk_columns,
                    {"0, 5, 400, 2, 17, 0", "1, 5, 256, 3, 2, 0", "2, 5, 330, 5, 3, 0", "3, 5, 400, 2, 24, 0",
                     "4, 5, 256, 0, 4, 0", "5, 5, 330, 2, 0, 0", "6, 5, 401, 2, 17, 0"});
    // The output is kept because trunks 3 to 6 must be reported.
    const std::string printed = load();
    // Trunk 0 has circuit 17 of its rack directly. Trunk 1 is at 4 + 2 = 6, behind the four
    // circuits of board 0, and trunk 2 at 8 + 3 = 11, behind the eight of board 1.
    for (int nulog = 0; const int circuit : {17, 6, 11}) {
        EXPECT_EQ(trunk_on(tabeqt[varcpl_rout[1][nulog + 1].ind_eqt_sub + circuit]), &reseaux[nulog])
            << nulog;
        ++nulog;
    }
    // A message for trunks 3 to 6 and none for 0 to 2, so a bad row does not spoil the others.
    for (int nulog = 0; nulog <= 6; ++nulog)
        EXPECT_EQ(printed.find(formatted("TABJONC, nulog=%d", nulog)) != std::string::npos, nulog >= 3)
            << nulog;
    EXPECT_EQ(trunk_group(5).nb_jonc, 3);
}

TEST_F(trunk_groups, the_queues_for_trunks_are_made_by_a_waiting_circuit_and_by_the_first_group) {
    // Starts without queues, so that the older board's circuits have to make them.
    QueueDTO = {};
    creation_error error;
    ASSERT_TRUE(create_krv3_board(
        {.crystal = 1, .coupler = 1, .cpl_type = 5, .us_type = 6, .asso_cryst = 400}, error));
    ASSERT_TRUE(create_older_board({400, 2, 16, 4, 310, {}}, error));
    ASSERT_TRUE(QueueDTO.created);
    EXPECT_EQ(QueueDTO.NonPrio->capacity(), currMaxRealTrunk);

    // Back to no queues, so this time it is the load of a group that makes them.
    QueueDTO = {};
    board(2, line_board);
    group(5, typjo_analog);
    database.insert("TABJONC", trunk_columns, {"7, 5, 1, 2, 0, 0", "8, 5, 1, 2, 1, 0"});
    EXPECT_EQ(load(), "");
    ASSERT_TRUE(QueueDTO.created);
    // Queued as 8 and then 7, so the link from 8 to 7 shows the order of arrival and not that of
    // the numbers.
    for (const int nulog : {8, 7}) EXPECT_TRUE(QueueDTO.Prio->InsertCall(reseaux[nulog].neqt));
    EXPECT_EQ(ptddyjon[8].next_call, reseaux[7].neqt);
    EXPECT_TRUE(QueueDTO.NonPrio->empty());
}

TEST_F(trunk_groups, the_boxes_that_trunks_add_can_all_be_taken_or_their_lack_is_reported) {
    box_pool<CallProfileBox> profiles;
    box_pool<BoxWithAgent> agents;
    ptCallProfBoxFreeList = &profiles;
    ptBoxWithAgentFreeList = &agents;
    // newtel_grants is the number of allocations that still succeed. Two are enough for the boxes
    // of one profile, but the agent boxes are still lacking, so all three cases report.
    for (const auto &[grants, boxes] : {std::pair{0, 0}, {1, 0}, {2, skills_of_a_profile}}) {
        newtel_grants = grants;
        EXPECT_EQ(printed_by(create_ACR_PoolBox), "ERROR 2656 : DATA INCONSISTENCY No -01  info3=-1\n");
        EXPECT_EQ(profiles.count(), boxes);
        EXPECT_EQ(agents.count(), 0);
    }
    newtel_grants = LONG_MAX;
    constexpr int trunks = 2000;
    for (int i = 0; i < trunks; ++i) create_ACR_PoolBox();
    // Giving back must work without any new memory.
    newtel_grants = 0;
    free_ACR_PoolBox();
    int taken = 0;
    while (const BoxWithAgent *box = agents.take()) taken += box->station == -1;
    newtel_grants = LONG_MAX;
    // One trunk's share is missing from the free list, as the message says, so 1999 of 2000 are
    // counted.
    EXPECT_EQ(taken, (trunks - 1) * agent_boxes_per_trunk) << "the boxes of one call were taken out";
    // The pools are local to this test, so the global pointers must not outlive them.
    ptCallProfBoxFreeList = nullptr;
    ptBoxWithAgentFreeList = nullptr;
}

TEST_F(trunk_groups, accesses_over_ip_have_a_trunk_on_every_channel_of_their_block) {
    creation_error error;
    ASSERT_TRUE(ok_create_one_hybrid_board(hybrid_crystal, 5));
    // Position 2 has a small block of 5 channels, the others have 64.
    for (const int position : {0, 1, 2, 3})
        ASSERT_TRUE(init_acces_hybride(hybrid_crystal, 5, position, position == 2 ? 5 : 64, error));
    for (const int position : {0, 1})
        zone_of_access(access_at({hybrid_crystal, 5, position}))->lap = 40 + position;
    group(5, typjo_t2, sip_accesses);
    group(6, typjo_t2, sip_accesses);
    group(7, typjo_t2, private_ip_accesses);
    // Ties descriptor 4 to group 7, whose access is then entered in that descriptor.
    ktxfIPDesc[4].trunkgrp_id = 7;
    database.insert("ADRFICT", "type, instance, coupler, position, nulog_z_cp",
                    {"4, 5, 5, 0, 1", "4, 5, 5, 1, 2", "4, 6, 5, 2, 1", "5, 7, 5, 3, 1"});
    EXPECT_EQ(load(), "");
    // Two blocks of 64 give 62 trunks each; the block of 5 gives 4.
    EXPECT_EQ(trunk_group(5).nb_jonc, 124);
    EXPECT_EQ(trunk_group(6).nb_jonc, 4);
    EXPECT_EQ(recup_acces_number(5, {hybrid_crystal, 5, 0}), 2);
    // The access with nulog_z_cp 1 is the network side and the one with 2 the user side, told
    // apart by the laps 40 and 41 set above.
    EXPECT_EQ(tab_LAP_SIP[0].pairs[0].network_side, 40);
    EXPECT_EQ(tab_LAP_SIP[0].pairs[0].user_side, 41);
    EXPECT_EQ(ktxfIPDesc[4].accesses[0].neqt, access_equipment(access_at({hybrid_crystal, 5, 3}), 0));

    // With this switch on, the same rows fill just one of the two blocks of group 5.
    SCSWorking = true;
    EXPECT_EQ(load(), "");
    EXPECT_EQ(trunk_group(5).nb_jonc, 62);
    Presence_X25 = false;
    EXPECT_NE(load().find("X25 missing=5"), std::string::npos);
}

TEST_F(trunk_groups, the_channels_of_a_link_get_the_trunks_that_their_row_asks_for) {
    board(1, primary_board);
    database.insert("TABLINK", "link_id, typjo, node", {"2000, 6, 7"});
    // The character at index n is for channel n: 0 makes a free trunk, 1 and 2 a real one, and x
    // none. Index 0 is a 1 here and yet gives no trunk.
    database.insert("ACCES", std::string(access_columns) + ", b_used_comp",
                    {"1, 1, 0, 2000, 255, -1, '1x021xxxxxxxxxxxx1xxxxxxxxxxxxxx'"});
    EXPECT_EQ(load(), "");
    const struct {
        int channel;
        const char *name;
        bool real;
    } trunks[] = {
        {2, "ITlibre", false}, {3, "2000jt2-3", true}, {4, "2000jt2-4", true}, {17, "2000jt2-17", true}};
    for (int nulog = 0; const auto &[channel, name, real] : trunks) {
        const zdjonct &zd = reseaux[nulog++].zd;
        EXPECT_EQ(zd.pos_jonc, channel);
        EXPECT_EQ(zd.nomjonct, name);
        EXPECT_EQ(zd.real, real);
    }
    // Four trunks were asked for, so number 4 is unused.
    EXPECT_EQ(reseaux[4].neqt, -1);
    EXPECT_EQ(recup_it_max_lia(2000), (slots_by_quality{{0, 2, 0}, {0, 1, 0}}));
    EXPECT_EQ(nb_acces_ktx().t2, 1);
}

// The time slots 0 and 16 carry no channel of a link, and new rows have it so.
TEST_F(trunk_groups, every_channel_of_a_new_access_gets_a_real_trunk_of_its_link) {
    board(1, primary_board);
    board(2, bus_board);
    database.insert("TABLINK", "link_id, typjo, node", {"2000, 6, 7", "2001, 8, 7"});
    database.insert("ACCES", std::string(access_columns) + ", typ_acces, b_used_comp",
                    {"1, 1, 0, 2000, 255, -1, 0, '01111111111111110111111111111111'",
                     "1, 2, 0, 2001, 255, 40, 2, '01111111111111110111111111111111'"});
    EXPECT_EQ(load(), "");
    // The numbers run on from the primary access to the bus without a gap.
    for (int nulog = 0; nulog < t2_channels + t0_channels; ++nulog)
        EXPECT_TRUE(reseaux[nulog].zd.real) << reseaux[nulog].zd.pos_jonc;
    // Shows that the bus took no more than its own channels from the long string.
    EXPECT_EQ(reseaux[t2_channels + t0_channels].neqt, -1);
}

TEST_F(trunk_groups, a_link_on_buses_has_two_channels_for_each_and_one_without_access_an_empty_range) {
    board(1, bus_board);
    database.insert("TABLINK", "link_id, typjo, node", {"2000, 8, 7", "2001, 6, 8"});
    // In these two-character strings the first stands for channel 1. So x0 gives one free trunk on
    // channel 2, and 21 gives two real ones.
    database.insert("ACCES", std::string(access_columns) + ", typ_acces, b_used_comp",
                    {"1, 1, 2, 2000, 255, 40, 2, 'x0'", "1, 1, 3, 2000, 255, 41, 2, '21'"});
    EXPECT_EQ(load(), "");
    const struct {
        // Each bus has two slots, so position 3 starts at slot 2. The free trunk has no slot.
        int position, channel, it;
        const char *name;
    } trunks[] = {{2, 2, -1, "ITlibre"}, {3, 1, 2, "2000jt0-1"}, {3, 2, 3, "2000jt0-2"}};
    for (int nulog = 0; const auto &[position, channel, it, name] : trunks) {
        EXPECT_EQ(trunk_at({1, 1, position}, channel), nulog);
        EXPECT_EQ(reseaux[nulog].zd.i_ocupj, it);
        EXPECT_EQ(reseaux[nulog++].zd.nomjonct, name);
    }
    EXPECT_EQ(reseaux[3].neqt, -1);
    EXPECT_EQ(trunk_at({1, 1, 3}, 4), 204) << "behind the channels stand the fictive trunks";
    EXPECT_EQ(trunk_group(2000).last_it, 3);
    EXPECT_FALSE(trunk_group(2000).mode_reseau);
    // Without an access the range is still 30 slots long, 0 to 29, but empty.
    EXPECT_EQ(trunk_group(2001).last_it, 29);
    EXPECT_TRUE(trunk_group(2001).ocupjonc.is_empty());
}

TEST_F(trunk_groups, a_hybrid_link_borrows_the_channels_of_other_lines) {
    board(1, primary_board);
    board(2, line_board);
    group(5, typjo_t2);
    database.insert("ACCES", access_columns, {"1, 1, 0, 5, 255, -1"});
    database.insert("TABLINK", "link_id, typjo, node", {"2001, 12, 7"});
    // One row describes two accesses: the hybrid bus on coupler 5 and its twin on coupler 6.
    database.insert("HYBRIDBUS",
                    "link_id, acces_id, node, hybridcpl_id, hybridbus_id, twin_acces, twin_hybridcpl_id",
                    {"2001, 4, 7, 5, 1, 1, 6"});
    // Trunk 0 borrows channel 9 of group 5's access through its partner, trunk 1. Trunk 2 names no
    // partner and sits on the line itself.
    database.insert("TABJONC", std::string(trunk_columns) + ", acces_id, pos_jonc_fictif, trk_reel_id",
                    {"0, 2001, 1, 1, 0, 9, 4, 1, 1", "2, 2001, 1, 2, 3, 0, 4, 2, 0"});
    // The trace is the one place where the twin's parameters are checked; both switches are turned
    // off again for later tests.
    trace_state = 1;
    loader_trace.inilink = true;
    const std::string traced = printed_by([] { EXPECT_EQ(load(), ""); }, stderr);
    trace_state = 0;
    loader_trace.inilink = false;
    EXPECT_NE(traced.find("coup 6, pos 0)(sec 1, num_acc 4, node 7)"), std::string::npos) << "the twin";
    const donfais &link = trunk_group(2001);
    // The twin comes second in the link, behind the 30 slots of the first access.
    EXPECT_EQ(link.ocupjonc.rech_ref_interface({hybrid_crystal, 6, 0}), 30);
    EXPECT_TRUE(link.ocupjonc.l_mode_reseau()) << "the lower node is the network";
    EXPECT_EQ(zone_of_access(access_at({hybrid_crystal, 6, 0}))->hybrid_access, 4);

    EXPECT_EQ(trunk_at({hybrid_crystal, 5, 1}, 1), 0);
    EXPECT_EQ(trunk_at({1, 1, 0}, 9), 1);
    // The two halves point at each other, so each can be reached from the other.
    EXPECT_EQ(reseaux[0].zd.neqt_associe, reseaux[1].neqt);
    EXPECT_EQ(reseaux[1].zd.neqt_associe, reseaux[0].neqt);
    // The borrowed channel counts for the link and not for the group that owns the access.
    EXPECT_EQ(trunk_group(5).nb_jonc, 0);
    EXPECT_EQ(trunk_on(TradAdrPhysNeqt(1, 2, 0, 3)), &reseaux[2]);
    EXPECT_EQ(trunk_at({hybrid_crystal, 5, 1}, 3), 3) << "free channels take the numbers that are left";
    EXPECT_EQ(link.nb_jonc, 2);
}

TEST_F(trunk_groups, whatever_memory_is_left_the_loaders_end_and_say_so) {
    board(1, primary_board);
    board(2, primary_board);
    group(5, typjo_t2);
    database.insert("ACCES", access_columns, {"1, 1, 0, 5, 255, -1", "1, 2, 0, 5, 255, -1"});
    // Entry n is the allocation that fails when n succeed, so the list must follow the order in
    // which the loaders allocate. WITH_tocup is there twice because two allocations in a row bear
    // that name.
    const char *const lacking[] = {"WITH_donfais", "QueueDTO.Prio", "QueueDTO.NonPrio",
                                   "WITH_tocup",   "WITH_tocup",    "WITH_interface"};
    for (long grants = 0; const char *what : lacking) {
        // Drops the records of the previous round, which ended with a partly loaded configuration.
        faisceaux = {};
        newtel_grants = grants++;
        const std::string printed = load();
        // The limit is lifted before the checks, so that nothing after the load runs short.
        newtel_grants = LONG_MAX;
        EXPECT_NE(printed.find(std::string("pointer=") + what), std::string::npos) << printed;
        EXPECT_EQ(printed.find("EXCEPTION"), std::string::npos) << printed;
    }
}

}  // namespace

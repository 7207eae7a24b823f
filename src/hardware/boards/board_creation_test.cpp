/*
 * Builds boards of many types in an empty exchange and compares what they leave in the global
 * tables, and what they ask of the call server, with fixed numbers. Most tests build through the
 * fixture, then read the tables by crystal and coupler, where a range in `tabeqt` leads on to time
 * slots, accesses and zones. Because the tables are global, the fixture resets some of them first,
 * and several tests put back a global that they changed. The configuration tests at the end need
 * no exchange: they turn a row into a `board_config` and compare its fields.
 */
#include "hardware/boards/board_creation.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <utility>

#include "base/trace.h"
#include "check/system_variables.h"
#include "features/voice_mail.h"
#include "hardware/boards/accesses.h"
#include "hardware/boards/cpu_boards.h"
#include "hardware/boards/time_slot_map.h"
#include "hardware/dect/dect_base_stations.h"
#include "hardware/equipment_numbers.h"
#include "hardware/fictive/fictive_couplers.h"
#include "hardware/test_exchange.h"
#include "hardware/virtual_couplers.h"
#include "schema/boards.h"
#include "support/call_server_recorder.h"
#include "support/printed.h"
#include "trunks/physical_gunners.h"

// Members are constructed before the constructor's body runs, so the resets there come after
// `exchange` has been set up.
struct boards : testing::Test {
    empty_exchange exchange;
    creation_error error;

    boards() {
        vp_crystal = octel_voice_mail_type = 255;
        num_lien_cpu_locale = 255;
        // A test below expects exactly 2 after it has built two boards of the voice mail, so a
        // count left by an earlier test would break it.
        nb_vp_qeb_declared = 0;
        SPB_board_pres = UQ2_pres = UVRA_pres = false;
        // The reference makes the assignment reach the table itself. An entry left in use would
        // fail the check that number 11 stays free.
        for (auto &couplers : tab_dect_rcn) couplers = {};
    }
    bool build(const board_config &board) {
        // A build may succeed and still set a code, so the old one is cleared first. What a test
        // reads afterwards then belongs to the last build alone.
        error = {};
        return create_krv3_board(board, error);
    }
    bool build(int crystal, int coupler, int type) {
        return build({.crystal = crystal, .coupler = coupler, .cpl_type = type});
    }
    static const coupleur_rout &place(int crystal, int coupler) { return varcpl_rout[crystal][coupler]; }
    static int neqt(int crystal, int coupler, int terminal) {
        return TradAdrPhysNeqt(crystal, coupler, 0, terminal);
    }
    static int time_slot(int crystal, int coupler, int terminal) {
        // Two steps: the coupler's start in `tabeqt` plus the terminal gives an equipment number,
        // and this indexes `it1_local`. Nothing is checked on the way, so use it only for
        // terminals that have a number: an entry of -1 would index before the table.
        return it1_local[tabeqt[place(crystal, coupler).ind_eqt_cpl + terminal]];
    }
};

TEST_F(boards, are_traced_while_they_are_built) {
    const auto traced = [&](const board_config &board) {
        trace_state = 1;
        // The result of the build is dropped on purpose, as only the text counts here.
        std::string text = printed_by([&] { build(board); }, stderr);
        trace_state = 0;
        // Without the lines of the ranges that the board takes.
        for (std::size_t at; (at = text.find("find_")) != text.npos;)
            text.erase(at, text.find('\n', at) + 1 - at);
        return text;
    };
    EXPECT_EQ(traced({.coupler = 1, .cpl_type = call_server_cpu_board}), "cpu 65 opt_bool 0 vmu 0");
    // The message ends without a line break and is printed twice, so both copies join in one
    // string.
    EXPECT_EQ(traced({.crystal = 3, .cpl_type = peldu3_board}),
              "NOMBRE MAX DE COMP AVANT MAJ: 0NOMBRE MAX DE COMP AVANT MAJ: 0");
    const std::string channels = traced({.coupler = 2, .cpl_type = pra7_board});
    // Only the two ends of this trace are compared; the whole text is shown when they do not
    // match.
    EXPECT_TRUE(channels.starts_with(">>>> neqt=") && channels.ends_with(" TS(2)=10")) << channels;
    // Gives every entry the kind of a T2 access, so that none is left without one when the board
    // below looks for its own. The trace then has just the line that reports the trouble.
    for (it_spyd &access : tab_it_spyd) access.itspyd_kind = access_t2;
    EXPECT_EQ(traced({.coupler = 3, .cpl_type = korvu3a_board}), "Pb init_resu_korvu\n");
}

TEST(connection_memory, is_reported_when_it_lacks) {
    EXPECT_NE(cnx_alloc(16), nullptr);
    // `exchange` stores 0 and hands back the old number, which is restored right after the call,
    // since later tests need memory for their boards. The successful call before it shows that the
    // null comes from the missing grants.
    const long grants = std::exchange(newtel_grants, 0);
    const std::string printed = printed_by([] { EXPECT_EQ(cnx_alloc(16), nullptr); });
    newtel_grants = grants;
    EXPECT_TRUE(printed.starts_with("ERROR 4353") && printed.find("cnx_alloc") != printed.npos) << printed;
}

TEST_F(boards, types_without_a_coupler) {
    EXPECT_TRUE(build(200, 40, 700));
    for (const int type : {9999, 30, 43, 700}) EXPECT_TRUE(build(1, 1, type));
    // 43 was among the types just built in crystal 1, and the flag stayed false. The same type in
    // crystal 0 sets it.
    EXPECT_FALSE(SPB_board_pres);
    EXPECT_TRUE(build(0, 1, 43));
    EXPECT_TRUE(SPB_board_pres);
    // Four builds at 1/1 returned true, yet the position is still free and the first phantom
    // number is unused.
    EXPECT_EQ(place(1, 1).type_cpl, CPL_LIBRE);
    EXPECT_EQ(tabneph[first_phantom_neqt()], nullptr);
}

TEST_F(boards, terminals_and_their_time_slots) {
    // `terminals` is how many the board has, and `terminal` is the one whose time slot is sampled.
    // `auxiliary` is a further entry counted from the same start, or -1 for none. In the first
    // row, type 2 has 24 terminals, terminal 23 has time slot 106, and entry 66 has time slot 19.
    struct {
        int type, terminals, terminal, time_slot, auxiliary, auxiliary_time_slot;
    } const expected[] = {
        {2, 24, 23, 106, 66, 19},  {637, 16, 15, 105, -1, 0}, {139, 32, 31, 107, 70, 70},
        {122, 24, 8, 121, 97, 74}, {11, 31, 30, 125, 72, 6},  {658, 4, 3, 40, -1, 0},
        {659, 4, 3, 34, -1, 0},    {113, 8, 7, 104, 79, 71},  {57, 8, 0, 120, 71, 59},
        {125, 4, 1, 18, 67, 70},   {71, 8, 7, 104, 78, 62},   {138, 16, 15, 127, -1, 0},
    };
    int coupler = 0;
    for (const auto &board : expected) {
        SCOPED_TRACE(board.type);
        // Each row gets a coupler of its own, 1 to 12, because a board is built at an empty
        // position. A failed build ends the test, as the lookups below need the range of the
        // board.
        ASSERT_TRUE(build(1, ++coupler, board.type));
        EXPECT_NE(neqt(1, coupler, board.terminals - 1), -1);
        EXPECT_EQ(time_slot(1, coupler, board.terminal), board.time_slot);
        if (board.auxiliary >= 0) {
            EXPECT_EQ(time_slot(1, coupler, board.auxiliary), board.auxiliary_time_slot);
        }
    }
}

TEST_F(boards, digital_sets_have_the_time_slots_of_their_positions) {
    ASSERT_TRUE(build(1, 1, jq32_board) && build(1, 2, fictive_JQ_board));
    const struct {
        int coupler, terminal, time_slot;
    } sets[] = {{1, 0, 4}, {1, 9, 21}, {1, 31, 119}, {2, 31, 119}, {2, 32, 4}, {2, 253, 4}};
    // Both boards give terminal 31 the time slot 119. On the fictive one, terminals 32 and 253
    // share time slot 4, which is that of terminal 0 on the other board.
    for (const auto &[coupler, terminal, time_slot] : sets)
        EXPECT_EQ(it1_local[neqt(1, coupler, terminal)], time_slot) << terminal;
}

// In a common channel, found under the first and the last, or in each channel, which then has a number.
TEST_F(boards, t1_accesses_signal_as_their_rows_say) {
    ASSERT_TRUE(build(
        {.crystal = 1, .coupler = 1, .cpl_type = 109, .short_four_low = 7, .acces = {acces_ccs, acces_cas}}));
    // The accesses are the other way round on this board, and `acces_default` has to behave as
    // `acces_ccs` does on the first.
    ASSERT_TRUE(build({.crystal = 1, .coupler = 2, .cpl_type = 109, .acces = {acces_cas, acces_default}}));
    const auto zone_on = [](int entry) { return static_cast<const acces_zone *>(tabneph[entry]); };
    const auto line_of = [](const acces_zone &zone) {
        const t1_line &line = std::get<t1_line>(zone.acc_variant);
        return std::tuple(line.mult_frame_typ, line.pulses_encod, line.b_channel_rate);
    };
    for (const int coupler : {1, 2}) {
        SCOPED_TRACE(coupler);
        // The arithmetic picks the access by board: on coupler 1 the common channel is on access 0
        // and the numbered channels are on access 1; on coupler 2 it is the reverse.
        const int range = place(1, coupler).ind_eqt_cpl, common = coupler - 1, each = 2 - coupler;
        // For an access with a common channel, the entry in `tabeqt` holds an index into
        // `tab_it_spyd`, not an equipment number.
        const it_spyd &access = tab_it_spyd[tabeqt[range + common]];
        EXPECT_EQ(std::tuple(access.itspyd_kind, access.itspyd_count, access.itspyd_busy),
                  std::tuple(access_t2, 50, 0));
        const acces_zone *zone = zone_on(tabeqt[access.itspyd_block]);
        EXPECT_EQ(zone->typterm, acces_terminal);
        // 7 is the `short_four_low` of the first board; the second was configured without one.
        EXPECT_EQ(zone->set_up, coupler == 1 ? 7 : 0);
        EXPECT_EQ(line_of(*zone), std::tuple(1, true, true));
        // Entry 0 of the block gave the zone above. Of the other 49, entry 25 must lead to the
        // same zone and the rest must not, because both sides of the comparison are truth values.
        for (int channel = 1; channel < 50; ++channel)
            EXPECT_EQ(tabneph[tabeqt[access.itspyd_block + channel]] == zone, channel == 25) << channel;

        EXPECT_EQ(zone_on(neqt(1, coupler, each))->typterm, acces_of_cas);
        EXPECT_EQ(line_of(*zone_on(neqt(1, coupler, each))), std::tuple(0, false, false));
        // One character for each terminal from 2 to 63, 62 in all: `x` where it has a number and
        // `-` where the entry is -1. With the channels on access 0 the 24 marks cover terminals 2
        // to 25; with access 1 they come 32 places later, at 34 to 57.
        std::string numbered;
        for (int terminal = 2; terminal < 64; ++terminal)
            numbered += tabeqt[range + terminal] == -1 ? '-' : 'x';
        const std::string none(8, '-'), channels(24, 'x');
        EXPECT_EQ(numbered, each == 0 ? channels + none + none + none + none + "------"
                                      : none + none + none + none + channels + "------");
    }
    // First and last channel of each access. At the same channel, access 1 is one time slot above
    // access 0: 4 and 5 for the first, 124 and 125 for the last.
    EXPECT_EQ(time_slot(1, 2, 2), 4);
    EXPECT_EQ(time_slot(1, 2, 25), 124);
    EXPECT_EQ(time_slot(1, 1, 34), 5);
    EXPECT_EQ(time_slot(1, 1, 57), 125);
}

TEST_F(boards, boards_of_the_voice_mail_stand_in_one_crystal) {
    EXPECT_TRUE(build(4, 0, 45));
    const std::string printed = printed_by([&] { EXPECT_FALSE(build(5, 0, 46)); });
    EXPECT_EQ(printed, "ERROR 1280 : W148 coupler registred in a wrong crystal appli=0 -1 -1\n");
    // This refusal is only printed: no code is set, and the board keeps its position, as the next
    // check shows.
    EXPECT_EQ(error.code, 0);
    EXPECT_EQ(place(5, 0).cpl_type, 46);
    EXPECT_TRUE(build(4, 1, 137));
    // The boards of types 45 and 137 in crystal 4 count; the one refused in crystal 5 does not.
    EXPECT_EQ(nb_vp_qeb_declared, 2);
    EXPECT_EQ(octel_voice_mail_type, 2);
}

TEST_F(boards, cpu_boards_bring_others_along) {
    ASSERT_TRUE(build({.crystal = 0, .coupler = 1, .cpl_type = 79, .bool_one = true, .vmu = true}));
    EXPECT_TRUE(UVRA_pres);
    EXPECT_EQ(place(0, 1).cpl_spare, 45);
    // No phantom was taken before in this test, so the companion gets the first number of that
    // range.
    EXPECT_EQ(TradAdrPhysNeqt(0, 1, 1, coupler_terminal), first_phantom_neqt());
    EXPECT_EQ(varcpl[0][1].pt_param->last_term, 4);
    EXPECT_EQ(time_slot(0, 1, 4), 16);

    ASSERT_TRUE(build({.crystal = 0, .coupler = 7, .cpl_type = 132, .vmu = true}));
    EXPECT_EQ(time_slot(0, 7, 4), 42);
    EXPECT_EQ(time_slot(0, 7, 77), 57);
    // Entry 9 of the range holds a number from the phantom range, and `tabadrphy` leads from that
    // number back to terminal 9.
    const int phantom = tabeqt[place(0, 7).ind_eqt_cpl + 9];
    EXPECT_GE(phantom, first_phantom_neqt());
    EXPECT_EQ(tabadrphy[phantom].terminal, 9);

    // The voice mail gives them their accesses when it is loaded.
    voice_mail_record voice_mail{};
    // The first call runs before `sym_dwm` points to the record, so it has to cope without a voice
    // mail. The four accesses found below come from the second call.
    create_W124IV_acces(0, 1);
    sym_dwm = &voice_mail;
    create_W124IV_acces(0, 1);
    // The record lives on the stack of this test, so the global pointer must be cleared before it
    // goes.
    sym_dwm = nullptr;
    EXPECT_EQ(voice_mail.access_count, 4);
    EXPECT_EQ(tabneph[voice_mail.accesses[3]]->typterm, voice_mail_access);
    EXPECT_EQ(octel_voice_mail_type, 3);
}

TEST_F(boards, a_cpu_board_that_comes_after_the_voice_mail_has_its_accesses_at_once) {
    voice_mail_record voice_mail{};
    // Both settings have to stand before the build, since nothing calls for the accesses
    // afterwards.
    data_for_monitel.embedded_voice_mail = true;
    sym_dwm = &voice_mail;
    EXPECT_TRUE(build(0, 1, cpu7_board));
    sym_dwm = nullptr;
    EXPECT_EQ(voice_mail.access_count, 8);
    // The index runs from 0 and the terminals do not: the eighth access, at index 7, is terminal
    // 8.
    EXPECT_EQ(tabadrphy[voice_mail.accesses[7]].terminal, 8);
    EXPECT_EQ(octel_voice_mail_type, octel_unknown);
}

TEST_F(boards, a_cpu_board_that_misses_a_companion_fails) {
    // Both ends belong to the range, hence the 1. Each call in the loop takes one number, so none
    // is left for the companion of the board built next.
    const int phantoms = last_phantom_neqt() - first_phantom_neqt() + 1;
    for (int i = 0; i < phantoms; ++i) find_neqt_free(first_phantom_neqt(), last_phantom_neqt());
    EXPECT_FALSE(build({.crystal = 0, .coupler = 1, .cpl_type = 9, .bool_one = true}));
    EXPECT_EQ(error.code, 2660);
    // The board does not stay without its companion: the position is free again.
    EXPECT_EQ(place(0, 1).type_cpl, CPL_LIBRE);
}

TEST_F(boards, of_the_cordless_system) {
    oxq_gen_param.paris[0].localisation_shift = 2;
    oxq_gen_param.paris[0].area_size = 16;
    ASSERT_TRUE(build({.crystal = 1, .coupler = 2, .cpl_type = 129, .radio_cpl_nb = 9, .board_with_dtm = 1}));
    const dect_coupler &coupler = dect_cpl_param[1][2];
    EXPECT_EQ(coupler.localisation, 2);
    EXPECT_EQ(coupler.rfp_count, 8);
    EXPECT_EQ(coupler.with_dtm, 1);
    // Starting from `radio_cpl_nb` 9, the board takes entries 9 and 10 and leaves 11 alone.
    EXPECT_TRUE(tab_dect_rcn[0][9].used && tab_dect_rcn[0][10].used && !tab_dect_rcn[0][11].used);

    // Two UBACs do not go with a DTM: the board is there and says so. Numbers that do not exist are no
    // entries.
    EXPECT_TRUE(build({.crystal = 1,
                       .coupler = 3,
                       .cpl_type = 129,
                       .radio_cpl_nb = 300,
                       .board_with_dtm = 1,
                       .nb_ubac = 2}));
    EXPECT_EQ(error.code, 2656);
    EXPECT_EQ(place(1, 3).cpl_type, 129);

    rack_table[2].pari_number = 255;  // no base stations
    ASSERT_TRUE(build({.crystal = 2, .coupler = 2, .cpl_type = 48, .sync_prio = 7, .radio_cpl_nb = 1}));
    // With `pari_number` 255 in its rack, the board does not keep the configured 1 but has 255
    // instead.
    EXPECT_EQ(dect_cpl_param[2][2].radio_cpl_nb, 255);
    // The priority 7 does not choose the place in the table: the board is found at index 0.
    EXPECT_EQ(tab_cpl_sync[0].crystal, 2);
}

TEST_F(boards, links_know_their_other_end) {
    ASSERT_TRUE(build({.crystal = 1, .coupler = 2, .cpl_type = 153, .asso_cryst = 3, .asso_cpl = 4}));
    EXPECT_EQ(varcpl[1][2].pt_param->link.crystal, 3);
    ASSERT_TRUE(build({.crystal = 0, .coupler = 3, .cpl_type = 156, .sync_prio = 201, .remote_node = 12}));
    EXPECT_EQ(varcpl[0][3].pt_param->link.remote_node, 12);
    // With a `sync_prio` of 201 the board is entered in `tab_dom_sync`, while the 7 in the test
    // before led to `tab_cpl_sync`.
    EXPECT_EQ(tab_dom_sync[0][0].coupler, 3);
    ASSERT_TRUE(build(1, 4, 110));
    // Ends the test on null, because the next line goes through the pointer. The same type with
    // `ethernet_used` 1 has no time slots at all.
    ASSERT_NE(varcpl[1][4].pt_link->time_slots, nullptr);
    EXPECT_EQ(varcpl[1][4].pt_link->time_slots->calc_nb_free(0), 12);
    ASSERT_TRUE(build({.crystal = 1, .coupler = 5, .cpl_type = 110, .ethernet_used = 1}));
    EXPECT_EQ(varcpl[1][5].pt_link->time_slots, nullptr);
}

TEST_F(boards, are_given_to_their_drivers) {
    // The numbers in `values` can be told apart by their source in the build below: 3 and 4 are
    // the other end, 5 is `short_two`, 6 is `compress_nb`, 7 is `nb_ubac` and 2 is `clock_mode`.
    // Type 162 has two rows, so that each of its two requests is refused once.
    const struct {
        int type;
        const char *request;
        request_numbers values;  // behind crystal and coupler
        bool stays;              // when the driver refuses
    } drivers[] = {
        {9, "InitUQ1Board", {}, false},
        {135, "InitUQ1Board", {}, false},
        {150, "InitVUNQBoard", {}, false},
        {100, "InitRXVBoard", {6, 2}, false},
        {110, "InitRXVBoard", {6, 2}, false},
        {126, "InitWKP_RXVEBoard", {6, 2}, false},
        {117, "InitRemRXVBoard", {3, 4, 6, 2}, false},
        {128, "InitRemIPBoard", {3, 4, 7, 2}, false},
        {668, "UpdateRemIPBoard", {7}, false},
        {162, "InitRemIPBoard", {3, 4, 7, 2}, true},
        {162, "UpdateRemIPBoard", {7}, true},
        {40, "InitLinkBoard", {3, 4, 5}, false},
    };
    int coupler = 0;
    for (const auto &driver : drivers) {
        SCOPED_TRACE(driver.type);
        // A new recorder for each row, so that the refusal and the recorded requests concern one
        // board only.
        call_server_recorder server;
        server.status[driver.request] = -1;
        EXPECT_FALSE(build({.crystal = 1,
                            .coupler = ++coupler,
                            .cpl_type = driver.type,
                            .asso_cryst = 3,
                            .asso_cpl = 4,
                            .clock_mode = 2,
                            .compress_nb = 6,
                            .nb_ubac = 7,
                            .short_two = 5}));
        EXPECT_EQ(place(1, coupler).cpl_type, driver.stays ? driver.type : no_board);
        request_numbers numbers = driver.values;
        // For type 117, the seventh row, the whole request is then 1, 7, 3, 4, 6, 2.
        numbers.insert(numbers.begin(), {1, coupler});
        ASSERT_EQ(server.sent(driver.request).size(), 1u);
        // The refused request is also the last one: nothing more is sent for the board after it.
        EXPECT_EQ(server.requests.back().numbers, numbers);
    }

    call_server_recorder server;
    ASSERT_TRUE(build(2, 0, 613) && build({.crystal = 2, .coupler = 1, .cpl_type = 110, .ethernet_used = 1}));
    // The link to a small gateway waits for its second end.
    ASSERT_TRUE(build({.crystal = 2, .coupler = 2, .cpl_type = 153, .asso_cryst = 5, .asso_cpl = 0}));
    EXPECT_TRUE(server.requests.empty());
    ASSERT_TRUE(
        build({.crystal = 5, .cpl_type = 667, .asso_cryst = 2, .asso_cpl = 2, .list_of_used_ts = "011"}));
    // The second board to come sends the request for both, with its own position first: 5/0, then
    // 2/2. The last 0 is `short_two`, which was not set, and the text is its list of time slots.
    EXPECT_EQ(server.requests, (std::vector<call_server_request>{{"InitLinkBoard", {5, 0, 2, 2, 0}, "011"}}));
}

TEST_F(boards, containers_withhold_channels_of_their_lines) {
    // The same type withholds other channels when `us_type` changes: type 50 has 68 withheld with
    // 0, but 8 with 1. The last column names one channel, as a right count could still fall on the
    // wrong ones.
    const struct {
        int type, us_type, lines, withheld, one_of_them;
    } containers[] = {{5, 2, 1, 4, 48},   {5, 6, 2, 4, 16},    {51, 22, 2, 6, 49},
                      {51, 20, 1, 6, 17}, {51, 24, 1, 9, 14},  {27, 1, 4, 8, 112},
                      {49, 1, 0, 8, 112}, {50, 0, 2, 68, 127}, {50, 1, 4, 8, 64}};
    int coupler = 0;
    for (const auto &container : containers) {
        SCOPED_TRACE(++coupler);
        ASSERT_TRUE(build(
            {.crystal = 1, .coupler = coupler, .cpl_type = container.type, .us_type = container.us_type}));
        const carried_rack &rack = *varcpl[1][coupler].pt_rack;
        EXPECT_EQ(rack.lines, container.lines);
        EXPECT_EQ(std::ranges::count(rack.channels, line_channel::withheld, &line_channel::state),
                  container.withheld);
        EXPECT_EQ(rack.channels[container.one_of_them].state, line_channel::withheld);
    }
    ASSERT_TRUE(build({.crystal = 2, .cpl_type = 50, .asso_cryst = 330}));
    // The container stands at 2/0 but is found by its `asso_cryst`, 330. It then has 4 lines, like
    // type 50 with `us_type` 1 in the table.
    set_us_type_on_mig_board(330, 1);
    EXPECT_EQ(varcpl[2][0].pt_rack->lines, 4);
}

TEST_F(boards, x25_terminals_have_a_run_of_gunners) {
    // With an empty table, the run of this board starts at gunner 0.
    fill_empty_physical_gunner();
    Presence_X25 = true;
    EXPECT_TRUE(build(1, 1, 1));
    EXPECT_EQ(tab_idx_gun[1][1], 0);
    fill_empty_krv3_board(1, 1);
    Presence_X25 = false;
    EXPECT_EQ(tab_idx_gun[1][1], no_gunner_run);
}

TEST_F(boards, fictive_couplers_give_numbers_to_ip_phones) {
    int number, phantom;
    bool created;
    // No board was built at 20/5: the call makes the coupler itself, says so in `created`, and
    // gives the number of terminal 0.
    ASSERT_EQ(findNEQTonCrystalCouplerIPPhone(20, 5, number, created, phantom), 0);
    EXPECT_TRUE(created);
    EXPECT_EQ(phantom, place(20, 5).neqt_fantome);
    EXPECT_EQ(number, neqt(20, 5, 0));

    terminaison phone{};
    for (int terminal = 0; terminal < 253; ++terminal) enter_terminal(neqt(20, 5, terminal), phone);
    EXPECT_EQ(findNEQTonCrystalCouplerIPPhone(20, 5, number, created, phantom), 0);
    EXPECT_FALSE(created);
    EXPECT_EQ(number, neqt(20, 5, 253));
    // Nothing was entered under terminal 253 since the last call, and still no number is left: one
    // that was handed out counts as used.
    EXPECT_EQ(findNEQTonCrystalCouplerIPPhone(20, 5, number, created, phantom), 145);

    // The call below names a coupler but no crystal, so the hybrid crystal has to be known first.
    num_crystal_hybrid = hybrid_crystal;
    const int line = creation_coupleur_fictif(143, 3);
    EXPECT_EQ(line, neqt(hybrid_crystal, 3, 0));
}

TEST_F(boards, hybrid_accesses_stand_on_a_board_without_hardware) {
    ASSERT_TRUE(build(hybrid_crystal, 3, 500));
    ASSERT_TRUE(init_acces_hybride(hybrid_crystal, 3, 5, 64, error));
    const it_spyd &access = tab_it_spyd[tabeqt[place(hybrid_crystal, 3).ind_eqt_cpl + 5]];
    EXPECT_EQ(access.itspyd_count, 64);
    const auto &zone = static_cast<const acces_zone &>(*tabneph[tabeqt[access.itspyd_block]]);
    EXPECT_TRUE(zone.acc_in_use);

    ASSERT_TRUE(init_resu_cpl(hybrid_crystal, 3, 6, 6, error));
    // The 9 passed here must come back from the zone under terminal 6.
    ASSERT_TRUE(ini_hyb_ATM(hybrid_crystal, 3, 6, 4, 9, 511));
    EXPECT_EQ(static_cast<const acces_zone &>(*tabneph[neqt(hybrid_crystal, 3, 6)]).hybrid_access, 9);
}

// Each column alone changes its own value and no other.
TEST(board_configuration, takes_each_column_to_its_place) {
    using row = hardconf_table;
    using board = board_config;
    // Sets one column, chosen by a member pointer, in a row that is otherwise cleared.
    const auto with = [](cql_smallint row::*column, int value) {
        row changed;
        changed.clear_row();
        changed.*column = static_cast<std::int16_t>(value);
        return configuration_of(changed);
    };
    // Crystal 0 is also what a cleared row must give, or the comparisons of the other columns with
    // `base` would fail.
    const board base = with(&row::crystal, 0);
    const std::pair<cql_smallint row::*, int board::*> numbers[] = {
        {&row::crystal, &board::crystal},
        {&row::cpl_nb, &board::coupler},
        {&row::cpl_type, &board::cpl_type},
        {&row::us_type, &board::us_type},
        {&row::sync_prio, &board::sync_prio},
        {&row::asso_cryst, &board::asso_cryst},
        {&row::asso_cpl, &board::asso_cpl},
        {&row::short_one, &board::country},
        {&row::short_two, &board::short_two},
        {&row::short_three, &board::short_three},
        {&row::radio_cpl_nb, &board::radio_cpl_nb},
        {&row::clock_mode, &board::clock_mode},
        {&row::board_with_dtm, &board::board_with_dtm},
        {&row::t200, &board::t200},
        {&row::t201, &board::t201},
        {&row::t203, &board::t203},
        {&row::n200, &board::n200},
        {&row::n201, &board::n201},
        {&row::ks_s0t0, &board::ks_s0t0},
        {&row::kp_s0t0, &board::kp_s0t0},
        {&row::ks_t2, &board::ks_t2},
        {&row::kp_t2, &board::kp_t2},
        {&row::tbl_itsig, &board::tbl_itsig},
        {&row::tones_on_board, &board::tones_on_board},
        {&row::compress_nb, &board::compress_nb},
        {&row::nb_ubac, &board::nb_ubac},
        {&row::ethernet_used, &board::ethernet_used},
        {&row::IP_version, &board::IP_version},
        {&row::clip_signal, &board::clip_signal},
        {&row::ivr_proto, &board::ivr_proto},
        {&row::loc_volume, &board::loc_volume},
        {&row::conf_n_nb, &board::conf_n_nb},
        {&row::conf_n_type, &board::conf_n_type},
    };
    for (int place = 0; const auto &[column, field] : numbers) {
        // Whole boards are compared, so a column that also changes a second field is noticed, as
        // is one that lands in the wrong field.
        board expected = base;
        expected.*field = 3;
        EXPECT_TRUE(with(column, 3) == expected) << "number " << place;
        ++place;
    }
    // Names may differ between row and board: `eDXO` goes to `eRMA`, as `short_one` goes to
    // `country` above.
    const std::pair<cql_smallint row::*, bool board::*> switches[] = {
        {&row::bool_one, &board::bool_one},
        {&row::par_by_def, &board::par_by_def},
        {&row::send_dyn_msg, &board::send_dyn_msg},
        {&row::teleserv_incid, &board::teleserv_incid},
        {&row::tbl_sigSS7, &board::tbl_sigSS7},
        {&row::tbl_pramute, &board::tbl_pramute},
        {&row::tbl_sigT2onPRA7, &board::tbl_sigT2onPRA7},
        {&row::use_data_comp, &board::use_data_comp},
        {&row::mutual_aid, &board::mutual_aid},
        {&row::vmu, &board::vmu},
        {&row::netw_record, &board::netw_record},
        {&row::afu_daughter, &board::afu_daughter},
        {&row::eMG_rescue, &board::eMG_rescue},
        {&row::eDXO, &board::eRMA},
    };
    for (int place = 0; const auto &[column, field] : switches) {
        board expected = base;
        expected.*field = true;
        EXPECT_TRUE(with(column, 1) == expected) << "switch " << place;
        ++place;
    }
    EXPECT_EQ(with(&row::volume_sys, 1).volume_sys, 1);
    // A negative count becomes 0.
    EXPECT_EQ(with(&row::compress_nb, -1).compress_nb, 0);
    EXPECT_EQ(with(&row::nb_ubac, -1).nb_ubac, 0);
    // 0x102 is split into its bytes: 2 is the low one and 1 the high one.
    EXPECT_EQ(with(&row::short_four, 0x102).short_four_low, 2);
    EXPECT_EQ(with(&row::short_four, 0x102).short_four_high, 1);
}

TEST(board_configuration, names_the_other_end_where_the_type_has_one) {
    const struct {
        t_cmip_board type;
        int ethernet_used, link, remote_node;
    } cases[] = {{dfn_access_board, 0, 4, 255},
                 {rxve_board, borrowed_ethernet, 4, 255},
                 {rxve_board, own_ethernet, 255, 255},
                 {136, 0, 255, 9},
                 {13, 0, 255, 255}};
    // Every row has the same other end, 4/5, and 9 in `short_two`. The type, and for `rxve_board`
    // also `ethernet_used`, decides whether these are taken over or stay 255.
    for (const auto &[type, ethernet_used, link, remote_node] : cases) {
        hardconf_table row;
        row.clear_row();
        row.cpl_type = type;
        row.ethernet_used = static_cast<std::int16_t>(ethernet_used);
        row.asso_cryst = 4;
        row.asso_cpl = 5;
        row.short_two = 9;
        row.vg_lang_one = "001";
        row.vg_lang_two = "002";
        row.vg_lang_three = "003";
        row.vg_lang_four = "012";
        row.list_of_used_ts = "01";
        const board_config board = configuration_of(row);
        EXPECT_EQ(board.link_cryst, link) << type;
        EXPECT_EQ(board.link_cpl, link == 4 ? 5 : 255) << type;
        EXPECT_EQ(board.remote_node, remote_node) << type;
        // The texts are read as decimal numbers: "012" gives 12, not the 10 of an octal reading.
        EXPECT_EQ(board.vg_lang, (std::array{1, 2, 3, 12}));
        EXPECT_EQ(board.list_of_used_ts, "01");
    }
}

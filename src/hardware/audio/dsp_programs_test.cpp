/*
 * Lays out boards, then checks which programs their processors run and what happens when a layout
 * is refused, fails or is taken away. The fixture sets up the global tables, and add_board must
 * put a board in its place before a test can lay it out. The results are read back from those same
 * tables, mostly as the text that layout makes and as the number of conference circuits still
 * free. A removal counts as complete when both are back to what they were before.
 */
#include "hardware/audio/dsp_programs.h"

#include <gtest/gtest.h>

#include "features/group_call_sizes.h"
#include "hardware/audio/conference_dsp.h"
#include "hardware/audio/voice_guide_memory.h"
#include "hardware/test_exchange.h"
#include "setup/start_values.h"
#include "terminals/pseudo_station.h"
#include "terminals/stations.h"

namespace {

// Rack 1 is a media gateway, rack 2 none.
struct dsp_programs : testing::Test {
    // The member `exchange` is constructed before this body runs, so these values are put on top
    // of the empty exchange. currMaxUser has to be set before ptdopost is allocated by it.
    dsp_programs() {
        currMaxMember = 400;
        currMaxUser = 1000;
        ptdopost.allocate(currMaxUser);
        ini_conf();
        ini_diff_member();
        ini_modular_quotas();
        ini_modular_structure();
        rack_table[1].empty = false;
        rack_table[1].rack_type = 33;
    }

    // A failed ASSERT_TRUE leaves only this function, so the test goes on without the board. The
    // coupler's route entry comes first, and ini_varcpl is not tried when that fails.
    void add_board(int rack, int coupler, int type, const board_config &settings = {}) {
        board_config board = settings;
        board.crystal = rack;
        board.coupler = coupler;
        board.cpl_type = type;
        const int kind = cmip_krv3_board_type(type);
        ASSERT_TRUE(ini_varcpl_rout(rack, coupler, type, kind, error) && ini_varcpl(board, kind, error))
            << error.code << " " << error.info;
    }
    int neqt(int rack, int coupler, int position) {
        return tabeqt[varcpl_rout[rack][coupler].ind_eqt_cpl + position];
    }
    // Which program each processor runs, and the time slots of its first and last position.
    std::string layout(int rack, int coupler) {
        // One entry for each processor: "2:64/4:72/36 " is program 2 from position 64 with time
        // slot 4 to position 72 with time slot 36, and "- " is a processor without a program.
        std::string text;
        for (const hvk_dsp &dsp : varcpl[rack][coupler].pt_hvk->dsps) {
            if (dsp.program == hvk_dsp::no_program) {
                text += "- ";
                continue;
            }
            text += std::to_string(dsp.program);
            for (const int position : {dsp.first_eqt, dsp.last_eqt}) {
                // A position without equipment holds -1, which must not be used as an index into
                // it1_local.
                const int equipment = neqt(rack, coupler, position);
                text += ":" + std::to_string(position) + "/" +
                        (equipment == -1 ? "none" : std::to_string(it1_local[equipment]));
            }
            text += " ";
        }
        return text;
    }
    // Entries of -1 are the free ones. Tests compare the count before and after, which shows
    // circuits that were taken and not given back.
    int free_circuits(int size) {
        const auto &list = table_conference_circuit[size];
        return static_cast<int>(std::count(list.begin(), list.end(), -1));
    }

    empty_exchange exchange;
    creation_error error;
};

// Conferences are not asked for here, so configuration 1, which keeps all three conference
// numbers, succeeds and still leaves six idle processors.
TEST_F(dsp_programs, follow_the_configuration) {
    const struct {
        int type, config;
        const char *programs;
    } cases[] = {
        {36, 1, "- - - - - - "},
        {36, 4, "2:64/4:72/36 2:73/5:81/37 2:82/6:90/38 2:91/69:99/101 2:100/70:108/102 - "},
        {36, 8, "3:0/4:39/5 - 2:82/6:90/38 - 2:100/70:108/102 - "},
        {36, 12, "- 4:73/5:81/37 4:82/6:90/38 4:91/69:99/101 4:100/70:108/102 - "},
        {142, 34, "- 3:0/4:59/125 2:64/134:78/190 2:79/135:93/191 4:94/199:108/255 4:109/198:123/254 "},
        {142, 48, "- - - - - 4:109/198:123/254 "},
    };
    // Every case gets a board of its own, because a board that already has programs refuses
    // another layout with 1254.
    int coupler = 1;
    for (const auto &[type, config, programs] : cases) {
        add_board(2, coupler, type);
        EXPECT_TRUE(init_hvk_dsp_prg(2, coupler, config, error)) << config;
        EXPECT_EQ(layout(2, coupler), programs) << config;
        ++coupler;
    }
    EXPECT_EQ(it1_local[neqt(2, 3, 20)], 85);  // exchanged with the last
    EXPECT_NE(varcpl[2][3].pt_hvk->pt_vg, nullptr);
}

TEST_F(dsp_programs, a_configuration_keeps_numbers_for_its_conferences) {
    // Bit n stands for conference program n: 0b100 keeps number 2 alone. A configuration that
    // belongs to the other kind of board, such as 39 here or 1 below, gives 0.
    const std::pair<int, int> of_hvk[] = {{1, 0b111}, {5, 0b11}, {9, 0b100}, {15, 0b1}, {4, 0}, {39, 0}};
    for (const auto &[config, numbers] : of_hvk) EXPECT_EQ(get_dsp_conf_mapping(config), numbers) << config;
    const std::pair<int, int> of_hvk2[] = {{35, 0b1}, {41, 0b11}, {47, 0b111}, {34, 0}, {1, 0}};
    for (const auto &[config, numbers] : of_hvk2)
        EXPECT_EQ(get_dsp_conf_mapping_hvk2(config), numbers) << config;
}

TEST_F(dsp_programs, are_refused) {
    add_board(2, 1, 36);
    add_board(2, 2, 142);
    add_board(2, 3, 20);
    EXPECT_FALSE(init_hvk_dsp_prg(2, 3, 4, error));
    EXPECT_EQ(error.code, 1255);
    // None of these numbers may leave anything behind on board 1, since configuration 9 has to
    // succeed on it further down.
    for (const int config : {-1, 0, 2, 3, 7, 16, 32}) {
        EXPECT_FALSE(init_hvk_dsp_prg(2, 1, config, error));
        EXPECT_EQ(error.code, 1253) << config;
    }
    EXPECT_FALSE(init_hvk_dsp_prg(2, 2, 42, error));
    EXPECT_EQ(error.code, 1253);
    // The refused number is nevertheless recorded on the board.
    EXPECT_EQ(varcpl[2][2].pt_hvk->hvk_config, 42);
    EXPECT_TRUE(init_hvk_dsp_prg(2, 1, 9, error));
    EXPECT_FALSE(init_hvk_dsp_prg(2, 1, 9, error));
    EXPECT_EQ(error.code, 1254);
}

TEST_F(dsp_programs, cut_a_processor_into_conferences) {
    add_board(2, 1, 36);
    // Cut 4 makes three circuits of ten. Program 1 starts at position 32, so the first circuit has
    // 32 to 41 and the second begins at 42, while position 63 goes with the first. The free
    // circuits of ten drop from 90 to 87.
    ASSERT_TRUE(init_hvk_dsp_conf_modular(2, 1, 1, 4, 0, error));
    EXPECT_EQ(layout(2, 1), "- 0:32/5:63/65 - - - - ");
    EXPECT_EQ(free_circuits(10), 87);

    // All positions of a circuit are its own, and the signalling goes with the first one.
    Circuit &first = pt_tabconfn[1];
    EXPECT_EQ(first.neqt, neqt(2, 1, 32));
    EXPECT_EQ(first.size, 10);
    EXPECT_EQ(tabneph[neqt(2, 1, 41)], &first);
    EXPECT_EQ(tabneph[neqt(2, 1, 42)], &pt_tabconfn[2]);
    EXPECT_EQ(tabneph[neqt(2, 1, 63)], &first);
    EXPECT_FALSE(pt_ocupconfn[1]);
    EXPECT_EQ(first_conference_circuit_on_dsp(2, 1, 1), 1);
    EXPECT_EQ(first_conference_circuit_on_dsp(2, 1, 0), 0);

    const struct {
        // In order: a program that is there already, two numbers outside 0 to 2, and two unknown
        // cuts. The last two use the free number 2, so that the cut is the only reason to refuse.
        int number, modular, code;
    } refused[] = {{1, 4, 1254}, {3, 4, 1255}, {-1, 4, 1255}, {2, 7, 1256}, {2, -1, 1256}};
    for (const auto &[number, modular, code] : refused) {
        EXPECT_FALSE(init_hvk_dsp_conf_modular(2, 1, number, modular, 0, error));
        EXPECT_EQ(error.code, code) << number << " " << modular;
    }

    // Voice guides reach into the positions of the second processor.
    add_board(2, 2, 36);
    ASSERT_TRUE(init_hvk_dsp_prg(2, 2, 8, error));
    // The voice guides of configuration 8 occupy positions 0 to 39 and conference program 1 needs
    // 32 to 63, so they collide at 32 to 39 although the second processor runs nothing.
    EXPECT_FALSE(init_hvk_dsp_conf_modular(2, 2, 1, 4, 0, error));
    EXPECT_EQ(error.code, 1254);
}

TEST_F(dsp_programs, leave_out_circuits_that_there_are_none_for) {
    currMaxConferenceCircuits = 1;
    add_board(2, 1, 36);
    // Cut 5 makes circuits of fifteen. The only circuit allowed takes positions 0 to 14, and
    // position 15, where the second would begin, stays without equipment. This is not an error.
    ASSERT_TRUE(init_hvk_dsp_conf_modular(2, 1, 0, 5, 0, error));
    EXPECT_NE(neqt(2, 1, 14), -1);
    EXPECT_EQ(neqt(2, 1, 15), -1);
    // No circuit is left at all, yet the call succeeds and the processor counts as running the
    // program, with no equipment at either end.
    ASSERT_TRUE(init_hvk_dsp_conf_modular(2, 1, 1, 5, 0, error));
    EXPECT_EQ(layout(2, 1), "0:0/4:31/64 0:32/none:63/none - - - - ");
}

TEST_F(dsp_programs, of_a_virtual_board_follow_the_board_it_stands_for) {
    board_config main_board;
    main_board.conf_n_nb = 5;  // two conferences of fifteen
    board_config virtual_board;
    virtual_board.asso_cryst = 1;
    virtual_board.asso_cpl = 0;
    add_board(1, 0, 668, main_board);
    add_board(1, 27, 645, virtual_board);
    ASSERT_TRUE(mem_create_hvk_prg(1, 27, true, error)) << error.code << " " << error.info;
    // Processor 1 holds the two circuits of fifteen and processor 3 one of thirty, hence 58 left
    // of 60 and 279 left of 280 below.
    EXPECT_EQ(layout(1, 27), "3:0/4:15/68 0:32/5:63/65 2:64/6:93/126 0:96/127:127/67 - - ");
    EXPECT_EQ(free_circuits(30), 279);
    EXPECT_EQ(free_circuits(15), 58);

    // Each member of these conferences is a station of its own.
    const int member = neqt(1, 27, 33);
    EXPECT_EQ(tabneph[member]->typterm, 12);

    // Undone when something fails, here the second of two layouts.
    EXPECT_FALSE(mem_create_hvk_prg(1, 27, true, error));
    EXPECT_EQ(error.code, 1254);
    ASSERT_TRUE(mem_delete_hvk_prg(1, 27, error));
    EXPECT_EQ(layout(1, 27), "- - - - - - ");
    EXPECT_EQ(free_circuits(30), 280);
    EXPECT_EQ(free_circuits(15), 60);
    EXPECT_EQ(tabneph[member], nullptr);
    EXPECT_EQ(varcpl[1][27].pt_hvk->pt_vg, nullptr);
}

TEST_F(dsp_programs, a_gateway_that_asks_for_no_conferences_gets_one_whole_circuit_and_gives_it_back) {
    board_config virtual_board;
    virtual_board.asso_cryst = 1;
    virtual_board.asso_cpl = 0;
    add_board(1, 0, 668);
    add_board(1, 27, 645, virtual_board);
    zdmg_cpl &gateway = *varcpl[1][0].pt_assoc;
    // With both values at zero the gateway's own setting decides, and the cut passed to the call
    // is not used.
    gateway.conference_number = gateway.conference_size = 0;
    const int circuits = free_circuits(30);
    ASSERT_TRUE(init_hvk_dsp_conf_modular(1, 27, 0, 4, 0, error));  // 4 would be three circuits of ten
    EXPECT_EQ(layout(1, 27), "- - - 0:96/127:127/67 - - ");
    EXPECT_EQ(free_circuits(30), circuits - 1);
    ASSERT_TRUE(mem_delete_hvk_prg(1, 27, error));
    EXPECT_EQ(free_circuits(30), circuits);
}

TEST_F(dsp_programs, of_a_virtual_board_are_undone_without_memory) {
    board_config virtual_board;
    virtual_board.asso_cryst = 1;
    virtual_board.asso_cpl = 0;
    add_board(1, 0, 668);
    add_board(1, 27, 645, virtual_board);
    const long grants = newtel_grants;
    // Enough for the layout to begin but not for all its stations, so it has to give back what it
    // had already taken.
    newtel_grants = 40;
    EXPECT_FALSE(mem_create_hvk_prg(1, 27, true, error));
    // Restored before the checks, so that the shortage does not reach later tests.
    newtel_grants = grants;
    EXPECT_EQ(error.code, 2660);  // no station for a member of the conference
    EXPECT_EQ(layout(1, 27), "- - - - - - ");
    EXPECT_EQ(free_circuits(30), 280);
}

}  // namespace

TEST_F(dsp_programs, conferences_come_with_the_layout_when_asked_and_go_one_by_one) {
    add_board(2, 1, hvk_board_with_languages);
    const int circuits = free_circuits(30);
    ASSERT_TRUE(init_hvk_dsp_prg(2, 1, 47, error, true));
    EXPECT_EQ(layout(2, 1), "- - 0:128/6:159/66 0:160/7:191/67 0:192/5:223/65 2:109/198:123/254 ");
    EXPECT_EQ(free_circuits(30), circuits - 3);
    // Processor 0 is idle and 5 detects tones. Both calls return true and change nothing, so only
    // the circuit of processor 3 comes back.
    for (const int dsp : {0, 3, 5}) EXPECT_TRUE(delete_Prg_CFN(2, 1, dsp, error));
    EXPECT_EQ(layout(2, 1), "- - 0:128/6:159/66 - 0:192/5:223/65 2:109/198:123/254 ");
    EXPECT_EQ(free_circuits(30), circuits - 2);
}

TEST_F(dsp_programs, stay_while_a_conference_runs_or_a_voice_guide_is_stored) {
    add_board(2, 1, hvk_board_with_languages);
    ASSERT_TRUE(init_hvk_dsp_prg(2, 1, 39, error, true));
    const std::string programs = layout(2, 1);
    // Conference program 1 runs on processor 3, which is why processor 2 reports no conference
    // while the deletion of 3 is refused.
    const int circuit = first_conference_circuit_on_dsp(2, 1, 1);
    pt_ocupconfn[circuit] = true;
    EXPECT_FALSE(HVK_Dsp_Active_Conf(2, 1, 2));
    EXPECT_FALSE(delete_Prg_CFN(2, 1, 3, error));
    EXPECT_FALSE(mem_delete_hvk_prg(2, 1, error));
    EXPECT_EQ(error.code, 1054);

    pt_ocupconfn[circuit] = false;
    // A single entry that is in use, far into the table, is enough to keep the programs.
    varcpl[2][1].pt_hvk->pt_vg->msg_state[5999] = 0x8000;
    EXPECT_FALSE(mem_delete_hvk_prg(2, 1, error));
    EXPECT_EQ(error.code, 1056);
    EXPECT_EQ(layout(2, 1), programs);

    // Looked up beforehand, so that the last check does not depend on tabeqt still leading to this
    // equipment. The deletion goes through although the voice guide is still stored.
    const int channel = neqt(2, 1, 0);
    delete_current_configuration(2, 1);
    EXPECT_EQ(layout(2, 1), "- - - - - - ");
    EXPECT_EQ(it1_local[channel], no_time_slot);
}

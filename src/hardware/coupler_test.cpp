/*
 * Builds boards of many types in an empty exchange and checks the tables that they leave behind. A
 * board is set up in steps: build() fills varcpl_rout and varcpl and reserves a range in tabeqt,
 * then a test adds terminals with init_resu_cpl or accesses with create_accesses, which rely on
 * that range. An entry of tabeqt leads to an equipment number, and this one indexes tabneph,
 * tabadrphy and it1_local. The tables are global, so each test has an empty_exchange of its own.
 */
#include "hardware/coupler.h"

#include <gtest/gtest.h>

#include "base/trace.h"
#include "hardware/boards/accesses.h"
#include "hardware/boards/board_country.h"
#include "hardware/boards/board_links.h"
#include "hardware/boards/it_channels.h"
#include "hardware/boards/pra_channels.h"
#include "hardware/equipment_numbers.h"
#include "hardware/test_exchange.h"

struct couplers : testing::Test {
    empty_exchange exchange;
    creation_error error;

    // Derives the kind from the board type, then runs the two steps in their order. When
    // ini_varcpl_rout refuses, ini_varcpl is not run, and `error` holds the code that a test can
    // look at.
    bool build(const board_config &board) {
        const int kind = cmip_krv3_board_type(static_cast<t_cmip_board>(board.cpl_type));
        return ini_varcpl_rout(board.crystal, board.coupler, board.cpl_type, kind, error) &&
               ini_varcpl(board, kind, error);
    }
    bool build(int crystal, int coupler, int type) {
        return build({.crystal = crystal, .coupler = coupler, .cpl_type = type});
    }
    static const coupleur_rout &place(int crystal, int coupler) { return varcpl_rout[crystal][coupler]; }
    // Reads the range of the board directly, without the checks of TradAdrPhysNeqt. The result is
    // an equipment number, or -1 for a terminal that has none.
    static int entry(int crystal, int coupler, int terminal) {
        return tabeqt[place(crystal, coupler).ind_eqt_cpl + terminal];
    }
};

TEST_F(couplers, a_board_of_analog_lines) {
    ASSERT_TRUE(build(1, 2, 2));
    const cpl_param &board = *varcpl[1][2].pt_param;
    EXPECT_EQ(board.last_term, 11);
    EXPECT_EQ(board.aux1_last, 67);
    // Phantom numbers lie above the terminals. The first two, currMaxEqt and currMaxEqt + 1,
    // belong to the CPU boards, as the next test shows, so the first other board gets currMaxEqt +
    // 2.
    EXPECT_EQ(place(1, 2).neqt_fantome, currMaxEqt + 2);
    EXPECT_EQ(TradAdrPhysNeqt(1, 2, 0, coupler_terminal), currMaxEqt + 2);
    EXPECT_EQ(TradAdrPhysNeqt(1, 2, 1, coupler_terminal), -1);
    EXPECT_EQ(entry(1, 2, 0), -1);
    EXPECT_EQ(entry(1, 2, 64), 1);  // auxiliary circuits come before the terminals
    EXPECT_EQ(tabneph[4]->typterm, auxiliary_circuit);

    ASSERT_TRUE(init_resu_cpl(1, 2, 0, getIND_END_TERM_Z(2), error));
    // Terminals 64 to 67 took the numbers 1 to 4, so terminal 0 has number 5 and terminal 23 has 5
    // + 23 = 28.
    EXPECT_EQ(TradAdrPhysNeqt(1, 2, 0, 23), 28);
    EXPECT_EQ(tabadrphy[28].terminal, 23);
    fill_it(1, 2, it_anal, 7);
    EXPECT_EQ(it1_local[entry(1, 2, 1)], 8);
    EXPECT_EQ(it1_local[entry(1, 2, 8)], no_time_slot);
    fill_it(1, 2, it_aux_z);
    EXPECT_EQ(it1_local[entry(1, 2, 66)], 19);
}

TEST_F(couplers, cpu_boards_have_fixed_numbers) {
    ASSERT_TRUE(build(0, 2, 9));
    EXPECT_FALSE(data_for_monitel.duplicated_cpu);
    ASSERT_TRUE(build(0, 9, 9));
    EXPECT_EQ(place(0, 2).neqt_fantome, currMaxEqt);
    EXPECT_EQ(place(0, 9).neqt_fantome, currMaxEqt + 1);
    EXPECT_TRUE(data_for_monitel.duplicated_cpu);
    // A refused board must leave its position free, or the tables would describe a board that was
    // not set up.
    EXPECT_FALSE(build(0, 3, 9));
    EXPECT_EQ(error.code, 2660);
    EXPECT_EQ(place(0, 3).type_cpl, CPL_LIBRE);
}

TEST_F(couplers, containers_carry_a_rack) {
    ASSERT_TRUE(build({.crystal = 3, .coupler = 4, .cpl_type = 51, .us_type = 22, .asso_cryst = 361}));
    ASSERT_TRUE(ini_k651_channels(3, 4, 22, error));
    EXPECT_NE(place(3, 4).neqt_fantome_sub, -1);
    // Numbers follow each other although the terminals do not: 127 and 145 are neighbours here,
    // and 125 is no terminal at all. They are reached through sub-address 1 only, so the same
    // terminal on sub-address 0 gives -1.
    const int first = TradAdrPhysNeqt(3, 4, 1, 127);
    EXPECT_EQ(TradAdrPhysNeqt(3, 4, 1, 145), first + 1);
    EXPECT_EQ(TradAdrPhysNeqt(3, 4, 1, 125), -1);
    EXPECT_EQ(TradAdrPhysNeqt(3, 4, 0, 127), -1);
    // Both are filled in by find_mig_board, which looks for the container that has the given
    // asso_cryst. Rack 3 and position 4 are compared as one number, 304.
    int crystal, coupler;
    ASSERT_TRUE(find_mig_board(361, crystal, coupler));
    EXPECT_EQ(crystal * 100 + coupler, 304);
    EXPECT_FALSE(find_mig_board(362, crystal, coupler));

    ASSERT_TRUE(build({.crystal = 3, .coupler = 5, .cpl_type = 27, .asso_cryst = 256}));
    EXPECT_EQ(place(3, 5).neqt_fantome_sub, -1);
    // The carried board 7 covers terminals 40 to 55. Terminal 41 is therefore position 41 - 40 = 1
    // of board 7, and the rack that the management sees is the asso_cryst of the container, 256,
    // not 3.
    varcpl[3][5].pt_rack->boards[7] = {.code = 32, .first = 40, .last = 55, .circuits = 16};
    const mao_address address = fill_mao_adrphy({3, 5, 1, 41});
    EXPECT_EQ(address.crystal, 256);
    EXPECT_EQ(address.coupler, 7);
    EXPECT_EQ(address.position, 1);
}

// Whatever a board puts into its range is found again at its address, and no board writes into another's.
TEST_F(couplers, ranges_cover_all_that_the_boards_use) {
    rack_table[3].rack_type = 29;
    int coupler = 0, crystal = 3;
    for (int type = 0; type < 700; ++type) {
        const int kind = cmip_krv3_board_type(static_cast<t_cmip_board>(type));
        // CPU boards are left out because a further one can be refused, as in the test above, and
        // a refusal would end this test.
        if (kind == 0 || kind == no_coupler_kind || kind == cpl_cpu) continue;
        // The country can change the auxiliary circuits, and with them the size of a range, so
        // each type is laid out for three countries.
        for (const int country : {5, 15, 19}) {
            const board_config board{
                .crystal = crystal, .coupler = coupler, .cpl_type = type, .country = country};
            ASSERT_TRUE(build(board) && create_accesses(board, kind, error)) << type << ' ' << error.code;
            const auto board_type = static_cast<t_cmip_board>(type);
            const bool has_lines =
                is_one_of(kind, {1, 4, 7, 16, 17, 19, 20, 23, 31, 32, 41, 42, 43, 44, 46, 58, 85});
            // The last terminal comes from a different source for each family. Boards without
            // lines get -1, which makes the range from 0 to -1 empty.
            const int last = kind == cpl_z    ? getIND_END_TERM_Z(board_type)
                             : has_lines      ? type_of_board(board_type).last_term
                             : kind == CPL_JQ ? getIND_END_TERM_JQ(board_type)
                                              : -1;
            ASSERT_TRUE(kind == CPL_JQ ? init_resu_jq(crystal, coupler, 0, last, error)
                                       : init_resu_cpl(crystal, coupler, 0, last, error));
            // Fills positions 0 to 27 of a rack, then goes on at position 0 of the next, so that
            // the boards lie side by side and a write past the end of a range would meet a
            // neighbour.
            if (++coupler == 28) {
                coupler = 0;
                ++crystal;
            }
        }
    }
    for (int neqt = 1; neqt <= last_terminal_neqt(); ++neqt) {
        if (tabneph[neqt] == nullptr) continue;
        const physical_address &at = tabadrphy[neqt];
        // Goes from number to address and back. The number found may differ from neqt, since
        // several numbers can share an address, so the addresses are compared below and not the
        // numbers.
        const int found = TradAdrPhysNeqt(at.crystal, at.coupler, at.sub_address, at.terminal);
        // Some boards have more accesses than terminals.
        const cpl_param *board = varcpl[at.crystal][at.coupler].pt_param;
        if (found < 0 && board != nullptr && at.terminal > board->last_term) continue;
        // A channel has the address of its access.
        const physical_address back = found < 0 ? released_address : tabadrphy[found];
        // A lookup that failed is compared as released_address, which keeps -1 from being used as
        // an index of tabadrphy.
        ASSERT_TRUE(back.crystal == at.crystal && back.coupler == at.coupler && back.terminal == at.terminal)
            << "board " << varcpl_rout[at.crystal][at.coupler].cpl_type << " terminal " << +at.terminal;
    }
    // Counts entries in use whose block is still marked free. Such an entry can only come from a
    // board that wrote outside the blocks reserved for it.
    int outside = 0;
    for (int entry = 0; entry <= tabeqt.highest(); ++entry)
        outside += tabeqt[entry] != -1 && tabeqt_free[entry / entries_per_block];
    EXPECT_EQ(outside, 0);
}

TEST_F(couplers, accesses_have_blocks_and_zones) {
    const board_config bra{.crystal = 1, .coupler = 1, .cpl_type = 639};
    ASSERT_TRUE(build(bra) && create_accesses(bra, cpl_bra, error));
    const int range = place(1, 1).ind_eqt_cpl;
    for (int terminal = 0; terminal < 4; ++terminal) {
        const it_spyd &access = tab_it_spyd[entry(1, 1, terminal)];
        // The blocks of the accesses follow the four terminals in the range of the board, nine
        // entries each: terminal 0 has its block at range + 4, terminal 3 at range + 31.
        EXPECT_EQ(access.itspyd_block, range + 4 + 9 * terminal);
        EXPECT_EQ(access.itspyd_kind, access_t0);
        EXPECT_EQ(access.itspyd_busy, 0);
    }

    const board_config rxve{.crystal = 1, .coupler = 2, .cpl_type = 110};
    ASSERT_TRUE(build(rxve) && create_accesses(rxve, 62, error));
    EXPECT_EQ(tab_it_spyd[entry(1, 2, 0)].itspyd_kind, access_mixed);
    EXPECT_EQ(tab_it_spyd[entry(1, 2, 8)].itspyd_kind, access_virtual);

    const board_config pra{.crystal = 1, .coupler = 3, .cpl_type = 53, .tbl_pramute = true};
    ASSERT_TRUE(build(pra) && create_accesses(pra, cpl_pra, error));
    // itspyd_block is an index into tabeqt, not an equipment number, hence the two steps through
    // tabeqt to reach a terminal. Entries 0 and 31 of the block lead to the same record.
    const int block = tab_it_spyd[entry(1, 3, 0)].itspyd_block;
    EXPECT_EQ(tabneph[tabeqt[block]], tabneph[tabeqt[block + 31]]);
    EXPECT_EQ(tab_it_spyd[entry(1, 3, 1)].itspyd_block, place(1, 3).ind_eqt_cpl + 4);
    // Works on the block that create_accesses has laid out, so it has to come after it.
    neqt_pra2_mute_affectation(1, 3);
    EXPECT_EQ(it1_local[tabeqt[block + 63]], 253);
    EXPECT_EQ(it1_local[tabeqt[block + 16]], no_time_slot);
}

TEST_F(couplers, mute_boards_lend_their_time_slots) {
    for (int coupler = 0; coupler < 8; ++coupler)
        ASSERT_TRUE(build({.crystal = 2, .coupler = coupler, .cpl_type = 104, .tbl_sigSS7 = coupler != 7}));
    // The trace is switched on for two calls only, as the text captured from stderr is compared to
    // the letter. The second call is refused because index 0 already has the SS7 board in its map.
    trace_state = 1;
    testing::internal::CaptureStderr();
    EXPECT_TRUE(affecte_tab_ss7(2, 0, 1, 2, 1));
    EXPECT_FALSE(affecte_tab_ss7(2, 0, 2, 2, 1));
    trace_state = 0;
    EXPECT_EQ(testing::internal::GetCapturedStderr(),
              "find_idx : index libre i= 0 \n"
              "PRA2/NPRAE ds table <tab_idx_pra_mute> i = 0 \n"
              "PRA7 ds table <map_par_mute>: idx= 0 ,j= 1\n");
    EXPECT_FALSE(affecte_tab_ss7(2, 0, 2, 2, 7));  // only one of them signals in SS7
    // There are six indices, 0 to 5. Board 0 holds the first and these five take the others, so
    // board 6 is refused until index 0 is cleared.
    for (int coupler = 1; coupler < 6; ++coupler) EXPECT_TRUE(affecte_tab_ss7(2, coupler, 1, 2, 1));
    EXPECT_FALSE(affecte_tab_ss7(2, 6, 1, 2, 1));
    EXPECT_TRUE(clear_idx(0) && clear_it(0, 1));
    EXPECT_TRUE(affecte_tab_ss7(2, 6, 1, 2, 1));
    // Index 6 and time slot 32 are the first values past their ranges. Both calls must fail for
    // the expression to be false.
    EXPECT_FALSE(clear_idx(6) || clear_it(0, 32));
}

TEST_F(couplers, boards_of_media_gateways_know_their_virtual_board) {
    rack_table[4].rack_type = 32;
    // This board names position 0 as its partner, and the board built there next must find it at
    // position 27.
    ASSERT_TRUE(build({.crystal = 4, .coupler = 27, .cpl_type = 645, .asso_cryst = 4, .asso_cpl = 0}));
    ASSERT_TRUE(build({.crystal = 4, .coupler = 0, .cpl_type = 668, .conf_n_nb = 5}));
    const zdmg_cpl &part = *varcpl[4][0].pt_assoc;
    EXPECT_EQ(part.associated_coupler, 27);
    // One setting gives both values: conf_n_nb 5 stands for number 2 and size 15, while 8 is
    // refused with code 1500.
    EXPECT_EQ(part.conference_number, 2);
    EXPECT_EQ(part.conference_size, 15);
    EXPECT_EQ(part.upd_lost, 15);
    EXPECT_FALSE(build({.crystal = 4, .coupler = 1, .cpl_type = 669, .conf_n_nb = 8}));
    EXPECT_EQ(error.code, 1500);
}

TEST_F(couplers, a_uq2_board_is_linked_to_the_coupler_before_it) {
    ASSERT_TRUE(build(0, 5, 10) && build(0, 7, 10) && build(2, 5, 10));
    ASSERT_TRUE(uq2_link_init(0, 5, 0, 4, error));
    const int phantom = data_for_monitel.neqt_uq2;
    EXPECT_EQ(phantom, currMaxNbCrist * 10 + currMaxEqt + 434);
    // The phantom has position 30, beyond the positions 0 to 27 that the test of the ranges fills.
    EXPECT_EQ(tabadrphy[phantom].coupler, 30);
    EXPECT_TRUE(uq2_link_init(0, 7, 0, 6, error));
    // The board at this position was built without trouble above. The failed link takes it away
    // again, which shows in its cpl_type.
    EXPECT_FALSE(uq2_link_init(2, 5, 2, 3, error));
    EXPECT_EQ(error.code, 2656);
    EXPECT_EQ(place(2, 5).cpl_type, no_board);
}

TEST_F(couplers, the_country_of_a_board) {
    ASSERT_TRUE(build({.crystal = 2, .coupler = 3, .cpl_type = 113, .country = 15}));
    EXPECT_EQ(get_board_country(2, 3), 15);
    EXPECT_EQ(varcpl[2][3].pt_param->aux2_last, 97);
    ASSERT_TRUE(build({.crystal = 2, .coupler = 4, .cpl_type = 57, .country = 5}));
    EXPECT_EQ(varcpl[2][4].pt_param->aux2_last, -1);

    // In Russia the auxiliary circuits of some boards have a second terminal.
    ASSERT_TRUE(build({.crystal = 2, .coupler = 5, .cpl_type = 11, .country = 19}));
    EXPECT_EQ(varcpl[2][5].pt_param->aux1_tab->circuits[0].second_terminal, 80);
    EXPECT_EQ(varcpl[2][5].pt_param->aux2_tab->circuits[7].second_terminal, 95);
    // A second terminal needs an entry of its own in the range, leading to an auxiliary circuit
    // like the first.
    EXPECT_EQ(tabneph[entry(2, 5, 95)]->typterm, auxiliary_circuit);
    ASSERT_TRUE(build({.crystal = 2, .coupler = 6, .cpl_type = 71, .country = 19}));
    EXPECT_EQ(varcpl[2][6].pt_param->aux1_tab->circuits[14].second_terminal, 93);
    EXPECT_EQ(entry(2, 6, 94), -1);
}

TEST_F(couplers, clock_sources_are_kept_in_order) {
    // The third argument is the rank, and lower ranks come first. Among equals the later one goes
    // in front, so coupler 3 precedes coupler 1, both with rank 5. Rank 255 is not entered at all.
    // The optional last argument is handed back by release_tab_cpl_sync, which returns 0 for an
    // unknown source.
    ini_tab_cpl_sync(1, 1, 5, 0, 7);
    ini_tab_cpl_sync(1, 2, 3, 0);
    ini_tab_cpl_sync(1, 3, 5, 0);
    ini_tab_cpl_sync(1, 4, 255, 0);
    EXPECT_EQ(tab_cpl_sync[0].coupler, 2);
    EXPECT_EQ(tab_cpl_sync[1].coupler, 3);
    EXPECT_EQ(tab_cpl_sync[2].coupler, 1);
    EXPECT_EQ(tab_cpl_sync[3].crystal, 255);
    EXPECT_EQ(release_tab_cpl_sync(1, 1, 0), 7);
    EXPECT_EQ(tab_cpl_sync[2].crystal, 255);
    EXPECT_EQ(release_tab_cpl_sync(9, 9, 9), 0);

    // These ranks go to the table of the rack, which holds six. Rank 220 finds it full and is
    // dropped, while rank 200 goes to the front and pushes out the last, coupler 5 with rank 215.
    for (int coupler = 0; coupler < 6; ++coupler) ini_tab_cpl_sync(3, coupler, 210 + coupler, 0);
    ini_tab_cpl_sync(3, 10, 220, 0);
    EXPECT_EQ(tab_dom_sync[3][5].coupler, 5);
    ini_tab_cpl_sync(3, 11, 200, 0);
    EXPECT_EQ(tab_dom_sync[3][0].coupler, 11);
    EXPECT_EQ(tab_dom_sync[3][5].coupler, 4);
}

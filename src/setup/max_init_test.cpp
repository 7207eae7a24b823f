/*
 * Runs the whole sizing step in a temporary root with a database connection and compares the
 * resulting globals with numbers worked out by hand. Each test writes its own config.mao,
 * hardware.mao or table rows, calls size(), and then looks at the globals or at the printed text.
 * The globals outlive a test, so an expectation is only meaningful after a call of size() in the
 * same test. Several tests sit just on both sides of a threshold, so a changed constant in the
 * computation shows up here.
 */
#include "check/maxima.h"

#include <gtest/gtest.h>

#include "base/remanent_memory.h"
#include "base/text.h"
#include "check/config_file.h"
#include "check/hardware_parameters.h"
#include "check/switches.h"
#include "schema/boards.h"
#include "schema/stations.h"
#include "setup/sizing.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

class installation : public testing::Test {
  protected:
    void SetUp() override { ASSERT_EQ(sqlConnect(".", "T414195556"), 0); }
    void TearDown() override {
        // trace is a global: left on, it would add output to the tests that follow.
        trace = false;
        sqlDisconnect();
    }
    // Returns what the step prints, which is the only trace of errors that do not stop it.
    std::string size() { return printed_by(max_conf_init); }
    temporary_root root;
};

TEST_F(installation, sizes_without_any_file) {
    const std::string printed = size();
    EXPECT_TRUE(printed.starts_with("ERROR 251 : FILE config.mao errno=2 open\n")) << printed;
    EXPECT_NE(printed.find("\n pb open tabjonc table \n"), printed.npos);
    EXPECT_EQ(root.read("/KRV3data/mao/config.mao").size(), 321u);
    EXPECT_EQ(currMaxStation, 8249);
    EXPECT_EQ(currMaxCustomer, 1000);
    // The sum of 8249 stations, 1000 customers, the fixed 733 and the 8150 pseudo members.
    EXPECT_EQ(currMaxUser, 18132);
    EXPECT_EQ(currMaxMember, 8150);
    EXPECT_EQ(currMaxNbCrist, 249);
    EXPECT_EQ(currMaxRealTrunk, 500);
    EXPECT_EQ(currMaxTrunk, 1000);
    EXPECT_EQ(currMaxSupmcdu, 1500);
    EXPECT_EQ(currMaxEqt, 31299 - 2490 - 975);
    EXPECT_TRUE(Presence_X25);
    EXPECT_EQ(currMaxJccObjects, 0);
}

TEST_F(installation, no_number_of_config_mao_is_too_large) {
    // Forty parameters of eight digits, each 99999999. The sizes must stop at the limit of a short
    // instead of overflowing, and no table may lack memory for them.
    root.write("/KRV3data/mao/config.mao", std::string(8 * 40, '9'));
    const std::string printed = size();
    EXPECT_EQ(printed.find("ERROR 4353"), printed.npos) << printed;
    for (int number :
         {currMaxSupmcdu, currMaxNetsetpbx, currMaxNetSupervisor, currMaxTermData, currMaxDemiCom})
        EXPECT_EQ(number, 32767);
    // Real trunks stop at 16383, and the total is twice that.
    EXPECT_EQ(currMaxTrunk, 32766);
}

TEST_F(installation, every_number_of_config_mao_may_be_zero) {
    root.write("/KRV3data/mao/config.mao", std::string(8 * 40, '0'));
    fault what;
    printed_by([&] { EXPECT_TRUE(run_guarded(max_conf_init, what)); });  // no table refuses its size
}

TEST_F(installation, a_file_without_the_supervised_numbers_allows_300) {
    // The supervised numbers are the 19th parameter. With 18 in the file it ends just before them,
    // which gives 300 and not the default of 1500; with 19 the file's own 1 counts.
    for (const auto &[parameters, supervised] : {std::pair{18, 300}, {19, 1}}) {
        std::string file;
        for (int n = 1; n <= parameters; ++n) file += "00000001";
        root.write("/KRV3data/mao/config.mao", file);
        size();
        EXPECT_EQ(currMaxSupmcdu, supervised);
        EXPECT_EQ(currMaxNetwork, 16) << "the next parameter has its default";
    }
}

TEST_F(installation, hardware_parameters_and_boards) {
    hardconf_table board;
    ASSERT_EQ(board.create_table(), 0);
    auto add_board = [&board, position = short{0}](short type) mutable {
        // The position lives in the lambda and grows with each call, so every board gets a number
        // of its own.
        board.clear_row();
        board.cpl_nb = ++position;
        board.cpl_type = type;
        ASSERT_EQ(board.insert_row(), 0);
    };
    add_board(127);
    // Several values are too large on purpose: 99999 customers are cut to 15000 and 35 conferences
    // to 20.
    root.write(
        "/KRV3data/mao/hardware.mao",
        "PARA_MAO 2 300\nPARA_MAO 5 1\nPARA_MAO 6 9\nPARA_MAO 18 99999\nPARA_MAO 19 10\nPARA_MAO 22 35\n");
    size();
    EXPECT_EQ(currMaxNbCrist, 249);  // IP boards alone
    EXPECT_EQ(currMaxStation, 300);
    EXPECT_EQ(currMaxCustomer, 15000);
    EXPECT_FALSE(Presence_X25);
    EXPECT_EQ(MaxSimultaneousBLF, 4);
    EXPECT_EQ(currMaxJccObjects, 20);

    // With boards other than IP ones the 10 declared shelves count: 10 + 3 - 1 = 12, raised to the
    // minimum of 19.
    for (int i = 0; i < 20; ++i) add_board(14);  // 36 trunks each
    add_board(644);                              // 16 trunks and 32 digital sets
    size();
    EXPECT_EQ(currMaxNbCrist, 19);
    EXPECT_EQ(currMaxRealTrunk, 20 * 36 + 16 + 60);
    // The 32 digital sets need only 32 + 32 + 2 * 254 = 572 links, so the number of users is
    // taken, without the pseudo members.
    EXPECT_EQ(currMaxJQLink, 300 + 15000 + 733);
    // 50 shelves and 15 in reserve, counted from 0.
    root.write("/KRV3data/mao/hardware.mao", "PARA_MAO 19 50\n");
    size();
    EXPECT_EQ(currMaxNbCrist, 64);

    // More digital sets than users: their links come in blocks of 254 stations.
    for (int i = 1; i < 40; ++i) add_board(644);
    // 459 is the first number of stations that needs a third block, as 459 + 303 is exactly 3 *
    // 254. The 40 boards carry 32 sets each, and 6 / 5 is the reserve of a fifth.
    for (const auto &[stations, blocks] : {std::pair{458, 2}, {459, 3}}) {
        root.write("/KRV3data/mao/hardware.mao", formatted("PARA_MAO 2 %d\nPARA_MAO 18 0\n", stations));
        size();
        EXPECT_EQ(currMaxJQLink, (40 * 32 + 32 + blocks * 254) * 6 / 5) << stations;
    }

    poste_table station;
    ASSERT_EQ(station.create_table(), 0);
    station.clear_row();
    station.nulog = 4000;
    ASSERT_EQ(station.insert_row(), 0);
    // The extremes of int check that limits are applied before any arithmetic. The station
    // numbered 4000 must win over the 300 declared.
    root.write(
        "/KRV3data/mao/hardware.mao",
        "PARA_MAO 2 300\nPARA_MAO 22 -5\nPARA_MAO 1 1\nPARA_MAO 3 2000000000\nPARA_MAO 19 -2147483648\n");
    size();
    EXPECT_EQ(currMaxStation, 4000);
    EXPECT_EQ(currMaxJccObjects, 0);
    EXPECT_EQ(currMaxTrunk, 32766);
}

TEST_F(installation, many_data_terminals_do_not_all_talk_at_a_time) {
    // The defaults give 1303 for 7000 stations, 500 trunks and 3 * 512 for the S0 buses, together
    // 3339. The terminals add 100, 80.8 and 240, with the fraction cut off.
    for (const auto &[data_terminals, contexts] : {std::pair{100, 3439}, {101, 3419}, {300, 3579}}) {
        cfgFile config;
        ASSERT_EQ(config.createFile(), 0);
        ASSERT_EQ(config.writeParam(config_data_terminals, data_terminals), 0);
        size();
        EXPECT_EQ(currMaxDemiCom, contexts) << data_terminals;
    }
}

TEST_F(installation, more_than_1001_entities_get_all_the_room) {
    for (const auto &[configured, entities] : {std::pair{1001, 1001}, {1002, 4001}}) {
        cfgFile config;
        ASSERT_EQ(config.createFile(), 0);
        ASSERT_EQ(config.writeParam(config_entities, configured), 0);
        size();
        EXPECT_EQ(currMaxEntity, entities) << configured;
    }
}

TEST_F(installation, tables_in_their_order) {
    trace = true;
    std::string printed = size();
    // Drops the text before each hit, so the lines must come in the given order. The hit itself
    // stays, so the newline that ends one line may also begin the next.
    const auto follows = [&printed](const char *line) {
        const std::size_t at = printed.find(line);
        if (at == printed.npos) return false;
        printed.erase(0, at);
        return true;
    };
    for (const char *line :
         {"Remanent size (Kb)\t\t:-1\n", "\n\tHalf-com. contexts\t\t\t: ", "\nvarcpl.init\n",
          "\nhow_many_QEV_JQ_in_init.init\n", "\nDECT network t_dect_handset.init\n",
          "\nvter_enfi.init\nMAX_NB_JONCT = 1000\nreseaux.init\nMAX_NB_EQT = 31169\n",
          "\nDirect_Number.init\ntab_atm_cnx.init - size = 80\ntab_atm_party.init - size = 0\n",
          "\ntab_atm_lp_sig.init - size = 20\n", "\ntab_pnni_info.init - size = 9920\n",
          "\natm_lane_filter_table.init - size = 0\ntabnet_tradid.init\n", "\nx25cmd init\n",
          "\npt_table_r2signal.init - size = 40 * 1000\n",
          "\ntab_wkp_ip.init\nWKPIP MAC HASH Boundariesinit\n"})
        EXPECT_TRUE(follows(line)) << line;
}

TEST_F(installation, a_lack_of_memory_ends_its_group) {
    // The count is global, so it is set back right after the call; otherwise later tests would run
    // out of memory too.
    newtel_grants = 6;  // the first DECT table has the last of it
    const std::string printed = size();
    newtel_grants = LONG_MAX;
    for (const char *name : {"dect_link_index", "tab_ctm_data", "remote_sets_tab", "vter_enfi"})
        EXPECT_NE(printed.find("ERROR 4353 : LACK OF MEMORY, Table No -01 , pointer=" + std::string(name)),
                  printed.npos)
            << name;
    EXPECT_EQ(printed.find("reseaux"), printed.npos);
}

}  // namespace

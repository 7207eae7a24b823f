// The steps that load what concerns the whole exchange.
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>

#include "attendant/voice_mail_servers.h"
#include "base/fixed_file.h"
#include "base/host_path.h"
#include "check/country_tables.h"
#include "check/dimensions.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/scrambler.h"
#include "check/system_options.h"
#include "check/system_variables.h"
#include "check/versions.h"
#include "features/voice_mail.h"
#include "hardware/equipment.h"
#include "schema/system.h"
#include "setup/connection.h"
#include "setup/reboot_options.h"
#include "setup/start_values.h"
#include "support/printed.h"
#include "support/temporary_root.h"

namespace {

// Each test gets its own temporary root, and the globals it shares with the other tests are partly
// put back by TearDown: the connection, systemOption and data_for_monitel. Other globals the tests
// write, such as the maxima, are not restored there, so a test has to set those it depends on.
class system_data : public testing::Test {
  protected:
    // Runs after each test, also after those that never called fill and so opened no connection
    // through it.
    void TearDown() override {
        sqlDisconnect();
        // The options outlive a test: numeric_options ends with 155 and 235 set, reboot_options
        // with 188.
        std::fill(systemOption.begin(), systemOption.end(), 0);
        data_for_monitel = {};
    }
    // Makes the table from Table's own definition and inserts one row for each function given. An
    // ASSERT that fails in here leaves only fill; the calling test still goes on.
    template <class Table>
    void fill(std::initializer_list<std::function<void(Table &)>> rows) {
        // One object serves all rows, so it is cleared before each setter; otherwise a field that
        // a setter leaves alone would carry the previous row's value.
        Table row;
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        ASSERT_EQ(row.create_table(), 0);
        for (const auto &set : rows) {
            row.clear_row();
            set(row);
            ASSERT_EQ(row.insert_row(), 0);
        }
        // The rows are committed before the test turns to the loader that reads them.
        sql1("COMMIT WORK;");
    }
    temporary_root root;
};

TEST_F(system_data, numeric_options) {
    const auto option = [](int instance, int value) {
        return [=](sysopt_table &row) {
            row.instance = static_cast<short>(instance);
            row.value = static_cast<short>(value);
        };
    };
    // Instances 1200 and -1 are refused, each reported with its instance as info3. The others are
    // taken, but not all with their own value: 5 keeps -3, 185 is given 7 and ends at 0, 260 is
    // given 0 and ends at 2.
    fill<sysopt_table>(
        {option(5, -3), option(185, 7), option(260, 0), option(999, 1), option(1200, 1), option(-1, 1)});
    EXPECT_EQ(printed_by(sysopt),
              "ERROR 2656 : DATA INCONSISTENCY SYSOPT info3=1200\n"
              "ERROR 2656 : DATA INCONSISTENCY SYSOPT info3=-1\n");
    EXPECT_EQ(systemOption[5], -3);
    EXPECT_EQ(systemOption[185], 0);
    EXPECT_EQ(systemOption[260], 2);
    EXPECT_EQ(systemOption[999], 1);

    // Option 235 needs option 155: end_initrem is silent while 235 is 0, reports 235 when it is
    // set alone, and is silent again once 155 is set too.
    EXPECT_EQ(printed_by(end_initrem), "");
    systemOption[235] = 1;
    EXPECT_EQ(printed_by(end_initrem), "ERROR 2656 : DATA INCONSISTENCY SYSOPT info3=235\n");
    systemOption[155] = 1;
    EXPECT_EQ(printed_by(end_initrem), "");
}

TEST_F(system_data, text_option) {
    const auto option = [](int instance, int group, int type, const char *value) {
        return [=](sysstropt_table &row) {
            row.instance = static_cast<short>(instance);
            row.group = static_cast<short>(group);
            row.type = static_cast<short>(type);
            row.max_len = 3;
            row.value = value;
        };
    };
    // With type 5 all 41 characters are kept although max_len is 3. The two rows give three
    // reports, info3 being 0, 3 and -3.
    const std::string longest(41, 'x');
    fill<sysstropt_table>({option(0, 30, 5, longest.c_str()), option(3, 1, 9, "")});
    EXPECT_EQ(printed_by(ini_sysstropt),
              "ERROR 2656 : DATA INCONSISTENCY SYSSTROPT info3=0\n"
              "ERROR 2656 : DATA INCONSISTENCY SYSSTROPT info3=3\n"
              "ERROR 2656 : DATA INCONSISTENCY SYSSTROPT info3=-3\n");
    ASSERT_NE(systemStrOption, nullptr);
    EXPECT_EQ(reinterpret_cast<const char *>(systemStrOption->value.begin()), longest);

    // With type 4 the same row is held as digits, not characters: '3' arrives as the number 3 at
    // index 2, and the '4' after it is cut off by max_len.
    sql1("UPDATE SYSSTROPT SET type = 4, value = '12345' WHERE instance = 0;");
    printed_by(ini_sysstropt);
    EXPECT_EQ(systemStrOption->value[2], 3);
    EXPECT_EQ(systemStrOption->value[3], 0);  // no longer than max_len
}

TEST_F(system_data, general_data) {
    // These maxima are limits for the load below: with 16 networks, network number 16 is already
    // reported as inconsistent.
    currMaxNetwork = 16;
    currMaxDispLang = 4;
    currMaxEntity = 2;
    // DONGES.dat is not there yet, so opening it fails with errno 2.
    EXPECT_EQ(printed_by(inivarges), "ERROR 251 : FILE No 276  errno=2 open\n");
    EXPECT_EQ(syst_opt_byte_26, 16);

    // The first argument of put is a byte offset in the record, and a list fills consecutive
    // places: node 100 lies at 820 and network 16 at 822.
    fixed_record file(1172);
    file.put<std::uint8_t>(1, 0x82);
    file.put<std::uint8_t>(75, 0xFF);
    file.put<std::uint8_t>(76, 3);
    file.put<std::int32_t>(816, 14);
    file.put<std::int16_t>(820, {std::int16_t{100}, std::int16_t{16}});
    file.put<std::int16_t>(826, {std::int16_t{9}, std::int16_t{5}, std::int16_t{1}});
    file.put<std::uint8_t>(1141, 7);
    root.write("DONGES.dat", std::string(file.bytes()));
    // Set before the load, because the third expected message depends on the machine type.
    data_for_monitel.machine_type = machine_nt;
    EXPECT_EQ(printed_by(inivarges),
              "ERROR 4351 : DATA INCONSISTENCY, Table No 276 , Node Number=100 100 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table No 276 , Network Number=16 16 \n"
              "ERROR 2699 : NT INCOMPATIBILITY, Table No 276 , cause=V24-Wake-Up not allowed \n");
    EXPECT_TRUE(DA_one_line && system_ars.on && !system_ars.bit_1 && !un_rappel);
    // The node number is stored although it was reported above.
    EXPECT_EQ(site_noeud, 100);
    EXPECT_EQ(v24_rev, 0xFF);
    EXPECT_EQ(pn_affaib, 0);
    EXPECT_EQ(usaglang[0].language, 9);
    // The values written after the 9 are 5 and 1, yet the display language ends at 0.
    EXPECT_EQ(usaglang[0].display_language, 0);
    EXPECT_EQ(syst_opt_direct_seizure_trunk_digits, 7);

    // A file of one byte opens but is too short, which is no system error: hence "read" with errno
    // 0. Only the beginning of the output is compared, as more messages may follow.
    root.write("DONGES.dat", "\x04");
    EXPECT_TRUE(printed_by(inivarges).starts_with("ERROR 251 : FILE No 276  errno=0 read\n"));
    EXPECT_TRUE(un_rappel);
    // The 100 of the previous load must not survive a failed one.
    EXPECT_EQ(site_noeud, 0);

    fixed_record extension(112);
    extension.put<std::uint8_t>(55, {std::uint8_t{1}, std::uint8_t{2}});
    extension.put<std::uint8_t>(107, 9);
    const std::string bytes(extension.bytes());
    // One byte fewer than the 112 of the record is enough to be refused.
    root.write("DONGES2.dat", bytes.substr(1));
    EXPECT_EQ(printed_by(inivargext), "ERROR 251 : FILE No 276  errno=0 read\n");
    root.write("DONGES2.dat", bytes);
    EXPECT_EQ(printed_by(inivargext), "");
    // The neighbouring bytes 1 and 2 at offset 55 arrive exchanged, 2 first.
    EXPECT_EQ(tb_prio_pcot[0][0], 2);
    EXPECT_EQ(tb_prio_pcot[0][1], 1);
    EXPECT_EQ(tb_prio_pcot[0][4], -1);
    EXPECT_EQ(tb_prio_pcot[18][4], 9);
    EXPECT_EQ(tb_prio_pcot.highest(), 27);
}

TEST_F(system_data, versions) {
    EXPECT_EQ(printed_by(read_software_version), "ERROR 251 : FILE version.txt errno=2 open\n");
    // Without files the releases fall back to fixed values: 1536 is 6 * 256, and 256 is 1 * 256.
    set_server_version();
    EXPECT_EQ(cs_version.release, 1536);
    EXPECT_EQ(cs_version.identity, "Unknown");
    EXPECT_EQ(prs_version.release, 256);

    // The name is cut to 15 characters, its last one a blank. R5.1 becomes 5 * 256 + 1 = 1281, and
    // the identity joins the delivery, patch and dynamic numbers with dots.
    root.write("/KRV3data/mao/version.txt", "A name that is too long\nR5.1\nR7.2\n");
    root.write("/KRV3bin/descript/deliv_id", "first\nDELIVERY B1.2\n");
    root.write("/KRV3bin/descript/patch_id", "12\n");
    root.write("/KRV3bin/descript/dyn_id", "3\n");
    EXPECT_EQ(printed_by(read_software_version), "");
    set_server_version();
    EXPECT_EQ(Software_Version_Name, "A name that is ");
    EXPECT_EQ(cs_version.release, 5 * 256 + 1);
    EXPECT_EQ(cs_version.identity, "B1.2.12.3");

    root.write("/KRV3data/mao/version.txt", "R5.0");
    // A patch of 0 is left out of the identity, so B1.2 is followed directly by the 3 of dyn_id.
    root.write("/KRV3bin/descript/patch_id", "0");
    set_server_version();
    EXPECT_EQ(cs_version.release, 5 * 256);
    EXPECT_EQ(cs_version.identity, "B1.2.3");

    // The identity stops at 67 characters however long its parts are.
    root.write("/KRV3bin/descript/dyn_id", std::string(100, '3'));
    set_server_version();
    EXPECT_EQ(cs_version.identity.size(), 67);
}

TEST_F(system_data, reboot_options) {
    ASSERT_TRUE(varcpl_rout.allocate(0, 1));
    printed_by(sysopt);  // there is no such table
    Presence_X25 = false;
    SCSWorking = true;
    EXPECT_EQ(printed_by(cre_file_reboot_options), "");
    EXPECT_EQ(root.read("/KRV3dyn/tmp/option.init"),
              "HOTEL\nKTXA\nEACCSRV\nACDV2\nATM\nDECT\nLINF_IP\nSNMP\nIGK\nCSTA\nSIPM\n");

    // What only a table could tell that was not read stays as it is; a board that was found is there.
    SCSWorking = false;
    // The board must bring in UQ2 and UVRA although the file already exists and lacks them.
    varcpl_rout[1][28].cpl_type = 45;
    systemOption[188] = 1;
    cre_file_reboot_options();
    EXPECT_EQ(root.read("/KRV3dyn/tmp/option.init"),
              "HOTEL\nUQ2\nUVRA\nKTXA\nEACCSRV\nACDV2\nATM\nDECT\nLINF_IP\nSNMP\nIGK\nCSTA\nSIPM\n");

    // The previous file is an input too: while it exists, lines that were absent from it, such as
    // NOTSCS, NMDW273I and CACSYNCH, stay absent. Once it is removed they are written.
    std::filesystem::remove(host_path("/KRV3dyn/tmp/option.init"));
    cre_file_reboot_options();
    EXPECT_EQ(root.read("/KRV3dyn/tmp/option.init"),
              "HOTEL\nUQ2\nUVRA\nNOTSCS\nKTXA\nEACCSRV\nACDV2\nATM\nDECT\nLINF_IP\nSNMP\nIGK\nCSTA\nSIPM\n"
              "NMDW273I\nCACSYNCH\n");

    // So does the portal of a voice mail whose server's address was not found.
    voice_mail_record mail{};
    sym_dwm = &mail;
    // Sets the type and status, rewrites the file and tells whether it holds the OWU line. Since
    // each rewrite builds on the file before it, the order of the calls below matters.
    const auto starts_portal = [&](std::uint8_t type, std::uint8_t status) {
        mail.type = type;
        owu_status = status;
        cre_file_reboot_options();
        return root.read("/KRV3dyn/tmp/option.init").find("OWU\n") != std::string::npos;
    };
    EXPECT_TRUE(starts_portal(voice_mail_embedded, owu_here));
    // The status owu_none keeps what the previous call wrote, here the line.
    EXPECT_TRUE(starts_portal(voice_mail_embedded, owu_none));
    EXPECT_FALSE(starts_portal(voice_mail_embedded, owu_elsewhere));
    // Puts the line back, so that the next call shows the voice mail's type removing it.
    EXPECT_TRUE(starts_portal(voice_mail_embedded, owu_here));
    EXPECT_FALSE(starts_portal(voice_mail_octel, owu_none));
    // `mail` is a local of this test, so the global must not go on pointing to it.
    sym_dwm = nullptr;
}

TEST_F(system_data, time_zone) {
    unsetenv("TZ");
    set_TZ();
    EXPECT_EQ(remanent_tz, "TZ=GMT");
    // A variable that is set but empty is kept as it is; only a missing one becomes GMT.
    setenv("TZ", "", 1);
    set_TZ();
    EXPECT_EQ(remanent_tz, "TZ=");
    setenv("TZ", std::string(120, 'x').c_str(), 1);
    set_TZ();
    // The limit counts the "TZ=" as well, which leaves 97 of the 120 characters.
    EXPECT_EQ(remanent_tz.size(), 100u);
    // The environment belongs to the whole process and TearDown does not restore it.
    unsetenv("TZ");
}

TEST_F(system_data, machine_type_and_phantoms) {
    root.write("/etc/bootinfo", "machine_type:81\n");
    init_cpu_uq1();
    EXPECT_EQ(data_for_monitel.machine_type, 81);
    EXPECT_EQ(data_for_monitel.neqt_uq2, -1);

    ini_term();
    EXPECT_EQ(term_resu.etat, 255);
    EXPECT_EQ(term_cbwf.typterm, 88);

    // With currMaxEqt at 5 the first call takes number 1 and the fourth is expected to find none
    // left. tabneph needs room for the numbers handed out.
    currMaxEqt = 5;
    ASSERT_TRUE(tabneph.allocate(0, 9));
    EXPECT_EQ(printed_by(inivisio), "");
    EXPECT_EQ(neqt_phant_visio, 1);
    EXPECT_EQ(tabneph[1]->typterm, 28);
    inivisio();
    inivisio();
    EXPECT_EQ(printed_by(inivisio),
              "ERROR 4353 : LACK OF MEMORY, Table No -01 , function=inivisio neqt_phant_visio \n"
              "ERROR 2660 : NO MORE RESSOURCE AVAILABLE 0 0 -1\n");
}

TEST_F(system_data, cyclic_tests_begin_with_their_periods) {
    currMaxNbCrist = last_crystal;
    // No expected value is 99, so a place that ini_var_rema leaves untouched shows up.
    std::ranges::fill(TstCyclCoupl, 99);
    std::ranges::fill(TstCyclVG, 99);
    printed_by(ini_var_rema);
    // Indices 0 to 249 are the places, all 0, and 250 to 499 the periods: 10 each, except 3 for
    // the first crystal. The last three are single values.
    std::vector<std::uint8_t> boards(503);  // a place and a period for each crystal, and three more
    std::fill(boards.begin() + 250, boards.end(), 10);
    boards[250] = 3;
    boards[500] = 30;
    boards[501] = 5;
    boards[502] = 1;
    EXPECT_EQ(std::vector(TstCyclCoupl.begin(), TstCyclCoupl.end()), boards);
    EXPECT_EQ(std::vector(TstCyclAux.begin(), TstCyclAux.end()),
              (std::vector<std::uint8_t>{0, 0, 0, 0, 0, 0, 0, 0, 0, 180, 30, 10}));
    EXPECT_EQ(TstCyclVG[0], 0);
    // One zero for each of the 250 crystals, counted from index 8 on.
    EXPECT_EQ(std::count(TstCyclVG.begin() + 8, TstCyclVG.end(), 0), 250);
}

TEST(country_tables, tones_and_guides) {
    EXPECT_TRUE(TableMngr::is_country_implemented(france));
    // The unary plus turns the enumerators into int, so that the list has one element type. The
    // values -1 and number_of_countries lie just outside the two ends.
    for (const int without_tones : {-1, +generic, +out_of_use_20, number_of_countries}) {
        EXPECT_FALSE(TableMngr::is_country_implemented(without_tones));
        EXPECT_TRUE(TableMngr::get_tone_table(without_tones).empty());
    }
    EXPECT_EQ(TableMngr::get_tone_table(united_states)[1].teta, 20);
    EXPECT_EQ(TableMngr::ct[united_states], "US USA");
    EXPECT_EQ(TableMngr::ct[cote_d_ivoire], "CI COTE_D_IVOIRE");

    ASSERT_TRUE(pt_param_country.allocate(1, 99));
    init_multi_country(1);
    EXPECT_EQ(pt_param_country[1].links[2257].type, 6);
    // Country 2 was not asked for and stays empty.
    EXPECT_EQ(pt_param_country[2].tones[0].type, 0);
}

TEST(scrambler, gives_back_what_it_took) {
    unsigned char block[5] = {1, 2, 3, 4, 5};
    cryptData(block, 5);
    // The xor of a byte before and after gives its key byte; bytes 0 and 4 share one, so the key
    // is four bytes long.
    EXPECT_EQ(block[0] ^ 1, block[4] ^ 5);  // the fifth byte begins the key again
    EXPECT_NE(block[0], 1);
    decryptData(block, 5);
    EXPECT_EQ(block[4], 5);

    std::string text = "0123456789 a-9876543210 ";
    cryptString(text);
    EXPECT_NE(text[1], '1');
    // Digits change, while the blank, the letter and the dash between them stay as they are.
    EXPECT_EQ(text.substr(10, 3), " a-");
    decryptString(text);
    EXPECT_EQ(text, "0123456789 a-9876543210 ");
}

}  // namespace

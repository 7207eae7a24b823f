/*
 * Checks how DECT identities are read and written, how the park is worked out, and how the load
 * steps turn database rows into the global records. The steps write to global objects, so a test
 * sets up what it reads and compares those objects afterwards. The loading test inserts all its
 * rows first, runs the steps in an order where the identities of OKW_SYS are there before PARI is
 * read, and then compares record by record.
 */
#include "hardware/dect/dect_system.h"

#include <gtest/gtest.h>

#include "check/maxima.h"
#include "support/printed.h"
#include "support/test_database.h"

TEST(dect_system, identities_are_written_in_octal) {
    // Ten digits give octal 10, which is 8; doubled it is 16, and bit 2 of the final 4 adds the
    // lowest bit: 17, or 0x11.
    EXPECT_EQ(cvt_pari_octal_to_long("00000000104"), 0x11u);
    EXPECT_EQ(cvt_pari_octal_to_long("0000000010"), 0x10u);  // the last character is missing
    // The round trip covers all 31 bits set, a mixed pattern, and the lowest bit alone, which
    // lives only in the last character.
    for (const t_pari pari : {0x7FFFFFFFu, 0x12345678u, 1u})
        EXPECT_EQ(cvt_pari_octal_to_long(cvt_pari_long_to_octal(pari).c_str()), pari);
}

// The expected park is the smallest identity of the row that is not 0, and the length counts the
// leading bits that all of them share. 0x41 and 0x40 differ in the last of 31 bits, so 30 remain;
// 0x1000 differs from the others at bit 12, which leaves the 18 bits above it.
TEST(dect_system, the_park_takes_in_every_identity) {
    const struct {
        t_pari first, second, okw, park;
        int length;
    } cases[] = {
        {0, 0, 0, 0, 0}, {0x40, 0, 0, 0x40, 31}, {0x41, 0x40, 0, 0x40, 30}, {0x41, 0x43, 0x1000, 0x41, 18}};
    for (const auto &[first, second, okw, park, length] : cases) {
        // Slots 0 and 7 are the two ends of the table, and each row overwrites both, so nothing of
        // the row before counts.
        oxq_gen_param.paris[0].pari = first;
        oxq_gen_param.paris[7].pari = second;
        okw_gen_param.pari = okw;
        construct_subscription_park();
        EXPECT_EQ(oxq_gen_param.park, park);
        EXPECT_EQ(oxq_gen_param.park_length, length) << first;
        // Empty slots hold 0, yet 0 must not be found as an identity.
        EXPECT_FALSE(IsOxqPari(0));
    }
}

// The third column says how often 256 is halved: 8 times gives 1, where the 3 of the loading test
// gives 32.
TEST(dect_system, the_smallest_location_area_has_one_coupler) {
    test_database database{"OKW_SYS"};
    database.run("INSERT INTO OKW_SYS VALUES (1, '00000000104', 8, 6, 1)");
    ini_okw_sys();
    EXPECT_EQ(okw_gen_param.area_size, 1);
}

// The whole of each record, from rows whose columns differ.
TEST(dect_system, is_loaded_column_by_column) {
    test_database database{"TAB_DECT", "OXQ_SYS", "OKW_SYS",  "PARI",     "CARRIER",
                           "ECHO",     "CAMPUS",  "HO_PARAM", "AUDIODECT"};
    // Where the range of a column allows it, its value is its own position in the row, so two
    // swapped columns show up as wrong numbers.
    database.run(
        "INSERT INTO TAB_DECT VALUES (1, 2, 3, 4, 5, 0, 1, 8, 9, 'abcd', 2, 12, 13, 14, 0, 16, '4021', 18, "
        "19)");
    database.run("INSERT INTO OXQ_SYS VALUES (1, 1, 25, 4, 5, 2)");
    database.run("INSERT INTO OKW_SYS VALUES (1, '00000000104', 3, 6, 1)");
    // Slot 7 is inserted before slot 0, so the slot has to come from the first column and not from
    // the order of the rows.
    database.run("INSERT INTO PARI VALUES (7, '00000000204', 2, 0)");
    database.run("INSERT INTO PARI VALUES (0, '00000000304', 6, 1)");
    database.run("INSERT INTO CAMPUS VALUES (300, 2, 3)");
    database.run(
        "INSERT INTO HO_PARAM VALUES (0, 1, 2, 3, 4, 5, 6, 7, 8, 9, -10, -11, -12, -13, 14, 15, 16, 17, 18)");
    database.run("INSERT INTO AUDIODECT VALUES (12, -12, 12, 3, -4)");
    // Each type has just one carrier switched on, carrier 0 for type 0 and carrier 1 for type 1,
    // so mixing up the types would fail.
    for (int carrier = 0; carrier < 10; ++carrier)
        for (const int type : {0, 1})
            database.run("INSERT INTO CARRIER VALUES (?, ?, ?)", {carrier, type, carrier == type ? 1 : 0});
    // Row 0 sets no flag column and shows the base value 16. Rows 1 to 3 set one each, which adds
    // 1, 2 and 12.
    for (int type = 0; type < 4; ++type)
        database.run("INSERT INTO ECHO VALUES (?, ?, ?, 0, ?, 0, 0, 0, ?)",
                     {type, type == 1, type == 2, type == 3, 20 + type});
    currMaxNbCrist = 25;
    // The identities differ between PARI and OKW_SYS, so ini_pari has no duplicate to report and
    // nothing may be printed.
    EXPECT_EQ(printed_by([] {
                  for (const auto step : {ini_tab_dect, ini_okw_sys, ini_oxq_sys, ini_pari, ini_carrier,
                                          ini_echo, ini_campus, ini_ho_param, ini_audiodect_paths})
                      step();
              }),
              "");

    const dect_general_data &d = dect_gen_param;
    // The unary plus turns the 8-bit fields into int, so that a failure prints numbers and not
    // characters.
    EXPECT_EQ(std::tuple(+d.radio_base, +d.max_nb_resub, +d.routing_tone, +d.pli_reseau, +d.echo_cancel,
                         d.prolonged_preamble, +d.channel_in_part_rel, +d.shell_garbage_thresh,
                         +d.security_max_level, +d.station_base, +d.ppp_level, d.tmp_shell_verif),
              std::tuple(2, 3, 4, 5, 0, true, 8, 9, 2, 12, 13, 14));
    EXPECT_EQ(
        std::tuple(std::string(d.ac_system.begin(), d.ac_system.end()), d.flg_master_node, +d.pli_campus,
                   conv_mcdu_en_char(d.default_shell), +d.vorp_home_pref, +d.ip_base_type),
        std::tuple("abcd", false, 16, "4021", 18, 19));

    const oxq_system &oxq = oxq_gen_param;
    EXPECT_EQ(std::tuple(oxq.intercryst_hand, +oxq.dect_cryst_sync, +oxq.ext_ho, +oxq.bs_busy_trigger,
                         +oxq.nb_pari, +oxq.capabilities[4], +oxq.handover_capabilities),
              std::tuple(true, 25, 4, 5, 2, 206, 6));
    const auto &[pari, default_handover, area_size, shift] = oxq.paris[7];
    EXPECT_EQ(std::tuple(pari, default_handover, +area_size, +shift), std::tuple(0x21u, false, 16, 4));
    EXPECT_EQ(std::tuple(oxq.paris[0].pari, +oxq.paris[0].area_size), std::tuple(0x31u, 1));
    // The smallest identity is the one from OKW_SYS, so the park covers the digital lines too.
    EXPECT_EQ(oxq.park, 0x11u);
    EXPECT_TRUE(oxq.carriers[0] && !oxq.carriers[1]);

    const okw_system &okw = okw_gen_param;
    EXPECT_EQ(std::tuple(okw.pari, okw.default_handover, okw.area_size, +okw.localisation_shift,
                         +okw.bs_busy_trigger),
              std::tuple(0x11u, true, 32, 5, 6));
    EXPECT_TRUE(okw.carriers[1] && !okw.carriers[0]);

    const std::pair<int, int> cancellers[] = {{16, 20}, {17, 21}, {18, 22}, {28, 23}};
    for (int type = 0; type < 4; ++type)
        EXPECT_EQ(std::pair(+dect_echo_cancel[type].control_flags, +dect_echo_cancel[type].nl_proc_thres),
                  cancellers[type]);
    EXPECT_EQ(std::tuple(tabcampus[1].node, +tabcampus[1].elastic, +tabcampus[1].paging),
              std::tuple(300, 2, 3));
    EXPECT_EQ(tabcampus[2].node, -1);

    // The names bind in the order of declaration, and their count must match: a field added to
    // handover_limits stops this from compiling until it is named here.
    const auto &[crc_n, id_n, id, sync_pp, x_pp, col_pp, sync_fp, x_fp, col_fp, locking, ho, prev_ho, ctx,
                 inter_l, inter_h, ext_l, ext_h, bandwidth] = dect_ho_param;
    EXPECT_EQ(std::tuple(+crc_n, +id_n, +id, +sync_pp, +x_pp, +col_pp, +sync_fp, +x_fp, +col_fp),
              std::tuple(1, 2, 3, 4, 5, 6, 7, 8, 9));
    EXPECT_EQ(std::tuple(locking, ho, prev_ho, ctx, +inter_l, +inter_h, +ext_l, +ext_h, +bandwidth),
              std::tuple(-10, -11, -12, -13, 14, 15, 16, 17, 18));
    const auto &[send_digital, receive_digital, send_analog, receive_analog] = audio_paths_dect[12];
    EXPECT_EQ(std::tuple(+send_digital, +receive_digital, +send_analog, +receive_analog),
              std::tuple(-12, 12, 3, -4));
}

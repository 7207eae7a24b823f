/*
 * Checks how texts become dialling codes, how the pools grow with the accesses, and how columns
 * are converted. The steps run on the trunk_exchange fixture, and printed_by catches their
 * messages for comparison.
 */
#include "trunks/signalling/access_digits.h"
#include "trunks/signalling/protocols.h"
#include "trunks/signalling/r2.h"
#include "trunks/signalling/signalling_pools.h"
#include "trunks/test_trunks.h"

namespace {

using signalling = trunk_exchange;

TEST(dialling_commands, are_spelt_with_digits_and_letters) {
    const struct {
        const char *text;
        dialling_command codes;
    } cases[] = {
        {"0*#-aIfT", {10, 11, 12, 16, 18, 20, 21}},
        {"d5W123", {17, 5, 19, 12, 3}},
        {"c01", {22, 1, 1}},
        {"1c", {1, 22}},
        {"1d", {1, 17}},
    };
    for (const auto &[text, codes] : cases) EXPECT_EQ(adt_command_cql_to_rem(text), codes) << text;
    // 57 digits give 57 codes, of which 39 fit before the closing 0.
    const dialling_command longest = adt_command_cql_to_rem(std::string(57, '1'));
    EXPECT_EQ(longest[38], 1);
    EXPECT_EQ(longest[39], 0);
}

TEST_F(signalling, pools_follow_the_accesses_up_to_the_last_and_do_not_wrap) {
    init_dpnss();
    ini_zone_transit_fac();
    EXPECT_EQ(currMaxDPNSS, 251);
    EXPECT_EQ(currMaxTabFac, 100);

    const auto assign = [](int access, std::int16_t kind, std::int16_t protocol) {
        tab_it_spyd[access].itspyd_kind = kind;
        tab_it_spyd[access].itspyd_subkind = protocol;
    };
    const int last = tab_it_spyd.highest();
    // 1100 accesses of 30 channels make 33000, more than a signed 16-bit number can hold, and they
    // fill the table up to its last place.
    for (int i = 0; i < 1100; ++i) assign(last - i, access_t2, 3);
    for (int i = 0; i < 10; ++i) assign(i, access_small_dpnss, access_small_dpnss);
    // The first row counts as SIP, the second as mini SIP and the third as private IP. The last
    // has gateway 7 and counts as none of them, so 1100 - 3 = 1097 accesses keep 30 channels.
    database.insert("ADRFICT", "type, instance, asso_cr", {"4, 1, -1", "4, 2, 0", "5, 3, -1", "4, 4, 7"});
    for (const auto step : {init_dpnss, ini_zone_mess_etab, ini_zone_transit_not}) step();
    EXPECT_EQ(currMaxDPNSS, 301);
    EXPECT_EQ(currMaxMessT2, 30 * 1097 + 62 * 2 + 4 + 30);
    EXPECT_EQ(currMaxTabNot, 33030);

    // One grant goes to the table and two go to blocks 1 and 2, so block 3 is refused.
    newtel_grants = 3;
    const std::string printed = printed_by(init_dpnss);
    newtel_grants = LONG_MAX;
    EXPECT_EQ(printed, "ERROR 4353 : LACK OF MEMORY, Table No -01 , (*block_bufs)[i]=3 \n");
}

TEST_F(signalling, categories_and_protocols_convert_their_columns) {
    database.create({"TABCATR2", "TABPROTO"});
    // The number is 2^30 + 2^17, and as signal index i is read from bit 31 - i, it sets the
    // indexes 1 and 14.
    database.insert("TABCATR2", "catr2_id, tabidentif, group_b_state", {"6, 1073872896, '123456789012345'"});
    database.insert("TABPROTO", "tab_id, mod_lg_mesa, lg_mesa, e_o_n", {"0, 1, 4, '#'", "1, 0, 4, '1'"});
    printed_by(inicatr2);
    // Two rows instead of four are reported, yet both stay loaded, so their fields can be checked
    // below.
    EXPECT_EQ(printed_by(ini_prot), "ERROR 2656 : DATA INCONSISTENCY TABPROTO info3=2\n");
    EXPECT_EQ(ptengtr2[6].tabidentif, 0b100000000000010);
    EXPECT_EQ(ptengtr2[6].group_b_state[14], 5);
    EXPECT_EQ(pttabpro[0].end_of_number, 11);
    EXPECT_EQ(pttabpro[0].lg_mesa, 11);
    EXPECT_EQ(pttabpro[1].end_of_number, 0);
    EXPECT_EQ(pttabpro[1].lg_mesa, 4);
}

}  // namespace

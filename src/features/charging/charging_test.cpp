/*
 * Runs the loading steps of charging and of traffic observation on small tables in a test
 * database, then checks what they print and what they leave in the global tables. Limits such as
 * currMaxDAChargeScales are globals too, so a test sets them, and allocates the tables that its
 * step expects, before it calls the step. Most rows sit at the edge of a range, the last good
 * value beside the first bad one. printed_by runs the step itself, so results can be read only
 * after that call.
 */
#include "features/charging/charging.h"

#include <gtest/gtest.h>

#include "acd/reception_groups.h"
#include "attendant/hunt_groups.h"
#include "check/maxima.h"
#include "features/traffic_observation.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/pseudo_station.h"
#include "translator/tables/account_codes.h"

namespace {

TEST(charging, a_scale_has_no_rates_behind_its_last_stage) {
    test_database database{"DACHGSC", "DACHGSCT"};
    currMaxDAChargeScales = 3;
    pbareme.allocate(0, currMaxDAChargeScales);
    // Scale 1 has 0 as its first end and 9 as its second, which shows that the first alone clears
    // stage 3. Scale 2 has 0 only as its second end, scale 3 has both ends set, and scale 4 is one
    // above the limit.
    database.insert("DACHGSC", "chargescale_id, conversationtimer, stage1, stage2",
                    {"1, 0, 0, 9", "2, 0, 5, 0", "3, 7, 5, 9", "4, 0, 0, 0"});
    for (int scale = 1; scale <= 3; ++scale)
        for (int stage = 1; stage <= 3; ++stage)
            database.insert("DACHGSCT", "chargescale_id, stage_id, tariff_id, numberofchargeunit, duration",
                            {formatted("%d, %d, 5, 8, 60", scale, stage)});
    // Each row has one bad index: scale 4, stage 0, stage 4, tariff 0 and tariff 6.
    database.insert("DACHGSCT", "chargescale_id, stage_id, tariff_id",
                    {"4, 1, 1", "3, 0, 1", "3, 4, 1", "3, 1, 0", "3, 1, 6"});
    std::string refused =
        "ERROR 2656 : DATA INCONSISTENCY DACHGSC info3=4\nERROR 2656 : DATA INCONSISTENCY DACHGSCT info3=4\n";
    // The report names the scale whichever index was wrong, so the four rows with a bad stage or
    // tariff all show 3.
    for (int i = 0; i < 4; ++i) refused += "ERROR 2656 : DATA INCONSISTENCY DACHGSCT info3=3\n";
    EXPECT_EQ(printed_by(inidachgsc), refused);
    const charge_scale &last = pbareme[3];
    EXPECT_EQ(std::tuple(last.conversationtimer, last.stage1, last.stage2), std::tuple(7, 5, 9));
    EXPECT_EQ(last.stages[3][5].numberofchargeunit, 8);
    // Scale 1 keeps one stage, scale 2 two and scale 3 three; a cleared stage is back at the
    // default of -1.
    for (int scale = 1; scale <= 3; ++scale)
        for (int stage = 1; stage <= 3; ++stage)
            EXPECT_EQ(pbareme[scale].stages[stage][5].duration, stage <= scale ? 60 : -1) << scale << stage;
}

TEST(charging, areas_are_sorted_with_a_short_number_behind_those_that_begin_with_it) {
    test_database database{"DAAREAS"};
    currMaxDAAareas = 3;
    currMaxDAChargeScales = 3;
    ptz.tr_num.allocate(0, currMaxDAAareas);
    // The scales give the expected order: 029, then 02, then 3. The fourth row is refused because
    // three areas fill the table; its scale 0 would be accepted.
    database.insert("DAAREAS", "minimumnumber, chargescale_number",
                    {"'3', 3", "'02', 2", "'029', 1", "'0', 0"});
    EXPECT_EQ(printed_by(inidaareas), "ERROR 2656 : DATA INCONSISTENCY DAAREAS info3=-1\n");
    ASSERT_EQ(ptz.count, 3);
    for (int area = 0; area < ptz.count; ++area) EXPECT_EQ(ptz.tr_num[area].chargescale, area + 1);
}

TEST(charging, hours_and_trunk_groups_are_taken_up_to_their_limits) {
    test_database database{"DAHOURS", "DATKGP"};
    // The first row is the far corner of the table. The second has a tariff one too high, and the
    // others miss the range by one: day type 8, period 11 and period 0.
    database.insert("DAHOURS", "daytype_id, period_id, time, tariff",
                    {"7, 10, 480, 5", "0, 1, 60, 6", "8, 1, 0, 0", "0, 11, 0, 0", "0, 0, 0, 0"});
    const std::string printed = printed_by(inidahours);
    EXPECT_EQ(std::ranges::count(printed, '\n'), 4) << printed;
    const da_charging::period &latest = pfcal->hours[7][10], &wrong = pfcal->hours[0][1];
    // The period with the bad tariff keeps its time of 60, since that is stored before the check.
    EXPECT_EQ(std::tuple(latest.time, latest.tariff, wrong.time, wrong.tariff), std::tuple(480, 5, 60, 0));

    // Uses the pfcal that inidahours created above. Groups 0 and 1999 are the ends of the range,
    // 2000 is one too many, and group 5 has a behaviour above 2.
    database.insert("DATKGP", "tkgp_nbr, behaviour", {"0, 1", "1999, 2", "2000, 1", "5, 3"});
    EXPECT_EQ(printed_by(inidatrkgrp),
              "ERROR 2656 : DATA INCONSISTENCY DATKGP info3=2000\n"
              "ERROR 2656 : DATA INCONSISTENCY DATKGP info3=-5\n");
    EXPECT_EQ(std::tuple(pfcal->behaviour[0], pfcal->behaviour[1999], pfcal->behaviour[5]),
              std::tuple(1, 2, 0));
}

TEST(charging, days_off_have_a_date_or_come_every_year) {
    test_database database{"DAHOURS", "DACAL", "DATKGP", "DANWD"};
    inidahours();
    database.insert("DACAL", "cal_id, calculation, notworkingdays", {"1, 1, 2"});
    // Months count from 0: these are 25 December 2037, 14 July of every year, 1 January 2038, a
    // year too late, and 29 February 2035, which does not exist.
    database.insert("DANWD", "year, month, day",
                    {"2037, 11, 25", "1969, 6, 14", "2038, 0, 1", "2035, 1, 29"});
    // DATKGP is empty here, hence the total of 0 trunk groups.
    EXPECT_EQ(printed_by(inida),
              "ERROR 4351 : DATA INCONSISTENCY, Table DATKGP, invalid number of trunk groups=0 "
              "NBMAFAIS=2000 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table DANWD, invalid date=2038/01/01 day_type=2038 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table DANWD, invalid date=2035/02/29 day_type=2035 \n");
    EXPECT_TRUE(pfcal->calculation);
    constexpr int tuesday = 2, day_off = 7;
    // 25 December is off in 2037 only, so in 2035 it is a plain Tuesday. The day before that is a
    // Monday without a row of its own, off through notworkingdays. 14 July 2032 is off through the
    // row of 1969.
    for (const auto &[year, month, day, type] : {std::tuple(2037, 11, 25, day_off),
                                                 {2035, 11, 25, tuesday},
                                                 {2035, 11, 24, day_off},
                                                 {2032, 6, 14, day_off}}) {
        std::tm noon{};
        noon.tm_year = year - 1900;
        noon.tm_mon = month;
        noon.tm_mday = day;
        // At noon, a shift of an hour by summer time cannot move the moment into another day.
        noon.tm_hour = 12;
        EXPECT_EQ(pfcal->calendar.dayOfWeek(std::mktime(&noon)), type) << year << ' ' << month << ' ' << day;
    }
}

TEST(charging, names_codes_and_periods) {
    test_database database{"CTFRAIS", "TABNUMAF"};
    database.insert("CTFRAIS", "ctfrais_id, ctfrais_name", {"1999, 'Kitchen'", "2000, 'Nobody'"});
    const std::string printed = printed_by(inictfr);
    // The step expects exactly 2000 rows and gets two, so the test looks for the one report and
    // does not compare the whole output.
    EXPECT_NE(printed.find("Cost Center Id=2000"), std::string::npos) << printed;
    EXPECT_EQ(ptcfrais[1999], "Kitchen");

    // Must be set before initnumaf, which sizes the table by it. Index 2 is thus the highest, and
    // must still be stored.
    currMaxAccountCodes = 2;
    database.insert(
        "TABNUMAF",
        "numaf_idx, digit1, digit2, digit3, digit4, digit5, digit6, digit7, digit8, digit9, digit10, "
        "digit11, digit12",
        {"2, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12"});
    EXPECT_EQ(printed_by(initnumaf), "");
    for (int digit = 0; digit < 12; ++digit) EXPECT_EQ(ptnumaf->getCode(2).digits[digit], digit + 1);

    // 15, 14 and 41 bytes make up the 70 of the record; the dot at byte 14 must not turn up in
    // either date.
    database.write("TAXFNCL.dat", "20260101000000." + std::string("20270101000000") + std::string(41, '\0'));
    EXPECT_EQ(printed_by(inifncl), "");
    EXPECT_EQ(std::string(fr.current.c_str()) + fr.next.c_str(), "2026010100000020270101000000");
}

TEST(traffic_observation, its_settings_come_from_one_row) {
    test_database database{"OBSTRAF"};
    database.insert("OBSTRAF",
                    "att_wait_seuil1, att_wait_seuil2, rR1, gObsNbPerKept, gObsNbDayKept, gObsDiskFull",
                    {"1, 2, 3, 4, 5, 6", "7, 8, 9, 10, 11, 12"});
    EXPECT_EQ(printed_by(ini_obstraf), "") << "a further row is ignored";
    EXPECT_EQ(std::tuple(att_wait_seuil1, att_wait_seuil2, rR1, gObsNbPerKept, gObsNbDayKept, gObsDiskFull),
              std::tuple(1, 2, 3, 4, 5, 6));
}

TEST(traffic_observation, those_who_serve_a_group_are_stamped_while_there_are_zones) {
    currMaxUser = 9;
    ptdopost.allocate(currMaxUser);
    p_tagpbx.allocate(0, hunt_groups - 1);
    ptacc.allocate(0, reception_groups - 1);
    // Seven groups ask for 40 each. The first six, 240 in all, are served; the seventh, with index
    // 6, is the one reported below.
    for (std::uint8_t group = 0; group < 7; ++group) {
        p_tagpbx[group].mcduapp = conv_char_en_mcdu("70");
        p_tagpbx[group].idx_acc = group;
        ptacc[group].nbposacc = 40;
    }
    p_tagpbx[0].nb_members = 3;
    p_tagpbx[0].set_active(1, true);
    // With one base position and one for overflow, station 1 always serves, station 2 serves on
    // overflow and station 3 only when assigned.
    ptacc[0].stn_base = ptacc[0].stn_deb = 1;
    for (std::int16_t station = 1; station <= 3; ++station) {
        ok_ini_zone_poste(station, 12);
        ptdopost[station]->zd.hunt_group = 0;
        p_tagpbx[0].members[station].station = ptacc[0].positions[station] = station;
    }

    EXPECT_EQ(printed_by(initobstr), "ERROR 2656 : DATA INCONSISTENCY GACC info3=6\n");
    const auto stamps = [](int station) {
        const t_dosuposte &of = ptzetrgposte(station)->current.supervision;
        return std::pair(of.entry.day != 0, of.withdrawal.day != 0);
    };
    EXPECT_EQ(stamps(1), std::pair(true, false));
    // Station 2 was never made active in the hunt group, so it is stamped as withdrawn along with
    // its entry; station 3 gets no stamp at all.
    EXPECT_EQ(stamps(2), std::pair(true, true));
    EXPECT_EQ(stamps(3), std::pair(false, false));
}

}  // namespace

/*
 * Writes rows into a small database, runs the loading over them and compares both the printed
 * messages and the stations in memory. The fixture sets up tables, a rack and three boards for
 * each test; add inserts a station, and load commits, reads the buses, then the stations, and
 * returns what was printed. Expected messages follow the rounds of the loader first and the order
 * of insertion within a round, so they often differ from the order of the add calls.
 */
#include "terminals/stations/station_loader.h"

#include <gtest/gtest.h>

#include "acd/agent_data.h"
#include "check/maxima.h"
#include "check/row_guard.h"
#include "hardware/board_types.h"
#include "hardware/boards/accesses.h"
#include "hardware/equipment.h"
#include "hardware/equipment_numbers.h"
#include "hardware/equipment_ranges.h"
#include "hardware/rack.h"
#include "schema/attendants.h"
#include "schema/stations.h"
#include "setup/table_creation.h"
#include "sql/sql.h"
#include "support/printed.h"
#include "support/temporary_root.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "terminals/stations/s0_users.h"
#include "translator/translators.h"
#include "trunks/class_of_service.h"

namespace {

// Crystal 0 has a board of digital sets at coupler 1, and one of 24 analog sets at coupler 2 with another one
// behind it.
class station_rows : public testing::Test {
  protected:
    void SetUp() override {
        install_fault_handlers();
        ASSERT_EQ(sqlConnect(".", "T414195556"), 0);
        for (cql_table *table : std::initializer_list<cql_table *>{&row, &bus, &attendant})
            ASSERT_EQ(table->create_table(), 0);
        maxInit();
        tableCreation();
        Remanent_Translator_Initialization();
        ini_term();
        ini_div_tab();
        fill_all_rack_empty();
        // Must follow the emptying of all racks, which would undo it.
        rack_table[0].empty = false;
        add_board(1, CPL_JQ, 31);
        add_board(2, cpl_z, 23);
        add_board(3, cpl_z, 23);
        row.clear_row();
        // Values that pass the loader's checks, so that a row gives messages only for what a test
        // changes. Zero would not do for langue, which begins at 1.
        row.langue = row.n_standard = 1;
        row.tituvolr = 255;
        // No agent number; 0 would be taken for a real one.
        row.encadenado = row.no_agent = -1;
    }
    void TearDown() override { sqlDisconnect(); }

    void add_board(int coupler, int kind, int last) {
        coupleur_rout &board = varcpl_rout[0][coupler];
        // last is the highest position, so one more equipment number is needed: 31 asks for 32 and
        // 23 for 24. The board must be entered before the init functions fill its positions.
        board = {kind, find_tabeqt_nb(last + 1), -1, -1, -1, 0, 0};
        creation_error error;
        ASSERT_TRUE(kind == CPL_JQ ? init_resu_jq(0, coupler, 0, last, error)
                                   : init_resu_cpl(0, coupler, 0, last, error));
    }
    // The other columns keep what the row before had.
    void add(int nulog, int type, int coupler, int position) {
        row.nulog = static_cast<short>(nulog);
        // Station 7 has the number 2007; messages name stations by this number and seldom by the
        // logical one.
        row.numan = std::to_string(2000 + nulog);
        row.dtyterm = static_cast<short>(type);
        // Coupler 255 is used for a station without a position; the rack then becomes 255 too.
        row.crystal = coupler == 255 ? 255 : 0;
        row.coupler = static_cast<short>(coupler);
        row.position = static_cast<short>(position);
        ASSERT_EQ(row.insert_row(), 0);
    }
    // What is said of the stations, their numbers apart: the plan of the test knows none.
    std::string load() {
        sql1("COMMIT WORK;");
        std::istringstream lines(printed_by([&] {
            // The buses come first, because S0 stations look for theirs while they are loaded.
            inis0bus();
            inidonpo();
        }));
        std::string said, line;
        while (std::getline(lines, line))
            if (line.find("ERROR 2671") == std::string::npos) said += line + "\n";
        return said;
    }

    temporary_root root;
    poste_table row;
    s0bus_table bus;
    attendant_table attendant;
};

TEST_F(station_rows, the_operating_class_may_force_the_identity_of_an_analog_station) {
    // Class 0 keeps neither right, class 1 gets the first and class 2 both.
    tacexp.allocate(0, 2);
    tacexp[1].exright[right_identity_as_managed] = tacexp[2].exright[right_identity_as_managed] = true;
    tacexp[2].exright[right_code_for_identity] = true;
    const struct {
        int type;
        short catexploit, droit_cs;
        bool forced;
    } stations[] = {
        {12, 0, 0, true}, {77, 0, 0, false}, {12, 1, 0, false}, {12, 2, 0, true}, {12, 2, 1, false}};
    // Digital sets go to coupler 1 and analog ones to coupler 2, each at a position of its own.
    // The last two stations share class 2 and differ in droit_cs alone, which decides there.
    for (int nulog = 1; const auto &station : stations) {
        row.catexploit = station.catexploit;
        row.droit_cs = station.droit_cs;
        add(nulog, station.type, station.type == 12 ? 2 : 1, nulog);
        ++nulog;
    }
    load();
    for (int nulog = 1; const auto &station : stations)
        EXPECT_EQ(ptdopost[nulog++]->zd.conforme_ident, station.forced);
}

TEST_F(station_rows, stations_take_the_equipment_of_their_positions) {
    // Inserted before its digital set, yet loaded after it, since plain analog sets have a later
    // round.
    add(1, 12, 1, 0);  // on the analog port of the digital set that follows
    row.Z_pres = row.V24_pres = row.AOM1_typ = 1;
    add(2, 77, 1, 0);
    row.Z_pres = row.V24_pres = row.AOM1_typ = 0;
    // Claims the position of station 2, which was inserted earlier in the same round and keeps it.
    add(9, 77, 1, 0);
    add(3, 12, 2, 5);
    add(4, 12, 2, 5);
    // Positions on this board end at 23. 24 must not run on to the like board at coupler 3.
    add(5, 12, 2, 24);
    // No board is at coupler 4, which gives two messages for the one station.
    add(6, 12, 4, 0);
    add(7, 12, 255, 255);
    add(11, 12, 2, 7);
    row.typ_acd =
        acd_professional;  // agents may work there, so that it is loaded before them and has the place
    add(12, 12, 2, 7);
    row.typ_acd = acd_none;
    row.func_moc = hotel_guest;
    // Past the end of the board like station 5, and station 10 below is on a busy position like
    // station 9. As guests both go without a message.
    add(8, 12, 2, 30);
    add(10, 77, 1, 0);
    const std::string said = load();
    // Reads the equipment number of the holder, so it may be called only after load.
    const auto busy = [](int nulog, int holder) {
        return formatted(
            "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=%d eqt already busy=%d not resu "
            "nulog=%d \n",
            2000 + nulog, ptdopost[holder]->neqt, nulog);
    };
    // Station 9 comes first, from the first round; the others are analog sets, in the order of
    // their rows. Station 7, which has no position, adds nothing.
    EXPECT_EQ(said, busy(9, 2) + busy(4, 3) +
                        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2005 func_moc=0 \n"
                        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2006 bad coupler type=0 \n"
                        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2006 func_moc=0 \n" +
                        busy(11, 12));

    const poste_tel *set = ptdopost[2], *behind = ptdopost[1];
    EXPECT_EQ(tabneph[set->neqt], set);
    // The set at position 0 has its devices from the beginning of tab_jq_typ, so the device
    // constants serve as indexes without an offset.
    EXPECT_EQ(tab_jq_typ[device_z_port].neqt, behind->neqt);
    EXPECT_EQ(tabneph[behind->neqt], behind);
    EXPECT_EQ(tabadrphy[behind->neqt].terminal, 0);
    EXPECT_NE(tab_jq_typ[device_v24].neqt, no_device);
    EXPECT_EQ(tab_jq_typ[device_aom_1].neqt, 28) << "others on the position have no say in its devices";
    EXPECT_EQ(ptdopost[4]->neqt, -1);
    EXPECT_EQ(ptdopost[4]->zd.langue, 1) << "the row is loaded all the same";
    EXPECT_EQ(text_of(ptdopost[5]->zd.numan), "2005") << "the row is not loaded further";
    EXPECT_EQ(ptdopost[5]->zd.langue, 0);
    EXPECT_EQ(ptdopost[8]->neqt, -1);
}

TEST_F(station_rows, ghosts_and_barred_positions_are_reported) {
    // Changes the type of a board that is already set up. Position 1 is then accepted and position
    // 2 barred.
    varcpl_rout[0][1].cpl_type = jq_zp_board;
    add(1, 77, 1, 1);
    add(2, 77, 1, 2);
    // With 2 neither the digital nor the analog station is reported, and the analog one gets no
    // equipment.
    row.ghost_z = 2;
    add(3, 77, 255, 255);
    add(4, 12, 255, 255);
    // With 1 the digital station is reported, while the analog one is given equipment of its own.
    row.ghost_z = 1;
    add(5, 77, 255, 255);
    add(6, 12, 255, 255);
    // Still has ghost_z 1 from the rows before, so it is reported for that as well as for the bus
    // that its position lacks.
    add(7, 67, 1, 4);
    EXPECT_EQ(load(),
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2002 bad position on board JQ_ZP =2 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2005 ghost_z=1 Digital \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2007 ghost_z=1 Digital \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, function=FindEqtFantS0 rack=0 coupler=1 "
              "position=4 \n");
    EXPECT_EQ(ptdopost[4]->neqt, -1);
    EXPECT_EQ(tabneph[ptdopost[6]->neqt], ptdopost[6]);
}

TEST_F(station_rows, a_minitel_knows_its_set) {
    // These columns belong to the set's row, but are expected on the minitel that is made from it.
    row.he_minitel = 1;
    row.cnx_he_min = 3;
    row.ptt_he_min = 4;
    row.codsecre = "1357";
    row.posblo = 1;
    row.n_standard = 2;
    add(1, 78, 1, 0);
    EXPECT_EQ(load(), "");
    // The set keeps the equipment number of its minitel, not the logical one, hence the look-up by
    // equipment.
    const poste_tel *minitel = station_on(ptdopost[1]->zd.pt_rall->pt_ral_names->minitel);
    ASSERT_NE(minitel, nullptr);
    EXPECT_TRUE(minitel->zd.is_minitel);
    EXPECT_EQ(minitel->zd.minitel_set, ptdopost[1]->neqt);
    // Both fields must hold the number of the set, 2001, which joined gives 20012001.
    EXPECT_EQ(text_of(minitel->zd.numass) + text_of(minitel->zd.num_secretaire), "20012001");
    EXPECT_EQ(minitel->zd.ctconx, 3);
    EXPECT_EQ(minitel->zd.catptt, 4);
    EXPECT_EQ(minitel->zd.codsecre, conv_char_en_4digit("1357"));
    EXPECT_TRUE(minitel->zd.posblo);
    EXPECT_EQ(minitel->zd.n_standard, 2);
}

TEST_F(station_rows, stations_have_what_their_role_needs) {
    row.ext_gw = 7;
    add(1, 142, 255, 255);
    row.no_agent = 5;
    row.typ_acd = acd_agent;
    add(2, 77, 255, 255);
    row.no_agent = 6;
    row.typ_acd = acd_supervisor;
    add(3, 77, 255, 255);
    // no_agent is still 6 here. Since a voice server is not entered in corresp_table, entry 6 must
    // go on naming station 3.
    row.typ_acd = acd_voice_server;
    add(4, 12, 255, 255);
    EXPECT_EQ(load(), "");
    EXPECT_EQ(ptdopost[1]->zd.pt_sip_device->ext_gw, 7);
    // Entry 7 was given to nobody and shows that the table was set to -1.
    EXPECT_TRUE(corresp_table[5] == 2 && corresp_table[6] == 3 && corresp_table[7] == -1);
    EXPECT_TRUE(SupervNb == 1 && IvrNb == 1);
    EXPECT_TRUE(ptdopost[2]->zd.pt_acd != nullptr && ptdopost[2]->zd.pt_acd->spe_ivr == nullptr);
    EXPECT_TRUE(ptdopost[4]->zd.pt_acd != nullptr && ptdopost[4]->zd.pt_acd->spe_ivr != nullptr);
}

TEST_F(station_rows, the_step_ends_without_memory_for_a_record) {
    add(1, 77, 1, 0);
    add(2, 77, 1, 1);
    sql1("COMMIT WORK;");
    // Set only after the rows are in, so that it is the loading that finds no memory.
    newtel_grants = 0;
    const std::string said = printed_by(inidonpo);
    // Given back before the checks, since the setting is global and would starve the tests that
    // follow.
    newtel_grants = LONG_MAX;
    // One message for two rows: the step stops at the first record and does not reach station
    // 2002.
    EXPECT_EQ(said, "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2001 pointer pt.pos \n");
}

TEST_F(station_rows, stations_on_a_bus_share_its_equipment) {
    bus.clear_row();
    bus.coupler = 1;
    bus.position = 3;
    bus.nulog_def = 9;
    ASSERT_EQ(bus.insert_row(), 0);
    // The row keeps position 3. No board is at coupler 4, so this second bus cannot be created.
    bus.coupler = 4;
    ASSERT_EQ(bus.insert_row(), 0);
    // Nine stations for one bus: the first eight share its equipment number, and the ninth gets
    // the two FindIndexS0 messages and -1.
    for (int nulog = 1; nulog <= 9; ++nulog) add(nulog, 67, 1, 3);
    // Position 4 has no bus, which is noticed when the equipment is sought. Coupler 29 below is
    // outside the range and refused earlier, in take_type.
    add(10, 67, 1, 4);
    add(11, 67, 29, 0);
    const std::string said = load();
    const int neqt = ptdopost[1]->neqt;
    EXPECT_EQ(
        said,
        "ERROR 4351 : DATA INCONSISTENCY, Table S0BUS, function=cre_s0_bus rack=0 coupler=4 position=3 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, function=FindIndexS0 rack=0 coupler=1 position=3 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, function=FindIndexS0 neqt_fant=" +
            std::to_string(neqt) +
            " \n"
            "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, function=FindEqtFantS0 rack=0 coupler=1 "
            "position=4 \n"
            "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2011 rack=0 coupler=29 position=0 \n");
    EXPECT_EQ(ptdopost[8]->neqt, neqt);
    EXPECT_EQ(ptdopost[9]->neqt, -1);
}

TEST_F(station_rows, too_many_buses_are_counted_unless_a_lack_has_ended_the_table) {
    // Only one bus is allowed, and the table will have four rows; the closing message gives the 4.
    currMaxS0Bus = 1;
    bus.clear_row();
    for (const short coupler : {4, 5, 1, 6}) {  // only 1 has a board
        bus.coupler = coupler;
        ASSERT_EQ(bus.insert_row(), 0);
    }
    sql1("COMMIT WORK;");
    const auto refused = [](const char *why, int coupler) {
        return formatted("ERROR 4351 : DATA INCONSISTENCY, Table S0BUS, %s rack=0 coupler=%d position=0 \n",
                         why, coupler);
    };
    const std::string first_two = refused("function=cre_s0_bus", 4) + refused("function=cre_s0_bus", 5);
    EXPECT_EQ(printed_by(inis0bus), first_two + refused("function=cre_s0_bus", 6) +
                                        "ERROR 2656 : DATA INCONSISTENCY S0BUS info3=4\n");

    while (find_itspyd_free() != -1) continue;
    // Couplers 4 and 5 fail before an index is needed. Coupler 1 finds none and ends the table, so
    // 6 is not reached and the rows are not counted.
    EXPECT_EQ(printed_by(inis0bus), first_two + refused("cause=No more itspyd", 1));
}

TEST_F(station_rows, what_does_not_fit_is_reported_and_replaced) {
    attendant.clear_row();
    attendant.nulog = 1;
    ASSERT_EQ(attendant.insert_row(), 0);
    // Has the number of the attendant. As an analog set it is loaded in a later round, so its
    // message stands last.
    add(1, 12, 255, 255);
    row.pickup_id = 5;
    for (int nulog : {10, 20, 30}) add(nulog, 77, 255, 255);
    row.pickup_id = -1;
    // The highest values that are still accepted, on the highest number that a station may have.
    // No message may come from this row.
    row.langue = 9;
    row.qoscat = 15;
    row.n_standard = static_cast<short>(currMaxEntity - 1);
    const int last = currMaxStation + currMaxCustomer;
    add(last, 77, 255, 255);
    // One step past those limits for language and quality of service, and a negative entity.
    row.langue = 10;
    row.qoscat = 16;
    row.n_standard = -2;
    row.renvoi = 7;
    row.mcdu_assag = "9";
    add(40, 77, 255, 255);
    // This row and the next still carry the bad values of station 40, but are refused before these
    // are looked at.
    add(41, 14, 255, 255);
    add(last + 1, 77, 255, 255);
    EXPECT_EQ(
        load(),
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2040 Bad entity=-2 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2040 Bad qoscat=16 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2040 Bad Language Id=10 New Language Id=1 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, inval oper asso=40 \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2041 dtyterm POS_OP \n"
        "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2041 Bad dtyterm=14 \n" +
            formatted("ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=%d nulog=%d MAXPOSREFIC=%d \n",
                      2001 + last, last + 1, last) +
            "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, station=2001 nulog=1 Nulog Already Used For "
            "Attendant \n");
    EXPECT_EQ(ptdopost[1], nullptr);
    const zdpost_tel &fits = ptdopost[last]->zd;
    EXPECT_TRUE(fits.langue == 9 && fits.qoscat == 15 && fits.n_standard == currMaxEntity - 1);
    const zdpost_tel &zd = ptdopost[40]->zd;
    EXPECT_EQ(zd.renvoi, not_forwarded);
    EXPECT_EQ(text_of(zd.numdest), "2040");
    // The ring of the pickup group: each station added goes in right after the first. 20 gives 10,
    // 20, 10; then 30 gives 10, 30, 20, 10.
    EXPECT_EQ(ptdopost[10]->zd.pickup_next, 30);
    EXPECT_EQ(ptdopost[30]->zd.pickup_next, 20);
    EXPECT_EQ(ptdopost[20]->zd.pickup_next, 10);
}

}  // namespace

/*
 * Exercises the creation, loading and linking of stations against tables held in memory. The
 * fixture allocates the global tables, the helpers put stations into ptdopost by logical number,
 * and each test then calls the code concerned and reads the records or tables back. Much of the
 * state is global: ptdopost leads from a logical number to a station, tabneph from an equipment
 * number to the same station, and the station's neqt leads back. Tests that set one side of such a
 * link by hand must therefore set the other as well.
 */
#include <gtest/gtest.h>

#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "check/row_guard.h"
#include "features/hotel.h"
#include "schema/stations.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/ip_phone.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/service_state.h"
#include "terminals/services/hotel_links.h"
#include "terminals/set_traits.h"
#include "terminals/stations/companion.h"
#include "terminals/stations/first_state.h"
#include "terminals/stations/set_parts.h"
#include "terminals/stations/station_columns.h"
#include "terminals/stations/station_finish.h"

namespace {

// An exchange of a hundred stations without any board.
class stations : public testing::Test {
  protected:
    // The limits come before the allocations because ptdopost is sized from currMaxUser. A logical
    // number used in a test has to fit within that size; the highest here is 185, against 300.
    void SetUp() override {
        currMaxStation = 80;
        currMaxCustomer = 20;
        currMaxMember = 10;
        currMaxUser = 300;
        currMaxEqt = 500;
        currMaxNbCrist = 1;
        ptdopost.allocate(currMaxUser);
        tabneph.allocate(0, max_nb_eqt());
        tabadrphy.allocate(0, max_nb_eqt());
        it1_local.allocate(0, max_nb_eqt());
    }

    // Creates a station and ends both of its chains with -1. A link left at 0 could be taken for a
    // station number when the hotel chains are followed. The reference points into the table's own
    // record, so changes made through it are seen by the code under test.
    zdpost_tel &add(int nulog, typterm type = 77) {
        EXPECT_TRUE(ok_ini_zone_poste(nulog, type));
        zdpost_tel &zd = ptdopost[nulog]->zd;
        zd.encadenado = zd.suiv_suit = -1;
        return zd;
    }
    // Rooms are chained through suiv_suit and lead to their first guest through encadenado; -1
    // means none in either. The room counts as the main one of a suite until a test clears
    // typ_suit.
    zdpost_tel &add_room(int nulog, int next_of_suite, int guest) {
        zdpost_tel &zd = add(nulog);
        zd.func_moc = hotel_room;
        zd.typ_suit = 1;
        zd.suiv_suit = static_cast<std::int16_t>(next_of_suite);
        zd.encadenado = static_cast<std::int16_t>(guest);
        return zd;
    }
    // A guest uses encadenado for the next guest of the same room, the same field in which a room
    // keeps its first guest.
    void add_guest(int nulog, int next) {
        zdpost_tel &zd = add(nulog);
        zd.func_moc = hotel_guest;
        zd.encadenado = static_cast<std::int16_t>(next);
    }
};

// The expected string lists the optional parts that Init_pt_rall attaches, in alphabetical order
// and separated by single blanks. Type and model are given separately because both can matter: 77
// with model 125 has a redial part, while 77 with model 77 has none.
TEST_F(stations, a_set_gets_the_parts_of_its_family) {
    const struct {
        typterm type, model;
        bool ip;
        const char *parts;
    } sets[] = {
        {12, 12, false, ""},
        {77, 125, false, "devices redial screen"},
        {77, 77, false, "devices screen"},
        {78, 78, false, "devices names"},
        {89, 89, false, "devices repertory"},
        {95, 112, false, "cordless devices screen"},
        {73, 127, false, "cordless devices"},
        {145, 145, false, "devices remote screen"},
        {151, 153, true, "bluetooth devices ip qev redial screen"},
        {151, 151, false, "devices qev redial screen"},
        {159, 159, false, "ip qev screen"},
        {102, 102, false, "screen"},
    };
    for (const auto &set : sets) {
        ralpost record;
        ASSERT_TRUE(Init_pt_rall(&record, set.type, set.model, {}, set.ip, false));
        std::string parts;
        // Appends a part only when its pointer is set. The calls below must keep the alphabetical
        // order, since the whole string is compared.
        const auto name = [&](const char *part, const void *there) {
            if (there != nullptr) parts += (parts.empty() ? "" : " ") + std::string(part);
        };
        // The bluetooth part hangs below the QEV part, so that pointer has to be tested before it
        // is followed.
        if (record.pt_ral_qev != nullptr) name("bluetooth", record.pt_ral_qev->audio.bluetooth);
        name("cordless", record.pt_ral_cordless);
        name("devices", record.pt_subdev);
        name("ip", record.pt_ral_ip);
        name("names", record.pt_ral_names);
        name("qev", record.pt_ral_qev);
        name("redial", record.pt_ral_redial);
        name("remote", record.pt_ral_remote);
        name("repertory", record.pt_ral_rep);
        name("screen", record.pt_mem_ecran);
        EXPECT_EQ(parts, set.parts) << int{set.type};
    }
    // The same set succeeded in the table above. With only 2 in newtel_grants it must fail, which
    // shows that Init_pt_rall reports memory running out partway instead of leaving a half-built
    // record as good.
    newtel_grants = 2;
    ralpost record;
    EXPECT_FALSE(Init_pt_rall(&record, 151, 153, {}, true, false));
    // The counter is global and outlives the fixture, so it is raised again for whatever test runs
    // next in the process.
    newtel_grants = LONG_MAX;
}

// Columns that are copied unchanged are checked with patterned rows; those that are converted on
// the way get chosen values in a second part. A new column belongs in one of the two, or nothing
// compares it.
TEST_F(stations, take_each_column_of_their_row) {
    const test_database database{"POSTE"};
    zdpost_tel &zd = add(1);
    // Each selection is applied to the station and to the row alike, so a listed name must exist
    // in both. The fields are split over several calls only to keep the lists manageable.
    with_patterned_rows<poste_table>(
        [](auto &) {},
        [&zd](const auto &row) {
            take_station_columns(zd, row);
            expect_copied(zd, row, [](const auto &of) {
                return values(of.resintemp, of.postmultil, of.d_prliaut, of.a_prliaut, of.d_prliaut_MLA,
                              of.dr_tax, of.p_superv_dec, of.chbr_occ, of.videophone, of.cmf_Y390,
                              of.gesacomp, of.postclass, of.assqdw, of.dondist, of.posblo, of.env_codsec,
                              of.appel_urgent, of.multiocc, of.vip, of.aff_ident_ext, of.code_sec_mes,
                              of.conforme_ident);
            });
            expect_copied(zd, row, [](const auto &of) {
                return values(of.teleacteur, of.mask_number, of.with_uta, of.transp_vsi, of.potentiometer,
                              of.emul_paging, of.ghost_z, of.routing_flag, of.z_ivr, of.TAPI_prem_serv,
                              of.vad_use, of.sip_tls, of.Pri_Line_Prio, of.Sec_Line_Prio, of.Prio_Present,
                              of.droit_ctq, of.camp_on, of.numadec, of.catexploit, of.catptt, of.cattax,
                              of.ctconx);
            });
            expect_copied(zd, row, [](const auto &of) {
                return values(of.catptt_renvext, of.catcnxdata, of.caller_cat, of.cat_robinet,
                              of.droit_robinet, of.t_teleservice, of.stap, of.PIN_control, of.analogtyp,
                              of.cliptyp, of.cpc_timer, of.int_keyb, of.EK_pres, of.typ_of_keyb,
                              of.typ_of_QW492, of.typ_acd, of.ghost_z_feat, of.role, of.prof_key_func,
                              of.msg_class_nb, of.nufaisrech, of.typdest);
            });
            expect_copied(zd, row, [](const auto &of) {
                return values(of.renvoi, of.fonct_pos, of.func_moc, of.plazas_moc, of.typ_chbr, of.typ_suit,
                              of.etat_chbr, of.ngrhot, of.yrd_act_mode, of.yrd_service_type, of.reserve_12,
                              of.pickup_id, of.conference_group, of.announce_group, of.n_supmcdu,
                              of.n_supmevo, of.centfrai, of.prio_appel, of.nuaffco, of.nuaffmemo,
                              of.VM_Box_Type, of.VM_COS);
            });
            expect_copied(zd, row, [](const auto &of) {
                return values(of.nb_v_mail_days, of.text_msg_number, of.nb_ddi_days, of.nb_dect_days,
                              of.nb_s0_days, of.encadenado, of.suiv_suit, of.chb_main_second, of.no_agent,
                              of.yrd_user_list, of.reserve_13);
            });
        });

    // From here on each column is one that the loader converts, packs or distributes, so the
    // expected values differ in form from the row.
    poste_table row;
    row.clear_row();
    row.numan = "2001";
    row.numass = "2002";
    row.dect_associe = "2003";
    row.num_secretaire = "2004";
    row.rsi_ass = "2005";
    row.mcdu_enr = "2006";
    row.numdest = "2007";
    row.prof_set_mcdu = "2008";
    row.numeenr = "0123456789";
    row.codsecre = "1357";
    row.bipmcdu = "2468";
    row.PIN_group = 9;
    row.gfu_no_list = 10;
    row.gfu_pref = 11;
    row.gfu_sort = 12;
    row.gfu_entr = 13;
    row.Implicit_Mode = 1;
    row.Implicit_Level = 2;
    row.Explicit_Mode = 3;
    row.Explicit_Level = 4;
    row.VM_New_Msg = 5;
    row.VM_Old_Msg = 6;
    row.Fax_Old_Msg = 7;
    row.postalamp = 2;
    row.valdeb = 7;
    row.acom_tot = 12.5;
    row.dath_arr = sql_date{2026, 2, 3, 4, 5, 6};
    take_station_columns(zd, row);
    const BTYRQ_abpqmcdu_TA1D *numbers[] = {&zd.numan,   &zd.numass,   &zd.dect_associe, &zd.num_secretaire,
                                            &zd.rsi_ass, &zd.mcdu_enr, &zd.numdest,      &zd.prof_set_mcdu};
    // The fields stand in the order in which their columns were filled, 2001 to 2008, so two
    // exchanged columns show up as a wrong number.
    for (int number = 2001; const auto *field : numbers) EXPECT_EQ(text_of(*field), std::to_string(number++));
    EXPECT_EQ(NumpackToChar(zd.numeenr, zd.lg_numeenr), "0123456789");
    EXPECT_EQ(zd.codsecre, conv_char_en_4digit("1357"));
    EXPECT_EQ(zd.bipmcdu, conv_char_en_4digit("2468"));
    EXPECT_EQ(zd.PIN_group, 9);
    EXPECT_TRUE(zd.gfu.gfu_no_list == 10 && zd.gfu.gfu_pref == 11 && zd.gfu.gfu_sort == 12 &&
                zd.gfu.gfu_entr == 13);
    // Mode and level share one byte, the mode in the upper four bits: mode 1 and level 2 give
    // 0x12, mode 3 and level 4 give 0x34.
    EXPECT_EQ(zd.implicit_prio, 0x12);
    EXPECT_EQ(zd.explicit_prio, 0x34);
    const message_counter &mail = zd.msg_counters[1], &fax = zd.msg_counters[2];
    // New messages decide the state even where old ones exist: 5 new and 6 old make the mail
    // counter wait. The fax counter has 0 new and 7 old, so its state only tells that old messages
    // remain.
    EXPECT_TRUE(mail.new_messages == 5 && mail.old_messages == 6 && mail.state == new_messages_wait);
    EXPECT_TRUE(fax.new_messages == 0 && fax.old_messages == 7 && fax.state == old_messages_remain);
    // One column feeds two lamp flags; the value 2 lights the second and leaves the first off.
    EXPECT_TRUE(!zd.alarm_lamp_1 && zd.alarm_lamp_2);
    // The column holds 7 and the field 3, so this value is not taken over as it stands.
    EXPECT_EQ(zd.valdeb, 3);
    EXPECT_EQ(zd.acom_tot, 12.5);
    // The year is counted from 1900, hence 126 for 2026, while the month keeps its usual number, 2
    // for February.
    EXPECT_EQ(std::vector<int>(std::begin(zd.dath_arr), std::end(zd.dath_arr)),
              (std::vector{126, 2, 3, 4, 5, 6}));
    EXPECT_EQ(zd.dath_dep, 0);
    // From 0 to 3 the column reads as two bits: 1 requires the code inside, 2 outside, 3 both. A
    // value of -1 has every bit set and yet means inside only, so it needs a case of its own and
    // cannot be left to the bit test.
    for (const auto &[rights, inside, outside] : {std::tuple{0, false, false},
                                                  {1, true, false},
                                                  {2, false, true},
                                                  {3, true, true},
                                                  {-1, true, false}}) {
        row.droit_cs = static_cast<std::int16_t>(rights);
        take_station_columns(zd, row);
        EXPECT_TRUE(zd.code_required == inside && zd.code_required_outside == outside) << rights;
    }
}

// Init_AOM numbers the keys of add-on modules from First_Key_JQ, so a result of 18 makes 18 the
// first module key. Changing these values moves the keys of the modules.
TEST_F(stations, keys_and_repertories_follow_from_the_type) {
    EXPECT_EQ(First_Key_JQ(95), 18);
    EXPECT_EQ(First_Key_JQ(102), 0);
    EXPECT_EQ(Number_Keys_Without_AOM(102), 15);
    EXPECT_EQ(MaxTouRepert(77), 45);
    EXPECT_EQ(MaxTouRepert(76), 15);
    EXPECT_EQ(MaxTouRepert(12), 12);
    // The last argument alone can change the icon: the same pair 77 and 125 gives 13 with it and 0
    // without.
    EXPECT_EQ(icon_typ(77, 125, true), 13);
    EXPECT_EQ(icon_typ(77, 125, false), 0);
    EXPECT_EQ(icon_typ(74, 123, true), 15);
    EXPECT_EQ(icon_typ(74, 123, false), 2);
    EXPECT_EQ(icon_typ(95, 112, true), 7);
}

TEST_F(stations, a_type_without_traits_of_its_own_has_the_usual_ones) {
    for (const typterm code : {12, 38, 67, 133, 137, 140}) {
        volatile typterm asked = code;  // the table of the running program, not what the compiler knows of it
        const typterm type = asked;
        ralpost record{};
        Init_pt_rall_niveaux(&record, type);
        EXPECT_EQ(record.nivaudio, 2) << int{code};
        EXPECT_EQ(record.niv_son, 2) << int{code};
        EXPECT_EQ(MaxTouRepert(type), 12) << int{code};
        EXPECT_EQ(getSizeDisplayScreen(type), 46) << int{code};
        EXPECT_EQ(icon_typ(type, type, false), 5) << int{code};
    }
}

// Three numbers from 183 are handed out: 183, 184 and 185. Station 184 exists already and must be
// skipped, so equipment 20 gets 183, equipment 21 gets 185, and the third request finds nothing
// left.
TEST_F(stations, logical_numbers_are_given_out_from_the_lowest) {
    table_free_nulog_members.init(183, 3);
    add(184);
    EXPECT_TRUE(init_diff_term(20));
    EXPECT_TRUE(init_diff_term(21));
    EXPECT_FALSE(init_diff_term(22));
    EXPECT_EQ(tabneph[20], ptdopost[183]);
    EXPECT_EQ(tabneph[21], ptdopost[185]);
    // An equipment number of -1 is accepted and frees nothing. Resetting 20 then gives 183 back,
    // which the next request receives.
    reset_diff_term(-1);
    reset_diff_term(20);
    EXPECT_EQ(tabneph[20], nullptr);
    EXPECT_TRUE(init_diff_term(22));
    EXPECT_EQ(ptdopost[183], tabneph[22]);

    table_free_nulog_members.release(7);
    EXPECT_EQ(table_free_nulog_members.take(), -1) << "the number of a managed station is none of theirs";
}

// Rooms 1, 2 and 3 form a ring, guest 11 points to a station that does not exist, and rooms 1 and
// 20 both claim guest 10. The walk must end in spite of the ring, report each bad link and cut it.
TEST_F(stations, hotel_links_are_cut_where_they_lead_astray) {
    add_room(1, 2, 10);
    add_room(2, 3, -1).typ_suit = 0;  // not the main room of a suite
    add_room(3, 1, -1);               // back to the first
    add_guest(10, 11);
    add_guest(11, 99);     // no such station
    add_room(20, -1, 10);  // a guest of the first room
    // The two rooms get different equipment numbers, 101 and 120, so that the number found at a
    // guest tells which room it was given to.
    for (const int room : {1, 20}) ptdopost[room]->neqt = 100 + room;

    // This call also does the repair whose results are checked below, and the text fixes the order
    // of the reports.
    EXPECT_EQ(printed_by(ini_chb_client),
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, nulog=11 encadenado=99 \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, nulog=1 Slave Still Used \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, nulog=3 Room Still Used \n"
              "ERROR 4351 : DATA INCONSISTENCY, Table POSTE, nulog=10 Guest Still Used \n");
    // Both guests carry 101, so the first room keeps them and room 20 loses its link.
    EXPECT_EQ(ptdopost[10]->neqt, 101);
    EXPECT_EQ(ptdopost[11]->neqt, 101);
    // Room 3 has no guest of its own; it is occupied through the suite that begins at room 1.
    EXPECT_TRUE(ptdopost[3]->zd.chbr_occ);
    EXPECT_EQ(ptdopost[11]->zd.encadenado, -1);
    EXPECT_EQ(ptdopost[20]->zd.encadenado, -1);
}

TEST_F(stations, a_companion_follows_its_set_and_its_port) {
    add(1);
    poste_tel *set = ptdopost[1];
    set->neqt = 40;
    tabneph[40] = set;
    // The lines below dereference what this creates, so the test stops here on failure.
    ASSERT_TRUE(alloc_init_anal_cp(40, 2));
    set->zd.companion = true;
    set->zd.link_z_cp = 2;
    EXPECT_EQ(nulog_anal_cp(1), 2);

    move_companion(2, 3);
    EXPECT_EQ(nulog_anal_cp(1), 3);
    // The number stored in the station is the tagged form, not the plain 3 by which ptdopost is
    // indexed.
    EXPECT_EQ(ptdopost[3]->nulog, tagged_station(3));

    // Table and station must agree after the move: entry 50 leads to the companion, and the
    // companion's neqt is 50. The link from the set stays at 3, as only the port changes.
    give_port_to_companion(set, 50);
    EXPECT_EQ(tabneph[50], ptdopost[3]);
    EXPECT_EQ(ptdopost[3]->neqt, 50);
    EXPECT_EQ(nulog_anal_cp(1), 3);
    EXPECT_EQ(nulog_anal_cp(-1), -1);
}

TEST_F(stations, a_terminal_waits_for_its_equipment_unless_it_has_none) {
    // Sets up station 1 afresh for each case, with the type as managed and the type as handled
    // given apart, since the two may differ. The previous state is 0 for a registered set and
    // out_of_service otherwise.
    const auto state = [&](typterm managed, typterm type, bool registered) {
        zdpost_tel &zd = add(1, type == 12 ? 12 : 77);
        zd.typterm_mao = zd.typterm_set = managed;
        zd.typterm = type;
        ptdopost[1]->neqt = 30;
        ptdopost[1]->etat = registered ? 0 : out_of_service;
        ptdopost[1]->sous_etat = 0x3F;
        ini_pos_horserv(1);
        // Of the six bits set beforehand only 0x20 is left.
        EXPECT_EQ(ptdopost[1]->sous_etat, 0x20);
        return int{ptdopost[1]->etat};
    };
    // In the first three cases the result differs from the state set beforehand, so the call has
    // to write it. For type 95 the outcome depends on the earlier state: 0 stays 0, and
    // out_of_service ends as 1.
    EXPECT_EQ(state(77, 77, true), out_of_service);
    EXPECT_EQ(state(139, 77, false), 0);
    EXPECT_EQ(state(143, 12, false), 0);
    EXPECT_EQ(state(95, 95, true), 0);
    EXPECT_EQ(state(95, 95, false), 1);
}

}  // namespace

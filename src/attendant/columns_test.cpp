// Each column of the tables of consoles, entities and groups reaches the field that it is for.
#include "attendant/attendant_groups.h"
#include "attendant/attendants.h"
#include "attendant/consoles/cdt_loader.h"
#include "attendant/consoles/console_loader.h"
#include "attendant/consoles/group_loader.h"
#include "attendant/entities/entity_loader.h"
#include "attendant/hunting/hunt_group_loader.h"
#include "attendant/hunting/reception_loader.h"
#include "attendant/small_tables.h"
#include "attendant/test_numbers.h"
#include "attendant/voice_mail_servers.h"
#include "hardware/boards/accesses.h"
#include "hardware/equipment_ranges.h"
#include "hardware/test_exchange.h"
#include "setup/table_creation.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "terminals/ralpost.h"
#include "terminals/set_access.h"

namespace {

// Two patterns tell the columns apart. A counted row holds in each column its place in the list of
// names, so fields read back in that order must print as 1, 2, 3 and so on, and two swapped
// columns show as two numbers out of order. A flag has no room for a count, so each flag gets a
// row of its own in which it alone is set.
class columns : public testing::Test {
  protected:
    void insert(const char *table, const char *names) const { insert_counted(database, table, names); }
    // Row numbers go up from the given one in the order of the names: from 2, the third name is
    // the one set in row 4. Tests that also have a counted row 1 start at 2 to keep clear of it.
    void flags(const char *table, const char *key, const char *names, int row = 0) const {
        insert_flags(database, table, key, names, row);
    }

    // Googletest builds these anew for each test, but the tables of the exchange are global, so a
    // test must itself reset what an earlier one may have loaded, as is done with tb_gpe_ope.
    small_plan plan;
    test_database database;
};

TEST_F(columns, of_hunt_groups) {
    constexpr int options = 10;
    database.create({"TABGPBX", "SETGPBX"});
    insert("TABGPBX",
           "pbx_number, name_pbx, modcycle, max_att, mcduapp, mcdudeb, grcatptt, grctconx, pbx_type, "
           "ref_subnetwork, ref_node, vm_language, vm_COS, vm_box_type, cat_robinet, gfu_no_list, "
           "gfu_entr, no_stand");
    // The group names its voice mail by number, while the record keeps the index of the server.
    // Placing 3900 at index 7 makes the loader find it, hence the 7 expected in vm_index.
    tab_mevo[7].number = conv_char_en_mcdu("3900");
    // Without a WHERE this reaches every row there is, so it runs before the flag rows are added
    // and only group 1 gets a mailbox.
    database.run("UPDATE TABGPBX SET vm_password = '1234', mcdumevo = '3900'");
    flags("TABGPBX", "pbx_number",
          "traiatt, debor, autoret, pooccgrp, grp_prio, routing_flag, pickup_call, pickup_by_ext, "
          "set_category, "
          "prio_call",
          2);
    // Comes after the flag rows on purpose: all eleven groups need this value, not just the first.
    database.run("UPDATE TABGPBX SET idx_acc = 255");
    EXPECT_EQ(printed_by(initgpbx), "");

    const typgpbx &group = p_tagpbx[1];
    // The leading 1 stands for the key column, which is the index of the record and not a field of
    // it. Names and numbers print alike, so a text column takes part in the count too.
    EXPECT_EQ(values(1, group.name_pbx, group.modcycle, group.max_att, group.mcduapp, group.mcdudeb,
                     group.grcatptt, group.grctconx, group.pbx_type, group.ref_subnetwork, group.ref_node,
                     group.vm_language, group.vm_COS, group.vm_box_type, group.cat_robinet, group.gfu_no_list,
                     group.gfu_entr, group.no_stand),
              counted(18));
    EXPECT_EQ(values(group.vm_index, group.vm_password), values(7, conv_char_en_4digit("1234")));
    for (int n = 0; n < options; ++n) {
        const typgpbx &one = p_tagpbx[2 + n];
        EXPECT_EQ(values(one.traiatt, one.debor, one.autoret, one.pooccgrp, one.grp_prio, one.routing_flag,
                         one.pickup_call, one.pickup_by_ext, one.set_category, one.prio_call),
                  flag(n, options));
    }
}

TEST_F(columns, of_reception_groups) {
    constexpr int options = 15;
    database.create({"GACC", "AFSUPACC"});
    flags("GACC", "gacc_id",
          "rggract, rac_sda, dissuasion, presobs, rvpaff, spearacc, taxfsda, rexact, wdrwauth, transfac, "
          "transpos, forcasque, helpextcall, ktx_acd, listendisp",
          2);
    // Must precede the counted row, whose nbposacc has to stay 2, its place in the list. Here only
    // the fifteen flag rows exist and get 40.
    database.run("UPDATE GACC SET nbposacc = 40");
    insert("GACC",
           "gacc_id, nbposacc, nbtypap, modcydeb, catconxaff, numfaisac, nsurdeux, nugpacc, nugprg, "
           "nugpdissu, nugpatt, nugpexc, treposa, tdebord, tdebatt, trotation, tpacrg, tpacdis, tpacmac, "
           "tctypap, tpacexc, seuil1, seuil2, mcdudis, mcdurvg, mcduexc");
    plan.station(3);
    // The supervisor is entered as a directory number and kept as a station: 2003 belongs to the
    // station 3 that the plan has just made, so the loader must come to 3.
    database.run("UPDATE GACC SET mcdurespon = '2003' WHERE gacc_id = 1");
    EXPECT_EQ(printed_by(initgacc), "");

    const tm_accueil &team = ptacc[1];
    EXPECT_EQ(values(1, team.nbposacc, team.nbtypap, team.modcydeb, team.catconxaff, team.numfaisac,
                     team.nsurdeux, team.nugpacc, team.nugprg, team.nugpdissu, team.nugpatt, team.nugpexc,
                     team.treposa, team.tdebord, team.tdebatt, team.trotation, team.tpacrg, team.tpacdis,
                     team.tpacmac, team.tctypap, team.tpacexc, team.seuil1, team.seuil2, team.mcdudis,
                     team.mcdurvg, team.mcduexc),
              counted(26));
    EXPECT_TRUE(team.supervisor == 3 && team.has_mcdudis && team.has_mcdurvg && team.has_mcduexc);
    for (int n = 0; n < options; ++n) {
        const tm_accueil &one = ptacc[2 + n];
        EXPECT_EQ(values(one.rggract, one.rac_sda, one.dissuasion, one.presobs, one.rvpaff, one.spearacc,
                         one.taxfsda, one.rexact, one.wdrwauth, one.transfac, one.transpos, one.forcasque,
                         one.helpextcall, one.ktx_acd, one.listendisp),
                  flag(n, options));
        // The flag rows leave the three number columns unset, and the has_ fields must say so; for
        // the counted row they were all true.
        EXPECT_FALSE(one.has_mcdudis || one.has_mcdurvg || one.has_mcduexc);
    }
}

TEST_F(columns, of_groups_of_attendants_and_their_routing) {
    database.create({"CDT", "ATT_GRP", "GUIDAR"});
    insert("CDT",
           "cdt_type, cdt_idx, cdt_grp, cdt_state, nightOvfMCDU, ovfOnNight, nightMCDU1, nightMCDU2, "
           "nightMCDU3, dayMCDU1, dayMCDU2, dayMCDU3, forward1MCDU1, forward1MCDU2, forward1MCDU3, "
           "forward2MCDU1, forward2MCDU2, forward2MCDU3");
    insert("ATT_GRP",
           "networkId, grpName, maxCalls, nightOvf, dayOvf, forward1Ovf, forward2Ovf, overload_prg, "
           "start_ring, stop_ring, seuil_next_call");
    insert("GUIDAR", "guidar_id, achemi_id, nuguid, tetaguid, noannu");
    // Entities use row 4 * entity + type of this table, above the rows of the 19 console types, so
    // it is sized by the number of entities. It must be there before the loaders run.
    tb_prio_pcot.allocate(0, 4 * currMaxEntity + 19);
    printed_by([] {
        ini_cdt();
        ini_att_grp();
        iniguidar();
    });
    // The key has two parts: cdt_type 1 chooses the groups and cdt_idx 2 the group, so the row
    // lands two places after the first group. The count also gives cdt_state the value 4, the
    // highest that is_distribution_state() accepts.
    const cdt_entry &entry = tb_distri_cdt[first_group_cdt + 2];
    std::string numbers;
    for (const auto &number : entry.numbers) numbers += " " + values(number);
    EXPECT_EQ(values(1, 2, entry.group, entry.state, entry.night_overflow, entry.ovfOnNight) + numbers,
              counted(18));
    const att_group &group = *tb_gpe_ope[1];
    EXPECT_EQ(values(1, group.grpName, group.maxCalls, group.nightOvf, group.dayOvf, group.forward1Ovf,
                     group.forward2Ovf, group.overload_prg, group.start_ring, group.stop_ring,
                     group.seuil_next_call),
              counted(11));
    const guide_route &route = rguidar[1][2];
    EXPECT_EQ(values(1, 2, route.nuguid, route.tetaguid, route.noannu), counted(5));
}

TEST_F(columns, of_entities) {
    database.create({"CDT", "ENTITY", "ENTBASCUL", "ENTBASCU2", "NTTABV", "NTTSEL"});
    tb_prio_pcot.allocate(0, 4 * currMaxEntity + 19);
    // Groups of attendants loaded by another test would otherwise still be there when the entities
    // are loaded.
    tb_gpe_ope = {};
    insert(
        "ENTITY",
        "entity_id, name, UTF8_name, isdn_number, isdn_number_sup, society_number, vm_box, "
        "sd_secret_identity, aoc2_for_install, aoc3_for_install, langue, vmail_id, cadenas, music_on_hold, "
        "ope_waiting_guide, trunkgrp_id, extCallBackTab, overf_timer, centrex_serv, nightoverflow, "
        "overflow_on_no, nightrtg1, nightrtg2, nightrtg3, dayrtg1, dayrtg2, dayrtg3, forwarding1rtg1, "
        "forwarding1rtg2, forwarding1rtg3, forwarding2rtg1, forwarding2rtg2, forwarding2rtg3, "
        "u_pubtg_woutdial, n_pubtg_woutdial, u_prvtg_woutdial, n_prvtg_woutdial, u_pubtg_wdial, "
        "n_pubtg_wdial, u_prvtg_wdial, n_prvtg_wdial, u_int_callee_wdial, n_int_callee_wdial, "
        "u_pubtg_nanswddi, n_pubtg_nanswddi, u_prvtg_nanswddi, n_prvtg_nanswddi, overf_timer_crg, "
        "centrex_serv_crg, extn1, extn2, extn3, extn4, extn5, extn6, extn7, extn8, extn9, extn10, extn11, "
        "extn12");
    // Runs while entity 1 is the only row, so the flag entities get no password.
    database.run("UPDATE ENTITY SET password = '1234', ldap_directory = 5, attgrp_manager = -1");
    flags("ENTITY", "entity_id", "prioritary, Emergency_Call_Attd, Is_Crg", 2);
    // Reaches all four entities. For entity 1 the numbers are those that counting gave already:
    // overf_timer is the 18th name and extn12 the 61st. The flag entities get them as well, so
    // that entity 4, the one with Is_Crg, has both sets of columns filled and shows which of them
    // was read.
    database.run(
        "UPDATE ENTITY SET overf_timer = 18, centrex_serv = 19, overf_timer_crg = 48, centrex_serv_crg = 49, "
        "extn1 = '50', extn12 = '61', ldap_directory = 5, attgrp_manager = -1");
    // The key is 1, so area00 to area31 hold 2 to 33 and disc_00 to disc_07 hold 2 to 9. The
    // checks at the end therefore start their text with "1".
    std::string areas = "entity_id", selectors = "entity_id";
    for (int n = 0; n < 32; ++n) areas += formatted(", area%02d", n);
    for (int n = 0; n < 8; ++n) selectors += formatted(", disc_%02d", n);
    insert("NTTABV", areas.c_str());
    insert("NTTSEL", selectors.c_str());
    const std::string printed = printed_by([] {
        // The distribution table is empty until ini_cdt() has run, and the routing of the entities
        // is read back from it, so this order is needed.
        ini_cdt();
        inientity();
    });
    EXPECT_EQ(printed, "");

    const entity_record &entity = *tb_entite[1];
    const cdt_entry &routing = tb_distri_cdt[first_entity_cdt + 1];
    std::string numbers, priorities;
    for (const auto &number : routing.numbers) numbers += " " + values(number);
    // For entity 1 the types 19 to 22 are rows 23 to 26. Unused slots hold -1 and are skipped;
    // what remains, read by type and then by slot, must be the fourteen trunk group and callee
    // columns in order, 34 to 47.
    for (int type = first_entity_call_type; type <= last_entity_call_type; ++type)
        for (const int priority : tb_prio_pcot[4 + type])
            if (priority != -1) priorities += " " + values(priority);
    EXPECT_EQ(
        values(1, entity.name, entity.UTF8_name, entity.isdn_number, entity.isdn_number_sup,
               entity.society_number, entity.vm_box, entity.sd_secret_identity, entity.aoc2_for_install,
               entity.aoc3_for_install, entity.langue, entity.vmail_id, entity.cadenas, entity.music_on_hold,
               entity.ope_waiting_guide, entity.trunkgrp_id, entity.extCallBackTab, entity.overf_timer,
               entity.centrex_serv, routing.night_overflow, routing.ovfOnNight) +
            numbers + priorities,
        counted(47));
    EXPECT_EQ(values(entity.password, entity.ldap_directory), values(conv_char_en_4digit("1234"), 5));
    for (int n = 0; n < 3; ++n)
        EXPECT_EQ(values(tb_entite[2 + n]->prioritary, tb_entite[2 + n]->Emergency_Call_Attd,
                         tb_entite[2 + n]->Is_Crg),
                  flag(n, 3));
    // Where calls go to stations of the entity, it has columns of its own.
    const cdt_entry &stations = tb_distri_cdt[first_entity_cdt + 4];
    EXPECT_EQ(values(tb_entite[4]->overf_timer, tb_entite[4]->centrex_serv, stations.numbers[0],
                     stations.numbers[11]),
              "48 49 50 61");

    std::string found = "1";
    for (const int area : entity.areas) found += " " + values(area);
    EXPECT_EQ(found, counted(33));
    found = "1";
    for (const int selector : entity.selectors) found += " " + values(selector);
    EXPECT_EQ(found, counted(9));
}

// A board of digital sets is at coupler 1 of crystal 0.
TEST_F(columns, of_consoles) {
    database.create({"ATTENDANT", "YDL_STORE", "YDL_DATA", "CDT"});
    maxInit();
    tableCreation();
    ini_term();
    ini_div_tab();
    // Marks every rack empty, so rack 0 can be declared present only afterwards.
    fill_all_rack_empty();
    rack_table[0].empty = false;
    // The board gets room for 32 equipment numbers, and its terminals 0 to 31 are then created on
    // it. The consoles below are placed on these by their position column.
    varcpl_rout[0][1] = {CPL_JQ, find_tabeqt_nb(32), -1, -1, -1, 0, 0};
    creation_error error;
    ASSERT_TRUE(init_resu_jq(0, 1, 0, 31, error));
    tb_gpe_ope = {};
    tb_gpe_ope[0] = newtel<att_group>();
    tb_prio_pcot.allocate(0, 4 * currMaxEntity + 19);
    ini_cdt();
    // The key networkId is left out of the count because nulog comes first; the update that
    // follows supplies it.
    insert("ATTENDANT",
           "nulog, numan, catptt, cattax, caller_cat, langue, int_keyb, EK_pres, typ_of_keyb, "
           "cat_robinet, droit_robinet, centfrai, autoriac, avecode, tone_monitoring, "
           "auto_withdraw, inter_soc_call, VIP_feature, VIP_feature_type, position");
    // Has no WHERE and sets the key, so it must run while this console is the only row. After the
    // flag rows it would give all of them the number 7.
    database.run(
        "UPDATE ATTENDANT SET networkId = 7, coupler = 1, stationType = 1, codsecre = '1234', entity_nbr = "
        "1, "
        "qoscat = 15, Implicit_Mode = 2, Implicit_Level = 3, Explicit_Mode = 4, Explicit_Level = 5, "
        "ring_delay = 2, AOM1_typ = 1, AOM2_typ = 3, AOM3_typ = 2, MAC_PC_pres = 2");
    flags("ATTENDANT", "networkId",
          "potentiometer, with_uta, transp_vsi, Prio_Present, sup_services, suu_secret_code");
    // Each flag console gets its own nulog and position, 10 and 0 up to 15 and 5, so that no two
    // share a terminal and none meets console 7 at position 20.
    for (int n = 0; n < 6; ++n)
        database.run(formatted(
            "UPDATE ATTENDANT SET coupler = 1, S0_pres = 1, nulog = %d, position = %d WHERE networkId = %d",
            10 + n, n, n));
    database.insert("YDL_STORE", "att_id, store_idx, info", {"7, 12, '4711'"});
    database.insert("YDL_DATA",
                    "att_id, logo, time_12_24, private_msg1, private_msg2, private_msg3, private_msg4",
                    {"7, 'Welcome', 1, '1', '2', '3', '4'"});
    EXPECT_EQ(printed_by(ini_att), "");

    ASSERT_NE(tabopc[7], nullptr);
    const att_console &console = *tabopc[7];
    const zdpost_tel &zd = console.station->zd;
    // Only the low 16 bits of nulog are compared with the column. The last of the twenty,
    // position, is no field of the console and is read back as the terminal of its equipment.
    EXPECT_EQ(values(console.station->nulog & 0xFFFF, zd.numan, zd.catptt, zd.cattax, zd.caller_cat,
                     zd.langue, zd.int_keyb, zd.EK_pres, zd.typ_of_keyb, zd.cat_robinet, zd.droit_robinet,
                     zd.centfrai, console.autoriac, console.avecode, console.tone_monitoring,
                     console.auto_withdraw, console.inter_soc_call, console.VIP_feature,
                     console.VIP_feature_type, tabadrphy[console.neqt].terminal),
              counted(20));
    // Mode and level are packed into one byte, the mode in the upper half: modes 2 and 4 with
    // levels 3 and 5 give 0x23 and 0x45. The ring_delay of 2 is expected as the pair 1, 0.
    EXPECT_EQ(values(zd.nuope, zd.codsecre, zd.n_standard, zd.qoscat, zd.implicit_prio, zd.explicit_prio,
                     console.ringing[0], console.ringing[1]),
              values(7, conv_char_en_4digit("1234"), 1, 15, 0x23, 0x45, 1, 0));
    // The adapter, two data devices, three modules with their first keys, the keyboard on the set's own
    // number, a MAC, no analog port, and an S0 port.
    const auto devices_of = [](const att_console &of) {
        // The devices of a set lie one after another from this index, so adding the device
        // constant reaches each. They print as type:equipment.
        const int set = find_ind_tab_jq_typ(of.neqt);
        std::string devices;
        for (int device = device_v24; device <= device_s0_port; ++device)
            devices += formatted(" %d:%d", tab_jq_typ[set + device].type, tab_jq_typ[set + device].neqt);
        return devices;
    };
    EXPECT_EQ(console.neqt, 21);
    EXPECT_EQ(devices_of(console), " 0:33 0:-1 0:-1 1:39 3:59 2:75 0:21 1:34 0:-1 0:-1");
    // Console 0 has S0_pres set and no other device. Its last place therefore shows -2, where
    // console 7, without that column, shows -1.
    EXPECT_EQ(devices_of(*tabopc[0]), " 0:-1 0:-1 0:-1 0:-1 0:-1 0:-1 0:-1 0:-1 0:-1 0:-2");
    const ral_repertory &kept = *zd.pt_rall->pt_ral_rep;
    const auto &messages = kept.private_messages;
    EXPECT_EQ(values(kept.logo, messages[0], messages[1], messages[2], messages[3],
                     NumpackToChar(kept.numbers[12].numero, kept.numbers[12].nbdig)),
              "Welcome 1 2 3 4 4711");
    EXPECT_TRUE(kept.twelve_hour_clock && !kept.automatic_record);
    for (int n = 0; n < 6; ++n) {
        const zdpost_tel &of = tabopc[n]->station->zd;
        EXPECT_EQ(values(of.potentiometer, of.with_uta, of.transp_vsi, of.Prio_Present,
                         tabopc[n]->sup_services, tabopc[n]->suu_secret_code),
                  flag(n, 6));
    }
}

}  // namespace

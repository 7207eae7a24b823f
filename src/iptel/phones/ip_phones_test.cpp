/*
 * Checks the loading of IP phones, from their identities and domains to their display and audio
 * settings. The fixture builds a small exchange in which station() makes a station with its
 * equipment, physical address and IP part; tests adjust these records, insert rows, run a step and
 * read the same records again. Steps write to global tables, so expected values often depend on
 * what an earlier part of the same test stored.
 */
#include "iptel/phones/ip_phones.h"

#include <gtest/gtest.h>

#include "hardware/test_exchange.h"
#include "iptel/cs_addresses.h"
#include "iptel/domains/ip_addresses.h"
#include "iptel/phones/ip_terminals.h"
#include "iptel/phones/phone_identities.h"
#include "iptel/phones/phone_settings.h"
#include "schema/ip.h"
#include "schema/ip_phones.h"
#include "schema/stations.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "support/test_database.h"
#include "terminals/ip_phone.h"
#include "terminals/phones/phone_classes.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "translator/translators.h"

namespace {

constexpr typterm ip_set = 149, sip_extension = 159;

// The MAC address is the same throughout, so two identities differ by the sub address alone.
wkp_ip_address identity(int sub_address) {
    wkp_ip_address made;
    made.assign("00:80:9f:00:00:01", sub_address);
    return made;
}

// Stations are numbered 0 to 9, and three identities fit, few enough for a test to fill the table.
struct ip_phones : testing::Test, empty_exchange, test_database {
    ip_phones() {
        currMaxUser = 9;
        ptdopost.allocate(currMaxUser);
        tab_wkp_ip.allocate(3);
        varcpl_rout[2][1] = {cpl_z, 0, -1, -1, -1, fictive_analog_board};
    }

    // Equipment numbers are 1000 plus the station number, so station 1 is equipment 1001 in the
    // tests. The returned reference points into the new record, and a test can change it before
    // running a step.
    static zdpost_tel &station(int nulog, typterm type) {
        poste_tel *made = ptdopost[nulog] = newtel<poste_tel>();
        made->typterm = digital_station;
        made->parts = has_station_data;
        made->neqt = tabeqt[nulog] = 1000 + nulog;
        tabneph[made->neqt] = made;
        fill_adrphy(made->neqt, 2, 1, 0, nulog);
        made->zd.typterm = type;
        made->zd.ip_flag = type == ip_set;
        // The -1 means no link and no set; a 0 would name an existing number.
        made->zd.link_z_cp = made->zd.nulog_logag = -1;
        made->zd.pt_rall = newtel<ralpost>();
        made->zd.pt_rall->pt_ral_ip = newtel<ral_ip>();
        return made->zd;
    }
};

TEST_F(ip_phones, identities_and_keys_are_unique_and_take_the_first_free_entry) {
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(1), 5), 1);
    // This key equals 5 in its low 16 bits, so it would be refused as present if keys were cut to
    // 16 bits.
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(2), 5 + 65536), 2);
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(3), 7), 3);
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(4), 8), phone_identities::full);
    EXPECT_EQ(tab_wkp_ip.remove_entry(identity(1)), 0);
    // Entry 1 has just been freed, so the table is not full. The first attempt fails on the key 7,
    // the second on the identity 3, both still held by entry 3.
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(4), 7), phone_identities::present);
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(3), 8), phone_identities::present);
    EXPECT_EQ(tab_wkp_ip.remove_entry_spyd(7), 0);
    // Entries 1 and 3 are free now, and the lower one is taken.
    EXPECT_EQ(tab_wkp_ip.add_entry(identity(3), 5), 1);
    // -1, 0 and 4 lie outside the entries 1 to 3, and entry 3 is empty since its removal by key.
    for (int index : {-1, 0, 3, 4})
        EXPECT_EQ(tab_wkp_ip.remove_entry(index), phone_identities::absent) << index;
}

TEST_F(ip_phones, the_last_agent_gets_the_identity_of_his_set) {
    create({"TAB_IPP"});
    const ral_ip &set = *station(1, ip_set).pt_rall->pt_ral_ip,
                 &sip = *station(2, sip_extension).pt_rall->pt_ral_ip;
    // The agent has the highest number, so the pass over the stations must include currMaxUser
    // itself.
    zdpost_tel &agent = station(currMaxUser, ip_set);
    agent.typ_acd = acd_supervisor;
    agent.nulog_logag = 1;
    insert("TAB_IPP", "nulog, mac_station_add, IP_Address, voice_codec",
           {"1, '00:80:9f:00:00:01', '', 2", "2, '00:80:9f:00:00:02', '10.0.0.2', 3"});
    EXPECT_EQ(printed_by(ini_ipphone), "");
    // The set's row creates entry 1 with the key of equipment 1001. The agent then holds that
    // entry, whose key still names the set, and the set is back at 0.
    EXPECT_EQ(agent.pt_rall->pt_ral_ip->identity, 1);
    EXPECT_EQ(tab_wkp_ip[1].key, 1001);
    EXPECT_TRUE(set.identity == 0 && set.ip_phone && set.no_reset_for_update);
    // The SIP extension keeps its codec, but its MAC and IP addresses are dropped without a
    // message.
    EXPECT_TRUE(sip.identity == 0 && !sip.ip_phone && !sip.address.is_set() && sip.voice_codec == 3);
}

// The sources are tried on different stations: 1 has a domain of its own, 2 an address, 3 only its
// rack, and 4 has no equipment at all.
TEST_F(ip_phones, a_station_lies_in_the_domain_of_its_phone_its_address_or_its_rack) {
    station(1, ip_set).pt_rall->pt_ral_ip->ip_domain = 700;
    ral_ip &sip = *station(2, sip_extension).pt_rall->pt_ral_ip;
    station(3, 1);
    station(4, 1);
    ptdopost[4]->neqt = -1;
    rack_table[2].rack_domain = 30;
    t_ip_domain_entry subnet{ipv4_address("10.0.0.0"), {}, ipv4_address("255.255.0.0"), sequence_subnet, 12};
    // The entry is a local variable and the table holds its address, so the table is emptied again
    // at the end of the test.
    dom_entry_ip_tab = {{&subnet}};
    initDefaultIpdomain(12);

    EXPECT_TRUE(IsIP_Phone(1001) && !Eqt_is_a_SIP(1001));
    EXPECT_TRUE(Eqt_is_a_SIP(1002) && !IsIP_Phone(1002));
    ptdopost[2]->zd.link_z_cp = 5;
    EXPECT_TRUE(is_a_sip(1002) && !Eqt_is_a_SIP(1002)) << "it hangs on an equipment";
    // The link is taken back, because the lookups by address below need station 2 as a plain SIP
    // extension again.
    ptdopost[2]->zd.link_z_cp = -1;

    EXPECT_EQ(getIPDomainNumber(1), 700);
    EXPECT_EQ(getIPDomainNumber(2), 0);
    sip.address = ipv4_address("10.0.4.4");
    // The word holds the kind above the number: 2 << 14 | 12 = 32780.
    EXPECT_EQ(get_dom_grindu(1002), tip_domain::of(2, 12));
    EXPECT_EQ(getIPDomainNumber(2), 12);
    EXPECT_EQ(getIPDomainNumber(3), 30);
    EXPECT_EQ(getIPDomainNumber(4), 0);
    // The board on coupler 0 of crystal 2 outranks the rack, so station 3 moves from domain 30 to
    // 31.
    zdip_cpl main_board;
    main_board.domain = 31;
    varcpl[2][0].pt_ip = &main_board;
    varcpl_rout[2][0].type_cpl = cpl_wfs;
    EXPECT_EQ(getIPDomainNumber(3), 31);
    // These are a number below the range, an ordinary station, an equipment without a station, and
    // a number far above those in use.
    for (int neqt : {-1, 1003, 1005, 99999}) EXPECT_FALSE(IsIP_Phone_Or_IP_Dect_Or_Grindu(neqt)) << neqt;
    dom_entry_ip_tab = {};
}

TEST_F(ip_phones, each_column_has_its_field) {
    create({"TAB_IPP", "QOSCAT", "COSPHONE", "GRINDUCOS", "AUDIOQEV1", "AUDIOQEV2"});
    const ral_ip &set = *station(1, ip_set).pt_rall->pt_ral_ip;
    with_patterned_rows<ipphone_table>(
        [](auto &row) {
            row.nulog = 1;
            // Without a MAC address no identity is entered, so repeated rows cannot collide in
            // tab_wkp_ip.
            row.mac_station_add = "";
        },
        [&](const auto &row) {
            EXPECT_EQ(printed_by(ini_ipphone), "");
            expect_copied(set, row, [](const auto &of) {
                return values(of.voice_codec, of.type_of_service, of.volume_sys, of.loc_volume,
                              of.ipsoftphone_emul);
            });
            // The field is the negation of its column and cannot go through expect_copied.
            EXPECT_EQ(set.no_reset_for_update, row.reset_for_update == 0);
        });
    // 15 is the last of the sixteen categories.
    with_patterned_rows<qoscat_table>([](auto &row) { row.qos_cat_id = 15; },
                                      [](const auto &row) {
                                          printed_by(ini_qoscat);
                                          expect_copied(pt_IPQoS[15], row, [](const auto &of) {
                                              return values(of.used_8021q, of.prio_8021q, of.diff_dscp,
                                                            of.v_id, of.udp_lost, of.udp_lost_reinit,
                                                            of.udp_keep_alive, of.sip_diffserv, of.sip_lost,
                                                            of.sip_keep_alive);
                                          });
                                      });
    with_patterned_rows<qev_phonecos_table>(
        [](auto &row) { row.PhoneCosId = 2; },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_phonecosqev), "");
            const QevPhoneCos &made = p_qev_phone_cos[2];
            expect_copied(made, row, [](const auto &of) {
                return values(of.RightHomePage, of.RightHomeBar, of.CbnDisplayName, of.DisplayEncryptedCom,
                              of.DisplaySupervState, of.ShowTopInfoPage, of.PosTopPersoPage,
                              of.DisplayNoAnswCall, of.HideKeyForwardMevo, of.DisPersoPageOffHook,
                              of.KeepRTPFlow, of.bluetoothEnabled, of.TransparentReboot, of.NoDialPadRotation,
                              of.HideServicesLists);
            });
            expect_copied(made, row, [](const auto &of) {
                return values(of.RingingCadencing, of.StateLedMsg, of.AuthorizedIME, of.StatePCPort,
                              of.SkinNumber, of.SecondCallRingType, of.StableMode, of.Reserv3, of.prsappid,
                              of.MelodyFile);
            });
        });
    with_patterned_rows<grindu_phonecos_table>(
        [](auto &row) { row.PhoneCosId = 2; },
        [](const auto &row) {
            EXPECT_EQ(printed_by(ini_grinduphonecos), "");
            const GrinduPhoneCos &made = p_grindu_phone_cos[2];
            expect_copied(made, row, [](const auto &of) {
                return values(of.DisplayUTF8, of.DisplayInfoCS, of.Bit_Reserv2, of.Bit_Reserv3,
                              of.Bit_Reserv4, of.Bit_Reserv5, of.Bit_Reserv6, of.Bit_Reserv7);
            });
            // The row has four separately named columns where the record has an array, so
            // GrinduCosReserv1 belongs to index 0.
            const std::string reserved[] = {values(row.GrinduCosReserv1), values(row.GrinduCosReserv2),
                                            values(row.GrinduCosReserv3), values(row.GrinduCosReserv4)};
            for (int i = 0; i < std::ssize(reserved); ++i)
                EXPECT_EQ(values(made.GrinduCosReserv[i]), reserved[i]);
        });
    // No column needs a fixed value here. The row has no record of its own either; its columns go
    // to separate globals.
    with_patterned_rows<audioqev2>([](auto &) {},
                                   [](const auto &row) {
                                       printed_by(ini_audioqev);
                                       EXPECT_EQ(QEV_SLR_for_analogic_call, row.SLR_analogic);
                                       EXPECT_EQ(QEV_SLR_for_numeric_call, row.SLR_numeric);
                                       EXPECT_EQ(QEV_IP_STMR_handset_call, row.IP_STMR_handset);
                                       EXPECT_EQ(QEV_IP_STMR_headset_call, row.IP_STMR_headset);
                                       EXPECT_EQ(QEV_JQ_STMR_handset_ana_call, row.JQ_STMR_handset_ana);
                                       EXPECT_EQ(QEV_JQ_STMR_handset_num_call, row.JQ_STMR_handset_num);
                                       EXPECT_EQ(QEV_JQ_STMR_headset_ana_call, row.JQ_STMR_headset_ana);
                                       EXPECT_EQ(QEV_JQ_STMR_headset_num_call, row.JQ_STMR_headset_num);
                                   });
}

TEST_F(ip_phones, a_phone_gets_its_settings_up_to_their_limits) {
    create({"QEV_PARAM"});
    Remanent_Translator_Initialization();
    zdpost_tel &zd = station(1, 155);
    ralpost_qev &phone = *(zd.pt_rall->pt_ral_qev = ralpost_qev::createRemanent(155));
    const std::string columns =
        "nulog, AppliCosId, PhoneCosId, DefHomePage, DefaultIME, SilentMode, ProgressMode, NbBeepRing, "
        "ExternRing, BossRing, PriorityRing, JackDevice, UsbDevice, ReferenceKOSU, AppliId";
    // The lambda reads the phone anew at each call, so the same text serves to compare the state
    // after both loads.
    const auto settings = [&] {
        const QevAudioPar &audio = phone.audio;
        return values(phone.AppliCosId, phone.PhoneCosId, phone.DefHomePage, phone.DefaultIME,
                      audio.SilentMode, audio.ProgressMode, audio.NbBeepRing, audio.ExternRing,
                      audio.BossRing, audio.PriorityRing, audio.JackDevice, audio.UsbDevice,
                      phone.mobile->ReferenceKOSU, phone.AppliId);
    };
    // Two values are stored differently from the row: DefHomePage 3 becomes 6 and ReferenceKOSU 15
    // becomes 7. The others sit within their limits and arrive unchanged.
    insert("QEV_PARAM", columns, {"1, 31, 30, 3, 5, 6, 4, 3, 255, 254, 253, 2, 1, 15, 'ABCD'"});
    EXPECT_EQ(printed_by(ini_ralqev), "");
    const std::string accepted = "31 30 6 5 6 4 3 255 254 253 2 1 7 ABCD";
    EXPECT_EQ(settings(), accepted);
    // The old row goes first, since otherwise the step would load station 1 twice.
    run("DELETE FROM QEV_PARAM");
    // Ten values are too large: both class numbers at 32, DefHomePage and the three rings at 256,
    // and ProgressMode, NbBeepRing, JackDevice and UsbDevice at 5. That is the 10 in the message.
    // The fields concerned keep what the first load gave them, so the settings do not change.
    insert("QEV_PARAM", columns, {"1, 32, 32, 256, 5, 6, 5, 5, 256, 256, 256, 5, 5, 7, 'ABCD'"});
    EXPECT_EQ(printed_by(ini_ralqev),
              "ERROR 4351 : DATA INCONSISTENCY, Table QEV_PARAM, nulog=1 Attribut=10 \n");
    EXPECT_EQ(settings(), accepted);
}

TEST_F(ip_phones, levels_password_and_languages) {
    create({"AUDIOQEV1", "AUDIOQEV2", "IPLUMEN", "LANGCOMP"});
    // Type 0 goes to the handset levels and type 1 to the handsfree ones. The row with type 2 and
    // level 99 fits neither.
    insert("AUDIOQEV1", "type, level, db", {"0, 12, -6", "2, 99, 0", "1, 10, 30"});
    insert("AUDIOQEV2", "SLR_analogic, JQ_STMR_headset_ana", {"1, -7"});
    // A row sets bit lang_type in the entry displang of the table for its set_type. Type 4 has no
    // table, and the last row has compatib 0 and sets nothing.
    insert("LANGCOMP", "set_type, lang_type, displang, compatib",
           {"0, 1, 2, 9", "1, 3, 4, 1", "2, 5, 6, 1", "3, 7, 0, 1", "4, 9, 9, 1", "0, 6, 2, 0"});
    for (auto step : {ini_audioqev, ini_langcomp}) printed_by(step);
    EXPECT_EQ(QEV_RLR_hdset_mode[12], -6);
    // A level that no row fills is -127.
    EXPECT_EQ(QEV_RLR_hdset_mode[11], -127);
    EXPECT_EQ(QEV_RLR_hdsfree_mode[10], 30);
    EXPECT_EQ(QEV_JQ_STMR_headset_ana_call, -7);
    std::string together;
    for (const auto *table : {&kosu_displang_compatibility, &qev_a_displang_compatibility,
                              &qev_bcd_displang_compatibility, &ope_qdw_displang_compatibility})
        for (const auto &types : *table) together += formatted("%lx ", types.to_ulong());
    // Each table prints eight hexadecimal words. The row 0, 1, 2 gives 1 << 1 = 2 at index 2 of
    // the first table, and the row 3, 7, 0 gives 1 << 7 = 80 at index 0 of the last. A 42 in the
    // first table would mean that the row with compatib 0 had been counted.
    EXPECT_EQ(together, "0 0 2 0 0 0 0 0 0 0 0 0 8 0 0 0 0 0 0 0 0 0 20 0 80 0 0 0 0 0 0 0 ");

    // IPLUMEN is still empty here, so the timer shows its default of 500.
    EXPECT_EQ(printed_by(ini_iplumen), "");
    EXPECT_EQ(arp_spoofing_timer, 500);
    EXPECT_EQ(QEV_mmi_salt.size(), 16);
    insert("IPLUMEN", "passwd1_bcd, passwd2_bcd, passwd3_bcd, passwd4_bcd, arp_spoof_timer",
           {"5, 6, 7, 8, 9"});
    // The length is put last, so the result can be compared directly with the texts of the loop
    // below.
    const auto text = [](const QevPassword &of) {
        return values(of.words[0], of.words[1], of.words[2], of.words[3], of.length);
    };
    // The third word alone makes none.
    for (const char *password : {"0 0 3 0 0", "1 0 0 0 16", "0 2 0 0 16", "0 0 0 4 16"}) {
        // Four numbers are read from the text and stored; the fifth is the expected length, 16 for
        // a password and 0 for none.
        int words[4];
        std::sscanf(password, "%d %d %d %d", &words[0], &words[1], &words[2], &words[3]);
        run("UPDATE IPLUMEN SET passwd1_a = ?, passwd2_a = ?, passwd3_a = ?, passwd4_a = ?",
            {words[0], words[1], words[2], words[3]});
        EXPECT_EQ(printed_by(ini_iplumen), "");
        EXPECT_EQ(text(QEV_password_a), password);
        // The two passwords are independent: this one keeps its length of 16 even when the other
        // has none.
        EXPECT_EQ(text(QEV_password_bcd), "5 6 7 8 16");
        EXPECT_EQ(arp_spoofing_timer, 9);
    }
}

}  // namespace

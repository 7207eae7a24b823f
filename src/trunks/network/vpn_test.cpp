/*
 * Fills VPNCANAL, HYBRIDBUS and VPNLINK with rows, runs inivpncanal or inivpnlink on them, and
 * compares the global records with the values put in. Incidents are compared as the text that the
 * loader prints. Three tests go on to what happens after loading: the flow control timer when
 * channels are freed, the linking and release of overflows, and the release of a connected way.
 * Records, trunks and gunners are reached through global tables, so a test that puts a pointer to
 * a local object there may have to take it out again itself.
 */
#include "trunks/network/vpn.h"

#include "hardware/access_zone.h"
#include "support/call_server_recorder.h"
#include "support/copied_columns.h"
#include "trunks/network/packet_engine.h"
#include "trunks/network/vpn_loader.h"
#include "trunks/test_trunks.h"

namespace {

// Link group 2000 exists before any loader runs, because the rows of several tests name it in
// link_id or main_tg_id. Its deborde_it is set so that a test can find the flag again in a hybrid
// access.
struct vpn : trunk_exchange {
    vpn() {
        database.create({"VPNLINK", "VPNCANAL"});
        faisceaux[2000] = newtel<donfais>();
        faisceaux[2000]->deborde_it = true;
        av_lap_tab.clear();
    }
};

TEST_F(vpn, channels_keep_their_address_in_the_form_of_their_mode) {
    const std::string long_number(40, '7');
    database.insert("VPNCANAL", "node, sig_mode, called_number",
                    {"4, 3, '10.1.2.3'", "5, 2, '" + long_number + "'", "6, 1, '10'"});
    inivpncanal();
    EXPECT_EQ(RemaCanalVirtuel[4].ip_address, 0x0302010AU);
    EXPECT_EQ(RemaCanalVirtuel[5].called_number, long_number.substr(0, 31));
    EXPECT_EQ(text_of(RemaCanalVirtuel[6].called_digits), "10");
    EXPECT_TRUE(RemaCanalVirtuel[7].free);

    // Flow control is short only while the engine has the access point of a way over IP.
    EXPECT_EQ(tempo_ctrl_flux_ip, 60000);
    init_x25_sys_param();
    l2_link point{84, 0, true};
    av_lap_tab[0] = {&point};
    // Channel 5 has no IP address, so channel 4 is still a way over IP after this call and the
    // timer is 1000. Once channel 4 is freed too, none is left and the timer is 60000 again.
    fv_CanalVirtuel_free(RemaCanalVirtuel[5]);
    EXPECT_EQ(tempo_ctrl_flux_ip, 1000);
    fv_CanalVirtuel_free(RemaCanalVirtuel[4]);
    EXPECT_EQ(tempo_ctrl_flux_ip, 60000);
}

TEST_F(vpn, hybrid_accesses_get_their_parts_until_the_area_is_full) {
    ASSERT_TRUE(ok_create_one_hybrid_board(hybrid_crystal, 5));
    // The address mixes upper and lower case and has 6 of 40 digits: 47fF01 gives the bytes 0x47,
    // 0xFF and 0x01, and the other 17 are 0. The twin signals in another way than the main part,
    // so one row covers both kinds.
    database.insert("HYBRIDBUS",
                    "link_id, node, acces_id, sig_prot, gunner_id, atm_main_crys, atm_main_cpl, "
                    "atm_main_ter, atm_main_numb, "
                    "atm_main_vc, atm_sync_prio, twin_acces, twin_sig_prot, twin_dfn2_rate, tempo_to_twin",
                    {"2000, 7, 24, 12, 9, 19, 5, 2, '47fF01', 77, 255, 1, 13, 4, 30"});
    database.insert("HYBRIDBUS", "link_id, node, hybridbus_id, twin_acces, twin_hybridbus_id",
                    {"2000, 8, 1, 1, 2", "2000, 9, 3, 0, 0"});
    tireur gunner;
    nulog_gunner[9] = &gunner;
    // Leaves room for three parts. The first row takes two, main and twin. The second gets its
    // main part but no twin, which is reported as 202 for twin_hybridbus_id 2. The third gets no
    // main part, reported as 103 for hybridbus_id 3.
    fb_charge(x25_area_bytes - 4 - 3 * OVpnLocPart::area_bytes);
    EXPECT_EQ(printed_by(inivpnlink),
              "ERROR 2657 : MEMORY ALLOCATION FAILURE HYBRIDBUS info3=202\n"
              "ERROR 2657 : MEMORY ALLOCATION FAILURE HYBRIDBUS info3=103\n");
    // The table outlives the test and gunner is a local object, so the entry must not keep
    // pointing to it.
    nulog_gunner[9] = nullptr;

    const HybridAcces &access = as_HybridSigDesc[7][24];
    EXPECT_EQ(access.tempo_to_twin, 30);
    // The row has no such column: the flag is the one that the fixture set in group 2000, which
    // link_id names.
    EXPECT_TRUE(access.deborde_it);
    EXPECT_EQ(access.twin->signalling, sig_on_dialled_connection);
    // The rate is not stored as it stands in the column: 4 becomes 9 here, and in a later test 1
    // becomes 3 and 3 becomes 7, which is twice the value plus one.
    EXPECT_EQ(access.twin->dfn2_rate, 9);
    // std::get throws when the access zone holds another variant, so this line also checks that
    // the equipment was made as an ATM access.
    const atm_access &atm = std::get<atm_access>(access_zone_on(access.main->atm_neqt)->acc_variant);
    EXPECT_EQ(atm.address, (std::array<std::uint8_t, 20>{0x47, 0xFF, 0x01}));
    EXPECT_EQ(atm.vc, 77);
    EXPECT_EQ(gunner.address, (access_address{hybrid_crystal, 5, 2}));
    EXPECT_EQ(gunner.access_number, 24);

    delete_hyb_atm(gunner.address);
    EXPECT_EQ(tabneph[access.main->atm_neqt], nullptr);
}

TEST_F(vpn, a_channel_has_the_columns_of_its_row) {
    // The columns get 1, 2, 3 and 4 in their order. That makes the node 1 and sig_mode 2, the mode
    // that keeps called_number as text, so a swapped pair of columns would show in the comparison.
    insert_counted(database, "VPNCANAL", "node, sig_mode, called_number, rate_x25");
    database.insert("VPNCANAL", "node, sig_prot", {"2, 1"});
    inivpncanal();
    const CanalVirtuel &channel = RemaCanalVirtuel[1];
    EXPECT_EQ(values(1, channel.signalling, channel.called_number, channel.rate_x25), counted(4));
    EXPECT_TRUE(RemaCanalVirtuel[2].sig_prot && !channel.sig_prot);
}

// What a part signals over decides which columns it takes: there is a row for each such kind.
TEST_F(vpn, a_hybrid_access_has_the_columns_of_its_row) {
    ASSERT_TRUE(ok_create_one_hybrid_board(hybrid_crystal, 5));
    faisceaux[2001] = newtel<donfais>();
    // Eighteen different values, so that a column read into the wrong field shows. The first one
    // makes this access 1.
    insert_counted(database, "HYBRIDBUS",
                   "acces_id, hybridcpl_id, hybridbus_id, gunner_id, called_number, tempo_sig_main, "
                   "acces_sig_main, main_rate_x25, twin_hybridcpl_id, twin_hybridbus_id, twin_gunner_id, "
                   "twin_called_number, tempo_sig_twin, acces_sig_twin, twin_rate_x25, tempo_etab_twin, "
                   "tempo_to_twin, tempo_to_main");
    // Has no WHERE, so it must run while the counted row is the only one; later it would overwrite
    // the signalling of the other rows.
    database.run("UPDATE HYBRIDBUS SET sig_prot = 2, twin_sig_prot = 2, twin_acces = 1");
    // The two rows have opposite values for encryption and twin_alw_etab, which shows that neither
    // flag is taken from the other or left at a fixed value.
    database.insert("HYBRIDBUS",
                    "acces_id, sig_prot, called_number, called_number2, encryption, twin_alw_etab",
                    {"2, 3, '1.0.0.0', '2.0.0.0', 1, 0", "3, 3, '', '', 0, 1"});
    database.insert("HYBRIDBUS",
                    "acces_id, sig_prot, twin_acces, twin_sig_prot, main_sig_d_cris, main_sig_d_cpl, "
                    "main_sig_d_term, main_tg_id, twin_sig_d_cris, twin_sig_d_cpl, twin_sig_d_term, "
                    "twin_tg_id",
                    {"4, 6, 1, 6, 1, 2, 3, 2000, 4, 5, 6, 2001"});
    database.insert("HYBRIDBUS",
                    "acces_id, sig_prot, twin_acces, twin_sig_prot, atm_main_crys, atm_main_cpl, "
                    "atm_main_ter, atm_main_vp, atm_main_vc, atm_main_numb, atm_filling, atm_twin_crys, "
                    "atm_twin_cpl, atm_twin_ter, atm_twin_vp, atm_twin_vc, atm_twin_numb, gunner_id, "
                    "twin_gunner_id, atm_sync_prio",
                    {"5, 11, 1, 12, 19, 5, 1, 2, 3, '04', 5, 19, 5, 6, 7, 8, '09', 511, 511, 255"});
    database.insert("HYBRIDBUS",
                    "acces_id, sig_prot, twin_acces, twin_sig_prot, main_dfn2_rate, MainDFN2AtmAddrId, "
                    "twin_dfn2_rate, TwinDFN2AtmAddrId",
                    {"6, 13, 1, 13, 1, 2, 3, 4"});
    // Gives the rows inserted so far their group and node in one go, which puts the six accesses
    // under as_HybridSigDesc[7].
    database.run("UPDATE HYBRIDBUS SET link_id = 2000, node = 7");
    EXPECT_EQ(printed_by(inivpnlink), "");

    const hybrid_accesses &accesses = as_HybridSigDesc[7];
    // Lists the fields in the order of their columns: the main part yields 2 to 8 and the twin 9
    // to 15, between the access number 1 and the three timers 16 to 18.
    const auto common = [](const OVpnLocPart &part) {
        return values(part.hybridcpl_id, part.hybridbus_id, part.gunner_id, part.called_number,
                      part.tempo_sig, part.acces_sig, part.rate_x25);
    };
    const HybridAcces &access = accesses[1];
    EXPECT_EQ(values(1, common(*access.main), common(*access.twin), access.tempo_etab_twin,
                     access.tempo_to_twin, access.tempo_to_main),
              counted(18));

    const OVpnLocPart &over_ip = *accesses[2].main;
    EXPECT_EQ(values(over_ip.ip_address, over_ip.second_ip_address, over_ip.encryption), "1 2 1");
    EXPECT_FALSE(accesses[3].main->encryption || accesses[2].twin_alw_etab);
    EXPECT_TRUE(accesses[3].twin_alw_etab);

    const auto d_channel = [](const OVpnLocPart &part) {
        return values(part.d_channel.crystal, part.d_channel.coupler, part.d_channel.position,
                      part.d_channel_group);
    };
    EXPECT_EQ(d_channel(*accesses[4].main), "1 2 3 2000");
    EXPECT_EQ(d_channel(*accesses[4].twin), "4 5 6 2001");

    const auto over_atm = [](const OVpnLocPart &part) {
        const atm_access &atm = std::get<atm_access>(access_zone_on(part.atm_neqt)->acc_variant);
        return values(tabadrphy[part.atm_neqt].terminal, atm.vp, atm.vc, atm.address[0], atm.filling);
    };
    EXPECT_EQ(over_atm(*accesses[5].main), "1 2 3 4 5");
    // The twin has 0 as its filling because atm_filling goes to the main part; the row has no such
    // column for the twin.
    EXPECT_EQ(over_atm(*accesses[5].twin), "6 7 8 9 0");

    const auto dialled = [](const OVpnLocPart &part) { return values(part.dfn2_rate, part.dfn2_address_id); };
    EXPECT_EQ(dialled(*accesses[6].main), "3 2");
    EXPECT_EQ(dialled(*accesses[6].twin), "7 4");
}

TEST_F(vpn, an_overflow_has_the_columns_of_its_row) {
    insert_counted(database, "VPNLINK",
                   "node_1, node_2, net_1, net_2, vpn_tax, ip_comp_type, loc_volume, ip_max_calls, "
                   "other_max_calls");
    // Each of the first three rows sets a different flag, so a mix-up of the three shows. Node 100
    // in the last row is refused, and its number is the info3 of the incident, while 99 is still
    // accepted.
    database.insert("VPNLINK", "node_1, node_2, vpn_right_q0, vpn_right_q1, volume_sys",
                    {"3, 98, 1, 0, 0", "3, 99, 0, 1, 0", "97, 98, 0, 0, 1", "3, 100, 0, 0, 0"});
    EXPECT_EQ(printed_by(inivpnlink), "ERROR 2656 : DATA INCONSISTENCY VPNLINK info3=100\n");
    const OVpnDescr &descr = *as_OVpnTab[1][2].descr;
    EXPECT_EQ(values(descr.node_1, descr.node_2, descr.net_1, descr.net_2, descr.vpn_tax, descr.ip_comp_type,
                     descr.loc_volume, descr.ip_max_calls, descr.other_max_calls),
              counted(9));
    for (const auto &[a, b, set] : {std::tuple(3, 98, 0), {3, 99, 1}, {97, 98, 2}}) {
        const OVpnDescr &marked = *as_OVpnTab[a][b].descr;
        EXPECT_EQ(values(marked.vpn_right_q0, marked.vpn_right_q1, marked.volume_sys), flag(set, 3));
    }
}

// Takes an overflow from its row to its release. Link 3-7 has networks 1 and 2, which both get a
// trunk below, and is completed. Link 3-8 has network 250, which gets none, so its topology link
// stays without an item.
TEST_F(vpn, an_overflow_is_complete_with_both_gates) {
    database.insert("VPNLINK", "node_1, node_2, net_1, net_2", {"3, 7, 1, 2", "3, 8, 1, 250", "9, 4, 1, 1"});
    inivpnlink();
    EXPECT_EQ(fp_get_OvpnDescr(4, 9), nullptr);
    EXPECT_EQ(fp_OVpnItem_alloc(4, 4), nullptr);
    fv_nd_tab_self_init();
    b_OVpn_is_enabled = 0;
    trunk_descriptor near{1}, far{2};
    ap_trnk__tab = {{nullptr, &near, &far}};
    // Needs the loaded items, the initialised node table and the trunks in ap_trnk__tab.
    // Completing a link also sets b_OVpn_is_enabled, which was cleared above to make that visible.
    for (const int node : {7, 8}) fv_OVpnDescr_create_link(as_OVpnTab[3][node]);
    ap_trnk__tab = {};
    EXPECT_EQ(b_OVpn_is_enabled, 1);
    EXPECT_TRUE(near.vpn_overflow);
    EXPECT_FALSE(far.vpn_overflow);
    // The descriptor is asked for as 7-3 and the link as 3-7: the order of the two nodes makes no
    // difference.
    EXPECT_EQ(fp_topo_link(3, 7)->overflow.item->descr, fp_get_OvpnDescr(7, 3));
    EXPECT_EQ(fp_topo_link(3, 8)->overflow.item, nullptr);
    // Release has two steps. This one takes the item off the topology link and leaves the
    // descriptor in use; fv_OVpnItem_free then frees the descriptor and resets its nodes and
    // networks.
    fv_OVpnDescr_delete_link(as_OVpnTab[3][7]);
    EXPECT_EQ(fp_topo_link(3, 7)->overflow.item, nullptr);
    // The pointer is fetched before the item is freed, since the lookup by nodes gives null
    // afterwards.
    const OVpnDescr *released = fp_get_OvpnDescr(3, 7);
    EXPECT_FALSE(released->free);
    fv_OVpnItem_free(as_OVpnTab[3][7]);
    EXPECT_TRUE(released->free);
    EXPECT_EQ(values(released->node_1, released->net_1, released->node_2, released->net_2),
              values(OVpnDescr::no_node, OVpnDescr::no_network, OVpnDescr::no_node, OVpnDescr::no_network));
    EXPECT_EQ(fp_get_OvpnDescr(3, 7), nullptr);
}

TEST_F(vpn, a_modified_way_is_released_and_its_packets_are_dropped) {
    call_server_recorder server;
    OVpnLocPart part;
    part.signalling = sig_on_x25;
    part.connected = true;
    part.virtual_link = 100;
    part.chains[1] = {5, 9};
    // Packet 5 belongs to the part and is followed by packet 9, which makes the chain that the
    // release has to give back.
    as_Sig_Pack.packets[5] = {&part, 9};
    b_X25_is_started = true;
    server.signalling_messages[{7, 2}] = 2;
    server.virtual_messages[7] = 1;
    fv_OVpnLocPart_modif(part, 7, 2);
    b_X25_is_started = false;
    ASSERT_EQ(server.sent("shoot_packet").size(), 1u);
    // The length is passed explicitly because the packet contains zero bytes, at which a plain
    // literal would end. The 0x64 in it is virtual link 100.
    EXPECT_EQ(server.sent("shoot_packet")[0].bytes, std::string("\x0B\0\0\0\x53\0\x10\x64\x13\0\0", 11));
    EXPECT_EQ(as_vpn_vl_tab[100].local_part.node, 255);
    EXPECT_EQ(server.sent("libmessage").size(), 4u);
    // Packet 5 was freed first and packet 9 put in front of it, so the free list begins 9, 5.
    EXPECT_EQ(as_Sig_Pack.first_free, 9);
    EXPECT_EQ(as_Sig_Pack.packets[9].next, 5);

    CanalVirtuel channel;
    channel.signalling = sig_on_ip;
    channel.connected = true;
    channel.process = 44;
    // The second call finds the channel no longer connected and sends nothing, so there is one
    // event in all, to process 44.
    for (int i = 0; i < 2; ++i) fv_CanalVirtuel_modif(channel, 7);
    ASSERT_EQ(server.sent("sendlgevt").size(), 1u);
    EXPECT_EQ(server.sent("sendlgevt")[0].numbers, (request_numbers{44, 476}));
}

}  // namespace

// Each column of the tables of trunks reaches the field that it is for.
#include <gtest/gtest.h>

#include <array>
#include <utility>

#include "check/general_data.h"
#include "check/row_loop.h"
#include "support/copied_columns.h"
#include "support/printed.h"
#include "translator/tables/did_ranges.h"
#include "trunks/categories/trunk_categories.h"
#include "trunks/class_of_service.h"
#include "trunks/groups/group_columns.h"
#include "trunks/network/network_nodes.h"
#include "trunks/routing/did_loaders.h"
#include "trunks/routing/npd.h"
#include "trunks/routing/route_lists.h"
#include "trunks/routing/routing_tables.h"
#include "trunks/signalling/access_digits.h"
#include "trunks/signalling/protocols.h"
#include "trunks/signalling/r2.h"

namespace {

// The groups that the rows of a table make, in their order.
template <class Table>
std::vector<donfais> groups_of(void (*take)(donfais &, const Table &)) {
    std::vector<donfais> groups;
    Table row;
    // One Table object is filled again for each row, while the group is a new donfais each time. A
    // field that the take function leaves alone therefore shows its default and not the value of
    // the row before.
    read_rows(row, [&] { take(groups.emplace_back(), row); });
    return groups;
}

// The pattern used through these tests: one row holds the numbers 1, 2, 3 and so on in the order
// of its columns, and the fields are printed in that same order. Two columns that were swapped, or
// one that was left out, break the sequence. Here typjo holds 1 and nomfais, the last of the 24,
// holds 24.
TEST(columns, of_trunk_groups_in_the_whole_network) {
    const test_database database{"TRK_GRP_OVW"};
    insert_counted(
        database, "TRK_GRP_OVW",
        "typjo, is_comp, node, adj_network, nbchifem, tab_proto, sig_rech, variante_q931, variante_ss7, "
        "operator_id, faisc_reg_sig, send_calling, traduire, categ_ptt, tgo_3, cat_robinet_in, "
        "cat_robinet_out, fais_suiv, asso_sipextgw, gfu_no_list, gfu_pref, gfu_sort, gfu_entr, nomfais");
    // A flag cannot carry a number of its own, so there is one row for each flag with that flag
    // alone set. The order of the names here has to match the order in which the fields are
    // printed below.
    insert_flags(
        database, "TRK_GRP_OVW", "trunkgrp_id",
        "ton_a_prise, em_prefix, lignpriv, reserauto, faisrecherche, ftranscom, frondier, spec_it_quantum, "
        "auto_q23, mpt1343, can_support_su, Prio_Present, rasfo, call_div_isdn, homo_net_rtp");
    // This row goes in last, after 1 counted row and 15 rows of flags, and is read back as the
    // last group. Both implicit columns feed a single field, so they cannot take part in the
    // count.
    database.insert("TRK_GRP_OVW", "adj_network, Implicit_Mode, Implicit_Level", {"-1, 1, 3"});
    const std::vector<donfais> groups = groups_of(take_overview_columns);
    const donfais &first = groups[0];
    // The four gfu columns lie flat in the table but land in the nested gfu member, as the numbers
    // 20 to 23.
    EXPECT_EQ(values(first.typjo, first.is_comp, first.node, first.adj_network, first.nbchifem,
                     first.tab_proto, first.sig_rech, first.variante_q931, first.variante_ss7,
                     first.operator_id, first.faisc_reg_sig, first.send_calling, first.traduire,
                     first.categ_ptt, first.tgo_3, first.cat_robinet_in, first.cat_robinet_out,
                     first.fais_suiv, first.asso_sipextgw, first.gfu.gfu_no_list, first.gfu.gfu_pref,
                     first.gfu.gfu_sort, first.gfu.gfu_entr, first.nomfais),
              counted(24));
    // The counted row is groups[0], so flag n is found in groups[1 + n]: n = 0 is ton_a_prise in
    // groups[1], and n = 14 is homo_net_rtp in groups[15]. A column that reached a second field as
    // well would show up as an extra 1.
    for (int n = 0; n < 15; ++n) {
        const donfais &group = groups[1 + n];
        EXPECT_EQ(values(group.ton_a_prise, group.em_prefix, group.lignpriv, group.reserauto,
                         group.faisrecherche, group.ftranscom, group.frondier, group.spec_it_quantum,
                         group.auto_q23, group.mpt1343, group.can_support_su, group.Prio_Present, group.rasfo,
                         group.call_div_isdn, group.homo_net_rtp),
                  flag(n, 15));
    }
    // Mode 1 and level 3 are given different values, so that passing them to create_prio in the
    // wrong order can be noticed.
    EXPECT_EQ(groups.back().implicit_prio, create_prio(1, 3));
}

// This is the second table that fills a donfais. Its columns go through take_option_columns, and
// groups_of starts from fresh groups, so nothing from TRK_GRP_OVW is needed for the check.
TEST(columns, of_trunk_groups_of_this_node) {
    const test_database database{"TRK_GRP"};
    insert_counted(database, "TRK_GRP",
                   "cano_reserv, ie_extfwd, nb_chif_uti, numatrib, vpnRate, ip_qual_prof, ip_comp_type, "
                   "fax_relay_rate, loc_volume, nbchminp, barring_mode, cos_ars, cat_signa, vpnCostLimit, "
                   "business_percent, mcdu_added, mcdu_csta_monit, pulse_ratio");
    // There are 32 names here, which with the counted row makes 33 groups. Whoever adds a flag has
    // to add it at the same place in the printed list, and raise both the bound of the loop and
    // the count given to flag().
    insert_flags(
        database, "TRK_GRP", "trunkgrp_id",
        "ch_canalb, deborde_it, acces_turn, a_payant, faisdisa, itpermnt, trans_num, tr_q23, reach_patron, "
        "ach_film, pcm_net_mode, codacces, fdissu, dto_about, reut_canalb, mode_ddi, cguidmenu, "
        "collect_call, trkForVpn, x25used, dial_announce, ring_announce, reroute_anonymous, tax_nds, "
        "prio_call, nulog_qsig, tg_1, volume_sys, ext_acces_serv, t1_sdn, t1_megacom, send_prog");
    const std::vector<donfais> groups = groups_of(take_option_columns);
    const donfais &first = groups[0];
    EXPECT_EQ(values(first.cano_reserv, first.ie_extfwd, first.nb_chif_uti, first.numatrib, first.vpnRate,
                     first.ip_qual_prof, first.ip_comp_type, first.fax_relay_rate, first.loc_volume,
                     first.nbchminp, first.barring_mode, first.cos_ars, first.cat_signa, first.vpnCostLimit,
                     first.business_percent, first.mcdu_added, first.mcdu_csta_monit, first.pulse_ratio),
              counted(18));
    // The last turn, n = 31, reads groups[32], where send_prog alone may be 1.
    for (int n = 0; n < 32; ++n) {
        const donfais &group = groups[1 + n];
        EXPECT_EQ(values(group.ch_canalb, group.deborde_it, group.acces_turn, group.a_payant, group.faisdisa,
                         group.itpermnt, group.trans_num, group.tr_q23, group.reach_patron, group.ach_film,
                         group.pcm_net_mode, group.codacces, group.fdissu, group.dto_about, group.reut_canalb,
                         group.mode_ddi, group.cguidmenu, group.collect_call, group.trkForVpn, group.x25used,
                         group.dial_announce, group.ring_announce, group.reroute_anonymous, group.tax_nds,
                         group.prio_call, group.nulog_qsig, group.tg_1, group.volume_sys,
                         group.ext_acces_serv, group.t1_sdn, group.t1_megacom, group.send_prog),
                  flag(n, 32));
    }
}

// Links are held in the same donfais type as trunk groups, but are filled by take_link_columns
// from a table with fewer columns.
TEST(columns, of_links) {
    const test_database database{"TABLINK"};
    insert_counted(database, "TABLINK",
                   "node, cano_reserv, sig_mode, network, cat_signa, rel_sup_timer, protec_timer, nomfais");
    insert_flags(database, "TABLINK", "link_id",
                 "ch_canalb, deborde_it, teleserv_incid, typroutage, multi_acces, acces_turn, presence_mux");
    const std::vector<donfais> links = groups_of(take_link_columns);
    const donfais &first = links[0];
    // The column called network is stored in adj_network, so the fourth value printed is that
    // field and has to be 4. The other names are the same on both sides.
    EXPECT_EQ(values(first.node, first.cano_reserv, first.sig_mode, first.adj_network, first.cat_signa,
                     first.rel_sup_timer, first.protec_timer, first.nomfais),
              counted(8));
    // With 7 flags the rows are links[1] to links[7], from ch_canalb to presence_mux.
    for (int n = 0; n < 7; ++n) {
        const donfais &link = links[1 + n];
        EXPECT_EQ(values(link.ch_canalb, link.deborde_it, link.teleserv_incid, link.typroutage,
                         link.multi_acces, link.acces_turn, link.presence_mux),
                  flag(n, 7));
    }
}

// The longest of the counted rows: 77 columns, the first of which is the key. Fields whose names
// differ by little, such as fin_d_ident and fin_identif, are told apart by their numbers, 29 and
// 53.
TEST(columns, of_r2_categories) {
    const test_database database{"TABCATR2"};
    insert_counted(
        database, "TABCATR2",
        "catr2_id, film_occu, film_inac, film_wrong, film_enco, a1_d_chifsuivant, a3_d_codeb, a4_d_b4, "
        "a4_d_pulse, a5_d_demcategddr, a5_d_identif, a1_d_chifsuivddr, a6_d_pasenconv, b1_d_expart, "
        "b2_d_abindispoc, b3_d_busy, b4_d_encom, b5_d_nnu, b6_d_libtax, b7_d_libntax, b8_d_dergt, "
        "b5_toll_free, b8_collect_call, c1_req_a_digit, c3_group_b, c4_congestion, ka_caller_categ, "
        "dem_d_refus, fin_d_ident, i15_end_b_dial, abo_d_sprio, ope_d_ratri, com_d_data, kd_toll_call, "
        "kd_local_voice, kd_local_data, tavdetgr1, tempchi, tattgr2, tempimpr2, tempech, temp_asser, "
        "tavnonemis, tpimpmax, tbl_froutine, tbl_fpriority, tbl_fprotected, sign_engt, ic_caller_id, "
        "first_signal, nbc_idpart, dem_refusee, fin_identif, i_end_b_dial, chif_suivant, chif_n_1, "
        "adres_compl, encombrement, dem_categ_dr, passage_conv, chif_n_2, chif_n_3, premier_chif, "
        "dernier_chif, ident_compl, ident_parti, a_next_a_digit, a_wrong_number, c_req_a_digit, "
        "c_first_b_digit, c_group_b, c_congestion, c_next_b_digit, c_last_b_digit, tbl_nroutine, "
        "tbl_npriority, tbl_nprotected");
    // The loader is run through printed_by, but its text is dropped: this test looks at the fields
    // alone.
    printed_by(inicatr2);
    // catr2_id is the first counted column and so holds 1, which makes this the entry to look at.
    const r2_category &category = ptengtr2[1];
    // The literal 1 at the head stands for the key, which shows itself by the index and not by a
    // field. It keeps the rest in step, so that film_occu is 2 and tbl_nprotected is 77.
    EXPECT_EQ(
        values(1, category.film_occu, category.film_inac, category.film_wrong, category.film_enco,
               category.a1_d_chifsuivant, category.a3_d_codeb, category.a4_d_b4, category.a4_d_pulse,
               category.a5_d_demcategddr, category.a5_d_identif, category.a1_d_chifsuivddr,
               category.a6_d_pasenconv, category.b1_d_expart, category.b2_d_abindispoc, category.b3_d_busy,
               category.b4_d_encom, category.b5_d_nnu, category.b6_d_libtax, category.b7_d_libntax,
               category.b8_d_dergt, category.b5_toll_free, category.b8_collect_call, category.c1_req_a_digit,
               category.c3_group_b, category.c4_congestion, category.ka_caller_categ, category.dem_d_refus,
               category.fin_d_ident, category.i15_end_b_dial, category.abo_d_sprio, category.ope_d_ratri,
               category.com_d_data, category.kd_toll_call, category.kd_local_voice, category.kd_local_data,
               category.tavdetgr1, category.tempchi, category.tattgr2, category.tempimpr2, category.tempech,
               category.temp_asser, category.tavnonemis, category.tpimpmax, category.tbl_froutine,
               category.tbl_fpriority, category.tbl_fprotected, category.sign_engt, category.ic_caller_id,
               category.first_signal, category.nbc_idpart, category.dem_refusee, category.fin_identif,
               category.i_end_b_dial, category.chif_suivant, category.chif_n_1, category.adres_compl,
               category.encombrement, category.dem_categ_dr, category.passage_conv, category.chif_n_2,
               category.chif_n_3, category.premier_chif, category.dernier_chif, category.ident_compl,
               category.ident_parti, category.a_next_a_digit, category.a_wrong_number, category.c_req_a_digit,
               category.c_first_b_digit, category.c_group_b, category.c_congestion, category.c_next_b_digit,
               category.c_last_b_digit, category.tbl_nroutine, category.tbl_npriority,
               category.tbl_nprotected),
        counted(77));
}

// Each type of trunk has columns of its own.
TEST(columns, of_trunk_categories) {
    using fields = std::string (*)(const trunk_category &);
    // One case of the test: a type of trunk, the columns to fill for it, and a function that
    // prints the matching fields. The function has to name the fields in the order of the text in
    // columns, since the comparison is by position alone.
    struct columns_of_type {
        int type;
        const char *columns;
        fields found;
    };
    // These columns hold numbers. The key takes the 1, so the first column named in a case gets 2
    // and the last gets the number of names plus one.
    const columns_of_type numbers[] = {
        {0,
         "ExchangeType, d_numdp, line_signalling, parol2_4fils, og_release_meth, ic_release_meth, "
         "og_seizure_ack, ic_seizure_ack, ic_end_of_sel, DigitMake, DigitBreak, line_length, "
         "nbc_arr, nbc_util, apelopsda, short_pulse_dur, long_pulse_dur, temp_emidef, tintchi_em, "
         "tdecjonc, tw_seizure_ack, tatt_repon, tatt_lib, tatt_chif, tinter_em, durminprise, "
         "duree_prise, duree_lib, tdispolis, durmaxprise, tempo_lib, tempo_rac",
         [](const trunk_category &c) {
             // For 32 names, ExchangeType has to show 2 and tempo_rac 33.
             return values(c.ExchangeType, c.d_numdp, c.line_signalling, c.parol2_4fils, c.og_release_meth,
                           c.ic_release_meth, c.og_seizure_ack, c.ic_seizure_ack, c.ic_end_of_sel,
                           c.DigitMake, c.DigitBreak, c.line_length, c.nbc_arr, c.nbc_util, c.apelopsda,
                           c.short_pulse_dur, c.long_pulse_dur, c.temp_emidef, c.tintchi_em, c.tdecjonc,
                           c.tw_seizure_ack, c.tatt_repon, c.tatt_lib, c.tatt_chif, c.tinter_em,
                           c.durminprise, c.duree_prise, c.duree_lib, c.tdispolis, c.durmaxprise, c.tempo_lib,
                           c.tempo_rac);
         }},
        {4,
         "d_numdp, InOutLevel, TrunkType, parol2_4fils, tronron, og_seizure_ack, ic_seizure_ack, "
         "DigitMake, DigitBreak, SignalMake, SignalBreak, line_length, ExchangeType, "
         "short_pulse_dur, tw_seizure_ack, td_seizure_ack, tinter_em, tempo_dis, tinter_rec, "
         "tatt_repia, t_digit, durmaxlib",
         [](const trunk_category &c) {
             // ExchangeType is the thirteenth name here and so has to show 14, where type 0
             // expects 2. The same field thus takes a different number under another type, which a
             // value left over from that type would not match.
             return values(c.d_numdp, c.InOutLevel, c.TrunkType, c.parol2_4fils, c.tronron, c.og_seizure_ack,
                           c.ic_seizure_ack, c.DigitMake, c.DigitBreak, c.SignalMake, c.SignalBreak,
                           c.line_length, c.ExchangeType, c.short_pulse_dur, c.tw_seizure_ack,
                           c.td_seizure_ack, c.tinter_em, c.tempo_dis, c.tinter_rec, c.tatt_repia, c.t_digit,
                           c.durmaxlib);
         }},
        {7,
         "tdispolis, duree_prise, duree_lib, durminprise, durmaxprise, durminlib, durmaxlib, "
         "line_length, parol2_4fils, tronron",
         [](const trunk_category &c) {
             // Ten names, from tdispolis with 2 to tronron with 11.
             return values(c.tdispolis, c.duree_prise, c.duree_lib, c.durminprise, c.durmaxprise, c.durminlib,
                           c.durmaxlib, c.line_length, c.parol2_4fils, c.tronron);
         }},
        {9,
         "d_numdp, ExchangeType, line_length, line_signalling, parol2_4fils, og_release_meth, "
         "ic_release_meth, og_seizure_ack, ic_seizure_ack, numengtr2, nbc_arr, nbc_util, apelopsda, "
         "short_pulse_dur, long_pulse_dur, temporato, temp_emidef, tpressda, tempo_rac, "
         "tw_seizure_ack, tempo_lib, tattrepde, durminprise, att_ssrm, duree_prise, duree_lib, "
         "durmaxlib, tempo_dis, tdecjonc, tatt_repon, att_rep, tdispolis, durminlib",
         [](const trunk_category &c) {
             // With 33 names this is the longest of the cases: numengtr2 is the tenth and has to
             // show 11, and durminlib closes with 34.
             return values(c.d_numdp, c.ExchangeType, c.line_length, c.line_signalling, c.parol2_4fils,
                           c.og_release_meth, c.ic_release_meth, c.og_seizure_ack, c.ic_seizure_ack,
                           c.numengtr2, c.nbc_arr, c.nbc_util, c.apelopsda, c.short_pulse_dur,
                           c.long_pulse_dur, c.temporato, c.temp_emidef, c.tpressda, c.tempo_rac,
                           c.tw_seizure_ack, c.tempo_lib, c.tattrepde, c.durminprise, c.att_ssrm,
                           c.duree_prise, c.duree_lib, c.durmaxlib, c.tempo_dis, c.tdecjonc, c.tatt_repon,
                           c.att_rep, c.tdispolis, c.durminlib);
         }},
        {15,
         "tempo_t303, tempo_t304, tempo_t310, tempo_t313, tempo_t305, tempo_t308, tempo_t309, "
         "tempo_t302, tempo_t306, tempo_t314, tempo_t381, tempo_t383, tempo_t384, tempo_t386, "
         "tempo_t388, tempo_t389, tempo_t390, tempo_t392, tempo_t397, tempo_t317, tempo_t301, "
         "tempo_t316, tempo_t322, tempo_t399",
         [](const trunk_category &c) {
             // The timers are not in the order of their numbers: tempo_t303 comes first and has to
             // show 2, while tempo_t301 is the twenty-first and has to show 22. Sorting one of the
             // two lists without the other would make the case fail.
             return values(c.tempo_t303, c.tempo_t304, c.tempo_t310, c.tempo_t313, c.tempo_t305, c.tempo_t308,
                           c.tempo_t309, c.tempo_t302, c.tempo_t306, c.tempo_t314, c.tempo_t381, c.tempo_t383,
                           c.tempo_t384, c.tempo_t386, c.tempo_t388, c.tempo_t389, c.tempo_t390, c.tempo_t392,
                           c.tempo_t397, c.tempo_t317, c.tempo_t301, c.tempo_t316, c.tempo_t322,
                           c.tempo_t399);
         }},
        {21, "att_rep, att_ssrm, t_intermess, tempo_canal",
         [](const trunk_category &c) { return values(c.att_rep, c.att_ssrm, c.t_intermess, c.tempo_canal); }},
        {27,
         "line_length, tempo_dis, tinter_rec, DigitMake, DigitBreak, tinter_em, tatt_chif, "
         "temp_emidef, t_idle_timer, tatt_repon",
         [](const trunk_category &c) {
             return values(c.line_length, c.tempo_dis, c.tinter_rec, c.DigitMake, c.DigitBreak, c.tinter_em,
                           c.tatt_chif, c.temp_emidef, c.t_idle_timer, c.tatt_repon);
         }},
        {29,
         "tempo_dis, tw_seizure_ack, t_digit, tinter_em, tatt_repia, tatt_repon, tattrepde, "
         "tempo_t303, tinter_rec, td_seizure_ack, tempo_lib, tempo_t304, tintchi_em, tatt_lib",
         [](const trunk_category &c) {
             // Some fields of type 15 return here in another place: tempo_t303 is now the eighth
             // name and has to show 9, and tempo_t304 has to show 13.
             return values(c.tempo_dis, c.tw_seizure_ack, c.t_digit, c.tinter_em, c.tatt_repia, c.tatt_repon,
                           c.tattrepde, c.tempo_t303, c.tinter_rec, c.td_seizure_ack, c.tempo_lib,
                           c.tempo_t304, c.tintchi_em, c.tatt_lib);
         }},
        {30,
         "numengtr2, d_numdp, ExchangeType, line_length, apelopsda, TrunkType, add_chif, nbc_arr, "
         "nbc_util, durmaxprise, temp_emidef, tdispolis, tempo_lib, tatt_repon, DigitMake, "
         "DigitBreak, SignalMake, SignalBreak",
         [](const trunk_category &c) {
             // numengtr2 leads the list and has to show 2, against 11 under type 9. SignalBreak,
             // the eighteenth name, has to show 19.
             return values(c.numengtr2, c.d_numdp, c.ExchangeType, c.line_length, c.apelopsda, c.TrunkType,
                           c.add_chif, c.nbc_arr, c.nbc_util, c.durmaxprise, c.temp_emidef, c.tdispolis,
                           c.tempo_lib, c.tatt_repon, c.DigitMake, c.DigitBreak, c.SignalMake, c.SignalBreak);
         }},
        {34, "parol2_4fils, line_length",
         [](const trunk_category &c) { return values(c.parol2_4fils, c.line_length); }},
        {37, "parol2_4fils, line_length, tatt_repia",
         [](const trunk_category &c) { return values(c.parol2_4fils, c.line_length, c.tatt_repia); }},
        {40, "signalling_type, catcnx, droit_ctq, tempdebnr, tempdebatt",
         [](const trunk_category &c) {
             // signalling_type has to show 2 and tempdebatt 6, the fifth name plus one for the
             // key.
             return values(c.signalling_type, c.catcnx, c.droit_ctq, c.tempdebnr, c.tempdebatt);
         }},
    };
    // These columns hold flags, so they need one row per name instead of one row per type. Types
    // 15, 34 and 40 stand in the list above but have no case here.
    const columns_of_type flags[] = {
        {0,
         "masq_ib, emi_defaut, masqracc, att_redec, num_q23, att_repde, dtecte, cnx_te, env_dec, "
         "charged_answer",
         [](const trunk_category &c) {
             return values(c.masq_ib, c.emi_defaut, c.masqracc, c.att_redec, c.num_q23, c.att_repde, c.dtecte,
                           c.cnx_te, c.env_dec, c.charged_answer);
         }},
        {4,
         "rec_num, env_dec, dec_imp, dtecte, emi_defaut, masqracc, conf_rac, cnx_te, cnx_to, cnx_ra, arrq23, "
         "send_verylong, masq_ib, att_repde, att_redec, emi_finsl, env_lib, env_ra, xy_collision, "
         "dbl_pulse_rel",
         [](const trunk_category &c) {
             // masq_ib is the thirteenth flag here and the first under type 0, so its 1 is
             // expected in entry 12 for this type and in entry 0 for that one.
             return values(c.rec_num, c.env_dec, c.dec_imp, c.dtecte, c.emi_defaut, c.masqracc, c.conf_rac,
                           c.cnx_te, c.cnx_to, c.cnx_ra, c.arrq23, c.send_verylong, c.masq_ib, c.att_repde,
                           c.att_redec, c.emi_finsl, c.env_lib, c.env_ra, c.xy_collision, c.dbl_pulse_rel);
         }},
        {7, "env_lib, env_ra", [](const trunk_category &c) { return values(c.env_lib, c.env_ra); }},
        {9,
         "emi_defaut, envoira, envindispo, intrus_busy, intrus_racc, rec_film, att_rep_de, dtecte, cnx_te, "
         "charged_answer, env_dec",
         [](const trunk_category &c) {
             // att_rep_de is a field of its own, apart from the att_repde that types 0 and 4 use.
             // The spelling has to be kept exact in both lists.
             return values(c.emi_defaut, c.envoira, c.envindispo, c.intrus_busy, c.intrus_racc, c.rec_film,
                           c.att_rep_de, c.dtecte, c.cnx_te, c.charged_answer, c.env_dec);
         }},
        {21, "xy_collision", [](const trunk_category &c) { return values(c.xy_collision); }},
        {27, "emi_defaut", [](const trunk_category &c) { return values(c.emi_defaut); }},
        {29, "rec_num", [](const trunk_category &c) { return values(c.rec_num); }},
        {30, "emi_defaut, envoira, rec_film, cnx_te",
         [](const trunk_category &c) { return values(c.emi_defaut, c.envoira, c.rec_film, c.cnx_te); }},
        {37, "multi_channel, ptt_dtmf, arrq23",
         [](const trunk_category &c) { return values(c.multi_channel, c.ptt_dtmf, c.arrq23); }},
    };
    const test_database database{"TABCATJR"};
    for (const auto &[type, columns, found] : numbers) {
        // The table is global and outlives a turn of the loop. Without this reset, a field that
        // the loader missed could still hold a value from the type before.
        tabcatjr = {};
        insert_counted(database, "TABCATJR", std::string("catjr_id, ") + columns);
        // The type is set after the insert, so that typjonc does not use up one of the counted
        // numbers. The statement has no condition and is meant for the whole table, which holds
        // the rows of this turn only.
        database.run("UPDATE TABCATJR SET typjonc = ?", {type});
        printed_by(inicatjr);
        // The expected count comes from the names themselves plus one for the key, so a longer
        // list needs no number changed here. The type is printed on failure, because the cases
        // share this one line.
        EXPECT_EQ("1 " + found(tabcatjr[1]), counted(1 + static_cast<int>(names_in(columns).size()))) << type;
        // The next turn inserts the same key again and updates the whole table, so the rows of
        // this type have to go first.
        database.run("DELETE FROM TABCATJR");
    }
    // The same steps for the flags, with the reset, the type and the delete needed for the same
    // reasons.
    for (const auto &[type, columns, found] : flags) {
        tabcatjr = {};
        insert_flags(database, "TABCATJR", "catjr_id", columns);
        database.run("UPDATE TABCATJR SET typjonc = ?", {type});
        printed_by(inicatjr);
        const int count = static_cast<int>(names_in(columns).size());
        // The keys of the rows of flags start at 0 here and no counted row comes before them, so
        // flag n is read at index n and not at 1 + n. For type 21, with its single flag, only
        // entry 0 is looked at.
        for (int n = 0; n < count; ++n) EXPECT_EQ(found(tabcatjr[n]), flag(n, count)) << type;
        database.run("DELETE FROM TABCATJR");
    }
}

TEST(columns, of_routes) {
    const test_database database{"ARSRL", "ARSRLS", "ARSRLQ", "ARSSRLS"};
    // The route lists need their room before the loader runs; the bounds take in list 1, the one
    // that the rows below use.
    pt_rln.allocate(0, 9);
    // The list itself is a row of ARSRL, while its routes and sub-lists come from other tables and
    // name it by the same number, 1.
    database.insert("ARSRL", "routelist, pin_code", {"1, 5"});
    insert_counted(database, "ARSRLS",
                   "routelist, route, trunkgroup, diallingcommand, vpncost, atm_id, del, protocol, npd, "
                   "publicroute, trunkgrp_sce, insdgt");
    // Three of the six columns are keys: routelist 1, subroutelist 2 and number 3. That leaves 4,
    // 5 and 6 for route, wait and stop.
    insert_counted(database, "ARSSRLS", "routelist, subroutelist, number, route, wait, stop");
    EXPECT_EQ(printed_by(iniarsrl), "");
    // The second counted column is the route, so its 2 is the index here, and the first field to
    // be compared, trunkgroup, has to be 3.
    const ars_route &route = pt_rln[1]->routes[2];
    EXPECT_EQ(values(1, 2, route.trunkgroup, route.diallingcommand, route.vpncost, route.atm_id, route.del,
                     route.protocol, route.npd, route.publicroute, route.trunkgrp_sce, route.insdgt),
              counted(12));
    // Both subscripts come from the counted row: sub-list 2, then number 3. The three literals
    // below stand for the keys in the comparison.
    const route_choice &choice = pt_rln[1]->sub_route_lists[2][3];
    EXPECT_EQ(values(1, 2, 3, choice.route, choice.wait, choice.stop), counted(6));
    EXPECT_EQ(pt_rln[1]->pin_code, 5);
}

TEST(columns, of_networks_and_numbering_plan_descriptors) {
    const test_database database{"RTABLE", "NPD"};
    table_de_routage.allocate(0, 9);
    // subnet_id is the first column and takes 1, the index read below, so the fields run from rfds
    // with 2 to unable_utf8 with 14.
    insert_counted(database, "RTABLE",
                   "subnet_id, rfds, protocol, npd, ip_r, network_pfx, routelist, atm_id, sip_gateway, "
                   "schedule_id, town_name, town_name_sending, cmn_on_qsig, unable_utf8");
    EXPECT_EQ(printed_by(ini_rtable), "");
    const network_routing &to = table_de_routage[1];
    EXPECT_EQ(values(1, to.rfds, to.protocol, to.npd, to.ip_r, to.network_pfx, to.routelist, to.atm_id,
                     to.sip_gateway, to.schedule_id, to.town_name, to.town_name_sending, to.cmn_on_qsig,
                     to.unable_utf8),
              counted(14));

    // Descriptors refer to ranges by number, 5 and 6 in the row below, so both entries are filled
    // before the loader runs. The object is static, which keeps the pointers good for longer than
    // this block.
    static didDescript ranges;
    npd_did[5] = npd_did[6] = &ranges;
    // The values of the first row are all different, so a swap of two columns shows here as well,
    // without a counted row. The second row is there for its message: the expected text names 133
    // and does not mention 132.
    database.insert("NPD",
                    "id, called_npi, calling_npi, incoming_did, outgoing_did, used_inst, used_default, "
                    "use_private_info, install_number, default_number",
                    {"132, 7, 8, 5, 6, 1, 3, 9, '10', '11'", "133, 0, 0, -1, -1, 0, 0, 0, '', ''"});
    EXPECT_EQ(printed_by(ini_npd), "ERROR 2656 : DATA INCONSISTENCY NPD info3=133\n");
    const npd_record &npd = *NPD_List[132];
    EXPECT_EQ(values(npd.called_npi, npd.calling_npi, npd.incoming_did, npd.outgoing_did, npd.used_inst,
                     npd.used_default, npd.use_private_info, npd.install_number, npd.default_number),
              "7 8 5 6 1 3 9 10 11");
    // Both tables are global, so what this test put there is taken out again and cannot reach a
    // later test.
    npd_did[5] = npd_did[6] = nullptr;
    NPD_List = {};
}

TEST(columns, of_nodes) {
    const test_database database{"NETNODE"};
    // Set before the load, and to another number than the network of the row, which is 1.
    site_reseau = 2;
    insert_counted(database, "NETNODE",
                   "network, node, routing_node, IP_X25_address, IP_address, preferencies, parameters");
    printed_by(ininetnodes);
    // The row has network 1 and node 2, yet it is read at entry 0: the position does not come from
    // the numbers of the row.
    const network_node &node = *netnode_tb[0];
    EXPECT_EQ(values(node.network, node.node, node.routing_node, node.IP_X25_address, node.IP_address,
                     node.preferencies, node.parameters),
              counted(7));
}

TEST(columns, of_dialling_commands) {
    const test_database database{"ADT"};
    insert_counted(database, "ADT", "adt_ref, network, command, sip_gateway");
    EXPECT_EQ(printed_by(initadt), "");
    // adt_ref gives the index 1. The command is compared by its first element alone, which has to
    // print as 3, with network before it as 2 and sip_gateway after it as 4.
    EXPECT_EQ(values(1, pt_ad[1].network, pt_ad[1].command[0], pt_ad[1].sip_gateway), counted(4));
}

TEST(columns, of_direct_dialling) {
    const test_database database{"NNPRFX", "DIDNODE", "NETPRFX", "DIDNET", "DIDNAME", "DIDTRAD"};
    tabnet_tradid.allocate(0, 9);
    // Both prefix tables get the same three rows. Number 1 carries the counted values, with
    // DidMode 4 as the last; numbers 2 and 3 give no more than their key, and are there to receive
    // the rows of flags.
    for (const char *prefixes : {"NNPRFX", "NETPRFX"}) {
        insert_counted(database, prefixes, "net_nod, prfx_add, ope_num, DidMode");
        database.insert(prefixes, "net_nod", {"2", "3"});
    }
    // The third family has its names in DIDNAME, so the same numbers 1 to 3 are made there, with
    // the mode set for the first one only.
    database.insert("DIDNAME", "id, DidMode", {"1, 1", "2, 0", "3, 0"});
    // The counted row takes id 1 and sets the size to 2, the external start to 3 and the internal
    // start to 4. The rows of flags start at id 2, so unique_number is set under 2 and thin_sector
    // under 3.
    for (const char *ranges : {"DIDNODE", "DIDNET", "DIDTRAD"}) {
        insert_counted(database, ranges, "id, size, ext_deb, int_deb");
        insert_flags(database, ranges, "id", "unique_number, thin_sector", 2);
    }
    // The steps run in the order written, each name or prefix table being present beforehand, and
    // none of the four may print an incident.
    for (const auto step : {ini_didnode, ini_didnet, ini_didname, ini_didtrad})
        EXPECT_EQ(printed_by(step), "");

    // The prefix sits in the destination itself, while the operator number is reached through its
    // table. The two together have to read 1 2 3, for the nodes and for the networks alike.
    for (const did_destination &to : {tabtradid[1], tabnet_tradid[1]})
        EXPECT_EQ(values(1, to.prefix, to.table->operator_number), counted(3));
    // Picks the range tables behind destinations 1 to 3, so that both kinds of destination can be
    // compared with npd_did in one loop.
    const auto tables_of = [](const auto &destinations) {
        return std::array{destinations[1].table, destinations[2].table, destinations[3].table};
    };
    // The first element spells out std::pair, which gives the plain braces after it their type.
    // The second member tells whether the flags are to be found in the ranges: for the networks
    // they have to stay at 0, although the same rows were inserted for DIDNET.
    for (const auto &[tables, has_flags] : {std::pair{tables_of(tabtradid), true},
                                            {tables_of(tabnet_tradid), false},
                                            {std::array{npd_did[1], npd_did[2], npd_did[3]}, true}}) {
        const did_range &range = tables[0]->ranges()[0];
        EXPECT_EQ(values(1, range.size, range.external.text(), range.internal.text()), counted(4));
        // A DidMode of 4 in the prefix tables and of 1 in DIDNAME both have to give a transparent
        // table; the second entry, with no mode given or with 0, must not.
        EXPECT_TRUE(tables[0]->transparent && !tables[1]->transparent);
        for (const int n : {0, 1}) {
            // Id 2 + n lies at place 1 + n of the array, so n = 0 expects "1 0" and n = 1 expects
            // "0 1" where the flags are kept.
            const did_range &marked = tables[1 + n]->ranges()[0];
            EXPECT_EQ(values(marked.unique_number, marked.thin_sector), has_flags ? flag(n, 2) : "0 0");
        }
    }
}

TEST(columns, of_paging_protocols) {
    const test_database database{"TABPROTO", "PROTOCOLE"};
    // Protocols 0 to 3 all get a row, but only protocol 1 has values to compare. Its tab_id
    // matches the 1 that the counted row of PROTOCOLE holds.
    database.insert("TABPROTO", "tab_id, tyfon_ch, lg_mesa, e_o_n",
                    {"0, 0, 0, ''", "1, 2, 3, '5'", "2, 0, 0, ''", "3, 0, 0, ''"});
    insert_counted(database, "PROTOCOLE",
                   "tab_id, le_prot, mess_a, mess_b, fon_chi, lg_mesb, modrep, tym_a, tym_b");
    printed_by(ini_prot);
    const paging_protocol &protocol = pttabpro[1];
    // le_prot, the second column, is the index of the message within the protocol, which leaves 3
    // to 9 for its fields.
    const paging_message &message = protocol.messages[2];
    EXPECT_EQ(values(1, 2, message.mess_a, message.mess_b, message.fon_chi, message.lg_mesb, message.modrep,
                     message.tym_a, message.tym_b),
              counted(9));
    // tyfon_ch and lg_mesa come back as they were given, 2 and 3. The '5' of e_o_n is expected as
    // 4, one less than the digit in the table.
    EXPECT_EQ(values(protocol.tyfon_ch, protocol.lg_mesa, protocol.end_of_number), "2 3 4");
}

TEST(columns, of_operating_classes) {
    const test_database database{"CLASEXP"};
    insert_counted(database, "CLASEXP",
                   "catexpl_id, etatdec, vmailaccess, inter_society, typ_rv_def, dest_rv_def, dload_policy, "
                   "noreply_timer, callpark_timer");
    // The update has no condition, so it has to run while class 1 is the only row. Each text of
    // bits has a single 0, one place further along than in the text before it, which tells the six
    // columns apart.
    database.run(
        "UPDATE CLASEXP SET dload_start = 125, dload_stop = 187, ip_qual_prof = 4, exges_pos = '0', "
        "exgene = '10', exlocale = '110', exexter = '1110', exsuffix = '11110', exabvarea = '111110'");
    // Inserted after the update, so that it keeps its own ip_qual_prof of 5.
    database.insert("CLASEXP", "catexpl_id, ip_qual_prof", {"2, 5"});
    // Both expected lines name class 2; class 1 has to load without a message.
    EXPECT_EQ(printed_by(iniclexp),
              "ERROR 2656 : DATA INCONSISTENCY CLASEXP info3=2\n"
              "ERROR 2656 : DATA INCONSISTENCY CLASEXP info3=2\n");
    const operating_class &one = tacexp[1];
    EXPECT_EQ(values(1, one.etatdec, one.vmailaccess, one.inter_society, one.typ_rv_def, one.dest_rv_def,
                     one.dload_policy, one.noreply_timer, one.callpark_timer),
              counted(9));
    // The times are given in minutes: 125 is 2 * 60 + 5, so 2 and 5, and 187 is 3 * 60 + 7, so 3
    // and 7. Class 1 keeps its ip_qual_prof of 4, while the 5 of class 2 has to come out as 1.
    EXPECT_EQ(values(one.dload_start.hour, one.dload_start.minute, one.dload_stop.hour, one.dload_stop.minute,
                     one.ip_qual_prof, tacexp[2].ip_qual_prof),
              "2 5 3 7 4 1");
    // Position n of a text is bit n of the set: the 0 stands at place 0 in exges_pos and at place
    // 5 in exabvarea, and those bits have to be clear.
    EXPECT_FALSE(one.exges_pos[0] || one.exgene[1] || one.exlocale[2] || one.exexter[3] || one.exsuffix[4] ||
                 one.exabvarea[5]);
    // The expected sum is 153, but the six texts hold only 0 + 1 + 2 + 3 + 4 + 5 = 15 ones. The
    // other 138 bits lie past the ends of the texts, so a place that a text does not reach has to
    // count as set.
    EXPECT_EQ(one.exges_pos.count() + one.exgene.count() + one.exlocale.count() + one.exexter.count() +
                  one.exsuffix.count() + one.exabvarea.count(),
              44u + 2 + 43 + 17 + 16 + 31);
}

}  // namespace

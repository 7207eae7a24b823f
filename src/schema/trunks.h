// Trunk groups, trunks, and the links of the private network.
#pragma once

#include "sql/cql_table.h"

// Trunk groups on this node: options, protocol and charging.
struct trunkgrp_table : cql_table {
    // trk_grp_ovw_table has a column of the same name and type, which lets the options here be
    // matched with the network-wide description of a group. Neither table flags it unique, so a
    // reader should not take for granted that a match gives a single row.
    cql_smallint trunkgrp_id{this, "trunkgrp_id"};
    // Six columns return in tablink_table under the same names: cat_signa, ch_canalb, deborde_it,
    // acces_turn, cano_reserv and csta_moni. Their order differs there, since cano_reserv comes
    // before deborde_it, so copy them by name and not by position.
    cql_smallint cat_signa{this, "cat_signa"};
    cql_smallint ch_canalb{this, "ch_canalb"};
    cql_smallint deborde_it{this, "deborde_it"};
    cql_smallint acces_turn{this, "acces_turn"};
    cql_smallint cano_reserv{this, "cano_reserv"};
    cql_smallint csta_moni{this, "csta_moni"};
    cql_smallint a_payant{this, "a_payant"};
    cql_smallint faisdisa{this, "faisdisa"};
    cql_smallint itpermnt{this, "itpermnt"};
    cql_smallint trans_num{this, "trans_num"};
    cql_smallint tr_q23{this, "tr_q23"};
    cql_smallint reach_patron{this, "reach_patron"};
    cql_smallint ach_film{this, "ach_film"};
    cql_smallint pcm_net_mode{this, "pcm_net_mode"};
    cql_smallint codacces{this, "codacces"};
    cql_smallint fdissu{this, "fdissu"};
    cql_smallint dto_about{this, "dto_about"};
    cql_smallint reut_canalb{this, "reut_canalb"};
    cql_smallint mode_ddi{this, "mode_ddi"};
    cql_smallint cguidmenu{this, "cguidmenu"};
    cql_smallint collect_call{this, "collect_call"};
    cql_smallint trkForVpn{this, "trkForVpn"};
    cql_smallint x25used{this, "x25used"};
    cql_smallint dial_announce{this, "dial_announce"};
    cql_smallint ring_announce{this, "ring_announce"};
    cql_smallint reroute_anonymous{this, "reroute_anonymous"};
    cql_smallint ie_extfwd{this, "ie_extfwd"};
    cql_smallint tax_nds{this, "tax_nds"};
    cql_smallint prio_call{this, "prio_call"};
    cql_smallint nulog_qsig{this, "nulog_qsig"};
    // tg_1 stands far from tg_2 and tg_3, which come near the end of the table. Code that steps
    // from tg_1 to the next column reaches volume_sys instead.
    cql_smallint tg_1{this, "tg_1"};
    cql_smallint volume_sys{this, "volume_sys"};
    cql_smallint ext_acces_serv{this, "ext_acces_serv"};
    cql_smallint t1_sdn{this, "t1_sdn"};
    cql_smallint t1_megacom{this, "t1_megacom"};
    cql_smallint send_prog{this, "send_prog"};
    // Distinct from csta_moni above, which is a number and is spelled without the final t. This
    // one is text with a width of 8.
    cql_char mcdu_csta_monit{this, "mcdu_csta_monit", 8};
    // Flagged secret, the only column of the trunk tables that is. Keep the flag if the column is
    // moved or copied to another table. As text of width 4 it keeps leading zeros, so 0042 does
    // not become 42.
    cql_char codesecret{this, "codesecret", 4, secret};
    cql_char mcdu_added{this, "mcdu_added", 8};
    cql_smallint nb_chif_uti{this, "nb_chif_uti"};
    cql_smallint numatrib{this, "numatrib"};
    cql_smallint vpnRate{this, "vpnRate"};
    cql_smallint acc_fict{this, "acc_fict"};
    cql_smallint ip_qual_prof{this, "ip_qual_prof"};
    cql_smallint ip_comp_type{this, "ip_comp_type"};
    cql_smallint fax_relay_rate{this, "fax_relay_rate"};
    cql_smallint loc_volume{this, "loc_volume"};
    cql_smallint entity{this, "entity"};
    cql_smallint vpnCostLimit{this, "vpnCostLimit"};
    cql_char refptt{this, "refptt", 6};
    cql_smallint business_percent{this, "business_percent"};
    cql_smallint nbchminp{this, "nbchminp"};
    cql_smallint barring_mode{this, "barring_mode"};
    cql_smallint cos_ars{this, "cos_ars"};
    // A text although its name suggests a number, so it has to be converted before any arithmetic.
    // Compared as text, 10 would sort before 9.
    cql_char pulse_ratio{this, "pulse_ratio", 8};
    cql_smallint split_acces{this, "split_acces"};
    cql_smallint tg_2{this, "tg_2"};
    cql_smallint tg_3{this, "tg_3"};
    // The only cql_int of this table. The name speaks of a unique key, but the column does not
    // carry the unique flag that the key columns of the system tables have, so the declaration
    // does not state uniqueness.
    cql_int uniqueKey{this, "uniqueKey"};
    explicit trunkgrp_table(const char *name = "TRK_GRP") : cql_table(name) {}
};

// Trunk groups as the whole network sees them: kind, node, overflow and categories.
struct trk_grp_ovw_table : cql_table {
    cql_smallint trunkgrp_id{this, "trunkgrp_id"};
    cql_smallint typjo{this, "typjo"};
    // Same name and width as tablink_table::nomfais, so a name can pass between the two tables
    // without being cut.
    cql_char nomfais{this, "nomfais", 10};
    cql_smallint ftranscom{this, "ftranscom"};
    cql_smallint reserauto{this, "reserauto"};
    cql_smallint fais_suiv{this, "fais_suiv"};
    cql_smallint ton_a_prise{this, "ton_a_prise"};
    cql_smallint lignpriv{this, "lignpriv"};
    cql_smallint faisrecherche{this, "faisrecherche"};
    // A smallint like tabproto_table::tab_id; keep the two types alike if either one is changed.
    cql_smallint tab_proto{this, "tab_proto"};
    cql_smallint frondier{this, "frondier"};
    cql_smallint variante_q931{this, "variante_q931"};
    cql_smallint traduire{this, "traduire"};
    cql_smallint em_prefix{this, "em_prefix"};
    cql_smallint nbchifem{this, "nbchifem"};
    // trunkgrp_table has no node column because its rows belong to this node. Here the rows cover
    // the whole network, so the node has to be read from the row.
    cql_smallint node{this, "node"};
    cql_smallint spec_it_quantum{this, "spec_it_quantum"};
    cql_smallint adj_network{this, "adj_network"};
    cql_smallint send_calling{this, "send_calling"};
    cql_smallint sig_rech{this, "sig_rech"};
    cql_smallint is_comp{this, "is_comp"};
    cql_smallint auto_q23{this, "auto_q23"};
    cql_smallint categ_ptt{this, "categ_ptt"};
    cql_smallint operator_id{this, "operator_id"};
    // Unlike tg_1 to tg_3 in trunkgrp_table, these three stand together. The names differ by one
    // letter, yet they are separate columns in separate tables.
    cql_smallint tgo_1{this, "tgo_1"};
    cql_smallint tgo_2{this, "tgo_2"};
    cql_smallint tgo_3{this, "tgo_3"};
    cql_smallint can_support_su{this, "can_support_su"};
    cql_smallint variante_ss7{this, "variante_ss7"};
    cql_smallint faisc_reg_sig{this, "faisc_reg_sig"};
    cql_smallint cat_robinet_in{this, "cat_robinet_in"};
    cql_smallint cat_robinet_out{this, "cat_robinet_out"};
    cql_smallint Implicit_Level{this, "Implicit_Level"};
    cql_smallint Implicit_Mode{this, "Implicit_Mode"};
    cql_smallint Prio_Present{this, "Prio_Present"};
    cql_smallint mpt1343{this, "mpt1343"};
    cql_smallint rasfo{this, "rasfo"};
    cql_smallint call_div_isdn{this, "call_div_isdn"};
    // A second name beside nomfais, with its own width of 43. In UTF-8 a character takes one to
    // four bytes, so ten characters may need up to 40 bytes. Text shortened by bytes must be cut
    // between characters, or the last one becomes invalid.
    cql_char UTF8_TrkGrpName{this, "UTF8_TrkGrpName", 43};
    cql_smallint gfu_no_list{this, "gfu_no_list"};
    cql_smallint gfu_pref{this, "gfu_pref"};
    cql_smallint gfu_sort{this, "gfu_sort"};
    cql_smallint gfu_entr{this, "gfu_entr"};
    cql_smallint homo_net_rtp{this, "homo_net_rtp"};
    cql_smallint asso_sipextgw{this, "asso_sipextgw"};
    explicit trk_grp_ovw_table(const char *name = "TRK_GRP_OVW") : cql_table(name) {}
};

// Which numbering plan descriptor a trunk group uses for each kind of call.
struct npdsel_table : cql_table {
    cql_smallint id{this, "id"};
    // Each kind of call has a column of its own instead of a row of its own, so supporting a
    // further kind means changing this layout and not just adding data.
    cql_smallint public_npd{this, "public_npd"};
    cql_smallint private_npd{this, "private_npd"};
    cql_smallint expert{this, "expert"};
    cql_smallint uno{this, "uno"};
    cql_smallint data{this, "data"};
    cql_smallint telex{this, "telex"};
    // The eight isdn_ columns line up with the eight values of the three-bit type of number in
    // Q.931: isdn_uno for 0, isdn_int for 1, isdn_nat for 2, isdn_sub for 4. A column inserted
    // between them would break that correspondence.
    cql_smallint isdn_uno{this, "isdn_uno"};
    cql_smallint isdn_int{this, "isdn_int"};
    cql_smallint isdn_nat{this, "isdn_nat"};
    cql_smallint isdn_res1{this, "isdn_res1"};
    cql_smallint isdn_sub{this, "isdn_sub"};
    cql_smallint isdn_res2{this, "isdn_res2"};
    cql_smallint isdn_res3{this, "isdn_res3"};
    cql_smallint isdn_res4{this, "isdn_res4"};
    // A second run of eight for private numbers, in an order of its own: the levels go 2, 1, 0
    // with priv_spe between the last two. An index that fits the isdn_ columns therefore means
    // something else here.
    cql_smallint priv_uno{this, "priv_uno"};
    cql_smallint priv_lev2{this, "priv_lev2"};
    cql_smallint priv_lev1{this, "priv_lev1"};
    cql_smallint priv_spe{this, "priv_spe"};
    cql_smallint priv_lev0{this, "priv_lev0"};
    cql_smallint priv_res1{this, "priv_res1"};
    cql_smallint priv_abbv{this, "priv_abbv"};
    cql_smallint priv_res2{this, "priv_res2"};
    explicit npdsel_table(const char *name = "NPDSEL") : cql_table(name) {}
};

// Trunks: place, group and category.
struct tabjonc_table : cql_table {
    cql_smallint nulog{this, "nulog"};
    // The place is spread over several columns, and one alone is not enough: coupler 2 of crystal
    // 0 and coupler 2 of crystal 1 differ only in this one.
    cql_smallint crystal{this, "crystal"};
    cql_smallint coupler{this, "coupler"};
    cql_smallint position{this, "position"};
    cql_smallint pos_jonc{this, "pos_jonc"};
    // Matches tabcatjr_table::catjr_id in type. A trunk also has catjr_reel, so code that changes
    // the category has to decide which of the two it means.
    cql_smallint catjr{this, "catjr"};
    cql_smallint numfais{this, "numfais"};
    cql_char nomjonct{this, "nomjonct", 8};
    cql_char mcdujonc{this, "mcdujonc", 8};
    cql_smallint spe_canal{this, "spe_canal"};
    cql_smallint data_transp{this, "data_transp"};
    // Stored beside pos_jonc and not in place of it, so both positions can be read from the same
    // row.
    cql_smallint pos_jonc_fictif{this, "pos_jonc_fictif"};
    cql_smallint trk_reel_id{this, "trk_reel_id"};
    cql_smallint catjr_reel{this, "catjr_reel"};
    cql_smallint acces_id{this, "acces_id"};
    explicit tabjonc_table(const char *name = "TABJONC") : cql_table(name) {}
};

// Links between the nodes of the private network.
struct tablink_table : cql_table {
    cql_char nomfais{this, "nomfais", 10};
    cql_smallint link_id{this, "link_id"};
    cql_smallint typjo{this, "typjo"};
    cql_smallint node{this, "node"};
    // These options have the names used in trunkgrp_table, but a link keeps its own copy of them.
    // Changing a trunk group does not change the link.
    cql_smallint cat_signa{this, "cat_signa"};
    cql_smallint ch_canalb{this, "ch_canalb"};
    cql_smallint cano_reserv{this, "cano_reserv"};
    cql_smallint deborde_it{this, "deborde_it"};
    cql_smallint network{this, "network"};
    cql_smallint csta_moni{this, "csta_moni"};
    cql_smallint teleserv_incid{this, "teleserv_incid"};
    cql_smallint sig_mode{this, "sig_mode"};
    cql_smallint rel_sup_timer{this, "rel_sup_timer"};
    cql_smallint protec_timer{this, "protec_timer"};
    cql_smallint typroutage{this, "typroutage"};
    cql_smallint multi_acces{this, "multi_acces"};
    cql_smallint acces_turn{this, "acces_turn"};
    cql_smallint presence_mux{this, "presence_mux"};
    explicit tablink_table(const char *name = "TABLINK") : cql_table(name) {}
};

// Overflow of private calls between two nodes onto public lines: rights, charge and limits.
struct vpnlink_table : cql_table {
    // The two ends are numbered, with node_1 going with net_1 and node_2 with net_2. The
    // declaration does not say which end comes first: a link between nodes 3 and 7 may be stored
    // as 3, 7 or as 7, 3, so a search has to consider both. When the ends are exchanged, the net
    // columns must move too.
    cql_smallint node_1{this, "node_1"};
    cql_smallint node_2{this, "node_2"};
    cql_smallint net_1{this, "net_1"};
    cql_smallint net_2{this, "net_2"};
    cql_smallint vpn_tax{this, "vpn_tax"};
    cql_smallint vpn_right_q0{this, "vpn_right_q0"};
    cql_smallint vpn_right_q1{this, "vpn_right_q1"};
    cql_smallint sig_mode{this, "sig_mode"};
    cql_smallint sig_prot{this, "sig_prot"};
    cql_smallint link_id{this, "link_id"};
    // Wider than the 10 of tablink_table::nomfais, so a name of 16 that fits here does not fit
    // there.
    cql_char link_name{this, "link_name", 16};
    // The same width of 40 is used for called_number in vpncanal_table and hybridbus_table. Keep
    // them equal, so that a number accepted by one table fits in the others.
    cql_char called_number{this, "called_number", 40};
    cql_smallint ip_comp_type{this, "ip_comp_type"};
    cql_smallint volume_sys{this, "volume_sys"};
    cql_smallint loc_volume{this, "loc_volume"};
    // Two separate limits, not a total and a share of it: raising ip_max_calls leaves
    // other_max_calls as it was.
    cql_smallint ip_max_calls{this, "ip_max_calls"};
    cql_smallint other_max_calls{this, "other_max_calls"};
    explicit vpnlink_table(const char *name = "VPNLINK") : cql_table(name) {}
};

// Virtual channels: how the signalling of private calls over public lines reaches each node.
struct vpncanal_table : cql_table {
    // A row here names one node, whereas a row of vpnlink_table names two. sig_mode, sig_prot and
    // called_number exist in both, so always say which table is meant.
    cql_smallint node{this, "node"};
    cql_smallint sig_mode{this, "sig_mode"};
    cql_smallint sig_prot{this, "sig_prot"};
    cql_char called_number{this, "called_number", 40};
    cql_smallint rate_x25{this, "rate_x25"};
    explicit vpncanal_table(const char *name = "VPNCANAL") : cql_table(name) {}
};

// Hybrid accesses: links whose signalling goes over another network, with their main and twin ends.
struct hybridbus_table : cql_table {
    // A row holds both ends of a link. Where a column has no main in its name, its partner carries
    // twin_: acces_id goes with twin_acces, sig_prot with twin_sig_prot, called_number with
    // twin_called_number. Exchanging the ends means exchanging every such pair.
    cql_smallint acces_id{this, "acces_id"};
    cql_smallint hybridcpl_id{this, "hybridcpl_id"};
    cql_smallint hybridbus_id{this, "hybridbus_id"};
    cql_smallint node{this, "node"};
    cql_smallint sig_prot{this, "sig_prot"};
    cql_smallint gunner_id{this, "gunner_id"};
    // Like node, this has no twin partner; one value serves the whole row.
    cql_smallint link_id{this, "link_id"};
    cql_char called_number{this, "called_number", 40};
    // For this pair the end is named at the back, tempo_sig_main and tempo_sig_twin, and
    // acces_sig_main follows the same pattern. A search for names that begin with twin_ misses
    // their twin halves.
    cql_smallint tempo_sig_main{this, "tempo_sig_main"};
    cql_smallint acces_sig_main{this, "acces_sig_main"};
    cql_smallint twin_acces{this, "twin_acces"};
    cql_smallint twin_hybridcpl_id{this, "twin_hybridcpl_id"};
    cql_smallint twin_hybridbus_id{this, "twin_hybridbus_id"};
    cql_smallint twin_sig_prot{this, "twin_sig_prot"};
    cql_smallint twin_gunner_id{this, "twin_gunner_id"};
    cql_char twin_called_number{this, "twin_called_number", 40};
    cql_smallint tempo_sig_twin{this, "tempo_sig_twin"};
    cql_smallint acces_sig_twin{this, "acces_sig_twin"};
    // twin_alw_etab and tempo_etab_twin exist for the twin end only, so code that walks through
    // pairs has to leave them out.
    cql_smallint twin_alw_etab{this, "twin_alw_etab"};
    cql_smallint tempo_etab_twin{this, "tempo_etab_twin"};
    // Named after the end that is moved to, so if the two ends are exchanged, the values of
    // tempo_to_twin and tempo_to_main change places as well.
    cql_smallint tempo_to_twin{this, "tempo_to_twin"};
    cql_smallint tempo_to_main{this, "tempo_to_main"};
    cql_smallint main_rate_x25{this, "main_rate_x25"};
    cql_smallint twin_rate_x25{this, "twin_rate_x25"};
    // An address in three parts, cris, cpl and term, given once for each end. The parts belong
    // together, so replace all three at once, or the row mixes two places.
    cql_smallint main_sig_d_cris{this, "main_sig_d_cris"};
    cql_smallint main_sig_d_cpl{this, "main_sig_d_cpl"};
    cql_smallint main_sig_d_term{this, "main_sig_d_term"};
    cql_smallint twin_sig_d_cris{this, "twin_sig_d_cris"};
    cql_smallint twin_sig_d_cpl{this, "twin_sig_d_cpl"};
    cql_smallint twin_sig_d_term{this, "twin_sig_d_term"};
    cql_smallint main_tg_id{this, "main_tg_id"};
    cql_smallint twin_tg_id{this, "twin_tg_id"};
    // Each end has six ATM columns: crys, cpl, ter, vp, vc and numb. In ATM a channel number
    // counts only within its path, so vc 5 on path 1 and vc 5 on path 2 are different channels,
    // and vp has to be read with vc.
    cql_smallint atm_main_crys{this, "atm_main_crys"};
    cql_smallint atm_main_cpl{this, "atm_main_cpl"};
    cql_smallint atm_main_ter{this, "atm_main_ter"};
    cql_smallint atm_main_vp{this, "atm_main_vp"};
    cql_smallint atm_main_vc{this, "atm_main_vc"};
    cql_char atm_main_numb{this, "atm_main_numb", 40};
    cql_smallint atm_twin_crys{this, "atm_twin_crys"};
    cql_smallint atm_twin_cpl{this, "atm_twin_cpl"};
    cql_smallint atm_twin_ter{this, "atm_twin_ter"};
    cql_smallint atm_twin_vp{this, "atm_twin_vp"};
    cql_smallint atm_twin_vc{this, "atm_twin_vc"};
    cql_char atm_twin_numb{this, "atm_twin_numb", 40};
    cql_smallint atm_filling{this, "atm_filling"};
    cql_smallint atm_sync_prio{this, "atm_sync_prio"};
    cql_smallint main_dfn2_rate{this, "main_dfn2_rate"};
    cql_smallint twin_dfn2_rate{this, "twin_dfn2_rate"};
    cql_smallint MainDFN2AtmAddrId{this, "MainDFN2AtmAddrId"};
    cql_smallint TwinDFN2AtmAddrId{this, "TwinDFN2AtmAddrId"};
    // Wide as called_number, but there is no second number for the twin end, so it falls outside
    // the pairs.
    cql_char called_number2{this, "called_number2", 40};
    cql_smallint isdn_datim_upd{this, "isdn_datim_upd"};
    cql_smallint encryption{this, "encryption"};
    explicit hybridbus_table(const char *name = "HYBRIDBUS") : cql_table(name) {}
};

/*
 * Fills a trunk group record from one database row of three possible kinds. Flags pass through
 * low_bit, small numbers through byte, and wider numbers are assigned directly. Derived fields
 * come after the plain copies, reading either the value just copied or the row itself where the
 * copy has been narrowed or merged. The three functions share no state and report nothing; they
 * write only to the record they are given.
 */
#include "trunks/groups/group_columns.h"

#include <cstdlib>

#include "base/byte.h"
#include "check/general_data.h"
#include "check/maxima.h"

namespace {

// A group that names no network leads into the last one that is not the exchange's own.
int some_other_network() { return site_reseau == currMaxNetwork - 1 ? 0 : currMaxNetwork - 1; }

}  // namespace

void take_overview_columns(donfais &group, const trk_grp_ovw_table &row) {
    group.ton_a_prise = low_bit(row.ton_a_prise);
    group.em_prefix = low_bit(row.em_prefix);
    group.lignpriv = low_bit(row.lignpriv);
    group.reserauto = low_bit(row.reserauto);
    group.faisrecherche = low_bit(row.faisrecherche);
    group.ftranscom = low_bit(row.ftranscom);
    group.frondier = low_bit(row.frondier);
    group.spec_it_quantum = low_bit(row.spec_it_quantum);
    group.auto_q23 = low_bit(row.auto_q23);
    group.mpt1343 = low_bit(row.mpt1343);
    group.can_support_su = low_bit(row.can_support_su);
    group.Prio_Present = low_bit(row.Prio_Present);
    group.rasfo = low_bit(row.rasfo);
    group.call_div_isdn = low_bit(row.call_div_isdn);
    group.homo_net_rtp = low_bit(row.homo_net_rtp);

    group.typjo = byte(row.typjo);
    group.is_comp = byte(row.is_comp);
    group.node = byte(row.node);
    group.adj_network = byte(row.adj_network);
    group.nbchifem = byte(row.nbchifem);
    group.tab_proto = byte(row.tab_proto);
    group.sig_rech = byte(row.sig_rech);
    group.variante_q931 = byte(row.variante_q931);
    group.variante_ss7 = byte(row.variante_ss7);
    group.operator_id = byte(row.operator_id);
    group.faisc_reg_sig = byte(row.faisc_reg_sig);
    group.send_calling = byte(row.send_calling);
    group.traduire = byte(row.traduire);
    group.categ_ptt = byte(row.categ_ptt);
    group.tgo_3 = byte(row.tgo_3);
    group.cat_robinet_in = byte(row.cat_robinet_in);
    group.cat_robinet_out = byte(row.cat_robinet_out);

    // These two skip byte(): fais_suiv must be able to take the -1 that take_link_columns stores
    // in it.
    group.fais_suiv = row.fais_suiv;
    group.asso_sipextgw = row.asso_sipextgw;

    // The flag has to be taken before typjo is overwritten. A row with typjo_t1 ends as typjo_t2
    // with t1 set, so a test for typjo_t2 covers both and t1 tells them apart.
    group.t1 = group.typjo == typjo_t1;
    if (group.t1) group.typjo = typjo_t2;
    // The same split for SIP: mini_sip keeps the difference, and is_comp becomes sip_accesses.
    group.mini_sip = group.is_comp == mini_sip_accesses;
    if (group.mini_sip) group.is_comp = sip_accesses;
    // The test reads the row because the copy has already been through byte() and need not compare
    // equal to -1. With currMaxNetwork at 4, a node in network 1 gets 3, and a node in network 3
    // gets 0.
    if (row.adj_network == -1) group.adj_network = byte(some_other_network());
    group.implicit_prio = create_prio(row.Implicit_Mode, row.Implicit_Level);
    // Filled by position, so the four values must keep the order of gfu's members.
    group.gfu = {row.gfu_no_list, row.gfu_pref, byte(row.gfu_sort), byte(row.gfu_entr)};

    group.nomfais = sup_blank(row.nomfais);
    // The language decides how the name is taken, so it must be set first: 0 sends the text
    // through the Latin to UTF-8 translation, another value has it copied up to its terminating
    // null.
    group.name_language = byte(get_UTF8_language(row.UTF8_TrkGrpName));
    group.utf8_name = group.name_language == 0 ? translate_latin_string_into_utf8(row.UTF8_TrkGrpName)
                                               : row.UTF8_TrkGrpName.c_str();
}

// Touches none of the fields that take_overview_columns sets, so a record can take both rows.
void take_option_columns(donfais &group, const trunkgrp_table &row) {
    group.ch_canalb = low_bit(row.ch_canalb);
    group.deborde_it = low_bit(row.deborde_it);
    group.acces_turn = low_bit(row.acces_turn);
    group.a_payant = low_bit(row.a_payant);
    group.faisdisa = low_bit(row.faisdisa);
    group.itpermnt = low_bit(row.itpermnt);
    group.trans_num = low_bit(row.trans_num);
    group.tr_q23 = low_bit(row.tr_q23);
    group.reach_patron = low_bit(row.reach_patron);
    group.ach_film = low_bit(row.ach_film);
    group.pcm_net_mode = low_bit(row.pcm_net_mode);
    group.codacces = low_bit(row.codacces);
    group.fdissu = low_bit(row.fdissu);
    group.dto_about = low_bit(row.dto_about);
    group.reut_canalb = low_bit(row.reut_canalb);
    group.mode_ddi = low_bit(row.mode_ddi);
    group.cguidmenu = low_bit(row.cguidmenu);
    group.collect_call = low_bit(row.collect_call);
    group.trkForVpn = low_bit(row.trkForVpn);
    group.x25used = low_bit(row.x25used);
    group.dial_announce = low_bit(row.dial_announce);
    group.ring_announce = low_bit(row.ring_announce);
    group.reroute_anonymous = low_bit(row.reroute_anonymous);
    group.tax_nds = low_bit(row.tax_nds);
    group.prio_call = low_bit(row.prio_call);
    group.nulog_qsig = low_bit(row.nulog_qsig);
    group.tg_1 = low_bit(row.tg_1);
    group.volume_sys = low_bit(row.volume_sys);
    group.ext_acces_serv = low_bit(row.ext_acces_serv);
    group.t1_sdn = low_bit(row.t1_sdn);
    group.t1_megacom = low_bit(row.t1_megacom);
    group.send_prog = low_bit(row.send_prog);

    group.cano_reserv = byte(row.cano_reserv);
    group.ie_extfwd = byte(row.ie_extfwd);
    group.nb_chif_uti = byte(row.nb_chif_uti);
    group.numatrib = byte(row.numatrib);
    group.vpnRate = byte(row.vpnRate);
    group.ip_qual_prof = byte(row.ip_qual_prof);
    group.ip_comp_type = byte(row.ip_comp_type);
    group.fax_relay_rate = byte(row.fax_relay_rate);
    group.loc_volume = byte(row.loc_volume);
    group.nbchminp = byte(row.nbchminp);
    group.barring_mode = byte(row.barring_mode);
    group.cos_ars = byte(row.cos_ars);

    group.cat_signa = row.cat_signa;
    group.vpnCostLimit = row.vpnCostLimit;
    group.business_percent = row.business_percent;

    group.has_options = true;
    // The six blanks make the assigned text at least six characters long, even when the column is
    // empty.
    group.refptt = std::string(row.refptt) + "      ";
    // A code of nothing but blanks counts as no code. The conversion is then skipped and disa_code
    // keeps what the record held, so has_disa_code must be asked first.
    const std::string code = sup_blank(row.codesecret);
    group.has_disa_code = !code.empty();
    if (group.has_disa_code) group.disa_code = conv_char_en_4digit(code.c_str());
    group.mcdu_added = conv_char_en_mcdu(row.mcdu_added);
    group.mcdu_csta_monit = conv_char_en_mcdu(row.mcdu_csta_monit);
    // Text that does not begin with a number gives 0, and what follows the number is ignored.
    group.pulse_ratio = std::strtof(row.pulse_ratio, nullptr);
}

// Links use the same record as groups but have a smaller row, so some fields get constants instead
// of columns.
void take_link_columns(donfais &link, const tablink_table &row) {
    constexpr std::uint8_t private_network_variant = 1, usual_restriction = 10;
    link.ch_canalb = low_bit(row.ch_canalb);
    link.deborde_it = low_bit(row.deborde_it);
    link.teleserv_incid = low_bit(row.teleserv_incid);
    link.typroutage = low_bit(row.typroutage);
    link.multi_acces = low_bit(row.multi_acces);
    link.acces_turn = low_bit(row.acces_turn);
    link.presence_mux = low_bit(row.presence_mux);

    link.node = byte(row.node);
    link.cano_reserv = byte(row.cano_reserv);
    link.sig_mode = byte(row.sig_mode);
    link.adj_network = byte(row.network);

    link.cat_signa = row.cat_signa;
    link.rel_sup_timer = row.rel_sup_timer;
    link.protec_timer = row.protec_timer;

    link.has_options = true;
    // The record's typjo knows just two values here, so the flags below compare the row's. A
    // hybrid link, for example, is stored as typjo_t2 with hybrid set, and its own type survives
    // nowhere else in the record.
    link.typjo = row.typjo == typjo_t0 ? typjo_t0 : typjo_t2;
    link.hybrid = row.typjo == typjo_hybrid_link;
    link.t1 = row.typjo == typjo_t1;
    link.compressed_link = row.typjo == typjo_compressed_link;
    // Other links keep the is_comp that the record came with.
    if (link.compressed_link) link.is_comp = compressed_accesses;
    link.nomfais = sup_blank(row.nomfais);
    link.fais_suiv = -1;
    link.variante_q931 = private_network_variant;
    link.cat_robinet_in = link.cat_robinet_out = usual_restriction;
}

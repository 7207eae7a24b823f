#include "trunks/groups/group_columns.h"

#include <cstdlib>
#include <type_traits>

#include "base/byte.h"
#include "check/general_data.h"
#include "check/maxima.h"

namespace {

template <class Table, class Field>
struct column_of_group {
    cql_smallint Table::*column;
    Field donfais::*field;
};

template <class Table, class Field, std::size_t count>
void take(donfais &group, const Table &row, const column_of_group<Table, Field> (&columns)[count]) {
    for (const auto &[column, field] : columns)
        group.*field = static_cast<Field>(std::is_same_v<Field, bool> ? row.*column & 1 : +(row.*column));
}

#define SAME(name) \
    { &table::name, &donfais::name }

namespace overview {
using table = trk_grp_ovw_table;
constexpr column_of_group<table, bool> flags[] = {
    SAME(ton_a_prise),    SAME(em_prefix),    SAME(lignpriv),        SAME(reserauto),     SAME(faisrecherche),
    SAME(ftranscom),      SAME(frondier),     SAME(spec_it_quantum), SAME(auto_q23),      SAME(mpt1343),
    SAME(can_support_su), SAME(Prio_Present), SAME(rasfo),           SAME(call_div_isdn), SAME(homo_net_rtp),
};
constexpr column_of_group<table, std::uint8_t> bytes[] = {
    SAME(typjo),          SAME(is_comp),         SAME(node),          SAME(adj_network),  SAME(nbchifem),
    SAME(tab_proto),      SAME(sig_rech),        SAME(variante_q931), SAME(variante_ss7), SAME(operator_id),
    SAME(faisc_reg_sig),  SAME(send_calling),    SAME(traduire),      SAME(categ_ptt),    SAME(tgo_3),
    SAME(cat_robinet_in), SAME(cat_robinet_out),
};
constexpr column_of_group<table, std::int16_t> numbers[] = {SAME(fais_suiv), SAME(asso_sipextgw)};
}  // namespace overview

namespace options {
using table = trunkgrp_table;
constexpr column_of_group<table, bool> flags[] = {
    SAME(ch_canalb),
    SAME(deborde_it),
    SAME(acces_turn),
    SAME(a_payant),
    SAME(faisdisa),
    SAME(itpermnt),
    SAME(trans_num),
    SAME(tr_q23),
    SAME(reach_patron),
    SAME(ach_film),
    SAME(pcm_net_mode),
    SAME(codacces),
    SAME(fdissu),
    SAME(dto_about),
    SAME(reut_canalb),
    SAME(mode_ddi),
    SAME(cguidmenu),
    SAME(collect_call),
    SAME(trkForVpn),
    SAME(x25used),
    SAME(dial_announce),
    SAME(ring_announce),
    SAME(reroute_anonymous),
    SAME(tax_nds),
    SAME(prio_call),
    SAME(nulog_qsig),
    SAME(tg_1),
    SAME(volume_sys),
    SAME(ext_acces_serv),
    SAME(t1_sdn),
    SAME(t1_megacom),
    SAME(send_prog),
};
constexpr column_of_group<table, std::uint8_t> bytes[] = {
    SAME(cano_reserv), SAME(ie_extfwd),    SAME(nb_chif_uti),  SAME(numatrib),
    SAME(vpnRate),     SAME(ip_qual_prof), SAME(ip_comp_type), SAME(fax_relay_rate),
    SAME(loc_volume),  SAME(nbchminp),     SAME(barring_mode), SAME(cos_ars),
};
constexpr column_of_group<table, std::int16_t> numbers[] = {SAME(cat_signa), SAME(vpnCostLimit),
                                                            SAME(business_percent)};
}  // namespace options

namespace of_link {
using table = tablink_table;
constexpr column_of_group<table, bool> flags[] = {
    SAME(ch_canalb),   SAME(deborde_it), SAME(teleserv_incid), SAME(typroutage),
    SAME(multi_acces), SAME(acces_turn), SAME(presence_mux),
};
constexpr column_of_group<table, std::uint8_t> bytes[] = {
    SAME(node), SAME(cano_reserv), SAME(sig_mode), {&table::network, &donfais::adj_network}};
constexpr column_of_group<table, std::int16_t> numbers[] = {SAME(cat_signa), SAME(rel_sup_timer),
                                                            SAME(protec_timer)};
}  // namespace of_link

#undef SAME

// A group that names no network leads into the last one that is not the exchange's own.
int some_other_network() { return site_reseau == currMaxNetwork - 1 ? 0 : currMaxNetwork - 1; }

}  // namespace

void take_overview_columns(donfais &group, const trk_grp_ovw_table &row) {
    take(group, row, overview::flags);
    take(group, row, overview::bytes);
    take(group, row, overview::numbers);
    group.t1 = group.typjo == typjo_t1;
    if (group.t1) group.typjo = typjo_t2;
    group.mini_sip = group.is_comp == mini_sip_accesses;
    if (group.mini_sip) group.is_comp = sip_accesses;
    if (row.adj_network == -1) group.adj_network = byte(some_other_network());
    group.implicit_prio = create_prio(row.Implicit_Mode, row.Implicit_Level);
    group.gfu = {row.gfu_no_list, row.gfu_pref, byte(row.gfu_sort), byte(row.gfu_entr)};

    group.nomfais = sup_blank(row.nomfais);
    group.name_language = byte(get_UTF8_language(row.UTF8_TrkGrpName));
    group.utf8_name = group.name_language == 0 ? translate_latin_string_into_utf8(row.UTF8_TrkGrpName)
                                               : row.UTF8_TrkGrpName.c_str();
}

void take_option_columns(donfais &group, const trunkgrp_table &row) {
    take(group, row, options::flags);
    take(group, row, options::bytes);
    take(group, row, options::numbers);
    group.has_options = true;
    group.refptt = std::string(row.refptt) + "      ";
    const std::string code = sup_blank(row.codesecret);
    group.has_disa_code = !code.empty();
    if (group.has_disa_code) group.disa_code = conv_char_en_4digit(code.c_str());
    group.mcdu_added = conv_char_en_mcdu(row.mcdu_added);
    group.mcdu_csta_monit = conv_char_en_mcdu(row.mcdu_csta_monit);
    group.pulse_ratio = std::strtof(row.pulse_ratio, nullptr);
}

void take_link_columns(donfais &link, const tablink_table &row) {
    constexpr std::uint8_t private_network_variant = 1, usual_restriction = 10;
    take(link, row, of_link::flags);
    take(link, row, of_link::bytes);
    take(link, row, of_link::numbers);
    link.has_options = true;
    link.typjo = row.typjo == typjo_t0 ? typjo_t0 : typjo_t2;
    link.hybrid = row.typjo == typjo_hybrid_link;
    link.t1 = row.typjo == typjo_t1;
    link.compressed_link = row.typjo == typjo_compressed_link;
    if (link.compressed_link) link.is_comp = compressed_accesses;
    link.nomfais = sup_blank(row.nomfais);
    link.fais_suiv = -1;
    link.variante_q931 = private_network_variant;
    link.cat_robinet_in = link.cat_robinet_out = usual_restriction;
}

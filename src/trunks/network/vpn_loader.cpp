// Channels to other nodes, then overflows between two nodes, then the accesses of hybrid links. Such an
// access has a main part and perhaps a twin, which are made alike from their halves of the row: what a part
// signals over decides which columns it takes.
#include "trunks/network/vpn_loader.h"

#include <algorithm>
#include <charconv>
#include <string>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/network_address.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "hardware/boards/accesses.h"
#include "hardware/boards/clock_sources.h"
#include "hardware/equipment_numbers.h"
#include "schema/trunks.h"
#include "trunks/buses.h"
#include "trunks/digital_access.h"
#include "trunks/network/vpn.h"

namespace {

constexpr char b_channel_refused[] = "B_CHANNEL not allowed";

void load_channel(const vpncanal_table &row) {
    constexpr int modes = 8;
    if (isSystemNT() && row.sig_mode == sig_on_b_channel)
        sgnalinc_WinNT_error("VPNCANAL", "", b_channel_refused, {{"node", row.node}});
    if (!RemaCanalVirtuel.contains(row.node)) return report_inconsistent("VPNCANAL", row.node);
    CanalVirtuel &channel = RemaCanalVirtuel[row.node];
    fv_CanalVirtuel_init(channel);
    channel.signalling = byte(row.sig_mode) % modes;
    channel.sig_prot = low_bit(row.sig_prot);
    channel.master = fb_decid_master(site_noeud_x25, row.node);
    channel.rate_x25 = byte(row.rate_x25);
    const std::string number = sup_blank(row.called_number);
    if (channel.signalling < sig_on_x25) channel.called_digits = ToNumunpack(number.c_str());
    if (channel.signalling == sig_on_x25) channel.called_number = number;
    if (channel.signalling == sig_on_ip) channel.ip_address = fill_IP_address_u_long(number.c_str());
    fv_CanalVirtuel_create(channel);
}

void load_overflow(const vpnlink_table &row) {
    for (const int node : {+row.node_1, +row.node_2})
        if (row.node_1 < row.node_2 && !as_OVpnTab.contains(node))
            return report_inconsistent("VPNLINK", node);
    OVpnItem *item = fp_OVpnItem_alloc(row.node_1, row.node_2);
    if (item == nullptr) {
        Trace("PB inivpnlink -> init_OVpnItem_tab unable to allocate remanents !");
        return;
    }
    *item->descr = {.node_1 = byte(row.node_1),
                    .net_1 = byte(row.net_1),
                    .node_2 = byte(row.node_2),
                    .net_2 = byte(row.net_2),
                    .vpn_right_q0 = low_bit(row.vpn_right_q0),
                    .vpn_right_q1 = low_bit(row.vpn_right_q1),
                    .volume_sys = low_bit(row.volume_sys),
                    .vpn_tax = byte(row.vpn_tax),
                    .ip_comp_type = byte(row.ip_comp_type),
                    .loc_volume = byte(row.loc_volume),
                    .ip_max_calls = row.ip_max_calls,
                    .other_max_calls = row.other_max_calls};
}

void init_OVpnItem_tab() {
    b_X25_is_started = false;
    fv_OVpnItem_tab_init();
    vpnlink_table row;
    load_rows(
        row, "VPNLINK", [&] { load_overflow(row); },
        [&] {
            sgnalinc_longjmp("VPNLINK", "VPN Node 1", row.node_1, {{"VPN Node 2", row.node_2}});
        });
}

// What a row of HYBRIDBUS says of one of its two local parts.
struct way_columns {
    bool twin;
    int hybridcpl_id, hybridbus_id, gunner_id, sig_prot, tempo_sig, acces_sig, rate_x25;
    std::string called_number, second_address;
    access_address d_channel;
    int tg_id;
    access_address atm_place;
    int atm_vp, atm_vc;
    std::string atm_address;
    int dfn2_rate, dfn2_address_id;
};

way_columns main_way(const hybridbus_table &row) {
    return {false,
            row.hybridcpl_id,
            row.hybridbus_id,
            row.gunner_id,
            row.sig_prot,
            row.tempo_sig_main,
            row.acces_sig_main,
            row.main_rate_x25,
            sup_blank(row.called_number),
            sup_blank(row.called_number2),
            {row.main_sig_d_cris, row.main_sig_d_cpl, row.main_sig_d_term},
            row.main_tg_id,
            {row.atm_main_crys, row.atm_main_cpl, row.atm_main_ter},
            row.atm_main_vp,
            row.atm_main_vc,
            sup_blank(row.atm_main_numb),
            row.main_dfn2_rate,
            row.MainDFN2AtmAddrId};
}

way_columns twin_way(const hybridbus_table &row) {
    return {true,
            row.twin_hybridcpl_id,
            row.twin_hybridbus_id,
            row.twin_gunner_id,
            row.twin_sig_prot,
            row.tempo_sig_twin,
            row.acces_sig_twin,
            row.twin_rate_x25,
            sup_blank(row.twin_called_number),
            "",
            {row.twin_sig_d_cris, row.twin_sig_d_cpl, row.twin_sig_d_term},
            row.twin_tg_id,
            {row.atm_twin_crys, row.atm_twin_cpl, row.atm_twin_ter},
            row.atm_twin_vp,
            row.atm_twin_vc,
            sup_blank(row.atm_twin_numb),
            row.twin_dfn2_rate,
            row.TwinDFN2AtmAddrId};
}

void use_d_channel(OVpnLocPart &part, const hybridbus_table &row, const way_columns &way) {
    const auto [crystal, coupler, terminal] = part.d_channel = way.d_channel;
    part.d_channel_group = static_cast<std::int16_t>(way.tg_id);
    if (way.sig_prot == sig_on_d_channel_with_prefix) part.called_number = way.called_number;
    if (way.tg_id == -1) {
        Trace("-- init_loc_part sig_D en %d-%d-%d PAS de TG !!! ", crystal, coupler, terminal);
        return;
    }
    Trace("-- init_loc_part sig_D en %d-%d-%d => tg %d", crystal, coupler, terminal, way.tg_id);
    trunk_group(way.tg_id).hybrid_d_channel = true;
    if (way.sig_prot == sig_on_d_channel) return;

    const int access = access_at(way.d_channel);
    access_options *zone = bus_of_access(access);
    if (zone == nullptr) zone = zone_of_access(access);
    if (zone == nullptr) trap();
    zone->hybrid_access = byte(row.acces_id);
    zone->hybrid_node = byte(row.node);
}

void use_dfn2(OVpnLocPart &part, const way_columns &way) {
    Trace("-- init_loc_part CB_SIG_ON_QSIG_GF_DFN2");
    part.signalling = sig_on_dialled_connection;
    part.dfn2_rate = byte(way.dfn2_rate * 2 + 1);
    part.dfn2_address_id = static_cast<std::int16_t>(way.dfn2_address_id);
    Trace("-- init_loc_part avant ecriture prefix DFN2");
    part.called_number = way.called_number;
    for (int i = 0; i < part.called_number.size(); ++i)
        Trace("-- init_loc_part prefix DFN2 idx = %d  %2x", i, part.called_number.c_str()[i]);
    Trace("-- init_loc_part apres ecriture donnees DFN2");
}

// Gives the signalling over ATM a terminal of its own. False when no equipment number is left.
bool take_atm_terminal(OVpnLocPart &part, const access_address &place) {
    const auto [crystal, coupler, terminal] = place;
    std::int32_t &entry = terminal_entry(crystal, coupler, terminal);
    part.atm_neqt = find_terminal_neqt();
    if (part.atm_neqt < 0) return false;
    Trace("-- init_loc_part:sig_d_cris:%d, sig_d_cpl:%d, sig_d_term:%d, neqt:%d", crystal, coupler, terminal,
          part.atm_neqt);
    entry = part.atm_neqt;
    fill_adrphy(part.atm_neqt, crystal, coupler, 0, terminal);
    Trace("-- init_loc_part: fin affectation \n");
    return true;
}

// False when its zone cannot be had.
bool use_atm_terminal(const hybridbus_table &row, const way_columns &way) {
    const auto [crystal, coupler, terminal] = way.atm_place;
    if (!ini_hyb_ATM(crystal, coupler, terminal, row.node, row.acces_id, way.gunner_id)) return false;
    Trace("create_physical_gunner_lap(%d-%d-%d,gun:%d) \n", crystal, coupler, terminal, way.gunner_id);
    create_physical_gunner_lap(crystal, coupler, terminal, way.gunner_id);
    Trace("-- init_loc_part: fin ini_hyb_atm \n");
    return true;
}

// False when the X.25 area or the equipment numbers are used up.
bool init_loc_part(HybridAcces &access, const hybridbus_table &row, const way_columns &way) {
    constexpr int four_bits = 16;
    const int link = row.link_id;
    Trace("-- init_loc_part  (tg %d) (secours %d)", link, way.twin);
    const bool deborde_it = trunk_group(link).deborde_it;
    OVpnLocPart *made = fp_OVpnLocPart_alloc();
    if (made == nullptr) {
        Trace("-- init_loc_part : pb fp_OVpnLocPart_alloc  (tg %d) (secours %d)", link, way.twin);
        return false;
    }
    if (!way.twin) fv_HybridAcces_init(access);
    OVpnLocPart &part = *((way.twin ? access.twin : access.main) = made);
    part.free = false;
    part.link_id = row.link_id;
    part.gunner_id = static_cast<std::int16_t>(way.gunner_id);
    part.deborde_it = deborde_it;
    part.signalling = byte(way.sig_prot) % four_bits;

    if (way.sig_prot == sig_on_ip) {
        part.ip_address = fill_IP_address_u_long(way.called_number.c_str());
        part.second_ip_address = fill_IP_address_u_long(way.second_address.c_str());
        part.encryption = low_bit(row.encryption);
    } else if (way.sig_prot >= sig_on_d_channel && way.sig_prot <= sig_on_last_bus_kind) {
        use_d_channel(part, row, way);
    } else if (is_atm_signalling(way.sig_prot)) {
        if (!take_atm_terminal(part, way.atm_place)) return false;
        if (!use_atm_terminal(row, way)) return true;
    } else if (way.sig_prot == sig_on_dfn2) {
        use_dfn2(part, way);
    } else {
        part.called_number = way.called_number;
    }

    part.master = fb_decid_master(site_noeud_x25, row.node);
    Trace("-- init_loc_part : av  fv_OVpnLocPart_create  (tg %d) (secours %d)", link, way.twin);
    fv_OVpnLocPart_create(part);
    Trace("-- init_loc_part : ap  fv_OVpnLocPart_create  (tg %d) (secours %d)", link, way.twin);
    part.tempo_sig = byte(way.tempo_sig);
    part.acces_sig = byte(way.acces_sig);
    part.hybridcpl_id = byte(way.hybridcpl_id);
    part.hybridbus_id = byte(way.hybridbus_id);
    part.rate_x25 = byte(way.rate_x25) % four_bits;
    Trace("-- fin init_loc_part  (tg %d) (secours %d)", link, way.twin);
    return true;
}

// A part that signals otherwise has no such zone.
void fill_atm_zone(const OVpnLocPart &part, const way_columns &way, int filling) {
    acces_zone *zone = access_zone_on(part.atm_neqt);
    if (zone == nullptr) return;
    atm_access atm{.address = conv_hexaascii_ascii(way.atm_address),
                   .sig_prot = byte(way.sig_prot),
                   .vp = byte(way.atm_vp),
                   .vc = static_cast<std::int16_t>(way.atm_vc),
                   .filling = byte(filling)};
    if (!way.atm_address.empty()) atm.address_length = byte(std::ssize(atm.address));
    zone->acc_variant = atm;
}

void fill_atm_zones(const HybridAcces &access, const hybridbus_table &row) {
    const way_columns main = main_way(row);
    const bool main_on_atm = is_atm_signalling(main.sig_prot);
    if (main_on_atm) Trace("remplissage de zdmict2_atm");
    if (access.twin != nullptr && is_atm_signalling(row.twin_sig_prot)) {
        Trace("remplissage de zdmict2_atm twin");
        fill_atm_zone(*access.twin, twin_way(row), 0);
    }
    if (!main_on_atm) return;
    Trace("avant conv_hexaascii_ascii... ");
    fill_atm_zone(*access.main, main, row.atm_filling);
    if (!main.atm_address.empty()) Trace("apres conv_hexaascii_ascii... ");
    ini_tab_cpl_sync(main.atm_place.crystal, main.atm_place.coupler, row.atm_sync_prio,
                     main.atm_place.position);
}

void load_hybrid_access(const hybridbus_table &row) {
    constexpr int mark_of_main = 100, mark_of_twin = 200, seven_bits = 128;
    if (is_link_of_other_node(row.link_id)) return;
    if (is_atm_signalling(row.sig_prot)) {
        Trace("remplissage ATM :sig_prot:%d ", +row.sig_prot);
        Trace("ad:%d-%d-%d \n", +row.atm_main_crys, +row.atm_main_cpl, +row.atm_main_ter);
    }
    const bool has_twin = row.twin_acces != 0;
    if (isSystemNT() &&
        (row.sig_prot == sig_on_b_channel || (has_twin && row.twin_sig_prot == sig_on_b_channel)))
        sgnalinc_WinNT_error("HYBRIDBUS", "", b_channel_refused,
                             {{"Link", row.link_id}, {"access", row.acces_id}});
    if (!as_HybridSigDesc.contains(row.node)) return report_inconsistent("HYBRIDBUS", row.node);
    if (!hybrid_accesses::contains(row.acces_id)) return report_inconsistent("HYBRIDBUS", row.acces_id);

    HybridAcces &access = as_HybridSigDesc[row.node][row.acces_id];
    if (!init_loc_part(access, row, main_way(row)))
        return report_no_memory("HYBRIDBUS", row.hybridbus_id + mark_of_main);
    if (has_twin && !init_loc_part(access, row, twin_way(row)))
        return report_no_memory("HYBRIDBUS", row.twin_hybridbus_id + mark_of_twin);
    access.twin_alw_etab = row.twin_alw_etab == 1;
    access.tempo_etab_twin = byte(row.tempo_etab_twin) % seven_bits;
    access.tempo_to_twin = byte(row.tempo_to_twin);
    access.tempo_to_main = byte(row.tempo_to_main);
    access.deborde_it = access.main->deborde_it;
    fill_atm_zones(access, row);
}

void ini_hybrid_acces() {
    fv_init_HybridSigDesc();
    hybridbus_table row;
    load_rows(
        row, "HYBRIDBUS", [&] { load_hybrid_access(row); },
        [&] {
            sgnalinc_longjmp("HYBRIDBUS", "Hybrid Link", row.link_id, {{"access", row.acces_id}});
        });
}

}  // namespace

void inivpncanal() {
    std::ranges::for_each(RemaCanalVirtuel, fv_CanalVirtuel_init);
    vpncanal_table row;
    load_rows(row, "VPNCANAL", [&] { load_channel(row); });
}

void inivpnlink() {
    init_OVpnItem_tab();
    ini_hybrid_acces();
}

std::array<std::uint8_t, 20> conv_hexaascii_ascii(std::string_view text) {
    std::array<std::uint8_t, 20> bytes{};
    for (std::size_t i = 0; i < bytes.size() && 2 * i < text.size(); ++i) {
        const std::string_view digits = text.substr(2 * i, 2);
        std::from_chars(digits.data(), digits.data() + digits.size(), bytes[i], 16);
    }
    return bytes;
}

/*
 * Fills the network data of the IP boards from ETHERPAR and keeps the boards findable by MAC
 * address. load_board stores a row in the board's zdip_cpl, derives the domain from the address
 * entries and may enter the board in korvu_hash_tab. That table has 127 chains linked through
 * zdip_cpl::next, so the boards themselves are the nodes, and inserting or removing only relinks
 * them. The lookups all rest on the get_korvu_h that returns a board.
 */
#include "iptel/domains/ip_boards.h"

#include <array>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "hardware/boards/board_links.h"
#include "hardware/coupler.h"
#include "hardware/rack.h"
#include "iptel/cs_addresses.h"
#include "iptel/domains/ip_addresses.h"
#include "schema/ip.h"

namespace {

std::array<zdip_cpl *, 127> korvu_hash_tab;

// A rotation to the left whose bits from the top bring the sign with them.
std::int32_t turned(std::int32_t value, int bits) { return value >> (32 - bits) | value << bits; }

std::string address_of_board(const etherpar_table &row) {
    const bool is_call_server =
        row.crystal == hybrid_crystal && is_KORVUA_board(varcpl_rout[row.crystal][row.coupler].cpl_type);
    return is_call_server && !getCSAddress().empty() ? getCSAddress() : row.board_IP_addr.c_str();
}

void load_board(const etherpar_table &row) {
    zdip_cpl *board = varcpl[row.crystal][row.coupler].pt_ip;
    // Crystal and coupler are packed into one number: crystal 3, coupler 7 is reported as 307.
    if (board == nullptr) return report_inconsistent("ETHERPAR", row.crystal * 100 + row.coupler);

    board->mac_present =
        board->mac.assign_str(row.mac_address) && board->mac.bytes() != t_MAC_Address().bytes();
    // The bucket is computed from board->mac, so the address must be stored first. A second board
    // with the same address is not entered, and the first stays findable.
    if (board->mac_present && board_with_MAC_address(row.crystal, row.coupler)) korvu_mac_insert(board);

    board->address.assign_str(address_of_board(row).c_str());
    board->mask.assign_str(row.netmask_IP);
    board->gateway.assign_str(row.g_way_IP_addr);
    const t_ip_domain_entry *entry =
        board->address.is_set() ? get_ip_entry(board->address, board->mask) : nullptr;
    // The row's own domain counts only when the address is not set or no entry holds it.
    board->domain = entry != nullptr ? static_cast<std::int16_t>(entry->domain) : std::int16_t{row.IP_domain};

    board->embedded_interface = low_bit(row.embed_interf);
    board->auto_negotiation = row.autonegociation;
    board->qos_category = byte(row.IP_QoS_categ);
    board->base_port = row.base_udp_port;
    board->gatekeeper = row.gatekeeper_number;
    board->gatekeeper_interworking = low_bit(row.interwork_g_keep);
    board->e164_list = row.lst164gk_number;
    board->gateway_name = row.gateway_H323_name;
    board->encryption_box = {};
    board->security_mode = 0;
}

}  // namespace

void ini_etherpar() {
    etherpar_table row;
    load_rows(
        row, "ETHERPAR", [&] { load_board(row); },
        [&] {
            sgnalinc_longjmp("ETHERPAR", "crystal", row.crystal, {{"coupler", row.coupler}});
        });
}

void ini_korvu_h() { korvu_hash_tab = {}; }

int korvu_mac_h(const t_MAC_Address &mac) {
    const auto &octets = mac.bytes();
    std::int32_t hash = (octets[0] ^ 6) | octets[1] << 8 | octets[2] << 16 | octets[3] << 24;
    // The sign fills in from the left: 0x80000000 turned by 9 gives 0xFFFFFF00, where a plain
    // rotation gives 0x100. Using one instead would change the bucket numbers.
    hash = turned(hash, 9) ^ octets[4];
    hash = turned(hash, 13) ^ octets[5];
    // Clearing the sign bit keeps the remainder from being negative, which would index before the
    // table.
    return (turned(hash, 13) & INT32_MAX) % static_cast<int>(korvu_hash_tab.size());
}

int korvu_mac_insert(zdip_cpl *board) {
    // Also stops a board from being entered twice; at the head of its chain it would become its
    // own successor, and a search could run forever.
    if (get_korvu_h(board->mac) != nullptr) return -1;
    const int bucket = korvu_mac_h(board->mac);
    board->next = korvu_hash_tab[bucket];
    board->in_mac_table = true;
    korvu_hash_tab[bucket] = board;
    return bucket;
}

int korvu_mac_remove(zdip_cpl *board) {
    // The bucket comes from the present address, so a board must be removed before its mac
    // changes.
    zdip_cpl **link = &korvu_hash_tab[korvu_mac_h(board->mac)];
    while (*link != nullptr && *link != board) link = &(*link)->next;
    if (*link == nullptr) return board_not_in_mac_table;
    *link = board->next;
    board->next = nullptr;
    board->in_mac_table = false;
    return 0;
}

zdip_cpl *get_korvu_h(const t_MAC_Address &mac) {
    zdip_cpl *board = korvu_hash_tab[korvu_mac_h(mac)];
    while (board != nullptr && board->mac != mac) board = board->next;
    return board;
}

void get_korvu_h(const t_MAC_Address &mac, std::int32_t *neqt) {
    const zdip_cpl *board = get_korvu_h(mac);
    *neqt = board != nullptr ? board->neqt : -1;
}

korvu_verdict get_korvu_h(const t_MAC_Address &mac, std::int32_t *neqt, int crystal, int coupler) {
    *neqt = -1;
    const zdip_cpl *board = get_korvu_h(mac);
    if (board == nullptr) return korvu_unknown;
    if (!tftp_crystal_check) {
        if (coupler == nowhere && tabadrphy[board->neqt].crystal != crystal) return korvu_other_crystal;
        // The index check must stay in front of the read of varcpl_rout. With a coupler given, a
        // wrong crystal is answered as korvu_other_coupler too.
        if (coupler != nowhere &&
            (!OK_index_varcpl(crystal, coupler) || varcpl_rout[crystal][coupler].neqt_fantome != board->neqt))
            return korvu_other_coupler;
    }
    *neqt = board->neqt;
    return korvu_found;
}

/*
 * Loads the paging protocols into pttabpro and the routing numbers into taacdcro. ini_prot reads
 * the protocols first, because the messages are stored inside them, and goes on to the messages
 * only when there were exactly four protocol rows. iniachem does not depend on it. A row whose
 * number lies outside its table is reported and left out.
 */
#include "trunks/signalling/protocols.h"

#include <string_view>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"
#include "schema/trunk_categories.h"

namespace {

void load_protocol(const tabproto_table &row) {
    constexpr int fixed_length = 11;
    constexpr std::string_view digits = "1234567890*#ABCD";
    if (!pttabpro.contains(row.tab_id)) return report_inconsistent("TABPROTO", row.tab_id);
    paging_protocol &protocol = pttabpro[row.tab_id];
    protocol.tyfon_ch = byte(row.tyfon_ch);
    protocol.lg_mesa = byte(row.mod_lg_mesa == 1 ? fixed_length : +row.lg_mesa);
    // Only the first character counts, and places start from 0: '1' gives 0, '0' gives 9 and '#'
    // gives 11. An empty column yields the closing null character, which is not found and so gives
    // -1.
    const std::size_t place = digits.find(*row.e_o_n.c_str());
    protocol.end_of_number =
        static_cast<std::int8_t>(place == std::string_view::npos ? -1 : static_cast<int>(place));
}

void load_message(const protocole_table &row) {
    if (!pttabpro.contains(row.tab_id)) return report_inconsistent("PROTOCOLE", row.tab_id);
    auto &messages = pttabpro[row.tab_id].messages;
    if (!messages.contains(row.le_prot)) return report_inconsistent("PROTOCOLE", row.le_prot);
    messages[row.le_prot] = {sup_blank(row.mess_a), sup_blank(row.mess_b), byte(row.fon_chi),
                             byte(row.lg_mesb),     byte(row.modrep),      byte(row.tym_a),
                             byte(row.tym_b)};
}

}  // namespace

void ini_prot() {
    // Each of the 4 protocols has 5 messages, numbered 0 to 4, which makes 20.
    constexpr int protocols = 4, messages = 20;
    if (!pttabpro.allocate(0, protocols - 1)) return report_no_memory("TABPROTO");
    tabproto_table protocol;
    int rows = load_rows(protocol, "TABPROTO", [&] { load_protocol(protocol); });
    if (rows < 0) return;
    if (rows != protocols) return report_inconsistent("TABPROTO", rows);
    protocole_table message;
    rows = load_rows(message, "PROTOCOLE", [&] { load_message(message); });
    if (rows >= 0 && rows != messages) report_inconsistent("PROTOCOLE", rows);
}

void iniachem() {
    if (!taacdcro.allocate(1, 255)) return report_no_memory("TABACHDE");
    tabachde_table row;
    load_rows(row, "TABACHDE", [&] {
        if (!taacdcro.contains(row.routing_id)) return report_inconsistent("TABACHDE", row.routing_id);
        // The length counts the characters that sup_blank leaves, and the digits are made from
        // that same text.
        const std::string number = sup_blank(row.routing_number);
        taacdcro[row.routing_id] = {byte(number.size()), ToNumunpack(number.c_str())};
    });
}

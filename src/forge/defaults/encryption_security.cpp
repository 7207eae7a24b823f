// Encryption, security of IP phones, passive servers, SIP causes.
#include <fstream>
#include <span>
#include <string>

#include "base/host_path.h"
#include "forge/defaults/domains.h"
#include "hardware/rack.h"
#include "iptel/sip/sip_causes.h"
#include "schema/encryption.h"
#include "schema/ip.h"
#include "schema/sip.h"

namespace {

// The boards with an address of their own, but for those of the crystal that stands for the call server.
int fill_crypaddr() {
    constexpr int board_type = 2;
    etherpar_table board;
    crypaddr_table row;
    int code = board.open_data_file();
    while (code == 0 && board.read_next_cql_row() == sql_done) {
        if (board.crystal == hybrid_crystal) continue;
        row.type = board_type;
        row.csipad = board.board_IP_addr.c_str();
        row.position = board.crystal * 100 + board.coupler;
        code = row.insert_row();
    }
    const int lost = board.close_data_file();  // a board that is missed would stay unprotected
    return code != 0 ? code : lost;
}

template <class Table>
int insert_causes(std::span<const sip_cause_pair> pairs) {
    Table row;
    for (const sip_cause_pair &pair : pairs) {
        row.sip_response = pair.sip_response;
        row.chcause = pair.chcause;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

// "low:high" of the ports that the host gives to its own connections; empty when it doesn't tell.
std::string local_ports() {
    std::ifstream file(host_path("/proc/sys/net/ipv4/ip_local_port_range"));
    int low, high;
    if (!(file >> low >> high)) return "";
    return std::to_string(low) + ':' + std::to_string(high);
}

std::string port_option(int instance, int usual_port) {
    std::int16_t port;
    const int code = sql2("SELECT value FROM SYSOPT WHERE instance = ?;", {port}, {instance});
    return std::to_string(code == 0 ? port : usual_port);
}

int fill_crypprot() {
    constexpr int udp = 17;
    const std::string local = local_ports();
    const std::string signalling = port_option(69, 32512), secured = port_option(240, 32513);
    const struct {
        int liste, type, trait, proto;
        std::string port_s, port_d;
        int dir;
        bool with_local_ports = false;  // only when those are known
    } protocols[] = {
        {2, 1, 0, 0, "", "", 0},
        {2, 2, 0, 0, "", "", 0},
        {0, 0, 0, udp, "", "69", 0, true},
        {0, 0, 0, udp, "", local, 1, true},
        {0, 0, 0, udp, local, "", 2, true},
        {0, 0, 0, udp, "", "67:68", 0},
        {0, 2, 0, udp, "", "1020:4999", 2},
        {0, 2, 0, udp, "1020:4999", "", 1},
        {0, 0, 0, udp, signalling, "", 1},
        {0, 0, 0, udp, "", signalling, 2},
        {2, 0, 2, udp, secured, "", 1},
        {2, 0, 2, udp, "", secured, 2},
    };
    crypprot_table row;
    for (const auto &protocol : protocols) {
        if (protocol.with_local_ports && local.empty()) continue;
        row.liste = protocol.liste;
        row.type = protocol.type;
        row.trait = protocol.trait;
        row.proto = protocol.proto;
        row.dir = protocol.dir;
        row.port_s = protocol.port_s;
        row.port_d = protocol.port_d;
        if (const int code = row.insert_row()) return code;
    }
    return 0;
}

}  // namespace

const domain_defaults encryption_security_defaults = {
    .tables =
        {
            {"crypgen",
             "CRYPGEN",
             {"20, 10, 10, 120, 524160, 10800, 11000, 2048, 2049, 2050, 500, 10555, 0, '', '', 16, 0, 1, 1, "
              "10080, 60, 60"},
             row_failure_as_creation},
            {"crypbox", "CRYPBOX"},
            {"crypaddr", "CRYPADDR", {}, row_failure_as_creation, fill_crypaddr},
            {"crypprot", "CRYPPROT", {}, row_failure_as_creation, fill_crypprot},
            {"crypappli", "CRYPAPPL"},
            {"iplumen", "IPLUMEN", {"arp_spoof_timer=500"}, row_failure_as_creation},

            // Languages that a kind of set can display; the older kinds have only three types of texts.
            {"langcomp",
             "LANGCOMP",
             {"0, 0..1, 0..7, 1", "0, 5, 0..7, 1", "1, 0..1, 0..7, 1", "1, 5, 0..7, 1",
              "2..3, 0..7, 0..7, 1"}},
            {"riplog", "RIPLOG"},
            {"scsgen", "SCSGEN", {"0, 0, '', 0, '', 30, 4"}, row_failure_as_creation},
            {"scsaddr", "SCSADDR"},
            {"tabcei", "TABCEI"},
            {"vipacc", "VIPACC"},
            {"grinduparam", "GRINDU_PARAM"},
            {"grinducos", "GRINDUCOS", {"0..31, 1, 1, 0, 1, 0, 1, 0, 1, 0, 0, 0, 0"}},
            {"sipsurvi", "SIP_SURVI"},
            {"tajugw", "TAJUGW", {"0, '', 15, 5"}},

            // Causes of a released call for the responses of SIP, and the other way round.
            {"ersipch", "ERSIPCH", {}, 0, [] { return insert_causes<ersipch_table>(ersipchTable); }},
            {"erchsip", "ERCHSIP", {}, 0, [] { return insert_causes<erchsip_table>(erchsipTable); }},
            {"extern_management", "EXTMGT", {"0, '00.00.00.00', 0"}},
            {"cacserver", "CACSERVE", {"0, '', '', 2573"}},
        },
};

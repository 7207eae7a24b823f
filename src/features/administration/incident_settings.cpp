/*
 * The two steps keep nothing of the rows they read; their only result is the incidents they
 * report. The key word travels in a 240-byte message, sent to a group from a port that exists just
 * for the call.
 */
#include "features/administration/incident_settings.h"

#include <cstdio>

#include "base/call_server.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/system.h"

namespace {

void check_severity(const char *name, int severity) {
    constexpr int highest_severity = 6;
    if (severity < 0 || severity > highest_severity)
        sgnalinc_data_inconsistent("TABINCFG", name, severity, -1, -1);
}

}  // namespace

void init_inccfg() {
    tabinccfg_table row;
    bool first = true;
    const int rows = load_rows(row, "TABINCFG", [&] {
        // Only the first row has its severities checked; each further one is reported as surplus.
        if (!first) return sgnalinc_data_inconsistent("TABINCFG", "v24_number", row.v24_number, -1, -1);
        first = false;
        check_severity("snmp_severity", row.snmp_severity);
        check_severity("snmp_network_severity", row.snmp_network_sev);
    });
    if (rows == 0) report_inconsistent("TABINCFG", 0);
}

void init_incfilter() {
    tabincfilter_table row;
    load_rows(row, "FILTER", [] {});
}

void send_cle_map2(int value) {
    constexpr int group_kind = 2, group_key = 136, header_at = 2, value_at = 14, trailer_at = 20;
    port_address port, group;
    const int source = u_portCreate(&port);
    // Nothing has been allocated yet, so there is nothing to release.
    if (source < 0) {
        std::printf("Erreur u_portCreate %d\n", source);
        return;
    }
    u_grpAllocate(group_kind, &group, group_key);
    fixed_record message(240);
    message.put<std::uint8_t>(header_at, {239, 0, 6, 2, 255, 255, 255, 0, 3});
    // Only the low 16 bits are sent: 0x12345 becomes 0x2345.
    message.put<std::int16_t>(value_at, {static_cast<std::int16_t>(value), 9});
    message.put<std::int16_t>(trailer_at, {2, 0});
    ipcSend({.body = message.bytes()}, static_cast<std::uint32_t>(source), group);
    // Without this each call would leave a port behind.
    u_portDelete(port);
}

/*
 * Loads IP settings from database tables into globals, one function for each table, apart from
 * ini_rema_rout_iplink, which sets a fixed route. Nearly every step first clears its global, so a
 * repeated load keeps no old values, then lets load_rows call a lambda for each row. ini_nbabip
 * clears nothing: it adds addresses to abbreviated numbers that must already be loaded.
 */
#include "iptel/servers/ip_tables.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "base/trace.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "datanet/host_addresses.h"
#include "hardware/rack.h"
#include "iptel/cs_addresses.h"
#include "schema/accesses.h"
#include "schema/boards.h"
#include "schema/ip.h"
#include "schema/numbering.h"
#include "trunks/abbreviated_numbers.h"
#include "trunks/network/ip_descriptors.h"

namespace {

// The result says whether to go on with the table. A row that is out of range or does not apply is
// passed over with true; running out of memory gives false.
bool load_abbreviated_address(const nbabip_table &row) {
    constexpr int called_over_ip = 0b0110;  // in `discrim`
    if (row.numab_id < 0 || row.numab_id >= currMaxAbbrev) {
        report_inconsistent("NBABIP", row.numab_id);
        return true;
    }
    abbreviated_number &number = tchifabr[row.numab_id];
    // Both bits must be set: 0b0111 passes, 0b0010 does not. A number that already has an address
    // keeps it, so of two rows for one number the first counts.
    if ((number.discrim & called_over_ip) != called_over_ip || number.ip_address != nullptr) return true;
    // The abbreviated number holds the pointer from here on; null there means that it has no
    // address.
    number.ip_address = newtel<t_IP_Address>();
    if (number.ip_address == nullptr) {
        report_no_memory("NBABIP");
        return false;
    }
    *number.ip_address =
        address_in_system_family(systemOption[option_ipv6] != 0 ? row.IP_addr_16byt : row.IP_addr_4byt);
    return true;
}

// The row does not choose its place: it takes the index that find_free_index_Desc gives. Without
// X.25, or with a negative index, it is passed over and the load goes on.
void load_virtual_access(const vipacc_table &row) {
    const int index = find_free_index_Desc();
    if (!Presence_X25 || index < 0) return;
    ktxfIPDesc[index] = {.trunkgrp_id = row.trunkgrp_id,
                         .access_nb = byte(row.access_nb),
                         .sig_link_enable = byte(row.sig_link_enable),
                         .encryption = byte(row.encryption),
                         .set_up_delay = byte(row.set_up_delay),
                         .window_size = byte(row.window_size),
                         .retrans_delay = byte(row.retrans_delay),
                         .max_retrans_nb = byte(row.max_retrans_nb),
                         .rem_cpu1_ipaddr = fill_IP_address_u_long(row.rem_cpu1_ipaddr),
                         .rem_cpu2_ipaddr = fill_IP_address_u_long(row.rem_cpu2_ipaddr)};
}

}  // namespace

// Reads no table: after the clearing, the hybrid crystal is the one route marked as present.
void ini_rema_rout_iplink() {
    data_for_monitel.ip_link_routes = {};
    data_for_monitel.ip_link_routes[hybrid_crystal] = true;
}

void ini_qualip() {
    ip_profile = {};
    qualip_table row;
    load_rows(row, "QUALIP", [&] {
        // A profile outside the bounds is reported and skipped. The lambda returns no value, so it
        // cannot end the load.
        if (!ip_profile.contains(row.profile_id)) return report_inconsistent("QUALIP", row.profile_id);
        ip_profile[row.profile_id] = {byte(row.loss_rate), row.jitter, row.delay};
    });
}

void ini_nbabip() {
    nbabip_table row;
    load_rows(
        row, "NBABIP", [&] { return load_abbreviated_address(row); },
        [&] { sgnalinc_longjmp("NBABIP", "numab id", row.numab_id); });
}

void ini_vipacc() {
    // Drops the descriptors of an earlier load before the rows start to take places.
    if (Presence_X25) ktxfIPDesc = {};
    vipacc_table row;
    load_rows(
        row, "VIPACC", [&] { load_virtual_access(row); },
        [&] { sgnalinc_longjmp("VIPACC", "trunkgrp_id", row.trunkgrp_id); });
}

// The table must hold exactly one row, unlike TAJUGW and CACSERVE, which may be empty and then
// leave cleared values.
void ini_ip() {
    ip = {};
    ip_table row;
    load_rows(
        row, {"TABIP", exactly, 1},
        [&] {
            // The role is stored as a number, made from the text without its blanks; for
            // ethernetOutput any value but 0 means true.
            ip = {static_cast<std::int16_t>(Cpu_role(sup_blank(row.prefered_cpu_role))), row.ipticket,
                  row.daystorage, row.ethernetOutput != 0};
        },
        [&] { sgnalinc_longjmp("TABIP", "IP table", row.IP_instance); });
}

void ini_riplog() {
    Recording_IP_Logger = {};
    riplog_table row;
    load_rows(
        row, "RIPLOG",
        [&] {
            // The index comes from the row, so it is checked before it selects a slot; a bad one
            // is reported and the slots stay as they are.
            if (!Recording_IP_Logger.contains(row.logger_IP_index))
                return sgnalinc_data_inconsistent("RIPLOG", "Logger IP Index", row.logger_IP_index);
            Recording_IP_Logger[row.logger_IP_index] = address_as_written(row.logger_IP_addr);
        },
        [&] { sgnalinc_longjmp("RIPLOG", "logger_IP_index", row.logger_IP_index); });
}

void ini_tajugw() {
    Taju_Param = {};
    tajugw_table row;
    load_rows(
        row, {"TAJUGW", at_most, 1},
        [&] {
            Taju_Param = {address_as_written(row.taju_gw_ipaddress), row.keepalive_period,
                          row.keepalive_timeout};
            // The address is traced as the row has it, the two times as they were stored.
            Trace("tajugw : address = %s, keepalive period = %d, timeout = %d\n",
                  row.taju_gw_ipaddress.c_str(), Taju_Param.keepalive_period, Taju_Param.keepalive_timeout);
        },
        [] { sgnalinc_longjmp("TAJUGW", "TAJU Gateway Parameters", 0); });
}

void inicacserver() {
    cac_server = {};
    cacserver_table row;
    load_rows(
        row, {"CACSERVE", at_most, 1},
        [&] {
            // The cast keeps the low 16 bits, so a port held as -25536 in a signed column becomes
            // 40000.
            cac_server = {address_as_written(row.ip_address_main), address_as_written(row.ip_address_standby),
                          static_cast<std::uint16_t>(row.port)};
        },
        [] { sgnalinc_longjmp("CACSERVE", "Cac sever", 0); });
}

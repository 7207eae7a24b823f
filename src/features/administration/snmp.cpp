/*
 * Loads the settings of the SNMP agent and the list of its supervisors. snmpapp puts snmp_appli
 * back to its defaults, then takes the version from a text file, and the port and the severity
 * names from tables. ini_snmpsup has to follow it, because the check after its last row depends on
 * the version found there.
 */
#include "features/administration/snmp.h"

#include <algorithm>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/incidents.h"
#include "check/system_options.h"
#include "check/table2remanent.h"
#include "schema/system.h"

namespace {

// When the file cannot be read, or its first line holds none of the texts, the version keeps the
// default that snmpapp has just restored, 2.
void read_protocol_version() {
    const std::string path = "/etc/snmp/snmp_proto.txt";
    constexpr struct {
        const char *text;
        std::uint8_t version;
    } versions[] = {{"SNMP Version 1", 1}, {"SNMP Version 2c", 2}, {"SNMP Version 3", 3}};

    fixed_record start(63);
    const int size = read_file(path, start);
    if (size <= 0)
        return sgnalinc_data_inconsistent("SNMPAPP", "function",
                                          (size < 0 ? "Pb open file : " : "Pb read file : ") + path);
    // Without a line break, find gives npos and substr takes all that was read.
    const std::string_view line = start.bytes().substr(0, start.bytes().find('\n'));
    for (const auto &[text, version] : versions)
        if (line.find(text) != line.npos) {
            snmp_appli.version = version;
            return;
        }
}

void ini_snmpapp() {
    read_protocol_version();
    snmpapp_table row;
    load_rows(
        row, {"SNMPAPP", exactly, 1}, [&] { snmp_appli.resync_port = row.resync_port; },
        [&] { sgnalinc_longjmp("SNMPAPP", "Port", row.resync_port); });
}

void ini_snmpapps() {
    snmpapps_table row;
    load_rows(
        row, {"SNMPAPPS", exactly, 6},
        [&] {
            // The id is the subscript, 0 to 5; a row outside is reported and skipped, and the
            // others still load.
            if (!snmp_appli.severities.contains(row.id))
                return sgnalinc_data_inconsistent("SNMPAPPS", "index", row.id);
            snmp_appli.severities[row.id] = sup_blank(row.severity);
        },
        [&] { sgnalinc_longjmp("SNMPAPPS", "index", row.id); });
}

class initrem_snmpsup : public table2remanent<snmpsup_table> {
  public:
    initrem_snmpsup() : table2remanent({"SNMPSUP", at_most, snmp_supervisor.highest()}) {}

  private:
    bool init_remanents() override {
        std::ranges::fill(snmp_supervisor, snmp_supervisor_record());
        return true;
    }

    // Rows fill the entries from 1 upwards. A bad address is reported but does not end the row,
    // which still takes its entry.
    bool load_one_row() override {
        snmp_supervisor_record &supervisor = snmp_supervisor[next_];
        const std::string name = sup_blank(row.name), address = sup_blank(row.IPaddress);
        if (!isIPaddress(address.c_str(), false, systemOption[option_ipv6]))
            sgnalinc_data_inconsistent("SNMPSUP", "Name", name, {{"Bad IP address"}, {address.c_str()}});
        supervisor.name = name;
        supervisor.address.Init(systemOption[option_ipv6]);
        supervisor.address.assign_str(address.c_str());
        supervisor.community = sup_blank(row.community);
        supervisor.traps_enabled = low_bit(row.trapstate);
        supervisor.traptype = byte(row.traptype);
        supervisor.language = row.language;
        supervisor.v3username = row.v3username;
        supervisor.v3userpassword = row.v3userpassword;
        supervisor.v3passphrase = row.v3passphrase;
        ++next_;
        return true;
    }

    void catch_one_row() override { sgnalinc_longjmp("SNMPSUP", "Name", row.name, {{"Index", next_}}); }

    // The check waits for the last row because it goes over the whole list. It only reports: the
    // rows stay loaded.
    bool after_loading() override {
        if (snmp_appli.version == 3 && !coherenceSupervisorV3())
            sgnalinc_data_inconsistent("SNMPSUP", "SNMPv3 Bad Configuration for Supervisor", -1, -1, -1);
        return true;
    }

    int next_ = 1;
};

}  // namespace

bool coherenceSupervisorV3() {
    // Free entries have no name and pass, so an empty list is coherent.
    return std::ranges::all_of(snmp_supervisor, [](const snmp_supervisor_record &supervisor) {
        return supervisor.name.empty() || !supervisor.v3username.empty();
    });
}

void snmpapp() {
    snmp_appli = {};
    ini_snmpapp();
    ini_snmpapps();
}

void ini_snmpsup() { initrem_snmpsup().run(); }

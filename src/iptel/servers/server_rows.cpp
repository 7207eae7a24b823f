// Loads the passive call servers and looks after the rows of the exchange's own CPUs; then what the
// management does with single rows.
#include "iptel/servers/server_rows.h"

#include <algorithm>
#include <utility>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/node_descriptor.h"
#include "check/system_options.h"
#include "check/table2remanent.h"
#include "hardware/rack.h"
#include "iptel/cs_addresses.h"
#include "iptel/domains/call_admission.h"
#include "iptel/servers/copy_job.h"
#include "iptel/servers/passive_servers.h"
#include "sql/quotes.h"

namespace {

enum cpu_role_of_row { main_cpu, twin_cpu };
constexpr int default_reset_timeout = 30;
constexpr int option_off_on_passive_server = 70;

bool has_quote(const scsaddr_table &row) {
    return any_has_quote(row.IPAddress, row.IPNetmask, row.Name, row.UpdateTime, row.ResetTime);
}

struct own_cpu {
    std::string address;
    int role;
};

std::vector<own_cpu> own_cpus() {
    std::vector<own_cpu> cpus = {{getCSAddress(), main_cpu}, {getCSRDAddress(), twin_cpu}};
    std::erase_if(cpus, [](const own_cpu &cpu) { return cpu.address.empty(); });
    return cpus;
}

bool has_right_row(const own_cpu &cpu) {
    std::int32_t rows = 0;
    sql1(
        "SELECT COUNT(*) FROM SCSADDR WHERE IPAddress = ? AND IPNetmask = '0.0.0.0' AND Name = '' "
        "AND Type = ? AND Role = ? "
        "AND DefUpdateParams = 0 AND UpdateType = 0 AND UpdateDay = 0 AND UpdateTime = '' "
        "AND DefResetParams = 0 AND ResetType = 0 AND ResetTime = '' AND ResetTimeout = ?;",
        {cpu.address, int{own_cpu_row}, cpu.role, default_reset_timeout}, &rows);
    return rows == 1;
}

int rows_of_type(int type) {
    std::int32_t rows = 0;
    return sql1("SELECT COUNT(*) FROM SCSADDR WHERE Type = ?;", {type}, &rows) == sql_done ? rows : 0;
}

class ini_scsaddr : public table2remanent<scsaddr_table> {
  public:
    ini_scsaddr() : table2remanent("SCSADDR") {}

  private:
    bool init_remanents() override;
    bool load_one_row() override { return row.Type == passive_server_row ? load_server() : load_own_cpu(); }
    void catch_one_row() override { sgnalinc_longjmp("SCSADDR", "IP Address", row.IPAddress); }
    bool after_loading() override;

    bool load_own_cpu();
    bool load_server();
    static bool refuse(const char *key, const incident_value &value, incident_details details = {}) {
        sgnalinc_data_inconsistent("SCSADDR", key, value, details);
        return false;
    }

    bool has_server_without_address_ = false;
};

bool ini_scsaddr::init_remanents() {
    SCSWorking = false;
    scs_MyIndex = -1;
    cs_main_cpu_addr = cs_stdby_cpu_addr = 0;
    if (!tab_ScsAddress.allocate(0, max_passive_servers - 1)) {
        report_no_memory("SCSADDR", 0);
        return false;
    }
    return true;
}

bool ini_scsaddr::load_own_cpu() {
    if (!ipv4_address(row.IPAddress).is_set())
        return refuse("PCS Address", row.IPAddress, {{"Invalid format"}});
    (row.Role == main_cpu ? cs_main_cpu_addr : cs_stdby_cpu_addr) = fill_IP_address_u_long(row.IPAddress);
    return true;
}

bool ini_scsaddr::load_server() {
    if (!Call_Server()) return refuse("CS is a V620 Cpu", -1);
    t_ScsAddress server;
    if (!isAShortTime(sup_blank(row.UpdateTime), &server.update_hour, &server.update_minute))
        return refuse("Bad update time", row.UpdateTime);
    if (!isAShortTime(sup_blank(row.ResetTime), &server.reset_hour, &server.reset_minute))
        return refuse("Bad reset time", row.ResetTime);
    server.address = address_in_system_family(row.IPAddress);
    server.netmask = address_in_system_family(row.IPNetmask);
    server.name = row.Name;
    server.role = byte(row.Role);
    server.default_update = low_bit(row.DefUpdateParams);
    server.update_type = byte(row.UpdateType);
    server.update_day = byte(row.UpdateDay);
    server.default_reset = low_bit(row.DefResetParams);
    server.reset_type = byte(row.ResetType);
    server.reset_timeout = row.ResetTimeout;

    int index;
    if (!addNewScsAddress(server, &index))
        return refuse("PCS Address", row.IPAddress, {{"addNewScsAddress"}});
    // Servers whose address cannot be read have the same: none.
    if (server.address.is_set() || !std::exchange(has_server_without_address_, true)) return true;
    return refuse("PCS Address", row.IPAddress, {{"hash table dup. entries"}});
}

bool ini_scsaddr::after_loading() {
    if (isScsAddressRecorded(address_in_system_family(getCSAddress().c_str()), &scs_MyIndex)) {
        SCSWorking = true;
        tab_ScsAddress[scs_MyIndex]->state = scs_active;
        scs_ListIndex = 0;
        systemOption[option_off_on_passive_server] = systemOption[option_cac_synchronisation] = 0;
        return true;
    }
    if (!cql_ScsaddrDefaultRecords()) refuse("cause", "Default records");
    if (was_read_whole("SCSADDR")) pcsUpdateCronFile(0, false);
    return true;
}

}  // namespace

t_DB_ScsAddress::t_DB_ScsAddress() {
    DefUpdateParams = DefResetParams = 1;
    ResetTimeout = default_reset_timeout;
}

int cql_select_ScsAddress(t_DB_ScsAddress &row) {
    if (any_has_quote(row.IPAddress)) return sql_no_row;
    return sql2("SELECT * FROM SCSADDR WHERE IPAddress = ?;", row, {std::string(row.IPAddress)});
}

int cql_update_ScsAddress(const t_DB_ScsAddress &row) {
    if (has_quote(row)) return sql_no_row;
    return sql1(
        "UPDATE SCSADDR SET IPNetmask = ?, Name = ?, Type = ?, Role = ?, "
        "DefUpdateParams = ?, UpdateType = ?, UpdateDay = ?, UpdateTime = ?, "
        "DefResetParams = ?, ResetType = ?, ResetTime = ?, ResetTimeout = ? "
        "WHERE IPAddress = ?;",
        {row.IPNetmask, row.Name, row.Type, row.Role, row.DefUpdateParams, row.UpdateType, row.UpdateDay,
         row.UpdateTime, row.DefResetParams, row.ResetType, row.ResetTime, row.ResetTimeout, row.IPAddress});
}

int cql_delete_ScsAddress(const t_DB_ScsAddress &row) {
    if (any_has_quote(row.IPAddress)) return sql_no_row;
    return sql1("DELETE FROM SCSADDR WHERE IPAddress = ?;", {row.IPAddress});
}

int cql_create_ScsAddress(t_DB_ScsAddress &row) {
    if (has_quote(row)) return sql_no_row;
    std::int32_t domains = 0;
    const int code =
        sql1("SELECT COUNT(*) FROM IPDOMAIN WHERE backup_ip_addr = ?;", {row.IPAddress}, &domains);
    if (code < 0) return code;
    return domains > 0 ? address_is_a_backup : row.insert_row();
}

int cql_getScsNumber() { return rows_of_type(passive_server_row); }

bool cql_isLocalCsRecordedAsScs() {
    const std::string own = getCSAddress();
    std::int16_t type = -1;
    return !own.empty() &&
           sql2("SELECT Type INTO FROM SCSADDR WHERE IPAddress = ?;", {type}, {own}) == sql_done &&
           type == passive_server_row;
}

bool cql_delete_CsAddress() { return sql1("DELETE FROM SCSADDR WHERE Type = ?;", {int{own_cpu_row}}) >= 0; }

int insert_scsaddr() {
    for (const own_cpu &cpu : own_cpus())
        if (const int code =
                sql1("INSERT INTO SCSADDR VALUES (?, '0.0.0.0', '', ?, ?, 0, 0, 0, '', 0, 0, '', ?);",
                     {cpu.address, int{own_cpu_row}, cpu.role, default_reset_timeout}))
            return code;
    return sql_done;
}

bool cql_ScsaddrDefaultRecords() {
    if (scsaddr_table().open_data_file() != 0) return false;
    if (getCSAddress().empty() || cql_isLocalCsRecordedAsScs()) return true;
    const std::vector<own_cpu> cpus = own_cpus();
    if (rows_of_type(own_cpu_row) == std::ssize(cpus) && std::ranges::all_of(cpus, has_right_row))
        return true;
    if (cql_delete_CsAddress() && insert_scsaddr() == sql_done && sql1("COMMIT;") == sql_done) return true;
    sql1("ROLLBACK;");
    return false;
}

void initscsaddr() { ini_scsaddr().run(); }

void initscsgen() {
    SCSDatabaseValidity = 0;
    scscopy_trace = false;
    scsgen_table row;
    load_rows(
        row, "SCSGEN", [&] { SCSDatabaseValidity = row.DatabaseValidity; }, [] {});
}

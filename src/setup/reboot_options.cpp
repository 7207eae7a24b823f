#include "setup/reboot_options.h"

#include <algorithm>
#include <cerrno>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/trace.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "check/maxima.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "datanet/atm_system.h"
#include "features/voice_mail.h"
#include "hardware/board_types.h"
#include "hardware/equipment.h"
#include "schema/boards.h"
#include "schema/cti.h"

namespace {

bool country_starts_clcnctn() { return is_one_of(country, {oman, united_arab_emirates}); }

bool any_coupler(bool (*is_wanted)(const coupleur_rout &)) {
    return std::any_of(varcpl_rout.begin(), varcpl_rout.end(), [&](const auto &crystal) {
        return std::any_of(crystal.begin(), crystal.end(), is_wanted);
    });
}

template <class Table>
bool has_rows() {
    Table row;
    return read_rows(row, [] { return false; }) > 0;
}

}  // namespace

void cre_file_reboot_options() {
    const bool uvra = any_coupler([](const coupleur_rout &c) { return c.cpl_type == uvra_board; });
    const bool uq2 = any_coupler([](const coupleur_rout &c) { return c.type_cpl == cpl_uq2; });
    const struct {
        const char *word;
        bool set;
    } options[] = {
        {"HOTEL", true},
        {"UQ2", uq2 || uvra},
        {"UVRA", uvra},
        {"NOTSCS", !SCSWorking},
        {"X25", Presence_X25},
        {"KTXA", true},
        {"OWU", owu_status == owu_here},
        {"EACCSRV", true},
        {"TAJU", has_rows<taju_cpl_table>()},
        {"ACDV2", true},
        {"LECS", atm_lane_lecs.admin_status == 0 && atm_lane_lecs.local},
        {"ATM", atm_system.admin_status == 0},
        {"PROXY", systemOption[option_proxy] != 0},
        {"DECT", true},
        {"CLCNCTN", country_starts_clcnctn() && has_rows<clcnctn_table>()},
        {"LINF_IP", true},
        {"SNMP", true},
        {"IGK", true},
        {"CPU9", is_cpu9_machine(data_for_monitel.machine_type)},
        {"CSTA", true},
        {"SIPM", true},
        {"NMDW273I", systemOption[188] != 0},
        {"SUPROUT", systemOption[272] != 0},
        {"CACSYNCH", systemOption[399] != 0 || !SCSWorking},
    };
    std::string text;
    for (const auto &[word, set] : options)
        if (set) text.append(word).append(1, '\n');
    Trace("[init_file_reboot_options] set CSTA option\n");
    if (const int error = replace_file("/KRV3dyn/tmp/option.init", text); error != 0)
        report_file_error("option.init", error, file_operation::write);
}

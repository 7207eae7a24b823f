#include "setup/reboot_options.h"

#include <algorithm>
#include <cerrno>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/is_one_of.h"
#include "base/text_file.h"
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

const std::string path = "/KRV3dyn/tmp/option.init";

// Whether a service is to start. Where that is not known, the file goes on saying what it said.
struct answer {
    bool yes = true, known = true;
};
answer as_said(bool yes, reported_table by) { return {yes, was_read_whole(by)}; }
// What was found is there, however much of its table was lost.
answer found(bool there, reported_table in) { return {there, there || was_read_whole(in)}; }

bool has_line(const std::string &text, const std::string &line) {
    return ('\n' + text).find('\n' + line + '\n') != text.npos;
}

}  // namespace

void cre_file_reboot_options() {
    const bool uvra = any_coupler([](const coupleur_rout &c) { return c.cpl_type == uvra_board; });
    const bool uq2 = any_coupler([](const coupleur_rout &c) { return c.type_cpl == cpl_uq2; });
    const answer main_server = as_said(!SCSWorking, "SCSADDR");
    const struct {
        const char *word;
        answer wanted;
    } options[] = {
        {"HOTEL", {}},
        {"UQ2", found(uq2 || uvra, "HARDCONF")},
        {"UVRA", found(uvra, "HARDCONF")},
        {"NOTSCS", main_server},
        {"X25", {Presence_X25}},
        {"KTXA", {}},
        {"OWU", {owu_status == owu_here, sym_dwm != nullptr}},
        {"EACCSRV", {}},
        {"TAJU", found(has_rows<taju_cpl_table>(), "TAJU_CPL")},
        {"ACDV2", {}},
        {"LECS", as_said(atm_lane_lecs.admin_status == 0 && atm_lane_lecs.local, "ATMLECS")},
        {"ATM", as_said(atm_system.admin_status == 0, "ATMSYST")},
        {"PROXY", as_said(systemOption[option_proxy] != 0, "SYSOPT")},
        {"DECT", {}},
        {"CLCNCTN", country_starts_clcnctn() ? found(has_rows<clcnctn_table>(), "CLCNCTN") : answer{false}},
        {"LINF_IP", {}},
        {"SNMP", {}},
        {"IGK", {}},
        {"CPU9", {is_cpu9_machine(data_for_monitel.machine_type)}},
        {"CSTA", {}},
        {"SIPM", {}},
        {"NMDW273I", as_said(systemOption[188] != 0, "SYSOPT")},
        {"SUPROUT", as_said(systemOption[272] != 0, "SYSOPT")},
        {"CACSYNCH", main_server.yes ? main_server : as_said(systemOption[399] != 0, "SYSOPT")},
    };
    const std::optional<std::string> former = read_text_file(path);
    std::string text;
    for (const auto &[word, wanted] : options)
        if (wanted.known || !former ? wanted.yes : has_line(*former, word)) text.append(word).append(1, '\n');
    Trace("[init_file_reboot_options] set CSTA option\n");
    if (const int error = replace_file(path, text); error != 0)
        report_file_error("option.init", error, file_operation::write);
}

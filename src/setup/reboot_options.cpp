/*
 * Builds the list of services to start from couplers, database tables, system options and ATM
 * state, and replaces option.init with it. Each service has an answer and a mark of whether that
 * answer can be relied on. Where it cannot, the line is carried over from the former file, so a
 * database that was only partly read does not switch a service on or off. The globals used here
 * must therefore be filled before the step runs.
 */
#include "setup/reboot_options.h"

#include <algorithm>
#include <cerrno>

#include "attendant/voice_mail_servers.h"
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

// Takes a plain function pointer, so the lambdas passed to it cannot capture anything.
bool any_coupler(bool (*is_wanted)(const coupleur_rout &)) {
    return std::any_of(varcpl_rout.begin(), varcpl_rout.end(), [&](const auto &crystal) {
        return std::any_of(crystal.begin(), crystal.end(), is_wanted);
    });
}

// One row is proof enough, but a result of false may also come from a failed read. Callers
// therefore combine it with was_read_whole.
template <class Table>
bool has_rows() {
    Table row;
    return read_rows(row, [] { return false; }) > 0;
}

const std::string path = "/KRV3dyn/tmp/option.init";

// Compares whole lines, so a word that is part of a longer one does not match. The newline put in
// front lets the first line match like the others; the last line needs its own newline at the end.
bool has_line(const std::string &text, const std::string &line) {
    return ('\n' + text).find('\n' + line + '\n') != text.npos;
}

}  // namespace

void cre_file_reboot_options() {
    const bool uvra = any_coupler([](const coupleur_rout &c) { return c.cpl_type == uvra_board; });
    // A UVRA board alone is enough to start UQ2 as well.
    const bool uq2 = uvra || any_coupler([](const coupleur_rout &c) { return c.type_cpl == cpl_uq2; });
    const bool taju = has_rows<taju_cpl_table>();
    // The country is tested first, so the table is not searched in other countries.
    const bool clcnctn = country_starts_clcnctn() && has_rows<clcnctn_table>();
    // What was found is there, however much of its table was lost.
    const bool knows_boards = was_read_whole("HARDCONF"), knows_options = was_read_whole("SYSOPT"),
               knows_servers = SCSWorking || was_read_whole("SCSADDR");
    // The host table may not have told where the voice mail's server is.
    const bool knows_voice_mail =
        owu_status != owu_none || (sym_dwm != nullptr && sym_dwm->type != voice_mail_embedded);
    // A word without further values is written every time, as both flags default to true.
    const struct {
        const char *word;
        bool starts = true;
        bool known = true;  // otherwise the file goes on saying what it said
    } options[] = {
        {"HOTEL"},
        {"UQ2", uq2, uq2 || knows_boards},
        {"UVRA", uvra, uvra || knows_boards},
        {"NOTSCS", !SCSWorking, knows_servers},
        {"X25", Presence_X25},
        {"KTXA"},
        {"OWU", owu_status == owu_here, knows_voice_mail},
        {"EACCSRV"},
        {"TAJU", taju, taju || was_read_whole("TAJU_CPL")},
        {"ACDV2"},
        {"LECS", atm_lane_lecs.admin_status == 0 && atm_lane_lecs.local, was_read_whole("ATMLECS")},
        {"ATM", atm_system.admin_status == 0, was_read_whole("ATMSYST")},
        {"PROXY", systemOption[option_proxy] != 0, knows_options},
        {"DECT"},
        {"CLCNCTN", clcnctn, clcnctn || was_read_whole("CLCNCTN")},
        {"LINF_IP"},
        {"SNMP"},
        {"IGK"},
        {"CPU9", is_cpu9_machine(data_for_monitel.machine_type)},
        {"CSTA"},
        {"SIPM"},
        {"NMDW273I", systemOption[188] != 0, knows_options},
        {"SUPROUT", systemOption[272] != 0, knows_options},
        {"CACSYNCH", !SCSWorking || systemOption[399] != 0, knows_servers},
    };
    // Must be read before replace_file below overwrites it.
    const std::optional<std::string> former = read_text_file(path);
    std::string text;
    // If ATMSYST was not read whole, ATM is written exactly when the former file had it. Without a
    // former file there is nothing to carry over, and the computed answer is used even when it is
    // uncertain.
    for (const auto &[word, starts, known] : options)
        if (known || !former ? starts : has_line(*former, word)) text.append(word).append(1, '\n');
    Trace("[init_file_reboot_options] set CSTA option\n");
    if (const int error = replace_file(path, text); error != 0)
        report_file_error("option.init", error, file_operation::write);
}

#include "iptel/sip/sip_causes.h"

#include <algorithm>
#include <span>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/sip.h"

namespace {

bool start_with(remanent_table<sip_cause_pair> &table, int rows, std::span<const sip_cause_pair> defaults,
                reported_table reported) {
    if (!table.allocate(0, rows - 1)) {
        report_no_memory(reported);
        return false;
    }
    std::fill(std::ranges::copy(defaults, table.begin()).out, table.end() - 1, unused_cause_pair);
    return true;
}

template <class Code>
int row_of(const remanent_table<sip_cause_pair> &table, Code sip_cause_pair::*key, Code code) {
    const auto found = std::ranges::find(table, code, key);
    return found == table.end() ? -1 : static_cast<int>(found - table.begin());
}

}  // namespace

int GetIndex(std::int16_t response) {
    return row_of(pt_tab_ersipch, &sip_cause_pair::sip_response, response);
}
int GetChIndex(std::uint8_t cause) { return row_of(pt_tab_erchsip, &sip_cause_pair::chcause, cause); }

void ini_ersipch() {
    constexpr int rows = 51;
    if (!start_with(pt_tab_ersipch, rows, ersipchTable, "ERSIPCH")) return;
    ersipch_table row;
    load_rows(
        row, "ERSIPCH",
        [&] {
            const int index = GetIndex(row.sip_response);
            if (index < 0) return sgnalinc_data_inconsistent("ERSIPCH", "SIP response", row.sip_response);
            pt_tab_ersipch[index].chcause = byte(row.chcause);
        },
        [&] { sgnalinc_longjmp("ERSIPCH", "SIP response", row.sip_response); });
}

void ini_erchsip() {
    constexpr int rows = 71;
    if (!start_with(pt_tab_erchsip, rows, erchsipTable, "ERCHSIP")) return;
    erchsip_table row;
    load_rows(
        row, "ERCHSIP",
        [&] {
            const int index = GetChIndex(byte(row.chcause));
            if (index < 0) return sgnalinc_data_inconsistent("ERCHSIP", "CH Cause", row.chcause);
            pt_tab_erchsip[index].sip_response = row.sip_response;
        },
        [&] { sgnalinc_longjmp("ERCHSIP", "CH Cause", row.chcause); });
}

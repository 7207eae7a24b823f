/*
 * Loads the index tables of the data terminals from the database into arrays in memory. A
 * keyed_table ties such an array to its table name, key column and key range: it allocates the
 * array, puts in defaults where a table has them, and then keeps the rows under their keys.
 * TABLOGON takes another way, since several of its rows make one entry: a cursor reads them in
 * order, and their actions are joined into one string per logon.
 */
#include "datanet/data/keyed_tables.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <string>
#include <utility>

#include "attendant/attendant_lines.h"
#include "base/incidents.h"
#include "check/node_descriptor.h"
#include "check/row_loop.h"

namespace {

constexpr int unset = 255;

// One table, with the column that is its key and the keys that it has.
template <class Table>
struct keyed_table {
    keyed_rows<Table> &kept;
    reported_table name;
    cql_smallint Table::*key;
    int lowest, highest;
    void (*set_defaults)(Table &) = nullptr;

    int keys() const { return highest - lowest + 1; }

    bool allocate() const {
        if (!kept.allocate(lowest, highest)) return false;
        // Defaults go in before the first row, so a key for which no row comes keeps them.
        if (set_defaults != nullptr) std::ranges::for_each(kept, set_defaults);
        return true;
    }

    // Answers the number of rows, or -1. `accepts` may end the table at a row.
    int load(row_action accepts = [] {}) const {
        if (!allocate()) {
            report_no_memory(name);
            return -1;
        }
        Table row;
        return load_rows(row, name, [&] {
            if (!accepts()) return false;
            kept.keep(row.*key, row);
            return true;
        });
    }

    void load_whole() const {
        // A negative result is a failed load and is not compared. With keys 0 to 15, 16 rows pass
        // and 12 are reported.
        if (const int rows = load(); rows >= 0 && rows != keys()) report_inconsistent(name, rows);
    }

    // For a step that can name a faulty row.
    void load_whole(const char *pointer_name, const char *key_name) const {
        const loaded_table table(name, exactly, keys());
        if (!allocate()) {
            sgnalinc_newtel(name, "pointer", pointer_name);
            return report_row_count(table, 0);
        }
        Table row;
        load_rows(
            row, table, [&] { kept.keep(row.*key, row); },
            [&] { sgnalinc_longjmp(name, key_name, row.*key); });
    }
};

// Nothing for an action that there is not.
std::optional<std::string> action_of(const tablogon_table &row) {
    constexpr int with_text[] = {2, 3}, with_number = 4;
    constexpr char controls[] = {0, 5, 6, 21, 23};
    // The code is an index into controls, so 0 to 4 pass and anything else must stop here.
    if (row.whichaction < 0 || row.whichaction >= std::ssize(controls)) return std::nullopt;
    std::string action(1, controls[row.whichaction]);
    // Code 2 with the content AB gives character 6 and then AB; code 4 with the content 13 gives
    // character 23 and then the one character whose value is 13.
    if (std::ranges::count(with_text, +row.whichaction) > 0) action += sup_blank(row.content);
    if (row.whichaction == with_number)
        action += static_cast<char>(std::lround(std::strtod(row.content, nullptr)));
    return action;
}

}  // namespace

void initset_up() {
    keyed_table<tabsetup_table>{pttabsetup, "TABSETUP", &tabsetup_table::setup_id, 0, 49}.load_whole(
        "pttabsetup", "Setup Id");
}

void initfctrl() {
    keyed_table<flowctrl_table>{pttabfctrl, "FLOWCTRL", &flowctrl_table::flow_id, 0, 15}.load_whole();
}

void initinput() {
    keyed_table<tabinp_table>{pttabinput, "TABINP", &tabinp_table::input_id, 0, 15}.load_whole();
}

void initv120() {
    keyed_table<tabv120_table>{pttabv120, "TABV120", &tabv120_table::v120_id, 0, 15}.load_whole();
}

void initoutput() {
    const auto defaults = [](taboutp_table &output) {
        output.lf_after_cr = 4;
        output.local_echo = 16;
    };
    const keyed_table<taboutp_table> table{pttaboutput, "TABOUTP", &taboutp_table::output_id,
                                           0,           15,        defaults};
    table.load_whole("pttaboutput", "Output Id");
}

void initabacc() {
    const auto defaults = [](tabacc_table &access) { access.tytermacc = access.numfai = unset; };
    const keyed_table<tabacc_table> table{pttabacc, "TABACC", &tabacc_table::acc_id, 1, 50, defaults};
    if (table.load() < 0) return;
    for (reception_channel &channel : n_tna) channel.data_link = -1;
}

void inidatappli() {
    const auto defaults = [](tabdatappli_table &application) { application.connection_id = unset; };
    const keyed_table<tabdatappli_table> table{
        pttabdatappli, "TABDAPPLI", &tabdatappli_table::appli_id, 0, 39, defaults};
    // On a PC the first row is reported and ends the table, so no row is kept there.
    const int rows = table.load([] {
        if (isSystemNT()) sgnalinc_WinNT_error("TABDAPPLI", "", "no data application");
        return !isSystemNT();
    });
    if (rows >= table.keys()) report_inconsistent("TABDAPPLI", rows);
}

void initlogon() {
    if (!pttablogon.allocate(1, 50)) return report_no_memory("TABLOGON");
    // The length is given because a plain "\0" literal would make an empty string, not one zero
    // character.
    std::ranges::fill(pttablogon, std::string(1, '\0'));

    int code = sql1("DECLARE TABLOGONCUR CURSOR FOR SELECT * FROM TABLOGON ORDER BY logon_id, action_id;");
    if (code >= 0) code = sql1("OPEN TABLOGONCUR;");
    if (code < 0) return report_unreadable("TABLOGON", code);

    int logon = pttablogon.lowest();
    logon_sequence sequence;
    tablogon_table row;
    const auto load = [&] {
        if (!pttablogon.contains(row.logon_id)) trap();
        // Rows come sorted by logon_id, so a new logon_id means that the earlier logon is
        // complete: its string is stored and the next starts empty. Rows for 1, 1 and 2 store two
        // actions under 1 when the third arrives.
        if (row.logon_id != logon) pttablogon[logon] = std::exchange(sequence, {});
        logon = row.logon_id;
        if (const std::optional<std::string> action = action_of(row))
            sequence += *action;
        else
            report_inconsistent("TABLOGON", -1);
    };
    while ((code = sql2("FETCH TABLOGONCUR INTO;", row)) == sql_done)
        guard_row(load, [&] { sgnalinc_longjmp("TABLOGON", "", row.key_text()); });
    // Here code holds the answer that ended the loop, so a failed fetch is reported along with a
    // failed close.
    for (const int answer : {code, sql1("CLOSE TABLOGONCUR;")})
        if (answer < 0) report_unreadable("TABLOGON", answer);
    // No later row closes the last logon, so its string is stored here.
    pttablogon[logon] = sequence;
}

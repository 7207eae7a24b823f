/*
 * Loads the small tables that routing consults: RISO records, authorisation codes, networks, and
 * the rules for calling back. Each step reads one database table into a global table, checking the
 * index of a row before storing it. The steps are independent of each other except that inicbtrans
 * needs the countries made by inicbtransTab. initriso also needs the numbering plan and the
 * stations, because it follows a number through the translator with is_a_set.
 */
#include "trunks/routing/routing_tables.h"

#include <algorithm>
#include <map>
#include <optional>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/access_rights.h"
#include "schema/numbering.h"
#include "schema/routing.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/translators.h"
#include "trunks/routing/route_lists.h"

namespace {

// The report shows enr_id plus 1, the index of the record in pt_riso, since the column counts from
// 0 and the records from 1.
void report_riso(const char *key, const tabriso_table &row) {
    sgnalinc_data_inconsistent("TABRISO", key, row.riso_id,
                               {{"enr_id", row.enr_id + 1}, {"typ_riso", row.typ_riso}});
}

// Copies just the columns that count for the type of the record. The record is cleared first, so
// the other fields are 0 and nothing remains of an earlier row for the same place.
void fill_riso(riso_record &record, const tabriso_table &row) {
    record = {};
    record.typ_riso = byte(row.typ_riso);
    if (record.typ_riso == riso_number) record.mcdu_riso = conv_char_en_mcdu(row.mcdu_riso);
    if (record.typ_riso == riso_wide_value) record.info_riso = row.info_riso;
    if (record.typ_riso == riso_value || record.typ_riso == riso_last_value)
        record.info_riso = byte(row.info_riso);
    if (record.typ_riso != riso_station || row.info_riso == 0) return;

    std::int16_t nulog;
    // nulog has no value until is_a_set finds a station, so it may be read only after the answer
    // true.
    const poste_tel *station = is_a_set(row.mcdu_riso, &nulog) ? find_station(nulog) : nullptr;
    // The record keeps its type but has info_riso 0, which marks a station record whose fields do
    // not count. That is why info_riso is set only after the station is found.
    if (station == nullptr) return report_riso("riso_id", row);
    record.info_riso = byte(row.info_riso);
    record.neqt = station->neqt;
}

// Designated initialisers must follow the order in which network_routing declares its fields. The
// casts are needed because braces do not allow narrowing.
network_routing routing_of(const rtable_table &row) {
    return {.rfds = byte(row.rfds),
            .protocol = byte(row.protocol),
            .npd = byte(row.npd),
            .ip_r = conv_char_en_mcdu(row.ip_r),
            .network_pfx = conv_char_en_mcdu(row.network_pfx),
            .routelist = row.routelist,
            .atm_id = row.atm_id,
            .sip_gateway = row.sip_gateway,
            .schedule_id = static_cast<std::int8_t>(row.schedule_id),
            .town_name = row.town_name.c_str(),
            .town_name_sending = byte(row.town_name_sending),
            .cmn_on_qsig = byte(row.cmn_on_qsig),
            .unable_utf8 = byte(row.unable_utf8)};
}

// Serves both a country that could not be allocated and a rule whose country does not exist.
void report_no_country(reported_table table) { sgnalinc_newtel(table, "pointer", "tab_country_caback_ext"); }

}  // namespace

// Feeds the digits to the translator one at a time, each step continuing from the status of the
// one before. It stops at digit_end or once the status is no longer partial, so digits after that
// point are not looked at. mcdu_loc_station then judges the last status and supplies nulog.
bool is_a_set(const char *number, std::int16_t *nulog) {
    c_Tsl_Tsl_Status status;
    for (const std::uint8_t digit : conv_char_en_mcdu(number).digits) {
        if (digit == digit_end) break;
        status = Tsl->Tsl_CH_Digit(status, static_cast<e_Digit_Enum>(digit));
        if (status.state != tsl_partial) break;
    }
    return mcdu_loc_station(status, nulog);
}

void initriso() {
    if (!pt_riso.allocate(1, 255)) return sgnalinc_newtel("TABRISO", "pointer", "pt_riso");
    tabriso_table row;
    load_rows(row, "TABRISO", [&] {
        // Returning false ends the reading of the table. A riso_id above 255 or an enr_id outside
        // 0 to 31 does so, while a riso_id below 1 is reported further down and reading goes on.
        if (row.riso_id > pt_riso.highest() || !riso_records::contains(row.enr_id + 1)) {
            report_riso("bad riso_id", row);
            return false;
        }
        if (pt_riso.contains(row.riso_id))
            fill_riso(pt_riso[row.riso_id][row.enr_id + 1], row);
        else
            report_inconsistent("TABRISO", row.riso_id);
        return true;
    });
}

void initauthcode() {
    if (!pt_bank.allocate(0, 9) || !pt_auth.allocate(0, 50)) return report_no_memory("AUTHCODE");
    authorisation_code_table row;
    int rows = 0;
    load_rows(row, "AUTHCODE", [&] {
        // Every row uses up an index, even a refused one, so the position in pt_auth is the
        // position of the row. A row with a bad bank leaves its entry free.
        const int index = rows++;
        if (!pt_auth.contains(index) || !pt_bank.contains(row.bank_number))
            return report_inconsistent("AUTHCODE", index);
        authorisation_bank &bank = pt_bank[row.bank_number];
        // The first row of a bank sets both ends and later ones move only the last. This describes
        // a run only if the rows of a bank follow each other: banks 0, 1, 0 would give bank 0 the
        // entries 0 to 2, including the one of bank 1.
        bank.last = static_cast<std::int16_t>(index);
        if (bank.first == -1) bank.first = bank.last;
        authorisation &entry = pt_auth[index];
        entry.upper_cost_centre = static_cast<std::int8_t>(row.upper_cost_centre);
        ars_cql_to_rem(entry.code.digits, row.authorisation_code);
        entry.auxiliary_info = byte(row.auxiliary_info);
    });
}

// All networks get the defaults first, so one without a row has no route list.
void ini_rtable() {
    std::ranges::fill(table_de_routage, network_routing{});
    rtable_table row;
    load_rows(row, "RTABLE", [&] {
        if (row.subnet_id < 0) return report_inconsistent("RTABLE", row.subnet_id);
        // The table has rows for more networks than most exchanges have.
        if (table_de_routage.contains(row.subnet_id)) table_de_routage[row.subnet_id] = routing_of(row);
    });
}

void inicbtransTab() {
    callback_translation_country row;
    load_rows(row, "CBTRCNT", [&] {
        if (!tab_country_caback_ext.contains(row.cb_index)) {
            report_inconsistent("CBTRCNT", row.cb_index);
            return true;
        }
        callback_country *&country = tab_country_caback_ext[row.cb_index];
        // The first row of a country wins; later rows with the same index are passed over without
        // a report.
        if (country != nullptr) return true;
        country = newtel<callback_country>();
        if (country == nullptr)
            report_no_country("CBTRCNT");
        else
            country->countryCode = row.countryCode;
        // Running out of memory ends the reading, whereas a bad index above costs only its own
        // row.
        return country != nullptr;
    });
}

// Appends the rules of each country in the order of their rows, but holds the default back until
// the end. As the first matching rule applies, a default placed earlier would hide the rules
// behind it.
void inicbtrans() {
    struct rows_of_country {
        int count = 0;
        std::optional<callback_rule> default_rule;
    };
    std::map<callback_country *, rows_of_country> countries;
    callback_translation_table row;
    load_rows(row, "CBTRANS", [&] {
        if (!tab_country_caback_ext.contains(row.cb_index))
            return report_inconsistent("CBTRANS", row.cb_index);
        callback_country *country = tab_country_caback_ext[row.cb_index];
        if (country == nullptr) return report_no_country("CBTRANS");
        rows_of_country &rows = countries[country];
        // The default is counted here too, although it is stored later, which reserves its place
        // among the 20. With a default and 19 other rows, the others take 0 to 18 and the default
        // 19; row 21 is reported.
        if (!country->rules.contains(rows.count++)) return report_unreadable("CBTRANS", row.cb_index);
        // digit_invalid marks the default and is replaced for any other rule. If a country has
        // several rows "DEF", the last one counts.
        callback_rule rule{{{digit_invalid}}, byte(row.num_to_del), ToNumunpack(row.num_to_add)};
        if (sup_blank(row.start) == "DEF") {
            rows.default_rule = rule;
        } else {
            rule.start = conv_char_en_mcdu(row.start);
            country->rules[country->count++] = rule;
        }
    });
    for (const auto &[country, rows] : countries)
        if (rows.default_rule) country->rules[country->count++] = *rows.default_rule;
}

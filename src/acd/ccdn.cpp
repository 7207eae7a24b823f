/*
 * Loads the entries of networked distribution and answers questions about them. initCcdn() empties
 * the table and passes the rows to load_entry(), which refuses bad or repeated entry numbers,
 * fills a record, stores it and has its directory number translated back. That check takes one
 * path for entries of this node and another for those of other nodes; it reports a mismatch but
 * leaves the entry in place. The remaining functions read the table, where null means that there
 * is no such entry.
 */
#include "acd/ccdn.h"

#include <algorithm>
#include <string>

#include "acd/numbers.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/general_data.h"
#include "check/row_loop.h"
#include "schema/call_distribution.h"
#include "translator/abbreviated_resolution.h"
#include "translator/call_distribution_numbers.h"
#include "translator/translators.h"

namespace {

// value2 and value3 stay -1 where a fault has nothing more to tell.
void report(const char *text, int entry, int value2 = -1, int value3 = -1) {
    sgnalinc_data_inconsistent("CCDN", text, entry, value2, value3);
}

BTYRQ_abpqmcdu_TA1D number_of(const char *column) { return conv_char_en_mcdu(sup_blank(column).c_str()); }

void fill(typ_ccdn &record, const ccdnRoutage_table &row) {
    record.name = row.name;
    record.numan = number_of(row.numan);
    record.node = row.node;
    record.type_appli = byte(row.type_appli);
    record.of_addr = number_of(row.of_addr);
    record.ringovadd = number_of(row.ringovadd);
    record.of_timout = row.of_timout;
    record.ringovtimout = row.ringovtimout;
    record.catcon = byte(row.catcon);
    record.catexpl = byte(row.catexpl);
    record.catext = byte(row.catext);
    record.cattax = byte(row.cattax);
    record.transdigitnb = byte(row.transdigitnb);
    record.language = byte(row.language);
    record.public_rerout = byte(row.public_rerout);
    record.transac_timer = row.transac_timer;
    record.pause_time = row.pause_time;
    record.twrapup = row.twrapup;
    record.centfrais = row.centfrais;
    record.entity_nb = row.entity_nb;
    record.hold_on_gn = row.hold_on_gn;
    record.inter_guide = row.inter_guide;
    record.reroute_request = row.reroute_request;
    // One column feeds both flags, each through its own extraction function.
    record.local_calls = get_lca_BDHba12884(row.local_call_auth) != 0;
    record.external_routing_point = get_erp_BDHba12884(row.local_call_auth) != 0;
    // For these three columns 1 alone means true; a 2 would give false just as 0 does.
    record.transf_sup = row.transf_sup == 1;
    record.wait_answer = row.wait_answer == 1;
    record.taxfsda = row.taxfsda == 1;
}

// The first row for an entry wins: a later one with the same ccdn_id is reported and dropped
// before anything is allocated for it.
void load_entry(const ccdnRoutage_table &row) {
    const int entry = row.ccdn_id;
    if (!pt_tab_ccdn.contains(entry)) return report("Inval CCDn id", entry);
    if (pt_tab_ccdn[entry] != nullptr) return report("CCDn dble def", entry);
    typ_ccdn *record = newtel<typ_ccdn>();
    if (record == nullptr) return report_no_memory("CCDN", entry + 1000);
    fill(*record, row);
    // The record must be in the table before the check, which looks it up by its entry number and
    // returns silently when it finds null.
    pt_tab_ccdn[entry] = record;
    ACD_CCDnCheckTranslation(entry);
}

// An abbreviated number is resolved first and its result translated; a refused resolution goes on
// unchanged as the status to judge. The number must lead to an entry of this node, not into the
// network, and to this very entry.
void check_local(int entry, const std::string &number) {
    std::string final;
    c_Tsl_Tsl_Status status = DepackNumAbr(number.c_str(), final);
    if (status.state != tsl_refused) status = Tsl->Tsl_CH_Number(final.c_str(), 1);
    std::int16_t found;
    if (!mcdu_ccdnRoutage(status, &found) || number_Network(status))
        report("bad translated_1", entry);
    else if (found != entry)
        report("bad translated_2", entry, found);
}

// The found values are read after mcdu_RemoteCCDn() has succeeded, the node before the entry, so
// one fault at most is reported.
void check_remote(int entry, const std::string &number, int node) {
    std::int16_t found_node, found_entry;
    if (!mcdu_RemoteCCDn(number.c_str(), &found_node, &found_entry))
        report("network prefix_1", entry);
    else if (found_node != node)
        report("network prefix_2", entry, found_node, node);
    else if (found_entry != entry)
        report("network prefix_3", entry, found_entry);
}

}  // namespace

void initCcdn() {
    // Entries left from an earlier load would make load_entry() take each of their rows for a
    // double definition.
    pt_tab_ccdn = {};
    ccdnRoutage_table row;
    load_rows(row, "CCDN", [&] { load_entry(row); });
}

void ACD_CCDnCheckTranslation(int entry) {
    const typ_ccdn *record = record_at(pt_tab_ccdn, entry);
    if (record == nullptr) return;
    const std::string number = conv_mcdu_en_char(record->numan);
    if (ACD_CCDnIsLocal(record))
        check_local(entry, number);
    else
        check_remote(entry, number, record->node);
}

int ACD_CCDnGetLogNum(const char *number, std::int16_t *node) {
    const BTYRQ_abpqmcdu_TA1D searched = conv_char_en_mcdu(number);
    // The number has to survive the conversion to digits and back. Otherwise a text that the
    // conversion alters could match the entry of a different number.
    if (searched.empty() || conv_mcdu_en_char(searched) != number) return -1;
    for (int i = pt_tab_ccdn.lowest(); i <= pt_tab_ccdn.highest(); ++i) {
        const typ_ccdn *entry = pt_tab_ccdn[i];
        if (entry == nullptr || !(entry->numan == searched)) continue;
        if (node != nullptr) *node = entry->node;
        return i;
    }
    return -1;
}

int GetNumberOfCCDnOnNode(int type_appli, int node) {
    // ACD_CCDnIsLocal() comes first because it is false for null, which keeps type_appli from
    // being read through an empty entry.
    return static_cast<int>(std::ranges::count_if(pt_tab_ccdn, [=](const typ_ccdn *record) {
        return ACD_CCDnIsLocal(record, node) && record->type_appli == type_appli;
    }));
}

bool ACD_CCDnIsLocal(const typ_ccdn *record) { return ACD_CCDnIsLocal(record, site_noeud); }

bool ACD_IsAgentCCDn(int nulog) {
    const typ_spe_ag *agent = find_agent_data(nulog);
    return agent != nullptr && ACD_PgGroupType(agent->aff_pg) == pg_ccdn_agents;
}

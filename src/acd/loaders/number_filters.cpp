/*
 * Loads the statistics pilots and the filters for called and caller numbers, each kind into a
 * table of pointers indexed by number. A step allocates its table, then passes the rows to a load
 * function that tests the number, makes or finds the record, and reports what does not fit.
 * PILSTATE and CLEDFILTE are read after PILSTAT and CLEDFIL because their rows add to records
 * which those have made. CLERFIL has no such parent table, so its entries make their filter
 * themselves.
 */
#include "acd/loaders/number_filters.h"

#include "acd/loaders/loading.h"
#include "acd/numbers.h"
#include "acd/tables.h"
#include "base/byte.h"
#include "check/maxima.h"
#include "schema/agents.h"
#include "schema/call_distribution.h"

namespace {

void load_statistics_pilot(const tab_pilot_stat &row) {
    const int number = row.pi_id;
    if (!ACD_PilStatNum(number)) return report_row("PILSTAT", "Inval pil nulog", number);
    if (ACD_PilotStatistic(number)) return report_row("PILSTAT", "Pointor db def", number);
    statistics_pilot *pilot = pt_tab_pilStat[number] = newtel<statistics_pilot>();
    if (pilot == nullptr) return report_no_memory("PILSTAT", number + 2000);

    pilot->numan = conv_char_en_mcdu(row.numan);
    pilot->name = row.name;
    pilot->pil_ovfl = conv_char_en_mcdu(row.pil_ovfl);
    pilot->call_tag = row.call_tag;
    pilot->call_prio = row.call_prio;
    pilot->centfrais = row.centfrais;
    pilot->cattax = byte(row.cattax);
    // -1 means that the pilot has no call profile and needs no lookup. An undefined profile is
    // reported, but the pilot stays with the rest of its data.
    if (row.call_profile == -1 || IsCallProfDefined(row.call_profile))
        pilot->call_profile = row.call_profile;
    else
        report_row("PILSTAT", "Inval C.Prof Nb", number);
}

void load_statistics_guide(const tab_pilot_stat_et &row) {
    const int number = row.pi_id, state = row.state;
    if (!ACD_PilStatNum(number)) return report_row("PILSTATE", "Inval pil nulog", number, state);
    statistics_pilot *pilot = pt_tab_pilStat[number];
    if (pilot == nullptr) return report_row("PILSTATE", "Pointor not def", number, state);
    if (!pilot->guides.contains(state)) return report_inconsistent("PILSTATE", number);
    pilot->guides[state] = {row.guide, row.tguide, row.dguide};
}

filter_box *new_filter_box(int key, std::int16_t index, const char *number) {
    auto *box = new_box<filter_box>(key);
    if (box == nullptr) return nullptr;
    box->index_filt = index;
    box->number = conv_char_en_mcdu(number);
    return box;
}

void load_called_filter(const tab_cledfil &row) {
    const int number = row.nulog;
    if (!ACD_CledFiltNum(number)) return report_row("CLEDFIL", "inval nulog", number);
    // A reference to the slot of the table, so the assignment from newtel below enters the filter.
    called_filter *&filter = pt_FiltCalled[number];
    if (filter != nullptr) return report_row("CLEDFIL", "pointor db def", number);
    filter = newtel<called_filter>();
    if (filter == nullptr) return report_no_memory("CLEDFIL", number + 2000);
    filter->numan = conv_char_en_mcdu(row.numan);
    filter->entity = row.entity_nb;
    filter->public_rerout = row.public_rerout == 1;
}

void load_called_entry(const tab_cledfilte &row) {
    constexpr int max_boxes = 4000;
    const int number = row.nulog;
    const auto report = [&](const char *text) {
        report_row("CLEDFILTE", text, number, row.tele_serv, row.state);
    };
    if (!ACD_CledFiltNum(number)) return report("Inval Cled num");
    called_filter *filter = pt_FiltCalled[number];
    if (filter == nullptr) return report("Entry not init");
    // The state takes the last digit of the key: service 3 with state 2 gives 32.
    filter_box *box = new_filter_box(row.tele_serv * 10 + row.state, row.index_filt, row.overflow_no);
    if (!append_box(filter->boxes, box, "CLEDFILTE", number, number)) return;
    // Counted over all filters together, and after the box is in its list: entry 4001 is reported
    // and stays, while DCalledEltNb remains at 4000.
    if (DCalledEltNb >= max_boxes) return report("too much Cled elt");
    ++DCalledEltNb;
}

void load_caller_entry(const tab_clerfil &row) {
    constexpr int out_of_range = -4000, without_memory = -1000;
    const int number = row.numab_id;
    // Gives two reports, first the cause and then the number, for a number out of range as well as
    // for lack of memory.
    const auto fail = [number](int cause) {
        report_no_memory("CLERFIL", cause);
        report_no_memory("CLERFIL", number);
    };
    if (!pt_FiltCaller.contains(number)) return fail(out_of_range);
    caller_filter *&filter = pt_FiltCaller[number];
    if (filter == nullptr) filter = newtel<caller_filter>();
    // A filter that could not be made leaves a null box, so both failures end in the one test
    // below.
    filter_box *box =
        filter == nullptr ? nullptr : new_filter_box(row.index_filt, row.index_filt, row.routing_no);
    if (box == nullptr) return fail(without_memory);
    if (!append_box(filter->boxes, box, "CLERFIL", number, number)) return;
    if (DCallerEltNb >= currMaxAbbrev)
        return report_row("CLERFIL", "too much Cler elt", number, row.index_filt);
    ++DCallerEltNb;
}

}  // namespace

void initPilStat() {
    constexpr int statistics_pilots = 1000;
    if (!pt_tab_pilStat.allocate(0, statistics_pilots - 1)) return report_no_memory("PILSTAT");
    tab_pilot_stat pilot;
    load_rows(pilot, "PILSTAT", [&] { load_statistics_pilot(pilot); });
    tab_pilot_stat_et guide;
    load_rows(guide, "PILSTATE", [&] { load_statistics_guide(guide); });
}

void initCledFil() {
    DCalledEltNb = 0;
    if (currMaxCledFilt <= 0) return;
    if (!pt_FiltCalled.allocate(0, currMaxCledFilt - 1)) return report_no_memory("CLEDFIL");
    tab_cledfil filter;
    load_rows(filter, "CLEDFIL", [&] { load_called_filter(filter); });
    tab_cledfilte entry;
    load_rows(entry, "CLEDFILTE", [&] { load_called_entry(entry); });
}

void initClerFil() {
    DCallerEltNb = 0;
    // With currMaxAbbrev at 0 nothing is allocated, yet the rows are read, whereas initCledFil
    // returns before it reads.
    if (currMaxAbbrev > 0 && !pt_FiltCaller.allocate(0, currMaxAbbrev - 1))
        return report_no_memory("CLERFIL");
    tab_clerfil row;
    load_rows(row, "CLERFIL", [&] { load_caller_entry(row); });
}

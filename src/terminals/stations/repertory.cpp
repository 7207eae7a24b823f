/*
 * Builds the repertory of each suitable station and then fills it from REPERT. ini_all_repinfo
 * must finish before the rows are read, because it allocates the entries and marks them empty, and
 * load_entry writes into them. A row passes checks of the station, the entry's range and the soft
 * keys of agents before its type, number and name are stored; a row that fails one is reported and
 * changes nothing.
 */
#include "terminals/stations/repertory.h"

#include <cstdio>
#include <cstdlib>

#include "acd/agents/soft_keys.h"
#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "check/switches.h"
#include "schema/keys.h"
#include "terminals/ip_phone.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/set_access.h"
#include "terminals/set_traits.h"
#include "terminals/station_id.h"
#include "texts/display_texts.h"
#include "translator/plan/numbering_plan.h"

namespace {

constexpr std::uint8_t empty_entry = 255;
constexpr int entries_of_agents = 45;  // at an IP phone that has no repertory else

bool is_agent(const zdpost_tel &zd) { return isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)); }

bool is_term_ok_for_repert(const poste_tel *station) {
    return station != nullptr && station->zd.func_moc != hotel_guest &&
           (station->typterm == analog_station || station->typterm == digital_station ||
            station->typterm == attendant_position);
}

bool IsValidRepertKey(const zdpost_tel &zd, int entry) {
    const int entries =
        is_agent(zd) && zd.typterm_mao == ip_qev_color_set ? entries_of_agents : MaxTouRepert(zd.typterm);
    // Only the upper bound is tested here; load_entry has already refused entries below 1.
    return entry <= entries;
}

void Init_repinfo(zdpost_tel &zd) {
    int entries = MaxTouRepert(zd.typterm);
    // An agent's set of this type still gets 45 entries when its type has none; for other sets 0
    // means that no repertory is allocated.
    if (entries == 0 && zd.typterm == jq_qev_c_set && is_agent(zd)) entries = entries_of_agents;
    if (entries == 0 || !zd.repertory.allocate(1, entries)) return;
    for (repertory_entry &entry : zd.repertory) entry.tab_typrep = empty_entry;
    // The labels get the same bounds as the repertory, so that one entry number serves both.
    if (isQEVStationWithLabelDir(zd.typterm) && zd.pt_rall != nullptr && zd.pt_rall->pt_ral_qev != nullptr)
        zd.pt_rall->pt_ral_qev->directory_labels.allocate(1, entries);
}

// Where an agent logs on at a set that is free for it, by the entry that call distribution has there.
void Init_acd2_key_LogOn(int nulog, const zdpost_tel &zd) {
    constexpr int log_on_entry = 5, call_distribution = 13, soft_key_texts = 208, log_on_text = 0;
    if (zd.typ_acd != acd_professional || !isJQ_XJ2(zd.typterm)) return;
    // The digit after the prefix is 6 although the entry is number 5: a prefix of 52 gives 526.
    const std::string number = conv_mcdu_en_char(tab_local_prefx[call_distribution]) + '6';
    set_rep_number(nulog, log_on_entry, number.c_str(), false);
    const string40 name = get_string_base(soft_key_texts, log_on_text, Lang_to_DispLang(zd.langue));
    set_rep_mnemo(nulog, log_on_entry, name.c_str(), false);
}

void ini_all_repinfo() {
    for (int nulog = 0; nulog <= highest_managed_station(); ++nulog) {
        poste_tel *station = find_station(nulog);
        if (!is_term_ok_for_repert(station)) continue;
        Init_repinfo(station->zd);
        // Needs the entries that Init_repinfo has just allocated.
        Init_acd2_key_LogOn(nulog, station->zd);
    }
}

void load_entry(const repert_table &row, int nulog, int entry) {
    const poste_tel *station = find_station(nulog);
    if (entry < 1 || !is_term_ok_for_repert(station))
        return sgnalinc_data_inconsistent("REPERT", "nulog", nulog, {{"key_nbr", entry}, {"WITH_postel"}});
    const zdpost_tel &zd = station->zd;
    if (!IsValidRepertKey(zd, entry))
        return sgnalinc_data_inconsistent(
            "REPERT", "nulog", nulog,
            {{"invalid key_nbr", entry}, {"MaxTouRepert", MaxTouRepert(zd.typterm)}});
    // While nulog_logag names a logged-on agent, the entries that ReservACDV2Softkey claims are
    // not overwritten from the table.
    if (zd.nulog_logag != -1 && ReservACDV2Softkey(station, entry))
        return sgnalinc_data_inconsistent("REPERT", "nulog", nulog,
                                          {{"key_nbr", entry}, {"ST_ACDLogg", zd.nulog_logag}});
    set_rep_type(nulog, entry, byte(row.reptype));
    set_rep_number(nulog, entry, row.numero, false);
    set_rep_mnemo(nulog, entry, row.mnemo, false);
}

}  // namespace

void inirepert() {
    ini_all_repinfo();
    const bool traced = trace_fct && fct_name == "inirepert";
    repert_table row;
    // Declared outside the row function so that the error report can name the last station read;
    // it is 0 until the first row.
    int nulog = 0;
    load_rows(
        row, "REPERT",
        [&] {
            nulog = station_id(row.poste_id);
            // Text that does not begin with a number gives 0, which load_entry refuses as below 1.
            const int entry = std::atoi(row.key_id);
            if (traced) std::printf("-- inirepert nulog=%d key=%d\n", nulog, entry);
            load_entry(row, nulog, entry);
        },
        [&] { sgnalinc_longjmp("REPERT", "nulog", nulog); });
}

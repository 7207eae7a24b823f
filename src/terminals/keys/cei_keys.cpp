#include "terminals/keys/cei_keys.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "check/row_loop.h"
#include "schema/keys.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"

namespace {

constexpr int most_stations = 256;

remanent_table<cei_key> *list_of(int nulog) {
    return is_pt_rall_ok(nulog) ? station_of(nulog).zd.pt_rall->pt_keycei : nullptr;
}

bool is_free(const cei_key &key) { return key.no_touche == 0; }

bool ini_tab_keycei(ralpost *record) {
    auto *list = newtel<remanent_table<cei_key>>();
    if (list == nullptr) return false;
    if (!list->allocate(1, cei_entries)) {
        freetel(list);
        return false;
    }
    record->pt_keycei = list;
    ++SetWithCEI_Cnt;
    return true;
}

}  // namespace

int ini_keycei(int nulog, int entry, const char *number, const char *name, int group, int priority,
               int alert) {
    if (entry < 1 || entry > cei_entries) return cei_wrong_entry;
    ralpost *record = station_of(nulog).zd.pt_rall;
    if (record == nullptr) trap();
    if (record->pt_keycei == nullptr) {
        if (SetWithCEI_Cnt >= most_stations) return cei_too_many_stations;
        if (!ini_tab_keycei(record)) return cei_out_of_memory;
    }
    cei_key &key = (*record->pt_keycei)[entry];
    key.no_touche = byte(entry);
    key.priorite = byte(priority);
    key.alerte = byte(alert);
    key.gfu_pref = static_cast<std::int16_t>(group);
    key.nbdig = static_cast<std::int16_t>(compact(number, key.numan));
    key.nom_cei = name;
    return 0;
}

bool is_keycei(const ralpost &record, int key, int &entry) {
    return is_keycei(record.infotou[key].tou_b23, entry);
}

bool set_with_keycei(int nulog) { return list_of(nulog) != nullptr; }

bool empty_tab_keycei(int nulog) {
    const auto *list = list_of(nulog);
    return list != nullptr && std::ranges::all_of(*list, is_free);
}

bool get_free_keycei(int nulog, int &entry) {
    const auto *list = list_of(nulog);
    entry = 1;
    while (list != nullptr && entry <= cei_entries && !is_free((*list)[entry])) ++entry;
    return entry <= cei_entries;
}

void erase_keycei(int nulog, int key) {
    const auto *list = list_of(nulog);
    if (list == nullptr) return;
    if (int entry; is_keycei(*station_of(nulog).zd.pt_rall, key, entry)) {
        (*list)[entry] = {};
        if (empty_tab_keycei(nulog)) free_tab_keycei(nulog);
    }
}

void free_tab_keycei(int nulog) {
    auto *list = list_of(nulog);
    if (list == nullptr) return;
    freetel(list->begin());
    freetel(list);
    station_of(nulog).zd.pt_rall->pt_keycei = nullptr;
    --SetWithCEI_Cnt;
}

void ini_tabcei() {
    SetWithCEI_Cnt = 0;
    tabcei_table row;
    const auto load = [&] {  // an entry that cannot be written ends the table
        return ini_keycei(row.numlog, row.no_touche, row.numan, row.nom_cei, row.gfu_pref, row.priorite,
                          row.alerte) == 0;
    };
    load_rows(row, "TABCEI", load, [&] { sgnalinc_longjmp("TABCEI", "CEI", row.numlog); });
}

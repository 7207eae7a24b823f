/*
 * Equips a GAP handset with the memory of its model and the default functions of its keys, and
 * takes the memory back. DectAllocHandsetMem lets give_model_memory choose by model, then sets the
 * keys. DectFreeHandsetMem undoes the memory part but leaves the key functions as they are. The
 * pointers in the cordless record are the shared state: null means not given, so they must be
 * cleared whenever their memory is freed.
 */
#include "terminals/cordless/handset_memory.h"

#include <array>

#include "base/remanent_memory.h"
#include "terminals/handset.h"
#include "terminals/keys/special_keys.h"

namespace {

// An existing soft key record keeps its tables and merely changes its kind.
bool give_soft_keys(ralpost *record, std::uint8_t kind) {
    constexpr int count = 20;
    if (record->pt_softkey == nullptr) {
        record->pt_softkey = newtel<soft_keys>();
        if (record->pt_softkey == nullptr || !record->pt_softkey->sfk_tab1.allocate(1, count) ||
            !record->pt_softkey->sfk_tab2.allocate(1, count))
            return false;
    }
    record->pt_softkey->sfk_kind = kind;
    return true;
}

template <class Memory>
bool give_memory(Memory *&memory) {
    memory = newtel<Memory>();
    return memory != nullptr;
}

bool give_model_memory(ralpost *record, int neqt) {
    constexpr std::uint8_t drumol_pro_keys = 2, vorp_keys = 15;
    ralpost_cordless *handset = record->pt_ral_cordless;
    if (is_a_drumol_pro(neqt) && handset->drumol_pro_mem == nullptr) {
        if (!give_soft_keys(record, drumol_pro_keys)) return false;
        // Text already on the line is kept; an empty line gets 16 dollar signs.
        if (record->pt_mem_ecran != nullptr && record->pt_mem_ecran->lines[1].empty())
            record->pt_mem_ecran->lines[1] = std::string(16, '$');
        return give_memory(handset->drumol_pro_mem);
    }
    if (is_a_vorp(neqt) && handset->vorp_mem == nullptr)
        return give_soft_keys(record, vorp_keys) && give_memory(handset->vorp_mem);
    // True without allocating when the handset is no 9d24 or has its memory already.
    return !is_a_9d24(neqt) || handset->mem_9d24 != nullptr || give_memory(handset->mem_9d24);
}

template <class Memory>
void take_back(Memory *&memory) {
    freetel(memory);
    memory = nullptr;
}

// Frees the two tables while the record that points to them still exists, and leaves pt_softkey
// null so that give_soft_keys will build a new one.
void take_back_soft_keys(ralpost *record) {
    if (record->pt_softkey == nullptr) return;
    freetel(record->pt_softkey->sfk_tab1.begin());
    freetel(record->pt_softkey->sfk_tab2.begin());
    take_back(record->pt_softkey);
}

}  // namespace

bool DectAllocHandsetMem(int nulog) {
    const poste_tel &station = station_of(nulog);
    if (!is_a_gap(station.neqt) || cordless_part(&station) == nullptr) return true;
    // The result is held back because the keys get their functions even when memory has run out.
    const bool given = give_model_memory(station.zd.pt_rall, station.neqt);
    create_default_GAP_keys(station.neqt);
    return given;
}

void DectFreeHandsetMem(int nulog) {
    const poste_tel *station = find_station(nulog);
    ralpost_cordless *handset = cordless_part(station);
    if (handset == nullptr) return;
    ralpost *record = station->zd.pt_rall;
    // At most one model's memory is taken back in a call, drumol_pro_mem before vorp_mem before
    // mem_9d24.
    if (handset->drumol_pro_mem != nullptr) {
        take_back_soft_keys(record);
        if (record->pt_mem_ecran != nullptr) record->pt_mem_ecran->lines[1] = "";
        take_back(handset->drumol_pro_mem);
    } else if (handset->vorp_mem != nullptr) {
        take_back_soft_keys(record);
        take_back(handset->vorp_mem);
    } else {
        take_back(handset->mem_9d24);
    }
}

void create_default_JQ_CORDLESS_keys(int neqt) {
    const poste_tel *set = station_on(neqt);
    // A missing extension record is a caller's error here, whereas create_default_GAP_keys quietly
    // returns.
    if (set == nullptr || set->zd.pt_rall == nullptr) trap();
    set_cordless_jq_keys(set->zd.pt_rall);
}

void create_default_GAP_keys(int neqt) {
    constexpr int first = 11, last = 18;
    constexpr struct {
        std::uint8_t reference;
        std::array<std::uint8_t, last - first + 1> functions;
    } layouts[] = {
        {5, {32, 33, 132, 6, 24, 20, 22, 49}},
        {7, {32, 33, 132, 6, 24, 20, 22, 49}},
        {6, {32, 33, 24}},
        {68, {32, 33, 24}},
        {8, {32, 33, 20, 132, 6, 22}},
        {9, {32, 33, 20, 132, 6, 22}},
        {10, {32, 33, 24, 132, 6, 20, 22}},
        {13, {32, 33, 132, 6, 22, 20}},
        {14, {32, 33, 132, 6, 22, 20}},
        {0, {32, 33}},  // any other
    };
    const poste_tel *set = station_on(neqt);
    if (set == nullptr || set->typterm != digital_station || set->zd.pt_rall == nullptr) return;
    const ralpost &record = *set->zd.pt_rall;
    if (record.typtou.lowest() != 1 || record.typtou.highest() != last) return;

    const auto *layout = std::begin(layouts);
    // Without a cordless part the reference counts as 0, which matches the closing row: key 11
    // gets 32, key 12 gets 33 and the rest 0. That row also stops the search, so it must remain
    // last.
    const int reference = record.pt_ral_cordless != nullptr ? record.pt_ral_cordless->terminal_reference : 0;
    while (layout->reference != 0 && layout->reference != reference) ++layout;
    for (int key = first; key <= last; ++key) {
        record.typtou[key] = special_key + locked_key;
        record.infotou[key].genrtou = layout->functions[key - first];
    }
}

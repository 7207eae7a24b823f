/*
 * Tells what kind of cordless set stands on an equipment number, and gives or takes back the
 * memory and key functions that go with its model. The questions by equipment number lead through
 * set_on, which turns the number into a station record or null; has_model then looks at the set's
 * type, has_reference and has_maker at the handset's cordless record. A number without a fitting
 * set yields false or 0. DectAllocHandsetMem uses these answers to choose the memory, while
 * DectFreeHandsetMem goes by the pointers it finds in the record.
 */
#include "terminals/cordless/handset.h"

#include <algorithm>

#include "base/is_one_of.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "terminals/keys/special_keys.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"

namespace {

// Null for a negative number, for one from currMaxEqt - 1 up, and for an empty place. Class and
// station data are both tested before the cast, because another kind of zone read as a poste_tel
// would show fields that it does not have.
const poste_tel *set_on(int neqt) {
    if (neqt < 0 || neqt >= currMaxEqt - 1) return nullptr;
    const terminaison *zone = record_at(tabneph, neqt);
    const bool set =
        zone != nullptr && zone->typterm == digital_station && (zone->parts & has_station_data) != 0;
    return set ? static_cast<const poste_tel *>(zone) : nullptr;
}

bool has_model(int neqt, bool (*is_model)(typterm)) {
    const poste_tel *set = set_on(neqt);
    return set != nullptr && is_model(set->zd.typterm_set);
}

// Either step, to the extension record or on to its cordless part, may find nothing. A result
// other than null proves that the set and its pt_rall are there too, so callers use them without
// testing again.
ralpost_cordless *cordless_part(const poste_tel *set) {
    return set == nullptr || set->zd.pt_rall == nullptr ? nullptr : set->zd.pt_rall->pt_ral_cordless;
}
ralpost_cordless *handset_on(int neqt) { return cordless_part(set_on(neqt)); }

// The test is a template parameter so that create_default_GAP_keys can pass a lambda with
// captures, which the function pointer of has_model would not take. Without a cordless part the
// test is not called and the answer is false.
template <class Test>
bool has_reference(int neqt, Test is_of_family) {
    const ralpost_cordless *handset = handset_on(neqt);
    return handset != nullptr && is_of_family(handset->terminal_reference);
}

bool has_maker(int neqt, std::uint8_t maker) {
    const ralpost_cordless *handset = handset_on(neqt);
    return handset != nullptr && handset->manufacturer_code == maker;
}

}  // namespace

bool is_a_gap_normal(int neqt) {
    return has_model(neqt, [](typterm type) { return type == gap_set; });
}
bool is_a_gap_enhanced_only(int neqt) {
    return has_model(neqt, [](typterm type) { return type == gap_handset_behind_ip; });
}
bool is_a_gap(int neqt) { return has_model(neqt, isGAP); }
bool is_a_dect(int neqt) { return has_model(neqt, isDECT); }
bool is_a_cordless(int neqt) { return is_a_dect(neqt) || is_a_gap(neqt); }
bool is_a_WKP(int neqt) { return has_model(neqt, isJQ_WKP); }
bool is_a_radio_needy(int neqt) { return is_a_cordless(neqt) || is_a_WKP(neqt); }
bool can_I_use_tpui(int neqt) { return is_a_gap(neqt) || is_a_WKP(neqt) || is_a_J371GB(neqt); }

bool is_a_gap_with_display(int neqt) {
    const ralpost_cordless *handset = handset_on(neqt);
    return is_a_gap(neqt) && handset != nullptr && handset->display_used == 1;
}

bool is_a_gap_enhanced(int neqt) {
    return is_a_gap_enhanced_only(neqt) && has_reference(neqt, is_enhanced_reference);
}
// Compares zd.typterm, whereas has_model looks at zd.typterm_set; the two fields are not
// interchangeable here.
bool is_a_J371GB(int neqt) {
    const poste_tel *set = set_on(neqt);
    return set != nullptr && is_one_of(set->zd.typterm, {dect_set, gap_set}) &&
           has_reference(neqt, is_J371GB_reference);
}
bool is_a_J379P(int neqt) { return is_a_gap_enhanced_only(neqt) && has_reference(neqt, is_J379P_reference); }
bool is_a_drumol_pro(int neqt) {
    return is_a_gap_enhanced_only(neqt) && has_reference(neqt, is_drumol_pro_reference);
}
bool is_a_vorp(int neqt, bool strict) {
    if (!has_reference(neqt, is_vorp_reference)) return false;
    // The strict form needs vorp_mem, so it stays false until that memory has been given. It may
    // use handset_on directly because has_reference has already found the handset.
    return strict ? has_maker(neqt, own_maker) && handset_on(neqt)->vorp_mem != nullptr
                  : is_a_gap_enhanced_only(neqt);
}
// The top bit of the release tells these from other vorp handsets: 0x85 passes, 0x05 does not.
// is_a_vorp must come first, as it proves that handset_on is not null.
bool is_a_vx651_752(int neqt) { return is_a_vorp(neqt) && (handset_on(neqt)->software_release & 0x80) != 0; }
bool is_a_9d24(int neqt, bool strict) {
    return has_reference(neqt, is_9d24_reference) &&
           (strict ? has_maker(neqt, other_maker) : is_a_gap_enhanced_only(neqt));
}
bool is_qgap_v2(int neqt) {
    return has_maker(neqt, own_maker) && has_reference(neqt, is_own_makers_reference);
}

bool is_a_radio_link_established(int neqt) {
    const ralpost_cordless *handset = handset_on(neqt);
    return handset != nullptr && handset->radio_link_established;
}

// Both ends must agree: the zone of the link has the right class, and the handset's own record
// names this link.
bool is_an_elastic_link(int link, int handset) {
    constexpr std::uint8_t elastic_link = 22;  // class of its zone
    const terminaison *zone = record_at(tabneph, link);
    return zone != nullptr && zone->typterm == elastic_link && is_a_cordless(handset) &&
           handset_on(handset) != nullptr && handset_on(handset)->elastic_link == link;
}

bool is_shell(int nulog) {
    const ralpost_cordless *handset = cordless_part(record_at(ptdopost, nulog));
    return handset != nullptr && handset->shell != 0;
}
// ptdopost can be indexed directly, since is_shell holds only for a station that record_at has
// found.
bool is_a_shell(int nulog) { return is_shell(nulog) && is_a_cordless(ptdopost[nulog]->neqt); }

// Reduces the terminal reference to an audio family, with 0 for unknown. Reference 7 gives 5 and
// 65 gives 9, while 15, which has no entry, gives 0.
int audio_dect_family(int neqt) {
    constexpr struct {
        std::uint8_t reference, family;
    } families[] = {{1, 1},  {2, 1},  {3, 3},  {4, 4},   {5, 5},   {6, 6},   {7, 5},
                    {8, 7},  {9, 7},  {10, 8}, {11, 10}, {12, 10}, {13, 11}, {14, 11},
                    {64, 9}, {65, 9}, {66, 9}, {68, 9},  {80, 9}};
    constexpr int vx651_752 = 12;
    const ralpost_cordless *handset = handset_on(neqt);
    if (handset == nullptr) return 0;
    // Reference 0 has no entry in the table, so the type of the set decides: 1, 2 or unknown.
    if (handset->terminal_reference == 0)
        return set_on(neqt)->zd.typterm_set == second_dect_set ? 1
               : set_on(neqt)->zd.typterm == gap_set           ? 2
                                                               : 0;
    // Has to precede the search, which knows the reference alone and would ignore the release bit.
    if (is_a_vx651_752(neqt)) return vx651_752;
    const auto known = std::find_if(std::begin(families), std::end(families), [handset](const auto &entry) {
        return entry.reference == handset->terminal_reference;
    });
    return known == std::end(families) ? 0 : known->family;
}

namespace {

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

// Memory that the handset already holds is kept, so a repeated call does not replace its lists.
// False means that an allocation failed; a handset of none of these models needs nothing and gives
// true.
bool give_model_memory(ralpost *record, int neqt) {
    constexpr std::uint8_t drumol_pro_keys = 2, vorp_keys = 15;
    ralpost_cordless *handset = record->pt_ral_cordless;
    if (is_a_drumol_pro(neqt) && handset->drumol_pro_mem == nullptr) {
        if (!give_soft_keys(record, drumol_pro_keys)) return false;
        if (record->pt_mem_ecran != nullptr && record->pt_mem_ecran->lines[1].empty())
            record->pt_mem_ecran->lines[1] = std::string(16, '$');
        return give_memory(handset->drumol_pro_mem);
    }
    if (is_a_vorp(neqt) && handset->vorp_mem == nullptr)
        return give_soft_keys(record, vorp_keys) && give_memory(handset->vorp_mem);
    return !is_a_9d24(neqt) || handset->mem_9d24 != nullptr || give_memory(handset->mem_9d24);
}

// The pointer comes by reference so that the null lands in the record itself. A stale pointer
// there would make give_model_memory believe that the memory still exists.
template <class Memory>
void take_back(Memory *&memory) {
    freetel(memory);
    memory = nullptr;
}

// The tables go first, because their addresses are kept in the record that is freed last.
void take_back_soft_keys(ralpost *record) {
    if (record->pt_softkey == nullptr) return;
    freetel(record->pt_softkey->sfk_tab1.begin());
    freetel(record->pt_softkey->sfk_tab2.begin());
    take_back(record->pt_softkey);
}

}  // namespace

bool DectAllocHandsetMem(int nulog) {
    const poste_tel *station = ptdopost[nulog];
    if (!is_a_gap(station->neqt) || cordless_part(station) == nullptr) return true;
    const bool given = give_model_memory(station->zd.pt_rall, station->neqt);
    create_default_GAP_keys(station->neqt);
    return given;
}

// Chooses by the memory held and not by the model, so the result does not depend on a
// terminal_reference that has changed since. Soft keys go back together with drumol_pro_mem or
// vorp_mem; without either they stay.
void DectFreeHandsetMem(int nulog) {
    const poste_tel *station = record_at(ptdopost, nulog);
    ralpost_cordless *handset = cordless_part(station);
    if (handset == nullptr) return;
    ralpost *record = station->zd.pt_rall;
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
    if (set == nullptr || set->zd.pt_rall == nullptr) trap();
    set_cordless_jq_keys(set->zd.pt_rall);
}

// Each row lists the functions of keys 11 to 18 in order, and places left out are 0. Reference 6
// thus gives 32 to key 11, 33 to key 12, 24 to key 13 and 0 to keys 14 to 18.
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
    const poste_tel *set = set_on(neqt);
    if (set == nullptr || set->zd.pt_rall == nullptr) return;
    const ralpost &record = *set->zd.pt_rall;
    // Leaves a set alone unless its keys run exactly from 1 to 18; the loop below writes up to 18
    // without a further check.
    if (record.typtou.lowest() != 1 || record.typtou.highest() != last) return;

    const auto *layout = std::begin(layouts);
    // Captures layout by reference, so the test follows the row as the loop advances. The row with
    // reference 0 must stay last: it ends the search for an unlisted reference and for a set
    // without cordless part.
    const auto is_of_layout = [&](int reference) { return reference == layout->reference; };
    while (layout->reference != 0 && !has_reference(neqt, is_of_layout)) ++layout;
    for (int key = first; key <= last; ++key) {
        record.typtou[key] = special_key + locked_key;
        record.infotou[key].genrtou = layout->functions[key - first];
    }
}

#include "terminals/handset.h"

#include <algorithm>

#include "base/is_one_of.h"
#include "check/maxima.h"

namespace {

const poste_tel *digital_set_on(int neqt) {
    const poste_tel *set = neqt < currMaxEqt - 1 ? station_on(neqt) : nullptr;
    return has_class(set, digital_station) ? set : nullptr;
}

bool has_model(int neqt, bool (*is_model)(typterm)) {
    const poste_tel *set = digital_set_on(neqt);
    return set != nullptr && is_model(set->zd.typterm_set);
}

ralpost_cordless *handset_on(int neqt) { return cordless_part(digital_set_on(neqt)); }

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

ralpost_cordless *cordless_part(const poste_tel *set) {
    return set == nullptr || set->zd.pt_rall == nullptr ? nullptr : set->zd.pt_rall->pt_ral_cordless;
}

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
bool is_a_J371GB(int neqt) {
    const poste_tel *set = digital_set_on(neqt);
    return set != nullptr && is_one_of(set->zd.typterm, {dect_set, gap_set}) &&
           has_reference(neqt, is_J371GB_reference);
}
bool is_a_J379P(int neqt) { return is_a_gap_enhanced_only(neqt) && has_reference(neqt, is_J379P_reference); }
bool is_a_drumol_pro(int neqt) {
    return is_a_gap_enhanced_only(neqt) && has_reference(neqt, is_drumol_pro_reference);
}
bool is_a_vorp(int neqt, bool strict) {
    if (!has_reference(neqt, is_vorp_reference)) return false;
    return strict ? has_maker(neqt, own_maker) && handset_on(neqt)->vorp_mem != nullptr
                  : is_a_gap_enhanced_only(neqt);
}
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

bool is_an_elastic_link(int link, int handset) {
    constexpr std::uint8_t elastic_link = 22;  // class of its zone
    const terminaison *zone = record_at(tabneph, link);
    return zone != nullptr && zone->typterm == elastic_link && is_a_cordless(handset) &&
           handset_on(handset) != nullptr && handset_on(handset)->elastic_link == link;
}

bool is_shell(int nulog) {
    const ralpost_cordless *handset = cordless_part(find_station(nulog));
    return handset != nullptr && handset->shell != 0;
}
bool is_a_shell(int nulog) { return is_shell(nulog) && is_a_cordless(station_of(nulog).neqt); }

int audio_dect_family(int neqt) {
    constexpr struct {
        std::uint8_t reference, family;
    } families[] = {{1, 1},  {2, 1},  {3, 3},  {4, 4},   {5, 5},   {6, 6},   {7, 5},
                    {8, 7},  {9, 7},  {10, 8}, {11, 10}, {12, 10}, {13, 11}, {14, 11},
                    {64, 9}, {65, 9}, {66, 9}, {68, 9},  {80, 9}};
    constexpr int vx651_752 = 12;
    const ralpost_cordless *handset = handset_on(neqt);
    if (handset == nullptr) return 0;
    if (handset->terminal_reference == 0) {
        const zdpost_tel &zd = digital_set_on(neqt)->zd;
        if (zd.typterm_set == second_dect_set) return 1;
        return zd.typterm == gap_set ? 2 : 0;
    }
    if (is_a_vx651_752(neqt)) return vx651_752;
    const auto known = std::find_if(std::begin(families), std::end(families), [handset](const auto &entry) {
        return entry.reference == handset->terminal_reference;
    });
    return known == std::end(families) ? 0 : known->family;
}

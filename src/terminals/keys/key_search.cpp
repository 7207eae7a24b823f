/*
 * Searches the keys of a record one after the other, by function, number, group or watched line.
 * The searches build on find_key and for_each_line, with the test handed in as a lambda, and keep
 * no result, so an answer holds until a key changes. Searches for a watched line give 0 for none,
 * those that come from rectouc give -1. Only the two last functions change a record: they take the
 * key or the entry from a feature.
 */
#include "terminals/keys/key_search.h"

#include "acd/reception_groups.h"
#include "attendant/hunt_groups.h"
#include "base/is_one_of.h"
#include "translator/number_classes.h"

namespace {

constexpr auto any = [](const typ_keyinfo &) { return true; };

bool is_for_any_group(int function) { return is_one_of(function, {15, reception_group_key, headset_key}); }

// Visits the plain multi-line keys.
template <class Visit>
void for_each_line(const ralpost &record, Visit visit) {
    for (int key = 1; key <= last_key(record); ++key)
        if (is_programmed(record, key, multi_line_key) && record.infotou[key].key_mla == 0)
            visit(key, record.infotou[key]);
}

// The first watched line that passes a test, 0 none.
template <class Test>
int watched_line(int nulog, Test test) {
    const poste_tel *station = find_station(nulog);
    int line = 0;
    if (station != nullptr && station->zd.pt_rall != nullptr)
        for_each_line(*station->zd.pt_rall, [&](int, const typ_keyinfo &key) {
            // The visit cannot be stopped, so keys after the first match must leave it alone.
            // Lines count from 1, which leaves 0 free for none.
            if (line == 0 && key.line >= 1 && test(key)) line = key.line;
        });
    return line;
}

}  // namespace

int check_nb_of_type(const ralpost &record, int function) {
    int keys = 0;
    // Goes up to the highest allocated key, also where fewer are in use.
    for (int key = record.typtou.lowest(); key <= record.typtou.highest(); ++key)
        keys += is_programmed(record, key, function);
    return keys;
}

int find_key_spviseur(const ralpost &record, const char *number, int function) {
    const BTYRQ_abpqmcdu_TA1D wanted = conv_char_en_mcdu(number);
    const int key =
        find_key(record, function, [&](const typ_keyinfo &info) { return info.mcdutou() == wanted; });
    return key == -1 ? 0 : key;
}

int count_data_key(const ralpost &record, const char *number) {
    int keys = 0;
    // The lock is masked off the type, so a locked key counts as well.
    for (int key = record.typtou.lowest(); key <= record.typtou.highest(); ++key)
        keys += (record.typtou[key] & ~locked_key) == data_terminal_key &&
                NumpackToChar(record.infotou[key].numero, record.infotou[key].nbdig) == number;
    return keys;
}

// Withdrawal, supervision and entry keys may have to match the group, a few others serve any
// group. For any further function no search is made, so -1 does not prove that the set lacks such
// a key.
int rectouc(int nulog, int function, int group, bool *of_supervisor) {
    const zdpost_tel &zd = station_of(nulog).zd;
    const auto of_group = [group](const typ_keyinfo &key) { return key.grp == group; };
    const auto among_all_keys = [&](auto test) {
        return zd.pt_rall == nullptr ? -1
                                     : find_key(*zd.pt_rall, function, test, zd.pt_rall->typtou.highest());
    };
    const bool of_team = function == group_withdrawal_key || function == group_supervision_key;
    // Where typ_acd decides, take a withdrawal key of group 3 and a question about group 4: an
    // agent gets that key all the same, a supervisor gets -1.
    const bool several_groups =
        of_team && (groupaccv1v2(nulog, zd.hunt_group) ? superv(nulog) : zd.typ_acd != acd_agent);

    int key = -1;
    if (several_groups || function == group_entry_key)
        key = among_all_keys(of_group);
    else if (of_team || is_for_any_group(function))
        key = among_all_keys(any);
    // Written even when no key is found, so the caller need not preset it.
    if (of_supervisor != nullptr)
        *of_supervisor = key != -1 && (several_groups || function == reception_group_key);
    return key;
}

int HeadsetKeyActiv(int nulog) {
    const int key = rectouc(nulog, headset_key);
    // rectouc gives -1 for a station without a record, so pt_rall is not null when it is followed
    // here.
    return key != -1 && station_of(nulog).zd.pt_rall->infotou[key].etat_tou == key_active ? key : -1;
}

bool mmcdu_unique(const ralpost &record) {
    // The first line is the measure, and the second search looks for one that differs from it.
    // That it meets the first key again does no harm.
    const int first = find_key(record, multi_line_key, any);
    return first == -1 || find_key(record, multi_line_key, [&](const typ_keyinfo &key) {
                              return !same_number(key, record.infotou[first]);
                          }) == -1;
}

bool multiligne_avec_second(const zdpost_tel &zd) {
    return zd.postmultil && zd.pt_rall != nullptr &&
           find_key(*zd.pt_rall, multi_line_key,
                    [&](const typ_keyinfo &key) { return !(key.mcdutou() == zd.numan); }) != -1;
}

lines_for_number mmcdu_exist_deja(const ralpost &record, const char *number, int order) {
    const BTYRQ_abpqmcdu_TA1D wanted = conv_char_en_mcdu(number);
    lines_for_number found;
    for_each_line(record, [&](int key, const typ_keyinfo &info) {
        if (info.second_line || !(info.mcdutou() == wanted)) return;
        ++found.keys;
        found.ordered += info.order_mla != 0;
        // With the default order 0 this counts the keys that have no order.
        found.of_same_order += info.order_mla == order;
        // Only a numbered line replaces the one before: with 8 on key 3 and 0 on key 4, last_line
        // stays 8 while last_key becomes 4.
        if (info.line > 0) found.last_line = info.line;
        found.last_key = key;
    });
    return found;
}

int get_tab_sp_postmultil(int nulog) { return watched_line(nulog, any); }

int get_notab_for_mcdu_spvise(int nulog, const char *number) {
    const BTYRQ_abpqmcdu_TA1D wanted = conv_char_en_mcdu(number);
    return watched_line(nulog, [&](const typ_keyinfo &key) { return key.mcdutou() == wanted; });
}

int mcdu_supervised(const char *number) {
    // This value of n_supmcdu is no line but a mark that the lines stand in the station's keys.
    constexpr int by_its_lines = 32000;
    std::int16_t nulog = -1;
    const poste_tel *station = find_station(number, &nulog);
    if (station == nullptr) return 0;
    return station->zd.n_supmcdu == by_its_lines ? get_notab_for_mcdu_spvise(nulog, number)
                                                 : station->zd.n_supmcdu;
}

bool check_other_spvise_in_poste(int nulog, int line) {
    return watched_line(nulog, [line](const typ_keyinfo &key) { return key.line != line; }) != 0;
}

bool isMainMultilineMcdu(const char *number, std::int16_t *nulog) {
    const poste_tel *station = find_station(number, nulog);
    // Being led to a station is not enough: the number must also be the one it has in numan.
    return station != nullptr && station->zd.numan == conv_char_en_mcdu(number);
}

namespace {

int feature_with(const ralpost &record, std::uint8_t extension_feature::*served_by, int number) {
    // A feature without a key or entry holds 0, so a question about 0 would find the first such
    // feature. Ask with numbers from 1.
    for (int feature = feature_forwarding; feature <= feature_voice_mail; ++feature)
        if (record.ext_info[feature].*served_by == number) return feature;
    return -1;
}

void clean(ralpost *record, expartou feature, std::uint8_t extension_feature::*served_by) {
    if (record == nullptr) return;
    extension_feature &cleaned = record->ext_info[feature];
    cleaned.*served_by = 0;
    if (cleaned.tou == 0 && cleaned.rep == 0) cleaned.act = false;
}

}  // namespace

int feature_of_key(const ralpost &record, int key) {
    return feature_with(record, &extension_feature::tou, key);
}
int feature_of_entry(const ralpost &record, int entry) {
    return feature_with(record, &extension_feature::rep, entry);
}
void cleanKeyInExTourep(ralpost *record, expartou feature) {
    clean(record, feature, &extension_feature::tou);
}
void cleanRepInExTourep(ralpost *record, expartou feature) {
    clean(record, feature, &extension_feature::rep);
}

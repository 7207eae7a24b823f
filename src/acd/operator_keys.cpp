/*
 * Picks, by the type of the set, a fixed table of keys and turns those keys of an agent into keys
 * of call distribution. The table follows the set at which he is logged on, found through
 * `nulog_logag`, but the keys changed are those of his own record. Their former contents go to
 * `key_save` first. A separate question tells which repertory entries are soft keys, from the same
 * link between agent and set.
 */
#include "acd/operator_keys.h"

#include <span>

#include "acd/agent_data.h"
#include "check/general_data.h"
#include "terminals/keys/keys.h"

namespace {

// A key that is taken, its function there, and where it is kept. Some are taken only when they are free.
struct operator_key {
    std::uint8_t key, function, saved_as;
    bool only_free = false, only_extended = false;
};
constexpr operator_key kkwe_keys[] = {{1, 22, 1}, {3, 2, 3}, {5, 4, 5}, {6, 3, 6}};
constexpr operator_key kkwe_3g_keys[] = {{5, 4, 5}, {6, 3, 6}, {7, 13, 7}, {8, 22, 8}};
// Key 24 gets function 2 and its old content goes to place 1. Keys 22 and 23 must be free and also
// need the extended type.
constexpr operator_key j331_keys[] = {
    {24, 2, 1}, {21, 22, 5}, {19, 9, 3, true}, {22, 21, 6, true, true}, {23, 20, 7, true, true}};
constexpr operator_key j332_keys[] = {
    {21, 22, 5}, {22, 21, 6, true, true}, {23, 20, 7, true, true}, {24, 9, 3, true, true}};

// The type that leaves more keys to call distribution.
constexpr typterm extended_set = ip_qev_color_set;

std::span<const operator_key> keys_on(const zdpost_tel &set) {
    constexpr int new_set = 0;
    if (set.typterm == kkwe_set) {
        // Without a key record the bit cannot be read, and the ordinary table applies.
        const bool full_3g = country == country_usa && isJQ_KKWE_3G(set.typterm_set) &&
                             set.pt_rall != nullptr && set.pt_rall->ralbit[new_set];
        return full_3g ? std::span<const operator_key>(kkwe_3g_keys) : kkwe_keys;
    }
    if (set.typterm_set == xj2_set) return j331_keys;
    if (set.typterm_set == xj2_3g_set) return j332_keys;
    return {};
}

bool is_free(const ralpost &record, int key) {
    // The lock bit is masked out, so a locked number key without digits also counts as free.
    return (record.typtou[key] & ~locked_key) == number_key && record.infotou[key].nbdig == 0;
}

}  // namespace

bool ReservACDV2Softkey(const poste_tel *station, int entry) {
    constexpr int professionals_entry = 5, last_of_agents = 9;
    const zdpost_tel &zd = station->zd;
    if (zd.typ_acd == acd_professional) return zd.typterm == xj2_set && entry == professionals_entry;
    if (!isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)) || entry < 1 || entry > last_of_agents)
        return false;
    // An agent without a set passes; otherwise the type of the set decides, not his own.
    const poste_tel *set = zd.nulog_logag == -1 ? nullptr : record_at(ptdopost, zd.nulog_logag);
    return set == nullptr || set->zd.typterm == xj2_set;
}

void take_operator_keys(poste_tel *agent) {
    const zdpost_tel &zd = agent->zd;
    if (!isACDAgentType(static_cast<typ_ACDTyp>(zd.typ_acd)) || zd.pt_acd == nullptr || zd.pt_rall == nullptr)
        return;
    // Emptied before the test for a set, so that an agent without one keeps no keys from an
    // earlier call.
    for (saved_key &saved : zd.pt_acd->key_save) saved = {};
    const poste_tel *set = zd.nulog_logag == -1 ? nullptr : record_at(ptdopost, zd.nulog_logag);
    if (agent->neqt == -1 || set == nullptr) return;
    ralpost *record = zd.pt_rall;
    for (const operator_key &taken : keys_on(set->zd)) {
        // `contains` comes first because `is_free` indexes the record unchecked.
        if (!record->typtou.contains(taken.key) || (taken.only_free && !is_free(*record, taken.key)) ||
            (taken.only_extended && zd.typterm_mao != extended_set))
            continue;
        zd.pt_acd->key_save[taken.saved_as] = {record->typtou[taken.key], record->infotou[taken.key]};
        set_special_key(record, taken.key, taken.function, true);
    }
}

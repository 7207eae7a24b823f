/*
 * Turns a key whose number begins with a feature prefix into a key of that feature, guided by a
 * table of rules. trad_toucpfx finds the rule by the prefix's table and entry, and permitted
 * checks it against the options and the station. Only then, and only with update, do write_key
 * change the key and update_default_keys the station's two default keys, so the same call also
 * serves as a mere question.
 */
#include "features/calls/prefix_keys.h"

#include <algorithm>

#include "base/byte.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "terminals/ralpost.h"

namespace {

enum digits_kept : std::uint8_t { as_they_were, none, those_used };

struct prefix_key_rule {
    std::uint8_t table, entry;  // of the feature prefixes
    bool alone;                 // no digits may follow the prefix
    std::uint8_t kind;
    digits_kept digits;     // a key that keeps them keeps its state too
    std::uint8_t type = 0;  // the key's new type, 0: it keeps its own
    bool type_in_usa_only = false;
};

// The kinds with rules of their own.
enum : std::uint8_t {
    first_default_kind = 0,
    overflow_kind = 2,
    second_default_kind = 4,
    lock_kind = 7,
    associate_kind = 8
};

// A prefix whose table and entry are not listed here makes no feature key.
constexpr prefix_key_rule rules[] = {
    {0, 5, true, 1, as_they_were},
    {0, 1, false, overflow_kind, those_used},
    {0, 10, true, first_default_kind, as_they_were, prefix_key + locked_key, true},
    {0, 17, true, associate_kind, those_used, prefix_key + locked_key, true},
    {3, 33, true, lock_kind, those_used},
    {2, 27, false, 3, those_used},
    {2, 28, true, second_default_kind, none},
    {2, 43, false, 9, those_used},
    {3, 34, false, 5, none, prefix_key},
    {3, 35, false, 6, none, prefix_key},
};

bool permitted(const prefix_key_rule &rule, const zdpost_tel &zd, bool alone) {
    // Digits may follow this prefix, so the rule's alone is not consulted. The first option bars
    // the feature entirely, the second just the prefix without digits.
    if (rule.kind == overflow_kind) return !syst_opt_bool_36 && !(alone && syst_opt_bool_00);
    if (rule.kind == associate_kind && (zd.valdeb & associate_defined) == 0) return false;
    return alone || !rule.alone;
}

void write_key(const prefix_key_rule &rule, const zdpost_tel &zd, int key, int used) {
    constexpr std::uint8_t feature_is_on = 2;
    typ_keyinfo &info = zd.pt_rall->infotou[key];
    info.prefix_kind = rule.kind;
    // With those_used, "513" under the prefix "51" stores 2, the place where the remaining digits
    // begin. A kind that keeps its digits also leaves the state from the key's earlier use.
    if (rule.digits != as_they_were) {
        info.inf_num = rule.digits == those_used ? used : 0;
        info.prefix_state = rule.kind == lock_kind && zd.posblo ? feature_is_on : 0;
    }
    if (rule.type != 0 && (!rule.type_in_usa_only || country == united_states))
        zd.pt_rall->typtou[key] = rule.type;
}

// Key 0 stands for no default key. A key that changes its feature loses its default role, except
// that a lock key may remain the default of kind 0; it still loses that of kind 4.
void update_default_keys(int kind, zdpost_tel &zd, int key, bool make_default) {
    if (kind == first_default_kind && make_default) zd.default_key_of_kind_0 = byte(key);
    if (kind != first_default_kind && kind != lock_kind && zd.default_key_of_kind_0 == key)
        zd.default_key_of_kind_0 = 0;
    if (kind == second_default_kind && make_default)
        zd.default_key_of_kind_4 = static_cast<std::int16_t>(key);
    if (kind != second_default_kind && zd.default_key_of_kind_4 == key) zd.default_key_of_kind_4 = 0;
}

}  // namespace

bool trad_toucpfx(const c_Tsl_Tsl_Status &prefix, poste_tel &station, int key, int used, bool makeDefault,
                  bool update, int length) {
    if (prefix.state != tsl_found || prefix.apl != common_plan || prefix.type != tsl_prefix) return false;
    const prefix_key_rule *rule = std::ranges::find_if(rules, [&](const prefix_key_rule &each) {
        return each.table == prefix.subtype && each.entry == byte(prefix.info);
    });
    // The prefix stands alone when it has used all the digits of the number.
    if (rule == std::end(rules) || !permitted(*rule, station.zd, used == length)) return false;
    if (update) {
        write_key(*rule, station.zd, key, used);
        update_default_keys(rule->kind, station.zd, key, makeDefault);
    }
    return true;
}

#include "features/calls/prefix_keys.h"

#include "check/general_data.h"
#include "terminals/ralpost.h"

namespace {

enum digits_kept : std::uint8_t { as_they_were, none, those_used };

struct prefix_key_rule {
    std::uint8_t table, entry;  // of the feature prefixes
    bool alone;                 // no digits may follow the prefix
    std::uint8_t kind;
    digits_kept digits;
    std::uint8_t type = 0;  // the key's new type, 0: it keeps its own
    bool type_in_usa_only = false;
};
constexpr std::uint8_t overflow_entry = 1, associated_entry = 17;
constexpr prefix_key_rule rules[] = {
    {0, 5, true, 1, as_they_were},
    {0, overflow_entry, false, 2, those_used},
    {0, 10, true, 0, as_they_were, prefix_key + locked_key, true},
    {0, associated_entry, true, 8, those_used, prefix_key + locked_key, true},
    {3, 33, true, 7, those_used},
    {2, 27, false, 3, those_used},
    {2, 28, true, 4, none},
    {2, 43, false, 9, those_used},
    {3, 34, false, 5, none, prefix_key},
    {3, 35, false, 6, none, prefix_key},
};

bool permitted(const prefix_key_rule &rule, const poste_tel *station, bool alone) {
    if (rule.table == 0 && rule.entry == overflow_entry)
        return !syst_opt_bool_36 && !(alone && syst_opt_bool_00);
    if (rule.table == 0 && rule.entry == associated_entry && station->zd.numass.empty()) return false;
    return alone || !rule.alone;
}

}  // namespace

bool trad_toucpfx(const c_Tsl_Tsl_Status &prefix, const poste_tel *station, int key, int used) {
    if (prefix.state != tsl_found || prefix.apl != common_plan || prefix.type != tsl_prefix) return false;
    ralpost *record = station->zd.pt_rall;
    typ_keyinfo &info = record->infotou[key];
    for (const prefix_key_rule &rule : rules) {
        if (rule.table != prefix.subtype || rule.entry != (prefix.info & 0xFF)) continue;
        if (!permitted(rule, station, used == info.nbdig)) return false;
        info.prefix_kind = rule.kind;
        if (rule.digits != as_they_were) info.inf_num = rule.digits == those_used ? used : 0;
        if (rule.type != 0 && (!rule.type_in_usa_only || country == country_usa))
            record->typtou[key] = rule.type;
        return true;
    }
    return false;
}

// The keys that a set has by itself follow from icons: a table gives the key of each icon on each kind of
// set, and defaultValueForSPK what the key then does. First what an icon stands for, then the keys of each
// family, then the question whether a key is still as its set has it.
#include "terminals/keys/special_keys.h"

#include <iterator>

#include "base/byte.h"
#include "base/is_one_of.h"
#include "check/countries.h"
#include "check/general_data.h"
#include "terminals/keys/key_search.h"
#include "terminals/keys/keys.h"
#include "terminals/set_traits.h"
#include "translator/plan/numbering_plan.h"

namespace {

// The icons that are not simply a locked special key on every set.
enum : int {
    first_icon_under_line = 3,  // where a small multi-line set has a line
    transfer_icon = 13,
    outside_prefix_icon = 17,
    second_icon_under_line = 24,
    forward_icon = 25,
    unlocked_icon = 26,
};

// The lock is part of the stored type, so comparing two types also compares whether the keys are
// locked.
constexpr std::uint8_t locked_special_key = special_key + locked_key;
constexpr int forward_prefix = 0;  // in tab_poste_prefx

bool has_no_icons(int column) { return is_one_of(column, {5, 22, 25}); }
bool is_on_he_set(int icon) { return is_one_of(icon, {2, 14, 17}); }

// A small set with several lines needs some keys for them.
bool gives_keys_to_lines(const set_kind &set) {
    // When this holds, icons 3 and 24 become empty number keys and icon 13 keeps the transfer
    // function; otherwise 3 and 24 stay special keys.
    return (set.type == kwe_set || set.type == le_set) && set.multi_line && !DA_one_line;
}

set_kind kind_of(const zdpost_tel &zd, const ralpost &record) {
    // The generation bit comes from the record passed in, not from the station's own, so it must
    // be set there before any default is worked out.
    return {zd.typterm, zd.typterm_set, zd.postmultil, record.ralbit[third_generation_bit]};
}

int column_of(const set_kind &set) { return icon_typ(set.type, set.model, set.new_set); }

// Visits the icons that have a key in a column.
template <class Table, class Visit>
void for_each_icon(const Table &icons, int column, Visit visit) {
    // Icon 0 is visited too; only a key of 0 means that the icon is absent from this column.
    for (int icon = 0; icon <= icons.highest(); ++icon)
        if (const int key = icons[icon][column]; key != 0) visit(icon, key);
}

// Functions go on consecutive keys: eight of them from key 11 fill keys 11 to 18.
void set_locked_keys(ralpost *record, int first, std::initializer_list<int> functions) {
    for (int key = first; const int function : functions) set_special_key(record, key++, function, true);
}

}  // namespace

int cod_key(int icon) {
    // Pairs, because the icons with a function have gaps between them; icon 7, for one, falls
    // through to 0.
    constexpr struct {
        int icon, function;
    } functions[] = {{2, 9},  {3, 13},  {4, 11}, {5, 5},  {6, 15}, {13, 24}, {14, 21}, {15, 22},
                     {16, 6}, {17, 20}, {18, 2}, {19, 3}, {20, 4}, {24, 12}, {25, 49}, {26, 23}};
    for (const auto &known : functions)
        if (known.icon == icon) return known.function;
    return 0;
}

int cod_key_op(int icon) {
    // Here the icon is itself the index: icon 8 gives 9, and icons from 12 on give 0 although the
    // console table runs to 28.
    constexpr int functions[] = {2, 3, 4, 5, 15, 50, 51, 52, 9, 20, 21, 53};
    return icon >= 0 && icon < std::ssize(functions) ? functions[icon] : 0;
}

int icon_op_typ(typterm type, typterm model, bool new_set) {
    if (type == xj2_set) return model == xj2_3g_set && new_set ? 1 : 0;
    if (isJQ_DWM(type) || isJQ_DWM_IP(type)) return 2;
    if (isJQ_YDL(type)) return 3;
    return type == jq_qev_c_set ? 4 : 0;
}

// Starts from a locked special key with the icon's own function; the switch then changes only the
// icons that depend on the set or the country. An icon unknown to cod_key thus ends as a locked
// special key with function 0.
void defaultValueForSPK(int icon, std::uint8_t &type, typ_keyinfo &info, const set_kind &set) {
    constexpr int outside_prefix = 2;  // in tab_ext_prefx
    const auto dial = [&](const BTYRQ_abpqmcdu_TA1D &number) {
        type = number_key;
        info.nbdig = byte(compact(conv_mcdu_en_char(number).c_str(), info.numero));
    };
    type = locked_special_key;
    info.genrtou = byte(cod_key(icon));
    switch (icon) {
        case first_icon_under_line:
        case second_icon_under_line:
            if (gives_keys_to_lines(set)) dial({});
            break;
        case transfer_icon:
            // Function 24 stays in these three cases. Elsewhere a kwe_3g_set model gets function
            // 13, borrowed from icon 3, and other models get an empty number key.
            if (isJQ_LE_3G(set.model) || country == united_states || gives_keys_to_lines(set)) break;
            if (set.model == kwe_3g_set)
                info.genrtou = byte(cod_key(first_icon_under_line));
            else
                dial({});
            break;
        case outside_prefix_icon:
            // Only a kkwe_set departs from locked function 20: its 3G models have it unlocked, the
            // others dial the prefix instead.
            if (set.type != kkwe_set) break;
            if (isJQ_KKWE_3G(set.model))
                type = special_key;
            else
                dial(tab_ext_prefx[outside_prefix]);
            break;
        case forward_icon:
            // A kkwe_set keeps locked function 49. A new multi-line kwe_3g_set has transfer here,
            // and the remaining sets dial the forward prefix.
            if (set.type == kkwe_set) break;
            if (set.model == kwe_3g_set && set.new_set && set.multi_line)
                info.genrtou = transfer_function;
            else
                dial(tab_poste_prefx[forward_prefix]);
            break;
        case unlocked_icon:
            type = special_key;
            break;
    }
}

void iniKeyspkStation(ralpost *record, const set_kind &set) {
    // Columns 5, 22 and 25 are passed over whole, whatever the table holds for them.
    if (has_no_icons(column_of(set))) return;
    for_each_icon(tab_icon, column_of(set), [&](int icon, int key) {
        defaultValueForSPK(icon, record->typtou[key], record->infotou[key], set);
    });
}

void iniKeyspkStation_Y390(ralpost *record, typterm type) {
    for_each_icon(tab_icon, traits_of(type).icon, [&](int icon, int key) {
        set_special_key(record, key, cod_key(icon), true);
        // Runs after the special key is set, so on this icon the locked prefix replaces function
        // 49.
        if (icon == forward_icon) set_key_number(record, key, tab_poste_prefx[forward_prefix], true);
    });
    if (type == y390_set_with_screen) set_locked_keys(record, 9, {132});
    if (type == y390_set_with_modules) {
        constexpr int key_with_prefix = 18, prefix = 11;
        set_key_number(record, key_with_prefix, tab_poste_prefx[prefix], true);
        // The prefix sits on key 18, which puts function 29 on key 19.
        set_locked_keys(record, key_with_prefix + 1, {29});
    }
}

void init_he_icon_keys(ralpost *record) {
    constexpr int he_column = 4;
    for_each_icon(tab_icon, he_column, [&](int icon, int key) {
        // Of the icons in this column only 2, 14 and 17 are placed, with functions 9, 21 and 20;
        // keys of other icons stay as they were.
        if (is_on_he_set(icon)) set_special_key(record, key, cod_key(icon), true);
    });
}

void set_cordless_jq_keys(ralpost *record) { set_locked_keys(record, 11, {20, 24, 6, 9, 29, 132, 21, 33}); }

void iniKeyspkCordless(ralpost *record, typterm type) {
    // Cordless sets other than dect_set get locked special keys with function 0 on keys 11 to 18,
    // the same range that a dect_set fills with real functions.
    if (type != dect_set) return set_locked_keys(record, 11, {0, 0, 0, 0, 0, 0, 0, 0});
    // Keys 2, 3 and 4 take functions 12, 13 and 22; the keys from 11 on follow separately.
    for (int key = 2; const int function : {12, 13, 22}) set_special_key(record, key++, function);
    set_cordless_jq_keys(record);
}

void iniKeyspkOpe(ralpost *record, const zdpost_tel &zd) {
    const auto place = [record](int key, int function) {
        if (record->typtou.contains(key)) set_special_key(record, key, function, true);
    };
    const int column = icon_op_typ(zd.typterm, zd.typterm_set, record->ralbit[third_generation_bit]);
    for_each_icon(tab_icon_op, column, [&](int icon, int key) { place(key, cod_key_op(icon)); });

    constexpr int first_fixed_key = 30, last_fixed_key = 39;
    // Comes after the icons, so function 0 wins on any of keys 30 to 39 that an icon has also
    // claimed.
    if (isJQ_YDLorDWM(zd.typterm) || isJQ_DWM_IP(zd.typterm))
        for (int key = first_fixed_key; key <= last_fixed_key; ++key) place(key, 0);
}

// The first family that matches decides, so the order of the tests counts. A remote extension
// matches none and its record is left unchanged.
void set_default_special_keys(ralpost *record, const zdpost_tel &zd) {
    const typterm type = zd.typterm;
    if (isJQ_HE(type))
        init_he_icon_keys(record);
    else if (type == dect_set || isGAP(type))
        iniKeyspkCordless(record, type);
    else if (isY390Station(type))
        iniKeyspkStation_Y390(record, type);
    else if (!isRemoteExtension(type))
        iniKeyspkStation(record, kind_of(zd, *record));
}

void calcul_def_key(ralpost *record, int nulog) {
    if (!is_pt_rall_ok(nulog)) trap();
    const zdpost_tel &zd = station_of(nulog).zd;
    // The defaults read this bit from the target record, so it is copied from the station's own
    // first; otherwise the column would follow whatever the target held before.
    record->ralbit[third_generation_bit] = zd.pt_rall->ralbit.test(third_generation_bit);
    set_default_special_keys(record, zd);
}

bool cmpSPKStation(int type_1, int type_2, const typ_keyinfo &info_1, const typ_keyinfo &info_2) {
    // A locked and an unlocked special key differ already here, even with the same function.
    if (type_1 != type_2) return false;
    if (type_1 == number_key) return same_number(info_1, info_2);
    return (type_1 == special_key || type_1 == locked_special_key) && info_1.genrtou == info_2.genrtou;
}

bool isSPKStation(const zdpost_tel *zd, int key, const ralpost *record) {
    // Key 0 has to be refused early: the table uses 0 for icons without a key, and the search
    // below would take such an icon for a match.
    if (isQEVStation(zd->typterm) || key == 0) return false;
    const set_kind set = kind_of(*zd, *record);
    for (int icon = 0; icon <= tab_icon.highest(); ++icon) {
        // The first icon found on the key settles the answer, even if a later one names the same
        // key.
        if (tab_icon[icon][column_of(set)] != key) continue;
        std::uint8_t type = number_key;
        typ_keyinfo info{};
        // Works out the default afresh, by the same function that iniKeyspkStation uses to place
        // it, and compares that with the record; nothing is written to the record.
        defaultValueForSPK(icon, type, info, set);
        return cmpSPKStation(type, record->typtou[key], info, record->infotou[key]);
    }
    return false;
}

int key_common_hold_usa(typterm model) {
    if (country != united_states) return 0;
    if (isJQ_XJ2_3G(model)) return 11;
    if (isJQ_LE_3G(model)) return 12;
    if (isJQ_KWE_3G(model)) return 5;
    // Models outside the four 3G families are left to infoQEVKeyF1.
    return isJQ_KKWE_3G(model) ? 2 : infoQEVKeyF1(model);
}

int key_forward_usa(typterm model) {
    if (country != united_states || !isJQ_3G(model) || isJQ_KWE_3G(model)) return 0;
    // The model serves as type as well, and the set counts as new, because only 3G models get this
    // far. The result is 0 when the table gives the icon no key.
    return tab_icon[forward_icon][icon_typ(model, model, true)];
}

int key_transf_usa(typterm model) { return country == united_states ? infoQEVKeyF2(model) : 0; }

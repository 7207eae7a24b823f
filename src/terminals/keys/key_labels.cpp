/*
 * Decides which keys of a set may carry a name, and stores the name where that family of sets
 * keeps it. Two questions are kept apart: okMnemoKey goes by the position of the key,
 * isValidMnemoKey by its kind, that is by what it is programmed to do. updateMemMnemo asks neither
 * and uses the key as an index, so its caller has to ask first. The names hang on the station's
 * ralpost, in a different structure for each family.
 */
#include "terminals/keys/key_labels.h"

#include "base/byte.h"
#include "base/is_one_of.h"
#include "sql/quotes.h"
#include "terminals/handset.h"
#include "terminals/ip_phone.h"
#include "terminals/keys/keys.h"
#include "terminals/set_access.h"
#include "terminals/set_traits.h"

namespace {

// This family lists the kinds that have no label, the two below list those that have one. A kind
// that stands in none of the lists can therefore be named on an HE set but not on the others.
bool has_label_on_he_set(typ_key kind) { return !is_one_of(kind, {16, 17, 18, 19, 51, 52, 54}); }
bool has_label_on_qev_mobile(typ_key kind) { return is_one_of(kind, {7, 8, 12, 13, 23, 47, 48}); }
bool has_label_on_gap_handset(typ_key kind) { return is_one_of(kind, {11, 12, 13, 15, 47, 48}); }

bool has_keys(const poste_tel *station) { return station != nullptr && station->zd.pt_rall != nullptr; }

// The type byte alone does not tell the kind; genrtou is needed too. The caller must have checked
// has_keys, since the record is dereferenced at once.
typ_key kind_of_key(const poste_tel *station, int key) {
    const ralpost &record = *station->zd.pt_rall;
    return codMaoKeyType(record.typtou[key], record.infotou[key].genrtou);
}

constexpr int keys_below_display = 2;

// The keys that a set shows on its display.
constexpr int infoKeyVirtualQEV(typterm model) {
    return isQEVStationWithPhysiqKey(model) ? 72 : isQEV_MOBIL(model) ? 10 : 0;
}

bool name_key_on_display(const poste_tel *station, int key, const char *name) {
    ralpost *record = station->zd.pt_rall;
    if (record->pt_ral_qev == nullptr) return false;
    remanent_table<key_label> &labels = record->pt_ral_qev->key_labels;
    // The table is made when the first name arrives, so a set without names takes no memory for
    // it. Its size comes from the same function that bounds the key in okMnemoKey, which keeps the
    // index below within the table.
    if (labels.highest() < 1) {
        const int keys = infoMnemoKeyQEV(station->zd.typterm_set, record, find_ind_tab_jq_typ(station->neqt));
        if (!labels.allocate(1, keys)) return false;
    }
    const std::string text = translate_jq_qev_string_into_utf8(name);
    labels[key] = {text, byte(get_UTF8_language(text.c_str()))};
    return true;
}

bool name_key_of_handset(const poste_tel *station, int key, const char *name) {
    const ralpost_cordless *handset = station->zd.pt_rall->pt_ral_cordless;
    if (handset == nullptr) return false;
    if (is_a_drumol_pro(station->neqt)) {
        if (handset->drumol_pro_mem == nullptr) return false;
        handset->drumol_pro_mem->names[key] = name;
    } else if (is_a_vorp(station->neqt)) {
        if (handset->vorp_mem == nullptr) return false;
        handset->vorp_mem->key_labels[key] = name;
    }
    // A handset that is neither of the two gets here with nothing stored, which counts as success.
    // Failure means that the record or its memory for names is absent.
    return true;
}

}  // namespace

int infoMnemoKeyQEV(typterm model, ralpost *record, int jq_entry) {
    const int keys = infoKeyVirtualQEV(model);
    // The result is the highest key number, not just a count of names. A model with 72 keys on its
    // display and modules of 40 keys gives 72 + 40 + 2 = 114; without such modules it stays at 72.
    return presenceELAOM(record, jq_entry) ? keys + countMemoryNbKeyAOM(record, jq_entry) + keys_below_display
                                           : keys;
}

int infoMnemoKeyQEV(typterm model, const module_types &modules) {
    const int keys = infoKeyVirtualQEV(model);
    return presenceELAOM(modules) ? keys + countNbKeyAOM(modules) + keys_below_display : keys;
}

bool okMnemoKey(const poste_tel *station, int key) {
    return station != nullptr && okMnemoKey(station, key, station->zd.typterm_set);
}

bool okMnemoKey(const poste_tel *station, int key, typterm model) {
    if (!has_keys(station)) return false;
    if (isJQ_HE(model)) return key <= 32;
    if (model == gap_handset_behind_ip || isQEV_MOBIL(model)) return key <= 10;
    return infoQEVKeyF1(model) != 0 && key != infoQEVKeyF1(model) && key != infoQEVKeyF2(model) &&
           key <= infoMnemoKeyQEV(model, station->zd.pt_rall, find_ind_tab_jq_typ(station->neqt));
}

bool isValidMnemoKey(typterm model, typ_key kind) {
    if (isJQ_HE(model)) return has_label_on_he_set(kind);
    if (isQEV_MOBIL(model)) return has_label_on_qev_mobile(kind);
    if (model == gap_handset_behind_ip) return has_label_on_gap_handset(kind);
    return isMnemoQEV(model);
}

bool isValidMnemoKey(const poste_tel *station, int key) {
    return has_keys(station) && isValidMnemoKey(station->zd.typterm_set, kind_of_key(station, key));
}

bool isValidMnemo2Key(typ_key kind) { return is_one_of(kind, {12, 13, 47, 48}); }

bool isValidMnemo2Key(const poste_tel *station, int key) {
    return has_keys(station) && isValidMnemo2Key(kind_of_key(station, key));
}

std::string buildMnemo(std::string_view name) { return conv_quotes(string14(name)); }

bool isAOMELKey(const poste_tel *station, int key) {
    if (!has_keys(station)) return false;
    const typterm model = station->zd.typterm_set;
    // With 72 keys on the display the modules begin behind key 74, so 40 module keys are 75 to
    // 114. Without modules that show names the upper bound is 72 and no key passes.
    const int before_modules = infoKeyVirtualQEV(model) + keys_below_display;
    return isQEVStation(model) && key > before_modules &&
           key <= infoMnemoKeyQEV(model, station->zd.pt_rall, find_ind_tab_jq_typ(station->neqt));
}

int sizeMnemoKey(const poste_tel *station, int key) {
    constexpr int wide = 14, narrow = 6;
    const typterm model = station->zd.typterm_set;
    if (model == gap_handset_behind_ip) return is_a_vorp(station->neqt) ? wide : narrow;
    // infoQEVKeyF1 gives 0 for a model without these keys; testing that first keeps a key number
    // of 0 from matching.
    const bool below_display =
        infoQEVKeyF1(model) != 0 && (key == infoQEVKeyF1(model) || key == infoQEVKeyF2(model));
    return okMnemoStation(model) && !below_display ? wide : 0;
}

bool updateMemMnemo(const poste_tel *station, int key, const char *name) {
    if (!has_keys(station)) return false;
    const typterm model = station->zd.typterm_set;
    if (isMnemoQEV(model)) return name_key_on_display(station, key, name);
    if (model == gap_handset_behind_ip) return name_key_of_handset(station, key, name);
    // Unlike the table for displays, this block is not made on demand: without it the name is
    // refused, and load_label reports that.
    ral_names *names = station->zd.pt_rall->pt_ral_names;
    if (!isJQ_HE(model) || names == nullptr) return false;
    names->lines[key] = name;
    return true;
}

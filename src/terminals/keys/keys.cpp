/*
 * Counts the keys of a set and its modules, creates them and writes what they do. alloc_keys must
 * come first, as the setters write straight into its two tables. A number can then be put through
 * the translator, whose result goes to trad_toucpfx: is_key_pfx only asks, while fill_key_pfx
 * passes the flag for an update.
 */
#include "terminals/keys/keys.h"

#include "base/byte.h"
#include "features/calls/prefix_keys.h"
#include "terminals/set_access.h"
#include "terminals/stations/sub_devices.h"
#include "translator/translators.h"

namespace {

template <class Action>
void for_each_module(ralpost *record, int jq_entry, Action action) {
    // All three places are asked and empty ones passed over, so a gap between modules does not end
    // the count.
    for (const typ_device place : {device_aom_1, device_aom_2, device_aom_3})
        if (info_subdev(record, jq_entry, place) != no_device)
            action(typ_aom_subdev(record, jq_entry, place));
}

}  // namespace

int countMemoryNbKeyAOM(ralpost *record, int jq_entry) {
    int keys = 0;
    for_each_module(record, jq_entry, [&](int module) { keys += infoKeyNumber(module); });
    return keys;
}

bool presenceELAOM(ralpost *record, int jq_entry) {
    bool present = false;
    for_each_module(record, jq_entry, [&](int module) { present |= module == aom_electronic_labels; });
    return present;
}

bool alloc_keys(ralpost *record, int count) {
    static_assert(number_key == 0);  // so that new keys need no filling
    record->pt_keycei = nullptr;
    record->keys_in_use = 0;
    return record->typtou.allocate(1, count) && record->infotou.allocate(1, count);
}

void set_key_number(ralpost *record, int key, const BTYRQ_abpqmcdu_TA1D &number, bool locked) {
    set_key_number(record, key, conv_mcdu_en_char(number).c_str(), locked);
}

void set_key_number(ralpost *record, int key, const char *number, bool locked, int type) {
    // The lock is added to the type, so the type must come without it: a locked number key is 0 +
    // locked_key.
    record->typtou[key] = byte(type + (locked ? locked_key : 0));
    typ_keyinfo &info = record->infotou[key];
    // The digits are packed, so their count is kept beside them; depact needs it to read them
    // back.
    info.nbdig = byte(compact(number, info.numero));
}

void set_special_key(ralpost *record, int key, int function, bool locked) {
    record->typtou[key] = locked ? special_key + locked_key : special_key;
    record->infotou[key].genrtou = byte(function);
}

namespace {

// Translates the digits one by one until they designate something.
bool translate_key(poste_tel *station, int key, const BTYRQ_numunpack_TA1D &number, bool update) {
    const int length = number.length();
    // The status carries the translation from one digit to the next, so each number starts with a
    // new one.
    c_Tsl_Tsl_Status status;
    int used = 0;
    do {
        status = Tsl->Tsl_CH_Digit(status, static_cast<e_Digit_Enum>(number.digits[used++]));
    } while (status.state == tsl_partial && used < length);
    // The loop may end before the number does, hence both the digits used and the whole length go
    // along.
    return trad_toucpfx(status, *station, key, used, update, update, length);
}

}  // namespace

bool is_key_pfx(poste_tel *station, int key, const char *number) {
    return translate_key(station, key, ToNumunpack(number), false);
}

bool fill_key_pfx(poste_tel *station, int key) {
    const typ_keyinfo &info = station->zd.pt_rall->infotou[key];
    return translate_key(station, key, depact(info.numero, info.nbdig), true);
}

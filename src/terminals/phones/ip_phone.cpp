/*
 * Builds, copies and frees the records of IP phones, whose optional parts hang on pointers and
 * tables. createRemanent makes the parts that the type calls for and gives either a whole phone or
 * null. deleteRemanent frees the parts before the phone and also takes half-built ones. Copying
 * from another phone touches settings only, so each keeps its own parts.
 */
#include "terminals/ip_phone.h"

#include <algorithm>

#include "base/settings.h"
#include "terminals/set_traits.h"

namespace {

// True also when nothing is wanted; part is then left as it is.
template <class Part>
bool make_if(bool wanted, Part *&part) {
    if (wanted) part = newtel<Part>();
    return !wanted || part != nullptr;
}

// A count below 1 is a success without a table, for types that have no such keys.
template <class Entry>
bool make_entries(remanent_table<Entry> &table, int count) {
    return count < 1 || table.allocate(1, count);
}

}  // namespace

Bluetooth::Bluetooth() {
    const string40 code = default_bluetooth_code.value();
    for (device &place : in_use) place.code = code;
    for (device &place : found) place.code = code;
}

QevAudioPar *QevAudioPar::createRemanentQevAudioPar() {
    auto *audio = newtel<QevAudioPar>();
    if (audio != nullptr && make_if(true, audio->bluetooth)) return audio;
    freetel(audio);
    return nullptr;
}

void QevAudioPar::deleteRemanentQevAudioPar(QevAudioPar *audio) {
    if (audio != nullptr) freetel(audio->bluetooth);
    freetel(audio);
}

// Assigns the settings base alone, so the bluetooth pointer survives.
QevAudioPar &QevAudioPar::operator=(const t_qev_audio_parameters &message) {
    static_cast<qev_audio_settings &>(*this) = message.settings;
    return *this;
}

ralpost_qev *ralpost_qev::createRemanent(typterm type) {
    auto *phone = newtel<ralpost_qev>();
    // The chain stops at the first part that cannot be made, and deleteRemanent then frees what
    // exists.
    const bool whole = phone != nullptr && make_entries(phone->soft_keys, MaxTouSoftkey(type)) &&
                       make_entries(phone->displayed_soft_keys, MaxDisplaySoftkey(type)) &&
                       make_if(isQEV_C_Color(type), phone->audio.bluetooth) &&
                       make_if(isQEV_MOBIL(type), phone->mobile) && make_if(isSIPExtension(type), phone->sip);
    if (!whole) {
        deleteRemanent(phone);
        return nullptr;
    }
    std::fill(phone->soft_keys.begin(), phone->soft_keys.end(), unused_soft_key);
    return phone;
}

void ralpost_qev::deleteRemanent(ralpost_qev *phone) {
    if (phone == nullptr) return;
    freetel(phone->key_labels.begin());
    freetel(phone->directory_labels.begin());
    freetel(phone->soft_keys.begin());
    freetel(phone->displayed_soft_keys.begin());
    freetel(phone->audio.bluetooth);
    freetel(phone->mobile);
    freetel(phone->sip);
    freetel(phone);
}

void ralpost_qev::copyParametersQev(const ralpost_qev *from) {
    static_cast<phone_parameters &>(*this) = *from;
    static_cast<qev_audio_settings &>(audio) = from->audio;
}

void ralpost_qev::reAllocLabelAomVirtual(int count) {
    remanent_table<key_label> resized;
    // Nothing changes for a count below 1, a phone without labels or a failed allocation. Going
    // from 2 labels to 4 copies both; going from 4 to 1 copies only the first.
    if (count < 1 || key_labels.highest() < 1 || !resized.allocate(1, count)) return;
    std::copy_n(key_labels.begin(), std::min(count, key_labels.highest()), resized.begin());
    freetel(key_labels.begin());
    key_labels = resized;
}

/*
 * Translates between stations and the image of a subscriber that the management edits. The option
 * functions all run over one table of bit pairs, so they agree on which bits are managed and leave
 * the others alone. The copy functions take settings from a main set and report by their result
 * whether it had the part they need.
 */
#include "terminals/stations/subscriber_image.h"

#include "base/byte.h"
#include "base/trace.h"
#include "check/general_data.h"
#include "terminals/station_parts.h"

namespace {

// A new pair here reaches every function below. The managed number must stay under 32, or the
// bitset throws.
constexpr struct { int managed, handled; } ralpostBitTable[] = {{0, 0}, {1, 1}, {2, 2}, {3, 3}};

void copy_sip_tls(zdpost_tel *set, const zdpost_tel *main, tbMarkAttribut *marks) {
    set->sip_tls = main->sip_tls;
    if (marks != nullptr) marks->set(attribute_sip_tls);
}

}  // namespace

int MAOtoCHralpostbit(int bit) {
    for (const auto &option : ralpostBitTable)
        if (option.managed == bit) return option.handled;
    return -1;
}

int CHtoMAOralpostbit(int bit) {
    for (const auto &option : ralpostBitTable)
        if (option.handled == bit) return option.managed;
    return -1;
}

void resetMAOralpostbit(t_maoRalpost_bit *options) { getMAOralpostbit(options, nullptr); }

void getMAOralpostbit(t_maoRalpost_bit *options, const ralpost *record) {
    for (const auto &option : ralpostBitTable)
        options->set(option.managed, record != nullptr && record->ralbit[option.handled]);
}

// Only bits in the table are written: bits 0 to 3 follow the options, and bit 4 of ralbit keeps
// its value.
void setCHralpostbit(ralpost *record, const t_maoRalpost_bit *options) {
    if (record == nullptr) return;
    for (const auto &option : ralpostBitTable) record->ralbit[option.handled] = options->test(option.managed);
}

// The whole image is cleared first, so the defaults have to be set after that.
void fill_def_subscri(TypeSubscri *image) {
    *image = {};
    image->typterm = digital_station;
    image->neqt = -1;
    fill_def_station(&image->zd);
    image->node = byte(site_noeud);
    image->address = {nowhere, nowhere, 0, nowhere};
    image->ext_gw = -1;
}

bool copyQEVParametersFromMainSet(TypeSubscri *image, const zdpost_tel *main) {
    const ralpost_qev *phone = phone_part(main);
    if (phone == nullptr) return false;
    image->ip_phone = {phone->AppliCosId, phone->PhoneCosId};
    return true;
}

// The TLS setting is copied and marked before the SIP part is looked up, so it reaches the set
// even when the result is false.
bool copyGrinduParametersFromMainSet(TypeSubscri *image, zdpost_tel *set, const zdpost_tel *main,
                                     tbMarkAttribut *marks) {
    copy_sip_tls(set, main, marks);
    const ralpost_qev *phone = phone_part(main);
    if (phone == nullptr || phone->sip == nullptr) return false;
    image->sip_phone_class = phone->sip->PhoneCosId;
    return true;
}

// As above, false concerns the gateway alone; the TLS setting has been taken over by then.
bool copySipDeviceParametersFromMainSet(TypeSubscri *image, zdpost_tel *set, const zdpost_tel *main,
                                        tbMarkAttribut *marks) {
    Trace("copySipDeviceParametersFromMainSet(..)");
    copy_sip_tls(set, main, marks);
    if (main->pt_sip_device == nullptr) return false;
    image->ext_gw = main->pt_sip_device->ext_gw;
    if (marks != nullptr) marks->set(attribute_gateway);
    return true;
}

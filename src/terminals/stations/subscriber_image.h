// A subscriber as the management shows and edits him: his station, and what belongs to him but is kept
// elsewhere once the station exists.
#pragma once

#include <bitset>
#include <optional>

#include "terminals/ralpost.h"
#include "terminals/stations/station_management.h"

// The options of a set that the management edits: some bits of `ralbit`, in a numbering of its own.
using t_maoRalpost_bit = std::bitset<32>;
int MAOtoCHralpostbit(int bit);  // -1 for a bit that is not among them

// Asked by the running exchange.
int CHtoMAOralpostbit(int bit);

// Each touches these options alone. Without a record all read as off, and none is written.
void resetMAOralpostbit(t_maoRalpost_bit *options);
void getMAOralpostbit(t_maoRalpost_bit *options, const ralpost *record);
void setCHralpostbit(ralpost *record, const t_maoRalpost_bit *options);

struct TypeSubscri : poste_tel {
    std::uint8_t node;
    physical_address address;

    struct names {
        base_string<63> name, first_name, utf8_name, utf8_first_name;
    } phone_book;
    struct private_calls {
        BTYRQ_numunpack_TA1D pin;
        std::bitset<20> profiles;  // of privCallProfiles
    } private_calling;
    struct sip_url {
        base_string<255> user, domain;
    } url;

    t_maoRalpost_bit options, former_options;
    tbMarkAttribut modified;

    // Of the families that have them.
    struct phone_classes {
        std::uint8_t AppliCosId, PhoneCosId;
    };
    std::optional<phone_classes> ip_phone;
    std::optional<std::uint8_t> sip_phone_class;  // in p_grindu_phone_cos
    std::int16_t ext_gw;                          // gateway of an external station, -1 none
};

// A new subscriber: a digital set of this node that is nowhere yet.
void fill_def_subscri(TypeSubscri *image);
inline void fill_default_name(TypeSubscri *image) { image->phone_book = {}; }
inline void fill_def_subscri_private_calling(TypeSubscri *image) { image->private_calling = {}; }
inline void fill_def_url_sip(TypeSubscri *image) { image->url = {}; }

// What a second set of these families takes over from the user's main set. A part that the main set lacks
// leaves the image as it is, and is false.
constexpr int attribute_sip_tls = 158, attribute_gateway = 159;  // in tbMarkAttribut
bool copyQEVParametersFromMainSet(TypeSubscri *image, const zdpost_tel *main);
bool copyGrinduParametersFromMainSet(TypeSubscri *image, zdpost_tel *set, const zdpost_tel *main,
                                     tbMarkAttribut *marks = nullptr);
bool copySipDeviceParametersFromMainSet(TypeSubscri *image, zdpost_tel *set, const zdpost_tel *main,
                                        tbMarkAttribut *marks = nullptr);

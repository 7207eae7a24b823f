// The part that a station of the QEV families has, IP phones and SIP extensions included.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/network_address.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "terminals/type.h"

// The audio settings that the management and the user choose: the columns of QEV_PARAM.
struct qev_audio_settings {
    std::uint8_t SilentMode = 0, ProgressMode = 0, NbBeepRing = 0;
    std::uint8_t ExternRing = 4, BossRing = 4, PriorityRing = 4;
    std::uint8_t JackDevice = 0, UsbDevice = 0;
};

// The message that carries the audio settings of a set.
struct t_qev_audio_parameters {
    std::uint8_t header[8] = {};
    qev_audio_settings settings;
};

// The devices that a set may be paired with. Each place starts with the setting default_bluetooth_code.
struct Bluetooth {
    struct device {
        string40 name, address, code;
    };
    device in_use[2], found[9];

    Bluetooth();
};

// How a set sounds.
struct QevAudioPar : qev_audio_settings {
    std::uint8_t loudspeaker_level = 1, hands_free_level = 1;
    Bluetooth *bluetooth = nullptr;  // owned; null where the set has none

    // A block of its own, with Bluetooth, for an attendant's set. Null without memory.
    static QevAudioPar *createRemanentQevAudioPar();

    // Asked by the running exchange.
    static void deleteRemanentQevAudioPar(QevAudioPar *audio);
    // Takes the chosen settings of the message; levels and Bluetooth devices stay.
    QevAudioPar &operator=(const t_qev_audio_parameters &message);
};

// What only a mobile set has.
struct QevKosuRall {
    t_MAC_Address address;
    std::uint8_t ReferenceKOSU = 0;  // its model, 0 to 7
};

// What only a SIP extension has.
struct GrinduRall {
    std::uint8_t PhoneCosId = 0;  // its class in p_grindu_phone_cos
};

// What the user has chosen, besides the audio settings.
struct phone_parameters {
    std::uint8_t AppliCosId = 0, PhoneCosId = 0, DefHomePage = 2, DefaultIME = 0;
    string6 AppliId;                         // application that its key starts, by its key in qev_app
    BTYRQ_abpqmcdu_TA1D associated_console;  // J356 IP console that the set serves
    bool user_option = false;                // read by the running exchange alone
};

// The name of a key on the set's display, and the script that it needs.
struct key_label {
    string14 text;
    std::uint8_t language;
};

constexpr std::uint8_t unused_soft_key = 0xFF;

// What a displayed soft key remembers.
struct s_qev_mem_sfk {
    std::uint8_t memory[2] = {unused_soft_key, unused_soft_key};
};

// A file that the set has taken from the exchange.
struct phone_file {
    base_string<23> name;
    base_string<8> version;
};

// Owns its tables and the parts that it points to. The tables count from 1.
struct ralpost_qev : phone_parameters {
    QevAudioPar audio;                                  // with Bluetooth on the colour sets
    QevKosuRall *mobile = nullptr;                      // mobile sets only
    GrinduRall *sip = nullptr;                          // SIP extensions only
    remanent_table<std::uint8_t> soft_keys;             // their states
    remanent_table<s_qev_mem_sfk> displayed_soft_keys;  // empty where the set displays none
    remanent_table<string18> directory_labels;          // of the keys with a number
    remanent_table<key_label> key_labels;               // of the virtual modules; empty until a key gets one
    phone_file customisation, localisation;

    // The whole part for a set of this type; null without memory, and nothing is kept then.
    static ralpost_qev *createRemanent(typterm type);
    static void deleteRemanent(ralpost_qev *phone);

    // Asked by the running exchange.

    // Takes what the user of another set has chosen. Keys, labels, levels and files stay.
    void copyParametersQev(const ralpost_qev *from);

    // Gives key_labels another length and keeps the labels that fit. Without memory, without labels or for a
    // count below 1 nothing changes.
    void reAllocLabelAomVirtual(int count);
};

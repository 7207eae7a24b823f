// The part that a station of the QEV families has, IP phones and SIP extensions included.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "terminals/type.h"

// How the set sounds. Modes, ring levels and devices are those of the management.
struct QevAudioPar {
    std::uint8_t SilentMode = 0, ProgressMode = 0, NbBeepRing = 0;
    std::uint8_t ExternRing = 4, BossRing = 4, PriorityRing = 4;
    std::uint8_t JackDevice = 0, UsbDevice = 0;
    std::uint8_t loudspeaker_level = 1, hands_free_level = 1;
};

// What the user has chosen; another set gets it by assignment.
struct phone_parameters {
    std::uint8_t AppliCosId = 0, PhoneCosId = 0, DefHomePage = 2, DefaultIME = 0;
    string6 AppliId;  // application that its key starts, by its key in the table of applications
    QevAudioPar audio;
    BTYRQ_abpqmcdu_TA1D associated_console;  // J356 IP console that the set serves
};

// The name of a key on the set's display, and the script that it needs.
struct key_label {
    string14 text;
    std::uint8_t language;
};

// A file that the set has taken from the exchange.
struct phone_file {
    base_string<23> name;
    base_string<8> version;
};

struct ralpost_qev : phone_parameters {
    std::uint8_t GrinduCosId = 0;               // class of service of a SIP extension
    std::uint8_t ReferenceKOSU = 0;             // model of a mobile set
    remanent_table<string18> directory_labels;  // of the keys with a number, from 1 on
    remanent_table<key_label> key_labels;       // empty until a key gets one
    phone_file customisation, localisation;
};

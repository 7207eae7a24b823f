// A station of the exchange: a telephone set, an attendant's position, a data terminal, a guest of a hotel
// room. ptdopost has it under its logical number.
#pragma once

#include <cstdint>

#include "hardware/equipment.h"
#include "terminals/stations.h"

struct typ_spe_ag;

// The `typterm` of a station's header: its class.
enum station_class : std::uint8_t { voice_mail_port = 30, s0_station = 67 };

// What a station does in call distribution.
enum typ_ACDTyp : std::uint8_t { acd_none, acd_professional, acd_agent, acd_supervisor, acd_voice_server };

struct zdpost_tel {
    std::uint8_t typterm_set;  // terminal type as configured
    std::uint8_t typ_acd;      // typ_ACDTyp
    std::uint8_t role;         // 1 assistant, 2 main set of a pair, 4 no calls at night, 5 supervises
    std::uint8_t tituvolr;     // voice-mail server, 255 none
    bool postmultil;           // multi-line set
    bool renvoi_nuit;          // takes the general ringing of the night
    typ_spe_ag *pt_acd;        // null for who takes no part in call distribution
};

struct poste_tel : terminaison {
    zdpost_tel zd;
};

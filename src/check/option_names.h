// The system options that call handling asks for by name. Each is asked like a function: `Page()`.
#pragma once

#include "check/system_options.h"

struct named_option {
    int instance;
    int operator()() const { return systemOption[instance]; }  // 0: not set
};
struct named_switch {
    int instance;
    bool operator()() const { return systemOption[instance] != 0; }
};

inline constexpr named_switch centrex{14};  // several companies share the exchange
inline constexpr named_option Page{15};
inline constexpr named_option Send_connected{16};
inline constexpr named_option sad_de_service{17};
inline constexpr named_option valmuto7{35};
inline constexpr named_option hotel_mode{41};    // whether the room or the guest stands for a call, 1 to 13
inline constexpr named_option wakeup_lists{55};  // how many are in use
inline constexpr named_option version_oas{82};
inline constexpr named_switch consultation_without_menu{87};
inline constexpr named_option add_on_conf_bip{102};                   // a tone when a party joins
inline constexpr named_option remote_add_on_conference_circuit{104};  // circuits of other nodes may be taken
inline constexpr named_option yrd_flux_separation{125};
inline constexpr named_option yrd_muted_channels{126};
inline constexpr named_option version_avec_sn{168};
inline constexpr named_option join_call_conference_option{169};
inline constexpr named_option prec_on_t1_option{172};
inline constexpr named_switch exploitations_militaires_France{175};
inline constexpr named_option call_announcement_idle_option{182};
inline constexpr named_switch application_hides_unanswered_calls{455};

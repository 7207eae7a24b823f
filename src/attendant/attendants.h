// The attendants' consoles by their number. Each is a station too, which tabneph has under its equipment.
#pragma once

#include <array>
#include <cstdint>

#include "attendant/call_distribution.h"
#include "base/text.h"

struct poste_tel;
struct QevAudioPar;

// The management programs the keys up to 116; the three behind them follow from those.
constexpr int last_programmed_key = 116, last_console_key = 119;

// What a key that takes calls serves.
struct key_record {
    // In one word: the consoles of a large exchange have millions.
    struct served_file {
        std::int32_t file : 31;  // in tb_file_distri
        bool new_level : 1;      // its priority is not that of the file before it
    };
    std::array<std::uint8_t, 6> call_counters{};  // calls that wait on the key
    remanent_table<served_file> files;            // from 1 to `count`, by priority
    int count = 0;
};

// The soft keys of the console's application on a PC.
struct ralope_qdw {
    remanent_table<std::uint8_t> sfk_tab1, sfk_tab2;
};

struct att_console {
    string16 name;
    poste_tel *station = nullptr;
    std::int32_t neqt = -1;  // equipment number
    std::uint8_t state = 0;  // 0 and 1: it is free

    remanent_table<std::uint8_t> soft_keys;                   // 255: shows nothing
    bounded_array<key_record *, 1, last_console_key> keys{};  // null: the key takes no calls
    bounded_array<string16, 1, last_programmed_key> key_labels{};

    struct call_type {
        std::uint8_t key = 0;  // that serves it, 0 none
        call_files files{};
    };
    bounded_array<call_type, 0, console_call_types - 1> call_type_files{};
    std::int16_t file_block = -1;  // in tb_file_distri, -1 until it has one
    bool calls_on_keys = false;    // a programmed key serves the calls of type 13

    std::array<std::uint8_t, 2> ringing{};
    std::uint8_t tone_monitoring = 0, auto_withdraw = 0, inter_soc_call = 0;
    std::int16_t VIP_feature = 0;
    std::uint8_t VIP_feature_type = 0;
    bool sup_services = false, suu_secret_code = false;
    std::uint32_t autoriac = 0, avecode = 0;  // services that it may use, and those that ask for the code

    bool with_qdw = false;            // the application on a PC runs
    std::array<bool, 3> qdw_lists{};  // its lists of waiting calls are shown
    ralope_qdw *qdw = nullptr;

    // Of consoles on the IP network.
    QevAudioPar *audio = nullptr;
    BTYRQ_abpqmcdu_TA1D Associated_Set;  // the IP phone through which it speaks
    std::uint8_t association_state = 0;  // 0: that phone is not in its use
};
inline bounded_array<att_console *, 0, max_consoles - 1> tabopc;  // null: no such console

inline bool ope_existe_localement(int console) { return record_at(tabopc, console) != nullptr; }

// How it rings: `ring_delay` is 0 to 3, any other changes nothing.
void set_att_ringing(int console, int ring_delay);

// Asked by the running exchange.

// The console has a row in CDT, be it on this node or on another.
inline bool ope_existe(int console) {
    return tabopc.contains(console) && tb_distri_cdt.contains(console) && tb_distri_cdt[console].has_row();
}

// Of a console that must exist: for any other they report incident 1300 and trap.
int get_ope_neqt(int console);
bool is_ope_with_qdw(int console);
bool exist_call_on_bouton(int console, int key);  // a call waits on the key

// Whether a console on the IP network is free. False for one that there is not.
bool isFreeStateJ356_IP(int console);

// What the exchange knows of every country without asking the database: its name, its tones, and the
// languages of the voice guides.
#pragma once

#include <cstdint>
#include <span>

#include "base/remanent_table.h"
#include "check/countries.h"
#include "check/timers.h"

// An element of a tone: a signal and how long it lasts, 0 for ever. Elements with tone number 0 continue the
// tone before them.
struct tone_struct {
    std::int16_t n_tona, n_it, teta;
};

struct TableMngr {
    // By country number: two letters, a blank and the name; empty for a number out of use.
    static const bounded_array<const char *, 0, number_of_countries - 1> ct;
    // By language number; null for one without guides.
    static const bounded_array<const char *, 0, 59> lg;

    static constexpr int max_number_of_countries() { return ct.highest() + 1; }
    static bool is_country_implemented(int country);
    static std::span<const tone_struct> get_tone_table(int country);  // empty when there is none

    // Asked by the running exchange.
    static bool is_language_implemented(int language);
};

enum guide_type : std::uint8_t {
    guide_on_board = 1,
    dynamic_guide = 2,  // composed of messages while it plays: dyn_guide says of which
    two_message_guide = 4,
    language_guide = 5,  // a message for each language
    guide_not_set = 6,
    guide_is_tone = 7,
};
enum dynamic_guide_kind : std::uint8_t { tells_waiting_time = 2, tells_position = 4, tells_digits = 5 };

struct guide_list;

// What is played for a guide number: a voice guide, or an element of a tone.
struct guide_entry {
    std::uint8_t type, type_as_read;
    std::uint8_t start_at_beg;
    std::int16_t backup_tone;
    std::int16_t spare_word;
    std::uint8_t spare_byte;

    // Of a tone.
    tone_struct tone;
    std::int16_t next;  // the guide number of the tone's next element, 0 for none

    // Of a voice guide, each for some types only.
    bounded_array<std::int16_t, 1, 8> flash_msg;
    std::uint8_t vg_classes;  // bit k: class k
    std::uint8_t dyn_guide, nb_loop;
    std::int32_t neqt;
    guide_list *list;  // of a language guide or a dynamic one: features/guides/voice_guides.h
};
inline bounded_array<guide_entry, 0, 2257> guide_tbl;

// The tones and timers of one country, when the exchange serves several.
struct country_parameters {
    bounded_array<guide_entry, 0, 270> tones;
    bounded_array<guide_entry, 2001, 2257> links;  // continue the tones
    BTYRQ_tbtempo_TA1D timers;
};
inline remanent_table<country_parameters> pt_param_country;

void init_default_guide(guide_entry &guide);
void init_default_guide_tbl();
void init_multi_country(int country);

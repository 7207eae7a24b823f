// What callers hear by its guide number: the voice guides and the elements of the tones.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// An element of a tone: a signal and how long it lasts, 0 for ever. Elements with tone number 0 continue the
// tone before them.
struct tone_struct {
    std::int16_t n_tona, n_it, teta;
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

void init_default_guide(guide_entry &guide);
void init_default_guide_tbl();  // every guide

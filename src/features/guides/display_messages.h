// Texts that the management has programmed in place of those that sets show.
#pragma once

#include <cstdint>

#include "base/text.h"

// A text as it was before it was replaced.
struct saved_message {
    saved_message *next;
    std::int16_t msg_type, msg_num, complete;
    base_string<40> text;
    bool flag;
};
inline saved_message *r_msgdef;  // the newest first

// Puts a text in front of r_msgdef; a lack of memory is reported.
void insert_msg(int msg_type, int msg_num, int complete, const base_string<40> &text, bool flag);

// Step: reads PPRG_MSG, puts its texts into the display texts and the former ones into r_msgdef.
void ini_pprg_msg();

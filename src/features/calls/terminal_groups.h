// What the place and the type of a terminal say of it: the board of an older rack that has it, whether its
// board detects the calling line, whether it has a display.
#pragma once

#include "base/is_one_of.h"
#include "hardware/carried_racks.h"
#include "terminals/type.h"

// A terminal behind a container. Each board of the carried rack has a group of the container's terminals.
struct terminal_group {
    int crystal = 0, coupler = 0;    // of the container
    int type = carried_board::none;  // code of the board
    int group = 0;                   // position of the board
    int rank = 0;                    // of the terminal on it; 0 in racks whose groups are fixed
};
terminal_group autorisation(int neqt);

// How a board detects the calling line; 0 when it does not, or is not there.
int clip_active_on_board(int crystal, int coupler);
int clip_on_board(int neqt);
int clip_active_on_board(int neqt);  // 0 too while the board has suspended it

// Sets with a display, by their type as handled. Some have one only `with_display`.
constexpr bool us_term_visu(typterm type) { return type == 37; }
constexpr bool is_a_sou_term_qev(typterm type) { return is_one_of(type, {147, 149, 151, 155, 159}); }
constexpr bool jq_visu(typterm type, bool with_display) {
    return is_a_sou_term_qev(type) || is_one_of(type, {74, 76, 77, 95}) ||
           (with_display && is_one_of(type, {75, 115, 145}));
}
constexpr bool pn_visu(typterm type, bool with_display) {
    return us_term_visu(type) || jq_visu(type, with_display) || isJQ_HE(type);
}

// The menus of the attendants' console on a PC, in the order in which it shows them.
#pragma once

#include <cstdint>

struct t_qdw_menu_guide {
    std::int16_t menu, parent;  // parent 0: the top; menu 255: a window without a menu
    std::int16_t window;        // that it opens, 0 for one that only has menus below it
    std::int16_t service;
    std::int16_t text_type, text_index;  // its name among the display texts
    std::int16_t values[2];              // -1 none
    bool flag_2;                         // set for the menus that have others below them
    bool flag_1 = false;
    std::uint8_t fixed_flags[4] = {1, 1, 0, 1};
};

// clang-format off
inline constexpr t_qdw_menu_guide tab_menu_guide[] = {
    {  1,  0,  1, 0, 156,  52, {-1, -1}, true},
    {  2,  1,  2, 0, 229,  15, {-1, -1}, false},
    {  3,  1,  3, 0, 229,  16, {-1, -1}, false},
    { 41,  1, 43, 0, 229, 102, {-1, -1}, false},
    {  4,  1,  0, 0, 229,  17, {-1, -1}, true},
    {  5,  4,  4, 0,   2,  17, {-1, -1}, false},
    {  6,  4,  5, 0, 229,  20, {-1, -1}, false},
    {  7,  1,  6, 0, 229,  21, {-1, -1}, false},
    {  8,  0,  7, 1, 156, 106, {14, 19}, true},
    {  9,  8,  0, 1, 229,   6, {14, -1}, true},
    { 10,  9,  8, 1, 229,   7, {14, -1}, false},
    { 11,  9, 10, 1, 229,   8, {14, -1}, false},
    { 12,  9,  0, 1, 229,   9, {14, -1}, true},
    { 13, 12, 11, 1, 229,  10, {14, -1}, false},
    { 14, 12, 12, 1, 229,  22, {14, -1}, false},
    { 15, 12, 13, 1, 229,  23, {14, -1}, false},
    { 16, 12, 14, 1, 229,  11, {14, -1}, false},
    { 17,  8,  0, 1, 229,  12, {19, -1}, true},
    { 18, 17, 15, 1, 229,  13, {19, -1}, false},
    { 19, 17, 16, 1, 229,  14, {19, -1}, false},
    { 20,  8,  0, 1, 229,  73, {-1, -1}, true},
    { 21, 20, 17, 1, 229,  74, { 1, 22}, false},
    { 22, 20, 18, 1, 229,  75, {-1, -1}, false},
    { 36,  8, 36, 1, 174, 141, {10, 11}, false},
    { 38,  8,  8, 1, 229,  81, {20, -1}, false},
    { 23,  8, 19, 1, 112, 136, {28, -1}, true},
    { 24, 23, 20, 1, 112, 215, {28, -1}, false},
    { 25, 23, 21, 1, 112, 134, {28, -1}, false},
    { 26, 23, 22, 1, 230,  17, {28, 30}, false},
    { 27, 23, 23, 1, 171, 158, {28, -1}, false},
    { 28, 23, 24, 1, 171, 159, {28, -1}, false},
    { 29, 23, 24, 1, 229,  93, {28, -1}, false},
    { 30, 23, 25, 1, 171, 157, {28, -1}, false},
    { 31,  0, 29, 2, 231,   9, {17, 16}, true},
    { 32, 31, 30, 2, 229,  45, {17, -1}, false},
    { 33, 31, 31, 2, 229,  48, {16, -1}, false},
    { 34, 31, 32, 2, 229,  46, {18, -1}, false},
    { 35,  0, 35, 3, 229,  64, {15, -1}, false},
    {255,  0, 37, 4,   2,  38, {-1, -1}, false},
    {255,  0, 41, 4,   2,  38, {-1, -1}, false},
    {255,  0, 42, 5,   2,  38, {-1, -1}, false},
};
// clang-format on

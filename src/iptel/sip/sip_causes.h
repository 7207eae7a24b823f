// Why a call has ended, translated between the responses of SIP and the causes of call handling (those of
// ISDN). The database may change the translation of a code that is listed here, and cannot add one.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

struct sip_cause_pair {
    std::int16_t sip_response;
    std::uint8_t chcause;
};

// The cause that a response gives.
inline constexpr sip_cause_pair ersipchTable[] = {
    {400, 41}, {401, 88}, {402, 88}, {403, 88}, {404, 1},  {405, 41}, {406, 41}, {407, 41}, {408, 41},
    {409, 41}, {410, 1},  {411, 41}, {413, 41}, {414, 41}, {415, 65}, {420, 41}, {480, 18}, {481, 41},
    {482, 41}, {483, 41}, {484, 28}, {485, 1},  {486, 17}, {487, 41}, {488, 65}, {500, 41}, {501, 41},
    {502, 41}, {503, 41}, {504, 41}, {505, 41}, {600, 17}, {603, 21}, {604, 34}, {606, 21},
};

// The response that a cause gives.
inline constexpr sip_cause_pair erchsipTable[] = {
    {404, 1},   {404, 2},   {404, 3},   {502, 4},  {410, 5},  {502, 6},  {502, 7},  {502, 8},   {502, 16},
    {486, 17},  {480, 18},  {480, 19},  {603, 21}, {410, 22}, {502, 26}, {480, 27}, {484, 28},  {488, 29},
    {502, 30},  {502, 31},  {503, 34},  {502, 38}, {503, 41}, {502, 42}, {502, 43}, {503, 44},  {502, 46},
    {502, 47},  {503, 49},  {503, 50},  {488, 57}, {503, 58}, {503, 63}, {501, 65}, {502, 66},  {503, 69},
    {503, 70},  {503, 79},  {502, 81},  {502, 82}, {502, 83}, {500, 84}, {502, 85}, {502, 86},  {488, 87},
    {488, 88},  {502, 91},  {500, 95},  {500, 96}, {500, 97}, {500, 98}, {500, 99}, {500, 100}, {500, 101},
    {500, 102}, {500, 111}, {500, 127},
};

// Those lists as loaded. Unused rows follow, and a last row of zeros.
constexpr sip_cause_pair unused_cause_pair{610, 128};
inline remanent_table<sip_cause_pair> pt_tab_ersipch, pt_tab_erchsip;

// The first row of a response in pt_tab_ersipch, and of a cause in pt_tab_erchsip; -1 when there is none.
int GetIndex(std::int16_t response);
int GetChIndex(std::uint8_t cause);

// Step: reads ERSIPCH and fills pt_tab_ersipch.
void ini_ersipch();
// Step: reads ERCHSIP and fills pt_tab_erchsip.
void ini_erchsip();

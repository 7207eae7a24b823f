// Profiles that calls and stations are given: how private calls are charged, which numbers the function keys
// of a type of set call, and the pair of a main set and its assistant's.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"
#include "terminals/type.h"

struct private_call_profile {
    bool use_pin = true, use_code = true;
    std::uint8_t tax_type = 0, call_type = 0;
    std::int16_t pttcat = -1;  // category towards the public network, -1 that of the station
    std::int16_t res1 = 0, res2 = 0;
};
inline bounded_array<private_call_profile, 0, 19> privCallProfiles;

// The numbers behind the functions 1 to 8 of a type of set, as it is managed; null for a type without.
using function_key_numbers = bounded_array<BTYRQ_abpqmcdu_TA1D, 0, 9>;
function_key_numbers *function_keys_of(typterm type);
constexpr bool isKeyFuncOk(int function) { return function >= 1 && function <= 8; }

// What a main set has beside its assistant's.
struct zenabolt_link {
    BTYRQ_abpqmcdu_TA1D vmb_tmpl;  // voice-mail template
    BTYRQ_numunpack_TA1D mobile, contact;
};
constexpr std::uint8_t assistant_set = 1, main_set = 2;  // `role` of a station

// Step: reads PRVCLPRF and fills privCallProfiles.
void ini_privcallprof();

// Step: reads FUNCPROF and fills the numbers of the function keys of each type of set.
void inifuncprof();

// Step: reads ZENA_LNK and pairs each main set with its assistant set. Needs the stations and the numbering
// plan.
void ini_zenabolt();

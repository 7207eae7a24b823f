// The function keys of a profile: for each type of set the stations after which its function keys are made,
// one for each function from 1 to 8. A station may itself be such a profile, or follow one.
#pragma once

#include "terminals/station.h"

// Asked by the running exchange.
enum profile_refusal { profile_accepted = 0, no_profile_station = 4044, no_number_for_function, no_profile };
profile_refusal validProfKeyFunc(int function, typterm type, std::int16_t *nulog);

// The whole rights of a station may follow another one's: the station of that number.
constexpr bool isProfilRight(int function, const char *number) { return function == 0 && *number != '\0'; }
bool isMemProfilRight(int nulog);  // it is such a profile itself
bool isMemSetOnProfilRight(int nulog, const BTYRQ_abpqmcdu_TA1D &profile);

// Whether a station's function keys follow the profile of its type. False for one that follows no profile.
bool isMemSetOnProfilKey(int nulog, typterm type, int function);

// Whether a number is that of a profile for a type of set, for one function (0: the rights) or for any.
bool isMemProfilFuncKey(const BTYRQ_abpqmcdu_TA1D &number, typterm type, int function);
bool isMemProfilKey(const BTYRQ_abpqmcdu_TA1D &number, typterm type);
void eraseMemoryProfilKey(const zdpost_tel *zd);  // its station is a profile no longer

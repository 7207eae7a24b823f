/*
 * Tells which stations serve as profiles for function keys or rights, and which stations follow
 * one. The profiles' numbers lie in one table for each type of set, got from function_keys_of and
 * indexed by function; a type may have none, so the pointer is tested before use. A station holds
 * its side of the link in its own prof_ fields, which nothing here changes.
 */
#include "terminals/keys/key_profiles.h"

#include <algorithm>

#include "terminals/stations/profiles.h"
#include "translator/number_classes.h"

namespace {

constexpr std::uint8_t profile_role = 3;

}  // namespace

profile_refusal validProfKeyFunc(int function, typterm type, std::int16_t *nulog) {
    const function_key_numbers *numbers = function_keys_of(type);
    if (!isKeyFuncOk(function) || numbers == nullptr) return no_profile;
    const BTYRQ_abpqmcdu_TA1D &number = (*numbers)[function];
    if (number.empty()) return no_number_for_function;
    const poste_tel *station = find_station(conv_mcdu_en_char(number).c_str(), nulog);
    return station != nullptr && station->zd.role == profile_role ? profile_accepted : no_profile_station;
}

bool isMemProfilRight(int nulog) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && !station->zd.prof_set_mcdu.empty() &&
           station->zd.prof_set_mcdu == station->zd.numan;
}

bool isMemSetOnProfilRight(int nulog, const BTYRQ_abpqmcdu_TA1D &profile) {
    const poste_tel *station = find_station(nulog);
    return station != nullptr && !station->zd.prof_set_mcdu.empty() && station->zd.prof_set_mcdu == profile &&
           !(profile == station->zd.numan);
}

bool isMemSetOnProfilKey(int nulog, typterm type, int function) {
    const poste_tel *station = find_station(nulog);
    if (station == nullptr) return false;
    const zdpost_tel &zd = station->zd;
    // A station that follows nothing also holds function 0, so 0 counts only when a number is set
    // with it.
    const bool has_profile = zd.prof_key_func != 0 || !zd.prof_set_mcdu.empty();
    return has_profile && zd.typterm_mao == type && zd.prof_key_func == function;
}

// The function is used as an index without a check, so the caller must keep it within the table.
bool isMemProfilFuncKey(const BTYRQ_abpqmcdu_TA1D &number, typterm type, int function) {
    const function_key_numbers *numbers = function_keys_of(type);
    return numbers != nullptr && (*numbers)[function] == number;
}

bool isMemProfilKey(const BTYRQ_abpqmcdu_TA1D &number, typterm type) {
    const function_key_numbers *numbers = function_keys_of(type);
    return numbers != nullptr && std::find(numbers->begin(), numbers->end(), number) != numbers->end();
}

// Searches for the number that the station has now, so it must run before number or role change.
// Each function that named it becomes empty.
void eraseMemoryProfilKey(const zdpost_tel *zd) {
    function_key_numbers *numbers = function_keys_of(zd->typterm_mao);
    if (zd->role == profile_role && numbers != nullptr)
        std::replace(numbers->begin(), numbers->end(), zd->numan, BTYRQ_abpqmcdu_TA1D{});
}

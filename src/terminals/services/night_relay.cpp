#include "terminals/services/night_relay.h"

#include <algorithm>

#include "check/system_variables.h"
#include "terminals/station.h"
#include "translator/number_classes.h"

namespace {

constexpr int free_relay = -2, idle_relay = -1, no_relay = -1;

int take_relay() {
    const auto *free = std::find(relaiposte.begin(), relaiposte.end(), free_relay);
    if (free == relaiposte.end()) return no_relay;
    const int relay = static_cast<int>(free - relaiposte.begin());
    relaiposte[relay] = relainuit[relay] = idle_relay;
    return relay;
}

}  // namespace

bool cre_nuit_songen(const char *number) {
    std::int16_t nulog;
    if (!mcdu_night_overflow(number, &nulog)) return false;
    if (nulog == -1) return true;
    poste_tel *station = find_station(nulog);
    if (station == nullptr) return false;
    if (station->zd.night_relay == no_relay)
        station->zd.night_relay = static_cast<std::int16_t>(take_relay());
    if (station->zd.night_relay == no_relay) return false;
    station->zd.renvoi_nuit = true;
    station->zd.renvoi = not_forwarded;
    return true;
}

void del_nuit_songen(const char *number) {
    std::int16_t nulog;
    if (!mcdu_night_overflow(number, &nulog)) return;
    poste_tel *station = find_station(nulog);
    if (station == nullptr || station->zd.night_relay == no_relay) return;
    relaiposte[station->zd.night_relay] = relainuit[station->zd.night_relay] = free_relay;
    station->zd.renvoi_nuit = false;
    station->zd.night_relay = no_relay;
}

#include "features/group_call_sizes.h"

#include <numeric>

#include "attendant/conference_circuits.h"

void ini_modular_quotas() {
    constexpr struct {
        int size;
        std::int16_t circuits;
    } quotas[] = {{4, 210}, {5, 180}, {6, 150}, {7, 120}, {8, 8}, {10, 90}, {15, 60}, {30, 280}};
    max_nb_conference_circuits = {};
    for (const auto &[size, circuits] : quotas) max_nb_conference_circuits[size] = circuits;
    currMaxConferenceCircuits =
        std::accumulate(max_nb_conference_circuits.begin(), max_nb_conference_circuits.end(), 0);
}

void max_init_custom() {
    currMaxDiffusionObjects = 12;
    currMaxYrdUserObjects = 100;
    currMaxYrdServers = 30;
    ini_modular_quotas();
}

/*
 * True for an existing analog station marked ghost_z while valmuto7 is not 0.
 */
#include "features/calls/option_names.h"

#include "terminals/station.h"

bool valmuto_Z_nulog(int nulog) {
    const poste_tel *station = record_at(ptdopost, nulog);
    return station != nullptr && station->typterm == analog_station && station->zd.ghost_z && valmuto7() != 0;
}

#include "features/messages/message_counters.h"

#include <algorithm>

#include "base/call_events.h"
#include "base/incidents.h"
#include "check/node_descriptor.h"
#include "features/calendar/dates.h"
#include "trunks/digital_access.h"

void razcptmess() {
    string12 date, time;
    affdath(true, false, &date, &time);
    *c_mess = {formatted("%s %s", date.c_str(), time.c_str()), {}, {}};
}

void inicmess() {
    c_mess = newtel<message_counters>();
    if (c_mess == nullptr) return sgnalinc_newtel_pointer("c_mess");
    razcptmess();
}

void inijusti() {
    justification idle{};
    idle.references.fill(-1);
    std::ranges::fill(pjustif, idle);
}

void ini_zones_stockage_justif() {
    const access_counts accesses = nb_acces_num();
    const int channels =
        30 * accesses.t2 + 2 * (accesses.t0 + accesses.s0) + 6 * accesses.virtual_accesses + 30;
    currMaxZonesJustif = SCSWorking ? 0 : std::max(channels, 100) / 2;
    if (!table_zones_justif.allocate(0, currMaxZonesJustif))
        sgnalinc_newtel_pointer("table_zones_justif->init");
}

void ini_bc() {
    send_bc(0, 0);
    ex_bc = 0;
}

/*
 * Fills one site inside a single connection: the subjects are added in a fixed order, and once the
 * site is no longer sound the rest are skipped and the whole is rolled back.
 */
#include "support/exchange/whole_exchange.h"

#include <cstdio>
#include <cstdlib>

#include "sql/sql.h"
#include "support/exchange/site.h"

bool fill_exchange(int stations) {
    const char *root = std::getenv("KRV3_ROOT");
    if (root == nullptr || *root == '\0') {
        std::fputs("KRV3_ROOT is not set: the files of this host would be overwritten\n", stderr);
        return false;
    }
    if (sqlConnect(".", "") != sql_done) {
        std::fputs(no_database_text, stderr);
        return false;
    }
    site s(stations);
    for (const auto add :
         {clear_the_way, add_host, add_hardware, add_stations, add_keys, add_station_services, add_trunks,
          add_routing, add_attendants, add_hunt_groups, add_call_centre, add_hotel, add_voice, add_features,
          add_ip_phones, add_ip_telephony, add_data_network, add_spare_boards})
        if (s.is_sound()) add(s);
    s.run(s.is_sound() ? "COMMIT WORK" : "ROLLBACK WORK");
    sqlDisconnect();
    // Asked again here, since the commit itself may have been refused.
    return s.is_sound();
}

// The steps that open and close the check.
#include <cstdio>
#include <cstdlib>
#include <string>

#include "base/incidents.h"
#include "base/settings.h"
#include "check/switches.h"
#include "check/system_options.h"
#include "check/system_variables.h"
#include "sql/sql.h"

// A failure shows in the reports of the steps that need the connection.
void connect_cql() { sqlConnect(".", check_authorisation.value().c_str()); }

void sql_Disconnect() { sqlDisconnect(); }

void set_TZ() {
    constexpr std::size_t capacity = 100;
    const char *zone = std::getenv("TZ");
    remanent_tz = (std::string("TZ=") + (zone == nullptr ? "GMT" : zone)).substr(0, capacity);
    if (trace) std::printf("TZ value : %s", remanent_tz.c_str());
}

void end_initrem() {
    constexpr int option = 235, needed_by_it = 155;
    if (systemOption[option] != 0 && systemOption[needed_by_it] == 0)
        sgnalinc(2, 2656, 0, table_number("SYSOPT"), option);
}

#include "setup/connection.h"

#include <cstdio>
#include <cstdlib>
#include <string>

#include "base/incidents.h"
#include "base/settings.h"
#include "check/switches.h"
#include "check/system_options.h"
#include "check/system_variables.h"
#include "sql/sql.h"
#include "sql/store.h"

// The steps go on without a connection, and report what they miss. An empty directory can be connected to,
// for dbforge to create a database in; a check in one is a mistake to be told of.
void connect_cql() {
    if (sqlConnect(".", check_authorisation.value().c_str()) != sql_done) return;
    if (!store_has_database()) std::fputs(no_database_text, stdout);
}

void sql_Disconnect() { sqlDisconnect(); }

void set_TZ() {
    constexpr std::size_t capacity = 100;
    const char *zone = std::getenv("TZ");
    remanent_tz = (std::string("TZ=") + (zone == nullptr ? "GMT" : zone)).substr(0, capacity);
    if (trace) std::printf("TZ value : %s", remanent_tz.c_str());
}

void end_initrem() {
    constexpr int option = 235, needed_by_it = 155;
    if (systemOption[option] != 0 && systemOption[needed_by_it] == 0) report_inconsistent("SYSOPT", option);
}

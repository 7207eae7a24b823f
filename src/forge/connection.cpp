#include "forge/connection.h"

#include <cstdio>

#include "base/host_path.h"
#include "base/settings.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

int users = 0;  // of the process's one connection

bool finds_database() {
    if (store_has_database()) return true;
    std::fputs(no_database_text, stdout);
    return false;
}

}  // namespace

int database_connection::open() { return finds_database() ? open_to_create() : sql_no_dictionary; }
int database_connection::open_to_create() { return connect(database_authorisation.value().c_str()); }
int database_connection::open_without_dictionary() {
    return finds_database() ? connect("FORCE") : sql_no_dictionary;
}

int database_connection::connect(const char *authorisation) {
    if (connected_) return sql_done;
    if (!works_on_one_host()) return sql_not_connected;
    const int code = users > 0 ? static_cast<int>(sql_done) : sqlConnect(".", authorisation);
    connected_ = code == sql_done;
    if (connected_) ++users;
    return code;
}

void database_connection::close() {
    if (connected_ && --users == 0 && sqlDisconnect() != sql_done)
        std::fputs("The disk refused what was written last: the database is not complete.\n", stderr);
    connected_ = false;
}

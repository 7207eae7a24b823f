#include "forge/connection.h"

#include <cstdio>

#include "base/settings.h"
#include "sql/sql.h"

namespace {

int users = 0;  // of the process's one connection

}  // namespace

int database_connection::open() { return connect(database_authorisation.value().c_str()); }
int database_connection::open_without_dictionary() { return connect("FORCE"); }

int database_connection::connect(const char *authorisation) {
    if (connected_) return sql_done;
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

#include "forge/connection.h"

#include "base/settings.h"
#include "sql/sql.h"

int database_connection::open() { return connect(database_authorisation.value().c_str()); }
int database_connection::open_without_dictionary() { return connect("FORCE"); }

int database_connection::connect(const char *authorisation) {
    if (connected_) return sql_done;
    const int code = sqlConnect(".", authorisation);
    connected_ = code == sql_done;
    return code;
}

void database_connection::close() {
    if (connected_) sqlDisconnect();
    connected_ = false;
}

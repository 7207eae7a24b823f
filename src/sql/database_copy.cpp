// The copy of the database with all files beside it.
#include <cerrno>

#include "sql/database.h"
#include "sql/directory_copy.h"
#include "sql/sql.h"

int database::copy_to(const std::string &directory) {
    if (!in_transaction_ && !journal_.lock(directory_, patience, journal::to_keep_writers_out))
        return errno == EWOULDBLOCK || errno == EINTR ? sql_locked : sql_not_written;
    const bool copied = copy_directory(directory_, directory);
    const int cause = errno;
    if (!in_transaction_) journal_.unlock();
    errno = cause;
    return copied ? sql_done : sql_not_written;
}

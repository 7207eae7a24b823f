// The copy of the database with all files beside it.
#include <algorithm>
#include <cerrno>

#include "sql/database.h"
#include "sql/directory_copy.h"
#include "sql/sql.h"

namespace {

// Whether the database is another without this file. "." stands for files of which not even the names are
// known.
bool holds_data(const std::string &path) {
    constexpr const char *endings[] = {".dat", ".SOS", ".mao", ".cfg"};
    if (path == ".") return true;
    return path.find('/') == path.npos &&
           std::ranges::any_of(endings, [&](const char *ending) { return path.ends_with(ending); });
}

}  // namespace

int database::copy_to(const std::string &name, copy_gaps &gaps) {
    directory_copy copy(name);
    if (!copy.is_open()) return sql_not_written;

    if (!in_transaction_ && !journal_.lock(directory_, patience, journal::to_keep_writers_out)) {
        if (errno == EWOULDBLOCK || errno == EINTR) return sql_locked;
        // Nobody writes to a file system that cannot be written. Otherwise the copy may have half a commit.
        if (errno != EROFS) gaps.unreadable[journal_name] = errno;
    }
    const bool taken = copy.take(directory_, gaps);
    const int cause = errno;
    if (!in_transaction_) journal_.unlock();  // others need not wait for the copy's disk
    errno = cause;

    const bool whole =
        std::ranges::none_of(gaps.unreadable, [](const auto &gap) { return holds_data(gap.first); });
    if (!taken || !copy.finish(whole ? "" : ".incomplete")) return sql_not_written;
    return whole ? sql_done : sql_rows_lost;
}

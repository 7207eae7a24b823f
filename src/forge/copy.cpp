// The action that keeps a copy of the database.
#include <fcntl.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <string>

#include "base/crash_guard.h"
#include "forge/actions.h"
#include "forge/traces.h"
#include "sql/directory_copy.h"
#include "sql/host_file.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

// Such a copy would be copied with the database the next time.
bool lies_in_database(const std::string &place) {
    const host_directory database(AT_FDCWD, ".");
    return directory_contains(database.descriptor(), place);
}

void report(const copy_gaps &gaps) {
    for (const std::string &path : gaps.former_copies)
        std::fprintf(stderr, "Left out: %s, an earlier copy that lies in the database\n", path.c_str());
    for (const auto &[path, cause] : gaps.unreadable)
        std::fprintf(stderr, "Not copied: %s: %s\n", path.c_str(), std::strerror(cause));
}

}  // namespace

outcome save_database(command_words directory) {
    forge_trace(trace_function, "save_database");
    const char *home = std::getenv("HOME");
    const std::string place = !directory.empty()                 ? directory[0]
                              : home != nullptr && *home != '\0' ? home
                                                                 : "..";
    char moment[32];
    const std::time_t now = std::time(nullptr);
    std::strftime(moment, sizeof moment, ".%Y-%m-%d_%H%M%S", std::localtime(&now));
    const std::string name = std::filesystem::current_path().filename().string() + moment,
                      copy = std::filesystem::path(place) / name;

    if (!store_has_database()) {
        std::fputs(no_database_text, stdout);
        return outcome::failed;
    }
    if (directory.size() > 1) {
        std::fprintf(stderr, "There is no copy: it goes to one directory, and %zu are named\n",
                     directory.size());
        return outcome::failed;
    }
    if (place.empty()) {
        std::fputs("There is no copy: the name of the directory for it is empty\n", stderr);
        return outcome::failed;
    }
    if (lies_in_database(place)) {
        std::fprintf(stderr, "There is no copy %s: it would lie in the database itself\n", copy.c_str());
        return outcome::failed;
    }
    install_fault_handlers();  // an interrupt ends the copy, and nothing of it stays
    copy_gaps gaps;
    const int code = store_copy(copy, gaps);
    const int cause = errno;
    report(gaps);
    switch (code) {
        case sql_done:
            std::printf("The database is copied to %s\n", copy.c_str());
            if (gaps.unreadable.empty()) return outcome::done;
            std::fputs("But the files named above are missing there.\n", stderr);
            return outcome::failed;
        case sql_rows_lost:
            std::fprintf(stderr, "The copy is not whole, and called %s.incomplete\n", copy.c_str());
            return outcome::failed;
        default:
            std::fprintf(stderr, "There is no copy %s: %s\n", copy.c_str(),
                         code == sql_locked ? "another process has been writing for seven seconds"
                                            : std::strerror(cause));
            return outcome::failed;
    }
}

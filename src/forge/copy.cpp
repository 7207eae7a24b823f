// The action that keeps a copy of the database.
#include <algorithm>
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
#include "sql/sql.h"
#include "sql/store.h"

namespace {

// Such a copy would be copied with the database the next time.
bool lies_in_database(const std::filesystem::path &place) {
    std::error_code error;
    const std::filesystem::path whole = std::filesystem::weakly_canonical(place, error),
                                database = std::filesystem::current_path(error);
    return std::mismatch(database.begin(), database.end(), whole.begin(), whole.end()).first ==
           database.end();
}

}  // namespace

outcome save_database(command_words directory) {
    forge_trace(trace_function, "save_database");
    const char *home = std::getenv("HOME");
    const std::filesystem::path place = !directory.empty() ? directory[0] : home != nullptr ? home : "..";
    char moment[32];
    const std::time_t now = std::time(nullptr);
    std::strftime(moment, sizeof moment, ".%Y-%m-%d_%H%M%S", std::localtime(&now));
    const std::string name = std::filesystem::current_path().filename().string() + moment,
                      copy = place / name;

    if (!store_has_database()) {
        std::fputs(no_database_text, stdout);
        return outcome::failed;
    }
    if (lies_in_database(place)) {
        std::fprintf(stderr, "There is no copy %s: it would lie in the database itself\n", copy.c_str());
        return outcome::failed;
    }
    install_fault_handlers();  // an interrupt ends the copy, and nothing of it stays
    const int code = store_copy(copy);
    if (code == sql_done) {
        std::printf("The database is copied to %s\n", copy.c_str());
        return outcome::done;
    }
    std::fprintf(
        stderr, "There is no copy %s: %s\n", copy.c_str(),
        code == sql_locked ? "another process has been writing for seven seconds" : std::strerror(errno));
    return outcome::failed;
}

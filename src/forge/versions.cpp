/*
 * Reads, compares and writes the one-word identifier that tells a database's version. Which file
 * and identifier apply depends on whether the working directory is the exchange's own, which is
 * decided by inode and not by path text. Writing goes through upd_version, which flushes the store
 * before it replaces the file.
 */
#include "forge/versions.h"

#include <sys/stat.h>

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <sstream>
#include <utility>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/is_one_of.h"
#include "base/text.h"
#include "base/text_file.h"
#include "sql/sql.h"
#include "sql/store.h"

const database_version version_table[2] = {
    {"/KRV3data/mao/VERSION.dat", "J2.603.30", "mao"},
    {"/KRV3dyn/account/VERSION.dat", "C1.702", "accounting"},
};

namespace {
constexpr const char *bare_name = "VERSION.dat";  // beside the tables of any directory
}

std::optional<std::string> read_version(const char *file) {
    const auto content = read_text_file(file);
    // The test relies on errno as read_text_file left it, so no other call may come between the
    // two; ENOENT goes on as empty content.
    if (!content && errno != ENOENT) return std::nullopt;
    std::string identifier;
    std::istringstream(content.value_or("")) >> identifier;
    return identifier;
}

// A file that cannot be read gives no value, which is unequal to the empty text, so it does not
// count as lacking a version.
bool lacks_version(const char *file) { return read_version(file) == ""; }

std::string foreign_version() {
    const std::string found = read_version(own_version_file()).value_or("none that can be read");
    return found == version_table[0].identifier ? "" : printable(found);
}

bool upd_version(const char *file) {
    const database_version *version = std::strcmp(file, bare_name) == 0 ? &version_table[0] : nullptr;
    for (const database_version &known : version_table)
        if (std::strcmp(known.file, file) == 0) version = &known;
    if (version == nullptr) {
        std::fprintf(stderr, "upd_version : unknown file %s\n", file);
        return false;
    }
    const std::string line = std::string(version->identifier) + "\n";
    // The identifier vouches for committed data, so the flush comes first; when that fails the
    // file is left alone and the failure is reported as EIO.
    const int error = store_sync() == sql_done ? replace_file(file, line) : EIO;
    if (is_one_of(error, {ENOSPC, EDQUOT, EFBIG, EIO}))
        std::fprintf(stderr, "upd_version : cannot write %s in file %s (errno = %d)\n", line.c_str(), file,
                     error);
    else if (error != 0)
        std::fprintf(stderr, "upd_version : cannot open file %s (errno = %d)\n", file, error);
    return error == 0;
}

bool is_in_exchange_database() {
    struct stat here, own;
    return stat(".", &here) == 0 && stat(host_path("/KRV3data/mao").c_str(), &own) == 0 &&
           here.st_ino == own.st_ino && here.st_dev == own.st_dev;
}

const char *own_version_file() { return is_in_exchange_database() ? version_table[0].file : bare_name; }

bool may_change_host() {
    static bool told = false;
    if (is_in_exchange_database()) return true;
    if (!std::exchange(told, true))
        std::fputs(
            "This directory is not /KRV3data/mao: the host's accounting version and its SIP name servers are "
            "left as they are.\n",
            stderr);
    return false;
}

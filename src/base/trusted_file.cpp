/*
 * Resolves links first, then tests owner and write permission of the file and each folder up to
 * the root.
 */
#include "base/trusted_file.h"

#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

bool is_trusted(const fs::path &path) {
    struct stat status {
    }, program{};
    if (stat(path.c_str(), &status) != 0 || stat("/proc/self/exe", &program) != 0) return false;
    const uid_t owner = status.st_uid;
    if (owner != 0 && owner != program.st_uid && owner != geteuid()) return false;
    const bool others_write = (status.st_mode & (S_IWGRP | S_IWOTH)) != 0;
    // In a sticky folder others may add entries, but not rename or delete those of another owner.
    const bool others_cannot_replace = S_ISDIR(status.st_mode) && (status.st_mode & S_ISVTX) != 0;
    return !others_write || others_cannot_replace;
}

}  // namespace

fs::path trusted_file(const fs::path &file) {
    std::error_code missing;
    const fs::path place = fs::canonical(file, missing);
    if (missing || !fs::is_regular_file(place, missing)) return {};
    // The root is tested too before the place is returned.
    for (fs::path part = place; is_trusted(part); part = part.parent_path())
        if (part == part.root_path()) return place;
    return {};
}

#include "base/host_path.h"

#include <sys/stat.h>

#include <cstdio>
#include <cstdlib>
#include <optional>

namespace {

// Which directory a path leads to, whatever links it goes through.
struct place {
    dev_t device;
    ino_t file;
    bool operator==(const place &) const = default;
};

std::optional<place> place_of(const std::string &path) {
    struct stat found;
    if (stat(path.c_str(), &found) != 0) return std::nullopt;
    return place{found.st_dev, found.st_ino};
}

bool lies_below(const std::optional<place> &root) {
    if (!root) return false;
    std::string path = ".";
    for (std::optional<place> former, here = place_of(path); here && here != former;
         former = here, here = place_of(path += "/.."))
        if (here == root) return true;
    return false;
}

}  // namespace

std::string host_path(std::string_view path) {
    const char *root = path.starts_with('/') ? std::getenv("KRV3_ROOT") : nullptr;
    std::string result(root == nullptr ? "" : root);
    result += path;
    return result;
}

bool works_on_one_host() {
    const std::string root = host_path("/"), database = host_path("/KRV3data/mao");
    if (root == "/" || lies_below(place_of(root)) || lies_below(place_of(database))) return true;
    std::fprintf(
        stderr,
        "KRV3_ROOT is %s, and this directory does not lie below it: the database of one host would be "
        "changed by the files of another. Go to %s, or unset KRV3_ROOT.\n",
        std::getenv("KRV3_ROOT"), database.c_str());
    return false;
}

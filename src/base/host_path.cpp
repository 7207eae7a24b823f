#include "base/host_path.h"

#include <cstdlib>

std::string host_path(std::string_view path) {
    const char *root = path.starts_with('/') ? std::getenv("KRV3_ROOT") : nullptr;
    std::string result(root == nullptr ? "" : root);
    result += path;
    return result;
}

/*
 * The constructor makes a tree of directories and points the working directory, the umask and
 * KRV3_ROOT of the whole process at it, and the destructor undoes this; files are then reached
 * either below the root or relative to the working directory.
 */
#include "support/temporary_root.h"

#include <sys/stat.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace fs = std::filesystem;

temporary_root::temporary_root() : former_directory_(fs::current_path()), former_umask_(umask(022)) {
    std::string pattern = fs::temp_directory_path() / "exchange.XXXXXX";
    // mkdtemp writes the final name into pattern itself, so root_ is taken from it only
    // afterwards.
    if (mkdtemp(pattern.data()) == nullptr) throw std::runtime_error("no temporary directory");
    root_ = pattern;
    for (const char *directory : {"/KRV3data/mao", "/KRV3dyn/account", "/KRV3dyn/tmp", "/KRV3bin", "/tmpd"})
        fs::create_directories(root_ + directory);
    setenv("KRV3_ROOT", root_.c_str(), 1);
    fs::current_path(root_ + "/KRV3data/mao");
}

temporary_root::~temporary_root() {
    umask(former_umask_);
    unsetenv("KRV3_ROOT");
    std::error_code ignored;
    // The directory is left before it is removed, and errors are ignored because a destructor must
    // not throw.
    fs::current_path(former_directory_, ignored);
    fs::remove_all(root_, ignored);
}

std::string temporary_root::host_path(const std::string &name) const {
    // A bare name stays relative, so it lands in the database directory while that is the working
    // directory.
    return name.starts_with('/') ? path(name) : name;
}

void temporary_root::write(const std::string &name, const std::string &content) const {
    const fs::path target = host_path(name);
    if (target.has_parent_path()) fs::create_directories(target.parent_path());
    std::ofstream(target, std::ios::binary) << content;
}

std::string temporary_root::read(const std::string &name) const {
    std::ostringstream content;
    content << std::ifstream(host_path(name), std::ios::binary).rdbuf();
    return content.str();
}

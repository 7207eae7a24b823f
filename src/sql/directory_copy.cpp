#include "sql/directory_copy.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <climits>
#include <cstdio>
#include <filesystem>
#include <vector>

#include "base/crash_guard.h"
#include "sql/host_file.h"

namespace {

// False when the directory cannot be read to its end.
bool list(int directory, std::vector<std::string> &names) {
    DIR *listing = fdopendir(openat(directory, ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (!listing) return false;
    errno = 0;
    while (const dirent *entry = readdir(listing))
        if (const std::string name = entry->d_name; name != "." && name != "..") names.push_back(name);
    const int cause = errno;
    closedir(listing);
    errno = cause;
    return cause == 0;
}

bool copy_file(int from, int to, const std::string &name, const struct stat &status) {
    const host_file source(from, name, O_RDONLY);
    const host_file copy = source.is_open() ? host_file::make_like(to, name, status) : host_file();
    if (!copy.is_open()) return false;
    std::vector<char> stretch(1 << 20);
    std::size_t position = 0;
    ssize_t length;
    while ((length = source.read(position, stretch.data(), stretch.size())) > 0) {
        if (!copy.write(position, stretch.data(), length)) return false;
        position += length;
    }
    const struct timespec times[] = {status.st_atim, status.st_mtim};
    return length == 0 && futimens(copy.descriptor(), times) == 0;
}

bool copy_link(int from, int to, const std::string &name) {
    char target[PATH_MAX];
    const ssize_t length = readlinkat(from, name.c_str(), target, sizeof target);
    return length >= 0 && symlinkat(std::string(target, length).c_str(), to, name.c_str()) == 0;
}

// `made` is the copy itself, which may lie in the directory that is copied.
bool copy_all(int from, int to, const struct stat &made);

bool copy_sub_directory(int from, int to, const std::string &name, const struct stat &status,
                        const struct stat &made) {
    if (status.st_ino == made.st_ino && status.st_dev == made.st_dev) return true;
    const host_directory source(from, name);
    if (!source.is_open() || mkdirat(to, name.c_str(), 0700) != 0) return false;
    const host_directory copy(to, name);
    return copy.is_open() && copy_all(source.descriptor(), copy.descriptor(), made) &&
           take_owner_and_rights(copy.descriptor(), status);
}

bool copy_entry(int from, int to, const std::string &name, const struct stat &made) {
    struct stat status;
    if (fstatat(from, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0) return false;
    if (S_ISREG(status.st_mode)) return copy_file(from, to, name, status);
    if (S_ISLNK(status.st_mode)) return copy_link(from, to, name);
    if (S_ISDIR(status.st_mode)) return copy_sub_directory(from, to, name, status, made);
    return true;  // a pipe or a socket has no content
}

bool copy_all(int from, int to, const struct stat &made) {
    std::vector<std::string> names;
    if (!list(from, names)) return false;
    for (const std::string &name : names) {
        if (interrupt_noted()) {
            errno = EINTR;
            return false;
        }
        // What somebody removes meanwhile is not missed.
        if (!copy_entry(from, to, name, made) && !is_absent(from, name)) return false;
    }
    return true;
}

bool copy_lastingly(int from, const std::string &to) {
    if (mkdir(to.c_str(), 0700) != 0) return false;
    const host_directory copy(AT_FDCWD, to);
    struct stat made, status;
    return copy.is_open() && fstat(copy.descriptor(), &made) == 0 && fstat(from, &status) == 0 &&
           copy_all(from, copy.descriptor(), made) && take_owner_and_rights(copy.descriptor(), status) &&
           syncfs(copy.descriptor()) == 0;
}

}  // namespace

bool copy_directory(int from, const std::string &to) {
    struct stat found;
    if (lstat(to.c_str(), &found) == 0) {
        errno = EEXIST;
        return false;
    }
    const std::string unfinished = to + ".unfinished";
    std::error_code ignored;
    std::filesystem::remove_all(unfinished, ignored);
    if (copy_lastingly(from, unfinished) && std::rename(unfinished.c_str(), to.c_str()) == 0) {
        const std::string parent = std::filesystem::path(to).parent_path();
        const host_directory place(AT_FDCWD, parent.empty() ? "." : parent);
        return place.is_open() && fsync(place.descriptor()) == 0;
    }
    const int cause = errno;
    std::filesystem::remove_all(unfinished, ignored);
    errno = cause;
    return false;
}

#include "sql/write_lock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <csignal>
#include <cstdio>
#include <fstream>
#include <sstream>
#include <string>
#include <thread>

#include "base/crash_guard.h"

namespace {

// Who may write in the directory may read and write the file, and nobody else may do either.
bool find_due_rights(int directory, struct stat &due) {
    if (fstat(directory, &due) != 0) return false;
    const mode_t writers = due.st_mode & (S_IWGRP | S_IWOTH);
    due.st_mode = S_IRUSR | S_IWUSR | writers | writers << 1;
    return true;
}

// The file has its rights before it has its name: somebody else may be waiting for it.
bool make_lock_file(int directory, const struct stat &due) {
    const host_file unnamed(directory, ".", O_WRONLY | O_TMPFILE);
    const std::string place = "/proc/self/fd/" + std::to_string(unnamed.descriptor());
    if (unnamed.is_open() && take_owner_and_rights(unnamed.descriptor(), due) &&
        linkat(AT_FDCWD, place.c_str(), directory, lock_name, AT_SYMLINK_FOLLOW) == 0)
        return true;
    // Some file systems have no unnamed files.
    return errno == EEXIST || host_file::make_like(directory, lock_name, due).is_open() || errno == EEXIST;
}

// The directory may have been given to others since the file was made. A file with a content or with another
// name is somebody else's, planted to be given away.
void renew_rights(const host_file &file, const struct stat &due) {
    struct stat found;
    if (fstat(file.descriptor(), &found) != 0 || found.st_size != 0 || found.st_nlink != 1) return;
    if (found.st_uid != due.st_uid || found.st_gid != due.st_gid || (found.st_mode & 0777) != due.st_mode)
        take_owner_and_rights(file.descriptor(), due);
}

host_file open_lock_file(int directory) {
    struct stat due;
    if (!find_due_rights(directory, due)) return {};
    host_file file(directory, lock_name, O_WRONLY);
    if (!file.is_open() && errno == ENOENT && make_lock_file(directory, due))
        file = host_file(directory, lock_name, O_WRONLY);
    if (file.is_open()) renew_rights(file, due);
    return file;
}

// Somebody may have put another file in its place, which others lock.
bool is_lock_file(const host_file &file, int directory) {
    struct stat opened, named;
    return fstat(file.descriptor(), &opened) == 0 &&
           fstatat(directory, lock_name, &named, AT_SYMLINK_NOFOLLOW) == 0 && opened.st_ino == named.st_ino &&
           opened.st_dev == named.st_dev;
}

// Whether a process may write in the directory. One that hides what it is may do so.
bool may_write(pid_t process, const struct stat &directory) {
    std::ifstream status("/proc/" + std::to_string(process) + "/status");
    if (!status) return kill(process, 0) == 0 || errno != ESRCH;
    for (std::string line; std::getline(status, line);) {
        std::istringstream words(line);
        std::string heading;
        words >> heading;
        unsigned long id;
        if (heading == "Uid:" && words >> id && (id == 0 || id == directory.st_uid)) return true;
        if ((heading == "Gid:" || heading == "Groups:") && directory.st_mode & S_IWGRP)
            while (words >> id)
                if (id == directory.st_gid) return true;
    }
    return (directory.st_mode & S_IWOTH) != 0;
}

// Whether the directory is locked by somebody who may write. What the system does not tell counts as such. A
// line is "1: FLOCK  ADVISORY  WRITE 1234 08:01:5678 0 EOF": the process, and the device and number of the
// file.
bool is_locked_by_writer(int directory) {
    struct stat place;
    if (fstat(directory, &place) != 0) return true;
    bool has_known_holder = false;
    std::ifstream locks("/proc/locks");
    for (std::string line; std::getline(locks, line);) {
        int process;
        unsigned long number;
        if (std::sscanf(line.c_str(), "%*d: FLOCK %*s %*s %d %*x:%*x:%lu", &process, &number) != 2 ||
            number != place.st_ino)
            continue;
        if (may_write(process, place)) return true;
        has_known_holder = true;
    }
    return !has_known_holder;
}

}  // namespace

bool write_lock::try_to_take(int directory) {
    host_file file = open_lock_file(directory);
    if (!file.is_open() || flock(file.descriptor(), LOCK_EX | LOCK_NB) != 0) return false;
    if (!is_lock_file(file, directory) ||
        (flock(directory, LOCK_EX | LOCK_NB) != 0 && is_locked_by_writer(directory))) {
        errno = EWOULDBLOCK;
        return false;
    }
    file_ = std::move(file);
    return true;
}

bool write_lock::take(int directory, int milliseconds) {
    using clock = std::chrono::steady_clock;
    file_ = {};  // a fault may have kept this process from releasing it
    const auto end = clock::now() + std::chrono::milliseconds(milliseconds);
    while (!try_to_take(directory)) {
        if (errno != EWOULDBLOCK || clock::now() >= end) return false;
        if (interrupt_noted()) {
            errno = EINTR;
            return false;
        }
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}

void write_lock::release(int directory) {
    if (!file_.is_open()) return;
    flock(directory, LOCK_UN);
    flock(file_.descriptor(), LOCK_UN);
    file_ = {};
}

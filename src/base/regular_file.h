// Opening a file in a directory where somebody else may have planted a link or a pipe.
#pragma once

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <string>

#include "base/crash_guard.h"

// Opens as openat does, but follows no link, never waits, and takes a regular file only. The descriptor, or
// -1 with errno. `name` is a path of the host, or relative to `directory`, which may be AT_FDCWD. Opens
// nothing for writing while the memory is doubtful.
inline int open_regular_file(int directory, const std::string &name, int flags, mode_t mode = 0) {
    if ((flags & O_ACCMODE) != O_RDONLY && memory_is_doubtful()) {
        errno = ECANCELED;
        return -1;
    }
    const int file = openat(directory, name.c_str(), flags | O_NOFOLLOW | O_NONBLOCK | O_CLOEXEC, mode);
    if (file < 0) return -1;
    struct stat status;
    const int error = fstat(file, &status) != 0 ? errno : S_ISREG(status.st_mode) ? 0 : EINVAL;
    if (error == 0) return file;
    close(file);
    errno = error;
    return -1;
}

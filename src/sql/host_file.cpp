#include "sql/host_file.h"

#include <algorithm>
#include <cerrno>
#include <vector>

#include "base/regular_file.h"

namespace {

bool give_to(int file, const struct stat &model) {
    if (geteuid() == 0) return fchown(file, model.st_uid, model.st_gid) == 0;
    return fchown(file, static_cast<uid_t>(-1), model.st_gid) == 0 || errno == EPERM;
}

// Whoever closes a file because of an error still wants to know the cause of that.
void close_quietly(int descriptor) {
    const int cause = errno;
    if (descriptor >= 0) close(descriptor);
    errno = cause;
}

}  // namespace

host_file::host_file(int directory, const std::string &name, int flags)
    : descriptor_(open_regular_file(directory, name, flags)) {}

host_file host_file::make(int directory, const std::string &name, const std::string &former,
                          std::initializer_list<std::string> others) {
    std::vector<std::string> candidates = {former};
    candidates.insert(candidates.end(), others);
    struct stat model;
    bool has_model = false;
    for (const std::string &candidate : candidates) {
        if (fstatat(directory, candidate.c_str(), &model, AT_SYMLINK_NOFOLLOW) == 0)
            has_model = S_ISREG(model.st_mode);
        else if (errno != ENOENT)
            return {};
        if (!has_model) continue;
        if (candidate != former) model.st_mode &= ~S_IRWXO;
        break;
    }
    if (!has_model && fstat(directory, &model) != 0) return {};
    const bool has_name = name != ".";
    if (has_name && unlinkat(directory, name.c_str(), 0) != 0 && errno != ENOENT) return {};

    host_file file;
    file.descriptor_ = open_regular_file(directory, name, O_RDWR | (has_name ? O_CREAT | O_EXCL : O_TMPFILE),
                                         has_model ? 0600 : 0660);
    if (!file.is_open()) return file;
    if (give_to(file.descriptor_, model) &&
        (!has_model || fchmod(file.descriptor_, model.st_mode & 0777) == 0))
        return file;
    return {};
}

host_file host_file::make_like(int directory, const std::string &name, const struct stat &model) {
    host_file file;
    file.descriptor_ = open_regular_file(directory, name, O_RDWR | O_CREAT | O_EXCL, 0600);
    if (!file.is_open() || take_owner_and_rights(file.descriptor_, model)) return file;
    return {};
}

host_file::~host_file() { close_quietly(descriptor_); }

host_directory::host_directory(int parent, const std::string &name)
    : descriptor_(openat(parent, name.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC)) {}

host_directory::~host_directory() { close_quietly(descriptor_); }

ssize_t host_file::size() const {
    struct stat status;
    return fstat(descriptor_, &status) == 0 ? status.st_size : -1;
}

ssize_t host_file::read(std::size_t from, void *target, std::size_t length) const {
    std::size_t done = 0;
    while (done < length) {
        const ssize_t part =
            pread(descriptor_, static_cast<char *>(target) + done, length - done, from + done);
        if (part == 0) break;
        if (part > 0)
            done += part;
        else if (errno != EINTR)
            return -1;
    }
    return static_cast<ssize_t>(done);
}

std::size_t host_file::next_data(std::size_t from) const {
    const off_t found = lseek(descriptor_, static_cast<off_t>(from), SEEK_DATA);
    if (found >= 0) return found;
    return errno == ENXIO ? std::max<ssize_t>(size(), from) : from;  // some file systems know no holes
}

bool host_file::write(std::size_t to, const void *source, std::size_t length) const {
    std::size_t done = 0;
    while (done < length) {
        const ssize_t part =
            pwrite(descriptor_, static_cast<const char *>(source) + done, length - done, to + done);
        if (part > 0)
            done += part;
        else if (part == 0 || errno != EINTR)
            return false;
    }
    return true;
}

bool take_owner_and_rights(int file, const struct stat &model) {
    return give_to(file, model) && fchmod(file, model.st_mode & 07777) == 0;
}

file_identity identify(int directory, const std::string &name, bool with_first_bytes) {
    struct stat status;
    file_identity found;
    if (fstatat(directory, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0 ||
        (with_first_bytes &&
         host_file(directory, name, O_RDONLY).read(0, found.first_bytes.data(), found.first_bytes.size()) <
             0))
        return {0, 0, 0, 0, errno, {}};
    return {status.st_dev,    status.st_ino, status.st_ctim.tv_sec, status.st_ctim.tv_nsec, 0,
            found.first_bytes};
}

bool is_absent(int directory, const std::string &name) {
    struct stat status;
    return fstatat(directory, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0 && errno == ENOENT;
}

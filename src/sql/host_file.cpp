/*
 * Wraps descriptors of files and directories that close themselves, and makes new files that take
 * owner, group and rights from a model. make() and make_first() look for the model by name and go
 * through create(), while make_like() is handed one. Reading and writing name their position in
 * each call and carry on after short transfers and signals. Failures show as a closed object,
 * false or -1 with the cause in errno, which closing leaves as it was.
 */
#include "sql/host_file.h"

#include <sys/statvfs.h>

#include <algorithm>
#include <cerrno>
#include <vector>

#include "base/regular_file.h"

namespace {

// Only the super-user can give files away, so others try the group alone; -1 leaves the owner as
// it is. EPERM is accepted then, as a user may not belong to the model's group.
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

// Whose owner, group and rights a new file takes: a file's, or the directory's.
bool find_model(int directory, const std::string &former, std::initializer_list<std::string> others,
                struct stat &model) {
    // The former file comes first, then the others in their order, and the directory itself if
    // none is a regular file. A missing candidate is passed over; any other error ends the search.
    std::vector<std::string> candidates = {former};
    candidates.insert(candidates.end(), others);
    for (const std::string &candidate : candidates) {
        if (fstatat(directory, candidate.c_str(), &model, AT_SYMLINK_NOFOLLOW) != 0) {
            if (errno != ENOENT) return false;
            continue;
        }
        if (!S_ISREG(model.st_mode)) continue;
        // A model that only stands in for the former file gives no rights to the rest of the
        // world: 0664 becomes 0660.
        if (candidate != former) model.st_mode &= ~S_IRWXO;
        return true;
    }
    return fstat(directory, &model) == 0;
}

}  // namespace

host_file::host_file(int directory, const std::string &name, int flags)
    : descriptor_(open_regular_file(directory, name, flags)) {}

host_file host_file::make(int directory, const std::string &name, const std::string &former,
                          std::initializer_list<std::string> others) {
    struct stat model;
    // The model is read before the old file is removed, because both may have the same name. That
    // there was nothing to remove is fine.
    if (!find_model(directory, former, others, model) ||
        (unlinkat(directory, name.c_str(), 0) != 0 && errno != ENOENT))
        return {};
    return create(directory, name, O_CREAT | O_EXCL, model);
}

host_file host_file::make_first(int directory, const std::string &name, const std::string &model_name) {
    struct stat model;
    if (!find_model(directory, model_name, {}, model)) return {};
    // The file has no name until owner and rights are set, so nobody can find it half made.
    host_file unnamed = create(directory, ".", O_TMPFILE, model);
    const std::string place = "/proc/self/fd/" + std::to_string(unnamed.descriptor());
    if (unnamed.is_open() &&
        linkat(directory, place.c_str(), directory, name.c_str(), AT_SYMLINK_FOLLOW) == 0)
        return unnamed;
    // Some file systems have no unnamed files.
    return errno == EEXIST ? host_file() : create(directory, name, O_CREAT | O_EXCL, model);
}

host_file host_file::create(int directory, const std::string &name, int flags, const struct stat &model) {
    const bool is_like_file = S_ISREG(model.st_mode);
    host_file file;
    // After a file as model it starts with 0600 and gets its rights only once owner and group are
    // set. After a directory it keeps 0660 less the umask, since a directory's rights do not suit
    // a file.
    file.descriptor_ = open_regular_file(directory, name, O_RDWR | flags, is_like_file ? 0600 : 0660);
    if (!file.is_open()) return file;
    if (give_to(file.descriptor_, model) &&
        (!is_like_file || fchmod(file.descriptor_, model.st_mode & 0777) == 0))
        return file;
    return {};
}

host_file host_file::make_like(int directory, const std::string &name, const struct stat &model) {
    host_file file;
    file.descriptor_ = open_regular_file(directory, name, O_RDWR | O_CREAT | O_EXCL, 0600);
    // A file that could not be opened is returned as it is, closed and with errno set.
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

// Fewer bytes than asked for mean the end of the file: 100 bytes from position 80 of a 120-byte
// file give 40. After an error the result is -1, even if some bytes have arrived.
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
    // lseek() moves the file's position, which does no harm as pread() and pwrite() do not use it.
    const off_t found = lseek(descriptor_, static_cast<off_t>(from), SEEK_DATA);
    if (found >= 0) return found;
    // ENXIO means that no data follows. With 100 bytes of which the last 60 are a hole, asking
    // from 40 gives 100, which ends the loop in copy_content(). After other errors everything
    // counts as data.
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
    // Rights come second, because fchown() can clear the set-user-ID and set-group-ID bits.
    return give_to(file, model) && fchmod(file, model.st_mode & 07777) == 0;
}

file_identity identify(int directory, const std::string &name) {
    struct stat status;
    // A failure is an identity too: zeros with the cause, so a missing file differs from one that
    // is there.
    if (fstatat(directory, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0) return {0, 0, 0, 0, 0, errno};
    return {status.st_dev, status.st_ino, status.st_size, status.st_ctim.tv_sec, status.st_ctim.tv_nsec, 0};
}

std::uint64_t free_bytes(int directory) {
    struct statvfs status;
    // Where the size is not known, the answer is the largest number, so that nobody is stopped for
    // lack of room.
    if (fstatvfs(directory, &status) != 0 || status.f_blocks == 0) return UINT64_MAX;
    // Some file systems keep a fiftieth of their blocks, or 4096, from the super-user too.
    const fsblkcnt_t kept = std::min({status.f_blocks / 50, fsblkcnt_t{4096}, status.f_bfree});
    // With 100000 blocks, 3000 free and 500 available to users, 2000 are kept and root has 1000.
    // As f_bfree limits `kept`, the subtraction cannot fall below zero.
    const fsblkcnt_t for_root = std::max(status.f_bavail, status.f_bfree - kept);
    return std::uint64_t{geteuid() == 0 ? for_root : status.f_bavail} * status.f_frsize;
}

bool is_absent(int directory, const std::string &name) {
    struct stat status;
    // Other errors leave the question open and count as not absent, so copy_all() still notes the
    // gap.
    return fstatat(directory, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0 && errno == ENOENT;
}

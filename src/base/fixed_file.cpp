#include "base/fixed_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "base/host_path.h"
#include "base/regular_file.h"

namespace {

constexpr std::uint16_t length_bits = 0x3FFF;

// What the database holds, passwords among it, is none of other users' business.
mode_t new_file_mode(std::string_view path) {
    const bool in_database = !path.starts_with('/') || path.starts_with("/KRV3data/");
    return in_database ? 0660 : 0644;
}

constexpr const char *unfinished = ".unfinished";  // then the number of the process that writes it

// Removes what killed processes left beside `place`, under an unfinished file's name.
void remove_unfinished(const std::string &place) {
    const std::filesystem::path stem = place + unfinished;
    const std::string prefix = stem.filename();
    std::error_code error;
    std::filesystem::directory_iterator entry(stem.has_parent_path() ? stem.parent_path() : ".", error), end;
    for (; !error && entry != end; entry.increment(error)) {
        const std::string name = entry->path().filename();
        if (!name.starts_with(prefix)) continue;
        pid_t writer = 0;
        const auto [rest, unread] =
            std::from_chars(name.data() + prefix.size(), name.data() + name.size(), writer);
        if (*rest == '\0' && writer > 0 && (writer == getpid() || (kill(writer, 0) != 0 && errno == ESRCH)))
            unlink(entry->path().c_str());
    }
}

// What the super-user makes in somebody's database is that one's: nobody else could read it.
bool give_to_owner_of_directory(int file, const std::string &place) {
    struct stat directory;
    const std::string name = std::filesystem::path(place).parent_path();
    return stat(name.empty() ? "." : name.c_str(), &directory) == 0 &&
           fchown(file, directory.st_uid, directory.st_gid) == 0;
}

// Writes a file beside `place` and, when it is whole and on the disk, has `give_name` name it. Without a
// `model` of its owner and permissions it is the caller's, with this mode. 0 or the first error.
int write_beside(const std::string &place, std::string_view bytes, const struct stat *model, mode_t mode,
                 int (*give_name)(const char *, const char *)) {
    remove_unfinished(place);
    const std::string beside = place + unfinished + std::to_string(getpid());  // two checks may run at once
    const int file = open_regular_file(AT_FDCWD, beside, O_WRONLY | O_CREAT | O_EXCL, model ? 0600 : mode);
    if (file < 0) return errno;

    int error = 0;
    if (model) {
        // The super-user must not take the file from its owner; anybody else keeps the group if he may.
        const bool is_root = geteuid() == 0;
        const bool given = fchown(file, is_root ? model->st_uid : geteuid(), model->st_gid) == 0;
        if ((is_root && !given) || fchmod(file, mode) != 0) error = errno;
    } else if (geteuid() == 0 && (mode & S_IRWXO) == 0 && !give_to_owner_of_directory(file, place)) {
        error = errno;
    }
    while (!bytes.empty() && error == 0) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written >= 0)
            bytes.remove_prefix(static_cast<std::size_t>(written));
        else if (errno != EINTR)
            error = errno;
    }
    if (error == 0 && fsync(file) != 0) error = errno;
    if (close(file) != 0 && error == 0) error = errno;
    if (error == 0 && give_name(beside.c_str(), place.c_str()) != 0) error = errno;
    unlink(beside.c_str());
    return error;
}

}  // namespace

std::string fixed_record::text(std::size_t offset, std::size_t capacity) const {
    const std::size_t length = get<std::uint16_t>(offset) & length_bits;
    return {place(offset + 2, capacity), std::min(length, capacity)};
}

void fixed_record::put_text(std::size_t offset, std::size_t capacity, std::string_view text) {
    text = text.substr(0, std::min<std::size_t>(capacity, length_bits));
    char *field = const_cast<char *>(place(offset, 2 + capacity));
    put<std::uint16_t>(offset, static_cast<std::uint16_t>(text.size()));
    std::fill(std::copy(text.begin(), text.end(), field + 2), field + 2 + capacity, '\0');
}

int read_file(const std::string &path, fixed_record &record) {
    const int file = open(host_path(path).c_str(), O_RDONLY | O_NONBLOCK | O_NOCTTY | O_CLOEXEC);
    if (file < 0) return -1;
    std::size_t held = 0;
    ssize_t got = 0;
    while (held < record.size()) {
        got = pread(file, record.data() + held, record.size() - held, static_cast<off_t>(held));
        if (got < 0 && errno == EINTR) continue;
        if (got <= 0) break;
        held += static_cast<std::size_t>(got);
    }
    const int error = errno;
    close(file);
    errno = error;
    return got < 0 ? -1 : static_cast<int>(held);
}

int create_file(const std::string &path, std::string_view bytes, const char *model) {
    const std::string place = host_path(path);
    struct stat status;
    if (lstat(place.c_str(), &status) == 0) {
        remove_unfinished(place);  // its maker may have been killed as soon as it had its name
        return EEXIST;
    }
    const bool has_model = model && lstat(host_path(model).c_str(), &status) == 0 && S_ISREG(status.st_mode);
    const mode_t mode = new_file_mode(path);
    return write_beside(place, bytes, has_model ? &status : nullptr, has_model ? status.st_mode & mode : mode,
                        link);
}

int replace_file(const std::string &path, std::string_view bytes) {
    const std::string place = host_path(path);
    struct stat former;
    const bool is_there = lstat(place.c_str(), &former) == 0;
    if (!is_there && errno != ENOENT) return errno;
    if (!is_there || !S_ISREG(former.st_mode))
        return write_beside(place, bytes, nullptr, new_file_mode(path), rename);
    return write_beside(place, bytes, &former, former.st_mode & 0777, rename);
}

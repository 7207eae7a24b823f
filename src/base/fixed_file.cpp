#include "base/fixed_file.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>

#include "base/host_path.h"

namespace {

constexpr std::uint16_t length_bits = 0x3FFF;
constexpr mode_t new_file_mode = 0644;

// Writes everything and closes the file. 0 or the first error.
int write_and_close(int file, std::string_view bytes) {
    int error = 0;
    while (!bytes.empty() && error == 0) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written >= 0)
            bytes.remove_prefix(static_cast<std::size_t>(written));
        else if (errno != EINTR)
            error = errno;
    }
    if (close(file) != 0 && error == 0) error = errno;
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
    const int file = open(host_path(path).c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return -1;
    std::size_t held = 0;
    ssize_t got = 0;
    while (held < record.size()) {
        got = read(file, record.data() + held, record.size() - held);
        if (got < 0 && errno == EINTR) continue;
        if (got <= 0) break;
        held += static_cast<std::size_t>(got);
    }
    const int error = errno;
    close(file);
    errno = error;
    return got < 0 ? -1 : static_cast<int>(held);
}

int create_file(const std::string &path, std::string_view bytes) {
    const std::string place = host_path(path);
    const int file = open(place.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, new_file_mode);
    if (file < 0) return errno;
    const int error = write_and_close(file, bytes);
    if (error != 0) unlink(place.c_str());
    return error;
}

int replace_file(const std::string &path, std::string_view bytes) {
    const std::string place = host_path(path);
    std::string beside = place + ".XXXXXX";
    const int file = mkostemp(beside.data(), O_CLOEXEC);
    if (file < 0) return errno;

    int error = 0;
    struct stat former {};
    if (stat(place.c_str(), &former) != 0) {
        former.st_mode = new_file_mode;
    } else if (geteuid() == 0 && fchown(file, former.st_uid, former.st_gid) != 0) {
        error = errno;  // the super-user must not take the file from its owner
    }
    if (error == 0 && fchmod(file, former.st_mode & 0777) != 0) error = errno;

    const int write_error = write_and_close(file, bytes);
    if (error == 0) error = write_error;
    if (error == 0 && rename(beside.c_str(), place.c_str()) != 0) error = errno;
    if (error != 0) unlink(beside.c_str());
    return error;
}

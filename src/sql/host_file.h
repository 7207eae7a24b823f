// An open file of the database directory, read and written whole stretches at a time.
#pragma once

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstddef>
#include <string>
#include <utility>

class host_file {
  public:
    host_file() = default;
    host_file(int directory, const std::string &name, int flags)
        : descriptor_(openat(directory, name.c_str(), flags | O_CLOEXEC, 0666)) {
        // What the super-user repairs at night stays the property of those who work with it by day.
        struct stat owner;
        if (descriptor_ >= 0 && (flags & O_CREAT) && geteuid() == 0 && fstat(directory, &owner) == 0)
            (void)!fchown(descriptor_, owner.st_uid, owner.st_gid);
    }
    host_file(host_file &&other) noexcept : descriptor_(std::exchange(other.descriptor_, -1)) {}
    host_file &operator=(host_file &&other) noexcept {
        std::swap(descriptor_, other.descriptor_);
        return *this;
    }
    ~host_file() {
        if (descriptor_ >= 0) close(descriptor_);
    }

    bool is_open() const { return descriptor_ >= 0; }
    int descriptor() const { return descriptor_; }
    std::size_t size() const {
        struct stat status;
        return fstat(descriptor_, &status) == 0 && S_ISREG(status.st_mode) ? status.st_size : 0;
    }

    // Reads up to `length` bytes at the offset `from`; returns how many were read.
    std::size_t read(std::size_t from, void *target, std::size_t length) const {
        std::size_t done = 0;
        while (done < length) {
            const ssize_t part =
                pread(descriptor_, static_cast<char *>(target) + done, length - done, from + done);
            if (part <= 0) break;
            done += part;
        }
        return done;
    }
    bool write(std::size_t to, const void *source, std::size_t length) const {
        std::size_t done = 0;
        while (done < length) {
            const ssize_t part =
                pwrite(descriptor_, static_cast<const char *>(source) + done, length - done, to + done);
            if (part <= 0) return false;
            done += part;
        }
        return true;
    }
    bool sync() const { return fdatasync(descriptor_) == 0; }

  private:
    int descriptor_ = -1;
};

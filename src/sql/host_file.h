// An open file of the database directory, read and written whole stretches at a time.
//
// The super-user works in a directory that belongs to somebody else, so no link is followed and nothing but a
// regular file is opened. What fails leaves its cause in errno.
#pragma once

#include <sys/stat.h>
#include <unistd.h>

#include <cstddef>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <utility>

class host_file {
  public:
    host_file() = default;
    // Opens a file that is there.
    host_file(int directory, const std::string &name, int flags);
    // Makes a new file in the place of whatever has the name. It takes owner, group and rights from `former`,
    // the file that it is to replace. When there is none, it takes them from the first of `others` that is
    // there, but gives strangers no rights: it may hold passwords. Without any, it belongs to the directory's
    // owner.
    static host_file make(int directory, const std::string &name, const std::string &former,
                          std::initializer_list<std::string> others);
    // Makes a file where there is none of that name, otherwise EEXIST. It has its owner and its rights before
    // its name, so that others may be waiting for it: those of `model`, or without it the directory's.
    static host_file make_first(int directory, const std::string &name, const std::string &model);

    // Makes a new file with the owner, the group and the rights of `model`.
    static host_file make_like(int directory, const std::string &name, const struct stat &model);

    host_file(host_file &&other) noexcept : descriptor_(std::exchange(other.descriptor_, -1)) {}
    host_file &operator=(host_file &&other) noexcept {
        std::swap(descriptor_, other.descriptor_);
        return *this;
    }
    ~host_file();

    bool is_open() const { return descriptor_ >= 0; }
    int descriptor() const { return descriptor_; }
    ssize_t size() const;  // -1 when it cannot be told

    // Answers how much there was, which is less than `length` only at the end of the file; -1 for an error.
    ssize_t read(std::size_t from, void *target, std::size_t length) const;
    // Where the next bytes lie that are not in a hole of the file; its size when there are none.
    std::size_t next_data(std::size_t from) const;
    bool write(std::size_t to, const void *source, std::size_t length) const;
    bool cut(std::size_t length) const { return ftruncate(descriptor_, static_cast<off_t>(length)) == 0; }
    bool sync() const { return fdatasync(descriptor_) == 0; }

  private:
    static host_file create(int directory, const std::string &name, int flags, const struct stat &model);
    int descriptor_ = -1;
};

class host_directory {
  public:
    host_directory(int parent, const std::string &name);  // follows no link
    host_directory(const host_directory &) = delete;
    host_directory &operator=(const host_directory &) = delete;
    ~host_directory();
    bool is_open() const { return descriptor_ >= 0; }
    int descriptor() const { return descriptor_; }

  private:
    int descriptor_;
};

// Gives an open file or directory the owner, the group and the rights of `model`. Only the super-user can
// give it away; anybody else keeps at least the group, if it is one of his.
bool take_owner_and_rights(int file, const struct stat &model);

// Tells a file from every other one, and from itself after a change. All files that are not there are the
// same, but not one that cannot be looked at.
struct file_identity {
    dev_t device = 0;
    ino_t number = 0;
    off_t size = 0;
    std::int64_t seconds = 0, nanoseconds = 0;  // when it was last changed
    int error = 0;                              // why nothing is known of it
    bool operator==(const file_identity &) const = default;
};
file_identity identify(int directory, const std::string &name);

// How many bytes this process may still write to the file system of a directory. One that does not tell is
// taken for empty.
std::uint64_t free_bytes(int directory);

// Whether the directory is known to have nothing of that name. What cannot be looked at is not absent.
bool is_absent(int directory, const std::string &name);

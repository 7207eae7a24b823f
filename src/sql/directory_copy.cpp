/*
 * Copies a directory tree into a new, locked directory and renames that when all is on the disk.
 * The constructor clears away leftovers and makes the directory, take() sends a tree_copy through
 * the source, and finish() has to come last, as the destructor removes whatever still has the
 * unfinished name. The walk goes by open descriptors, one pair for each level, rather than by
 * whole paths. What cannot be read is noted in the gaps and passed over, while a failure to write
 * ends the walk. The cause travels in errno, so clean-up code saves and restores it.
 */
#include "sql/directory_copy.h"

#include <dirent.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <climits>
#include <cstdio>
#include <filesystem>
#include <string_view>

#include "base/crash_guard.h"
#include "sql/host_file.h"

namespace {

constexpr const char *unfinished = ".unfinished";

// False when the directory cannot be read to its end.
bool list(int directory, std::vector<std::string> &names) {
    // Opening "." anew gives the listing a descriptor and a read position of its own; closedir()
    // then leaves the caller's descriptor open.
    DIR *listing = fdopendir(openat(directory, ".", O_RDONLY | O_DIRECTORY | O_CLOEXEC));
    if (!listing) return false;
    // readdir() gives null at the end and on failure alike. Only errno tells them apart, so it
    // must be zero before the loop.
    errno = 0;
    while (const dirent *entry = readdir(listing))
        if (const std::string name = entry->d_name; name != "." && name != "..") names.push_back(name);
    const int cause = errno;
    closedir(listing);
    errno = cause;
    return cause == 0;
}

// The names of copies of one directory differ in the digits of their dates.
bool differ_in_digits_only(std::string_view a, std::string_view b) {
    // The lengths must agree too: "a-19" matches "a-20", but "a-9" does not match "a-10". Equal
    // names match as well.
    return std::ranges::equal(a, b, [](unsigned char one, unsigned char other) {
        return one == other || (std::isdigit(one) && std::isdigit(other));
    });
}

bool is_same(const struct stat &a, const struct stat &b) {
    // Inode numbers are unique within one file system only, hence the device.
    return a.st_ino == b.st_ino && a.st_dev == b.st_dev;
}

bool contains(int directory, const struct stat &place) {
    struct stat status;
    if (fstat(directory, &status) != 0) return false;
    if (is_same(status, place)) return true;
    std::vector<std::string> names;
    list(directory, names);
    return std::ranges::any_of(names, [&](const std::string &name) {
        // Symbolic links are not followed, so the search cannot run in circles through them.
        if (fstatat(directory, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0 || !S_ISDIR(status.st_mode))
            return false;
        const host_directory inner(directory, name);
        // The comparison comes before the descent, so a sub-directory that cannot be opened is
        // still recognised itself, though not searched.
        return is_same(status, place) || (inner.is_open() && contains(inner.descriptor(), place));
    });
}

// Removes what killed processes have left of their copies. One that is still at work has the lock.
void remove_leftovers(const std::filesystem::path &copy) {
    const std::string place = copy.has_parent_path() ? copy.parent_path() : ".";
    const host_directory directory(AT_FDCWD, place);
    std::vector<std::string> names;
    if (!directory.is_open() || !list(directory.descriptor(), names)) return;
    for (const std::string &name : names) {
        // The name compared with ends in the suffix of unfinished copies, so a finished copy,
        // which lacks it, does not match.
        if (!differ_in_digits_only(name, copy.filename().native())) continue;
        const host_directory leftover(directory.descriptor(), name);
        std::error_code ignored;
        // LOCK_NB makes this fail at once instead of waiting for a copy still at work. The lock
        // taken here goes when `leftover` is closed.
        if (leftover.is_open() && flock(leftover.descriptor(), LOCK_EX | LOCK_NB) == 0)
            std::filesystem::remove_all(std::filesystem::path(place) / name, ignored);
    }
}

// `copied` also stands for entries left out on purpose. `unreadable` costs one entry and the walk
// goes on; `unwritable` ends the whole copy, and so does an interrupt.
enum result { copied, unreadable, unwritable };

result copy_content(const host_file &source, const host_file &copy) {
    std::vector<char> stretch(1 << 20);
    // The size at the start is the limit, so a file that keeps growing cannot hold up the copy for
    // ever.
    const ssize_t size = source.size();
    ssize_t position = 0, length = 0;
    // Holes are skipped and not written, which leaves them as holes in the copy.
    while ((position = source.next_data(position)) < size) {
        if (interrupt_noted()) {
            errno = EINTR;
            return unwritable;
        }
        const off_t hole = lseek(source.descriptor(), position, SEEK_HOLE);
        // Without a usable answer about holes, all up to the size counts as data. With a size of
        // 10 MiB and a hole at 3 MiB, three reads of 1 MiB reach the hole, and next_data() then
        // leaps over it.
        const ssize_t end = hole > position ? std::min<ssize_t>(hole, size) : size;
        length = source.read(position, stretch.data(), std::min<ssize_t>(stretch.size(), end - position));
        // Nothing read means that the file has become shorter meanwhile; that is no error, and the
        // cut below takes the new size.
        if (length <= 0) break;
        if (!copy.write(position, stretch.data(), length)) return unwritable;
        position += length;
    }
    if (length < 0) return unreadable;
    return copy.cut(std::min(size, source.size())) ? copied : unwritable;  // a hole may be its end
}

// Walks the source depth first: copy_all() goes through one directory, copy_entry() chooses by the
// kind of entry, and copy_sub_directory() calls copy_all() again one level down.
class tree_copy {
  public:
    tree_copy(std::string name, copy_gaps &gaps) : name_(std::move(name)), gaps_(gaps) {}

    // `path` leads from the top to this directory; it is empty or ends with "/".
    bool copy_all(int from, int to, const std::string &path) {
        std::vector<std::string> names;
        // The names read before the failure are still copied. For a directory "a/b" the gap is
        // noted as "a/b/.".
        if (!list(from, names)) gaps_.unreadable[path + "."] = errno;
        for (const std::string &name : names) {
            if (interrupt_noted()) {
                errno = EINTR;
                return false;
            }
            const result result = copy_entry(from, to, name, path);
            // is_absent() below changes errno, so the cause is kept first.
            const int cause = errno;
            if (result == unwritable) return false;
            // What somebody removes meanwhile is not missed.
            if (result == unreadable && !is_absent(from, name)) gaps_.unreadable[path + name] = cause;
        }
        struct stat status;
        // This waits until the entries are done: each one made changes the directory's
        // modification time, and the rights taken over may forbid writing.
        return fstat(from, &status) == 0 && take_owner_and_rights(to, status) && take_times(to, "", status);
    }

  private:
    static bool take_times(int directory, const std::string &name, const struct stat &status) {
        // An empty name stands for the open descriptor itself. A named entry is not followed, so a
        // link gets the times and not its target.
        const struct timespec times[] = {status.st_atim, status.st_mtim};
        return (name.empty() ? futimens(directory, times)
                             : utimensat(directory, name.c_str(), times, AT_SYMLINK_NOFOLLOW)) == 0;
    }

    static result copy_file(int from, int to, const std::string &name, const struct stat &status) {
        const host_file source(from, name, O_RDONLY);
        if (!source.is_open()) return unreadable;
        const host_file copy = host_file::make_like(to, name, status);
        if (!copy.is_open()) return unwritable;
        const result result = copy_content(source, copy);
        const int cause = errno;
        // Half a file would pass for a whole one, so it goes. The gap is noted by copy_all().
        if (result == unreadable) unlinkat(to, name.c_str(), 0);
        errno = cause;
        // Times come after the content, as writing changes them. A failure here turns `copied`
        // into `unwritable`; other results pass unchanged.
        return result != copied || take_times(copy.descriptor(), "", status) ? result : unwritable;
    }

    static result copy_link(int from, int to, const std::string &name, const struct stat &status) {
        char target[PATH_MAX];
        const ssize_t length = readlinkat(from, name.c_str(), target, sizeof target);
        if (length < 0) return unreadable;
        // readlinkat() puts no zero behind the target; the string made from its length supplies
        // one.
        return symlinkat(std::string(target, length).c_str(), to, name.c_str()) == 0 &&
                       take_times(to, name, status)
                   ? copied
                   : unwritable;
    }

    result copy_sub_directory(int from, int to, const std::string &name, const std::string &path) {
        if (path.empty() && name == "lost+found") return copied;  // the file system's own
        // Only as much of the name as this copy's own is long is compared. For "save-12" that
        // leaves out "save-07" and "save-07.unfinished", but not "save-7". It also keeps a copy
        // made inside the source from being copied into itself.
        if (differ_in_digits_only(name.substr(0, name_.size()), name_)) {
            gaps_.former_copies.push_back(path + name);
            return copied;
        }
        const host_directory source(from, name);
        if (!source.is_open()) return unreadable;
        // Nobody but the owner gets in until copy_all() has filled it and set the final rights.
        if (mkdirat(to, name.c_str(), 0700) != 0) return unwritable;
        const host_directory copy(to, name);
        return copy.is_open() && copy_all(source.descriptor(), copy.descriptor(), path + name + '/')
                   ? copied
                   : unwritable;
    }

    result copy_entry(int from, int to, const std::string &name, const std::string &path) {
        struct stat status;
        if (fstatat(from, name.c_str(), &status, AT_SYMLINK_NOFOLLOW) != 0) return unreadable;
        if (S_ISREG(status.st_mode)) return copy_file(from, to, name, status);
        if (S_ISLNK(status.st_mode)) return copy_link(from, to, name, status);
        if (S_ISDIR(status.st_mode)) return copy_sub_directory(from, to, name, path);
        return copied;  // a pipe or a socket has no content
    }

    const std::string name_;  // of the copy
    copy_gaps &gaps_;
};

}  // namespace

directory_copy::directory_copy(const std::string &name) : name_(name), unfinished_(name + unfinished) {
    struct stat found;
    // lstat() also finds a link that leads nowhere, so such a name counts as taken.
    if (lstat(name.c_str(), &found) == 0) {
        errno = EEXIST;
        return;
    }
    // This has to precede mkdir(), since a leftover may have the very same name.
    remove_leftovers(unfinished_);
    if (mkdir(unfinished_.c_str(), 0700) != 0) return;
    copy_ = open(unfinished_.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
    if (is_open()) flock(copy_, LOCK_EX | LOCK_NB);  // where that cannot be, nobody else can and removes it
}

directory_copy::~directory_copy() {
    if (!is_open()) return;
    // The caller may ask for the cause after the object is gone.
    const int cause = errno;
    std::error_code ignored;
    // The lock is held until the removal is over, as close() comes after it.
    std::filesystem::remove_all(unfinished_, ignored);  // which finish() has renamed
    close(copy_);
    errno = cause;
}

bool directory_copy::take(int directory, copy_gaps &gaps) {
    return tree_copy(std::filesystem::path(name_).filename(), gaps).copy_all(directory, copy_, "");
}

bool directory_copy::finish(const std::string &suffix) {
    // The content must be on the disk before the final name appears, or a crash could leave an
    // incomplete copy under it. The fsync() of the parent directory then does the same for the new
    // name.
    if (syncfs(copy_) != 0 || std::rename(unfinished_.c_str(), (name_ + suffix).c_str()) != 0) return false;
    const std::string parent = std::filesystem::path(name_).parent_path();
    const host_directory place(AT_FDCWD, parent.empty() ? "." : parent);
    return place.is_open() && fsync(place.descriptor()) == 0;
}

bool directory_contains(int directory, const std::string &place) {
    struct stat status;
    // Unlike the search below it, stat() follows links, so the place is compared by what it leads
    // to.
    return stat(place.c_str(), &status) == 0 && contains(directory, status);
}

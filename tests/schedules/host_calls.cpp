// The calls by which the engine reaches the host. Here they take the place of the C library's, and of the
// engine's own questions after its process. Outside the simulated processes they are the real ones.
#include <dirent.h>
#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <sys/syscall.h>
#include <time.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdarg>
#include <cstdlib>
#include <cstring>

#include "simulated_host.h"
#include "sql/journal.h"

namespace {

constexpr int first_descriptor = 1 << 20;

struct open_file {
    std::shared_ptr<disk_file> file;  // null for the directory
    const process *owner = nullptr;   // null when it is closed
    bool is_writable = false;
};
std::vector<open_file> open_files;
int directory_locked_by = -1;

int answer(int error) {
    errno = error;
    return -1;
}

open_file *find(int descriptor) {
    const std::size_t place = static_cast<std::size_t>(descriptor) - first_descriptor;
    if (descriptor < first_descriptor || place >= open_files.size() || !open_files[place].owner)
        return nullptr;
    return &open_files[place];
}

bool is_directory(int descriptor) {
    return descriptor == AT_FDCWD || (find(descriptor) && !find(descriptor)->file);
}

int give_descriptor(std::shared_ptr<disk_file> file, bool is_writable) {
    std::size_t place = 0;
    while (place < open_files.size() && open_files[place].owner) ++place;
    if (place == open_files.size()) open_files.emplace_back();
    open_files[place] = {std::move(file), host.running, is_writable};
    return first_descriptor + static_cast<int>(place);
}

int &lock_of(const open_file &opened) { return opened.file ? opened.file->locked_by : directory_locked_by; }

void unlock(const open_file &opened, int descriptor) {
    if (lock_of(opened) != descriptor) return;
    host.replaces_files = false;
    lock_of(opened) = -1;
    host.wake_waiting();
}

void close_place(std::size_t place) {
    unlock(open_files[place], first_descriptor + static_cast<int>(place));
    open_files[place] = {};
}

std::string_view name_of(const open_file &opened) {
    if (!host.trace) return "";
    return opened.file ? host.disk.name_of(opened.file.get()) : ".";
}

void touch(disk_file &file) { file.modified = file.changed = host.file_time(); }

void tell(const disk_file *file, struct stat &status) {
    status = {};
    status.st_dev = 1;
    status.st_ino = file ? file->number : simulated_disk::directory_number;
    status.st_mode = file ? S_IFREG | file->mode : S_IFDIR | 0770;
    if (!file) return;
    status.st_nlink = file->links;
    status.st_size = static_cast<off_t>(file->bytes.size());
    status.st_mtim = {file->modified / 1'000'000'000, file->modified % 1'000'000'000};
    status.st_ctim = {file->changed / 1'000'000'000, file->changed % 1'000'000'000};
}

}  // namespace

void simulated_host::close_all_of(const process &one) {
    for (std::size_t i = 0; i < open_files.size(); ++i)
        if (open_files[i].owner == &one) close_place(i);
}

extern "C" {

int openat(int directory, const char *name, int flags, ...) {
    va_list rest;
    va_start(rest, flags);
    const unsigned mode = flags & (O_CREAT | __O_TMPFILE) ? va_arg(rest, unsigned) : 0;
    va_end(rest);
    if (!host.running) return static_cast<int>(syscall(SYS_openat, directory, name, flags, mode));
    if (!is_directory(directory)) return answer(EBADF);
    const bool is_unnamed = (flags & O_TMPFILE) == O_TMPFILE, makes = is_unnamed || flags & O_CREAT;
    const bool is_writable = (flags & O_ACCMODE) != O_RDONLY;
    if (host.fails(makes ? "create" : "open", name,
                   opens | may_throw | (makes ? needs_room | changes : reads)))
        return -1;
    if (is_writable && !host.running->may_write) return answer(EACCES);
    if (is_unnamed && !host.has_unnamed_files) return answer(EOPNOTSUPP);
    if (makes) {
        if (!is_unnamed && host.disk.find(name)) return answer(EEXIST);
        if (!host.has_room_for_tables && std::string_view(name).ends_with("M.new") && host.random.one_in(2))
            return answer(ENOSPC);
        const auto file = host.disk.make();
        file->mode = mode;
        touch(*file);
        if (!is_unnamed) host.disk.give_name(name, file);
        return give_descriptor(file, is_writable);
    }
    if (strcmp(name, ".") == 0) return give_descriptor(nullptr, false);
    const auto found = host.disk.find(name);
    return found ? give_descriptor(found, is_writable) : answer(ENOENT);
}

int close(int descriptor) {
    if (descriptor < first_descriptor) return static_cast<int>(syscall(SYS_close, descriptor));
    if (!find(descriptor)) return answer(EBADF);
    close_place(descriptor - first_descriptor);
    return 0;
}

int fstat(int descriptor, struct stat *status) noexcept {
    if (!host.running) return static_cast<int>(syscall(SYS_fstat, descriptor, status));
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    const auto file = opened->file;
    if (host.fails("fstat", name_of(*opened), reads)) return -1;
    tell(file.get(), *status);
    return 0;
}

int fstatat(int directory, const char *name, struct stat *status, int flags) noexcept {
    if (!host.running) return static_cast<int>(syscall(SYS_newfstatat, directory, name, status, flags));
    if (!is_directory(directory)) return answer(EBADF);
    if (host.fails("stat", name, reads)) return -1;
    const auto found = host.disk.find(name);
    if (!found) return answer(ENOENT);
    tell(found.get(), *status);
    return 0;
}

int stat(const char *name, struct stat *status) noexcept {
    if (!host.running) return static_cast<int>(syscall(SYS_stat, name, status));
    if (strcmp(name, ".") != 0) return fstatat(AT_FDCWD, name, status, 0);
    tell(nullptr, *status);
    return 0;
}

ssize_t pread(int descriptor, void *target, size_t length, off_t from) {
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    const std::string_view name = name_of(*opened);
    const auto file = opened->file;
    if (host.fails("read", name, reads | may_throw, from)) return -1;
    std::size_t done = 0;
    while (done < length && from + done < file->bytes.size()) {
        if (done > 0 && host.fails("read on", name, reads, from + done)) break;
        if (from + done >= file->bytes.size()) break;  // it was cut
        const std::size_t part = std::min(
            {length - done, disk_page - (from + done) % disk_page, file->bytes.size() - from - done});
        memcpy(static_cast<char *>(target) + done, file->bytes.data() + from + done, part);
        done += part;
    }
    return static_cast<ssize_t>(done);
}

ssize_t pwrite(int descriptor, const void *source, size_t length, off_t to) {
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    if (!opened->is_writable) host.stop("writes a file that is open for reading");
    const std::string_view name = name_of(*opened);
    const auto file = opened->file;
    if (host.fails("write", name, needs_room | changes | may_throw, to)) return -1;
    touch(*file);
    for (std::size_t done = 0; done < length;) {
        if (host.fails("write bytes", name, needs_room | changes, to + done))
            return done > 0 ? static_cast<ssize_t>(done) : -1;
        std::size_t part = std::min(length - done, disk_page - (to + done) % disk_page);
        if (!host.is_alone() && part > 1 && host.random.one_in(8))
            part = 1 + host.random.below(static_cast<int>(part));
        host.disk.write(*file, to + done, {static_cast<const char *>(source) + done, part});
        done += part;
    }
    return static_cast<ssize_t>(length);
}

int ftruncate(int descriptor, off_t length) noexcept {
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    if (!opened->is_writable) host.stop("cuts a file that is open for reading");
    const auto file = opened->file;
    if (host.fails("cut", name_of(*opened), changes, length)) return -1;
    host.disk.cut(*file, length);
    touch(*file);
    return 0;
}

off_t lseek(int descriptor, off_t to, int whence) noexcept {
    const open_file *opened = find(descriptor);
    if (!opened) return syscall(SYS_lseek, descriptor, to, whence);
    // SEEK_DATA, without holes.
    return static_cast<std::size_t>(to) < opened->file->bytes.size() ? to : answer(ENXIO);
}

int fsync(int descriptor) {
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    const auto file = opened->file;
    if (host.fails("sync", name_of(*opened), needs_room | may_throw)) return -1;
    if (file && std::string_view(host.disk.name_of(file.get())).ends_with("M.new"))
        host.replaces_files = true;
    if (file)
        host.disk.sync(*file);
    else
        host.disk.sync_names();
    return 0;
}
int fdatasync(int descriptor) { return fsync(descriptor); }
int syncfs(int descriptor) noexcept {
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    if (host.fails("sync all", name_of(*opened), needs_room)) return -1;
    host.disk.sync_all();
    return 0;
}

// It only tells: somebody else may make room before the next write.
int fstatvfs(int, struct statvfs *status) noexcept {
    *status = {};
    status->f_frsize = disk_page;
    status->f_blocks = host.told_pages;
    status->f_bfree = status->f_bavail = host.told_pages - std::min(host.told_pages, host.disk.pages());
    return 0;
}

int renameat(int directory, const char *from, int, const char *to) {
    if (!is_directory(directory)) return answer(EBADF);
    if (host.fails("rename", std::string(from) + " to " + to, needs_room | changes)) return -1;
    const auto file = host.disk.find(from);
    if (!file) return answer(ENOENT);
    host.disk.rename(from, to);
    if (strcmp(to, journal_name) == 0) host.replaces_files = false;
    file->changed = host.file_time();
    return 0;
}

int unlinkat(int directory, const char *name, int) noexcept {
    if (!is_directory(directory)) return answer(EBADF);
    if (host.fails("remove", name, changes)) return -1;
    const auto file = host.disk.find(name);
    if (!file) return answer(ENOENT);
    host.disk.remove_name(name);
    file->changed = host.file_time();
    return 0;
}

// Gives a name to an open file, or to a file of the directory.
int linkat(int, const char *from, int directory, const char *to, int) noexcept {
    if (!is_directory(directory)) return answer(EBADF);
    if (host.fails("link", to, needs_room | changes)) return -1;
    constexpr std::string_view open_ones = "/proc/self/fd/";
    const bool is_open = std::string_view(from).starts_with(open_ones);
    const open_file *opened = is_open ? find(atoi(from + open_ones.size())) : nullptr;
    const auto file = opened ? opened->file : host.disk.find(from);
    if (!file) return answer(ENOENT);
    if (host.disk.find(to)) return answer(EEXIST);
    host.disk.give_name(to, file);
    return 0;
}

int flock(int descriptor, int operation) noexcept {
    const open_file *opened = find(descriptor);
    if (!opened) return answer(EBADF);
    if (operation & LOCK_UN) {  // at once: what the engine answers next holds when others can begin
        unlock(*opened, descriptor);
        return 0;
    }
    if (host.fails("lock", name_of(*opened), 0)) return -1;
    int &holder = lock_of(*find(descriptor));
    if (holder >= 0 && holder != descriptor) {
        host.running->found_lock_busy = true;
        return answer(EWOULDBLOCK);
    }
    holder = descriptor;
    return 0;
}

pid_t getpid() noexcept {
    return host.running ? 1000 + host.running->number : static_cast<pid_t>(syscall(SYS_getpid));
}
int fchown(int, uid_t, gid_t) noexcept { return 0; }
int fchmod(int descriptor, mode_t mode) noexcept {
    if (const open_file *opened = find(descriptor); opened && opened->file) opened->file->mode = mode;
    return 0;
}

struct listing {
    std::vector<std::string> names;
    std::size_t next = 0;
    struct dirent entry;
    int descriptor;
};
DIR *fdopendir(int descriptor) {
    if (descriptor < 0) return nullptr;
    auto *made = new listing{{}, 0, {}, descriptor};
    for (const auto &[name, file] : host.disk.files()) made->names.push_back(name);
    return reinterpret_cast<DIR *>(made);
}
struct dirent *readdir(DIR *directory) {
    auto *from = reinterpret_cast<listing *>(directory);
    if (from->next == from->names.size()) return nullptr;
    strncpy(from->entry.d_name, from->names[from->next++].c_str(), sizeof from->entry.d_name - 1);
    return &from->entry;
}
int closedir(DIR *directory) {
    auto *closed = reinterpret_cast<listing *>(directory);
    close(closed->descriptor);
    delete closed;
    return 0;
}

int clock_gettime(clockid_t clock, struct timespec *time) noexcept {
    if (!host.running) return static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    *time = {host.now / 1'000'000'000, host.now % 1'000'000'000};
    return 0;
}
time_t time(time_t *) noexcept {
    struct timespec now;
    clock_gettime(CLOCK_REALTIME, &now);
    return now.tv_sec;
}
// Only who waits for the lock sleeps.
int nanosleep(const struct timespec *length, struct timespec *rest) {
    if (!host.running) return static_cast<int>(syscall(SYS_nanosleep, length, rest));
    host.wait();
    return 0;
}
}

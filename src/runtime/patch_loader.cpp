#include "runtime/patch_loader.h"

#include <dlfcn.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <csignal>
#include <cstdarg>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/regular_file.h"
#include "runtime/patch.h"

namespace fs = std::filesystem;

namespace {

const std::string patch_directory = "/KRV3bin/patches/";

std::string program_name;
bool traced = false;

enum class line_kind { progress, error };

[[gnu::format(printf, 2, 3)]] void log(line_kind kind, const char *format, ...) {
    if (kind == line_kind::progress && !traced) return;
    char text[1024];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    if (kind == line_kind::error) std::fputs(text, stderr);

    const std::string path = patch_directory + "patcher.log";
    const int file = open_regular_file(AT_FDCWD, host_path(path), O_WRONLY | O_APPEND | O_CREAT, 0644);
    if (file < 0) {
        std::perror(("error opening " + path).c_str());
        return;
    }
    char now[32];
    const std::time_t seconds = std::time(nullptr);
    dprintf(file, "patcher %.24s - %s(%d) - %s", ctime_r(&seconds, now), program_name.c_str(), getpid(),
            text);
    close(file);
}

// --- Which file may be loaded

// True when only the super-user, the program's owner and the user himself can change what is there.
bool is_trusted(const fs::path &path) {
    struct stat status {
    }, program{};
    if (stat(path.c_str(), &status) != 0 || stat("/proc/self/exe", &program) != 0) return false;
    const uid_t owner = status.st_uid;
    if (owner != 0 && owner != program.st_uid && owner != geteuid()) return false;
    const bool others_write = (status.st_mode & (S_IWGRP | S_IWOTH)) != 0;
    const bool others_cannot_replace = S_ISDIR(status.st_mode) && (status.st_mode & S_ISVTX) != 0;
    return !others_write || others_cannot_replace;
}

// The real place of a patch or of the list of patches; empty for one that must not be read.
fs::path trusted_place(const std::string &entry) {
    std::error_code missing;
    const fs::path directory = fs::canonical(host_path(patch_directory), missing);
    if (missing) return {};
    const fs::path file = fs::canonical(host_path(entry), missing);
    if (missing || !fs::is_regular_file(file, missing) ||
        std::mismatch(directory.begin(), directory.end(), file.begin(), file.end()).first != directory.end())
        return {};
    for (fs::path part = file; is_trusted(part); part = part.parent_path())
        if (part == part.root_path()) return file;
    return {};
}

// --- Replacing functions in the running code

// A jump reaches 2 GiB, and libraries lie further from the program than that. It therefore leads to a second,
// longer jump in a page near the function.
constexpr std::size_t jump_size = 5;
constexpr std::size_t far_jump_size = 16;
constexpr std::uint8_t jump_code = 0xE9;
constexpr std::uint8_t far_jump_code[] = {0xFF, 0x25, 0, 0, 0, 0};  // to the address that follows

using code = std::array<std::uint8_t, jump_size>;

std::uintptr_t address(const void *place) { return reinterpret_cast<std::uintptr_t>(place); }

std::uint8_t *pages_near(const void *function, std::size_t size) {
    constexpr std::intptr_t step = 1 << 20, furthest = std::intptr_t{1900} << 20;
    const std::uintptr_t start = address(function) & ~std::uintptr_t{step - 1};
    for (std::intptr_t distance = step; distance < furthest; distance += step)
        for (const std::uintptr_t wanted : {start - distance, start + distance}) {
            void *place = mmap(reinterpret_cast<void *>(wanted), size, PROT_READ | PROT_WRITE,
                               MAP_PRIVATE | MAP_ANONYMOUS | MAP_FIXED_NOREPLACE, -1, 0);
            if (place == MAP_FAILED) continue;
            if (address(place) == wanted) return static_cast<std::uint8_t *>(place);
            munmap(place, size);
        }
    return nullptr;
}

bool write_code(void *function, const code &bytes) {
    const std::uintptr_t page_size = static_cast<std::uintptr_t>(sysconf(_SC_PAGESIZE));
    const std::uintptr_t first = address(function) & ~(page_size - 1);
    const std::size_t size = address(function) + jump_size - first;
    void *pages = reinterpret_cast<void *>(first);
    // This code itself may lie on the same page, which therefore stays executable.
    if (mprotect(pages, size, PROT_READ | PROT_WRITE | PROT_EXEC) != 0) return false;
    std::memcpy(function, bytes.data(), jump_size);
    mprotect(pages, size, PROT_READ | PROT_EXEC);
    return true;
}

// True when a jump at the start of the function would spoil the function after it.
bool is_too_short(void *function) {
    Dl_info last;
    return dladdr(static_cast<std::uint8_t *>(function) + jump_size - 1, &last) != 0 &&
           last.dli_saddr != nullptr && last.dli_saddr != function;
}

class patch {
  public:
    // Opens the library; false, with the reason logged, when it is no patch or not newer than `last_version`.
    bool open(const std::string &entry, int last_version);
    bool apply();
    // Restores the code, then closes the library.
    void withdraw();
    int version() const { return version_; }

  private:
    struct replaced_code {
        void *function;
        code original;
    };

    void *library_ = nullptr;
    int version_ = 0;
    const patched_function *functions_ = nullptr;
    std::vector<replaced_code> replaced_;
    std::uint8_t *far_jumps_ = nullptr;
    std::size_t far_jumps_size_ = 0;
};

bool patch::open(const std::string &entry, int last_version) {
    log(line_kind::progress, "opening active patch %s ...\n", entry.c_str());
    const fs::path place = trusted_place(entry);
    if (place.empty()) {
        log(line_kind::error, "pid %d patch %s refused: it is not below %s, or others can write it\n",
            getpid(), entry.c_str(), patch_directory.c_str());
        return false;
    }
    // Local symbols: patches may name their functions alike, and each means its own.
    library_ = dlopen(place.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (library_ == nullptr) {
        log(line_kind::error, "dlopen of %s failed: %s\n", entry.c_str(), dlerror());
        return false;
    }
    const int *version = static_cast<const int *>(dlsym(library_, "__patch_version"));
    functions_ = static_cast<const patched_function *>(dlsym(library_, "__patched_functions"));
    if (version == nullptr) {
        log(line_kind::error, "pid %d cannot find any version number: %s\n", getpid(), entry.c_str());
    } else if (functions_ == nullptr || functions_->replaced == nullptr) {
        log(line_kind::error, "pid %d invalid patch, no patched functions: %s\n", getpid(), entry.c_str());
    } else if (*version <= last_version) {
        log(line_kind::error, "pid %d patch version %d is lower than last applied patch %d\n", getpid(),
            *version, last_version);
    } else {
        version_ = *version;
        log(line_kind::progress, "registering patch version %d\n", version_);
        return true;
    }
    withdraw();
    return false;
}

bool patch::apply() {
    std::size_t count = 0;
    while (functions_[count].replaced != nullptr) ++count;
    far_jumps_size_ = count * far_jump_size;
    far_jumps_ = pages_near(functions_->replaced, far_jumps_size_);
    if (far_jumps_ == nullptr) {
        log(line_kind::error, "pid %d patch version %d: no room near the program\n", getpid(), version_);
        return false;
    }
    for (std::size_t i = 0; i < count; ++i) {
        std::uint8_t *far_jump = far_jumps_ + i * far_jump_size;
        std::memcpy(far_jump, far_jump_code, sizeof far_jump_code);
        std::memcpy(far_jump + sizeof far_jump_code, &functions_[i].replacement, sizeof(void *));
    }
    if (mprotect(far_jumps_, far_jumps_size_, PROT_READ | PROT_EXEC) != 0) {
        log(line_kind::error, "pid %d patch version %d: %s\n", getpid(), version_, std::strerror(errno));
        return false;
    }

    for (std::size_t i = 0; i < count; ++i) {
        void *function = functions_[i].replaced;
        const auto distance = static_cast<std::intptr_t>(address(far_jumps_ + i * far_jump_size) -
                                                         address(function) - jump_size);
        const auto displacement = static_cast<std::int32_t>(distance);
        log(line_kind::progress, "old=%#.8lx, new=%#.8lx, disp=%#.8x\n", address(function),
            address(functions_[i].replacement), static_cast<unsigned>(displacement));
        replaced_code former{function, {}};
        std::memcpy(former.original.data(), function, jump_size);
        code jump{jump_code};
        std::memcpy(jump.data() + 1, &displacement, sizeof displacement);
        if (displacement != distance || is_too_short(function) || !write_code(function, jump)) {
            log(line_kind::error, "pid %d patch version %d: function %zu cannot be replaced\n", getpid(),
                version_, i + 1);
            return false;
        }
        replaced_.push_back(former);
    }
    return true;
}

void patch::withdraw() {
    for (; !replaced_.empty(); replaced_.pop_back())
        if (!write_code(replaced_.back().function, replaced_.back().original)) {
            // The program still jumps into the library, which therefore stays.
            log(line_kind::error, "pid %d patch version %d cannot be withdrawn: %s\n", getpid(), version_,
                std::strerror(errno));
            return;
        }
    if (far_jumps_ != nullptr) munmap(far_jumps_, far_jumps_size_);
    dlclose(library_);
}

// --- The patches of this program. They stay loaded while it ends: what runs last may be patched as well.

std::vector<patch> patches;

void withdraw_down_to(std::size_t count) {
    for (; patches.size() > count; patches.pop_back()) patches.back().withdraw();
}

// Notes where the code of the patches lies in this process: a crash dump names places in it.
void save_maps() {
    std::error_code missing;
    const std::string directory = fs::canonical(host_path(patch_directory), missing);
    std::string lines;
    std::ifstream maps("/proc/self/maps");
    for (std::string line; std::getline(maps, line);)
        if (line.find("r-xp") != std::string::npos && line.find(directory) != std::string::npos)
            lines += line + '\n';
    const std::string path = "/usr2/patches/" + program_name + ".maps";
    if (const int error = replace_file(path, lines); error != 0)
        log(line_kind::progress, "error fopen %s: %s\n", path.c_str(), std::strerror(error));
}

// The entries of the configuration: every line but comments and empty ones.
bool read_configuration(std::vector<std::string> &entries) {
    const std::string path = patch_directory + program_name + ".conf";
    std::ifstream file;
    if (const fs::path place = trusted_place(path); !place.empty()) {
        file.open(place);
    } else if (access(host_path(path).c_str(), F_OK) == 0) {
        log(line_kind::error,
            "pid %d configuration file %s refused: it is not a file below %s, or others can write it\n",
            getpid(), path.c_str(), patch_directory.c_str());
        return false;
    }
    if (!file.is_open()) {
        log(line_kind::progress, "configuration file %s doesn't exist or is not readable\n", path.c_str());
        return false;
    }
    for (std::string line; std::getline(file, line);)
        if (!line.empty() && line[0] != '#') entries.push_back(line);
    return true;
}

}  // namespace

void __init_patch(const char *program_path) {
    program_name = fs::path(program_path).filename();
    std::signal(SIGRTMIN + 7, SIG_IGN);  // asks the programs that never end to look at their patches again
    patch_pass();
}

void patch_pass() {
    traced = access(host_path(patch_directory + program_name + ".dotrace").c_str(), R_OK) == 0;
    log(line_kind::progress, "----- %s -----\n", program_name.c_str());
    std::vector<std::string> entries;
    if (!read_configuration(entries)) return;

    const std::size_t before = patches.size();
    log(line_kind::progress, "there are %zu patch already applied and %zu patches in conf file\n", before,
        entries.size());
    if (before > entries.size()) {
        log(line_kind::progress, "removing last patch of %zu\n", before);
        withdraw_down_to(before - 1);
        return;
    }

    for (std::size_t i = before; i < entries.size() && entries[i].find(patch_directory) != std::string::npos;
         ++i) {
        patch next;
        if (!next.open(entries[i], patches.empty() ? 0 : patches.back().version()))
            return withdraw_down_to(before);
        patches.push_back(next);
    }
    for (std::size_t i = before; i < patches.size(); ++i)
        if (!patches[i].apply()) return withdraw_down_to(before);
    if (patches.size() > before) save_maps();
}

// The start of a program, at the end of this file, runs the first pass. A pass reads the configuration, opens
// the new patches, replaces the functions that they name in the running code, and puts all back when one of
// them fails.
#include "runtime/patch_loader.h"

#include <dlfcn.h>
#include <pthread.h>
#include <semaphore.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cerrno>
#include <csignal>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "base/fixed_file.h"
#include "base/host_path.h"
#include "base/trusted_file.h"
#include "runtime/patch.h"
#include "runtime/patch_log.h"
#include "runtime/process_kind.h"

namespace fs = std::filesystem;

namespace {

// --- Which file may be loaded

// The real place of a patch or of the list of patches; empty for one that must not be read.
fs::path trusted_place(const std::string &entry) {
    std::error_code missing;
    const fs::path directory = fs::canonical(host_path(patch_directory), missing);
    const fs::path file = trusted_file(host_path(entry));
    if (missing ||
        std::mismatch(directory.begin(), directory.end(), file.begin(), file.end()).first != directory.end())
        return {};
    return file;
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
    if (mprotect(pages, size, PROT_READ | PROT_WRITE | PROT_EXEC) != 0) {
        std::perror("ptrace(1)");
        return false;
    }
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

// The ring of the registered patches' nodes begins and ends here.
patch_node sentinel{&sentinel, &sentinel};

class patch {
  public:
    // Opens the library and registers it; false, with the reason logged, when it is no patch or not newer
    // than the last one.
    bool open(const std::string &entry);
    bool apply();
    // Restores the code, then closes the library.
    void withdraw();
    // Closes the library of a program that ends. Its code stays in memory: what runs last may be patched as
    // well.
    void release();

  private:
    struct replaced_code {
        void *function;
        code original;
    };

    bool find_symbols();
    void register_node();
    void unlink_node();

    std::string place_;
    void *library_ = nullptr;
    patch_node *node_ = nullptr;
    int version_ = 0;
    const patched_function *functions_ = nullptr;
    std::vector<replaced_code> replaced_;
    std::uint8_t *far_jumps_ = nullptr;
    std::size_t far_jumps_size_ = 0;
};

bool patch::find_symbols() {
    const auto missing = [](const char *what) {
        const char *reason = dlerror();
        log_error("pid %d %s: %s\n", getpid(), what, reason != nullptr ? reason : "the table is empty");
        return false;
    };
    dlerror();
    const auto *version = static_cast<const int *>(dlsym(library_, "__patch_version"));
    if (version == nullptr) return missing("cannot find any version number");
    version_ = *version;
    node_ = static_cast<patch_node *>(dlsym(library_, "__patch_handle"));
    if (node_ == nullptr) return missing("cannot store patch handle");
    functions_ = static_cast<const patched_function *>(dlsym(library_, "__patched_functions"));
    if (functions_ == nullptr || functions_->replaced == nullptr)
        return missing("invalid patch, no patched functions");
    return true;
}

void patch::register_node() {
    log_progress("registering handle %p in handle structure %p\n", library_, static_cast<void *>(node_));
    log_progress("registering handle structure %p\n", static_cast<void *>(node_));
    log_progress("registering patch version %d\n", version_);
    *node_ = {&sentinel, sentinel.previous, library_, version_};
    sentinel.previous->next = node_;
    sentinel.previous = node_;
}

void patch::unlink_node() {
    node_->previous->next = node_->next;
    node_->next->previous = node_->previous;
}

bool patch::open(const std::string &entry) {
    log_progress("opening active patch %s ...\n", entry.c_str());
    if (access(host_path(entry).c_str(), F_OK) != 0) {
        log_error("dlopen of %s failed: %s\n", entry.c_str(), std::strerror(errno));
        return false;
    }
    const fs::path place = trusted_place(entry);
    if (place.empty()) {
        log_error("pid %d patch %s refused: it is not below %s, or others can write it\n", getpid(),
                  entry.c_str(), patch_directory.c_str());
        return false;
    }
    place_ = place;
    library_ = dlopen(place.c_str(), RTLD_NOW | RTLD_GLOBAL);
    if (library_ == nullptr) {
        log_error("dlopen of %s failed: %s\n", entry.c_str(), dlerror());
        return false;
    }
    if (find_symbols()) {
        const int last_version = sentinel.previous->version;
        if (version_ > last_version) {
            register_node();
            return true;
        }
        log_error("pid %d patch version %d is lower than last applied patch %d\n", getpid(), version_,
                  last_version);
    }
    dlclose(library_);
    return false;
}

bool patch::apply() {
    std::size_t count = 0;
    while (functions_[count].replaced != nullptr) ++count;
    far_jumps_size_ = count * far_jump_size;
    far_jumps_ = pages_near(functions_->replaced, far_jumps_size_);
    if (far_jumps_ == nullptr) {
        log_error("pid %d patch version %d: no room near the program\n", getpid(), version_);
        return false;
    }
    for (std::size_t i = 0; i < count; ++i) {
        std::uint8_t *far_jump = far_jumps_ + i * far_jump_size;
        std::memcpy(far_jump, far_jump_code, sizeof far_jump_code);
        std::memcpy(far_jump + sizeof far_jump_code, &functions_[i].replacement, sizeof(void *));
    }
    if (mprotect(far_jumps_, far_jumps_size_, PROT_READ | PROT_EXEC) != 0) {
        log_error("pid %d patch version %d: %s\n", getpid(), version_, std::strerror(errno));
        return false;
    }

    for (std::size_t i = 0; i < count; ++i) {
        void *function = functions_[i].replaced;
        const auto distance = static_cast<std::intptr_t>(address(far_jumps_ + i * far_jump_size) -
                                                         address(function) - jump_size);
        const auto displacement = static_cast<std::int32_t>(distance);
        log_progress("old=%#.8lx, new=%#.8lx, disp=%#.8x\n", address(function),
                     address(functions_[i].replacement), static_cast<unsigned>(displacement));
        replaced_code former{function, {}};
        std::memcpy(former.original.data(), function, jump_size);
        const code &saved = former.original;
        log_progress("original code { %.2x %.2x %.2x %.2x %.2x }\n", saved[0], saved[1], saved[2], saved[3],
                     saved[4]);
        code jump{jump_code};
        std::memcpy(jump.data() + 1, &displacement, sizeof displacement);
        if (displacement != distance || is_too_short(function) || !write_code(function, jump)) {
            log_error("pid %d patch version %d: function %zu cannot be replaced\n", getpid(), version_,
                      i + 1);
            return false;
        }
        replaced_.push_back(former);
    }
    log_progress("exiting apply_patch()\n");
    return true;
}

void patch::withdraw() {
    bool restored = true;
    for (; !replaced_.empty(); replaced_.pop_back())
        restored = write_code(replaced_.back().function, replaced_.back().original) && restored;
    unlink_node();
    if (!restored) {
        // The program still jumps into the library, which therefore stays.
        log_error("pid %d patch version %d cannot be withdrawn\n", getpid(), version_);
        return;
    }
    if (far_jumps_ != nullptr) munmap(far_jumps_, far_jumps_size_);
    dlclose(library_);
}

void patch::release() {
    log_progress("unregistering handle structure %p, patch version %d\n", static_cast<void *>(node_),
                 version_);
    unlink_node();
    log_progress("closing handle %p from handle structure %p\n", library_, static_cast<void *>(node_));
    if (dlopen(place_.c_str(), RTLD_NOW | RTLD_NOLOAD | RTLD_NODELETE) != nullptr) dlclose(library_);
}

// --- The patches of this program

std::vector<patch> patches;

void withdraw_down_to(std::size_t count) {
    for (; patches.size() > count; patches.pop_back()) patches.back().withdraw();
}

void release_patches() {
    for (; !patches.empty(); patches.pop_back()) patches.back().release();
}

// Notes where the code of the patches lies in this process: a crash dump names places in it.
void vqxpatcher_savemaps() {
    std::error_code missing;
    const std::string directory = fs::canonical(host_path(patch_directory), missing);
    std::string lines;
    std::ifstream maps("/proc/self/maps");
    if (!maps) return log_error("error fopen /proc/\n");
    for (std::string line; std::getline(maps, line);)
        if (line.find("r-xp") != std::string::npos && line.find(directory) != std::string::npos)
            lines += line + '\n';
    const std::string path = "/usr2/patches/" + patched_program + ".maps";
    if (replace_file(path, lines) != 0) log_error("error fopen %s\n", path.c_str());
}

// The entries of the configuration: every line but comments and empty ones.
bool read_configuration(std::vector<std::string> &entries) {
    const std::string path = patch_directory + patched_program + ".conf";
    std::ifstream file;
    if (const fs::path place = trusted_place(path); !place.empty()) {
        file.open(place);
    } else if (access(host_path(path).c_str(), F_OK) == 0) {
        log_error("pid %d configuration file %s refused: it is not a file below %s, or others can write it\n",
                  getpid(), path.c_str(), patch_directory.c_str());
        return false;
    }
    if (!file.is_open()) {
        log_progress("configuration file %s doesn't exist or is not readable\n", path.c_str());
        return false;
    }
    constexpr std::size_t longest_line = 255, most_entries = 676;
    for (std::string line; entries.size() < most_entries && std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (line.size() > longest_line) {
            log_error("pid %d entry %zu of %s is too long\n", getpid(), entries.size() + 1, path.c_str());
            line.clear();  // names no patch, and so ends the loading
        }
        entries.push_back(line);
    }
    return true;
}

// Runs ahead of the program's other threads while it lives, as far as the system grants that.
class raised_priority {
  public:
    raised_priority() { change_to(most_urgent); }
    ~raised_priority() { change_to(former_); }

  private:
    static constexpr int most_urgent = -20;
    static void change_to(int priority) {
        if (this_process != process_kind::mono) setpriority(PRIO_PROCESS, gettid(), priority);
    }
    const int former_ = getpriority(PRIO_PROCESS, gettid());
};

bool register_patches(const std::vector<std::string> &entries) {
    const std::size_t before = patches.size();
    for (std::size_t i = before; i < entries.size() && entries[i].find(patch_directory) != std::string::npos;
         ++i) {
        patch next;
        if (!next.open(entries[i])) return false;
        patches.push_back(next);
        log_progress("registered new patch %zu\n", i - before);
    }
    return true;
}

// Applies the patches from the `first` on, or withdraws them all.
bool apply_patches(std::size_t first) {
    const raised_priority urgent;
    if (before_patches_hook != nullptr) before_patches_hook();
    std::size_t next = first;
    for (; next < patches.size() && patches[next].apply(); ++next) send_patch_event(patch_event::applied);
    const bool applied = next == patches.size();
    if (!applied) withdraw_down_to(first);
    if (after_patches_hook != nullptr) after_patches_hook();
    return applied;
}

// --- Resident programs

constexpr std::string_view boot_program = "krv3_init";
constexpr std::string_view resident_programs[] = {boot_program, "mao", "gbrvstk"};

// A pass allocates and loads libraries, which no signal handler may do: the handler only counts the request.
sem_t pass_requests;
void note_request(int) { sem_post(&pass_requests); }

void answer_request() {
    look_at_trace_switch();
    log_progress("signal received\n");
    patch_pass();
}

void *patch_thread(void *) {
    for (;;)
        if (sem_wait(&pass_requests) == 0) answer_request();
}

void start_patch_thread(const char *program_path) {
    const bool of_kernel = this_process == process_kind::actor;
    pthread_t thread;
    if (pthread_create(&thread, nullptr, patch_thread, nullptr) != 0) {
        log_error(of_kernel ? "%s: la creation du thread noyau de patch a echouee"
                            : "%s: la creation du pthread de patch a echouee",
                  program_path);
        std::exit(1);
    }
    pthread_detach(thread);
}

const char *way_of_requests() {
    switch (this_process) {
        case process_kind::actor:
            return "actorDeclared&&threadCreate";
        case process_kind::multi:
            return "multiDeclared&&pthreadCreate";
        default:
            return "default case, monothread -> signal";
    }
}

}  // namespace

void __init_patch(const char *program_path) {
    const fs::path path(program_path);
    patched_program = (path.has_filename() ? path : path.parent_path()).filename();
    if (patched_program == boot_program && getppid() == 1) rotate_patch_log();
    look_at_trace_switch();
    log_progress("----- %s -----\n", patched_program.c_str());

    const bool resident = std::find(std::begin(resident_programs), std::end(resident_programs),
                                    patched_program) != std::end(resident_programs);
    sem_init(&pass_requests, 0, 0);
    std::signal(SIGRTMIN + 7, resident ? note_request : SIG_IGN);
    if (resident) log_progress("%s\n", way_of_requests());

    prepare_event_destination();
    std::atexit(release_patches);
    patch_pass();
    // Only now, so that no second pass overlaps the first; a request that has come meanwhile waits for it.
    if (resident && this_process != process_kind::mono) start_patch_thread(program_path);
}

void patch_pass_if_asked() {
    if (sem_trywait(&pass_requests) == 0) answer_request();
}

void patch_pass() {
    std::vector<std::string> entries;
    if (!read_configuration(entries)) return;

    const std::size_t before = patches.size();
    log_progress("there are %zu patch already applied and %zu patches in conf file\n", before,
                 entries.size());
    if (before == 0 && entries.empty()) return;
    if (before > entries.size()) {
        log_progress("removing last patch of %zu\n", before);
        withdraw_down_to(before - 1);
    } else if (register_patches(entries) && apply_patches(before)) {
        vqxpatcher_savemaps();
    } else {
        withdraw_down_to(before);
        send_patch_event(patch_event::pass_failed);
    }
}

/*
 * Answers questions about the host from the system clock, sysconf and the boot information file,
 * and implements a semaphore that never waits. Before each use the semaphore compares its count of
 * abandoned work with the crash guard's and starts afresh if they differ.
 */
#include "base/kernel.h"

#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <sstream>

#include "base/crash_guard.h"
#include "base/settings.h"
#include "base/text_file.h"

std::uint64_t kernelTimeL() {
    timespec now{};
    clock_gettime(CLOCK_MONOTONIC, &now);
    return static_cast<std::uint64_t>(now.tv_sec) * 1000 +
           static_cast<std::uint64_t>(now.tv_nsec) / 1'000'000;
}

// Keeps the low 32 bits, so that it starts again from 0 after 2^32 milliseconds, about 49.7 days.
std::uint32_t kernelTime() { return static_cast<std::uint32_t>(kernelTimeL()); }

std::uint32_t kernelTod() { return static_cast<std::uint32_t>(std::time(nullptr)); }

int getMemSize() {
    const std::int64_t bytes = std::int64_t{sysconf(_SC_PHYS_PAGES)} * sysconf(_SC_PAGESIZE);
    return static_cast<int>(bytes / 1'024'000);
}

std::optional<std::string> Search_bootinfo(const std::string &key) {
    std::istringstream file = text_or_empty(boot_information_file.value());
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(key + ':')) return line.substr(key.size() + 1);
    return std::nullopt;
}

// No guard is armed while a semaphore is held, so that any work abandoned since the last use included whoever
// held it then.
void semaphore::forget_abandoned_holders() {
    if (abandoned_work_ == abandoned_work()) return;
    abandoned_work_ = abandoned_work();
    count_ = initial_;
}

bool semaphore::take() {
    forget_abandoned_holders();
    if (count_ <= 0) return false;
    --count_;
    return true;
}

void semaphore::give_back() {
    forget_abandoned_holders();
    // The limit keeps a surplus release, such as one after a reset, from admitting more holders
    // than intended.
    count_ = std::min(count_ + 1, initial_);
}

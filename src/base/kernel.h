// What the programs ask of the host's kernel: time, memory, start-up facts, semaphores. Every call may also
// be written with the prefix u_.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

// The kernel's clock in milliseconds. It never goes back.
std::uint32_t kernelTime();
inline std::uint32_t u_kernelTime() { return kernelTime(); }
std::uint64_t kernelTimeL();

// The host's memory in units of 1,024,000 bytes.
int getMemSize();

// The text after "key:" in the start-up information of the host.
std::optional<std::string> Search_bootinfo(const std::string &key);

// Keeps one change of a shared structure from another. The programs have one thread, so that a semaphore that
// is taken can only belong to a caller further out, and nobody waits for it. One whose holder was abandoned
// by the crash guard is free again.
class semaphore {
  public:
    explicit constexpr semaphore(int count = 1) : initial_(count), count_(count) {}
    bool take();
    void give_back();

  private:
    void forget_abandoned_holders();

    int initial_, count_;
    unsigned abandoned_work_ = 0;
};

// The semaphore calls return 0 on success and a negative number on failure.
inline int u_semInit(semaphore *s, int count) {
    *s = semaphore(count);
    return 0;
}
inline int u_semP(semaphore *s, int /* milliseconds */) { return s->take() ? 0 : -1; }
inline int u_semV(semaphore *s) {
    s->give_back();
    return 0;
}
inline int u_mutexInit(semaphore *s) { return u_semInit(s, 1); }
inline int u_mutexRel(semaphore *s) { return u_semV(s); }

// Asked by the running exchange.
// The time of day in seconds.
std::uint32_t kernelTod();

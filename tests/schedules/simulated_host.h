// The host as the engine sees it, simulated in one thread: a disk, the time, and the processes that work on
// them. At every call that touches a file a seeded schedule says which process goes on, and whether the call
// fails or its process ends there. The calls themselves are in host_calls.cpp.
//
// Stricter than most hosts, but no stranger than Linux allows: file times move in ticks; a write first
// changes the file's time, then its bytes, page by page.
#pragma once

#include <setjmp.h>
#include <ucontext.h>

#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "random_source.h"
#include "simulated_disk.h"

// What may befall a process at one of its calls.
enum class trouble {
    none,
    killed,
    power_failure,  // for all processes
    disk_full,      // this one and too_many_files last to the end of the task
    error,
    too_many_files,
    interrupt,       // from outside: it is noted
    trap,            // thrown out of the engine
    hardware_fault,  // a jump out of the engine, without any destructor
};

struct process {
    virtual ~process() = default;
    virtual void work() = 0;
    // It was killed: another one takes its place.
    virtual void restart() = 0;

    int number = 0;
    bool may_write = true;        // in the directory
    trouble due = trouble::none;  // at the call that `due_in` counts down to
    int due_in = 0;
    bool was_troubled = false, found_lock_busy = false, is_interrupted = false;
    bool has_doubtful_memory = false;
    sigjmp_buf guard;  // where a hardware fault goes on

    enum { fresh, ready, waiting, ended, dead } state = fresh;
    int priority = 0;
    ucontext_t context;
    std::unique_ptr<char[]> stack;
};

// What a call does, for the schedule and the troubles.
enum call_traits { reads = 1, opens = 2, needs_room = 4, changes = 8, may_throw = 16 };

struct simulated_host {
    simulated_disk disk;
    bool has_unnamed_files = true;    // O_TMPFILE
    bool has_room_for_tables = true;  // otherwise only for every other one
    std::size_t told_pages = 0;       // the size of the disk, for who asks; 0: it is not told
    bool replaces_files = false;      // a checkpoint, from its last look at them to its new journal
    std::int64_t now = 0, tick = 1, step_time = 0;
    long steps = 0;
    random_source random;
    std::FILE *trace = nullptr;
    std::string stop_reason;  // why the run was stopped; empty while all is well
    process *running = nullptr;
    void (*after_power_failure)() = nullptr;

    void begin_with(const directory_of_files &files, bool may_lose_power);
    // Runs the processes to their ends by the schedule of `seed`.
    void run(const std::vector<process *> &processes, std::uint64_t seed);
    // Runs `work` as `one`, alone and without trouble, also while another process waits for it.
    template <class Work>
    void run_alone(process &one, Work work) {
        const bool was_alone = std::exchange(is_alone_, true);
        process *const former = std::exchange(running, &one);
        work();
        running = former;
        is_alone_ = was_alone;
        if (former && !stop_reason.empty()) stop(stop_reason);
    }
    void stop(const std::string &reason);
    void close_all_of(const process &one);  // in host_calls.cpp

    // For the calls. Before every call others may go first; answers whether it fails, with errno.
    bool fails(const char *call, std::string_view name, int traits, long detail = -1);
    std::int64_t file_time() const { return now - now % tick; }
    void wait();  // until somebody has released a lock
    void wake_waiting();
    void leave();  // to the loop of run()
    bool is_alone() const { return is_alone_; }

  private:
    process *next_process(bool changes_something);
    bool meets_trouble(int traits);
    void cut_power();

    std::vector<process *> all_;
    bool is_alone_ = false;
    ucontext_t loop_;

    // The schedule: switches one in so many steps, or by priority when that is 0.
    int switches_in_ = 0;
    bool looks_for_changes_ = false;  // switches mostly there
    std::vector<long> turning_points_;
    int lowest_priority_ = 0;
};
extern simulated_host host;

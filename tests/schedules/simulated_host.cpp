/*
 * Runs several processes as coroutines in one thread, each on a stack of its own. The loop in
 * run() chooses a process and switches to it; the process comes back only through leave(), never
 * by a switch straight to another process. Each simulated call passes through fails(), which
 * counts the step, moves the time, perhaps lets others go first, and then deals out the trouble
 * that is due. The choices here are drawn from `random`, which run() seeds, so that a schedule can
 * be repeated.
 */
#include "simulated_host.h"

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <exception>
#include <utility>

#include "base/crash_guard.h"
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

simulated_host host;

namespace {

constexpr std::size_t stack_size = 256 << 10;
constexpr long most_steps = 300'000;
constexpr std::int64_t second = 1'000'000'000;

// The address sanitizer wants to know on which stack the program goes on.
struct stack_place {
    const void *bottom = nullptr;
    std::size_t size = 0;
};
// Where run() itself is executing. It is learnt anew at each arrival in a process, since leave()
// must name this stack to the sanitizer before it switches back.
stack_place loop_stack;

// Comes back only when somebody switches to `from` again. What follows swapcontext therefore runs
// at that later time, and `left` receives the stack from which the return was made.
void go_to(ucontext_t &from, const ucontext_t &to, const stack_place &stack, stack_place *left = nullptr) {
#ifdef __SANITIZE_ADDRESS__
    void *own;
    __sanitizer_start_switch_fiber(&own, stack.bottom, stack.size);
    swapcontext(&from, &to);
    __sanitizer_finish_switch_fiber(own, left ? &left->bottom : nullptr, left ? &left->size : nullptr);
#else
    (void)stack, (void)left;
    swapcontext(&from, &to);
#endif
}

// makecontext hands over only ints, so the pointer comes in two halves. The function must not
// return: without a uc_link that would end the thread. Once `ended`, the process is not chosen
// again, and leave() stays away for good.
void begin_process(unsigned low, unsigned high) {
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_finish_switch_fiber(nullptr, &loop_stack.bottom, &loop_stack.size);
#endif
    process *me = reinterpret_cast<process *>(static_cast<std::uintptr_t>(high) << 32 | low);
    me->work();
    me->state = process::ended;
    host.leave();
}

void start(process &one) {
    // A restarted process gets its old stack again. The frames of a killed one are simply
    // overwritten, and their destructors do not run.
    if (!one.stack) one.stack.reset(new char[stack_size]);
    getcontext(&one.context);
    one.context.uc_stack.ss_sp = one.stack.get();
    one.context.uc_stack.ss_size = stack_size;
    one.context.uc_link = nullptr;
    const auto place = reinterpret_cast<std::uintptr_t>(&one);
    makecontext(&one.context, reinterpret_cast<void (*)()>(begin_process), 2, static_cast<unsigned>(place),
                static_cast<unsigned>(place >> 32));
    one.state = process::ready;
}

}  // namespace

void simulated_host::begin_with(const directory_of_files &files, bool may_lose_power) {
    disk.begin_with(files, may_lose_power);
    stop_reason.clear();
    steps = 0;
    running = nullptr;
}

// The first reason is kept. Work that is alone runs to its end first; run_alone() then calls this
// again if it had interrupted another process, and that one leaves for the loop.
void simulated_host::stop(const std::string &reason) {
    if (stop_reason.empty()) stop_reason = reason;
    if (!is_alone_) leave();
}

void simulated_host::leave() {
    // All processes share the errno of the one thread, and others may change it before this one
    // goes on.
    const int cause = errno;
    go_to(running->context, loop_, loop_stack, &loop_stack);
    errno = cause;
}

void simulated_host::wake_waiting() {
    for (process *other : all_)
        if (other->state == process::waiting) other->state = process::ready;
}

void simulated_host::wait() {
    // Alone, nobody else could release the lock, so only time passes. The one case in a hundred
    // lets patience run out although others could go on.
    if (is_alone_ || random.one_in(100)) {
        now += 10 * second;
    } else {
        running->state = process::waiting;
        leave();
    }
}

// In the loop `running` is null, so nobody can stay and the choice is free. In fails() the caller
// itself is ready, so the leap in time below happens only from the loop. Null means that all have
// ended.
process *simulated_host::next_process(bool changes_something) {
    std::vector<process *> ready;
    for (process *one : all_)
        if (one->state == process::ready || one->state == process::fresh) ready.push_back(one);
    const auto any = [&] { return ready[random.below(static_cast<int>(ready.size()))]; };
    if (ready.empty()) {
        for (process *one : all_)
            if (one->state == process::waiting) ready.push_back(one);
        if (ready.empty()) return nullptr;
        // Nobody will release the lock: one of them waits to the end of his patience.
        now += 10 * second;
        process *one = any();
        one->state = process::ready;
        return one;
    }
    if (switches_in_ == 0)
        return *std::max_element(ready.begin(), ready.end(), [](process *left, process *right) {
            return left->priority < right->priority;
        });
    const bool can_stay = running && std::find(ready.begin(), ready.end(), running) != ready.end();
    // With switches_in_ = 5 a switch is tried one time in 5; when looking for changes, one time in
    // 3 at a change and one in 200 elsewhere. The draw may still fall on the running process.
    const int rarity = !looks_for_changes_ ? switches_in_ : changes_something ? 3 : 40 * switches_in_;
    return can_stay && !random.one_in(rarity) ? running : any();
}

// Half of the seeds schedule by priority, the others by chance. One to five turning points are
// laid within the first 100 to 3200 steps. `steps` is not reset here but in begin_with(), and the
// points count from there.
void simulated_host::run(const std::vector<process *> &processes, std::uint64_t seed) {
    all_ = processes;
    random.state = seed;
    constexpr int rarities[] = {2, 5, 15, 40, 100, 300};
    switches_in_ = random.one_in(2) ? 0 : rarities[random.below(6)];
    looks_for_changes_ = random.one_in(3);
    turning_points_.clear();
    lowest_priority_ = 0;
    const int longest = 100 << random.below(6);
    for (int i = 1 + random.below(5); i > 0; --i) turning_points_.push_back(1 + random.below(longest));
    // fails() looks them up by binary search.
    std::sort(turning_points_.begin(), turning_points_.end());
    // At least 1, while turning points hand out -1, -2 and so on: whoever is running at one falls
    // behind all others.
    for (process *one : all_) one->priority = 1 + random.below(1000);

    while (stop_reason.empty()) {
        process *next = next_process(false);
        if (!next) break;
        if (next->state == process::fresh) start(*next);
        running = next;
        go_to(loop_, next->context, {next->stack.get(), stack_size});
        running = nullptr;
        if (next->state != process::dead) continue;
        if (next->due == trouble::power_failure) {
            cut_power();
        } else {
            close_all_of(*next);
            next->restart();
            next->state = process::fresh;
        }
    }
    all_.clear();
}

// A process that had ended is restarted too, but stays ended. The descriptors are closed before
// the disk loses its pages. after_power_failure is called unconditionally and must be set by then.
void simulated_host::cut_power() {
    for (process *one : all_) {
        close_all_of(*one);
        one->restart();
        if (one->state != process::ended) one->state = process::fresh;
    }
    disk.lose_power(random);
    now += 60 * second;
    after_power_failure();
}

bool simulated_host::fails(const char *call, std::string_view name, int traits, long detail) {
    process &me = *running;
    const bool goes_on = is_alone_ || std::uncaught_exceptions() > 0;  // which belong to the thread
    if (!goes_on) {
        ++steps;
        now += step_time;
        if (steps > most_steps) stop("no end after " + std::to_string(most_steps) + " calls");
        if (std::binary_search(turning_points_.begin(), turning_points_.end(), steps))
            me.priority = --lowest_priority_;
        // The answer only decides whether to leave. The loop chooses again for itself, and may
        // even choose this process.
        if (next_process((traits & changes) != 0) != &me) {
            leave();
            now += step_time;
        }
    }
    // Written after the switch, so that the trace shows the calls in the order in which they take
    // effect.
    if (trace) {
        std::fprintf(trace, "%*s%d: %s %.*s", me.number * 4, "", me.number, call,
                     static_cast<int>(name.size()), name.data());
        if (detail >= 0) std::fprintf(trace, " %ld", detail);
        std::fprintf(trace, "\n");
    }
    if ((traits & changes) && !me.may_write) {
        errno = EACCES;
        return true;
    }
    // With due_in = 3 the third counted call is the first to meet the trouble. The count stays at
    // or below zero afterwards, so a trouble that is not cleared comes up at each later call until
    // one has the right trait.
    return !goes_on && me.due != trouble::none && --me.due_in <= 0 && meets_trouble(traits);
}

// Whether the call fails.
bool simulated_host::meets_trouble(int traits) {
    process &me = *running;
    const auto tell = [&](const char *what) {
        if (trace) std::fprintf(trace, "%*s%d: %s\n", me.number * 4, "", me.number, what);
    };
    const auto fail = [&](int cause) {
        errno = cause;
        tell(strerror(cause));
        return me.was_troubled = true;
    };
    switch (me.due) {
        case trouble::none:
            return false;
        case trouble::killed:
        case trouble::power_failure:
            tell(me.due == trouble::killed ? "KILLED" : "THE POWER FAILS");
            me.state = process::dead;
            // Does not come back: a dead process is begun anew from work() on a fresh context.
            leave();
            return false;
        case trouble::disk_full:
            return (traits & needs_room) && fail(ENOSPC);
        case trouble::too_many_files:
            return (traits & opens) && fail(EMFILE);
        case trouble::error:
            // Cleared first, so that only this one call fails and a repeated one can succeed.
            me.due = trouble::none;
            return fail(EIO);
        case trouble::interrupt:
            // The trouble stays due and sets the mark again at each later call, but it is told
            // only when the mark was not set.
            if (!std::exchange(me.is_interrupted, true)) tell("INTERRUPTED");
            return false;
        case trouble::trap:
            if (!(traits & may_throw)) return false;
            me.due = trouble::none;
            tell("A TRAP");
            throw trap_thrown{};
        case trouble::hardware_fault:
            me.due = trouble::none;
            tell("A HARDWARE FAULT");
            me.has_doubtful_memory = true;
            // The process must have set `guard` on its own stack, in a frame that is still active.
            // The mark above has to come first, as nothing after the jump is reached.
            siglongjmp(me.guard, 1);
    }
    return false;
}

// Looks for orders of events in which several processes on one database break what the engine promises.
// README.md tells how to use it.
#include <malloc.h>
#include <sys/mman.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <map>
#include <optional>
#include <random>
#include <utility>

#include "order.h"
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/common_interface_defs.h>
#endif

namespace {

constexpr std::uint64_t seeds = 1'000'000'000;
constexpr int rounds = 5, schedules = 10;  // of each mix, and of each recipe, in one process

// The processes that explore have no output of their own: the engine says much of what befalls it.
std::FILE *output;

struct order {
    int mix;
    std::uint64_t recipe, schedule;
};

void tell_replay(const order &order, const std::string &remainder = "") {
    std::fprintf(output, "  replay %d %lu %lu %s\n", order.mix, order.recipe, order.schedule,
                 remainder.c_str());
}

// ---- Shortening

// The same fault, though with other processes, tables and rows.
std::string kind_of(const std::string &fault) {
    std::string kind = fault.substr(0, fault.find(" gives"));
    std::erase_if(kind, [](unsigned char c) { return std::isdigit(c); });
    return kind.substr(0, 24);
}

class shortener {
  public:
    shortener(const mix &mix, recipe &recipe, std::uint64_t &schedule, std::string &fault)
        : mix_(mix), recipe_(recipe), schedule_(schedule), fault_(fault), wanted_(kind_of(fault)) {}

    // Leaves out what is not needed for the fault, and looks for the schedule with the fewest calls.
    void shorten() {
        for (bool is_shorter = true; is_shorter;) {
            is_shorter = false;
            for (auto &operations : recipe_)
                for (operation &one : operations) is_shorter = leaves_out(one) || is_shorter;
        }
        long fewest = play(mix_, recipe_, schedule_).calls;
        const std::uint64_t first = schedule_;
        for (int i = 1; i < 3000; ++i) {
            const std::uint64_t other = (first + i * 104729) % seeds;
            const outcome found = play(mix_, recipe_, other);
            if (kind_of(found.fault) != wanted_ || found.calls >= fewest) continue;
            fewest = found.calls;
            schedule_ = other;
            fault_ = found.fault;
        }
    }

  private:
    bool leaves_out(operation &one) {
        if (one.is_left_out) return false;
        one.is_left_out = true;
        if (still_fails()) return true;
        one.is_left_out = false;
        if (one.due == trouble::none) return false;
        const trouble former = std::exchange(one.due, trouble::none);
        if (still_fails()) return true;
        one.due = former;
        return false;
    }

    bool still_fails() {
        const std::uint64_t first = schedule_;
        for (int i = 0; i < tries_ && left_ > 0; ++i, --left_) {
            const std::uint64_t other = (first + i * 7919) % seeds;
            const outcome found = play(mix_, recipe_, other);
            if (kind_of(found.fault) != wanted_) continue;
            schedule_ = other;
            fault_ = found.fault;
            tries_ = std::max(tries_, std::min(6 * i, 20000));
            return true;
        }
        return false;
    }

    const mix &mix_;
    recipe &recipe_;
    std::uint64_t &schedule_;
    std::string &fault_;
    const std::string wanted_;
    int tries_ = 1500;  // more for what is rarer
    int left_ = 60000;
};

void tell_shortened(order order, std::string fault) {
    recipe recipe = make_recipe(mixes[order.mix], order.recipe);
    shortener(mixes[order.mix], recipe, order.schedule, fault).shorten();
    std::fprintf(output, "\nSHORTENED (%s): %s\n", mixes[order.mix].name, fault.c_str());
    tell_replay(order, remainder_of(recipe));
    tell(recipe, output);
    std::fflush(output);
}

// ---- Exploring

// What the exploring processes tell the first one.
struct shared_counts {
    long orders[64], failed[64];  // of each mix
    order under_way[64];          // of each process
};
shared_counts *counts;

// Tries the same share of every mix.
void explore(int place, std::uint64_t seed, std::optional<int> only_mix) {
    random_source random{seed};
    for (std::size_t i = 0; i < rounds * mixes.size(); ++i) {
        order &order = counts->under_way[place];
        order.mix = only_mix.value_or(static_cast<int>(i % mixes.size()));
        order.recipe = random.next() % seeds;
        const recipe recipe = make_recipe(mixes[order.mix], order.recipe);
        for (int j = 0; j < schedules; ++j) {
            order.schedule = random.next() % seeds;
            const outcome found = play(mixes[order.mix], recipe, order.schedule);
            ++counts->orders[order.mix];
            if (found.fault.empty()) continue;
            const bool is_first = ++counts->failed[order.mix] == 1;
            std::fprintf(output, "\nFAILED (%s): %s\n", mixes[order.mix].name, found.fault.c_str());
            tell_replay(order);
            std::fflush(output);
            if (is_first) tell_shortened(order, found.fault);
            break;
        }
    }
}

bool report_counts() {
    long orders = 0, failed = 0;
    for (std::size_t i = 0; i < mixes.size(); ++i) {
        orders += counts->orders[i];
        failed += counts->failed[i];
        if (counts->orders[i] > 0)
            std::fprintf(output, "%2zu %-28s %9ld orders %6ld failed\n", i, mixes[i].name, counts->orders[i],
                         counts->failed[i]);
    }
    std::fprintf(output, "%ld of %ld orders failed\n", failed, orders);
    return failed == 0;
}

// `length` is a number of orders, or of seconds: "600s". What killed processes held is lost to the one that
// plays them, so it ends after a while and another goes on.
int explore_all(const std::string &length, int processes, std::optional<int> only_mix, std::uint64_t seed) {
    using clock = std::chrono::steady_clock;
    const long number = std::atol(length.c_str());
    const bool is_time = length.ends_with('s');
    const auto end = clock::now() + std::chrono::seconds(number);
    counts = static_cast<shared_counts *>(
        mmap(nullptr, sizeof *counts, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    std::fprintf(output, "Seed %lu\n", seed);
    std::fflush(output);

    const long orders_at_once = static_cast<long>(rounds * schedules * mixes.size());
    random_source random{seed};
    long begun = 0;
    std::map<pid_t, int> places;
    const auto start = [&](int place) {
        const std::uint64_t own_seed = random.next();
        if (is_time ? clock::now() >= end : begun >= number) return;
        begun += orders_at_once;
        const pid_t child = fork();
        if (child == 0) {
            explore(place, own_seed, only_mix);
            _exit(0);
        }
        places[child] = place;
    };
    bool is_broken = false;
    for (int i = 0; i < processes; ++i) start(i);
    while (!places.empty()) {
        int status;
        const pid_t child = wait(&status);
        const int place = places[child];
        places.erase(child);
        if (status != 0) {
            is_broken = true;
            std::fprintf(output, "\nFAILED: the engine ended its process with %s %d\n",
                         WIFSIGNALED(status) ? "signal" : "status",
                         WIFSIGNALED(status) ? WTERMSIG(status) : WEXITSTATUS(status));
            tell_replay(counts->under_way[place]);
            std::fflush(output);
        }
        start(place);
    }
    return report_counts() && !is_broken ? 0 : 1;
}

// `words`: MIX RECIPE SCHEDULE [REMAINDER], as a replay line has them.
int show(const std::vector<std::string> &words, bool shortens) {
    const order order = {std::stoi(words.at(0)), std::stoul(words.at(1)), std::stoul(words.at(2))};
    recipe recipe = make_recipe(mixes.at(order.mix), order.recipe);
    if (words.size() > 3) leave_out(recipe, words[3]);
    if (!shortens) tell(recipe, output);
    const std::string fault =
        play(mixes[order.mix], recipe, order.schedule, shortens ? nullptr : output).fault;
    std::fprintf(output, "%s\n", fault.empty() ? "All held." : fault.c_str());
    if (shortens && !fault.empty()) tell_shortened(order, fault);
    return fault.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char **arguments) {
    std::vector<std::string> words(arguments + 1, arguments + count);
    output = fdopen(dup(STDOUT_FILENO), "w");
#ifdef __SANITIZE_ADDRESS__
    __sanitizer_set_report_fd(reinterpret_cast<void *>(std::intptr_t{dup(STDERR_FILENO)}));
#endif
    if (!output || !std::freopen("/dev/null", "w", stdout) || !std::freopen("/dev/null", "w", stderr))
        return 3;
    // The memory of a process, most of all its stack, serves for the next.
    mallopt(M_MMAP_THRESHOLD, 64 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    make_beginnings();

    int result;
    if (!words.empty() && (words[0] == "replay" || words[0] == "shorten")) {
        result = show({words.begin() + 1, words.end()}, words[0] == "shorten");
    } else {
        const auto word = [&](std::size_t i, const std::string &otherwise) {
            return words.size() > i ? words[i] : otherwise;
        };
        const std::string mix = word(2, "all");
        result = explore_all(word(0, "5000"), std::stoi(word(1, "1")),
                             mix == "all" ? std::nullopt : std::optional(std::stoi(mix)),
                             std::stoul(word(3, std::to_string(std::random_device()() % seeds))));
    }
    std::fclose(output);
    _exit(result);  // what killed processes held is lost, which is no fault
}

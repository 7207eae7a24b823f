// Looks for orders of events in which several processes on one database break what the engine promises.
// README.md tells how to use it.
#include <malloc.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <map>
#include <new>
#include <optional>
#include <random>
#include <string>
#include <vector>

#include "order.h"
#include "shortener.h"

namespace {

constexpr char usage[] =
    "usage: schedules [ORDERS | SECONDSs [PROCESSES [MIX | all [SEED]]]]\n"
    "       schedules replay | shorten MIX RECIPE SCHEDULE [REMAINDER]\n";

constexpr std::uint64_t seeds = 1'000'000'000;

// The standard outputs go nowhere: the engine says much of what befalls it.
std::FILE *output;

// The numbers that bring back an order of events.
struct order_numbers {
    int mix;
    std::uint64_t recipe, schedule;
};

void report(const char *heading, const order_numbers &order, const std::string &fault,
            const std::string &remainder = "") {
    std::fprintf(output, "\n%s (%s): %s\n  replay %d %lu %lu %s\n", heading, mixes[order.mix].name,
                 fault.c_str(), order.mix, order.recipe, order.schedule, remainder.c_str());
    std::fflush(output);
}

void report_shortened(order_numbers order, const recipe &recipe, const std::string &fault) {
    failure found = {mixes[order.mix], recipe, order.schedule, fault};
    shorten(found);
    order.schedule = found.schedule;
    report("SHORTENED", order, found.fault, remainder_of(found.tasks));
    tell(found.tasks, output);
    std::fflush(output);
}

// What the exploring processes tell the first one.
struct shared_counts {
    std::atomic<long> orders[64], failed[64];  // of each mix
    std::atomic<int> shortened;
    order_numbers under_way[64];  // of each process
};
shared_counts *counts;

// Tries the same share of every mix, or only one.
constexpr int rounds = 5, schedules = 10;
void explore(std::uint64_t seed, std::optional<int> only_mix, order_numbers &order) {
    constexpr int most_shortened = 3;
    random_source random{seed};
    for (std::size_t i = 0; i < rounds * mixes.size(); ++i) {
        order.mix = only_mix.value_or(static_cast<int>(i % mixes.size()));
        order.recipe = random.next() % seeds;
        const recipe recipe = make_recipe(mixes[order.mix], order.recipe);
        for (int j = 0; j < schedules; ++j) {
            order.schedule = random.next() % seeds;
            const std::string fault = play(mixes[order.mix], recipe, order.schedule).fault;
            ++counts->orders[order.mix];
            if (fault.empty()) continue;
            report("FAILED", order, fault);
            if (++counts->failed[order.mix] == 1 && ++counts->shortened <= most_shortened)
                report_shortened(order, recipe, fault);
            break;
        }
    }
}

// Whether none has failed.
bool report_counts() {
    long orders = 0, failed = 0;
    for (std::size_t i = 0; i < mixes.size(); ++i) {
        orders += counts->orders[i];
        failed += counts->failed[i];
        if (counts->orders[i] > 0)
            std::fprintf(output, "%2zu %-28s %9ld orders %6ld failed\n", i, mixes[i].name,
                         counts->orders[i].load(), counts->failed[i].load());
    }
    std::fprintf(output, "%ld of %ld orders failed\n", failed, orders);
    return failed == 0;
}

// What killed processes held is lost to the one that plays them, so it ends after a while and another goes
// on.
int explore_all(const std::string &length, int processes, std::optional<int> only_mix, std::uint64_t seed) {
    using clock = std::chrono::steady_clock;
    const bool is_time = length.ends_with('s');
    const long number = std::atol(length.c_str());
    const auto end = clock::now() + std::chrono::seconds(is_time ? number : 0);
    counts = new (mmap(nullptr, sizeof *counts, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
        shared_counts();
    std::fprintf(output, "Seed %lu\n", seed);
    std::fflush(output);

    random_source random{seed};
    std::size_t begun = 0;
    std::map<pid_t, order_numbers *> under_way;
    const auto start = [&](order_numbers &order) {
        if (is_time ? clock::now() >= end : begun >= static_cast<std::size_t>(number)) return;
        begun += rounds * schedules * mixes.size();
        const std::uint64_t own_seed = random.next();
        const pid_t child = fork();
        if (child == 0) {
            explore(own_seed, only_mix, order);
            _exit(0);
        }
        under_way[child] = &order;
    };
    for (int i = 0; i < processes; ++i) start(counts->under_way[i]);
    bool is_broken = false;
    while (!under_way.empty()) {
        int status;
        const pid_t child = wait(&status);
        order_numbers &order = *under_way.extract(child).mapped();
        if (status != 0) {
            is_broken = true;
            report("FAILED", order,
                   WIFSIGNALED(status) ? "the engine ends with signal " + std::to_string(WTERMSIG(status))
                                       : "the engine ends its process");
        }
        start(order);
    }
    return report_counts() && !is_broken ? 0 : 1;
}

// Tells every call of one order, or shortens it.
int show(const order_numbers &order, const std::string &remainder, bool shortens) {
    recipe recipe = make_recipe(mixes.at(order.mix), order.recipe);
    if (!remainder.empty()) leave_out(recipe, remainder);
    if (!shortens) tell(recipe, output);
    const std::string fault =
        play(mixes[order.mix], recipe, order.schedule, shortens ? nullptr : output).fault;
    std::fprintf(output, "%s\n", fault.empty() ? "All held." : fault.c_str());
    if (shortens && !fault.empty()) report_shortened(order, recipe, fault);
    return fault.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char **arguments) {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    const auto word = [&words](std::size_t i, const char *otherwise) {
        return words.size() > i ? words[i] : otherwise;
    };
    const auto number = [&word](std::size_t i, const char *otherwise) {
        return std::strtoul(word(i, otherwise).c_str(), nullptr, 10);
    };
    const bool shows = word(0, "") == "replay" || word(0, "") == "shorten";
    if (shows ? words.size() < 4 || number(1, "") >= mixes.size() : number(0, "1") == 0) {
        std::fputs(usage, stderr);
        return 2;
    }

    output = fdopen(dup(STDOUT_FILENO), "w");
    if (!output || !std::freopen("/dev/null", "w", stdout)) return 2;
#ifndef __SANITIZE_ADDRESS__  // which reports there
    if (!std::freopen("/dev/null", "w", stderr)) return 2;
#endif
    // The memory of one process, most of all its stack, serves for the next.
    mallopt(M_MMAP_THRESHOLD, 64 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    make_beginnings();

    int result;
    if (shows) {
        result = show({static_cast<int>(number(1, "")), number(2, ""), number(3, "")}, word(4, ""),
                      words[0] == "shorten");
    } else {
        const std::string mix = word(2, "all");
        const std::uint64_t new_seed = std::random_device()() % seeds;
        result = explore_all(word(0, "5000"), static_cast<int>(number(1, "1")),
                             mix == "all" ? std::nullopt : std::optional(std::atoi(mix.c_str())),
                             words.size() > 3 ? number(3, "") : new_seed);
    }
    std::fclose(output);
    _exit(result);  // what killed processes held is lost, which is no fault
}

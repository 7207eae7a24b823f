// The translators: a large numbering plan entered in random order, whole numbers looked up in it, and the
// numbers of its abbreviated entries; the numbers of R2 signalling.
#include <algorithm>
#include <cstdio>
#include <random>
#include <string>
#include <vector>

#include "check/maxima.h"
#include "milliseconds.h"
#include "translator/tables/r2_numbers.h"
#include "translator/translator.h"

namespace {

// Times entering a numbering plan, looking up dialled numbers, finding the numbers of abbreviated
// entries and loading R2 rows. main sets the maxima first, because they determine the size of the
// plan. One generator with a fixed seed passes through all the shuffles, so changing the order of
// the calls changes the data. Each of the 15 runs fills a new translator and then does both kinds
// of lookup on it, and the hits of all runs are counted together and checked at the end.
constexpr int runs = 15;
// Must stay a multiple of ten, because main expects exactly eight tenths of it to be found.
constexpr int dialled_count = 100'000;

void report(const char *what, double measured, const char *unit, double allowed) {
    std::printf("%-46s %8.1f %s  (%g allowed)%s\n", what, measured, unit, allowed,
                measured <= allowed ? "" : "   (missed)");
}

struct planned_number {
    std::string number;
    c_Tsl_Global_Status designates;
};

std::vector<planned_number> numbering_plan(std::mt19937 &random) {
    std::vector<planned_number> plan;
    const auto add = [&](int number, int type, int subtype, int info) {
        c_Tsl_Global_Status designates;
        designates.apl = common_plan;
        designates.type = static_cast<std::uint8_t>(type);
        designates.subtype = static_cast<std::uint16_t>(subtype);
        designates.info = static_cast<std::int16_t>(info);
        plan.push_back({std::to_string(number), designates});
    };
    // The bound is inclusive: 31,902 users, 15,000 abbreviated entries and 3,000 others make the
    // 49,902 of the report. No number is the beginning of another, and none starts with 9, which
    // dialled_numbers relies on.
    for (int user = 0; user <= currMaxUser; ++user) add(20000 + user, tsl_local, local_station, user);
    for (int entry = 0; entry < currMaxAbbrev; ++entry)
        add(600000 + entry, tsl_local, local_abbreviated_number, entry);
    for (int other = 0; other < 3000; ++other) add(80000 + other, tsl_service, 4, other);
    std::ranges::shuffle(plan, random);
    return plan;
}

void enter(c_Tsl_Translator &translator, const std::vector<planned_number> &plan) {
    for (const auto &[number, designates] : plan) {
        translator.Create_Number(number.c_str(), designates);
        if (designates.subtype != local_abbreviated_number) continue;
        // An abbreviated number is entered a second time as data, with the same info, which is the
        // entry index.
        c_Tsl_Global_Status data = designates;
        data.type = tsl_data;
        data.subtype = data_abbreviated_number;
        translator.Create_Number(number.c_str(), data);
    }
}

// Eight of ten are in the plan, one has a digit too many, one is unknown.
std::vector<c_Tsl_Number> dialled_numbers(const std::vector<planned_number> &plan, std::mt19937 &random) {
    std::vector<c_Tsl_Number> numbers;
    for (int i = 0; i < dialled_count; ++i) {
        std::string number = plan[random() % plan.size()].number;
        // 20005 becomes 200055 here, or 90005 on the next line; neither is in the plan.
        if (i % 10 == 8) number += '5';
        if (i % 10 == 9) number[0] = '9';
        numbers.emplace_back(number.c_str());
    }
    // Mixes the misses among the hits, which would otherwise follow a fixed pattern of ten.
    std::ranges::shuffle(numbers, random);
    return numbers;
}

// Time to load the rows of R2 signalling.
double load_r2_numbers(int rows, std::mt19937 &random) {
    allocate_table_r2signal(rows);
    allocate_data_r2signal(rows);
    std::vector<std::string> numbers;
    for (int row = 0; row < rows; ++row) numbers.push_back(std::to_string(70000000 + row));
    std::ranges::shuffle(numbers, random);
    double best = 1e9;
    for (int run = 0; run < runs; ++run) {
        // The same numbers are inserted in every run, so the table is cleared first, outside the
        // timing.
        clear_num_r2signal();
        best = std::min(best, milliseconds([&] {
                            for (const std::string &number : numbers)
                                if (insert_num_r2signal(number.c_str(), 1, 2, 30) != r2_done)
                                    std::puts("an R2 number was refused");
                        }));
    }
    return best;
}

}  // namespace

int main() {
    currMaxUser = 31901;
    currMaxAbbrev = 15000;
    std::mt19937 random(1);
    const std::vector<planned_number> plan = numbering_plan(random);
    const std::vector<c_Tsl_Number> dialled = dialled_numbers(plan, random);

    double loading = 1e9, lookup = 1e9, reverse = 1e9;
    long found = 0;
    for (int run = 0; run < runs; ++run) {
        // Declared before the translator that receives it, and therefore destroyed after it.
        semaphore changes;
        c_Tsl_Translator translator(changes);
        // Comes first in the run, since both lookups below need the filled translator.
        loading = std::min(loading, milliseconds([&] { enter(translator, plan); }));
        lookup = std::min(lookup, milliseconds([&] {
                              for (const c_Tsl_Number &number : dialled)
                                  found += translator.Tsl_CH_Number(number, 1).state == tsl_found;
                          }));
        reverse = std::min(reverse, milliseconds([&] {
                               for (int entry = 0; entry < currMaxAbbrev; ++entry)
                                   found += translator.results().abbreviated_number(entry) != nullptr;
                           }));
    }
    // 15 runs of 80,000 dialled hits and 15,000 entries make 1,425,000. A difference prints a line
    // but does not stop the program.
    if (found != runs * (dialled_count / 10 * 8L + currMaxAbbrev)) std::puts("not every number was found");
    report("entering 49,902 numbers in random order", loading, "ms", 20);
    // Turns milliseconds for all lookups into nanoseconds for one: 3 ms for 100,000 numbers are 30
    // ns.
    report("looking up a whole number", lookup * 1e6 / static_cast<double>(dialled.size()), "ns", 30);
    report("15,000 abbreviated entries to their numbers", reverse, "ms", 5);
    report("10,000 rows of R2 signalling", load_r2_numbers(10000, random), "ms", 20);
}

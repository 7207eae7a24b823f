// The check of the largest exchange, as a whole process: against merely reading its files, against an
// exchange of a tenth of the size, and its memory. Then the check of a new database against listing it.
//
//   whole_exchange_bench [DIRECTORY]     makes the largest exchange's root there, and leaves it
//
// It runs the dbforge and dbaudit of its build, and works in a fresh directory below the current one.
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <memory>
#include <numeric>
#include <span>
#include <string>
#include <vector>

#include "base/large_pages.h"
#include "check/row_loop.h"
#include "dbaudit/walker.h"
#include "milliseconds.h"
#include "schema/allocate_table.h"
#include "support/exchange/whole_exchange.h"

namespace fs = std::filesystem;

namespace {

constexpr int runs = 5;
constexpr uid_t nobody = 65534;

fs::path programs;

void require(bool done, const std::string &what) {
    if (done) return;
    std::fprintf(stderr, "whole_exchange_bench: %s\n", what.c_str());
    std::exit(1);
}

struct cost {
    double elapsed = 1e9, processor = 1e9;  // milliseconds
    double megabytes = 0;
};

// Does the work in a process of its own, so that this one stays small and has read nothing. What it prints
// goes to the file `printed` beside the database; `work` answers the exit status.
cost in_process(const std::function<int()> &work, int expected_status = 0) {
    std::fflush(stdout);
    rusage used{};
    int status = -1;
    const double elapsed = milliseconds([&] {
        const pid_t child = fork();
        if (child == 0) {
            dup2(open("../printed", O_WRONLY | O_CREAT | O_TRUNC, 0666), STDOUT_FILENO);
            _exit(work());
        }
        wait4(child, &status, 0, &used);
    });
    require(WIFEXITED(status) && WEXITSTATUS(status) == expected_status, "a program has failed");
    const auto of = [](timeval time) {
        return static_cast<double>(time.tv_sec * 1'000'000 + time.tv_usec) / 1e3;
    };
    return {elapsed, of(used.ru_utime) + of(used.ru_stime), static_cast<double>(used.ru_maxrss) * 1024 / 1e6};
}

cost best_of_runs(const std::function<cost()> &run) {
    cost best;
    for (int i = 0; i < runs; ++i) {
        const cost one = run();
        best = {std::min(best.elapsed, one.elapsed), std::min(best.processor, one.processor),
                std::max(best.megabytes, one.megabytes)};
    }
    return best;
}

// The check refuses the super-user, who therefore lends the root to nobody.
bool become_owner() { return getuid() != 0 || (setgid(nobody) == 0 && setuid(nobody) == 0); }

void lend(const fs::path &root) {
    if (getuid() != 0) return;
    require(lchown(root.c_str(), nobody, nobody) == 0, "the root cannot be lent");
    for (const fs::directory_entry &entry : fs::recursive_directory_iterator(root))
        require(lchown(entry.path().c_str(), nobody, nobody) == 0, "the root cannot be lent");
}

// Its options end with status 1 when all is well.
cost dbforge(const char *first, const char *second, const char *third = nullptr) {
    return in_process(
        [&] {
            dup2(STDOUT_FILENO, STDERR_FILENO);
            return execl((programs / "dbforge").c_str(), "dbforge", first, second, third, nullptr);
        },
        1);
}

cost dbaudit() {
    return in_process([] {
        dup2(STDOUT_FILENO, STDERR_FILENO);
        const int program = open((programs / "dbaudit").c_str(), O_RDONLY);
        char name[] = "dbaudit", *const arguments[] = {name, nullptr};
        return become_owner() ? fexecve(program, arguments, environ) : 1;
    });
}

// Makes a root the present one, with an exchange of so many stations or a new database, checked once.
void enter_new_root(const fs::path &root, int stations) {
    const pid_t child = fork();
    if (child == 0) _exit(execl(MAKE_ROOT, MAKE_ROOT, root.c_str(), nullptr));
    waitpid(child, nullptr, 0);
    setenv("KRV3_ROOT", root.c_str(), 1);
    fs::current_path(root / "KRV3data/mao");
    dbforge("-country", "FR", "-create");
    if (stations > 0) in_process([&] { return fill_exchange(stations) ? 0 : 1; });
    lend(root);
    dbaudit();
    std::ifstream printed("../printed");
    for (std::string line; stations > 0 && std::getline(printed, line);)
        require(line.find("ERROR") == std::string::npos, "the check is not silent: " + line);
}

// Walks every row of every table, and reads all other files of the root.
int read_everything() {
    prepare_large_pages();
    for (const std::string_view name : schema_table_names())
        read_rows(*allocate_table(name, std::string(name)), [] {});
    std::vector<char> buffer(1 << 16);
    for (const fs::directory_entry &entry : fs::recursive_directory_iterator(std::getenv("KRV3_ROOT"))) {
        const std::string &path = entry.path().native();
        if (entry.is_symlink() || !entry.is_regular_file() || path.ends_with("M.dat") ||
            path.ends_with("M.idx"))
            continue;
        const int file = open(path.c_str(), O_RDONLY);
        while (read(file, buffer.data(), buffer.size()) > 0) continue;
        close(file);
    }
    return 0;
}

struct step_cost {
    double elapsed = 1e9;  // the least, in milliseconds
    long new_pages = 0;    // that the host had to give it
};

long pages_given() {
    rusage used{};
    getrusage(RUSAGE_SELF, &used);
    return used.ru_minflt;
}

std::vector<step_cost> time_steps() {
    const std::span<const step> steps = function_list();
    void *shared = mmap(nullptr, steps.size() * sizeof(step_cost), PROT_READ | PROT_WRITE,
                        MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    require(shared != MAP_FAILED, "no memory");
    const std::span costs(static_cast<step_cost *>(shared), steps.size());
    std::ranges::uninitialized_default_construct(costs);
    for (int i = 0; i < runs; ++i)
        in_process([&] {
            if (!become_owner()) return 1;
            prepare_large_pages();
            for (std::size_t n = 0; n < steps.size(); ++n) {
                const long before = pages_given();
                costs[n].elapsed = std::min(costs[n].elapsed, milliseconds(steps[n].function));
                costs[n].new_pages = pages_given() - before;
            }
            return 0;
        });
    return {costs.begin(), costs.end()};
}

void report(const char *what, const cost &taken) {
    std::printf("%-46s %8.1f ms  (%.1f of the processor)\n", what, taken.elapsed, taken.processor);
}

void report(const char *what, double measured, const char *unit, double allowed) {
    std::printf("%-46s %8.1f %s  (%g allowed)%s\n", what, measured, unit, allowed,
                measured <= allowed ? "" : "   (missed)");
}

// The five dearest, and whichever other takes a time worth measuring and has grown more than the exchange.
// That is a hint only. The rows of pairs (X25PVC, VPNLINK, TAB_SR_DI) grow as the square; and the time is
// often that of being given pages, of which a small table gets a share of a large one that is there already.
// Counting the step's instructions in the kept root settles it.
void report_steps(const std::vector<step_cost> &largest, const std::vector<step_cost> &tenth) {
    constexpr double allowed_growth = 12, worth_measuring = 1;
    std::vector<std::size_t> order(largest.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::sort(order, std::greater(), [&](std::size_t n) { return largest[n].elapsed; });
    for (int rank = 0; const std::size_t n : order) {
        const double growth = largest[n].elapsed / tenth[n].elapsed;
        if (++rank <= 5 || (growth > allowed_growth && largest[n].elapsed > worth_measuring))
            std::printf("  %3d. %-39s %8.1f ms  (%.1f times that of a tenth; %ld new pages against %ld)\n",
                        rank, function_list()[n].name, largest[n].elapsed, growth, largest[n].new_pages,
                        tenth[n].new_pages);
    }
}

}  // namespace

int main(int argc, char **argv) {
    programs = fs::canonical("/proc/self/exe").parent_path().parent_path();
    const fs::path scratch = fs::absolute("whole_exchange_bench.root");
    const fs::path kept = argc > 1 ? fs::absolute(argv[1]) : scratch / "largest";
    fs::remove_all(scratch);
    require(!fs::exists(kept) || fs::is_empty(kept), kept.native() + " is not empty");

    enter_new_root(kept, largest_exchange);
    const cost reading = best_of_runs([] { return in_process(read_everything); });
    const cost largest = best_of_runs(dbaudit);
    const std::vector<step_cost> steps_of_largest = time_steps();
    fs::remove("../printed");

    enter_new_root(scratch / "tenth", largest_exchange / 10);
    const cost tenth = best_of_runs(dbaudit);
    const std::vector<step_cost> steps_of_tenth = time_steps();

    enter_new_root(scratch / "new", 0);
    const cost fresh = best_of_runs(dbaudit), listing = best_of_runs([] { return dbforge("-row", "-list"); });

    report("reading the largest exchange", reading);
    report("checking it", largest);
    report("checking one of a tenth of its size", tenth);
    report("listing a new database with its row counts", listing);
    report("checking it", fresh);
    report("the largest: check against reading", largest.elapsed / reading.elapsed, "x ", 5);
    report("the largest: memory", largest.megabytes, "MB", 400);
    report("the largest against a tenth", largest.elapsed / tenth.elapsed, "x ", 12);
    report("a new database: check against listing", fresh.elapsed / listing.elapsed, "x ", 2);
    std::puts(
        "the dearest steps of the largest, each with the reading of the tables that it is first to need:");
    report_steps(steps_of_largest, steps_of_tenth);
    fs::current_path(scratch.parent_path());
    fs::remove_all(scratch);
}

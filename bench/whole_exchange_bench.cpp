// The check of the largest exchange, as a whole process: against SQLite's integrity_check of the same rows,
// and against an exchange of a tenth of the size; and the check of a new database against listing it. Times
// are those of the processor, which a busy host lengthens least.
//
//   whole_exchange_bench [DIRECTORY]     makes the largest exchange's root there, and leaves it
//
// It runs the dbforge and dbaudit of its build, and works in a fresh directory below the current one. The
// growth with the size is counted in instructions, by valgrind, and left out where that is missing.
#include <fcntl.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cctype>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/process.h"
#include "check/row_loop.h"
#include "schema/allocate_table.h"
#include "sql/column_value.h"
#include "support/exchange/whole_exchange.h"

namespace fs = std::filesystem;

namespace {

constexpr int rounds = 9;
constexpr uid_t nobody = 65534;

fs::path programs;

void require(bool done, const std::string &what) {
    if (done) return;
    std::fprintf(stderr, "whole_exchange_bench: %s\n", what.c_str());
    std::exit(1);
}

struct cost {
    double milliseconds = 1e9;  // of the processor
    double megabytes = 0;
};

// Does the work in a process of its own, so that this one stays small and has read nothing. What it prints
// goes to the file `printed` beside the database; `work` answers the exit status.
cost in_process(const std::function<int()> &work, int expected_status = 0) {
    std::fflush(stdout);
    const pid_t child = fork();
    if (child == 0) {
        dup2(open("../printed", O_WRONLY | O_CREAT | O_TRUNC, 0666), STDOUT_FILENO);
        _exit(work());
    }
    rusage used{};
    int status = -1;
    wait4(child, &status, 0, &used);
    require(WIFEXITED(status) && WEXITSTATUS(status) == expected_status, "a program has failed");
    const auto of = [](timeval time) {
        return static_cast<double>(time.tv_sec * 1'000'000 + time.tv_usec) / 1e3;
    };
    return {of(used.ru_utime) + of(used.ru_stime), static_cast<double>(used.ru_maxrss) * 1024 / 1e6};
}

// The least time of each and its most memory. They take turns, so that a busy moment of the host meets both.
std::array<cost, 2> best_of_rounds(cost (*one)(), cost (*other)()) {
    std::array<cost, 2> best;
    for (int round = 0; round < rounds; ++round)
        for (const auto run : {one, other}) {
            const cost taken = run();
            cost &least = best[run == one ? 0 : 1];
            least = {std::min(least.milliseconds, taken.milliseconds),
                     std::max(least.megabytes, taken.megabytes)};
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
cost list_with_row_counts() { return dbforge("-row", "-list"); }

// The program stands in the root, where its owner may read it.
cost dbaudit() {
    return in_process([] {
        dup2(STDOUT_FILENO, STDERR_FILENO);
        return become_owner() ? execl("../dbaudit", "dbaudit", nullptr) : 1;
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
    fs::copy_file(programs / "dbaudit", "../dbaudit");
    lend(root);
    dbaudit();
    std::ifstream printed("../printed");
    for (std::string line; stations > 0 && std::getline(printed, line);)
        require(line.find("ERROR") == std::string::npos, "the check is not silent: " + line);
}

// The same tables, rows and unique keys, in SQLite.
class sqlite_copy {
  public:
    sqlite_copy() { require(sqlite3_open("../copy.sqlite", &database_) == SQLITE_OK, "no SQLite database"); }
    ~sqlite_copy() { sqlite3_close(database_); }

    void fill() {
        run("PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF; BEGIN");
        for (const std::string_view name : schema_table_names())
            add(*allocate_table(name, std::string(name)));
        run("COMMIT");
    }

    void check() {
        sqlite3_stmt *check = prepare("PRAGMA integrity_check");
        require(sqlite3_step(check) == SQLITE_ROW, "no integrity_check");
        const std::string answer = reinterpret_cast<const char *>(sqlite3_column_text(check, 0));
        require(answer == "ok", "integrity_check: " + answer);
        sqlite3_finalize(check);
    }

  private:
    void add(cql_table &row) {
        const std::vector<column_definition> &columns = row.definition().columns;
        std::string described, key, places;
        for (const column_definition &column : columns) {
            const bool is_text = column.type == column_type::text || column.type == column_type::date;
            const std::string name = '"' + column.column_name + '"';
            described += name + (is_text                            ? " TEXT, "
                                 : column.type == column_type::real ? " REAL, "
                                                                    : " INTEGER, ");
            places += "?, ";
            if (column.marks & unique) key += name + ", ";
        }
        const auto listed = [](const std::string &list) { return list.substr(0, list.size() - 2); };
        run("CREATE TABLE " + row.table_name() + " (" +
            (key.empty() ? listed(described) : described + "UNIQUE (" + listed(key) + ")") + ")");

        sqlite3_stmt *insert =
            prepare("INSERT INTO " + row.table_name() + " VALUES (" + listed(places) + ")");
        read_rows(row, [&] {
            for (int place = 0; const column_definition &column : columns)
                bind(insert, ++place, column_value(column, row.row_bytes()));
            require(sqlite3_step(insert) == SQLITE_DONE, "SQLite refuses a row of " + row.table_name());
            sqlite3_reset(insert);
        });
        sqlite3_finalize(insert);
    }

    static void bind(sqlite3_stmt *insert, int place, const sql_value &value) {
        if (value.kind == sql_value::integer) {
            sqlite3_bind_int64(insert, place, value.number);
        } else if (value.kind == sql_value::real) {
            sqlite3_bind_double(insert, place, value.real_number);
        } else {
            const std::string text = value_text(value);
            sqlite3_bind_text(insert, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
        }
    }

    void run(const std::string &statements) {
        require(sqlite3_exec(database_, statements.c_str(), nullptr, nullptr, nullptr) == SQLITE_OK,
                statements);
    }
    sqlite3_stmt *prepare(const std::string &statement) {
        sqlite3_stmt *prepared = nullptr;
        require(sqlite3_prepare_v2(database_, statement.c_str(), -1, &prepared, nullptr) == SQLITE_OK,
                statement);
        return prepared;
    }

    sqlite3 *database_ = nullptr;
};

void copy_into_sqlite() {
    in_process([] {
        sqlite_copy().fill();
        return 0;
    });
}

cost integrity_check() {
    return in_process([] {
        sqlite_copy().check();
        return 0;
    });
}

// How many instructions the check executes in each function and in what that calls; "" is the whole check.
using instruction_counts = std::map<std::string, double, std::less<>>;

instruction_counts count_instructions() {
    in_process([] {
        dup2(STDOUT_FILENO, STDERR_FILENO);
        return become_owner() ? execlp("valgrind", "valgrind", "--tool=callgrind",
                                       "--callgrind-out-file=../instructions", "../dbaudit", nullptr)
                              : 1;
    });
    in_process([] {
        return execlp("callgrind_annotate", "callgrind_annotate", "--inclusive=yes", "--threshold=100",
                      "--show-percs=no", "../instructions", nullptr);
    });
    // "1,234,567  file:function(arguments) [program]", and for the whole "1,234,567  PROGRAM TOTALS". What is
    // inlined from another file has a line of its own, which the function's own count holds as well.
    instruction_counts counts;
    std::ifstream printed("../printed");
    for (std::string line; std::getline(printed, line);) {
        std::erase(line, ',');
        char *rest = nullptr;
        const double count = std::strtod(line.c_str(), &rest);
        const std::string_view place = rest;
        const std::size_t name = place.find(':') + 1, end = place.find('(');
        const bool whole = place.ends_with("PROGRAM TOTALS");
        if (count == 0 || (!whole && (name == 0 || end == place.npos || end < name))) continue;
        double &known = counts[whole ? "" : std::string(place.substr(name, end - name))];
        known = std::max(known, count);
    }
    return counts;
}

void report(const char *what, const cost &taken) {
    std::printf("%-46s %8.1f ms  (%.0f MB)\n", what, taken.milliseconds, taken.megabytes);
}

void report(const char *what, double measured, const char *unit, double allowed) {
    std::printf("%-46s %8.2f %s  (%g allowed)%s\n", what, measured, unit, allowed,
                measured <= allowed ? "" : "   (missed)");
}

// The whole, the five dearest steps, and whichever other is worth a look and has grown more than the
// exchange.
void report_growth(const instruction_counts &largest, const instruction_counts &tenth) {
    constexpr double allowed_growth = 12, worth_a_look = 1e6;
    // Each resource group lists all the others there.
    constexpr const char *grows_as_the_square = "initFsbWaitData";
    const auto counted = [&](const instruction_counts &counts) {
        return counts.at("") - counts.at(grows_as_the_square);
    };
    report("ten times the size, by instructions", counted(largest) / counted(tenth), "x ", allowed_growth);

    std::vector<std::string_view> steps{
#define STEP(function) #function,
#define STEP_BY(name, function) #function,
#include "dbaudit/steps.def"
#undef STEP
#undef STEP_BY
    };
    const auto count_of = [](const instruction_counts &counts, std::string_view step) {
        const auto found = counts.find(step);
        return found == counts.end() ? 1 : found->second;
    };
    std::ranges::sort(steps, std::greater(), [&](std::string_view step) { return count_of(largest, step); });
    for (int rank = 0; const std::string_view step : steps) {
        const double count = count_of(largest, step), growth = count / count_of(tenth, step);
        if (++rank <= 5 || (growth > allowed_growth && count > worth_a_look))
            std::printf("  %3d. %-39.*s %8.1f million  (%.1f times those of a tenth)\n", rank,
                        static_cast<int>(step.size()), step.data(), count / 1e6, growth);
    }
}

}  // namespace

int main(int argc, char **argv) {
    programs = fs::canonical("/proc/self/exe").parent_path().parent_path();
    const fs::path scratch = fs::absolute("whole_exchange_bench.root");
    const fs::path kept = argc > 1 ? fs::absolute(argv[1]) : scratch / "largest";
    fs::remove_all(scratch);
    require(!fs::exists(kept) || fs::is_empty(kept), kept.native() + " is not empty");
    const bool counts = run_program("valgrind", {"valgrind", "--version"}) == 0;

    enter_new_root(kept, largest_exchange);
    copy_into_sqlite();
    const auto [largest, sqlite] = best_of_rounds(dbaudit, integrity_check);
    report("checking the largest exchange", largest);
    report("SQLite's integrity_check of the same rows", sqlite);
    report("the check against integrity_check", largest.milliseconds / sqlite.milliseconds, "x ", 0.60);
    report("its memory", largest.megabytes, "MB", 275);
    const instruction_counts of_largest = counts ? count_instructions() : instruction_counts();
    for (const char *made : {"../printed", "../copy.sqlite", "../dbaudit", "../instructions"})
        fs::remove(made);

    enter_new_root(scratch / "new", 0);
    const auto [fresh, listing] = best_of_rounds(dbaudit, list_with_row_counts);
    report("checking a new database", fresh);
    report("listing it with its row counts", listing);
    report("the check against the list", fresh.milliseconds / listing.milliseconds, "x ", 1);

    if (counts) {
        enter_new_root(scratch / "tenth", largest_exchange / 10);
        report_growth(of_largest, count_instructions());
    } else {
        std::puts("the growth with the size is not counted: valgrind is missing");
    }
    fs::current_path(scratch.parent_path());
    fs::remove_all(scratch);
}

// The check: how fast a loader walks a large table, and what the whole walk costs beyond reading the
// database. Works in a fresh directory below the current one, on a database that the dbforge beside this
// program makes.
#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "base/crash_guard.h"
#include "base/process.h"
#include "check/row_loop.h"
#include "dbaudit/walker.h"
#include "milliseconds.h"
#include "schema/allocate_table.h"
#include "schema/system.h"

namespace fs = std::filesystem;

namespace {

void report(const char *what, double measured, const char *unit, bool reached) {
    std::printf("%-46s %8.1f %s%s\n", what, measured, unit, reached ? "" : "   (missed)");
}

void walk_large_table() {
    constexpr int rows = 256'000;
    wizpar_table row("LARGE");
    sqlConnect(".", "T414195556");
    row.create_table();
    for (int i = 0; i < rows; ++i) {
        row.clear_row();
        row.id = i;
        row.insert_row();
    }
    sql1("COMMIT;");
    long sum = 0;
    double best = 1e9;
    for (int i = 0; i < 5; ++i)
        best = std::min(best, milliseconds([&] {
                            load_rows(
                                row, "WIZPAR", [&] { sum += row.id; }, [] {});
                        }));
    const double millions = rows / best / 1000;
    report("guarded rows, of a table of 256,000", millions, "million/s  (10 wanted)",
           millions >= 10 && sum > 0);
    sql1("DROP TABLE LARGE;");
    sqlDisconnect();
}

void walk_fresh_database() {
    run_program("dbforge", {"dbforge", "-create"});
    const double reading = milliseconds([] {
        for (const std::string_view name : schema_table_names())
            read_rows(*allocate_table(name, std::string(name)), [] {});
    });
    std::fflush(stdout);
    std::FILE *screen = stdout;
    stdout = std::fopen("/dev/null", "w");
    const double walk = milliseconds([] { parcours_init(function_list()); });
    stdout = screen;
    report("reading a fresh database", reading, "ms", true);
    report("all steps over it, once read", walk, "ms         (50 allowed)", walk <= 50);
}

}  // namespace

int main(int, char **argv) {
    const fs::path programs = fs::absolute(argv[0]).parent_path().parent_path();
    setenv("PATH", (programs.string() + ":" + std::getenv("PATH")).c_str(), 1);
    const fs::path root = fs::absolute("audit_bench.root");
    for (const char *directory : {"KRV3data/mao", "KRV3dyn/account", "KRV3dyn/tmp", "KRV3bin", "tmpd"})
        fs::create_directories(root / directory);
    fs::current_path(root / "KRV3data/mao");
    install_fault_handlers();
    walk_large_table();
    setenv("KRV3_ROOT", root.c_str(), 1);
    walk_fresh_database();
    fs::remove_all(root);
}

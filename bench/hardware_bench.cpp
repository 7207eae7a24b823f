// The boards of the largest exchange: 250 crystals with 28 boards each. It has equipment numbers of their own
// for 2,866 boards; the others are read, tried and reported.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <functional>

#include "check/row_loop.h"
#include "hardware/boards/ini_hardconf.h"
#include "hardware/test_exchange.h"
#include "milliseconds.h"
#include "schema/accesses.h"
#include "schema/boards.h"
#include "schema/trunks.h"

namespace {

constexpr int highest_crystal = last_crystal, boards_of_crystal = 28, parameters = 150;
constexpr int highest_terminal = 100'000, highest_set = 60'000;

// Sets, lines, basic and primary accesses, services.
constexpr int types[boards_of_crystal] = {1, 3, 1, 12, 1, 3, 1,  53, 1,  28, 1, 3, 1, 1,
                                          1, 3, 1, 1,  3, 1, 28, 3,  23, 1,  1, 1, 1, 1};

void create_tables() {
    acces_table().create_table();
    cpl_dyn_table().create_table();
    hybridbus_table().create_table();
    trunkgrp_table().create_table();
    cpl_def_table of_type;
    of_type.create_table();
    for (int i = 0; i < parameters; ++i) {
        of_type.clear_row();
        of_type.typ_cpl = 3;
        of_type.idx = static_cast<std::int16_t>(i);
        of_type.insert_row();
    }
    hardconf_table board;
    board.create_table();
    for (int crystal = 0; crystal <= highest_crystal; ++crystal)
        for (int coupler = 0; coupler < boards_of_crystal; ++coupler) {
            board.clear_row();
            board.crystal = static_cast<std::int16_t>(crystal);
            board.cpl_nb = static_cast<std::int16_t>(coupler);
            board.cpl_type = static_cast<std::int16_t>(types[coupler]);
            board.asso_cryst = board.asso_cpl = board.sync_prio = 255;
            board.par_by_def = 1;
            board.insert_row();
        }
    sql1("COMMIT;");
}

double best_time(const std::function<void()> &prepare, const std::function<void()> &work) {
    constexpr int runs = 9;
    double best = 1e9;
    for (int run = 0; run < runs; ++run) {
        prepare();
        best = std::min(best, milliseconds(work));
    }
    return best;
}

}  // namespace

int main() {
    const std::filesystem::path place = std::filesystem::absolute("hardware_bench.root");
    std::filesystem::create_directories(place);
    std::filesystem::current_path(place);
    sqlConnect(".", "T414195556");
    create_tables();

    const empty_exchange exchange(highest_crystal, highest_terminal);
    currMaxJQLink = highest_set;
    tab_jq_typ.allocate(0, (currMaxJQLink + 1) * devices_per_link - 1);
    tab_jq.allocate(0, currMaxJQLink);
    tab_jq_libre.allocate(0, currMaxJQLink);
    hardconf_table row;
    const double reading = best_time([] {}, [&] { read_rows(row, [] {}); });
    // What it prints is not its time.
    std::FILE *const answers = std::fopen("/dev/stderr", "w");
    if (std::freopen("/dev/null", "w", stdout) == nullptr) return 1;
    const double took = best_time(ini_div_tab, ini_hardconf) - reading;
    const int terminals = static_cast<int>(
        std::count_if(tabneph.begin(), tabneph.end(), [](const terminaison *t) { return t != nullptr; }));
    std::fprintf(answers, "7,000 boards, beyond reading them %.1f ms  (%.0f wanted)%s; %d numbers in use\n",
                 took, 30.0, took > 30 ? "   (missed)" : "", terminals);
    std::fclose(answers);
    sqlDisconnect();
    std::filesystem::remove_all(place);
}

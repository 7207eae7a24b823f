// Trunk groups: what their steps cost beyond reading the rows, for 2,000 groups, 500 primary accesses, 16,000
// real and 16,000 fictive trunks.
#include <cstdio>
#include <filesystem>

#include "check/general_data.h"
#include "check/row_loop.h"
#include "hardware/boards/board_creation.h"
#include "hardware/test_exchange.h"
#include "milliseconds.h"
#include "schema/accesses.h"
#include "schema/trunks.h"
#include "trunks/groups/access_loader.h"
#include "trunks/groups/group_loader.h"
#include "trunks/groups/trunk_loader.h"
#include "trunks/routing/npd.h"
#include "trunks/trunk.h"
#include "trunks/trunk_groups.h"

namespace {

// The first groups have five accesses each; a thousand of the others have one line.
constexpr std::int16_t groups = 2000, accesses = 500, digital_groups = 100, lines = 1000, lines_per_board = 8;
// Two accesses fit on a primary board and eight lines on a line board, giving 250 and 125 boards.
// The divisions must come out even, or the last accesses or lines would have no board.
constexpr int primary_board = 148, primary_boards = accesses / 2, line_board = 19;
constexpr int boards = primary_boards + lines / lines_per_board, couplers = 28;

// Turns a running board number into its place, with crystals counted from 1: board 374 is crystal
// 14, coupler 10. main creates the boards with the same formula, so the two must change together.
template <class Row>
void place(Row &row, int board, int position) {
    row.crystal = static_cast<std::int16_t>(1 + board / couplers);
    row.coupler = static_cast<std::int16_t>(board % couplers);
    row.position = static_cast<std::int16_t>(position);
}

// Holds one row object per table and inserts it again and again; fields keep their values between
// inserts, so the loops assign only what changes.
struct tables {
    trk_grp_ovw_table overview;
    npdsel_table selectors;
    trunkgrp_table options;
    acces_table access;
    tabjonc_table trunk;
    adrfict_table fictive;

    std::array<cql_table *, 6> all() { return {&overview, &selectors, &options, &access, &trunk, &fictive}; }

    // nulog goes on counting across calls, so digital trunks and lines share one unbroken
    // numbering.
    void add_trunk(int channel) {
        trunk.pos_jonc = static_cast<std::int16_t>(channel);
        trunk.insert_row();
        trunk.nulog = static_cast<std::int16_t>(trunk.nulog + 1);
    }

    void fill() {
        // fictive is created and later read like the others, but gets no rows.
        for (cql_table *table : all()) {
            table->create_table();
            table->clear_row();
        }
        overview.fais_suiv = -1;
        for (std::int16_t group = 0; group < groups; ++group) {
            overview.trunkgrp_id = selectors.id = options.trunkgrp_id = group;
            overview.typjo = group < digital_groups ? typjo_t2 : typjo_analog;
            for (cql_table *table : std::array<cql_table *, 3>{&overview, &selectors, &options})
                table->insert_row();
        }
        access.sync_prio = 255;
        for (int i = 0; i < accesses; ++i) {
            // Access 7 sits on board 3, position 1. It belongs to group 7 together with accesses
            // 107, 207, 307 and 407.
            place(access, i / 2, i % 2);
            place(trunk, i / 2, i % 2);
            access.numfais = trunk.numfais = static_cast<std::int16_t>(i % digital_groups);
            access.insert_row();
            // Leaving out channel 16 gives 30 trunks per access, 15,000 in all; the 1,000 lines
            // below bring them to the 16,000 of currMaxRealTrunk.
            for (int channel = 1; channel <= 31; ++channel)
                if (channel != 16) add_trunk(channel);
        }
        for (std::int16_t line = 0; line < lines; ++line) {
            place(trunk, primary_boards + line / lines_per_board, line % lines_per_board);
            trunk.numfais = static_cast<std::int16_t>(digital_groups + line);
            add_trunk(0);
        }
        sql1("COMMIT WORK;");
    }
};

}  // namespace

int main() {
    const auto directory = std::filesystem::current_path() / "trunks_bench.tmp";
    std::filesystem::remove_all(directory);
    std::filesystem::create_directory(directory);
    std::filesystem::current_path(directory);
    sqlConnect(".", "");
    tables rows;
    rows.fill();
    NPD_List[0] = newtel<npd_record>();
    currMaxEntity = 1;
    currMaxRealTrunk = 16'000;
    // Real and fictive trunks together, 16,000 of each.
    currMaxTrunk = 32'000;

    double reading = 1e9, loading = 1e9;
    for (int run = 0; run < 5; ++run) {
        // Each run gets a new exchange with newly allocated trunks and boards, so the steps don't
        // meet the results of the run before. None of this setup is timed.
        empty_exchange exchange(25, 60'000);
        allocate_trunks(currMaxTrunk);
        ptddyjon.allocate(currMaxTrunk);
        for (int board = 0; board < boards; ++board) {
            creation_error error;
            create_krv3_board({.crystal = 1 + board / couplers,
                               .coupler = board % couplers,
                               .cpl_type = board < primary_boards ? primary_board : line_board},
                              error);
        }
        // Walks the same six tables without using the rows, to be subtracted from the loading
        // time.
        reading = std::min(reading, milliseconds([&] {
                               for (cql_table *table : rows.all()) read_rows(*table, [] {});
                           }));
        loading = std::min(loading, milliseconds([] {
                               for (const auto step : {ini_acces, inifaisc, inijonct, ini_ral_reseau}) step();
                           }));
        // No fictive trunk may be left free, and the last real one, 15,999, must have i_ocupj at
        // 0. Otherwise the program ends with status 1 before any figure is printed.
        if (find_free_virtual_trunk() != -1 || reseaux[15'999].zd.i_ocupj != 0) return 1;
    }
    // Each of the two is the best of five runs, not necessarily of the same run.
    const double beyond = loading - reading;
    std::printf("%-46s %8.1f ms  (30 wanted)%s\n", "2,000 groups, 32,000 trunks beyond reading", beyond,
                beyond <= 30 ? "" : "   (missed)");
    sqlDisconnect();
    std::filesystem::current_path("..");
    std::filesystem::remove_all(directory);
}

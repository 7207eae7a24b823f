// Data networks: what their steps cost beyond reading their tables, and the channels of a full ATM port.
#include <cstdio>
#include <filesystem>

#include "check/row_loop.h"
#include "datanet/atm/atm_kinds.h"
#include "datanet/atm/test_atm.h"
#include "datanet/data/terminal_loader.h"
#include "datanet/data_terminals.h"
#include "datanet/x25/data_points.h"
#include "datanet/x25/gunners.h"
#include "milliseconds.h"
#include "schema/data.h"
#include "schema/x25.h"
#include "translator/translators.h"

namespace {

template <class Table, class Fill>
void make_table(int rows, Fill fill) {
    Table row;
    row.create_table();
    for (std::int16_t i = 0; i < rows; ++i) {
        row.clear_row();
        fill(row, i);
        row.insert_row();
    }
    sql1("COMMIT WORK;");
}

template <class Work>
double best_of_five(Work work) {
    double best = 1e9;
    for (int run = 0; run < 5; ++run) best = std::min(best, milliseconds(work));
    return best;
}

template <class Table>
double reading() {
    Table row;
    return best_of_five([&] { read_rows(row, [] {}); });
}

void report(const char *what, double taken, int wanted) {
    std::printf("%-46s %8.1f ms  (%d wanted)%s\n", what, taken, wanted, taken <= wanted ? "" : "   (missed)");
}

bool channels_of_one_port() {
    atm_resources.CFG_MAX_ATM.SWITCH_CNX = 1000;
    report("8,000 channels on one port", best_of_five([] {
               tab_atm_channel.init();
               s_term_atm_port port;
               for (int i = 0; i < 8000; ++i) tab_atm_channel.alloc(port, vc_permanent_cnx, {});
           }),
           1);
    return tab_atm_channel.count() == 8000;
}

bool packet_handler() {
    constexpr int gunners = 500, with_circuits = 250;
    make_table<tabx25gun_table>(gunners, [](auto &row, std::int16_t i) {
        row.nugun = i;
        row.Type = 5;  // needs no board
    });
    make_table<tabx25dtp_table>(gunners, [](auto &row, std::int16_t i) {
        row.point_id = row.gunner_id = i;
        row.Nupoint = row.add_list = 1;
    });
    make_table<x25add_table>(32, [](auto &row, std::int16_t i) { row.x25add_id = row.desc_id = i; });
    make_table<x25pvc_table>(5000, [](auto &row, std::int16_t i) {
        row.gunner_id = static_cast<std::int16_t>(i % with_circuits);
        row.Nupoint = 1;
    });
    const double loading = best_of_five([] {
        ini_x25gunner();
        ini_x25datapoint();
        inix25pvc();
    });
    report("500 gunners and points, 5,000 circuits",
           loading - reading<tabx25gun_table>() - reading<tabx25dtp_table>() - reading<x25pvc_table>(), 5);
    return nulog_cvp[with_circuits - 1] != nullptr;
}

bool data_terminals() {
    currMaxTermData = 1000;
    ptdata.allocate(0, currMaxTermData);
    Remanent_Translator_Initialization();
    make_table<tabdata_table>(currMaxTermData, [](auto &row, std::int16_t i) {
        row.nulog = i;
        row.crystal = nowhere;
        row.ass_nulog = -1;
        row.mcduadt = "700";
    });
    report("1,000 data terminals beyond reading", best_of_five(inidataterm) - reading<tabdata_table>(), 5);
    return ptdata[currMaxTermData - 1] != nullptr;
}

}  // namespace

int main() {
    const auto directory = std::filesystem::current_path() / "datanet_bench.tmp";
    std::filesystem::remove_all(directory);
    std::filesystem::create_directory(directory);
    std::filesystem::current_path(directory);
    sqlConnect(".", "");
    const atm_exchange exchange;
    const bool loaded = channels_of_one_port() && packet_handler() && data_terminals();
    sqlDisconnect();
    std::filesystem::current_path("..");
    std::filesystem::remove_all(directory);
    return loaded ? 0 : 1;
}

// The handsets of the largest radio system, and the supervisors of a large exchange.
#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <random>
#include <string>
#include <vector>

#include "base/remanent_memory.h"
#include "check/row_loop.h"
#include "milliseconds.h"
#include "schema/stations.h"
#include "terminals/cordless/dect.h"
#include "terminals/handset.h"
#include "terminals/ipui.h"
#include "terminals/pseudo_station.h"
#include "terminals/ralpost.h"
#include "terminals/services/supervision.h"
#include "terminals/stations/set_parts.h"
#include "translator/translators.h"

namespace {

// Times two loads: entering 5,000 handsets with two identities each, and loading 150,000
// supervision rows from the database. main sets the maxima first, because the allocations take
// their sizes from them, and create_handsets then fills ptdopost. The numbers from 20000 on are
// created in the translator before the supervision rows that name them are loaded. Each figure is
// the best of 15 runs, and the cost of merely reading the rows is taken off the second.
constexpr int handsets = 5000, supervisor_rows = 150'000, watched_numbers = 1500, runs = 15;

template <class Work>
double best_time(Work work) {
    double best = 1e9;
    for (int run = 0; run < runs; ++run) {
        best = std::min(best, milliseconds(work));
    }
    return best;
}

void report(const char *what, double measured, double allowed) {
    std::printf("%-46s %8.1f ms  (%g allowed)%s\n", what, measured, allowed,
                measured <= allowed ? "" : "   (missed)");
}

// Each with an identity of either type, in no order.
std::vector<poste_tel *> create_handsets() {
    // The fixed seed gives the same random sequence at each start, which keeps the figures
    // comparable.
    std::mt19937 random(1);
    const auto identity = [&](int type) {
        t_ipui ipui;
        // Each byte holds two decimal digits, one per half: 4 and 7 become 0x47.
        for (std::uint8_t &byte : ipui.bytes)
            byte = static_cast<std::uint8_t>(random() % 10 << 4 | random() % 10);
        // The first byte is overwritten with the type in its upper half, 0x00 or 0x10, so the two
        // identities of a handset can't be equal.
        ipui.bytes[0] = static_cast<std::uint8_t>(type << 4);
        return ipui;
    };
    std::vector<poste_tel *> stations;
    for (int nulog = 0; nulog < handsets; ++nulog) {
        // This comes before ptdopost[nulog] is read, as the station behind that entry is filled in
        // next.
        ok_ini_zone_poste(nulog, 115);
        poste_tel *station = ptdopost[nulog];
        station->neqt = nulog;
        station->zd.typterm_set = 115;
        station->zd.pt_rall = newtel<ralpost>();
        // Runs before pt_ral_cordless is followed on the next line.
        Init_pt_rall(station->zd.pt_rall, 115, 115, {}, false, false);
        ralpost_cordless &handset = *station->zd.pt_rall->pt_ral_cordless;
        handset.registered = true;
        handset.ipui_n = identity(0);
        handset.ipui = identity(1);
        stations.push_back(station);
    }
    return stations;
}

// Initialises the handset tables itself, because best_time calls it 15 times with the same
// stations.
void enter(const std::vector<poste_tel *> &stations) {
    ini_tab_dect_handset();
    ini_dect_registrations();
    for (poste_tel *station : stations) trait_handset(station);
}

void create_supervisors() {
    tabsuperv_table row;
    row.create_table();
    // Each supervisor gets 30 rows, one per key_id from 0 to 29, all watching the next number;
    // 24999 wraps round to 20000. Row 5000 is supervisor 20000 watching 20001 with key 1 and
    // num_tab_vised 501.
    for (int i = 0; i < supervisor_rows; ++i) {
        row.clear_row();
        row.mcdu_visor = std::to_string(20000 + i % handsets);
        row.mcdu_vised = std::to_string(20000 + (i + 1) % handsets);
        row.key_id = static_cast<std::int16_t>(i / handsets);
        // Runs from 1 to 1500, the value that main gives currMaxSupmcdu.
        row.num_tab_vised = static_cast<std::int16_t>(i % watched_numbers + 1);
        row.num_tab_viseur = -1;
        row.insert_row();
    }
    sql1("COMMIT;");
}

}  // namespace

int main() {
    const std::filesystem::path place = std::filesystem::absolute("phones_bench.root");
    std::filesystem::create_directories(place);
    std::filesystem::current_path(place);

    currMaxDECT = currMaxStation = handsets;
    // Sizes ptdopost below, so it must stay at least as large as the number of handsets.
    currMaxUser = 2 * handsets;
    currMaxEqt = 20000;
    currMaxSupmcdu = watched_numbers;
    ptdopost.allocate(currMaxUser);
    for (station_register *list : {&dect_handset, &dect_ext_visitor, &dect_expired_visitor})
        list->allocate(currMaxDECT);
    allocate_tab_trad_ipui(currMaxDECT);
    const std::vector<poste_tel *> stations = create_handsets();
    report("5,000 handsets with 10,000 identities", best_time([&] { enter(stations); }), 5);

    semaphore changes;
    Tsl = new c_Tsl_Translator(changes);
    // Creates 20000 to 24999, exactly the range that create_supervisors uses for both sides of a
    // row.
    for (int nulog = 0; nulog < handsets; ++nulog) {
        c_Tsl_Global_Status designates;
        designates.apl = common_plan;
        designates.type = tsl_local;
        designates.subtype = local_station;
        designates.info = static_cast<std::int16_t>(nulog);
        Tsl->Create_Number(std::to_string(20000 + nulog).c_str(), designates);
    }
    tab_smcdu.allocate(0, currMaxSupmcdu);
    sqlConnect(".", "T414195556");
    create_supervisors();
    tabsuperv_table row;
    // The same walk with nothing done per row; the difference is what inismcdu adds.
    const double reading = best_time([&] { read_rows(row, [] {}); });
    report("150,000 supervisors, beyond reading them", best_time(inismcdu) - reading, 30);
    sqlDisconnect();
    std::filesystem::remove_all(place);
}

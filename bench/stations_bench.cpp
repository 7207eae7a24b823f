// The stations of a large exchange: how long their steps take, and how much memory the records need. Works in
// a fresh directory below the current one, on a database that the dbforge beside this program makes.
#include <sys/resource.h>

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>

#include "base/crash_guard.h"
#include "base/large_pages.h"
#include "base/process.h"
#include "base/text.h"
#include "dbaudit/walker.h"
#include "schema/keys.h"
#include "schema/numbering.h"
#include "schema/stations.h"
#include "translator/tsl_status.h"

namespace fs = std::filesystem;

namespace {

constexpr int stations = 17'000, keys = 40;

std::string number_of(int nulog) { return formatted("CD%05d", nulog); }

long resident_kilobytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_maxrss;
}

void create_stations() {
    sqlConnect(".", "T414195556");
    for (const char *emptied : {"DELETE FROM POSTE;", "DELETE FROM KEYBOARD;", "DELETE FROM RALBIT;"})
        sql1(emptied);
    poste_table station;
    translator_table number;
    keyboard_table key;
    tabral_table extension;
    for (int nulog = 0; nulog < stations; ++nulog) {
        const std::string digits = number_of(nulog);
        station.clear_row();
        station.nulog = static_cast<std::int16_t>(nulog);
        station.dtyterm = 125;
        station.crystal = station.coupler = station.position = 255;
        station.numan = digits;
        station.disp_name = "Somebody";
        station.langue = 1;
        station.pickup_id = -1;
        station.AOM1_typ = 1;
        station.tituvolr = 255;
        station.insert_row();

        number.clear_row();
        number.number = digits;
        number.type = tsl_local;
        number.subtype = local_station;
        number.info = static_cast<std::int16_t>(nulog);
        number.insert_row();

        extension.clear_row();
        extension.poste_id = static_cast<std::int16_t>(nulog);
        extension.insert_row();
        for (int id = 1; id <= keys; ++id) {
            key.clear_row();
            key.poste_id = std::to_string(nulog);
            key.key_id = std::to_string(id);
            key.key_type = id % 4 == 0 ? 255 : 0;
            key.genrtou = 8;
            key.octet2 = 1;
            key.chiftp = "0298765432";
            if (id % 4 == 0) key.mcdutou = number_of((nulog + id) % stations);
            key.insert_row();
        }
    }
    sql1("COMMIT;");
    sqlDisconnect();
}

void time_steps() {
    double of_stations = 0;
    long before = 0;
    for (const step &step : function_list()) {
        const std::string_view name = step.name;
        if (name == "inidonpo") before = resident_kilobytes();
        const std::clock_t start = std::clock();
        parcours_init({&step, 1});
        const double took = 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
        if (name != "inidonpo" && name != "inirepert" && name != "iniextension") continue;
        std::fprintf(stderr, "%-46s %8.1f ms\n", step.name, took);
        of_stations += took;
        if (name == "iniextension") break;
    }
    std::fprintf(stderr, "%-46s %8.1f ms         (400 allowed)%s\n", "stations, repertories and keys",
                 of_stations, of_stations <= 400 ? "" : "   (missed)");
    std::fprintf(stderr, "%-46s %8.1f MB         (with the tables read)\n", "memory",
                 static_cast<double>(resident_kilobytes() - before) / 1024);
}

}  // namespace

int main(int, char **argv) {
    const fs::path programs = fs::absolute(argv[0]).parent_path().parent_path();
    setenv("PATH", (programs.string() + ":" + std::getenv("PATH")).c_str(), 1);
    const fs::path root = fs::absolute("stations_bench.root");
    for (const char *directory : {"KRV3data/mao", "KRV3dyn/account", "KRV3dyn/tmp", "KRV3bin", "tmpd"})
        fs::create_directories(root / directory);
    fs::current_path(root / "KRV3data/mao");
    setenv("KRV3_ROOT", root.c_str(), 1);
    std::ofstream("hardware.mao") << "PARA_MAO 2 " << stations << '\n';
    prepare_large_pages();
    install_fault_handlers();
    run_program("dbforge", {"dbforge", "-country", "US", "-create"});
    create_stations();
    time_steps();
    fs::remove_all(root);
}

// The stations of a large exchange: 17,000 sets with 40 keys each. Works in a fresh directory below the
// current one.
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <string>

#include "check/config_file.h"
#include "check/maxima.h"
#include "hardware/equipment.h"
#include "milliseconds.h"
#include "schema/attendants.h"
#include "schema/keys.h"
#include "schema/stations.h"
#include "setup/table_creation.h"
#include "sql/sql.h"
#include "terminals/stations/extension_loader.h"
#include "terminals/stations/repertory.h"
#include "terminals/stations/station_loader.h"
#include "translator/translators.h"

namespace fs = std::filesystem;

namespace {

// Measures how long 17,000 stations with their keys take to load from the database, and how much
// resident memory their records need. main fills the tables, writes the station count to the
// configuration file and runs the general initialisation, all before the memory baseline is taken.
// Only inidonpo, inirepert and iniextension are timed. The results go to stderr, since stdout is
// sent to /dev/null before the initialisation.
constexpr int stations = 17'000, keys = 40;

void fill_database() {
    poste_table station;
    keyboard_table key;
    tabral_table features;
    repert_table repertory;
    ralbit_table bits;
    attendant_table attendants;
    // All six tables are created, but bits and attendants get no rows.
    for (cql_table *table :
         std::initializer_list<cql_table *>{&station, &key, &features, &repertory, &bits, &attendants})
        table->create_table();
    // Values shared by all stations are set once here; the loop below changes only what differs
    // from row to row.
    station.clear_row();
    station.crystal = station.coupler = station.position = station.tituvolr = 255;
    station.dtyterm = 77;
    station.AOM1_typ = 1;  // 20 keys more
    station.langue = station.n_standard = 1;
    station.pickup_id = station.encadenado = station.no_agent = -1;
    key.clear_row();
    features.clear_row();
    repertory.clear_row();
    for (int nulog = 0; nulog < stations; ++nulog) {
        // The cast to short holds, as the highest number is 16,999.
        station.nulog = features.poste_id = static_cast<short>(nulog);
        station.numan = std::to_string(10'000 + nulog);
        station.typ_acd = nulog == 0 ? 2 : 0;  // an agent and an analog set are loaded after the others
        station.dtyterm = nulog == 1 ? 12 : 77;
        station.insert_row();
        features.insert_row();
        key.poste_id = repertory.poste_id = std::to_string(nulog);
        repertory.key_id = "1";
        repertory.numero = "12345";
        repertory.insert_row();
        // Forty rows per station make 680,000 in all.
        for (int number = 1; number <= keys; ++number) {
            key.key_id = std::to_string(number);
            key.chiftp = "12345";
            key.insert_row();
        }
    }
    sql1("COMMIT WORK;");
}

// Runs the step once, not as a best of several, and returns the time so that the caller can add
// the steps up.
double step(const char *name, void (*run)()) {
    const double taken = milliseconds(run);
    std::fprintf(stderr, "%-46s %8.1f ms\n", name, taken);
    return taken;
}

double megabytes_in_use() {
    long all = 0, resident = 0;
    // The first two fields of statm are total and resident size, counted in pages; the first is
    // read only to reach the second. With pages of 4096 bytes, 25,000 resident pages give 102.4
    // MB. If the file can't be opened, both stay 0.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return static_cast<double>(resident * sysconf(_SC_PAGESIZE)) / 1e6;
}

}  // namespace

int main() {
    // Made absolute because the current directory changes below, while root is still needed for
    // KRV3_ROOT and for the removal at the end.
    const fs::path root = fs::absolute("stations_bench.root");
    for (const char *directory : {"KRV3data/mao", "KRV3dyn/account", "KRV3dyn/tmp", "KRV3bin", "tmpd"})
        fs::create_directories(root / directory);
    fs::current_path(root / "KRV3data/mao");
    setenv("KRV3_ROOT", root.c_str(), 1);
    sqlConnect(".", "T414195556");
    fill_database();
    cfgFile configuration;
    configuration.createFile();
    // Has to be written before maxInit, which belongs to the initialisation that follows.
    configuration.writeParam(1, stations);

    std::freopen("/dev/null", "w", stdout);
    maxInit();
    tableCreation();
    Remanent_Translator_Initialization();
    ini_term();
    ini_div_tab();
    // Taken after the initialisation, so what that has already brought into memory is not charged
    // to the stations.
    const double before = megabytes_in_use();
    const double all =
        step("inidonpo", inidonpo) + step("inirepert", inirepert) + step("iniextension", iniextension);
    std::fprintf(stderr, "%-46s %8.1f ms        (400 allowed)%s\n", "17,000 stations with 680,000 keys", all,
                 all <= 400 ? "" : "   (missed)");
    const double megabytes = megabytes_in_use() - before;
    std::fprintf(stderr, "%-46s %8.1f MB        (100 allowed)%s\n", "their records", megabytes,
                 megabytes <= 100 ? "" : "   (missed)");
    sqlDisconnect();
    fs::remove_all(root);
}

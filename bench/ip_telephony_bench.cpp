// IP telephony and voice files: the tables that grow with the installation, at their largest.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <vector>

#include "check/row_loop.h"
#include "iptel/domains/ip_addresses.h"
#include "iptel/domains/ip_domain_loaders.h"
#include "iptel/phones/phone_identities.h"
#include "iptel/sip/sip_directory.h"
#include "milliseconds.h"
#include "schema/ip.h"
#include "texts/voice_directory.h"
#include "texts/wav_file.h"

namespace {

// Loads four tables at their largest size and prints the best time of each beside a wanted limit.
// main makes an empty scratch directory, enters it and puts its path in KRV3_ROOT before any
// measurement, since the address rows and voice files are written below it. Each measurement hands
// a lambda or function to best_time, which keeps the shortest of five runs, so the timed work has
// to be repeatable. A failed step ends the process through require, while a missed limit is only
// printed.
template <class Work>
double best_time(Work work) {
    double best = 1e9;
    for (int run = 0; run < 5; ++run) best = std::min(best, milliseconds(work));
    return best;
}

void report(const char *what, double time, int wanted) {
    std::printf("%-46s %8.1f ms  (%d wanted)%s\n", what, time, wanted, time <= wanted ? "" : "   (missed)");
}

// Exits at once with status 1, so the scratch directory stays behind; the next start deletes it
// before creating its own.
void require(bool done) {
    if (!done) std::exit(1);
}

void phone_identities_bench() {
    std::vector<wkp_ip_address> phones(17'000);
    for (int i = 0; wkp_ip_address & phone : phones) {
        // The two last bytes carry i, so the addresses differ: i = 16,999 gives 42:67 in
        // hexadecimal.
        phone.assign(formatted("00:80:9f:00:%02x:%02x", i >> 8, i & 255).c_str(), 0);
        ++i;
    }
    const auto enter = [&] {
        tab_wkp_ip.allocate(static_cast<int>(phones.size()));
        for (int key = 0; const wkp_ip_address &phone : phones)
            require(tab_wkp_ip.add_entry(phone, key++) > 0);
    };
    report("17,000 phone identities", best_time(enter), 10);
}

// A subnet, a range and a host in turn.
void address_rows_bench() {
    sqlConnect(".", "T414195556");
    ipdomainaddr_table row;
    require(row.create_table() == 0);
    for (int i = 0; i < 5000; ++i) {
        const std::string subnet = formatted("10.%d.%d.", i / 250, i % 250);
        row.ipaddress_low = subnet + (i % 3 == 0 ? "0" : "10");
        row.ipaddress_high = i % 3 == 1 ? subnet + "99" : "";
        row.ipaddress_mask = "255.255.255.0";
        row.domain_id = static_cast<std::int16_t>(i % 1000);
        require(row.insert_row() == 0);
    }
    sql1("COMMIT WORK;");
    // Walking the rows with an empty body gives the cost of reading alone, which is subtracted
    // from the full load below.
    const double reading = best_time([&] { read_rows(row, [] {}); });
    report("5,000 address rows, beyond reading them", best_time(ini_ipdomainaddr) - reading, 1);
    // The load has run five times by now, so 5000 also shows that repeated loads do not pile up.
    require(get_free_ipdom_entry() == 5000);
    sqlDisconnect();
}

void sip_entries_bench() {
    const auto enter = [] {
        // Each run adds the same numbers again, so it has to start from a fresh init.
        sip_dictionnary.init();
        for (std::size_t i = 0; i < most_sip_entries; ++i) {
            // 7919 has no common factor with 10,240, so the numbers come out scattered but without
            // a repeat: i = 1 gives 17919, i = 2 gives 15598.
            const std::string number = std::to_string(10'000 + i * 7919 % most_sip_entries);
            require(sip_dictionnary.add(number.c_str(), 0, "user" + number, "example.org", 0, 0) ==
                    SIPDICT_OK);
        }
    };
    report("10,240 SIP entries", best_time(enter), 15);
}

void voice_files_bench(const std::string &root) {
    std::filesystem::create_directories(root + voice_database_directory);
    const std::string audio(40'000, 'a');
    for (int id = 0; id <= last_submessage; ++id) {
        Wavfile file;
        require(file.create(formatted("%s%d_guide^", voice_database_directory, id), wav_a_law) &&
                file.add_data(audio) && file.close());
    }
    const auto check = [] {
        smMngr manager;
        smMap map;
        flist files;
        manager.get_list_of_db_submsg_id(map);
        for (const auto &[id, names] : map) {
            manager.id = id;
            int status;
            // status is read only once the call has returned sm_done. files serves all the ids of
            // a run, so a size of 1 means that each check replaces the former list.
            require(manager.db_sanity_check(files, &status, nullptr, &names) == sm_done && status == 0 &&
                    files.size() == 1);
        }
    };
    report("6,000 voice files of 40 KB", best_time(check), 200);
}

}  // namespace

int main() {
    const auto directory = std::filesystem::current_path() / "ip_telephony_bench.tmp";
    std::filesystem::remove_all(directory);
    std::filesystem::create_directory(directory);
    std::filesystem::current_path(directory);
    setenv("KRV3_ROOT", directory.c_str(), 1);

    phone_identities_bench();
    address_rows_bench();
    sip_entries_bench();
    voice_files_bench(directory);

    // Steps out of the scratch directory before deleting it.
    std::filesystem::current_path("..");
    std::filesystem::remove_all(directory);
}

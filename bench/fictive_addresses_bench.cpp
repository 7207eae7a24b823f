// Fictive addresses: what their step costs beyond reading its table, for 29,000 IP phones.
#include <cstdio>
#include <filesystem>

#include "check/row_loop.h"
#include "hardware/fictive/fictive_addresses.h"
#include "hardware/rows/board_rows.h"
#include "hardware/test_exchange.h"
#include "milliseconds.h"
#include "schema/accesses.h"
#include "schema/ip.h"

namespace {}  // namespace

int main() {
    constexpr int phones = 29'000, terminals = 254, couplers = 28, first_crystal = 1;
    const auto directory = std::filesystem::current_path() / "fictive_addresses_bench.tmp";
    std::filesystem::remove_all(directory);
    std::filesystem::create_directory(directory);
    std::filesystem::current_path(directory);

    sqlConnect(".", "T414195556");
    adrfict_table row;
    for (const int code : {row.create_table(), hardconf_table().create_table(), acces_table().create_table(),
                           etherpar_table().create_table()})
        if (code != 0) return 1;
    for (int phone = 0; phone < phones; ++phone) {
        row.clear_row();
        const int board = phone / terminals;
        row.instance = static_cast<std::int16_t>(phone);
        row.crystal = static_cast<std::int16_t>(first_crystal + board / couplers);
        row.coupler = static_cast<std::int16_t>(board % couplers);
        row.position = static_cast<std::int16_t>(phone % terminals);
        row.nulog_z_cp = -1;
        row.insert_row();
    }
    sql1("COMMIT WORK;");

    double reading = 1e9, loading = 1e9;
    for (int run = 0; run < 5; ++run) {
        empty_exchange exchange(249, 60'000);
        currMaxJQLink = 40'000;
        tab_jq_typ.allocate(0, (currMaxJQLink + 1) * devices_per_link - 1);
        tab_jq.allocate(0, currMaxJQLink);
        tab_jq_libre.allocate(0, currMaxJQLink);
        ini_div_tab();
        rack_entry rack;
        rack.rack_type = ip_phone_rack;
        for (int crystal = first_crystal; crystal < first_crystal + 6; ++crystal)
            create_rack(crystal, 0, rack);
        reading = std::min(reading, milliseconds([&] { read_rows(row, [] {}); }));
        loading = std::min(loading, milliseconds(ini_adrfict));
        if (tab_eqt_fict[phones - 1] < 0) return 1;
    }
    const double beyond = loading - reading;
    std::printf("%-46s %8.1f ms  (15 wanted)%s\n", "29,000 fictive addresses beyond reading", beyond,
                beyond <= 15 ? "" : "   (missed)");
    sqlDisconnect();
    std::filesystem::current_path("..");
    std::filesystem::remove_all(directory);
}

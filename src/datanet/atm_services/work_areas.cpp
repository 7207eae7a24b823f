#include "datanet/atm_services/work_areas.h"

#include <cerrno>
#include <cstdio>
#include <sstream>
#include <string>

#include "base/incidents.h"
#include "base/text_file.h"
#include "base/trace.h"
#include "datanet/atm_files/atm_resources.h"

namespace {

constexpr int words_of_unit = 125;

constexpr char pnni_file[] = "/KRV3data/mao/pnni/pnnid.conf";

struct table_size {
    std::string name;
    int entries;
};
using table_sizes = bounded_array<table_size, pnni_node, pnni_link>;

bool take_size(const std::string &line, table_sizes &sizes) {
    for (table_size &size : sizes) {
        int entries = 0;
        if (line.starts_with(size.name) &&
            std::sscanf(line.c_str() + size.name.size(), " : %6d", &entries) == 1 && entries >= 0 &&
            entries <= INT16_MAX) {
            size.entries = entries;
            return true;
        }
    }
    return false;
}

table_sizes read_pnni_sizes() {
    table_sizes sizes{{{"node", 20}, {"dtle", 400}, {"addr", 30}, {"tran", 5}, {"metr", 50}, {"link", 20}}};
    const std::optional<std::string> text = read_text_file(pnni_file);
    if (!text && errno != ENOENT) report_file_error("pnnid.conf", errno, file_operation::open);
    if (!text) Trace("ri_init No %s - using default values\n", pnni_file);
    std::istringstream file(text.value_or(""));
    int number = 1;
    for (std::string line; std::getline(file, line); ++number)
        if (!line.empty() && !line.starts_with('#') && !take_size(line, sizes))
            Trace("ri_init Incorrect value in file %s line %d\n", pnni_file, number);
    return sizes;
}

}  // namespace

bool create_ume_memory_area() {
    return ume_memory_area.allocate(0, (atm_resources.CFG_MAX_ATM.PORT + 1) * words_of_unit - 1);
}

void ini_atm_ume() {
    const int last = ume_memory_area.highest();
    ume_memory_area[0] = static_cast<std::int16_t>(last - 1);
    ume_memory_area[last] = -1;
}

void ini_atm_monitor() { atm_monitor = {}; }

void ini_pnni_rout() {
    if (!dtl_buffer.allocate(0, dtl_ie.highest())) return sgnalinc_newtel_pointer("dtl_buffer");
    for (int nb_dtl = 0; dtl_ie.contains(nb_dtl); ++nb_dtl) {
        dtl_ie[nb_dtl] = newtel<dtl_element>();
        if (dtl_ie[nb_dtl] == nullptr)
            return sgnalinc_newtel(-1, "pointer", "dtl_ie[nb_dtl]", {{"nb_dtl", nb_dtl}});
    }
}

bool pnni_init() {
    const table_sizes sizes = read_pnni_sizes();
    for (std::uint8_t table = pnni_node; table <= pnni_link; ++table) {
        const int entries = std::max(sizes[table].entries, 1);
        if (!ri_pnni[table].allocate(0, entries - 1)) return false;
        for (std::int16_t index = 1; index < entries; ++index) ri_pnni[table][index] = {table, index};
    }
    return true;
}

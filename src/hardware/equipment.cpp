#include "hardware/equipment.h"

#include <algorithm>

#include "check/system_options.h"

// Gives the tables their start: everything is free.
void ini_div_tab() {
    std::fill(tabneph.begin(), tabneph.end(), nullptr);
    std::fill(tabeqt.begin(), tabeqt.end(), -1);
    std::fill(tabeqt_free.begin(), tabeqt_free.end(), true);
    std::fill(tabeqt_left_eqt.begin(), tabeqt_left_eqt.end(), 0);
    for (auto &link : tab_jq) std::fill(link.begin(), link.end(), -1);
    std::fill(tab_jq_typ.begin(), tab_jq_typ.end(), jq_device{0, 0, -1});
    std::fill(tab_jq_libre.begin(), tab_jq_libre.end(), true);
    std::fill(tab_it_spyd.begin(), tab_it_spyd.end(), it_spyd{});
}

int find_neqt_free(int start, int last) {
    constexpr int highest_start = 80000;
    if (start == 0) {
        const int option = systemOption[option_large_equipment_capacity];
        start = option >= 2 && 4 * option <= highest_start ? 4 * option : 1;
    }
    for (int neqt = start; neqt <= last; ++neqt) {
        if (tabneph[neqt] != nullptr) continue;
        tabneph[neqt] = &term_resu;
        return neqt;
    }
    return -1;
}

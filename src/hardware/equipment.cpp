#include "hardware/equipment.h"

#include <algorithm>

#include "check/system_options.h"

void ini_term() {
    constexpr std::uint8_t fixed = 29, waiting = 88;
    constexpr std::uint16_t has_mark = 1 << 10;
    constexpr std::uint8_t reserved_state = 255, reserved_substate = 0x1B;
    const auto fixed_zone = [](std::uint8_t typterm) {
        fixed_terminal terminal{};
        terminal.typterm = typterm;
        terminal.parts = has_mark;
        terminal.mark = 32014;
        return terminal;
    };
    term_cbwf = fixed_zone(waiting);
    term_resu = term_substi = fixed_zone(fixed);
    term_resu.etat = reserved_state;
    term_resu.sous_etat = reserved_substate;
}

// Everything is free. The tables have just been allocated, so that what is free at zero is so already.
void ini_div_tab() {
    std::fill(tabeqt.begin(), tabeqt.end(), -1);
    std::fill(tabeqt_free.begin(), tabeqt_free.end(), true);
    for (auto &link : tab_jq) std::fill(link.begin(), link.end(), -1);
    for (jq_device &device : tab_jq_typ) device.neqt = -1;
    std::fill(tab_jq_libre.begin(), tab_jq_libre.end(), true);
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

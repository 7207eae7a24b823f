// Modem pools: a data terminal calls out through any free modem of a pool. A modem has an analog side, which
// is a station or, in some pools, a data terminal, and a digital side, which is a data terminal.
#pragma once

#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"

// Logical numbers, -1 for none.
struct modem {
    std::int16_t nuloanal = -1, nulotna = -1;
};

struct modem_pool {
    std::uint8_t tytermacc = 255, indexsetup = 255, connect_category = 0;  // the columns of TABFMODEM
    bounded_array<modem, 1, 42> members;
    std::bitset<42> disp_modem;  // bit j - 1: member j has an analog side
    std::int16_t dernier = 1;    // the member that was used last
};
inline remanent_table<modem_pool> pttabfmodem;  // 1 to 8

// Step: reads TABFMODEM and TABJMODEM into pttabfmodem, and tells the stations and data terminals of the
// modems their place. Needs both.
void inifmodem();

// The six levels of maintenance access, and the two switches of the installation wizard.
#pragma once

#include <bitset>

#include "base/remanent_table.h"
#include "base/text.h"

struct access_level {
    base_string<4> key;
    std::bitset<32> rights;
};
inline remanent_table<access_level> pt_mo_pas;  // levels 1 to 6; the first never has a key

inline bool wizard_reserve, wizard_disable;

// Step: reads TABKPASS and fills pt_mo_pas.
void initpass();

// Step: reads the rows 0 and 100 of WIZPAR and sets wizard_reserve and wizard_disable.
void iniwizard();

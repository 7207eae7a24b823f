// The loaders of the data terminals (datanet/data_terminals.h) and of the adapters that they may hang on.
#pragma once

// Step: reads TABTMDATA and makes a station of each terminal adapter, with the equipment numbers of its
// devices. Needs the boards.
void initmdata();

// Step: reads TABDATA, fills ptdata, gives the terminals their equipment and their stations, and chains their
// groups. Needs the stations, the adapters, the numbering plan and tab_gtna.
void inidataterm();

// Chains the terminals of each group. The lowest is the head; from it the chain runs to the highest, and
// back.
void ini_gtna();

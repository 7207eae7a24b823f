// Runs the modules: one, or all of them for a whole database.
#pragma once

#include "forge/module.h"

// Makes what the module's subject says.
void run_module(const t_module &module);

// Runs the module at the index of `tableModule`, traced and timed. Its milliseconds are added to `total`.
void create_a_module(int index, int &total);

// Every module in order, what belongs to the country alone, and the version file. The last line says whether
// the database is complete: each of its tables and files is there and can be read.
void create_all_database();

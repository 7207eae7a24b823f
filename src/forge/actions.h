// What dbforge can do with a database, each called with the words that the operator gave it.
#pragma once

#include <span>

enum class outcome { done, failed, not_connected, ends_program };
using command_words = std::span<char *>;

// Creates the modules of these keywords; the whole database when there is none.
outcome create_modules(command_words keywords);

// Prints the rows of the tables. Without a name the operator is asked.
outcome isam_dump(command_words tables);

// Repair the named tables, or all tables: isam_recover their index files, isam_force_recover their data files
// too. Without a name the operator is asked. Refused for the database of another version.
outcome isam_recover(command_words tables);
outcome isam_force_recover(command_words tables);

// Makes the dictionary anew from the tables that the modules have, and then repairs every table.
outcome isam_force_recover_dico(command_words);

outcome list_modules(command_words);
outcome print_versions(command_words);

// Copies the database, whole transactions only, into a new directory named by its date: below the directory
// that is given, or the user's home.
outcome save_database(command_words directory);

// The words after the program's name.
//
//   dbforge                                 the interactive menu
//   dbforge -SETTING.. -ACTION..            options; every setting holds for every action, wherever it stands
//   dbforge dump|recover|force_recover|force_recover_dico [table...]
//   dbforge save [DIRECTORY]                copies the database there, or to the user's home, under its date
//   dbforge KEYWORD...                      creates these modules
#pragma once

// Does what the words say and answers the exit status of the program, which scripts of the host know:
//   0    positional words, whatever came of them; the menu left at its first question or without a connection
//   1    everything else, a copy that was not made among it
//   255  options, but no connection
int dispatch_command_line(int argc, char **argv);

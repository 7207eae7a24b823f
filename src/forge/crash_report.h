// What is left of a dbforge that faults or is ended by a signal.
#pragma once

// From now on a signal that would end the process prints its number, the place and the calls that led there,
// and ends the process with its number as exit status. Open changes are undone by the next connection.
// Signals of the terminal's job control keep their meaning.
void set_sqlhandler();

// Stands at the end of that report: what the program has left undone, and how to do it by hand.
inline const char *left_undone = "";

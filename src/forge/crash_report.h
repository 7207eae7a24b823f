// What is left of a dbforge that faults or is ended by a signal.
#pragma once

// From now on a signal that would end the process prints its number, the place and the calls that led there,
// and ends the process with its number as exit status. Open changes are undone by the next connection.
// Signals of the terminal's job control keep their meaning.
void set_sqlhandler();

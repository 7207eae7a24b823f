// The phone book gives its names to what the numbers designate: stations, attendants, data terminals and
// abbreviated numbers.
#pragma once

#include <string>

// Gives a station the name that it shows in UTF-8, converted when it is Latin-1. A shell keeps its own.
void set_UTF8_Display_Mem(int nulog, const std::string &name);

// Two sets in a tandem ring together, under the name of the main one. False for a station without extension
// record.
bool tandem_mcdu(int nulog);
bool main_tandem(int nulog);
bool get_mcdu_tandem(int nulog, std::string *number);  // that of the other set

// Step: reads PHONEB and fills the names. Needs the numbering plan and what its numbers designate.
void inidonan();

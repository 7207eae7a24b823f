// The small tables into which data terminals point by an index. A row with a key outside its table is
// reported and left out.
#pragma once

#include "base/text.h"
#include "datanet/keyed_rows.h"
#include "schema/data.h"

inline keyed_rows<tabsetup_table> pttabsetup;        // 0 to 49
inline keyed_rows<flowctrl_table> pttabfctrl;        // 0 to 15
inline keyed_rows<tabinp_table> pttabinput;          // 0 to 15
inline keyed_rows<taboutp_table> pttaboutput;        // 0 to 15
inline keyed_rows<tabv120_table> pttabv120;          // 0 to 15
inline keyed_rows<tabacc_table> pttabacc;            // 1 to 50
inline keyed_rows<tabdatappli_table> pttabdatappli;  // 0 to 39

// Steps: each reads the table of one of the first five, which needs a row for every key.
void initset_up();
void initfctrl();
void initinput();
void initoutput();
void initv120();

// Step: reads TABACC into pttabacc, and frees the data links of n_tna.
void initabacc();

// Step: reads TABDAPPLI into pttabdatappli. A table that is full is reported; so is any row on a PC.
void inidatappli();

// What is sent to a data service to open a session, by logon_id from 1 to 50: for each action a control
// character, and its text or number.
using logon_sequence = base_string<103>;
inline remanent_table<logon_sequence> pttablogon;

// Step: reads TABLOGON into pttablogon.
void initlogon();

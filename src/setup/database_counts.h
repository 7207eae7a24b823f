// What the database already holds of the things that the exchange is dimensioned by.
#pragma once

// The boards of the racks.
struct database_boards {
    int nb_jonct_on_board = 0;   // trunks that they carry
    int number_stations_jq = 0;  // positions of digital sets
    bool all_ip = true;          // there are none but IP boards and CPU boards
};
database_boards number_jq_trunk();

// Highest numbers, at least 0. A table that cannot be opened counts as empty, those of the trunks with a
// message.
int max_act_id();       // of a crystal
int max_nulog();        // of a station or data terminal
int max_nulog_jonct();  // of a trunk
int fFindMaxAbvInDB();  // of an abbreviated number

int number_ktx_link();
int max_hybridAccess();
int number_of_SIP_KTXIP();  // trunks that fictive addresses stand for

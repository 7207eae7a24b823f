// Links between crystals over the ATM backbone. On each side an INT board is wired to E1 ports of a line
// board, whose SDH port leads to the other side. The text file ATM_ICL.cfg lists the links, the main side
// first:
//
//   INTa CR=0 CPL=3   Port_E1 0..3 CR=0 CPL=8   Port_SDH CR=0 CPL=8 VP=0 VC=32..35
//   ATM_Backbone
//   Port_SDH CR=2 CPL=8 VP=0 VC=32..   Port_E1 0..3 CR=2 CPL=8   INTb CR=2 CPL=3
//
// The remote crystal comes to hang below the main one in the tree of the ATM boards.
#pragma once

#include <string>

#include "datanet/atm_files/atm_scanner.h"

struct board_of_link {
    int crystal = 0, coupler = 0;
};
struct t_half_link {
    int int_type = 0;
    board_of_link int_board, E1_board, sdh_board;
    int first_E1 = 0, last_E1 = 0;  // counted from 0
    atm_range vp, vc;               // on the SDH port
};
struct t_Ilink {
    t_half_link main, remote;
};

// Reads a file and sets each link up as soon as it has been read. A link with a crystal, coupler or port that
// there cannot be is passed over. -1 when there is no file, when it cannot be read, which is reported, and at
// the first link that is wrongly written, which is reported on standard error.
int atmIclLoad(const std::string &path);

// Runs the stages below, whatever each answers: they refuse in silence, and undo nothing.
void iniAtmIclLink(const t_Ilink &link);

// Makes the E1 ports of a side carry its INT board.
bool setE1AssoLink(const t_half_link &half);
// Makes the remote SDH port lead up to the main one.
bool setSDHAssoLink(const t_Ilink &link);
// Puts the boards of the remote port's crystal one level below that of the main port, and so on down the
// tree. False for a crystal with several ways up, a way down that nobody comes up, and links that form a
// ring.
bool atmBoardUpdateLevel(int main_neqt, int remote_neqt);
// Puts the remote side's E1 ports and its SDH board in service, and the other E1 ports out of it.
bool setRemotePseudoOp(const t_half_link &half);
// Connects four E1 ports, from the side's first on, to its SDH port.
bool setPseudoE1PCnx(const t_half_link &half, bool remote);

// The port that leads up to this one; -1 when there is none.
int getOppositePort(int neqt);

// Step: reads ATM_ICL.cfg, if there is one, sets its links up, and opens the ILMI and signalling connections
// that waited for them. Needs the ports, the E1 ports and the default descriptor; comes before the other
// connections, whose routes cross the links.
void ini_atm_ilink();

// Asked by the running exchange.
// Whether the boards exist, in two crystals, and no other link leads up from the remote one.
bool checkGlobalLink(const t_Ilink &link);
// Whether the boards and E1 ports of a side exist, and are not taken by another link.
bool checkLinkObjects(const t_half_link &half);

// For the management: writes into ATMPORTE1 what the E1 ports of a side carry, all or nothing; and whether
// the channels of a link are among those that ATM_Icr.cfg reserves.
bool setE1AssoLinkInDB(const t_half_link &half);
bool checkVpiVciRange(const t_Ilink &link);

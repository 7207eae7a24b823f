// The E1 ports of ATM boards: which digital accesses they carry, and which of them gives the clock.
// Answers that are equipment numbers are -1 for none.
#pragma once

// Whether an E1 port carries an access, or a whole board, that exists.
bool isAccessConnectAtmE1(int neqt);

// The E1 port that carries an access. Only boards with a NURB board count that are not marked out.
int isAtmE1ConnectAccess(int crystal, int coupler, int access);

// Asked by the running exchange.
int atmGetNurbBoard(int board_neqt);  // no_nurb_board when it has none, or is no ATM board
bool searchNurb();                    // whether any board with E1 ports has one

// No E1 port of this board is a source of the clock any more. The standby CPU is told.
void clearE1Synchro(int board_neqt);

// The first E1 port of a board that is a source of the clock. With `forced` it counts only if it is forced to
// be.
int getE1Synchro(int board_neqt, bool forced);

// The dimensions of the installation, from its configuration files and from what the database already holds.
// They are computed once, before the tables that they size are allocated.
#pragma once

inline int currMaxNode;
inline int currMaxNbCrist;  // the highest crystal
inline int currMaxS0Bus;
inline int currMaxRealTrunk;  // trunks below are real, those from here to currMaxTrunk fictive or virtual
inline int currMaxTrunk;
inline int currMaxTermData;
inline int currMaxITAtt;
inline int currMaxPubTslTable, currMaxSatTslTable, currMaxPubTslRef, currMaxSatTslRef;
inline int currMaxACDStation;
inline int currMaxStation;
inline int currMaxCustomer;
inline int currMaxUser;  // the highest logical number of a station, pseudo members included
inline int currMaxJQLink;
inline int currMinNeqtFictiveCsta;
inline int currMaxEqt;
inline int currMaxEqtBloc;
inline int currMaxDemiCom;
inline int currMaxAbbrev;
inline int currMaxDECT;
inline int currMaxRemoteExtension;
inline int currMaxSupmcdu;
inline int currMaxSupTrunk;
inline int currMaxNetwork;
inline int currMaxNetsetpbx;
inline int currMaxX25Cmd;
inline int currMaxRouteList;
inline int currMaxNetSupervisor;
inline int currMaxCledFilt = 500;
inline int currMaxDispLang;
inline int currMaxDAAareas, currMaxDAChargeScales;
inline int currMaxMember;
inline int currMaxAccountCodes;
inline int currMaxUsgS0_JQ;
inline int currMaxAvgNoAnswCall;
inline int currMaxEntity;
inline int currMaxT0Trunk;

inline bool Presence_X25;
inline int currMaxJccObjects;  // casual conferences
inline int MaxSimultaneousBLF;

// The highest equipment number.
inline int max_nb_eqt() { return currMaxNbCrist * 10 + currMaxEqt + 845; }

// Computes the maxima from config.mao (which it makes when there is none), para_mao and the database.
void maxInit();
// Prints the maxima, for the trace.
void maxDisplay();

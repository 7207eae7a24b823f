// The translators of the exchange. They are there from an early step on, before anything is entered or looked
// up.
#pragma once

#include "translator/translator.h"
#include "translator/x25_translators.h"

inline c_Tsl_Translator *Tsl;          // the numbering plan
inline c_Tsl_Translator *Tsl_Suf;      // the codes dialled during a call
inline c_Tsl_Translator *Tsl_Rout;     // this node's own network prefixes
inline c_Tsl_Translator *Tsl_Inv_LSD;  // equivalent numbers, from target to number

inline c_Xnc_Translator *X25_did[2];  // one for each X.25 application
inline c_Xnc_Addr_Translator *X25_Phy_Addr;
inline c_Xnc_Isdn_Translator *X25_Isdn_Addr;

// Step: makes the translators above anew, all empty. Ends the program when there is no memory for them.
void Remanent_Translator_Initialization();

// Agents with several lines. Distributed calls come on one line key of the set, the ACD line; the others are
// business keys, for ordinary calls. Each key has a calling state of its own (line_numbers.h).
//
// Questions take any number. A key is -1 when there is none, and may be left out.
#pragma once

#include <cstdint>

#include "acd/agent_data.h"
#include "acd/distribution/skill_routing.h"

// By equipment number.
int ACD_MultiAgAcdLineNb(int neqt);                    // the first ACD line among the keys that the set has
bool ACD_IsAgMulti_Eqt(int neqt, int *key = nullptr);  // it has one
bool ACD_IsMultiAgAcdLine(int neqt, int key);

// By logical number, with or without the tag of stations. Any other tag is traced.
bool ACD_IsAgMulti(std::int32_t agent, int *key = nullptr);

// A distributed call is on a business key, in any state.
bool ACD_CCDCallOnBusinessKey(int agent);
bool ACD_MultiAgInEndCall(int agent);

// Whether his ACD line is free, and his group lets it ring beside what he does on the others.
agent_fitness ACD_IsAgentMultiOK(int agent);

// Has his set take the next waiting call; nothing in networked distribution.
void ACD_MultiSendEvtSelectCall(int agent);

// Asked by the running exchange.
bool ACD_IsAgMulti_Libre(int agent, int *key = nullptr);   // his ACD line carries no call
bool ACD_IsAgMulti_Occupe(int agent, int *key = nullptr);  // it carries one

// A distributed call is on a business key, in conversation.
bool ACD_CCDCallConvOnBusinessKey(int agent, int *key = nullptr);

bool AcdOrPrivRingOnBusinessKey(int agent, int *key = nullptr);  // a line of either kind rings
bool ACD_IsMmcduBusyOnLineNoACD(int agent);  // an assigned one has a call of his own on a business key

void ACD_Init_MultiKeys(typ_tab_mult_key *keys);  // all free, and for nobody

// The keys of an operator's set, and of those add-on modules that he has and the set on `neqt` has too.
int ACD_Nb_Max_Tou_Dispo(int station, int neqt);

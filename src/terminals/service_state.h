// Whether a terminal is in service when the exchange starts.
#pragma once

#include "hardware/equipment.h"

constexpr std::uint8_t horserv = 1;           // the bit of `etat` by which registration and loading agree
constexpr std::uint8_t out_of_service = 3;    // both low bits of `etat`
constexpr std::uint8_t state_details = 0x1F;  // low bits of `sous_etat`, which belong to the state

void init_state_in_serv(int neqt);  // in service; nothing for a number that the system does not have

// The state in which a terminal waits for its equipment to answer. Those without equipment of their own are
// in service at once. An IP set that waits lets its calls overflow.
void ini_state_hs(terminaison *terminal);  // nothing for null
void ini_term_horserv(int neqt);           // nothing for -1
void ini_pos_horserv(int nulog);           // nothing for -1

// Step: puts the terminals of tabneph and the S0 stations in their state before the first call. Needs every
// terminal loaded.
void inihorserv();

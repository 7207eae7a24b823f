// Whether a terminal is in service.
#pragma once

#include "hardware/equipment.h"

constexpr std::uint8_t horserv = 1;           // the bit of `etat` by which registration and loading agree
constexpr std::uint8_t out_of_service = 3;    // both low bits of `etat`
constexpr std::uint8_t state_details = 0x1F;  // low bits of `sous_etat`, which belong to the state

void init_state_in_serv(int neqt);  // in service; nothing for a number that the system does not have

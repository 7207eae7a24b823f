// The analog port of an IP set. An analog station of its own, the set's companion, stands for it.
#pragma once

#include "terminals/station.h"

// Creates the companion of the set on an equipment number; false when memory is exhausted.
bool alloc_init_anal_cp(int neqt_ip, int nulog_z);

// Puts the companion on the equipment of a physical port.
void give_port_to_companion(poste_tel *ip_set, int port);

// The station gets a lamp for alarms, and its companion with it.
void init_postalamp_on_z_cp(zdpost_tel *zd);

// Moves the companion that holds a logical number which a managed station needs.
void move_companion(int nulog, int free_nulog);

// Asked by the running exchange.
int nulog_anal_cp(int nulog);  // a station's companion, -1 none

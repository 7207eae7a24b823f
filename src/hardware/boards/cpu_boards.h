// What a CPU board carries with it: a UVRA board, a voice-mail board of its own, and a phantom. The
// management declares them with the CPU board. Each gets an equipment number; the CPU board fails when one
// cannot be had.
#pragma once

#include "hardware/board_config.h"

// Creates all companions of a CPU board and gives it its time slots.
bool create_cpu_companions(const board_config &board, creation_error &error);

// The accesses of the voice mail on its board, once the voice mail itself is loaded (sym_dwm): four on a W124
// board, eight on an embedded one. A board that is built after the voice mail has them at once.
void create_W124IV_acces(int crystal, int coupler);
void create_Embeded_acces(int crystal, int coupler);

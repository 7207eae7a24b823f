// How the signal processors of the boards are cut into conference circuits.
#pragma once

#include "hardware/board_types.h"

// The ways to cut a processor of an HVK board, 0 to 6: from seven circuits of four parties to one of thirty.
// Any other answers false and leaves the outputs.
bool get_circuit_modular(int modular, short *circuits, short *parties);

// Whether a media gateway's board has the capacity for its conferences beside its compressed channels.
bool check_max_compr_conf_n_modularity(int conf_n_nb, int compr_ip_nb, int compress_nb, int daughter_board,
                                       t_cmip_board type);
bool check_conf_N_on_PJ3_QX3(t_cmip_board type, int daughter_board, int compr_ip_nb, int nb_conf_N);

// Step: allocates the empty lists of table_conference_circuit, as long as max_nb_conference_circuits says.
// Reads no table.
void ini_modular_structure();
// Step: reads MODCONF and adds the conference programs to the HVK boards. Needs inihvkprg.
void ini_modular_conference();

// Asked by the running exchange.

// The way to cut a processor into circuits of so many parties.
int get_dsp_modular(int parties);
// The code for so many conferences of the system's size, 0 when there is none.
int get_conf_N_config(int count);

// The objects that hold group calls while the exchange runs. Their classes and tables are in attendant/.
#pragma once

// Step: fills table_diffusion. Needs max_init_custom, as ini_yrd_user does.
void ini_diffusion();

// Step: fills table_yrd_user.
void ini_yrd_user();

// Step: fills table_jcc, unless the exchange is to have no such conferences.
void ini_join_call_conference();

// Step: makes circuit_localization anew.
void ini_circuit_localization();

// The step that dimensions the exchange and allocates its tables.
#pragma once

// Step: reads hardware.mao, the ATM resource files and config.mao, computes the maxima and allocates the
// remanent tables. Writes para_mao.tmp. Needs the connection and the system options.
void max_conf_init();

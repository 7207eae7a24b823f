// The stations on S0 buses.
#pragma once

// Enters a station on the bus at a position. Reported when there is no bus, or none of its places is free.
void initrals0(int nulog, int crystal, int coupler, int position, bool ut_sad);

// Once all stations are loaded: the calls of a bus go to no station that is not on one.
void update_s0_nulog_def();

// Step: reads S0BUS, creates each bus with its equipment and fills tb_bus_s0. Needs the boards.
void inis0bus();

// The dimensions of the exchange that no configuration changes. Whoever needs one uses its name; those that
// an installation chooses are in check/maxima.h.
#pragma once

// Trunk groups have the numbers up to last_trunk_group, links between nodes those behind them.
constexpr int first_link = 2000, last_link = 2099;
constexpr int last_trunk_group = first_link - 1;

constexpr int last_crystal = 249;
constexpr int last_node = 99;  // of a subnetwork
constexpr int max_consoles = 250, max_attendant_groups = 80;
constexpr int last_x25_network = 249;

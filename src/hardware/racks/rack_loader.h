// The loader of the racks.
#pragma once

// Step: reads RACK, fills rack_table and num_crystal_hybrid, and checks the racks of the media gateways.
// Makes the hybrid rack when there is none.
void inirack();
// With two CPU boards one rack, and only one, gives the media gateways their reference. Reports whatever else
// there is. Needs the racks and all CPU boards.
void verif_mg_references();

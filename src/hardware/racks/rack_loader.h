// The loader of the racks.
#pragma once

// Step: reads RACK, fills rack_table and num_crystal_hybrid, and checks the racks of the media gateways.
// Makes the hybrid rack when there is none.
void inirack();

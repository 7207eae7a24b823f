// The rack that stands for a call server, which has none of its own.
#pragma once

// Step: on a call server, makes rack 0 and its two CPU boards where they are missing, in RACK and HARDCONF
// and in the model. Then all CPU boards are there, and the references of the media gateways are checked.
// Needs the racks and the boards.
void ini_rack_cs();

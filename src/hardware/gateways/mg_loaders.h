// The loaders of what the boards of media gateways have beside their rows in HARDCONF.
#pragma once

// Step: reads MGVGIDLG and fills the voice-guide indexes of the virtual HVK board of each gateway board.
// Needs the boards.
void initmgvgidlg();
// Step: reads SIGLBCK and fills the signalling backup in the zdmg_cpl of each main board. Needs the boards.
void initsiglbck();

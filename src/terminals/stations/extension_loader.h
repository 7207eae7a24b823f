// What a digital set has beside its station: keys, options, sound, and the features that are reached by a key
// or by an entry of its repertory.
#pragma once

// Step: reads RALBIT, TABRAL and KEYBOARD and fills the options and keys of each digital set (its ralpost).
// Needs the stations and the numbering plan.
void iniextension();

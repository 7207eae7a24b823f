// What the command line and the environment ask of a run, and the exchange's monitor trace.
#pragma once

#include <string>

inline bool trace = false;  // the word TRACE: a line for each step, and what many loaders print of their work
inline bool trace_fct = false;  // the word fct=<name>: the rows of one loader
inline std::string fct_name;

inline bool initona_trace = false;  // INITREM_INITONA: the set-up of the tones

// Prints a line on standard output, whatever the switches.
[[gnu::format(printf, 1, 2)]] int moni_trace(const char *format, ...);

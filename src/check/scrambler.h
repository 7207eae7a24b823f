// Columns that are stored scrambled. This keeps them from being read at a glance; it is no encryption.
#pragma once

#include <string>

void cryptData(void *block, int count);
inline void decryptData(void *block, int count) { cryptData(block, count); }

// Only the decimal digits of a text change.
void decryptString(std::string &text);

// Asked by the running exchange.
void cryptString(std::string &text);

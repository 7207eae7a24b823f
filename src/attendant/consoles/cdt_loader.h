// The filling of the call-distribution table.
#pragma once

#include <array>

// Three numbers each for night, day, first and second forwarding.
using cdt_numbers = std::array<const char *, 12>;

void set_cdt(int entry, const cdt_numbers &numbers);
// Also gives the entry its overflow at night, and that number a night relay. Answers the number's length: 0
// when it is empty, or can have no relay.
int set_cdt(int entry, const char *night_overflow, int overflow_on_night, const cdt_numbers &numbers);

// Step: allocates tb_distri_cdt and tb_file_distri, reads CDT and fills the former. Needs the stations.
void ini_cdt();

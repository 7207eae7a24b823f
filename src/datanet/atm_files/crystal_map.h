// The paths (VP) and circuits (VC) that are reserved between two crystals, from the text file ATM_Icr.cfg:
//
//   CR=0, VP=1                  | CR=2                     # the same on both sides
//   CR=0, VP=2, VC=101 .. 200   | CR=4, VP=0, VC=32 ..     # an open range is as wide as the first
#pragma once

#include <cstdint>
#include <string>

#include "base/remanent_table.h"
#include "datanet/atm_files/atm_scanner.h"

// An entry without `vp_min` reserves nothing.
struct vp_vc_range {
    std::uint16_t vp_min = not_given, vp_max = not_given, vc_min = not_given, vc_max = not_given;

    bool operator==(const vp_vc_range &) const = default;
};
// [a][b] is what crystal a uses towards crystal b.
using crystal_map = bounded_array<bounded_array<vp_vc_range, 0, 99>, 0, 99>;
extern crystal_map atm_inter_cr_vp_vc_map;

void atmIcrInitDefault(crystal_map &map);

// Enters the lines of a file. One whose two sides differ in width, and one with a crystal that the map has
// not, are reported and passed over. A file that is missing is made, with an explanation. -1 when it cannot
// be made, and, reported, when it cannot be read or after a syntax error; what stood before that stays
// entered.
int atmIcrLoad(const std::string &path, crystal_map &map);

// The map as such a file.
std::string atmIcrPrint(const crystal_map &map);

// Step: reads ATM_Icr.cfg into atm_inter_cr_vp_vc_map.
void ini_atm_icr();

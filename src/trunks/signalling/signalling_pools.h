// The memory in which the running exchange handles the signalling of digital trunks. The sizes of the pools
// follow from the accesses that are assigned; a pool that cannot be had is reported.
#pragma once

#include <array>
#include <bitset>
#include <cstdint>

#include "base/remanent_table.h"

inline int currMaxDPNSS;
using dpnss_block = std::array<std::uint8_t, 138>;
inline remanent_table<dpnss_block *> block_bufs;  // there is no block 0
inline remanent_table<bool> block_used;

// Step: allocates the blocks of DPNSS. Needs the boards.
void init_dpnss();

// The equipment numbers that stand for a DPNSS call back when free.
constexpr int cbwf_equipments = 50;
inline std::bitset<cbwf_equipments> *free_fictive;
int first_cbwf_neqt();

// Step: enters them in tabneph, all free.
void init_dpnss_cbwf();

template <int size>
struct signalling_zone {
    bool busy;
    std::array<std::uint8_t, size - 1> content;
};
inline int currMaxMessT2, currMaxTabFac, currMaxTabNot, currMaxMessQ93b;
inline remanent_table<signalling_zone<672>> table_mess_t2;
inline remanent_table<signalling_zone<864>> table_transit_fac;  // facilities on their way to another node
inline remanent_table<signalling_zone<260>> table_transit_not;  // and notifications
inline remanent_table<signalling_zone<676>> table_mess_q93b;

// Steps: allocate these four. They need the trunk groups and the links.
void ini_zone_mess_etab();
void ini_zone_transit_fac();
void ini_zone_transit_not();
void ini_zone_mess_q93b();

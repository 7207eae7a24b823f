// Memory in which the ATM software of a running exchange works: that of the PNNI routing, of the entities
// that manage the ports (UME) and of the monitor. Loading only prepares it.
#pragma once

#include <array>
#include <cstdint>

#include "datanet/atm/atm_pool.h"

struct s_pnni_info {
    std::array<std::uint8_t, 992> bytes;
};
struct pool_pnni_info : atm_pool<s_pnni_info> {
    bool init() { return atm_pool::init(10); }
};
inline pool_pnni_info tab_pnni_info;

// A unit of 125 words for each port, and one more.
inline remanent_table<std::int16_t> ume_memory_area;
bool create_ume_memory_area();

// Step: marks the start of ume_memory_area with its free words, and its end.
void ini_atm_ume();

inline std::array<std::uint8_t, 200> atm_monitor;

// Step: clears atm_monitor.
void ini_atm_monitor();

// Designated transit lists: the routes that a call is given.
struct dtl_element {
    std::int16_t count;
    std::array<std::uint8_t, 542> transits;
};
inline remanent_table<dtl_element> dtl_buffer;
inline bounded_array<dtl_element *, 0, 9> dtl_ie;

// Step: allocates dtl_buffer and dtl_ie.
void ini_pnni_rout();

// Asked by the running exchange.

// The six tables of the routing information. Their sizes are the defaults, or those of pnnid.conf:
//
//   # a comment
//   node : 40
enum pnni_table : std::uint8_t { pnni_node = 1, pnni_dtle, pnni_addr, pnni_tran, pnni_metr, pnni_link };
struct pnni_entry {
    std::uint8_t table;  // both 0 in the first entry, which is not used
    std::int16_t index;
};
inline bounded_array<remanent_table<pnni_entry>, pnni_node, pnni_link> ri_pnni;

// Makes the tables; a line that cannot be read is passed over, a file that cannot be is reported. False
// without memory.
bool pnni_init();

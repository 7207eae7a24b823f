// Remote extensions: stations whose set is any telephone outside, reached by its number and worked by
// dialling the functions that the keys of a set would have.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"
#include "terminals/station_register.h"

constexpr std::uint8_t ghost_of_remote_extension = 11;  // a `ghost_z_feat`

inline station_register remote_sets_tab;
inline station_register remote_ghost_Z_tab;  // analog lines that stand for such a set

// False, and reported, when there is no room.
bool insert_remote_extension(int nulog);
bool insert_remote_ghost_Z(int nulog);

// Enters a remote extension and, if there was room, puts it in service and counts it.
void trait_remote_extension(int nulog);

// The function of a key by its code in the management; 0 for a code that stands for none.
std::uint8_t convert_remote_extension_key_function(int code);

// How all of them are worked.
inline remanent_table<std::uint8_t> remote_key_tab;  // function of each digit, from 1 on
struct remote_system_data {
    BTYRQ_abpqmcdu_TA1D escape_number;  // dialled before a function
    std::uint8_t cli_format;
    bool redirect_num_ie;  // a forwarded call says who forwarded it
};
inline remote_system_data remote_sys_mnt;

// Step: reads REMOTE_EXTENSION, gives each remote extension its outside number and puts it in service. Needs
// the stations.
void ini_remote_extension();

// Step: reads the one row of REMOTE_EXT_PARAM and fills remote_key_tab and remote_sys_mnt.
void ini_remote_extension_param();

// Asked by the running exchange.

// False for a station that is not among the others; true when there are none.
inline bool remove_remote_extension(int nulog) { return remote_sets_tab.remove_unless_empty(nulog); }
inline bool remove_remote_ghost_Z(int nulog) { return remote_ghost_Z_tab.remove_unless_empty(nulog); }

// Of the terminal on an equipment number.
bool is_a_remote_extension(int neqt);
bool is_a_remote_extension_with_display(int neqt);  // its `Prio_Present` says so
bool is_a_remote_ext_ghost_Z(int neqt);

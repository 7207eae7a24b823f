// The general data of the exchange, from the files DONGES.dat (1172 bytes) and DONGES2.dat (112 bytes) of the
// database. No table holds them.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/digits.h"
#include "base/remanent_table.h"

#define FLAG(byte, bit, name) inline bool name;
#define NUMBER(byte, type, name) inline type name;
#define DIGITS(byte, capacity, name) inline digit_record<capacity> name;
#define BYTES(byte, count, name) inline std::array<std::uint8_t, count> name;
#include "check/general_data.def"
#undef FLAG
#undef NUMBER
#undef DIGITS
#undef BYTES

// The node and network of this exchange in the X.25 topology.
inline std::int16_t site_noeud_x25, site_reseau_x25;

struct route_selection {
    bool on, bit_1, bit_2;
};
inline route_selection system_ars;

// Addresses of the exchange in the public network.
struct exchange_address {
    BTYRQ_isdnmcdu_TA1D number;
    bool present;
};
inline bounded_array<exchange_address, 0, 19> adrpabxs;

// The languages that stations may be set to, each with its display language: an index of displang.
struct usage_language {
    std::int16_t language, display_language, next;
};
inline bounded_array<usage_language, 0, 8> usaglang;
inline bounded_array<std::int16_t, 0, 7> displang;

struct client_information {
    std::array<std::string, 4> texts;
    bool twelve_hour_clock;
};
inline client_information client_info;

// Priorities of the kinds of call, six for each; -1 where there is none. Rows 0 to 18 are the general ones,
// the others those of the entities.
inline remanent_table<bounded_array<std::int8_t, 0, 5>> tb_prio_pcot;

inline bool biskey_int;
inline std::array<std::uint32_t, 13> compat_teleservice;  // bit n: compatible with teleservice n

// What follows from the general data, or begins with them.
inline bool date_mise_a_jour_par_isdn;
inline std::int16_t Dest_Node, Dest_Net, Orig_Node, Orig_Net;
inline std::uint8_t uci_accessible, incident_uci, acc_d2, acc_conv_d2, pn_affaib, mask440Hz, jq_buffer_size;

// Step: reads DONGES.dat and fills the general data above. Needs the maxima and the type of machine.
void inivarges();

// Step: allocates tb_prio_pcot and fills it, biskey_int and compat_teleservice from DONGES2.dat. Needs the
// maxima.
void inivargext();

// What the exchange knows of the machine that it runs on.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"
#include "check/dimensions.h"

enum machine : std::uint8_t { machine_nt = 8 };  // a PC with its own operating system

// Equipment numbers are -1 where there is none.
struct node_descriptor {
    std::int32_t neqt_uq2 = -1;       // phantom of the UQ2 board in crystal 0
    std::int32_t neqt_uvra = -1;      // phantom of the UVRA board on the local CPU link
    std::uint8_t cpu_generation = 0;  // 6 and 7 name the real CPU board; a check does not learn it
    std::uint8_t machine_type = 0;
    bool duplicated_cpu = false;  // both CPU boards exist: this CPU has a twin
    bool signalling_mode_3 = false;
    bool embedded_voice_mail = false;
    bool rtsig = false;
    bounded_array<bool, 0, last_crystal> ip_link_routes{};
};
inline node_descriptor data_for_monitel;

inline bool isSystemNT() { return data_for_monitel.machine_type == machine_nt; }

// The machines that are a CPU board in crystal 0; all others are call servers.
constexpr bool is_cpu_board_machine(int type) { return type >= 5 && type <= 7; }
// The machines whose start-up scripts are told "CPU9".
constexpr bool is_cpu9_machine(int type) { return type == 6 || type == 7; }
// The machines that isLimitationForPCS does not limit.
constexpr bool keeps_full_size_as_pcs(int type) { return type == 0 || type == 7 || type == 81 || type == 82; }

// This node works as a passive call server: it takes over when its exchange is out of reach.
inline bool SCSWorking = false;

// A node that works as a passive call server on a small machine is dimensioned for what it takes over.
bool isLimitationForPCS();

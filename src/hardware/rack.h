// The racks (crystals) that the exchange drives itself. Racks of the older families have no entry: a board in
// one of these carries them.
#pragma once

#include "check/dimensions.h"
#include "hardware/equipment.h"
#include "hardware/rack_types.h"

constexpr int voice_mail_crystal = 18;
constexpr int hybrid_crystal = 19;  // has the equipment of the IP phones
constexpr int no_crystal = nowhere;

enum MGLaw : std::uint8_t { law_a = 0, law_mu = 1, law_of_system = 2 };

struct rack_entry {
    bool empty = true;
    RackType rack_type = no_rack_type;
    std::uint8_t sig_mode = 1, sig_n64_size = 4;
    bool teleserv_incid = false;
    std::uint8_t pari_number = 0;  // of the identities of the cordless system
    std::int16_t remote_location = 0;
    // Its place in a media gateway.
    MGRackRole mg_rack_role = mg_main;
    std::int16_t mg_main_rack = -1;
    std::uint8_t mg_law = law_of_system;
    bool mg_reference = false, virtual_crystal = false;
    std::int16_t rack_domain = 0;  // IP domain
};
inline bounded_array<rack_entry, 0, last_crystal> rack_table;
inline std::uint8_t num_crystal_hybrid = no_crystal;  // 255 while there is none

bool rack_in_memory(int rack);  // the number lies within the exchange's maximum

void fill_empty_rack(int rack);
void fill_all_rack_empty();

// Enters a rack. One of an older family, which is one with a line configuration, hands that to the board
// that carries it.
void create_rack(int rack, int us_type, const rack_entry &entry);
void createMemRackHybrid(int rack);
// Makes the row of the hybrid rack; 0 when done, -1 when another rack has its place. The caller commits.
int find_and_create_crystal_hybrid_ondisk(int &rack);
void set_us_type_on_mig_board(int rack, int us_type);

bool isVirtualCrystal(int crystal, RackType type);  // as if it were of that type

bool Call_Server();                // the exchange runs on a server, not on a CPU board of crystal 0
bool OK_term_JQ_QEV(int crystal);  // the rack may have the digital sets of IP phones

// Media gateways. They are of one to three racks behind a main rack; -1 stands for no rack.
bool IsAMediaGateway(int crystal);
bool isRackMGMain(int rack);

// Asked by the running exchange.

bool isVirtualCrystal(int crystal);
bool isVirtualBoard(int crystal, int coupler, t_cmip_board type);
int getMGMainRack(int rack);
int getMGRacks(int rack, int (&racks)[3]);  // how many
int getMGExpansion(const int (&racks)[3], MGRackRole role);

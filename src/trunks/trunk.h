// Trunks: the channels of the trunk groups. reseaux has a trunk under its logical number, tabneph under its
// equipment number.
//
// The numbers up to currMaxRealTrunk belong to the rows of TABJONC and to the links. Those above are one
// pool, given out lowest first, for the fictive trunks of accesses, the channels of groups over IP and the
// second trunks of groups with two ranges. A number is free while its record has no group.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/records.h"
#include "base/text.h"
#include "hardware/equipment.h"
#include "trunks/access_chain.h"

struct ccdn_caller;

constexpr std::uint8_t trunk_terminal = 22;       // its typterm
constexpr std::uint16_t has_trunk_data = 1 << 9;  // in `parts` of the header
constexpr int second_trunk_channels = 32;         // between the two trunks of a group with two ranges

constexpr std::int32_t tagged_trunk(int nulog) { return nulog + (static_cast<int>(number_tag::trunk) << 16); }
constexpr int untagged_trunk(std::int32_t nulog) { return nulog & 0xFFFF; }

// What call handling keeps of the call on a trunk whose signalling tells about the caller.
struct trunk_call_data {
    t_Gfu gfu;
    std::int32_t calling_equipment = -1;
};

// What it keeps for every trunk.
struct trunk_line_data {
    std::int32_t state = 0;
};

struct zdjonct {
    std::int16_t numfais;  // its group, -1 none
    std::int16_t catjr;    // trunk category, -1 none
    std::uint8_t catjr_reel;
    string8 nomjonct;
    BTYRQ_abpqmcdu_TA1D mcdujonc;  // in a group of typjo_cordless the station that it serves
    std::int16_t pos_jonc;         // channel in its access, -1 none
    std::uint8_t spe_canal;        // slot_direction
    bool real;
    std::int32_t i_ocupj;  // its IT, -1 none
    std::int16_t state;

    // A trunk of a hybrid link and the channel of a real access that carries it name each other.
    std::int32_t neqt_associe;  // -1 none
    std::uint8_t pos_associe;
    bool carried_by_plain_line;  // that is on no access and has no trunk of its own

    // Parts, null when the trunk has none.
    trunk_call_data *pt_call;
    trunk_line_data *pt_line;
    ccdn_caller *pt_ccdn;
};

struct joncteur : terminaison {
    zdjonct zd;
};
inline logical_table<joncteur, number_tag::trunk> reseaux;

// What changes with each call on a trunk.
struct trunk_dynamic_data {
    std::int32_t next_call;  // the next in its wait queue
    std::int8_t reception;   // the reception group that the call is for; negative: none
};
inline logical_table<trunk_dynamic_data, number_tag::trunk> ptddyjon;

// Stations and trunks have their logical numbers from one range.
inline bool maonomap = false;

bool allocate_trunks(int highest);  // reseaux; false without memory
void inireseaux();                  // all numbers are free

joncteur *trunk_on(int neqt);  // null when the equipment number has no trunk, or is none

int find_free_virtual_trunk();    // the lowest of the pool that no station has either; -1 when there is none
int lowest_free_fictive_trunk();  // of the pool, whatever the stations have; -1 when there is none

// The equipment number of a channel; -1 when the board has no such terminal, or the access no such channel. A
// kind of coupler that carries no trunks is reported.
int get_trunk_equipment_number(const access_address &address, int channel);

constexpr char name_of_free_channel[] = "ITlibre";  // of a trunk that no row describes

// A trunk to be made, in the words of TABJONC.
struct new_trunk {
    int numfais, nulog, neqt;
    access_address address;
    int pos_jonc;
    int catjr;
    const char *nomjonct = "";
    const char *mcdujonc = "";
    int spe_canal = both_way;
    bool data_transp = false;
    bool real = true;  // a fictive one marks its slot without taking it
    int neqt_associe = -1, pos_associe = 0, catjr_reel = 0;
};

// Makes a trunk on its time slot. Traps, and takes nothing, when it has no equipment, or when its group does
// not exist or has no such access or channel. Channel 0, a channel that has its trunk and a group without
// room are refused without a report: the number is taken then, and the trunk has no slot. False, reported,
// when it cannot have the cordless station that it names.
bool create_trunk(const new_trunk &trunk);

// Makes the parts for call handling that a trunk lacks. False when memory is exhausted or, reported, its
// group does not exist.
bool ini_ral_jonct(int nulog);

// Step: ini_ral_jonct for all trunks.
void ini_ral_reseau();

// Asked by the running exchange.

void free_trunk_number(int nulog);  // numbers are freed in this way only: the search relies on it
bool OK_enough_fictif_trunks(int count);
void free_ral_jonct(int nulog);  // the parts for call handling, and the caller records

// The equipment model: what stands at which position of which crystal (rack), and what hangs on each
// equipment number. The check allocates the tables before any loader; the loaders of the hardware fill them.
//
// A terminal of a board is found by its physical address or by its equipment number, and each leads to the
// other. The board itself has an equipment number too, as terminal 254.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

constexpr int no_board = 9999;
constexpr int nowhere = 255;  // in place of a crystal, coupler, rack or terminal: there is none
constexpr int last_board_position = 27;
constexpr int last_coupler = 28;       // behind the boards: in crystal 0 the functional coupler
constexpr int coupler_terminal = 254;  // designates the coupler itself
// Where the auxiliary circuits and the voice guides of a board begin among its terminals.
constexpr int first_auxiliary_terminal = 64, first_guide_terminal = 96;

// Kinds of couplers that are asked for by name. board_types.h says which board makes which, and
// coupler_kinds.h has their families. Where a name is not the coupler's own it says what the kind causes.
enum coupler_kind {
    CPL_LIBRE = 0,  // nothing there
    cpl_z = 1,      // analog lines
    cpl_bra = 2,
    cpl_k651 = 5,  // containers: a board that carries a whole rack of an older family
    CPL_JQ = 6,    // digital sets
    cpl_cpu = 12,
    cpl_uq2 = 15,
    cpl_r950 = 18,
    CPL_DSI = 20,
    cpl_data_protocol_8 = 21,  // one access for data
    cpl_data_protocol_4 = 22,
    cpl_pra = 29,
    cpl_r970 = 30,
    cpl_dect = 33,
    cpl_k7080 = 34,
    cpl_hvk = 36,  // signal processors
    cpl_voice_mail_without_terminals = 39,
    cpl_y390 = 40,
    cpl_more_circuits_in_russia = 44,
    cpl_clock = 46,  // a source of the clock with a single terminal
    cpl_voice_mail_in_any_crystal = 47,
    cpl_atm_with_terminal = 48,  // one, which stands where others have their range
    cpl_atm_without_terminal = 49,
    cpl_line_recording = 58,  // takes `netw_record` from its row
    cpl_rxve = 62,
    CPL_DPT1 = 63,
    cpl_rxv_with_trunk = 67,  // a remote RXV board whose first access has a trunk
    cpl_wkp = 69,
    cpl_korvua = 70,  // IP board of a rack
    cpl_zlb = 71,
    cpl_dfn_access = 73,
    cpl_morvo = 74,
    cpl_korvu_of_pc = 76,  // the IP board that an exchange on a PC has
    cpl_wfs = 77,          // main board of a media gateway
    cpl_zvq = 80,
    cpl_owu = 82,                 // the voice mail
    cpl_without_mutual_aid = 84,  // a link whose row cannot ask for it
    cpl_dpt1_recording = 89,      // a CPL_DPT1 that takes `netw_record` from its row
    cpl_vunq = 90,
};

// A position, as calls are routed over it. Indexes and equipment numbers are -1 where there is none.
struct coupleur_rout {
    std::int32_t type_cpl;          // kind of coupler, 0 for an empty position
    std::int32_t ind_eqt_cpl;       // first entry in tabeqt
    std::int32_t ind_eqt_sub;       // first entry in tabeqt of a container's second range
    std::int32_t neqt_fantome;      // the coupler's own equipment number
    std::int32_t neqt_fantome_sub;  // a container's second equipment number
    std::int16_t cpl_type;          // type of board
    std::int16_t cpl_spare = 0;     // companion board of a CPU board
};
inline remanent_table<bounded_array<coupleur_rout, 0, last_coupler>> varcpl_rout;  // [crystal][coupler]

bool OK_index_varcpl(int crystal, int coupler);

struct acd_caller;

// The buffers that the link to computers (CSTA) keeps for a device. CstaLinkedBufferManager works on them.
struct CstaLinkedBuffer;
struct csta_chain {
    CstaLinkedBuffer *head, *tail;
};

// What every zone on an equipment number begins with: station, trunk, coupler, auxiliary circuit.
struct terminaison {
    std::uint8_t typterm;
    std::uint16_t parts;  // which parts its body has
    std::uint8_t etat, sous_etat;
    std::int32_t neqt, nulog;
    acd_caller *caller = nullptr;  // its dynamic block, of what can bring a call into call distribution
    std::int32_t next_neqt = 0;    // in a chain that call handling makes of equipments
    csta_chain csta_buffers{};
};
inline remanent_table<terminaison *> tabneph;  // null: free, which only release_neqt makes a number again

constexpr std::uint8_t phantom_terminal = 28;  // its typterm: the coupler itself

// Terminals that stand for a state and not for a device.
struct fixed_terminal : terminaison {
    std::int16_t mark;
};
inline fixed_terminal term_resu;  // in tabneph: the number is reserved and has no terminal yet
inline fixed_terminal term_cbwf;  // a call back when free
inline fixed_terminal term_substi;

struct physical_address {
    std::uint8_t crystal, coupler, sub_address, terminal;
};
inline remanent_table<physical_address> tabadrphy;
constexpr int second_range = 1;  // a sub-address, of containers
constexpr physical_address released_address{nowhere, nowhere, 0, 0};

void fill_adrphy(int neqt, int crystal, int coupler, int sub_address, int terminal);
// The equipment number at an address, -1 when there is none.
int TradAdrPhysNeqt(int crystal, int coupler, int sub_address, int terminal);

constexpr std::uint8_t no_time_slot = 255;
inline remanent_table<std::uint8_t> it1_local;        // time slot of each equipment number
inline remanent_table<std::int16_t> TabChannelIndex;  // its channel

// What the terminals of the couplers are: equipment numbers, or by the kind of coupler links of digital sets
// or digital accesses. equipment_ranges.h gives the entries out, in blocks.
constexpr int entries_per_block = 16;
inline remanent_table<std::int32_t> tabeqt;
inline remanent_table<bool> tabeqt_free;              // by block
inline remanent_table<std::int16_t> tabeqt_left_eqt;  // entries left in a block that was given out in part

// Links of digital sets, each with its set and the ten devices behind it.
constexpr int devices_per_link = 11;
struct jq_device {
    std::uint8_t flags, type;
    std::int32_t neqt;
};
inline remanent_table<jq_device> tab_jq_typ;
// For each link where its devices begin in tab_jq_typ.
inline remanent_table<bounded_array<std::int32_t, 0, 8>> tab_jq;
inline remanent_table<bool> tab_jq_libre;

// Digital accesses. The first entry of an access's block in tabeqt is the access, the others its channels.
enum itspyd_kind_of_access : std::int16_t {
    access_free = 0,
    access_taken = 1,  // of no kind yet
    access_t2 = 2,     // primary rate
    access_dpnss = 4,  // of the data boards, with a block of 64 and of 32
    access_small_dpnss = 8,
    access_t0 = 5,  // basic rate
    access_s0 = 6,  // a bus with stations
    access_mixed = 15,
    access_atm_port = 16,
    access_single_channel = 17,
    access_virtual = -0x7FFE,
    access_t0_with_trunk = -0x7FFB,  // of board 119 at terminal 0
};
struct it_spyd {
    std::uint8_t
        itspyd_busy;  // until the access is complete; then its number in a hybrid link that has several
    std::uint8_t itspyd_count;    // channels
    std::int16_t itspyd_subkind;  // protocol; 0 while the access is unassigned
    std::int16_t itspyd_kind;
    std::int16_t itspyd_signalling;  // channel
    std::int16_t itspyd_lp;          // logical port, of the access of an ATM port
    std::int32_t itspyd_block;       // in tabeqt
};
inline remanent_table<it_spyd> tab_it_spyd;

// Step: sets up term_resu, term_cbwf and term_substi. Reads no table.
void ini_term();
// Step: marks all ranges of tabeqt and all links of digital sets as free. Needs them newly allocated.
void ini_div_tab();

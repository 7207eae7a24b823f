// What kinds of boards there are. A board is declared by its type, a number of the management's. The
// equipment model knows the coarser kind of coupler that the board makes of its position.
//
// A type is known by its row in board_types.cpp. A new type is a new row; the questions below ask the row.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <span>

#include "base/is_one_of.h"
#include "hardware/board_config.h"
#include "hardware/coupler_kinds.h"
#include "hardware/equipment.h"
#include "hardware/gateway_places.h"

// Types of boards that are asked for by name. Where a name is not the board's own it says what the type
// causes.
constexpr t_cmip_board jq32_board = 1;  // 32 digital sets
constexpr t_cmip_board uscvg_board_without_guides = 4;
constexpr t_cmip_board functional_cpu_board = 9;  // the type that the functional coupler shows
constexpr t_cmip_board hvk_board_type = 36;       // the first generation; the later ones are HVK2 boards
constexpr t_cmip_board serial_ports_board = 43;
constexpr t_cmip_board uvra_board = 45;  // the incident "TooManyQEB3" counts these
constexpr t_cmip_board pra2_board = 53;
constexpr t_cmip_board call_server_cpu_board = 65;
constexpr t_cmip_board qmf48_board = 77;  // an exchange has one at most
constexpr t_cmip_board dfn25_board = 87;  // ATM, with ports of 25 Mbit/s
constexpr t_cmip_board E3_board = 88;     // ATM
constexpr t_cmip_board E1_board = 89;     // ATM
constexpr t_cmip_board peww_board = 90;   // ATM
constexpr t_cmip_board dect_board_without_clock = 103;
constexpr t_cmip_board pra7_board = 104;
constexpr t_cmip_board jq_zp_board = 107;        // digital sets and analog lines
constexpr t_cmip_board double_dpt1_board = 109;  // the rows of both its accesses say how they signal
constexpr t_cmip_board rxve_board = 110;         // has accesses or Ethernet, as `ethernet_used` says
constexpr t_cmip_board dect_board_without_radio = 114;
constexpr t_cmip_board rxv_a_side_board = 118;
constexpr t_cmip_board rxv_b_side_board = 119;
constexpr t_cmip_board analog_board_with_filters = 120;
constexpr t_cmip_board analog_board_with_guides = 122;
constexpr t_cmip_board double_dect_board = 129;  // has two radio couplers
constexpr t_cmip_board cpu6_board = 132;
constexpr t_cmip_board dfn_access_board = 134;  // has a row in DFNACC
constexpr t_cmip_board hvk_board_with_languages =
    142;                                            // takes the languages of its voice guides from its row
constexpr t_cmip_board fictive_analog_board = 143;  // most of its lines have no time slot
constexpr t_cmip_board dect_board_with_dtm = 144;
constexpr t_cmip_board rxv16_board = 145;  // 16 virtual accesses
constexpr t_cmip_board call_server_cpu7_board = 149;
constexpr t_cmip_board gateway_link_board = 153;
constexpr t_cmip_board cpu7_board = 161;
constexpr t_cmip_board korvu3a_board = 162;        // the IP board that the hybrid crystal gets
constexpr t_cmip_board large_aux_board = 309;      // of the older racks: 16 circuits, where the others have 8
constexpr t_cmip_board small_term_board = 312;     // of the older racks: 8 circuits, where the others have 16
constexpr t_cmip_board fictive_JQ_board = 499;     // carries the equipment of IP phones
constexpr t_cmip_board hybrid_bus_board = 500;     // carries the accesses of hybrid links and SIP trunks
constexpr t_cmip_board peldu_board = 630;          // main board of a media gateway
constexpr t_cmip_board short_gateway_board = 634;  // not at the high positions of a long rack
constexpr t_cmip_board bra2_board = 638;           // of a media gateway, with two accesses
constexpr t_cmip_board bra4_board = 639;
constexpr t_cmip_board generic_ZVQ_board = 644;  // stands for every ZVQ board in the rules of placement
constexpr t_cmip_board virtual_hvk_board = 645;
constexpr t_cmip_board gateway_t1_board = 646;          // one access, which signals as `T1_mode` says
constexpr t_cmip_board owu_board = 648;                 // the voice mail
constexpr t_cmip_board small_gateway_main_board = 667;  // of a rack that is a gateway by itself
constexpr t_cmip_board peldu3_board = 668;              // stands where a peldu_board may
constexpr t_cmip_board wft3_board = 669;                // the WFT board of its generation

constexpr int no_coupler_kind = 255;  // the board occupies a position and makes no coupler

// The racks that a type of board is made for.
enum class board_home : std::uint8_t {
    krv3_rack,
    gateway_rack,
    k651_rack,
    r950_rack,
    r970_rack,
    y390_rack,
    no_rack
};

// The daughter boards that a board may carry.
enum class daughter_family : std::uint8_t {
    any_daughter,
    korvu_daughters,
    gateway_daughters,
    third_daughters
};

// What some types have beside their numbers. Where no meaning is known, the name says what the trait causes.
enum class board_trait : std::uint8_t {
    // Links.
    links_racks,
    int1_link,
    kx2_link,
    dovram,              // a link to another node
    leads_further,       // the end of a link between racks that ACT_in_third_level follows
    rxv,                 // a link over the network
    remote_rxv,          // its far end
    korvu,               // an IP board
    link_in_view,        // an MgView shows its far end as its associated board
    source_of_clock,     // although it has no accesses
    faces_taju,          // can face a TAJU gateway
    taju_channels,       // its ports can be the analog lines to one
    keeps_all_ip,        // an exchange that has no others has no trunks and sets on boards
    module_as_main,      // CRYPADDR names its security module as that of a main board
    module_as_other,     // CRYPADDR names its security module as that of another board
    needs_jkf_position,  // stands only where isgood_jkf_pos allows

    // Lines and circuits.
    sends_clip,            // shows the identity of the calling line
    clip_setting,          // its row says how that is detected (`clip_signal`)
    tones_setting,         // takes `tones_on_board` from its row
    voice_guides,          // has channels for them behind its auxiliary circuits
    australian_circuits,   // has more auxiliary circuits in Australia
    wide_auxiliary,        // the time slots of its auxiliary circuits are those of 32 lines
    unequipped_auxiliary,  // its auxiliary circuits get no equipment numbers
    dpt1_auxiliary,        // a DPT1 board whose auxiliary circuits get time slots
    migrated_sets,         // get_migrated_JQZ_user_count counts its terminals as digital sets
    migrated_lines,        // get_migrated_JQZ_user_count counts them as analog lines
    carries_36_trunks,     // whatever others of its kind carry
    mute_setting,          // can do without signalling
    ss7_setting,           // can signal in SS7
    other_bus_slots,       // its S0 buses have the second set of time slots
    w124,                  // a CPU board that can carry a W124 voice mail
    not_on_pc,             // an exchange on a PC refuses it

    // Media gateways.
    of_the_rack,     // belongs to its rack; the user neither adds nor removes it
    gateway_only,    // isRightPosForMGBoard asks nothing else
    in_single_rack,  // stands in a rack that is a gateway by itself
    movable,         // may change its position
    on_zvq,          // may name a ZVQ board as the one that it belongs to
    zvq_terminals,   // stands for the terminals of one kind that a ZVQ board has
    plain_part,      // its zdmg_cpl begins empty
    detects_tones,   // its virtual HVK board does, as those of the WFS boards

    // Racks of the families k651 and k7080.
    auxiliary_board,
    terminal_board,
};
struct board_traits {
    constexpr board_traits() = default;
    constexpr board_traits(board_trait trait) : bits(1ull << static_cast<int>(trait)) {}
    constexpr bool contains(board_traits others) const { return (bits & others.bits) == others.bits; }

    std::uint64_t bits = 0;
};
constexpr board_traits operator|(board_traits traits, board_trait further) {
    traits.bits |= board_traits(further).bits;
    return traits;
}

// One type of board. A type without a row is made for no rack, and has no other value either.
struct board_type {
    t_cmip_board type = -1;
    board_home home = board_home::krv3_rack;
    std::int16_t kind = CPL_LIBRE;    // of the coupler that it makes
    std::int16_t cpu_generation = 0;  // of CPU boards; 5 stands for the third too

    // Terminals are counted from 0; -1 stands for none.
    std::int16_t last_term = -1;
    std::int16_t aux1_last = -1, aux2_last = -1;  // of the auxiliary circuits
    // Its equipment numbers: so many entries from 0 on, and those of a range behind them.
    std::int16_t equipments = 0;
    struct {
        std::int16_t from = 0, to = 0;
    } range = {};

    std::int16_t accesses = 0;      // digital ones
    const char *access_types = "";  // a digit each; the last is that of all further ones
    struct {
        std::int16_t first = 0, count = 0;
    } virtual_accesses = {};         // rows of VIRTACC
    std::int16_t fixed_access = -1;  // position of its row in TFIXACC
    std::int16_t base_stations = 0;  // of the cordless system
    std::int16_t atm_ports = 0;
    std::int32_t atm_band_width = 149760;  // of a port, in kbit/s
    std::int16_t parameters = 0;           // that are downloaded to it
    t_cmip_board far_end = no_board;       // of a link whose ends differ
    daughter_family daughters = daughter_family::any_daughter;

    // In a media gateway. The ZVQ boards have the places of generic_ZVQ_board.
    std::span<const MgRealRule> places = {};
    std::span<const MgVirtualRule> brings = {};

    // In a rack of an older family.
    std::int16_t circuits = 0;
    std::uint8_t code = 0;  // by which the family's racks know it

    board_traits traits = {};
};
const board_type &type_of_board(t_cmip_board type);
std::span<const board_type> all_board_types();

inline bool has_trait(t_cmip_board type, board_trait trait) {
    return type_of_board(type).traits.contains(trait);
}
inline bool is_made_for(t_cmip_board type, board_home home) {
    return home != board_home::no_rack && type_of_board(type).home == home;
}

// The kind of coupler that a board makes, 0 for what is no board of a KRV3 rack.
inline int cmip_krv3_board_type(t_cmip_board type) { return type_of_board(type).kind; }
inline bool makes_coupler(t_cmip_board type) {
    return !is_one_of(cmip_krv3_board_type(type), {CPL_LIBRE, no_coupler_kind});
}

// Rows that a board has in ACCES, VIRTACC and TFIXACC. `ethernet_used` is the board's setting.
int compute_nb_acces(t_cmip_board type, int ethernet_used);
int compute_nb_virtual_acc(t_cmip_board type, int ethernet_used);
int compute_nb_transfix_acc(t_cmip_board type, int ethernet_used);

// Terminals that X.25 can use.
int x25_board_nb_term(int kind, t_cmip_board type);

// Boards that carry an older rack, and the line configuration that they may have.
inline bool cmip_uscvg_board(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_k651; }
int compute_us_type(t_cmip_board type, int us_type);

// Links between racks.
inline bool cmip_INT1_board(t_cmip_board type) { return has_trait(type, board_trait::int1_link); }
inline bool cmip_KX2_board(t_cmip_board type) { return has_trait(type, board_trait::kx2_link); }
inline bool is_dovram_board(t_cmip_board type) { return has_trait(type, board_trait::dovram); }

// CPU boards, and their generations.
inline bool cmip_cpu_board(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_cpu; }
inline bool cpu_type_3_or_5(t_cmip_board type) { return type_of_board(type).cpu_generation == 5; }
inline bool cpu_type_6(t_cmip_board type) { return type_of_board(type).cpu_generation == 6; }
inline bool cpu_type_7(t_cmip_board type) { return type_of_board(type).cpu_generation == 7; }
inline bool cpu_type_6_or_more(t_cmip_board type) { return cpu_type_6(type) || cpu_type_7(type); }
inline bool may_carry_w124(t_cmip_board type) { return has_trait(type, board_trait::w124); }

// The cordless system: base stations that a board has room for, and boards that are only a source of the
// clock.
inline int number_of_rfps(t_cmip_board type) { return type_of_board(type).base_stations; }
inline bool has_no_base_stations(t_cmip_board type) {
    return cmip_krv3_board_type(type) == cpl_dect && number_of_rfps(type) == 0;
}

// Links over the network, and ATM.
inline bool cmip_RXVa_board(t_cmip_board type) { return has_trait(type, board_trait::remote_rxv); }
inline bool cmip_atm_board(t_cmip_board type) { return is_atm_kind(cmip_krv3_board_type(type)); }
inline bool cmip_atm_dfn(t_cmip_board type) { return type_of_board(type).atm_ports != 0; }
inline int atm_band_width(int type) { return type_of_board(static_cast<t_cmip_board>(type)).atm_band_width; }
inline int max_port_dfn(t_cmip_board type) { return type_of_board(type).atm_ports; }
// ATM boards whose ports have no ILMI version while they are out of service.
inline bool has_narrow_atm_ports(t_cmip_board type) { return type_of_board(type).atm_ports == 1; }
// ATM boards whose rows in ACCES do not come and go with the board.
inline bool gets_accesses_one_by_one(t_cmip_board type) {
    return cmip_atm_board(type) && type_of_board(type).accesses != 0;
}

// IP boards.
inline bool is_korvu_board(t_cmip_board type) { return has_trait(type, board_trait::korvu); }
bool isPelduBoardType(t_cmip_board type);
bool isPeldu3BoardType(t_cmip_board type);
inline bool is_KORVUA_board(t_cmip_board type) {
    return cmip_krv3_board_type(type) == cpl_korvua && is_made_for(type, board_home::krv3_rack);
}
inline bool is_KORVUB_board(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_zlb; }
// Boards beside the KORVUB and WFS boards that link their rack to another over IP.
inline bool is_other_ip_link_board(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_vunq; }
inline bool exist_ethernet_param(t_cmip_board type, int ethernet_used) {
    return has_ip_part(cmip_krv3_board_type(type)) || type == small_gateway_main_board ||
           (type == rxve_board && ethernet_used == own_ethernet);
}

// Daughter boards, and which of them a board may carry.
constexpr bool isACTKorvuDaughterBoard(int daughter) {
    return (daughter >= 0 && daughter <= 9) || daughter == 12;
}
constexpr bool isACTKorvu3DaughterBoard(int daughter) { return is_one_of(daughter, {0, 16, 17, 18}); }
constexpr bool isMGKorvuDaughterBoard(int daughter) { return is_one_of(daughter, {0, 10, 11, 13, 14}); }
constexpr bool isMGKorvu3DaughterBoard(int daughter) { return is_one_of(daughter, {0, 16, 17, 18}); }
bool OK_daughter_board(t_cmip_board type, int daughter);

// Boards that, like CPU boards, keep the equipment of IP phones out of their rack.
inline bool JQ_QEV_board_forbid(t_cmip_board type) {
    return cmip_RXVa_board(type) || cmip_KX2_board(type) || cmip_INT1_board(type);
}
inline bool sync_board_without_acces(t_cmip_board type) {
    return has_trait(type, board_trait::source_of_clock);
}
inline bool may_face_taju(t_cmip_board type) { return has_trait(type, board_trait::faces_taju); }

// Lines and circuits.
inline bool board_with_CLIP(t_cmip_board type) { return has_trait(type, board_trait::sends_clip); }
inline bool detects_clip(t_cmip_board type) { return has_trait(type, board_trait::clip_setting); }
inline bool has_tones_setting(t_cmip_board type) { return has_trait(type, board_trait::tones_setting); }
inline bool has_own_voice_guides(t_cmip_board type) { return has_trait(type, board_trait::voice_guides); }
inline bool has_australian_circuits(t_cmip_board type) {
    return has_trait(type, board_trait::australian_circuits);
}
inline bool leaves_auxiliary_unequipped(t_cmip_board type) {
    return has_trait(type, board_trait::unequipped_auxiliary);
}

// Digital accesses.
inline bool may_be_mute(t_cmip_board type) { return has_trait(type, board_trait::mute_setting); }
inline bool may_signal_ss7(t_cmip_board type) { return has_trait(type, board_trait::ss7_setting); }
inline bool has_other_bus_slots(t_cmip_board type) { return has_trait(type, board_trait::other_bus_slots); }
inline bool has_dpt1_auxiliary_circuits(t_cmip_board type) {
    return has_trait(type, board_trait::dpt1_auxiliary);
}
// Boards whose rows in ACCES say how their accesses signal.
inline bool has_chosen_access_types(t_cmip_board type) { return is_dpt1_kind(cmip_krv3_board_type(type)); }
// Boards that take `ivr_proto` from their row.
inline bool has_ivr_protocol(t_cmip_board type) {
    return is_one_of(cmip_krv3_board_type(type), {cpl_line_recording, cpl_dpt1_recording});
}

// Boards of media gateways: main boards, digital and analog, and what stands beside them.
inline bool isMGBoardType(t_cmip_board type) { return is_made_for(type, board_home::gateway_rack); }
inline bool is_WFS_board(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_wfs; }
inline bool is_WFT_board(t_cmip_board type) {
    return cmip_krv3_board_type(type) == cpl_korvua && isMGBoardType(type) && is_korvu_board(type);
}
inline bool is_WFTCONF_board(t_cmip_board type) {
    return cmip_krv3_board_type(type) == cpl_korvua && isMGBoardType(type) && !is_korvu_board(type);
}
inline bool is_ZVQ_board(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_zvq; }
constexpr bool is_VIRTUAL_HVK_board(t_cmip_board type) { return type == virtual_hvk_board; }
int getMGBoardTermNumber(t_cmip_board type);      // of sets or lines
inline bool is_mg_bra_board(t_cmip_board type) {  // of basic-rate accesses
    return cmip_krv3_board_type(type) == cpl_bra && isMGBoardType(type);
}
inline bool has_plain_gateway_part(t_cmip_board type) { return has_trait(type, board_trait::plain_part); }
inline bool may_sit_on_zvq(t_cmip_board type) { return has_trait(type, board_trait::on_zvq); }
inline bool detects_tones_without_wfs(t_cmip_board type) {
    return has_trait(type, board_trait::detects_tones);
}

// An exchange on a PC.
inline bool isBoardCompatibleNT(t_cmip_board type) {
    return !cmip_cpu_board(type) && !has_trait(type, board_trait::not_on_pc);
}
inline bool isBoardMandatoryNT(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_korvu_of_pc; }
constexpr bool isMevoCompatibleNT(int voice_mail_type) { return !is_one_of(voice_mail_type, {0, 5}); }

// Asked by the running exchange.

bool krv3BoardType(t_cmip_board type);

// Links.
inline bool cmip_int_board(t_cmip_board type) { return has_trait(type, board_trait::links_racks); }
inline bool leads_to_further_rack(t_cmip_board type) { return has_trait(type, board_trait::leads_further); }
// The type of board at the far end of a link whose ends differ; no_board for any other type.
t_cmip_board complementary_board(t_cmip_board type);
inline bool is_rxv_board(t_cmip_board type) { return has_trait(type, board_trait::rxv); }
inline bool needs_jkf_position(t_cmip_board type) { return has_trait(type, board_trait::needs_jkf_position); }

// IP boards.
bool isACTKorvuBoardType(t_cmip_board type);
bool isACTKorvu3BoardType(t_cmip_board type);
inline bool MorvoBoardType(t_cmip_board type) { return cmip_krv3_board_type(type) == cpl_morvo; }

// Lines that get_migrated_JQZ_user_count counts.
inline bool counts_as_migrated_sets(t_cmip_board type) { return has_trait(type, board_trait::migrated_sets); }
inline bool counts_as_migrated_lines(t_cmip_board type) {
    return has_trait(type, board_trait::migrated_lines);
}

// Boards of media gateways.
inline bool isRackMGBoardTypeAuthorized(t_cmip_board type) {  // in a rack that is a gateway by itself
    return has_trait(type, board_trait::in_single_rack);
}
inline bool board_MG_Z(t_cmip_board type) { return isMGBoardType(type) && board_with_CLIP(type); }
int getMGBoardUserTermNumber(t_cmip_board type);  // terminals for users, also of ZVQ boards
// Basic-rate boards of a media gateway that can take the place of one with fewer accesses.
inline bool may_replace_smaller_bra(t_cmip_board type) { return is_mg_bra_board(type) && type != bra2_board; }
bool may_be_zvq_virtual(t_cmip_board type);  // a ZVQ board brings such virtual boards
inline bool is_movable_in_gateway(t_cmip_board type) { return has_trait(type, board_trait::movable); }
inline bool shows_link_in_view(t_cmip_board type) { return has_trait(type, board_trait::link_in_view); }

// Boards of the older racks.
inline bool k651BoardType(t_cmip_board type) { return is_made_for(type, board_home::k651_rack); }
inline bool k7080BoardType(t_cmip_board type) { return k651BoardType(type); }
inline bool qwtzBoardType(t_cmip_board type) { return is_made_for(type, board_home::r950_rack); }
inline bool tR970BoardType(t_cmip_board type) { return is_made_for(type, board_home::r970_rack); }
inline bool tY390BoardType(t_cmip_board type) { return is_made_for(type, board_home::y390_rack); }
inline bool cmip_aux_board(t_cmip_board type) { return has_trait(type, board_trait::auxiliary_board); }
inline bool cmip_term_board(t_cmip_board type) { return has_trait(type, board_trait::terminal_board); }
inline bool cmip_net_board(t_cmip_board type) {
    return type != no_board && !cmip_aux_board(type) && !cmip_term_board(type);
}

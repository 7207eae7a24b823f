// What kinds of boards there are. A board is declared by its type, a number of the management's. The
// equipment model knows the coarser kind of coupler that the board makes of its position.
#pragma once

#include <cstdint>
#include <initializer_list>

#include "base/is_one_of.h"
#include "hardware/board_config.h"
#include "hardware/equipment.h"

using t_cmip_board = short;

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
constexpr t_cmip_board gateway_t1_board = 646;   // one access, which signals as `T1_mode` says
constexpr t_cmip_board owu_board = 648;          // the voice mail
constexpr t_cmip_board small_gateway_main_board = 667;  // of a rack that is a gateway by itself
constexpr t_cmip_board peldu3_board = 668;              // stands where a peldu_board may
constexpr t_cmip_board wft3_board = 669;                // the WFT board of its generation

constexpr int no_coupler_kind = 255;  // the board occupies a position and makes no coupler

// One type of board. Terminals are counted from 0; -1 stands for none.
struct board_type {
    t_cmip_board type;
    std::int16_t kind;                  // of the coupler
    std::int16_t last_term;             // highest terminal
    std::int16_t aux1_last, aux2_last;  // highest terminals of its auxiliary circuits
    // Its range of equipment: so many entries from 0 on, and those from range_from to range_to.
    std::int16_t entries, range_from, range_to;
    std::int16_t accesses;    // digital accesses
    std::int16_t parameters;  // that are downloaded to it
};
// Of a type that is no board of a KRV3 rack everything is 0 or none.
const board_type &type_of_board(t_cmip_board type);

// The kind of coupler that a board makes, 0 for what is no board of a KRV3 rack.
int cmip_krv3_board_type(t_cmip_board type);

inline bool makes_coupler(t_cmip_board type) {
    return !is_one_of(cmip_krv3_board_type(type), {CPL_LIBRE, no_coupler_kind});
}

// Rows that a board has in ACCES, VIRTACC and TFIXACC. `ethernet_used` is the board's setting.
int compute_nb_acces(t_cmip_board type, int ethernet_used);
int compute_nb_virtual_acc(t_cmip_board type, int ethernet_used);
int compute_nb_transfix_acc(t_cmip_board type, int ethernet_used);

// Terminals that X.25 can use.
int x25_board_nb_term(int kind, t_cmip_board type);

// Families. A board may belong to several.
constexpr bool krv3BoardType(t_cmip_board type) { return type >= 0 && type <= 165; }
constexpr bool cmip_uscvg_board(t_cmip_board type) { return type >= 4 && type <= 6; }

// Links between racks.
constexpr bool cmip_int_board(t_cmip_board type) {
    return is_one_of(type, {7, 8, 40, 41, 42, 55, 56, 74, 75, 153, 154, 155});
}
constexpr bool cmip_INT1_board(t_cmip_board type) { return is_one_of(type, {7, 8}); }
constexpr bool cmip_KX2_board(t_cmip_board type) { return is_one_of(type, {55, 56}); }
constexpr bool is_dovram_board(t_cmip_board type) { return is_one_of(type, {136, 156}); }  // to another node
// The type of board at the far end of a link whose ends differ; no_board for any other type.
t_cmip_board complementary_board(t_cmip_board type);

// CPU boards, and their generations.
constexpr bool cpu_type_7(t_cmip_board type) { return is_one_of(type, {149, 161}); }
constexpr bool cpu_type_6(t_cmip_board type) { return type == cpu6_board; }
constexpr bool cpu_type_3_or_5(t_cmip_board type) { return is_one_of(type, {9, 65, 79, 80, 123, 130}); }
constexpr bool cpu_type_6_or_more(t_cmip_board type) { return cpu_type_6(type) || cpu_type_7(type); }
constexpr bool cmip_cpu_board(t_cmip_board type) {
    return type == 31 || cpu_type_3_or_5(type) || cpu_type_6_or_more(type);
}

// The base stations that a board of the cordless system has room for.
constexpr int number_of_rfps(t_cmip_board type) {
    return value_of(type, {{{47}, 2}, {{48, 76, dect_board_without_clock}, 4}, {{double_dect_board}, 8}});
}

// Links over the network, and ATM.
constexpr bool cmip_RXVa_board(t_cmip_board type) { return is_one_of(type, {116, 117, 118}); }
constexpr bool is_rxv_board(t_cmip_board type) {
    return cmip_RXVa_board(type) || is_one_of(type, {100, 101, 102, 110, 119, 126, 145});
}
constexpr bool cmip_atm_board(t_cmip_board type) {
    return (type >= 85 && type <= 92) || type == 111 || type == 112;
}
constexpr bool cmip_atm_dfn(t_cmip_board type) { return is_one_of(type, {87, 88, 89, 111, 112}); }
constexpr int atm_band_width(int type) {  // of a port, in kbit/s
    return value_of(type, {{{dfn25_board}, 25000}, {{E3_board}, 34000}}, 149760);
}
constexpr int max_port_dfn(t_cmip_board type) {
    return !cmip_atm_dfn(type) ? 0 : type == dfn25_board ? 6 : type == E3_board ? 2 : 1;
}

// IP boards.
constexpr bool isPelduBoardType(t_cmip_board type) { return is_one_of(type, {630, 631}); }
constexpr bool isPeldu3BoardType(t_cmip_board type) { return is_one_of(type, {668, 669}); }
constexpr bool isACTKorvuBoardType(t_cmip_board type) { return is_one_of(type, {127, 128, 135}); }
constexpr bool isACTKorvu3BoardType(t_cmip_board type) { return is_one_of(type, {162, 163}); }
constexpr bool is_korvu_board(t_cmip_board type) {
    return isPelduBoardType(type) || isPeldu3BoardType(type) || isACTKorvuBoardType(type) ||
           isACTKorvu3BoardType(type);
}
constexpr bool is_KORVUA_board(t_cmip_board type) { return is_one_of(type, {127, 162}); }
constexpr bool is_KORVUB_board(t_cmip_board type) { return is_one_of(type, {128, 163}); }
constexpr bool MorvoBoardType(t_cmip_board type) { return type == 613; }
constexpr bool exist_ethernet_param(t_cmip_board type, int ethernet_used) {
    return is_korvu_board(type) || is_one_of(type, {126, 150, 165, 613, 666, 667, 670}) ||
           (type == rxve_board && ethernet_used == own_ethernet);
}

// Boards of media gateways: main boards, digital and analog, and what stands beside them.
constexpr bool isMGBoardType(t_cmip_board type) { return type >= 630 && type <= 674; }
constexpr bool is_WFS_board(t_cmip_board type) { return is_one_of(type, {630, 668}); }
constexpr bool is_WFT_board(t_cmip_board type) { return is_one_of(type, {631, 669}); }
constexpr bool is_WFTCONF_board(t_cmip_board type) { return is_one_of(type, {666, 670}); }
constexpr bool is_VIRTUAL_HVK_board(t_cmip_board type) { return type == 645; }
constexpr bool isRackMGBoardTypeAuthorized(t_cmip_board type) {  // in a rack that is a gateway by itself
    return (type >= 638 && type <= 643) || is_one_of(type, {645, 646, 661, 667});
}
constexpr bool board_MG_Z(t_cmip_board type) {
    return (type >= 635 && type <= 637) || (type >= 649 && type <= 654) || (type >= 672 && type <= 674);
}
constexpr bool board_with_CLIP(t_cmip_board type) {  // sends the identity of the calling line
    return board_MG_Z(type) || is_one_of(type, {139, 152, 164});
}
int getMGBoardTermNumber(t_cmip_board type);
int getMGBoardUserTermNumber(t_cmip_board type);  // terminals for users, also of ZVQ boards

// Daughter boards, and which of them a board may carry.
constexpr bool isACTKorvuDaughterBoard(int daughter) {
    return (daughter >= 0 && daughter <= 9) || daughter == 12;
}
constexpr bool isACTKorvu3DaughterBoard(int daughter) { return is_one_of(daughter, {0, 16, 17, 18}); }
constexpr bool isMGKorvuDaughterBoard(int daughter) { return is_one_of(daughter, {0, 10, 11, 13, 14}); }
constexpr bool isMGKorvu3DaughterBoard(int daughter) { return is_one_of(daughter, {0, 16, 17, 18}); }
bool OK_daughter_board(t_cmip_board type, int daughter);

// Boards that, like CPU boards, keep the equipment of IP phones out of their rack.
constexpr bool JQ_QEV_board_forbid(t_cmip_board type) {
    return cmip_RXVa_board(type) || cmip_KX2_board(type) || cmip_INT1_board(type);
}
// Boards that may be a source of the clock although they have no accesses.
constexpr bool sync_board_without_acces(t_cmip_board type) {
    return is_one_of(type, {11, 25,  26,  38,  47,  48,  55,  56,  58,  73,  76,  81,
                            82, 103, 114, 129, 136, 144, 156, 157, 158, 661, 662, 663});
}

// Sets of boards that are known only by what they cause.

// Boards whose row says how the calling line is detected (`clip_signal`).
constexpr bool detects_clip(int type) { return is_one_of(type, {113, 641, 642, 643}); }
// Boards that take `tones_on_board` from their row.
constexpr bool has_tones_setting(int type) { return is_one_of(type, {66, 67, 125}); }
// Boards that take `ivr_proto` from their row.
constexpr bool has_ivr_protocol(int type) { return is_one_of(type, {99, 146, 664, 665}); }
// Boards with channels for voice guides behind their auxiliary circuits.
constexpr bool has_own_voice_guides(int type) { return is_one_of(type, {122, 132}); }
// Boards with more auxiliary circuits in Australia.
constexpr bool has_australian_circuits(int type) { return is_one_of(type, {57, 113}); }
// Boards whose auxiliary circuits get no equipment numbers.
constexpr bool leaves_auxiliary_unequipped(int type) { return is_one_of(type, {657, 658}); }
// DPT1 boards whose auxiliary circuits get time slots.
constexpr bool has_dpt1_auxiliary_circuits(int type) { return is_one_of(type, {109, 146}); }
// Boards whose rows in ACCES say how their accesses signal.
constexpr bool has_chosen_access_types(int type) { return is_one_of(type, {109, 146, 646, 664}); }
// Boards with a single access whose row in ACCES says how it signals.
constexpr bool has_one_chosen_access(int type) { return is_one_of(type, {146, 646, 664}); }
// Primary-rate boards that can do without signalling.
constexpr bool may_be_mute(int type) { return is_one_of(type, {53, 148}); }
// Primary-rate boards that can signal in SS7.
constexpr bool may_signal_ss7(int type) { return is_one_of(type, {53, 104, 148}); }
// Boards of the DECT kind that are only a source of the clock.
constexpr bool has_no_base_stations(int type) { return is_one_of(type, {114, 144}); }
// CPU boards that can carry a W124 voice mail.
constexpr bool may_carry_w124(int type) { return is_one_of(type, {79, 123, 132}); }
// Boards that can face a TAJU gateway.
constexpr bool may_face_taju(int type) { return is_one_of(type, {58, 661}); }
// The end of a link between racks that ACT_in_third_level follows.
constexpr bool leads_to_further_rack(int type) { return is_one_of(type, {75, 155}); }
// ATM boards whose rows in ACCES do not come and go with the board.
constexpr bool gets_accesses_one_by_one(int type) { return is_one_of(type, {111, 112}); }
// ATM boards whose ports have no ILMI version while they are out of service.
constexpr bool has_narrow_atm_ports(int type) { return is_one_of(type, {E1_board, 111, 112}); }
// ATM boards that stand only where isgood_jkf_pos allows.
constexpr bool needs_jkf_position(int type) { return is_one_of(type, {91, 92}); }
// Boards beside the KORVUB and WFS boards that link their rack to another over IP.
constexpr bool is_other_ip_link_board(int type) { return is_one_of(type, {150, 165}); }
// Boards whose row in TFIXACC stands behind their other accesses.
constexpr bool has_fixed_access_last(int type) { return is_one_of(type, {102, 118, 119}); }
// Boards whose row in TFIXACC has position 0.
constexpr bool has_fixed_access_first(int type) { return is_one_of(type, {110, 145}); }
// Boards of basic-rate accesses in a media gateway.
constexpr bool is_mg_bra_board(int type) { return is_one_of(type, {638, 639, 640}); }
// Basic-rate boards of a media gateway that can take the place of one with fewer accesses.
constexpr bool may_replace_smaller_bra(int type) { return is_one_of(type, {639, 640}); }
// Boards whose S0 buses have the second set of time slots.
constexpr bool has_other_bus_slots(int type) { return is_one_of(type, {52, 54, 638, 639, 640}); }
// Boards of a media gateway whose zdmg_cpl begins empty.
constexpr bool has_plain_gateway_part(int type) { return is_one_of(type, {641, 642, 643}); }
// Boards that may name a ZVQ board as the one that they belong to.
constexpr bool may_sit_on_zvq(int type) {
    return is_one_of(type, {632, 633, 635, 636, 638, 639, 640, 672, 673});
}
// Types that the virtual boards of a ZVQ board have.
constexpr bool may_be_zvq_virtual(int type) { return is_one_of(type, {632, 633, 635, 636, 638, 639}); }
// Boards that may change their position in a media gateway.
constexpr bool is_movable_in_gateway(int type) {
    return is_one_of(type, {632, 633, 634, 635, 636, 637, 672, 673, 674, 654, 652, 653});
}
// Boards whose far end is their associated board in an MgView.
constexpr bool shows_link_in_view(int type) { return is_one_of(type, {40, 41, 667}); }
// Boards beside the WFS boards whose virtual HVK board detects tones.
constexpr bool detects_tones_without_wfs(int type) { return is_one_of(type, {645, 667}); }
// Boards whose terminals get_migrated_JQZ_user_count counts as digital sets.
constexpr bool counts_as_migrated_sets(int type) { return is_one_of(type, {0, 1}); }
// Boards whose terminals get_migrated_JQZ_user_count counts as analog lines.
constexpr bool counts_as_migrated_lines(int type) { return is_one_of(type, {2, 3, 120, 121, 122, 139}); }
// Boards that may stand at positions 8 and 10 of the short k7080 racks.
constexpr bool fits_k7080_auxiliary_place(int type) { return is_one_of(type, {310, 311}); }

// An exchange on a PC.
constexpr bool isBoardCompatibleNT(t_cmip_board type) {
    return !cmip_cpu_board(type) && !is_one_of(type, {10, 30, 43, 72, 131});
}
constexpr bool isBoardMandatoryNT(t_cmip_board type) { return type == 135; }
constexpr bool isMevoCompatibleNT(int voice_mail_type) { return !is_one_of(voice_mail_type, {0, 5}); }

// Boards of the older racks.
constexpr bool k651BoardType(t_cmip_board type) { return type >= 302 && type <= 326; }
constexpr bool k7080BoardType(t_cmip_board type) { return k651BoardType(type); }
constexpr bool qwtzBoardType(t_cmip_board type) { return type >= 420 && type <= 425; }
constexpr bool tR970BoardType(t_cmip_board type) { return type >= 450 && type <= 458; }
constexpr bool tY390BoardType(t_cmip_board type) { return type >= 460 && type <= 462; }
constexpr bool cmip_aux_board(t_cmip_board type) { return type >= 309 && type <= 311; }
constexpr bool cmip_term_board(t_cmip_board type) { return type >= 312 && type <= 314; }
constexpr bool cmip_net_board(t_cmip_board type) {
    return type != no_board && !cmip_aux_board(type) && !cmip_term_board(type);
}

// The line configuration of a board that carries an older rack.
constexpr int compute_us_type(t_cmip_board type, int us_type) {
    if (cmip_uscvg_board(type)) return is_one_of(us_type, {2, 9}) ? us_type : 6;
    return is_one_of(type, {27, 49, 50}) ? us_type : 0;
}

// What kinds of boards there are. A board is declared by its type, a number of the management's. The
// equipment model knows the coarser kind of coupler that the board makes of its position.
#pragma once

#include <cstdint>
#include <initializer_list>

#include "base/is_one_of.h"

using t_cmip_board = short;

constexpr int no_coupler_kind = 255;  // the board occupies a position and makes no coupler

// One type of board. Terminals are counted from 0; -1 stands for none.
struct board_type {
    t_cmip_board type;
    std::int16_t kind;                  // of the coupler
    std::int16_t last_term;             // highest terminal
    std::int16_t aux1_last, aux2_last;  // the same of its auxiliary circuits
    // Its range of equipment: so many entries from 0 on, and those from range_from to range_to.
    std::int16_t entries, range_from, range_to;
    std::int16_t accesses;    // digital accesses
    std::int16_t parameters;  // that are downloaded to it
};
// Of a type that is no board of a KRV3 rack everything is 0 or none.
const board_type &type_of_board(t_cmip_board type);

// The kind of coupler that a board makes, 0 for what is no board of a KRV3 rack.
int cmip_krv3_board_type(t_cmip_board type);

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
// The other board of a pair, no_board for one that has no other.
t_cmip_board complementary_board(t_cmip_board type);

// CPU boards, and their generations.
constexpr bool cpu_type_7(t_cmip_board type) { return is_one_of(type, {149, 161}); }
constexpr bool cpu_type_6(t_cmip_board type) { return type == 132; }
constexpr bool cpu_type_3_or_5(t_cmip_board type) { return is_one_of(type, {9, 65, 79, 80, 123, 130}); }
constexpr bool cpu_type_6_or_more(t_cmip_board type) { return cpu_type_6(type) || cpu_type_7(type); }
constexpr bool cmip_cpu_board(t_cmip_board type) {
    return type == 31 || cpu_type_3_or_5(type) || cpu_type_6_or_more(type);
}

// The base stations that a board of the cordless system has room for.
constexpr int number_of_rfps(t_cmip_board type) {
    return type == 129 ? 8 : is_one_of(type, {48, 76, 103}) ? 4 : type == 47 ? 2 : 0;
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
constexpr int max_port_dfn(t_cmip_board type) {
    return !cmip_atm_dfn(type) ? 0 : type == 87 ? 6 : type == 88 ? 2 : 1;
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
           (type == 110 && ethernet_used == 1);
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
int getMGBoardUserTermNumber(t_cmip_board type);  // those for users; ZVQ boards have them too

// Daughter boards, and which of them a board may carry.
constexpr bool isACTKorvuDaughterBoard(int daughter) {
    return (daughter >= 0 && daughter <= 9) || daughter == 12;
}
constexpr bool isACTKorvu3DaughterBoard(int daughter) { return is_one_of(daughter, {0, 16, 17, 18}); }
constexpr bool isMGKorvuDaughterBoard(int daughter) { return is_one_of(daughter, {0, 10, 11, 13, 14}); }
constexpr bool isMGKorvu3DaughterBoard(int daughter) { return is_one_of(daughter, {0, 16, 17, 18}); }
bool OK_daughter_board(t_cmip_board type, int daughter);

// IP phones have no place in a rack with these, as CPU boards.
constexpr bool JQ_QEV_board_forbid(t_cmip_board type) {
    return cmip_RXVa_board(type) || cmip_KX2_board(type) || cmip_INT1_board(type);
}
// The clock may come from these, although they have no accesses.
constexpr bool sync_board_without_acces(t_cmip_board type) {
    return is_one_of(type, {11, 25,  26,  38,  47,  48,  55,  56,  58,  73,  76,  81,
                            82, 103, 114, 129, 136, 144, 156, 157, 158, 661, 662, 663});
}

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
    return type != 9999 && !cmip_aux_board(type) && !cmip_term_board(type);
}

// The line configuration of a board that carries an older rack.
constexpr int compute_us_type(t_cmip_board type, int us_type) {
    if (cmip_uscvg_board(type)) return is_one_of(us_type, {2, 9}) ? us_type : 6;
    return is_one_of(type, {27, 49, 50}) ? us_type : 0;
}

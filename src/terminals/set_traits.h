// What a set of a terminal type has: its own keys, repertory, soft keys, screen, sound. One row a type.
#pragma once

#include <array>
#include <cstdint>

#include "terminals/type.h"

struct set_traits {
    typterm type = 0;
    std::uint8_t own_keys = 0;     // without those of add-on modules
    std::uint8_t repertory = 12;   // entries
    std::uint8_t label_width = 0;  // characters of a key's name
    std::uint8_t icon = 5;         // column of the icon tables; the third generation has its own
    std::uint8_t audio_level = 2, ring_level = 2;
    std::uint8_t screen_lines = 0, screen_width = 0;  // texts that the exchange keeps for the screen
    std::uint8_t screen_size = 46;                    // characters of a message
};

// clang-format off
inline constexpr set_traits sets_by_type[] = {
    // type keys rep. label icon audio ring  lines width size
    { 32,   10,  12,   0,   5,   2,   2,   0,  0, 46},
    { 33,   10,  12,   0,   5,   2,   2,   0,  0, 46},
    { 37,   10,  16,   0,   5,   2,   2,   0,  0, 46},
    { 73,    8,  12,   0,   3,   4,   4,   0,  0, 46},
    { 74,   14,  12,   0,   2,   4,   4,   1, 20, 46},
    { 75,   20,  12,   0,   1,   4,   4,   1, 20, 46},
    { 76,   28,  15,   6,   0,   4,   4,   2, 20, 46},
    { 77,   28,  45,   6,   0,   4,   4,   2, 40, 86},
    { 78,   32,  50,  14,   4,   4,   4,   0,  0, 46},
    { 89,   39,  60,  16,   5,   4,   2,   0,  0, 46},
    { 90,   34,  15,   6,   6,   2,   2,   0,  0, 46},
    { 95,   18,  12,   6,   7,   4,   5,   1, 16, 38},
    {102,   15,  54,   6,   8,   4,   2,   2, 40, 86},
    {103,    4,  12,   0,   9,   4,   2,   0,  0, 46},
    {104,   13,  12,   0,  10,   4,   2,   0,  0, 46},
    {105,   25,  12,   0,  11,   4,   2,   0,  0, 46},
    {106,   28,  12,   0,  12,   4,   2,   1, 16, 38},
    {109,    2,  12,   0,  24,   4,   4,   0,  0, 46},
    {112,   18,  12,   0,   7,   4,   5,   0,  0, 46},
    {115,   18,  12,   6,  19,   4,   5,   1, 16, 38},
    {121,    8,  12,   0,   3,   4,   4,   0,  0, 46},
    {122,    8,  12,   0,   3,   4,   4,   0,  0, 46},
    {123,   14,  12,   0,   2,   4,   4,   0,  0, 46},
    {124,   20,  12,   0,   1,   4,   4,   0,  0, 46},
    {125,   28,  45,   6,   0,   4,   4,   0,  0, 46},
    {127,    8,  12,   0,   3,   4,   4,   0,  0, 46},
    {128,   14,  12,   0,   2,   4,   4,   0,  0, 46},
    {129,   20,  12,   0,   1,   4,   4,   0,  0, 46},
    {130,   28,  45,   6,   0,   4,   4,   0,  0, 46},
    {131,   39,  60,  16,   5,   4,   4,   0,  0, 46},
    {138,   18,  12,   6,  19,   4,   5,   0,  0, 46},
    {142,    0,   0,   0,   5,   2,   2,   0,  0, 46},
    {145,   10,  12,   6,  20,   4,   4,   1, 16, 38},
    {147,    6,  12,  39,  22,   6,   7,   1, 20, 86},
    {148,    6,  12,  39,  22,   6,   7,   0,  0, 46},
    {149,   74,   0,   0,  22,   6,   7,   1, 40, 86},
    {150,   74,   0,   0,  22,   6,   7,   0,  0, 46},
    {151,   74,   0,   0,  22,   6,   7,   1, 40, 86},
    {152,   74,   0,   0,  22,   6,   7,   0,  0, 46},
    {153,   74,   0,   0,  22,   6,   7,   0,  0, 46},
    {154,   74,   0,   0,  22,   6,   7,   0,  0, 46},
    {155,   10,  12,  39,  22,   6,   7,   1, 18, 42},
    {156,    6,  12,  39,  22,   6,   7,   0,  0, 46},
    {157,    6,  12,  39,  22,   6,   7,   0,  0, 46},
    {158,   39,   0,   0,   5,   4,   4,   0,  0, 46},
    {159,   10,   0,   0,  25,   4,   4,   1, 40, 86},
};
// clang-format on

inline constexpr auto set_traits_by_code = [] {
    std::array<set_traits, 256> by_code{};
    by_code.fill({});  // g++ 12 leaves zeros in the elements that nothing is assigned to
    for (const set_traits &set : sets_by_type) by_code[set.type] = set;
    return by_code;
}();
constexpr const set_traits &traits_of(typterm type) { return set_traits_by_code[type]; }

// Keys.
constexpr int Number_Keys_Without_AOM(typterm type) { return traits_of(type).own_keys; }
constexpr int First_Key_JQ(typterm type) { return Station_JQ(type) ? traits_of(type).own_keys : 0; }
constexpr int First_Key_poste_Y390(typterm type) {
    return isY390Station(type) ? traits_of(type).own_keys : 0;
}
constexpr int nb_AOM_keys(int module_1, int module_2, int module_3) {
    return (module_1 + module_2 + module_3) * 20;
}
constexpr int nb_QEVJ365_AOM_keys(int module_1, int module_2, int module_3) {
    constexpr int electronic_labels = 5, keys = 14;
    return keys * ((module_1 == electronic_labels) + (module_2 == electronic_labels) +
                   (module_3 == electronic_labels));
}
constexpr int infoQEVKeyF1(typterm type) {
    return isJQ_QEV(type) && isQEVStationWithPhysiqKey(type) ? 73 : 0;
}
constexpr int infoQEVKeyF2(typterm type) {
    return isJQ_QEV(type) && isQEVStationWithPhysiqKey(type) ? 74 : 0;
}

// Repertory, soft keys, screen.
constexpr int MaxTouRepert(typterm type) { return traits_of(type).repertory; }
constexpr int MaxTouSoftkey(typterm type) { return isJQ_YDLorDWM(type) || isJQ_DWM_IP(type) ? 32 : 20; }
constexpr int MaxDisplaySoftkey(typterm type) {
    return isQEV_A(type) ? 1 : isQEV_B(type) ? 4 : isQEV_All_C(type) ? 8 : 0;
}
constexpr int getSizeDisplayScreen(typterm type) { return traits_of(type).screen_size; }
constexpr bool has_screen_memory(typterm type) {
    return traits_of(type).screen_lines != 0 || isQEVStation(type);
}
constexpr bool jq_set_with_redial_list(typterm type) {
    return isQEVStation(type) || isJQ_LE_3G(type) || isJQ_XJ2_3G(type) || type == ip_phone_136 ||
           type == ip_phone_137;
}

// The column of the icon tables for a set: `type` as it is handled, `model` as it is. A set of the third
// generation has the keys of the older one unless `new_sets` is given.
constexpr int icon_typ(typterm type, typterm model, bool new_sets) {
    if (!new_sets) return traits_of(type).icon;
    if ((isJQ_XJ1(type) || isJQ_XJ2(type)) && isJQ_XJ2_3G(model)) return 13;
    if (isJQ_LE(type) && isJQ_LE_3G(model)) return 14;
    if (isJQ_KWE(type) && !isDECT(type) && isJQ_KWE_3G(model)) return 15;
    if (isJQ_KKWE(type) && isJQ_KKWE_3G(model)) return 16;
    return traits_of(type).icon;
}

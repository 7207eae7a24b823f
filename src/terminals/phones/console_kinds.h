// The kinds of attendants' consoles, each a set of some terminal type.
#pragma once

#include <algorithm>
#include <cstdint>

#include "terminals/type.h"

struct console_kind {
    typterm type;             // of the station that the console is
    typterm set_type;         // of the set, as it is handled
    std::uint8_t equipments;  // equipment numbers that it takes
    bool with_qdw = false;
};

// By the kind, as the management numbers them.
inline constexpr console_kind console_kinds[] = {
    {77, 77, 1},        {89, 89, 4},         {77, 77, 1, true},   {89, 89, 2},         {125, 77, 1},
    {125, 77, 1, true}, {131, 131, 4, true}, {131, 77, 1},        {131, 131, 2, true}, {131, 131, 4},
    {131, 131, 2},      {137, 77, 1},        {158, 158, 1, true}, {154, 151, 1},
};
constexpr bool is_console_kind(int kind) {
    return kind >= 0 && kind < static_cast<int>(std::size(console_kinds));
}

constexpr typterm conv_typ_attendant(int kind) {
    return is_console_kind(kind) ? console_kinds[kind].type : 125;
}
constexpr int cod_typ_attendant(typterm type) {  // 0 when no console is of the type
    for (int kind = 0; is_console_kind(kind); ++kind)
        if (console_kinds[kind].type == type) return kind;
    return 0;
}
constexpr typterm att_station_to_typterm(int kind) {
    return is_console_kind(kind) ? console_kinds[kind].set_type : 77;
}
constexpr int att_nb_eqt_used(int kind) { return is_console_kind(kind) ? console_kinds[kind].equipments : 1; }
constexpr bool isAttassqdw(int kind) { return is_console_kind(kind) && console_kinds[kind].with_qdw; }

constexpr bool isJQ_XJ2_3G_Attendant(int kind) { return kind == 4 || kind == 5 || kind == 11; }
constexpr bool isJQ_XJ2Attendant(int kind) { return kind == 0 || kind == 2 || isJQ_XJ2_3G_Attendant(kind); }
constexpr bool isJQ_YDLAttendant(int kind) { return kind == 1 || kind == 3; }
constexpr bool isJQ_DWMAttendant(int kind) { return kind == 6 || (kind >= 8 && kind <= 10); }
constexpr bool isJQ_DWM_IPAttendant(int kind) { return kind == 12; }
constexpr bool isQEV_J365_Attendant(int kind) { return kind == 13; }
constexpr bool isJQ_YDLorDWMAttendant(int kind) {
    return isJQ_YDLAttendant(kind) || isJQ_DWMAttendant(kind) || isJQ_DWM_IPAttendant(kind);
}
constexpr bool isIP_Attendant(int kind) { return kind == 11 || kind == 12; }

// The packet networks outside the exchange, to which its data points lead. The fields are the columns of
// X25NET.
#pragma once

#include <cstdint>

#include "base/byte.h"
#include "base/remanent_table.h"
#include "base/text.h"
#include "check/dimensions.h"

// The priorities of a call that asks for none (implicit), and of one that does (explicit).
struct x25_priorities {
    std::uint8_t Imp_Act_Mode, Imp_Priority, Exp_Act_Mode, Exp_Priority;
    bool Prio_Pres;

    // Of a row with columns of these names.
    template <class Row>
    static x25_priorities of(const Row &row) {
        return {low_bits(row.Imp_Act_Mode, 2), low_bits(row.Imp_Priority, 4), low_bits(row.Exp_Act_Mode, 2),
                low_bits(row.Exp_Priority, 4), low_bit(row.Prio_Pres)};
    }
};

struct x25_network {
    static constexpr int area_bytes = 32;

    base_string<15> net_name;
    std::int16_t net_id, gunner_id;
    bool Dce_mode, Keep_Network_Prefix, Subs_num_ins, In_Call_Addr, Charged_network;
    bool Fast_select, Rev_charg_accept, Call_Addr_Mod_Right;
    std::uint8_t DL_coeff, SL_coeff;  // of overbooking, 0 to 31
    std::uint8_t Specific_Network;
    std::uint8_t Cat_TiR;  // transit category, 0 to 15
    x25_priorities priorities;
};
inline bounded_array<x25_network *, 0, last_x25_network> tab_exnet_ptr;  // null: no such network

// Reads X25NET and fills tab_exnet_ptr with records of the X.25 area. Needs the gunners, whose step empties
// that area.
void inix25net();

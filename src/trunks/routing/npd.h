// Numbering plan descriptors (NPD): how numbers are presented on a route. And the numbers that stations have
// in the private numbering plan.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

// Fields have the names of their columns in NPD.
struct npd_record {
    std::uint8_t calling_npi, called_npi;    // numbering bytes
    std::int8_t incoming_did, outgoing_did;  // in npd_did, -1 none
    std::uint8_t use_private_info;
    std::uint8_t used_inst, used_default;  // how the two numbers are used, 0 to 3
    BTYRQ_isdnmcdu_TA1D install_number, default_number;
};
inline bounded_array<npd_record *, 0, 132> NPD_List;  // null: not defined

struct private_number {
    BTYRQ_isdnmcdu_TA1D number;
    std::uint8_t npi;
};
struct private_numbers {
    std::uint8_t current;
    bounded_array<private_number, 1, 1> numbers;
};

// Step: reads NPD into NPD_List. A value that cannot be is reported and replaced. Needs npd_did.
void ini_npd();

// Step: reads SUBSPN and gives stations their pt_private_numbers. Needs the stations and the numbering plan.
void ini_subspn();

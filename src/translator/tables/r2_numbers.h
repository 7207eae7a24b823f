// Called numbers over trunks with R2 signalling: what kind of call each one is, and how and when it is
// released.
#pragma once

#include <cstdint>

#include "base/digits.h"

struct r2_signal {
    std::uint8_t type_of_call, release_method;  // 0 to 7
    std::int16_t release_timer;
};

enum r2_answer { r2_done = 0, r2_refused = 1, r2_bad_number = 2 };

// The tree of the numbers, with a node for each table and the root, and what the numbers have, under
// references from 1. False when memory is exhausted.
bool allocate_table_r2signal(int tables);
bool allocate_data_r2signal(int references);

void clear_num_r2signal();  // forgets all numbers

// At most 8 decimal digits. A number that exists or has no room is refused, and so is below the change of one
// that does not exist. An empty number is accepted, and takes a reference that no call ever reaches.
int insert_num_r2signal(const char *number, int type_of_call, int release_method, int release_timer);

// Asked by the running exchange.

int suppress_num_r2signal(const char *number);
int modify_num_r2signal(const char *number, int type_of_call, bool change_type, int release_method,
                        bool change_method, int release_timer, bool change_timer);

int ctl_R2_CallNum(const char *number);  // 0 when it is written as such a number, else 1

// Gives the reference of a number. One that does not exist itself is refused and has 0: the beginning of
// another one does not count.
int ctl_R2_Num(const char *number, int *reference);
const r2_signal &signal_of_reference(int reference);

// The same for dialled digits, of which the first 8 count: answers the reference.
using BTYRQ_tynumptt_TA1D = digit_record<30>;
BTYRQ_tynumptt_TA1D trs_num_R2(const char *number);
int trd_num_R2_Cpl(const BTYRQ_tynumptt_TA1D &number);

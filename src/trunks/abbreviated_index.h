// The abbreviated entries in order of the numbers that they stand for: shorter numbers first, those of one
// length by their dial characters. What changes an entry's number tells the index.
#pragma once

#include "trunks/abbreviated_numbers.h"

struct abbreviated_index {
    remanent_table<std::int16_t> entries;
    int count = 0;

    bool allocate(int capacity) {
        count = 0;
        return entries.allocate(0, capacity - 1);
    }
};
inline abbreviated_index tchifabr_sort;

// After loading: all used entries, then their order.
void Initialyze_Sorted_Abv_Entry();
void Run_Abv_Shell_Sort();

// Asked by the running exchange.

// False when the index is full, or does not have the entry under that number.
bool Create_Sorted_Abv_Entry(const BTYRQ_numpack_TA1D &number, int length, int entry);
bool Delete_Sorted_Abv_Entry(const BTYRQ_numpack_TA1D &number, int length, int entry);
bool Modify_Sorted_Abv_Entry(const BTYRQ_numpack_TA1D &old_number, int old_length,
                             const BTYRQ_numpack_TA1D &new_number, int new_length, int entry);

// The entry with the longest number that the dialled one begins with, and how many digits follow it.
bool Get_Sorted_Abv_Entry(const BTYRQ_numunpack_TA1D &dialled, int length, std::int16_t *entry,
                          std::int16_t *rest);

int get_idx_abr_with_numan(const BTYRQ_abpqmcdu_TA1D &numan);  // -1 when no entry has it

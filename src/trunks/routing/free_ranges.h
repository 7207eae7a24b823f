// Named ranges of numbers in which free ones are looked for.
#pragma once

#include <cstdint>
#include <string_view>

#include "base/remanent_table.h"
#include "base/text.h"

struct free_range {
    base_string<20> name{};  // empty: the entry is free
    base_string<8> begin_range{};
    base_string<9> end_range{};
    std::int16_t priority = 64, digit_range = 0, resp_size = 0;
};
inline remanent_table<free_range> freeRangeList;

// Make room for more than `count` entries, in steps of 32. Without memory init_freelist leaves the list empty
// and fails a check; extend_freelist, which keeps the entries, answers false.
void init_freelist(int count);
bool extend_freelist(int count);

// Step: reads FREERGL into freeRangeList.
void initfreelist();

// Asked by the running exchange.

int get_freelist_key(std::string_view name);  // the first entry of that name, -1 when there is none

enum freelist_answer { freelist_done = 0, freelist_name_taken = -1, freelist_full = -2 };
freelist_answer insert_freelist(const free_range &range);
bool delete_freelist(std::string_view name);  // false when there is no such entry

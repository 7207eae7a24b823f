// Boards whose calls an outside recording system takes: which number each of their positions records.
#pragma once

#include "base/digits.h"
#include "base/remanent_table.h"

struct recorded_position {
    BTYRQ_abpqmcdu_TA1D number;  // empty: none is recorded
    std::int32_t recorded = -1;  // equipment number that is being recorded
};
struct recorded_board {
    std::int16_t crystal, coupler;
    bounded_array<recorded_position, 1, 30> positions;
};
using recorded_boards = bounded_array<recorded_board *, 0, 19>;
inline recorded_boards NICE_Local_Resources_List, NICE_Remote_Resources_List;  // of this exchange and others

enum recording_answer {
    recording_done = 0,
    no_memory_for_recording = 85,
    too_many_recorded_boards = 2555,
    recording_refused = 2556,  // no such position, or another number is recorded there
};
recording_answer insertNiceRecordMcdu(recorded_boards &boards, const char *number, int crystal, int coupler,
                                      int position);

// Asked by the running exchange.
recording_answer deleteNiceRecordMcdu(recorded_boards &boards, const char *number, int crystal, int coupler,
                                      int position);

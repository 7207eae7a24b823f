// The kinds of things that a number can designate: which fields say what it is, and how far they go. Rows of
// the numbering plan (plan/tabtrad.h) and the answers of the translators (tsl_results.h) both follow this
// table.
#pragma once

#include <cstdint>

#include "translator/tsl_status.h"

struct answer_kind {
    // The fields that say something of this kind, beside those that all have: domain, plan, type, subtype and
    // the number itself.
    enum field : std::uint16_t {
        nothing_more = 0,
        with_info = 1 << 0,
        info_byte = 1 << 1,
        entry = info_byte | 1 << 2,  // of a table of prefixes: a row that names none designates nothing
        dropped_info = 1 << 3,       // tested, and left out of the answer
        with_aux1 = 1 << 4,
        aux2_byte = 1 << 5,
        with_aux3 = 1 << 6,
        with_aux4 = 1 << 7,
        aux4_byte = 1 << 8,
        with_aux5 = 1 << 9,
        aux5_byte = 1 << 10,
        with_ext3 = 1 << 11,
        network_marks = 1 << 12,  // ext2 and ext4
        with_target = 1 << 13,
        rows_only = 1 << 14,  // a row may be of this kind, but no number leads to it
        answers_only = 1 << 15,
    };
    using limit = int (*)();  // a value stays below it; null: it may be any

    std::uint8_t type;
    std::uint16_t first_subtype, last_subtype;
    int fields = nothing_more;
    limit infos = nullptr, subtypes = nullptr, aux4s = nullptr;

    bool has(int any_of) const { return (fields & any_of) != 0; }
};

inline bool is_below(answer_kind::limit limit, int value) { return limit == nullptr || value < limit(); }

// Null for what no number can designate.
const answer_kind *kind_of_answer(int type, int subtype);

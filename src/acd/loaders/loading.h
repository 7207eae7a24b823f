// What the loaders of call distribution share. They read without a guard around the row, so each tests every
// number of a row before it names a record.
#pragma once

#include "acd/dialog_contexts.h"
#include "acd/processing_groups.h"
#include "base/incidents.h"
#include "check/row_loop.h"

// A row that does not fit, with up to three of its numbers.
inline void report_row(reported_table table, const char *text, int first = -1, int second = -1,
                       int third = -1) {
    sgnalinc_data_inconsistent(table, text, first, second, third);
}

inline void report_list_full(reported_table table, int info = -1) {
    sgnalinc(2, incident_list_full, 0, table.number, info);
}

// Appends a box that new_box has given. Reports one that could not be made, or for which there is no room,
// and frees the latter.
template <class List, class B>
bool append_box(List &list, B *box, reported_table table, int without_memory, int when_full = -1) {
    if (list.Insert(box)) return true;
    if (box == nullptr)
        report_no_memory(table, without_memory);
    else
        report_list_full(table, when_full);
    freetel(box);
    return false;
}

// A source context for an object with the number `own`. Its dialog is declared when `called` is a pilot of
// another node. Null when there is none left.
DialogContext *take_source_context(context_kind kind, int owner, const BTYRQ_abpqmcdu_TA1D &own,
                                   const BTYRQ_abpqmcdu_TA1D &called);

// Counts an agent who has been put into the chain of a group, and gives him his position.
void note_chained(int nulog, typ_pg &group, int position);

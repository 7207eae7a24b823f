/*
 * Loading replaces display texts with the programmed ones and keeps each replaced text, with its
 * type, number and completeness, at the head of a linked list.
 */
#include "features/guides/display_messages.h"

#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "schema/stations.h"
#include "texts/display_texts.h"

void insert_msg(int msg_type, int msg_num, int complete, const base_string<40> &text, bool flag) {
    saved_message *saved = newtel<saved_message>();
    if (saved == nullptr) return report_no_memory("PPRG_MSG");
    *saved = {r_msgdef,
              static_cast<std::int16_t>(msg_type),
              static_cast<std::int16_t>(msg_num),
              static_cast<std::int16_t>(complete),
              text,
              flag};
    r_msgdef = saved;
}

void ini_pprg_msg() {
    constexpr int types_of_a_language = 4;
    r_msgdef = nullptr;
    pprg_msg_table row;
    load_rows(row, "PPRG_MSG", [&] {
        // Types run on in groups of four per language: with two languages 8 is accepted, while 9
        // is reported as 2 1 1 (9 / 4, 1, 9 % 4).
        if (row.msg_type > types_of_a_language * currMaxDispLang)
            return sgnalinc(3, incident_bad_message_language, row.msg_type / types_of_a_language, 1,
                            row.msg_type % types_of_a_language);
        base_string<40> &shown = get_context(row.msg_type, row.complete)[row.msg_num];
        // Must come before the assignment, because shown refers to the live text.
        insert_msg(row.msg_type, row.msg_num, row.complete, shown, false);
        shown = ascii_jq(row.message);
    });
}

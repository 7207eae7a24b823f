/*
 * Empties the list of remote recording resources and fills it from the rows of NICERCD for one
 * node, the one in csta_data, which must therefore be set beforehand.
 */
#include "features/administration/recording_resources.h"

#include "base/incidents.h"
#include "check/row_loop.h"
#include "features/csta_options.h"
#include "schema/cti.h"
#include "terminals/services/recording.h"

void ininicerecording() {
    NICE_Remote_Resources_List = {};
    nice_record_table row;
    // Takes the reporting function as a parameter, and reads the row only when called, so that it
    // names the current one.
    const auto report_with_place = [&](auto report) {
        report("NICERCD", "station", row.nice_mcdu,
               {{"rack", row.nice_crystal}, {"coupler", row.nice_board}, {"position", row.nice_position}});
    };
    load_rows(
        row, "NICERCD",
        [&] {
            if (row.nice_node != csta_data.nice_ass_node) return true;
            const recording_answer answer =
                insertNiceRecordMcdu(NICE_Remote_Resources_List, row.nice_mcdu, row.nice_crystal,
                                     row.nice_board, row.nice_position);
            if (answer == no_memory_for_recording)
                report_with_place(sgnalinc_newtel);
            else if (answer != recording_done)
                sgnalinc_data_inconsistent("NICERCD", "station", row.nice_mcdu,
                                           {{"coupler", row.nice_board}, {"status", answer}});
            // Only lack of memory answers false; a row refused for another reason is reported and
            // answers true.
            return answer != no_memory_for_recording;
        },
        [&] { report_with_place(sgnalinc_longjmp); });
}

/*
 * Two loading steps read a small table each through load_rows, which gets one function for a row
 * and one for reporting a fault in it. Interphone numbers go into an array on the station's
 * extension record, so the stations must be there first. Personal identification numbers go into
 * pin_tbl, which is reserved before the first row and sorted after the last.
 */
#include "terminals/stations/station_lists.h"

#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "check/general_data.h"
#include "check/row_loop.h"
#include "schema/stations.h"
#include "terminals/ralpost.h"
#include "terminals/station.h"
#include "translator/tables/pin_table.h"

namespace {

// The station's ten numbers; null when it can have none. They exist only for stations that have a row.
bounded_array<BTYRQ_abpqmcdu_TA1D, 1, 10> *interphone_numbers(int nulog) {
    const poste_tel *station = find_station(nulog);
    if (station == nullptr || station->typterm != digital_station || station->zd.func_moc == hotel_guest ||
        station->zd.pt_rall == nullptr)
        return nullptr;
    // A reference to the pointer in the extension record, so the array made here stays with the
    // station. A second row for the same station finds it and overwrites its numbers.
    auto *&numbers = station->zd.pt_rall->pt_interph;
    if (numbers == nullptr) numbers = newtel<bounded_array<BTYRQ_abpqmcdu_TA1D, 1, 10>>();
    if (numbers == nullptr) report_no_memory("INTERPH");
    return numbers;
}

}  // namespace

void iniinterph() {
    interph_table row;
    load_rows(
        row, "INTERPH",
        [&] {
            auto *numbers = interphone_numbers(row.poste_id);
            if (numbers == nullptr)
                return sgnalinc_data_inconsistent("INTERPH", "nulog", row.poste_id, {{"WITH_postel"}});
            const cql_char *columns[] = {&row.mcdu1, &row.mcdu2, &row.mcdu3, &row.mcdu4, &row.mcdu5,
                                         &row.mcdu6, &row.mcdu7, &row.mcdu8, &row.mcdu9, &row.mcdu10};
            // The array counts from 1: mcdu1, at index 0 of columns, goes to entry 1, and mcdu10
            // to entry 10.
            for (int i = 0; i < 10; ++i) (*numbers)[i + 1] = conv_char_en_mcdu(*columns[i]);
        },
        [&] { sgnalinc_longjmp("INTERPH", "nulog", row.poste_id); });
}

void ini_pin() {
    constexpr int most_pins = 16000;
    pin_table row;
    if (const pin_answer answer = pin_tbl.init_remanent(most_pins); answer != pin_done)
        return sgnalinc_data_inconsistent("PIN", "station", row.mcdu, {{"init_zone", answer}});
    // With length 0 the table has been reserved but stays empty, and PIN is not read.
    if (PIN_length == 0) return;
    load_rows(
        row, "PIN",
        [&] {
            const pin_answer answer =
                pin_tbl.add(row.pin, row.mcdu, row.secret_code, row.control_type, row.PIN_group);
            if (answer != pin_done)
                sgnalinc_data_inconsistent("PIN", "station", row.mcdu, {{"add_pin", answer}});
        },
        [&] {
            sgnalinc_longjmp("PIN", "control_type", row.control_type,
                             {{"PIN_group", row.PIN_group}, {row.mcdu}});
        });
    pin_tbl.sort();
}

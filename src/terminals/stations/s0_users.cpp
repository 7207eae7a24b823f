/*
 * Ties stations to S0 buses. inis0bus creates the buses from the S0BUS table, initrals0 gives a
 * station a place among the users of one, and update_s0_nulog_def drops default numbers that lead
 * to no S0 station. A bus must therefore exist before its users are entered, and the stations
 * before the default numbers are checked. In all three, -1 marks a place or number that is not
 * set.
 */
#include "terminals/stations/s0_users.h"

#include <algorithm>

#include "base/incidents.h"
#include "base/remanent_memory.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "terminals/station.h"
#include "trunks/s0_bus.h"

void initrals0(int nulog, int crystal, int coupler, int position, bool ut_sad) {
    const auto report = [&](const char *function) {
        sgnalinc_data_inconsistent("POSTE", "function", function,
                                   {{"rack", crystal}, {"coupler", coupler}, {"position", position}});
    };
    bus_zone *bus = find_s0_bus(crystal, coupler, position);
    if (bus == nullptr) return report("FindEqtFantS0");
    ral_usg_s0 *user = newtel<ral_usg_s0>();
    if (user == nullptr) return sgnalinc_newtel("POSTE", "pointer", "pt_ralusgs0", {{"nulog", nulog}});

    // One place fewer than currMaxUsgS0_JQ is searched: with a limit of 9, the first 8 are looked
    // at and the first that holds -1 is taken.
    const auto first = bus->s0->users.begin(), end = first + (currMaxUsgS0_JQ - 1);
    const auto place = std::find(first, end, -1);
    if (place == end) {
        report("FindIndexS0");
        return sgnalinc_data_inconsistent("POSTE", "function", "FindIndexS0",
                                          {{formatted("neqt_fant=%d", bus->neqt).c_str()}});
    }
    *place = static_cast<std::int16_t>(nulog);
    *user = {ut_sad, bus->neqt};
    // The station is changed only after a bus, a record and a place have been found; each failure
    // above returns and leaves it as it was. It takes over the equipment number of the bus.
    station_of(nulog).zd.pt_ralusgs0 = user;
    station_of(nulog).neqt = bus->neqt;
}

void update_s0_nulog_def() {
    for (const std::int16_t access : tb_bus_s0) {
        const bus_zone *bus = access == -1 ? nullptr : bus_of_access(access);
        if (bus == nullptr || bus->s0 == nullptr || bus->s0->nulog_def == -1) continue;
        const poste_tel *station = find_station(bus->s0->nulog_def);
        if (station == nullptr || station->typterm != s0_station) bus->s0->nulog_def = -1;
    }
}

namespace {

const char *lack_behind(s0_bus_answer answer) {
    switch (answer) {
        case s0_bus_no_access:
            return "No more itspyd";
        case s0_bus_no_block:
            return "No more tabeqt";
        case s0_bus_no_number:
            return "No more eqt";
        default:
            return "No more newtel";
    }
}

// False when something has run out that every further bus would need too.
bool load_bus(const s0bus_table &row) {
    const auto report = [&row](const char *key, const char *text) {
        sgnalinc_data_inconsistent(
            "S0BUS", key, text,
            {{"rack", row.cristal}, {"coupler", row.coupler}, {"position", row.position}});
    };
    const s0_bus_answer answer = cre_s0_bus(row);
    if (answer == s0_bus_created || answer == s0_bus_none_free) return true;  // the count tells of the latter
    // Missing equipment concerns this bus alone, so it is reported and the answer is still true.
    if (answer == s0_bus_no_equipment) {
        report("function", "cre_s0_bus");
        return true;
    }
    report("cause", lack_behind(answer));
    return false;
}

}  // namespace

void inis0bus() {
    std::fill(tb_bus_s0.begin(), tb_bus_s0.end(), -1);
    s0bus_table row;
    bool goes_on = true;
    const int nb_s0bus = load_rows(
        row, "S0BUS", [&] { return goes_on = load_bus(row); },
        [&] {
            sgnalinc_longjmp("S0BUS", "cristal", row.cristal,
                             {{"coupler", row.coupler}, {"position", row.position}});
        });
    // The count is compared with the limit only if loading was not cut short; otherwise load_bus
    // has already reported the cause.
    if (goes_on && nb_s0bus > currMaxS0Bus) report_inconsistent("S0BUS", nb_s0bus);
}

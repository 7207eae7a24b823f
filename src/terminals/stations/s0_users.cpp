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

    const auto first = bus->s0->users.begin(), end = first + (currMaxUsgS0_JQ - 1);
    const auto place = std::find(first, end, -1);
    if (place == end) {
        report("FindIndexS0");
        return sgnalinc_data_inconsistent("POSTE", "function", "FindIndexS0",
                                          {{formatted("neqt_fant=%d", bus->neqt).c_str()}});
    }
    *place = static_cast<std::int16_t>(nulog);
    *user = {ut_sad, bus->neqt};
    ptdopost[nulog]->zd.pt_ralusgs0 = user;
    ptdopost[nulog]->neqt = bus->neqt;
}

void update_s0_nulog_def() {
    for (const std::int16_t access : tb_bus_s0) {
        const bus_zone *bus = access == -1 ? nullptr : bus_of_access(access);
        if (bus == nullptr || bus->s0 == nullptr || bus->s0->nulog_def == -1) continue;
        const poste_tel *station = record_at(ptdopost, bus->s0->nulog_def);
        if (station == nullptr || station->typterm != s0_station) bus->s0->nulog_def = -1;
    }
}

void inis0bus() {
    std::fill(tb_bus_s0.begin(), tb_bus_s0.end(), -1);
    s0bus_table row;
    int nb_s0bus = 0;
    load_rows(
        row, "S0BUS",
        [&] {
            ++nb_s0bus;
            const s0_bus_answer answer = cre_s0_bus(row);
            if (answer == s0_bus_created || answer == s0_bus_none_free) return true;
            const bool goes_on = answer == s0_bus_no_equipment;
            const char *cause = answer == s0_bus_no_access   ? "No more itspyd"
                                : answer == s0_bus_no_block  ? "No more tabeqt"
                                : answer == s0_bus_no_number ? "No more eqt"
                                                             : "No more newtel";
            sgnalinc_data_inconsistent(
                "S0BUS", goes_on ? "function" : "cause", goes_on ? "cre_s0_bus" : cause,
                {{"rack", row.cristal}, {"coupler", row.coupler}, {"position", row.position}});
            if (!goes_on) --nb_s0bus;
            return goes_on;
        },
        [&] {
            sgnalinc_longjmp("S0BUS", "cristal", row.cristal,
                             {{"coupler", row.coupler}, {"position", row.position}});
        });
    if (nb_s0bus > currMaxS0Bus) report_inconsistent("S0BUS", nb_s0bus);
}

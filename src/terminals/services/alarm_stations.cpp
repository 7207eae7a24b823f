#include "terminals/services/alarm_stations.h"

#include <algorithm>

#include "attendant/hunt_groups.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/stations.h"
#include "terminals/station.h"
#include "terminals/stations/station_management.h"
#include "translator/number_classes.h"

bool ok_mcdu_alarm(const char *number) {
    if (*number == '\0') return true;
    std::int16_t nulog;
    if (!mcdu_loc_station(number, &nulog)) return mcdu_ope(number);
    const poste_tel *station = find_station(nulog);
    if (station == nullptr) return false;
    const zdpost_tel &zd = station->zd;
    return isAlarmStation(zd.typterm) && !zd.postmultil && !zd.emul_paging && !is_acd_agent(nulog) &&
           !isSetAssociatedJ356_IP(nulog);
}

bool is_alarm_station(int nulog) {
    return std::find(postalarm.begin(), postalarm.end(), nulog) != postalarm.end();
}

void inipostalarm() {
    std::fill(postalarm.begin(), postalarm.end(), -1);
    tabalarm_table row;
    int counted = 0;
    load_rows(
        row, "TABALARM",
        [&] {
            if (!postalarm.contains(row.alarm_id)) {
                sgnalinc_data_inconsistent("TABALARM", "bad alarm_id", row.alarm_id, -1, -1);
                return false;
            }
            ++counted;
            const std::string number = sup_blank(row.alarm_mcdu);
            if (!ok_mcdu_alarm(number.c_str()))
                sgnalinc_data_inconsistent("TABALARM", "alarm_mcdu", number, {{"alarm_id", row.alarm_id}});
            else
                mcdu_loc_station_ope(number.c_str(), &postalarm[row.alarm_id]);
            return true;
        },
        [&] { sgnalinc_longjmp("TABALARM", "alarm_id", row.alarm_id); });
    if (counted > alarms)
        sgnalinc_data_inconsistent("TABALARM", "invalid number of inst.", counted, {{"MAX_ALARM", alarms}});
}

/*
 * Loads and keeps the table of monitored stations in callConnect. callconnect empties it, reads
 * the maximum and only then the stations, because insertStation accepts no new station while the
 * maximum is 0. The table owns one allocated record for each monitored station until deleteStation
 * frees it.
 */
#include "features/calls/monitored_stations.h"

#include <algorithm>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "check/maxima.h"
#include "check/row_loop.h"
#include "check/scrambler.h"
#include "schema/cti.h"
#include "terminals/station.h"

bool callConnection::init() {
    count_ = maximum_ = 0;
    return stations_.allocate(currMaxUser);
}

bool callConnection::rightNulog(int nulog) { return find_station(nulog) != nullptr; }

bool callConnection::insertStation(int nulog, const monitorStation &station) {
    if (!rightNulog(nulog) || !stations_.contains(nulog)) return false;
    monitorStation *&record = stations_[nulog];
    // Only a new station needs room. With a maximum of 1 and station 5 monitored, inserting 5
    // again replaces its record, while 6 is refused.
    if (record == nullptr) {
        if (count_ >= maximum_) return false;
        record = newtel<monitorStation>();
        if (record == nullptr) return false;
        ++count_;
    }
    *record = station;
    return true;
}

bool callConnection::deleteStation(int nulog) {
    if (!ecouteeStation(nulog)) return false;
    freetel(stations_[nulog]);
    stations_[nulog] = nullptr;
    // resetCurrentCounter can set the count to 0 while records remain, so a deletion must not take
    // it below 0.
    count_ = std::max(count_ - 1, 0);
    return true;
}

bool callConnection::getExternalNumberStation(int nulog, BTYRQ_numunpack_TA1D *number) const {
    if (!ecouteeStation(nulog)) return false;
    *number = stations_[nulog]->external_number;
    return true;
}

bool callConnection::getItemNumberStation(int nulog, std::string *internal, std::string *external) const {
    // The internal number is read from the station's own record, so that must exist besides the
    // monitoring one. On false both strings stay untouched.
    if (!ecouteeStation(nulog) || !rightNulog(nulog)) return false;
    *internal = conv_mcdu_en_char(ptdopost[nulog]->zd.numan);
    *external = NumunpackToChar(stations_[nulog]->external_number);
    return true;
}

namespace {

void load_maximum() {
    clcnctnn_table row;
    bool first = true;
    const int rows = load_rows(row, "CLCNCTNN", [&] {
        if (row.number < 0 || row.number > currMaxUser)
            sgnalinc_data_inconsistent("CLCNCTNN", "number", row.number);
        else if (first)
            callConnect.set_maximum(row.number);
        // Also set after a bad row, so a later row never supplies the maximum; it then stays 0.
        first = false;
    });
    if (rows >= 0 && rows != 1) sgnalinc_data_inconsistent("CLCNCTNN", "Invalid Row Number", rows);
}

// The column is unscrambled as two bytes and not as a value, hence the detour through a byte
// record.
int unscrambled(std::int16_t column) {
    fixed_record bytes(sizeof column);
    bytes.put<std::int16_t>(0, column);
    decryptData(bytes.data(), sizeof column);
    return bytes.get<std::int16_t>(0);
}

void load_station(const clcnctn_table &row) {
    const int nulog = unscrambled(row.nulog);
    if (!callConnection::rightNulog(nulog)) return sgnalinc_data_inconsistent("CLCNCTN", "nulog", nulog);
    std::string number = row.number.c_str();
    decryptString(number);
    if (!callConnect.insertStation(nulog, {ToNumunpack(number.c_str())}))
        sgnalinc_data_inconsistent("CLCNCTN", "Insert Failure", nulog);
}

}  // namespace

void callconnect() {
    if (!callConnect.init()) return report_no_memory("CLCNCTNN", 0);
    load_maximum();
    clcnctn_table row;
    const int rows = load_rows(row, "CLCNCTN", [&] { load_station(row); });
    // With a maximum of 10 and 12 rows read, the report carries 2.
    if (rows > callConnect.maximum())
        sgnalinc_data_inconsistent("CLCNCTN", "Two Many Rows", rows - callConnect.maximum());
}

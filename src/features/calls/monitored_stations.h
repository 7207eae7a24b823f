// The stations to whose calls an outside application may connect, each with its number outside. These numbers
// are stored scrambled, and no report or trace shows them.
#pragma once

#include <string>

#include "base/digits.h"
#include "base/remanent_table.h"

struct monitorStation {
    BTYRQ_numunpack_TA1D external_number;
};

class callConnection {
  public:
    bool init();  // without stations, and with room for none; false when memory is exhausted
    void set_maximum(int stations) { maximum_ = stations; }
    int maximum() const { return maximum_; }
    int count() const { return count_; }
    void resetCurrentCounter() { count_ = 0; }

    static bool rightNulog(int nulog);  // there is such a station
    bool ecouteeStation(int nulog) const { return record_at(stations_, nulog) != nullptr; }

    // False for a station that does not exist, beyond the maximum, and without memory. A station that is
    // monitored already gets the new record.
    bool insertStation(int nulog, const monitorStation &station);

    // Asked by the running exchange.

    // These answer false for a station that is not monitored.
    bool deleteStation(int nulog);
    bool getExternalNumberStation(int nulog, BTYRQ_numunpack_TA1D *number) const;
    bool getItemNumberStation(int nulog, std::string *internal, std::string *external) const;

  private:
    int count_ = 0, maximum_ = 0;
    logical_table<monitorStation *, number_tag::station> stations_;
};
inline callConnection callConnect;

// Step: reads the maximum from CLCNCTNN and the stations from CLCNCTN into callConnect. Needs the stations.
void callconnect();

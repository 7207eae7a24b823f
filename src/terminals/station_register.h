// The stations that are of some kind, in the order in which they were entered. Whether a station is among
// them is known without a search, whatever their number.
#pragma once

#include <algorithm>

#include "base/remanent_table.h"
#include "check/maxima.h"

class station_register {
  public:
    bool allocate(int most) {
        most_ = most;
        count_ = 0;
        return stations_.allocate(0, std::max(most, 1) - 1) && places_.allocate(0, currMaxUser);
    }

    void clear() {
        for (int nulog : *this) places_[nulog] = 0;
        count_ = 0;
    }

    // True when the station is among them then; false when there is no room for it.
    bool insert(int nulog) {
        if (contains(nulog)) return true;
        if (count_ >= most_) return false;
        std::uint16_t &place = places_[nulog];
        stations_[count_] = static_cast<std::int16_t>(nulog);
        place = static_cast<std::uint16_t>(++count_);
        return true;
    }

    bool remove(int nulog) {  // those entered later move up
        if (!contains(nulog)) return false;
        for (int at = places_[nulog]; at < count_; ++at) {
            stations_[at - 1] = stations_[at];
            --places_[stations_[at]];
        }
        places_[nulog] = 0;
        --count_;
        return true;
    }

    // The same, but a register without stations refuses no removal.
    bool remove_unless_empty(int nulog) { return count_ == 0 || remove(nulog); }

    bool contains(int nulog) const { return places_.contains(nulog) && places_[nulog] != 0; }
    int size() const { return count_; }
    const std::int16_t *begin() const { return stations_.begin(); }
    const std::int16_t *end() const { return stations_.begin() + count_; }

  private:
    int most_ = 0, count_ = 0;
    remanent_table<std::int16_t> stations_;
    remanent_table<std::uint16_t> places_;  // of each station, from 1 on
};

// The stations that may serve a processing group, each at its position.
#pragma once

#include <cstdint>

#include "acd/dimensions.h"
#include "base/remanent_table.h"

class AttachList {
  public:
    static constexpr int last_position = acd_agents;

    explicit AttachList(int capacity = last_position) : capacity_(capacity) {}

    int count() const { return count_; }
    int operator[](int position) const { return stations_[position]; }  // -1: empty

    // Whoever has the position moves one up, and with him all up to the next empty one. False when the list
    // is full, when there is no such position, and when no empty one follows.
    bool Insert(int station, int position) {
        if (count_ >= capacity_ || !positions::contains(position)) return false;
        if (stations_[position] != nobody && !make_room(position)) return false;
        stations_[position] = static_cast<std::int16_t>(station);
        ++count_;
        return true;
    }

    int GetFirst() const;        // the first empty position, -1 when there is none
    bool IsConsecutive() const;  // the stations are at the positions 1 to count()

    // Asked by the running exchange.

    // Those behind the station move one down. False when it is not in the list.
    bool Suppress(int station);

    int GetPosition(int station) const;  // -1 when it has none

    // Makes the highest position in use below the capacity the count, if there is one.
    void UpdateNbElt();

  private:
    using positions = bounded_array<std::int16_t, 1, last_position>;
    static constexpr std::int16_t nobody = -1;

    bool make_room(int position);

    int count_ = 0, capacity_;
    positions stations_ = all_entries<positions>(nobody);
};

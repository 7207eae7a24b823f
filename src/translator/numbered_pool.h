// Records under numbers from 1 up. A released number is given again before a new one.
#pragma once

#include <deque>
#include <vector>

#include "base/crash_guard.h"

template <class T>
class numbered_pool {
  public:
    explicit numbered_pool(int most) : most_(most) {}

    // The record's number; 0 when there is no room.
    int add(const T &record) {
        if (free() == 0) return 0;
        int number = static_cast<int>(places_.size());
        if (released_.empty()) {
            places_.push_back({record, true});
        } else {
            number = released_.back();
            released_.pop_back();
            places_[number] = {record, true};
        }
        return number;
    }

    bool release(int number) {
        if (!holds(number)) return false;
        places_[number] = {};
        released_.push_back(number);
        return true;
    }

    bool holds(int number) const {
        return number > 0 && number < static_cast<int>(places_.size()) && places_[number].held;
    }

    // An empty record where the pool holds none: a released one was emptied.
    const T &operator[](int number) const {
        return places_[static_cast<std::size_t>(number) < places_.size() ? number : 0].record;
    }
    // One that the pool holds.
    T &operator[](int number) {
        if (!holds(number)) trap();
        return places_[number].record;
    }

    int last() const { return static_cast<int>(places_.size()) - 1; }
    int free() const { return most_ - last() + static_cast<int>(released_.size()); }

  private:
    struct place {
        T record{};
        bool held = false;
    };
    std::deque<place> places_{1};  // grows without leaving its former memory behind
    std::vector<int> released_;
    int most_;
};

// The global tables of the exchange: empty until allocated, zeroed, every index tested.
#pragma once

#include <cstddef>
#include <cstdint>
#include <new>
#include <type_traits>

#include "base/crash_guard.h"

template <class T>
class remanent_table {
    static_assert(std::is_trivially_destructible_v<T>, "remanent records are never destroyed");

  public:
    constexpr remanent_table() = default;

    // Records lowest..highest, all zero. False when memory is exhausted.
    bool allocate(int lowest, int highest) {
        if (highest < lowest) trap();
        first_ = new (std::nothrow) T[static_cast<std::size_t>(highest) - lowest + 1]{};
        if (first_ == nullptr) return false;
        lowest_ = lowest;
        highest_ = highest;
        return true;
    }

    T &operator[](int index) const {
        if (index < lowest_ || index > highest_) [[unlikely]]
            trap();
        return first_[index - lowest_];
    }

    int lowest() const { return lowest_; }
    int highest() const { return highest_; }

  private:
    int lowest_ = 0, highest_ = -1;
    T *first_ = nullptr;
};

// What a logical number designates, carried in its upper 16 bits.
enum class number_tag { none = 0, station = 1, trunk = 2 };

inline bool check_nulog = true;  // cleared by the word NOCNULOG

// A table indexed by logical numbers: a station's number used on the trunk table traps, and the reverse.
template <class T, number_tag own>
class logical_table {
  public:
    constexpr logical_table() = default;

    bool allocate(int highest) { return table_.allocate(0, highest); }

    T &operator[](std::int32_t nulog) const {
        const int tag = nulog >> 16;
        const bool accepted =
            tag == 0 || tag == static_cast<int>(own) || (!check_nulog && tag > 0 && tag <= 4);
        if (!accepted) [[unlikely]]
            trap();
        return table_[nulog & 0xFFFF];
    }

  private:
    remanent_table<T> table_;
};

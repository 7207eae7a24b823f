// The global tables of the exchange: empty until allocated, zeroed, every index tested.
#pragma once

#include <cstddef>
#include <cstdint>

#include "base/crash_guard.h"
#include "base/remanent_memory.h"

template <class T>
class remanent_table {
  public:
    constexpr remanent_table() = default;

    // Records lowest..highest, all zero; those of a former allocation are gone. False when memory is
    // exhausted, and the table is empty.
    bool allocate(int lowest, int highest) {
        if (highest < lowest) trap();
        freetel(first_);
        first_ = newtel<T>(static_cast<std::size_t>(highest) - lowest + 1);
        lowest_ = first_ == nullptr ? 0 : lowest;
        highest_ = first_ == nullptr ? -1 : highest;
        return first_ != nullptr;
    }

    T &operator[](int index) const {
        if (!contains(index)) [[unlikely]]
            trap();
        return first_[index - lowest_];
    }

    bool contains(int index) const { return index >= lowest_ && index <= highest_; }
    int lowest() const { return lowest_; }
    int highest() const { return highest_; }
    T *begin() const { return first_; }
    T *end() const { return first_ + (highest_ - lowest_ + 1); }

  private:
    int lowest_ = 0, highest_ = -1;
    T *first_ = nullptr;
};

// An array inside a record, its indexes tested in the same way: bounded_array<short, 1, 40> members;
template <class T, int first, int last>
struct bounded_array {
    T items[last - first + 1];

    T &operator[](int index) { return items[place(index)]; }
    const T &operator[](int index) const { return items[place(index)]; }

    static constexpr bool contains(int index) { return index >= first && index <= last; }
    static constexpr int lowest() { return first; }
    static constexpr int highest() { return last; }
    T *begin() { return items; }
    T *end() { return items + (last - first + 1); }
    const T *begin() const { return items; }
    const T *end() const { return items + (last - first + 1); }

  private:
    static int place(int index) {
        if (!contains(index)) [[unlikely]]
            trap();
        return index - first;
    }
};

// Such an array whose entries all begin with a value.
template <class Array, class Value>
constexpr Array all_entries(const Value &value) {
    Array array{};
    for (auto &entry : array.items) entry = value;
    return array;
}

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
        if (!accepts(nulog)) [[unlikely]]
            trap();
        return table_[nulog & 0xFFFF];
    }

    bool contains(std::int32_t nulog) const { return accepts(nulog) && table_.contains(nulog & 0xFFFF); }

  private:
    static bool accepts(std::int32_t nulog) {
        const int tag = nulog >> 16;
        return tag == 0 || tag == static_cast<int>(own) || (!check_nulog && tag > 0 && tag <= 4);
    }

    remanent_table<T> table_;
};

// The record that a table of pointers has under a number that may be none of its own: null when there is
// none.
template <class Table>
auto record_at(const Table &table, std::int32_t number) {
    return table.contains(number) ? table[number] : nullptr;
}

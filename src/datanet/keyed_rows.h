// A table that only the running exchange reads: the loader keeps each row as it is, under its key.
//
//   pttabsetup[3].xmt_rate
#pragma once

#include <deque>

#include "base/remanent_table.h"

template <class Table>
class keyed_rows {
  public:
    // Empty rows for these keys; false without memory. Any other key traps.
    bool allocate(int lowest, int highest) {
        rows_.clear();
        if (!by_key_.allocate(lowest, highest)) return false;
        for (Table *&row : by_key_) row = &rows_.emplace_back();
        return true;
    }

    void keep(int key, const Table &row) { (*this)[key].take_row(row.definition(), row.row_bytes()); }

    Table &operator[](int key) const { return *by_key_[key]; }
    bool contains(int key) const { return by_key_.contains(key); }
    auto begin() { return rows_.begin(); }
    auto end() { return rows_.end(); }

  private:
    std::deque<Table> rows_;
    remanent_table<Table *> by_key_;
};

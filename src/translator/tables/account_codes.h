// Project account codes: dialled before a call, they charge it to a project. Each has an instance number; an
// index in the order of the codes finds the instance of a dialled one.
#pragma once

#include <cstddef>
#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

class projectAccountCode {
  public:
    explicit projectAccountCode(int capacity);  // instances 0 to capacity

    // `new` takes remanent memory, and answers null when that is exhausted.
    static void *operator new(std::size_t size) noexcept;
    static void operator delete(void *codes);

    bool rightAllocation() const { return codes_.contains(0) && index_.contains(1); }
    int currentNumberOfCodes() const { return count_; }

    // Only the first `nbchaffair` digits of codes are compared. An instance outside the capacity traps.
    void insert(int instance, const BTYRQ_tynumaf_TA1D &code);
    void erase(int instance);

    // Whether the index has the code at one of the positions, which count from 1. `position` is where it was
    // found, or where it belongs. getIndex searches all positions.
    bool findIndex(const BTYRQ_tynumaf_TA1D &code, int min, int max, int &position) const;
    bool getIndex(const BTYRQ_tynumaf_TA1D &code, int &position) const;

    const BTYRQ_tynumaf_TA1D &getCode(int instance) const { return codes_[instance]; }
    void display() const;

    // Asked by the running exchange.
    ~projectAccountCode();  // its tables stay: they are remanent
    void insert(int instance, const char *code);
    bool getInstance(const BTYRQ_tynumaf_TA1D &code, std::int16_t &instance) const;
    int getFirstFreeInstance() const;  // from 1 on; 0 when there is none

  private:
    int instance_at(int position) const {
        return position >= 1 && position <= count_ ? index_[position] : -1;
    }
    std::int16_t *place(int position) const { return index_.begin() + (position - 1); }

    remanent_table<BTYRQ_tynumaf_TA1D> codes_;
    remanent_table<std::int16_t> index_;  // instances, by position
    int count_ = 0;
};
inline projectAccountCode *ptnumaf;

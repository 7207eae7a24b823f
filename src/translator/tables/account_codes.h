// Project account codes: dialled before a call, they charge it to a project. Each has an instance number; an
// index in the order of the codes finds the instance of a dialled one.
#pragma once

#include <cstdint>

#include "base/digits.h"
#include "base/remanent_table.h"

class projectAccountCode {
  public:
    explicit projectAccountCode(int capacity);  // instances 0 to capacity

    bool rightAllocation() const { return codes_.contains(0) && index_.contains(0); }
    int currentNumberOfCodes() const { return count_; }

    // Only the first `nbchaffair` digits of codes are compared. An instance outside the capacity traps.
    void insert(int instance, const BTYRQ_tynumaf_TA1D &code);
    void insert(int instance, const char *code);
    void erase(int instance);

    bool getInstance(const BTYRQ_tynumaf_TA1D &code, std::int16_t &instance) const;
    const BTYRQ_tynumaf_TA1D &getCode(int instance) const { return codes_[instance]; }
    int getFirstFreeInstance() const;  // from 1 on; 0 when there is none

    void display() const;

  private:
    // Where the codes equal to this one begin in the index, or would begin.
    std::int16_t *place_of(const BTYRQ_tynumaf_TA1D &code) const;
    std::int16_t *end() const { return index_.begin() + count_; }

    remanent_table<BTYRQ_tynumaf_TA1D> codes_;
    remanent_table<std::int16_t> index_;  // instances
    int count_ = 0;
};
inline projectAccountCode *ptnumaf;

// Keeps a translator to one change at a time. Lookups take no lock.
#pragma once

#include "base/kernel.h"

class change_lock {
  public:
    explicit change_lock(semaphore &changes) : held_(u_semP(&changes, 1000) == 0 ? &changes : nullptr) {}
    change_lock(const change_lock &) = delete;
    ~change_lock() {
        if (held_ != nullptr) u_semV(held_);
    }
    explicit operator bool() const { return held_ != nullptr; }  // false: a caller further out has it

  private:
    semaphore *held_;
};

// The pools from which every resource of the ATM model comes. A pool is sized once and never grows.
//
// Which index a pool gives can be seen from outside: rows of the database ask for exact ones, and fail when
// another has them. An index or range that is not the pool's is a fault of the caller's: it is printed on a
// line that begins "!!! ctx::" and the call fails. A pool without elements is merely exhausted.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

// A pool of indexes. The allocators answer -1 when there is no room.
class ctx {
  public:
    // Makes the pool anew, all free, with the capacity kept within 0 to 32,767. False without memory.
    bool init(std::int64_t capacity);
    int capacity() const { return capacity_; }
    int count() const { return used_; }

    // One element of a range, or exactly that one when `lowest` is `highest`. A range is given out in
    // rotation: what was freed comes again only when the search has passed the range's end.
    int alloc(int lowest, int highest);
    int alloc() { return alloc(0, capacity_ - 1); }

    // The first of `length` free elements in a row, the first such run from `lowest` on.
    int alloc_run(int length, int lowest, int highest);
    int alloc_run(int length) { return alloc_run(length, 0, capacity_ - 1); }

    // Freeing an element that is free changes nothing.
    void desalloc(int index);
    void desalloc(int first, int length);

    bool is_allocated(int index) const;

    // The nearest allocated element at or after an index; -1 when there is none.
    int find_first(int from) const;

    // Asked by the running exchange.
    int find_last(int from) const;  // at or before it

  protected:
    bool has(int index) const { return index >= 0 && index < capacity_; }

  private:
    bool accepts(int index, const char *operation) const;
    bool is_range(int lowest, int highest) const { return has(lowest) && has(highest) && lowest <= highest; }
    int take_first_free(int from, int highest);
    void mark(int index, bool taken);

    remanent_table<bool> taken_;
    int capacity_ = 0, used_ = 0;
    int ind_rotate_ = 0;         // where the next search of a range begins
    int lowest_maybe_free_ = 0;  // all below are taken
};

// A pool of records. A free record is as T() makes it, and so is a newly allocated one.
template <class T>
class atm_pool : public ctx {
  public:
    bool init(std::int64_t capacity) {
        if (!ctx::init(capacity)) return false;
        if (this->capacity() == 0 || records_.allocate(0, this->capacity() - 1)) return true;
        ctx::init(0);
        return false;
    }

    T &operator[](int index) const { return records_[index]; }
    T *get(int index) const { return is_allocated(index) ? &records_[index] : nullptr; }
    int index_of(const T *record) const { return static_cast<int>(record - records_.begin()); }

    // The record of what an allocator answered: null for -1.
    T *record(int allocated) const { return allocated < 0 ? nullptr : &records_[allocated]; }

    // Frees a record, or a run of them. Nothing for null.
    void release(T *first, int length = 1) {
        if (first == nullptr) return;
        const int index = index_of(first);
        desalloc(index, length);
        for (int i = 0; has(index) && has(index + length - 1) && i < length; ++i) first[i] = T();
    }

    // The index of the first allocated record from `from` on that passes the test; -1 when none does.
    template <class Test>
    int find_if(Test test, int from = 0) const {
        for (int index = from; has(index) && (index = find_first(index)) >= 0; ++index)
            if (test(records_[index])) return index;
        return -1;
    }

  private:
    remanent_table<T> records_;
};

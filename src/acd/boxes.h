// Bounded lists of boxes: small records of remanent memory, each with a key and the link to the next.
//
//   struct DirBox : Box { std::int16_t sec_dir; };
//   BasicList<DirBox> directions{30};
//   if (!directions.Insert(new_box<DirBox>(group))) ...   // no memory, or the list is full
//   for (DirBox &direction : directions) ...
//
// A box is in one list at most. A list frees no box but in DeleteAllBoxes. Nobody takes out of a list the box
// at which a walk stands.
#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <new>

#include "base/remanent_memory.h"

struct Box {
    Box *next = nullptr;
    std::int16_t key = 0;
};

// Null when memory is exhausted.
template <class B = Box>
B *new_box(int key) {
    B *box = newtel<B>();
    if (box != nullptr) box->key = static_cast<std::int16_t>(key);
    return box;
}

template <class B = Box>
class BasicList {
  public:
    static constexpr int in_front = 0, at_end = -1;

    explicit constexpr BasicList(int capacity) : capacity_(capacity) {}

    int count() const { return count_; }
    int capacity() const { return capacity_; }
    bool empty() const { return count_ == 0; }
    bool full() const { return count_ >= capacity_; }
    B *head() const { return static_cast<B *>(head_); }
    B *tail() const { return static_cast<B *>(tail_); }
    static B *after(const B *box) { return static_cast<B *>(box->next); }

    // Every insertion is false for a null box and for a full list. Any place but `in_front` is the end.
    bool Insert(B *box, int place = at_end) {
        return insert_behind(place == in_front ? nullptr : tail(), box);
    }
    // Before the first box whose key is not lower.
    bool InsertOrder(B *box) {
        return box != nullptr && insert_behind(last_before([&](B &b) { return b.key >= box->key; }), box);
    }

    // The first box with this key; the box at a position from 1. Null when there is none.
    B *Get(int key) const {
        for (B &box : *this)
            if (box.key == key) return &box;
        return nullptr;
    }
    B *GetByPosition(int position) const {
        if (position < 1 || position > count_) return nullptr;
        return &*std::next(begin(), position - 1);
    }

    // Takes out the first box that has the key or is `box`. False when there is none.
    bool Suppress(int key, const B *box) {
        return take_out([&](B &b) { return b.key == key || &b == box; });
    }
    bool Suppress(int key) { return Suppress(key, nullptr); }
    bool Suppress(const B *box) {
        return take_out([&](B &b) { return &b == box; });
    }

    void DeleteAllBoxes() {
        while (B *box = head()) {
            Suppress(box);
            freetel(box);
        }
    }

    struct iterator {
        using iterator_category = std::forward_iterator_tag;
        using value_type = B;
        using difference_type = std::ptrdiff_t;
        using pointer = B *;
        using reference = B &;

        B &operator*() const { return *box; }
        B *operator->() const { return box; }
        iterator &operator++() {
            box = after(box);
            return *this;
        }
        iterator operator++(int) {
            const iterator former = *this;
            ++*this;
            return former;
        }
        bool operator==(const iterator &) const = default;

        B *box = nullptr;
    };
    iterator begin() const { return {head()}; }
    iterator end() const { return {}; }

  protected:
    // The box before the first one that passes the test: null for the head, the tail when none passes.
    template <class Test>
    B *last_before(Test test) const {
        B *previous = nullptr;
        for (B &box : *this) {
            if (test(box)) break;
            previous = &box;
        }
        return previous;
    }

    // Behind null is in front.
    bool insert_behind(B *previous, B *box) {
        if (box == nullptr || full()) return false;
        Box *&link = previous == nullptr ? head_ : previous->next;
        box->next = link;
        link = box;
        if (box->next == nullptr) tail_ = box;
        ++count_;
        return true;
    }

  private:
    template <class Test>
    bool take_out(Test test) {
        B *previous = last_before(test);
        Box *&link = previous == nullptr ? head_ : previous->next;
        Box *box = link;
        if (box == nullptr) return false;
        link = box->next;
        box->next = nullptr;
        if (tail_ == box) tail_ = previous;
        --count_;
        return true;
    }

    int count_ = 0, capacity_;
    Box *head_ = nullptr, *tail_ = nullptr;
};

struct BoxOrder : Box {
    static constexpr std::int16_t unnumbered = -1;
    std::int16_t order = unnumbered;
};

// Boxes by their order number.
template <class B = BoxOrder>
class BasicListOrder : public BasicList<B> {
  public:
    using BasicList<B>::BasicList;

    // A box without number gets the one behind the last, a box with 0 gets 1. Whoever had the number of the
    // new box takes the next one, and so on up to the first gap.
    bool Insert(B *box) {
        if (box == nullptr || this->full()) return false;
        if (box->order == BoxOrder::unnumbered) {
            box->order = static_cast<std::int16_t>(this->empty() ? 1 : this->tail()->order + 1);
            return this->insert_behind(this->tail(), box);
        }
        B *previous = nullptr;
        if (box->order == 0)
            box->order = 1;
        else
            previous = this->last_before([&](B &b) { return b.order >= box->order; });
        this->insert_behind(previous, box);
        for (B *b = box; b->next != nullptr && this->after(b)->order == b->order; b = this->after(b))
            ++this->after(b)->order;
        return true;
    }
};

// A list with a mark that moves along it.
template <class B = Box>
class HeadFloatList : public BasicList<B> {
  public:
    using BasicList<B>::BasicList;

    // Appends. The mark is put on the first box that an empty list gets.
    bool Insert(B *box) {
        if (!BasicList<B>::Insert(box)) return false;
        if (this->count() == 1) floatHead = box;
        return true;
    }

    // Moves the mark to the next box. False when it is on the last, or on none.
    bool MoveUp() {
        if (floatHead == nullptr || floatHead == this->tail()) return false;
        floatHead = this->after(floatHead);
        return true;
    }

    B *floatHead = nullptr;
};

// The boxes that calls may use, whose number grows with the trunks. Their memory is reserved in blocks and
// not touched before a box is first taken. They go back to the pool and are never freed.
template <class B>
class box_pool {
  public:
    int count() const { return count_; }  // boxes that can be taken
    int capacity() const { return capacity_; }

    // False, and nothing is added, without memory.
    bool grow(int boxes) {
        for (; reserved_ < capacity_ + boxes; reserved_ += block::size) {
            room *rooms = newtel<room>(block::size);
            block *added = rooms == nullptr ? nullptr : newtel<block>();
            if (added == nullptr) return false;
            *added = {fresh_, 0, rooms};
            fresh_ = added;
        }
        count_ += boxes;
        capacity_ += boxes;
        return true;
    }
    // By no more than the boxes that are free.
    void shrink(int boxes) { grow(-std::min(boxes, count_)); }

    // A box as a new one is. Null when none is free.
    B *take() {
        if (count_ == 0) return nullptr;
        --count_;
        if (B *box = returned_) {
            returned_ = static_cast<B *>(box->next);
            return new (box) B{};
        }
        room &fresh = fresh_->rooms[fresh_->used++];
        if (fresh_->used == block::size) fresh_ = fresh_->next;
        return new (&fresh) B{};
    }

    // Takes back a box that is in no list. False for null, and when all boxes are there.
    bool give_back(B *box) {
        if (box == nullptr || count_ == capacity_) return false;
        box->next = returned_;
        returned_ = box;
        ++count_;
        return true;
    }

  private:
    struct room {
        alignas(B) unsigned char bytes[sizeof(B)];
    };
    struct block {
        static constexpr int size = 1 << 17;  // so many that their memory is mapped, not zeroed beforehand
        block *next;
        int used;
        room *rooms;
    };

    int count_ = 0, capacity_ = 0, reserved_ = 0;
    block *fresh_ = nullptr;  // those with rooms that no box has had
    B *returned_ = nullptr;
};

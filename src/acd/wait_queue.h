// Queues of waiting calls. A queue has no memory of its own: each call has in its own record the link to the
// next, so that it waits in one queue of a kind at most. A call is a number; -1 is none.
#pragma once

#include <cstdint>

// What the calls of a queue are, and where their links stand.
enum TypMethod : std::uint8_t {
    linked_for_group = 0,         // equipment numbers; the first link of the caller record
    linked_by_trunk = 1,          // equipment numbers of trunks; the link in ptddyjon
    linked_for_pilot = 2,         // equipment numbers; the second link of the caller record
    linked_by_virtual_trunk = 3,  // indexes of pt_tabVirtualTrunk
    linked_for_ccdn = 4,  // equipment numbers of trunks; their caller record of networked distribution
};

class WaitQueue {
  public:
    static constexpr int at_end = -1;
    static constexpr int usual_capacity = 512;

    // A record that has its queue by value makes it with `{capacity, method}`; one that points to it assigns
    // such a value to what newtel gave.
    constexpr WaitQueue() = default;
    constexpr WaitQueue(int capacity, TypMethod method) : capacity_(capacity), method_(method) {}

    int count() const { return count_; }
    int capacity() const { return capacity_; }
    bool empty() const { return head_ == -1; }
    int head() const { return head_; }
    int tail() const { return tail_; }

    // The link of a call. Traps for a call without the record that holds it.
    std::int32_t &Next(int call) const;

    // The call becomes the one at `position`, 0 and 1 being the head; at a position that the queue does not
    // have, the last. False when the queue is full.
    bool InsertCall(int call, int position = at_end);

    int operator[](int position) const;  // from 1; -1 when there is none or the chain is broken before it

    // Asked by the running exchange.

    // False when the call is not in the queue. A queue of networked distribution that is found broken on the
    // way is emptied.
    bool SuppressCall(int call);
    bool ExtractHeadCall(int *call);
    void SuppressAllCalls();

    int GetCallPosition(int call) const;  // 0 when it is not in the queue

    // Of a queue of virtual trunks: the first that stands for a trunk of another node, -1 when none does.
    int ACD_RemoteTrunkInVirtualWQ(int trunk, int node) const;

  private:
    void Link(int call, int position);
    bool Unlink(int call);
    bool Unlink_NEW(int call);
    void cut_out(int previous, int call);
    void PrintBadList(int current, int next, int steps) const;

    int count_ = 0, capacity_ = 0;
    std::int32_t head_ = -1, tail_ = -1;
    TypMethod method_ = linked_for_group;
};

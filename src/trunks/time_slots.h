// A time slot (IT) of a digital access, the table of those of one access, and how they are counted.
#pragma once

#include <cstdint>

// The calls that a trunk is kept for. A row may give another value: its trunk is kept for none.
enum slot_direction : std::uint8_t { both_way = 0, outgoing_only = 1, incoming_only = 2, no_direction = 255 };

// What a call has taken a time slot for.
enum slot_use : std::uint8_t { slot_unused, slot_at_64, slot_at_n64, slot_for_data };

// One time slot. It stays busy until a trunk is made on it.
struct struct_ocupjonc {
    std::int16_t nulog = -1;  // its trunk
    std::uint8_t direction = no_direction;
    bool transparent = false;  // of quality q0; the others have 64 kbit/s, quality q1
    bool excluded = false;     // carries a fictive trunk, and is left out of every count
    bool busy = true;

    // The call on it.
    slot_use use = slot_unused;
    bool outgoing = false, with_priority = false;
    std::uint8_t priority = 0;
    std::int32_t call = -1;
    std::int32_t neqt_ptdemi = -1;  // equipment of the half call

    bool has_trunk() const { return nulog != -1; }
    bool is_counted() const { return has_trunk() && !excluded; }
};

// The time slots of one interface, from index 0 on. A group without accesses has one for every trunk that the
// exchange may have, and uses a few: slots are made page by page when they are first written. Copies share
// their slots.
class slot_table {
  public:
    // Both answer false without memory.
    bool reserve(int count);   // makes no slot yet
    bool allocate(int count);  // makes them all

    int size() const { return size_; }
    const struct_ocupjonc &operator[](int index) const;  // a slot that was never made reads as a new one
    struct_ocupjonc *make(int index);                    // null without memory
    void reset();                                        // all are as new

    bool operator==(const slot_table &) const = default;

  private:
    static constexpr int page_size = 128;
    struct_ocupjonc **pages_ = nullptr;
    int size_ = 0;
};

// Numbers of time slots by direction.
struct slot_counts {
    std::int16_t outgoing = 0, mixed = 0, incoming = 0;

    int total() const { return outgoing + mixed + incoming; }
    bool operator==(const slot_counts &) const = default;
};
struct slots_by_quality {
    slot_counts q0, q1;

    bool operator==(const slots_by_quality &) const = default;
};

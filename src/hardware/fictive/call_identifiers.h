// Identifiers under which an application names equipment numbers to the network. Each application has a range
// of them.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

class c_ktxa_call_id {
  public:
    static constexpr int none = -1;
    static constexpr int trace_switch = 0;  // in `debug`

    void init() { entries_ = all_entries<identifiers>(none); }

    // Asked by the running exchange.

    void init(int appli);

    // The identifier of an equipment number with its flag, a new one when it has none. `second` leaves the
    // first free one for others. When the range is full it is emptied first.
    int get_call_id(int neqt, int appli, std::uint8_t flag, bool second);
    int search_neqt(int key, int appli) const;
    void free_call_id(int id);
    void free_neqt(int neqt, int appli);
    int get_neqt(int id) const;    // of the first application without its flag
    int get_neqphe(int id) const;  // with its flag

    // An identifier goes over to another equipment number; it, or none when nothing changes.
    int change_neqt(int from, int to, int appli, std::uint8_t from_flag, std::uint8_t to_flag);
    bool change_neqt(int id, int from_id);  // an equipment number to another identifier

    // Print the identifiers in use while the module's switch in `debug` is on. The second prints those of all
    // applications too, under the number of one that exists.
    void dump() const;
    void dump(int appli) const;

  private:
    using identifiers = bounded_array<std::int32_t, 0, 766>;
    identifiers entries_ = all_entries<identifiers>(none);
};
inline c_ktxa_call_id *tab_ktxa_call_id;  // null until the last steps of the check

/*
 * Answers questions about consoles from their records in tabopc and sets how they ring. The first
 * three queries go through existing(), which insists on a console; the last two functions accept a
 * number without one.
 */
#include "attendant/attendants.h"

#include <algorithm>

#include "base/incidents.h"

namespace {

const att_console &existing(int console) {
    if (ope_existe_localement(console)) return *tabopc[console];
    sgnalinc(3, incident_no_console, console, -1, -1);
    __CHECK__();
}

}  // namespace

int get_ope_neqt(int console) { return existing(console).neqt; }

bool is_ope_with_qdw(int console) { return existing(console).with_qdw; }

bool exist_call_on_bouton(int console, int key) {
    const key_record *record = existing(console).keys[key];
    // A null record is a key that takes no calls, so none can wait on it.
    return record != nullptr &&
           std::ranges::any_of(record->call_counters, [](int calls) { return calls != 0; });
}

void set_att_ringing(int console, int ring_delay) {
    // Indexed by the delay: 0 gives {0, 1}, 2 gives {1, 0}.
    constexpr bounded_array<std::array<std::uint8_t, 2>, 0, 3> ringing{{{0, 1}, {0, 0}, {1, 0}, {1, 1}}};
    if (ope_existe_localement(console) && ringing.contains(ring_delay))
        tabopc[console]->ringing = ringing[ring_delay];
}

bool isFreeStateJ356_IP(int console) {
    constexpr int first_busy_state = 2;
    return ope_existe_localement(console) && tabopc[console]->state < first_busy_state;
}

/*
 * Maps equipment numbers with a flag to identifiers, using one flat table in which each
 * application owns a stretch. Lookups are linear searches for a key within that stretch, and a
 * search for none finds the first free identifier. An unknown application gets an empty stretch,
 * so its loops do nothing.
 */
#include "hardware/fictive/call_identifiers.h"

#include "base/trace.h"
#include "check/switches.h"

namespace {

// The stretches are 0 to 254, 256 to 510 and 512 to 766; 255 and 511 belong to no application.
constexpr int applications = 3, range_step = 256, range_size = 255;

struct id_range {
    int first = 0, end = 0;
};
id_range range_of(int appli) {
    if (appli < 0 || appli >= applications) return {};
    return {appli * range_step, appli * range_step + range_size};
}

// A key is an equipment number with a flag in its highest byte.
constexpr int neqt_bits = 24, neqt_mask = (1 << neqt_bits) - 1;
// Number 5 with flag 2 becomes 5 | 2 << 24. The number -1 stays none whatever the flag, so it
// cannot become a valid key.
int key_of(int neqt, std::uint8_t flag) { return neqt == -1 ? -1 : (neqt & neqt_mask) | flag << neqt_bits; }

}  // namespace

void c_ktxa_call_id::init(int appli) {
    for (auto [id, end] = range_of(appli); id < end; ++id) entries_[id] = none;
}

int c_ktxa_call_id::search_neqt(int key, int appli) const {
    for (auto [id, end] = range_of(appli); id < end; ++id)
        if (entries_[id] == key) return id;
    return none;
}

int c_ktxa_call_id::get_call_id(int neqt, int appli, std::uint8_t flag, bool second) {
    const int key = key_of(neqt, flag);
    const id_range range = range_of(appli);
    if (key == none || range.end == 0) return none;
    if (const int known = search_neqt(key, appli); known != none) return known;
    int id = search_neqt(none, appli);
    // Passes over the first free identifier and goes on to the next free one.
    if (second && id != none) do
            ++id;
        while (id < range.end && entries_[id] != none);
    // With `second` the range also counts as full when only one identifier is free. Emptying it
    // drops the identifiers of all other numbers of this application.
    if (id == none || id == range.end) {
        init(appli);
        id = range.first;
    }
    entries_[id] = key;
    return id;
}

void c_ktxa_call_id::free_call_id(int id) {
    if (entries_.contains(id)) entries_[id] = none;
}

void c_ktxa_call_id::free_neqt(int neqt, int appli) {
    // Takes a whole key, flag included. One that is not found gives none, which free_call_id
    // ignores.
    if (neqt != none) free_call_id(search_neqt(neqt, appli));
}

int c_ktxa_call_id::get_neqphe(int id) const { return entries_.contains(id) ? entries_[id] : none; }

int c_ktxa_call_id::get_neqt(int id) const {
    const int key = get_neqphe(id);
    // Only identifiers below 256 lose the flag; the other applications get the key as it stands.
    return key == none || id >= range_step ? key : key & neqt_mask;
}

int c_ktxa_call_id::change_neqt(int from, int to, int appli, std::uint8_t from_flag, std::uint8_t to_flag) {
    const int old_key = key_of(from, from_flag), new_key = key_of(to, to_flag);
    if (old_key == none || new_key == none || old_key == new_key) return none;
    const int id = search_neqt(old_key, appli);
    if (id == none) return none;
    // Must come before the key is written, or the search could find and clear the identifier just
    // changed. Afterwards the new key stands only once in the range.
    free_neqt(new_key, appli);
    entries_[id] = new_key;
    return id;
}

bool c_ktxa_call_id::change_neqt(int id, int from_id) {
    if (!entries_.contains(id) || id == from_id || get_neqphe(from_id) == none) return false;
    // Whatever the target identifier held before is overwritten.
    entries_[id] = entries_[from_id];
    entries_[from_id] = none;
    return true;
}

void c_ktxa_call_id::dump() const {
    if (!debug[trace_switch]) return;
    moni_trace("DUMP tab_call_id ALL");
    for (int id = 0; id <= entries_.highest(); ++id)
        if (entries_[id] != none) moni_trace("DUMP tab_call_id CALL_ID %d  NEQT %d", id, entries_[id]);
}

void c_ktxa_call_id::dump(int appli) const {
    if (!debug[trace_switch] || range_of(appli).end == 0) return;
    moni_trace("DUMP tab_call_id APPLI %d", appli);
    for (int id = 0; id <= entries_.highest(); ++id)
        if (entries_[id] != none)
            moni_trace("DUMP tab_call_id CALL_ID %d APPLI %d NEQT %d", id, appli, entries_[id]);
}

/*
 * Computes three default maps between numbering bytes and internal kinds at compile time and
 * overlays them with table rows at load time. Each loader first restores its defaults, so rows of
 * an earlier load do not linger. It then checks the row's range and passes the entry to change,
 * which writes and announces only a real difference.
 */
#include "datanet/number_kinds.h"

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/numbering.h"

namespace {

template <class Map, class Rule>
constexpr Map map_by(Rule rule) {
    Map map{};
    for (int index = 0; index <= Map::highest(); ++index) map.items[index] = byte(rule(index));
    return map;
}

constexpr auto default_kinds = map_by<decltype(NPI_TON_IValue)>(default_number_kind);
// The two maps are not inverses: byte 19 has plan 3 and so gives kind 1, but kind 1 gives byte 3.
constexpr auto default_bytes = map_by<by_number_kind>([](int kind) { return number_kinds[kind].b3_val; });
constexpr auto default_public = map_by<by_number_kind>(is_public_by_default);

// The incident carries two words of 16 bits.
void change(std::uint8_t &entry, int value, incident_code announcement, int first_word, int second_word) {
    if (entry == value) return;
    entry = byte(value);
    t_infos_inc words;
    words.bytes[0] = byte(first_word);
    words.bytes[2] = byte(second_word);
    sgnalinc(2, announcement, words);
}

// Both values must be in range, because one is the index and the other is stored for later
// lookups.
bool is_pair(int b3_val, int kind) { return default_kinds.contains(b3_val) && default_bytes.contains(kind); }

}  // namespace

constinit bounded_array<std::uint8_t, 0, numbering_bytes - 1> NPI_TON_IValue = default_kinds;
constinit by_number_kind NPI_TON_RealValue = default_bytes;
constinit by_number_kind NPI_TON_PMap = default_public;

void ini_b3pub() {
    NPI_TON_PMap = default_public;
    b3pub_table row;
    load_rows(row, "B3PUB", [&] {
        if (!NPI_TON_PMap.contains(row.b3_intern))
            return sgnalinc_data_inconsistent("B3PUB", "b3int", row.b3_intern);
        const bool is_public = row.b3_public != 0;
        // The new value is the first word and the kind the second; the other two tables put the
        // index first.
        change(NPI_TON_PMap[row.b3_intern], is_public, incident_b3_public_changed, is_public, row.b3_intern);
    });
}

void ini_b3map() {
    NPI_TON_IValue = default_kinds;
    b3map_table row;
    load_rows(row, "B3MAP", [&] {
        if (!is_pair(row.b3_val, row.internal))
            return sgnalinc_data_inconsistent("B3MAP", "b3val", row.b3_val);
        change(NPI_TON_IValue[row.b3_val], row.internal, incident_b3_to_internal_changed, row.b3_val,
               row.internal);
    });
}

void ini_b3mapi() {
    NPI_TON_RealValue = default_bytes;
    b3mapi_table row;
    load_rows(row, "B3MAPI", [&] {
        if (!is_pair(row.b3_val, row.internal))
            return sgnalinc_data_inconsistent("B3MAPI", "b3val", row.b3_val, {{"internal", row.internal}});
        change(NPI_TON_RealValue[row.internal], row.b3_val, incident_internal_to_b3_changed, row.internal,
               row.b3_val);
    });
}

void ini_b3data() {
    ini_b3pub();
    ini_b3map();
    ini_b3mapi();
}

/*
 * Turns the category records of a country's factory file into rows of CATACC or CATPUB. For access
 * types the records are laid over a full grid that is inserted whole; for areas only the
 * combinations with a mode other than zero become rows. Both readers gather all records before
 * they insert, so the rows come in a fixed order whatever the order in the file. Records out of
 * range are dropped silently.
 */
#include "forge/defaults/factory_categories.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <set>
#include <tuple>

#include "forge/factory_files.h"
#include "schema/access_rights.h"

namespace {

constexpr int categories = 32;

// Access types 0 to 20 and 1000 to 1002, in the order of their rows.
constexpr int first_value_type = 1000, rights = 21, types = rights + 3, unlimited_type = 1002;
// Closes the gap between the two ranges of types: 1001 gets slot 1001 - 1000 + 21 = 22, and
// type_of_slot turns 22 back into 1001. Check a type with is_access_type first, since 500 would
// give slot -479.
constexpr int slot_of_type(int type) { return type < rights ? type : type - first_value_type + rights; }
constexpr int type_of_slot(int slot) { return slot < rights ? slot : slot - rights + first_value_type; }
constexpr bool is_access_type(int type) {
    return (type >= 0 && type < rights) || (type >= first_value_type && type <= unlimited_type);
}

std::array<int, 4> modes_of(const category_record &record) {
    return {record.night, record.day, record.reserve_1, record.reserve_2};
}

// A value that changes when cut to 16 bits is refused: 70000 would turn into 4464.
bool fits_column(int value) { return value == static_cast<std::int16_t>(value); }

}  // namespace

bool read_catacc_factory_file(int country, int &error) {
    // Types that the file doesn't name still get a row, with zeros, or with -1 for type 1002.
    std::array<std::array<std::array<int, 4>, types>, categories> values{};
    for (auto &category : values) category[slot_of_type(unlimited_type)].fill(-1);
    error = 0;
    const bool given = read_category_file(country, factory_kind::ACC, [&](const category_record &record) {
        const std::array<int, 4> modes = modes_of(record);
        if (record.category < categories && is_access_type(record.entry) &&
            std::all_of(modes.begin(), modes.end(), fits_column))
            values[record.category][slot_of_type(record.entry)] = modes;
    });
    if (!given) return false;

    public_access_category_table row;
    // After a failure the inner condition stops the later categories too, so `error` keeps the
    // first code.
    for (int category = 0; category < categories; ++category)
        for (int slot = 0; slot < types && error == 0; ++slot) {
            const std::array<int, 4> &modes = values[category][slot];
            row.id = category;
            row.type = type_of_slot(slot);
            row.night = modes[0];
            row.day = modes[1];
            row.mode1 = modes[2];
            row.mode2 = modes[3];
            error = row.insert_row();
        }
    return true;
}

bool read_catpub_factory_file(int country, int &error) {
    constexpr int areas = 64;
    std::set<std::tuple<int, int, int>> allowed;  // category, area, mode; a file may name one several times
    error = 0;
    const bool given = read_category_file(country, factory_kind::PUB, [&](const category_record &record) {
        if (record.category >= categories || record.entry < 1 || record.entry > areas) return;
        const std::array<int, 4> modes = modes_of(record);
        // A record yields up to four rows, one for each mode that isn't zero.
        for (int mode = 0; mode < 4; ++mode)
            if (modes[mode] != 0) allowed.emplace(record.category, record.entry, mode);
    });
    if (!given) return false;

    access_category_table row("CATPUB");
    for (const auto &[category, area, mode] : allowed) {
        row.id = category;
        row.type = area;
        row.mode = mode;
        if (error = row.insert_row(); error != 0) break;
    }
    return true;
}

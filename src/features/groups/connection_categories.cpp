/*
 * Keeps the segments of connection categories in two forms: tab_cnxclu, indexed by category, and
 * tab_triclu, the category numbers sorted by incoming segment. ini_cnxclu fills the first from
 * CNXCLU and then derives the second, so that a lookup by segment is a binary search. The sort key
 * is read through tab_cnxclu, so whoever changes an incoming segment has to put the category in
 * its new place too, as retri_clu does. The last functions turn a segment into the text form of
 * the management and back.
 */
#include "features/groups/connection_categories.h"

#include <algorithm>
#include <charconv>
#include <utility>
#include <vector>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "check/system_options.h"
#include "schema/access_rights.h"

namespace {

constexpr int option_default_category = 0;

std::vector<std::int16_t> tab_triclu;  // the categories with an incoming segment, in its order

cl_clu incoming_segment(std::int16_t category) { return tab_cnxclu[category].incoming; }

void tri_clu(int categories) {
    tab_triclu.clear();
    for (int category = 0; category < categories; ++category)
        if (tab_cnxclu[category].incoming.clu_valid())
            tab_triclu.push_back(static_cast<std::int16_t>(category));
    // The numbers were entered in rising order and the sort is stable, so among categories with
    // the same segment the lowest stands first.
    std::ranges::stable_sort(tab_triclu, {}, incoming_segment);
}

}  // namespace

void ini_cnxclu() {
    constexpr int without_category = 256;  // its row
    const int categories = std::max<int>(systemOption[option_connection_categories], 0);
    // With 32 categories an option of 32 gives 31; without categories the result is -1.
    default_cnxclu =
        static_cast<std::int16_t>(std::min<int>(systemOption[option_default_category], categories - 1));
    // The upper bound is included, so 32 categories give entries 0 to 32, and the last one takes
    // row 256.
    if (!tab_cnxclu.allocate(0, categories)) return report_no_memory("CNXCLU");

    cnxclu_table row;
    load_rows(row, loaded_table::with_info("CNXCLU", -1), [&] {
        const auto segment = [](int identifier, int value) { return cl_clu{byte(identifier), value}; };
        const int category = row.catcon_id;
        if (category >= 0 && category < categories)
            tab_cnxclu[category] = {segment(row.seg_depid, row.seg_depval),
                                    segment(row.seg_arrid, row.seg_arrval)};
        else if (category == without_category)
            tab_cnxclu[categories].outgoing = segment(row.seg_depid, row.seg_depval);
    });
    tri_clu(categories);
}

bool clu_arrivee_existant(const cl_clu &segment, std::int16_t *category) {
    // The search gives the first segment that is not lower, which may be a different one or the
    // end; hence the comparison below.
    const auto found = std::ranges::lower_bound(tab_triclu, segment, {}, incoming_segment);
    const bool exists =
        segment.clu_valid() && found != tab_triclu.end() && incoming_segment(*found) == segment;
    *category = exists ? *found : std::int16_t{-1};
    return exists;
}

void retri_clu(int category, const cl_clu &segment) {
    // Stops before anything has changed.
    if (category == tab_cnxclu.highest()) trap();  // the entry of calls without a category
    tab_cnxclu[category].incoming = segment;
    // Must precede the search: with its new segment at its old place the category would leave the
    // list unsorted.
    std::erase(tab_triclu, category);
    if (segment.clu_valid())
        tab_triclu.insert(std::ranges::lower_bound(tab_triclu, segment, {}, incoming_segment),
                          static_cast<std::int16_t>(category));
}

std::string decomposer_valeur(const cl_clu &segment) { return std::to_string(segment.value); }

bool composer_valeur(cl_clu *segment, std::string_view text) {
    std::int32_t value = 0;
    const char *end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, value);
    // "5x" leaves a rest and an empty text gives an error, so both are refused before the value is
    // written.
    if (error != std::errc() || rest != end) return false;
    segment->value = value;
    return true;
}

void BDGetClu(mao_attr_segment_clu *managed, const cl_clu &segment) {
    *managed = {segment.identifier, decomposer_valeur(segment)};
}

void BDSetClu(cl_clu *segment, const mao_attr_segment_clu &managed) {
    cl_clu wanted{byte(managed.identifier)};
    // The range is checked on the full number, because 258 does not fit in a byte.
    const bool valid = std::in_range<std::uint8_t>(managed.identifier) && wanted.clu_valid() &&
                       composer_valeur(&wanted, managed.value);
    *segment = valid ? wanted : cl_clu{};
}

/*
 * Turns each line of the inter-crystal mapping file into two entries of a crystal_map, one for
 * each direction, and prints a map back in the same form. read_line reads both sides, completes
 * the second from the first, and enters the pair when the widths agree. Loading writes just the
 * entries that the lines name, so ini_atm_icr clears the global map before it loads.
 * checkVpiVciRange later compares links with that map.
 */
#include "datanet/atm_files/crystal_map.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>

#include "base/fixed_file.h"
#include "base/incidents.h"
#include "base/text.h"
#include "base/text_file.h"
#include "check/row_guard.h"
#include "check/switches.h"

crystal_map atm_inter_cr_vp_vc_map;

namespace {

// The bar is listed as a keyword so that read_line can take it like a word.
constexpr std::string_view keywords[] = {"CR", "VP", "VC", "|"};

// The examples are commented out, so a file made from this text reserves nothing until someone
// edits it.
constexpr char explanation[] =
    "#\n"
    "# ATM configuration parameters to define Inter-Crystal VP/VC mapping\n"
    "#\n"
    "\n"
    "# An example of syntax is given below:\n"
    "#\n"
    "# Mapp the entire VP 0 to VP 0 to reach CR 1\n"
    "#CR=0, VP=0\t\t\t| CR = 1\n"
    "#\n"
    "# Mapp the entire VP 1 to VP 0 to reach CR 2\n"
    "#CR=0, VP=1 \t\t\t| CR = 2, VP = 0\n"
    "#\n"
    "# Mapp VC 32 to 100 in VP 2 to the same range in VP 0 to reach CR 3\n"
    "#CR = 0, VP = 2, VC = 32 .. 100\t| CR = 3, VP = 0\n"
    "#\n"
    "# Mapp VC 101 to 200 in VP 2 to VC 32 to 121 in VP 0 to reach CR 4\n"
    "#CR = 0, VP = 2, VC = 101 .. 200\t| CR=4, VP=0, VC = 32 ..\n"
    "#\n"
    "# End of example.\n"
    "\n";

struct side {
    std::int64_t crystal = 0;
    atm_range vp, vc;

    // Keeps the low 16 bits of each bound, the width of the map's fields.
    vp_vc_range reserved() const {
        const auto word = [](std::int64_t value) { return static_cast<std::uint16_t>(value); };
        return {word(vp.low), word(vp.high), word(vc.low), word(vc.high)};
    }
};

// Completes an open range of the second side. False, reported, for one of another width.
bool fit(atm_range &second, const atm_range &first, const char *name, int line) {
    // The width is the last number less the first: 101 .. 200 has width 99, so an open "32 .."
    // becomes 32 .. 131.
    if (second.high == not_given) second.high = second.low + first.width();
    if (second.width() == first.width()) return true;
    const auto shown = [](const atm_range &range) {
        return "[" + std::to_string(range.low) + " .. " + std::to_string(range.high) + "]";
    };
    std::fprintf(stderr, "Incompatible %s ranges at line %d\n%s: %s --> %s\n", name, line, name,
                 shown(first).c_str(), shown(second).c_str());
    return false;
}

bool read_line(atm_keyword_scanner &file, crystal_map &map) {
    side first, second;
    if (!file.take_assignment("CR", first.crystal) || !file.take_channels(first.vp, first.vc) ||
        !file.take("|") || !file.take_assignment("CR", second.crystal))
        return false;
    // A second side without VP takes over the paths, and through the test below also the circuits:
    // "CR=0, VP=1 | CR=2" reserves VP 1 on both sides.
    if (!file.comes_next("VP"))
        second.vp = first.vp;
    else if (!file.take_channels(second.vp, second.vc))
        return false;
    if (second.vc.low == not_given) second.vc = first.vc;

    // Kept in a variable so that the circuits are checked even when the paths do not fit; both
    // faults are then reported.
    const bool paths_fit = fit(second.vp, first.vp, "VP", file.line());
    if (fit(second.vc, first.vc, "VC", file.line()) && paths_fit) {
        const int a = static_cast<int>(first.crystal), b = static_cast<int>(second.crystal);
        // A later line for the same two crystals replaces an earlier one. A crystal that the map
        // has not is left to guard_row in atmIcrLoad.
        map[a][b] = first.reserved();
        map[b][a] = second.reserved();
    }
    // True also for widths that differ, because false means a syntax error and ends the file.
    return true;
}

// A single path is written without "..": VP 0 with circuits 32 to 100 gives "VP=0 VC=32 .. 100".
// Without circuits the text ends after the path.
std::string side_text(int crystal, const vp_vc_range &range) {
    std::string text = formatted("CR=%d VP=%d ", crystal, range.vp_min);
    if (range.vp_max != range.vp_min) text += formatted(".. %d ", range.vp_max);
    if (range.vc_min == not_given) return text;
    text += formatted("VC=%d .. ", range.vc_min);
    return range.vc_max == not_given ? text : text + formatted("%d ", range.vc_max);
}

}  // namespace

void atmIcrInitDefault(crystal_map &map) {
    for (auto &from_crystal : map) std::ranges::fill(from_crystal, vp_vc_range{});
}

int atmIcrLoad(const std::string &path, crystal_map &map) {
    const std::optional<std::string> content = read_text_file(path);
    // errno still belongs to read_text_file here, so nothing may be called between the two.
    if (!content && errno == ENOENT) return create_file(path, explanation) == 0 ? 0 : -1;
    if (!content) {
        report_file_error("ATM_Icr.cfg", errno, file_operation::open);
        return -1;
    }
    atm_keyword_scanner file(*content, keywords);
    const auto report_crystal = [&] { std::fprintf(stderr, "Bad CRystal value at line %d\n", file.line()); };
    while (!file.at_end())
        if (!guard_row([&] { return read_line(file, map); }, report_crystal)) {
            file.report_syntax_error();
            return -1;
        }
    return 0;
}

std::string atmIcrPrint(const crystal_map &map) {
    std::string text = "##\n## ATM Inter-Crystal VP/VC mapping\n##\n";
    // b starts above a, so each pair is printed once, with the lower crystal first and the other
    // direction taken from map[b][a].
    for (int a = 0; map.contains(a); ++a)
        for (int b = a + 1; map.contains(b); ++b)
            if (map[a][b].vp_min != not_given)
                text += side_text(a, map[a][b]) + "\t| " + side_text(b, map[b][a]) + "\n";
    return text + "## End of configuration\n";
}

void ini_atm_icr() {
    atmIcrInitDefault(atm_inter_cr_vp_vc_map);
    atmIcrLoad("ATM_Icr.cfg", atm_inter_cr_vp_vc_map);
    if (trace) std::fputs(atmIcrPrint(atm_inter_cr_vp_vc_map).c_str(), stdout);
}

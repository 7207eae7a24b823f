/*
 * Reads the PARA_MAO lines of a text file into an array by number, and writes changed values back
 * into the same lines. Both directions use parse to tell parameter lines from the others, so what
 * reading ignores, writing preserves. Writing builds the whole new content in memory before
 * replace_file puts it in place.
 */
#include "check/hardware_parameters.h"

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <sstream>
#include <string>

#include "base/fixed_file.h"
#include "base/text_file.h"

const bounded_array<const char *, 1, 24> string_para_mao{{
    "Remanent size (Kb)",
    "Number of stations",
    "Number of trunks",
    "Number of half-contexts",
    "Stand-alone",
    "Number of BLF",
    "Phone-book (x 2000)",
    "QDW",
    "BLF",
    "W148",
    "W143",
    "W366",
    "Hotel accesses",
    "ACD supervisor accesses",
    "Multi-site CCS accesses",
    "Nb of set display languages",
    "Nb S0 Buses",
    "Nb fictive clients",
    "Nb ACT",
    "Param 20",
    "Number of Nice Monitoring",
    "Number of Casual Conferences",
    "CPU memory",
    "Large equipement capacity",
}};

namespace {

struct parameter_line {
    int number = 0, value = 0;
};

// False for any other line.
bool parse(const std::string &line, parameter_line &found) {
    std::istringstream words(line);
    std::string first;
    // Words after the value do not matter. The name must match whole, so PARA_MAOX fails, and a
    // number outside 1 to 24 must fail here because callers use it as an index.
    return words >> first >> found.number >> found.value && first == "PARA_MAO" &&
           hardware_parameters::contains(found.number);
}

std::string line_of(int number, int value) {
    return "PARA_MAO " + std::to_string(number) + '\t' + std::to_string(value) + '\n';
}

}  // namespace

void read_para_mao(hardware_parameters &parameters, const std::string &path) {
    // Comes first, so that a missing file leaves all parameters absent and no former value
    // survives.
    std::fill(parameters.begin(), parameters.end(), absent);
    std::istringstream file = text_or_empty(path);
    parameter_line found;
    for (std::string line; std::getline(file, line);)
        if (parse(line, found)) parameters[found.number] = found.value;
}

void write_para_mao(const hardware_parameters &parameters, const std::string &path) {
    const std::optional<std::string> former = read_text_file(path);
    // A missing file is the normal case of a new one. After any other error the content is
    // unknown, and replacing the file would lose its lines.
    const bool unreadable = !former && errno != ENOENT;
    std::istringstream file(former.value_or(""));
    std::string content;
    parameter_line found;
    for (std::string line; std::getline(file, line);) {
        // A line with the right value is kept to the letter; a changed one loses whatever followed
        // its value.
        if (parse(line, found) && found.value != parameters[found.number])
            content += line_of(found.number, parameters[found.number]);
        else
            content += line + '\n';
    }
    // Only for a file without lines: one that holds just a comment gets no parameters added.
    if (content.empty())
        for (int number = parameters.lowest(); number <= parameters.highest(); ++number)
            content += line_of(number, parameters[number]);
    if (unreadable || replace_file(path, content) != 0)
        std::printf(former ? "Problem in updating file %s\n" : "Error opening file %s\n", path.c_str());
}

/*
 * Builds one map of incident treatments from four text files that are read one after another. Each
 * reader only picks the incident lines out of its file; treat decides whether a number is valid
 * and how a treatment joins one that is already known. The order of the files therefore matters:
 * the first two only add incidents, while the managers' files also change known ones. A file that
 * can't be read doesn't stop the others.
 */
#include "forge/defaults/incident_files.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <limits>
#include <sstream>
#include <string>
#include <string_view>

#include "base/text_file.h"

namespace {

constexpr int highest_incident = std::numeric_limits<std::int16_t>::max();
// The sections of dxo.txt give the actions 0 to 3, so 4 stands for an incident that none of them
// names.
constexpr int no_dxo_action = 4;
enum alarm_action { set_relay, reset_relay, no_relay };

using treatments = std::map<int, incident_treatment>;

void skip_blanks(std::string_view &text) {
    // A text of nothing but blanks gives npos here, and the minimum then removes all of it.
    text.remove_prefix(std::min(text.find_first_not_of(" \t\r\v\f"), text.size()));
}

// Takes the number at the beginning of the text: 0 when there is none, one above the highest incident when it
// is too large.
int take_number(std::string_view &text) {
    int number = 0;
    const char *end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    text.remove_prefix(rest - text.data());
    // On overflow from_chars leaves the number at 0, so the case needs its own result. 32768 is
    // refused by treat, and as the end of a range it is cut to 32767. A negative number ends as 0
    // through the clamp.
    if (error == std::errc::result_out_of_range) return highest_incident + 1;
    return std::clamp(number, 0, highest_incident + 1);
}

void treat(treatments &known, int incident, const incident_treatment &treatment) {
    if (incident < 1 || incident > highest_incident) return;
    // try_emplace keeps an entry that exists, so the first file or line to name an incident wins
    // unless a manager's treatment follows.
    const auto [place, is_new] = known.try_emplace(incident, treatment);
    if (is_new || !(treatment.snmp || treatment.network)) return;
    incident_treatment &former = place->second;
    // A manager's treatment replaces both actions but adds to the marks: an incident with
    // SetAlarmRelay that cmise.txt names too ends with actions 4 and 2 and the network mark.
    former = {treatment.dxo_action, treatment.alarm_action, former.snmp || treatment.snmp,
              former.network || treatment.network};
}

void read_dxo_incidents(std::istream &file, treatments &known) {
    constexpr int sections = 4;
    bool open = false;
    int section = 0;
    for (std::string line; section < sections && std::getline(file, line);) {
        std::string_view text = line;
        skip_blanks(text);
        if (text.starts_with("#f")) {
            open = true;
        } else if (text.starts_with("#e")) {
            // Only the end of an open section counts, so a stray #e doesn't shift the actions of
            // the sections after it.
            section += open;
            open = false;
        } else if (open && !text.empty() && text[0] >= '0' && text[0] <= '9') {
            const int first = take_number(text);
            int last = first;
            skip_blanks(text);
            if (text.starts_with('-')) {
                text.remove_prefix(1);
                skip_blanks(text);
                // Cutting the end to 32767 keeps the loop short for a huge number. A range that
                // runs backwards, such as 5-2, or has no end yields nothing.
                last = std::min(take_number(text), highest_incident);
            }
            for (int incident = first; incident <= last; ++incident)
                treat(known, incident, {section, no_relay});
        }
    }
}

void read_alarm_relay_incidents(std::istream &file, treatments &known) {
    for (std::string line; std::getline(file, line);) {
        // The search minds upper and lower case, so "ResetAlarmRelay", with its small s, isn't
        // taken for "SetAlarmRelay".
        const bool sets = line.find("SetAlarmRelay") != line.npos;
        if (!sets && line.find("ResetAlarmRelay") == line.npos) continue;
        std::string_view text = line;
        skip_blanks(text);
        treat(known, take_number(text), {no_dxo_action, sets ? set_relay : reset_relay});
    }
}

void read_manager_incidents(std::istream &file, treatments &known, const incident_treatment &treatment) {
    for (std::string line; std::getline(file, line);) {
        if (line.starts_with(' ')) continue;  // so a line is set aside; a tab only indents
        std::string_view text = line;
        skip_blanks(text);
        treat(known, take_number(text), treatment);
    }
}

// In the order in which they are read.
constexpr struct {
    const char *name;
    void (*read)(std::istream &file, treatments &known);
    bool for_manager = false;
} incident_files[] = {
    {"dxo.txt", read_dxo_incidents},
    {"incidents.txt", read_alarm_relay_incidents},
    {"snmp.txt",
     [](std::istream &file, treatments &known) {
         read_manager_incidents(file, known, {no_dxo_action, no_relay, true, false});
     },
     true},
    {"cmise.txt",
     [](std::istream &file, treatments &known) {
         read_manager_incidents(file, known, {no_dxo_action, no_relay, false, true});
     },
     true},
};

}  // namespace

std::map<int, incident_treatment> read_incident_files() {
    treatments known;
    for (const auto &[name, read, for_manager] : incident_files) {
        const std::string path = std::string("/KRV3data/incid/") + name;
        if (const auto content = read_text_file(path)) {
            std::istringstream file(*content);
            read(file, known);
        } else if (for_manager) {
            std::fprintf(stderr, "opening problem file :%s\n", path.c_str());
        } else {
            std::fprintf(stderr, "%s file opening problem.\n", name);
        }
    }
    return known;
}

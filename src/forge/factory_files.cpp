/*
 * Reads a country's factory files of categories and rights and hands a record to a callback for
 * each usable line. read_lines does the common part: it fetches the file, splits it into lines and
 * words and deals with BUILD lines, while the two public readers supply a function that interprets
 * the words. That function answers false when the first word is no tag; a line that has one but
 * gives no complete record is dropped silently. The words are views into the content and may not
 * be kept after read_lines returns.
 */
#include "forge/factory_files.h"

#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <charconv>
#include <cstdio>
#include <iterator>
#include <optional>
#include <string_view>
#include <vector>

#include "base/fixed_file.h"
#include "base/text_file.h"
#include "forge/countries.h"
#include "forge/filler.h"

namespace {

struct kind_names {
    const char *name, *extension;
};
// Indexed by the value of factory_kind, so the order has to follow that enumeration.
constexpr kind_names kinds[] = {{"ACC", "acc"}, {"EXT", "tel"}, {"GEN", "tel"}, {"LOC", "tel"},
                                {"RIT", "tel"}, {"SET", "tel"}, {"SUF", "tel"}, {"PUB", "pub"}};

constexpr std::size_t longest_line = 2047;  // without the blanks before it
constexpr std::string_view blanks = " \t\r";

using words = std::vector<std::string_view>;

// The comment mark works at the beginning of a word; glued to the end of one, it stays part of it.
// Thus "K 3 ---- C 1" gives K, 3, C and 1. The carriage return is a blank, so lines ending in CR
// LF read the same.
words words_of(std::string_view line) {
    words found;
    for (std::size_t begin; (begin = line.find_first_not_of(blanks)) != std::string_view::npos;) {
        line.remove_prefix(begin);
        if (line.starts_with("//")) break;
        const std::size_t length = std::min(line.find_first_of(blanks), line.size());
        if (line.substr(0, length) != "----") found.push_back(line.substr(0, length));
        line.remove_prefix(length);
    }
    return found;
}

// The number that stands at a place of the line, if there is one.
std::optional<int> number_at(const words &line, std::size_t place) {
    int number;
    if (place >= line.size()) return std::nullopt;
    std::string_view word = line[place];
    // from_chars takes a minus sign but no plus.
    if (word.starts_with('+')) word.remove_prefix(1);
    // What follows the digits is ignored, so 12x is 12; a number too large for an int counts as
    // missing.
    if (std::from_chars(word.data(), word.data() + word.size(), number).ec != std::errc())
        return std::nullopt;
    return number;
}

bool is_tag(std::string_view word, std::string_view name, std::string_view short_name) {
    return word == name || word == short_name;
}

// The content of the country's file; empty when nothing can be had of it.
std::string read_factory_file(const std::string &name) {
    if (name.empty()) return "";
    const auto content = read_text_file(name);
    // A file that does not exist passes in silence. errno has to be looked at before another call
    // can change it.
    if (!content && errno != ENOENT) std::printf("CV_DATA can not open input file %s\n", name.c_str());
    return content.value_or("");
}

// Hands each line's words to `read_line`, which answers false when they begin with no tag.
bool read_lines(int country, factory_kind kind, const char *builds,
                const std::function<bool(const words &)> &read_line) {
    const std::string content = read_factory_file(factory_file_name(country, kind));
    if (content.empty()) return false;
    std::string build_lines;
    if (builds != nullptr) {
        if (access(builds, F_OK) == 0)
            std::printf("SPEC output file %s exists and will be replaced\n", builds);
        if (replace_file(builds, build_lines) != 0) return false;  // before any line has had its effect
    }
    for (std::string_view rest = content; !rest.empty();) {
        rest.remove_prefix(std::min(rest.find_first_not_of(blanks), rest.size()));
        const std::string_view line = rest.substr(0, rest.find_first_of("\n\f"));
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        const words found = words_of(line);
        if (line.size() > longest_line || found.empty() || read_line(found)) continue;
        constexpr std::string_view build = "BUILD=";
        // Without a builds file a BUILD line is reported like one without a tag. With one,
        // "BUILD=12=x" is kept as "BUILD=12".
        if (builds != nullptr && found[0].starts_with(build)) {
            const std::string_view text = line.substr(line.find(build) + build.size());
            build_lines.append(build).append(text.substr(0, text.find_first_of("=\r"))) += '\n';
        } else {
            std::printf("error no tag in : %.*s\n", static_cast<int>(line.size()), line.data());
        }
    }
    if (!build_lines.empty())
        if (const int error = replace_file(builds, build_lines)) report_file_failure(builds, error);
    return true;
}

}  // namespace

std::string factory_file_name(int country, factory_kind kind) {
    const std::string symbol(country_symbol_of_code(country));
    const kind_names &names = kinds[static_cast<int>(kind)];
    // A country without a symbol gives an empty name, for which read_factory_file returns no
    // content; the readers then answer false.
    return symbol.empty() ? ""
                          : std::string("/KRV3bin/fab/") + names.name + "_" + symbol + "." + names.extension;
}

bool read_category_file(int country, factory_kind kind,
                        const std::function<void(const category_record &)> &take, const char *builds) {
    struct tag {
        std::string_view name, short_name;
        int category_record::*field;
    };
    const bool areas = kind == factory_kind::PUB;
    // The place in this array is the bit in given: CAT is 1, NIGHT 4, RV2 32. The last four are
    // the values that AV sets together.
    const tag tags[] = {{"CAT", "C", &category_record::category},
                        {areas ? "AREA" : "KEY", areas ? "A" : "K", &category_record::entry},
                        {"NIGHT", "N", &category_record::night},
                        {"DAY", "D", &category_record::day},
                        {"RV1", "R", &category_record::reserve_1},
                        {"RV2", "S", &category_record::reserve_2}};
    constexpr unsigned all = 0b111111, all_values = 0b111100;

    return read_lines(country, kind, builds, [&](const words &line) {
        category_record record;
        unsigned given = 0;
        for (std::size_t i = 0; i < line.size(); ++i) {
            const auto found = std::find_if(std::begin(tags), std::end(tags), [&](const tag &each) {
                return is_tag(line[i], each.name, each.short_name);
            });
            const bool all_four = line[i] == "AV";
            if (found == std::end(tags) && !all_four) {
                if (i == 0) return false;
                continue;
            }
            // The word after a tag is used up even if it is no number: in "C K 5" the K is lost
            // and the record stays incomplete.
            const auto value = number_at(line, ++i);
            if (!value) continue;
            if (all_four) {
                record.night = record.day = record.reserve_1 = record.reserve_2 = *value;
                given |= all_values;
            } else {
                record.*found->field = *value;
                given |= 1u << (found - std::begin(tags));
            }
        }
        // "C 2 K 5 AV 1" sets 1, 2 and 60, together 63, and is taken; with N 1 in place of AV 1 it
        // would be dropped.
        if (given == all && record.category >= 0 && record.entry >= 0) take(record);
        return true;
    });
}

bool read_right_file(int country, factory_kind kind, const std::function<void(const right_record &)> &take,
                     const char *builds) {
    return read_lines(country, kind, builds, [&](const words &line) {
        right_record record;
        bool listed = false;
        for (std::size_t i = 0; i < line.size(); ++i) {
            if (is_tag(line[i], "KEY", "K")) {
                record.position = number_at(line, ++i).value_or(-1);
            } else if (is_tag(line[i], "CAT", "C")) {
                listed = true;
                // Takes as many words as values has room for, with 0 for those that are missing or
                // no number. A KEY after a short list would be read as one of the values, so it
                // belongs before CAT.
                for (int &value : record.values) value = number_at(line, ++i).value_or(0);
            } else if (i == 0) {
                return false;
            }
        }
        if (listed && record.position >= 0) take(record);
        return true;
    });
}

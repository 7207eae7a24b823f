/*
 * Reads a country's plan into memory, cuts it into lines and hands each usable record to the
 * caller at once, in file order. Every line starts from a fresh record, so nothing carries over
 * from the line before. A line that gives no record is passed over without a message, and a file
 * full of them still counts as read.
 */
#include "forge/numbering_file.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <sstream>
#include <string_view>
#include <utility>

#include "base/text_file.h"
#include "forge/countries.h"

namespace {

constexpr std::size_t longest_line = 255;
constexpr std::size_t longest_number = 8;

// Accepts the full name or its first letter, nothing between: NUMB or N, but not NU.
bool is_word(std::string_view word, std::string_view name) {
    return word == name || word == name.substr(0, 1);
}

bool is_extension(std::string_view word) {
    constexpr std::string_view names[] = {"XT01", "XT02", "XT03", "XT04", "XT05", "XT06",
                                          "XT07", "XT08", "XT09", "XT10", "XT11"};
    return std::ranges::find(names, word) != std::end(names);
}

// False when the line gives no record for the common plan.
bool read_record(const std::string &line, numbering_record &record) {
    std::istringstream words(line);
    bool has_type = false, has_subtype = false, in_range = true;
    std::int16_t application = 0;
    std::string word, value;
    // Text that is no number counts as 0. 65537 would become 1 in 16 bits; the comparison with the
    // unshortened value catches that and spoils the whole line.
    const auto read_number = [&](std::int16_t &number) {
        words >> value;
        const long whole = std::strtol(value.c_str(), nullptr, 10);
        number = static_cast<std::int16_t>(whole);
        in_range &= number == whole;
        return true;
    };
    while (words >> word && !word.starts_with("//")) {
        // At the end of a line the extraction leaves the old text in place: without this, the S in
        // "N 5 T 2 S" would get 2 instead of 0.
        value.clear();
        if (is_word(word, "NUMB")) {
            words >> value;
            record.number = value.substr(0, longest_number);
        } else if (is_word(word, "APPL")) {
            read_number(application);
        } else if (is_word(word, "TYPE")) {
            has_type = read_number(record.type);
        } else if (is_word(word, "STYP")) {
            has_subtype = read_number(record.subtype);
        } else if (is_word(word, "INFO")) {
            read_number(record.info);
        } else if (is_extension(word)) {
            words >> value;
        }
    }
    // Only a suffix has 16 bits for them.
    constexpr int suffix = 2;
    // Checked after the loop because TYPE may follow the values it governs. Subtype 256 passes
    // with type 2 and fails with type 8.
    in_range &= record.type == suffix ||
                (std::in_range<std::uint8_t>(record.subtype) && std::in_range<std::uint8_t>(record.info));
    return has_type && has_subtype && in_range && application == 0 && !record.number.empty();
}

}  // namespace

bool read_numbering_file(int country, const std::function<void(const numbering_record &)> &take) {
    const std::string symbol(country_symbol_of_code(country));
    if (symbol.empty()) return false;
    const std::string content = read_text_file("/KRV3bin/fab/NP_" + symbol + "_00.np").value_or("");
    if (content.empty()) return false;
    for (std::string_view rest = content; !rest.empty();) {
        const std::string line(rest.substr(0, rest.find_first_of("\n\f")));
        // The last line may lack a terminator, and removing more than is left would be undefined.
        rest.remove_prefix(std::min(line.size() + 1, rest.size()));
        numbering_record record;
        if (line.size() <= longest_line && read_record(line, record)) take(record);
    }
    return true;
}

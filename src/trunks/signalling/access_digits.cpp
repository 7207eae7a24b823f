/*
 * Turns the dialling commands that ADT spells as text into byte codes and keeps them in pt_ad by
 * their reference. initadt makes the table, fills entry 0 and then lets load_rows bring the rows,
 * whose text goes through adt_command_cql_to_rem. A 0 ends a command, which is why the digit 0 is
 * stored as 10.
 */
#include "trunks/signalling/access_digits.h"

#include <algorithm>
#include <cctype>
#include <vector>

#include "base/byte.h"
#include "base/digits.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/trunk_categories.h"

namespace {

bool is_digit(char character) { return character >= '0' && character <= '9'; }

// Takes up to two digits from the front of a text.
int take_number(std::string_view &text) {
    // With no digit in front the answer is 0. A third digit stays in the text, so "W123" gives the
    // number 12 and leaves 3 to be read as a dialled digit.
    int number = 0;
    for (int digits = 0; digits < 2 && !text.empty() && is_digit(text.front()); ++digits) {
        number = number * 10 + text.front() - '0';
        text.remove_prefix(1);
    }
    return number;
}

}  // namespace

dialling_command adt_command_cql_to_rem(std::string_view text) {
    constexpr std::size_t longest_text = 57;
    constexpr std::string_view letters = "adiwftc";  // in the order of their codes
    std::vector<std::uint8_t> codes;
    for (text = text.substr(0, longest_text); !text.empty();) {
        const char character = text.front();
        text.remove_prefix(1);
        if (is_digit(character) || character == '*' || character == '#')
            codes.push_back(Cvt_Char_To_Digit_Type(character));
        const std::size_t letter =
            letters.find(static_cast<char>(std::tolower(static_cast<unsigned char>(character))));
        if (letter == std::string_view::npos) continue;
        // The place in letters is added to command_a, so letters and command_code must keep the
        // same order: w is at place 3 and gives 16 + 3 = 19.
        const auto code = static_cast<command_code>(command_a + letter);
        codes.push_back(code);
        if (code == command_d || code == command_w) codes.push_back(byte(take_number(text)));
        if (code != command_c || text.empty()) continue;
        codes.push_back(byte(text.front() - '0' + 1));
        text.remove_prefix(1);
    }
    // All places start as 0 and at most 39 codes are copied, so the last place still ends the
    // longest command.
    dialling_command command{};
    std::copy_n(codes.begin(), std::min(codes.size(), command.size() - 1), command.begin());
    return command;
}

void initadt() {
    constexpr int references = 1001;
    if (!pt_ad.allocate(0, references - 1)) return report_no_memory("ADT");
    pt_ad[0] = {0, {}, 0};
    access_digit_table row;
    const int rows = load_rows(row, "ADT", [&] {
        if (!pt_ad.contains(row.adt_ref)) return report_inconsistent("ADT", row.adt_ref);
        pt_ad[row.adt_ref] = {byte(row.network), adt_command_cql_to_rem(row.command.c_str()),
                              row.sip_gateway};
    });
    if (rows > references) report_inconsistent("ADT", rows);
}

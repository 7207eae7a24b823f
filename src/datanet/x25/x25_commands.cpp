/*
 * Checks command strings of parenthesised words and keeps commands in the numbered entries of
 * x25cmd_a. The parser moves a view along the text: skip_sep drops blanks, get_token sorts the
 * next piece with the help of is_word, and x25cmd_parse_ok accepts it or not by the token before
 * it. The entry functions store a text without parsing it, so a caller that wants well-formed
 * commands has to run the parser itself.
 */
#include "datanet/x25/x25_commands.h"

#include <algorithm>
#include <cctype>
#include <cstdio>

#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/x25.h"

std::string_view skip_sep(std::string_view text) {
    // A text of nothing but blanks gives npos, which substr would throw on; the size gives an
    // empty view instead.
    return text.substr(std::min(text.find_first_not_of(" \t"), text.size()));
}

std::size_t is_word(std::string_view text) {
    const std::string_view word = text.substr(0, text.find_first_of(" \t()"));
    const auto is_allowed = [](unsigned char c) {
        return std::isalnum(c) || c == '_' || c == '*' || c == '+';
    };
    // One foreign character voids the whole word: A-B has length 0, not 1.
    return std::ranges::all_of(word, is_allowed) ? word.size() : 0;
}

x25_token get_token(std::string_view text, std::size_t &length) {
    length = 1;
    if (text.starts_with('(')) return token_open;
    if (text.starts_with(')')) return token_close;
    length = is_word(text);
    return length > 0 ? token_word : token_other;
}

bool x25cmd_parse_ok(std::string_view text, std::string &normal_form) {
    normal_form.clear();
    // Starting as if a group had just closed lets only "(" come first. Inside a group, ")" needs a
    // word before it, so () and nested groups fail. token_other fits nowhere, which also keeps its
    // length of 0 from looping for ever.
    x25_token previous = token_close;
    for (text = skip_sep(text); !text.empty();) {
        std::size_t length = 0;
        const x25_token token = get_token(text, length);
        const bool may_follow = previous == token_close
                                    ? token == token_open
                                    : token == token_word || (token == token_close && previous == token_word);
        if (!may_follow) return false;
        if (token == token_word && previous == token_word) normal_form += ' ';
        normal_form += text.substr(0, length);
        text = skip_sep(text.substr(length));
        previous = token;
    }
    // Refuses an empty text and a group that is still open at the end, as in "(A".
    return normal_form.ends_with(')');
}

void x25cmd_init() { std::ranges::fill(x25cmd_a, x25_command{}); }

x25cmd_result x25cmd_find_free(int &index) {
    for (int entry = 0; x25cmd_a.contains(entry); ++entry) {
        std::printf("idx %d free %d \n", entry, x25cmd_a[entry].in_use ? entry : -1);
        if (x25cmd_a[entry].in_use) continue;
        // Set only on success; without room, the caller's index keeps its value.
        index = entry;
        return x25cmd_done;
    }
    return x25cmd_no_room;
}

x25cmd_result x25cmd_insert(std::string_view text, int index) {
    if (!x25cmd_a.contains(index)) return x25cmd_no_room;
    if (x25cmd_a[index].in_use) return x25cmd_taken;
    x25cmd_a[index] = {true, text};
    return x25cmd_done;
}

x25cmd_result x25cmd_create(std::string_view text, int &index) {
    return x25cmd_find_free(index) == x25cmd_done ? x25cmd_insert(text, index) : x25cmd_no_room;
}

x25cmd_result x25cmd_delete(int index) {
    if (!x25cmd_a.contains(index)) return x25cmd_no_entry;
    x25cmd_a[index] = {};
    return x25cmd_done;
}

x25cmd_result x25cmd_modify(std::string_view text, int index) {
    if (!x25cmd_a.contains(index)) return x25cmd_no_entry;
    x25cmd_a[index].text = text;
    return x25cmd_done;
}

x25cmd_result x25cmd_get(std::string &text, int index) {
    if (!x25cmd_a.contains(index)) return x25cmd_no_entry;
    text = x25cmd_a[index].text;
    return x25cmd_done;
}

void inix25cmd() {
    // x25cmd_insert refuses a taken entry, so the entries have to be freed before a reading. For
    // the same reason a second row with one id is reported and the first stays.
    x25cmd_init();
    x25cmd_table row;
    load_rows(row, "X25CMD", [&] {
        if (x25cmd_insert(row.command.c_str(), row.id) != x25cmd_done) report_unreadable("X25CMD", row.id);
    });
}

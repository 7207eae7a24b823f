// Stored command strings of the packet handler. A command is one or more groups of words in parentheses:
//
//   (CALL 208*12) (USER a_b+)
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "base/remanent_table.h"
#include "base/text.h"

// The texts are kept as they are given.
struct x25_command {
    bool in_use;
    base_string<128> text;
};
inline remanent_table<x25_command> x25cmd_a;
inline int nb_of_virtual_msg_from_bad_capacity_node;  // the running exchange counts them

enum x25cmd_result { x25cmd_done = 0, x25cmd_no_room = -1, x25cmd_no_entry = -2, x25cmd_taken = -3 };

void x25cmd_init();                                             // all entries are free
x25cmd_result x25cmd_insert(std::string_view text, int index);  // an index outside is x25cmd_no_room

// Reads X25CMD into x25cmd_a.
void inix25cmd();

// Asked by the running exchange.
x25cmd_result x25cmd_find_free(int &index);  // prints each entry that it looks at
x25cmd_result x25cmd_create(std::string_view text, int &index);
x25cmd_result x25cmd_delete(int index);
x25cmd_result x25cmd_modify(std::string_view text, int index);
x25cmd_result x25cmd_get(std::string &text, int index);

std::string_view skip_sep(std::string_view text);  // behind its blanks and tabs

// The length of the word that a text begins with, 0 when there is none. A word has letters, digits, "_",
// "*" and "+", and ends at a blank, a tab, a parenthesis or the end.
std::size_t is_word(std::string_view text);

enum x25_token { token_other, token_open, token_close, token_word };
x25_token get_token(std::string_view text, std::size_t &length);

// Whether a text is a command; then `normal_form` has it with one blank between words, and no other.
bool x25cmd_parse_ok(std::string_view text, std::string &normal_form);

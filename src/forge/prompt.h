// Questions to the operator: asked on standard output, answered on standard input. The end of the input
// answers every question that is left, and means that he leaves.
#pragma once

#include <optional>
#include <string>

void show_prompt(const char *text);

// The next word; the rest of its line stays for the next question. False at the end of the input.
bool ask_word(const char *prompt, std::string &word);

// Drops the rest of the line of the answer before, and asks until the answer is y or n.
std::optional<bool> ask_yes_no(const char *question);

enum class number_answer { given, help, nothing, out_of_range, no_number, end_of_input };
number_answer ask_number(const char *prompt, int &value, int low, int high);

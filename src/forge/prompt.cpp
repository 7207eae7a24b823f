/*
 * Asks on standard output and reads the answers from stdin one character at a time. The questions
 * share what is left in that stream, so the order of words and lines read matters.
 */
#include "forge/prompt.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cstdio>

namespace {

bool blank(int c) { return std::isspace(c) != 0; }

// A line without its end; false at the end of the input.
bool read_line(std::string &line) {
    line.clear();
    int c;
    while ((c = std::getchar()) != EOF && c != '\n') line += static_cast<char>(c);
    // A last line without a newline still counts; false needs an end of input with nothing read
    // before it.
    return c != EOF || !line.empty();
}

}  // namespace

void show_prompt(const char *text) {
    std::fputs(text, stdout);
    std::fflush(stdout);
}

bool ask_word(const char *prompt, std::string &word) {
    show_prompt(prompt);
    word.clear();
    int c;
    while ((c = std::getchar()) != EOF && (!blank(c) || word.empty()))
        if (!blank(c)) word += static_cast<char>(c);
    // The blank that ended the word goes back, so that the first read_line of ask_yes_no finds a
    // remainder to drop, if only the newline.
    if (c != EOF) std::ungetc(c, stdin);
    return !word.empty();
}

std::optional<bool> ask_yes_no(const char *question) {
    show_prompt(question);
    std::string line;
    read_line(line);
    while (read_line(line)) {
        if (line == "y" || line == "Y") return true;
        if (line == "n" || line == "N") return false;
        show_prompt(question);
    }
    return std::nullopt;
}

number_answer ask_number(const char *prompt, int &value, int low, int high) {
    show_prompt(prompt);
    std::string line;
    if (!read_line(line)) return number_answer::end_of_input;
    if (line.empty()) return number_answer::nothing;
    if (line == "?") return number_answer::help;
    // Takes unsigned char because isdigit is undefined for negative values. A sign is no digit, so
    // "-5" answers no_number.
    const auto digit = [](unsigned char c) { return std::isdigit(c) != 0; };
    if (!std::all_of(line.begin(), line.end(), digit)) return number_answer::no_number;
    const auto read = std::from_chars(line.data(), line.data() + line.size(), value);
    return read.ec == std::errc() && value >= low && value <= high ? number_answer::given
                                                                   : number_answer::out_of_range;
}

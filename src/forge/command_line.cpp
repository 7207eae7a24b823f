// The options are read twice: the settings among them first, since they hold for every action of the line,
// then the actions. Words without a dash are an action by itself or keywords of modules.
#include "forge/command_line.h"

#include <strings.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <string>
#include <string_view>

#include "forge/actions.h"
#include "forge/connection.h"
#include "forge/countries.h"
#include "forge/creation.h"
#include "forge/menu.h"
#include "forge/module.h"
#include "forge/row_counts.h"
#include "forge/stop_watch.h"
#include "forge/traces.h"
#include "sql/sql.h"

namespace {

constexpr int exit_done = 1, exit_words_done = 0, exit_not_connected = 255, exit_not_saved = 1;

outcome print_help(command_words);
outcome set_country(command_words words);

outcome set_row_count(command_words) {
    row_counts_wanted = true;
    return outcome::done;
}

outcome set_timing(command_words) {
    timing_wanted = true;
    return outcome::done;
}

// Traces are switched on before the options are walked, so that they show the walk.
outcome traces_are_set(command_words) { return outcome::done; }

enum option_pass { settings, actions };
constexpr int any_number = -1;

struct t_option {
    const char *name;
    const char *parameters;  // as the help shows them
    const char *help;        // none: the help doesn't show the option
    outcome (*handler)(command_words);
    int words;  // how many it takes
    option_pass execute;
    bool connects;
};

// An option is named by any beginning of its name; the first that fits is taken.
constexpr t_option tableOption[] = {
    {"create", "[keyword]", "To create all the database", create_modules, any_number, actions, true},
    {"country", "[country]", "To set the country variant", set_country, any_number, settings, false},
    {"dump", "[table...]", "To dump a table", isam_dump, any_number, actions, false},
    {"force_recover", "[all|table...]", "To rebuild the index and data files", isam_force_recover, any_number,
     actions, false},
    {"force_recover_dico", "", "To rebuild all the database, dictionary included", isam_force_recover_dico, 0,
     actions, false},
    {"help", "", "This help", print_help, 0, actions, false},
    {"list", "", "To list all the modules and keywords", list_modules, 0, actions, false},
    {"recover", "[all|table...]", "To rebuild the index file", isam_recover, any_number, actions, false},
    {"row", "", "To return the number of rows for each table (options -create or -list required)",
     set_row_count, 0, settings, true},
    {"time", "", "Time to create the database", set_timing, 0, settings, false},
    {"trace", "", nullptr, traces_are_set, any_number, settings, false},
    {"version", "", "To display the database identifiers", print_versions, 0, actions, false},
};

// What the help says of the lines that begin with a word.
constexpr struct {
    const char *words, *help;
} words_without_dash[] = {
    {"dump | recover | force_recover [all|table...] | force_recover_dico", "The same as the options"},
    {"save [directory]", "To copy the whole database into the directory, or into your home"},
    {"keyword...", "To create these modules"},
};

// Prints a help text in lines of at most 69 characters, broken at blanks.
void print_wrapped(std::string_view text) {
    constexpr std::size_t width = 69;
    while (text.size() > width) {
        const std::size_t blank = text.rfind(' ', width - 1);
        const std::size_t cut = blank == std::string_view::npos ? width : blank;
        std::printf("%*c%.*s\n", 11, ' ', static_cast<int>(cut), text.data());
        text.remove_prefix(blank == std::string_view::npos ? cut : cut + 1);
    }
    std::printf("%*c%.*s.\n\n", 11, ' ', static_cast<int>(text.size()), text.data());
}

outcome print_help(command_words) {
    std::printf("\n\n%s - database creation\n\n%s -[]\n\n", program_invocation_name, program_invocation_name);
    for (const t_option &option : tableOption) {
        if (option.help == nullptr) continue;
        std::printf("%*c-%s %s\n", 8, ' ', option.name, option.parameters);
        print_wrapped(option.help);
    }
    for (const auto &[words, help] : words_without_dash) {
        std::printf("%*c%s\n", 8, ' ', words);
        print_wrapped(help);
    }
    std::printf("\n");
    return outcome::done;
}

outcome set_country(command_words words) {
    int code;
    if (!words.empty() && find_country_symbol(words[0], code)) {
        chosen_country = static_cast<std::int16_t>(code);
        country_given = true;
        return outcome::done;
    }
    if (!words.empty()) std::fprintf(stderr, "\nSorry, undefined country %s\n\n", words[0]);
    std::printf("\n\n");
    print_countries();
    return outcome::ends_program;
}

outcome set_traces(command_words words, bool first_on_the_line) {
    if (!words.empty() && std::strcmp(words[0], "all") == 0) {
        traces = trace_function | trace_argument;
        return outcome::done;
    }
    if ((words.empty() && first_on_the_line) || (!words.empty() && std::strcmp(words[0], "help") == 0)) {
        std::printf("\n\n%s\n\n   available traces :\n\tfunction\n\targument\n\n", program_invocation_name);
        return outcome::ends_program;
    }
    for (const char *word : words) {
        const bool function = std::strcmp(word, "function") == 0;
        if (function || std::strcmp(word, "argument") == 0) {
            std::printf("--> running %s traces\n", word);
            traces |= function ? trace_function : trace_argument;
        } else if (find_module(word) >= 0) {
            std::printf("--> running traces in function %s\n", word);
        } else {
            std::printf("--> unknown keyword %s\n", word);
        }
    }
    return outcome::done;
}

const t_option *find_option(std::string_view beginning) {
    for (const t_option &option : tableOption)
        if (std::string_view(option.name).starts_with(beginning)) return &option;
    return nullptr;
}

bool is_option(const char *word) { return word[0] == '-'; }

bool is_action(const char *word) {
    const t_option *option = is_option(word) ? find_option(word + 1) : nullptr;
    return option != nullptr && option->execute == actions;
}

int end_with_help() {
    print_help({});
    return exit_done;
}

constexpr int goes_on = -1;  // instead of an exit status

// Checks an option that stands at a position of the line, itself the first of its words, and runs it when its
// pass has come.
int analyzeEachArg(const t_option &option, int position, command_words option_words, option_pass pass,
                   database_connection &connection, bool creates, bool is_last_action) {
    const command_words words = option_words.subspan(1);
    const int last = position + static_cast<int>(words.size());
    forge_trace(trace_function, "analyzeEachArg");
    for (int i = position; i < last; ++i)
        forge_trace(trace_argument, "argv[%d] = %s", i + 1, words[i - position]);
    forge_trace(trace_argument, "*p_argc = %d", last);
    forge_trace(trace_argument, "argc_begin = %d, argc_end = %d", position + 2, last + 1);
    if (option.words != any_number && option.words != static_cast<int>(words.size())) {
        std::fprintf(stderr, "\nSorry, the option %s needs %d parameter(s).", option.name, option.words);
        return end_with_help();
    }
    forge_trace(trace_argument, "tableOption->execute = %d (%d)", option.execute, pass);
    const auto pass_on = [last] {
        forge_trace(trace_argument, "*p_argc = %d", last);
        return goes_on;
    };
    if (option.execute != pass) return pass_on();

    const bool connects = option.connects && !connection.is_open();
    const bool connected =
        !connects || (creates ? connection.open_to_create() : connection.open()) == sql_done;
    if (connects && connected) forge_trace(trace_argument, "connection to the server processed");
    if (connected) forge_trace(trace_function, "%s", option.name);
    switch (connected ? option.handler(words) : outcome::not_connected) {
        case outcome::done:
            // Row counts need the connection for every action of the line.
            if (pass == actions && connection.is_open() && (is_last_action || !row_counts_wanted)) {
                connection.close();
                forge_trace(trace_argument, "disconnection of the server processed");
            }
            return pass_on();
        case outcome::ends_program:
            return exit_done;
        case outcome::not_connected:
            std::fprintf(stderr, "\nSorry, the connection to the server failed.\n");
            return exit_not_connected;
        case outcome::failed:
            std::fprintf(stderr, "\nSorry, error while processing option %s.", option_words[0]);
    }
    return end_with_help();
}

int analyzeArgBody(command_words line) {
    char **const end = line.data() + line.size();
    const auto find_word_of = [&](outcome (*handler)(command_words)) {
        return std::find_if(line.data(), end, [handler](const char *word) {
            const t_option *option = is_option(word) ? find_option(word + 1) : nullptr;
            return option != nullptr && option->handler == handler;
        });
    };
    const bool creates = find_word_of(create_modules) != end;
    char **const trace = find_word_of(traces_are_set);
    if (trace != end && set_traces({trace + 1, std::find_if(trace + 1, end, is_option)},
                                   trace == line.data()) == outcome::ends_program)
        return exit_done;

    database_connection connection;  // what a setting opened serves all actions
    bool action_ran = false;
    for (const option_pass pass : {settings, actions}) {
        forge_trace(trace_function, "analyzeArgBody");
        for (char **word = line.data(); word != end && is_option(*word);) {
            const t_option *option = find_option(*word + 1);
            if (option == nullptr) {
                std::fprintf(stderr, "\n%s: illegal option %s\n", program_invocation_name, *word + 1);
                return end_with_help();
            }
            forge_trace(trace_argument, "option = %s", option->name);
            char **const next = std::find_if(word + 1, end, is_option);
            const int position = static_cast<int>(word - line.data()) + 1;
            const bool is_last_action = std::none_of(next, end, is_action);
            const int status =
                analyzeEachArg(*option, position, {word, next}, pass, connection, creates, is_last_action);
            if (status != goes_on) return status;
            action_ran |= option->execute == actions;
            word = next;
        }
    }
    return action_ran ? exit_done : end_with_help();
}

struct positional_action {
    const char *word;
    outcome (*handler)(command_words);
};
constexpr positional_action tablePositional[] = {
    {"dump", isam_dump},
    {"recover", isam_recover},
    {"force_recover", isam_force_recover},
    {"force_recover_dico", isam_force_recover_dico},
    {"save", save_database},
};

int run_words(command_words line) {
    const auto action = std::find_if(std::begin(tablePositional), std::end(tablePositional),
                                     [&](const auto &each) { return strcasecmp(each.word, line[0]) == 0; });
    if (action != std::end(tablePositional)) {
        const outcome result = action->handler(line.subspan(1));
        if (action->handler == save_database)
            return result == outcome::done ? exit_words_done : exit_not_saved;
    } else {
        database_connection connection;
        if (connection.open_to_create() != sql_done) return exit_done;
        create_modules(line);
    }
    std::printf("\n\n");
    return exit_words_done;
}

}  // namespace

int dispatch_command_line(int argc, char **argv) {
    const command_words line(argv + 1, argv + argc);
    if (line.empty()) return interactive_menu() ? exit_done : exit_words_done;
    if (std::any_of(line.begin(), line.end(), is_option)) return analyzeArgBody(line);
    return run_words(line);
}

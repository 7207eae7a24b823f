/*
 * Asks for a country, then whether to create everything or to run modules one by one from a
 * numbered list. Either way the work is done while one connection object is held. Without an
 * answer to the second question no connection is opened, and the menu still counts as successful.
 */
#include "forge/menu.h"

#include <cstdio>

#include "forge/connection.h"
#include "forge/countries.h"
#include "forge/creation.h"
#include "forge/module.h"
#include "forge/prompt.h"
#include "sql/sql.h"

namespace {

void print_module_menu() {
    std::printf("  0 : %s\n", "EXIT");
    int number = 0;
    for (const t_module &module : tableModule) {
        ++number;
        // Two modules share a row: 1 stays open, 2 ends it.
        std::printf("%3d: %-30s%s", number, module.description, number % 2 == 0 ? "\n" : "");
    }
    std::printf("\n");
}

void run_chosen_modules() {
    const int modules = static_cast<int>(tableModule.size());
    for (;;) {
        print_module_menu();
        int number;
        const number_answer answer = ask_number("\n Choice : ", number, 0, modules);
        // The end of input leaves the loop, where asking again could never get an answer.
        if (answer == number_answer::end_of_input) return print_module_menu();
        if (answer != number_answer::given) continue;
        if (number == 0) return;
        // 0 is the exit, so choice 1 is the element at index 0.
        run_module(tableModule[number - 1]);
    }
}

}  // namespace

bool interactive_menu() {
    if (!choose_country(chosen_country)) return false;
    std::printf("\nThe country chosen to initialize the empty database will be %s (%d).\n",
                tableCountry[chosen_country].name.data(), chosen_country);
    if (const auto whole = ask_yes_no("\nCreate entire database (y/n) ? ")) {
        database_connection connection;
        if (connection.open_to_create() != sql_done) return false;
        if (*whole)
            create_all_database();
        else
            run_chosen_modules();
    }
    std::printf("\n\n");
    return true;
}

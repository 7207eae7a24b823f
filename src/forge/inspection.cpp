// The actions that only look: dumps, lists and versions.
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <memory>
#include <string>

#include "forge/actions.h"
#include "forge/module.h"
#include "forge/prompt.h"
#include "forge/row_counts.h"
#include "forge/traces.h"
#include "forge/versions.h"
#include "schema/allocate_table.h"
#include "sql/sql.h"

namespace {

// Stops a long output page by page, until the operator has enough of that.
class pager {
  public:
    // Takes the number of characters printed and counts the lines they fill at 80 columns: 200
    // characters make 200 / 80 + 1 = 3 lines. Once more than 20 have gathered, it asks and starts
    // from 0 again.
    void page_output(int printed) {
        constexpr int columns = 80, page = 20;
        lines_ += printed / columns + 1;
        if (scrolls_ || lines_ <= page) return;
        lines_ = 0;
        show_prompt("\nHit RETURN to continue ! (type 'd' and RETURN to disable scrolling)");
        const int answer = std::getchar();
        // Reads the rest of the line, or what is left of it would answer the next question.
        for (int c = answer; c != '\n' && c != EOF;) c = std::getchar();
        if (answer == EOF) std::printf("\n");
        // The end of the input counts as "d", since no later question could get an answer.
        scrolls_ = answer == 'd' || answer == EOF;
    }

  private:
    int lines_ = 0;
    // True means that no question is asked any more. When the input is no terminal the pager still
    // asks, and reads its answers from there.
    bool scrolls_ = isatty(STDIN_FILENO) && !isatty(STDOUT_FILENO);  // who asks for a file sees no question
};

void dump_table(const char *name, pager &pages) {
    const std::unique_ptr<cql_table> table = allocate_table(name, name);
    if (!table) {
        std::printf("For table : %s\nThe dump of this table has not been implemented !\n", name);
        return;
    }
    const std::string file = table->File_name() + ".dat";
    constexpr int heading_lines = 240;  // counts as three more lines
    pages.page_output(std::printf(" %s\n", file.c_str()) + heading_lines);
    int rows = 0;
    if (table->open_data_file() != 0) {
        // An open that fails does not end the dump: the closing line below still comes, with 0
        // rows.
        std::printf("error (1) while opening file %s in ''read-mode''\n", file.c_str());
    } else {
        // Any code but `sql_done` ends the loop, so the end of the table and a failure look the
        // same here. Lost rows are told only by closing the file.
        while (table->read_next_cql_row() == sql_done) {
            const int number = std::printf("%03d ", ++rows);
            pages.page_output(number + table->print_row());
        }
        if (table->close_data_file() == sql_rows_lost)
            std::printf("error (%d) while reading file %s: it has lost rows\n", sql_rows_lost, file.c_str());
    }
    pages.page_output(std::printf("%d rows have been read from file %s.\n", rows, file.c_str()));
}

}  // namespace

// Tables named on the command line are dumped and that is all. Without any, it asks for names
// until "0" is given or `ask_word` gets no more.
outcome isam_dump(command_words tables) {
    forge_trace(trace_function, "isam_dump");
    static pager pages;  // the operator's "d" holds for the whole run
    for (const char *name : tables) dump_table(name, pages);
    if (!tables.empty()) return outcome::done;

    for (std::string name; ask_word("Table name to dump : (0 for EXIT)\n> ", name) && name != "0";) {
        std::printf("\n");
        dump_table(name.c_str(), pages);
    }
    std::printf("\n");
    return outcome::done;
}

outcome print_versions(command_words) {
    std::printf("\n%s\n\n", program_invocation_name);
    for (const database_version &version : version_table)
        std::printf("   + %s identifier = %s\n", version.name, version.identifier);
    std::printf("\n\n");
    return outcome::done;
}

outcome list_modules(command_words) {
    print_versions({});
    // Damage to the dictionary need not show in any table.
    std::int32_t columns;
    // The count of errors starts at 1 when the dictionary itself has lost rows. The columns are
    // counted only if row counts are wanted, as `&&` skips the call otherwise.
    int number = 0, errors = row_counts_wanted && count_rows("SBDICTOP", columns) == sql_rows_lost;
    for (const t_module &module : tableModule) {
        std::printf("%d - %s (keyword = %s)\n", ++number, module.description, module.keyword);
        for (const char *table : module.tables) {
            std::printf("\ttable %s", table);
            // Each table whose count fails adds one error, and the list goes on to the end.
            if (!print_row_count(table)) ++errors;
            std::printf("\n");
        }
        if (module.tables.empty()) std::printf("\tno defined table => file\n");
        std::printf("\n");
    }
    // Without row counts nothing has been checked, so neither verdict is printed.
    if (row_counts_wanted && errors > 0)
        std::printf("Database checking => %d error(s)\n", errors);
    else if (row_counts_wanted)
        std::printf("Right database dictionary\n");
    std::printf("\n");
    print_next_steps();
    return outcome::done;
}

// The actions that repair: index files, whole tables, the dictionary. First what each repair needs (a
// database of this version), then the repair of one table, of several, and of the dictionary.
#include <strings.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstring>
#include <memory>
#include <string>

#include "base/process.h"
#include "forge/actions.h"
#include "forge/connection.h"
#include "forge/management_switch.h"
#include "forge/module.h"
#include "forge/prompt.h"
#include "forge/stop_watch.h"
#include "forge/traces.h"
#include "forge/versions.h"
#include "schema/allocate_table.h"
#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

// The tickets belong to the accounting report server, which repairs them itself.
bool is_accounting_table(const char *name) { return strcasecmp(name, "TABJUSTIF") == 0; }
// Leaves the work to the gbrvstk program, for a minute at most. A negative answer of run_program
// is a failure; zero or more counts as repaired.
bool recover_accounting_table() {
    return run_program("/KRV3bin/servers/gbrvstk", {"gbrvstk", "-recover"},
                       {.time_limit = std::chrono::minutes(1),
                        .purpose = "to repair the accounting table",
                        .may_go_on = true}) >= 0;
}

// False when VERSION.dat names another version than this program's.
bool check_database_version() { return foreign_version().empty(); }

// Asked before a connection is opened, so that a database of another version is left alone.
// `action` only fills in the message.
bool may_recover(const char *action) {
    if (check_database_version()) return true;
    std::printf("dbforge %s not authorized : Data base version incompatible!!\n", action);
    std::fprintf(stderr, "The database's version is %s, that of this dbforge %s.\n",
                 foreign_version().c_str(), version_table[0].identifier);
    return false;
}

// `what` begins the sentence that is printed when the schema has no such table. The answer is null
// then: both repairs pass over the table as if it were whole, whereas rebuild_dictionary stops.
std::unique_ptr<cql_table> table_of_schema(const char *name, const char *what) {
    std::unique_ptr<cql_table> table = allocate_table(name, name);
    if (!table) std::printf("For table : %s\n%s for this table have not been implemented !\n", name, what);
    return table;
}

// Repairs one table. `verbose` tells more than a failure.
using repair = bool (*)(const char *name, bool verbose);

void report_damage(const cql_table &table, const table_damage &damage) {
    const char *name = table.table_name().c_str();
    if (damage.lost_rows > 0)
        std::printf("Table %s had lost %u rows\n", name, damage.lost_rows);
    else if (damage.found)
        std::printf("Table %s was damaged: it had lost rows, or they have changed\n", name);
}

// Lets rebuild_files do the work on the table that is there, without copying rows. The answer is
// true only for sql_done: a rebuild that ends with sql_rows_lost counts as failed, even though it
// goes on to report the damage.
bool recover_index_files(const char *name, bool verbose) {
    const auto table = table_of_schema(name, "The recovery");
    if (!table) return true;
    const std::string file = table->File_name() + ".dat";
    if (verbose) std::printf(" %s\n\tRecovery is in progress, please wait !\n", file.c_str());
    const int code = table->rebuild_files();
    if (code != sql_done)
        std::printf("Recover %s failed, error %d\n", file.c_str(), code);
    else if (verbose)
        std::fprintf(stderr, "The index of %s is made anew.\n", table->table_name().c_str());
    int found;
    // Only sql_rows_lost leads to this second read, which fetches the damage for the report.
    // `found` is there because store_read asks for it; a null result is enough to skip the report.
    if (const auto rows = code == sql_rows_lost ? store_read(name, found) : nullptr)
        report_damage(*table, rows->damage());
    return code == sql_done;
}

// Reports a step that failed and leaves the table as it was.
bool give_up(const char *step, const std::string &name, int code) {
    sql1("ROLLBACK WORK;");
    std::printf("%s %s failed\nError %d\n", step, name.c_str(), code);
    return false;
}

// Everything that can still be read goes into a table of the same name, which takes the damaged one's place
// when it is complete.
bool recover_table_files(const char *name, bool verbose) {
    const auto table = table_of_schema(name, "The recovery");
    if (!table) return true;
    // The journal comes first: nothing of the table is touched until it is mended.
    int code = store_mend_journal();
    if (code != sql_done) return give_up("Open file", table->File_name(), code);
    table_damage damage;
    // The damaged file must be open before replace_table puts a new table under the same name,
    // because the loop below reads from the former and inserts into the latter.
    if ((code = table->open_damaged_data_file(damage)) != sql_done) {
        // It has to stand before give_up, whose rollback would undo what is still uncommitted.
        sql1("COMMIT WORK;");  // a table without a file no longer holds the journal up
        return give_up("Open file", table->File_name(), code);
    }
    if ((code = table->replace_table()) != sql_done)
        return give_up("Create table", table->table_name(), code);
    report_damage(*table, damage);  // before the commit, which takes the last sign of it away

    int kept = 0;
    while (table->read_next_cql_row() == sql_done) {
        code = table->insert_row();
        // A duplicate key costs only the row that comes later; the one already inserted stays and
        // the copying goes on. Any other code gives up the whole table, since a commit would then
        // put an incomplete one in the damaged one's place.
        if (code == sql_done) {
            ++kept;
        } else if (code != sql_duplicate_key) {
            return give_up("Insertion into", table->table_name(), code);
        } else if (verbose) {
            std::printf("Following row violates a UNIQUE constraint, NOT kept.\n");
            table->print_row();
        }
    }
    // Until here a rollback can still bring the damaged table back, so a commit that fails goes
    // through give_up like the steps before it.
    if ((code = sql1("COMMIT WORK;")) != sql_done) return give_up("Commit of", table->table_name(), code);
    if (verbose) std::printf("%d valid rows inserted\n", kept);
    return true;
}

// The total for the progress line, and the number that recover_all must reach before it calls the
// database whole.
int count_module_tables() {
    int tables = 0;
    for (const t_module &module : tableModule) tables += static_cast<int>(module.tables.size());
    return tables;
}

// False when the table is not whole now.
bool recover_one(repair recover, const char *name, bool verbose, management_switch &management) {
    // Stands before the switch, so the management isn't turned off for a table that another
    // program repairs.
    if (is_accounting_table(name)) return recover_accounting_table();
    // Without the switch turned off the table isn't touched, and it counts as not whole. After the
    // repair the management is turned on again whether it succeeded or not.
    if (!management.turn_off()) return false;
    const bool whole = recover(name, verbose);
    management.turn_on();
    return whole;
}

// True when every table that is ours to repair is whole and on the disk.
bool recover_all(repair recover, const char *files, management_switch &management) {
    t_timer timer;
    timer.timer_start();
    // Puts off the sync of each table's commit until store_sync below, which therefore has to run
    // however the loop ends.
    store_defer_sync(true);  // the former files stay until the end
    const int total = count_module_tables();
    int number = 0;
    bool whole = true;
    for (const t_module &module : tableModule)
        for (const char *name : module.tables) {
            // Leaves only the loop over this module's tables. The next module asks again, and a
            // table passed over isn't counted in `number`.
            if (!management.answers()) break;
            std::printf("Recovering %s for table %s (%d/%d)...", files, name, ++number, total);
            std::fflush(stdout);
            const bool recovered = recover_one(recover, name, false, management);
            std::printf(recovered ? "done\n" : "failed\n");
            // A failure of the accounting table is printed but doesn't spoil the result, because
            // its repair isn't done here.
            whole = whole && (recovered || is_accounting_table(name));
        }
    // store_sync stands first because && stops at the first false: it must run even after a table
    // has failed. The count finds a loop that was cut short: if the management stops answering
    // after 12 of 40 tables, `number` is 12 and the answer is false.
    whole = store_sync() == sql_done && whole && number == total;
    timer.timer_stop();
    timer.print_elapsed();
    return whole;
}

// Repairs all tables, those named in the command, or those typed at the prompt. The outcome tells
// whether the job could start; how each table fared stands in the printed lines, and a failed
// repair still ends in outcome::done.
outcome force_recover_job(command_words tables, repair recover, const char *files) {
    forge_trace(trace_function, "force_recover_job");
    if (!may_recover("RECOVER")) return outcome::failed;
    // Only the first word is compared, in small letters; words after "all" are ignored.
    const bool all = !tables.empty() && std::strcmp(tables[0], "all") == 0;
    database_connection connection;
    int code = connection.open();
    // Going on without the dictionary is kept for "all", and only while SBDICTOPM.dat is there.
    // Any other failure to open ends the job as not connected.
    const bool forced = all && code == sql_no_dictionary && access("SBDICTOPM.dat", F_OK) == 0;
    if (forced) code = connection.open_without_dictionary();
    if (code != sql_done) return outcome::not_connected;

    management_switch management;
    if (all) {
        recover_all(recover, files, management);
        if (forced) store_rebuild_index(dictionary_name);  // nobody connects while it is missing
    } else if (!tables.empty()) {
        // Once the management no longer answers, the tables that are left are passed over without
        // a message.
        for (const char *name : tables)
            if (management.answers()) recover_one(recover, name, true, management);
    } else {
        // The management is asked before the operator is. The end of the input ends the loop just
        // as 0 does.
        for (std::string name; management.answers() &&
                               ask_word("Table name to recover : (0 for EXIT)\n> ", name) && name != "0";) {
            std::printf("\n");
            recover_one(recover, name.c_str(), true, management);
        }
        std::printf("\n");
    }
    return outcome::done;
}

// A table without a data file stays out, so that its module can create it.
int rebuild_dictionary() {
    t_timer timer;
    timer.timer_start();
    // Collects every definition before the dictionary is touched, so a table that can't be
    // allocated ends the work while the old dictionary still stands.
    std::vector<table_definition> definitions;
    for (const t_module &module : tableModule)
        for (const char *name : module.tables) {
            const auto table = table_of_schema(name, "Memory allocation");
            if (!table) return sql_no_such_table;
            definitions.push_back(table->definition());
        }

    int code = store_mend_journal();
    if (code == sql_done) code = store_renew_dictionary(definitions);
    std::printf("Deleting dictionary...");
    std::printf(code == sql_done ? "done\nCreating empty dictionary...done\n" : "failed\n");
    // Inserts nothing itself: store_renew_dictionary has already been given the definitions. The
    // loop asks the store for each table and prints what it finds; a missing data file changes
    // only the message, not the result.
    for (const table_definition &table : definitions) {
        if (code != sql_done) break;
        std::printf("Inserting table %s into dictionary...", table.table_name.c_str());
        int found;
        store_read(table.table_name, found);
        std::printf(found == sql_no_such_table ? "no data file\n" : "done\n");
    }
    if (code == sql_done) code = sql1("COMMIT WORK;");
    // Serves both a step that failed earlier and a commit that failed just now.
    if (code != sql_done) sql1("ROLLBACK WORK;");
    timer.timer_stop();
    timer.print_elapsed();
    return code;
}

}  // namespace

// Works on the tables in place through rebuild_files; "data file" is only the wording of the
// progress line.
outcome isam_recover(command_words tables) {
    forge_trace(trace_function, "isam_recover");
    return force_recover_job(tables, recover_index_files, "data file");
}

// Copies the readable rows of each table into a new one, so it can drop rows that break a unique
// key.
outcome isam_force_recover(command_words tables) {
    forge_trace(trace_function, "isam_force_recover");
    return force_recover_job(tables, recover_table_files, "data/index files");
}

// The dictionary is renewed and committed before the tables are repaired, and a failure there
// leaves them untouched. It opens without the dictionary in every case, since that is what gets
// replaced. The command's words aren't used.
outcome isam_force_recover_dico(command_words) {
    forge_trace(trace_function, "isam_force_recover_dico");
    if (!may_recover("FORCE_RECOVER_DICO")) return outcome::failed;
    database_connection connection;
    if (connection.open_without_dictionary() != sql_done) return outcome::not_connected;
    if (rebuild_dictionary() != sql_done) {
        std::printf("Major error occured;\nDatabase dictionaries incoherent !!!\n");
        return outcome::done;
    }
    std::printf("Dictionnaries OK\n");
    management_switch management;
    if (recover_all(recover_table_files, "data/index files", management)) std::printf("Database rebuilt\n");
    return outcome::done;
}

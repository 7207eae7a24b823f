#include "forge/creation.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <string_view>

#include "base/fixed_file.h"
#include "base/monitoropenedfile.h"
#include "forge/actions.h"
#include "forge/countries.h"
#include "forge/defaults/domains.h"
#include "forge/defaults/us_configuration.h"
#include "forge/filler.h"
#include "forge/module.h"
#include "forge/row_counts.h"
#include "forge/stop_watch.h"
#include "forge/traces.h"
#include "forge/versions.h"
#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/store.h"

namespace {

template <class entry>
std::vector<entry> entries_of(std::string_view keyword, std::vector<entry> domain_defaults::*kind) {
    std::vector<entry> found;
    for (const domain_defaults *domain : all_defaults)
        for (const entry &each : domain->*kind)
            if (each.keyword == keyword) found.push_back(each);
    return found;
}

// One byte more is asked for, so that an empty file is read as well.
bool is_whole(const file_defaults &file) {
    const int size = file.older_size > 0 ? file.older_size : file.size * file.repeated;
    fixed_record record(size + 1);
    return read_file(file.file_name, record) >= size;
}

void print_total(int milliseconds, int modules) {
    if (timing_wanted)
        std::printf(" +++ time  total = %dms, average = %dms\n\n", milliseconds, milliseconds / modules);
}

void choose_country_of_run() {
    if (country_given) return;
    if (!country_from_general_data(chosen_country)) chosen_country = france;
}

// DBFORGE_MOF in the environment has the modules watched for files that they leave open.
void watch_open_files(bool final) {
    static const bool wanted = std::getenv("DBFORGE_MOF") != nullptr;
    static monitoropenedfile watch(wanted, [] { sql1("ROLLBACK;"); });
    if (!wanted) return;
    if (store_begin() == sql_done) store_end_change(0);  // the first change leaves the journal open
    watch.monitor(final);
}

// A creation leaves alone what is there, be it damaged. Notes what cannot be read as failed, and says how to
// mend it.
void note_damage() {
    int code;
    store_read(dictionary_name, code);
    if (code != sql_done) {
        note_failure(dictionary_name);
        std::fputs("The dictionary is damaged: dbforge force_recover_dico makes it anew.\n", stderr);
        return;
    }
    const char *first_file = nullptr;
    for (const t_module &module : tableModule) {
        for (const char *table : module.tables) {
            store_read(table, code);
            if (code == sql_done) continue;
            note_failure(table);
            note_table_error(table, code);
        }
        for (const file_defaults &file : entries_of(module.keyword, &domain_defaults::files)) {
            if (is_whole(file)) continue;
            note_failure(file.file_name);
            if (first_file == nullptr) first_file = file.file_name;
        }
    }
    print_next_steps();
    if (first_file != nullptr)
        std::fprintf(stderr,
                     "%s is cut short or cannot be read. Restore it, or move it aside and give the same "
                     "creation again.\n",
                     first_file);
}

// The version tells of a database that is complete: one without it was never completed. A version that is
// there stays unless this run made the whole database anew.
bool version_is_due(const char *file) {
    if (!failed().empty()) return false;
    if (lacks_version(file)) return true;
    return std::all_of(tableModule.begin(), tableModule.end(), [](const t_module &module) {
        return std::all_of(module.tables.begin(), module.tables.end(), created_in_this_run);
    });
}

// After hundreds of lines about what was there already.
void print_verdict() {
    if (!failed().empty()) {
        std::fprintf(stderr, "The database is not complete: %zu of its tables and files failed, first %s.\n",
                     failed().size(), failed().front().c_str());
        return;
    }
    std::fputs("The database is complete.", stderr);
    if (const std::string foreign = foreign_version(); !foreign.empty())
        std::fprintf(stderr, " But its version is %s, that of this dbforge %s.", foreign.c_str(),
                     version_table[0].identifier);
    std::fputs("\n", stderr);
}

}  // namespace

void run_module(const t_module &module) {
    const auto specials = entries_of(module.keyword, &domain_defaults::specials);
    const auto tables = entries_of(module.keyword, &domain_defaults::tables);
    const auto files = entries_of(module.keyword, &domain_defaults::files);
    for (const special_module &special : specials) special.create();
    make_tables(tables);
    for (const file_defaults &file : files) make_file(file);
}

void create_a_module(int index, int &total) {
    const t_module &module = tableModule[index];
    forge_trace(trace_function, "create_a_module");
    watch_open_files(false);
    t_timer timer;
    timer.timer_start();
    forge_trace(trace_function, "%s (%s)", module.keyword, module.description);
    run_module(module);
    if (timing_wanted) {
        timer.timer_stop();
        total += timer.milliseconds();
        std::printf("%d - %s (time = %dms)\n\n", index + 1, module.description, timer.milliseconds());
    }
}

void create_all_database() {
    forge_trace(trace_function, "create_all_database");
    store_defer_sync(true);  // a run that is cut short can be repeated
    const int modules = static_cast<int>(tableModule.size());
    int total = 0;
    for (int i = 0; i < modules; ++i) create_a_module(i, total);
    create_us_configuration();
    watch_open_files(true);
    print_total(total, modules);
    if (store_sync() != sql_done) return;  // the end of the connection tells of it
    if (failed().empty()) note_damage();
    const char *version = own_version_file();
    if (version_is_due(version) ? !upd_version(version) : !read_version(version)) note_failure(version);
    print_verdict();
}

outcome create_modules(command_words keywords) {
    choose_country_of_run();
    std::printf("The country used for this operation will be %s (%d).\n",
                tableCountry[chosen_country].name.data(), chosen_country);
    if (keywords.empty()) {
        print_versions({});
        create_all_database();
        return outcome::done;
    }
    int total = 0, index = -1;
    for (const char *keyword : keywords) {
        index = find_module(keyword);
        if (index < 0) {
            std::fprintf(stderr, "$$ %s Bad argument\n", keyword);
            continue;
        }
        create_a_module(index, total);
        watch_open_files(true);
    }
    if (index >= 0) print_total(total, static_cast<int>(keywords.size()));
    return outcome::done;
}

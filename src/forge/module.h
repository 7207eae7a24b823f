// What dbforge makes: 312 modules, each with its tables and their first rows, or its data files.
//
// `tableModule` says which modules there are and in which order they run. What a module makes stands in the
// file of its subject in defaults/, as data; defaults/README.md tells how it is written.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct t_module {
    const char *keyword;
    const char *description;
    std::vector<const char *> tables = {};  // as they are listed; none for a module that writes files
};
extern const std::vector<t_module> tableModule;

// Index of a module, its keyword in any case of letters; -1 when there is none.
int find_module(const char *keyword);

enum table_behaviour : std::uint8_t {
    needs_previous = 1,   // committed with the module's table before it, or not at all
    with_next = 2,        // made together with the module's next table or not at all, and reported then
    silent = 4,           // success prints nothing
    failure_as_file = 8,  // a failed creation is worded like a file's
    row_failure_as_creation = 16,  // a failed row is worded like a failed creation
    by_country_of_database = 32,   // the rows go by the general data that are there, not by the run's country
    fails_with_next = 64,          // besides with_next: the next table's failure is reported for this one too
    row_failure_of_previous = 128,  // a failed row is reported under the name of the table before it
};

// A table that a module makes.
struct table_defaults {
    const char *keyword;  // the module; its tables are made in the order in which they stand
    const char *table_name;
    std::vector<const char *> rows = {};  // templates, see row_template.h
    int behaviour = 0;                    // table_behaviour, joined by "|"
    int (*fill)() = nullptr;              // inserts computed rows after the others; 0 or an error code
    const char *reported_as = nullptr;    // when its messages give another name
    const char *failure_as = nullptr;     // when only its failures do
    // Inserts what the country's factory files give instead of all this, if they do; then `error` tells how
    // it went.
    bool (*from_factory)(int country, int &error) = nullptr;
    const char *failure_prefix = nullptr;  // with the code, before the line of any failure
};

// A data file that a module writes: zeros, but for some bytes.
struct file_defaults {
    const char *keyword;
    const char *file_name;
    int size;
    std::vector<const char *> bytes = {};            // templates, see byte_template.h
    int repeated = 1;                                // that many records of `size` bytes
    void (*complete)(std::string &bytes) = nullptr;  // sets what is computed
    int older_size = 0;                              // when an older version made it shorter
};

// A module that follows rules of its own; it may use the filler for parts of it.
struct special_module {
    const char *keyword;
    void (*create)();
};

struct domain_defaults {
    std::vector<table_defaults> tables = {};
    std::vector<file_defaults> files = {};
    std::vector<special_module> specials = {};
};

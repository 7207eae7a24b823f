// Identifiers of the databases that this program makes.
#pragma once

#include <optional>
#include <string>

struct database_version {
    const char *file;
    const char *identifier;
    const char *name;
};
extern const database_version version_table[2];

// The version file of the working directory's database: the first of the table in the exchange's own
// directory, and one beside the tables in any other.
const char *own_version_file();

// The identifier in a version file: its first word, since people may have edited it. Empty when the file is
// missing or has none, nothing when it cannot be read.
std::optional<std::string> read_version(const char *file);
bool lacks_version(const char *file);

// What the working directory's version file names where that is not this program's version, fit for printing.
// Empty for a database without a version.
std::string foreign_version();

// Writes the identifier that belongs to a version file into it, once all that was committed is on the disk.
// False, reported, when it cannot.
bool upd_version(const char *file);

// Whether the working directory is the exchange's own database. What a creation changes elsewhere on the host
// is then due as well; in any other directory that stays alone, which is said on standard error once.
bool is_in_exchange_database();
bool may_change_host();

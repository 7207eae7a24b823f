// Identifiers of the databases that this program makes.
#pragma once

struct database_version {
    const char *file;
    const char *identifier;
    const char *name;
};
extern const database_version version_table[2];

// Writes the identifier that belongs to a version file into it.
void upd_version(const char *file);

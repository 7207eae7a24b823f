// Identifiers of the databases that this program makes.
#pragma once

struct database_version {
    const char *file;
    const char *identifier;
    const char *name;
};
extern const database_version version_table[2];

// Whether a version file is missing or empty.
bool lacks_version(const char *file);

// Writes the identifier that belongs to a version file into it, once all that was committed is on the disk.
void upd_version(const char *file);

#include "forge/versions.h"

#include <cerrno>
#include <cstdio>
#include <cstring>
#include <string>

#include "base/host_path.h"

const database_version version_table[2] = {
    {"/KRV3data/mao/VERSION.dat", "J2.603.30", "mao"},
    {"/KRV3dyn/account/VERSION.dat", "C1.702", "accounting"},
};

void upd_version(const char *file) {
    const database_version *version = nullptr;
    for (const database_version &known : version_table)
        if (std::strcmp(known.file, file) == 0) version = &known;
    if (version == nullptr) {
        std::fprintf(stderr, "upd_version : unknown file %s\n", file);
        return;
    }
    std::FILE *stream = std::fopen(host_path(file).c_str(), "we");
    if (stream == nullptr) {
        std::fprintf(stderr, "upd_version : cannot open file %s (errno = %d)\n", file, errno);
        return;
    }
    const std::string line = std::string(version->identifier) + "\n";
    const bool written = std::fputs(line.c_str(), stream) >= 0;
    if (std::fclose(stream) != 0 || !written)
        std::fprintf(stderr, "upd_version : cannot write %s in file %s (errno = %d)\n", line.c_str(), file,
                     errno);
}

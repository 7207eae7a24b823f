// What software the node runs.
#pragma once

#include <cstdint>
#include <string>

#include "base/text.h"

inline std::int16_t Software_Version;
inline std::string Software_Version_Name;  // at most 15 characters

struct t_server_version {
    std::int16_t release = 0;  // the major number in the high byte
    string32 identity = "Unknown";

    std::string getServerRelease() const {  // "major.minor"
        return std::to_string(release >> 8) + '.' + std::to_string(release & 0xFF);
    }
};
inline t_server_version cs_version;   // of the call server
inline t_server_version prs_version;  // of the presentation server

// Fills cs_version and prs_version from what the installation has left on the host.
void set_server_version();

// A line "R<major>.<minor>" with two numbers from 1 to 255. What could be read of them is stored all the
// same.
bool check_version(const std::string &line, std::uint8_t &major, std::uint8_t &minor);

// Step: sets Software_Version.
void ini_version();

// Step: reads version.txt and fills Software_Version_Name.
void read_software_version();

// Step: fills cs_version and prs_version by set_server_version.
void ini_prs_data();

// Whose an IP address is, by the host table (base/host_table.h).
#pragma once

#include <string>

constexpr int unknown_host_name = 2602;

// Gives the dotted address of a host; a name that is an address stands for itself. Answers 0, or
// unknown_host_name, and then `address` is left as it was.
int GetIPAddressFromName(const std::string &name, std::string &address);

enum cpu_of_address { other_host = 0, this_cpu = 1, twin_cpu = 2 };
cpu_of_address Cpu_role(const std::string &address);

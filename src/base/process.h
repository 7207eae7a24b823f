// Programs of the host, started with an argument list, never through a shell.
//
// The path is the exchange's own (host_path is applied inside); a bare name is looked up in PATH. The first
// argument is the name by which the program knows itself. It inherits no open file and no signal handling.
// One that cannot be started is reported on standard error, once.
#pragma once

#include <string>
#include <vector>

// Starts a program and goes on. Its process number; 0 or less when it could not be started.
int fexeclp(const std::string &path, const std::vector<std::string> &arguments);

// Runs a program to its end, its output discarded. Its exit status, 128 and the signal that ended it, or -1
// when it could not be started.
int run_program(const std::string &path, const std::vector<std::string> &arguments);

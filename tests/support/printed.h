// What a piece of work prints, for tests to compare:
//
//   EXPECT_EQ(printed_by(initempo), "ERROR 251 : FILE TEMPOS errno=2 open\n");
//   EXPECT_EQ(printed_by([] { Trace("silent"); }, stderr), "");
#pragma once

#include <cstdio>
#include <functional>
#include <string>

// Runs `work` and returns what it, and the programs that it starts, wrote to `stream` (stdout or stderr). The
// stream is restored even when `work` throws. Calls may be nested, to capture both streams.
std::string printed_by(const std::function<void()> &work, std::FILE *stream = stdout);

// What the patch loader tells: lines in /KRV3bin/patches/patcher.log, and events to the running exchange.
#pragma once

#include <cstdint>
#include <string>

inline const std::string patch_directory = "/KRV3bin/patches/";

// The last part of argv[0]: it names the program's files in the patch directory, and its lines and events.
inline std::string patched_program;

// Progress is logged while <program>.dotrace could be read at the last call of this.
void look_at_trace_switch();
[[gnu::format(printf, 1, 2)]] void log_progress(const char *format, ...);
// Always logged, and written on standard error.
[[gnu::format(printf, 1, 2)]] void log_error(const char *format, ...);

// Keeps the log as patcher.log.1, and the one before it as patcher.log.2.
void rotate_patch_log();

enum class patch_event : std::uint16_t { applied = 2176, pass_failed = 2177 };

// Finds where events go. A failure is logged, and the loader goes on.
void prepare_event_destination();
void send_patch_event(patch_event event);

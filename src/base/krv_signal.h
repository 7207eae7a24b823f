// Signal handlers of the exchange's programs: the one place that installs them.
//
// A handler runs on a stack of its own, so that it also answers a stack overflow, and receives the registers
// of the code it interrupted. System calls that were interrupted go on.
#pragma once

#include <cstdint>

struct krv_registers {
    std::uintptr_t flags, ax, dx, ip, di, si, bp, bx, cx;
};

using krv_handler = void (*)(int signal, const krv_registers &interrupted);
inline constexpr krv_handler krv_default = nullptr;
inline const auto krv_ignore = reinterpret_cast<krv_handler>(std::uintptr_t{1});
inline const auto krv_refused = reinterpret_cast<krv_handler>(~std::uintptr_t{0});

// Installs the handler, or krv_default or krv_ignore. One that is not persistent answers one signal; the next
// takes its default action. Returns what krv_signal installed before, krv_refused when the system refuses.
krv_handler krv_signal(int signal, krv_handler handler, bool persistent);

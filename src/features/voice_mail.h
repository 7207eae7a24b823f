// The voice mail of the exchange.
#pragma once

#include <cstdint>

#include "base/remanent_table.h"

enum : std::uint8_t { owu_none, owu_here, owu_elsewhere };
inline std::uint8_t owu_status;  // where its portal runs

// How the voice mail is reached. There is no record until it is loaded.
struct voice_mail_record {
    bounded_array<std::int32_t, 0, 63> accesses;  // equipment numbers, -1 none
    std::int16_t access_count;
};
inline voice_mail_record *sym_dwm = nullptr;
constexpr std::uint8_t voice_mail_access = 63;  // the typterm of an access

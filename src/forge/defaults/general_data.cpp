// General data of the exchange and its timers: DONGES.dat, DONGES2.dat, TEMPOS.dat.
#include <algorithm>

#include "check/timers.h"
#include "forge/countries.h"
#include "forge/defaults/domains.h"

namespace {

// Stores the low byte first: 816, which is 0x0330, becomes 0x30, 0x03, and -1 becomes 0xFF, 0xFF.
// The string isn't extended, so it must already reach past offset + 1.
void put_int16(std::string &bytes, std::size_t offset, int value) {
    bytes[offset] = static_cast<char>(value);
    bytes[offset + 1] = static_cast<char>(value >> 8);
}

// Writes the parts of DONGES.dat that are computed: the country, a mark in each of 20 entries and
// the country's languages. The offsets are bytes from the start of the file and must agree with
// the list in general_data_defaults.
void complete_general_data(std::string &bytes) {
    constexpr int country = 816, addresses = 20, usage_languages = 826, display_languages = 880;
    put_int16(bytes, country, chosen_country);
    // The entries are 32 bytes long from offset 168, and the mark is at byte 30 of each: the first
    // at 198, the last at 806.
    for (int i = 0; i < addresses; ++i) bytes[168 + 32 * i + 30] = 1;

    const station_languages own = languages_of_country(chosen_country);
    // A usage entry has three numbers in 6 bytes: the language, its index from 0 and the index
    // plus 1. The last of the eight begins at 868. The display languages stand apart, 2 bytes each
    // from 880.
    for (int k = 0; k < 8; ++k) {
        put_int16(bytes, usage_languages + 6 * k, own.usage[k]);
        put_int16(bytes, usage_languages + 6 * k + 2, k);
        put_int16(bytes, usage_languages + 6 * k + 4, k + 1);
        put_int16(bytes, display_languages + 2 * k, own.display[k]);
    }
    // A ninth entry, at 874, gets only its third number, 1, at offset 878, right before the
    // display languages.
    put_int16(bytes, usage_languages + 6 * 8 + 4, 1);
}

void complete_timers(std::string &bytes) {
    BTYRQ_tbtempo_TA1D timers;
    // Done before default_tempo, so that a timer it leaves alone is written as not set and not
    // with a chance value.
    std::fill(timers.begin(), timers.end(), timer_not_set);
    default_tempo(timers, chosen_country);
    // Timer numbers begin at 1 and take 2 bytes: timer 1 is at offset 0, timer 3 at 4. The 1024
    // bytes of TEMPOS.dat have room for timers up to 512.
    for (int n = timers.lowest(); n <= timers.highest(); ++n) put_int16(bytes, 2 * (n - 1), timers[n]);
}

}  // namespace

// A line for certain countries follows the general line for the same bytes and replaces what that
// one gives: byte 1088 is 2 in general but 1 for FR and CH. Keep that order when adding a country.
const domain_defaults general_data_defaults = {
    .files =
        {
            {"donges",
             "DONGES.dat",
             1172,
             {
                 "0: byte 0x09, 0x02, 0x22",
                 "AS NZ: 0: byte 0x0B",
                 "NL: 1: byte 0x22",
                 "US: 1: byte 0x20",
                 "72: byte 12, 16, 1, 0xFF, 0xFF, 1",
                 "AS NZ: 71: byte 1, 12, 0",
                 "92: byte 0xFF, 0x3F, 0x20, 0x20, 0x20",
                 "118: byte 2, 12, 5, 1, 0, 4, 0xFF, 1, 2, 3, 4, 5",
                 "138: int16 15, 15, 15, 15, 15, 15, 15, 15, 15, -1",
                 "820: int16 1",  // the node
                 "US: 1020: byte 1",
                 "1088: byte 2",
                 "FR CH: 1088: byte 1",
                 "GE: 1088: byte 3",
                 "NO: 1088: byte 11",
                 "AS NZ: 1088: byte 24",
                 "BR: 1088: byte 17",
                 "US: 1088: byte 36",
                 "1097: byte 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 0x3F",
                 "US: 1112: byte 0x3B, 9",
                 "1121: byte 4, 0, 3",
                 "SV AS AR BR CL CO MX VE NZ SG CR EC SE PE UY LN: 1124: int32 2",
                 "US: 1124: int32 1",
                 "1128: byte 0xFF, 0xFB, 0xF9, 0xFF, 0, 0x40, 0x80, 0",
                 "US: 1128: byte 0xF7",
                 "IT NZ: 1130: byte 0xFB",
                 "US: 1132: byte 2",
                 "1136: byte 1, 1, 1, 1, 1, 3, 1, 3, 7, 1, 1, 1, 1, 1, 1, 1",
                 "1168: int16 -1",
             },
             1,
             complete_general_data},
            {"dongext",
             "DONGES2.dat",
             112,
             {
                 "0: byte 1",
                 "1: int32 0xCC43, 0x4C43, 0x4C44, 0x4C4A, 0x4C50, 0x4C60, 0x4CC0, 0x4D40, 0x4E40, 0xFFFF, "
                 "0x5C40, 0x6C40, 0xFFFF",
                 "55: byte 6, 5, 10, 9, 12, 11, 6, 5, 10, 11, 4, 3, 8, 7, 10, 9, 6, 5, 12, 11, 6, 5, 6, 5, "
                 "2, 1, "
                 "10, 9, 12, 11, 2, 1, 14, 0, 14, 0, 2, 1, 14, 0, 13, 14, 0, 14, 7, 14, 14, 6, 5, 10, 9, 12, "
                 "11",
             }},
            {"tempos", "TEMPOS.dat", 1024, {}, 1, complete_timers},
        },
};

/*
 * Scrambles blocks of bytes by XOR and texts by shifting their digits, each with a repeating key
 * from the settings. An empty key leaves the data unchanged.
 */
#include "check/scrambler.h"

#include "base/settings.h"

void cryptData(void *block, int count) {
    const std::string key = scrambler_byte_key.value();
    char *bytes = static_cast<char *>(block);
    for (int i = 0; i < count && !key.empty(); ++i) bytes[i] ^= key[i % key.size()];
}

namespace {

// Every character counts as a position of the key, digit or not.
void shift_digits(std::string &text, int direction) {
    const std::string key = scrambler_digit_key.value();
    for (std::size_t i = 0; i < text.size() && !key.empty(); ++i) {
        if (text[i] < '0' || text[i] > '9') continue;
        const int shift = (key[i % key.size()] - '0') % 10;
        // The 10 keeps the sum from going negative before the remainder: with shift 7, 5 becomes
        // 2, and back again 2 - 7 + 10 gives 5.
        text[i] = static_cast<char>('0' + (text[i] - '0' + direction * shift + 10) % 10);
    }
}

}  // namespace

void cryptString(std::string &text) { shift_digits(text, 1); }
void decryptString(std::string &text) { shift_digits(text, -1); }

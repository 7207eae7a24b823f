// ATM addresses as texts. The database holds 40 hexadecimal digits, memory two of them in each byte, the
// first in the high half. People write them with dots:
//
//   47.0005.80.ffe100.0000.f215.0b00.0020481a2b3c.00
//   AFI IDI  the high-order part     ESI          SEL
#pragma once

#include <algorithm>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

#include "datanet/atm_system.h"

// What lies between a digit's character and its value. Characters are not checked.
constexpr int diff_ascii(char digit) {
    if (digit >= '0' && digit <= '9') return '0';
    return digit < 'G' ? 'A' - 10 : 'a' - 10;
}
constexpr int diff_bcd(int value) { return value < 10 ? '0' : 'A' - 10; }
constexpr int get_bcd_value(char digit) { return digit - diff_ascii(digit); }

// Packs the whole pairs of digits that `packed` has room for, and leaves the rest of it as it is.
void AsciiToBcd(std::string_view digits, std::span<std::uint8_t> packed);

// What is missing at the end is zero.
template <class Address>
Address packed_digits(std::string_view digits) {
    Address address{};
    AsciiToBcd(digits, address);
    return address;
}
inline atm_address cv_hexchar(std::string_view digits) { return packed_digits<atm_address>(digits); }

// Asked by the running exchange.
std::string BcdToAscii(std::span<const std::uint8_t> packed);  // in upper case
bool isgood_afi(std::string_view digits);
std::string esi_format(std::string digits);  // ESI and SEL: zeros in front, up to 14 digits
std::string idi_format(std::string digits);  // AFI and IDI: "f" behind, up to 6 digits

// What the management means by an address. Of the full addresses and of the ESIs it has several.
enum atm_address_code {
    pnni_prefix = 890401,  // without ESI and SEL
    full_address_1 = 890406,
    full_address_2 = 890409,
    full_address_3 = 890411,
    esi_alone_1 = 890407,
    esi_alone_2 = 890410,
};

enum atm_address_error {
    address_is_good = 0,
    address_bad_afi = 1210,
    address_bad_form = 1215,
    address_odd_digits = 1216,  // in the high-order part
    address_short_afi = 1217,
    address_short_sel = 1218,
};

// The dotted form of 40 digits; ESI and SEL only for a full address.
std::string PnniAddressPrint(const std::string &digits, int code);

// From the dotted form to at most 40 digits. Dots may be left out behind a full field, and stand anywhere
// inside the high-order part. A full address may end anywhere; for a code without a name it has to be
// complete.
atm_address_error PnniFormatAddress(std::string_view dotted, std::string &digits, int code);

// The same for the codes that have a name, an ESI alone included.
atm_address_error AtmFormatAddress(std::string_view dotted, std::string &digits, int code);

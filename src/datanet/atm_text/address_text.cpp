#include "datanet/atm_text/address_text.h"

#include "base/byte.h"
#include "base/is_one_of.h"

namespace {

constexpr std::size_t afi_digits = 2, idi_digits = 4, high_order_digits = 20, esi_digits = 12, sel_digits = 2;

bool is_full_address(int code) { return is_one_of(code, {full_address_1, full_address_2, full_address_3}); }

// Takes a field from the front of a text: up to a dot, which goes with it, or as many digits as it has room
// for.
struct field {
    std::string digits;
    bool has_dot = false;

    field(std::string_view &text, std::size_t room, bool passes_dots = false) {
        for (; !text.empty() && !has_dot; text.remove_prefix(1)) {
            if (text.front() == '.')
                has_dot = !passes_dots || digits.size() == room;
            else if (digits.size() < room)
                digits += text.front();
            else
                break;
        }
    }
};

}  // namespace

void AsciiToBcd(std::string_view digits, std::span<std::uint8_t> packed) {
    for (std::size_t i = 0; i < std::min(digits.size() / 2, packed.size()); ++i)
        packed[i] = byte(get_bcd_value(digits[2 * i]) * 16 + get_bcd_value(digits[2 * i + 1]));
}

std::string BcdToAscii(std::span<const std::uint8_t> packed) {
    std::string digits;
    for (const std::uint8_t pair : packed)
        for (const int value : {pair / 16, pair % 16}) digits += static_cast<char>(value + diff_bcd(value));
    return digits;
}

bool isgood_afi(std::string_view digits) {
    return digits.starts_with("39") || digits.starts_with("45") || digits.starts_with("47");
}

std::string esi_format(std::string digits) {
    const std::size_t wanted = esi_digits + sel_digits;
    return digits.insert(0, wanted - std::min(wanted, digits.size()), '0');
}

std::string idi_format(std::string digits) {
    digits.resize(std::max(digits.size(), afi_digits + idi_digits), 'f');
    return digits;
}

std::string PnniAddressPrint(const std::string &digits, int code) {
    constexpr std::size_t groups[] = {afi_digits, idi_digits, 2, 6, 4, 4, 4, esi_digits, sel_digits};
    std::string dotted;
    std::size_t place = 0;
    for (const std::size_t length :
         std::span(groups).first(std::size(groups) - (is_full_address(code) ? 0 : 2))) {
        dotted += (place == 0 ? "" : ".") + digits.substr(std::min(place, digits.size()), length);
        place += length;
    }
    return dotted;
}

atm_address_error PnniFormatAddress(std::string_view dotted, std::string &digits, int code) {
    const atm_address_error if_it_ends = is_full_address(code) ? address_is_good : address_bad_form;

    const field afi(dotted, afi_digits);
    digits = afi.digits;
    if (afi.digits.size() < afi_digits) return afi.has_dot ? address_short_afi : if_it_ends;
    if (!isgood_afi(digits)) return address_bad_afi;

    const field idi(dotted, idi_digits);
    digits = idi_format(digits + idi.digits);
    if (idi.digits.size() < idi_digits && !idi.has_dot) return if_it_ends;

    const field high_order(dotted, high_order_digits, true);
    digits += high_order.digits;
    if (high_order.digits.size() % 2 != 0) return address_odd_digits;
    if (dotted.empty()) return code == pnni_prefix ? address_is_good : if_it_ends;
    if (code == pnni_prefix) return address_bad_form;

    const field esi(dotted, esi_digits), sel(dotted, sel_digits);
    const std::string user_part = esi.digits + sel.digits;
    digits += esi.digits.size() == esi_digits ? user_part : esi_format(user_part);
    if (sel.digits.size() < sel_digits) return sel.has_dot ? address_short_sel : if_it_ends;
    return sel.has_dot || !dotted.empty() ? address_bad_form : address_is_good;
}

atm_address_error AtmFormatAddress(std::string_view dotted, std::string &digits, int code) {
    if (code == pnni_prefix || is_full_address(code)) return PnniFormatAddress(dotted, digits, code);
    if (code != esi_alone_1 && code != esi_alone_2) return address_bad_form;
    digits = esi_format(std::string(dotted.substr(0, 2 * sizeof(atm_address))));
    return address_is_good;
}
